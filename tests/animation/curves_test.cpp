#include "animation/curves.h"

#include "tests/content.h"
#include "tests/stage.h"

using QvTool::QvCurves, QvTool::QvCurvesObj, QvTool::QvCurveType;

TEST(EasingCurves, EndExactlyAtTheGoal) {
    Stage stage;
    {
        Content content{};
        EXPECT_EQ(QvCurvesObj::GetAnimationCurve(QvCurveType::Popup), nullptr);
    }
    for (auto type : QvCurves::Curves()) {  // the set is looked for again at its next use
        auto* curve = QvCurvesObj::GetAnimationCurve(type);
        ASSERT_TRUE(curve) << int(type);
        EXPECT_EQ(curve->Evaluate(1), 1) << int(type);
    }
}
