// What only the start needs.
#include "engine/names/register.h"
#include "front_end/scene_loader.h"

namespace Start {

/// Leads into a season.
class SeasonGate : public Component {
public:
    Season season = Season::Spring;
    void Enter() { LoadingManager::instance()->SyncLoadScene(season); }
    DESCRIBE(SeasonGate, (Component), (season, Enter))
};

REGISTER(Start::SeasonGate)

}  // namespace Start
