/*
 * Feeds made-up keys, sticks and fingers to the game's two action assets and checks what the
 * actions report. Input is put into the stage's devices, a step carries it to the enabled maps,
 * and the actions answer with their phases and a value. Watch and Frame write the phases into one
 * log with a bar after each frame, so a string such as "sp|c|" shows both what happened and when.
 * The assets are shared, so listeners and enabled maps outlast a single case unless it takes them
 * back.
 */
#include "engine/input/actions.h"

#include "input/controls.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::ActionPhase, engine::GamepadFamily, engine::Vec2;

struct Actions : testing::Test {
    // Members are made in the order they are declared, so the stage is there before the assets are
    // loaded.
    Stage stage;
    GameInput::DefaultInputActions& ui = *engine::Load<GameInput::DefaultInputActions>("input/DefaultInputActions");
    GameInput::GamePlayMap& play = *engine::Load<GameInput::GamePlayMap>("input/GamePlayMap");
    std::string log;

    /// Writes s, p or c for each phase, and | after each frame.
    void Watch(engine::InputAction& action) {
        for (auto [event, letter] :
             {std::pair(&action.started, 's'), {&action.performed, 'p'}, {&action.canceled, 'c'}})
            event->Add({}, [this, letter](auto&) { log += letter; });
    }
    void Frame(float seconds = 0.125f) {
        stage.Step(seconds);
        log += '|';
    }
    // A path may match several controls, and the value is reported to each of them.
    void Put(std::string_view path, float value) {
        for (auto& found : engine::FindControls(path)) Report(*found.control, value);
    }
};

TEST_F(Actions, AreAllThere) {
    // Sums up maps, actions and controls. An input counts 1 and 1 more for each '=', so
    // "left=<Keyboard>/a right=<Keyboard>/d" counts 3: the combination and its two directions.
    auto count = [](engine::ActionAsset& asset) {
        std::array<int, 3> sum{int(asset.maps.size())};
        for (auto& map : asset.maps) {
            sum[1] += map.actions.size();
            for (auto& binding : map.bindings)
                for (auto& input : binding.inputs) sum[2] += 1 + std::ranges::count(input, '=');
        }
        return sum;
    };
    EXPECT_EQ(count(ui), (std::array{2, 25, 103}));
    EXPECT_EQ(count(play), (std::array{7, 74, 224}));  // and none of their controls is an error line
}

TEST_F(Actions, HaveThePhasesOfTheirKind) {
    // A report is one frame, and an empty path is a frame in which nothing changes. TapClick held
    // over two such frames is cancelled before the key is let go. PreLevel starts at 0.5 but holds
    // on at 0.4 and ends at 0.3, so a trembling trigger doesn't flicker. In SwitchTab, q and e
    // cancel each other while both are down.
    struct {
        engine::InputAction& action;
        std::vector<std::pair<const char*, float>> reports;  // one a frame
        const char* phases;
    } cases[] = {
        {ui.UI()["Back"], {{"<Keyboard>/escape", 1}, {"<Gamepad>/start", 1}, {"<Keyboard>/escape", 0}}, "sp|||"},
        {ui.UI()["Click"], {{"<Mouse>/leftButton", 1}, {"<Mouse>/leftButton", 0}}, "p|p|"},
        {ui.Cursor()["Press"], {{"<Keyboard>/space", 1}, {"<Keyboard>/space", 0}}, "sp|p|"},
        {ui.Cursor()["SouthBtnPress"], {{"<Gamepad>/buttonSouth", 1}, {"<Gamepad>/buttonSouth", 0}}, "sp|c|"},
        {play.Puzzle()["TapClick"], {{"<Keyboard>/enter", 1}, {"<Keyboard>/enter", 0}}, "s|p|"},
        {play.Puzzle()["TapClick"], {{"<Keyboard>/enter", 1}, {"", 0}, {"", 0}, {"<Keyboard>/enter", 0}}, "s||c||"},
        {play.Puzzle()["SwitchTab"],
         {{"<Keyboard>/q", 1}, {"<Keyboard>/e", 1}, {"<Keyboard>/q", 0}, {"<Keyboard>/e", 0}},
         "sp|c|sp|c|"},
        {play.Puzzle()["PreLevel"],
         {{"<Gamepad>/leftTrigger", 0.4f},
          {"<Gamepad>/leftTrigger", 0.5f},
          {"<Gamepad>/leftTrigger", 0.4f},
          {"<Gamepad>/leftTrigger", 0.3f}},
         "|sp||c|"},
    };
    for (auto& [action, reports, phases] : cases) {
        // Forgets what the case before has left held, before the maps are enabled and look at the
        // devices.
        engine::devices = {};
        ui.Enable();
        play.Enable();
        log.clear();
        Watch(action);
        for (auto& [path, value] : reports) {
            if (*path) Put(path, value);
            Frame();
        }
        EXPECT_EQ(log, phases) << action.name;
        ui.Disable();
        play.Disable();
        // TapClick occurs in two cases; with the old listeners still there it would write its
        // letters twice.
        action.started.Clear();
        action.performed.Clear();
        action.canceled.Clear();
    }
}

