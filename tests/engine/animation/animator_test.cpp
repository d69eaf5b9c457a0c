/*
 * Plays clips written as JSON on small stages and checks what they do to the objects and whom they
 * call. The fixture holds a man with two states: sway loops, while Hide lasts half a second, rings
 * at its end and hands over to sway. Tests move time on with Step and then read the state's name,
 * the animated values, the Witness log or the errors.
 */
#include "engine/animation/animator.h"

#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "tests/content.h"
#include "tests/engine/witness.h"
#include "tests/stage.h"

using namespace engine;

/// Plays its clip once more when it ends.
class Encore : public Component {
public:
    // How many more times Ring answers by playing Hide anew; at 0 the state is left to end.
    int times = 1;
    float pitch = 1;
    Ref<Object> partner;
    void Tune(float to) { pitch = to; }
    void Join(Ref<Object> other) { partner = other; }
    void Ring() {
        // The explicit time 0 sends Hide back to its beginning. A plain Play of the state that is
        // already running would just let it go on.
        if (times-- > 0) object().Get<Animator>()->Play("Hide", 0, 0);
    }
    DESCRIBE(Encore, (Component), (times, pitch, Tune, Join, Ring))
};
REGISTER(Encore)

struct Animators : testing::Test {
    // A curve's keys hold time, value and the slopes on both sides. Sway's angle thus rises evenly
    // by 40 degrees a second and stands at 10 after a quarter.
    Content content{
        {"clips/sway.clip.json",
         R"({"length": 1, "loop": true, "curves": {"Arm.angle": [[0, 0, 0, 40], [1, 40, 40, 0]]},
                                     "events": [{"time": 0, "call": "Count", "with": [0]}, {"time": 1, "call": "Count", "with": [1]}]})"},
        {"clips/hide.clip.json",
         R"({"length": 0.5, "curves": {"Arm/SpriteRenderer.colour.a": [[0, 1, 0, -2], [0.5, 0, -2, 0]], "x": [[0, 1], [0.5, 1]]},
                                     "steps": {"Arm/SpriteRenderer.mirrored": [[0, false], [0.25, true]],
                                               "Arm/SpriteRenderer.colour.r": [[0.25, 0.5]], "Arm.x": [[0.25, 3]]},
                                     "events": [{"time": 0.5, "call": "Ring"}]})"}};
    Stage stage{
        R"([{"name": "Man", "parts": ["Witness", {"engine.Animator": {"states": ["sway", {"name": "Hide", "clip": "hide",
                        "next": [{"to": "sway"}]}]}}], "children": [{"name": "Arm", "parts": ["engine.SpriteRenderer"]}]}])"};
    Animator& man = stage.Get<Animator>("Man");
    float Angle() { return stage["Arm"].LocalAngles().z; }
};

TEST_F(Animators, PlayAndCallOnTheWay) {
    EXPECT_EQ(man.StateName(), "sway");
    Witness::Take();
    stage.Step(0.25f);
    EXPECT_NEAR(Angle(), 10, 1e-4);
    stage.Step(0.5f);
    // After 1.25 s in all, the loop is a quarter into its second round: the angle is 10 again,
    // while the normalised time goes on counting rounds.
    stage.Step(0.5f);
    EXPECT_NEAR(Angle(), 10, 1e-4);
    EXPECT_EQ(man.NormalisedTime(), 1.25f);
    auto log = Witness::Take();
    EXPECT_NE(log.find("count 0"), log.npos);
    EXPECT_EQ(log.find("count 1"), log.rfind("count 1"));

    man.Play("Hide");
    EXPECT_EQ(man.StateName(), "Hide");  // inside the call
    // No step lies between, so Play itself must have applied the clip's first values.
    EXPECT_EQ(stage["Man"].LocalPosition().x, 1);
    stage.Step(0.25f);
    man.Play("Hide");  // goes on
    EXPECT_EQ(man.NormalisedTime(), 0.5f);
    EXPECT_TRUE(stage.Get<SpriteRenderer>("Arm").mirrored);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Arm").colour.r, 0.5f);
    EXPECT_EQ(stage["Arm"].LocalPosition().x, 3);
    // Brings Hide to its end at 0.5 s. The last values, the call to Ring and the change to sway
    // all belong to this one step.
    stage.Step(0.25f);
    EXPECT_NE(Witness::Take().find("Man ring"), std::string::npos);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Arm").colour.a, 0);
    EXPECT_EQ(man.StateName(), "sway");
}

