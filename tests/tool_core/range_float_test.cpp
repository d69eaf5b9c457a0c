/*
 * Checks interpolation and bounds of a range that may run downwards.
 */
#include "tool_core/range_float.h"

#include "tests/stage.h"

using QvTool::RangeFloat;

TEST(RangeFloat, WorksInBothDirections) {
    RangeFloat whole = RangeFloat::Default(), back{2, 1};
    EXPECT_EQ(back.Lerp(0.25f), 1.75f);
    EXPECT_EQ(back.Lerp(2), 1);
    EXPECT_EQ(back.LerpUnclamped(2), 0);
    EXPECT_EQ(whole.LerpReverse(0.25f), 0.75f);
    // The ends don't count as inside, and for a range from 2 down to 1 neither does 1.5.
    EXPECT_FALSE(whole.IsInRange(0) || whole.IsInRange(1) || back.IsInRange(1.5f));
    EXPECT_EQ(back.GetInfo("f1"), "(2.0,1.0)");
    for (int i = 0; i < 20; i++) EXPECT_NEAR(back.GetValue(), 1.5f, 0.5f);
}
