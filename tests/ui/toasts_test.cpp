/*
 * Checks how toasts queue up, outlive their scene and fall back to the log. The tips go in through
 * static calls or a button, and the tests read the result from the toasts in the world or from the
 * stage's log.
 */
#include "ui/toasts.h"

#include "engine/data/scenes.h"
#include "engine/ui/canvas.h"
#include "tests/stage.h"

using QvTool::UIPopupTipCtrl;

/// What is on the paper of each toast that can be seen.
static std::string Seen() {
    std::string all;
    for (auto& toast : engine::world.FindAll<QvTool::UIPopupTipItem>())
        all += toast->object().Get<engine::CanvasGroup>()->alpha > 0 ? toast->txtTip->text + "," : "-,";
    return all;
}

TEST(Toasts, ComeOneAfterTheOtherWhileTheGameStandsStill) {
    Stage stage(R"([{"from": "templates/toasts.template"}])");
    UIPopupTipCtrl::SetTipInterval(0.5f);
    stage.Step(0.25f, 4);
    EXPECT_EQ(Seen(), "-,-,-,");
    // With game time stopped, the toasts must still run on real time.
    engine::now.timeScale = 0;
    for (auto words : {"a", "b", "c", "d"}) UIPopupTipCtrl::ShowTip(words);
    std::string seen;
    // The comma makes the frame pass first and reads the toasts after it.
    for (int frame = 0; frame < 10; frame++) seen += (stage.Step(), Seen()) + " ";
    // A new tip comes each third frame. There are three toasts, so the fourth tip takes the place
    // of the first.
    EXPECT_EQ(seen, "a,-,-, a,-,-, a,-,-, a,b,-, a,b,-, a,b,-, a,b,c, a,b,c, a,b,c, d,b,c, ");
}

TEST(Toasts, StayWhenTheirSceneGoes) {
    Stage stage(R"([{"from": "templates/toasts.template"}, {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Tell", "parts": ["engine.Button", {"QvSystem.UIBtnShowTip": {"tip": "Done"}}]}]}])");
    stage.Step(0.25f, 4);
    stage.Get<engine::Button>("Tell").Press();
    engine::LoadScene("ToolRoom", engine::LoadMode::Single);
    stage.Step(0.25f, 10);
    EXPECT_EQ(engine::world.FindAll<UIPopupTipCtrl>().size(), 1);  // the room's own took the place of the first
    EXPECT_NE(Seen().find("Done"), std::string::npos) << Seen();
    engine::LoadScene("Second", engine::LoadMode::Single);
    stage.Step(0.25f, 4);
    EXPECT_EQ(engine::world.FindAll<UIPopupTipCtrl>().size(), 1);
}

TEST(Toasts, GoToTheLogWhereNobodyShowsThem) {
    Stage stage;
    UIPopupTipCtrl::ShowTip("Hello");
    UIPopupTipCtrl::ShowLanguage("Done");
    UIPopupTipCtrl::SetMutiple(true);
    // Three calls but two lines: SetMutiple says nothing.
    EXPECT_EQ(stage.TakeLog(), (std::vector<std::string>{"UIPopupTipCtrl- Debug To -Hello", "Popup Tip Not Found"}));
}
