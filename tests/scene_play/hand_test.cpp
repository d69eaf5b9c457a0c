#include "input/hand.h"

#include <cstring>

#include "engine/ui/hit_test.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "puzzles/pipe.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "scene_play/scene_camera.h"
#include "tests/puzzles/room.h"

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

struct Thing {
    const char *name, *goal;
    std::string scene = meadow;
    const char* card = nullptr;  // opens the puzzle in which it lies
};

/// Somebody who does the same with each device, at a person's pace.
struct Player {
    enum Device { Mouse, Finger, Gamepad, Keys };
    const Device device;
    const Thing& thing;
    PuzzleRoom stage;
    Vec2 at;
    static constexpr Vec2 grass{1250, 830}, further{1400, 830};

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
        GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Rake"), false);
        DragTrigger::Begin(7);
        Wait(1);
        if (device == Gamepad) Button("buttonNorth");
    }
    void OpenPuzzle() {
        Wait(0.2f);
        if (device == Gamepad) Button("dpad/left");
        if (device == Keys) Key("leftArrow");
        stage.Get<Puzzle::PuzzleOpener>(thing.card).OnPointerClick();
        Wait(1);
        auto board = Puzzle::PipeCtrl::instance();
        if (!board) return;
        board->GetItem(3, 2)->object().name = "Loose pipe";
        board->GetItem(2, 2)->object().name = "Gap";
    }
    void Wait(float seconds) { stage.Step(0.05f, std::max(2, int(seconds * 20))); }
    Vec2 PlaceOf(const std::string& name) { return stage.PlaceOf(name); }

    void Press(Vec2 place) {
        at = place;
        if (device == Mouse) stage.Mouse().Press(at);
        if (device == Finger) stage.Touch().Press(at);
        if (device == Gamepad || device == Keys) Point();
        if (device == Gamepad) stage.Pad().Press("buttonSouth");
        if (device == Keys) stage.Keyboard().Press("enter");
        Wait(0.06f);
    }
    void Point() {  // where the cursor can't be moved, they step from control to control
        if (CursorCtrl::CanBeMoved())
            CursorCtrl::SetCursorPos(at);
        else
            engine::Selection::Select(engine::HitTest(at).front().object);
        Wait(0.02f);
    }
    void Move(Vec2 to) {
        for (float part : {0.1f, 0.5f, 1.0f}) {
            auto place = at + (to - at) * part;
            if (device == Mouse) stage.Mouse().Move(place);
            if (device == Finger) stage.Touch().Move(place);
            if (device == Gamepad) stage.Pad().LeftStick({0.2f, 0});
            if (device == Keys) stage.Keyboard().Press("rightArrow");
            if (device == Gamepad || device == Keys) CursorCtrl::SetCursorPos(place);
            Wait(0.02f);
        }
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
    void Tap(int finger, Vec2 place) {
        stage.Touch(finger).Press(place);
        Wait(0.1f);
        stage.Touch(finger).Release(place);
        Wait(0.1f);
    }
    void Take() { Click(PlaceOf(thing.name)); }
    void TakeAlong(Vec2 to) { Press(PlaceOf(thing.name)), Move(to); }
    Vec2 Goal() { return PlaceOf(thing.goal); }
    void AskForHelp() {
        if (device == Finger) return Tap(3, PlaceOf("Help"));
        device == Gamepad ? Button("select") : Key(thing.card ? "g" : "f1");
    }
    void Cancel() {
        if (device == Mouse) stage.Mouse().Press(at, 1), Wait(0.02f), stage.Mouse().Release(1);
        if (device == Finger) Take();  // once more
        if (device == Gamepad) Button("buttonEast");
        if (device == Keys) Key("escape");
        Wait(0.1f);
    }
    void Leave() {
        engine::world.Destroy(stage["Canvas"]);
        if (!thing.card) engine::world.Destroy(stage["Cloud"]);
    }

    std::string Held() { return Hand::Held() ? Hand::Held()->object().name : ""; }
};

static void HoldsTheSameWith(Player::Device device) {
    const Thing things[] = {{"Rake in the bar", "Field"},
                            {"Cloud", "Rain"},
                            {"Loose pipe", "Gap", "puzzles/Pipe", "One level"},
                            {"Persimmon", "Body", "puzzles/LeafCrafts", "Three pictures"}};
    const std::string none, ofScenes = "Rake in the bar, Cloud", all = ofScenes + ", Loose pipe, Persimmon";
    struct {
        const char* gesture;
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
        {"changes to another device",
         [](Player& p) {
             p.Take(), p.device == Player::Gamepad ? p.stage.Click(Player::grass) : p.Button("buttonWest");
         },
         none},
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
            auto has = [&](const char* word) { return std::strstr(gesture, word) != nullptr; };
            // Leaves are only dragged, on a phone also what lies in a scene; pipes go from cell to cell with keys.
            if (!has("drag") && (name == "Persimmon" || (name == "Cloud" && device == Player::Finger))) continue;
            bool isAnywhere = has("drag") || has("around") || has("beside");
            if (isAnywhere && name == "Loose pipe" && device >= Player::Gamepad) continue;
            if (has("cancels while") && device == Player::Finger) continue;  // it can only be lifted
            Player player(device, thing);
            deed(player);
            EXPECT_EQ(player.Held(), held.find(name) != held.npos ? name : "");
        }
}
TEST(Hand, HoldsTheSameWithAMouse) { HoldsTheSameWith(Player::Mouse); }
TEST(Hand, HoldsTheSameWithAFinger) { HoldsTheSameWith(Player::Finger); }
TEST(Hand, HoldsTheSameWithAGamepad) { HoldsTheSameWith(Player::Gamepad); }
TEST(Hand, HoldsTheSameWithKeys) { HoldsTheSameWith(Player::Keys); }
