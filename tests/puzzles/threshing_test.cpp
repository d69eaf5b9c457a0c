/*
 * Plays the rice harvest: bunches are cut, gathered onto a stack and threshed by two people who
 * hit in turn, in two runs. Most tests use a small scene whose machine has states without content,
 * and report the end of movements themselves, so CutEverything comes before Gather and Gather
 * before the hits. A run starts once nine bunches are stacked; its first tap only sets the time,
 * and from then on every second beat uses up a bunch. The last test plays the real scene and taps
 * only where a ring is shown.
 */
#include "puzzles/village/threshing.h"

#include "engine/render/sprite_renderer.h"
#include "engine/ui/pointers.h"
#include "progress/collection_data.h"
#include "scene_play/pointer_objects.h"
#include "tests/content.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// Six fields of three bunches each, a stack, three piles of grain. The farmer is in no hurry: the test tells when.
struct Harvest : testing::Test {
    Content content{{"machines/run.machine.json", R"({"start": "Gathering", "states": {
        "Gathering": {}, "BeginHit": {}, "FinishHit": {}, "FinishHit2": {}, "RiceHide": {}}})"}};
    // Six fields of three make the 18 bunches named as secondStepCollectCount. The fields are the
    // same object six times, which will do because the tests report each one as finished
    // themselves.
    Stage stage{R"([
        {"name": "Harvest", "parts": [{"engine.Machine": {"file": "run"}}, {"Puzzle.ThreshingRiceCtrl": {
          "fsmCtrl": "Harvest", "riceFSM": ["Field", "Field", "Field", "Field", "Field", "Field"],
          "secondStepCollectCount": 18, "riceGroupPool": {"item01": "Bunch"},
          "riceArrang": "Stack", "gosGrain": ["Pile 1", "Pile 2", "Pile 3"]}}]},
        {"name": "Field", "parts": [{"FSMArrayCtrl": {"markName": "Field", "listFsm": ["Rice 1", "Rice 2", "Rice 3"]}}]},
        {"name": "Rice 1", "parts": [{"engine.Machine": {"file": "run"}}]},
        {"name": "Rice 2", "parts": [{"engine.Machine": {"file": "run"}}]},
        {"name": "Rice 3", "parts": [{"engine.Machine": {"file": "run"}}]},
        {"name": "Ground", "children": [{"name": "Bunch", "active": false, "parts": ["Puzzle.RiceOnGround"]}]},
        {"name": "Stack", "parts": ["ArrangementCtrl"]},
        {"name": "Pile 1", "active": false}, {"name": "Pile 2", "active": false}, {"name": "Pile 3", "active": false}])"};
    // The reference is taken from the stage, so it has to be declared after it: members are set up
    // in the order of their declaration.
    ThreshingRiceCtrl& harvest = stage.Get<ThreshingRiceCtrl>("Harvest");

    void CutEverything() {
        harvest.Init();
        for (int field = 0; field < 6; field++) harvest.MoveAndAnimDone();
    }
    std::vector<Ref<RiceOnGround>> OnGround() { return stage["Ground"].GetAllBelow<RiceOnGround>(); }
    void Gather(int count) {
        // The bunches are listed once before they are clicked, as gathering may change what lies
        // on the ground. Asking for more than there are throws at the call to at().
        auto bunches = OnGround();
        for (int i = 0; i < count; i++) bunches.at(std::size_t(i))->OnClick(), bunches[std::size_t(i)]->MoveDone();
    }
    int Stacked() { return int(harvest.listCollected.size()); }
    std::string Run() { return std::string(stage.Get<engine::Machine>("Harvest").ActiveState()); }
    /// By turns, until the run is over.
    int TapsUntil(const std::string& state) {
        // Tap 1 goes to the first human, tap 2 to the second and so on. A result of 99 means that
        // the state wasn't reached.
        int taps = 0;
        while (Run() != state && taps < 99) ++taps % 2 ? harvest.OnClickHuman1Hit() : harvest.OnClickHuman2Hit();
        return taps;
    }
};

TEST_F(Harvest, IsThreshedByTurnsInTwoRuns) {
    CutEverything();
    EXPECT_EQ(OnGround().size(), 18u);
    Gather(9);
    EXPECT_EQ(Run(), "BeginHit");
    EXPECT_FALSE(harvest.CanInput);

    harvest.OnClickHuman1Hit();  // sets the time
    // The same person twice in a row isn't a beat, so the count stays at 0.
    harvest.OnClickHuman1Hit();
    EXPECT_EQ(harvest.currentHitCount, 0);
    std::string seen;
    for (int beat = 1; beat <= 9; beat++) {
        // The first human has set the time, so odd beats belong to the second. Each beat is tapped
        // twice, and the repeated tap must change nothing.
        beat % 2 ? harvest.OnClickHuman2Hit() : harvest.OnClickHuman1Hit();
        beat % 2 ? harvest.OnClickHuman2Hit() : harvest.OnClickHuman1Hit();
        int piles = stage["Pile 1"].Active() + stage["Pile 2"].Active() + stage["Pile 3"].Active();
        seen += fmt::format("{}:{} ", Stacked(), piles);
    }
    // Bunches go at beats 2, 4, 6 and 8, and piles appear at beats 3, 6 and 9. The tenth beat
    // below ends the run.
    EXPECT_EQ(seen, "9:0 8:0 8:1 7:1 7:1 6:2 6:2 5:2 5:3 ");
    harvest.OnClickHuman1Hit();
    EXPECT_EQ(Run(), "FinishHit");

    // Taking input again isn't enough for the second run; nine more bunches are needed first.
    harvest.EnableInput();
    EXPECT_EQ(Run(), "FinishHit");
    Gather(9);
    EXPECT_EQ(Run(), "BeginHit");
    // One tap sets the time and ten are beats, which makes 20 in all. Four bunches were left, nine
    // came and five are used up, so eight remain.
    EXPECT_EQ(TapsUntil("FinishHit2"), 11);
    EXPECT_EQ(harvest.currentHitCount, 20);
    EXPECT_EQ(Stacked(), 8);

    for (int tap = 0; tap < 99; tap++) tap % 2 ? harvest.OnClickHuman2Hit() : harvest.OnClickHuman1Hit();
    EXPECT_EQ(Stacked(), 0);
    // The eight bunches take two beats each: 20 + 16 = 36, twice the number of bunches.
    EXPECT_EQ(harvest.currentHitCount, 36);  // nothing is left to beat
}

