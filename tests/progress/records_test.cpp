/*
 * Checks the records of the game's progress: items, marks, missions and counts of a scene, the way
 * through the seasons, taps and mini games. The records are singletons that the fixture holds by
 * reference, and listeners write what they are told into one log that is compared as text. Several
 * tests save, load or change a record from within a listener, since a save is also what tells the
 * listeners of changed fields.
 */
#include "engine/data/flat_json.h"
#include "engine/data/store.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/puzzle_data.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "tests/stage.h"

/// A fresh start, and what the records tell.
struct Progress : testing::Test {
    // Declared first because members are set up in this order: the stage stands before the records
    // are asked for.
    Stage stage{R"([{"name": "Rose", "parts": [{"UniqueId": {"uniqueId": "rose"}}]}, {"name": "Stone"}])"};
    CollectionData& scene = CollectionData::instance();
    FlowData& year = FlowData::instance();
    std::string log;

    // Hands over the log and empties it, so each check sees only what came after the one before.
    std::string Log() { return std::exchange(log, {}); }
    auto Write(std::string name) {
        // The name is captured by value, as the listener outlives this call.
        return [this, name](std::string id, int value) { log += fmt::format("{} {} {}, ", name, id, value); };
    }
    // Reads one field from a fresh save. Calling it is a save like any other, so listeners may be
    // told. The text has to be readable and contain the field.
    std::string Saved(std::string_view field) {
        auto texts = *engine::ReadFlatJson(scene.SaveData());
        return *engine::Find(texts, field);
    }
};

TEST_F(Progress, OfAFreshSceneIsEmpty) {
    // Compares the whole text, so the order of the fields, the spacing and the starting values are
    // all fixed here.
    EXPECT_EQ(scene.SaveData(),
              R"({"DictOwnedItems":"", "DictUsedItems":"", "DictMark":"", "DictCount":"", "DictMission":"", )"
              R"("DictDiscardItems":"", "DictPuzzleRandom":"", "DictHint":"", "HintViewIds":"", "CameraPosX":"0", )"
              R"("CameraPosY":"0", "CameraZoom":"-1", "TipIndex":"-2", "TipState":"-1"})");
}

TEST_F(Progress, CountsWhatBecomesOfItems) {
    scene.eventOnCollected.Add({}, Write("collected"));
    scene.eventOnUseItem.Add({}, Write("used"));
    scene.AddItem("Papercut");
    scene.AddItem("Papercut");
    scene.UseItem("Papercut");
    scene.ClearItem("Papercut");
    // Two are collected and one is used. Clearing away the remaining one tells nobody, but counts
    // it as discarded.
    EXPECT_EQ(Log(), "collected Papercut 1, collected Papercut 2, used Papercut 1, ");
    EXPECT_EQ(Saved("DictOwnedItems"), "Papercut:0");
    EXPECT_EQ(Saved("DictUsedItems"), "Papercut:1");
    EXPECT_EQ(Saved("DictDiscardItems"), "Papercut:1");
    // The entry stays with a count of 0, so the item is no longer owned but still known.
    EXPECT_FALSE(scene.HasItem("Papercut"));
    EXPECT_TRUE(scene.HasItemEvenItsEmpty("Papercut"));

    scene.RecoveUsedItem("Papercut", "");
    EXPECT_EQ(Log(), "collected Papercut 2, ");
    EXPECT_EQ(Saved("DictUsedItems"), "");
    scene.AddItem("Mpancake");
    scene.ClearItem("Mpancake", false);
    scene.AddItem("");
    scene.UseItem("Mpancake");
    // An empty id and an item that has been cleared away are each refused with one error and no
    // exception.
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"id is null", "Don't have item :Mpancake"}));
}

