#include "input/hand.h"

#include <cstring>

#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "scene_play/scene_camera.h"
#include "tests/stage.h"

using engine::Platform, engine::Vec2;
using GameInput::CursorCtrl, GameInput::GamePlayInput, GameInput::Hand;

/// Grass that reaches far beyond the window, a field that wants a rake, two clouds, and the bar.
static const std::string meadow = R"([
    {"name": "Camera", "from": "season/camera", "parts": [{"engine.Camera": {"size": 10}}, {"RTS_Camera": {"limitUpperLeft": [-99, 99], "limitLowerRight": [99, -99]}}]},
    {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", {"GameInput.GamePlaySwitch": {"inputType": "GamePlay"}}]},
    {"name": "Grass", "parts": [{"engine.BoxCollider": {"size": [90, 60]}}, "RTS_InputCtrl"]},
    {"name": "Field", "at": [-6, 2], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Rake"}}}]},
    {"name": "Rain", "at": [-6, 6], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, {"DropTrigger": {"group": 7}}]},
    {"name": "Cloud", "at": [6, 6], "parts": [{"engine.BoxCollider": {"size": [3, 3]}}, {"DragTrigger": {"mGroup": 7, "keepCenterOnPickUp": true}}]},
    {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/item-bar"}, {"from": "templates/popup-windows"}]}])";

/// Somebody who does the same with each device, at a person's pace.
struct Player {
    enum Device { Mouse, Finger, Gamepad, Keys };
    const Device device;
    const std::string thing;
    Stage stage;
    Vec2 at;
    static constexpr Vec2 grass{1200, 400}, further{1000, 560};

    Player(Device d, std::string what)
        : device(d), thing(std::move(what)), stage(meadow, d == Finger ? Platform::Phone : Platform::Desktop) {
        if (device != Finger) stage.Mouse().Move(grass);
        GamePlayInput::Load();
        GameInput::GameInputManager::instance();
        if (device != Finger) QvTool::CursorManager::instance();
        stage.Get<RTS_Camera>("Camera").SetCamInput(true);
        UIGameElement::Show();
        Wait(0.1f);
        GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Rake"), false);
        DragTrigger::Begin(7);
        Wait(1);
        if (device == Gamepad) Button("buttonNorth");
    }
    void Wait(float seconds) { stage.Step(0.05f, std::max(2, int(seconds * 20))); }
    Vec2 PlaceOf(const std::string& name) {
        auto& object = stage[name];
        return object.Get<engine::UIRect>() ? object.Position().xy()
                                            : engine::Camera::Main()->ToPixels(object.Position());
    }

    void Press(Vec2 place) {
        at = place;
        if (device == Mouse) stage.Mouse().Press(at);
        if (device == Finger) stage.Touch().Press(at);
        if (device == Gamepad || device == Keys) CursorCtrl::SetCursorPos(at), Wait(0.02f);
        if (device == Gamepad) stage.Pad().Press("buttonSouth");
        if (device == Keys) stage.Keyboard().Press("space");
        Wait(0.06f);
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
        if (device == Keys) stage.Keyboard().Release("space");
        Wait(0.1f);
    }
    void Click(Vec2 place) { Press(place), Release(); }
    void Drag(Vec2 from, Vec2 to) { Press(from), Move(to), Release(); }
    void Button(const char* name) {
        stage.Pad().Press(name);
        Wait(0.02f);
        stage.Pad().Release(name);
        Wait(0.06f);
    }
    void Take() { Click(PlaceOf(thing)); }
    void TakeAlong(Vec2 to) { Press(PlaceOf(thing)), Move(to); }
    Vec2 Goal() { return PlaceOf(thing == "Cloud" ? "Rain" : "Field"); }

    std::string Held() { return Hand::Held() ? Hand::Held()->object().name : ""; }
};

TEST(Hand, HoldsTheSameWhateverMovesIt) {
    struct {
        const char* gesture;
        void (*deed)(Player&);
        bool isHeld;
    } cases[] = {
        {"takes it", [](Player& p) { p.Take(); }, true},
        {"looks around", [](Player& p) { p.Take(), p.Drag(Player::grass, Player::further); }, true},
        {"waits for ten minutes", [](Player& p) { p.Take(), p.stage.Step(5, 120); }, true},
        {"clicks beside everything", [](Player& p) { p.Take(), p.Click(Player::grass); }, false},
        {"looks around, then clicks there",
         [](Player& p) { p.Take(), p.Drag(Player::grass, Player::further), p.Click(Player::grass); }, false},
        {"uses it", [](Player& p) { p.Take(), p.Click(p.Goal()); }, false},
        {"changes to another device",
         [](Player& p) {
             p.Take(), p.device == Player::Gamepad ? p.stage.Click(Player::grass) : p.Button("buttonWest");
         },
         false},
        {"leaves the scene",
         [](Player& p) { p.Take(), engine::world.Destroy(p.stage["Canvas"]), engine::world.Destroy(p.stage["Cloud"]); },
         false},
        {"drags it", [](Player& p) { p.TakeAlong(Player::grass); }, true},
        {"drags it to where nobody wants it", [](Player& p) { p.TakeAlong(Player::grass), p.Release(); }, false},
        {"drags it to its place", [](Player& p) { p.TakeAlong(p.Goal()), p.Release(); }, false},
        {"leaves the scene while dragging",
         [](Player& p) {
             p.TakeAlong(Player::grass), engine::world.Destroy(p.stage["Canvas"]),
                 engine::world.Destroy(p.stage["Cloud"]);
         },
         false},
        {"taps with another finger while dragging",
         [](Player& p) {
             p.TakeAlong(Player::grass);
             p.stage.Touch(3).Press(Player::further);
             p.Wait(0.1f);
             p.stage.Touch(3).Release(Player::further);
             p.Wait(0.1f);
         },
         true},
    };
    for (auto device : {Player::Mouse, Player::Finger, Player::Gamepad, Player::Keys})
        for (std::string thing : {"Rake in the bar", "Cloud"})
            for (auto& [gesture, deed, isHeld] : cases) {
                SCOPED_TRACE(fmt::format("{} with device {}: {}", gesture, int(device), thing));
                // On a phone, things of the scene are only dragged.
                if (device == Player::Finger && thing == "Cloud" && !std::strstr(gesture, "drag")) continue;
                Player player(device, thing);
                deed(player);
                EXPECT_EQ(player.Held(), isHeld ? thing : "");
            }
}
