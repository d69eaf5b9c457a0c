/*
 * Turns the height of things into sorting orders; with a positive layerParam, lower things get
 * greater numbers. The components in GameFlow hand their picture or group and an offset to the
 * manager's static SetOrder, which writes an order only if there is a manager and the sorting
 * layer takes part. They do this in the first frame and then at intervals of frameUpdate frames.
 * Sprite2dAutoSortGroup needs none of this and takes its order from another group.
 */
#include "presentation/height_sorting.h"

#include "engine/names/register.h"

namespace GameFlow {

template<class T>
bool OrderLayerManager::Sorts(Ref<T> target) {
    if (!HasInstance()) return false;
    // The comma operator logs first and then returns false.
    if (!target) return engine::LogInfo("--- Sorting group is null! Check setting"), false;
    auto& manager = *instance();
    return !manager.targetLayerOnly || std::ranges::count(manager.changeLayerName, target->sortingLayer.Name());
}

template<class T>
void OrderLayerManager::Sort(Ref<T> target, int offset) {
    if (!Sorts(target)) return;
    // Sorts has already made sure that there is an instance.
    auto& manager = *instance();
    float height = target->object().Position().y;  // single precision throughout: 0.57 gives 570, not 569
    // With layerParam 1000 and offset 3, a height of -2.5 gives 2503; a yOffset of 1 makes that
    // 1503, further back. The conversion cuts off the fraction, so heights less than a thousandth
    // apart can share an order.
    target->sortingOrder = offset + int(-(height + float(manager.yOffset)) * float(manager.layerParam));
}

bool OrderLayerManager::NeedChange(Ref<engine::SortingGroup> target) { return Sorts(target); }
bool OrderLayerManager::NeedChange(Ref<engine::SpriteRenderer> target) { return Sorts(target); }
void OrderLayerManager::SetOrder(Ref<engine::SortingGroup> target, int offset) { Sort(target, offset); }
void OrderLayerManager::SetOrder(Ref<engine::SpriteRenderer> target, int offset) { Sort(target, offset); }

// The first test also guards the remainder against a division by zero. With 10, it holds in frames
// 10, 20, 30 and so on.
static bool IsTime(int frameUpdate) { return frameUpdate > 0 && engine::now.frame % frameUpdate == 0; }

/// Since it was last asked.
static bool HasMoved(const Component& target, float& height) {
    float present = target.object().Position().y;
    return std::exchange(height, present) != present;
}

// ---- one picture ----------------------------------------------------------------------------------------------------

void OrderLayerSpriteRen::OnFirstFrame() {
    if (!spriteRenderer) spriteRenderer = object().Get<engine::SpriteRenderer>();
    if (!spriteRenderer || !OrderLayerManager::HasInstance()) return SetEnabled(false);
    RefreshOrder();
}
void OrderLayerSpriteRen::OnUpdate() {
    // HasMoved has to be asked last, because it stores the new height. Asked in frames that are
    // not due, it would use up a movement that no refresh follows.
    if (IsTime(frameUpdate) && spriteRenderer && HasMoved(*spriteRenderer, prePosY)) RefreshOrder();
}
void OrderLayerSpriteRen::RefreshOrder() {
    if (spriteRenderer) OrderLayerManager::SetOrder(spriteRenderer, offset);
}

// ---- several --------------------------------------------------------------------------------------------------------

void OrderLayerSprRens::SetUpDefaults() { spriteRens = object().GetAllBelow<engine::SpriteRenderer>(); }
void OrderLayerSprRens::OnUpdate() {
    // Heights are not compared here, so each due frame sorts the whole list anew.
    if (IsTime(frameUpdate)) Refresh();
}
void OrderLayerSprRens::Refresh() {
    for (auto& one : spriteRens)
        if (one) OrderLayerManager::SetOrder(one, offset);
}

// ---- a group --------------------------------------------------------------------------------------------------------

void OrderLayerTarget::OnFirstFrame() {
    if (!OrderLayerManager::HasInstance()) return SetEnabled(false);
    // A missing group does not switch the component off, as OnUpdate tests for it each time and
    // can take up one that is set later.
    if (!sortingGroup) sortingGroup = object().Get<engine::SortingGroup>();
    RefreshOrder();
}
void OrderLayerTarget::OnUpdate() {
    if (IsTime(frameUpdate) && sortingGroup && HasMoved(*sortingGroup, prePosY)) RefreshOrder();
}
void OrderLayerTarget::RefreshOrder() {
    if (sortingGroup) OrderLayerManager::SetOrder(sortingGroup, offset);
}

Ref<OrderLayerTarget> OrderLayerTarget::Add(Ref<Object> moved) {
    auto group = moved ? moved->GetAbove<engine::SortingGroup>() : nullptr;
    if (!group) engine::LogInfo("你的移动的游戏对象必须要包括SortingGroup", moved);
    return Add(group);
}
Ref<OrderLayerTarget> OrderLayerTarget::Add(Ref<engine::SortingGroup> group) {
    if (!group) return {};
    auto& target = group->object().Add<OrderLayerTarget>();
    // Set at once, so that the first frame uses this group and does not look for one.
    target.sortingGroup = group;
    return target;
}

REGISTER(GameFlow::OrderLayerManager)
REGISTER(GameFlow::OrderLayerSpriteRen)
REGISTER(GameFlow::OrderLayerSprRens)
REGISTER(GameFlow::OrderLayerTarget)

}  // namespace GameFlow

void Sprite2dAutoSortGroup::OnFirstFrame() {
    if (!mySortGroup) mySortGroup = object().Get<engine::SortingGroup>();
}
void Sprite2dAutoSortGroup::OnLateUpdate() {
    if (!mySortGroup || !target) return;
    bool isLower = target->object().Position().y > object().Position().y;
    // Next to a target of order 40 it gets 41 while it stands lower, and 39 when it stands higher
    // or exactly level.
    mySortGroup->sortingOrder = target->sortingOrder + (isLower ? 1 : -1);
}
REGISTER(Sprite2dAutoSortGroup)
