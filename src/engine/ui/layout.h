#pragma once
#include <array>

#include "engine/ui/canvas.h"

namespace engine {

/// How much room something wants along one axis.
struct Room {
    float least = 0, preferred = 0, flexible = 0;
};

/// Whatever has a say in a layout. A change of any of its fields is worked in before the frame is drawn.
class LayoutPart : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    bool TakeChange();  ///< Whether a field has changed since last asked.

private:
    std::size_t laidOut = 0;
    DESCRIBE(LayoutPart, (Component), ())
};

/// Tells a layout what an object wants, in place of its picture or text. Below 0: no wish.
class LayoutElement : public LayoutPart {
public:
    bool ignoresLayout = false;  ///< It stays where it is.
    Vec2 least{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    DESCRIBE(LayoutElement, (LayoutPart), (ignoresLayout, least, preferred, flexible))
};

/// Makes a rectangle as large as its content wants.
class FitToContent : public LayoutPart {
public:
    bool width = false, height = true;
    DESCRIBE(FitToContent, (LayoutPart), (width, height))
};

/// Puts the children of its object in order. Inactive ones take no place; a picture switched off keeps its own.
/// Changes are worked in once, before the frame is drawn; RebuildLayout does it at once.
class LayoutGroup : public LayoutPart {
public:
    std::array<int, 4> padding{};  ///< Left, right, top, bottom.
    Vec2 spacing;
    int align = 0;  ///< From upper left 0 over upper right 2 to lower right 8.

    // The four steps of a layout, in this order. Games derive groups of their own.
    virtual void WantWidths() = 0;
    virtual void PlaceAcross() = 0;
    virtual void WantHeights() = 0;
    virtual void PlaceDown() = 0;

    Room Wanted(int axis) const { return wanted[axis]; }

protected:
    UIRect& Area() const { return *object().GetOrAdd<UIRect>(); }
    std::vector<Ref<UIRect>> Laid() const;  ///< The children that take part.
    void Want(int axis, Room room) { wanted[axis] = room; }
    /// Where a block of that size begins, from the left or from the top, by padding and alignment.
    float StartOffset(int axis, float blockSize) const;
    void Place(UIRect& child, int axis, float from, float size) const;  ///< From the left or from the top.
    void Place(UIRect& child, int axis, float from) const;              ///< Its size stays.
    float Padding(int axis) const { return float(axis ? padding[2] + padding[3] : padding[0] + padding[1]); }

private:
    std::array<Room, 2> wanted;
    DESCRIBE(LayoutGroup, (LayoutPart), (padding, spacing, align))
};

/// Children in a row, or in a column.
class LinearLayout : public LayoutGroup {
public:
    bool vertical = false;
    bool controlsWidth = false, controlsHeight = false;  ///< Children get what they want instead of keeping their size.
    bool expandsWidth = false, expandsHeight = false;    ///< What is left over is shared among them.
    void WantWidths() override { WantAlong(0); }
    void PlaceAcross() override { PlaceAlong(0); }
    void WantHeights() override { WantAlong(1); }
    void PlaceDown() override { PlaceAlong(1); }

private:
    bool Controls(int axis) const { return axis ? controlsHeight : controlsWidth; }
    bool Expands(int axis) const { return axis ? expandsHeight : expandsWidth; }
    void WantAlong(int axis);
    void PlaceAlong(int axis) { axis == int(vertical) ? ShareRoom(axis) : UseWholeRoom(axis); }
    void ShareRoom(int axis);
    void UseWholeRoom(int axis);
    DESCRIBE(LinearLayout, (LayoutGroup), (vertical, controlsWidth, controlsHeight, expandsWidth, expandsHeight))
};

/// Children in cells of one size.
class GridLayout : public LayoutGroup {
public:
    Vec2 cell{100, 100};
    int columns = 0, rows = 0;  ///< The one that is fixed; none: as many columns as fit.
    bool fillsDown = false;     ///< Column after column instead of row after row.
    int corner = 0;             ///< Where it starts: upper left 0, upper right 1, lower left 2, lower right 3.
    void WantWidths() override { WantAlong(0); }
    void PlaceAcross() override { PlaceAlong(0); }
    void WantHeights() override { WantAlong(1); }
    void PlaceDown() override { PlaceAlong(1); }

private:
    std::array<int, 2> Counts(int children) const;  ///< Columns and rows.
    float Length(int axis, int cells) const;        ///< Of so many side by side.
    void WantAlong(int axis);
    void PlaceAlong(int axis);
    DESCRIBE(GridLayout, (LayoutGroup), (cell, columns, rows, fillsDown, corner))
};

Room WantedRoom(const Object&, int axis);  ///< By its element, its group, its picture or text, in this order.
void MarkLayout(const Object&);            ///< For changes that the engine can't see for itself.
void RebuildLayout(Object&);               ///< Of everything below, at once.
void RebuildLayouts();                     ///< Of all that has changed. In every frame, before it is drawn.

}  // namespace engine
