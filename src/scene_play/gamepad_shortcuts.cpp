/*
 * Binds three gamepad buttons to three items while the component is enabled and keeps the item bar
 * hidden meanwhile. A press selects the item through the bar's controller, waits a few frames,
 * presses at the cursor and then cancels the item. OnDisable removes the listeners and brings the
 * bar back.
 */
#include "scene_play/gamepad_shortcuts.h"

#include "engine/names/register.h"
#include "input/cursor.h"
#include "scene_play/item_bar.h"
#include "tool_core/time/launchers.h"

namespace GameFlow {

using GameInput::CursorCtrl, GameInput::GameInputManager;

static constexpr int framesToTake = 6;  // the item needs them to get into the hand

static void HideBar() {
    if (UIItemCtrl::instance) UIItemCtrl::instance->ExitItems();
}

void M62GamePadSupport::OnEnable() {
    GameInputManager::Load();
    for (auto& [button, itemId] : {std::pair("WestBtnPress", &itemIdMpancake),
                                   {"NorthBtnPress", &itemIdMtowel},
                                   {"EastBtnPress", &itemIdMwellwater}}) {
        // The number from Add is kept with the action's name, since OnDisable needs both to remove
        // the listener.
        auto& action = GameInputManager::DefaultInputAction()->Cursor()[button];
        listening.emplace_back(button, action.performed.Add(*this, [this, itemId](auto&) { Offer(*itemId); }));
    }
    HideBar();
}

// Repeated each frame, so a bar that something else has brought back goes away again.
void M62GamePadSupport::OnUpdate() { HideBar(); }

void M62GamePadSupport::OnDisable() {
    auto actions = GameInputManager::DefaultInputAction();
    for (auto& [button, number] : std::exchange(listening, {}))
        if (actions) actions->Cursor()[button].performed.Remove(number);
    if (UIItemCtrl::instance) UIItemCtrl::instance->EnterItems();
}

/// By the time it is in the hand, bar, slot and cursor may be gone.
void M62GamePadSupport::Offer(const std::string& itemId) {
    if (!UIItemCtrl::instance) return;
    UIItemCtrl::instance->ForceSelectItem(itemId);
    if (!UIItem::lastItem()) return;
    QvTool::QvExtension::LaunchForWaitFrame(*this, framesToTake, [self = Ref(*this)] {
        if (UIItem::lastItem() && CursorCtrl::HasInstance()) CursorCtrl::instance()->ExternalDoPreeDown();
        if (!UIItemCtrl::instance) return;
        UIItemCtrl::instance->CancelItem();
        // Once disabled, the bar has been brought back and must stay.
        if (self && self->IsOn()) HideBar();
    });
}

REGISTER(GameFlow::M62GamePadSupport)

}  // namespace GameFlow
