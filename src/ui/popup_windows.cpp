#include "ui/popup_windows.h"

#include "animation/quick_tween.h"
#include "engine/animation/animator.h"
#include "engine/check.h"
#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "engine/ui/image.h"
#include "engine/ui/quick_clicks.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "tool_core/animator_extensions.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

using engine::Animator, engine::Image, engine::Selection, GameInput::CursorCtrl, GameInput::GameInputManager,
    GameInput::GamePlayInput, GameInput::GamePlayInputType;
using QvExtension::SetActiveSafe;

// ---- a window -------------------------------------------------------------------------------------------------------

void UIPopupWindowPanel::LoadConfig() { UIPopupWindowCtrl::SetState(actCloseButton, enbCommonBgButton, showBg); }

void UIPopupWindowPanel::OnEnable() {
    // What appears isn't on its way out: whoever switched it off has broken off its hide.
    if (UIPopupWindowCtrl::HasInstance() && std::erase(UIPopupWindowCtrl::instance()->curCloseingPanel, Ref(*this)))
        UIPopupWindowCtrl::FadeBackGroundAndClose(0, true);
    if (displayType == DisplayType::QvTween) PlayTween(true);
    if (displayType == DisplayType::Animation && !showAnimName.empty())
        engine::world.AfterHooks([self = Ref(*this)] {  // the animator may be switched on after this
            if (auto animator = self ? self->object().Get<Animator>() : nullptr) animator->Play(self->showAnimName);
        });
    eventOnShow.Raise();
}

/// How long it fades as a whole, if it does. Then background and close button come with the first window and go with
/// the last; between two windows they would only flicker.
std::optional<float> UIPopupWindowPanel::FadeTime() const {
    auto quick = displayType == DisplayType::QvTween ? object().Get<QvQuickTween>() : nullptr;
    if (!quick || (quick->tween.tweenType != QvTweenType::CanvasGroupFadeTo &&
                   quick->tween.tweenType != QvTweenType::CanvasGroupFade))
        return {};
    return quick->qvTweenParam.duration;
}

void UIPopupWindowPanel::PlayTween(bool forward) {
    auto quick = object().Get<QvQuickTween>();
    if (!quick) return;
    if (forward) {
        quick->Play();
        if (auto tween = quick->tween.curTween())
            tween->Sample(0);  // it sets off in the next frame, and this one shows
        return;
    }
    auto coming = quick->tween.curTween();
    float shown = coming && coming->Enabled() ? coming->tweenFactor() : 1;
    quick->PlayReverse([self = Ref(*this)] {
        if (self) self->HideDone();
    });
    auto going = quick->tween.curTween();
    if (!going || shown == 1) return;
    going->SetTweenFactor(shown);  // closed while it still came: it turns round where it is
    going->Sample(shown);
}

void UIPopupWindowPanel::OnFirstFrame() {
    if (displayType != DisplayType::Animation || hideAnimName.empty()) return;
    if (auto animator = object().Get<Animator>()) QvExtension::AddFinishEvent(animator, hideAnimName, "HideDone");
}

void UIPopupWindowPanel::CallHide(DelOnPanel done) {
    onHideDone = std::move(done);
    hideIsTold = false;
    StartHide();
    TellHide();
}

void UIPopupWindowPanel::StartHide() {
    if (displayType == DisplayType::None) HideDone();
    if (displayType == DisplayType::QvTween) PlayTween(false);
    if (displayType != DisplayType::Animation) return;
    auto& state = hideAnimNameOnce.empty() ? hideAnimName : hideAnimNameOnce;
    if (auto animator = object().Get<Animator>(); animator && !state.empty()) animator->Play(state);
}

/// A window without a hide animation has left the stack before CallHide comes to this. Who waits for the close must
/// know of the hide before he hears of the next top window.
void UIPopupWindowPanel::TellHide() {
    if (!std::exchange(hideIsTold, true)) eventWhenCallHide.Raise();
}

void UIPopupWindowPanel::HideDone() {
    if (auto done = onHideDone) done(*this);
    auto once = std::exchange(hideAnimNameOnce, {});
    if (!once.empty() && once != hideAnimName) QvExtension::RemoveFinishEvent(object().Get<Animator>(), once);
}

void UIPopupWindowPanel::SetAnimShowName(const std::string& state) {
    if (displayType == DisplayType::Animation && !state.empty()) showAnimName = state;
}