TEST_F(Progress, KeepsMarksInTheirPlaces) {
    scene.eventOnMarkItem.Add({}, Write("mark"));
    for (auto id : {"a", "b", "c"}) scene.MarkItem(id, 1);
    scene.UnMarkItem("a");
    // The save in between must not close the gap that "a" has left.
    scene.SaveData();
    scene.MarkItem("d", 1);
    scene.MarkItem("d", 0);
    // Unmarking tells 0. Marking "d" with 0 adds nothing, but its count of 1 is told once more.
    EXPECT_EQ(Log(), "mark a 1, mark b 1, mark c 1, mark a 0, mark d 1, mark d 1, ");
    // "d" takes the place that "a" left free, so "b" and "c" keep their positions.
    EXPECT_EQ(scene.GetMarkIdIndex("d"), 0);
    EXPECT_EQ(Saved("DictMark"), "d:1,b:1,c:1");
    // An empty id counts as marked.
    EXPECT_TRUE(scene.IsMarkedItem(""));
    // An object is marked by the id in its UniqueId part. Stone has none, so its count is 0 and an
    // error is logged.
    scene.MarkGameObject(stage["Rose"]);
    EXPECT_EQ(scene.GetMarkCount("rose"), 1);
    scene.UnMarkItem("a");
    EXPECT_EQ(scene.GetMarkCount(stage["Stone"]), 0);
    EXPECT_EQ(stage.TakeErrors(),
              (std::vector<std::string>{"UnMark item id but id is dont found :a", "UniqueId - not found id "}));
}

TEST_F(Progress, NeverTakesAMissionBack) {
    scene.eventOnMission.Add({}, Write("mission"));
    EXPECT_FALSE(scene.GetMissionState("S_Prelog"));
    scene.TriggerMission("S_Prelog");
    scene.FinishMission("S_Prelog");
    // The mission is finished already, so triggering it again changes nothing and tells nobody.
    scene.TriggerMission("S_Prelog");
    EXPECT_EQ(Log(), "mission S_Prelog 0, mission S_Prelog 1, ");
    EXPECT_TRUE(scene.IsFinishedPrelog());
    // The answer depends on the current season: Summer's own mission hasn't been done.
    FlowData::CurSeason = Season::Summer;
    EXPECT_FALSE(scene.IsFinishedPrelog());
}

TEST_F(Progress, ShufflesALayoutOnce) {
    auto order = scene.GetPuzzleIndexs("jars", 5), sorted = order;
    std::ranges::sort(sorted);
    EXPECT_EQ(sorted, (std::vector{0, 1, 2, 3, 4}));
    scene.LoadData(scene.SaveData());
    // The saved order wins over the number asked for: it remains the five from before, though nine
    // are wanted now.
    EXPECT_EQ(scene.GetPuzzleIndexs("jars", 9), order);
}

TEST_F(Progress, FollowsTextsThatComeIn) {
    scene.SetCount("jars", 4);
    scene.LoadData("damaged");
    // A text that can't be read leaves the record as it was.
    EXPECT_EQ(scene.GetCount("jars"), 4);
    // Reads the count in the middle of loading, which must not leave an old number behind.
    scene.eventOnValue.Add({}, [&](ED_CollectionData, std::string) { scene.GetCount("jars"); });
    // "cups" has no number and ":3" has no name, so both are dropped. "pots" has a number that
    // can't be read and is kept with 0. With the damaged text above, that makes at least four
    // errors.
    scene.LoadData(R"({"DictCount": "jars:7,cups,:3,pots:x,pans:2"})");
    EXPECT_EQ(scene.GetCount("jars"), 7);
    EXPECT_EQ(Saved("DictCount"), "jars:7,pots:0,pans:2");
    scene.ClearData();
    EXPECT_EQ(scene.GetCount("jars"), 0);
    EXPECT_GE(stage.TakeErrors().size(), 4u);
}

TEST_F(Progress, KeepsWhatAListenerCountsDuringASave) {
    scene.SetCount("jars", 4);
    // The listener changes the very field being saved. The save must not put the old 4 back over
    // the new 5.
    scene.eventOnValue.Add({}, [&](ED_CollectionData key, std::string) {
        if (key == ED_CollectionData::DictCount) scene.SetCount("jars", 5);
    });
    scene.SaveData();
    EXPECT_EQ(scene.GetCount("jars"), 5);
}

