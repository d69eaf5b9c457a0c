#pragma once
#include <map>

#include "audio/sound_requests.h"
#include "content_tables/item_icons.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/handlers.h"
#include "progress/season.h"
#include "scene_play/season_tokens.h"
#include "tool_core/scene/singleton.h"
#include "ui/popup_windows.h"

namespace GameFlow {

class UIIllustrationPopPanel;

/// One thing in the collection book: found, with its words, or missing, as a shape.
class UIIllustrationItem : public Component, public engine::SelectHandler {
public:
    Ref<engine::Text> txtName, txtDesc;
    Ref<engine::Image> imgNameBox;
    Ref<Object> goUnlcok, goUnlockWithHidden, goUnlickWithSide;  ///< Found: the look, and the marks of special ones.
    Ref<engine::Image> imgIcon, imgIconEff;
    Ref<Object> goLockParent, goLockWithNormal, goLockWithHideen, goLockWithSide;  ///< The same for missing ones.
    Ref<engine::Image> imgLockIcon;
    RefCollection collection;

    void Refresh(const RefCollection&);
    void Refresh();
    void OnClickOpenInfo();
    void HandleSelect(engine::PointerEvent&) override;
    DESCRIBE(UIIllustrationItem, (Component),
             (txtName, txtDesc, imgNameBox, goUnlcok, goUnlockWithHidden, goUnlickWithSide, imgIcon, imgIconEff,
              goLockParent, goLockWithNormal, goLockWithHideen, goLockWithSide, imgLockIcon, OnClickOpenInfo))
};

/// The pages of a season's things in the collection book: 1 to 6 for its solar terms, 7 for all that could be found so
/// far. The season's tokens are the tabs. Choosing the tab of the present page opens the whole season, and again, the
/// page from before.
class UIIllustrationCtrl : public Singleton<UIIllustrationCtrl> {
public:
    struct SeasonResInfo {
        Season season{};
        std::shared_ptr<engine::Sprite> sprNormal, sprSelected;
        DESCRIBE(SeasonResInfo, (), (season, sprNormal, sprSelected))
    };
    using TableSeasonResInfo = QvTool::DataTable<SeasonResInfo>;
    struct ShowGroup {
        int number = 0;
        std::vector<RefCollection> list;
    };
    static constexpr int ShowAllNum = 7;

    Ref<UIIllustrationItem> item01, item02;  ///< The first two views; the second stands lower, as every third does.
    Ref<engine::Text> txtSolarTerm, commonPoetry;
    Ref<UITokensShower> tokensShower;
    Ref<Object> goSelectedAll;
    Ref<engine::Image> imgAll, imgAllSelected;
    TableSeasonResInfo tableSeasonResInfo;  ///< How the tab of the whole season looks.
    Ref<UIIllustrationPopPanel> prbPopInfo;
    QvTool::SoundReference soundDisable, soundTab;
    Ref<Object> tContent, tScrollLeft, tScrollRight;  ///< What is scrolled, and the edges between which it is seen.
    int curShowNum = 0;
    int preShowNum = -1;  ///< The page to come back to, and at once how many there were at the last opening.

    void InitSeason(Season);
    void Refresh();
    void OnClickOpenToken(int page);
    void OnClickOpenAll();
    void OnClickRight();  ///< Back from the whole season.
    void OnClickLeft() { OnClickOpenAll(); }
    void OnClickPrevious();
    void OnClickUp() { OnClickPrevious(); }
    void OnClickNext();
    void OnClickDown() { OnClickNext(); }
    void OnClickTab();
    void OnClickNextThing();  ///< Walks from thing to thing by keys, as the stick does. The direction keys leaf.
    void OnGamePad();
    void OnClickOpenInfo(Ref<UIIllustrationItem>);
    void OnSelectItem(Ref<UIIllustrationItem>);
    bool CanInput() const;
    int GetCurFlowCount();  ///< How many pages of solar terms can be opened; 7 once the season is finished.
    Ref<UIIllustrationItem> GetItemByIndex(int);

    void Init() override { items = {item01, item02}; }
    void OnFirstFrame() override;
    void OnEnable() override;

private:
    int LastPage() { return std::clamp(GetCurFlowCount(), 1, 6); }
    int Fill(int group, int from);  ///< Gives the number of the next free view.
    void FillTerm();
    void FillSeason();
    void ScrollToStart();

    std::vector<Ref<UIIllustrationItem>> items;
    std::map<int, ShowGroup> dictShowGroup;
    bool isCreated = false;
    int scrolledPage = 0;  // the one that was last seen from its left edge on
    Ref<UIIllustrationItem> lastSelectItem;
    Ref<QvTool::UIPopupWindowPanel> popPanel;
    DESCRIBE(UIIllustrationCtrl, (Singleton<UIIllustrationCtrl>),
             (item01, item02, txtSolarTerm, commonPoetry, tokensShower, goSelectedAll, imgAll, imgAllSelected,
              tableSeasonResInfo, prbPopInfo, soundDisable, soundTab, tContent, tScrollLeft, tScrollRight,
              OnClickOpenToken, OnClickOpenAll, OnClickRight, OnClickLeft, OnClickPrevious, OnClickUp, OnClickNext,
              OnClickDown, OnClickTab, OnClickNextThing, OnGamePad))
};

}  // namespace GameFlow
