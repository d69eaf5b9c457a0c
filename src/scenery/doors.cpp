/*
 * Plays the two states of doors and similar things in turn, with their sounds. A flag holds the
 * present state and chooses what comes next.
 */
#include "scenery/doors.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "scene_play/item_manager.h"

static void PlayFrom(Object& door, const std::string& sound) {
    if (!sound.empty()) QvTool::SoundManager::PlaySound(sound, {.follow = door, .volume = 1});
}

// Clip and sound are both chosen by the old state, so the flag flips last.
void AniDoorCtrl::ToggleState() {
    if (anim) anim->Play(isCloseState ? openName : closeName);
    if (playDoorAudio) PlayFrom(object(), isCloseState ? onOpenAudio : onCloseAudio);
    isCloseState = !isCloseState;
}

void GameFlow::AniDoorCtrlWithoutDrop::OnPointerClick() {
    if (!ItemManager::HasDropWithLastFrame()) ToggleState();
}

void ToggleAnim::OnPointerClick() {
    // The old value chooses: false plays the default pair and leaves true behind.
    bool wasToggled = std::exchange(isToggle, !isToggle);
    if (anim) anim->Play(wasToggled ? toggleName : defaultName);
    PlayFrom(object(), wasToggled ? toggleAudio : defaultAudio);
    if (playDoorAudio) PlayFrom(object(), wasToggled ? "CloseDoor" : "OpenDoor");
}

REGISTER(AniDoorCtrl)
REGISTER(GameFlow::AniDoorCtrlWithoutDrop)
REGISTER(ToggleAnim)
