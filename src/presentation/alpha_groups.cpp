/*
 * Passes one opacity on to many pictures, lines and objects. A group compares the wanted `alpha`
 * with `ma`, the last applied one, and writes to its pictures only on a difference. An AlphaSetter
 * joins its group while it is on and gets new values through SetAlpha.
 * Sprite2dAnimationAdapterGroup_Custom works without a group and scales each picture's own opacity
 * by a weight instead.
 */
#include "presentation/alpha_groups.h"

#include "engine/data/log.h"
#include "engine/names/register.h"

// ---- one opacity for all --------------------------------------------------------------------------------------------

void Sprite2dAnimationAdapterGroup::SetAlpha(float wanted) {
    alpha = wanted;
    DoUpdate();
}
void Sprite2dAnimationAdapterGroup::DoUpdate() {
    // `ma` starts at -1, so a first alpha from 0 to 1 gets applied.
    if (alpha == ma) return;
    ma = alpha;
    OnAlphaChange();
    ForEachPicture([this](auto& one) { one.colour.a = ma; });
    // Walks a copy, so that a setter may join or leave the list during the calls.
    for (auto& one : std::vector(alphaSetters))
        if (one) one->SetAlpha(ma);
}

void Sprite2dAnimationAdapterGroup::AddAlphaTarget(Ref<AlphaSetter> target) {
    if (!std::ranges::count(alphaSetters, target)) alphaSetters.push_back(target);
}

void Sprite2dAnimationAdapterGroup::ReInit() {
    SpriteSet::ReInit();
    engine::LogInfo("Re Init ", object());
}
void Sprite2dAnimationAdapterGroup::OnEnable() {
    // If alpha has changed meanwhile, the next DoUpdate runs the hook; otherwise it has to run
    // here. A Sprite2dAnimationAdapterGroup_Active at 0 thus switches its object off again.
    if (alpha == ma) OnAlphaChange();
}
void Sprite2dAnimationAdapterGroup::OnFirstFrame() {
    SpriteSet::OnFirstFrame();
    DoUpdate();
}

void AlphaSetter::OnEnable() {
    if (!ctrller) return;
    ctrller->AddAlphaTarget(*this);
    SetAlpha(ctrller->alpha);
}
void AlphaSetter::OnDisable() {
    if (ctrller) ctrller->RemoveAlphaTarget(*this);
}

// ---- a part of each one's own ---------------------------------------------------------------------------------------

void Sprite2dAnimationAdapterGroup_Custom::GatherRows() {
    // Has to happen before the first write, because colour.a is read as the opacity at full
    // weight. A table that is there already stays.
    if (tableSprite) return;
    tableSprite.Rows = std::make_shared<std::vector<SpriteWeight>>();
    for (auto& one : object().GetAllBelow<engine::SpriteRenderer>(engine::Search::All))
        tableSprite.Rows->push_back({one, one->colour.a});
}

void Sprite2dAnimationAdapterGroup_Custom::SetWeight(float wanted) {
    weight = std::clamp(wanted, 0.0f, 1.0f);
    DoUpdate();
}
void Sprite2dAnimationAdapterGroup_Custom::DoUpdate() {
    if (std::exchange(tmpWeight, weight) == weight) return;
    GatherRows();
    // A weight of 0.5 on a picture painted at 0.8 gives 0.4. The clamp is repeated because
    // `weight` can be set without SetWeight.
    for (auto& row : *tableSprite.Rows)
        if (row.sprite) row.sprite->colour.a = std::clamp(weight, 0.0f, 1.0f) * row.alpha;
}

REGISTER(Sprite2dAnimationAdapterGroup)
REGISTER(Sprite2dAnimationAdapterGroup_Custom)

// ---- what follows ---------------------------------------------------------------------------------------------------

namespace QvTool {

void Sprite2dAnimationAdapterGroup_Active::OnAlphaChange() {
    if (mGameobj().Active() != (ma != 0)) mGameobj().SetActive(ma != 0);
}

/// The line's colours alone: it multiplies them by its material's.
void Sprite2dLineRendererAlphaAdpter::SetAlpha(float alpha) {
    if (!lineRenderer) return;
    auto& keys = lineRenderer->colours.alphas;
    // Without a key there would be nothing to carry the opacity.
    if (keys.empty()) keys.push_back({});
    for (auto& key : keys) key.alpha = alpha;
}
void Sprite2dLineRendererAlphaAdpter::SetUpDefaults() {
    AlphaSetter::SetUpDefaults();
    lineRenderer = object().Get<engine::Line>();
}

REGISTER(QvTool::Sprite2dAnimationAdapterGroup_Active)
REGISTER(QvTool::Sprite2dLineRendererAlphaAdpter)

}  // namespace QvTool
