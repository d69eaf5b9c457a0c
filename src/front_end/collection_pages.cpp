/*
 * Fills the first page of the collection book with a season's things and lets the player leaf
 * through it. InitSeason sorts the things into dictShowGroup by kind, once; after that the leafing
 * methods change curShowNum and call Refresh, which fills the views from those groups. The views
 * in items are used again from page to page, and more are cloned when they run out. preShowNum
 * remembers where to return from the whole season. Input is accepted only while the book is the
 * current window and shows this page.
 */
#include "front_end/collection_pages.h"

#include <boost/algorithm/string/replace.hpp>

#include "animation/tween_starters.h"
#include "content_tables/items.h"
#include "content_tables/poems.h"
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selection.h"
#include "front_end/collection_book.h"
#include "front_end/item_story.h"
#include "input/input_mode.h"
#include "progress/flow_data.h"
#include "scene_play/item_manager.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

using GameInput::GameInputManager, QvTool::UIPopupWindowCtrl;
using namespace QvTool::QvExtension;

namespace GameFlow {

// ---- one thing ------------------------------------------------------------------------------------------------------

void UIIllustrationItem::Refresh(const RefCollection& thing) {
    collection = thing;
    Refresh();
}

void UIIllustrationItem::Refresh() {
    auto* model = StaticCollection::GetModel(collection.name);
    // A name without a model is logged, and the view keeps what it showed before.
    if (!model) return engine::LogError("Model is null!" + collection.name, *this);
    bool isFound = model->IsUnlock();
    Show(goUnlcok, isFound);
    Show(goLockParent, !isFound);
    if (txtDesc) {
        txtDesc->text = isFound ? std::string(model->Description()) : model->ShortDescription();
        txtDesc->colour = *engine::Colour::FromText("#8a704b");
    }
    if (txtName) {
        // A main thing shows its name even while it is missing; the others stay hidden behind
        // question marks.
        txtName->text = isFound || model->IsMain() ? model->ItemNameAndNum() : "？？？";
        txtName->colour = *engine::Colour::FromText("#705b5a");
    }
    if (imgNameBox) imgNameBox->SetEnabled(isFound);
    // Only the look that is shown gets its picture and marks. The other one keeps its old values
    // until a later Refresh needs it.
    if (isFound) {
        SetSprite(imgIcon, collection.uiIcon);
        SetSprite(imgIconEff, collection.uiIcon);
        Show(goUnlockWithHidden, model->IsHidden());
        Show(goUnlickWithSide, model->IsBranch());
    } else {
        SetSprite(imgLockIcon, collection.uiIcon);
        Show(goLockWithNormal, model->IsMain());
        Show(goLockWithHideen, model->IsHidden());
        Show(goLockWithSide, model->IsBranch());
    }
}

void UIIllustrationItem::OnClickOpenInfo() {
    auto* model = StaticCollection::GetModel(collection.name);
    auto pages = UIIllustrationCtrl::instance();
    // void() gives both sides of the choice the same type. A missing thing only makes the refusing
    // sound.
    model && model->IsUnlock() ? pages->OnClickOpenInfo(*this) : void(pages->soundDisable.Play(1));
}
void UIIllustrationItem::HandleSelect(engine::PointerEvent&) { UIIllustrationCtrl::instance()->OnSelectItem(*this); }

// ---- what is on a page ----------------------------------------------------------------------------------------------

/// Main things first, then those of side stories, then hidden ones.
static int RankOf(const RefCollection& thing) {
    // The model isn't checked for null, so only things with a model may be ranked. InitSeason
    // leaves out those without one.
    auto* model = StaticCollection::GetModel(thing.name);
    return model->IsMain() ? 0 : model->IsBranch() ? 1 : 2;
}

void UIIllustrationCtrl::InitSeason(Season season) {
    auto things = ItemManager::GetItemTableData(season);
    for (int i = 0; things && i < things.Count(); i++)
        if (auto* model = things[i].model()) {
            // The lists are only added to, never cleared here, so InitSeason must run once per
            // object; a second run would enter the things twice.
            auto& group = dictShowGroup[model->Kind()];
            group.number = model->Kind();
            group.list.push_back(things[i]);
        }
    // The sort is stable, so things of the same rank keep their order from the table.
    for (auto& [number, group] : dictShowGroup) std::ranges::stable_sort(group.list, {}, RankOf);
    curShowNum = LastPage();
    Refresh();
    isCreated = true;
    preShowNum = curShowNum;
    auto pictures = tableSeasonResInfo.First(&SeasonResInfo::season, season);
    if (imgAll) imgAll->sprite = pictures.sprNormal;
    if (imgAllSelected) imgAllSelected->sprite = pictures.sprSelected;
}

int UIIllustrationCtrl::GetCurFlowCount() {
    // Flow index 2 gives 3 pages. Index -1 gives 0, and then the tokens are asked how many of them
    // can be clicked.
    int count = FlowData::instance().GetFlowIndex() + 1;
    return count <= 0 && tokensShower ? tokensShower->GetCanClickCount() : count;
}

void UIIllustrationCtrl::Refresh() {
    curShowNum == ShowAllNum ? FillSeason() : FillTerm();
    // Only a change of page scrolls back to the start; refreshing the same page leaves the scroll
    // position alone.
    if (std::exchange(scrolledPage, curShowNum) != curShowNum) ScrollToStart();
    if (tokensShower) tokensShower->SetSelected(curShowNum - 1);
    Show(goSelectedAll, curShowNum == ShowAllNum);
    if (GameInputManager::IsGamePad()) OnGamePad();
}

// Takes and returns a view number, so that groups can follow each other without gaps: if group 1
// fills views 0 to 3, it returns 4, and group 2 goes on from there. An unknown group returns the
// number unchanged.
int UIIllustrationCtrl::Fill(int group, int next) {
    auto found = dictShowGroup.find(group);
    if (found == dictShowGroup.end()) return next;
    for (auto& thing : found->second.list) {
        if (!thing.model()->CanShowInfo()) continue;
        auto view = GetItemByIndex(next++);
        view->object().SetActive(true);
        view->Refresh(thing);
    }
    return next;
}

void UIIllustrationCtrl::FillTerm() {
    // Fill tells how many views are in use. With 5 things and 9 views, 5 to 8 are switched off but
    // kept for later pages.
    if (dictShowGroup.contains(curShowNum))
        for (auto i = std::size_t(Fill(curShowNum, 0)); i < items.size(); i++) items[i]->object().SetActive(false);
    // Pages count from 1 and the poems from 0, so page 1 takes poem 0.
    if (auto* words = StaticPoetry::GetModel(curShowNum - 1)) {
        SetText(txtSolarTerm, words->TitleHasColor());
        SetText(commonPoetry, std::string(words->LocalSolar()));
    }
}

void UIIllustrationCtrl::FillSeason() {
    if (auto* words = StaticPoetrySeason::GetModelBySeason(FlowData::CurSeason)) {
        SetText(txtSolarTerm, words->TitleLocal());
        std::string poem(words->PoetryLocal1());
        if (QvSystem::StaticLanguage::IsJp()) boost::replace_all(poem, "\n", "　");  // its lines are short
        SetText(commonPoetry, poem);
    }
    int next = 0;
    for (int group = 1; group <= LastPage(); group++) next = Fill(group, next);
}

// Clones views until the index exists; it mustn't be negative. The size before each push is the
// new view's index, so 4 and 7 are copies of item02, while 2, 3, 5 and 6 are copies of item01.
Ref<UIIllustrationItem> UIIllustrationCtrl::GetItemByIndex(int index) {
    while (int(items.size()) <= index) items.push_back(Clone(items.size() % 3 == 1 ? item02 : item01));
    return items[std::size_t(index)];
}

// ---- leafing --------------------------------------------------------------------------------------------------------

bool UIIllustrationCtrl::CanInput() const { return UICollectionPanel::instance()->CanInputIll(); }

void UIIllustrationCtrl::OnClickOpenToken(int page) {
    if (!CanInput()) return;
    // On page 3, choosing 3 opens the whole season without asking the count. With 3 pages open,
    // choosing 4 is refused and changes nothing.
    if (page == curShowNum)
        page = ShowAllNum;
    else if (GetCurFlowCount() < page)
        return void(soundDisable.Play(1));
    curShowNum = page;
    soundTab.Play(1);
    Refresh();
}

void UIIllustrationCtrl::OnClickOpenAll() {
    if (!CanInput()) return;
    // Already in the whole season, preShowNum must stay, or the way back to the single page would
    // be lost.
    if (curShowNum != ShowAllNum) preShowNum = curShowNum;
    curShowNum = ShowAllNum;
    Refresh();
}
void UIIllustrationCtrl::OnClickRight() {
    if (CanInput() && curShowNum == ShowAllNum) OnClickOpenToken(preShowNum);
}
void UIIllustrationCtrl::OnClickPrevious() {
    if (!CanInput()) return;
    if (curShowNum == ShowAllNum) {
        // From the whole season this opens preShowNum itself and not the page before it: 4 opens
        // 4, while 1 does nothing.
        if (preShowNum >= 2) OnClickOpenToken(preShowNum);
    } else if (curShowNum > 1) {
        preShowNum = curShowNum;
        OnClickOpenToken(curShowNum - 1);
    }
}
void UIIllustrationCtrl::OnClickNext() {
    if (!CanInput()) return;
    if (curShowNum == ShowAllNum) {
        if (preShowNum <= 5) OnClickOpenToken(preShowNum);
    } else if (curShowNum < GetCurFlowCount()) {
        preShowNum = curShowNum;
        OnClickOpenToken(curShowNum + 1);
    }
}
// Handing over the present page makes OnClickOpenToken open the whole season, so this method goes
// back and forth between the two.
void UIIllustrationCtrl::OnClickTab() { OnClickOpenToken(curShowNum == ShowAllNum ? preShowNum : curShowNum); }

// ---- with keys or a gamepad -----------------------------------------------------------------------------------------

void UIIllustrationCtrl::OnClickNextThing() {
    if (!CanInput()) return;
    auto selected = engine::Selection::Current();
    auto next = std::ranges::find(items, selected ? selected->Get<UIIllustrationItem>() : nullptr);
    // The order of the checks keeps the iterator from moving past the end. No selection, the last
    // view or an unused one after it all lead back to the first.
    if (next == items.end() || ++next == items.end() || !(*next)->object().Active()) next = items.begin();
    SetToSelection(*next);
}

void UIIllustrationCtrl::OnGamePad() {
    // Two frames later the page may be gone or another window may lie on it, so both are checked
    // again before selecting.
    LaunchForWaitFrame(*this, 2, [self = Ref(*this)] {
        if (self && self->CanInput()) SetToSelection(self->GetItemByIndex(0));
    });
}

void UIIllustrationCtrl::ScrollToStart() {
    if (!tContent) return;
    auto& area = *tContent->Get<engine::UIRect>();
    // Glides are stopped before the position is set, since one still running could carry the
    // content away again.
    for (auto& glide : tContent->GetAll<QvTool::TweenPosition>()) glide->SetEnabled(false);
    area.SetAnchoredPosition({0, area.AnchoredPosition().y});
}

/// Whoever leaves the visible strip takes the content along until he stands on its edge.
void UIIllustrationCtrl::OnSelectItem(Ref<UIIllustrationItem> view) {
    if (!tContent || !GameInputManager::NeedsSelection()) return;
    float x = view->object().Position().x;
    // With edges at 0 and 10, a view at 12 moves the content by -2 and one at -3 moves it by 3. In
    // between, the left edge is only a default, and the next line returns.
    auto& edge = x > tScrollRight->Position().x ? tScrollRight : tScrollLeft;
    if (edge == tScrollLeft && x >= tScrollLeft->Position().x) return;
    auto to = tContent->Position();
    to.x += edge->Position().x - x;
    QvTool::QvTweenExtension::QvMoveTo(tContent, to, 0.1f);
}

// ---- more about one thing -------------------------------------------------------------------------------------------

void UIIllustrationCtrl::OnClickOpenInfo(Ref<UIIllustrationItem> view) {
    if (!CanInput()) return;
    lastSelectItem = view;
    auto detail = UIPopupWindowCtrl::OpenDialogByPrefab(prbPopInfo);
    if (!detail) return;
    // The event is registered only at the first opening. It reads lastSelectItem when the dialog
    // hides, so it serves later openings too.
    if (!popPanel) {
        popPanel = detail->object().Get<QvTool::UIPopupWindowPanel>();
        popPanel->LoginCallHideEvent(*this, [this] { SetToSelection(lastSelectItem); });
    }
    detail->Refresh(view->collection);
    SetSelectionToNull();
}

// ---- its life -------------------------------------------------------------------------------------------------------

void UIIllustrationCtrl::OnFirstFrame() { InitSeason(FlowData::CurSeason); }

void UIIllustrationCtrl::OnEnable() {
    if (!isCreated) return;
    // When preShowNum is 3 and 4 pages can now be opened, the book goes to page 4. If it already
    // equals the last page, the present page stays, even the whole season.
    if (int last = LastPage(); preShowNum != last) preShowNum = curShowNum = last;
    Refresh();
}

REGISTER(GameFlow::UIIllustrationItem)
REGISTER(GameFlow::UIIllustrationCtrl)

}  // namespace GameFlow
