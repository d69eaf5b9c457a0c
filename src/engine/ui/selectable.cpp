/*
 * Keeps the controls that can be selected, shows their state as a tint, and finds the way from one
 * to the next. Enabled controls stand in one shared list, which both Nearest and Neighbour search.
 * Pointer and selection events only set flags here, while ShowState derives the colours from them
 * and from who leads, pointer or keys. Button, toggle and slider build on this: a click goes the
 * same way as a submit, and the slider takes moves along its axis for itself.
 */
#include "engine/ui/selectable.h"

#include "engine/names/register.h"
#include "engine/time/clock.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selection.h"

namespace engine {

static std::vector<Selectable*> selectables;

void Selectable::SetUpDefaults() { target = object().Get<Graphic>(); }

static Vec2 CentreOf(const Selectable& one) {
    auto area = one.object().Get<UIRect>();
    return Canvas::ToScreen(one.object(),
                            area ? one.object().ToScene(area->Local().Centre()) : one.object().Position());
}

/// The pointer tells what it enters and leaves, not what goes off and on again under it within one frame.
static std::pair<Ref<Selectable>, std::uint64_t> lastLeft;

void Selectable::OnEnable() {
    hovered = lastLeft == std::pair(Ref(*this), now.frame);
    selectables.push_back(this);
    // Cleared first, then set again through the handler if the selection already points here.
    selected = false;
    PointerEvent event;
    if (Selection::Current() == Ref<Object>(object())) HandleSelect(event);  // since before it could hear of it
    ShowState();
}
void Selectable::OnDisable() {
    // It leaves the list before the selection is given up, so that Nearest can't find it again.
    std::erase(selectables, this);
    if (std::exchange(hovered, false)) lastLeft = {*this, now.frame};
    pressed = false;
    if (target) target->marked = false;
    if (Selection::Current() == Ref<Object>(object())) Selection::Lose({object(), object().Parent(), CentreOf(*this)});
}

bool Selectable::Answers() const {
    bool answers = interactable;
    // One group above that isn't interactable is enough to silence it.
    for (auto* here = group.Of(object()); here; here = here->Above()) answers &= here->interactable;
    return answers;
}

void Selectable::ShowState() {
    if (!tints || !target) return;
    target->marked = IsMarked();
    // While keys lead and something is selected, only the selected control is highlighted, and
    // what the mouse rests on is not.
    bool isHere = navigation.leads && Selection::Current() ? selected : hovered;
    target->tint = !Answers() ? disabledColour
                   : pressed  ? pressedColour
                   : isHere   ? hoverColour * normalColour
                              : normalColour;
}
bool Selectable::IsMarked() const {
    return navigation.leads ? selected && navigation.Reaches(object()) : hovered && Answers();
}

void Selectable::HandlePointerDown(PointerEvent& event) {
    if (event.button) return;
    // It is pressed even if it doesn't answer; only the selection depends on that.
    pressed = true;
    if (Answers()) Selection::Select(object());
}
void Selectable::HandlePointerUp(PointerEvent& event) {
    if (event.button == 0) pressed = false;
}
void Selectable::HandlePointerEnter(PointerEvent&) { hovered = true; }
void Selectable::HandlePointerExit(PointerEvent&) { hovered = false; }
void Selectable::HandleSelect(PointerEvent&) { selected = true; }
void Selectable::HandleDeselect(PointerEvent&) { selected = false; }

/// What a list has scrolled out of sight is reached from within it, and from outside only if nothing else of it is
/// seen.
static bool IsOffered(const Selectable& one, const Selectable& to) {
    auto mask = one.object().GetAbove<Mask>();
    auto area = mask && mask->IsOn() ? mask->object().Get<UIRect>() : nullptr;
    if (!area || to.object().IsWithin(mask->object())) return true;
    auto isSeen = [&](const Selectable* other) {
        // A control counts as seen when its centre lies in the mask's area.
        return other->object().IsWithin(mask->object()) && area->Contains(CentreOf(*other));
    };
    return isSeen(&one) || std::ranges::none_of(selectables, isSeen);
}

static bool CanBeFound(const Selectable& one) {
    return one.isFound && one.Answers() && navigation.Reaches(one.object());
}

Ref<Object> Selectable::Nearest(Vec2 place) {
    auto distance = [&](Selectable* one) { return CanBeFound(*one) ? Distance(CentreOf(*one), place) : INFINITY; };
    auto nearest = std::ranges::min_element(selectables, {}, distance);
    // Where none can be found, all distances are infinite and some element is still returned,
    // hence the second check.
    return nearest != selectables.end() && CanBeFound(**nearest) ? Ref<Object>((*nearest)->object()) : nullptr;
}

namespace {

/// Where a control lies in the picture, as seen by somebody who goes in some direction.
struct Lying {
    Selectable* control;
    Vec2 centre, half;
    bool SharesRowWith(const Lying& other) const {
        // The centre of one lies within the height of the other: with half heights 20 and 50,
        // centres 40 apart share a row.
        return std::abs(centre.y - other.centre.y) < std::max(half.y, other.half.y);
    }
    bool SharesColumnWith(const Lying& other) const {
        constexpr float touching = 1;
        // They must overlap by more than a pixel. Two of half width 50 with centres 99.5 apart
        // merely touch, and share no column.
        return std::abs(centre.x - other.centre.x) + touching < half.x + other.half.x;
    }
};

Lying LyingOf(const Selectable& one) {
    auto* control = const_cast<Selectable*>(&one);
    auto area = one.object().Get<UIRect>();
    if (!area) return {control, CentreOf(one), {}};
    // All corners are taken on the screen, so a turned control gets the upright box around it.
    Vec2 low{INFINITY, INFINITY}, high = -low;
    for (auto& corner : area->Corners()) {
        auto at = Canvas::ToScreen(one.object(), corner);
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {control, (low + high) / 2, (high - low) / 2};
}

/// Only those, if there are any.
void Prefer(std::vector<Lying>& all, auto&& wanted) {
    if (std::ranges::any_of(all, wanted)) std::erase_if(all, std::not_fn(wanted));
}

}  // namespace

Ref<Selectable> Selectable::Neighbour(Vec2 direction) const {
    bool across = std::abs(direction.x) > std::abs(direction.y);
    auto chosen = across ? (direction.x < 0 ? left : right) : (direction.y < 0 ? down : up);
    // A neighbour set by hand goes before any search, even if it couldn't be found otherwise. If
    // it is off or doesn't answer, the search takes over.
    if (chosen && chosen->IsOn() && chosen->Answers()) return chosen;
    if (!(across ? leavesSideways : leavesUpDown)) return nullptr;
    auto here = LyingOf(*this);
    auto ahead = [&](const Lying& one) { return Dot(one.centre - here.centre, Normalised(direction)); };
    std::vector<Lying> all;
    for (auto* other : selectables)
        if (other != this && CanBeFound(*other) && IsOffered(*other, *this)) all.push_back(LyingOf(*other));
    // Whatever lies exactly beside or behind, seen in this direction, drops out.
    std::erase_if(all, [&](auto& one) { return ahead(one) <= 0; });
    if (all.empty()) return nullptr;

    auto isInMyRow = [&](auto& one) { return one.SharesRowWith(here); };
    if (across) {
        Prefer(all, isInMyRow);
        auto nearness = [&](auto& one) {  // near ones first, those straight ahead above all
            auto way = one.centre - here.centre;
            // The way ahead over the squared distance: 100 straight ahead gives 0.01, but 60 ahead
            // and 80 aside, equally far, only 0.006. The lower bound of 1 avoids dividing by zero.
            return ahead(one) / std::max(1.0f, Dot(way, way));
        };
        return *std::ranges::max_element(all, {}, nearness)->control;
    }
    // Up and down go by rows: own row left out, own column preferred, then the nearest row ahead,
    // and in it the control least far aside.
    Prefer(all, std::not_fn(isInMyRow));
    Prefer(all, [&](auto& one) { return one.SharesColumnWith(here); });
    auto next = *std::ranges::min_element(all, {}, ahead);
    Prefer(all, [&](auto& one) { return one.SharesRowWith(next); });
    auto aside = [&](auto& one) { return std::abs(one.centre.x - here.centre.x); };
    return *std::ranges::min_element(all, {}, aside)->control;
}

void Selectable::HandleMove(PointerEvent& event) {
    if (auto next = Neighbour(event.move)) Selection::Select(next->object(), event.move);
}

void Button::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) HandleSubmit(event);
}
void Button::HandleSubmit(PointerEvent&) {
    if (Answers()) Press();
}

