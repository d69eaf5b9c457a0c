// The ways out of the main menu.
#include "engine/application/application.h"
#include "engine/names/register.h"
#include "engine/ui/selectable.h"
#include "front_end/scene_loader.h"
#include "progress/flow_data.h"
#include "progress/save_coordinator.h"
#include "ui/questions.h"

/// Begins a new game, after a question where one would be lost, or goes on in the season played last.
class MenuDoors : public Component {
public:
    Ref<engine::Button> btnContinue;
    Ref<QvSystem::TapOpenCommonPopupPanel> tapOpenCommonPanel;

    void OnCreate() override { btnContinue->object().SetActive(Data().HasGameData()); }
    void OnClickNewGame() { Data().HasGameData() ? tapOpenCommonPanel->OpenPanel() : Begin(); }
    void OnClickNewGameOK() {
        if (IsBusy()) return;
        DynamicManager::NewPlayerData();
        Begin();
    }
    void OnClickContinueGame() { LoadingManager::instance()->SyncLoadScene(Data().GetLastSence()); }
    void OnClickQuit() { engine::application->Quit(); }

private:
    static FlowData& Data() { return FlowData::instance(); }
    static bool IsBusy() { return LoadingManager::instance()->IsLoadingWithSync(); }
    static void Begin() {
        if (IsBusy()) return;
        Data().SetLastSence(Season::Spring);
        Data().SaveData();  // whoever quits on the way finds "Continue"
        LoadingManager::instance()->SyncLoadScene(Season::Spring);
    }
    DESCRIBE(MenuDoors, (Component),
             (btnContinue, tapOpenCommonPanel, OnClickNewGame, OnClickNewGameOK, OnClickContinueGame, OnClickQuit))
};
REGISTER(MenuDoors)
