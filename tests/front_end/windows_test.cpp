/*
 * Checks who hears the player's keys while windows, the pointing guide and the garden compete for
 * them, and where the selection stands afterwards. GardenWithWindows builds a season with all that
 * can be opened. A test does something in it, asks Hearing() which inputs of play still have an
 * effect, closes the window and asks again. The last test leaves the garden and goes through the
 * windows of the main menu.
 */
#include "engine/data/assets.h"
#include "engine/ui/selection.h"
#include "front_end/guide_hand.h"
#include "front_end/status_display.h"
#include "input/gameplay_input.h"
#include "progress/flow_data.h"
#include "progress/journey.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "scene_play/scene_camera.h"
#include "tests/stage.h"
#include "tool_core/time/game_clock.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl;

enum class Device { Mouse, Keys, Gamepad };
static const Device devices[] = {Device::Mouse, Device::Keys, Device::Gamepad};

/// A season with all that a player may open, and a rake in his bag.
struct GardenWithWindows {
    // The camera's limits lie far out, so that repeated calls of Hearing() find room to move the
    // view.
    Stage stage{R"([
        {"name": "Camera", "from": "season/camera", "parts": [{"engine.Camera": {"size": 10}}, {"RTS_Camera": {"limitUpperLeft": [-99, 99], "limitLowerRight": [99, -99]}}]},
        {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", "GameInput.GamePlaySwitch"]},
        {"name": "Door", "at": [3, 1]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/item-bar"}, {"from": "season/status-display"},
            {"from": "templates/guide"}, {"from": "templates/popup-windows"}]}])"};
    // Both are references into the stage and must stay declared after it, because members are
    // initialised in the order of their declaration.
    GameFlow::GuideUICtrl& guide = stage.Get<GameFlow::GuideUICtrl>("Canvas/Guide");
    UIMainPanel& display = stage.Get<UIMainPanel>("Status display");

    GardenWithWindows() {
        Journey::CurSceneIsSeason = true;
        FlowData::instance().SetTipIndex(0);
        QvTime::Load();
        GameInput::GameInputManager::Load();
        GameInput::GamePlayInput::SwitchAction(GameInput::GamePlayInputType::GamePlay);
        UIGameElement::Show();
        stage.Step(0.05f, 4);
        stage.Get<RTS_Camera>("Camera").SetCamInput(true);
        // The one item in the bag, which Hearing() picks with the key 1 and with dpad/up.
        GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Rake"), false);
        Wait(2);
    }
    // The flag is static and outlives the garden; left set, it would put the next test into a
    // season too.
    ~GardenWithWindows() { Journey::CurSceneIsSeason = false; }
    // Twenty steps of 0.05 s make a second, so 0.2 gives 4 steps. The fraction is cut off, and
    // less than 0.05 s doesn't wait at all.
    void Wait(float seconds) { stage.Step(0.05f, int(seconds * 20)); }
    void Push(const TestButtons& buttons, const char* name) {
        buttons.Press(name);
        Wait(0.2f);
        buttons.Release(name);
        Wait(0.1f);
    }
    /// What hears the keys of play, whichever device they are on.
    std::string Hearing() {
        // Collects up to three words in a fixed order: "view " if the key d or the right stick
        // moved the camera by more than 0.1, "digits " if the key 1 picked an item, "pad " if
        // dpad/up did. Each word ends with a space, and so must the expected strings.
        std::string heard;
        auto view = [&] { return stage["Camera"].Position(); };
        auto before = view();
        Push(stage.Keyboard(), "d");
        stage.Pad().RightStick({1, 0});
        Wait(0.2f);
        stage.Pad().RightStick({});
        Wait(0.5f);
        if (Distance(before, view()) > 0.1f) heard += "view ";
        for (bool byPad : {false, true}) {
            byPad ? Push(stage.Pad(), "dpad/up") : Push(stage.Keyboard(), "1");
            if (!UIItem::lastItem()) continue;
            heard += byPad ? "pad " : "digits ";
            // The item is put down again, or the pick by the keyboard would be taken for one by
            // the pad, and the next call would start with an item in hand.
            UIItemCtrl::instance->CancelItem();
        }
        return heard;
    }
    void Ask() { UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("popups/question.template")), Wait(1); }
    void Pause() { display.OnClickPause(), Wait(1); }
    void Point() { guide.Show(stage["Door"], true), Wait(1); }
    // Closes one window in the way of the given device. With a question over the options it takes
    // two calls to be rid of both.
    void Close(Device device) {
        if (device == Device::Mouse) stage.Click(stage["Windows/Close"]);
        if (device == Device::Keys) Push(stage.Keyboard(), "escape");
        if (device == Device::Gamepad) Push(stage.Pad(), "buttonEast");
        Wait(1);
    }
};

