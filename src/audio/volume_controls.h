#pragma once
#include "engine/text/text.h"
#include "engine/ui/selectable.h"
#include "tool_core/ui_extensions.h"

/// The player's volumes on a panel. What stands ready for one: templates/volume-rows.
namespace QvTool {

/// Base of what shows and sets one of the volumes.
class VolumeControl : public Component {
public:
    enum class VolumeType { MusicVolume, SoundVolume, MasterVolume };
    BOOST_DESCRIBE_NESTED_ENUM(VolumeType, MusicVolume, SoundVolume, MasterVolume)

    VolumeType volumeType = VolumeType::MusicVolume;
    bool listenerOnSoundManager = false;  ///< Follows what others do to the volume.

    void OnFirstFrame() override;
    virtual void OnValueChanceWithEvent(float) = 0;

protected:
    struct Channel;
    const Channel& channel() const;
    DESCRIBE(VolumeControl, (Component), (volumeType, listenerOnSoundManager))
};

/// A slider that is a volume. Beside the master's, let those for effects and music that listen have `isRealVolume`, or
/// the master takes them down with it for good.
class UISoundSlider : public VolumeControl, public engine::SubmitHandler {
public:
    Ref<engine::Slider> slider;  ///< From 0 to 1; by default the one on its object.
    Ref<engine::Text> txtPercent;
    bool isRealVolume = false;  ///< Shows what the player has set, not what the master leaves of it.
    Ref<Object> btnMute;        ///< Is pressed when keys or gamepad confirm the slider.

    UISoundSlider() { volumeType = VolumeType::SoundVolume; }
    void SetUpDefaults() override { slider = object().Get<engine::Slider>(); }
    void OnFirstFrame() override;
    void OnValueChangeWithSlider(float);
    void OnValueChanceWithEvent(float) override;
    void HandleSubmit(engine::PointerEvent&) override {
        if (btnMute) QvExtension::OnPointerClickHandle(btnMute);
    }

private:
    float Shown() const;
    void Write(float value);
    DESCRIBE(UISoundSlider, (VolumeControl), (slider, txtPercent, isRealVolume, btnMute, OnValueChangeWithSlider))
};

/// Base of the mute switches. Each keeps something of its own for every volume.
class VolumeSwitch : public VolumeControl {
public:
    std::string Key_Sound, Key_Music, Key_Master;  ///< Under which names it keeps that.

    explicit VolumeSwitch(const std::string& ending = "");
    void OnEnable() override { Refresh(); }
    void OnValueChanceWithEvent(float) override { Refresh(); }
    virtual void Refresh() = 0;
    virtual void OnSwitch() = 0;

protected:
    float Volume() const;
    const std::string& Key() const;
    DESCRIBE(VolumeSwitch, (VolumeControl), (Key_Sound, Key_Music, Key_Master, Refresh, OnSwitch))
};

/// Mutes a volume, and brings it back as it was. What that looks like, the scene says.
class UISoundSwitch : public VolumeSwitch, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    Event<> eventSwitchOn, eventSwitchOff;  ///< Also told when it appears.

    void Refresh() override;
    void OnSwitch() override;
    void HandlePointerClick(engine::PointerEvent& event) override {
        if (event.button == 0) OnSwitch();
    }
    void HandleSubmit(engine::PointerEvent&) override { OnSwitch(); }
    DESCRIBE(UISoundSwitch, (VolumeSwitch), (eventSwitchOn, eventSwitchOff))
};

/// Turns a volume off, and on again to a fixed value. It goes by what it did last, not by the volume, and hears only
/// the pointer: keys and gamepad need a control around it that calls `OnSwitch`.
class UISoundSwitchGameObj : public VolumeSwitch, public engine::PointerClickHandler {
public:
    float defaultVolume = 1;
    std::string onClickPlay;  ///< A sound that tells that it is on again.
    Ref<Object> goOn, goOff;  ///< Of these, one shows.

    UISoundSwitchGameObj() : VolumeSwitch("_Switch") {}
    void Refresh() override;
    void OnSwitch() override;
    void HandlePointerClick(engine::PointerEvent&) override { OnSwitch(); }
    DESCRIBE(UISoundSwitchGameObj, (VolumeSwitch), (defaultVolume, onClickPlay, goOn, goOff))
};

}  // namespace QvTool
