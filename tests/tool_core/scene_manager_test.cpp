/*
 * Plays small scenes given as texts through the manager that loads, replaces and unloads them,
 * then through resources made from a template when no scene holds one. In the tests here Content
 * is declared before Stage, so the texts exist when the stage opens its scene and go after it.
 * Stage::Step moves the frames on; callbacks, references and world are then compared, and expected
 * errors are fetched with TakeErrors.
 */
#include "tool_core/scene/scene_manager.h"

#include "engine/names/register.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/scene/resources.h"

using engine::world, QvTool::QvSceneManager, QvTool::ResourcesManager;

TEST(Scenes, ComeBesideTheManagerAndGoAgain) {
    Content content{{"scenes/A.scene.json", R"([{"name": "Gate"}])"}, {"scenes/B.scene.json", R"([{"name": "Well"}])"}};
    Stage stage("A");
    auto manager = QvSceneManager::instance();
    std::vector<float> heard;
    bool done = false;
    auto load = manager->LoadSceneAdditiveAsync("B", [&] { done = true; }, [&](float part) { heard.push_back(part); });
    // Holds the load back: progress, told once at the request and once in each of three frames,
    // stops at 0.9, and activation waits until this is true again.
    load->allowActivation = false;
    EXPECT_EQ(heard.size(), 1u);
    stage.Step(0.25f, 3);
    EXPECT_EQ(heard.size(), 4u);
    EXPECT_EQ(heard.back(), 0.9f);
    load->allowActivation = true;
    stage.Step();
    EXPECT_TRUE(done);
    EXPECT_EQ(world.ActiveScene().name, "B");
    EXPECT_EQ(manager->object().scene().name, "QvSceneManager");

    int calls = 0;
    // Refused with an error, and its callback is not kept for later: the 10 would show in the
    // counts of 2 and 3 below.
    manager->UnloadSceneAsync("QvSceneManager", [&] { calls += 10; });
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"You can't unload QvSceneManager!!"}));
    manager->UnloadSceneAsync("B", [&] { calls++; });
    // An unknown scene still gets its callback, but frames later; loading one, as below, runs it
    // before returning null.
    manager->UnloadSceneAsync("Nowhere", [&] { calls++; });
    EXPECT_EQ(calls, 0);
    stage.Step(0.25f, 2);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(world.FindScene("B"));

    EXPECT_EQ(manager->LoadSceneAdditiveAsync("Nowhere", [&] { calls++; }), nullptr);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(Scenes, TakeThePlaceOfEverythingAfterAWhile) {
    Content content{{"scenes/A.scene.json",
                     R"([{"parts": [{"QvTool.LoadScene": {"useSceneIndex": true, "startDelayTime": 0.5}}]}])"},
                    {"scenes/B.scene.json", "[]"},
                    {"scenes/order.txt", "A\nB\n"}};
    Stage stage("A");
    auto manager = QvSceneManager::instance();
    stage.Step(0.25f, 2);
    EXPECT_TRUE(manager);
    // The delay of half a second is over by now, but the old manager lives until the scenes are
    // replaced; instance() then gives a new one.
    stage.Step(0.25f, 2);
    EXPECT_FALSE(manager);
    EXPECT_EQ(world.ActiveScene().name, "B");
    EXPECT_EQ(QvSceneManager::instance()->object().scene().name, "QvSceneManager");
}

namespace Garden {
struct Lantern : QvTool::ResourcesInstance<Lantern> {
    static inline int lit = 0;
    void OnInit() override { lit++; }
    DESCRIBE(Lantern, (QvTool::ResourcesInstance<Lantern>), ())
};
REGISTER(Garden::Lantern)
}  // namespace Garden
using Garden::Lantern;

TEST(Resources, MakeWhatNoSceneHas) {
    Content content{{"QvPrefab/ResourcesManager.template.json",
                     R"({"parts": [{"QvTool.ResourcesManager": {"prefabs": [["Garden.Lantern", "lantern"]]}}]})"},
                    {"lantern.template.json", R"({"name": "Lantern", "parts": ["Garden.Lantern"]})"}};
    {
        Lantern::lit = 0;
        Stage stage;
        auto lantern = Lantern::instance();
        EXPECT_EQ(lantern->object().name, "Lantern");
        // One call of instance() runs OnInit twice, while a lantern found in a scene, as below,
        // runs it once.
        EXPECT_EQ(Lantern::lit, 2);
        EXPECT_NE(Lantern::prefabInstance(), lantern);
        EXPECT_EQ(ResourcesManager::GetPath("garden.lantern"), "");
        // Replaces the path of a known key, which matters once the living lantern is gone and
        // instance() must make another.
        ResourcesManager::AddItem("Garden.Lantern", "nowhere");
        world.Destroy(lantern->object());
        EXPECT_FALSE(Lantern::instance());
        EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"go is null  nowhere"}));
    }
    Lantern::lit = 0;
    Stage stage(R"([{"name": "A", "parts": ["Garden.Lantern"]}, {"name": "B", "parts": ["Garden.Lantern"]}])");
    EXPECT_EQ(Lantern::instance()->object().name, "A");
    EXPECT_EQ(Lantern::lit, 1);
    EXPECT_FALSE(stage["B"].Active());
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(Resources, AreFoundByTheirKeyWithoutAList) {
    Content content{};
    Stage stage;
    // Without a list the key itself serves as the path; with one, an unlisted key gives an empty
    // path.
    EXPECT_EQ(ResourcesManager::GetPath("leaf"), "leaf");
}
