#pragma once
#include "animation/tweeners.h"
#include "engine/names/mask_of.h"
#include "engine/ui/image.h"
#include "localisation/words.h"
#include "puzzles/framework/drawing_hand.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/lattice.h"
#include "puzzles/framework/openers.h"

/// Malt sugar is shared out. The player cuts it along the lines between its cells until each child has a piece of the
/// same shape, with the same sweets in the same places.
namespace Puzzle {

struct AverageSplitElement : BaseElement {
    static constexpr int EmptyType = -2, DefaultType = -1;
    int eType = DefaultType;  ///< From 0 on: which sweet lies there.

    bool IsEmpty() const { return eType == EmptyType; }  ///< No sugar.
    DESCRIBE(AverageSplitElement, (BaseElement), (eType))
};
class AverageSplitCorner : public PuzzleConnectPointOf<AverageSplitCorner, AverageSplitElement> {};

/// In its map "." is sugar, a number sugar with a sweet of that kind, "#" nothing:
///     {"Puzzle.SObj_AverageSplitLevel": {"map": ["1..#",
///                                                "#..1"], "targetLength": 2}}
class SObj_AverageSplitLevel : public SObj_PanelGridOf<AverageSplitElement, class AverageSplitCtrl> {
public:
    using Element = AverageSplitElement;
    using Point = AverageSplitCorner;
    using Line = PuzzleConnectLine<Point, Element>;
    enum class Division { Unfinished, Unequal, Equal };

    int targetLength = 2;  ///< Children.

    SObj_AverageSplitLevel() = default;
    SObj_AverageSplitLevel(const SObj_AverageSplitLevel& other)
        : SObj_PanelGridOf(other), targetLength(other.targetLength) {}

    // ---- the game, which is played on a copy: that one is whole at first ----

    void RandomSugar(int pictures);  ///< Each kind of sweet looks otherwise than the last time.
    Ref<Point> GetPoint(int row, int col);
    bool SelectPoint(Ref<Point>);  ///< The cut goes on to there, or back. False: it can't.
    bool EndCut();                 ///< False: it has led nowhere, and is forgotten.
    bool TakeBack();               ///< What is being cut, else the last cut. False: there was none.
    Division Check();              ///< Fills `lastSplitEles`.

    bool IsOnLine(Ref<Point>) const;             ///< A cut can begin and end there.
    bool IsWay(Ref<Point> from, Ref<Point> to);  ///< Through the sugar, where nothing is cut yet.
    bool IsComplete();                           ///< It goes from line to line.
    Cells RealElement;                           ///< All that is sugar.
    Line::List curSelectedPoint;                 ///< What is being cut.
    std::vector<Line> curLines;                  ///< What is cut.
    std::vector<Cells> lastSplitEles;            ///< The shares.

    static bool IsSame(const Cells& share, const Cells& other);

protected:
    std::string_view Marks() const override { return ".#123456789"; }
    void OnMark(Element&, const std::string& mark) override;
    void OnInitEnd() override;

private:
    bool CanAdd(Ref<Point>);
    Line::Points dictPoint;
    std::vector<Line> splitLines;  // the border of each share
    using Base = SObj_PanelGridOf<AverageSplitElement, class AverageSplitCtrl>;
    DESCRIBE(SObj_AverageSplitLevel, (Base), (targetLength))
};

using SObj_RandomAverageSplitLevel = PuzzleRandomGridConfig<SObj_AverageSplitLevel>;

/// A cell. Its border is drawn in eight pieces: four sides, and a corner where two of them meet.
class AverageSplitItem : public PuzzleItemBase<AverageSplitElement> {
public:
    Ref<Object> goParent;  ///< All that is seen of it.
    Ref<engine::Image> imgIcon;
    Ref<Object> rtUp, rtLeft, rtRight, rtDown, rtUL, rtUR, rtDL, rtDR;  ///< Its outline; by default from the panel.
    Ref<Object> goMask;

    void OnRefresh() override;
    void RefreshOutline(const SObj_AverageSplitLevel::Cells& part);  ///< It ends where neighbours are no part of it.
    DESCRIBE(AverageSplitItem, (PuzzleItemBase<AverageSplitElement>),
             (goParent, imgIcon, goMask, rtUp, rtLeft, rtRight, rtDown, rtUL, rtUR, rtDL, rtDR))
};

/// A corner between cells. A press begins a cut there or ends it; meanwhile the cut follows the player.
class AverageSplitPoint : public PuzzlePointBase<AverageSplitCorner, AverageSplitElement>,
                          public engine::PointerClickHandler,
                          public engine::SubmitHandler,
                          public engine::BeginDragHandler,
                          public engine::DragHandler,
                          public engine::EndDragHandler,
                          public engine::DropHandler,
                          public engine::PointerEnterHandler,
                          public engine::SelectHandler {
public:
    Ref<engine::Image> imgSelected;  ///< Shines while the cut touches another line here.

    void OnRefresh() override;
    void SetSelected(bool);
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandleDrop(engine::PointerEvent&) override;
    void HandlePointerEnter(engine::PointerEvent&) override;
    void HandleSelect(engine::PointerEvent&) override;

private:
    using Base = PuzzlePointBase<AverageSplitCorner, AverageSplitElement>;
    DESCRIBE(AverageSplitPoint, (Base), (imgSelected))
};

/// Around the sugar: a stroke that begins here cuts from the first corner on its way where a cut can begin.
class AverageSplitTable : public Component,
                          public engine::BeginDragHandler,
                          public engine::DragHandler,
                          public engine::EndDragHandler {
public:
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    DESCRIBE(AverageSplitTable, (Component), ())
};

/// A piece of a cut, from corner to corner. It lies across; upright ones are turned.
class AverageSplitLine : public Component {
public:
    Ref<engine::Image> imgSelected, imgDefault;  ///< While it is being cut, and afterwards.
    void Refresh(const AverageSplitPoint& from, const AverageSplitPoint& to, bool isSelected);
    DESCRIBE(AverageSplitLine, (Component), (imgSelected, imgDefault))
};

/// Where a child gets its share.
class AverageSplitPlate : public Component {
public:
    Ref<QvTool::TweenPosition> tweenPosition;  ///< It comes, and goes back.
    Ref<Object> goItemParent;                  ///< Here the share lies.

