/*
 * Checks when the bars of the status display are there and what its keys and buttons open. The
 * first test takes two bare elements through the prologue, a window and the local and global
 * switches of UIGameElement. The second builds the real display and windows from their templates
 * and opens them by key and by method. Bars and windows follow with a delay, so the numbers of
 * steps are part of what is tested.
 */
#include "front_end/status_display.h"

#include "input/gameplay_input.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "tests/stage.h"
#include "tool_core/time/game_clock.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl, QvTool::UIPopupWindowPanel;

/// A bar with an answer of its own and a title without, a window, and the panel that looks after them.
static const char* scene = R"([{"name": "Canvas", "parts": ["engine.Canvas", "UIMainPanel"], "children": [
    {"name": "Bar", "parts": ["UIGameElement"]},
    {"name": "Title", "parts": ["UIGameElement"]},
    {"name": "Windows", "parts": ["QvTool.UIPopupWindowCtrl"]},
    {"name": "Letter", "active": false, "parts": ["engine.UIRect", "QvTool.UIPopupWindowPanel"]}]}])";

TEST(GameElements, ComeAfterThePrologueAndLeaveOpenWindowsAlone) {
    Stage stage(scene);
    QvTime::Load();
    auto &bar = stage.Get<UIGameElement>("Bar"), &title = stage.Get<UIGameElement>("Title");
    // With an answer of its own the bar stays when a window opens, while the title without one
    // gives way: (true, false) as long as the letter is open.
    bar.onInternalState = [] { return true; };
    auto shown = [&] { return std::pair(bar.IsEnter(), title.IsEnter()); };
    using Both = std::pair<bool, bool>;
    stage.Step(0.25f, 4);
    // The mission is named after the first letter of the season, so a season called Winter would
    // give W_Prelog. The bars then wait: after 18 steps of 0.25 s, 4.5 s, they are still away, and
    // after 5.5 s they must be there.
    CollectionData::instance().FinishMission(FlowData::CurSeasonName().substr(0, 1) + "_Prelog");
    stage.Step(0.25f, 18);
    EXPECT_EQ(shown(), Both(false, false));
    stage.Step(0.25f, 4);
    EXPECT_EQ(shown(), Both(true, true));

    UIPopupWindowCtrl::OpenDialogByWindow(stage["Letter"]);
    stage.Step(0.25f, 4);
    EXPECT_EQ(shown(), Both(true, false));
    UIPopupWindowCtrl::HideCurrent();
    stage.Step(0.25f, 8);
    EXPECT_EQ(shown(), Both(true, true));

    // The local state takes one element away and Hide takes the other as well. Both must show at
    // once, as no step lies between.
    bar.SetLocalState(false);
    EXPECT_EQ(shown(), Both(false, true));
    UIGameElement::Hide();
    EXPECT_EQ(shown(), Both(false, false));
}

TEST(StatusDisplay, OpensWindowsWhileItsBarIsThere) {
    Stage stage(R"([{"parts": ["QvTool.SoundManager", "GameFlow.ItemManager"]}, {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"from": "season/status-display"}, {"from": "templates/popup-windows"}]}])");
    QvTime::Load();
    GameInput::GamePlayInput::SwitchAction(GameInput::GamePlayInputType::GamePlay);
    auto& display = stage.Step(0.05f, 3).Get<UIMainPanel>("Status display");
    auto top = [&] {
        stage.Step(0.05f, 12);
        auto window = UIPopupWindowCtrl::CurrentWindow();
        return window ? window->object().name : "";
    };
    auto press = [&](const char* key) {
        stage.Keyboard().Press(key);
        stage.Step(0.05f);
        stage.Keyboard().Release(key);
        return top();
    };
    // An item is held to see what a key does to it: a press that opens nothing must leave it
    // selected, and one that opens a window puts it down.
    GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Papercut"), false);
    UIItemCtrl::instance->ForceSelectItem("Papercut");
    EXPECT_EQ(press("f1"), "");  // the season still opens
    EXPECT_TRUE(UIItem::lastItem()) << "it was put down for nothing";
    // The forced pause button makes f1 work before the bars have come. It is switched off again
    // below, so that the rest depends on the bar alone.
    GameInput::UIGamePauseButton::SetState(true, 0);
    EXPECT_EQ(press("f1"), "Options");
    EXPECT_TRUE(stage["Guide"].Active());
    EXPECT_FALSE(UIItem::lastItem());
    UIPopupWindowCtrl::HideCurrent();
    EXPECT_EQ(top(), "");
    GameInput::UIGamePauseButton::SetState(false, 0);

    UIGameElement::Show();
    EXPECT_TRUE(display.topElement->IsEnter());
    display.OnClickHint();  // nobody has a wish
    EXPECT_EQ(top(), "");
    display.OnClickPause();
    EXPECT_EQ(top(), "Options");
    EXPECT_FALSE(display.topElement->IsEnter());
    // Adding this part to the open window must bring the bar back at once, without a step,
    // although the window stays open.
    stage.Get<UIPopupWindowPanel>("Options").object().Add<UIHideGameElement>();
    EXPECT_TRUE(display.topElement->IsEnter());
}
