// What scene state machines do with sound and music.
#include "audio/sound_manager.h"
#include "engine/maths/interpolate.h"
#include "fsm_actions/component_actions.h"
#include "fsm_actions/timed_actions.h"

using engine::AtOnce, engine::AudioSource, engine::Field, engine::StateAction;

namespace QvTool::Actions {

/// The voice that a variable keeps; none once its sound has ended.
static Ref<SoundPlay> VoiceIn(const Field<AnyRef>& variable) {
    auto kept = variable.Get();
    auto voice = engine::As<SoundPlay>(kept.Get());
    return voice ? Ref<SoundPlay>(voice.Get(), kept.id()) : nullptr;
}

// ---- beginning ------------------------------------------------------------------------------------------------------

/// Sounds after a delay, for which the state waits.
template<class Base>
class DelayedSound : public Base {
public:
    Field<float> volume = 1;  ///< A share of the effects level.
    Field<float> delay = 0;
    bool realTime = false;  ///< The delay counts the game clock.
    void Update() override {
        waited += realTime ? QvTime::deltaTime() : this->Delta(false);
        if (waited >= delay) Begin();
    }

protected:
    virtual void Play() = 0;
    void WaitOrBegin() {
        waited = 0;
        if (delay <= 0) Begin();
    }

private:
    void Begin() {
        Play();
        this->Finish();
    }
    float waited = 0;
    DESCRIBE(DelayedSound, (Base), (volume, delay, realTime))
};

/// A clip, or one of a random group.
class NamedSound : public DelayedSound<StateAction> {
public:
    Field<std::string> soundName = std::string();
    bool isPoolSound = false;   ///< The name is that of a random group.
    Field<Ref<Object>> follow;  ///< What it comes from; none: the same everywhere.
    float playTime = 0;         ///< How long the clip repeats; 0: it plays once.
    Field<float> fadeIn = 0;
    float fadeOut = 0;
    void Enter() override { soundName.Get().empty() ? Finish() : WaitOrBegin(); }

protected:
    Ref<SoundPlay> PlayOnce() {
        return SoundManager::PlaySound(isPoolSound, soundName, volume,
                                       {.follow = follow, .playTime = playTime, .fadeIn = fadeIn, .fadeOut = fadeOut});
    }
    DESCRIBE(NamedSound, (DelayedSound<StateAction>), (soundName, isPoolSound, follow, playTime, fadeIn, fadeOut))
};

/// A sound once, or a loop that the state's machine keeps in a variable. Entered again it doesn't begin anew: the loop
/// that sounds already only gets its volume.
///     {"QvTool.Actions.PlaySound": {"soundName": "PondWater", "isLoop": true, "storeObj": "$brook"}}
class PlaySound : public NamedSound {
public:
    bool isLoop = false;
    float loopDistanceMin = 0, loopDistanceMax = 0;  ///< Pauses between its rounds.
    bool isSingleton = false;                        ///< Not while another voice plays that clip.
    Field<AnyRef> storeObj;                          ///< Only loops are kept.
    bool stopIfStore = true;                         ///< The other loop that it keeps ends.
    void Enter() override {
        if (isSingleton && SoundManager::GetCurrentSoundPlay(soundName)) return Finish();
        NamedSound::Enter();
    }

private:
    void Play() override {
        auto kept = isLoop || isSingleton ? VoiceIn(storeObj) : nullptr;
        if (kept && kept->AudioClipName() == soundName.Get()) return kept->SetVolumeExternal(volume);
        if (kept && stopIfStore) kept->Stop();
        if (!isLoop) return void(PlayOnce());
        const SoundOptions options{.follow = follow,
                                   .share = volume,
                                   .fadeIn = fadeIn,
                                   .fadeOut = fadeOut,
                                   .pauseMin = loopDistanceMin,
                                   .pauseMax = loopDistanceMax};
        storeObj.Set(isPoolSound ? SoundManager::PlayLoopRangeSound(soundName, options)
                                 : SoundManager::PlayLoopSound(soundName.Get(), options));
    }
    DESCRIBE(PlaySound, (NamedSound), (isLoop, loopDistanceMin, loopDistanceMax, isSingleton, storeObj, stopIfStore))
};

class PlaySingleSound : public NamedSound {
public:
    bool isReal = false;  ///< Its volume ignores how far panels have lowered the effects.

private:
    void Play() override {
        if (auto voice = PlayOnce(); voice && isReal) voice->SetVolumeReal(volume);
    }
    DESCRIBE(PlaySingleSound, (NamedSound), (isReal))
};

/// A source of the scene; from then on it follows the effects level.
class PlayAudioSource : public DelayedSound<PM_SetComponent<AudioSource>> {
    void OnScriptEnter() override { WaitOrBegin(); }
    bool FinishedOnEnter() const override { return false; }
    void Play() override { SoundManager::PlaySound(script, volume); }
    DESCRIBE(PlayAudioSource, (DelayedSound<PM_SetComponent<AudioSource>>), ())
};

// ---- ending and volume ----------------------------------------------------------------------------------------------

/// Ends the sound that a variable keeps, else those of a name, and waits for their fade.
class StopSound : public StateAction {
public:
    Field<AnyRef> soundPlay;
    Field<std::string> soundName = std::string();
    Field<bool> allOfName = false;  ///< False: only the first one.
    Field<float> fadeOutTime = 0;
    void Enter() override {
        waited = 0;
        if (auto voice = VoiceIn(soundPlay))
            voice->FadeOut(fadeOutTime);
        else if (auto name = soundName.Get(); !name.empty())
            fadeOutTime > 0 ? SoundManager::FadeOutSound(name, fadeOutTime, allOfName)
                            : SoundManager::StopSound(name, allOfName);
        soundPlay.Set({});
        if (fadeOutTime <= 0) Finish();
    }
    void Update() override {
        waited += QvTime::deltaTime();
        if (waited >= fadeOutTime) Finish();
    }

private:
    float waited = 0;
    DESCRIBE(StopSound, (StateAction), (soundPlay, soundName, allOfName, fadeOutTime))
};

class SetSoundVolumeType : public AtOnce {
public:
    enum class VolumeType { External, Real };
    BOOST_DESCRIBE_NESTED_ENUM(VolumeType, External, Real)
    Field<AnyRef> soundPlay;
    VolumeType volumeType = VolumeType::Real;  ///< Real: it ignores how far panels have lowered the effects.
    Field<float> volumePercent = 1;

private:
    void Do() override {
        auto voice = VoiceIn(soundPlay);
        if (!voice) return;
        volumeType == VolumeType::Real ? voice->SetVolumeReal(volumePercent) : voice->SetVolumeExternal(volumePercent);
    }
    DESCRIBE(SetSoundVolumeType, (AtOnce), (soundPlay, volumeType, volumePercent))
};

class FadeToSound : public StateAction {
public:
    Field<AnyRef> soundPlay;
    Field<float> fadeTime = 0;
    Field<float> volume = 1;  ///< A share of the effects level.
    void Enter() override {
        waited = 0;
        voice = VoiceIn(soundPlay);
        if (!voice || fadeTime <= 0) return Finish();
        from = SoundManager::ShareOf(voice->AudioVolume(), SoundManager::ExternalSoundVolume());
    }
    void Update() override {
        waited += QvTime::deltaTime();
        if (voice) voice->SetVolumeExternal(engine::Lerp(from, volume.Get(), waited / fadeTime));
        if (waited >= fadeTime) Finish();
    }

private:
    Ref<SoundPlay> voice;
    float waited = 0, from = 0;
    DESCRIBE(FadeToSound, (StateAction), (soundPlay, fadeTime, volume))
};

// ---- music, and all at once -----------------------------------------------------------------------------------------

/// The present piece fades, then the new one begins.
class SwitchMusic : public StateAction {
public:
    Field<std::string> musicName;  ///< Unset: silence.
    Field<float> fadeOutCurrent = 2.5f, fadeInTime = 2.5f;
    Field<bool> loopMusic = true;
    void Enter() override {
        began = engine::now.real;
        if (fadeOutCurrent > 0) SoundManager::FadeMusic(fadeOutCurrent, 0);
    }
    void Update() override {
        if (engine::now.real - began < double(fadeOutCurrent.Get())) return;
        Finish();
        if (musicName.IsNone()) return;
        if (fadeInTime > 0)
            SoundManager::FadeInMusic(musicName, fadeInTime, loopMusic);
        else
            SoundManager::PlayMusic(musicName, loopMusic);
    }

private:
    double began = 0;
    DESCRIBE(SwitchMusic, (StateAction), (musicName, fadeOutCurrent, fadeInTime, loopMusic))
};

class FadeToMusic : public AtOnce {
public:
    Field<float> fadeTime = 2.5f, percent = 0.2f;
    Field<bool> pauseOnFadeDone = false;

private:
    void Do() override { SoundManager::FadeMusic(fadeTime, percent, pauseOnFadeDone); }
    DESCRIBE(FadeToMusic, (AtOnce), (fadeTime, percent, pauseOnFadeDone))
};

/// Lowers the sound by one step, or gives that step back.
class NavigateFadeVolume : public AtOnce {
public:
    enum class NavigateFadeType { Music, Sound, Both };
    BOOST_DESCRIBE_NESTED_ENUM(NavigateFadeType, Music, Sound, Both)
    NavigateFadeType navigateFade = NavigateFadeType::Both;
    Field<bool> isPositive = true;  ///< False: back.
    Field<float> fadeTime = 2.5f, percent = 0.5f;

private:
    void Do() override {
        if (navigateFade != NavigateFadeType::Sound)
            isPositive ? SoundManager::NavigateFadeMusic(fadeTime, percent)
                       : SoundManager::BackFadeMusicVolume(fadeTime);
        if (navigateFade != NavigateFadeType::Music)
            isPositive ? SoundManager::NavigateFadeSound(fadeTime, percent)
                       : SoundManager::BackFadeSoundVolume(fadeTime);
    }
    DESCRIBE(NavigateFadeVolume, (AtOnce), (navigateFade, isPositive, fadeTime, percent))
};

REGISTER(QvTool::Actions::PlaySound)
REGISTER(QvTool::Actions::PlaySingleSound)
ALIAS(PlaySingleSound, "volumePercent", volume)
REGISTER(QvTool::Actions::PlayAudioSource)
REGISTER(QvTool::Actions::StopSound)
REGISTER(QvTool::Actions::SetSoundVolumeType)
REGISTER(QvTool::Actions::FadeToSound)
REGISTER(QvTool::Actions::SwitchMusic)
REGISTER(QvTool::Actions::FadeToMusic)
REGISTER(QvTool::Actions::NavigateFadeVolume)

}  // namespace QvTool::Actions

