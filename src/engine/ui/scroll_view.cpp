/*
 * Moves a content rectangle behind a viewport by drag, wheel and its own momentum. A drag places
 * the content directly and the late update measures its speed; once let go, the late update moves
 * it on, slows it down and draws it back inside its ends. Every movement passes through MoveTo,
 * which keeps locked axes still, and Overshoot tells how far a place would lie outside.
 */
#include "engine/ui/scroll_view.h"

#include "engine/names/register.h"

namespace engine {

void ScrollView::SetUpDefaults() { viewport = object().Get<UIRect>(); }

const UIRect& ScrollView::View() const { return viewport ? *viewport : *object().Get<UIRect>(); }

/// Along one axis: positive where the content's low end has come inside, negative where its high end has.
Vec2 ScrollView::Overshoot(Vec2 position) const {
    auto view = View().Local();
    auto own = content->Local();
    auto& space = View().object();
    auto low = space.ToLocal(content->object().Parent()->ToScene(position + own.Low())).xy();
    auto high = space.ToLocal(content->object().Parent()->ToScene(position + own.High())).xy();
    auto along = [](float viewLow, float viewHigh, float contentLow, float contentHigh, bool fromTop) {
        // Content smaller than the view rests at the left and at the top. In a view from 0 to 100,
        // content from 20 to 80 gives 20 across but -20 upwards. Subtracting the result always
        // brings it back into place.
        if (contentHigh - contentLow <= viewHigh - viewLow)
            return fromTop ? contentHigh - viewHigh : contentLow - viewLow;
        return contentLow > viewLow ? contentLow - viewLow : contentHigh < viewHigh ? contentHigh - viewHigh : 0;
    };
    return {along(view.x, view.x + view.width, low.x, high.x, false),
            along(view.y, view.y + view.height, low.y, high.y, true)};
}

Vec2 ScrollView::Position() const {
    if (!content) return {};
    auto view = View().Local();
    auto own = content->Local();
    auto low = View().object().ToLocal(content->object().ToScene(own.Low())).xy() - view.Low();
    // Content 300 wide in a view of 100, with 50 hidden on the left, stands at 50 / 200 = 0.25.
    // Without room to move it is 0.
    auto part = [](float offset, float room) { return room > 0 ? offset / room : 0; };
    return {part(-low.x, own.width - view.width), part(-low.y, own.height - view.height)};
}

void ScrollView::SetPosition(Vec2 wanted) {
    if (!content) return;
    // From 0.25 to 0.5 with 200 units of room gives -50: the content goes left to show what is
    // further right.
    auto away = (Position() - wanted) * (content->Size() - View().Size());
    MoveTo(content->object().LocalPosition().xy() + Vec2{horizontal ? away.x : 0, vertical ? away.y : 0});
}

void ScrollView::MoveTo(Vec2 position) {
    auto before = content->object().LocalPosition();
    if (!horizontal) position.x = before.x;
    if (!vertical) position.y = before.y;
    if (position != before.xy()) content->object().SetLocalPosition({position, before.z});
}

void ScrollView::HandleBeginDrag(PointerEvent& event) {
    if (!IsOn() || event.button || !content) return;
    dragging = true;
    hand = event.pointer;
    velocity = {};
    grabbedAt = View().object().ToLocal(View().PointAt(event.position)).xy();
    contentAtGrab = lastContent = content->object().LocalPosition().xy();
}

/// With two fingers on it, it follows the one that took hold last.
bool ScrollView::IsLedBy(const PointerEvent& event) const {
    return dragging && event.pointer == hand && event.button == 0;
}

/// Beyond its ends the content follows more and more slowly.
void ScrollView::HandleDrag(PointerEvent& event) {
    if (!IsOn() || !IsLedBy(event) || !content) return;
    // Reckoned from the grab and not from the last step, so softening at the ends doesn't add up.
    auto wanted = contentAtGrab + View().object().ToLocal(View().PointAt(event.position)).xy() - grabbedAt;
    auto over = Overshoot(wanted);
    auto view = View().Size();
    auto soft = [&](float beyond, float room) {
        // Never reaches the view's size: 100 beyond in a view of 200 becomes about 43. If not
        // elastic, it stops at the end.
        return elastic ? std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / room + 1)) * room, beyond) : 0;
    };
    if (over.x != 0) wanted.x += soft(over.x, view.x) - over.x;
    if (over.y != 0) wanted.y += soft(over.y, view.y) - over.y;
    MoveTo(wanted);
}

void ScrollView::HandleEndDrag(PointerEvent& event) {
    if (IsLedBy(event)) dragging = false;
}

void ScrollView::HandleScroll(PointerEvent& event) {
    if (!IsOn() || !content) return;
    auto wheel = event.scroll;
    if (!vertical && wheel.x == 0) wheel.x = wheel.y;  // most mice have one wheel
    auto way = wheel * wheelStep * Vec2{-1, 1};
    if (way == Vec2()) return;  // somebody else answers the wheel
    velocity = {};
    auto wanted = content->object().LocalPosition().xy() - way;
    // The wheel never stretches the ends, as any overshoot is taken off at once.
    MoveTo(wanted - Overshoot(wanted));
}

void ScrollView::OnLateUpdate() {
    float delta = now.unscaledDelta;
    if (!content || delta <= 0) return;
    auto here = content->object().LocalPosition().xy();
    if (dragging) {
        // The speed is smoothed: at 60 frames a second, a sixth of the difference is taken over
        // each frame.
        if (inertia) velocity += ((here - lastContent) / delta - velocity) * std::min(1.0f, delta * 10);
        lastContent = here;
    } else {
        auto over = Overshoot(here);
        // Both depend on the time passed, so the movement hardly varies with the frame rate.
        auto slow = std::pow(deceleration, delta), spring = 1 - std::exp(-delta * 12);
        auto step = [&](float& speed, float beyond) {
            if (beyond != 0) {
                speed = 0;
                // The last tenth of a unit is taken in one step, or it would creep on for long.
                return std::abs(beyond) < 0.1f ? -beyond : -beyond * spring;
            }
            speed = inertia && std::abs(speed) > 1 ? speed * slow : 0;
            return speed * delta;
        };
        MoveTo(here + Vec2{step(velocity.x, over.x), step(velocity.y, over.y)});
    }
    // The first update reports too, since what was told starts at -1.
    if (auto position = Position(); std::exchange(told, position) != position) onMove.Raise(position);
}

REGISTER(engine::ScrollView)

}  // namespace engine