TEST_F(Actions, ReadTheirControls) {
    ui.Enable();
    play.Enable();
    // Two keys at right angles give a direction of length 1, so both parts are the root of one
    // half.
    float half = std::sqrt(0.5f);
    struct {
        engine::InputAction& action;
        std::vector<const char*> held;
        Vec2 value;
    } cases[] = {
        {ui.UI()["UpDown"], {"w"}, {-1, 0}},
        {ui.UI()["UpDown"], {"w", "s"}, {}},
        {ui.UI()["TabSwitch"], {"q"}, {-1, 0}},
        {play.Puzzle()["SwitchTab"], {"q"}, {1, 0}},
        {ui.UI()["NavigateAll"], {"w", "d"}, {half, half}},
        {ui.UI()["NavigateAll"], {"rightArrow", "w"}, {1, 0}},  // of two equals the first one leads
        {play.Cursor()["Move"], {"w"}, {}},
    };
    for (auto& [action, held, value] : cases) {
        for (auto* key : held) stage.Keyboard().Press(key);
        stage.Step();
        EXPECT_TRUE(Near(action.Value(), value)) << action.name;
        for (auto* key : held) stage.Keyboard().Release(key);
        stage.Step();
    }

    // Move has a dead zone: lengths from 0.125 to 0.925 are stretched to 0 to 1. The stick at
    // (0.3, -0.6) has the length 0.671, which becomes (0.671 - 0.125) / 0.8 = 0.682 in the same
    // direction. Navigate snaps to the stronger axis, and the analogue actions pass on the raw
    // value.
    struct {
        Vec2 stick, move, navigate, analogue;
    } sticks[] = {
        {{0, 0.1f}, {}, {}, {}},
        {{0, 0.925f}, {0, 1}, {0, 1}, {0, 0.925f}},
        {{0.3f, -0.6f}, Normalised(Vec2{0.3f, -0.6f}) * (std::sqrt(0.45f) - 0.125f) / 0.8f, {0, -1}, {0.3f, -0.6f}}};
    for (auto& [stick, move, navigate, analogue] : sticks) {
        stage.Pad().LeftStick(stick);
        stage.Step();
        // The stretched length is computed in floats, so it is compared with some room; the others
        // must match exactly.
        EXPECT_LT(Distance(play.Cursor()["Move"].Value(), move), 1e-5f);
        EXPECT_EQ(play.Puzzle()["Navigate"].Value(), navigate);
        EXPECT_EQ(play.Puzzle()["Navigate_Analog"].Value(), analogue);
        EXPECT_EQ(play.Puzzle()["RotateStick"].Value(), analogue);  // also when it is no tap any more
    }
}

TEST_F(Actions, OfATapAreQuickAndStayInPlace) {
    play.Enable();
    Watch(play.ItemCtrl()["TouchPointerUp"]);
    // One tap of the three counts. The second takes too long with 0.25 s, and the third ends 6
    // away from where it began, while 5 is still allowed.
    for (auto& [seconds, lifted] : {std::pair(0.15f, Vec2{105, 100}), {0.25f, {100, 100}}, {0.15f, {106, 100}}}) {
        stage.Touch().Press({100, 100});
        Frame();
        stage.Touch().Release(lifted);
        Frame(seconds);
    }
    EXPECT_EQ(log, "|sp|||||");
    log.clear();
    // Press and release both come before the frame, so no time lies between them, however long the
    // frames are that play them out.
    stage.Touch().Press({100, 100});
    stage.Touch().Release({100, 100});
    for (int i = 0; i < 2; i++) Frame(0.25f);
    EXPECT_EQ(log, "|sp|") << "the frame was slow, not the finger";
    log.clear();
    Watch(play.Puzzle()["TapClick"]);
    // Both strokes are entered at once and are spread over four frames, press and release in turn.
    for (int i = 0; i < 2; i++) stage.Keyboard().Press("enter"), stage.Keyboard().Release("enter");
    for (int i = 0; i < 4; i++) Frame(0.25f);
    EXPECT_EQ(log, "s|p|s|p|") << "nor the hand that hammers on a key";
    log.clear();
    stage.Keyboard().Press("enter");
    for (int i = 0; i < 2; i++) Frame(0.25f);
    EXPECT_EQ(log, "s|c|") << "but one that rests there doesn't tap";
}

