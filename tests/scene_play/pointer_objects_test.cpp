/*
 * Clicks on things in a small scene and checks who hears of it. The fixture writes both events of
 * the goose into one log, so their order can be compared, while clicks on water and on the seed
 * are read from the statistics and the collection.
 */
#include "scene_play/pointer_objects.h"

#include "presentation/tap_effects.h"
#include "scene_play/flow_collect_item.h"
#include "scene_play/scene_camera.h"
#include "scene_play/statistics_manager.h"
#include "tests/stage.h"

/// A pond with a goose, seen at 100 pixels a unit.
struct Pond : testing::Test {
    Stage stage{R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager",
            {"FX_TapEffectCtrl": {"tapEffects": [{"layerMask": [4], "poolItems": {"item01": "Rings"}, "statisticsType": "Water"}]}}]},
        {"name": "Rings", "active": false, "parts": ["QvTool.DeactivePoolItem"]},
        {"name": "Goose", "layer": 4, "parts": ["engine.BoxCollider", "RTS_InputCtrl", "TapDoEvent", "ClickTrigger",
            {"GameFlow.ClickStatistics": {"clickType": "Goose"}}]},
        {"name": "Seed", "at": [3, 0], "parts": ["engine.BoxCollider", {"Flow_CollectItem": {"iteminfo": {"collectionId": "Seed"}}}]}])"};
    std::string log;

    Pond() {
        stage.Get<ClickTrigger>("Goose").eventOnClick.Add({}, [this] { log += "click, "; });
        stage.Get<TapDoEvent>("Goose").onClick.Add({}, [this] { log += "tap, "; });
        stage.Step();
    }
    void Click(engine::Vec2 at, int button = 0) {
        stage.Mouse().Press(at, button);
        stage.Step();
        stage.Mouse().Release(button);
        stage.Step();
    }
    // Empties the log as it is read, so each check sees only what happened since the last one.
    std::string Log() { return std::exchange(log, {}); }
};

TEST_F(Pond, TellsEverythingTappableOnAThing) {
    Click({960, 540});
    EXPECT_EQ(Log(), "tap, click, ");
    Click({960, 540}, 1);
    EXPECT_EQ(Log(), "");
    // Switching it off and on puts the tap behind the click trigger in the order of hearing. Both
    // still share one bridge.
    stage.Get<TapDoEvent>("Goose").SetEnabled(false);
    stage.Get<TapDoEvent>("Goose").SetEnabled(true);
    Click({960, 540});
    EXPECT_EQ(Log(), "click, tap, ");
    EXPECT_EQ(stage["Goose"].GetAll<InputBridge>().size(), 1);
    // Counts the click with the right button too, though neither event fired for it.
    EXPECT_EQ(StatisticsData::instance().ClickGoose, 3);
}

// The goose's layer is the one the tap effect is set up for.
TEST_F(Pond, AnswersTapsOnWater) {
    Click({960, 540});
    EXPECT_EQ(StatisticsData::instance().ClickRiver, 1);
    EXPECT_EQ(engine::world.FindAll<QvTool::DeactivePoolItem>().size(), 1);  // a copy of the pattern, which stays off
}

TEST_F(Pond, GivesWhatIsFound) {
    // The seed lies at x = 3, so 960 + 300.
    Click({1260, 540});
    EXPECT_EQ(CollectionData::instance().GetItemCount("Seed"), 1);
    EXPECT_FALSE(stage["Seed"].Active());
}
