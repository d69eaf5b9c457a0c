#pragma once
#include "achievements/achievement_manager.h"
#include "engine/data/assets.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"
#include "tool_core/platform.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/tables/data_table.h"

namespace QvSystem {

class UIAchievementItem;
class UIAchievementPopCtrl;
using SpritePtr = std::shared_ptr<engine::Sprite>;

/// What achievements show: content/AchievementRes.asset.json.
class ResAchievement : public engine::DataAsset {
public:
    static constexpr const char* PATH = "AchievementRes";
    struct RefAchievement {
        std::string id;
        SpritePtr uiIcon;
        DESCRIBE(RefAchievement, (), (id, uiIcon))
    };
    struct PlatfromPrefab {
        QvTool::PlatformType platform{};
        Ref<Object> prbPopCtrl;
        DESCRIBE(PlatfromPrefab, (), (platform, prbPopCtrl))
    };
    SpritePtr defaultIcon, hiddenDefaultIcon;
    QvTool::DataTable<RefAchievement> tableData;
    Ref<Object> prbPopCtrl;  ///< What shows the cards.
    QvTool::DataTable<PlatfromPrefab> tableOverridePrefab;
    std::string hiddenAchName, hiddenAchDesc;  ///< Keys of what secret ones say until they are reached.

    static std::shared_ptr<ResAchievement> Instance();
    static Ref<Object> PrbPopCtrl();  ///< That of this platform.
    static SpritePtr GetIconSprite(const AchievementInfo&);
    static std::string GetHiddenName();
    static std::string GetHiddenDesc();
    void OnLoad() override;
    DESCRIBE(ResAchievement, (engine::DataAsset),
             (defaultIcon, hiddenDefaultIcon, tableData, prbPopCtrl, tableOverridePrefab, hiddenAchName, hiddenAchDesc))
};

/// Gives the view of an achievement its look, after each of its changes.
class AchievementItemState : public Component {
public:
    Ref<UIAchievementItem> item;  ///< That view.
    void Refresh(UIAchievementItem&);
    DESCRIBE(AchievementItemState, (Component), ())

protected:
    virtual void OnRefresh() = 0;
};

/// One achievement, in the book or on a card.
class UIAchievementItem : public Component {
public:
    Ref<engine::Image> imgIcon;
    Ref<engine::Text> txtName, txtDesc;
    bool addProgressAfterDesc = false;
    bool hideProWithConditionAch = true;  ///< Whoever knows only yes and no shows no progress.
    Ref<Object> parentProgress;
    Ref<engine::Text> txtProgress;
    Ref<engine::Slider> sldProgress;
    Ref<Object> goUnreach, goDone;
    Ref<engine::Text> txtDate;
    std::string dateFormat = "{0:04}-{1:02}-{2:02}";  ///< Of year, month and day.
    Ref<AchievementItemState> stateCtrl;

    AchievementInfo* info = nullptr;  ///< Those of the manager live as long as the game.
    void Refresh(AchievementInfo*);   ///< From now on it follows this one; none: it goes.
    void OnEnable() override {
        if (info) Refresh();
    }
    DESCRIBE(UIAchievementItem, (Component),
             (imgIcon, txtName, txtDesc, addProgressAfterDesc, hideProWithConditionAch, parentProgress, txtProgress,
              sldProgress, goUnreach, goDone, txtDate, dateFormat, stateCtrl))

private:
    void Refresh();
    void RefreshText();
    void RefreshValue();
    int listening = 0;
};

/// Shows the achievements of one group.
class UIAchievementTab : public Component, public engine::PointerClickHandler {
public:
    int group = -1;  ///< A season's number, 0 for the whole year, -1 for all.
    Ref<Object> goSelected;
    void HandlePointerClick(engine::PointerEvent&) override;
    DESCRIBE(UIAchievementTab, (Component), (group, goSelected))
};

/// The page of achievements: a list behind a row of tabs.
class UIAchievementPanel : public Component {
public:
    QvTool::MonoPool<UIAchievementItem> itemPool;
    bool initOnStart = false;
    int defaultGroup = -1;  ///< The first one to be shown.
    std::vector<Ref<UIAchievementTab>> tabs;
    Event<int> eventOnGroup;
    static inline Ref<UIAchievementPanel> lastInstance;

    void OnClickTab(Ref<UIAchievementTab>);
    void OnClickTab(int group);
    void OnClickNagetive() { SetCurIndex(CurIndex() - 1); }
    void OnClickPostive() { SetCurIndex(CurIndex() + 1); }
    int CurGroup() const { return mTab ? mTab->group : -1; }
    int CurIndex() const { return QvTool::QvExtension::IndexOf(tabs, mTab); }

    void OnCreate() override { lastInstance = *this; }
    void OnFirstFrame() override {
        if (initOnStart) OnClickTab(defaultGroup);
    }

private:
    void SetCurIndex(int index);
    void RefreshWithGroup(int group);
    Ref<UIAchievementTab> mTab;
    DESCRIBE(UIAchievementPanel, (Component),
             (itemPool, initOnStart, defaultGroup, tabs, eventOnGroup, (void(int))OnClickTab,
              (void(Ref<UIAchievementTab>))OnClickTab, OnClickNagetive, OnClickPostive))
};

/// The colours of the seasons: content/Configs/AchievementDisplayInfo.asset.json.
class SObj_SeasonAchievementItemState : public engine::DataAsset {
public:
    static constexpr const char* PATH = "Configs/AchievementDisplayInfo";
    struct GroupInfo {
        int group = 0;
        engine::Colour textColor{0, 0, 0, 0};
        SpritePtr sprIconBg, sprDescBg, sprSldBg, sprSldPro;
        DESCRIBE(GroupInfo, (), (group, textColor, sprIconBg, sprDescBg, sprSldBg, sprSldPro))
    };
    QvTool::DataTable<GroupInfo> tableGroupInfo;
    engine::Colour colorDescDone, colorDescUndone;
    SpritePtr sprIconUndone, sprIconHiddenUnDone, sprIconBgUndone;
    DESCRIBE(SObj_SeasonAchievementItemState, (engine::DataAsset),
             (tableGroupInfo, colorDescDone, colorDescUndone, sprIconUndone, sprIconHiddenUnDone, sprIconBgUndone))
};

class SeasonAchievementItemState : public AchievementItemState {
public:
    Ref<engine::Image> imgIconBg, imgDescBg, sldBackground, sldProgress;
    void OnClick();  ///< Opens the page where it is kept, as far as the status display allows.

protected:
    void OnRefresh() override;
    DESCRIBE(SeasonAchievementItemState, (AchievementItemState),
             (imgIconBg, imgDescBg, sldBackground, sldProgress, OnClick))
};

}  // namespace QvSystem
