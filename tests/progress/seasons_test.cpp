/*
 * Plays the keeping of the player's progress frame by frame, from the start of the services to a
 * change of seasons. The records are shared instances: a test marks something in CollectionData or
 * FlowData, lets the coordinator, a FlowManager or SeasonData store it, and then loads again to
 * see what has come back. A Stage has to stand before they are touched, and the tests move time on
 * through its Step. A kill is played by reading the stored data again in the middle of a test.
 */
#include "engine/application/application.h"
#include "engine/data/scenes.h"
#include "engine/data/store.h"
#include "progress/collection_data.h"
#include "progress/save_coordinator.h"
#include "progress/season_data.h"
#include "scene_play/flow_manager.h"
#include "scene_play/scene_camera.h"
#include "scene_play/statistics_manager.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/extensions.h"
#include "tool_core/records/save_packs.h"

TEST(Start, BringsTheServicesOneByOne) {
    Stage stage;
    std::string labels;
    // Each text is cut at its first '0'. One without a '0' stays whole, since find then gives
    // npos.
    DynamicManager::eventOnLoad.Add({},
                                    [&](const std::string& text) { labels += text.substr(0, text.find('0')) + ", "; });
    int frames = 0, done = 0;
    DynamicManager::LoadGlobal([&] { done = frames; });
    for (; frames < 30; frames++) stage.Step(0);
    EXPECT_EQ(labels, "QvTime, Achievement Load, Game Input Manager, Loading Manager, Cursor Manager, Done!, ");
    EXPECT_EQ(done, 18);  // frames count from 0
    EXPECT_TRUE(StatisticsManager::HasInstance());
    // After a finished start the callback of a further request isn't run, so done keeps its 18
    // through another 30 frames.
    DynamicManager::LoadGlobal([&] { done = -1; });
    stage.Step(0, 30);
    EXPECT_NE(done, -1);
}

TEST(Start, CallsBackEverybodyWhoAskedMeanwhile) {
    Stage stage;
    std::string log;
    DynamicManager::LoadGlobal([&] { log += "first, "; });
    stage.Step(0, 5);
    // This comes 5 frames into the start, which takes 19. The callback has to join the one already
    // waiting, and both run once, in the order they were asked for.
    DynamicManager::LoadGlobal([&] { log += "second, "; });
    stage.Step(0, 30);
    EXPECT_EQ(log, "first, second, ");
}

TEST(Start, LeavesNewsOfAchievementsToTheFirstSave) {
    Stage stage;
    DynamicManager::LoadGlobal();
    stage.Step(0, 30);
    int saves = 0;
    DynamicManager::eventOnSave.Add({}, [&] { saves++; });
    for (bool isFirst : {true, false}) {
        // Both records are deleted before each save, so a key that is there afterwards was written
        // by that very save. The second round finds no AchievementData, because nothing new was
        // achieved since the first.
        for (auto record : {"AchievementData", "StatisticsData"}) QvTool::LocalTools::DeleteLocalData(record);
        DynamicManager::SaveNow();
        EXPECT_EQ(QvTool::LocalTools::HasKey("AchievementData"), isFirst);
        EXPECT_TRUE(QvTool::LocalTools::HasKey("StatisticsData"));
    }
    EXPECT_EQ(saves, 2);
}

TEST(Rooms, NeverTouchThePlayersProgress) {
    Stage stage;
    DynamicManager::LoadGlobal();
    stage.Step(0, 30);
    // Spring has a FlowManager and the Attic has none. That decides whose marks are seen: the
    // player's two for the Pond are out of sight in the Attic and back again in Spring.
    Content content{{"scenes/Attic.scene.json", "[]"},
                    {"scenes/Spring.scene.json", R"([{"name": "Story", "parts": ["FlowManager"]}])"}};
    auto& scene = CollectionData::instance();
    auto enter = [&](const char* name) {
        engine::LoadScene(name, engine::LoadMode::Single);
        stage.Step();
    };
    enter("Spring");
    scene.MarkItem("Pond", 2);
    enter("Attic");
    EXPECT_FALSE(scene.IsMarkedItem("Pond"));
    QvTool::ApplyPreset({"a saved garden", 5, 0, {{"CollectionData", R"({"DictMark":"Bell:1"})"}}});
    EXPECT_TRUE(scene.IsMarkedItem("Bell"));
    EXPECT_EQ(engine::store.GetInt(QvTool::LocalTools::SlotKey), 0);  // a start after a kill finds the player's own
    enter("Spring");
    EXPECT_EQ(scene.GetMarkCount("Pond"), 2);
    EXPECT_FALSE(scene.IsMarkedItem("Bell"));

    enter("Attic");
    stage.Step(5);
    // Even a save asked for after OnQuit must not carry the Attic's Bell into the player's record.
    // The 5 seconds spent there still count as time played.
    engine::world.ForAll(&Component::OnQuit);
    scene.MarkItem("Bell", 1);  // a win that is told at the quit
    scene.SaveData();
    enter("Spring");
    EXPECT_GE(StatisticsData::instance().GamePlayTime, 5);
    EXPECT_FALSE(scene.IsMarkedItem("Bell"));
}