// ---- by the name of a clip alone ------------------------------------------------------------------------------------

using QvTool::SoundManager;

class PM_PlayAudio : public AtOnce {
public:
    Field<std::string> audioName;
    Field<Ref<Object>> targetPos;
    float volume = 1;  ///< Absolute, at most the effects level.
    float playTime = 0, fadeIn = 0, fadeOut = 0;
    bool isOnlyOne = true;

private:
    void Do() override {
        auto name = audioName.Get();
        if (name.empty() || (isOnlyOne && SoundManager::GetCurrentSoundPlay(name))) return;
        SoundManager::PlaySound(
            name, {.follow = targetPos, .volume = volume, .playTime = playTime, .fadeIn = fadeIn, .fadeOut = fadeOut});
    }
    DESCRIBE(PM_PlayAudio, (AtOnce), (audioName, targetPos, volume, playTime, fadeIn, fadeOut, isOnlyOne))
};

class PM_FadeOutAudio : public AtOnce {
public:
    Field<std::string> audioName;
    float fadeOut = 0;

private:
    void Do() override {
        if (auto name = audioName.Get(); !name.empty()) SoundManager::FadeOutSound(name, fadeOut);
    }
    DESCRIBE(PM_FadeOutAudio, (AtOnce), (audioName, fadeOut))
};
class PM_StopAudio : public AtOnce {
public:
    Field<std::string> audioName;

private:
    void Do() override {
        if (auto name = audioName.Get(); !name.empty()) SoundManager::StopSound(name);
    }
    DESCRIBE(PM_StopAudio, (AtOnce), (audioName))
};

/// Leads the first voice of a clip from its present volume to another one.
class PM_SetAudioVolume : public QvTool::Actions::EasedValue<float> {
public:
    Field<std::string> audioName;
    bool useCurrentVolume = true;  ///< Without this it ends at once.
    void Enter() override {
        EasedValue::Enter();
        sPlay = SoundManager::GetCurrentSoundPlay(audioName);
        if (!sPlay || !useCurrentVolume) return Finish();
        from = sPlay->AudioVolume();
    }

private:
    void SetValue(const float& volume) override {
        if (sPlay) sPlay->SetVolume(volume);
    }
    Ref<QvTool::SoundPlay> sPlay;
    DESCRIBE(PM_SetAudioVolume, (EasedValue<float>), (audioName, useCurrentVolume))
};

REGISTER(PM_PlayAudio)
REGISTER(PM_StopAudio)
REGISTER(PM_FadeOutAudio)
REGISTER(PM_SetAudioVolume)

using GetAudioVolume = QvTool::Actions::GetField<AudioSource, float, &AudioSource::volume>;
REGISTER(GetAudioVolume)
