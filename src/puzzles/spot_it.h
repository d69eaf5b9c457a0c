#pragma once
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"
#include "tool_core/range_float.h"
#include "tool_core/time/timer.h"
#include "ui/screen_fitting.h"

/// Many things look alike, and one doesn't: that one is to be clicked. A wrong click shows it, and then everything is
/// laid out anew. There are series of levels, and a game against time.
namespace Puzzle {

/// What lies on a board. Where the odd one has no picture of its own, only its tint gives it away.
struct SpotItThemeSprites {
    std::shared_ptr<engine::Sprite> sprBg, sprDefault, sprSpot;
    const std::shared_ptr<engine::Sprite>& GetSpotSpr() const { return sprSpot ? sprSpot : sprDefault; }
    DESCRIBE(SpotItThemeSprites, (), (sprBg, sprDefault, sprSpot))
};

///     {"Puzzle.SObj_SpotItLevel": {"prbPanel": "puzzles/spot_it/panel.template", "row": 4, "colume": 4,
///         "indexTheme": 3, "useColor": true, "colorDefault": "#a8d6e8",
///         "useRandomColor": true, "rangeColor": [0.2, 0.3]}}
/// Pictures that are tinted have to be white. Of a saturation beyond 0.7, more of it can hardly be seen.
using SpotItGrid = SObj_PanelGridOf<BaseElement, class SpotItCtrl>;
class SObj_SpotItLevel : public SpotItGrid {
public:
    using Element = BaseElement;
    int targetCount = 1;        ///< Finds until it is passed. Between them the odd one stays where it is.
    bool useRandomSpot = true;  ///< It lies anywhere; else
    int idSpot = 0;             ///< in this cell: 203 is the third one of the second row.
    int indexTheme = 0;         ///< A row of the panel's themes.
    bool useColor = false;      ///< All things are tinted,
    engine::Colour colorDefault, colorSpot;
    bool useRandomColor = false;    ///< and the odd one isn't `colorSpot`, but has
    QvTool::RangeFloat rangeColor;  ///< so much more or less saturation than the others.

    Cell curSpotElement;  ///< The odd one of the present board,
    engine::Colour curSpotColor;

    virtual void InitRandomMap();  ///< Before each time that it is laid out.
    bool IsSpotElement(const Element& element) const { return curSpotElement.Get() == &element; }
    SpotItThemeSprites GetTheme() const;  ///< Nothing without a panel.
    std::shared_ptr<engine::Sprite> GetSprite(const Element&) const;
    engine::Colour GetColor(const Element&) const;
    engine::Vec2 GetCellSize() const;
    DESCRIBE(SObj_SpotItLevel, (SpotItGrid),
             (targetCount, useRandomSpot, idSpot, indexTheme, useColor, colorDefault, colorSpot, useRandomColor,
              rangeColor))
};

/// A game against time. Its levels begin with some in order; then chance draws them:
///     {"Puzzle.SObj_SpotItFree": {"prbPanel": "puzzles/spot_it/panel.template", "useColor": true,
///         "flowLevelData": [[0, [3, 3], "#ffffff"]], "rangeLevelData": [[2, [4, 5], "#a8d6e8", [0.2, 0.3]]]}}
class SObj_SpotItFree : public SObj_SpotItLevel {
public:
    struct LevelData {
        int indexTheme = 0;
        std::array<int, 2> mapSize{};  ///< Rows and columns.
        engine::Colour colorDefault;   ///< Each board has another hue.
        QvTool::RangeFloat spotHRange;
        DESCRIBE(LevelData, (), (indexTheme, mapSize, colorDefault, spotHRange))
    };
    using TableLevelData = QvTool::DataTable<LevelData>;

    TableLevelData flowLevelData, rangeLevelData;
    LevelData curLevel;
    float startTime = 30;  ///< Seconds,
    float maxTime = 30;    ///< For authors only.
    float addTimeCorrect = 3, subTimeWrong = 1;

    SObj_SpotItFree() { useRandomColor = true; }
    void GetNextLevel(int levelIndex);
    void InitRandomMap() override;
    DESCRIBE(SObj_SpotItFree, (SObj_SpotItLevel),
             (flowLevelData, rangeLevelData, startTime, maxTime, addTimeCorrect, subTimeWrong))
};

/// One thing. Its button is wired to OnClick and must not tint it.
class SpotItItem : public PuzzleItemBase<BaseElement>, public engine::SelectHandler {
public:
    Ref<engine::Image> imgBg, imgIcon;

    void OnClick();
    void OnRefresh() override;
    void HandleSelect(engine::PointerEvent&) override;
    DESCRIBE(SpotItItem, (PuzzleItemBase<BaseElement>), (imgBg, imgIcon, OnClick))
};

using SpotItPanel = PuzzleGridPanel<SpotItCtrl, SObj_SpotItLevel, BaseElement, SpotItItem>;
class SpotItCtrl : public SpotItPanel {
public:
    using TableSprInfo = QvTool::DataTable<SpotItThemeSprites>;