// ---- toggle and slider ----------------------------------------------------------------------------------------------

void Toggle::OnCreate() {
    if (mark) mark->SetEnabled(value);
}
void Toggle::Set(bool wanted) {
    // The value is already the new one when handlers hear of it, and setting the same again raises
    // nothing.
    if (std::exchange(value, wanted) == wanted) return;
    if (mark) mark->SetEnabled(value);
    onChange.Raise(value);
}
void Toggle::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) HandleSubmit(event);
}
void Toggle::HandleSubmit(PointerEvent&) {
    if (Answers()) Set(!value);
}

void Slider::OnCreate() { SetQuietly(value); }

void Slider::SetQuietly(float wanted) {
    value = std::clamp(wholeNumbers ? std::nearbyint(wanted) : wanted, least, most);
    // From 10 to 20, a value of 15 gives 0.5. An empty range gives 0 instead of a division by
    // zero.
    float part = most > least ? (value - least) / (most - least) : 0;
    if (handle) handle->SetAnchors({{part, 0.5f}, {part, 0.5f}});
    if (fill) fill->SetAnchors({{0, 0}, {part, 1}});
}
void Slider::Set(float wanted) {
    float before = value;
    SetQuietly(wanted);
    // Compared after rounding and clamping, so pulling on beyond an end raises nothing.
    if (value != before) onChange.Raise(value);
}