void UIPopupWindowPanel::SetAnimHideNameOnce(const std::string& state) {
    if (displayType != DisplayType::Animation || state.empty()) return;
    auto animator = object().Get<Animator>();
    if (animator && QvExtension::AddFinishEvent(animator, state, "HideDone")) hideAnimNameOnce = state;
}

// ---- what a window gives back ---------------------------------------------------------------------------------------

// The keys of play that a window has, while others lie above it.
static std::map<engine::Id, GamePlayInputType> keysBeneath;
static const bool UNNAMED = engine::AtReset([] { keysBeneath.clear(); });

/// Before a new window chooses for itself, which may be as soon as it is made. One that doesn't has no keys of play: a
/// cursor that was led beneath it would press whatever lies there. In a scene where the player leads one, that goes on
/// from where it is.
static Ref<Object> RememberKeysAndSelection() {
    auto top = UIPopupWindowCtrl::CurrentWindow();
    auto selected = top || !CursorCtrl::CanBeMoved() ? Selection::Current() : nullptr;
    if (!GamePlayInput::HasInstance()) return selected;
    if (top) keysBeneath[top.id()] = GamePlayInput::curInputType();
    GamePlayInput::SwitchAction(GamePlayInputType::Menu);
    return selected;
}

static bool IsFreePlay() {
    return GamePlayInput::HasInstance() && GamePlayInput::curInputType() == GamePlayInputType::GamePlay;
}

/// To the window in front, which never plays freely, or to the scene.
static void GiveBackKeys() {
    if (!GamePlayInput::HasInstance()) return;
    auto top = UIPopupWindowCtrl::CurrentWindow();
    if (!top) return GamePlayInput::DoDefault();
    if (auto keys = keysBeneath.extract(top.id())) GamePlayInput::SwitchAction(keys.mapped());
    if (IsFreePlay()) GamePlayInput::SwitchAction(GamePlayInputType::Menu);
}

// ---- the stack ------------------------------------------------------------------------------------------------------

void UIPopupWindowCtrl::Init() {
    if (background) imgBackGround = background->Get<Image>();
    if (imgBackGround) alphaBackground = imgBackGround->colour.a;
    if (btnClose) imgClose = btnClose->Get<Image>();
    if (background) background->GetOrAdd<engine::Shade>();
}

void UIPopupWindowCtrl::OnFirstFrame() {
    if (!btnClose) return;
    SetActiveSafe(*btnClose, false);
    btnClose->SetParent(&parentWindow());
}

static void ToFront(Object& object) { object.SetSiblingIndex(std::numeric_limits<int>::max()); }

/// Made with the template's first opening, and again if it was destroyed since.
UIPopupWindowCtrl::Panel UIPopupWindowCtrl::WindowOf(Ref<Object> prb) {
    if (!prb) return nullptr;
    auto known = std::ranges::find(dictWindow, prb.id(), [](auto& entry) { return entry.first.id(); });
    if (known != dictWindow.end() && known->second) return known->second;
    auto place = std::size_t(known - dictWindow.begin());
    if (known == dictWindow.end()) dictWindow.push_back({prb, nullptr});
    auto window = QvTools::AddGameObj(parentWindow(), prb, false)->GetOrAdd<UIPopupWindowPanel>();
    return dictWindow[place].second = window;
}

void UIPopupWindowCtrl::Open(Panel window, Ref<Object> selected) {
    if (!window || window == currentWindow()) return GiveBackKeys();
    if (!std::ranges::count(openWindows, window)) window->selectedBefore = selected == btnClose ? nullptr : selected;
    Push(window);
    if (!window || window != currentWindow()) return;  // a listener has opened or closed something else
    GiveBackKeys();                                    // if it was open already, beneath others
    ToFront(window->object());
    PlaceBackGround();
    if (background) SetActiveSafe(*background, true);
    if (btnClose) ToFront(*btnClose);
    QvExtension::LaunchForWaitFrame(*this, 1, [self = Ref(*this)] {
        if (self) self->SelectSomething();
    });
}

/// Whoever has pressed the close button still has it selected. But it is no answer to the question that it has asked,
/// nor meant for the window beneath.
bool UIPopupWindowCtrl::LetGoOfClose() {
    bool isSelected = btnClose && Selection::Current() == btnClose;
    if (isSelected) Selection::Clear();
    return isSelected;
}

