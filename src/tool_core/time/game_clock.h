#pragma once
#include "tool_core/scene/singleton.h"

/// The game's own clock: unscaled time at a scale of its own. The engine's time scale does not stop it.
class QvTime : public Singleton_Dynamic<QvTime> {
public:
    static float deltaTime() { return engine::now.unscaledDelta * scale; }
    static inline float time = 0;  ///< Seconds of game time so far.
    static float timeScale() { return scale; }
    static void SetTimeScale(float value) { scale = std::max(value, 0.0f); }

    /// Calls back once a frame, after the clock has moved on. The number serves RemoveUpdateEvent.
    static int AddUpdateEvent(std::function<void()>);
    static void RemoveUpdateEvent(int);

    bool IsDontDestroy() override { return true; }
    void OnUpdate() override;

private:
    static inline float scale = 1;
    static inline StaticEvent<> eventOnUpdate;
    DESCRIBE(QvTime, (Singleton_Dynamic<QvTime>), ())
};

/// Hears a timer's elapsed time and its length, in seconds.
using DelTimeCount = std::function<void(float curTime, float sumTime)>;

/// One run of a pooled countdown timer. Once that run has ended, the handle does nothing any more.
class QvTimeCount {
public:
    struct Timer;
    bool isInit() const;  ///< Whether it still runs.
    Ref<Component> target() const;
    float deltaTime() const;                    ///< How far it moves on in this frame.
    void Init(float sum, DelTimeCount method);  ///< Starts again from 0 with another length and callback.
    void Init(Ref<Component> owner, float sum, DelTimeCount method);
    void AddToQueue(float sum, DelTimeCount method);  ///< Another stretch, once this one is over.
    void SetIgnoreTime(bool ignore);                  ///< True: the game clock. False: the engine's scaled time.
    void SetDebugLog(bool);                           ///< A line in the log when it ends.
    void DestroyThis();                               ///< Ends without a last call.

private:
    friend struct StaticQvTimeCount;
    Timer* Running() const;
    Timer* timer = nullptr;
    std::uint64_t run = 0;
};

/// Countdown timers. The callback hears (0, sum) at once, then every change, last exactly (sum, sum). A timer ends
/// silently with its owner. Several may run side by side for one owner.
struct StaticQvTimeCount {
    /// With `overriteScript` the owner's first running timer is taken over instead of starting another.
    static QvTimeCount DoQvTimeCount(Ref<Component> owner, float sumTime, DelTimeCount method,
                                     bool overriteScript = false, bool isIgnoreTime = true);
    static void DoStopQvTimeCount(Ref<Component> owner);  ///< Ends all of the owner's timers, without a last call.

private:
    friend class QvTimeCount;
    static void Update(QvTimeCount::Timer&);
    static void Restart(QvTimeCount::Timer&, float sum, DelTimeCount method);
    static void CheckNext(QvTimeCount::Timer&);
    static void End(QvTimeCount::Timer&);
};
