#include "input/gamepad_look.h"

#include "engine/input/devices.h"
#include "engine/names/register.h"
#include "tool_core/extensions.h"

namespace QvSystem {

REGISTER(QvSystem::GamePadBaseMono)
REGISTER(QvSystem::GamePadActiveObj)

void GamePadBaseMono::OnEnable() {
    auto& pad = engine::devices.gamepad;
    if (!pad.present) return;
    pad.family == engine::GamepadFamily::PlayStation ? OnPSController() : OnXBoxController();
}

void GamePadActiveObj::SetShowGo(Ref<Object> shown) { QvTool::QvExtension::ShowInstead(mShow, shown); }

void GamePadActiveObj::OnFirstFrame() {
    for (auto& look : {goXbox, goPs, goSwitch})
        if (look && look != mShow) look->SetActive(false);
}

}  // namespace QvSystem