TEST_F(Animators, HaveEventsOfTheirOwnAndStartAnewWhenSwitchedOn) {
    Object& twin = world.Copy(stage["Man"]);
    twin.name = "Twin";
    // Only the clip that Man holds loses its events. The twin has to ring all the same, so a copy
    // must not share them.
    man.FindClip("hide")->events.clear();
    man.Play("Hide");
    twin.Get<Animator>()->Play("Hide");
    stage.Step(0.25f, 2);
    auto log = Witness::Take();
    EXPECT_EQ(log.find("Man ring"), log.npos);
    EXPECT_NE(log.find("Twin ring"), log.npos);

    man.Play("Hide");
    stage["Man"].SetActive(false);
    man.Play("Hide");  // does nothing
    stage["Man"].SetActive(true);
    // Switching on begins with the first state again, not with the Hide that was playing before.
    EXPECT_EQ(man.StateName(), "sway");
    EXPECT_TRUE(man.HasState("Hide"));
    EXPECT_FALSE(man.HasState("Seek"));
}

TEST_F(Animators, TakeMoreClipsWhileTheyPlay) {
    man.Play("Hide");
    man.AddClip(Load<AnimationClip>("hide"));
    EXPECT_EQ(man.StateName(), "Hide");
    // The added clip is a state under its own name, which differs from Hide only in its first
    // letter.
    man.Play("hide");
    stage.Step(0.25f);
    EXPECT_EQ(man.NormalisedTime(), 0.5f);
    EXPECT_EQ(stage["Man"].LocalPosition().x, 1);
}

TEST_F(Animators, FadeTheShorterWayRound) {
    stage["Arm"].SetLocalAngle(-5);
    man.CrossFadeInFixedTime("sway", 1);
    for (int i = 0; i < 8; i++) {
        // The remainder brings the angle between -180 and 180. From -5 to sway's 0 to 40 it stays
        // below 41, whereas the long way round would pass 180.
        EXPECT_LT(std::abs(std::remainder(Angle(), 360.0f)), 41);
        stage.Step(0.125f);
    }
}

TEST_F(Animators, MayBeginTheSameStateAnewWhenItEnds) {
    stage["Man"].Add<Encore>();
    man.Play("Hide");
    stage.Step(0.25f, 2);
    EXPECT_EQ(man.StateName(), "Hide");
    // Hide ends for the second time here. Ring has no encore left, so sway follows.
    stage.Step(0.25f, 2);
    EXPECT_EQ(man.StateName(), "sway");
}

TEST(Clips, CallWithWhatIsWrittenAndNameWhatNobodyAnswers) {
    Content content{{"clips/song.clip.json", R"({"length": 1, "events": [{"time": 0.25, "call": "Tune", "with": [2]},
        {"time": 0.25, "call": "Join", "with": ["Wren"]},
        {"time": 0.25, "call": "Sing"}, {"time": 0.25, "call": "Hum", "optional": true}]})"}};
    Stage stage(
        R"([{"name": "Bird", "parts": ["Encore", {"engine.Animator": {"states": ["song"]}}]}, {"name": "Wren"}])");
    stage.Step(0.25f);
    EXPECT_EQ(stage.Get<Encore>("Bird").pitch, 2);
    EXPECT_EQ(stage.Get<Encore>("Bird").partner, Ref(stage["Wren"]));
    // Nobody answers to Hum either, but it is optional and makes no complaint.
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"clip song: nothing on Bird answers to Sing"});
}

/// Stops the animation around it when it is switched off.
class Brake : public Component {
    // Runs in the middle of the Animator's own step, because the clip switches Lever off at 0.25.
    // The Animator must bear being stopped while it still has an event due at that time.
    void OnDisable() override { object().Parent()->Get<Animator>()->Stop(); }
    DESCRIBE(Brake, (Component), ())
};
REGISTER(Brake)

TEST(Clips, MayBeStoppedByWhomTheySwitchOff) {
    Content content{{"clips/ride.clip.json", R"({"length": 1, "steps": {"Lever.active": [[0.25, false]]},
        "events": [{"time": 0.25, "call": "Ring"}]})"}};
    Stage stage(R"([{"name": "Cart", "parts": ["Witness", {"engine.Animator": {"states": ["ride"]}}],
        "children": [{"name": "Lever", "parts": ["Brake"]}]}])");
    stage.Step(0.25f);
    EXPECT_EQ(stage.Get<Animator>("Cart").StateName(), "");
}

TEST_F(Animators, KeepTheirPaceForDays) {
    // A million rounds of one second are more than eleven days. Floats of that size lie 1/16
    // apart, so steps of 1/256 added to one would vanish; 64 of them must still make a quarter
    // second, which is 10 degrees.
    man.Play("sway", 0, 1e6f);
    stage.Step(1 / 256.0f, 64);
    EXPECT_NEAR(Angle(), 10, 1e-2);
}

TEST_F(Animators, SayWhatNeverFollows) {
    // Man is off while it is copied, so the twin has not started yet when its follower is changed.
    // The complaint comes with switching on, and the twin still bears the name Man.
    stage["Man"].SetActive(false);
    Object& twin = world.Copy(stage["Man"]);
    twin.Get<Animator>()->states[1].next[0].to = "Rest";
    twin.SetActive(true);
    EXPECT_EQ(stage.TakeErrors(),
              std::vector<std::string>{"Man: after Hide comes Rest, but there is no such animation state"});
}
