#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/scenes.h"
#include "tests/stage.h"

TEST(GameContent, IsReadWithoutAComplaint) {
    Stage stage;  // fails for every line that names a mistake
    for (auto& file : std::filesystem::recursive_directory_iterator(engine::contentFolder)) {
        auto path = file.path().lexically_relative(engine::contentFolder).string();
        if (path.ends_with(".template.json")) engine::LoadTemplate(path.substr(0, path.size() - 5));
        if (path.ends_with(".asset.json")) engine::Load<engine::DataAsset>(path);
        if (path.ends_with(".scene.json"))
            engine::ReadObjects(path, *engine::ReadContent(path), engine::world.NewScene(path, false));
    }
}
