/*
 * Checks the helpers around animators: a player for one named state, a controller for the
 * animators under given parents, a part that gives them random speeds, and the parts that turn the
 * calls of a clip into events. The first test calls the helpers itself and reads the animators
 * afterwards. In the second a clip does the calling, and the listeners write into one string, so
 * that the order counts as well as the values.
 */
#include <fmt/format.h>

#include <set>

#include "presentation/animators.h"

#include "presentation/animation_events.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::Animator;

// An animator starts with the first of its states, so seeing wave means that somebody has played
// it.
static const std::string states = R"({"engine.Animator": {"states": ["rest", "wave"]}})";

TEST(AnimatorHelpers, PlayWhatTheyAreTold) {
    Content content{{"clips/rest.clip.json", R"({"length": 1})"}, {"clips/wave.clip.json", R"({"length": 1})"}};
    Stage stage(R"([{"name": "Man", "parts": [)" + states + R"(, {"QvTool.QvAnimatorPlayer": {"stateName": "wave"}}]},
        {"name": "Crowd", "parts": [{"AnimatorsController": {"animatorParents": ["Crowd"]}}, {"QvTool.AnimatorsRandomSpeed": {"rangeSpeed": {"min": 2, "max": 3}}}],
         "children": [{"name": "Child", "places": [[0, 0], [1, 0], [2, 0]], "parts": [)" +
                states + "]}]}]");
    auto& man = stage.Get<QvTool::QvAnimatorPlayer>("Man");
    stage.Step(0.25f, 2);
    man.PlayDefault();
    stage.Step(0.25f, 2);
    // Wave has run for two quarters of a second by now; asking for it again rewinds it instead of
    // letting it go on.
    man.PlayDefault();  // from its start
    EXPECT_EQ(man.animator->NormalisedTime(), 0);
    EXPECT_EQ(man.animator->StateName(), "wave");
    man.Play("fly");
    EXPECT_EQ(stage.TakeLog().back(), "Don't find state name to : fly");

    auto& crowd = stage.Get<AnimatorsController>("Crowd");
    // The three places make three children with an animator each. Init comes before AllPlay and
    // before the list is read.
    crowd.Init();
    crowd.AllPlay("wave");
    std::set<float> speeds;
    for (auto& one : crowd.animators) {
        EXPECT_EQ(one->StateName(), "wave");
        EXPECT_TRUE(one->speed >= 2 && one->speed <= 3);
        speeds.insert(one->speed);
    }
    // Three different values show that each child got a speed of its own, and also that the loop
    // above wasn't empty.
    EXPECT_EQ(speeds.size(), 3u);
}

TEST(AnimatorHelpers, HandOnWhatTheirClipsCall) {
    // All the calls lie at 0.1 s, so a single step of a quarter of a second makes them, in the
    // order of this list.
    Content content{{"clips/show.clip.json", R"({"length": 1, "events": [
        {"time": 0.1, "call": "OnAnimationEvent"}, {"time": 0.1, "call": "OnAnimationFloat", "with": [0.5]},
        {"time": 0.1, "call": "OnAnimationInt", "with": [7]}, {"time": 0.1, "call": "OnAnimationBool", "with": ["Lamp"]},
        {"time": 0.1, "call": "OnAnimationString", "with": ["hello"]}, {"time": 0.1, "call": "OnAnimationToggle", "with": [true]},
        {"time": 0.1, "call": "OnAnimationToggle", "with": [false]}]})"}};
    Stage stage(R"([{"name": "Man", "parts": [{"engine.Animator": {"states": ["show"]}},
        "QvTool.QvAnimationEvent", "QvTool.QvAnimationEvent_Float", "QvTool.QvAnimationEvent_Int", "QvTool.QvAnimationEvent_Object",
        "QvTool.QvAnimationEvent_String", "QvTool.QvAnimationEvent_Toggle"]}, {"name": "Lamp"}])");
    std::string heard;
    stage.Get<QvTool::QvAnimationEvent>("Man").onAnimEvent.Add({}, [&] { heard += "event "; });
    stage.Get<QvTool::QvAnimationEvent_Float>("Man").onAnimEvent.Add({},
                                                                     [&](float f) { heard += fmt::format("{} ", f); });
    stage.Get<QvTool::QvAnimationEvent_Int>("Man").onAnimEvent.Add({}, [&](int i) { heard += fmt::format("{} ", i); });
    // OnAnimationBool is the call that reaches this part, whatever its name says, and the text
    // "Lamp" arrives as the object of that name.
    stage.Get<QvTool::QvAnimationEvent_Object>("Man").onAnimEvent.Add({},
                                                                      [&](Ref<Object> o) { heard += o->name + " "; });
    stage.Get<QvTool::QvAnimationEvent_String>("Man").onAnimEvent.Add({}, [&](std::string s) { heard += s + " "; });
    stage.Get<QvTool::QvAnimationEvent_Toggle>("Man").eventOn.Add({}, [&] { heard += "on "; });
    stage.Get<QvTool::QvAnimationEvent_Toggle>("Man").eventOff.Add({}, [&] { heard += "off"; });
    stage.Step();
    EXPECT_EQ(heard, "event 0.5 7 Lamp hello on off");
}
