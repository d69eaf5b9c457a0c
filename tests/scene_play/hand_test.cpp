/*
 * Plays the same deeds with mouse, finger, gamepad and keys, and checks what the hand holds
 * afterwards and who answers a press. A Player turns a deed into input for its device, in a room
 * built from JSON, and lets time pass after the input. One table crosses things with gestures and
 * compares what is still held; another hooks Answers to the scene before the deed and compares the
 * words collected. The last test watches the camera instead. Each case gets a Player of its own,
 * so rooms are not shared between cases.
 */
#include "input/hand.h"

#include <cstring>

#include "engine/ui/hit_test.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "presentation/tap_effects.h"
#include "puzzles/pipe.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/drop_slots.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "scene_play/scene_camera.h"
#include "tests/puzzles/room.h"
#include "ui/popup_windows.h"

using engine::Platform, engine::Vec2;
using GameInput::CursorCtrl, GameInput::GamePlayInput, GameInput::Hand;

/// Grass that reaches far beyond the window, a field that wants a rake, two clouds, the bar, and a button for help.
static const std::string meadow = R"([
    {"name": "Camera", "from": "season/camera", "parts": [{"engine.Camera": {"size": 10}}, {"RTS_Camera": {"limitUpperLeft": [-99, 99], "limitLowerRight": [99, -99]}}]},
    {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", {"GameInput.GamePlaySwitch": {"inputType": "GamePlay"}}]},
    {"name": "Grass", "parts": [{"engine.BoxCollider": {"size": [90, 60]}}, "RTS_InputCtrl"]},
    {"name": "Field", "at": [-6, 2], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Rake"}}}]},
    {"name": "Rain", "at": [-6, 6], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, {"DropTrigger": {"group": 7}}]},
    {"name": "Cloud", "at": [12, 2], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, {"DragTrigger": {"mGroup": 7, "keepCenterOnPickUp": true}}]},
    {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/item-bar"},
        {"name": "Buttons", "parts": ["engine.UIRect", "UIGameElement", {"UIMainPanel": {"topElement": "Buttons", "prbOptions": "menu/options.template"}}]},
        {"name": "Help", "parts": [{"engine.UIRect": {"position": [800, 400]}}, "engine.Image", {"engine.Button": {"onClick": [{"on": "Buttons", "call": "OnClickPauseGuide"}]}}]},
        {"from": "templates/popup-windows"}]}])";

// Both names are looked up as places on the screen, and name is also compared with the name of the
// held object, so it must match the scene exactly.
struct Thing {
    const char *name, *goal;
    // The meadow unless a puzzle's scene is given; such a scene comes with a card, which decides
    // how the Player enters.
    std::string scene = meadow;
    const char* card = nullptr;  // opens the puzzle in which it lies
};

/// Somebody who does the same with each device, at a person's pace.
struct Player {
    // The order counts: a check below takes Gamepad and whatever follows it as the devices that
    // step from control to control.
    enum Device { Mouse, Finger, Gamepad, Keys };
    const Device device;
    // A reference, so the Thing must outlive the Player.
    const Thing& thing;
    PuzzleRoom stage;
    // Where the last press or move ended. A move starts from it, and a finger is lifted there.
    Vec2 at;
    // Two screen positions on open ground, 150 apart sideways, far enough for a pull of the view.
    static constexpr Vec2 grass{1250, 830}, further{1400, 830};

