/*
 * Tests achievements from the player's deeds to the stored entry. The first fixture starts the
 * game with a fixed clock and notes the id of each achievement that is reached; the second adds a
 * scene with components that judge. Tests change the collection, the statistics or the flow, and
 * then compare the noted ids, the stored text or the state of an achievement. Much of that state
 * is global, so the order of steps within a test matters.
 */
#include "achievements/achievement_checks.h"
#include "content_tables/items.h"
#include "engine/machine/machine.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/save_coordinator.h"
#include "progress/statistics_data.h"
#include "tests/stage.h"

using QvSystem::AchievementData, QvSystem::AchievementInfo, QvSystem::AchievementManager, QvSystem::ModelAchievement;
using Texts = std::vector<std::string>;

/// The game after its start, and what it says of achievements.
struct Achievements : testing::Test {
    explicit Achievements(const std::string& scene = "[]") : stage(scene) {
        // The clock stands still, so a stored entry can be compared as a whole, its time included.
        engine::localTimeForTests = [] { return 638179344000000000; };
        AchievementManager::Load();
        AchievementManager::AutoSave = false;
        AchievementManager::onAchievementFinish.Add({},
                                                    [this](AchievementInfo& info) { reached.emplace_back(info.Id()); });
        DynamicManager::SaveData();
    }
    // The clock is global and would stay fixed for the tests that follow.
    ~Achievements() override { engine::localTimeForTests = {}; }
    // Empties the list as well, so each expectation sees only what was reached since the one
    // before.
    Texts Reached() { return std::exchange(reached, {}); }
    static AchievementInfo& Info(std::string_view id) { return *AchievementManager::instance()->GetAchievement(id); }
    // Cuts one entry out of the stored text, from its id up to the next comma or quote. The first
    // match counts, so the id must not occur earlier as part of another one. An unknown id gives
    // an empty text.
    static std::string Stored(std::string_view id) {
        auto entries = QvTool::LocalTools::GetString("AchievementData");
        auto at = entries.find(id);
        return at == entries.npos ? "" : entries.substr(at, entries.find_first_of(",\"", at) - at);
    }
    static void Collect(const std::string& id, int count = 1) {
        while (count--) CollectionData::instance().AddItem(id);
    }

    Stage stage;
    Texts reached;
};

TEST_F(Achievements, AreStoredAtOnceAndComeBackSilently) {
    // The third field tells whether it is finished, the last one when.
    EXPECT_EQ(Stored("MainQuestS"), "MainQuestS|0|0|0");
    Collect("FriendshipToken");
    EXPECT_EQ(Reached(), Texts{"MainQuestS"});
    EXPECT_EQ(Stored("MainQuestS"), "MainQuestS|0|1|638179344000000000");

    // Slots don't share progress: what is finished in slot 0 is open here and can be reached once
    // more.
    QvTool::LocalTools::SetSlot(2);  // another player's
    EXPECT_FALSE(Info("MainQuestS").IsFinished());
    DynamicManager::SaveData();
    Collect("FriendshipToken");
    EXPECT_EQ(Reached(), Texts{"MainQuestS"});
    QvTool::LocalTools::SetSlot(3);
    // Back in the first slot the finish is loaded again, and neither the loading nor another token
    // reports it a second time.
    QvTool::LocalTools::SetSlot(0);
    EXPECT_TRUE(Info("MainQuestS").IsFinished());
    Collect("FriendshipToken");
    EXPECT_EQ(Reached(), Texts());
}

TEST_F(Achievements, CountFindsOfSeveralGames) {
    Collect("Shiitake", 3);
    Collect("StickyRiceBun");
    // A new game begins, but the count goes on: two more finds aren't enough yet, and the third
    // completes it together with those of the game before.
    DynamicManager::NewPlayerData();
    Collect("SleepBug", 2);
    EXPECT_EQ(Reached(), Texts());
    Collect("SleepBug");
    EXPECT_EQ(Reached(), Texts{"CollectionS"});
    for (auto id : {"SS_Mooli", "SS_Kite"}) CollectionData::instance().FinishMission(id);
    EXPECT_FALSE(Info("SideQuestS").IsFinished());
    CollectionData::instance().FinishMission("SS_SortTea");
    EXPECT_EQ(Reached(), Texts{"SideQuestS"});
}

