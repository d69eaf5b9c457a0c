/*
 * Tries the fish puzzle on three levels: the numbers of its levels, its rules without a scene, and
 * the whole panel in a room. The rules are played by calling FindGroup and the drawing methods of
 * SObj_CalcuFish directly, so hundreds of games take no frames. The fixture FishStream opens the
 * real panel, overwrites the number of each coming fish and waits for the panel to get ready
 * again. Its helpers build on one another: Drop waits for a fish, steers it to a lane and hurries
 * it until it has come to rest or gone.
 */
#include "puzzles/calcu_fish.h"

#include "engine/application/application.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// Whatever the bounds are drawn to be, some fish of a lane add up to the number.
static const bool UNNAMED = ProveLevels<SObj_CalcuFish>([](SObj_CalcuFish& level) -> std::string {
    for (auto& row : *level.stepTarget.Rows) {
        bool canBeReached = false;
        // Takes the narrowest bounds that can be drawn: the highest lower one and the lowest upper
        // one. With 1 to 4 and a target of 5, two fish reach every sum from 2 to 8, so 5 is
        // possible. Counting begins at 2, as a single fish with the target's own number isn't
        // relied on.
        for (int count = 2; count <= level.colume; count++)
            canBeReached |= count * row.rangeMinNumMax <= row.target && row.target <= count * row.rangeMaxNumMin;
        if (!canBeReached) return fmt::format("no fish add up to {}", row.target);
    }
    return level.stepTarget.Count() ? "" : "the basket has no number";
});

TEST(CalcuFish, FindsNeighboursThatAddUp) {
    struct Case {
        const char* what;
        SObj_CalcuFish::Lane lane;
        std::vector<int> leaves;
        bool fromEnd;
        bool left = true, right = true;
    };
    const std::optional<int> none;
    // A lane is written from the side where fish come in to its end, and the columns found count
    // from 1. In the first case 1 + 4 make 5 in columns 3 and 4. In the second the newest give 2,
    // 4 and 7, but from the end 3 + 2 fit, so 5 and 4 are listed in that order. A group must touch
    // one of the two sides. With both sides forbidden, only a lane that adds up as a whole may go.
    for (auto& [what, lane, leaves, fromEnd, left, right] : std::initializer_list<Case>{
             {"the newest and its neighbour", {none, none, 1, 4, 3}, {3, 4}, false},
             {"those at the end", {none, none, 2, 2, 3}, {5, 4}, true},
             {"the last one alone", {none, none, none, none, 5}, {5}, true},
             {"none in the middle", {none, 9, 1, 4, 9}, {}, false},
             {"never the last from the left", {none, none, 7, 1, 4}, {}, false, true, false},
             {"a whole lane", {none, none, none, 1, 4}, {5, 4}, false, false, false},
         }) {
        SObj_CalcuFish level;
        level.allowIndependentCalc_Left = left, level.allowIndependentCalc_Right = right;
        auto group = level.FindGroup(lane, 5);
        EXPECT_EQ(group.columes, leaves) << what;
        EXPECT_EQ(group.isFromEnd, fromEnd) << what;
    }
}

/// Plays a level by its rules alone. The player sends each fish to a lane; true: he has won.
static bool Wins(SObj_CalcuFish& level,
                 const std::function<int(const std::vector<std::vector<int>>&, int fish)>& choose) {
    std::vector<std::vector<int>> lanes(std::size_t(level.row));  // from the newest fish to the end of the lane
    // Takes one group out of a lane, if there is one. FindGroup expects all the columns, so the
    // fish are first pushed to the end of a full-length lane, with the empty places in front.
    auto leave = [&](std::vector<int>& fish) {
        SObj_CalcuFish::Lane lane(std::size_t(level.colume));
        std::ranges::copy_backward(fish, lane.end());
        auto gone = level.FindGroup(lane, level.curRandomStep.target).columes;
        if (gone.empty()) return false;
        // Turns a column into an index of the shorter vector. With 5 columns and 3 fish, a group
        // in columns 3 and 4 begins at 3 - 2 - 1 = 0. Erasing one stretch is enough because a
        // group has no gaps.
        auto first = std::ranges::min(gone) - (level.colume - int(fish.size())) - 1;
        fish.erase(fish.begin() + first, fish.begin() + first + int(gone.size()));
        return true;
    };
    // The target has to be drawn before the first fish, since FindGroup is asked about
    // curRandomStep.
    level.GetNextStepTarget();
    for (int groups = 0; groups < level.goalParm;) {
        int fish = level.GetRandomSingleNum();
        auto& lane = lanes[std::size_t(choose(lanes, fish))];
        lane.insert(lane.begin(), fish);
        // The new fish gets its chance to leave before the lane is measured. A lane that it fills
        // is lost only if no group goes.
        if (!leave(lane)) {
            if (int(lane.size()) == level.colume) return false;
            continue;
        }
        // Each group brings a new target, and fish already resting may fit that one as well.
        // any_of stops at the first lane that gives up a group, so at most one group goes for each
        // target.
        for (bool more = true; more;) {
            groups++;
            level.GetNextStepTarget();
            more = level.checkWithRefreshStep && std::ranges::any_of(lanes, leave);
        }
    }
    return true;
}