    // A finger plays on a phone. The other devices get a desktop with the mouse already resting on
    // the grass, and a cursor manager, before the scene is entered.
    Player(Device d, const Thing& what)
        : device(d), thing(what), stage(what.scene, d == Finger ? Platform::Phone : Platform::Desktop) {
        if (device != Finger) stage.Mouse().Move(grass);
        GamePlayInput::Load();
        GameInput::GameInputManager::instance();
        if (device != Finger) QvTool::CursorManager::instance();
        thing.card ? OpenPuzzle() : EnterMeadow();
    }
    void EnterMeadow() {
        stage.Get<RTS_Camera>("Camera").SetCamInput(true);
        UIGameElement::Show();
        Wait(0.1f);
        for (auto item : {"Rake", "YaToken"}) GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo(item), false);
        // Group 7 is the one that Cloud and Rain share in the meadow; without it begun the cloud
        // would have no drag to take part in.
        DragTrigger::Begin(7);
        Wait(1);
        // The constructor has moved the mouse. The pad reports itself here, before the deed,
        // because a change of device in the middle of a deed empties the hand.
        if (device == Gamepad) Button("buttonNorth");
    }
    void OpenPuzzle() {
        Wait(0.2f);
        // As in the meadow, the device is used once before anything is taken.
        if (device == Gamepad) Button("dpad/left");
        if (device == Keys) Key("leftArrow");
        stage.Get<Puzzle::PuzzleOpener>(thing.card).OnPointerClick();
        Wait(1);
        // Only a pipe puzzle goes on from here; in another puzzle there is no board and nothing to
        // rename.
        auto board = Puzzle::PipeCtrl::instance();
        if (!board) return;
        // Names two neighbouring cells so that the "Loose pipe" and "Gap" of the Thing can be
        // found by name.
        board->GetItem(3, 2)->object().name = "Loose pipe";
        board->GetItem(2, 2)->object().name = "Gap";
    }
    // Runs steps of 0.05 seconds, at least two. Wait(1) makes 20 steps, while Wait(0.02f) gives
    // int(0.4) = 0 and is raised to 2, so it lasts 0.1 seconds. Shorter waits than that are
    // therefore all alike.
    void Wait(float seconds) { stage.Step(0.05f, std::max(2, int(seconds * 20))); }
    Vec2 PlaceOf(const std::string& name) { return stage.PlaceOf(name); }

    void Press(Vec2 place) {
        // Set first, because Point reads it.
        at = place;
        if (device == Mouse) stage.Mouse().Press(at);
        if (device == Finger) stage.Touch().Press(at);
        // Gamepad and keys have no place of their own in a press, so the cursor or the selection
        // goes there first and the confirming button follows.
        if (device == Gamepad || device == Keys) Point();
        if (device == Gamepad) stage.Pad().Press("buttonSouth");
        if (device == Keys) stage.Keyboard().Press("enter");
        Wait(0.06f);
    }
    void Point() {  // where the cursor can't be moved, they step from control to control
        // Without a movable cursor, the topmost hit at the place is selected. There must be one:
        // front() has no answer for an empty list.
        if (CursorCtrl::CanBeMoved())
            CursorCtrl::SetCursorPos(at);
        else
            engine::Selection::Select(engine::HitTest(at).front().object);
        Wait(0.02f);
    }
    void Move(Vec2 to) {
        // Goes a tenth, half and then the whole of the way. The start stays in at until the loop
        // is over, so from grass to further x runs 1265, 1325, 1400.
        for (float part : {0.1f, 0.5f, 1.0f}) {
            auto place = at + (to - at) * part;
            if (device == Mouse) stage.Mouse().Move(place);
            if (device == Finger) stage.Touch().Move(place);
            // The stick or arrow shows that the device is in motion, while SetCursorPos puts the
            // cursor at the exact place, so the path is the same for each device.
            if (device == Gamepad) stage.Pad().LeftStick({0.2f, 0});
            if (device == Keys) stage.Keyboard().Press("rightArrow");
            if (device == Gamepad || device == Keys) CursorCtrl::SetCursorPos(place);
            Wait(0.02f);
        }
        // Stick and key are let go before the last wait, or they would go on pushing during the
        // steps that follow.
        if (device == Gamepad) stage.Pad().LeftStick({});
        if (device == Keys) stage.Keyboard().Release("rightArrow");
        at = to;
        Wait(0.06f);
    }
    void Release() {
        if (device == Mouse) stage.Mouse().Release();
        if (device == Finger) stage.Touch().Release(at);
        if (device == Gamepad) stage.Pad().Release("buttonSouth");
        if (device == Keys) stage.Keyboard().Release("enter");
        Wait(0.1f);
    }
    void Click(Vec2 place) { Press(place), Release(); }
    void Drag(Vec2 from, Vec2 to) { Press(from), Move(to), Release(); }
    void Push(TestButtons buttons, const char* name) {
        buttons.Press(name);
        Wait(0.02f);
        buttons.Release(name);
        Wait(0.06f);
    }
    void Button(const char* name) { Push(stage.Pad(), name); }
    void Key(const char* name) { Push(stage.Keyboard(), name); }
    // Leaves at untouched, so a first finger that is dragging can still be lifted at its own
    // place.
    void Tap(int finger, Vec2 place) {
        stage.Touch(finger).Press(place);
        Wait(0.1f);
        stage.Touch(finger).Release(place);
        Wait(0.1f);
    }
    // The second finger starts 150 to the side and 150 up or down from the thumb and moves four
    // times by 40, ending 310 away on both axes. It is lifted first, so the thumb is alone on the
    // glass at the end.
    void Pinch(Vec2 thumb) {
        Vec2 finger = thumb + Vec2{150, 150};
        stage.Touch().Press(thumb), Wait(0.1f);
        stage.Touch(1).Press(finger), Wait(0.1f);
        for (int i = 0; i < 4; i++) stage.Touch(1).Move(finger += {40, 40}), Wait(0.1f);
        stage.Touch(1).Release(finger), Wait(0.1f);
        stage.Touch().Release(thumb), Wait(0.1f);
    }
    // With apart at 0, both presses fall between the same two steps, and so do both releases.
    // Otherwise one step of that length separates them. The finger that came first also leaves
    // first.
    void TapBoth(Vec2 one, Vec2 other, float apart) {
        stage.Touch().Press(one);
        if (apart) stage.Step(apart);
        stage.Touch(1).Press(other), Wait(0.1f);
        stage.Touch().Release(one);
        if (apart) stage.Step(apart);
        stage.Touch(1).Release(other), Wait(0.1f);
    }
    void Take() { Click(PlaceOf(thing.name)); }
    // Leaves the press down, so a case can go on to release, cancel or ask for help in the middle
    // of the drag.
    void TakeAlong(Vec2 to) { Press(PlaceOf(thing.name)), Move(to); }
    Vec2 Goal() { return PlaceOf(thing.goal); }
    void AskForHelp() {
        // Uses a finger with another index, since the first may still be holding something.
        if (device == Finger) return Tap(3, PlaceOf("Help"));
        // The mouse has no button for this, so it shares the keys: "g" in a puzzle, "f1" in the
        // meadow.
        device == Gamepad ? Button("select") : Key(thing.card ? "g" : "f1");
    }
    // The mouse presses its second button where it already is, without moving. A finger has no
    // such button and taps the thing again, which is why it can't cancel during a drag.
    void Cancel() {
        if (device == Mouse) stage.Mouse().Press(at, 1), Wait(0.02f), stage.Mouse().Release(1);
        if (device == Finger) Take();  // once more
        if (device == Gamepad) Button("buttonEast");
        if (device == Keys) Key("escape");
        Wait(0.1f);
    }
    // The gamepad player reaches for the mouse, the other three for the pad, so the input does
    // come from a different device.
    void ChangeDevice() { device == Gamepad ? stage.Click(grass) : Button("buttonWest"); }
    // Only the pad uses strength; the mouse scrolls one notch and the keys hold "d". A finger does
    // nothing here, so cases with MoveView leave it out.
    void MoveView(float strength) {
        auto key = stage.Keyboard();
        if (device == Mouse) stage.Mouse().Scroll(1);
        // The cases below set the limit from both sides: a stick at 1 moves the view and spoils
        // the press, one at 0.2 counts as still and the well answers.
        if (device == Gamepad) stage.Pad().RightStick({strength, 0});
        if (device == Keys) key.Press("d");
        Wait(0.1f);
        if (device == Keys) key.Release("d");
    }
    // Takes away what the held thing belongs to: the canvas with its bar, and in the meadow also
    // the cloud, which lies outside the canvas.
    void Leave() {
        engine::world.Destroy(stage["Canvas"]);
        if (!thing.card) engine::world.Destroy(stage["Cloud"]);
    }

    // An empty hand gives an empty name, which is also what the table expects for a thing that is
    // let go.
    std::string Held() { return Hand::Held() ? Hand::Held()->object().name : ""; }
};