TEST_F(Achievements, SurviveADamagedEntry) {
    // Entries without fields, with a letter for a number, with an unfitting number and with an
    // unknown id stand between good ones. Each is passed over by itself, and those behind it are
    // still read. SideQuestS lacks only its time and still counts as finished.
    AchievementData::instance().LoadData(
        R"({"ListActievement": "MainQuestS,Spring3|x|1|0,Spring7|7|1|0,Gone|0|1|0,SideQuestS|0|1,CollectionS|0|1|5"})");
    EXPECT_EQ(Info("CollectionS").reachTime, 5);
    EXPECT_TRUE(Info("SideQuestS").IsFinished());
    for (auto id : {"MainQuestS", "Spring3", "Spring7"}) EXPECT_FALSE(Info(id).IsFinished()) << id;
    // Loading finished achievements reports none of them.
    EXPECT_EQ(Reached(), Texts());

    // The manager's reset doesn't touch all of them: SideQuestS is open again, while CollectionS
    // keeps its time.
    AchievementManager::instance()->ResetData();
    EXPECT_FALSE(Info("SideQuestS").IsFinished());
    EXPECT_EQ(Info("CollectionS").reachTime, 5);
}

/// A row that isn't in the table.
struct Row : ModelAchievement {
    // Only type and parameter have to be given; the defaults do for rows that need a single step.
    Row(QvSystem::AchievementType type, std::string parameter, int target = 1, int progress = 2, int group = 9)
        : ModelAchievement("Row"),
          parameter(std::move(parameter)),
          numbers{{"tp", int(type)}, {"values", target}, {"progress", progress}, {"group", group}, {"hidden", 0}} {}
    // `at` throws for a column that isn't listed, so a row that is asked for something new fails
    // loudly instead of answering 0.
    int GetInt(std::string_view name) const override { return numbers.at(std::string(name)); }
    std::string_view GetStr(std::string_view name) const override {
        // The view points into `parameter`, so the row has to outlive whoever reads from it.
        return name == "extraParam" ? std::string_view(parameter) : "";
    }
    std::string parameter;
    std::map<std::string, int> numbers;
};

