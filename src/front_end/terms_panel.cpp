/*
 * Lets the player start again from a solar term that he has unlocked. A term's place in `items` is
 * its index, by which its season, its lock and its stored progress are found. A click keeps the
 * item in lastItem, hides the current window and asks for confirmation; DoTerms then replaces the
 * progress and starts the scene, while Cancel brings the panel back with the same item selected.
 */
#include "front_end/terms_panel.h"

#include "audio/sound_manager.h"
#include "engine/data/flat_json.h"
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/time/launch.h"
#include "front_end/main_menu.h"
#include "input/input_mode.h"
#include "progress/collection_data.h"
#include "progress/save_coordinator.h"
#include "progress/season_data.h"
#include "tool_core/platform.h"
#include "tool_core/time/launchers.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

using GameInput::GameInputManager, QvTool::UIPopupWindowCtrl;

namespace GameFlow {

void UITermsItem::Refresh(bool isUnlock) {
    // Locked terms are drawn at half brightness but can still be clicked; OnClickTermsItem then
    // refuses them.
    float light = isUnlock ? 1 : 0.5f;
    engine::Colour colour{light, light, light, 1};
    if (button) button->SetNormalColour(colour);
    for (auto& text : allTexts) text->colour = colour;
}
void UITermsItem::OnClick() { UITermsPanel::instance->OnClickTermsItem(*this); }
void UITermsItem::OnSelect() {
    if (auto& panel = UITermsPanel::instance; panel && panel->scrollKeeper) panel->scrollKeeper->OnSelectItem(object());
}

bool UITermsPanel::IsUnlock(int index) {
    // FlowData counts terms from 1, so index 0 asks for term 1. The season's scene must be there
    // as well.
    return FlowData::IsUnlockSolarTerms(index + 1) && UIMainMenu::HasScene(SeasonOf(index));
}
void UITermsPanel::OnCreate() {
    instance = *this;
    if (items.empty()) items = object().GetAllBelow<UITermsItem>(engine::Search::All);
}
void UITermsPanel::OnEnable() {
    for (int i = 0; i < int(items.size()); i++) items[i]->Refresh(IsUnlock(i));
}
// An item that isn't in the list gives items.size(), one past the last index.
int UITermsPanel::IndexOf(Ref<UITermsItem> item) const { return int(std::ranges::find(items, item) - items.begin()); }

UITermsPanel::Question UITermsPanel::prbTipPanel() const {
    return QvTool::PlatformBaseMono::IsMobiles() ? prbTipMobile : prbTipPC;
}

void UITermsPanel::OnClickTermsItem(Ref<UITermsItem> item) {
    lastItem = item;
    int index = IndexOf(item);
    if (!IsUnlock(index)) return UIMainMenu::Refuse(item->object(), SeasonOf(index));
    UIPopupWindowCtrl::HideCurrent();
    auto question = UIPopupWindowCtrl::OpenDialogByPrefab(prbTipPanel(), false, false);
    if (question) question->Init([this] { DoTerms(); }, [this] { Cancel(); }, "", false);
}

void UITermsPanel::DoTerms() {
    int index = IndexOf(lastItem);
    // CanBegin is asked first, because LoadData overwrites the player's progress and must not run
    // if no scene can follow.
    if (!UIMainMenu::CanBegin() || !LoadData(index)) return;
    UIMainMenu::instance()->DoScene(SeasonOf(index));
    UIPopupWindowCtrl::HideAll();
}

bool UITermsPanel::LoadData(int index) {
    auto progress = index < int(collectionDatas.size()) ? collectionDatas[index] : "";
    // Checked before anything is changed, so that a term without readable progress leaves the old
    // game as it was.
    if (!engine::ReadFlatJson(progress)) {
        engine::LogError(fmt::format("solar term {} has no sound progress to begin with", index + 1), *this);
        return false;
    }
    // All is stored together: whoever is interrupted here finds either the old game or the chosen term.
    auto& flow = FlowData::instance();
    // Must be worked out before SetLastSence, after which the season would be compared with
    // itself.
    bool isSameSeason = flow.HasGameData() && flow.GetLastSence() == SeasonOf(index);
    // Another season's state is put aside before the chosen term takes its place.
    if (!isSameSeason) SeasonData::instance().SaveCurSeason();
    flow.SetLastSence(SeasonOf(index));
    flow.LastIsSelectSeason = 1;
    flow.SaveData();
    auto& scene = CollectionData::instance();
    auto faces = *scene.DictPuzzleRandom;  // whoever lives in the player's village stays who he is
    scene.ClearData();
    scene.ExternalLoad(progress);
    if (isSameSeason) *scene.DictPuzzleRandom = faces;
    scene.SaveData();
    // Marked for saving once flow and scene data both belong to the chosen term.
    DynamicManager::SetSaveDirty();
    return true;
}

static Routine Reopen(Ref<UITermsPanel> panel) {
    co_await NextFrame();
    co_await NextFrame();
    // It may still be on its way out, and would take itself away again.
    while (panel && UIPopupWindowCtrl::IsCloseingWindow(panel->object())) co_await NextFrame();
    // The panel may have gone during the waiting, which also ends the loop above.
    if (!panel) co_return;
    UIPopupWindowCtrl::OpenDialogByWindow(panel);
    if (GameInputManager::NeedsSelection() && panel->lastItem) QvTool::QvExtension::SetToSelection(panel->lastItem);
}
void UITermsPanel::Cancel() { engine::Launch(Reopen(*this)); }

void UITermsPanel::OnGamePadInput() {
    QvTool::QvExtension::LaunchForWaitFrame(*this, 2, [self = Ref(*this)] {
        if (!self) return;
        // Without an earlier click there is no lastItem, and the panel's default takes the
        // selection.
        QvTool::QvExtension::SetToSelection(self->lastItem ? Ref<Object>(self->lastItem->object())
                                                           : self->goDefaultSelect);
    });
}

REGISTER(GameFlow::UITermsItem)
REGISTER(GameFlow::UITermsPanel)

}  // namespace GameFlow