static void HoldsTheSameWith(Player::Device device) {
    const Thing things[] = {{"Rake in the bar", "Field"},
                            {"Cloud", "Rain"},
                            {"Loose pipe", "Gap", "puzzles/Pipe", "One level"},
                            {"Persimmon", "Body", "puzzles/LeafCrafts", "Three pictures"}};
    // Each list names the things that must still be held after a gesture. The name is searched in
    // it: for "looks around" the rake is found in ofScenes and expected, the loose pipe is not, so
    // an empty hand is expected.
    const std::string none, ofScenes = "Rake in the bar, Cloud", all = ofScenes + ", Loose pipe, Persimmon";
    struct {
        const char* gesture;
        // A plain function pointer, so a deed can't capture anything and works through the Player
        // alone.
        void (*deed)(Player&);
        std::string held;
    } cases[] = {
        {"takes it", [](Player& p) { p.Take(); }, all},
        {"looks around", [](Player& p) { p.Take(), p.Drag(Player::grass, Player::further); }, ofScenes},
        {"waits for ten minutes", [](Player& p) { p.Take(), p.stage.Step(5, 120); }, all},
        {"clicks beside everything", [](Player& p) { p.Take(), p.Click(Player::grass); }, none},
        {"looks around, then clicks there",
         [](Player& p) { p.Take(), p.Drag(Player::grass, Player::further), p.Click(Player::grass); }, none},
        {"uses it", [](Player& p) { p.Take(), p.Click(p.Goal()); }, none},
        {"asks for help", [](Player& p) { p.Take(), p.AskForHelp(); }, "Cloud"},
        {"cancels", [](Player& p) { p.Take(), p.Cancel(); }, none},
        {"changes to another device", [](Player& p) { p.Take(), p.ChangeDevice(); }, none},
        {"leaves the scene", [](Player& p) { p.Take(), p.Leave(); }, none},
        {"drags it", [](Player& p) { p.TakeAlong(Player::grass); }, all},
        {"drags it to where nobody wants it", [](Player& p) { p.TakeAlong(Player::grass), p.Release(); }, none},
        {"drags it to its place", [](Player& p) { p.TakeAlong(p.Goal()), p.Release(); }, none},
        {"asks for help while dragging", [](Player& p) { p.TakeAlong(Player::grass), p.AskForHelp(); }, "Cloud"},
        {"cancels while dragging", [](Player& p) { p.TakeAlong(Player::grass), p.Cancel(); }, "Persimmon"},
        {"leaves the scene while dragging", [](Player& p) { p.TakeAlong(Player::grass), p.Leave(); }, none},
        {"taps with another finger while dragging",
         [](Player& p) { p.TakeAlong(Player::grass), p.Tap(3, Player::further); }, all},
    };
    for (auto& thing : things)
        for (auto& [gesture, deed, held] : cases) {
            SCOPED_TRACE(fmt::format("{}: {}", gesture, thing.name));
            std::string name = thing.name;
            // The wording of a gesture decides which cases are skipped. Rewording one, say without
            // "drag" or "beside", changes what is run.
            auto has = [&](const char* word) { return std::strstr(gesture, word) != nullptr; };
            // Leaves are only dragged, on a phone also what lies in a scene; pipes go from cell to cell with keys.
            if (!has("drag") && (name == "Persimmon" || (name == "Cloud" && device == Player::Finger))) continue;
            // These gestures need a press or a move on open ground or in between controls. In the
            // pipe puzzle gamepad and keys can't go there, as they select one control after
            // another.
            bool isAnywhere = has("drag") || has("around") || has("beside");
            if (isAnywhere && name == "Loose pipe" && device >= Player::Gamepad) continue;
            if (has("cancels while") && device == Player::Finger) continue;  // it can only be lifted
            Player player(device, thing);
            deed(player);
            EXPECT_EQ(player.Held(), held.find(name) != held.npos ? name : "");
        }
}
// One test for each device, because the trace of a failure names the gesture and the thing but not
// the device.
TEST(Hand, HoldsTheSameWithAMouse) { HoldsTheSameWith(Player::Mouse); }
TEST(Hand, HoldsTheSameWithAFinger) { HoldsTheSameWith(Player::Finger); }
TEST(Hand, HoldsTheSameWithAGamepad) { HoldsTheSameWith(Player::Gamepad); }
TEST(Hand, HoldsTheSameWithKeys) { HoldsTheSameWith(Player::Keys); }

