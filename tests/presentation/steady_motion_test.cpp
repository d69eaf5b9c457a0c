/*
 * Moves and turns objects at a steady pace and checks where they stand after a number of frames.
 * QvTranslate starts by itself with moveOnEnable or when asked through Begin or BeginByAdd, and
 * ends in one of two ways, either with the frame that uses up its time or exactly at its goal.
 * QvRotate turns without end, on scaled or unscaled time.
 */
#include "presentation/steady_motion.h"

#include "tests/stage.h"

using engine::Vec3;

TEST(SteadyMotion, EndsWithItsFrameOrExactlyAtItsPlace) {
    Stage stage(R"([
        {"name": "Raft", "parts": [{"QvTool.QvTranslate": {"moveOnEnable": true, "displacement": [2, 0]}}]},
        {"name": "Leaf", "angle": 90, "parts": [{"QvTool.QvTranslate": {"displacement": [2, 0]}}]},
        {"name": "Gate", "parts": [{"QvTool.QvTranslate": {"moveOnEnable": true, "isDisplacement": false, "addPos": [2, 0]}}]}])");
    // Both cover 2 units in a second, which is 0.6 in a step of 0.3. The fourth step crosses the
    // end at 1.2 seconds: Raft takes that frame in full and stops at 2.4, while Gate is set on 2.
    // The fifth shows that both have stopped.
    const std::vector<float> raft{0.6f, 1.2f, 1.8f, 2.4f, 2.4f}, gate{0.6f, 1.2f, 1.8f, 2, 2};
    for (std::size_t i = 0; i < raft.size(); i++) {
        stage.Step(0.3f);
        EXPECT_NEAR(stage["Raft"].Position().x, raft[i], 1e-5f) << i;
        EXPECT_NEAR(stage["Gate"].Position().x, gate[i], 1e-5f) << i;
        EXPECT_EQ(stage["Leaf"].Position(), Vec3());  // nobody has asked it to
    }
    stage.Get<QvTool::QvTranslate>("Leaf").Begin();
    stage.Step(0.5f);
    // Half a second is a distance of 1. Leaf is turned by 90 degrees, so its own x axis points up.
    EXPECT_TRUE(Near(stage["Leaf"].Position(), Vec3(0, 1)));  // along its own axes
}

TEST(SteadyMotion, MovesWhoeverIsAskedAsSoonAsItAppears) {
    Stage stage(R"([{"name": "Boat", "active": false, "parts": ["QvTool.QvTranslate"]}])");
    stage["Boat"].SetActive(true);
    // Asked before its first frame. The five steps make 1.25 seconds, more than the one it needs,
    // and it still has to end exactly on 4.
    stage.Get<QvTool::QvTranslate>("Boat").BeginByAdd({4, 0}, 1);
    stage.Step(0.25f, 5);
    EXPECT_EQ(stage["Boat"].Position(), Vec3(4, 0));
}

TEST(SteadyMotion, TurnsForADayWithoutGrowing) {
    Stage stage(R"([{"name": "Mill", "scale": 2, "parts": [{"QvTool.QvRotate": {"rotateSpeed": [0, 0, 90]}}]},
        {"name": "Still", "parts": [{"QvTool.QvRotate": {"rotateSpeed": [0, 0, 90], "ignoreTimeScale": true}}]}])");
    stage.Step();
    EXPECT_NEAR(stage["Mill"].Angles().z, 22.5f, 0.001f);
    // With the time scale at 0 Mill stands still, while Still ignores the scale and turns on by
    // another 22.5 degrees.
    engine::now.timeScale = 0;
    stage.Step();
    EXPECT_NEAR(stage["Mill"].Angles().z, 22.5f, 0.001f);
    EXPECT_NEAR(stage["Still"].Angles().z, 45, 0.001f);
    engine::now.timeScale = 1;
    // 200 seconds at 90 degrees each are 50 full turns. Rounding errors of 20000 small turns must
    // not add up in the axes, whose length is the scale of 2.
    stage.Step(0.01f, 20000);
    EXPECT_NEAR(Length(stage["Mill"].Place().x), 2, 1e-4f);
}
