/*
 * Matches what is shown to the family of the connected gamepad: OnEnable calls one of three
 * handlers, and GamePadActiveObj's handlers swap the shown object through SetShowGo.
 */
#include "input/gamepad_look.h"

#include "engine/input/devices.h"
#include "engine/names/register.h"
#include "tool_core/extensions.h"

namespace QvSystem {

REGISTER(QvSystem::GamePadBaseMono)
REGISTER(QvSystem::GamePadActiveObj)

void GamePadBaseMono::OnEnable() {
    auto& pad = engine::devices.gamepad;
    // No handler runs, so mShow stays empty and OnUpdate asks again.
    if (!pad.present) return;
    switch (pad.family) {
        case engine::GamepadFamily::XBox:
            return OnXBoxController();
        case engine::GamepadFamily::PlayStation:
            return OnPSController();
        case engine::GamepadFamily::Switch:
            return OnSwitchController();
    }
}

void GamePadActiveObj::SetShowGo(Ref<Object> shown) { QvTool::QvExtension::ShowInstead(mShow, shown); }

void GamePadActiveObj::OnFirstFrame() {
    // The chosen look is spared, even when two fields name the same object.
    for (auto& look : {goXbox, goPs, goSwitch})
        if (look && look != mShow) look->SetActive(false);
}

}  // namespace QvSystem
