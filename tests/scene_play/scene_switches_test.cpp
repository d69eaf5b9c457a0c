/*
 * Puts one machine action at a time into a small machine file, lets a switch object run it, and
 * compares a sentence about the scene with the expected one. The content comes first because the
 * machine is found in it by name. Then the pot is moved from 1 to 5, the machine enters "Act", and
 * two seconds pass before the state is read back.
 */
#include <fmt/format.h>

#include "engine/machine/machine.h"
#include "presentation/figure_facing.h"
#include "presentation/followers.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/game_elements.h"
#include "tests/content.h"
#include "tests/stage.h"

TEST(SceneSwitches, ObeyMachines) {
    struct {
        std::string action, seen;
    } cases[] = {
        {R"({"GameActions.PM_SetDragDropState": {"group": 7}})", "pot at 5, open"},
        {R"({"GameActions.PM_SetDragDropState": {"group": 7, "target": "EnableAndReset"}})", "pot at 1, open"},
        {R"({"GameActions.PM_SetDragDropState": {"group": 7, "target": "ResetToBeginning"}})", "pot at 1"},
        {R"({"SetFaceDirection": {"gameObject": "Hen"}})", "pot at 5, hen turned"},
        {R"({"SetFaceDirection": {"gameObject": "Hen", "toggleDir": false, "dirLeft": true}})", "pot at 5, hen turned"},
        {R"({"SwitchQvFollow": {"gameObject": "Hen", "Enable": false}})", "pot at 5, hen stays"},
        {R"({"GameFlow.SetUIElementState": {}})", "pot at 5, bars"}};
    for (auto& [action, seen] : cases) {
        Content content{
            {"GlobalParams.asset.json", *engine::ReadContent("GlobalParams.asset.json")},
            {"machines/switch.machine.json", R"({"states": {"Idle": {}, "Act": {"do": [)" + action + "]}}}"}};
        Stage stage(R"([{"name": "Pot", "at": [1, 0], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 7}}]},
                        {"name": "Hen", "parts": ["Sprite2dTransF", "QvTool.QvFollowPos"]},
                        {"name": "Switch", "parts": [{"engine.Machine": {"file": "switch"}}]}])");
        stage.Step();
        stage["Pot"].SetPosition({5, 0});
        stage.Get<engine::Machine>("Switch").SetState("Act");
        stage.Step(0.25f, 8);
        // The pieces are joined in a fixed order and compared as a whole, so a row also fails on
        // an effect it does not name: "pot at 5, bars" would not match if the drag trigger had
        // opened too. Rounding lets 4.98 count as 5.
        std::string now = fmt::format("pot at {:.0f}", stage["Pot"].Position().x);
        if (stage.Get<DragTrigger>("Pot").IsEnable()) now += ", open";
        if (stage.Get<Sprite2dTransF>("Hen").CurDirIsLeft()) now += ", hen turned";
        if (!stage.Get<QvTool::QvFollowPos>("Hen").Enabled()) now += ", hen stays";
        if (UIGameElement::GlobalStateIsShow) now += ", bars";
        EXPECT_EQ(now, seen) << action;
    }
}
