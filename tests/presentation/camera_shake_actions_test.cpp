/*
 * Checks that a machine's action starts a shake of the camera by its name and lets the machine go
 * on at once.
 */
#include "engine/machine/machine.h"
#include "presentation/camera_shake.h"
#include "tests/content.h"
#include "tests/stage.h"

TEST(CameraShakeActions, AskForAShakeByNameAndDoNotWait) {
    Content content{{"machines/storm.machine.json", R"({"start": "Thunder", "states": {
        "Thunder": {"do": [{"QvTool.Actions.PM_CameraShake": {"shakeName": "Flash"}}], "then": "Silence"}, "Silence": {}}})"}};
    Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera", "QvTool.CameraShake",
                        {"QvTool.CameraShakeCtrl": {"shakes": [{"name": "Flash", "shakeAmount": [0, 1], "distance": 3}]}}]},
                    {"name": "Storm", "active": false, "parts": [{"engine.Machine": {"file": "storm"}}]}])");
    // Storm is still off in this step, so the camera gets a frame before the machine asks for a
    // shake.
    stage.Step(0.0f);
    stage["Storm"].SetActive(true);
    stage.Step(0.0f);
    EXPECT_EQ(stage.Get<engine::Machine>("Storm").ActiveState(), "Silence");
    // The camera stands at height 0 and no time has passed, so the view is off by the full
    // distance of 3, up or down.
    EXPECT_FLOAT_EQ(std::abs(stage.Get<engine::Camera>("Camera").From().origin.y), 3);
}