TEST(Windows, AloneHearTheKeysOfPlay) {
    // Static, because a member of a local struct can't take its default from an automatic variable
    // of the function.
    static const std::string all = "view digits pad ", nothing;
    // behind is what is heard while a window is open after the deed, afterwards what is heard once
    // it is closed. A deed may open two windows but must leave exactly one, since the loop closes
    // only once. In the last case the guide goes on pointing: it keeps the view for itself but
    // leaves the digits and the pad to play.
    const struct {
        const char* what;
        void (*deed)(GardenWithWindows&, Device);
        std::string behind, afterwards = all;
    } cases[] = {
        {"pauses", [](GardenWithWindows& g, Device) { g.Pause(); }, nothing},
        {"pauses while the guide points, and that goes",
         [](GardenWithWindows& g, Device) { g.Point(), g.Pause(), g.guide.Hide(), g.Wait(1); }, nothing},
        {"asks something in the garden", [](GardenWithWindows& g, Device) { g.Ask(); }, nothing},
        {"answers a question over the options",
         [](GardenWithWindows& g, Device by) { g.Pause(), g.Ask(), g.Close(by); }, nothing},
        {"answers a question over the book",
         [](GardenWithWindows& g, Device by) { g.display.OnClickIllustration(), g.Wait(1), g.Ask(), g.Close(by); },
         nothing},
        {"asks over the options, which go first",
         [](GardenWithWindows& g, Device) {
             // The lower window goes first here, so the question that remains must hold the keys
             // back by itself.
             g.Pause(), g.Ask(), UIPopupWindowCtrl::HideWindow(g.stage["Options"]), g.Wait(1);
         },
         nothing},
        {"closes a window while the guide points",
         [](GardenWithWindows& g, Device by) { g.Point(), g.Pause(), g.Close(by), g.Pause(); }, nothing, "digits pad "},
    };
    for (auto& [what, deed, behind, afterwards] : cases)
        for (auto device : devices) {
            SCOPED_TRACE(fmt::format("{}, {}", what, int(device)));
            // A new garden for each pair of deed and device, so nothing carries over. The first
            // Hearing() proves that every input works before the deed, without which silence
            // afterwards would mean little.
            GardenWithWindows garden;
            EXPECT_EQ(garden.Hearing(), all);
            deed(garden, device);
            EXPECT_TRUE(UIPopupWindowCtrl::HasWindow());
            EXPECT_EQ(garden.Hearing(), behind);
            garden.Close(device);
            EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
            EXPECT_EQ(garden.Hearing(), afterwards);
        }
}

TEST(Windows, OpenByTheirKeysWhileTheGuidePoints) {
    const std::pair<const char*, const char*> keys[] = {
        {"escape", "Options"}, {"f1", "Options"}, {"i", "Collection book"}, {"v", "Collection book"}};
    for (auto& [key, window] : keys) {
        GardenWithWindows garden;
        // The guide is already pointing when the key comes and must not swallow it.
        garden.Point();
        garden.Push(garden.stage.Keyboard(), key);
        EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(garden.stage[window])) << key;
    }
}

TEST(Windows, KeepTheSelectionWhoeverPressesAKey) {
    GardenWithWindows garden;
    // The window is opened with the pad and the next key comes from the keyboard, so the device
    // changes while the slider is selected.
    garden.Push(garden.stage.Pad(), "start");
    garden.Wait(1);
    auto& music = garden.stage["Music volume/Slider"];
    engine::Selection::Select(music);
    garden.Push(garden.stage.Keyboard(), "f");
    EXPECT_EQ(engine::Selection::Current(), Ref(music));
}

TEST(Windows, LeaveThePlayerAtTheButtonThatHeUsed) {
    for (auto device : {Device::Keys, Device::Gamepad})
        for (auto* button : {"Settings and guide", "About us", "New game"}) {
            SCOPED_TRACE(fmt::format("{}, {}", button, int(device)));
            Stage stage("MainMenu");
            FlowData::instance().SetLastSence(Season::Spring);
            stage.Step(0.25f, 20);
            auto push = [&](const char* key, const char* padButton) {
                auto buttons = device == Device::Keys ? stage.Keyboard() : stage.Pad();
                auto* name = device == Device::Keys ? key : padButton;
                buttons.Press(name);
                stage.Step(0.05f);
                buttons.Release(name);
                stage.Step(0.05f, 30);
            };
            // The direction is pushed before the button is selected, because the push may move the
            // selection itself.
            push("rightArrow", "dpad/right");
            engine::Selection::Select(stage[button]);
            push("enter", "buttonSouth");
            ASSERT_TRUE(UIPopupWindowCtrl::HasWindow());
            push("escape", "buttonEast");
            EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
            // Asserted first, since the next line reads a name through this selection and needs
            // one to be there.
            ASSERT_TRUE(engine::Selection::Current());
            EXPECT_EQ(engine::Selection::Current()->name, button);
        }
}
