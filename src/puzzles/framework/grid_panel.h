#pragma once
#include "puzzles/framework/board.h"
#include "puzzles/framework/grid.h"
#include "puzzles/framework/level_panel.h"

namespace Puzzle {

/// The view of one cell.
template<class TElement>
class PuzzleItemBase : public Component {
public:
    Ref<TElement> curElement;  ///< None for a gap.

    virtual int Row() const { return curElement->row; }
    virtual int Col() const { return curElement->colume; }
    virtual void Refresh(Ref<TElement> element) {
        curElement = element;
        OnRefresh();
    }
    virtual void OnRefresh() = 0;  ///< Shows the cell.
    DESCRIBE(PuzzleItemBase, (Component), ())
};

/// The view of one corner between cells.
template<class TPoint, class TElement>
class PuzzlePointBase : public Component {
public:
    Ref<TPoint> curPoint;

    virtual void Refresh(Ref<TPoint> point) {
        curPoint = point;
        OnRefresh();
    }
    virtual void OnRefresh() = 0;
    DESCRIBE(PuzzlePointBase, (Component), ())
};

/// Plays levels that have rows and columns, with a view for each cell:
///     class ConnectCtrl : public PuzzleGridPanel<ConnectCtrl, SObj_Connect, SObj_Connect::Element, ConnectItem> ...
/// The panel finds the layout and the first view by itself.
template<class TPanel, class TLevel, class TElement, class TItem>
class PuzzleGridPanel : public PuzzleLevelPanel<TPanel, TLevel> {
public:
    using Views = std::vector<Ref<TItem>>;
    PuzzleBoard<TItem> itemPool;
    Ref<engine::GridLayout> gridLayout;  ///< Of the views; it gets the columns of each level.

    void SetUpDefaults() override {
        PuzzleLevelPanel<TPanel, TLevel>::SetUpDefaults();
        gridLayout = this->object().template GetBelow<engine::GridLayout>(engine::Search::All);
        itemPool.item01 = this->object().template GetBelow<TItem>(engine::Search::All);
    }
    virtual void OnItemInit(Ref<TItem> item, Ref<TElement> element) { item->Refresh(element); }
    void OnLoadLevel() override {
        auto& level = *this->curLevel;
        itemPool.Lay(gridLayout, level.row, level.colume,
                     [&](TItem& view, int row, int colume) { OnItemInit(view, level.GetElementSafe(row, colume)); });
    }
    void DoDefaultSelection() override { DoRecentSelection(); }
    Ref<TItem> DoRecentSelection() { return PuzzlePanelBase::DoRecentSelection(itemPool); }
    Ref<TItem> DoCenterSelection() { return PuzzlePanelBase::DoCenterSelection(itemPool); }

    int GetIndex(int row, int col) const {
        return this->curLevel ? BaseElement::GetIndex(row, col, this->curLevel->colume) : -1;
    }
    Ref<TItem> GetItem(int row, int col) const { return itemPool.GetItemSafe(GetIndex(row, col)); }

    /// The views of the neighbours, which may be gaps no longer.
    virtual Views FindAroundItems(Ref<TItem> item) {
        Views around;
        for (auto& element : this->curLevel->GetAroundElements(*item->curElement))
            if (auto view = GetItem(element->row, element->colume)) around.push_back(view);
        return around;
    }
    virtual Views FindAroundItemsBut(Ref<TItem> item, const Views& excluded) {
        auto around = FindAroundItems(item);
        std::erase_if(around, [&](auto& view) { return QvTool::QvExtension::Contains(excluded, view); });
        return around;
    }

private:
    using Base = PuzzleLevelPanel<TPanel, TLevel>;
    DESCRIBE(PuzzleGridPanel, (Base), (itemPool, gridLayout))
};

}  // namespace Puzzle