/// Where a cursor is led, the first press would go to a control instead of what lies under that. A question that the
/// close button has asked begins on its first answer also for somebody who has clicked.
void UIPopupWindowCtrl::SelectSomething() {
    bool isNeeded = (LetGoOfClose() || GameInputManager::NeedsSelection()) && !CursorCtrl::CanBeMoved();
    if (currentWindow() && isNeeded && !engine::navigation.HasSelection()) engine::navigation.SelectFirst();
}

void UIPopupWindowCtrl::Push(Panel window) {
    auto previous = currentWindow();
    std::erase(openWindows, window);
    if (openWindows.empty()) onPopupWindowEnable.Raise();
    openWindows.push_back(window);
    engine::EndQuickClicks();
    EndFade();
    if (openWindows.size() == 1)
        if (auto time = window->FadeTime()) Fade(*time, true);
    SetActiveSafe(window->object(), true);
    ApplyConfig();
    onCurWindowChange.Raise(previous, window);
}

void UIPopupWindowCtrl::Pop() {
    auto previous = currentWindow();
    openWindows.pop_back();
    engine::EndQuickClicks();
    std::erase(openWindows, Panel());  // those destroyed meanwhile
    EndFade();
    if (openWindows.empty()) {
        if (background) SetActiveSafe(*background, false);
        if (btnClose) SetActiveSafe(*btnClose, false);
        onPopupWindowDisable.Raise();
    }
    GiveBackKeys();
    ApplyConfig();
    PlaceBackGround();
    if (previous) previous->TellHide();
    onCurWindowChange.Raise(previous, currentWindow());
    if (previous) GiveBackSelection(*previous);  // only now a title shows its buttons
}

void UIPopupWindowCtrl::Hide(Panel window) {
    if (!window || !window->object().Active()) {  // one that has gone would never end its hide
        engine::LogInfo("---Error: 没有打开的窗口");
        return HideDone(window);
    }
    if (std::ranges::count(curCloseingPanel, window)) return engine::LogInfo("--- Pop: 正在处理关闭");
    curCloseingPanel.push_back(window);
    if (std::ranges::all_of(openWindows, [&](auto& open) { return std::ranges::count(curCloseingPanel, open) > 0; }))
        if (auto time = window->FadeTime()) Fade(*time, false);
    window->CallHide([self = Ref(*this)](Panel done) {
        if (self) self->HideDone(done);
    });
}

void UIPopupWindowCtrl::HideDone(Panel window) {
    std::erase(curCloseingPanel, window);
    keysBeneath.erase(window.id());
    auto keys = GamePlayInput::curInputType();
    if (window) SetActiveSafe(window->object(), false);
    if (!openWindows.empty() && window == currentWindow()) return Pop();
    std::erase(openWindows, window);
    if (!window) return;
    if (currentWindow() && GamePlayInput::HasInstance()) GamePlayInput::SwitchAction(keys);  // its parts gave them away
    for (auto& above : openWindows)  // they will go back to where this one would have
        if (above && above->selectedBefore && above->selectedBefore->IsWithin(window->object()))
            above->selectedBefore = window->selectedBefore;
}

void UIPopupWindowCtrl::GiveBackSelection(const UIPopupWindowPanel& closed) {
    if (!GameInputManager::NeedsSelection()) return void(LetGoOfClose());
    auto& before = closed.selectedBefore;
    if (before && before->ActiveInScene() && engine::navigation.Reaches(*before)) return Selection::Select(before);
    SelectSomething();
}

void UIPopupWindowCtrl::ApplyConfig() {
    auto top = currentWindow();
    if (!top) return;
    top->LoadConfig();
    if (auto button = btnClose ? btnClose->Get<engine::Selectable>() : nullptr) button->isFound = top->findsCloseButton;
}

/// Directly beneath the top window, from wherever it was.
void UIPopupWindowCtrl::PlaceBackGround() {
    auto top = currentWindow();
    if (!top || !background || background == Ref(parentWindow())) return;
    auto& window = top->object();
    if (background->Parent() != window.Parent()) return;
    bool isBelow = background->SiblingIndex() < window.SiblingIndex();
    background->SetSiblingIndex(window.SiblingIndex() - isBelow);
}

// ---- clicks ---------------------------------------------------------------------------------------------------------

