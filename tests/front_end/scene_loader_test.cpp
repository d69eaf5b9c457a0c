#include "front_end/scene_loader.h"

#include "engine/render/sprite_renderer.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::world;

TEST(SceneLoader, TakesThePlayerFromSceneToSceneOneJourneyAtATime) {
    Content content{
        {"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LoadingManagerLog", 0]],
                        "stringParams": [["MainMenu", "Menu"], ["Attic", "Attic"], ["Cellar", "Cellar"]]}})"},
        {"scenes/Cellar.scene.json", R"([{"name": "Jar")"},
        {"pictures/hat.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)"},
        {"farmer.template.json", R"({"name": "Farmer", "parts": [{"engine.SpriteRenderer": {"sprite": "hat"}}]})"},
        {"scenes/Menu.scene.json", R"([{"name": "Sign"}])"}};
    Stage stage(R"([{"from": "farmer"}])");
    std::weak_ptr hat = stage.Get<engine::SpriteRenderer>("Farmer").sprite;
    auto travel = [](const char* key) { LoadingManager::instance()->SyncLoadScene(key); };
    std::string log;
    auto note = [&](const char* what) {
        return [&log, what] {
            log += what;
            if (world.FindObject("Farmer")) log += " with the farmer";
            if (world.FindObject("Sign")) log += " with the sign";
            log += "; ";
        };
    };
    LoadingManager::onSyncLoadStart.Add({}, note("start"));
    LoadingManager::onSceneLoadDone.Add({}, note("done"));

    travel("Attic");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"there is no scene for Attic"});
    travel("Cellar");  // damaged
    EXPECT_EQ(stage.TakeErrors().size(), 2u);
    stage.Step(0.25f, 4);
    EXPECT_TRUE(world.FindObject("Farmer"));
    EXPECT_FALSE(hat.expired());

    travel("MainMenu");
    travel("MainMenu");
    stage.Step(0.25f, 12);
    EXPECT_EQ(log, "start; done with the sign; ");
    EXPECT_TRUE(hat.expired()) << "pictures of scenes that are gone fill the memory";
    travel("MainMenu");  // the same scene, afresh
    stage.Step(0.25f, 12);
    EXPECT_EQ(log, "start; done with the sign; start; done with the sign; ");
}
