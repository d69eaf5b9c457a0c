#pragma once
#include "engine/ui/image.h"
#include "input/hand.h"
#include "puzzles/framework/board.h"
#include "puzzles/framework/grid.h"
#include "puzzles/framework/openers.h"
#include "puzzles/framework/touched_view.h"

/// A ladder lies in a crowd of baskets and jars. Each thing slides along its own way; the puzzle is solved when the
/// ladder lies where it is needed.
namespace Puzzle {

struct MoveOutElement : BaseElement {
    enum class EType { Normal, Hide, Target };
    BOOST_DESCRIBE_NESTED_ENUM(EType, Normal, Hide, Target)
    EType eType = EType::Normal;

    bool isHide() const { return eType == EType::Hide; }      ///< A hole: nothing can lie there.
    bool IsTarget() const { return eType == EType::Target; }  ///< Here the ladder has to get.
    DESCRIBE(MoveOutElement, (BaseElement), (eType))
};

/// In its map "." is ground, "#" a hole, "*" the exit. Without a map, all that isn't named is ground. Shapes are told
/// once, then what lies where:
///     {"Puzzle.SObj_MoveOutLevel": {"map": ["...",
///                                           ".*."],
///       "configs": [["ladder", "moveout/ladder", [[1, 0]]], ["basket", "moveout/basket"]],
///       "itemInfos": [{"itemName": "ladder", "row": 2, "col": 1, "isTarget": true, "canMoveVer": false}, ...]}}
class SObj_MoveOutLevel : public SObj_BaseGridOf<MoveOutElement> {
public:
    using Element = MoveOutElement;

    /// A cell of a shape, seen from its centre: to the right and up, while rows count down.
    struct ItemPos {
        int x = 0, y = 0;
        DESCRIBE(ItemPos, (), (x, y))
    };
    struct Config {
        std::string name;
        std::shared_ptr<engine::Sprite> sprite;
        std::vector<ItemPos> extraPoses;  ///< All cells but the centre.

        int MinX() const { return Bounds().first.x; }
        int MinY() const { return Bounds().first.y; }
        int Width() const { return Bounds().second.x - MinX() + 1; }
        int Height() const { return Bounds().second.y - MinY() + 1; }

    private:
        std::pair<ItemPos, ItemPos> Bounds() const;
        DESCRIBE(Config, (), (name, sprite, extraPoses))
    };
    /// A block: where its centre lies, and how it may slide.
    struct ItemInfo {
        int row = 0, col = 0;
        std::string itemName;                    ///< Of its shape.
        std::shared_ptr<engine::Sprite> sprite;  ///< Something that lies on it.
        bool isTarget = false;                   ///< This one has to get out.
        bool canMoveVer = true, canMoveHor = true;
        DESCRIBE(ItemInfo, (), (row, col, itemName, sprite, isTarget, canMoveVer, canMoveHor))
    };

    std::vector<Config> configs;
    std::shared_ptr<engine::Sprite> targetSprite;                    ///< In place of the one of its shape.
    std::shared_ptr<engine::Sprite> exitItemSprite, exitSlotSprite;  ///< Beside the exit, and on its ground.
    std::vector<ItemInfo> itemInfos;

    // Whoever plays does so on a copy. A block is one of `itemInfos`.
    const Config& GetConfig(const ItemInfo&) const;
    bool CanMoveTo(const ItemInfo&, int row, int col);  ///< Whether there is room; not whether a way leads there.
    void MoveTo(ItemInfo&, int row, int col);           ///< If it can.
    bool IsFinished(const ItemInfo&);

protected:
    std::string_view Marks() const override { return ".#*"; }
    void OnMark(Element&, const std::string& mark) override;
    void OnInit() override {
        SObj_BaseGridOf::OnInit();
        if (map.empty()) FillGaps();
    }
    void OnInitEnd() override;  ///< Tells of shapes that have the same name: the first one counts.

private:
    Shape GetCells(const ItemInfo&, int row, int col) const;
    DESCRIBE(SObj_MoveOutLevel, (SObj_BaseGridOf<MoveOutElement>),
             (configs, targetSprite, exitItemSprite, exitSlotSprite, itemInfos))
};

/// Turned boards would leave their blocks behind: such a configuration has no `tableRandom`.
using SObj_RandomMoveOutLevel = PuzzleRandomGridConfig<SObj_MoveOutLevel>;

/// The view of a cell.
class MoveOutGridElement : public Component {
public:
    Ref<engine::Image> imgBg, imgTarget;
    Ref<MoveOutElement> element;
    void Refresh(Ref<MoveOutElement>);
    engine::Vec2 LocalPos() const { return object().LocalPosition().xy(); }
    DESCRIBE(MoveOutGridElement, (Component), (imgBg, imgTarget))
};

/// The view of a block. Cells and blocks lie in the same space: their parents have the same place and size.
class MoveOutItem : public TouchedView<MoveOutItem, class MoveOutCtrl> {
public:
    Ref<engine::Image> imgIcon;                  ///< All that is seen of it lies on this picture.
    Ref<engine::Image> imgItem;                  ///< Something that lies on it.
    Ref<engine::Image> imgUpDown, imgLeftRight;  ///< Show how it may slide.
    Ref<engine::Image> imgOnSelect;
    SObj_MoveOutLevel::ItemInfo* itemInfo = nullptr;

