#include "input/hand.h"

#include "engine/check.h"
#include "engine/time/clock.h"
#include "engine/time/posted.h"
#include "engine/ui/pointers.h"
#include "input/cursor.h"
#include "input/press.h"
#include "tool_core/tables/log_switch.h"

// The one hand: what it holds, and how the cursor shows it.
namespace GameInput {

using engine::now;
using QvTool::CursorManager;

namespace {

struct Hold {
    std::string look = CursorManager::State_Default;
    std::function<void()> release;  // the way back of a thing; whoever holds nothing is only told
    std::uint64_t since = 0;        // the frame in which that was set
    Ref<Component> thing{};
    std::optional<int> press{};  // that carries it
};
Hold hold;
std::uint64_t letGoIn = 0;  // the frame in which a thing last went home
bool listens = false;
const bool UNNAMED = engine::AtReset([] {
    hold = {};
    letGoIn = 0;
    listens = false;
});
const bool UNNAMED = engine::AtCheck([](auto& expect) {
    expect(!hold.thing.Gone(), "the hand holds something that has ended");
    expect(!hold.press || engine::IsPressed(*hold.press), "the hand holds something that nobody carries any more");
});

/// What a mouse has clicked or a finger tapped may still use what the hand holds, so that is let go a frame later.
void OnPressEnded(const engine::PointerEvent& event) {
    if (hold.press && engine::IsPressed(*hold.press)) return;  // another finger, or another button of the mouse
    if (hold.press) return Hand::LetGo();
    bool isCounted = hold.thing ? LetsGo(event) : event.pointer <= 0;
    if (!isCounted || event.button != 0 || !CursorCtrl::CanCallPressUpEvent()) return;
    if (event.pointer == CursorManager::simulatedPointer) return CursorCtrl::DoPressUpEvent();
    bool isHidden = CursorManager::IsEnable() && !CursorManager::LastInstance->IsShowing();
    if (event.pointer > 0 || !isHidden) engine::Post(CursorCtrl::DoPressUpEvent);
}

void Change(Hold to) {
    if (!std::exchange(listens, true)) engine::pressEnded.Add({}, OnPressEnded);
    to.since = now.frame;
    auto left = std::exchange(hold, std::move(to)).thing;
    engine::isCarrying = bool(hold.thing);
    CursorCtrl::ShowHand();
    if (left || hold.thing) Hand::onChange.Raise(left);
}

}  // namespace

// ---- a thing --------------------------------------------------------------------------------------------------------

Ref<Component> Hand::Held() { return hold.thing; }
bool Hand::IsPressed() { return hold.press.has_value(); }
bool Hand::IsBroughtBy(int pointer) { return hold.press.value_or(pointer) == pointer; }
void Hand::Keep() { engine::PressesBecome(&engine::PointerEvent::keeps); }

void Hand::Take(Component& thing, std::function<void()> wayBack, engine::PointerEvent* press) {
    if (hold.thing) LetGo();
    if (press) press->carries = true;
    Keep();  // a finger that rests elsewhere meanwhile doesn't mean it, but the next release of a mouse always does
    for (int mouse : {0, CursorManager::simulatedPointer}) engine::EventOf(mouse).keeps = false;
    Change({"PickUp", std::move(wayBack), 0, thing, press ? std::optional(press->pointer) : std::nullopt});
}

void Hand::Empty() { Change({}); }

/// Empty first: on its way back it may take up something else.
void Hand::LetGo() {
    if (hold.thing) {
        letGoIn = now.frame;
        Keep();  // whoever was offered it is asked no more
    }
    auto release = hold.release;
    Empty();
    if (release) release();
}

/// Another action of the same key may have done it already.
bool Hand::PutBack() {
    if (hold.thing) LetGo();
    return letGoIn && letGoIn == now.frame;
}

// ---- the cursor's part ----------------------------------------------------------------------------------------------

void CursorCtrl::PickUp(std::function<void()> onUpEvent) {
    if (hold.thing) Hand::LetGo();
    Change({"PickUp", std::move(onUpEvent)});
}
void CursorCtrl::PressDown(std::function<void()> onUpEvent) {
    if (hold.thing) Hand::LetGo();
    Change({CursorManager::State_Pressed, std::move(onUpEvent)});
}
void CursorCtrl::DoDefault() { Hand::Empty(); }

void CursorCtrl::ShowHand() {
    auto manager = Manager();
    if (!manager) return;
    if (hold.look == CursorManager::State_Default)
        manager->SetStateAndEnableListener(hold.look);
    else
        manager->SetStateAndIgnoreListener(hold.look);
}

bool CursorCtrl::CanCallPressUpEvent() { return (hold.thing || hold.release) && now.frame - hold.since > 1; }

void CursorCtrl::DoPressUpEvent() {
    if (!CanCallPressUpEvent()) return;
    LogSwitch("CursorCtrlLog")("- Press Up 响应UP事件 Frame {}", now.frame - hold.since);
    if (hold.thing) return Hand::LetGo();
    auto release = hold.release;  // it may take up something else
    release();
}

}  // namespace GameInput
