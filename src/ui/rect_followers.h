#pragma once
#include "engine/object/object.h"
#include "engine/ui/ui_rect.h"

/// Rectangles that keep to another one.
namespace QvTool {

/// Base of what works on its own rectangle. Scene files can push that along.
class QvRectTransformMono : public Component {
public:
    Ref<engine::UIRect> rectTransform() const;  ///< None where the object has no rectangle.

    void AddAnchoredPosition(engine::Vec2 offset);
    void AddAnchoredPositionX(engine::Vec2 offset) { AddAnchoredPosition({offset.x, 0}); }
    void AddAnchoredPositionX(float x) { AddAnchoredPosition({x, 0}); }
    void AddAnchoredPositionY(engine::Vec2 offset) { AddAnchoredPosition({0, offset.y}); }
    void AddAnchoredPositionY(float y) { AddAnchoredPosition({0, y}); }

private:
    mutable Ref<engine::UIRect> mTrans;
    DESCRIBE(QvRectTransformMono, (Component),
             (AddAnchoredPosition, (void(float))AddAnchoredPositionX, (void(engine::Vec2))AddAnchoredPositionX,
              (void(float))AddAnchoredPositionY, (void(engine::Vec2))AddAnchoredPositionY))
};

/// Takes the size of another rectangle, within limits: a window that grows with its content until it is wide enough.
///     {"QvTool.QvKeepRectTransformSize": {"follower": "Slots", "isLimitSize": true, "maxSize": [900, 150],
///     "useUpdate": true}}
class QvKeepRectTransformSize : public QvRectTransformMono {
public:
    Ref<engine::UIRect> follower;  ///< The one that it goes by.
    bool isLimitSize = false;
    engine::Vec2 minSize, maxSize;
    bool useUpdate = false;  ///< In every frame, not only when it is switched on.

    engine::Vec2 MinSize() const { return minSize; }
    engine::Vec2 MaxSize() const { return maxSize; }
    void SetMinSize(engine::Vec2);
    void SetMaxSize(engine::Vec2);
    virtual void DoFollow();

    void OnCreate() override;
    void OnEnable() override { DoFollow(); }
    void OnUpdate() override;

private:
    engine::Vec2 preSize;  // of the other one, when it last followed
    DESCRIBE(QvKeepRectTransformSize, (QvRectTransformMono),
             (follower, isLimitSize, minSize, maxSize, useUpdate, SetMinSize, SetMaxSize, DoFollow))
};

}  // namespace QvTool