// Each kind of condition gets a row of its own and two steps: after `almost` it must still be
// open, after `then` it must be finished. This catches conditions that are met too early as well
// as those that are never met.
TEST_F(Achievements, WaitForWhatTheirRowsSay) {
    using Type = QvSystem::AchievementType;
    auto& scene = CollectionData::instance();
    // One tap on each of fifteen kinds. The river is left out, as it is the step that completes
    // the InterActive row.
    auto tapAll = [] {
        for (auto tap : {&StatisticsData::AddTapPig, &StatisticsData::AddTapCow, &StatisticsData::AddTapFishGroup,
                         &StatisticsData::AddTapBird, &StatisticsData::AddTapRabbit, &StatisticsData::AddTapHouseDoor,
                         &StatisticsData::AddTentDoor, &StatisticsData::AddHedgehog, &StatisticsData::AddSquirrel,
                         &StatisticsData::AddHen, &StatisticsData::AddRooster, &StatisticsData::AddDuck,
                         &StatisticsData::AddGoose, &StatisticsData::AddFrog, &StatisticsData::AddTapTree})
            tap();
    };
    struct Case {
        Row row;
        std::function<void()> almost, then;
    };
    Case cases[] = {
        {{Type::CollectAllHidden, ""},
         [] {
             // Collects every hidden item in its full count except one, which is left for the
             // second step.
             for (auto& id : StaticCollection::instance().allID())
                 if (auto* item = StaticCollection::GetModel(id); item->IsHidden() && id != "FS_Cicada")
                     Collect(std::string(id), item->Count());
         },
         [] { Collect("FS_Cicada", StaticCollection::GetModel("FS_Cicada")->Count()); }},
        {{Type::UseItem, "Papercut", 2},
         [&] { scene.ForceUseItem("Papercut"); },
         [&] { scene.ForceUseItem("Papercut"); }},
        {{Type::UseMulItems, "Rake,Hammer"},
         [&] { scene.ForceUseItem("Rake"); },
         [&] { scene.ForceUseItem("Hammer"); }},
        {{Type::FinishedSolarTerm, "Spring,2"},
         [] { FlowData::instance().SetTipIndex(1); },
         [] { FlowData::instance().SetTipIndex(2); }},
        {{Type::FinishedMission, "S_Paste"},
         [&] { scene.TriggerMission("S_Paste"); },
         [&] { scene.FinishMission("S_Paste"); }},
        {{Type::FinishedSeason, "Spring"},
         [] { FlowData::instance().SetTipIndex(5); },
         [] { FlowData::instance().SetTipIndex(6); }},
        {{Type::Count, "carp", 5, 1}, [&] { scene.SetCount("carp", 4); }, [&] { scene.SetCount("carp", 5); }},
        {{Type::InterActive, ""}, tapAll, &StatisticsData::AddTapRiver},  // the last kind may be the river, too
        {{Type::Tap, "Tree", 3, 1}, &StatisticsData::AddTapTree, &StatisticsData::AddTapTree},
        {{Type::Mark, "gate", 2}, [&] { scene.MarkItem("gate", 1); }, [&] { scene.MarkItem("gate", 1); }},
        {{Type::MarkMulItems, "one,two"}, [&] { scene.MarkItem("one", 1); }, [&] { scene.MarkItem("two", 1); }},
        {{Type::FinishedOtherAchievements, "Winter2,Winter5"},
         [] { Info("Winter2").SetToFinish(); },
         [this] { Info("Winter5").SetToFinish(), stage.Step(0.25f, 2); }},
    };
    // By reference, since the achievement keeps the address of the row.
    for (auto& [row, almost, then] : cases) {
        // Clears the collection, but not the taps. The Tap row wants 3 trees and taps only 2
        // itself; the first one comes from tapAll, so that row has to stay behind the InterActive
        // one.
        scene.ClearData();
        auto added = std::make_unique<AchievementInfo>(AchievementInfo::Saved{&row});
        // Stays valid when `added` is moved into the manager below, because only the pointer moves
        // and not the achievement.
        auto& info = *added;
        info.InitOverrideTargetValue();
        // Has to come before the steps, as it is through these events that the achievement hears
        // of them.
        info.LoginEvent();
        // Names the row in a failure, as all rows share the same two expectations.
        std::string what = fmt::format("{} {}", EnumTools::NameOf(QvSystem::AchievementType(row.Tp())), row.parameter);
        // Others, which wait for each other, ask for it by its name.
        if (row.Tp() == int(Type::FinishedOtherAchievements))
            AchievementManager::instance()->AddNewAchievement(std::move(added));
        almost();
        EXPECT_FALSE(info.IsFinished()) << what;
        then();
        EXPECT_TRUE(info.IsFinished()) << what;
        // In most rounds `added` frees the achievement right after this, and events must not reach
        // it then.
        info.LogoutEvent();
    }
}

/// A scene whose things judge what the player has done.
struct AchievementChecks : Achievements {
    // Tests find the objects by their names. "Rice" is bare because its test adds the component
    // itself, and "fall3" is a wrong id that the last test expects to be reported.
    AchievementChecks()
        : Achievements(R"([
            {"name": "Rice"},
            {"name": "Eyes", "parts": [{"GameFlow.AchievementHawkEye": {"achievementId": "HawkEyeS"}}]},
            {"name": "Order", "parts": [{"GameFlow.AchievementOrderMarkIds":
                {"achievementId": "Spring3", "markId": ["a", "b"]}}]},
            {"name": "Hints", "parts": [{"GameFlow.AchievementHintCount": {"achievementId": "Hint3Spring"}}]},
            {"name": "Older", "parts": [{"GameFlow.AchievementHintCount":
                {"achievementId": "Hint3Summer", "preCheckAchId": "MainQuestM"}}]},
            {"name": "Count", "parts": [{"QvSystem.AchievementCheckCount":
                {"achievementId": "HiddenFolks", "checkType": "GreaterTran"}}]},
            {"name": "Trigger", "parts": [{"QvSystem.AchievementTrigger": {"achievementIds": ["Fall3", "fall3", "Fall6"]}}]}
        ])") {
        stage.Step();
    }
    // Calls the check by hand and reads the result from the achievement. A finish stays, so within
    // a test the case that must fail has to come before the one that succeeds.
    template<class Check>
    bool Reaches(const char* object) {
        auto& check = stage.Get<Check>(object);
        check.Check();
        return check.GetAchievementInfo()->IsFinished();
    }
    CollectionData& scene = CollectionData::instance();
};