TEST(CalcuFish, IsWonByThePlayerAndNotByItself) {
    Stage stage;
    auto level = engine::Load<SObj_CalcuFish>("puzzles/calcu_fish/levels/01");
    int idle = 0, attentive = 0;
    // Out of 200 games, random lanes may win fewer than 30 and the attentive player must win more
    // than 180. He looks for a lane whose newest fish makes 7 with the one in hand, and otherwise
    // takes the shortest lane, the first of them if several are equal.
    for (int game = 0; game < 200; game++) {
        idle += Wins(*level, [&](auto&, int) { return engine::random.Range(0, level->row); });
        attentive += Wins(*level, [&](auto& lanes, int fish) {
            auto fits = std::ranges::find_if(lanes, [&](auto& lane) { return !lane.empty() && lane[0] + fish == 7; });
            if (fits == lanes.end()) fits = std::ranges::min_element(lanes, {}, &std::vector<int>::size);
            return int(fits - lanes.begin());
        });
    }
    EXPECT_LT(idle, 30);
    EXPECT_GT(attentive, 180);
}

/// The stream where the fish are tried out. Numbers and lanes are chosen here instead of by chance.
struct FishStream : testing::Test {
    PuzzleRoom stage{"puzzles/CalcuFish"};
    FishStream() {
        GameInput::GameInputManager::Load();
        stage.Step();
    }

    CalcuFishCtrl& panel() { return *CalcuFishCtrl::instance(); }
    void Open(const char* card) {
        stage.Get<PuzzleOpener>(card).OnPointerClick();
        // The level is copied and its Rows pointer replaced, so the rows of the loaded level stay
        // as they are. With a single row every new target is 5, unless a test sets curTargetNum
        // itself.
        level = std::make_shared<SObj_CalcuFish>(*panel().curLevel);
        level->stepTarget.Rows =
            std::make_shared<std::vector<SObj_CalcuFish::StepTarget>>(1, SObj_CalcuFish::StepTarget{1, 1, 4, 4, 5});
        Play();
    }
    void Play() {
        panel().BeginGame(level, [this] { won++; });
    }
    bool WaitFor(std::function<bool()> over) {
        // Gives up after 2000 frames of 0.05, which is 100 seconds of the game. The condition is
        // asked before each step, so one that already holds costs no time.
        for (int frame = 0; frame < 2000; frame++) {
            if (over()) return true;
            stage.Step(0.05f);
        }
        return false;
    }
    void WaitForFish() {
        ASSERT_TRUE(WaitFor([&] { return panel().CanInput(); }));
    }
    void SteerTo(int lane) {
        while (panel().curRow != lane) {
            int before = panel().curRow;
            // One click moves the fish by one lane, and 0.2 seconds are left for the move. The
            // check below ends the loop if a click has no effect. Like any ASSERT in a helper, it
            // leaves just the helper, and the test goes on.
            lane < panel().curRow ? panel().OnClickUp() : panel().OnClickDown();
            stage.Step(0.05f, 4);
            ASSERT_NE(panel().curRow, before);
        }
    }
    /// The fish that comes next has this number. Afterwards it rests, or has called the basket.
    void Drop(int lane, int num) {
        WaitForFish();
        // The pointer is kept because curFish changes as soon as this one is done. The number must
        // be set before the fish comes to rest, as that is when the sums are made.
        auto fish = panel().curFish;
        fish->CurNum = num;
        SteerTo(lane);
        panel().OnTapQuick(true);
        ASSERT_TRUE(WaitFor([&] { return panel().curFish != fish || panel().isFailed; }));
    }
    /// What rests where, lane by lane: "..143/...../....2/".
    std::string Lanes() {
        std::string lanes;
        for (int row = 1; row <= 3; row++, lanes += "/")
            for (int col = 1; col <= 5; col++) {
                // Rows and columns count from 1. A number of two digits takes two characters, so a
                // lane with an 11 is longer than five.
                auto fish = panel().GetGrid(row, col)->CurFish;
                lanes += fish ? std::to_string(fish->CurNum) : ".";
            }
        return lanes;
    }
    int FishSeen() { return int(panel().fishPool.GetActiveList().size()); }

