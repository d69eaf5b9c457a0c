#pragma once
#include "audio/voices.h"

namespace QvTool {

BOOST_DEFINE_ENUM_CLASS(SoundType, Normal, RandomSounds, PlayAndPauseMusic, OwnSource)

/// A sound as a scene author wants it, as a field of whatever makes it. One plays at a time:
///     {"sound": {"soundName": "PondWater", "volume": 0.5, "soundIsLoop": true, "fadeInTime": 2}}
struct ParamsSoundPlay {
    SoundType soundType = SoundType::Normal;
    std::string soundName;  ///< A clip, or for RandomSounds a random group.
    float volume = 1;       ///< A share of the effects level.
    Ref<Object> follow;     ///< Where it comes from; none: the same everywhere.
    float activeTime = 0;   ///< How long the clip repeats; 0: it plays once.
    float fadeInTime = 0, fadeOutTime = 0;
    Ref<engine::AudioSource> source;  ///< For OwnSource: the scene's own.
    bool soundIsLoop = false;
    float loopDistanceMin = 0, loopDistanceMax = 0;  ///< Pauses between the rounds of a loop.
    std::string groupName;                           ///< The voices to use.

    Ref<SoundPlay> soundPlay;  ///< None once the sound has ended.

    void Play(std::function<void()> finish = {});  ///< An own source never tells its end.
    void Stop();
    void FadeOut(float time = 0);  ///< 0: over `fadeOutTime`.
    void FadeToVolume(float target, float time);
    void FadeToPercent(float percent, float time);  ///< Of the effects level.
    void FadeInSource();
    void SetPosition(Ref<engine::UIRect>);

    float RealVolume() const;
    bool IsOwnSourceMode() const { return soundType == SoundType::OwnSource; }
    bool IsPlaying() const { return IsOwnSourceMode() ? source && source->IsPlaying() : bool(soundPlay); }
};
BOOST_DESCRIBE_STRUCT(ParamsSoundPlay, (),
                      (soundType, soundName, volume, follow, activeTime, fadeInTime, fadeOutTime, source, soundIsLoop,
                       loopDistanceMin, loopDistanceMax, groupName))

/// The name of a sound, or of a random group.
struct SoundReference {
    bool usePoolSound = false;
    std::string soundName;

    SoundReference() = default;
    explicit SoundReference(std::string name, bool usePool = false)
        : usePoolSound(usePool), soundName(std::move(name)) {}

    bool IsNullOrEmpty() const { return soundName.empty(); }
    Ref<SoundPlay> Play(float volumePercent, Ref<Object> follow = {}, std::function<void()> finish = {}) const;
    Ref<SoundPlay> Play(std::function<void()> finish = {}) const { return Play(1, {}, std::move(finish)); }
};
BOOST_DESCRIBE_STRUCT(SoundReference, (), (usePoolSound, soundName))

}  // namespace QvTool