static bool isExternal = false;
static std::function<void()> externalCtrlCloseEvent;
static const bool UNNAMED = engine::AtReset([] { UIPopupWindowCtrl::SetExternalCtrlClose(false); });
static const bool UNNAMED = engine::AtCheck([](auto& expect) {
    auto top = UIPopupWindowCtrl::HasInstance() ? UIPopupWindowCtrl::CurrentWindow() : nullptr;
    expect(!top || top->object().Active(), "the top window is switched off");
    expect(!top || !IsFreePlay(), "the scene hears the keys of play behind a window");
});

void UIPopupWindowCtrl::SetExternalCtrlClose(bool external, std::function<void()> action) {
    isExternal = external;
    externalCtrlCloseEvent = std::move(action);
}
bool UIPopupWindowCtrl::externalCtrlClose() { return isExternal; }

void UIPopupWindowCtrl::ComesUnasked() {
    constexpr float noticeTime = 0.7f;  // while it grows, and a hand that was on its way comes down
    if (auto all = instance()) all->meantFrom = engine::now.real + noticeTime;
}
bool UIPopupWindowCtrl::CanBeMeant() { return !HasInstance() || engine::now.real >= instance()->meantFrom; }

void UIPopupWindowCtrl::OnClickClose() {
    if (!CanBeMeant()) return;
    if (!isExternal) {
        if (!fade.isInit()) DoClickClose();
    } else if (auto action = externalCtrlCloseEvent) {
        action();
    }
}

void UIPopupWindowCtrl::OnClickBackGround() {
    if (!fade.isInit() && canClickBgToClose && CanBeMeant()) DoClickClose();
}

void UIPopupWindowCtrl::DoClickClose() {
    Hide(currentWindow());
    if (auto once = std::exchange(onClickDoCloseCurrentWindow, nullptr)) once();
}

// ---- background and close button ------------------------------------------------------------------------------------

static constexpr float unseen = 0.01f;  // still takes clicks

void UIPopupWindowCtrl::ShowSurroundings() {
    QvExtension::SetAlpha(imgClose, showsClose ? visible : 0);
    QvExtension::SetAlpha(imgBackGround, showsBackground ? engine::Lerp(unseen, alphaBackground, visible) : unseen);
}

/// Towards the settings of the top window, or away from them.
void UIPopupWindowCtrl::Fade(float time, bool fadeIn) {
    EndFade();
    if (auto top = currentWindow(); top && fadeIn) {
        showsClose = true;
        showsBackground = top->showBg;
    }
    fade = StaticQvTimeCount::DoQvTimeCount(*this, std::max(time, 0.0f), [=, this](float elapsed, float total) {
        float part = engine::Fraction(elapsed, total);
        visible = fadeIn ? part : 1 - part;
        ShowSurroundings();
        if (fadeIn || part < 1) return;
        showsClose = showsBackground = false;  // until somebody shows them again
        visible = 1;
    });
}

void UIPopupWindowCtrl::EndFade() {
    fade.DestroyThis();
    visible = 1;
}

void UIPopupWindowCtrl::SetState(bool showClose, bool clickBgToClose, bool showBg) {
    if (!HasInstance()) return;
    auto all = instance();
    if (all->btnClose) SetActiveSafe(*all->btnClose, showClose);
    all->showsClose = true;
    all->canClickBgToClose = clickBgToClose;
    SetBackGroundAlpha(showBg);
}

void UIPopupWindowCtrl::SetCurrentWindowsState(bool showClose, bool clickBgToClose) {
    SetCloseButton(showClose);
    SetCanClickBgToClose(clickBgToClose);
}

void UIPopupWindowCtrl::SetCurrentWindowConfig(bool clickBgToClose, bool showClose, bool showBg) {
    auto top = CurrentWindow();
    if (!top) return;
    top->enbCommonBgButton = clickBgToClose;
    top->actCloseButton = showClose;
    top->showBg = showBg;
}

void UIPopupWindowCtrl::SetCloseButton(bool show) {
    auto all = instance();
    if (!all || !all->btnClose) return;
    SetActiveSafe(*all->btnClose, show);
    all->showsClose = show;
    all->ShowSurroundings();
}

bool UIPopupWindowCtrl::CanClickBgToClose() { return HasInstance() && instance()->canClickBgToClose; }
void UIPopupWindowCtrl::SetCanClickBgToClose(bool can) {
    if (HasInstance()) instance()->canClickBgToClose = can;
}
void UIPopupWindowCtrl::SetBackGround(bool active) {
    if (HasInstance() && instance()->background) SetActiveSafe(*instance()->background, active);
}
void UIPopupWindowCtrl::SetBackGroundAlpha(bool show) {
    if (!HasInstance()) return;
    instance()->showsBackground = show;
    instance()->ShowSurroundings();
}
void UIPopupWindowCtrl::FadeBackGroundAndClose(float time, bool fadeIn) {
    if (HasInstance()) instance()->Fade(time, fadeIn);
}

