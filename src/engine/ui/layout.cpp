/*
 * Works out sizes and positions of UI rectangles, first for widths, then for heights. For each
 * axis, Want climbs from the leaves and lets groups store the room they need, then Give goes down
 * from the top and lets them place their children by it. RebuildLayouts finds what has changed by
 * comparing fingerprints of layout parts and asking graphics, marks the topmost layout object
 * around each, and rebuilds from there. Placing relies on the wishes stored just before for the
 * same axis, so these steps can't be swapped.
 */
#include "engine/ui/layout.h"

#include "engine/names/register.h"

namespace engine {

// Axis 0 is the width and axis 1 the height, in all of the layout code.
static float Along(Vec2 v, int axis) { return axis ? v.y : v.x; }

// A group answers with what it stored in its last Want step, so it must have been asked for this
// axis before. Pictures and texts on the object count only where no group is on; the largest of
// them decides.
Room WantedRoom(const Object& object, int axis) {
    Room room;
    if (auto group = object.Get<LayoutGroup>(); group && group->IsOn()) {
        room = group->Wanted(axis);
    } else {
        for (auto& graphic : object.GetAll<Graphic>())
            room.preferred = std::max(room.preferred, Along(graphic->PreferredSize(), axis));
    }
    if (auto element = object.Get<LayoutElement>(); element && element->Enabled()) {
        // Only negative numbers mean no wish. A wish of 0 does count and can cancel the size of a
        // picture.
        auto take = [&](float& value, Vec2 wish) {
            if (Along(wish, axis) >= 0) value = Along(wish, axis);
        };
        take(room.least, element->least);
        take(room.preferred, element->preferred);
        take(room.flexible, element->flexible);
    }
    // Keeps preferred from falling below least: 80 and 50 become 80 and 80. ShareRoom goes from
    // one to the other and needs them in this order.
    room.preferred = std::max(room.preferred, room.least);
    return room;
}

static std::vector<LayoutPart*> parts;
void LayoutPart::OnEnable() { parts.push_back(this); }
void LayoutPart::OnDisable() { std::erase(parts, this); }

/// One number for all the fields that it is shown.
struct Fingerprint : Archive {
    std::size_t number = 1;
    using Archive::Value;
    template<class T>
    void Add(const T& value) {
        // Multiplying before adding makes the order count, so that two fields exchanging their
        // values give another number.
        number = number * 31 + std::hash<T>()(value);
    }
    void Value(bool& value) override { Add(value); }
    void Value(int& value) override { Add(value); }
    void Value(float& value) override { Add(value); }
    void Value(std::string& value) override { Add(value); }  // enumerations, too
};

// Walks the described fields of the actual type and of all its base types, so a grid's cell counts
// as well as the padding of every group. A field that is missing from DESCRIBE isn't noticed when
// it changes.
bool LayoutPart::TakeChange() {
    Fingerprint present;
    for (auto* type = &this->type(); type; type = type->base)
        for (auto& field : type->fields) field.type->walk(present, field.in(static_cast<Component*>(this)));
    // Stores the new number while comparing with the old one, so a change is reported once.
    return std::exchange(laidOut, present.number) != present.number;
}

// ---- groups ---------------------------------------------------------------------------------------------------------

std::vector<Ref<UIRect>> LayoutGroup::Laid() const {
    std::vector<Ref<UIRect>> laid;
    for (auto& child : object().Children()) {
        auto area = child->Get<UIRect>();
        auto element = child->Get<LayoutElement>();
        if (child->Active() && area && !(element && element->ignoresLayout)) laid.push_back(area);
    }
    return laid;
}

// The remainder of align is the column and the quotient the row, each turned into 0, 0.5 or 1 of
// the free space. For align 5, a width of 300, padding of 10 on both sides and a block of 80, the
// free space is 200 and the block starts at 210.
float LayoutGroup::StartOffset(int axis, float blockSize) const {
    float space = Along(Area().Size(), axis) - Padding(axis) - blockSize;
    float part = float(axis ? align / 3 : align % 3) / 2;
    return float(padding[axis * 2]) + space * part;
}

void LayoutGroup::Place(UIRect& child, int axis, float from, float size) const {
    auto wanted = child.Size();
    (axis ? wanted.y : wanted.x) = size;
    // Both anchors go to the left edge, or to the top, where y is 1. The size is read before and
    // compared again after, because moving the anchors may alter it.
    auto anchors = child.GetAnchors();
    (axis ? anchors.low.y : anchors.low.x) = (axis ? anchors.high.y : anchors.high.x) = axis ? 1 : 0;
    // Set only where something differs, so a layout that already stands isn't disturbed.
    if (anchors != child.GetAnchors()) child.SetAnchors(anchors);
    if (wanted != child.Size()) child.SetSize(wanted);
    Place(child, axis, from);
}

void LayoutGroup::Place(UIRect& child, int axis, float from) const {
    auto area = Area().Local();
    auto own = child.Local();
    auto at = child.object().LocalPosition();
    // y runs upwards while from is counted down from the top. In an area from -100 to 100, a child
    // 40 high around its origin with from = 10 gets y = 70 and so ends at 90.
    if (axis)
        at.y = area.y + area.height - from - own.height - own.y;
    else
        at.x = area.x + from - own.x;
    if (at != child.object().LocalPosition()) child.object().SetLocalPosition(at);
}

void LinearLayout::WantAlong(int axis) {
    bool along = axis == int(vertical);
    auto laid = Laid();
    Room sum;
    for (auto& child : laid) {
        Room room = WantedRoom(child->object(), axis);
        // A child whose size isn't controlled has its present size as least and preferred, so it
        // can't be squeezed.
        if (!Controls(axis)) room = {Along(child->Size(), axis), Along(child->Size(), axis), 0};
        // Along the row wishes add up; across it the largest one decides. Three children that
        // prefer 50, with spacing 10 and padding 5 on both sides, want 180 along and 60 across.
        auto join = [&](float& whole, float part) { whole = along ? whole + part : std::max(whole, part); };
        join(sum.least, room.least);
        join(sum.preferred, room.preferred);
        join(sum.flexible, room.flexible);
    }
    float more = Padding(axis) + (along && !laid.empty() ? Along(spacing, axis) * float(laid.size() - 1) : 0);
    Want(axis, {sum.least + more, sum.preferred + more, sum.flexible});
}

/// Along its direction: first all children get their least, then up to what they prefer, and the rest goes to those
/// that are flexible.
void LinearLayout::ShareRoom(int axis) {
    auto laid = Laid();
    auto whole = Wanted(axis);
    float inside = Along(Area().Size(), axis) - Padding(axis);
    // The padding is taken off, but the spacing is still part of own, so left is what remains once
    // all have what they prefer.
    float own = whole.preferred - Padding(axis), left = std::max(0.0f, inside - own);
    // 0 gives everyone their least, 1 what they prefer. With 100 least, 200 preferred and 150
    // there, it is 0.5, and a child of 20 to 60 gets 40. Where both are equal, 1 avoids a division
    // by zero.
    float squeeze =
        whole.preferred > whole.least
            ? std::clamp((inside + Padding(axis) - whole.least) / (whole.preferred - whole.least), 0.0f, 1.0f)
            : 1;
    bool controls = Controls(axis), expands = Expands(axis);
    // Expanding counts as one more part of flexibility for each child. With 90 left and two
    // children of flexibility 1 and 0 there are 3 parts, and they get 60 and 30.
    float flexible = whole.flexible + (expands ? float(laid.size()) : 0);
    // If the rest is shared out, the block fills the whole inside and alignment has no effect.
    float at = StartOffset(axis, flexible > 0 && left > 0 ? inside : std::min(own, inside));
    for (auto& child : laid) {
        auto room = WantedRoom(child->object(), axis);
        float share = flexible > 0 ? left * (room.flexible + (expands ? 1.0f : 0.0f)) / flexible : 0;
        float size =
            controls ? room.least + (room.preferred - room.least) * squeeze + share : Along(child->Size(), axis);
        // A controlled child grows by its share. Another keeps its size and stands in the middle
        // of it, so its share has to be added when moving on.
        if (controls)
            Place(*child, axis, at, size);
        else
            Place(*child, axis, at + share / 2);
        at += size + (controls ? 0 : share) + Along(spacing, axis);
    }
}

/// Across its direction each child has the whole room for itself.
void LinearLayout::UseWholeRoom(int axis) {
    float inside = Along(Area().Size(), axis) - Padding(axis);
    for (auto& child : Laid()) {
        if (!Controls(axis)) {
            Place(*child, axis, StartOffset(axis, Along(child->Size(), axis)));
            continue;
        }
        auto room = WantedRoom(child->object(), axis);
        // Fills the room if expanding or flexible; otherwise it gets what it prefers, as far as
        // that fits.
        float size = Expands(axis) || room.flexible > 0 ? inside : std::min(inside, room.preferred);
        Place(*child, axis, StartOffset(axis, size), size);
    }
}

std::array<int, 2> GridLayout::Counts(int children) const {
    // Rounds up: 7 children in 3 columns need 3 rows.
    auto ceil = [](int all, int part) { return (all + part - 1) / part; };
    if (columns > 0) return {columns, ceil(children, columns)};
    if (rows > 0) return {ceil(children, rows), rows};
    float inside = Area().Size().x - Padding(0);
    // There is one gap fewer than columns, so one spacing is added to the room: 320 inside, cells
    // of 100 and spacing 10 give 330 / 110 = 3. The tiny extra keeps rounding from losing a column
    // that just fits, and there is at least one.
    int fit = std::max(1, int((inside + spacing.x + 0.001f) / (cell.x + spacing.x)));
    return {fit, ceil(children, fit)};
}

float GridLayout::Length(int axis, int cells) const {
    return Along(cell, axis) * float(cells) + Along(spacing, axis) * float(std::max(0, cells - 1));
}

// Without fixed columns or rows the counts follow from the present width, so the number of rows is
// right only after the widths have been placed.
void GridLayout::WantAlong(int axis) {
    float length = Padding(axis) + Length(axis, Counts(int(Laid().size()))[axis]);
    Want(axis, {length, length, 0});
}

void GridLayout::PlaceAlong(int axis) {
    auto laid = Laid();
    int children = int(laid.size());
    auto counts = Counts(children);
    // With fewer children than cells only the cells in use are aligned: two children in four
    // columns are a block of two.
    int used = std::min(counts[axis], children);
    float start = StartOffset(axis, Length(axis, used)), step = Along(cell + spacing, axis);
    // Corners 1 and 3 begin at the right, 2 and 3 at the bottom.
    bool reversed = axis ? corner / 2 : corner % 2;
    for (int i = 0; i < children; i++) {
        // In 3 columns and 3 rows, child 5 comes to column 2, row 1, or to column 1, row 2 when
        // filling down. Without children a count may be 0, but then nothing is divided.
        int column = fillsDown ? i / counts[1] : i % counts[0], row = fillsDown ? i % counts[1] : i / counts[0];
        int place = axis ? row : column;
        Place(*laid[i], axis, start + step * float(reversed ? used - 1 - place : place), Along(cell, axis));
    }
}

// ---- rebuilding -----------------------------------------------------------------------------------------------------

/// First what everybody wants, from the leaves up; then places, from the top down. Widths before heights.
static void Want(Object& object, int axis) {
    for (auto& child : object.ChildList())  // whoever hears of a new size may add and destroy others
        if (child && child->Active()) Want(*child, axis);
    // After the children, because the group adds up what they have just stored.
    if (auto group = object.Get<LayoutGroup>(); group && group->Enabled())
        axis ? group->WantHeights() : group->WantWidths();
    // After the group on the same object, whose fresh wish decides the size here.
    if (auto fit = object.Get<FitToContent>(); fit && fit->Enabled() && (axis ? fit->height : fit->width)) {
        auto area = object.GetOrAdd<UIRect>();
        auto size = area->Size();
        (axis ? size.y : size.x) = WantedRoom(object, axis).preferred;
        if (size != area->Size()) area->SetSize(size);
    }
}

static void Give(Object& object, int axis) {
    // Before the children, whose own groups share out the size that they are given here.
    if (auto group = object.Get<LayoutGroup>(); group && group->Enabled())
        axis ? group->PlaceDown() : group->PlaceAcross();
    for (auto& child : object.ChildList())
        if (child && child->Active()) Give(*child, axis);
}

void RebuildLayout(Object& top) {
    for (int axis : {0, 1}) {
        Want(top, axis);
        Give(top, axis);
    }
}

static std::vector<Ref<Object>> marked;

/// The topmost object around it that takes part in layouts.
void MarkLayout(const Object& object) {
    auto* top = &object;
    // Climbs only while the next parent has a group or fits its content; the first one without
    // ends the layout.
    for (auto* above = object.Parent(); above && (above->Get<LayoutGroup>() || above->Get<FitToContent>());
         above = above->Parent())
        top = above;
    Ref<Object> wanted = const_cast<Object*>(top);
    // Several changed parts of one layout lead to the same top, which is rebuilt once.
    if (!std::ranges::count(marked, wanted)) marked.push_back(wanted);
}

void RebuildLayouts() {
    Canvas::FitAll();
    static std::uint64_t seen = 0;
    // Both versions are packed into one number, so one comparison notices a change of either.
    auto present = std::uint64_t(world.TreeVersion()) << 32 | world.SwitchVersion();
    if (std::exchange(seen, present) != present)  // somebody came, went or was switched: he may stand in any group
        for (auto* part : parts) MarkLayout(part->object());
    // Every part is asked in every frame, as asking also stores the state that the next question
    // is compared with.
    for (auto* part : parts)
        if (part->TakeChange()) MarkLayout(part->object());
    for (auto* graphic : Graphics())
        if (graphic->TakeChange()) MarkLayout(graphic->object());
    // A copy is walked, because a rebuild may call code that marks more. Objects that are gone or
    // inactive by then are passed over.
    for (auto& top : std::vector(marked))
        if (top && top->ActiveInScene()) Guard([&] { RebuildLayout(*top); }, top);
    marked.clear();  // the sizes that this has changed are laid out already
}

REGISTER(engine::LayoutElement)
REGISTER(engine::FitToContent)
REGISTER(engine::LinearLayout)
REGISTER(engine::GridLayout)

}  // namespace engine
