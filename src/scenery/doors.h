#pragma once
#include "engine/animation/animator.h"
#include "scene_play/pointer_objects.h"

/// A door, a gate, a shutter: each tap opens or closes it, with its sound. Its animator has the two states.
class AniDoorCtrl : public InputBase {
public:
    Ref<engine::Animator> anim;
    std::string closeName = "door_close", openName = "door_open";
    bool isCloseState = true;
    bool playDoorAudio = true;
    std::string onCloseAudio = "CloseDoor", onOpenAudio = "OpenDoor";

    virtual void ToggleState();
    void SetState(bool isOpen) {
        if (isOpen == isCloseState) ToggleState();
    }

    void SetUpDefaults() override { anim = object().Get<engine::Animator>(); }
    void OnPointerClick() override { ToggleState(); }
    DESCRIBE(AniDoorCtrl, (InputBase),
             (anim, closeName, openName, isCloseState, playDoorAudio, onCloseAudio, onOpenAudio, ToggleState, SetState))
};

namespace GameFlow {

/// A door at which players try their items: the tap that drops one there doesn't open it.
class AniDoorCtrlWithoutDrop : public AniDoorCtrl {
public:
    void OnPointerClick() override;
    void InternalClick() override { ToggleState(); }
    DESCRIBE(AniDoorCtrlWithoutDrop, (AniDoorCtrl), ())
};

}  // namespace GameFlow

/// A thing with two faces that sounds like a door, or has sounds of its own as well.
class ToggleAnim : public InputBase {
public:
    Ref<engine::Animator> anim;  ///< By default the one on its object.
    std::string defaultName = "door01_open", defaultAudio;
    std::string toggleName = "door01_close", toggleAudio;
    bool isToggle = false;  ///< The next tap plays the second pair.
    bool playDoorAudio = true;

    void Toggle(bool isT) {
        if (isT != isToggle) OnPointerClick();
    }
    void OnPointerClick() override;
    void OnFirstFrame() override {
        if (!anim) anim = object().Get<engine::Animator>();
    }
    DESCRIBE(ToggleAnim, (InputBase),
             (anim, defaultName, defaultAudio, toggleName, toggleAudio, isToggle, playDoorAudio, Toggle))
};
