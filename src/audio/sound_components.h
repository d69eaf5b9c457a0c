#pragma once
#include "audio/sound_requests.h"
#include "engine/ui/pointer_event.h"

/// Sound on objects and panels, without code. What else a scene wires to them can call their operations.
namespace QvTool {

/// A sound that waits to be asked for.
///     {"QvTool.SoundSimpleMono": {"parms": {"soundName": "Page"}}}
class SoundSimpleMono : public Component {
public:
    ParamsSoundPlay parms;

    void Play() { parms.Play(); }
    virtual void Stop() { parms.Stop(); }
    void FadeOut(float time) { parms.FadeOut(time); }  ///< 0: as `parms` says.
    void FadeVolume(float target, float time) { parms.FadeToVolume(target, time); }
    void FadePercent(float percent, float time) { parms.FadeToPercent(percent, time); }  ///< Of the effects level.
    DESCRIBE(SoundSimpleMono, (Component), (parms, Play, Stop, FadeOut, FadeVolume, FadePercent))
};

/// The sound of a button. Keys and gamepad always make it.
class UIBtnPlaySound : public SoundSimpleMono,
                       public engine::PointerDownHandler,
                       public engine::PointerClickHandler,
                       public engine::SubmitHandler {
public:
    enum class EventType { Press, Click };
    BOOST_DESCRIBE_NESTED_ENUM(EventType, Press, Click)
    EventType triggerType = EventType::Press;

    void HandlePointerDown(engine::PointerEvent&) override {
        if (triggerType == EventType::Press) Play();
    }
    void HandlePointerClick(engine::PointerEvent&) override {
        if (triggerType == EventType::Click) Play();
    }
    void HandleSubmit(engine::PointerEvent&) override { Play(); }
    DESCRIBE(UIBtnPlaySound, (SoundSimpleMono), (triggerType))
};

/// Sounds whenever it is switched on. Switched off, a loop ends, and anything else runs out.
class OnEnablePlaySound : public SoundSimpleMono {
public:
    bool fadeoutOnDisable = true;

    bool IsLoop() const { return parms.soundIsLoop; }
    void SetUpDefaults() override;
    void OnEnable() override { Play(); }
    void OnDisable() override {
        if (IsLoop() && fadeoutOnDisable) FadeOut(0);
    }
    DESCRIBE(OnEnablePlaySound, (SoundSimpleMono), (fadeoutOnDisable))
};

/// Is heard now and then: after each wait only with some luck. The next wait begins when the sound has ended.
class RatePlaySound : public SoundSimpleMono {
public:
    float minTime = 2, maxTime = 8;     ///< Of a wait, in seconds on the game clock.
    float playRate = 35;                ///< Chance of a sound after it, out of 100.
    bool playOnFirst = true;            ///< Begins with a sound, not with a wait.
    bool rateOnEnable = false;          ///< Begins whenever it is switched on, not only for the first time.
    Ref<engine::UIRect> convertFollow;  ///< The sound comes from the side on which this lies on its canvas.
    float timeParam = 0, nextTime = 0;  ///< How long it has waited, and how long it will.

    void Begin() { TimeCount(); }  ///< With a wait.
    void Stop() override;
    virtual void OnPlaySound() {}
    virtual void OnPlayDone() {}

    void OnEnable() override {
        if (rateOnEnable) BeginRound();
    }
    void OnFirstFrame() override {
        if (!rateOnEnable) BeginRound();
    }
    void OnDisable() override;

private:
    bool CanRun() const { return Enabled() && object().ActiveInScene(); }
    void BeginRound() { playOnFirst ? PlaySound() : TimeCount(); }
    void TimeCount();
    void RatePlay();
    void PlaySound();
    void PlayDone();
    DESCRIBE(RatePlaySound, (SoundSimpleMono),
             (minTime, maxTime, playRate, playOnFirst, rateOnEnable, convertFollow, Begin))
};

/// Tells the scene of each sound, so that a frog can puff up its cheeks.
class RatePlaySound_OnPlayEvent : public RatePlaySound {
public:
    Event<> onPlayEvent, onPlayDoneEvent;
    void OnPlaySound() override { onPlayEvent.Raise(); }
    void OnPlayDone() override { onPlayDoneEvent.Raise(); }
    DESCRIBE(RatePlaySound_OnPlayEvent, (RatePlaySound), (onPlayEvent, onPlayDoneEvent))
};

}  // namespace QvTool