TEST(Season, IsStoredWhenThePlayerLooksAway) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]}])");
    FlowManager::instance();
    // Locals declared after the stage die before it, so a captured counter would be gone when that
    // last save is told. A static one lives on, and is set to 0 here in case the test is run
    // again.
    static int saves;  // it is told of one more when the stage goes
    saves = 0;
    DynamicManager::eventOnSave.Add({}, [] { saves++; });
    engine::application->SetPaused(true);
    EXPECT_EQ(saves, 1);
    EXPECT_TRUE(QvTool::LocalTools::HasKey("CollectionData") && QvTool::LocalTools::HasKey("StatisticsData"));
    engine::application->SetPaused(false);
    EXPECT_EQ(saves, 1);
}

TEST(Season, LosesNoMoreThanFiveSecondsToAKill) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]}])");
    stage.Step();
    for (auto mark : {"Pond", "Tree"}) {
        CollectionData::instance().MarkItem(mark, 1);
        // 20 steps of 0.25 make the 5 seconds. The second mark shows that the saving repeats and
        // doesn't happen just once.
        stage.Step(0.25f, 20);
        engine::store.Forget();
        CollectionData::instance().LoadData();
        EXPECT_TRUE(CollectionData::instance().IsMarkedItem(mark));
    }
}

TEST(Season, KeepsItsOwnView) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]}])");
    auto manager = FlowManager::instance();
    RTS_Camera::LastPos = {3, 4, -10}, RTS_Camera::LastSize = 12;
    manager->SetAndSave();
    FlowData::CurSeason = Season::Summer;  // the player goes there; the spring scene has not gone yet
    RTS_Camera::LastPos = {7, 8, -10};
    // The manager still belongs to spring while CurSeason says summer. Storing the view now under
    // either name would be wrong, so spring keeps (3, 4) and summer stays at (0, 0).
    manager->SetAndSave();
    EXPECT_EQ(FlowData::instance().ParseCameraPosInfo(Season::Spring), engine::Vec2(3, 4));
    EXPECT_EQ(FlowData::instance().ParseCameraPosInfo(Season::Summer), engine::Vec2(0, 0));
}

TEST(Season, OfOldProgressIsSpring) {
    Stage stage;
    auto& progress = FlowData::instance();
    // This record has a tip index but no last scene, so the season is taken to be Spring. With an
    // empty index there is no game to go on with.
    progress.LoadData(R"({"DictTipIndex":"Spring:-1"})");
    EXPECT_EQ(progress.LastScene.Get(), "Spring");
    progress.LoadData(R"({"DictTipIndex":""})");
    EXPECT_FALSE(progress.HasGameData());
}

TEST(Season, WaitsUntilThePlayerComesBack) {
    Stage stage;
    auto& scene = CollectionData::instance();
    auto& kept = SeasonData::instance();
    FlowData::instance().SetLastSence(Season::Summer);
    scene.MarkItem("Pond", 2);
    // The text returned by SaveData serves as a fingerprint: the season has come back whole if
    // saving it again gives the same text.
    auto before = scene.SaveData();
    kept.SaveCurSeason();
    kept.LoadToCur(Season::Winter);  // never seen
    EXPECT_FALSE(scene.IsMarkedItem("Pond"));
    kept.LoadToCur(Season::Summer);
    EXPECT_EQ(scene.SaveData(), before);
    FlowData::instance().LoadData();  // as if the game had been killed on the way there
    EXPECT_EQ(FlowData::instance().GetLastSence(), Season::Summer);

    scene.MarkItem("Snow", 1);
    // The marks at hand go into winter's place although summer is being played.
    kept.SaveWinterData();
    kept.LoadToCur(Season::Winter);
    EXPECT_TRUE(scene.IsMarkedItem("Snow"));

    // The first text can't be unzipped at all, the second unzips into broken JSON. Either way one
    // error is reported, and the tip index of 3 gives way to the preface.
    for (auto damaged : {std::string("damaged"), QvTool::QvExtension::Zip("{damaged")}) {
        FlowData::instance().SetTipIndex("Summer", 3);
        kept.Summer = damaged;
        kept.LoadToCur(Season::Summer);
        EXPECT_FALSE(scene.IsMarkedItem("Pond"));
        EXPECT_EQ(FlowData::instance().GetLastSence(), Season::Summer);  // it begins anew
        EXPECT_EQ(FlowData::instance().GetFlowIndex("Summer"), FlowData::Preface_);
        EXPECT_EQ(stage.TakeErrors().size(), 1);
    }

    // A new player has no season under way, so SaveCurSeason stores nothing until a tip index is
    // set.
    DynamicManager::NewPlayerData();
    EXPECT_FALSE(kept.HasData(Season::Winter));
    kept.SaveCurSeason();
    EXPECT_FALSE(kept.HasData(Season::Spring)) << "nothing is being played";
    FlowData::instance().SetTipIndex(FlowData::Preface_);  // put there without a journey
    kept.SaveCurSeason();
    EXPECT_TRUE(kept.HasData(Season::Spring));
}
