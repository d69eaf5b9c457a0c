/*
 * Reads the effect settings of volumes from scene data and mixes those that reach a viewpoint into
 * one set. Reading a setting marks it as overridden, and blending moves marked settings only, so a
 * volume leaves alone what its data doesn't name. Both find effects and their settings through the
 * described members.
 */
#include "engine/render/volume.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/physics/collider.h"

namespace engine {

// ---- in scene data --------------------------------------------------------------------------------------------------

template<class T>
void Setting<T>::Walk(Archive& archive) {
    engine::Walk(archive, value);
    overridden = true;
}

/// Visits what is written, and nothing in a copy, which has its own values already.
static void ForWritten(Archive& archive, auto&& walk) {
    for (auto& name : archive.Keys({})) {
        archive.Enter(name);
        if (!walk(name)) archive.Error("unknown");
        archive.Leave();
    }
}

template<class E>
static bool WalkEffect(Archive& archive, E& effect) {
    ForWritten(archive, [&](auto& name) {
        auto* field = TypeOf<E>().FindField(name);
        if (field) field->type->walk(archive, field->in(&effect));
        return field != nullptr;
    });
    // True means only that the effect's name is known; an unknown field inside it has already been
    // reported by ForWritten.
    return true;
}

/// Calls use(name, member) for each described member, until one call answers true.
template<class Record>
static bool AnyMember(auto&& use) {
    return [&]<template<class...> class L, class... D>(L<D...>) {
        return (use(D::name, D::pointer) || ...);
    }(boost::describe::describe_members<Record, boost::describe::mod_any_access>());
}

void PostProcessing::Walk(Archive& archive) {
    ForWritten(archive, [&](auto& name) {
        return AnyMember<PostProcessing>(
            [&](auto* effect, auto member) { return name == effect && WalkEffect(archive, this->*member); });
    });
}

// ---- blending -------------------------------------------------------------------------------------------------------

template<class T>
static void Move(T& value, const T& to, float weight) {
    value = LerpUnclamped(value, to, weight);
}
// At full weight the keys are copied exactly. Otherwise both curves are sampled at even steps from
// 0 to 1, since their keys need not lie at the same times.
static void Move(Curve& value, const Curve& to, float weight) {
    if (weight == 1) return void(value = to);
    std::vector<CurveKey> mixed(ColourCurves::samples);
    for (std::size_t i = 0; i < mixed.size(); i++) {
        float time = float(i) / float(mixed.size() - 1);
        mixed[i] = {time, LerpUnclamped(value.Evaluate(time), to.Evaluate(time), weight)};
    }
    value = Curve(std::move(mixed));
}
// There is nothing between two qualities, so the later one wins at whatever weight.
static void Move(MotionBlurQuality& value, const MotionBlurQuality& to, float) { value = to; }

// Called once for each volume, on top of what earlier ones left: from 0, a 10 and then a 20, both
// at weight 0.5, give 5 and then 12.5.
template<class E>
static void Blend(E& all, const E& one, float weight) {
    if (!one.active) return;
    AnyMember<E>([&](auto*, auto member) {
        auto& [value, changed] = all.*member;
        if ((one.*member).overridden) Move(value, (one.*member).value, weight), changed = true;
        return false;
    });
}

// In pixels for a picture of this height. A focal length of 50 gives 1 at 1080 rows and 2 at 2160;
// below about 35 there is no blur, and from about 283 on it grows no further.
float DepthOfField::Radius(float height) const {
    float radius = std::min(focalLength * focalLength / 2500, 32.0f);
    return radius < 0.5f ? 0 : radius * height / 1080;
}

// ---- the volumes ----------------------------------------------------------------------------------------------------

static std::vector<Volume*> volumes;  // in order of creation
void Volume::OnCreate() { volumes.push_back(this); }
void Volume::OnDestroy() { std::erase(volumes, this); }

// A volume that isn't global and has no collider that is on reaches nowhere.
static bool Reaches(const Volume& volume, Vec2 eye) {
    if (volume.isGlobal) return true;
    return std::ranges::any_of(volume.object().GetAll<Collider>(),
                               [&](auto& area) { return area->IsOn() && area->Contains(eye); });
}

// Starts from the defaults and goes up in priority, so the highest has the last word. Weights are
// cut to 1 because the blending is unclamped and would overshoot.
PostProcessing BlendVolumes(Vec2 eye) {
    std::multimap<float, const Volume*> byPriority;  // equal ones stay in order of creation
    for (auto* volume : volumes)
        if (volume->IsOn() && volume->weight > 0 && Reaches(*volume, eye)) byPriority.emplace(volume->priority, volume);
    PostProcessing all;
    for (auto [priority, volume] : byPriority)
        AnyMember<PostProcessing>([&](auto*, auto effect) {
            Blend(all.*effect, volume->profile.*effect, std::min(volume->weight, 1.0f));
            return false;
        });
    return all;
}

REGISTER(engine::Volume)

}  // namespace engine