    TableSprInfo tableTheme;
    QvTool::SoundReference soundLevelPass;
    /// "NextLevel" shows the way to other things, "Wrong" takes away those that are there. Both call back; after that,
    /// when the new things lie there, "NextLevel" has to call OnLevelEnterDone.
    Ref<engine::Machine> fsmCtrl;
    Ref<engine::Machine> fsmCorrectClick, fsmWrongClick;  ///< "Begin" shows it at `target`, then calls back.
    Ref<engine::Machine> fsmOddOne;                       ///< The same at the odd one, after a wrong click.
    Ref<engine::UIRect> rtElementParent;                  ///< Of the board: each game begins with it in its place.
    Ref<Object> goNoBg;                                   ///< Lies beneath things that have no background.
    Ref<QvTool::AdaptRatioScaler> ratioScaler;            ///< Makes the board as large as its place.
    QvTool::EnableVariable<int> skipWithStep{5};          ///< Wrong clicks until one may skip it.

    // ---- against time ----

    Ref<Object> goFree;  ///< All that only this game shows.
    Ref<QvTool::QvTimer> timer;
    Ref<FinishPuzzleInfoPanel> freeFinishPanel;  ///< Its button is wired to OnClickDoneWithFinished.
    Ref<engine::Slider> sldDefault;              ///< The time that is left,
    Ref<engine::Image> imgDefaultFill;           ///< and how far it reaches there.
    Ref<engine::Slider> sldAdd, sldSub;          ///< The same with what is about to come, and without what goes.
    Ref<engine::Image> imgSub;                   ///< Shows what goes: reaches as far as the time itself.
    Ref<Object> effectParent;                    ///< Lies where something was found,
    /// with effects whose "Begin" calls back. Each brings its share of the bonus.
    std::vector<Ref<engine::Machine>> fsmCorrectEffects;
    float addDuartion = 1;                      ///< Seconds in which a share is added.
    float subDelay = 0.5f, subDuartion = 0.8f;  ///< Until a penalty, and in which it goes.
    Event<int> onFreeLevelNum;                  ///< The number of the level, from 1.
    float speedAdd = 0.001f, maxTimeSpeed = 3;  ///< The clock goes faster, by so much a second.

    int curFreeLevelIndex = 0;  ///< Levels passed.
    float timeSpeed = 1;
    int curSpotCount = 0;  ///< Finds in this level.

    bool IsFreeMode() const { return bool(curFreeConfig); }
    void OnClickItem(SpotItItem&);
    void OnSelectItem(Ref<SpotItItem>);
    void OnLevelEnterDone();
    void BeginFreeModel(engine::Asset<SObj_SpotItFree>);
    void FreeGameDone();  ///< The time is up.
    bool KeepBest();      ///< True: more levels are passed than ever before.
    void OnClickDoneWithFinished() { HidePanel(); }

    using SpotItPanel::BeginGame;
    void BeginGame(Levels, Finished) override;
    int GetCurLevelIndex() const override { return curFreeLevelIndex; }
    void OnLoadLevel() override;
    void LevelPass() override { soundLevelPass.Play(); }
    void LevelPassWithFlow(Level next) override;
    void OnInputClose() override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    using Then = std::function<void()>;
    void ShowAtTarget(Ref<engine::Machine>, Then);
    void ShowOddOne();
    void CheckFinish();
    void ReInitCurLevel();
    void Enter(Then load);

    void LoadFreeLevel();
    void DoNextFreeLevel();
    void CorrectWithFree();
    void WrongWithFree();
    void TakeBonus(float seconds, int ordinal);
    void TakePenalty();
    void AddTime(float seconds, float duration);
    void HideBars();

    engine::Asset<SObj_SpotItFree> curFreeConfig;  // none in a series of levels
    Ref<Object> lastClickGoItem;
    int curWrongStep = 0;
    int bestBefore = 0;  // a pause in this game may have kept a better one
    DESCRIBE(SpotItCtrl, (SpotItPanel),
             (tableTheme, soundLevelPass, fsmCtrl, fsmCorrectClick, fsmWrongClick, fsmOddOne, goNoBg, ratioScaler,
              skipWithStep, goFree, timer, freeFinishPanel, sldDefault, imgDefaultFill, sldAdd, sldSub, imgSub,
              effectParent, fsmCorrectEffects, addDuartion, subDelay, subDuartion, onFreeLevelNum, speedAdd,
              maxTimeSpeed, rtElementParent, OnSelectItem, OnLevelEnterDone, OnClickDoneWithFinished))
};

/// From the scene: a series of levels, or a game against time.
class TapOpenSpotItPanel : public TapOpenPanelLevels<SpotItCtrl, SObj_SpotItLevel> {
public:
    bool isFreeMode = false;
    engine::Asset<SObj_SpotItFree> freeLevel;

    void OnClickOpenPanel() override {
        isFreeMode ? curPanel->BeginFreeModel(freeLevel) : TapOpenPanelLevels::OnClickOpenPanel();
    }
    using Base = TapOpenPanelLevels<SpotItCtrl, SObj_SpotItLevel>;
    DESCRIBE(TapOpenSpotItPanel, (Base), (isFreeMode, freeLevel))
};

/// From the menu. What was passed counts also when the player leaves before the end.
class TapOpenSpotItPanel_Mini : public TapOpenSpotItPanel {
public:
    Event<int> onLevelRefresh;  ///< With the most levels passed so far.

    void RefreshEvent() { onLevelRefresh.Raise(PuzzleData::instance().SpotItHighLevel.Get()); }
    void OnClosePanel() override {
        curPanel->KeepBest();
        RefreshEvent();
    }
    void OnFirstFrame() override {
        TapOpenSpotItPanel::OnFirstFrame();
        RefreshEvent();
    }
    DESCRIBE(TapOpenSpotItPanel_Mini, (TapOpenSpotItPanel), (onLevelRefresh))
};

}  // namespace Puzzle
