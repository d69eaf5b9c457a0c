/*
 * Opens and shuts three kinds of doors and checks their state together with the sounds they set
 * off. Directly asked, by InternalClick or SetState, a door obeys, while a pointer click may be
 * refused when an item has just been used.
 */
#include "scenery/doors.h"

#include "audio/sound_manager.h"
#include "scene_play/item_manager.h"
#include "tests/stage.h"

using QvTool::SoundManager;

// Names what is playing and then stops it, so the next call reports only what has begun since. The
// names come in the order of the list, not in the order they were heard.
static std::string Sounds() {
    std::string heard;
    for (std::string name : {"OpenDoor", "CloseDoor", "Bubble", "Page"})
        if (SoundManager::GetCurrentSoundPlay(name)) heard += name + " ";
    for (auto& name : {"OpenDoor", "CloseDoor", "Bubble", "Page"}) SoundManager::StopSound(name, true);
    return heard;
}

TEST(Doors, OpenAndCloseWithTheirSounds) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]}, {"from": "spring/doors#House door"}])");
    stage.Step();
    auto& door = stage.Get<AniDoorCtrl>("House door");
    auto& leaf = stage["House door/Left leaf"];
    struct Wish {
        bool open;
        std::string sounds;
    };
    // Each wish is made twice, and the repeated one must stay silent. An open leaf is drawn
    // narrow, below half its width.
    for (auto& [open, sounds] : {Wish{true, "OpenDoor "}, Wish{true, ""}, Wish{false, "CloseDoor "}, Wish{false, ""}}) {
        door.SetState(open);
        EXPECT_EQ(Sounds(), sounds);
        stage.Step(0.25f, 8);
        EXPECT_EQ(leaf.LocalScale().x < 0.5f, open);
    }
    door.InternalClick();
    EXPECT_FALSE(door.isCloseState);
}

TEST(Doors, StayClosedForWhoTriesAnItem) {
    Stage stage(R"([{"name": "Season", "parts": ["GameFlow.ItemManager", "QvTool.SoundManager"]},
                    {"name": "Door", "parts": ["engine.BoxCollider", "GameFlow.AniDoorCtrlWithoutDrop"]}])");
    stage.Step();
    auto& door = stage.Get<GameFlow::AniDoorCtrlWithoutDrop>("Door");
    CollectionData::instance().AddItem("Rake");
    GameFlow::ItemManager::instance()->UseItem("Rake", false);
    // Directly after the rake is used the pointer click is ignored, though InternalClick still
    // opens the door. After 0.75 seconds the same pointer click works again and shuts it.
    door.OnPointerClick();
    EXPECT_TRUE(door.isCloseState);
    door.InternalClick();
    EXPECT_FALSE(door.isCloseState);
    stage.Step(0.0625f, 12);
    door.OnPointerClick();
    EXPECT_TRUE(door.isCloseState);
}

TEST(Doors, WithTwoFacesHaveSoundsOfTheirOwnAsWell) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
                    {"name": "Chest", "parts": ["engine.BoxCollider", {"ToggleAnim": {"toggleAudio": "Page"}}]}])");
    stage.Step();
    auto& chest = stage.Get<ToggleAnim>("Chest");
    for (std::string sounds : {"OpenDoor ", "CloseDoor Page ", "OpenDoor "}) {
        // The first call turns the chest over, and the second asks for the face it already has,
        // which must not add the sound of the other side. "Page" belongs to the turn back alone,
        // so it is heard in the second round and not in the first or third.
        chest.Toggle(!chest.isToggle);
        chest.Toggle(chest.isToggle);
        EXPECT_EQ(Sounds(), sounds);
    }
}
