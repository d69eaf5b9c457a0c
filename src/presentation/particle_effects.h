#pragma once
#include "engine/render/particles.h"
#include "engine/ui/canvas.h"

namespace QvTool {

/// A short effect: it emits for a while, lets the last ones live on for a while, and switches its object off. Switched
/// on again, it plays again. One whose object is off in the scene file is created when that is first switched on:
///     {"from": "sparks", "active": false, "parts": [{"QvTool.Ef_Particle": {"playOnAwake": true}}]}
class Ef_Particle : public Component {
public:
    std::vector<Ref<engine::Particles>> mEmitters;  ///< By default those of its object and below that are on.
    float timeParam = 0;                            ///< Seconds since it was switched on.
    bool playOnAwake = false;                       ///< Else it switches itself off as soon as it is created.
    bool isLoop = false;                            ///< Goes on until somebody switches it off.
    float emitTime = 0.5f;
    float activeDelay = 0.5f;      ///< How long it stays after that.
    float activeTime = 0;          ///< Both together.
    bool ignoreTimeScale = false;  ///< Runs on the game clock. What still lives after the emission stands still then.

    void Play();
    void StopEmit();

    void SetUpDefaults() override { Preload(); }
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Preload();
    void Init();
    void OnIgnoreTimeScaleUpdate();
    bool isEmit = false;
    DESCRIBE(Ef_Particle, (Component),
             (mEmitters, timeParam, playOnAwake, isLoop, emitTime, activeDelay, activeTime, ignoreTimeScale, Play,
              StopEmit))
};

/// Keeps the area where particles are born as large as something else.
class KeepParticleShape : public Component {
public:
    Ref<engine::Particles> particle;  ///< By default the first of its object and below.
    engine::Vec2 factorScale{1, 1};   ///< Parts of that size.
    bool resizeOnEnable = false;      ///< Whenever it is switched on, not only once.
    int delayOnRefresh = 2;           ///< Frames: layouts come first.

    void DelayRefresh();
    void Refresh();

    void SetUpDefaults() override { FindMissing(); }
    void OnFirstFrame() override;
    void OnEnable() override;

protected:
    virtual void FindMissing();
    virtual std::optional<engine::Vec2> Size() const = 0;  ///< None: there is nothing to measure.
    DESCRIBE(KeepParticleShape, (Component),
             (particle, factorScale, resizeOnEnable, delayOnRefresh, DelayRefresh, Refresh))
};

class KeepParticleShapeWithCanvas : public KeepParticleShape {
public:
    Ref<engine::Canvas> rootCanvas;  ///< By default the one that it lies on.

protected:
    void FindMissing() override;
    std::optional<engine::Vec2> Size() const override;
    DESCRIBE(KeepParticleShapeWithCanvas, (KeepParticleShape), (rootCanvas))
};

class KeepParticleShapeWithRectTransform : public KeepParticleShape {
public:
    Ref<engine::UIRect> target;
    void CalcCurrent();  ///< Takes the present proportion for later.

protected:
    std::optional<engine::Vec2> Size() const override;
    DESCRIBE(KeepParticleShapeWithRectTransform, (KeepParticleShape), (target, CalcCurrent))
};

/// Moves pictures over their surface, on and on: flowing water, passing clouds.
class QvChangeOffset : public Component {
public:
    std::vector<Ref<engine::Drawable>> rends;
    engine::Vec2 changeSpeed;      ///< Pictures in a second.
    bool ignoreTimeScale = false;  ///< On the game clock.
    void OnFirstFrame() override;
    void OnUpdate() override;
    DESCRIBE(QvChangeOffset, (Component), (rends, changeSpeed, ignoreTimeScale))
};

}  // namespace QvTool
