#include "presentation/camera_shake.h"

#include "engine/data/random.h"
#include "engine/names/call.h"
#include "tests/stage.h"

using engine::Camera, engine::Vec2, engine::Vec3;
using QvTool::CameraShake, QvTool::CameraShakeCtrl;

static constexpr float frame = 1.0f / 60;

struct ShakenPlace : Stage {
    ShakenPlace()
        : Stage(
              R"([{"name": "Camera", "tag": "MainCamera", "at": [5, 0, -10], "parts": ["engine.Camera", "QvTool._CameraShake",
              {"QvTool.CameraShakeCtrl": {"shakes": [
                  {"name": "Drum", "numberOfShakes": 1, "shakeAmount": [0, 1], "distance": 1, "speed": 60},
                  {"name": "Gong", "numberOfShakes": 2, "shakeAmount": [0, 3], "rotationAmount": [0, 0, 10], "distance": 1, "speed": 60}]}}],
            "children": [{"name": "Sharp", "parts": ["engine.Camera"]}]}])") {
        Step(frame);
        shaker.cameras = {Get<Camera>("Camera")};
        shaker.allCameraShakesCompleted.Add({}, [this] { rests++; });
    }
    CameraShake& shaker = Get<CameraShake>("Camera");
    int rests = 0;
    /// How far the picture has moved, whatever its direction.
    Vec2 Away(std::string_view camera = "Camera") const {
        auto way = Get<Camera>(camera).From().origin - (*this)["Camera"].Position();
        return {std::abs(way.x), std::abs(way.y)};
    }
};

TEST(CameraShake, SwingsWeakerAndWeakerWhileTheCameraStaysInItsPlace) {
    ShakenPlace stage;
    int calls = 0;
    CameraShakeCtrl::Shake("Thunder", [&] { calls++; });
    EXPECT_EQ(stage.TakeLog().back(), "not found shake : Thunder");  // then it is the default one
    const std::map<int, Vec2> expected{
        {0, {0, 0.6f}}, {1, {0.583f, 0.141f}}, {6, {0.467f, 0.113f}}, {10, {0.179f, 0.445f}}};
    for (int i = 0; i < 11; i++, stage.Step(frame)) {
        if (expected.contains(i)) {
            EXPECT_NEAR(stage.Away().x, expected.at(i).x, 0.001f) << i;
            EXPECT_NEAR(stage.Away().y, expected.at(i).y, 0.001f) << i;
        }
        EXPECT_EQ(stage["Camera"].Position(), Vec3(5, 0, -10));
        EXPECT_TRUE(CameraShake::isShaking() && calls == 0) << i;
    }
    EXPECT_TRUE(!CameraShake::isShaking() && calls == 1 && stage.rests == 1);
    EXPECT_EQ(stage.Away(), Vec2());
}

TEST(CameraShake, AveragesWhatShakesAtTheSameTime) {
    ShakenPlace stage;
    engine::random.Seed(1);
    auto signs = engine::random;  // both of them swing the same way
    CameraShakeCtrl::Shake("Drum");
    engine::random = signs;
    engine::Call(stage["Camera"], "Shake", {std::string("Gong")});  // as scenes do
    EXPECT_NEAR(Length(stage.Away()), 2, 1e-4f);
    stage.Step(frame, 8);  // the drum is over
    EXPECT_TRUE(CameraShake::isShaking() && stage.rests == 0);
    EXPECT_NEAR(Length(stage.Away()), 3 * std::cos(1.0f), 1e-4f);
    stage.Step(frame, 8);
    EXPECT_TRUE(!CameraShake::isShaking() && stage.rests == 1);
}

TEST(CameraShake, GivesTheCamerasBackWhateverEndsIt) {
    struct Case {
        const char* name;
        std::function<void(ShakenPlace&)> end;
        int frames;  // until all is quiet
    };
    for (auto& [name, end, frames] :
         std::initializer_list<Case>{{"at once", [](auto&) { CameraShake::CancelShake(); }, 0},
                                     {"in no time", [](auto&) { CameraShake::CancelShake(0); }, 0},
                                     {"gently", [](auto&) { CameraShake::CancelShake(0.25f); }, 16},
                                     {"switched off", [](auto& stage) { stage["Camera"].SetActive(false); }, 0}}) {
        ShakenPlace stage;
        int calls = 0;
        CameraShakeCtrl::Shake("Gong", [&] { calls++; });
        auto before = stage.Get<Camera>("Camera").From();
        end(stage);
        if (frames) {
            auto& from = stage.Get<Camera>("Camera").From();
            EXPECT_TRUE(Near(from.origin, before.origin) && Near(from.x, before.x)) << name;
            stage.Step(frame, frames / 2);
            EXPECT_NEAR(stage.Away().y, 1.5f, 0.2f) << name;
            EXPECT_TRUE(CameraShake::isCancelling()) << name;
            stage.Step(frame, frames - frames / 2);
        }
        EXPECT_EQ(stage.Away(), Vec2()) << name;
        EXPECT_FALSE(CameraShake::isShaking() || CameraShake::isCancelling()) << name;
        stage.Step(frame, 20);
        EXPECT_EQ(calls, 0) << name;
    }
}

TEST(CameraShake, OutlivesACameraThatIsDestroyed) {
    ShakenPlace stage;
    stage.shaker.cameras.push_back(stage.Get<Camera>("Sharp"));
    int calls = 0;
    CameraShakeCtrl::Shake("Gong", [&] { calls++; });
    stage.Step(frame);
    engine::world.Destroy(stage["Sharp"]);
    stage.Step(frame, 2);
    EXPECT_EQ(calls, 1);
    EXPECT_GT(stage.Away().y, 0);
    stage.Step(frame, 20);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(stage.Away(), Vec2());
}
