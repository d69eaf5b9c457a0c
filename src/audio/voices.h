#pragma once
#include "engine/audio/source.h"
#include "engine/object/object.h"
#include "engine/ui/ui_rect.h"

namespace QvTool {

using AudioClip = std::shared_ptr<engine::Clip>;

/// How a sound runs. Times are in seconds.
struct SoundOptions {
    Ref<Object> follow{};          ///< What it comes from; none: it is the same everywhere.
    float volume = 0;              ///< Absolute, at most the effects level; 0: the whole level.
    std::optional<float> share{};  ///< Of the effects level, instead of a volume; 0: unheard.
    float playTime = 0;            ///< How long the clip repeats; 0: it plays once. Loops play until stopped.
    float fadeIn = 0, fadeOut = 0;
    float pauseMin = 0, pauseMax = 0;  ///< Between the rounds of a loop; random ones need only the upper bound.
};

/// A voice of the sound manager: plays one sound after another, each once, for a time or in a loop, everywhere the same
/// or from where its target is. Volumes are absolute and follow the player's effects volume.
/// The manager hands out each play as a reference of its own. It reads as none once that sound has ended, even if the
/// voice serves another one by then:
///     swapSound = SoundManager::PlaySound("Page");   ...   if (swapSound) swapSound->FadeOut(0.5f);
class SoundPlay : public Component {
public:
    using Needs = std::tuple<engine::AudioSource>;

    std::vector<std::function<void()>> eventFinish;  ///< Run once, when this sound has ended.
    std::string groupName;                           ///< The voice group that was asked for.

    void Stop();               ///< Ends the sound now.
    void FadeOut(float time);  ///< Ends it after a fade. A clip that doesn't repeat first comes to its end, unheard.

    // The volume of the running sound, never above the effects level. It keeps its share when that changes.
    void SetVolume(float);
    void FadeToVolume(float target, float time);
    void FadeToPercent(float percent, float time);  ///< Of the volume that it is set to.
    void FadeToSetting(float time);                 ///< Back to that volume.
    void SetVolumeExternal(float percent);          ///< Of the effects level.
    void SetVolumeReal(float percent);  ///< Of the effects channel: from now on the voice ignores lowered levels.

    // Where it is heard from.
    void SetPosition(Ref<engine::UIRect>);                    ///< To the side on which it lies on its canvas.
    void SetPosition(engine::Vec3 direction, float percent);  ///< Of the distance at which it can't be heard any more.
    void SetAudioTo3D();
    static void SetAudioTo3D(engine::AudioSource&);
    static void Place(engine::AudioSource&, Ref<engine::UIRect>);

    Ref<engine::AudioSource> audioSource() const { return object().Get<engine::AudioSource>(); }
    float ClipLenght() const;
    std::string SoundName() const;      ///< "null" without a clip,
    std::string AudioClipName() const;  ///< empty without a clip.
    float AudioVolume() const { return audioSource()->volume; }
    bool Is2DLoop() const { return isLoopSound && audioSource()->blend == 0; }

    // What the manager asks for.
    Ref<SoundPlay> Begin(const std::string& group);  ///< The reference for the next sound.
    void Play(AudioClip, const SoundOptions&);
    void PlayLoop(AudioClip, const SoundOptions&);
    void PlayLoopRange(const std::string& randomGroup, const SoundOptions&);  ///< Another member in each round.
    void OnMainVolume(float effectsLevel);

    // Its course. Without one, the sound stays until it is stopped.
    void LoopSinglePlay();  ///< From now on in rounds with pauses.
    void StopCurRoutine();
    void StopSetDisable();  ///< Only that of a sound that would end by itself.
    void ResetParams();     ///< Silent, and set as it was at the start.

    void OnCreate() override { audioSource()->playsWhenOn = false; }
    void OnUpdate() override;
    void OnDestroy() override { sound.reset(); }

private:
    void SetParams(AudioClip, SoundOptions, bool loops);
    void Prepare(AudioClip, bool loops);
    void InitVolume();
    void Hear(float share);
    void FadeToShare(float share, float time);
    void SetFollower(Ref<Object>);
    void StartRoutine(Routine);
    Routine Once(float total);
    Routine Loop();
    Routine Rounds();
    Routine FadeIn();
    Routine Wait(float seconds);
    Routine UntilDone();
    Routine Fade(float share, float time);

    std::optional<engine::Entity> sound;  // what the references that were handed out stand for
    SoundOptions options;                 // of that sound
    float level = 1;                      // the effects level that it has last heard of
    float percent = 1, heard = 1;         // the shares of it that the sound was set to, and has at the moment
    std::string loopRangeName;            // of a random loop
    bool isRealVolume = false, isLoopSound = false, isWaitDisable = false;
    engine::RoutineNumber playRoutine = 0, curFadeRoutine = 0;
    DESCRIBE(SoundPlay, (Component),
             (Stop, FadeOut, SetVolume, FadeToVolume, FadeToPercent, FadeToSetting, SetVolumeExternal, SetVolumeReal,
              LoopSinglePlay, StopCurRoutine, StopSetDisable, ResetParams))
};

}  // namespace QvTool
