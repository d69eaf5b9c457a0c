/*
 * Drives a light manager through changes of the scene's state, by direct calls and through the
 * actions of a story machine. Checked are the states and variables of the light machines, the
 * blended colours, what the listeners call and which marks are set. All tests but one build the
 * same small scene afresh. Time runs in frames of a quarter of a second, so four frames make a
 * second.
 */
#include "presentation/lights/light_manager.h"

#include "progress/collection_data.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::Machine, GameFlow::LightManager, GameFlow::LightListener;

namespace {

/// A scene whose light has a first and a second step, a red mixer by night and a curve with more keys than the day's.
struct LitVillage {
    LitVillage()
        : content{{"machines/global.json", R"({"text": {"crtSceneStateEnum": "Nighttime"}})"},
                  {"machines/lamp.machine.json",
                   R"({"start": "Rest", "vars": {"float": {"Delay": -1, "duration": -1}, "text": {"markID": "", "curSceneState": ""}},
                       "states": {"Rest": {}, "Begin": {}, "Call": {}}})"},
                  {"machines/story.machine.json", R"({"states": {"Idle": {},
                       "Dusk": {"do": [{"GameActions.PM_SetSceneState": {"callState": "Nighttime", "delay": 1, "duration": 2, "markID": "night"}}], "then": "Over"},
                       "Clouds": {"do": [{"GameActions.PM_SetSceneState": {"callState": "Cloudy", "delay": 0.5, "markID": "clouds"}}], "then": "Over"},
                       "Lend": {"do": [{"GameActions.PM_SetGlobalLightVar": {"recordValue": true, "duration": 5, "markId": "storm"}}]},
                       "Give back": {"do": [{"GameActions.PM_SetGlobalLightVar": {"isReset": true}}]}, "Over": {}}})"}},
          stage(R"([
            {"name": "Sun", "parts": [{"engine.Machine": {"file": "lamp"}}]},
            {"name": "Stars", "parts": [{"engine.Machine": {"file": "lamp"}}]},
            {"name": "Daylight", "parts": [
              {"GameFlow.ColorCurvesParms": {"params": [
                {"state": "Daytime"},
                {"state": "Nighttime", "master": {"overrideState": true, "value": [[0, 0], [0.5, 0.3], [1, 0.8]]}},
                {"state": "Cloudy", "master": {"overrideState": true, "value": [[0, 0.4], [1, 0.4]]}}]}},
              {"GameFlow.ChannelMixerParms": {"params": [{"state": "Daytime"}, {"state": "Nighttime", "redOutRedIn": 60}]}},
              {"GameFlow.LightManager": {"fsmGlobalLight": "Sun", "firstStepArray": ["Sun"], "secondStepArray": ["Stars"],
                "enterSetting": [{"applyState": "Nighttime", "colorCurveArea": {"min": 0.25, "max": 0.75},
                                  "lightArea": {"min": 0.5, "max": 1}}]}}]},
            {"name": "Lantern", "parts": [{"GameFlow.LightListener": {
              "Infos": [{"state": ["Daytime", "Cloudy"], "onStateEnter": [{"on": "Flame", "call": "SetActive", "with": [false]}]},
                        {"state": ["Nighttime"], "onStateEnter": [{"on": "Flame", "call": "SetActive", "with": [true]}]}],
              "onOtherState": [{"on": "Lantern", "call": "SetActive", "with": [false]}]}}]},
            {"name": "Story", "parts": [{"engine.Machine": {"file": "story"}}]},
            {"name": "Flame", "active": false}])") {
        // One frame, so that the tests begin with parts that have started.
        stage.Step();
    }
    LightManager& light() { return stage.Get<LightManager>("Daylight"); }
    std::string_view State(const char* name) { return stage.Get<Machine>(name).ActiveState(); }
    // The name has to be one of the lamp's float variables, Delay or duration; what Find returns
    // is dereferenced as it is.
    float Variable(const char* name) { return *stage.Get<Machine>("Sun").Find<float>(name); }
    // Reads the top end of the blended master curve, where the states differ: 1 by day, as nothing
    // is overridden, 0.8 by night and 0.4 under clouds.
    float Bright() { return engine::BlendVolumes({}).colourCurves.master.value.Evaluate(1); }
    // 100 where a state does not set it, 60 by night.
    float Red() { return engine::BlendVolumes({}).channelMixer.rr; }
    bool Burns() { return stage["Flame"].Active(); }

    // Declared before the stage because members are initialised in this order, and the stage reads
    // its machines from the content.
    Content content;
    Stage stage;
};

}  // namespace