    void Show(Ref<Object> hint);
    void Hide() { object().SetActive(false); }
    void Serve(const SObj_AverageSplitLevel::Cells& part, int size);  ///< So many cells across.
    void OnFinish() { tweenPosition->RePlayReverse(); }
    void OnDisable() override { tweenPosition->ResetToStart(); }

private:
    Ref<Object> goHint;
    DESCRIBE(AverageSplitPlate, (Component), (tweenPosition, goItemParent))
};

using AverageSplitPanel =
    PuzzleGridPanel<class AverageSplitCtrl, SObj_AverageSplitLevel, AverageSplitElement, AverageSplitItem>;
class AverageSplitCtrl : public AverageSplitPanel {
public:
    enum class AverageSplitSugarType { Sugar1 = 1, Sugar2 = 2, Sugar3 = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(AverageSplitSugarType, Sugar1, Sugar2, Sugar3)
    struct SugarData {
        engine::MaskOf<AverageSplitSugarType> sugarType;
        Ref<Object> hint;  ///< A template that shows on each plate what will lie there.
        DESCRIBE(SugarData, (), (sugarType, hint))
    };
    using TableSugar = QvTool::DataTable<SugarData>;

    QvTool::SoundReference soundLevelPass, soundOnPlate;
    Ref<engine::Machine> fsmDisplay;  ///< Its "NextLevel" clears the table, then calls back.
    PuzzleBoard<AverageSplitPoint> pointPool;
    Ref<engine::GridLayout> gridPoint;
    QvTool::MonoPool<AverageSplitLine> linePool;
    Ref<QvSystem::Words> txtLevelTitel;  ///< "{0}" becomes the number of children.
    Ref<Object> goPreBack;               ///< Takes back a cut. It is there while there is one.
    Ref<Object> goWrong;                 ///< Points to it once the shares are unequal.
    std::vector<Ref<AverageSplitPlate>> leftPlates, rightPlates;
    std::vector<std::shared_ptr<engine::Sprite>> sprsSugar;  ///< Of the sweets.
    TableSugar tableSugar;
    Event<> eventOnLoadLevel;

    Level board;  ///< The level as it is being cut.
    DrawingHand hand;

    using OutlinePool = QvTool::MonoPool<engine::Image>;
    OutlinePool outline_Up, outline_Down, outline_Right, outline_Left;  ///< Patterns for cells that have no outline.
    OutlinePool outline_UpLeft, outline_UpRight, outline_DownLeft, outline_DownRight;

    void SelectPoint(AverageSplitPoint&);
    void SelectEndPoint(AverageSplitPoint&);
    bool BeginStroke(const engine::PointerEvent&, Ref<SObj_AverageSplitLevel::Point> from);  ///< False: it is none.
    void DrawStroke(const engine::PointerEvent&);
    void EndStroke(const engine::PointerEvent&);
    void GoOnTo(AverageSplitPoint&);
    bool IsStarting() const { return !board->curSelectedPoint.empty(); }
    void BackPrevious() { OnBackPrevious(); }

    bool OnBackPrevious() override;
    void DoDefaultSelection() override;  ///< Where a cut can begin.
    void OnWindwowDoClose() override { DoPickDown(); }
    void OnLoadLevel() override;
    void OnReady() override;
    void ToNextLevel() override;
    void LevelPass() override { soundLevelPass.Play(); }
    void LevelPassWithFlow(Level next) override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().SplitLevel.Get(); }

private:
    bool CanInput() const { return canInput() && !isFailed; }
    void LayOut();
    void ShowPlates();
    void EndCut();
    void ShowCuts();
    using Corners = std::vector<Ref<AverageSplitPoint>>;
    Corners WaysFrom(Ref<SObj_AverageSplitLevel::Point>) const;
    void ShowWays();
    void ShowStarts();
    void ShowSweets();
    static void ShowReasons(const Corners&);
    void ServeNext(std::size_t plate);
    Ref<Object> GetHint() const;
    std::vector<Ref<AverageSplitPlate>> curShowPlates;
    bool isFailed = false;  // nothing can be cut until the last cut is taken back
    DESCRIBE(AverageSplitCtrl, (AverageSplitPanel),
             (soundLevelPass, soundOnPlate, fsmDisplay, pointPool, gridPoint, linePool, txtLevelTitel, goPreBack,
              goWrong, leftPlates, rightPlates, sprsSugar, tableSugar, eventOnLoadLevel, outline_Up, outline_Down,
              outline_Right, outline_Left, outline_UpLeft, outline_UpRight, outline_DownLeft, outline_DownRight,
              BackPrevious))
};

}  // namespace Puzzle