/// Base of what has a source of the scene follow the player's effects volume.
class SceneAudio : public Component {
public:
    Ref<engine::AudioSource> aSource;
    float volumePercent = 1;  ///< A share of the effects level.

    float RealVolume() const;
    void OnDisable() override;

protected:
    void Register();

private:
    float share = -1;  // of the effects level, that its source had when this was first switched on
    DESCRIBE(SceneAudio, (Component), (aSource, volumePercent))
};

/// A brook, the wind, the birds: a loop that obeys the player's volume.
///     {"AudioLoop": {"playOnEnable": true, "firstDelayPlay": 0, "volumePercent": 0.5}}
///     {"engine.AudioSource": {"clip": "PondWater", "blend": 1, "maxDistance": 18}}
/// Without `playOnEnable` it leaves the start to its source, which then keeps its own volume.
class AudioLoop : public SceneAudio {
public:
    float firstDelayPlay = 1.5f;  ///< Before it is heard for the first time, in seconds.
    bool playOnEnable = false;    ///< `aSource` is by default the source on its object.
    bool isStarted = false;

    void Play();
    void ZqDebug();  // Lines in the log, to see that a wiring works.
    void ZqEditor();

    void SetUpDefaults() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;

private:
    void TakeOwnSource();
    engine::RoutineNumber firstPlay = 0;
    DESCRIBE(AudioLoop, (SceneAudio), (firstDelayPlay, playOnEnable, Play, ZqDebug, ZqEditor))
};

/// A sound on demand: a source of the scene, heard everywhere, or a clip by name, heard from where its object is.
class AudioNormal : public SceneAudio {
public:
    std::string aName;
    bool is2D = false;  ///< Plays the source. With a name as well it is silent.
    std::string groupName;

    void Play();
    void Stop();
    void OnEnable() override { Register(); }
    DESCRIBE(AudioNormal, (SceneAudio), (aName, is2D, groupName, Play, Stop))
};

/// An animal that calls now and then, in scaled time: a clip, or where there is none of that name, a random group.
class AudioRamdomPlay : public Component {
public:
    std::string aName;
    float minTime = 2, maxTime = 8;  ///< Between two tries; the length of a sound comes on top.
    float volumePercent = 1;         ///< A share of the effects level.
    float playRate = 35;             ///< Chance of a sound at each try, out of 100.
    Ref<QvTool::SoundPlay> curSP;    ///< What sounds now.
    float fadeOutOnDisable = 0;      ///< 0: switched off, it falls silent at once.
    std::string groupName;

    void LoopPlay();
    float GetRandomTime() const;
    void OnEnable() override { Schedule(GetRandomTime()); }
    void OnDisable() override;

protected:
    virtual Ref<QvTool::SoundPlay> PlaySound() const;
    void Schedule(float seconds);
    void Cancel();

private:
    engine::RoutineNumber due = 0;
    DESCRIBE(AudioRamdomPlay, (Component),
             (aName, minTime, maxTime, volumePercent, playRate, fadeOutOnDisable, groupName, LoopPlay))
};

namespace GameFlow {

/// The same, but it looks for a random group first, and can be asked for a sound.
class AudioRamdomPlay_PoolSound : public AudioRamdomPlay {
public:
    void Play();

protected:
    Ref<QvTool::SoundPlay> PlaySound() const override;
    DESCRIBE(AudioRamdomPlay_PoolSound, (AudioRamdomPlay), (Play))
};

}  // namespace GameFlow
