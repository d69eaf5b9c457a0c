/*
 * Presses buttons on a canvas, by pointer or by a direct call, and looks at what follows: the
 * clipboard, the active scene, the wish to quit. The middle of the canvas is at 960, 540, so a
 * button without a position is hit there and one at -300 is hit at 660.
 */
#include "ui/buttons.h"

#include "engine/application/application.h"
#include "engine/data/scenes.h"
#include "engine/ui/pointers.h"
#include "tests/stage.h"

using engine::application;

TEST(Buttons, CopyTextsAndOpenScenes) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Copy", "parts": ["engine.Image", {"engine.UIRect": {"position": [-300, 0]}},
            {"QvTool.UIBtnCopyText": {"textTarget": "Version"}}]},
        {"name": "Version", "parts": [{"engine.Text": {"text": "1.2"}}]},
        {"name": "Go", "parts": ["engine.Image", {"QvTool.UIBtnLoadScene": {"sceneName": "Second"}}]}]}])");
    stage.Step();
    auto click = [](engine::Vec2 at, int button) {
        engine::PointerInput input{at, {}, {}};
        input.buttons[button] = {true, true};
        StepPointer(0, input);
    };
    // The same spot with button 1 copies nothing; button 0 does.
    click({660, 540}, 1);
    EXPECT_EQ(application->Clipboard(), "");
    click({660, 540}, 0);
    EXPECT_EQ(application->Clipboard(), "1.2");
    click({960, 540}, 0);
    stage.Step();
    EXPECT_EQ(engine::world.ActiveScene().name, "Second");
}

TEST(Buttons, EndTheGame) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Exit", "parts": ["engine.Image", "engine.Button", "QvTool.UIBtnExitGame"]}]}])");
    // The press asks the global application to quit, so a spare one takes the wish and the former
    // is put back.
    auto before = std::exchange(application, std::make_unique<engine::Application>());
    stage.Get<engine::Button>("Exit").Press();
    EXPECT_TRUE(application->Quits());
    application = std::move(before);
}