    std::shared_ptr<SObj_CalcuFish> level;
    int won = 0;
};

TEST_F(FishStream, ThoseBehindAGroupCloseUp) {
    Open("Ten times");
    // In lane 2 the newest, 1 + 4, make 5 and leave, and the 3 at the end stays. The 11 keeps lane
    // 1 from adding up.
    Drop(1, 3), Drop(1, 2 + 9), Drop(2, 3), Drop(2, 4), Drop(2, 1);
    WaitForFish();
    EXPECT_EQ(Lanes(), "...113/....3/...../");
    EXPECT_EQ(panel().mStep, 1);
    panel().GetGrid(1, 4)->CurFish->CurNum = 2;
    // A target of 6 lets the first 2 come to rest: 2, 2, 3 give no 6 from either side. With 5
    // again, the next 2 makes the lane 2, 2, 2, 3, and 3 + 2 leave from the end. The two fish
    // behind them move up by two columns. Each of the two groups has brought 10, with fish in
    // between that merely came to rest.
    panel().curTargetNum = 6, Drop(1, 2), panel().curTargetNum = 5, Drop(1, 2);
    WaitForFish();
    EXPECT_EQ(Lanes(), "...22/....3/...../");
    EXPECT_EQ(panel().curScore, 20);
}

/// The basket serves one lane after the other, and only then the next fish comes.
TEST_F(FishStream, ScoresInTwoLanesAtOnce) {
    Open("Ten times");
    // No sum makes 90 until 50 joins 40 in lane 3. That draws the target 5, which 3 + 2 in lane 1
    // meet, and then 4 + 1 at the end of lane 2. The 7 moves up to the end, and with the next fish
    // two are seen.
    panel().curTargetNum = 90;
    Drop(1, 2), Drop(1, 3), Drop(2, 4), Drop(2, 1), Drop(2, 7), Drop(3, 40), Drop(3, 50);
    WaitForFish();
    EXPECT_EQ(panel().mStep, 3);
    EXPECT_EQ(Lanes(), "...../....7/...../");
    EXPECT_EQ(FishSeen(), 2);
}

TEST_F(FishStream, LightsItsMarksOnTheWay) {
    Open("Ten times");
    level->stepCount = 2, level->comboAddScore = {99, 5, 60};
    // The game is begun once more so that it starts with the changed level.
    Play();
    std::string lit, scores;
    for (int group = 1; group <= 10; group++) {
        Drop(2, 5);
        ASSERT_TRUE(WaitFor([&] { return panel().mStep == group; }));
        int marks = 0;
        for (auto& mark : panel().targetPool.GetActiveList()) marks += mark->goDone->Active();
        lit += std::to_string(marks);
        if (group < 5) scores += std::to_string(panel().curScore) + " ";
    }
    // Ten groups shared by two marks make one mark for every five. The scores grow by 10, 15, 50
    // and 50: the 99 isn't added to the first group, 5 comes on top of 10, and with 60 a group is
    // held at 50. The fourth gets the same, though the list has three entries.
    EXPECT_EQ(lit, "0000111112");
    EXPECT_EQ(scores, "10 25 75 125 ");
    stage.Step(0.1f, 30);
    EXPECT_EQ(won, 1);
}

/// By the player's rule of thumb: into a lane where it fits, or else into the emptiest one.
TEST_F(FishStream, IsWonByWhoeverChoosesTheLanes) {
    // Open isn't used here, so the level keeps its own numbers and the opener's event counts the
    // win.
    stage.Get<PuzzleOpener>("Ten times").OnPointerClick();
    stage.Get<PuzzleOpener>("Ten times").onFinished.Add({}, [&] { won++; });
    while (!won && !panel().isFailed) {
        ASSERT_TRUE(WaitFor([&] { return panel().CanInput() || won || panel().isFailed || panel().doFinished(); }));
        if (panel().doFinished()) {
            stage.Step(0.1f, 30);
            break;
        }
        int resting = 0, best = 1, most = -1;
        for (int row = 1; row <= 3; row++) {
            SObj_CalcuFish::Lane lane(5);
            int free = 0;
            for (int col = 1; col <= 5; col++)
                if (auto fish = panel().GetGrid(row, col)->CurFish)
                    lane[std::size_t(col - 1)] = fish->CurNum, resting++;
                else
                    free++;
            // Resting fish lie packed at the end, so the new one would stop in the last free
            // column. With 3 at rest, 2 columns are free and it gets index 1. A full lane has no
            // such place and is passed over.
            if (free) lane[std::size_t(free - 1)] = panel().curFish->CurNum;
            // At most 5 columns are free, so the 10 for a group outweighs any emptier lane.
            int worth = free + (panel().curLevel->FindGroup(lane, panel().curTargetNum).columes.empty() ? 0 : 10);
            if (worth > most) most = worth, best = row;
        }
        ASSERT_EQ(FishSeen(), resting + 1);  // nobody is lost on the way
        Drop(best, panel().curFish->CurNum);
    }
    EXPECT_EQ(won, 1);
}