TEST(LightManager, NightFallsInTwoSteps) {
    LitVillage village;
    auto& told = *Machine::Global().Find<std::string>("crtSceneStateEnum");
    EXPECT_EQ(told, "Daytime");  // whatever the scene before has left
    village.light().SetFirstSceneState(SceneState::Nighttime, 4, 1, "night");
    EXPECT_EQ(village.State("Sun"), "Begin");
    EXPECT_EQ(village.State("Stars"), "Rest");
    // The light area of 0.5 to 1 is a share of the four seconds: the first step is told to wait
    // 0.5 * 4 = 2 and to run for the 2 that are left.
    EXPECT_EQ(village.Variable("Delay"), 2);
    EXPECT_EQ(village.Variable("duration"), 2);
    EXPECT_EQ(told, "Nighttime");
    EXPECT_TRUE(village.Burns());

    village.light().SetFirstSceneState(SceneState::Cloudy, 0, 0, "");  // one at a time
    EXPECT_EQ(village.light().sceneState(), SceneState::Nighttime);

    // The curve's area of 0.25 to 0.75 reaches from second 1 to second 3, so the brightness is 1,
    // then half way at 0.9, then 0.8 to the end. The mixer has no area and falls by 40 / 4 = 10 a
    // second. The stars are the second step, one second late.
    struct {
        float bright, red;
        const char* stars;
    } after[] = {{1, 90, "Begin"}, {0.9f, 80, "Begin"}, {0.8f, 70, "Begin"}, {0.8f, 60, "Begin"}};
    for (auto& second : after) {
        village.stage.Step(0.25f, 4);
        EXPECT_FLOAT_EQ(village.Bright(), second.bright);
        EXPECT_FLOAT_EQ(village.Red(), second.red);
        EXPECT_EQ(village.State("Stars"), second.stars);
    }
}

TEST(LightManager, ANightThatWasSeenIsThereAtOnce) {
    LitVillage village;
    // A mark of that name means the change has been seen. It then takes no time, whatever the 4
    // and the 1 say, and the checks below need no frame.
    CollectionData::instance().MarkItem("night", 1);
    village.light().SetFirstSceneState(SceneState::Nighttime, 4, 1, "night");
    EXPECT_EQ(village.Variable("Delay"), 0);
    EXPECT_EQ(village.Variable("duration"), 0);
    EXPECT_EQ(village.State("Stars"), "Begin");
    EXPECT_FLOAT_EQ(village.Bright(), 0.8f);
    EXPECT_EQ(village.Red(), 60);
    EXPECT_TRUE(village.Burns());

    // The way back to day reaches the listeners too, which put the flame out.
    LightManager::ForceReset();
    EXPECT_EQ(village.light().sceneState(), SceneState::Daytime);
    EXPECT_EQ(village.Bright(), 1);
    EXPECT_FALSE(village.Burns());
}

TEST(LightManager, TheFirstRequestOfASceneAlwaysCounts) {
    LitVillage village;
    village.light().SetFirstSceneState(SceneState::Daytime, 0, 0, "");  // the first request always counts
    EXPECT_EQ(village.State("Sun"), "Begin");
    // Sets the machine back by hand, so that another Begin would show. Daytime after Daytime is no
    // change and leaves it at rest.
    village.stage.Get<Machine>("Sun").SetState("Rest");
    village.light().SetFirstSceneState(SceneState::Daytime, 0, 0, "");
    EXPECT_EQ(village.State("Sun"), "Rest");
}

TEST(LightManager, AnotherChangeGoesOnFromWhatIsSeen) {
    LitVillage village;
    village.light().SetSceneState(SceneState::Cloudy, 4, 0, "");
    // Half of four seconds, so half way from 1 to 0.4.
    village.stage.Step(0.25f, 8);
    EXPECT_FLOAT_EQ(village.Bright(), 0.7f);
    village.light().SetSceneState(SceneState::Daytime, 4, 0, "");  // back to where the first one began
    // No jump: the new blend begins at the 0.7 in view, not at full clouds, and is half way from
    // there to 1 after two seconds, at 0.85.
    EXPECT_FLOAT_EQ(village.Bright(), 0.7f);
    village.stage.Step(0.25f, 8);
    EXPECT_FLOAT_EQ(village.Bright(), 0.85f);

    village.light().SetSceneState(SceneState::Nighttime, 0, 0, "");  // ends the blend that runs
    // Longer than the two seconds the ended blend had left, so it would show if it still ran.
    village.stage.Step(0.25f, 16);
    EXPECT_FLOAT_EQ(village.Bright(), 0.8f);
    EXPECT_FLOAT_EQ(village.Red(), 60);
}

