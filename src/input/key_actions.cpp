/*
 * Hands a key's press or release to one waiting component: the latest that is still active. After
 * a short wait, OnEnable has EnableAction append the component to its action's list in
 * DictAct_Clicker, and the first arrival hooks the action to Dispatch. Dispatch calls OnPerformed
 * or OnCanceled on the last usable entry, and the classes further down turn the action's value
 * into events or clicks. DisableAction removes the component, so the one before it answers again.
 */
#include "input/key_actions.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "input/input_manager.h"
#include "input/input_mode.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/launchers.h"

namespace GameInput {

using engine::InputAction, engine::LogInfo;

/// Who waits for each key, in the order in which they came. The first one of a key has it heard for the whole run.
static std::map<const InputAction*, std::vector<Ref<OnClickKeyBase>>> DictAct_Clicker;
// The map's keys are addresses of actions that a reset releases, so they must go too. With the map
// empty, the next arrival for a key hooks its action anew.
static const bool UNNAMED = engine::AtReset([] { DictAct_Clicker.clear(); });

static constexpr LogSwitch InputKeyLog{"InputKeyLog"};

InputAction* OnClickKeyBase::FindKey(const char* name) {
    auto all = GameInputManager::DefaultInputAction();
    return all ? &all->UI()[name] : nullptr;
}

void OnClickKeyBase::OnEnable() {
    // The component may end during the wait, hence the Ref and its check. The answered flags are
    // cleared only afterwards, together with the registration.
    QvTool::QvExtension::LaunchForWaitSecond(*this, 0.3f, [self = Ref(*this)] {
        if (!self) return;
        self->EnableAction();
        self->isClicked = self->isCanceled = false;
    });
}

void OnClickKeyBase::EnableAction() {
    // The object may have been switched off during the wait.
    if (!object().ActiveInScene()) return;
    curAction = GetInputAction();
    if (!curAction) return;
    // An entry stays when its list runs empty, so isNew is true once per action. If A comes and
    // leaves and then B comes, B finds A's entry and adds no second handler; with two, one press
    // would be dispatched twice.
    auto [entry, isNew] = DictAct_Clicker.try_emplace(curAction);
    auto& waiting = entry->second;
    waiting.push_back(*this);
    if (isNew) {
        curAction->performed.Add({}, [](auto& action) { Dispatch(action, true); });
        curAction->canceled.Add({}, [](auto& action) { Dispatch(action, false); });
    }
    if (!InputKeyLog) return;
    if (isNew) LogInfo("注册新事件：" + curAction->name);
    if (waiting.size() > 1) {
        LogInfo(fmt::format("OnClick Key {} 个相同的监听点击 {}", waiting.size(), curAction->name));
        for (std::size_t i = 0; i < waiting.size(); i++)
            if (waiting[i]) LogInfo(fmt::format("{}: {}", i, waiting[i]->object().name), waiting[i]);
    }
    LogInfo("OnClick 注册事件 " + type().name, *this);
}

void OnClickKeyBase::DisableAction() {
    if (!curAction) return;
    // Clearing curAction in the same step makes a second call return at once.
    auto& waiting = DictAct_Clicker[std::exchange(curAction, nullptr)];
    auto own = std::ranges::find(waiting, Ref<OnClickKeyBase>(*this));
    if (own != waiting.end()) waiting.erase(own);
}

void OnClickKeyBase::Dispatch(const InputAction& action, bool isPress) {
    auto& waiting = DictAct_Clicker[&action];
    // Drops ended or inactive entries from the back until a usable one is last. With A, B, C
    // waiting, C ended and B inactive, both go and A answers. B also loses its curAction and must
    // pass through EnableAction to be heard again.
    while (!waiting.empty()) {
        auto last = waiting.back();
        if (last && last->object().ActiveInScene()) break;
        waiting.pop_back();
        if (!last) continue;
        last->curAction = nullptr;
        InputKeyLog.Of(last, "Error Event for {}, obj is deactived!", action.name);
    }
    auto* what = isPress ? "OnPerformed" : "OnCanceled";
    if (waiting.empty()) {
        if (GlobalParams::GetInt("InputKeyLog") > 1)
            LogInfo(fmt::format("{} {} 当前{}事件", what, action.name, isPress ? "无点击" : "无"));
        return;
    }
    auto last = waiting.back();
    auto& isAnswered = isPress ? last->isClicked : last->isCanceled;
    // With checkRepeat, press and release are each answered once until the flags are cleared. A
    // refused one is not passed on to an older listener.
    if (last->checkRepeat() && isAnswered) return;
    // Set before the handler runs, so a dispatch from inside it already counts as a repeat.
    isAnswered = true;
    isPress ? last->OnPerformed(action) : last->OnCanceled(action);
    // The handler may have ended its own component, so the Ref is checked again.
    if (last)
        InputKeyLog.Of(last, "{} {} - obj is {} - tp: {}", what, action.name, last->object().name, last->type().name);
}

// ---- two keys, or four ----------------------------------------------------------------------------------------------

void OnClickTabSwitch::OnPerformed(const InputAction& action) {
    (action.Axis() > 0 ? onRightClick : onLeftClick).Raise();
}
void OnClickTabSwitchHandle::OnPerformed(const InputAction& action) {
    // An axis of 0 counts as negative here, whereas the up and down classes ignore it.
    QvTool::QvExtension::OnPointerClickHandle(action.Axis() > 0 ? handlePositive : handleNatigave);
}
void OnClickUpDown::OnPerformed(const InputAction& action) {
    // A positive axis means down, unlike in Towards, where a positive y means up.
    if (action.Axis() != 0) (action.Axis() > 0 ? onClickDown : onClickUp).Raise();
}
void OnClickUpDownHandle::OnPerformed(const InputAction& action) {
    if (action.Axis() != 0) QvTool::QvExtension::OnPointerClickHandle(action.Axis() > 0 ? handleDown : handleUp);
}

/// The event for the first direction that counts; none if none does.
static Event<>* Towards(auto& key, engine::Vec2 push, auto counts) {
    // Horizontal goes before vertical: with a threshold of 0.5, a push of (0.6, 0.9) raises
    // eventOnRight.
    if (counts(push.x)) return &key.eventOnRight;
    if (counts(-push.x)) return &key.eventOnLeft;
    if (counts(push.y)) return &key.eventOnUp;
    return counts(-push.y) ? &key.eventOnDown : nullptr;
}
void OnClickNavigateButton::OnPerformed(const InputAction& action) {
    // Only a full 1 counts: (0, -1) raises eventOnDown, a diagonal of (0.7, 0.7) raises nothing.
    if (auto* event = Towards(*this, action.Value(), [](float way) { return way == 1; })) event->Raise();
}
void OnClickNavigateStick::OnPerformed(const InputAction& action) {
    // With isContinuous off, one answered push blocks the next until isResponse is cleared, which
    // this method can't do once it returns here.
    if (!isContinuous && isResponse) return;
    auto* event = Towards(*this, action.Value(), [&](float way) { return way > minCheck; });
    isResponse = event;
    if (event) event->Raise();
}
void OnInputNavigateStick::OnUpdate() {
    // Polled, so a stick held still goes on raising the event in each update.
    if (curAction && !Near(curAction->Value(), {})) evnetOnNavigate.Raise(curAction->Value());
}

void OnClickAnyKeyMouseDown::OnUpdate() {
    // Asks the devices directly, past the waiting lists. A mouse button and a key pressed in the
    // same frame raise one event, and holding them raises no more.
    if (InputManager::HasMouseDown() || InputManager::anyKeyDown()) onEventDown.Raise();
}

REGISTER(GameInput::OnClickBack)
REGISTER(GameInput::OnClickBackHandle)
REGISTER(GameInput::OnClickBackToButton)
REGISTER(GameInput::OnClickCancel)
REGISTER(GameInput::OnClickCancelHandle)
REGISTER(GameInput::OnClickCancelPressDownUp)
REGISTER(GameInput::OnClickOK)
REGISTER(GameInput::OnClickOK_Event)
REGISTER(GameInput::OnClickOKHandle)
REGISTER(GameInput::OnClickTabHandle)
REGISTER(GameInput::OnClickTabSwitch)
REGISTER(GameInput::OnClickTabSwitchHandle)
REGISTER(GameInput::OnClickUpDown)
REGISTER(GameInput::OnClickUpDownHandle)
REGISTER(GameInput::OnClickSkip)
REGISTER(GameInput::OnClickView)
REGISTER(GameInput::OnClickViewHandler)
REGISTER(GameInput::OnClickNavigateButton)
REGISTER(GameInput::OnClickNavigateStick)
REGISTER(GameInput::OnInputNavigateStick)
REGISTER(GameInput::OnClickAnyKeyMouseDown)

}  // namespace GameInput
