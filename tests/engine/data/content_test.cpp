#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/scenes.h"
#include "tests/stage.h"

TEST(GameContent, IsReadWithoutAComplaint) {
    Stage stage;  // fails for every line that names a mistake
    for (auto& name : engine::ContentNames("", ".json")) {
        if (name.ends_with(".template")) engine::LoadTemplate(name);
        if (name.ends_with(".asset")) engine::Load<engine::DataAsset>(name + ".json");
        if (name.starts_with("scenes/") && name.ends_with(".scene"))  // elsewhere lie parts of scenes
            engine::ReadObjects(name, *engine::ReadContent(name + ".json"), engine::world.NewScene(name, false));
    }
}
