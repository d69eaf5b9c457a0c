/*
 * Puts yes-or-no questions to the player through two pictures, Erase and Begin, and checks that
 * each question brings one answer and then closes. Both name the same template, so one Question
 * object serves them in turn and must drop what the last asker set. Ask opens a question, Answer
 * presses a button and returns what the listeners wrote into answers. The windows themselves lie
 * on the popup stack, which the scene takes from its own template.
 */
#include "ui/questions.h"

#include "engine/data/assets.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "tests/stage.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl;

struct Questions : testing::Test {
    Stage stage{R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Erase", "parts": ["engine.Image", {"QvSystem.TapOpenCommonPopupPanel": {
            "prefabPanel": "popups/question.template", "keyDesc": "AreYouSure", "hideCancel": true}}]},
        {"name": "Begin", "parts": ["engine.Image", {"QvSystem.TapOpenCommonPopupPanel": {
            "prefabPanel": "popups/question.template", "keyDesc": "NewGameTip"}}]},
        {"from": "templates/popup-windows.template"}]}])"};
    std::string answers;

    // Each asker signs its answers with its name, so a test can tell whose listener ran.
    Questions() {
        for (std::string name : {"Erase", "Begin"}) {
            auto& asks = stage.Get<QvSystem::TapOpenCommonPopupPanel>(name);
            asks.eventOnOk.Add({}, [this, name] { answers += name + " yes, "; });
            asks.eventOnCannel.Add({}, [this, name] { answers += name + " no, "; });
        }
        stage.Step();
    }
    // Opens by submitting, as a key or gamepad would, then waits half a second so that the
    // question takes input.
    void Ask(const std::string& name) {
        QvTool::QvExtension::OnSubmitHandle(stage[name]);
        stage.Step(0.25f, 2);
    }
    // Presses the button directly, whether or not a pointer could reach it, and gives the window a
    // second to close. An empty result means that nobody was answered.
    std::string Answer(const std::string& button) {
        stage.Get<engine::Button>(button).Press();
        stage.Step(0.25f, 4);
        return std::exchange(answers, {});
    }
    // Question is put into the scene by the first Ask and stays there inactive once closed, so ask
    // before calling this.
    bool IsOpen() { return stage["Question"].Active(); }
};

TEST_F(Questions, RunOneAnswerAndClose) {
    engine::PointerEvent rightClick;
    // Button 1 is the right one, which must not open anything.
    rightClick.button = 1;
    QvTool::QvExtension::OnPointerClickHandle(stage["Erase"], rightClick);
    EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
    Ask("Erase");
    EXPECT_FALSE(stage["Cancel"].Active());
    EXPECT_EQ(stage.Get<engine::Text>("Question/Words").text, "Erase all saved data? This can't be undone.");
    EXPECT_EQ(Answer("OK"), "Erase yes, ");
    EXPECT_FALSE(IsOpen());

    Ask("Begin");
    // Erase hid Cancel on the same object; Begin has to bring it back.
    EXPECT_TRUE(stage["Cancel"].Active());
    EXPECT_EQ(Answer("Cancel"), "Begin no, ");
    EXPECT_FALSE(IsOpen());

    Ask("Begin");
    // The cross closes the question without running either answer.
    EXPECT_EQ(Answer("Windows/Close"), "");
    EXPECT_FALSE(IsOpen());
}

TEST_F(Questions, LetAGamepadBeginWhereNothingIsLost) {
    GameInput::GameInputManager::SetInputMode(GameInput::InputMode::GamePad);
    // Begin comes again after Erase to show that the choice of the first button follows each
    // question anew.
    for (auto [name, selected] : {std::pair{"Begin", "Cancel"}, {"Erase", "OK"}, {"Begin", "Cancel"}}) {
        Ask(name);
        EXPECT_EQ(engine::Selection::Current(), Ref(stage[selected])) << name;
        if (selected == std::string("Cancel"))  // and not to the shade behind both
            EXPECT_EQ(stage.Get<engine::Button>("Cancel").Neighbour({1, 0}), Ref(stage.Get<engine::Button>("OK")));
        // Closes the question, so that the next round opens a fresh one.
        Answer("OK");
    }
}

