/*
 * Fills the views of achievements, on the page and on the cards, and keeps them up to date. A
 * chosen tab makes the panel go through the manager's achievements and hand those of its group to
 * pooled views. Each view then listens to its achievement and renews its values after a change. A
 * stateCtrl, where there is one, runs at the end of that and may replace icons and colours, so its
 * work has to stay last. Icons and the words for secrets come from the ResAchievement asset.
 */
#include "front_end/achievement_page.h"

#include "engine/names/register.h"
#include "front_end/main_menu.h"
#include "front_end/status_display.h"
#include "localisation/language.h"
#include "tool_core/ui_extensions.h"

using namespace QvTool::QvExtension;

namespace QvSystem {

// ---- what they show -------------------------------------------------------------------------------------------------

std::shared_ptr<ResAchievement> ResAchievement::Instance() { return engine::Load<ResAchievement>(PATH); }

// A repeated id is only reported; the table keeps both rows.
void ResAchievement::OnLoad() {
    std::set<std::string> ids;
    for (int i = 0; i < tableData.Count(); i++)
        if (auto& id = tableData[i].id; !ids.insert(id).second)
            engine::LogError(fmt::format("{}: a second icon for {}", PATH, id));
}

Ref<Object> ResAchievement::PrbPopCtrl() {
    auto res = Instance();
    if (!res) return {};
    // A platform without a row of its own, or with a row that names no prefab, gets the common
    // one.
    auto own = res->tableOverridePrefab.First(&PlatfromPrefab::platform, QvTool::PlatformBaseMono::CurPlatformType());
    return own.prbPopCtrl ? own.prbPopCtrl : res->prbPopCtrl;
}

// Secrecy ends with the achievement being reached, so the same one gives other words and another
// icon afterwards.
static bool IsSecret(const AchievementInfo& info) { return info.model.IsHidden() && !info.IsFinished(); }

SpritePtr ResAchievement::GetIconSprite(const AchievementInfo& info) {
    auto res = Instance();
    if (!res) return {};
    auto own = res->tableData.First(&RefAchievement::id, std::string(info.Id()));
    if (own.id.empty()) engine::LogInfo(fmt::format("Don't find ref : {}", info.Id()));
    // Two steps back: a secret takes the hidden icon, others their own, and if that is empty the
    // default icon stands in.
    auto icon = IsSecret(info) ? res->hiddenDefaultIcon : own.uiIcon;
    return icon ? icon : res->defaultIcon;
}

// Takes a pointer to the member that holds the key, so that name and description share the lookup.
// Without the asset there is no key, and fixed words are used.
static std::string HiddenText(std::string ResAchievement::*key) {
    auto res = ResAchievement::Instance();
    return res ? std::string(StaticLanguage::GetDesc((*res).*key)) : "Hidden Achievement";
}
std::string ResAchievement::GetHiddenName() { return HiddenText(&ResAchievement::hiddenAchName); }
std::string ResAchievement::GetHiddenDesc() { return HiddenText(&ResAchievement::hiddenAchDesc); }

// ---- one achievement ------------------------------------------------------------------------------------------------

void AchievementItemState::Refresh(UIAchievementItem& view) {
    item = view;
    if (view.info) OnRefresh();
}

void UIAchievementItem::Refresh(AchievementInfo* next) {
    // Given the same achievement again, the view is only redrawn and doesn't listen twice.
    if (next != info) {
        // Views are pooled; without this, one would go on redrawing for an achievement it no
        // longer shows.
        if (info) info->onValueChange.Remove(listening);
        info = next;
        if (info) listening = info->onValueChange.Add(*this, [this](AchievementInfo&) { RefreshValue(); });
    }
    info ? Refresh() : object().SetActive(false);
}

void UIAchievementItem::Refresh() {
    object().SetActive(true);
    SetSprite(imgIcon, ResAchievement::GetIconSprite(*info));
    RefreshText();
    // Comes last, because it ends with stateCtrl, which may replace the icon set above.
    RefreshValue();
}

void UIAchievementItem::RefreshText() {
    bool isSecret = IsSecret(*info);
    SetText(txtName, isSecret ? ResAchievement::GetHiddenName() : std::string(info->model.Name()));
    auto words = isSecret ? ResAchievement::GetHiddenDesc() : info->model.GetDesc();
    SetText(txtDesc, addProgressAfterDesc && !isSecret ? fmt::format("{}({})", words, info->GetProgress()) : words);
}

// Runs for each change as well as for a full refresh, so it sets both sides of every choice:
// goDone and goUnreach, the date or an empty text.
void UIAchievementItem::RefreshValue() {
    bool hasProgress = !info->IsCondition() || !hideProWithConditionAch;
    Show(parentProgress, hasProgress);
    if (hasProgress) SetText(txtProgress, info->GetProgress());
    if (hasProgress && sldProgress) {
        // The end of the range is set before the value, so that the value doesn't meet the range
        // of the achievement shown before.
        sldProgress->most = float(info->ProgressValue());
        sldProgress->Set(float(info->curValue()));
    }
    bool isReached = info->IsFinished();
    Show(goDone, isReached);
    Show(goUnreach, !isReached);
    auto date = engine::Date::At(info->reachTime);
    SetText(txtDate, isReached ? fmt::format(fmt::runtime(dateFormat), date.year, date.month, date.day) : "");
    if (isReached && info->model.IsHidden()) RefreshText();  // it is no secret any more
    if (stateCtrl) stateCtrl->Refresh(*this);
}

// ---- the page -------------------------------------------------------------------------------------------------------

void UIAchievementTab::HandlePointerClick(engine::PointerEvent& click) {
    if (click.button == 0 && UIAchievementPanel::lastInstance) UIAchievementPanel::lastInstance->OnClickTab(*this);
}

void UIAchievementPanel::OnClickTab(Ref<UIAchievementTab> tab) {
    // The open tab is not built again when chosen a second time.
    if (tab == mTab) return;
    if (mTab) Show(mTab->goSelected, false);
    mTab = tab;
    if (!tab) return engine::LogInfo("tab is null!!! check code");
    Show(tab->goSelected, true);
    RefreshWithGroup(tab->group);
}
// The first tab with this group is taken, and empty entries are skipped. If no tab has it, the
// page stays as it is.
void UIAchievementPanel::OnClickTab(int group) {
    auto tab = std::ranges::find_if(tabs, [&](auto& one) { return one && one->group == group; });
    if (tab != tabs.end()) OnClickTab(*tab);
}
void UIAchievementPanel::SetCurIndex(int index) {
    // At either end the step stays where it is: with three tabs, going on from index 2 asks for 3,
    // gets 2 again, and OnClickTab returns because that tab is open.
    if (!tabs.empty()) OnClickTab(tabs[std::size_t(std::clamp(index, 0, int(tabs.size()) - 1))]);
}

void UIAchievementPanel::RefreshWithGroup(int group) {
    // Comes before GetInfos, so that the page can be filled even if nobody has loaded the
    // achievements yet.
    AchievementManager::Load();
    int count = 0;
    // Matches take the views from 0 on without gaps, since count grows only with a match. After a
    // group of 12, one of 5 fills views 0 to 4 anew, and HideAfter deals with those left over.
    for (auto& info : *AchievementManager::GetInfos())
        if (group == -1 || info->model.Group() == group) itemPool.GetItem(count++, false)->Refresh(info.get());
    itemPool.HideAfter(count);
    eventOnGroup.Raise(group);
}

// ---- the colours of the seasons -------------------------------------------------------------------------------------

void SeasonAchievementItemState::OnRefresh() {
    using Styles = SObj_SeasonAchievementItemState;
    auto styles = engine::Load<Styles>(Styles::PATH);
    if (!styles) return;
    auto& info = *item->info;
    auto style = styles->tableGroupInfo.First(&Styles::GroupInfo::group, info.model.Group());
    bool isReached = info.IsFinished();
    if (isReached) {
        // A change only renews the values, so the icon for unfinished ones may still be there from
        // before; the achievement's own is put back here.
        SetSprite(item->imgIcon, ResAchievement::GetIconSprite(info));
        Show(item->parentProgress, false);
    } else {
        // Until it is reached, an achievement shows one of two common icons instead of its own.
        SetSprite(item->imgIcon, info.model.IsHidden() ? styles->sprIconHiddenUnDone : styles->sprIconUndone);
    }
    if (item->txtName) item->txtName->colour = isReached ? style.textColor : styles->colorDescUndone;
    if (item->txtDesc) item->txtDesc->colour = isReached ? styles->colorDescDone : styles->colorDescUndone;
    SetSprite(imgIconBg, isReached ? style.sprIconBg : styles->sprIconBgUndone);
    SetSprite(imgDescBg, style.sprDescBg);
    // Those that know only yes and no have no bar to colour, so its pictures are left alone.
    if (info.IsCondition()) return;
    SetSprite(sldBackground, style.sprSldBg);
    SetSprite(sldProgress, style.sprSldPro);
}

void SeasonAchievementItemState::OnClick() {
    if (!UIMainPanel::HasInstance()) return;
    // Must come before lastInstance is read, since opening the page may be what makes it. If the
    // display doesn't open it, there may be no page, which is tested below.
    UIMainPanel::instance()->OnClickAchievement();
    auto page = UIAchievementPanel::lastInstance;
    if (!page || !item || !item->info) return;
    page->defaultGroup = item->info->model.Group();  // one that has just been made chooses it in its first frame
    // Serves a page that was there before, whose first frame is over. On a new one, the first
    // frame asks for the same group, finds its tab open and does nothing.
    page->OnClickTab(page->defaultGroup);
}

/// On the tab of a season, which looks closed while that has no scene. Its achievements can be read all the same.
class ClosedSeasonTab : public Component {
public:
    // Needs the tab and a CanvasGroup on the same object. The look is settled once, when the tab
    // is made, and only alpha changes, so clicks still arrive.
    void OnCreate() override {
        auto season = Season(object().Get<UIAchievementTab>()->group);
        auto look = object().Get<engine::CanvasGroup>();
        look->alpha = GameFlow::UIMainMenu::HasScene(season) ? 1 : 0.55f;
    }
    DESCRIBE(ClosedSeasonTab, (Component), ())
};

REGISTER(QvSystem::ClosedSeasonTab)
REGISTER(QvSystem::ResAchievement)
REGISTER(QvSystem::UIAchievementItem)
REGISTER(QvSystem::UIAchievementTab)
REGISTER(QvSystem::UIAchievementPanel)
REGISTER(QvSystem::SObj_SeasonAchievementItemState)
REGISTER(QvSystem::SeasonAchievementItemState)

}  // namespace QvSystem