TEST_F(FishStream, BeginsAnewAtAnyMoment) {
    Open("Ten times");
    // Tries moments from 0.05 to 2.85 seconds after 3 + 2 have met, so that the restart falls into
    // different stages of the basket's way. The lanes must be empty at once, and no fish of the
    // old game may remain.
    for (int moment = 1; moment <= 60; moment += 7) {
        Drop(1, 2), Drop(1, 3);
        stage.Step(0.05f, moment);
        panel().OnClickRestart();
        ASSERT_EQ(Lanes(), "...../...../...../") << moment;
        WaitForFish();
        ASSERT_EQ(FishSeen(), 1) << moment;
        ASSERT_EQ(panel().mStep, 0) << moment;
        ASSERT_EQ(panel().basketView->LocalPosition(), panel().GetPreBasketLocalPos()) << moment;
    }
}

/// The fish of the game before still lie there.
TEST_F(FishStream, StandsStillWhereItsLevelCantBeRead) {
    Open("Ten times");
    WaitForFish();
    panel().HidePanel();
    stage.Step(0.25f, 4);
    auto& endless = stage.Get<TapOpenCalcuFish>("Endless");
    endless.levels = {nullptr};
    endless.OnPointerClick();
    EXPECT_FALSE(stage.TakeErrors().empty());
    // TakeErrors has emptied the list, so an error found after this key and 5 more seconds would
    // be a new one.
    stage.Keyboard().Press("upArrow");
    stage.Step(0.25f, 20);
    EXPECT_TRUE(stage.TakeErrors().empty());
}

TEST_F(FishStream, IsSteeredByEveryDevice) {
    Open("Ten times");
    WaitForFish();
    SteerTo(1);
    auto place = [&](int row) { return panel().GetGrid(row, 4)->object().Position().xy(); };
    // The finger points two lanes away and stays down, yet the fish moves by one. A press on the
    // fish's own lane makes it hurry instead.
    stage.Touch().Press(place(3));
    stage.Step(0.01f);
    EXPECT_EQ(panel().curRow, 2);  // one lane for each press
    stage.Touch(1).Press(place(2));
    stage.Step(0.05f, 5);
    stage.Touch(1).Release(place(2));
    stage.Touch().Release(place(3));
    stage.Step(0.05f);
    stage.Touch().Press(place(2));
    stage.Step(0.05f);
    EXPECT_TRUE(panel().IsPressedQuick);
    stage.Touch(1).Press(place(1));
    stage.Step(0.01f);
    stage.Touch().Release(place(2));  // while it changes lanes
    stage.Step(0.05f, 5);
    EXPECT_FALSE(panel().IsPressedQuick);
    EXPECT_EQ(panel().curRow, 1);
    stage.Touch(1).Release(place(1));

    auto pad = stage.Pad();
    // Pushed down for half a second, the stick counts once, and it has to return to the middle
    // before it counts again.
    pad.LeftStick({0, -1});
    stage.Step(0.05f, 10);
    EXPECT_EQ(panel().curRow, 2);  // one for each push
    pad.LeftStick({0, 0});
    stage.Step(0.05f, 2);
    pad.Press("dpad/right");
    stage.Step(0.05f, 2);
    EXPECT_TRUE(panel().IsPressedQuick);
    pad.Press("dpad/down");
    stage.Step(0.05f, 5);
    pad.Release("dpad/down");
    EXPECT_EQ(panel().curRow, 3);
    pad.Release("dpad/right");
    stage.Step(0.05f, 2);
    EXPECT_FALSE(panel().IsPressedQuick);
    for (int lane : {2, 1}) {  // to the right all the while
        // Tilting the stick upwards changes the lane while its push to the right goes on. Back at
        // {1, 0} it is ready for the next tilt, and the hurry isn't interrupted.
        pad.LeftStick({0.7f, 0.7f});
        stage.Step(0.01f, 5);
        pad.LeftStick({1, 0});
        stage.Step(0.05f, 5);
        EXPECT_EQ(panel().curRow, lane);
        EXPECT_TRUE(panel().IsPressedQuick);
    }
    pad.LeftStick({0, 0});

    stage.Keyboard().Press("downArrow");
    stage.Step(0.05f, 5);
    stage.Keyboard().Release("downArrow");
    stage.Step(0.05f);
    EXPECT_EQ(panel().curRow, 2);
}

