/*
 * Ties sliders and mute switches to the music, effects or master volume of the sound manager. The
 * volume type picks a Channel, a row of functions, event and key, so the controls share one code
 * for all three. Input goes to the channel's setter; controls that listen are refreshed by its
 * event, the others refresh themselves.
 */
#include "audio/volume_controls.h"

#include "audio/sound_manager.h"
#include "engine/data/store.h"
#include "engine/names/register.h"

namespace QvTool {

using engine::store;
using Sounds = SoundManager;

struct VolumeControl::Channel {
    float (*volume)();
    float (*real)();  // whatever the master says
    void (*set)(float);
    StaticEvent<float>& event;
    std::string VolumeSwitch::*key;
    float first;  // what comes back when nobody has muted it yet
};

const VolumeControl::Channel& VolumeControl::channel() const {
    // The rows must keep the order of VolumeType, whose value is the index.
    static const Channel channels[]{
        {Sounds::musicVolume, Sounds::RealMusicVolume, Sounds::SetMusicVolume, Sounds::eventOnMusicVolume,
         &VolumeSwitch::Key_Music, 0.5f},
        {Sounds::soundVolume, Sounds::RealSoundVolume, Sounds::SetSoundVolume, Sounds::eventOnSoundVolume,
         &VolumeSwitch::Key_Sound, 1},
        {Sounds::masterVolume, Sounds::masterVolume, Sounds::SetMasterVolume, Sounds::eventOnMasterVolume,
         &VolumeSwitch::Key_Master, 1},
    };
    return channels[int(volumeType)];
}

void VolumeControl::OnFirstFrame() {
    if (listenerOnSoundManager) channel().event.Add(*this, [this](float volume) { OnValueChanceWithEvent(volume); });
}

// ---- slider ---------------------------------------------------------------------------------------------------------

float UISoundSlider::Shown() const { return isRealVolume ? channel().real() : channel().volume(); }

void UISoundSlider::OnFirstFrame() {
    if (slider) slider->Set(Shown());  // before it is heard: it changes no volume
    VolumeControl::OnFirstFrame();
    if (!slider) return;
    slider->onChange.Add(*this, [this](float value) { OnValueChangeWithSlider(value); });
    // Set ran before the listener was added, so the first text has to be written here.
    Write(slider->Value());
}

void UISoundSlider::OnValueChangeWithSlider(float value) {
    channel().set(value);
    // A slider that listens gets its text through the event instead.
    if (!listenerOnSoundManager) Write(value);
}

void UISoundSlider::OnValueChanceWithEvent(float) {
    float shown = Shown();
    if (slider) slider->Set(shown);
    Write(shown);
}

/// Rounded up, but 0.3 is a little more than 30 percent for a machine.
void UISoundSlider::Write(float value) {
    // 0.301 gives 31%, 0.3 gives 30% and 0 stays 0%.
    if (txtPercent) txtPercent->text = fmt::format("{}%", int(std::ceil(value * 100 - 0.0001f)));
}

// ---- switches -------------------------------------------------------------------------------------------------------

VolumeSwitch::VolumeSwitch(const std::string& ending)
    : Key_Sound("Qv_Sound_Volume" + ending),
      Key_Music("Qv_Music_Volume" + ending),
      Key_Master("Qv_Master_Volume" + ending) {}

float VolumeSwitch::Volume() const { return channel().volume(); }
const std::string& VolumeSwitch::Key() const { return this->*channel().key; }

void UISoundSwitch::Refresh() { (Volume() > 0 ? eventSwitchOn : eventSwitchOff).Raise(); }

void UISoundSwitch::OnSwitch() {
    if (float before = Volume(); before > 0) {
        channel().set(0);
        // Keeps the volume read before muting, which the next press brings back. With nothing
        // stored, music returns at 0.5.
        store.SetFloat(Key(), before);
    } else {
        channel().set(store.GetFloat(Key(), channel().first));
    }
    Sounds::SaveVolume();
    Refresh();
}

void UISoundSwitchGameObj::Refresh() {
    bool on = Volume() > 0;
    if (goOn) goOn->SetActive(on);
    if (goOff) goOff->SetActive(!on);
}

void UISoundSwitchGameObj::OnSwitch() {
    // The store holds 1 for on and 0 for off. With nothing stored it counts as on, so the first
    // press mutes and stores 0, and the second sets defaultVolume.
    bool on = store.GetInt(Key(), 1) == 0;
    channel().set(on ? defaultVolume : 0);
    store.SetInt(Key(), on);
    Sounds::SaveVolume();
    // Played after the volume is set, or a switch for effects would start it while they are still
    // muted.
    if (on && !onClickPlay.empty()) Sounds::PlaySound(onClickPlay, {.volume = 1});
    Refresh();
}

REGISTER(QvTool::UISoundSlider)
REGISTER(QvTool::UISoundSwitch)
REGISTER(QvTool::UISoundSwitchGameObj)

}  // namespace QvTool
