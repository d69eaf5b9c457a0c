#pragma once
#include "engine/object/object.h"

namespace QvTool {

/// Where the next thing of a row stands.
struct QvArrangement {
    /// `spacing` leads along a row and from row to row; `skew` shifts each row sideways, and each column up.
    static engine::Vec2 CalcArrangementPos(int index, engine::Vec2 skew, engine::Vec2 spacing, int countPerRow);
};

}  // namespace QvTool

/// Puts its active children in rows, whenever somebody calls RefreshCount: what was taken away leaves no gap.
///     {"ArrangementCtrl": {"countPerRow": 5, "spacing": [0.6, -0.4]}}
class ArrangementCtrl : public Component {
public:
    int countPerRow = 10;
    engine::Vec2 spacing{1, -1};
    engine::Vec2 offser;  ///< How far each row is shifted sideways, and each column up.

    void RefreshCount();
    void RefreshPos();                   ///< Places again those that were there.
    void SetPos(Ref<Object>, int rank);  ///< The first is 1.

private:
    std::vector<Ref<Object>> activeChilden;
    DESCRIBE(ArrangementCtrl, (Component), (countPerRow, spacing, offser, RefreshCount, RefreshPos, SetPos))
};
