// What scene authors may write, by the names that they know.
#include "engine/ui/canvas.h"
#include "scene_play/flow_behaviour.h"
#include "tests/content.h"
#include "tests/stage.h"

// Each string is pasted into the parts of an object called Thing, so it may hold two parts with a
// comma between them, and a call on Thing reaches its own object. Thing is inactive and no frame
// is stepped: what counts is that the scene is read without a complaint.
TEST(Authors, AreUnderstood) {
    for (std::string part :
         {R"({"GameFlow.RandomListItem": {"id": "Faces"}})", R"({"QvTool._CameraShake": {"cameras": []}})",
          R"("QvTool.QvHandle")", R"("IOSGizmos")", R"("QvTool.GMLocalSpaceData")",
          R"({"QvTool.GridCenterLayoutGroup": {"m_CellSize": [60, 60], "m_Constraint": 1}})",
          R"({"UIGridText": {"alignment": "UpperLeft", "color": "#403020", "material": null, "raycastTarget": false}})",
          R"({"ShareSheetFunction": {"_androidList": "Thing"}})",
          R"({"QvTool.WayPoint": {"directionLineLength": 2, "useLongestRotation": true}},
             {"QvTool.WayBezier": {"lineColour": "#ff0000", "_storedArcLengths": [1.5]}})",
          R"({"QvTool.TweenTextEffectAlpha": {"tableEffect": {"Rows": [{"startIndex": 0, "lenght": 1}]}}})",
          R"({"GameFlow.MainCamSolidColorCtrl": {}}, {"ClickTrigger": {"eventOnClick": [
                {"on": "Thing", "call": "FadeToColor", "with": ["#ff0000"]}]}})",
          R"({"QvSystem.UIAchievementPanel": {}}, {"ClickTrigger": {"eventOnClick": [
                {"on": "Thing", "call": "OnClickTab", "with": [2]}]}})"}) {
        Stage stage(R"([{"name": "Thing", "active": false, "parts": [)" + part + "]}]");
        EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>()) << part;
    }
}

// Five ids in one scene are misspelt or unknown, and each must be named together with the table in
// which it was sought. One wrong id may not hide the next.
TEST(Authors, AreToldWhichIdNoTableKnows) {
    Stage stage(R"([{"name": "Farmer", "parts": [
        {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Lantren"}}},
        {"Flow_Behaviour": {"missionId": "S_Framer", "behaviours": [{"hintId": "SP0002",
            "action": {"actionType": "ShowBubble", "actionParam": "Rakke"},
            "conditionInfo": {"conditionType": "UseItem", "itemId": "Raek"}}]}}]}])");
    stage.Step();
    // The whole list is compared, so order and repeats matter too: the action's Rakke comes before
    // SP0002, although the scene names the hint first.
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{
                                      "no row Lantren in content/tables/items", "no row S_Framer in content/tables/missions",
                                      "no row Rakke in content/tables/tips", "no row SP0002 in content/tables/hints",
                                      "no row Raek in content/tables/items"}));
}
