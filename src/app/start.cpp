// What only the list of rooms needs.
#include "front_end/open_scene.h"
#include "engine/names/register.h"
#include "front_end/scene_loader.h"

namespace Start {

/// Leads into a season at once.
class SeasonGate : public Component {
public:
    Season season = Season::Spring;
    void Enter() { OpenScene(engine::EnumName(season)); }
    DESCRIBE(SeasonGate, (Component), (season, Enter))
};
REGISTER(Start::SeasonGate)

/// Leads into the main menu, as the game itself does.
class MenuGate : public Component {
public:
    void Enter() { LoadingManager::instance()->SyncLoadScene("MainMenu"); }
    DESCRIBE(MenuGate, (Component), (Enter))
};
REGISTER(Start::MenuGate)

}  // namespace Start