TEST_F(Harvest, GoesOnWithWhatLandedDuringTheFirstRun) {
    CutEverything();
    auto bunches = OnGround();
    // The second click on a bunch already on its way must not count it twice.
    for (auto& bunch : bunches) bunch->OnClick(), bunch->OnClick();
    // The ninth to land starts the first run, and the other nine land during it. They are enough
    // for the second run without gathering again.
    for (auto& bunch : bunches) bunch->MoveDone();
    EXPECT_EQ(Stacked(), 18);
    EXPECT_EQ(TapsUntil("FinishHit"), 11);
    harvest.EnableInput();
    EXPECT_EQ(TapsUntil("FinishHit2"), 11);
}

TEST_F(Harvest, CountsNoBeatOnAnEmptyFloor) {
    CutEverything();
    // With nothing on the stack, all 99 taps pass without effect.
    EXPECT_EQ(TapsUntil("FinishHit"), 99);
    Gather(9);
    EXPECT_EQ(TapsUntil("FinishHit"), 11);
    EXPECT_EQ(TapsUntil("FinishHit2"), 99);  // while the player gathers
    EXPECT_EQ(harvest.currentHitCount, 10);
}

TEST_F(Harvest, HasNoSecondRunWithoutFurtherBunches) {
    // The nine bunches of the first run are now all that is asked for, so no second run may begin.
    harvest.secondStepCollectCount = 9;
    CutEverything();
    Gather(9);
    TapsUntil("FinishHit");
    harvest.EnableInput();
    EXPECT_EQ(Run(), "FinishHit");
    CollectionData::instance().MarkItem("6_2HitRiceDone", 1);
    // The end has to be reached both with what the first run left over and with two more bunches.
    for (bool more : {false, true}) {
        if (more) Gather(2);
        for (int tap = 0; tap < 40; tap++) tap % 2 ? harvest.OnClickHuman2Hit() : harvest.OnClickHuman1Hit();
        EXPECT_TRUE(harvest.CheckFinish()) << Stacked() << " are left";
    }
}

TEST_F(Harvest, CanHaveAShorterSecondRun) {
    harvest.hitCountToFinish = 4;
    CutEverything();
    Gather(9);
    // One tap sets the time and four are beats, yet the run goes on. The shorter count applies to
    // the second run, which ends after 1 + 4 = 5 taps.
    for (int tap = 1; tap <= 5; tap++) tap % 2 ? harvest.OnClickHuman1Hit() : harvest.OnClickHuman2Hit();
    EXPECT_EQ(Run(), "BeginHit");
    TapsUntil("FinishHit");
    harvest.EnableInput();
    Gather(9);
    EXPECT_EQ(TapsUntil("FinishHit2"), 5);
}

/// Who taps only what beckons gathers and threshes everything, whatever lies where.
TEST(RiceHarvest, BeckonsOnWhatCanBeTapped) {
    // Each seed scatters things differently but in the same way each time, so a failure can be
    // repeated by its number.
    for (std::uint64_t chance : {1, 2, 3, 4, 5}) {
        PuzzleRoom stage{"puzzles/Threshing"};
        engine::random.Seed(chance);
        stage.Step(0.05f, 4);
        int taps = 0;
        // At most 1200 steps of 0.05 seconds are played, which is one minute for the whole
        // harvest.
        for (int step = 0; step < 1200 && !stage["Harvest home"].Active(); step++) {
            stage.Step(0.05f);
            Ref<Object> next;
            for (auto& ring : engine::world.FindAll<engine::SpriteRenderer>()) {
                if (!ring->sprite || ring->sprite->name != "ui/tap-ring") continue;
                // Whatever lies in front at the ring's place would receive the tap. It has to be
                // something that can be clicked and that the ring belongs to, or the player would
                // tap in vain.
                auto hit = engine::Front(stage.PlaceOf(ring->object())).object;
                EXPECT_TRUE(hit && hit->Get<ClickTrigger>() && ring->object().IsWithin(*hit))
                    << ring->object().name << " lies on " << (hit ? hit->name : "nothing") << ", game " << chance;
                next = ring->object();
            }
            for (auto& bunch : stage["Cut rice"].GetAllBelow<RiceOnGround>())
                EXPECT_EQ(bunch->object().Child("Bunch beckons")->Active(), bunch->CanBeTaken());
            // A tap comes at most every sixth step, 0.3 seconds apart, and goes to the last ring
            // found. The qualified name picks the Click of Stage, which takes a place on the
            // screen.
            if (next && step % 6 == 0) stage.Stage::Click(stage.PlaceOf(*next)), taps++;
        }
        EXPECT_TRUE(stage["Harvest home"].Active()) << taps << " taps";
    }
}
