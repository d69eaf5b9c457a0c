#pragma once
#include "engine/maths/vector.h"
#include "engine/object/ref.h"

namespace engine {

class Object;
class Camera;

/// What lies under a point of the window.
struct Hit {
    Ref<Object> object;
    Vec3 position;       ///< In the scene; on an overlay canvas the same as the window's pixels.
    Ref<Camera> camera;  ///< The one that sees it; none for an overlay canvas.
};

/// One thing that the mouse, a finger or the game's own cursor does. All positions are window pixels, y up.
struct PointerEvent {
    int pointer = 0;  ///< 0: the mouse; fingers count from 1.
    int button = 0;   ///< Left 0, right 1, middle 2.
    Vec2 position, pressPosition, delta, scroll;
    Vec2 move;         ///< The direction of a navigation step.
    double since = 0;  ///< When it was pressed, in real seconds.
    bool dragging = false;
    Hit hit;              ///< What is under it now.
    Ref<Object> dragged;  ///< What it carries, while it drags.
    Ref<Camera> pressCamera;

    // What has become of a press. Whoever makes something of it says so here, and from then on it is no mere tap.
    bool carries = false;  ///< It has taken something up, and brings it where it ends.
    bool looks = false;    ///< It moves the view.
    bool keeps = false;    ///< Whatever it ends on, the player goes on holding what he held.
    bool gives = false;    ///< It has used what he held.
    bool refused = false;  ///< It has offered what he holds to somebody who doesn't want it.
};

// A component that wants to know derives from the handlers of its kinds.
struct PointerEnterHandler {
    virtual void HandlePointerEnter(PointerEvent&) = 0;
};
struct PointerExitHandler {
    virtual void HandlePointerExit(PointerEvent&) = 0;
};
struct PointerDownHandler {
    virtual void HandlePointerDown(PointerEvent&) = 0;
};
struct PointerUpHandler {
    virtual void HandlePointerUp(PointerEvent&) = 0;
};
struct PointerClickHandler {
    virtual void HandlePointerClick(PointerEvent&) = 0;
    virtual bool IsSought() const { return false; }  ///< Small, but a finger beside it means it, whatever that touches.
};
struct BeginDragHandler {
    virtual void HandleBeginDrag(PointerEvent&) = 0;
};
struct DragHandler {
    virtual void HandleDrag(PointerEvent&) = 0;
};
struct EndDragHandler {
    virtual void HandleEndDrag(PointerEvent&) = 0;
};
struct DropHandler {
    virtual void HandleDrop(PointerEvent&) = 0;
    virtual bool IsOffered() const { return false; }  ///< What the player carries is wanted here.
};
struct ScrollHandler {
    virtual void HandleScroll(PointerEvent&) = 0;
};
struct SelectHandler {
    virtual void HandleSelect(PointerEvent&) = 0;
};
struct DeselectHandler {
    virtual void HandleDeselect(PointerEvent&) = 0;
};
struct MoveHandler {
    virtual void HandleMove(PointerEvent&) = 0;
};
struct SubmitHandler {
    virtual void HandleSubmit(PointerEvent&) = 0;
};

}  // namespace engine
