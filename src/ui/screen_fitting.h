#pragma once
#include "engine/ui/canvas.h"

namespace QvTool {

/// Scales something evenly, until a rectangle in it takes its share of the canvas:
///     {"QvTool.AdaptRatioScaler": {"rectTarget": "Board", "adaptType": "MatchMin", "heightRatio": 0.8}}
class AdaptRatioScaler : public Component {
public:
    enum class AdaptMode { MatchWidth, MatchHeight, MatchMin };
    BOOST_DESCRIBE_NESTED_ENUM(AdaptMode, MatchWidth, MatchHeight, MatchMin)
    enum class ConditionMode { None, LessThanOrEqual, GreaterThanOrEqual };
    BOOST_DESCRIBE_NESTED_ENUM(ConditionMode, None, LessThanOrEqual, GreaterThanOrEqual)

    Ref<Object> scaleParent;  ///< By default its own object.
    Ref<engine::UIRect> rectTarget;
    Ref<engine::Canvas> mCanvas;  ///< None: the first one below the top of its family.
    AdaptMode adaptType = AdaptMode::MatchHeight;
    ConditionMode widthCondition = ConditionMode::None;  ///< Of the target's own width; else the width doesn't count.
    float widthConditionValue = 0;
    float widthRatio = 1;  ///< The target's share of the canvas.
    ConditionMode heightCondition = ConditionMode::None;
    float heightConditionValue = 0;
    float heightRatio = 1;
    bool refreshOnEnable = true;
    int delayFrameRefresh = 2;  ///< So many frames after it is switched on, when all sizes are known.

    void Refresh();
    void RefreshOnEnable();
    // Take over the sizes as they are now.
    void SetWidthRatio();
    void SetHeightRatio();
    void SetWidthLimitValue();
    void SetHeightLimitValue();
    static bool CheckContidion(ConditionMode, float value, float limit);

    void SetUpDefaults() override { scaleParent = object(); }
    void OnEnable() override;
    void OnFirstFrame() override;

private:
    Ref<engine::UIRect> RectCanvas();
    bool isStarted = false;
    DESCRIBE(AdaptRatioScaler, (Component),
             (scaleParent, rectTarget, mCanvas, adaptType, widthCondition, widthConditionValue, widthRatio,
              heightCondition, heightConditionValue, heightRatio, refreshOnEnable, delayFrameRefresh, Refresh,
              SetWidthRatio, SetHeightRatio, SetWidthLimitValue, SetHeightLimitValue))
};

/// On a picture: keeps its shape while it is as high as its parent, or as wide as it was; in the parent's middle.
class FixedRatioCenter : public Component {
public:
    enum class AlignType { FixedHeight, FixedWidth };
    BOOST_DESCRIBE_NESTED_ENUM(AlignType, FixedHeight, FixedWidth)

    AlignType alignType = AlignType::FixedHeight;

    void Refresh();
    void OnFirstFrame() override { Refresh(); }
    DESCRIBE(FixedRatioCenter, (Component), (alignType, Refresh))
};

}  // namespace QvTool
