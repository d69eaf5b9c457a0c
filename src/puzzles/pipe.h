#pragma once
#include "engine/ui/image.h"
#include "puzzles/framework/carrying.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"
#include "tool_core/scene/component_reference.h"
#include "ui/lively_pictures.h"
#include "ui/selection_feedback.h"

/// Pipes that are carried from cell to cell until the water runs from one edge of the board to another.
namespace Puzzle {

/// What lies in a cell. A pipe is named after the two sides to which it opens.
enum class PipeLink { None, LeftTop, RightTop, LeftDown, RightDown, TopDown, LeftRight, Stone, Tree };
BOOST_DESCRIBE_ENUM(PipeLink, None, LeftTop, RightTop, LeftDown, RightDown, TopDown, LeftRight, Stone, Tree)

/// Sides of a cell, one or several.
enum class Dir { None = 0, Top = 1, Down = 2, Left = 4, Right = 8 };

struct PipeElement : BaseElement {
    PipeLink linkType = PipeLink::None;
    bool isStatic = false;  ///< A pipe that stays where it is.
    int picture = -1;       ///< Of an obstacle: drawn by chance the first time that it is shown.

    bool IsNone() const { return linkType == PipeLink::None; }
    bool IsStone() const { return linkType == PipeLink::Stone || linkType == PipeLink::Tree; }
    bool IsPipe() const { return !IsNone() && !IsStone(); }
    bool IsPipeAndCanMove() const { return IsPipe() && !isStatic; }
    bool IsPipeAndDontMove() const { return IsPipe() && isStatic; }
    void OnFlip(bool rowFlip, bool colFlip) override;
    void OnRotate(bool clockwise, int preRow, int preCol) override;
    DESCRIBE(PipeElement, (BaseElement), (linkType, isStatic))
};

/// Its map is drawn with lines, double ones for pipes that stay; "#" is a stone, "T" a tree, "." an empty cell. The
/// water comes from a point just outside the board and has to reach another one:
///     {"Puzzle.SObj_PipeLevel": {"map": ["...",
///                                        "═.═",
///                                        ".─."], "sRow": 2, "sColume": 0, "eRow": 2, "eColume": 4}}
class SObj_PipeLevel : public SObj_BaseGridOf<PipeElement> {
public:
    using Element = PipeElement;
    int sRow = 0, sColume = 0, eRow = 0, eColume = 0;  ///< Row 0 is above the first one, column 0 left of it.

    /// The way of the water.
    struct Run {
        std::vector<int> cells;  ///< By index, from the start on. None: the first pipe doesn't open to it.
        bool arrives = false;
    };
    Run Trace(const std::vector<PipeLink>& laid) const;  ///< What lies in each cell, row by row.

    Dir GetEdgePointDir(ElementPos point) const;     ///< Where it lies, seen from the board. None: not beside it.
    ElementPos GetEdgeCell(ElementPos point) const;  ///< Outside the board, too, if the point is not beside it.
    ElementPos Start() const { return {sRow, sColume}; }
    ElementPos End() const { return {eRow, eColume}; }

protected:
    std::string_view Marks() const override { return ".#T│─┘└┐┌║═╝╚╗╔"; }
    void OnMark(Element&, const std::string& mark) override;
    void OnFlipElementsDone(bool rowFlip, bool colFlip) override;
    void OnRatateDone(bool clockwise) override;
    DESCRIBE(SObj_PipeLevel, (SObj_BaseGridOf<PipeElement>), (sRow, sColume, eRow, eColume))
};

using SObj_RandomPipeLevel = PuzzleRandomGridConfig<SObj_PipeLevel>;

/// A cell. What it shows moves on to another one; the cell stays.
class PipeItem : public CarryingView<PipeItem, class PipeCtrl, PuzzleItemBase<PipeElement>> {
public:
    Ref<engine::Image> imgPipe, imglinked;  ///< The pipe, and the water in it.
    Ref<engine::Image> imgPipeAndDontMove;  ///< Shows that it stays.
    int frameAnimLinked = 60;               ///< Frames from one picture of the water to the next.

