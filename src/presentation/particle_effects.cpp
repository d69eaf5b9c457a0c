/*
 * Runs short particle effects, fits emission areas to a measured size and moves texture offsets.
 * Ef_Particle starts its clock in OnEnable, and OnUpdate then ends the emission and later switches
 * the object off. KeepParticleShape does the waiting and scaling, while its subclasses supply the
 * measure through Size. Effects and moving surfaces can run on either QvTime or the engine's
 * clock, depending on ignoreTimeScale.
 */
#include "presentation/particle_effects.h"

#include "engine/names/register.h"
#include "tool_core/extensions.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"

namespace QvTool {

using engine::Particles, engine::Vec2;

// ---- short effects --------------------------------------------------------------------------------------------------

void Ef_Particle::Preload() { mEmitters = object().GetAllBelow<Particles>(); }
// A list that is already filled is kept; only an empty one is gathered from the object.
void Ef_Particle::Init() {
    if (mEmitters.empty()) Preload();
}
void Ef_Particle::OnCreate() {
    Init();
    if (!playOnAwake) object().SetActive(false);
}
void Ef_Particle::OnEnable() {
    // Time starts over here and not in Play, so calling Play on an object that is already on
    // doesn't prolong the effect. activeTime is also worked out here, so a changed emitTime or
    // activeDelay moves the end only from the next switching on.
    timeParam = 0;
    Play();
    activeTime = activeDelay + emitTime;
}

void Ef_Particle::Play() {
    Init();
    // Must precede SetActive: if the object is created by being switched on, OnCreate would
    // otherwise switch it off again.
    playOnAwake = true;
    for (auto& one : mEmitters)
        if (one) {
            QvExtension::SetEmit(*one, true);
            // With ignoreTimeScale the emitters are started and stepped by OnIgnoreTimeScaleUpdate
            // instead.
            if (!ignoreTimeScale) one->Play();
        }
    isEmit = true;
    object().SetActive(true);
}

void Ef_Particle::OnUpdate() {
    if (!isLoop) {
        timeParam += ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta;
        // The later limit is tested first, or the return for emitTime would hide it. With 0.5 and
        // 0.5, emission ends at 0.5 s and the object goes off at 1 s.
        if (timeParam >= activeTime) return object().SetActive(false);
        if (timeParam >= emitTime) return StopEmit();
    }
    OnIgnoreTimeScaleUpdate();
}

/// Each takes along those below it.
void Ef_Particle::OnIgnoreTimeScaleUpdate() {
    if (!ignoreTimeScale) return;
    for (auto& one : mEmitters) {
        // An emitter below another one in the list is left out, since it would otherwise be
        // stepped twice in a frame.
        bool isTakenAlong = std::ranges::any_of(mEmitters, [&](auto& other) {
            return one && other && other != one && one->object().IsWithin(other->object());
        });
        if (!one || isTakenAlong) continue;
        one->Play();
        one->Simulate(QvTime::deltaTime());
    }
}

void Ef_Particle::StopEmit() {
    // OnUpdate calls this every frame once emitTime has passed; the flag lets only the first call
    // through.
    if (!std::exchange(isEmit, false)) return;
    for (auto& one : mEmitters)
        if (one) QvExtension::SetEmit(*one, false);
}
void Ef_Particle::OnDisable() {
    for (auto& one : mEmitters)
        if (one) one->Stop();
}

// ---- as large as something else -------------------------------------------------------------------------------------

void KeepParticleShape::FindMissing() {
    if (!particle) particle = object().GetBelow<Particles>();
}
void KeepParticleShape::OnFirstFrame() {
    FindMissing();
    // With nothing to fill or to measure, the component switches itself off.
    if (!particle || !Size()) return SetEnabled(false);
    // With resizeOnEnable set, OnEnable has already asked for the refresh.
    if (!resizeOnEnable) DelayRefresh();
}
void KeepParticleShape::OnEnable() {
    if (resizeOnEnable) DelayRefresh();
}
void KeepParticleShape::DelayRefresh() {
    // The component may be gone by the time the frames have passed, hence the checked reference.
    QvExtension::LaunchForWaitFrame(*this, delayOnRefresh, [self = Ref(*this)] {
        if (self) self->Refresh();
    });
}
void KeepParticleShape::Refresh() {
    auto size = Size();
    if (particle && size) particle->shape.scale = *size * factorScale;
}

void KeepParticleShapeWithCanvas::FindMissing() {
    KeepParticleShape::FindMissing();
    if (!rootCanvas) rootCanvas = object().GetAbove<engine::Canvas>();
}
std::optional<Vec2> KeepParticleShapeWithCanvas::Size() const {
    if (!rootCanvas) return {};
    auto& canvas = rootCanvas->object();
    // The local scale is part of the measure: a canvas 1920 wide at scale 0.01 counts as 19.2.
    return canvas.GetOrAdd<engine::UIRect>()->Size() * canvas.LocalScale().xy();
}

std::optional<Vec2> KeepParticleShapeWithRectTransform::Size() const {
    return target ? std::optional(target->Size()) : std::nullopt;
}
// The reverse of Refresh. A shape 300 wide beside a target of 600 gives a factor of 0.5, so a
// target of 800 later makes it 400. A side of length 0 gets factor 1 instead of a division by
// zero.
void KeepParticleShapeWithRectTransform::CalcCurrent() {
    auto size = Size();
    if (!particle || !size) return;
    auto shape = particle->shape.scale.xy();
    factorScale = {size->x == 0 ? 1 : shape.x / size->x, size->y == 0 ? 1 : shape.y / size->y};
}

// ---- surfaces that flow ---------------------------------------------------------------------------------------------

void QvChangeOffset::OnFirstFrame() {
    if (rends.empty()) SetEnabled(false);
}
void QvChangeOffset::OnUpdate() {
    // At no speed the materials aren't touched at all.
    if (Near(changeSpeed, {})) return;
    // A speed of 0.1 adds 0.002 in a frame of 0.02 s.
    auto step = changeSpeed * (ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta);
    for (auto& one : rends)
        if (one) one->material.Own().offset += step;
}

REGISTER(QvTool::Ef_Particle)
REGISTER(QvTool::KeepParticleShapeWithCanvas)
REGISTER(QvTool::KeepParticleShapeWithRectTransform)
REGISTER(QvTool::QvChangeOffset)

}  // namespace QvTool
