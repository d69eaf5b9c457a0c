/*
 * Runs actions from a machine's state and compares what is then on the screen with a list of
 * words. Each case writes its actions into the state Act, builds a new Stage with the bars, pause
 * button, bubble and options that they can reach, and switches the machine to Act, which returns
 * to Idle by itself. The words are put together in the order bar, title, items, pause, guide,
 * wish, and an expected string must keep to it.
 */
#include "engine/machine/machine.h"
#include "front_end/status_display.h"
#include "scene_play/bubbles.h"
#include "scene_play/item_bar.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/time/game_clock.h"
#include "ui/popup_windows.h"

TEST(StatusActions, ClearTheScreenForAGameInTheScene) {
    // The check comes one second after Act begins, four steps of 0.25 s. A delayForcePause of 9
    // hasn't run out by then, so no pause is seen. One of 0.5 has, but the second action in the
    // same state must have called it off. SetTopElementState with showState false takes the bar
    // and the title but leaves the items, and with the bar hidden OpenPauseGUIDE opens nothing.
    struct {
        std::string actions, seen;
    } cases[] = {
        {R"({"GameActions.SetTopElementState": {}})", "bar, title, items"},
        {R"({"GameActions.SetTopElementState": {"showState": false}})", "items"},
        {R"({"GameActions.SetTopElementState": {"showState": false, "forceClickPause": true}})", "items, pause"},
        {R"({"GameActions.SetTopElementState": {"showState": false, "forceClickPause": true, "delayForcePause": 9}})",
         "items"},
        {R"({"GameActions.SetTopElementState": {"forceClickPause": true, "delayForcePause": 0.5}}, {"GameActions.SetTopElementState": {}})",
         "bar, title, items"},
        {R"({"GameFlow.SetUIItemState": {}})", "bar, title"},
        {R"({"QvTool.Actions.OpenPauseGUIDE": {}})", "guide"},
        {R"({"GameActions.SetTopElementState": {"showState": false}}, {"QvTool.Actions.OpenPauseGUIDE": {}})", "items"},
        {R"({"GameFlow.PM_SetBubble_Side": {"target": "Farmer", "id": "SS_Mooli"}})", "bar, title, items, wish"},
        {R"({"GameFlow.PM_SetBubble_Side": {"target": "Farmer", "id": "SS_Mooli"}}, {"GameFlow.PM_SetBubble_Side": {"target": "Farmer", "isShow": false}})",
         "bar, title, items"}};
    for (auto& [actions, seen] : cases) {
        // The two real files are read before the Content is constructed and are handed on
        // unchanged beside the machine written for this case.
        Content content{{"GlobalParams.asset.json", *engine::ReadContent("GlobalParams.asset.json")},
                        {"input/GamePlayMap.asset.json", *engine::ReadContent("input/GamePlayMap.asset.json")},
                        {"machines/story.machine.json",
                         R"({"states": {"Idle": {}, "Act": {"do": [)" + actions + R"(], "then": "Idle"}}})"}};
        Stage stage(R"([{"name": "Story", "parts": [{"engine.Machine": {"file": "story"}}]}, {"name": "Farmer"},
            {"parts": [{"BubbleManager": {"preBubble_Side": "Bubble"}}], "children": [{"name": "Bubble", "active": false, "parts": ["Bubble"]}]},
            {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
              {"name": "Bar", "parts": ["UIGameElement"]}, {"name": "Title", "parts": ["UIGameElement"]}, {"name": "Strip", "parts": ["UIGameElement"]},
              {"name": "Display", "parts": [{"UIMainPanel": {"topElement": "Bar", "pauseButton": "Pause", "prbOptions": "Options"}}]},
              {"name": "Pause", "parts": ["engine.UIRect", {"GameInput.UIGamePauseButton": {"forceClickFollowTarget": "Canvas"}}]},
              {"name": "Solar term", "parts": [{"UIFlowTipCtrl": {"tipElement": "Title"}}]},
              {"name": "Items", "parts": [{"UIItemCtrl": {"geItem": "Strip"}}]},
              {"name": "Windows", "parts": ["QvTool.UIPopupWindowCtrl"]},
              {"name": "Options", "active": false, "parts": ["engine.UIRect", "QvTool.UIPopupWindowPanel", {"GameFlow.UIOptionsPanel": {"goGuide": "Guide"}}],
               "children": [{"name": "Guide", "active": false}]}]}])");
        QvTime::Load();
        stage.Step(0.25f, 4);
        // Each element gets the same rule, to be there while no window is open. That is why the
        // case that opens the guide expects "guide" alone, without bar, title or items.
        for (auto& element : engine::world.FindAll<UIGameElement>())
            element->onInternalState = [] { return !QvTool::UIPopupWindowCtrl::HasWindow(); };
        // All elements are brought in before the actions run, so one that is missing afterwards
        // was taken away by them.
        UIGameElement::Show();
        stage.Get<engine::Machine>("Story").SetState("Act");
        stage.Step(0.25f, 4);
        std::string now;
        auto add = [&](const char* what, bool isSo) {
            if (isSo) now += (now.empty() ? "" : ", ") + std::string(what);
        };
        add("bar", stage.Get<UIGameElement>("Bar").IsEnter());
        add("title", stage.Get<UIGameElement>("Title").IsEnter());
        add("items", stage.Get<UIGameElement>("Strip").IsEnter());
        add("pause", stage.Get<GameInput::UIGamePauseButton>("Pause").isForceClick());
        add("guide",
            QvTool::UIPopupWindowCtrl::HasWindow() && engine::world.FindAll<GameFlow::UIOptionsPanel>().size() > 0);
        // A bubble counts only while it follows the farmer. The model bubble in the scene follows
        // nobody and can't be mistaken for a wish, and an action with isShow false has to end the
        // following.
        bool wishes = false;
        for (auto& bubble : engine::world.FindAll<Bubble>())
            wishes |= bubble->follow && bubble->follow->name == "Farmer";
        add("wish", wishes);
        EXPECT_EQ(now, seen) << actions;
    }
}