TEST_F(Progress, MayBeSavedByWhoeverHearsOfIt) {
    // This listener saves again while a save is telling it. Unless a field counts as settled
    // before its listeners hear of it, the inner save would tell it over and over.
    scene.eventOnValue.Add({}, [&](ED_CollectionData, std::string) {
        log += fmt::format("{} jars, ", scene.GetCount("jars"));
        scene.SaveData();
    });
    scene.SetCount("jars", 4);
    scene.MarkItem("shelf", 1);
    scene.SaveData();
    EXPECT_EQ(Log(), "4 jars, 4 jars, ");  // two fields have changed
}

TEST_F(Progress, UnlocksTheYearStepByStep) {
    EXPECT_EQ(year.GetFlowIndex(), FlowData::DontEnterScene_);
    EXPECT_TRUE(FlowData::CanSelectSeason(Season::Spring));
    EXPECT_FALSE(FlowData::CanSelectSeason(Season::Summer));
    year.onFlowIndex.Add({}, [&](int index) { log += fmt::format("{} ", index); });
    FlowData::CurSeason = Season::Summer;
    // Goes forward and then back. Each index is told, and Summer ends at 0 while SolarTermsStep
    // stands at 9.
    for (int index : {-1, 2, 0}) year.SetTipIndex(index);
    EXPECT_EQ(Log(), "-1 2 0 ");
    EXPECT_EQ(year.SolarTermsStep, 9);
    EXPECT_EQ(year.GetFlowIndex("Spring"), -2);
    year.SetLastSence(Season::Summer);
    // The index belongs to the season last played, not to the current one: Summer still answers 0
    // and Spring -2.
    FlowData::CurSeason = Season::Spring;  // as in the menu after a new start
    EXPECT_EQ(year.GetFlowIndex("Spring"), -2);
    EXPECT_EQ(year.GetFlowIndex("Summer"), 0);
    FlowData::CurSeason = Season::Summer;
    // The border lies between 12 and 13: only the latter opens Summer.
    year.SolarTermsStep = 12;
    EXPECT_FALSE(FlowData::CanSelectSeason(Season::Summer));
    year.SolarTermsStep = 13;
    EXPECT_TRUE(FlowData::CanSelectSeason(Season::Summer));
    for (auto season : {Season::Fall, Season::Winter}) {
        FlowData::CurSeason = season;
        year.SetTipIndex(6);
        EXPECT_EQ(year.SeasonStep, 4);
    }
    EXPECT_TRUE(year.IsFinishedSeason(Season::Fall));
    StatisticsData::instance().ClearAllSeasons = 1;
    EXPECT_TRUE(FlowData::IsUnlockSolarTerms(24));
}

TEST_F(Progress, RemembersTheViewOfEachSeason) {
    EXPECT_TRUE(year.IsHideTip());
    year.SetGameElementState(true);
    year.SetCameraPos(1.5f, -2, 9);
    year.SetCameraZoom(10);
    // The camera is kept twice, in the scene's record and in the year's. The scene's is cleared
    // next to show that the year's is enough.
    EXPECT_EQ(scene.CameraPosX, 1.5f);
    scene.ClearData();
    year.LoadData(year.SaveData());
    // Each season has its own keys, and the depth of 9 is not kept: it comes back as 0.
    EXPECT_EQ(*engine::Find(year.GetDict(), "DictCamInfo"), "SpringPos:1.5|-2,SpringZoom:10");
    EXPECT_EQ(year.GetCameraPos(), engine::Vec3(1.5f, -2, 0));
    EXPECT_EQ(year.GetCameraZoom(), 10);
    EXPECT_FALSE(year.IsHideTip());
    // Nothing is stored for Summer, so it falls back to the origin and a hidden tip.
    FlowData::CurSeason = Season::Summer;
    EXPECT_EQ(year.GetCameraPos(), engine::Vec3());
    EXPECT_TRUE(year.IsHideTip());
}

