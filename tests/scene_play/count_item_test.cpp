/*
 * Checks how counters add up taps, finish, pass a count on to another key and show their progress
 * in a state machine. A tap or CountItem::AddCount raises the count of a key; at maxCount the
 * counter finishes and, with addCountOnFinish, adds to addCountKey. The counts lie in the shared
 * CollectionData, where a counter finds its earlier progress when a scene starts. Errors are
 * compared as whole lists, so an additional message fails a test as well.
 */
#include "scene_play/count_item.h"

#include "engine/data/log_events.h"
#include "tests/content.h"
#include "tests/stage.h"

TEST(Counter, FinishesWithItsLastTap) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]},
                    {"name": "Stone", "parts": ["engine.BoxCollider", {"CountItem": {"key": "T_Stone", "maxCount": 3}}]}])");
    auto& stone = stage.Get<CountItem>("Stone");
    std::string log;
    stone.eventFinish.Add({}, [&] { log += "finished, "; });
    stone.eventOnAdd.Add({}, [&](int count) { log += fmt::format("{}, ", count); });
    stage.Step();
    // The third tap finishes the counter, and eventFinish runs before eventOnAdd, so "finished"
    // stands before 3. The fourth tap and the AddCount after it find 3 of 3 reached and leave
    // nothing in the log.
    for (int i = 0; i < 4; i++) stone.OnClick();
    CountItem::AddCount("T_Stone");
    EXPECT_EQ(log, "1, 2, finished, 3, ");
}

TEST(Counter, NamesWhoCountsUpWhatIsNotThere) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]},
                    {"name": "Duckling", "parts": [{"CountItem": {"key": "M_1", "addCountOnFinish": true, "addCountKey": "M_All"}}]}])");
    std::string who;
    int listening = engine::logged.Add({}, [&](const engine::LogEntry& entry) { who = engine::NameOf(entry.context); });
    // No maxCount is given, and a single tap is enough to finish. The counter then looks for
    // M_All, which no counter in this scene has as its key.
    stage.Get<CountItem>("Duckling").OnClick();
    // The listener holds a reference to the local variable who, so it has to go before the test
    // returns.
    engine::logged.Remove(listening);
    EXPECT_EQ(who, "Duckling (CountItem)");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"The Count item is not found! M_All"});
}

TEST(Counter, MayCountItselfAgain) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]},
                    {"name": "Drum", "parts": [{"CountItem": {"key": "T_Drum", "addCountOnFinish": true, "addCountKey": "T_Drum",
                        "eventFinish": [{"on": "Drum", "call": "ClearCount"}]}}]}])");
    stage.Step();
    // ClearCount in eventFinish makes the counter ready to finish again, so adding to its own key
    // could go round without end. One error for a tap shows that the circle is cut at once, and
    // the second round that the counter still works afterwards.
    for (int round = 0; round < 2; round++) {
        stage.Get<CountItem>("Drum").OnClick();
        EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"a counter leads back to itself: T_Drum"});
    }
}

TEST(Counter, ShowsItsCountAlsoAfterARestart) {
    Content content{{"GlobalParams.asset.json", *engine::ReadContent("GlobalParams.asset.json")},
                    {"machines/stone.machine.json", R"({"states": {"Idle": {}, "Still1": {}, "Still2": {}, "Still3": {},
                                                                   "Shake1": {}, "Shake2": {}, "Shake3": {}}})"}};
    const std::string scene = R"([
        {"name": "Season", "parts": ["FlowManager"]},
        {"name": "Stone", "parts": ["engine.BoxCollider", {"engine.Machine": {"file": "stone"}},
            {"CountItem": {"key": "T_Stone", "maxCount": 3, "actions": [
                {"startName": "Still1", "launchName": "Shake1"}, {"startName": "Still2", "launchName": "Shake2"},
                {"startName": "Still3", "launchName": "Shake3"}]}}]},
        {"name": "Pebble", "parts": ["engine.BoxCollider", "CountItem"]}])";
    for (int before = 0; before <= 3; before++) {
        Stage stage(scene);
        // The count is set before the first step, as if saved by an earlier visit. With 2, the
        // counter starts in Still2, the startName of the second action, and the tap leads to
        // Shake3, the launchName of the third. With 3 it has finished, so the tap changes nothing.
        if (before > 0) CollectionData::instance().SetCount("T_Stone", before);
        auto state = [&] { return stage.Get<engine::Machine>("Stone").ActiveState(); };
        stage.Step();
        EXPECT_EQ(state(), before == 0 ? "Idle" : fmt::format("Still{}", before));
        stage.Get<CountItem>("Stone").OnClick();
        EXPECT_EQ(state(), before == 3 ? "Still3" : fmt::format("Shake{}", before + 1));

        auto& nameless = stage.Get<CountItem>("Pebble");
        nameless.eventFinish.Add({}, [] { ADD_FAILURE() << "nothing was counted"; });
        nameless.OnClick();
        EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"key id is null"});
    }
}

TEST(Counter, OfAnOlderSceneLeavesTheOthersAlone) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]},
                    {"name": "Stone", "parts": ["engine.BoxCollider", {"CountItem": {"key": "T_Stone", "maxCount": 3}}]},
                    {"name": "Old", "parts": ["engine.BoxCollider", {"HiddenItemCtrller": {"key": "T_Stone", "maxCount": 3}}]}])");
    stage.Step();
    auto& stone = stage.Get<CountItem>("Stone");
    stone.OnClick();
    // Old shares the key, so its tap brings the count from 1 to 2, but LastClickItem must remain
    // Stone.
    stage.Get<CountItem>("Old").OnClick();
    EXPECT_EQ(CountItem::LastClickItem, Ref(stone));
    engine::world.Destroy(stage["Old"]);
    stage.Step();
    // Destroying Old must not take Stone's place under the key away: this third count has to reach
    // it and finish it.
    CountItem::AddCount("T_Stone");
    EXPECT_TRUE(stone.IsFinished());
}
