#include "scene_play/hint_panel.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "scene_play/flow_manager.h"

namespace GameFlow {

static std::string MinutesAndSeconds(float time) { return fmt::format("{:02}:{:02}", int(time) / 60, int(time) % 60); }

void UIHintPanel::OnEnable() {
    listening = HintManager::eventOnHints.Add(*this, [this](auto lines) { ShowLines(lines); });
    auto manager = HintManager::instance();
    ShowLines(manager->GetHints());
    refreshTimer = MinutesAndSeconds(manager->GetNextHintTime());
    needRefresh = manager->GetNextHintTime() != 0;
}
void UIHintPanel::OnDisable() { HintManager::eventOnHints.Remove(listening); }

void UIHintPanel::OnUpdate() {
    float time = HintManager::instance()->GetNextHintTime();
    goTimer->SetActive(time != 0);
    if (time == 0) return;
    txtTimerNext->text = MinutesAndSeconds(time);
    if (!needRefresh || txtTimerNext->text == refreshTimer) return;
    needRefresh = false;
    animTimer->Play("Play");
}

/// A line that begins with "id:" names things of the scene: it is nothing to read.
void UIHintPanel::ShowLines(const HintManager::Lines& lines) {
    for (auto* hint : HintManager::instance()->GetHintModels())
        if (hint->IsShowing() && CollectionData::instance().AddViewHint(std::string(hint->templateID)))
            FlowManager::SaveSceneData();
    std::string text;
    for (auto line : lines)
        if (!line.starts_with("id:")) text += fmt::format("{}{}{}", text.empty() ? "" : "\n", head, line);
    txtHint->text = text;
    txtHint->SetEnabled(!text.empty());
}

REGISTER(GameFlow::UIHintPanel)

}  // namespace GameFlow
