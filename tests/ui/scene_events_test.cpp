// What scene authors wire: moments, clicks, lights, numbers.
#include "engine/ui/image.h"
#include "engine/ui/selection.h"
#include "tests/stage.h"
#include "ui/click_events.h"
#include "ui/life_events.h"
#include "ui/signal_lights.h"
#include "ui/value_texts.h"
#include "ui/world_positions.h"

using engine::Vec2, engine::Vec3;

// The row makes its lights by copying the pattern. The calls are wired to Flame by name, yet each
// copy has to switch its own child, or the lights could not differ.
TEST(SignalLights, TellHowFarOneIs) {
    Stage stage(
        R"([{"name": "Row", "parts": [{"QvTool.SignalLightCtrl": {"poolItem": {"item01": "Light"}}}], "children": [
        {"name": "Light", "parts": [{"QvTool.SignalLight": {
            "lightOn": [{"on": "Flame", "call": "SetActive", "with": [true]}],
            "lightOff": [{"on": "Flame", "call": "SetActive", "with": [false]}]}}], "children": [{"name": "Flame"}]}]}])");
    auto& row = stage.Get<QvTool::SignalLightCtrl>("Row");
    // Draws one sign for each child in order: a dot if it is switched off, a star if its flame
    // burns, an o if it is dark. The pattern is the first child, so light 0 is the second sign.
    auto shown = [&] {
        std::string all;
        for (auto& light : stage["Row"].Children())
            all += !light->Active() ? '.' : light->Children()[0]->Active() ? '*' : 'o';
        return all;
    };
    row.InitCount(5);
    row.LightOn(4);
    EXPECT_EQ(shown(), ".oooo*");  // the pattern itself is no light
    // The two copies too many are switched off but stay as children, and the three in use start
    // dark again.
    row.InitCount(3);
    EXPECT_EQ(shown(), ".ooo..");
    row.LightOnCount(2);
    // With three lights in use the last index is 2, so this call changes nothing.
    row.LightOn(3);
    EXPECT_EQ(shown(), ".**o..");
    row.LightOff(0);
    EXPECT_EQ(shown(), ".o*o..");
}

TEST(LongClicks, HaveToBeHeld) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Pot", "parts": ["engine.Image", "QvTool.LongClickHandler"]}]}])");
    auto& pot = stage.Get<QvTool::LongClickHandler>("Pot");
    float progress = 0;
    int clicks = 0;
    pot.onProgress.Add({}, [&](float value) { progress = value; });
    pot.onClick.Add({}, [&] { clicks++; });
    // Game time stands still, so the hold has to be measured by time that the scale does not
    // touch.
    engine::now.timeScale = 0;
    auto mouse = stage.Mouse();
    stage.Step();
    auto hold = [&](int frames) {
        mouse.Press({960, 540});
        stage.Step(0.25f, frames);
    };
    // 11 * 0.25 = 2.75 seconds, reported as they are and too short for a click.
    hold(11);
    EXPECT_EQ(progress, 2.75f);
    mouse.Release();
    stage.Step();
    EXPECT_EQ(progress, 0);
    EXPECT_EQ(clicks, 0);
    pot.usePercent = true;
    // Five seconds are longer than the click needs. Progress is now a share that stops at 1, and
    // holding on brings no second click.
    hold(20);
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(clicks, 1);
    mouse.Release();
    stage.Step();

    hold(4);  // switched off meanwhile, it forgets the press
    pot.SetEnabled(false);
    EXPECT_EQ(progress, 0);
    pot.SetEnabled(true);
    // The mouse is still down for another five seconds, enough for a click if the old press still
    // counted.
    stage.Step(0.25f, 20);
    EXPECT_EQ(clicks, 1);
}

// Steps of 0.25 are counted against the delays. After five of them 1.25 seconds are over: Spark is
// off after its 1 second and Dark with it, while Lamp still waits for its 2.
TEST(SceneEvents, ComeAfterTheirDelay) {
    Stage stage(R"([{"name": "Lamp", "parts": [{"QvTool.OnEnableEvent": {"delay": 2}}]},
        {"name": "Spark", "parts": [{"QvTool.DeactiveCountTime": {"activeTime": 1}}]},
        {"name": "Petal", "parts": ["QvTool.DestroyCountTime"]},
        {"name": "Shadow", "parts": [{"QvTool.FollowActive": {"goFollower": "Dark", "goTarget": "Spark", "refreshOnUpdate": true}}]},
        {"name": "Dark", "active": false}])");
    int events = 0;
    stage.Get<QvTool::OnEnableEvent>("Lamp").onEnable.Add({}, [&] { events++; });
    stage.Step(0.25f, 3);
    EXPECT_TRUE(stage["Dark"].Active());
    stage["Lamp"].SetActive(false);
    stage["Lamp"].SetActive(true);  // both delays run on
    stage.Step(0.25f, 2);
    EXPECT_FALSE(stage["Dark"].Active());
    EXPECT_FALSE(stage["Spark"].Active());
    EXPECT_FALSE(engine::world.FindObject("Petal"));
    EXPECT_EQ(events, 0);
    // Now 3.75 seconds are over. The first delay ended at 2, the second began at 0.75 and ended at
    // 2.75.
    stage.Step(0.25f, 10);
    EXPECT_EQ(events, 2);
    stage["Lamp"].SetActive(false);
    stage["Lamp"].SetActive(true);
    // Lamp stays off this time, and 2.5 seconds pass without an event. A short switching off, as
    // above, does not stop a delay, but the object has to be on when it ends.
    stage["Lamp"].SetActive(false);
    stage.Step(0.25f, 10);
    EXPECT_EQ(events, 2);
}