    PipeLink link() const { return curElement ? curElement->linkType : PipeLink::None; }
    bool canMove() const { return curElement && curElement->IsPipeAndCanMove(); }
    bool CanDropItem() const { return link() == PipeLink::None || canMove(); }
    void SetLinkState(bool isLinked);  ///< Whether water runs through it.
    void OnRefresh() override;
    void OnUpdate() override;

private:
    std::vector<std::shared_ptr<engine::Sprite>> sprsLinked;
    std::size_t linkIndex = 0;
    bool curLinked = false;
    using Base = CarryingView<PipeItem, class PipeCtrl, PuzzleItemBase<PipeElement>>;
    DESCRIBE(PipeItem, (Base), (imgPipe, imglinked, imgPipeAndDontMove, frameAnimLinked))
};

using PipeGridPanel = PuzzleGridPanel<class PipeCtrl, SObj_PipeLevel, PipeElement, PipeItem>;
using PipePanel = CarryingPanel<PipeGridPanel, PipeItem>;
class PipeCtrl : public PipePanel {
public:
    struct PipeSource {
        PipeLink linkType = PipeLink::None;
        std::shared_ptr<engine::Sprite> sprite;
        std::vector<std::shared_ptr<engine::Sprite>> sprsLinked;  ///< Water in it, picture by picture.
        int rotationZ = 0;                                        ///< Of both, in degrees.
        DESCRIBE(PipeSource, (), (linkType, sprite, sprsLinked, rotationZ))
    };
    std::vector<PipeSource> listSource;
    std::vector<std::shared_ptr<engine::Sprite>> sprsDontMove;     ///< Obstacles.
    Ref<engine::UIRect> startPoint, endPoint;                      ///< Laid over the cells at both ends, and turned.
    Ref<ImageFrameCtrl> imgStartCtrl, imgEndCtrl;                  ///< Play while water runs there.
    Ref<GameInput::UISelectedItem> selectCanDrag, selectDontDrag;  ///< For a gamepad: what can be done with a cell.

    Ref<QvTool::UIImageReference> tmpDragImage, tmpImage;  ///< For authors only.

    std::vector<Ref<PipeItem>> linked;  ///< Where water runs, from the start on.

    void CheckLegal();                  ///< Lets the water run.
    void DoRefreshPoint();              ///< Lays the markers over both ends.
    SObj_PipeLevel::Run Trace() const;  ///< Where it can run.
    PipeSource GetPipeInfo(PipeLink) const;
    std::shared_ptr<engine::Sprite> GetSprite(Ref<PipeElement>);

    bool CanPickUp(const PipeItem& from) const override { return from.canMove(); }
    bool CanDrop(const PipeItem& onto) const override { return onto.CanDropItem(); }
    void OnPickUpItem(PipeItem&, engine::Vec2 pointer) override;
    void OnDrop(PipeItem& onto) override;
    void OnAllAtRest() override { CheckLegal(); }
    void OnSelect(PipeItem&) override;
    void OnKeyboardMouse() override;
    void DoDefaultSelection() override { DoCenterSelection(); }
    void OnLoadLevel() override;
    void OnDisable() override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().PipeLevel.Get(); }

private:
    void ShowFlow(Ref<ImageFrameCtrl>, bool flows);
    void SetAudio();
    std::vector<Ref<QvTool::SoundPlay>> listSp;  // sounds of running water
    Ref<GameInput::UISelectedItem> curSelectScript;
    int preIndex = -1;  // the obstacle that was drawn last
    DESCRIBE(PipeCtrl, (PipePanel),
             (listSource, sprsDontMove, startPoint, endPoint, imgStartCtrl, imgEndCtrl, selectCanDrag, selectDontDrag,
              tmpDragImage, tmpImage, DoRefreshPoint))
};

}  // namespace Puzzle
