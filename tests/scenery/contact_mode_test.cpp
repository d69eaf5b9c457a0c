/*
 * Sends a mallet against a gong by a click and checks that the gong rings from the contact.
 */
#include "scenery/contact_mode.h"

#include "engine/animation/animator.h"
#include "scene_play/pointer_objects.h"
#include "tests/stage.h"

TEST(Gong, RingsWhenItsMalletMeetsIt) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]}, {"from": "terms/gong"}])");
    auto ring = [&] { return stage.Get<engine::Animator>("Gong").StateName() == "Ring"; };
    stage.Step(0.125f, 8);
    EXPECT_FALSE(ring());
    stage.Get<ClickTrigger>("Mallet").InternalClick();
    bool rang = false;
    // The ring may be over before the second has passed, so it is looked for after each step and
    // remembered.
    for (int i = 0; i < 8; i++) stage.Step(0.125f), rang |= ring();
    EXPECT_TRUE(rang);
    stage["Gong stand"].SetActive(false);
    // The setting is shared by the whole engine, so it must be ByScript once the gong stand is
    // switched off.
    EXPECT_EQ(engine::physicsSteps, engine::PhysicsSteps::ByScript);
}