/// The same meadow with a well, a young tree that is grateful for a rake and likes to be touched, two neighbours who
/// want nothing, and the stone for tokens. Crosses can be seen.
static const std::string village = meadow.substr(0, meadow.size() - 1) + R"(,
    {"name": "Taps", "parts": [{"FX_TapEffectCtrl": {"refusal": {"layerMask": [24], "poolItems": {"item01": "No"}}}}],
     "children": [{"name": "No", "active": false, "parts": [{"GameFlow.FX_TapEffectItem": {"activeTime": 30}}]}]},
    {"name": "Well", "layer": 24, "at": [6, -6, -1], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, "ClickTrigger"]},
    {"name": "Young tree", "at": [0, 2, -1], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, "GameInput.TapEventWithoutDrop",
        {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Rake"}, "dontUse": true, "disableColOnFinished": false}}]},
    {"name": "Granny", "layer": 24, "at": [-1, -6, -1], "parts": [{"engine.BoxCollider": {"size": [2, 2]}}, "WrongGift", "ClickTrigger"],
     "children": [{"name": "Granny's voice", "at": [0, 2]}]},
    {"name": "Farmer", "layer": 24, "at": [2, -6, -1], "parts": [{"engine.BoxCollider": {"size": [2, 2]}}, "WrongGift", "ClickTrigger"]},
    {"from": "season/symbol-stone", "at": [12, -7, -1], "children": [
        {"name": "Stone's voice", "at": [0, 5]},
        {"from": "season/scene-wish", "parts": [{"GameFlow.BubbleSetInfo": {"target": "Stone's voice"}}],
         "children": [{"name": "Bubble", "parts": [{"Bubble": {"curTipName": "YaToken"}}]}]}]},
    {"name": "Granny's wish", "from": "season/scene-wish", "parts": [{"GameFlow.BubbleSetInfo": {"target": "Granny's voice"}}],
     "children": [{"name": "Bubble", "parts": [{"Bubble": {"curTipName": "Mooli"}}]}]}])";