    void Refresh(SObj_MoveOutLevel::ItemInfo&);
    void RefreshExit(const SObj_MoveOutLevel::ItemInfo& target);  ///< It marks the exit, and is as large as the target.
    void SetSelectToCurrent(bool);

    void Lift();
    void LetGo();                          ///< Wherever it is.
    void FollowPos(engine::Vec2 wanted);   ///< As near as it gets; see LocalPos.
    void Glide();                          ///< Its picture goes along.
    void PickDown();                       ///< Onto the nearest cell that it can reach,
    void CannelItem();                     ///< or back to where it lay.
    void TryMove(engine::Vec2 direction);  ///< One cell.

    engine::Vec2 LocalPos() const;  ///< The middle of its centre cell, among the cells.
    engine::Vec3 CenterWorldPos() const { return imgIcon->object().Position(); }

private:
    using Cell = Ref<MoveOutGridElement>;
    Cell CurGridElement() const;
    Cell GetRecentItem() const;
    void CalcMoveTarget(bool isHor, bool isVer);
    engine::Vec2 Reach(int x, int y);
    engine::Vec2 Clamp(engine::Vec2) const;
    void MoveTo(const MoveOutGridElement&);
    void StopMove();
    void Cover(const SObj_MoveOutLevel::ItemInfo&, engine::Vec2 centre);
    void SetLocalPos(engine::Vec2);
    void ShowHeight(float scale, engine::Vec2 shadow);

    std::vector<Cell> moveList;       // where it can get from its cell
    engine::Vec2 minLimit, maxLimit;  // the corners of that
    engine::Vec2 pulledTo;            // where the hand has it; the picture lags behind
    bool IsMoveing = false;           // by itself, to a cell
    using Base = TouchedView<MoveOutItem, MoveOutCtrl>;
    DESCRIBE(MoveOutItem, (Base), (imgIcon, imgItem, imgUpDown, imgLeftRight, imgOnSelect))
};

using MoveOutPanel = PuzzleLevelPanel<class MoveOutCtrl, SObj_MoveOutLevel>;
class MoveOutCtrl : public MoveOutPanel {
public:
    Ref<engine::GridLayout> gridLayout;
    PuzzleBoard<MoveOutGridElement> elementPool;
    QvTool::MonoPool<MoveOutItem> itemPool;
    Ref<MoveOutItem> exitItem;
    Level board;  ///< The level as it stands now: the next start finds `curLevel` as it was.

    // ---- what the player does with a block ----

    void OnPressItem(MoveOutItem&) { PlayPointerDownSound(); }
    void OnClickItem(MoveOutItem&, engine::Vec2 pointer);  ///< Takes it up, or lays it down.
    void OnSubmitItem(MoveOutItem&);
    void PickupItem(MoveOutItem&, engine::Vec2 pointer, engine::PointerEvent* press = nullptr);
    void PickdownItem();
    void CannelPickupItem();
    void OnDragStart(MoveOutItem&, engine::PointerEvent&);
    void OnDrag(MoveOutItem& item, engine::Vec2 pointer) {
        if (Holds(item)) Drag(pointer);
    }
    void Drag(engine::Vec2 pointer);
    void OnDragEnd(MoveOutItem&) {}
    void OnSelect(MoveOutItem&);
    static Ref<MoveOutItem> curPickupItem() { return GameInput::Hand::Held<MoveOutItem>(); }
    static bool Holds(const MoveOutItem& item) { return curPickupItem().Get() == &item; }

    void OnMoveItem(MoveOutItem&);      ///< It moves by itself,
    void OnMoveItemDone(MoveOutItem&);  ///< and lies still again.

    engine::Vec2 CellSize() const { return gridLayout->cell; }

    bool NavigateIsContinuous() const override { return false; }
    void OnNavigate(engine::Vec2 direction) override;
    void OnElementMove(engine::Vec2 direction) override;
    bool OnBackPrevious() override;
    void OnHelpOpen() override { CannelPickupItem(); }
    void OnCursorPosChange(engine::Vec2 position) override { Drag(position); }
    void OnKeyboardMouse() override { EmptyHand(); }
    void OnTouch() override { EmptyHand(); }
    void OnWindwowDoClose() override { EmptyHand(); }
    void OnDisable() override;
    void DoDefaultSelection() override { DoRecentSelection(itemPool); }
    void OnLoadLevel() override;
    void OnLateUpdate() override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().MoveOutLevel.Get(); }

private:
    void EmptyHand();  ///< The block lies wherever it is.
    engine::Vec2 ToBoard(engine::Vec2 pointer) const;
    Ref<MoveOutItem> curSelectItem;
    engine::Vec2 startDragDisPos;  // from the held block to the pointer
    DESCRIBE(MoveOutCtrl, (MoveOutPanel), (gridLayout, elementPool, itemPool, exitItem))
};

}  // namespace Puzzle