/// Whatever the player does beneath them: a cursor that he leads there would press what lies under it.
TEST_F(Questions, HaveKeysAndGamepadToThemselves) {
    using enum GameInput::GamePlayInputType;
    GameInput::GameInputManager::Load();
    // Five sets of keys, each with keyboard and gamepad, make ten rounds.
    for (auto keys : {GamePlay, Puzzle, Puzzle_Item, Puzzle_Cursor, Menu})
        for (bool byPad : {false, true}) {
            auto press = [&](const char* key, const char* button) {
                auto buttons = byPad ? stage.Pad() : stage.Keyboard();
                buttons.Press(byPad ? button : key);
                stage.Step(0.05f, 2);
                buttons.Release(byPad ? button : key);
                stage.Step(0.05f, 20);
            };
            GameInput::GamePlayInput::SwitchAction(keys);
            // Pressed before the question, so that whatever it sets off in this set of keys is
            // under way when the question opens.
            press("f", "leftShoulder");
            Ask("Begin");
            press("enter", "buttonSouth");
            // Cancel is where the question begins, so one confirming press means no. A second
            // answer would show here as well.
            EXPECT_EQ(std::exchange(answers, {}), "Begin no, ") << int(keys) << byPad;
        }
}

TEST_F(Questions, CanFollowEachOther) {
    // Opens Erase's question from within Begin's answer, on the object that is about to close.
    // That close must not take the new question with it.
    stage.Get<QvSystem::TapOpenCommonPopupPanel>("Begin").eventOnOk.Add(
        {}, [this] { stage.Get<QvSystem::TapOpenCommonPopupPanel>("Erase").OpenPanel(); });
    Ask("Begin");
    EXPECT_EQ(Answer("OK"), "Begin yes, ");
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(Answer("OK"), "Erase yes, ");
    EXPECT_FALSE(IsOpen());
}

TEST_F(Questions, KeepPlainWordsInEveryLanguage) {
    Ask("Begin");
    auto& question = stage.Get<QvSystem::UICommonPopupPanel>("Question");
    // false marks the words as plain text, so the change of language leaves them alone; true makes
    // them a key that is looked up in the current language.
    question.SetDesc(false, "Lily?");
    QvSystem::StaticLanguage::SetLanguage(QvSystem::LanguageType::Jp);
    EXPECT_EQ(question.textDesc->text, "Lily?");
    question.SetDesc(true, "Done");
    EXPECT_EQ(question.textDesc->text, "完了");
}

TEST_F(Questions, KeepWhatLiesBehindThemOutOfReach) {
    GameInput::GameInputManager::instance()->SetInputMode(GameInput::InputMode::GamePad);
    Ask("Begin");
    auto asked = stage.Get<engine::Text>("Question/Words").text;
    // Selects the asker behind the question by force. If the press got through, Erase would
    // replace the words with its own.
    engine::Selection::Select(stage["Erase"]);
    stage.Pad().Press("buttonSouth");
    stage.Step(0.25f, 2);
    EXPECT_EQ(stage.Get<engine::Text>("Question/Words").text, asked);
}

TEST_F(Questions, TakeOneAnswerFromAnImpatientPlayer) {
    Ask("Begin");
    // No frame passes between the three, so the question is still closing when the second and
    // third arrive.
    for (auto button : {"OK", "OK", "Cancel"}) stage.Get<engine::Button>(button).Press();
    EXPECT_EQ(answers, "Begin yes, ");
}

TEST_F(Questions, LeaveAWindowAloneThatTheirAnswerOpens) {
    stage.Get<QvSystem::TapOpenCommonPopupPanel>("Begin").eventOnOk.Add(
        {}, [] { UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("popups/letter.template")); });
    Ask("Begin");
    Answer("OK");
    EXPECT_FALSE(IsOpen());
    // Question closes after Letter has opened, so its end must remove Question alone and leave
    // shade and cross to Letter.
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Letter"]));
    EXPECT_TRUE(stage["Windows/Shade"].Active());
    EXPECT_EQ(stage.Get<engine::Image>("Windows/Close").colour.a, 1);
}

TEST(DialogCanvas, TakesTheCameraWithoutEffects) {
    Stage stage("Spring");
    auto& canvas = engine::world.NewObject("Question");
    // Added after the scene has loaded, with no camera of its own; within one frame the part has
    // to find the one named below.
    canvas.Add<engine::Canvas>().kind = engine::CanvasKind::Camera;
    canvas.Add<QvSystem::SetDialogCanvasCamera>().canvas = canvas.Get<engine::Canvas>();
    stage.Step();
    EXPECT_EQ(canvas.Get<engine::Canvas>()->camera, Ref(stage.Get<engine::Camera>("Always sharp")));
}
