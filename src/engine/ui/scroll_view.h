#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_event.h"

namespace engine {

/// Shows a part of a larger content, which is drawn or wheeled along and swings on for a while. While it is disabled it
/// ignores everything. Other components may forward drags to it.
class ScrollView : public Component,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public ScrollHandler {
public:
    Ref<UIRect> content, viewport;  ///< The viewport is by default the view's own rectangle.
    bool horizontal = true, vertical = true;
    bool inertia = true, elastic = true;
    float deceleration = 0.135f;  ///< What is left of the speed after a second.
    float wheelStep = 60;         ///< Units a notch.
    Event<Vec2> onMove;           ///< The position from 0 to 1, from the lower left; beyond it while the ends stretch.
    Vec2 velocity;                ///< Of the content, in units a second. Without inertia 0.

    Vec2 Position() const;
    void SetPosition(Vec2);
    void StopMovement() { velocity = {}; }

    void SetUpDefaults() override;
    void OnLateUpdate() override;
    void HandleBeginDrag(PointerEvent&) override;
    void HandleDrag(PointerEvent&) override;
    void HandleEndDrag(PointerEvent&) override;
    void HandleScroll(PointerEvent&) override;

private:
    const UIRect& View() const;
    Vec2 Overshoot(Vec2 contentPosition) const;  ///< How far the content has left its bounds.
    void MoveTo(Vec2 contentPosition);
    bool IsLedBy(const PointerEvent&) const;
    bool dragging = false;
    int hand = 0;  // the pointer that drags
    Vec2 grabbedAt, contentAtGrab, lastContent, told{-1, -1};
    DESCRIBE(ScrollView, (Component),
             (content, viewport, horizontal, vertical, inertia, elastic, deceleration, wheelStep, onMove, StopMovement))
};

}  // namespace engine
