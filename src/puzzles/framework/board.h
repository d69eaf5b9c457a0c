#pragma once
#include "engine/ui/layout.h"
#include "tool_core/pools/component_pool.h"

namespace Puzzle {

/// How a view looks while nobody plays with it.
class RestingView {
public:
    explicit RestingView(Object& view);
    bool Restore() const;  ///< Ends what the game has begun to move, turn or fade. False: the view is gone.

private:
    struct Part {
        Ref<Object> object;
        engine::Vec3 position, angles, scale;
        float alpha;
    };
    std::vector<Part> parts;
};

/// Square cells, as large as the room of the layout allows.
void FitCells(engine::GridLayout&, int rows, int columes);

/// The views of a board, in rows and columns. They are used again for each level:
///     PuzzleBoard<FlipItem> board;
///     board.Lay(*grid, level.row, level.colume, [&](FlipItem& tile, int row, int colume) { ... });
/// As data: {"board": {"item01": "Tile", "fillsGrid": true}}
template<class TItem>
class PuzzleBoard : public QvTool::MonoPool<TItem> {
public:
    bool fillsGrid = false;  ///< Few cells are larger than many; else they have the size of the layout.
    int rows = 0, columes = 0;

    /// Afterwards every view is in its true place. The grid may be none, if something else lays them out.
    template<class Fill>
    void Lay(Ref<engine::GridLayout> grid, int rowCount, int columeCount, Fill fill) {
        PutAway();
        rows = rowCount, columes = columeCount;
        for (int row = 1; row <= rows; row++)
            for (int colume = 1; colume <= columes; colume++)
                fill(*this->GetItem((row - 1) * columes + colume - 1), row, colume);
        if (!grid) return;
        grid->columns = columes;
        if (fillsGrid) FitCells(*grid, rows, columes);
        engine::RebuildLayout(grid->object());
    }
    void PutAway() {  ///< All views, each as it was made.
        std::erase_if(resting, [](auto& view) { return !view.Restore(); });
        this->HideAll();
    }
    Ref<TItem> At(int row, int colume) const {  ///< From 1, row 1 at the top. None outside the board.
        bool isInside = row >= 1 && row <= rows && colume >= 1 && colume <= columes;
        return isInside ? this->GetItemSafe((row - 1) * columes + colume - 1) : nullptr;
    }

    void OnCreateItem(const Ref<TItem>& view) override { resting.emplace_back(view->object()); }
    void Walk(engine::Archive& archive) {
        using engine::Named;
        WalkMembers(archive, Named{"item01", this->item01}, Named{"useSource", this->useSource},
                    Named{"curList", this->curList}, Named{"lastIndex", this->lastIndex},
                    Named{"fillsGrid", fillsGrid});
    }

private:
    std::vector<RestingView> resting;
};

}  // namespace Puzzle
