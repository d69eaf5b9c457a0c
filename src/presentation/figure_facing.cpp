/*
 * Mirrors a figure through the sign of its x scale, by comparing where it is with prePos. OnUpdate
 * samples the position every few frames, UpdateX picks the side, and SetTrans flips, sorts anew
 * and moves prePos on.
 */
#include "presentation/figure_facing.h"

#include "engine/names/register.h"

void Sprite2dTransF::OnFirstFrame() {
    prePos = object().Position();
    if (frameUpdate <= 0) SetEnabled(false);
    if (!GameFlow::OrderLayerManager::HasInstance()) return;
    orderTarget =
        sortingGroup ? GameFlow::OrderLayerTarget::Add(sortingGroup) : object().Get<GameFlow::OrderLayerTarget>();
}

void Sprite2dTransF::OnUpdate() {
    // The first test also keeps the remainder from dividing by zero.
    if (frameUpdate > 0 && engine::now.frame % std::uint64_t(frameUpdate) == 0) UpdateCurrent();
}

/// Up and down alone never turns it.
void Sprite2dTransF::UpdateX(engine::Vec3 position) {
    // prePos stays put here, so tiny steps add up until they count.
    if (Near(position, prePos)) return;
    if (position.x != prePos.x) SetTrans(position.x < prePos.x);
    if (orderTarget) orderTarget->RefreshOrder();
}

bool Sprite2dTransF::CurDirIsLeft() const {
    float side = trans().LocalScale().x;
    // A figure drawn looking right with scale -1 looks left.
    return isDefaultLeft ? side > 0 : side < 0;
}

void Sprite2dTransF::SetTrans(bool isLeft) {
    if (CurDirIsLeft() != isLeft) {
        auto scale = trans().LocalScale();
        trans().SetLocalScale({-scale.x, scale.y, scale.z});
        OnDirChange();
    }
    if (orderTarget) orderTarget->RefreshOrder();
    prePos = object().Position();
}

void Sprite2dTransF::SetTarget(Ref<Object> wanted) {
    // Must come before the change, because SetTrans mirrors whatever target names now.
    if (target) SetTrans(isDefaultLeft);
    target = wanted;
}

void Sprite2dTransF::EnableMono(float x) {
    SetEnabled(true);
    auto place = trans().Position();
    // Pretends that it came from x: with x = 5 and the figure at 3, the next look turns it left.
    prePos = {x, place.y, place.z};
}
void Sprite2dTransF::DisableMono() {
    if (target) SetTrans(isDefaultLeft);
    SetEnabled(false);
}

void Sprite2dTransF::RefreshSortingGroup() {
    sortingGroup = object().GetAbove<engine::SortingGroup>();
    if (!sortingGroup) sortingGroup = object().GetBelow<engine::SortingGroup>();
}

REGISTER(Sprite2dTransF)
REGISTER(QvTool::Sprite2dTransF_Event)
