/*
 * Fills a row of places with the season's tokens and tells how many of them are unlocked. Refresh
 * hands each place the entry of its index, which gives it a picture and the model that HasCollect
 * asks later. GetCanClickCount therefore calls Refresh itself, while ReInit only links the places
 * to the objects below.
 */
#include "scene_play/season_tokens.h"

#include "engine/names/register.h"

namespace GameFlow {

void UITokensShower::TokenInfo::Refresh(const RefCollection& entry) {
    model = entry.model();
    if (collectScript) {
        // The viewer gets its id before it is switched on, because it asks by that id.
        collectScript->iteminfo.collectionId = entry.name;
        collectScript->SetEnabled(true);
    }
    for (auto& picture : {imgEmpty, imgReal}) {
        if (!picture) continue;
        picture->sprite = entry.uiIcon;
        picture->SetEnabled(true);
    }
}

bool UITokensShower::TokenInfo::HasCollect() const {
    if (!model) engine::LogInfo("Model is null, call this before Refresh()");
    return model && model->IsUnlock();
}

void UITokensShower::OnFirstFrame() {
    if (refreshOnStart) Refresh();
}

void UITokensShower::Refresh() {
    // Only the first call does the work; later ones return here.
    if (std::exchange(isRefresh, true)) return;
    for (int index = 0; auto& place : tokenInfos) {
        auto entry = ItemManager::GetTokenRefCollection(index);
        if (entry.name.empty()) engine::LogError(fmt::format("Data name is null!! index : {}", index));
        place.Refresh(entry);
        index++;
    }
}

void UITokensShower::SetSelected(int index) {
    if (!tOnSelected) return;
    // Both -1 and 6 are outside six places, so they hide the marker.
    bool isOne = index >= 0 && index < int(tokenInfos.size());
    auto place = isOne ? tokenInfos[std::size_t(index)].collectScript : nullptr;
    tOnSelected->object().SetActive(bool(place));
    if (place) tOnSelected->SetTarget(place->object());
}

int UITokensShower::GetCanClickCount() {
    Refresh();
    // With none found this gives 1, with three 4, and with all six it stays at 6 instead of 7.
    return std::min(1 + int(std::ranges::count_if(tokenInfos, &TokenInfo::HasCollect)), 6);
}

void UITokensShower::ReInit() {
    auto viewers = object().GetAllBelow<Item_CollectedViewer>(engine::Search::All);
    if (viewers.size() != tokenInfos.size()) return engine::LogInfo("length not ..");
    for (std::size_t i = 0; i < viewers.size(); i++) {
        // The names bind in the order in which TokenInfo declares its fields, so that order
        // matters here.
        auto& [viewer, empty, real, model] = tokenInfos[i];
        viewer = viewers[i];
        viewer->SetEnabled(false);
        engine::LogInfo("SetItem:", viewer);
        auto& pictures = viewer->object().Children();
        if (pictures.size() < 2) continue;
        empty = pictures[0]->Get<engine::Image>();
        real = pictures[1]->Get<engine::Image>();
    }
}

REGISTER(GameFlow::UITokensShower)

}  // namespace GameFlow