TEST(LightManager, ListenersCatchUpWhenTheyAreSwitchedOn) {
    LitVillage village;
    auto& lantern = village.stage["Lantern"];
    // A listener that is off misses the change: the flame stays out until the lantern is switched
    // on and catches up with the present state.
    lantern.SetActive(false);
    village.light().SetSceneState(SceneState::Nighttime, 0, 0, "");
    EXPECT_FALSE(village.Burns());
    lantern.SetActive(true);
    EXPECT_TRUE(village.Burns());
    // No entry of the lantern names this state, so onOtherState runs and the lantern switches
    // itself off.
    village.light().SetSceneState(SceneState::LightFlash, 0, 0, "");
    EXPECT_FALSE(lantern.Active());

    engine::world.Destroy(village.stage["Daylight"]);
    village.stage.Step();
    lantern.SetActive(true);  // no light, and no complaint
}

TEST(LightManager, ItsMachineIsLentAndGivenBack) {
    LitVillage village;
    auto& light = village.light();
    light.SetGlobalLightParm(3, "storm");
    // Keeps 3 and "storm"; the values written after this must be gone once the machine is given
    // back.
    light.RecordValue();
    light.SetGlobalLightParm(1, "");
    light.SetGlobalLightState("Thunder");
    EXPECT_EQ(village.State("Sun"), "Call");
    EXPECT_EQ(*village.stage.Get<Machine>("Sun").Find<std::string>("curSceneState"), "Thunder");
    light.ResetGlobalLightParm();
    EXPECT_EQ(village.Variable("duration"), 3);
    EXPECT_EQ(*village.stage.Get<Machine>("Sun").Find<std::string>("markID"), "storm");
}

TEST(LightManager, MachinesLetNightFallForGood) {
    LitVillage village;
    auto& story = village.stage.Get<Machine>("Story");
    auto isMarked = [](const char* what) { return CollectionData::instance().GetMarkCount(what); };
    // The action waits one second, lets night fall and lasts two more. The mark comes with its
    // end, at frame 12, not with the state at frame 4, so a night that has merely begun is not
    // marked.
    story.SetState("Dusk");
    village.stage.Step(0.25f, 3);
    EXPECT_EQ(village.light().sceneState(), SceneState::Daytime);
    village.stage.Step();
    EXPECT_EQ(village.light().sceneState(), SceneState::Nighttime);
    village.stage.Step(0.25f, 7);
    EXPECT_EQ(isMarked("night"), 0);
    village.stage.Step();
    EXPECT_EQ(story.ActiveState(), "Over");
    story.SetState("Dusk");  // as after a new start
    // With the mark set, the action ends within SetState, without a frame, and does not count a
    // second time.
    EXPECT_EQ(story.ActiveState(), "Over");
    EXPECT_EQ(isMarked("night"), 1);

    story.SetState("Clouds");
    EXPECT_EQ(isMarked("clouds"), 0);
    // No duration is given, so the mark comes together with the state, after the half second of
    // delay.
    village.stage.Step(0.25f, 2);
    EXPECT_EQ(village.light().sceneState(), SceneState::Cloudy);
    EXPECT_EQ(isMarked("clouds"), 1);

    story.SetState("Lend");
    EXPECT_EQ(village.Variable("duration"), 5);
    story.SetState("Give back");
    // It is enough that the 5 is gone; what the machine held before the loan is not spelled out
    // here.
    EXPECT_NE(village.Variable("duration"), 5);
}

