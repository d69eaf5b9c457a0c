#pragma once
#include "engine/ui/layout.h"

namespace QvTool {

/// A grid that puts a last line with fewer cells in the middle.
class GridCenterLayoutGroup : public engine::LayoutGroup {
public:
    enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
    BOOST_DESCRIBE_NESTED_ENUM(Corner, UpperLeft, UpperRight, LowerLeft, LowerRight)
    enum class Axis { Horizontal, Vertical };
    BOOST_DESCRIBE_NESTED_ENUM(Axis, Horizontal, Vertical)
    enum class Constraint { Flexible, FixedColumnCount, FixedRowCount };
    BOOST_DESCRIBE_NESTED_ENUM(Constraint, Flexible, FixedColumnCount, FixedRowCount)

    Corner startCorner = Corner::UpperLeft;
    Axis startAxis = Axis::Horizontal;  ///< Row after row, or column after column.
    engine::Vec2 cellSize{100, 100};
    Constraint constraint = Constraint::Flexible;  ///< As many as fit, or a fixed number of columns or rows.
    int constraintCount = 2;

    bool IsRightCorner() const { return int(startCorner) % 2; }
    bool IsLowerCorner() const { return int(startCorner) / 2; }

    void WantWidths() override;
    void PlaceAcross() override;
    void WantHeights() override;
    void PlaceDown() override;

private:
    int Fitting(int axis) const;  ///< Cells side by side in its present size.
    std::array<int, 2> Cells(int children) const;
    float Length(int axis, int cells) const;  ///< Of so many side by side.
    DESCRIBE(GridCenterLayoutGroup, (LayoutGroup), (startCorner, startAxis, cellSize, constraint, constraintCount))
};

/// Makes the cells of a grid as wide or as high as the grid itself.
class UIGridFit : public Component {
public:
    Ref<engine::GridLayout> grd;  ///< By default the one on its object.
    Ref<engine::UIRect> rt;       ///< By default its own rectangle.
    bool everyFrameUpdate = false;
    bool fitWidth = false, fitHeight = false;
    engine::Vec2 size;  ///< Of the cells, as last worked out.

    void CheckFit();
    void OnFirstFrame() override;
    void OnUpdate() override {
        if (everyFrameUpdate) CheckFit();
    }
    DESCRIBE(UIGridFit, (Component), (grd, rt, everyFrameUpdate, fitWidth, fitHeight, CheckFit))
};

}  // namespace QvTool
