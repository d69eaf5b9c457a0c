/*
 * Presses the buttons of a theatre scene, where each card has an act that a first press starts and
 * a second one ends. One test compares the act's objects and the player's marks before and after.
 * The other breaks into each act with the next and then looks at what they share: the camera, the
 * volumes and the light.
 */
#include "audio/sound_manager.h"
#include "engine/machine/machine.h"
#include "engine/ui/selectable.h"
#include "presentation/lights/light_manager.h"
#include "progress/collection_data.h"
#include "scene_play/scene_camera.h"
#include "tests/stage.h"

using engine::Button, engine::Machine;

/// All that an act may change for good: where its things stand, whether they are there, and what the player has done.
static std::string Picture(const Object& object) {
    // Three decimals leave out the tiny remains of a motion that would make equal places differ as
    // text.
    auto at = object.LocalPosition();
    auto text = fmt::format("{} {:.3f} {:.3f} {}\n", object.name, at.x, at.y, object.Active());
    for (auto& child : object.Children()) text += Picture(*child);
    return text;
}

TEST(Theatre, EveryActEndsAsItBegan) {
    Stage stage("Theatre");
    stage.Step(0.25f, 3);
    for (auto& card : stage["Playbill/Acts"].ChildList()) {
        SCOPED_TRACE(card->name);
        // The card's machine holds a reference to its act in a variable, hence the two stars: one
        // for the variable, one for the reference.
        auto& act = **card->Get<Machine>()->Find<Ref<Object>>("act");
        auto before = Picture(act);
        auto marks = CollectionData::instance().DictMark->Text();
        // The second round starts from what the first has left, so anything not put back shows
        // here too.
        for (int time = 1; time <= 2; time++) {
            card->Get<Button>()->Press();
            stage.Step(0.25f, 30);
            EXPECT_NE(Picture(act), before);
            card->Get<Button>()->Press();
            stage.Step(0.25f, 12);
            EXPECT_EQ(Picture(act), before);
            EXPECT_EQ(CollectionData::instance().DictMark->Text(), marks);
        }
    }
}

TEST(Theatre, GivesThePlayerBackAllThatItsActsHaveTaken) {
    Stage stage("Theatre");
    stage.Step(0.25f, 12);
    // Only the act begun last is still open at the end, and it is ended by the button that began
    // it.
    Ref<Object> last;
    for (auto& card : stage["Playbill/Acts"].ChildList()) {
        card->Get<Button>()->Press();  // each is left in the middle for the next one
        stage.Step(0.25f, 6);
        last = card;
    }
    EXPECT_NEAR(stage["Left half"].LocalScale().x, 0.17f, 0.001f);  // nobody plays behind the curtain
    last->Get<Button>()->Press();
    stage.Step(0.25f, 12);
    auto& camera = stage.Get<RTS_Camera>("Camera");
    EXPECT_TRUE(camera.CanCtrlCam() && stage.Get<engine::SceneHitTester>("Camera").Enabled());
    EXPECT_NEAR(Length(stage["Camera"].Position().xy()), 0, 0.1f);
    EXPECT_NEAR(camera.CurHeight(), 5.4f, 0.05f);
    EXPECT_EQ(QvTool::SoundManager::externalMusicPercent, 1);
    EXPECT_EQ(QvTool::SoundManager::externalSoundPercent, 1);
    EXPECT_EQ(stage.Get<GameFlow::LightManager>("Daylight").sceneState(), SceneState::Daytime);
}
