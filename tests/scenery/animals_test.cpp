/*
 * Watches the spring animals through the state names of their animators, over simulated time. The
 * pig is followed from one end of its walk to the other and tapped on the way. Its nose and the
 * buffalo's parts are observed for minutes, since their moves come at moments the test does not
 * choose.
 */
#include <set>

#include "scenery/animals.h"

#include "tests/stage.h"

using engine::Animator;

static float X(const Object& object) { return object.LocalPosition().x; }

TEST(Pig, WalksToAndFroAndDoesNotMindTaps) {
    Stage stage(R"([{"from": "spring/pig", "at": [5, 1], "parts": [{"AniPigCtrller": {"walkCoolDown": [2, 2]}}]}])");
    auto& pig = stage.Get<AniPigCtrller>("Pig");
    auto& body = stage.Get<Animator>("Pig/Figure/Whole pig");
    stage.Step(0.125f, 8);
    pig.InternalClick();
    EXPECT_EQ(body.StateName(), "Tap");

    struct Walk {
        float to, facing;
    };
    // The pig starts at 5, walks to 3 and back again, and its scale turns with the direction.
    // After 14 steps, or 1.75 seconds, it must be near the middle, (5 + 3) / 2 = 4, and after 17
    // more it stands idle at the end.
    for (auto [to, facing] : {Walk{3, 1}, Walk{5, -1}, Walk{3, 1}}) {
        float from = X(pig.object());
        for (int i = 0; i < 40 && !pig.isWalking; i++) stage.Step(0.125f);
        EXPECT_EQ(body.StateName(), "Walk");
        EXPECT_EQ(pig.object().LocalScale().x, facing);
        stage.Step(0.125f, 14);
        EXPECT_NEAR(X(pig.object()), (from + to) / 2, 0.3f);
        // At rest a tap shows "Tap", but here it must not break off the walk.
        pig.InternalClick();
        EXPECT_EQ(body.StateName(), "Walk");
        stage.Step(0.125f, 17);
        EXPECT_EQ(body.StateName(), "Idle");
        EXPECT_FLOAT_EQ(X(pig.object()), to);
    }
}

/// However often it has walked.
TEST(Pig, HasOneNoseOnly) {
    Stage stage(R"([{"from": "spring/pig", "parts": [{"AniPigCtrller": {"walkCoolDown": [0, 0]}}]}])");
    auto& nose = stage.Get<Animator>("Nose");
    // Far enough back that a wave at time 0 passes the check for the gap: 0 + 9 is more than 2.5.
    float last = -9;
    int wrinkles = 0;
    for (float time = 0; time < 120; time += 0.25f) {
        auto before = nose.StateName();
        stage.Step(0.25f);
        // Counts only the change into a wave, not the steps spent in it. With no pause between
        // walks, a pig that started another nose timer on each walk would soon break the gap of
        // 2.5 seconds.
        if (nose.StateName() == before || !nose.StateName().starts_with("Wave")) continue;
        EXPECT_GE(time - last, 2.5f);
        last = time;
        wrinkles++;
    }
    EXPECT_GT(wrinkles, 15);
}

TEST(Buffalo, MovesItsPartsByItselfAndWhenTapped) {
    Stage stage(R"([{"from": "spring/buffalo"}])");
    std::set<std::string> seen;
    // 400 seconds give each of the moves listed below time to turn up at least once.
    for (int i = 0; i < 1600; i++) {
        stage.Step(0.25f);
        for (auto part : {"Head", "Head/Ears", "Tail"})
            seen.insert(part + (" " + stage.Get<Animator>(std::string("Buffalo/Figure/") + part).StateName()));
    }
    for (auto* move :
         {"Head Move1", "Head Move2", "Head/Ears Wave1", "Head/Ears Wave2", "Head/Ears Wave3", "Tail Wave"})
        EXPECT_TRUE(seen.contains(move)) << move;
    stage.Get<AniCowCtrller>("Buffalo").InternalClick();
    for (auto part : {"Head", "Head/Ears", "Tail"})
        EXPECT_EQ(stage.Get<Animator>(std::string("Buffalo/Figure/") + part).StateName(), "Tap");
}
