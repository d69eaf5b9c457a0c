/*
 * Checks actions that change how things look or where they are: opacity, glow, light, particles,
 * volume, text colour and position. LanternInLight puts the parts that can change on one object,
 * next to a machine whose state Act holds the action under test. Its constructor doesn't enter
 * Act; the test does, then compares Value as text on entry, after each quarter of a second, and
 * again once the state is left. That last reading tells actions that put the old value back from
 * those whose change stays.
 */
#include <fmt/format.h>

#include "engine/machine/machine.h"
#include "engine/render/light.h"
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "presentation/volume_wrappers.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// A lantern with all that can change about it, whose machine does one thing at a time.
struct LanternInLight {
    // Comes before the stage, since the stage needs the material and the machine from here while
    // it is built.
    Content content;
    Stage stage{R"([{"name": "Lantern", "at": [3, 2], "parts": [
        {"engine.SpriteRenderer": {"colour": [0.2, 0.4, 0.6, 1], "material": "lantern"}},
        {"engine.Light": {"intensity": 0.5}}, {"engine.Particles": {"playsAtOnce": false}}, "engine.CanvasGroup",
        "Sprite2dAnimationAdapterGroup", {"DynamicVignette": {"weight": 0.5}}, {"engine.Machine": {"file": "lantern"}}]}])"};
    // The step brings the machine into Idle, so the lantern is still untouched when a test sets
    // Act.
    Machine& machine{stage.Step().Get<Machine>("Lantern")};
    explicit LanternInLight(const std::string& action)
        : content{{"machines/lantern.machine.json",
                   R"({"vars": {"float": {"x": 12}, "colour": {"c": "#000000"}, "array": {"all": ["Lantern"]}},
                      "states": {"Idle": {}, "Over": {}, "Act": {"do": [)" +
                       action + R"(], "on": {"DONE": "Over"}}}})"},
                  {"lantern.material.json",
                   R"({"colours": {"_EmissionColor": [0.5, 0.25, 0, 1]}, "floats": {"_Fade": 0.75}})"}} {}
    // A word that isn't known falls through to the position, so a slip in a row's "what" shows up
    // as two coordinates.
    std::string Value(const std::string& what) {
        auto& picture = stage.Get<SpriteRenderer>("Lantern");
        auto glow = picture.material.Get().GetColour("_EmissionColor");
        auto place = stage["Lantern"].Position();
        if (what == "picture") return fmt::format("{:.3g}", picture.colour.a);
        if (what == "colour")
            return fmt::format("{:.2g} {:.2g} {:.2g} {:.2g}", picture.colour.r, picture.colour.g, picture.colour.b,
                               picture.colour.a);
        if (what == "light") return fmt::format("{:.3g}", stage.Get<Light>("Lantern").intensity);
        // The red of the glow together with x, because an action may also write to the variable
        // that it reads its intensity from.
        if (what == "glow") return fmt::format("{:.4g} {:.4g}", glow.r, *machine.Find<float>("x"));
        if (what == "rest") return fmt::format("{:.3g}", picture.material.Get().GetFloat("_Fade"));
        if (what == "radius") return fmt::format("{:.3g}", stage.Get<Particles>("Lantern").shape.radius);
        if (what == "most") return fmt::format("{}", stage.Get<Particles>("Lantern").maximum);
        if (what == "volume") {
            auto& rim = stage.Get<DynamicVignette>("Lantern");
            return fmt::format("{:.3g} {}", rim.weight, rim.isGlobal);
        }
        if (what == "canvas") return fmt::format("{:.3g}", stage.Get<CanvasGroup>("Lantern").alpha);
        return fmt::format("{:.4g} {:.4g}", place.x, place.y);
    }
};

TEST(Looks, ChangeAsActionsSay) {
    // The glow is the material's colour times two to the power of the intensity. An x of 12 is
    // brought down to 10 and stored back as such, and 0.5 * 2^10 = 512 is the red expected. The
    // tween up to 1 ends at 0.5 * 2 = 1 and leaves x at 12.
    struct {
        // A fade reaches its goal in one frame and sends its event in the next, hence "0, 0!".
        // Shaking sends it in the frame that brings the lantern back to its place.
        std::string action, what, values;  // at entry, then after each quarter of a second; ! once the event has come
        // Left empty, the value after Act is not checked.
        std::string afterwards = "";       // once the state is left
    } cases[] = {
        {R"({"SpriteFadeFX": {"fadeType": "FadeOut", "time": 1, "finishEvent": "DONE"}})", "picture",
         "1, 0.75, 0.5, 0.25, 0, 0!"},
        {R"({"UICanvasGroupFadeFX": {"fadeType": "Custom", "fromValue": null, "toValue": 0.5, "time": 0.5, "finishEvent": "DONE"}})",
         "canvas", "1, 0.75, 0.5, 0.5!"},
        {R"({"TwoDLightIntensityFadeFX": {"fadeType": "Custom", "fromValue": 2, "toValue": 4, "reverse": true, "time": 0.5, "finishEvent": "DONE"}})",
         "light", "0.5, 3, 2, 2!"},
        {R"({"SpriteSetColor": {"alpha": 0.5, "resetOnExit": true}})", "colour", "0.2 0.4 0.6 0.5", "0.2 0.4 0.6 1"},
        {R"({"TwoDLightSetIntensity": {"intensity": 3}})", "light", "3", "3"},
        {R"({"BloomSetlIntensity": {"intensity": "$x", "resetOnExit": true}})", "glow", "512 10", "0.5 10"},
        {R"({"BloomSetlIntensityTween": {"fromValue": 0, "toValue": 1, "time": 0.25}})", "glow", "0.5 12, 1 12"},
        {R"({"DissolveSetFade": {"fade": -0.5}})", "rest", "0"},
        {R"({"DissolveSetFadeTween": {"time": 0.5}})", "rest", "0.75, 0.5, 0"},
        {R"({"EaseParticleCircleRadius": {"fromValue": 2, "toValue": 4, "time": 0.5}})", "radius", "1, 3, 4"},
        {R"({"ParticleSetMaxParticles": {"value": 7, "resetOnExit": true}})", "most", "7", "1000"},
        {R"({"QvTool.Actions.SetVolumeBaseParams": {"isGlobal": false, "weight": null}})", "volume", "0.5 false"},
        {R"({"GameActions.PM_SetArraySpriteAlpha": {"array": "$all", "toValue": 0.25}})", "picture", "0.25"},
        {R"({"GameActions.ImagesFadeTo": {"array": "$all", "finishEvent": "DONE"}})", "picture", "1"},
        {R"({"QvTool.Actions.ShakePosition": {"shakeValue": [1, 0, 0], "timeForOnce": 0.5, "shakeCount": 2, "finishEvent": "DONE"}})",
         "place", "3 2, 2 2, 3 2, 4 2, 3 2!"},
        {R"({"QvTool.Actions.ShakePosition": {"shakeValue": [1, 0, 0], "timeForOnce": 0.5, "shakeCount": 0, "finishEvent": "DONE"}})",
         "place", "3 2, 2 2!"},
        {R"({"SetPosition2d_Pro": {"vector": [3, 4], "space": "World"}})", "place", "3 4"},
        {R"({"SetPosition_Pro": {"y": 7}})", "place", "3 7"}};
    // A field given as null leaves things as they are: the canvas fades from its present 1, and
    // the volume keeps its weight of 0.5. DissolveSetFadeTween without values runs from 1 to 0,
    // since it is at 0.5 halfway, whereas from the material's 0.75 it would be at 0.375.
    for (auto& [action, what, values, afterwards] : cases) {
        SCOPED_TRACE(action);
        LanternInLight lantern(action);
        lantern.machine.SetState("Act");
        std::string seen = lantern.Value(what);
        // The row itself says how long to run: each comma stands for one more quarter of a second,
        // so a row with a single value takes no step.
        for (auto steps = std::ranges::count(values, ','); steps > 0; steps--) {
            lantern.stage.Step(0.25f);
            // Only DONE leads to Over, so the mark shows that the event has come and not merely
            // that the value has arrived.
            seen += ", " + lantern.Value(what) + (lantern.machine.ActiveState() == "Over" ? "!" : "");
        }
        EXPECT_EQ(seen, values);
        if (afterwards.empty()) continue;
        // Going to Idle is what makes resetOnExit act. Without that flag the new value stays, as
        // the light does at 3.
        lantern.machine.SetState("Idle");
        EXPECT_EQ(lantern.Value(what), afterwards);
    }
}

TEST(Looks, GlowFromTheMaterialEachTime) {
    LanternInLight lantern(R"({"BloomSetlIntensity": {"intensity": 1}})");
    // Each entry has to reckon from the colour in the material, 0.5 * 2 = 1. If it took the glow
    // left by the evening before, the red would double each time, to 2 and then 4.
    for (int evening = 0; evening < 3; evening++) {
        lantern.machine.SetState("Act");
        EXPECT_EQ(lantern.Value("glow"), "1 12");
        lantern.machine.SetState("Idle");
    }
}

TEST(Looks, ChangeOnlyWhatTheListHoldsByNow) {
    LanternInLight lantern(R"({"GameActions.PM_SetArraySpriteAlpha": {"array": "$all", "toValue": 0.25}})");
    lantern.machine.SetState("Act");
    // Put back by hand, so that a second change to 0.25 would be noticed.
    lantern.stage.Get<SpriteRenderer>("Lantern").colour.a = 1;
    // The list is emptied after it has been used once. The action has to read it again on entry;
    // had it kept the objects of the first time, the picture would turn to 0.25 again.
    lantern.machine.Find<Array>("all")->clear();
    lantern.machine.SetState("Act");
    EXPECT_EQ(lantern.Value("picture"), "1");
}

TEST(Looks, GiveBackTheColourOfATextNotItsWords) {
    Content content{{"machines/sign.machine.json", R"({"states": {"Idle": {},
        "Act": {"do": [{"UITextSetColor": {"color": "#ff0000", "resetOnExit": true}}]}}})"}};
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Sign", "parts": [
        {"engine.Text": {"text": "Spring", "colour": "#00ff00"}}, {"engine.Machine": {"file": "sign"}}]}]}])");
    auto& machine = stage.Step().Get<Machine>("Sign");
    auto& text = stage.Get<Text>("Sign");
    machine.SetState("Act");
    EXPECT_EQ(text.colour, Colour(1, 0, 0));
    // The words change while the colour is lent. Leaving the state may restore only the colour,
    // since putting back the whole text as it was on entry would bring the old words again.
    text.text = "立春";  // the language changes meanwhile
    machine.SetState("Idle");
    EXPECT_EQ(text.colour, Colour(0, 1, 0));
    EXPECT_EQ(text.text, "立春");
}
