// The first scene of the program, and how the menu begins after it.
#include "engine/application/application.h"
#include "engine/machine/machine.h"
#include "engine/names/register.h"
#include "front_end/account.h"
#include "front_end/scene_loader.h"
#include "progress/save_coordinator.h"
#include "tool_core/platform.h"
#include "tool_core/time/launchers.h"

namespace GameFlow {

/// Prepares the machine and the services of the whole run, then leads into the main menu.
class AppSetting : public Component {
public:
    static void AllowRotate() { engine::application->orientation = engine::Orientation::Landscape; }

    void OnFirstFrame() override {
        StoreSDKManager::Load();
        AllowRotate();
        if (!QvTool::PlatformBaseMono::IsMobiles()) engine::application->SetVerticalSync(1);
        QvTool::QvExtension::LaunchForWaitFrame(*this, 3, [self = Ref(*this)] {
            DynamicManager::LoadGlobal([self] {
                // Somebody may have gone elsewhere meanwhile.
                if (self) LoadingManager::instance()->SyncLoadScene("MainMenu", "");
            });
        });
    }
    DESCRIBE(AppSetting, (Component), ())
};
REGISTER(GameFlow::AppSetting)

}  // namespace GameFlow

/// In the main menu. Its title needn't wait for a start when the player comes from somewhere else in the game.
class MenuStateCtrller : public Component {
public:
    Ref<engine::Machine> titleFSM;

    void OnCreate() override {
        DynamicManager::LoadMenuScene();
        bool isFirstScene = LoadingManager::instance()->GetPreLoadName().empty();
        if (titleFSM && !isFirstScene) titleFSM->Send("GE_BtnStartTapped");
    }
    DESCRIBE(MenuStateCtrller, (Component), (titleFSM))
};
REGISTER(MenuStateCtrller)
