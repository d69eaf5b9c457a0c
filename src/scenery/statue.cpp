/*
 * Lets the statue ask for one missing item at a time and stop asking when that item is used. A tap
 * picks the wish and keeps it in `curBubbleMode`, which the use event later compares with the used
 * item.
 */
#include "scenery/statue.h"

#include "engine/names/register.h"
#include "scene_play/item_manager.h"

void ShenXiangScript::OnFirstFrame() {
    GameFlow::ItemManager::eventOnUse.Add(
        *this, [this](ModelCollection* model, const std::string& markId) { OnUse(model, markId); });
}

void ShenXiangScript::OnClickToTip() {
    std::pair<ModelCollection*, Ref<Object>> wishes[] = {
        {YanziModel(), goYanzi}, {CoqModel(), goCoq}, {FishStoneModel(), goFishStone}};
    // The array's order is the order of asking. An id without a model is passed over like a used
    // item.
    auto open = std::ranges::find_if(wishes, [](auto& wish) { return wish.first && !wish.first->IsUsed(); });
    if (open == std::end(wishes)) return;
    curBubbleMode = open->first;
    for (auto& [model, picture] : wishes)
        if (picture) picture->SetActive(model == curBubbleMode);
    bubble->PlayAnim();
}

void ShenXiangScript::OnUse(ModelCollection* model, const std::string&) {
    // Using any other item leaves the bubble as it is.
    if (model && model == curBubbleMode) bubble->HideAnim();
}

REGISTER(ShenXiangScript)