TEST_F(Progress, TakesOverOldCloversAndTheLastSeason) {
    EXPECT_EQ(year.GetLastSence(), Season::Spring);
    EXPECT_FALSE(year.HasGameData());
    year.SetLastSence(Season::Fall);
    EXPECT_EQ(year.GetLastSence(), Season::Fall);
    // Only the count is set, as in a record without marks. The next clover, found in Fall, then
    // writes the seasons up to Fall and not Fall alone.
    year.FourLeafCount = 1;
    FlowData::CurSeason = Season::Fall;
    year.AddFourLeafCount();
    EXPECT_EQ(year.FourLeafMarks->Text(), "Spring,Summer,Fall");
}

TEST_F(Progress, CountsTaps) {
    auto tell = [&](std::string name) {
        return [this, name](int count) { log += fmt::format("{} {}, ", name, count); };
    };
    StatisticsData::onTapPig.Add({}, tell("pig"));
    StatisticsData::onTapBird.Add({}, tell("bird"));
    StatisticsData::onTapAnimal.Add({}, tell("animal"));
    StatisticsData::onTapAll.Add({}, tell("all"));
    StatisticsData::AddTapPig();
    StatisticsData::AddTapBird();
    StatisticsData::AddTapRiver();
    StatisticsData::AddGoose();
    // The listeners for one animal come before the one for all. The river tells only the last, and
    // the goose none of the four.
    EXPECT_EQ(Log(), "pig 1, animal 1, all 0, bird 1, all 0, all 0, ");
    auto& statistics = StatisticsData::instance();
    EXPECT_EQ(statistics.ClickAnimalCount(), 2);
    for (auto key : EnumTools::EnumConvertArray<ED_StatisticsData>())
        if (EnumTools::NameOf(key).starts_with("Click") && key != ED_StatisticsData::ClickBug) {
            // Asked before each key is set, so a single missing one has to be enough for a no.
            // ClickBug is left out and isn't needed for the yes at the end.
            EXPECT_FALSE(StatisticsData::AllIsInteractive());
            statistics.SetData(key, "1");
        }
    EXPECT_TRUE(StatisticsData::AllIsInteractive());
    statistics.MarkItemStory("Rake");
    statistics.MarkItemStory("Rake");
    // The same story read twice counts once.
    EXPECT_EQ(statistics.GetItemReadedCount(), 1);
    // The test never saves by itself; the record reaches the store on its own.
    EXPECT_TRUE(engine::store.Has("StatisticsData"));
}

TEST(MiniGames, AreNewUntilTheyAreSeen) {
    Stage stage;
    auto& games = PuzzleData::instance();
    EXPECT_FALSE(games.HasNewUnlock() || games.IsUnlockMiniEnter());
    games.UnlockMiniGame(ED_PuzzleData::UnlockConnect);
    EXPECT_TRUE(games.HasNewUnlock() && games.IsUnlockMiniEnter());
    // Seen games stay unlocked and only stop being new.
    games.SetUnlockToReaded();
    EXPECT_TRUE(games.IsUnlock(ED_PuzzleData::UnlockConnect) && !games.HasNewUnlock());
    // SudokuLevel is a level and not an unlock, so asking for it gives 0 and an error.
    EXPECT_EQ(games.GetMiniGameInfoCount(ED_PuzzleData::SudokuLevel), 0);
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"Puzzle - Unlock Failed - Unknow Type SudokuLevel"});

    games.SudokuLevel = 9;
    SeasonData::instance().Summer = "kept";
    // The level is brought down from 9 to 7, and two games are unlocked as new while UnlockMoveOut
    // stays locked.
    games.CheckReset();
    EXPECT_EQ(games.SudokuLevel, 7);
    EXPECT_TRUE(games.HasNewUnlock(ED_PuzzleData::UnlockPipe) && games.HasNewUnlock(ED_PuzzleData::UnlockFlip));
    EXPECT_FALSE(games.IsUnlock(ED_PuzzleData::UnlockMoveOut));
}
