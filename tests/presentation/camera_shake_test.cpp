/*
 * Checks how the view is shaken while the camera's object stays where it is. The fixture sets up
 * the main camera; shakes are started through CameraShakeCtrl and cancelled through CameraShake,
 * and the tests measure how far the view is from the object. Shakes that run together are
 * averaged. The view has to come back to rest whether a shake runs out, is cancelled at once or
 * over a time, or has its camera switched off.
 */
#include "presentation/camera_shake.h"

#include "engine/physics/collider.h"
#include "tests/stage.h"

using engine::Vec2;
using QvTool::CameraShake, QvTool::CameraShakeCtrl;

static constexpr float frame = 1 / 60.0f;

/// A camera at [3, 1] that shakes.
struct Shaking : Stage {
    // The parts are appended to the camera's list, so the text has to begin with a comma.
    explicit Shaking(const std::string& parts = "")
        : Stage(R"([{"name": "Camera", "tag": "MainCamera", "at": [3, 1, -10],
                     "parts": ["engine.Camera", "QvTool.CameraShake")" +
                parts + "]}]") {
        Step(frame, 2);
    }
    /// How far the view is away from the camera's own place.
    Vec2 Away() const {
        auto& camera = Get<engine::Camera>("Camera");
        return camera.From().origin.xy() - camera.object().Position().xy();
    }
};

TEST(CameraShake, GetsWeakerAndEndsWithoutMovingTheCamera) {
    Shaking stage;
    int ended = 0;
    CameraShakeCtrl::Shake(QvTool::ShakeParams(), [&] { ended++; });
    stage.Step(frame);
    // The view may go to either side, so only the size of the shift is compared.
    EXPECT_NEAR(std::abs(stage.Away().x), 0.583f, 0.001f);
    EXPECT_NEAR(std::abs(stage.Away().y), 0.141f, 0.001f);
    stage.Step(frame, 5);  // the same moment of the second time
    // One round takes five frames, and the second is weaker by a fifth: 0.583 * 0.8 is about
    // 0.466.
    EXPECT_NEAR(std::abs(stage.Away().x), 0.583f * 0.8f, 0.001f);
    stage.Step(frame, 4);
    EXPECT_TRUE(CameraShake::isShaking());
    EXPECT_EQ(ended, 0);
    // The eleventh frame: two rounds of five, then the one in which the end is told.
    stage.Step(frame);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(CameraShake::isShaking());
    EXPECT_EQ(stage.Away(), Vec2());
    EXPECT_EQ(stage["Camera"].Position(), engine::Vec3(3, 1, -10));
}

TEST(CameraShake, IsKnownByNameAndAveragedWithOthers) {
    Shaking stage(R"(, {"QvTool.CameraShakeCtrl": {"shakes": [{"name": "Still", "shakeAmount": [0, 0, 0]}]}})");
    CameraShakeCtrl::Shake("Unknown");
    EXPECT_EQ(stage.TakeLog().back(), "not found shake : Unknown");
    CameraShakeCtrl::Shake("Still");
    stage.Step(frame);
    // The unknown name was logged but shakes all the same, with the default values. Averaged with
    // the zero of Still, half of its 0.583 is left.
    EXPECT_NEAR(std::abs(stage.Away().x), 0.583f / 2, 0.001f);
}

static QvTool::ShakeParams Endless() {
    QvTool::ShakeParams shake;
    // With so many rounds and no decay, such a shake neither ends nor weakens by itself within a
    // test; what changes is due to the cancelling.
    shake.numberOfShakes = 1000;
    shake.decay = 0;
    return shake;
}

TEST(CameraShake, CanBeCancelledAtOnceOrOverATime) {
    Shaking stage;
    auto endless = Endless();
    CameraShakeCtrl::Shake(endless);
    stage.Step(frame);
    float before = stage.Away().x;
    CameraShake::CancelShake(0.25f);
    stage.Step(0.125f);
    // The sign counts here: the view glides home from where the cancelling met it, without
    // swinging on. Half of the 0.25 s leaves half of the way.
    EXPECT_NEAR(stage.Away().x, before / 2, 0.001f);
    stage.Step(0.125f);
    EXPECT_EQ(stage.Away(), Vec2());
    EXPECT_FALSE(CameraShake::isShaking());

    CameraShakeCtrl::Shake(endless);
    stage.Step(frame);
    CameraShake::CancelShake();
    EXPECT_EQ(stage.Away(), Vec2());
    CameraShakeCtrl::Shake(endless);
    stage["Camera"].SetActive(false);
    EXPECT_EQ(stage.Away(), Vec2());

    stage["Camera"].SetActive(true);
    CameraShakeCtrl::Shake(endless);
    stage.Step(frame);
    CameraShake::CancelShake(2);
    stage.Step(frame);
    QvTool::ShakeParams brief;
    brief.numberOfShakes = 1;
    CameraShakeCtrl::Shake(brief);  // it ends while the other one still fades
    stage.Step(frame, 12);
    stage["Camera"].SetActive(false);
    EXPECT_EQ(stage.Away(), Vec2());
}

TEST(CameraShake, GoesOnIfItBeginsWhileOthersAreCancelled) {
    Shaking stage;
    auto endless = Endless();
    CameraShakeCtrl::Shake(endless);
    stage.Step(frame);
    CameraShake::CancelShake(0.25f);
    stage.Step(frame);
    CameraShakeCtrl::Shake(endless);
    // Half a second is twice the time of the cancelling, so the earlier shake is gone and the view
    // is moved by the later one alone.
    stage.Step(frame, 30);
    EXPECT_NE(stage.Away(), Vec2());
    CameraShake::CancelShake();
    EXPECT_EQ(stage.Away(), Vec2());
}