TEST_F(FishStream, IsDrawnToAnyLane) {
    Open("Ten times");
    WaitForFish();
    SteerTo(1);
    auto place = [&](int row) { return panel().GetGrid(row, 4)->object().Position().xy(); };
    stage.Mouse().Press(place(1));
    stage.Step(0.01f, 2);
    EXPECT_TRUE(panel().IsPressedQuick);
    // A press that is drawn along isn't held to one lane. The fish goes on to lane 3 even though
    // the button is let go after two short frames.
    stage.Mouse().Move(place(3));
    stage.Step(0.01f, 2);
    EXPECT_FALSE(panel().IsPressedQuick) << "it isn't told to hurry";
    stage.Mouse().Release();
    stage.Step(0.05f, 8);
    EXPECT_EQ(panel().curRow, 3);
    stage.Mouse().Move(place(1));
    stage.Step(0.05f, 4);
    EXPECT_EQ(panel().curRow, 3) << "nobody draws it any more";
}

TEST_F(FishStream, ObeysTheFingerThatHoldsIt) {
    Open("Ten times");
    WaitForFish();
    SteerTo(1);
    auto place = [&](int row) { return panel().GetGrid(row, 4)->object().Position().xy(); };
    stage.Touch().Press(place(1));
    stage.Step(0.01f, 2);
    // The second finger taps on the same lane and lifts again. Its release must not end the hurry,
    // which belongs to the first finger.
    stage.Touch(1).Press(place(1) + engine::Vec2(20, 0));
    stage.Step(0.01f, 2);
    stage.Touch(1).Release(place(1) + engine::Vec2(20, 0));
    stage.Step(0.01f, 2);
    EXPECT_TRUE(panel().IsPressedQuick);
    stage.Touch().Move(place(2));
    stage.Step(0.05f, 4);
    EXPECT_EQ(panel().curRow, 2);
    stage.Touch().Release(place(2));
}

TEST_F(FishStream, KeepsTheBestEndlessScore) {
    Open("Endless");
    auto& best = PuzzleData::instance().CalcuFishHighScore;
    // Played with 10, 0 and 10 points. The medal depends on the best score before the game, so it
    // is missing in the first round and shown in the other two, even for 0 points.
    for (int score : {10, 0, 10}) {
        bool hadMedal = best.Get() > 0;
        for (int groups = score / 10; groups > 0; groups--) Drop(2, 5);
        // A new fish comes again and again, so its number is spoilt on each try. Between two fish
        // there is none, hence the check.
        ASSERT_TRUE(WaitFor([&] {  // none adds up, and the lanes fill
            if (panel().curFish) panel().curFish->CurNum = 99;
            panel().OnTapQuick(true);
            return panel().isFailed;
        }));
        // The pause falls between the defeat and its result. The result must still appear, with
        // the right score.
        engine::application->SetPaused(true), engine::application->SetPaused(false);
        auto& fullLane = stage["Full lane"];
        EXPECT_NEAR(fullLane.Position().y, panel().GetGrid(panel().curRow, 1)->object().Position().y, 0.01f);
        ASSERT_TRUE(WaitFor([&] { return stage["Result"].Active(); }));
        EXPECT_EQ(best.Get(), 10);
        EXPECT_EQ(panel().finishPanel->txtCurData->text, std::to_string(score));
        EXPECT_EQ(stage["Medal"].ActiveInScene(), hadMedal) << "the first score stands alone";
        ASSERT_TRUE(WaitFor([&] { return FishSeen() == 0; }));
        panel().OnClickRestart();
        EXPECT_FALSE(stage["Result"].Active());
    }
    // Groups in a row bring 10, 15 and 20. Restarting after two stores 25, and closing the panel
    // after three stores 45.
    Drop(2, 5), Drop(2, 5);  // half-way: it counts all the same
    WaitForFish();
    stage.Keyboard().Press("r");
    stage.Step(0.25f, 2);
    EXPECT_EQ(best.Get(), 10 + 15);
    EXPECT_EQ(stage.Get<engine::Text>("Best number").text, "25");
    Drop(2, 5), Drop(2, 5), Drop(2, 5);
    WaitForFish();
    panel().HidePanel();
    stage.Step(0.25f, 4);
    EXPECT_EQ(best.Get(), 10 + 15 + 20);
}