TEST(SceneEvents, HandNumbersOnAsWords) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Volume", "parts": [{"engine.Slider": {"most": 200, "value": 100}}], "children": [
            {"name": "Words", "parts": ["engine.Text", "QvTool.UISliderValue"]}]},
        {"name": "Eggs", "parts": ["engine.Text", {"QvTool.IntConvertTextEvent": {"beforeText": "Eggs: ",
            "onTextChange": [{"on": "Eggs", "call": "SetText"}]}}]}]}])");
    // Words names no slider in the scene; it shows the one it is a child of.
    auto& words = stage.Get<QvTool::UISliderValue>("Words");
    stage.Step();
    stage.Get<engine::Slider>("Volume").Set(150);
    EXPECT_EQ(words.text->text, "150/200");
    struct {
        QvTool::UISliderValue::ShowType type;
        std::string format, shown;
    } rows[] = {{QvTool::UISliderValue::ShowType::Value_Max, "f1", "150.0/200.0"},
                {QvTool::UISliderValue::ShowType::Percentage, "f1", "75%"},
                {QvTool::UISliderValue::ShowType::Value, "", "150"},
                {QvTool::UISliderValue::ShowType::Value, "whole", "150.00"}};  // no format
    for (auto& row : rows) {
        words.showType = row.type;
        words.valueFormat = row.format;
        // The 0 does not appear in the text, which is built from the slider's own 150. As a
        // percentage that is 150 / 200 = 75%, without the decimal that f1 gives the other type.
        words.OnValueChange(0);
        EXPECT_EQ(words.text->text, row.shown);
    }
    // The scene gives SetText no fixed argument, so it receives the text that the event carries.
    stage.Get<QvTool::IntConvertTextEvent>("Eggs").SetValue(5);
    EXPECT_EQ(stage.Get<engine::Text>("Eggs").text, "Eggs: 5");
}

TEST(DefaultSelection, TellsAControlAnewThatItIsSelected) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Menu", "active": false, "parts": ["QvTool.DefaultSelection"], "children": [
            {"name": "Play", "parts": ["engine.Button", "QvTool.OnSelectListener"]}]}]}])");
    int told = 0;
    stage.Get<QvTool::OnSelectListener>("Play").eventOnSelect.Add({}, [&] { told++; });
    stage["Menu"].SetActive(true);
    EXPECT_EQ(engine::Selection::Current(), Ref(stage["Play"]));
    EXPECT_EQ(told, 1);
    auto& choice = stage.Get<QvTool::DefaultSelection>("Menu");
    // Play is still selected, so the selection itself does not change here; the listener has to be
    // told all the same.
    choice.SetEnabled(false);
    choice.SetEnabled(true);
    EXPECT_EQ(told, 2);
}

// A camera of size 5.4 sees 10.8 units over the height of 1080, which makes 100 canvas units one
// unit of the scene. The Bag at 300, 200 is therefore at 3, 2, and its depth of -5 lies 5 in front
// of the camera.
TEST(WorldPositions, LeadThingsOfTheSceneToACanvas) {
    Stage stage(
        R"([{"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}]},
        {"name": "Petal", "parts": ["QvTool.Demo_UIWorldPos"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Bag", "parts": [{"engine.UIRect": {"position": [300, 200]}}, {"QvTool.UIWorldPos": {"posName": "demo"}}]}]}])");
    stage.Step();
    auto at = QvTool::UIWorldPos::Get("demo")->WorldPos();
    EXPECT_NEAR(at.x, 3, 0.001f);
    EXPECT_NEAR(at.y, 2, 0.001f);
    EXPECT_NEAR(at.z, -5, 0.001f);
    // An unknown name gives the zero point and logs one error, which is taken out and compared
    // here.
    EXPECT_EQ(QvTool::UIWorldPos::GetPos("gone", stage["Petal"]), Vec3());
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"Don't find to ui pos gone"});
    auto& petal = *stage["Petal"].Components()[0];
    // The operation is looked up by its name and its count of arguments. typeid sees the real
    // class through the reference, so the test can do without naming that type.
    engine::Type::Of(typeid(petal)).FindOperation("BtnToUI", 0)->call(&petal, nullptr);
    // 1.25 seconds are enough for Petal to arrive at the Bag.
    stage.Step(0.25f, 5);
    EXPECT_NEAR(stage["Petal"].Position().x, 3, 0.001f);
}
