/*
 * Sends the player from scene to scene through LoadingManager::SyncLoadScene and checks what is
 * told on the way and what stays behind. The scenes and pictures are written into a Content, which
 * is set up before the Stage; a test then asks for a scene by its key and steps the stage until
 * the journey has ended. The first test looks at errors, events and the life of a sprite, the
 * second at texture memory over repeated visits.
 */
#include "front_end/scene_loader.h"

#include "engine/render/gpu.h"
#include "engine/render/sprite_renderer.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::world;

TEST(SceneLoader, TakesThePlayerFromSceneToSceneOneJourneyAtATime) {
    // The stringParams turn the key given to SyncLoadScene into a scene's name. Attic has no scene
    // file, the JSON of Cellar breaks off, and MainMenu leads to Menu, which is whole.
    Content content{
        {"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LoadingManagerLog", 0]],
                        "stringParams": [["MainMenu", "Menu"], ["Attic", "Attic"], ["Cellar", "Cellar"]]}})"},
        {"scenes/Cellar.scene.json", R"([{"name": "Jar")"},
        {"pictures/hat.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)"},
        {"farmer.template.json", R"({"name": "Farmer", "parts": [{"engine.SpriteRenderer": {"sprite": "hat"}}]})"},
        {"scenes/Menu.scene.json", R"([{"name": "Sign"}])"}};
    Stage stage(R"([{"from": "farmer"}])");
    // Weak, so that the test itself doesn't keep the hat alive and can see when its last owner has
    // let go.
    std::weak_ptr hat = stage.Get<engine::SpriteRenderer>("Farmer").sprite;
    auto travel = [](const char* key) { LoadingManager::instance()->SyncLoadScene(key); };
    std::string log;
    // Each event adds its name and whichever of the two objects can be found at that moment. "done
    // with the sign" therefore demands that the farmer is gone and the sign is there before the
    // event is raised.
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
    // Time for a failed journey to do harm. The farmer and his picture must still be there, and
    // since the log is later compared from its beginning, neither failure may have raised an
    // event.
    stage.Step(0.25f, 4);
    EXPECT_TRUE(world.FindObject("Farmer"));
    EXPECT_FALSE(hat.expired());

    // The second call comes while the first journey is under way and must be dropped, so the log
    // holds one start and one done. The bare "start" also demands that the farmer can no longer be
    // found when it is raised.
    travel("MainMenu");
    travel("MainMenu");
    stage.Step(0.25f, 12);
    EXPECT_EQ(log, "start; done with the sign; ");
    EXPECT_TRUE(hat.expired()) << "pictures of scenes that are gone fill the memory";
    travel("MainMenu");  // the same scene, afresh
    stage.Step(0.25f, 12);
    EXPECT_EQ(log, "start; done with the sign; start; done with the sign; ");
}

// Takes the place of the graphics device and keeps the pixel count of each living texture. An
// entry goes when its texture is freed, so All() is the memory in use, in pixels and not in bytes.
struct PictureMemory : engine::Gpu {
    std::map<engine::TextureId, int> pixels;
    engine::TextureId MakeTexture(int width, int height, Pixels, bool) override {
        pixels[++made] = width * height;
        return made;
    }
    void Free(engine::TextureId id) override { pixels.erase(id); }
    int All() const {
        int sum = 0;
        for (auto& [id, count] : pixels) sum += count;
        return sum;
    }
};

TEST(SceneLoader, NeedsNoMorePictureMemoryForTheNextVisitThanForTheFirst) {
    std::string field = R"({"parts": [{"engine.SpriteRenderer": {"sprite": "field-)", end = R"("}}]})";
    Content content{{"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LoadingManagerLog", 0]],
                        "stringParams": [["MainMenu", "Menu"], ["Village", "Village"]]}})"},
                    {"pictures/field-1.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="1000"/>)"},
                    {"pictures/field-2.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="900"/>)"},
                    {"pictures/field-3.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="900" height="1000"/>)"},
                    {"scenes/Menu.scene.json", "[]"},
                    {"scenes/Village.scene.json",
                     "[" + field + "1" + end + "," + field + "2" + end + "," + field + "3" + end + "]"}};
    // The counter is in place before the Stage exists and is taken out only after the inner block
    // has destroyed the Stage, so textures are freed by the device that made them. The reference
    // to it is valid only until the old device is put back.
    auto before = std::exchange(engine::gpu, std::make_unique<PictureMemory>());
    auto& memory = static_cast<PictureMemory&>(*engine::gpu);
    {
        Stage stage;
        std::vector<std::shared_ptr<engine::Sprite>> letters;  // they stay, and lie between the village's pictures
        int first = 0;
        for (int visit = 0; visit < 4; visit++) {
            LoadingManager::instance()->SyncLoadScene("Village");
            stage.Step(0.25f, 12);
            // 20 by 20 pixels of four bytes make 1600. Each visit adds a letter that stays, four
            // by the last visit, yet the total must equal that of the first visit with its single
            // letter.
            letters.push_back(engine::Sprite::FromPicture("letter", {20, 20, std::vector<std::uint8_t>(1600)}));
            if (!visit) first = memory.All();
            EXPECT_GT(first, 0);
            EXPECT_EQ(memory.All(), first) << visit;
            LoadingManager::instance()->SyncLoadScene("MainMenu");
            stage.Step(0.25f, 12);
        }
        // Once the letters are let go, one more journey gives the unused pages occasion to be
        // freed.
        letters.clear();
        LoadingManager::instance()->SyncLoadScene("MainMenu");
        stage.Step(0.25f, 12);
        EXPECT_EQ(memory.All(), 0) << "a page outlives its pictures";
    }
    engine::gpu = std::move(before);
}