/// Whoever answers when a press is over, in their order.
struct Answers {
    Player& player;
    // Words in the order in which the events came, each with a comma after it.
    std::string told;

    explicit Answers(Player& p) : player(p) {
        // Makes a listener that adds its word. It keeps a pointer to this object, so the object
        // must stay where it is while the deed runs, and the word must outlive the call, as the
        // literals here do.
        auto note = [this](const char* what) { return [this, what] { told += std::string(what) + ", "; }; };
        auto& stage = player.stage;
        stage.Get<ClickTrigger>("Well").eventOnClick.Add({}, note("well"));
        stage.Get<GameInput::TapEventWithoutDrop>("Young tree").onClick.Add({}, note("tree"));
        stage.Get<Flow_OnDropItem>("Young tree").eventOnDrop.Add({}, note("thanks"));
        for (const char* who : {"Granny", "Farmer"}) {
            stage.Get<ClickTrigger>(who).eventOnClick.Add({}, note(who));
            // Both neighbours refuse with the same word, so two offers read "no, no" whichever
            // came first.
            stage.Get<WrongGift>(who).eventOnOffer.Add({}, note("no"));
        }
    }
    // Adds what can be seen after the events: a cross for each active sign, then the stone's
    // window, then whether something is held. A cross therefore comes last in the text even if it
    // was shown before an event. The signs stay for 30 seconds, so the wait of 0.2 doesn't lose
    // them.
    std::string All() {
        player.Wait(0.2f);
        for (auto& sign : player.stage["Taps"].Children())
            if (sign->Active()) told += "cross, ";
        if (QvTool::UIPopupWindowCtrl::HasWindow()) told += "stone, ";
        return told + (Hand::Held() ? "held" : "");
    }
};

