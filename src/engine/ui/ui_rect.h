#pragma once
#include <array>

#include "engine/maths/vector.h"
#include "engine/object/component.h"

namespace engine {

/// Two points of the parent's rectangle, from 0 at its lower left to 1 at its upper right. In data [0.5, 1] means both.
struct Anchors {
    Vec2 low{0.5f, 0.5f}, high{0.5f, 0.5f};
    void Walk(Archive&);
    bool operator==(const Anchors&) const = default;
};

/// The place of a UI object: a rectangle that is held to its parent's by two anchors.
///     {"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [-40, -40]}}   fills the parent, 20 units inside its edges
///     {"engine.UIRect": {"anchors": [1, 1], "pivot": [1, 1], "position": [-20, -20]}}   lies in its upper right corner
/// The object's own position is the pivot point. Code may move the object directly; the rectangle follows.
class UIRect : public Component {
public:
    Rect Local() const;  ///< Around the pivot.
    Vec2 Size() const;
    Vec2 AnchoredPosition() const;  ///< The pivot, seen from the anchors.
    const Anchors& GetAnchors() const { return anchors; }
    Vec2 Pivot() const { return pivot; }
    Vec2 SizeDelta() const { return size; }  ///< How much larger it is than the space between its anchors.
    Vec2 OffsetMin() const;                  ///< Its lower left corner, seen from the lower anchor.
    Vec2 OffsetMax() const;                  ///< Its upper right corner, seen from the upper anchor.

    void SetAnchoredPosition(Vec2);
    void SetAnchors(const Anchors&);
    void SetPivot(Vec2);
    void SetSizeDelta(Vec2);
    void SetSize(Vec2);  ///< Whatever the anchors are; they stay.
    void SetOffsets(Vec2 min, Vec2 max);

    std::array<Vec3, 4> Corners() const;    ///< In the scene: lower left, upper left, upper right, lower right.
    bool Contains(Vec2 screenPoint) const;  ///< Also when turned or scaled.
    Vec3 PointAt(Vec2 screenPoint) const;   ///< The point of its plane that lies there.

    Event<> onSizeChange;  ///< After everything below has found its new place.

    void OnCreate() override { Refresh(); }
    void Refresh();  ///< The parent's rectangle has changed.

private:
    const UIRect* ParentRect() const;
    Object& Home() const;
    bool IsAdopted() const;
    bool Stretches() const { return anchors.low != anchors.high; }
    Vec2 SizeIn(Vec2 parent) const;
    Vec2 AnchorPoint() const;
    Vec2 BeforeChange();
    void Changed(Vec2 sizeBefore);

    Anchors anchors;
    Vec2 pivot{0.5f, 0.5f}, position, size{100, 100};
    bool placed = false;  // from then on the object's own position counts
    Vec2 anchorPoint;     // as of the last placing...
    Ref<Object> home;     // ...and whose anchors those were; none in a fresh copy
    DESCRIBE(UIRect, (Component), (anchors, pivot, position, size, anchorPoint, placed))
};

}  // namespace engine