TEST_F(Actions, NeedANewPressAfterTheirMapIsEnabled) {
    play.Puzzle().Enable();
    Watch(play.GamePlayButton()["PauseGame"]);
    Watch(play.Camera()["Move"]);
    // The maps change hands while escape is still down. PauseGame must not take that same press
    // for its own, or the game would pause as the panel closes.
    play.Puzzle()["Esc"].performed.Add({}, [&](auto&) {  // closes the panel
        play.Puzzle().Disable();
        play.GamePlayButton().Enable();
        play.Camera().Enable();
    });
    stage.Keyboard().Press("w");
    stage.Keyboard().Press("escape");
    Frame();
    EXPECT_EQ(log, "sp|");  // a value takes up what is held
    // Once the key has been let go, the next press counts for PauseGame.
    stage.Keyboard().Release("escape");
    Frame();
    stage.Keyboard().Press("escape");
    Frame();
    EXPECT_EQ(log, "sp||sp|");
    play.Disable();
    // Disabling cancels both held actions at once and not at the next frame, so no bar stands
    // between the letters.
    EXPECT_EQ(log, "sp||sp|cc");
    EXPECT_EQ(play.Camera()["Move"].Value(), Vec2{});
}

TEST_F(Actions, FollowTheFamilyOfTheGamepad) {
    ui.Enable();
    play.Enable();
    // On a Switch pad the buttons for OK and cancel change places. SouthBtnPress goes by where the
    // button sits and doesn't follow.
    for (auto [family, ok, cancel] : {std::tuple(GamepadFamily::XBox, "buttonSouth", "buttonEast"),
                                      {GamepadFamily::PlayStation, "buttonSouth", "buttonEast"},
                                      {GamepadFamily::Switch, "buttonEast", "buttonSouth"}}) {
        auto pad = stage.Pad(family);
        pad.Press(ok);
        stage.Step();
        EXPECT_TRUE(ui.UI()["OK"].Held() && !ui.UI()["Cancel"].Held());
        EXPECT_TRUE(ui.UI()["Submit"].Held() && ui.Cursor()["Press"].Held() && play.Puzzle()["TapClick"].Held());
        EXPECT_EQ(ui.Cursor()["SouthBtnPress"].Held(), family != GamepadFamily::Switch);  // means its place
        pad.Release(ok);
        pad.Press(cancel);
        stage.Step();
        EXPECT_TRUE(!ui.UI()["OK"].Held() && ui.UI()["Cancel"].Held() && ui.UI()["Skip"].Held());
        EXPECT_TRUE(!ui.UI()["Submit"].Held() && play.ItemCtrl()["CannelItem"].Held() &&
                    play.Cursor()["Cannel"].Held());
        // The cancel button is still held here; pulling out the pad has to let go of it.
        pad.Unplug();
        stage.Step();
        EXPECT_FALSE(ui.UI()["Cancel"].Held());
    }
}

TEST_F(Actions, CanBeLeftToOneKindOfDevice) {
    ui.Enable();
    // Pad and key pull in opposite directions, 1 and -1, so the axis tells which device is heard.
    // Touch has neither and gives 0, and with no scheme named the key's -1 comes out.
    for (auto [scheme, tab] : {std::pair("Gamepad", 1), {"Keyboard&Mouse", -1}, {"Touch", 0}, {"", -1}}) {
        ui.UseScheme(scheme);
        stage.Pad().Press("rightShoulder");
        stage.Keyboard().Press("q");
        stage.Step();
        EXPECT_EQ(ui.FindAction("UI/TabSwitch")->Axis(), tab) << scheme;
    }
}

TEST(ActionData, MayHoldSpellingMistakes) {
    Content content{{"Walk.asset.json", R"({"engine.ActionAsset": {"maps": [{"name": "Feet",
        "actions": [{"name": "Walk"}],
        "bindings": [["Walk", ["lefft=<Keyboard>/a right=<Keyboard>/d", "<Keyboard>/spacebar"]]]}]}})"}};
    Stage stage;
    auto& feet = (*engine::Load<engine::ActionAsset>("Walk"))["Feet"];
    // The mistakes are told of on loading, before the map is enabled. What is spelt well still
    // works: the binding keeps its right direction, and d gives 1.
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"a binding of Walk has no direction lefft=<Keyboard>/a",
                                                            "no device has a control <Keyboard>/spacebar"}));
    feet.Enable();
    stage.Keyboard().Press("d");
    stage.Step();
    EXPECT_EQ(feet["Walk"].Axis(), 1);
}