TEST_F(AchievementChecks, CountWrongAnswersAndSleep) {
    using Rice = GameFlow::AchievementCountTime;
    // Plays one round with so many wrong answers and so many seconds of sleep, and tells whether
    // the achievement was reached.
    auto play = [&](int wrong, float asleep) {
        // Otherwise the finish of an earlier round would still be there.
        Info("Summer6").ResetData();
        auto& rice = stage["Rice"].Add<Rice>();
        // Set before the first step, so the component has its id when it starts.
        rice.achievementId = "Summer6";
        stage.Step();
        while (wrong--) Rice::DoWrong();
        Rice::DoSleep(stage["Eyes"]);
        // Falling asleep twice must not count twice: 10 seconds would become 20, and the third
        // round below would fail.
        Rice::DoSleep(stage["Eyes"]);
        // Steps of a quarter second: 9.5 seconds take 38 of them, 10.25 take 41.
        stage.Step(0.25f, int(asleep * 4));
        Rice::DoWakeUp(stage["Eyes"]);
        stage.Step();
        rice.Check();
        return Info("Summer6").IsFinished();
    };
    // Both limits are tried from either side: 4 wrong answers pass and 5 don't, 10 seconds pass
    // and 10.25 don't.
    EXPECT_TRUE(play(4, 9.5f));
    EXPECT_FALSE(play(5, 0));
    EXPECT_TRUE(play(0, 10));
    EXPECT_FALSE(play(0, 10.25f));
}

TEST_F(AchievementChecks, JudgeMarksAndHints) {
    scene.MarkItem("S_YT", 2);
    EXPECT_FALSE(Reaches<GameFlow::AchievementHawkEye>("Eyes"));
    // Marks add up, so the 2 has to go before a single one can be set.
    scene.UnMarkItem("S_YT");
    scene.MarkItem("S_YT", 1);
    EXPECT_TRUE(Reaches<GameFlow::AchievementHawkEye>("Eyes"));

    // Removes the marks, as the next round needs the same two in the other order.
    scene.ClearData();
    for (auto mark : {"b", "a"}) scene.MarkItem(mark, 1);
    EXPECT_FALSE(Reaches<GameFlow::AchievementOrderMarkIds>("Order"));
    scene.ClearData();
    for (auto mark : {"a", "b"}) scene.MarkItem(mark, 1);
    EXPECT_TRUE(Reaches<GameFlow::AchievementOrderMarkIds>("Order"));

    // Four viewed hints are too many, three are still fine.
    for (auto hint : {"S001", "S002", "S003", "S004"}) scene.AddViewHint(hint);
    EXPECT_FALSE(Reaches<GameFlow::AchievementHintCount>("Hints"));
    scene.ClearData();
    for (auto hint : {"S001", "S002", "S003"}) scene.AddViewHint(hint);
    EXPECT_TRUE(Reaches<GameFlow::AchievementHintCount>("Hints"));

    auto& older = stage.Get<GameFlow::AchievementHintCount>("Older");
    // It is reached at the very time at which the clock stands, and that isn't early enough for
    // PreCheck. As time doesn't pass here, the finish is moved back by one unit below.
    Info("MainQuestM").SetToFinish();
    older.PreCheck();
    EXPECT_FALSE(Info("Hint3Summer").IsFinished());
    Info("MainQuestM").reachTime--;
    older.PreCheck();
    EXPECT_TRUE(Info("Hint3Summer").IsFinished());
}

TEST_F(AchievementChecks, AreCalledByTheScene) {
    auto& count = stage.Get<QvSystem::AchievementCheckCount>("Count");
    // 4 falls short and 5 is enough, though the check is called GreaterTran.
    count.CheckCount(4);
    EXPECT_EQ(Reached(), Texts());
    count.CheckCount(5);
    stage.Get<QvSystem::AchievementTrigger>("Trigger").Trigger();
    // One call goes through the whole list in order. The wrong id in the middle is reported as an
    // error and doesn't keep Fall6 from being reached.
    EXPECT_EQ(Reached(), (Texts{"HiddenFolks", "Fall3", "Fall6"}));
    EXPECT_EQ(stage.TakeErrors(), Texts{"Achievement is unlegal fall3"});
}
