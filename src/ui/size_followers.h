#pragma once
#include "engine/ui/layout.h"
#include "tool_core/enable_variable.h"
#include "ui/rect_followers.h"

/// Rectangles that are as large as another one, or a part of it, and hear of changes.
namespace QvTool {

class QvFollowRectTransform : public QvRectTransformMono {
public:
    Ref<engine::UIRect> follower;              ///< The one that it goes by.
    Ref<engine::LayoutElement> layoutElement;  ///< With one, a layout gives it that size.
    bool followWidth = false, followHeight = false;
    float factor = 1;

    virtual void CheckFollow();
    void OnFirstFrame() override {
        if (!follower) SetEnabled(false);
    }
    void OnUpdate() override { CheckFollow(); }

private:
    void DoFollow();
    engine::Vec2 preSize;
    DESCRIBE(QvFollowRectTransform, (QvRectTransformMono),
             (follower, layoutElement, followWidth, followHeight, factor, CheckFollow))
};

/// With a factor of its own for each direction, and limits; the upper one wins.
///     {"QvTool.QvFollowRectTransformPro": {"follower": "Words", "followHeightFactor": {"enable": true, "value": 1.2}}}
class QvFollowRectTransformPro : public QvRectTransformMono {
public:
    Ref<engine::UIRect> follower;
    EnableVariable<float> followWidthFactor = 1, followHeightFactor = 1;
    EnableVariable<engine::Vec2> minSize, maxSize;

    virtual void CheckFollow();
    void OnUpdate() override { CheckFollow(); }

private:
    void DoFollow();
    engine::Vec2 preSize;
    DESCRIBE(QvFollowRectTransformPro, (QvRectTransformMono),
             (follower, followWidthFactor, followHeightFactor, minSize, maxSize, CheckFollow))
};

/// Lies where the other one does, too.
class QvKeepRectTransform : public QvKeepRectTransformSize {
public:
    void DoFollow() override;
    DESCRIBE(QvKeepRectTransform, (QvKeepRectTransformSize), ())
};

/// Tells the scene that a rectangle has another size.
class RectTransformDimensionsEvent : public Component {
public:
    Event<> onDimensionsChange;
    void OnCreate() override;
    DESCRIBE(RectTransformDimensionsEvent, (Component), (onDimensionsChange))
};

}  // namespace QvTool
