/*
 * Checks three ways of switching things on over time: a random few of many, one after another, and
 * an event at random intervals. The first two tests share four objects that start switched off and
 * count how many are active. As the outcome is random or spread over frames, the tests repeat or
 * step many times and compare the bounds.
 */
#include <map>
#include <set>

#include "presentation/activation.h"

#include "tests/stage.h"

// A list without its brackets, so each test can add its own objects to it.
static const std::string four =
    R"({"name": "A", "active": false}, {"name": "B", "active": false}, {"name": "C", "active": false}, {"name": "D", "active": false})";

static int HowMany(const Stage& stage) {
    int count = 0;
    for (auto name : {"A", "B", "C", "D"}) count += stage[name].Active();
    return count;
}

TEST(Activation, PicksAFewOfMany) {
    Stage stage("[" + four +
                R"(, {"name": "Pond", "parts": [{"QvTool.ArrayRandomActive": {"targets": ["A", "B", "C", "D"]}}]}])");
    auto& pond = stage.Get<QvTool::ArrayRandomActive>("Pond");
    struct Case {
        int picks, fewest, most;
    };
    // Both bounds have to be reached within the 60 turns, not just kept. Three picks may leave two
    // or three objects on; 9 is more than there are and gives all four.
    for (auto [picks, fewest, most] : {Case{1, 1, 1}, {2, 2, 2}, {3, 2, 3}, {4, 4, 4}, {9, 4, 4}, {0, 0, 0}}) {
        pond.count = picks;
        int low = 9, high = 0;
        for (int i = 0; i < 60; i++) {
            pond.Lanuch();
            low = std::min(low, HowMany(stage));
            high = std::max(high, HowMany(stage));
        }
        EXPECT_TRUE(low == fewest && high == most) << picks << ": " << low << " to " << high;
    }
    // Everything is on first, so the 0 shows that ReInit switches it off.
    pond.SetActiveAll(true);
    pond.ReInit();
    EXPECT_EQ(HowMany(stage), 0);
}

TEST(Activation, SwitchesOnOneAfterAnother) {
    Stage stage("[" + four +
                R"(, {"name": "All", "active": false}, {"name": "Loader", "parts": [{"QvTool.OrderActiveGameObjects": {
        "targets": ["A", null, "B", "C"], "onLoadEvent": [{"on": "All", "call": "SetActive", "with": [true]}]}}]}])");
    stage["B"].SetActive(true);  // costs no wait
    // Steps to objects on: B alone at first, A after five steps, C after five more. The null takes
    // no wait either, and the event comes together with C.
    const std::map<int, int> present{{0, 1}, {4, 1}, {5, 2}, {9, 2}, {10, 3}};
    for (int frame = 0; frame <= 10; frame++) {
        stage.Step();
        if (present.contains(frame)) EXPECT_EQ(HowMany(stage), present.at(frame)) << frame;
        EXPECT_EQ(stage["All"].Active(), frame >= 10) << frame;
    }
}

TEST(Activation, DoesSomethingNowAndThen) {
    // The event calls DoLaunch on its own object, so each launch begins the next wait.
    Stage stage(R"([{"name": "Fish", "parts": [{"QvTool.RandomWaitDoEvent": {
        "minTime": 1, "maxTime": 2, "onLaunch": [{"on": "Fish", "call": "DoLaunch"}]}}]}])");
    auto& fish = stage.Get<QvTool::RandomWaitDoEvent>("Fish");
    std::vector<float> times;
    fish.onLaunch.Add({}, [&] { times.push_back(float(engine::now.scaled)); });
    stage.Step();
    // A second wait running beside the first would show as gaps shorter than 1 s.
    fish.DoLaunch();  // it is waiting already
    // These are 50 s. A wait of 2 s can be noticed one step late, so gaps reach 2.125 s at most,
    // and more than 20 launches must fit in.
    stage.Step(0.125f, 400);
    ASSERT_GT(times.size(), 20u);
    std::set<float> waits;
    for (std::size_t i = 1; i < times.size(); i++) waits.insert(times[i] - times[i - 1]);
    EXPECT_TRUE(*waits.begin() >= 1 && *waits.rbegin() <= 2.125f && waits.size() > 3);
}
