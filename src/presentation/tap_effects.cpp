/*
 * Answers taps with a pooled effect, a sound and a count for the statistics, and lets some of the
 * tapped things squash and spring back. Callers use the static methods, which pass to the latest
 * controller and do nothing if there is none. Show picks the answer by the target's layer and
 * notes the hit; OnUpdate then plays the swing until it has died down.
 */
#include "presentation/tap_effects.h"

#include "engine/names/register.h"
#include "progress/statistics_data.h"

void FX_TapEffectCtrl::ShowEffect(Object& target, engine::Vec3 place) {
    if (instance) instance->Show(target, place);
}

bool FX_TapEffectCtrl::CanRefuse(const Object& target) {
    return instance && instance->refusal.layerMask.Contains(target.layer);
}
void FX_TapEffectCtrl::Refuse(Object& target, engine::Vec3 place) {
    if (CanRefuse(target)) instance->refusal.ShowEffect(place, true);
}

void FX_TapEffectCtrl::Show(Object& target, engine::Vec3 place) {
    lastTarget = target;
    if (yielding.Contains(target.layer)) {
        // A thing that still swings keeps its entry and only starts over. Taking its scale again
        // in mid-swing would make the squashed size its size at rest.
        auto known = std::ranges::find(hits, Ref(target), &Hit::thing);
        if (known == hits.end()) known = hits.insert(known, {target, target.LocalScale(), target.LocalScale(), 0});
        known->since = engine::now.scaled;
    }
    auto fitting = std::ranges::find_if(tapEffects, [&](auto& info) { return info.layerMask.Contains(target.layer); });
    if (fitting != tapEffects.end()) fitting->ShowEffect(place, soundEffect2d.Contains(target.layer));
}

void FX_TapEffectCtrl::OnUpdate() {
    constexpr float length = 0.4f, squash = 0.07f;
    std::erase_if(hits, [](Hit& hit) {
        if (!hit.thing) return true;
        float part = std::min(float(engine::now.scaled - hit.since) / length, 1.0f);
        // One and a half waves that die away. After a sixth of the time swing is 5/6 of 0.07,
        // about 0.058, so y shrinks to 0.942 and x grows to 1.035. At the end it is exactly 0,
        // which leaves the thing at rest before it is dropped.
        float swing = std::sin(part * 3 * engine::pi) * (1 - part) * squash;
        auto scale = hit.thing->LocalScale();
        // An axis that differs from what was left last time has been set by somebody else, and
        // that value becomes its new rest.
        for (auto axis : {&engine::Vec3::x, &engine::Vec3::y, &engine::Vec3::z})  // a clip may move only one of them
            if (scale.*axis != hit.swung.*axis) hit.scale.*axis = scale.*axis;
        hit.swung = hit.scale * engine::Vec3(1 + swing * 0.6f, 1 - swing, 1);
        hit.thing->SetLocalScale(hit.swung);
        return part == 1;
    });
}

void FX_TapEffectCtrl::TapInfo::ShowEffect(engine::Vec3 place, bool sound2d) {
    Object& effect = poolItems.GetNextItem()->object();
    effect.SetPosition(place);
    soundRef.Play(volumePercent, sound2d ? nullptr : Ref<Object>(effect));
    if (statisticsType == StatisticsType::Water) StatisticsData::AddTapRiver();
    if (statisticsType == StatisticsType::Tree) StatisticsData::AddTapTree();
}

void GameFlow::FX_TapEffectItem::OnEnable() {
    Start([this]() -> Routine {
        co_await Seconds(activeTime);
        Hide();
    });
}
/// Taken back early, it would be cut off in the middle of its next use.
void GameFlow::FX_TapEffectItem::OnDisable() {
    // With activeTime 0.5, an effect taken back after 0.2 s and used again at 0.3 s would
    // otherwise vanish at 0.5 s, only 0.2 s into its new use.
    StopRoutines();
    QvTool::DeactivePoolItem::OnDisable();
}

REGISTER(FX_TapEffectCtrl)
REGISTER(GameFlow::FX_TapEffectItem)