TEST(LightManager, ANightThatIsOrderedDuringAnotherChangeFallsAfterIt) {
    LitVillage village;
    auto& story = village.stage.Get<Machine>("Story");
    auto isMarked = [] { return CollectionData::instance().IsMarkedItem("night"); };
    village.light().SetFirstSceneState(SceneState::Cloudy, 5, 3, "");
    story.SetState("Dusk");
    // The order is due after one second, but the running change holds it back. It falls after
    // three seconds, the delay of the second step, not after the full five: still clouds at 2.75,
    // night at 3.25.
    village.stage.Step(0.25f, 11);
    EXPECT_EQ(village.light().sceneState(), SceneState::Cloudy);
    village.stage.Step(0.25f, 2);
    EXPECT_EQ(village.light().sceneState(), SceneState::Nighttime);
    // The two seconds of the night count from when it falls, not from when it was ordered:
    // unfinished at 4.75, over and marked at 5.25.
    village.stage.Step(0.25f, 6);
    EXPECT_TRUE(story.ActiveState() == "Dusk" && !isMarked());
    village.stage.Step(0.25f, 2);
    EXPECT_TRUE(story.ActiveState() == "Over" && isMarked());

    // Stands for clouds that were seen earlier. Their order ends at once and must not be kept for
    // later: after 5.25 seconds, past the end of the running change, it is still day.
    CollectionData::instance().MarkItem("clouds", 1);
    village.light().SetFirstSceneState(SceneState::Daytime, 5, 3, "");
    story.SetState("Clouds");  // old ones don't come back over it
    EXPECT_EQ(story.ActiveState(), "Over");
    village.stage.Step(0.25f, 21);
    EXPECT_EQ(village.light().sceneState(), SceneState::Daytime);
}

TEST(LightManager, NobodyWaitsForALightThatIsSwitchedOff) {
    LitVillage village;
    auto& story = village.stage.Get<Machine>("Story");
    auto& light = village.light();
    light.SetSceneState(SceneState::Cloudy, 5, 3, "");
    light.object().SetActive(false);
    for (auto* order : {"Dusk", "Clouds"}) {
        story.SetState(order);
        // 13 frames are 3.25 seconds, just enough for the 1 + 2 of Dusk. Waiting three seconds for
        // the change of the switched-off light as well would not fit in.
        village.stage.Step(0.25f, 13);
        EXPECT_EQ(story.ActiveState(), "Over") << order;
    }
}

TEST(LightManager, ACurveWithoutAValueStaysNeutral) {
    Stage stage(R"([{"name": "Daylight", "parts": [{"GameFlow.ColorCurvesParms": {"params": [
        {"state": "Daytime"}, {"state": "Nighttime", "master": {"overrideState": true}, "hueVsSat": {"overrideState": true}}]}}]}])");
    stage.Step();
    auto& curves = stage.Get<GameFlow::ColorCurvesParms>("Daylight");
    // Night overrides both curves without giving a value. The master must then stay the straight
    // line, where 0.75 gives 0.75, and hueVsSat the flat 0.5, half way as well as at the end.
    curves.LerpStart(SceneState::Daytime, SceneState::Nighttime, 1, {0, 1});
    for (float time : {0.5f, 1.0f}) {
        curves.LerpWithArea(time);
        auto seen = engine::BlendVolumes({}).colourCurves;
        EXPECT_FLOAT_EQ(seen.master.value.Evaluate(0.75f), 0.75f);
        EXPECT_FLOAT_EQ(seen.hueVsSat.value.Evaluate(0.75f), 0.5f);
    }
}

TEST(LightManager, ScenesCanLeadABlendThemselves) {
    LitVillage village;
    auto& curves = village.stage.Get<GameFlow::ColorCurvesParms>("Daylight");
    auto& mixer = village.stage.Get<GameFlow::ChannelMixerParms>("Daylight");
    // LerpWithArea takes the seconds since the start, not a step to add. With 4 seconds and an
    // area from 0.5, nothing moves until second 2. At 3 the blend stands at (3 / 4 - 0.5) / 0.5 =
    // 0.5, so 0.4 to 0.8 gives 0.6 and 100 to 60 gives 80.
    curves.LerpStart(SceneState::Cloudy, SceneState::Nighttime, 4, {0.5f, 1});
    mixer.LerpStart(SceneState::Daytime, SceneState::Nighttime, 4, {0.5f, 1});
    struct {
        float at, bright, red;
    } steps[] = {{1, 0.4f, 100}, {3, 0.6f, 80}, {4, 0.8f, 60}};
    for (auto& step : steps) {
        curves.LerpWithArea(step.at);
        mixer.LerpWithArea(step.at);
        EXPECT_FLOAT_EQ(village.Bright(), step.bright);
        EXPECT_EQ(village.Red(), step.red);
    }
}