void Slider::Follow(const PointerEvent& event) {
    auto area = object().Get<UIRect>();
    auto inside = object().ToLocal(area->PointAt(event.position)).xy() - area->Local().Low();
    // 30 units into a width of 120 is a quarter of the range.
    Set(least + (most - least) * std::clamp(inside.x / area->Size().x, 0.0f, 1.0f));
}
void Slider::HandlePointerDown(PointerEvent& event) {
    Selectable::HandlePointerDown(event);
    if (event.button == 0 && Answers()) Follow(event);
}
void Slider::HandleDrag(PointerEvent& event) {
    if (event.button == 0 && Answers()) Follow(event);
}
/// From step to step, so that as many of them lead back to the very same value.
void Slider::HandleMove(PointerEvent& event) {
    float length = wholeNumbers ? 1 : step * (most - least);
    bool isAlong = std::abs(event.move.x) > std::abs(event.move.y);
    // Moves across the slider, or a step of no length, go on to the neighbouring control.
    if (!isAlong || !Answers() || length <= 0) return Selectable::HandleMove(event);
    float before = (value - least) / length;
    constexpr float close = 0.001f;  // to a step: that is where it stands
    // With steps of 0.1 from 0, a value of 0.25 goes right to 0.3 and left to 0.2. A value a hair
    // below 0.3 counts as 0.3 and goes on to 0.4.
    Set(least + length * (event.move.x > 0 ? std::floor(before + close) + 1 : std::ceil(before - close) - 1));
}

REGISTER(engine::Selectable)
REGISTER(engine::Button)
REGISTER(engine::Toggle)
REGISTER(engine::Slider)

}  // namespace engine