// ---- for everybody --------------------------------------------------------------------------------------------------

UIPopupWindowCtrl::Panel UIPopupWindowCtrl::OpenDialogByPrefab(Ref<Object> prb) {
    auto all = instance();
    if (!all) return nullptr;
    auto selected = RememberKeysAndSelection();
    auto window = all->WindowOf(prb);
    all->Open(window, selected);
    all->ApplyConfig();
    return window;
}

UIPopupWindowCtrl::Panel UIPopupWindowCtrl::OpenDialogByPrefab(Ref<Object> prb, bool showClose, bool clickBgToClose) {
    auto window = OpenDialogByPrefab(prb);
    if (HasWindow()) SetCurrentWindowsState(showClose, clickBgToClose);
    return window;
}

Ref<Object> UIPopupWindowCtrl::OpenDialogByWindow(Ref<Object> object) {
    auto all = instance();
    if (!all || !object) return nullptr;
    if (auto window = object->Get<UIPopupWindowPanel>())
        all->Open(window, RememberKeysAndSelection());
    else
        SetActiveSafe(*object, true);
    all->ApplyConfig();
    return object;
}

Ref<Object> UIPopupWindowCtrl::OpenDialogByWindow(Ref<Object> object, bool showClose, bool clickBgToClose) {
    auto same = OpenDialogByWindow(object);
    if (HasWindow()) SetCurrentWindowsState(showClose, clickBgToClose);
    return same;
}

void UIPopupWindowCtrl::HideCurrent() {
    if (auto all = instance()) all->Hide(all->currentWindow());
}

void UIPopupWindowCtrl::HideAll() {
    auto all = instance();
    if (!all) return;
    for (auto& [prb, window] : std::vector(all->dictWindow))  // a copy: listeners may open others
        if (window && window->IsOn()) all->Hide(window);
}

void UIPopupWindowCtrl::HideWindow(Ref<Object> object) {
    auto all = instance();
    if (!all || !object) return;
    if (auto window = object->Get<UIPopupWindowPanel>()) return all->Hide(window);
    SetActiveSafe(*object, false);
    engine::LogInfo("---Error: 未找到UIPopupWindowPanel组件");
}

void UIPopupWindowCtrl::OnClickHideCurrent() {
    if (auto all = instance()) all->OnClickClose();
}

UIPopupWindowCtrl::Panel UIPopupWindowCtrl::CurrentWindow() {
    return HasInstance() ? instance()->currentWindow() : nullptr;
}
bool UIPopupWindowCtrl::IsCurrentWindow(Ref<Object> object) {
    auto top = CurrentWindow();
    return top && object == Ref(top->object());
}
bool UIPopupWindowCtrl::IsCloseingWindow(Ref<Object> object) {
    auto window = object ? object->Get<UIPopupWindowPanel>() : nullptr;
    return window && HasInstance() && std::ranges::count(instance()->curCloseingPanel, window);
}

void UIPopupWindowCtrl::OpenListPanel(const std::vector<Panel>& windows) {
    if (auto all = instance())
        for (auto& window : std::vector(windows)) all->Open(window, RememberKeysAndSelection());
}
void UIPopupWindowCtrl::RecordCurrentPanels() {
    if (auto all = instance()) all->recordPanels = all->openWindows;
}
void UIPopupWindowCtrl::BackListPanel() {
    if (auto all = instance()) OpenListPanel(all->recordPanels);
}

void UIPopupWindowCtrl::LoginButtonCloseEvent(std::function<void()> action) {
    if (auto all = instance()) all->onClickDoCloseCurrentWindow = std::move(action);
}
int UIPopupWindowCtrl::LoginWindowPanel(AnyRef owner, DelOnWindow handler) {
    auto all = instance();
    return all ? all->onCurWindowChange.Add(owner, std::move(handler)) : 0;
}
void UIPopupWindowCtrl::LogoutWindowPanel(int number) {
    if (HasInstance()) instance()->onCurWindowChange.Remove(number);
}

REGISTER(QvTool::UIPopupWindowPanel)
REGISTER(QvTool::UIPopupWindowCtrl)

}  // namespace QvTool