TEST(Press, IsAnsweredOnce) {
    const std::vector<Player::Device> all{Player::Mouse, Player::Finger, Player::Gamepad, Player::Keys};
    // Declared ahead of the table, whose rows keep references to these two.
    const Thing rake{"Rake in the bar", "Field", village}, token{"YaToken in the bar", "Symbol Stone", village};
    struct {
        const char* gesture;
        std::vector<Player::Device> devices;
        void (*deed)(Player&);
        std::string answers;
        const Thing& thing;
    } cases[] = {
        {"touches the well", all, [](Player& p) { p.Click(p.PlaceOf("Well")); }, "well, ", rake},
        {"offers it to the well", all, [](Player& p) { p.Take(), p.Click(p.PlaceOf("Well")); }, "cross, ", rake},
        {"pulls the view by the well", all,
         [](Player& p) { p.Take(), p.Drag(p.PlaceOf("Well"), p.PlaceOf("Well") + Vec2{90, 40}); }, "held", rake},
        {"pulls the view by the well, with empty hands", all,
         [](Player& p) {
             // After 0.3 seconds of rest the pull still turns the press into a movement of the
             // view, so the well must not answer.
             p.Press(p.PlaceOf("Well")), p.Wait(0.3f), p.Move(p.PlaceOf("Well") + Vec2{90, 40}), p.Release();
         },
         "", rake},
        {"pulls the view by Granny", all,
         [](Player& p) { p.Take(), p.Drag(p.PlaceOf("Granny"), p.PlaceOf("Granny") + Vec2{90, 40}); }, "held", rake},
        {"pulls the view, and ends at the tree that wants it", all,
         [](Player& p) { p.Take(), p.Drag(Player::grass, p.PlaceOf("Young tree")); }, "held", rake},
        {"offers it to Granny", all, [](Player& p) { p.Take(), p.Click(p.PlaceOf("Granny")); }, "no, cross, ", rake},
        {"offers it to Granny's bubble", all,
         [](Player& p) { p.Take(), p.Click(p.PlaceOf("Granny's wish/Bubble/Swing/Paper")); }, "no, cross, ", rake},
        {"touches Granny's bubble, and once more while she can't be touched",
         {Player::Mouse},
         [](Player& p) {
             // The bubble is tied to Granny's voice, so a click on it counts as a touch of Granny.
             // Once her collider is off, the second click must add nothing, which leaves her name
             // once.
             auto bubble = p.PlaceOf("Granny's wish/Bubble/Swing/Paper");
             p.Click(bubble), p.stage.Get<engine::BoxCollider>("Granny").SetEnabled(false), p.Click(bubble);
         },
         "Granny, ",
         rake},
        {"offers it to Granny, who has no answer for now",
         {Player::Mouse, Player::Finger},
         [](Player& p) {
             // Without her own refusal the "no" is gone, but the offer still failed and the cross
             // remains.
             p.stage.Get<WrongGift>("Granny").SetEnabled(false), p.Take(), p.Click(p.PlaceOf("Granny"));
         },
         "cross, ",
         rake},
        {"thinks better of it while he touches Granny",
         {Player::Mouse, Player::Gamepad},
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Granny")), p.Cancel(), p.Release(); },
         "",
         rake},
        {"changes to another device while he touches Granny", all,
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Granny")), p.ChangeDevice(), p.Release(); }, "", rake},
        {"moves the view while he touches the well",
         {Player::Mouse, Player::Gamepad, Player::Keys},
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Well")), p.MoveView(1), p.Release(); },
         "held",
         rake},
        {"offers it to the well, with a worn stick",
         {Player::Gamepad},
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Well")), p.MoveView(0.2f), p.Release(); },
         "cross, ",
         rake},
        {"rests a thumb on the grass while he takes it",
         {Player::Finger},
         [](Player& p) {
             // The thumb is down before the item is taken and lifted after it. Neither may count
             // as a click beside everything, which would empty the hand.
             p.stage.Touch(1).Press(Player::grass), p.Wait(0.1f);
             p.Take(), p.stage.Touch(1).Release(Player::grass);
         },
         "held",
         rake},
        {"rests a thumb on the grass and drags it to somebody else",
         {Player::Finger},
         [](Player& p) {
             p.stage.Touch(1).Press(Player::grass), p.Wait(0.1f);
             // Released over Granny while the thumb still rests, so a second finger must not turn
             // the drop into a zoom.
             p.TakeAlong(p.PlaceOf("Granny")), p.Release(), p.stage.Touch(1).Release(Player::grass);
         },
         "no, cross, ",
         rake},
        {"taps two things with thumbs that roll a little",
         {Player::Finger},
         [](Player& p) {
             auto well = p.PlaceOf("Well"), granny = p.PlaceOf("Granny");
             p.stage.Touch().Press(well), p.stage.Touch(1).Press(granny), p.Wait(0.1f);
             // A roll of 8 is still a tap, unlike the pull by 90 and 40 in other cases. The
             // fingers roll towards each other, yet this must not be read as a pinch.
             p.stage.Touch().Move(well + Vec2(8, 0)), p.stage.Touch(1).Move(granny - Vec2(8, 0)), p.Wait(0.1f);
             p.stage.Touch().Release(well + Vec2(8, 0)), p.stage.Touch(1).Release(granny - Vec2(8, 0));
         },
         "well, Granny, ",
         rake},
        {"rests a thumb on the well and zooms",
         {Player::Finger},
         [](Player& p) { p.Take(), p.Pinch(p.PlaceOf("Well")); },
         "held",
         rake},
        {"rests a thumb on the well and drags the grass",
         {Player::Finger},
         [](Player& p) {
             // The thumb leaves the well exactly where it landed, but the other finger has pulled
             // the view in between, so this is no longer a touch.
             p.stage.Touch(1).Press(p.PlaceOf("Well")), p.Wait(0.1f);
             p.Drag(Player::grass, Player::further), p.stage.Touch(1).Release(p.PlaceOf("Well"));
         },
         "",
         rake},
        {"zooms while the view is held",
         {Player::Finger},
         [](Player& p) { p.stage.Get<RTS_Camera>("Camera").SetCamInput(false), p.Pinch(p.PlaceOf("Well")); },
         "",
         rake},
        {"gives it slowly", all,
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Young tree")), p.Wait(0.3f), p.Release(); }, "thanks, ", rake},
        {"offers it with two fingers",
         {Player::Finger},
         [](Player& p) { p.Take(), p.TapBoth(p.PlaceOf("Granny"), p.PlaceOf("Farmer"), 0); },
         "no, no, cross, cross, ",
         rake},
        {"offers it with two fingers, one after the other",
         {Player::Finger},
         [](Player& p) { p.Take(), p.TapBoth(p.PlaceOf("Granny"), p.PlaceOf("Farmer"), 0.02f); },
         "no, no, cross, cross, ",
         rake},
        {"rests a thumb on the grass and offers it to the well",
         {Player::Finger},
         [](Player& p) { p.Take(), p.TapBoth(Player::grass, p.PlaceOf("Well"), 0.02f); },
         "cross, ",
         rake},
        {"puts it back while he touches the well",
         {Player::Mouse, Player::Gamepad},
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Well")), p.Cancel(), p.Release(); },
         "",
         rake},
        {"presses the wheel on the well",
         {Player::Mouse},
         [](Player& p) {
             // Button 2 is neither a click nor a cancel: the well is silent and the item stays in
             // hand.
             p.Take(), p.stage.Mouse().Press(p.PlaceOf("Well"), 2), p.Wait(0.1f), p.stage.Mouse().Release(2);
         },
         "held",
         rake},
        {"is called away while he touches the well", all,
         [](Player& p) { p.Take(), p.Press(p.PlaceOf("Well")), engine::CancelPointers(); }, "held", rake},
        {"brings a token beside the stone", all,
         [](Player& p) { p.Take(), p.Click(p.PlaceOf("Symbol Stone") + Vec2{1.1f * 54 + 6, 60}); }, "stone, ", token},
        {"brings a token to the stone's wish", all, [](Player& p) { p.Take(), p.Click(p.PlaceOf("Paper")); }, "stone, ",
         token},
    };
    for (auto& [gesture, devices, deed, answers, thing] : cases)
        for (auto device : devices) {
            SCOPED_TRACE(fmt::format("{}, device {}", gesture, int(device)));
            Player player(device, thing);
            // Hooked up before the deed, or the first answers would be lost.
            Answers given(player);
            deed(player);
            EXPECT_EQ(given.All(), answers);
        }
}

TEST(Press, BringsRainFromAPulledCloudAndMovesNoView) {
    // Cuts the closing bracket off the meadow's list, adds one more object and closes the list
    // again. The village is made in the same way.
    const Thing cloud{"Rain cloud", "", meadow.substr(0, meadow.size() - 1) + R"(,
        {"from": "spring/rain#Rain cloud", "at": [6, -4, -1], "parts": [{"CountItem": {"fsm": null}}]}])"};
    Player player(Player::Mouse, cloud);
    int rains = 0;
    player.stage.Get<PressTrigger>("Rain cloud").eventOnPressed.Add({}, [&] { rains++; });
    // Pulls by 90 and 40 from the given place and waits half a second before reading the camera,
    // so a view that glides on has time to show it.
    auto viewAfter = [&](Vec2 from) {
        player.Drag(from, from + Vec2(90, 40)), player.Wait(0.5f);
        return player.stage["Camera"].Position();
    };
    auto before = player.stage["Camera"].Position();
    EXPECT_EQ(viewAfter(player.PlaceOf("Rain cloud")), before);
    EXPECT_EQ(rains, 1);
    // The same pull from the grass does move the view. Without this check, a pull too short to
    // move anything would pass the one before.
    EXPECT_NE(viewAfter(Player::grass), before);
}
