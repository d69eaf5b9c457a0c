/*
 * Turns where the mouse, the fingers and a cursor led by the game are, and what they press, into
 * events for the objects beneath. StepPointers feeds StepPointer once a frame, which for each
 * button runs Move, then End and Begin, and last EnterAndExit; PressAt, DragTo and ReleaseAt lead
 * the same three by hand. What lasts between frames is kept by pointer number, with one press for
 * each button. A press remembers whom it found when it began, and the counter of what lies in
 * front decides whether it may still press or click.
 */
#include "engine/ui/pointers.h"

#include "engine/input/devices.h"
#include "engine/input/step.h"
#include "engine/render/screen_size.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/handlers.h"
#include "engine/ui/hit_test.h"
#include "engine/ui/navigation.h"
#include "engine/ui/quick_clicks.h"
#include "engine/ui/selection.h"

namespace engine {

// A finger gets 2 percent of the screen's height but no less than 10 pixels: 21.6 at a height of
// 1080, 10 at 400.
float DragThreshold(int pointer) { return pointer > 0 ? std::max(10.0f, screenSize.y * 0.02f) : 10; }

namespace {

struct Press {
    bool held = false;
    int front = 0;  // what lay there when its series of quick clicks began
    bool isCursor = false;
    PointerEvent event;  // as of its last step
    // Found once, at the press: what was hit, and who takes the down, the click and the drag. Move
    // and End speak to these, wherever the pointer has got to since.
    Ref<Object> met, down, click, drag;
    std::vector<Ref<PointerUpHandler>> hearsUp;  // even if a key closes its panel meanwhile
    std::vector<Ref<EndDragHandler>> hearsEnd;
};

struct Pointer {
    Vec2 position;
    bool known = false;               // whether it has been anywhere yet
    std::vector<Ref<Object>> inside;  // entered and not yet left, innermost first
    std::array<Press, 3> presses;
};

// References to its entries are kept while handlers run; in a map they stay valid when a handler
// adds another pointer.
std::map<int, Pointer> pointers;

int front = 0;  // counts what has lain there
struct {
    Vec2 place;
    double last = -1;  // when something was pressed or let go there
    int front = 0;
} quickClicks;

PointerEvent* told = nullptr;
// Tellings may nest, when a handler ends or begins another press. Each puts back the one before
// it, so ToldPress is right again for the outer handler.
struct Telling {
    explicit Telling(PointerEvent& event) : before(std::exchange(told, &event)) {}
    ~Telling() { told = before; }
    PointerEvent* before;
};

const bool UNNAMED = AtReset([] {
    pointers.clear();
    isCarrying = false;
    front = 0;
    quickClicks = {};
});

/// What lay in front when the series began to which a press there belongs; perhaps with this press.
int FrontOfSeries(Vec2 place) {
    constexpr double pause = 0.4;
    float onePlace = screenSize.y * 0.04f;
    // Mind the names: here last is the place, and when is the field called last.
    auto& [last, when, begunOn] = quickClicks;
    // The pause counts from the last press or release, since End renews the time, so a long hold
    // doesn't break a series. On a screen 1000 pixels high, one place means less than 40 pixels
    // apart.
    bool goesOn = now.real - when < pause && Distance(place, last) < onePlace;
    quickClicks = {place, now.real, goesOn ? begunOn : front};
    return quickClicks.front;
}

/// Where it is pressed or let go.
void Aim(PointerEvent& event) {
    if (isCarrying) event.hit.object = OfferedBeside(event.position, event.hit.object);
}

Ref<Object> Meant(const PointerEvent& event) {
    return event.pointer > 0 ? MeantByFinger(event.position, event.hit.object) : event.hit.object;
}
Ref<Object> Clicked(const PointerEvent& event, Ref<Object> meant) {
    return event.pointer ? ClickedBeside(event.position, meant) : Taker<PointerClickHandler>(meant);
}

// Whatever the press held before is dropped without telling anybody. The event comes by value, so
// that each button has its own.
void Begin(Press& press, PointerEvent event, bool isCursor = false) {
    Aim(event);
    press = {};
    press.held = true;
    press.isCursor = isCursor;
    press.event = event;
    press.event.pressPosition = event.position;
    press.event.pressCamera = event.hit.camera;
    press.event.since = now.real;
    press.met = event.hit.object;
    press.front = FrontOfSeries(event.position);
    Telling telling(press.event);
    auto hit = Meant(event);
    // A series begun at front 3 is stale once EndQuickClicks has made it 4. A taken press stays
    // held but has no takers: Move passes it over, and End only raises pressEnded.
    bool taken = press.front != front;
    if (!taken) pressBegins.Raise(hit, taken);
    if (taken) return;
    press.down = Taker<PointerDownHandler>(hit);
    // All takers are looked up before anybody hears of the press, as a handler may change what
    // lies there.
    press.click = Clicked(event, hit);
    // What lies exactly under the pointer is asked for a drag first, and only then what the finger
    // is taken to mean.
    press.drag = Taker<DragHandler>(event.hit.object);
    if (!press.drag) press.drag = Taker<DragHandler>(hit);
    press.hearsUp = ReadyHandlersOn<PointerUpHandler>(press.down);
    // This must come before the down event, in which a control may select itself; afterwards it
    // would undo that.
    if (auto selected = Selection::Current(); selected && (!hit || !hit->IsWithin(*selected))) Selection::Clear();
    Tell(press.down, &PointerDownHandler::HandlePointerDown, press.event);
}

void Move(Press& press, Vec2 position, const Hit& hit) {
    if (!press.held || !press.drag) return;
    auto& event = press.event;
    event.hit = hit;
    // Below the threshold the stored position stays at the press, so the first drag gets the whole
    // way: pressed at 100, a mouse at 106 does nothing yet, and at 111 it begins with a delta of
    // 11.
    event.delta = position - event.position;
    if (event.delta == Vec2{}) return;
    Telling telling(event);
    if (!event.dragging) {
        if (!press.isCursor && Distance(position, event.pressPosition) < DragThreshold(event.pointer)) return;
        if (!press.isCursor) event.position = position;
        event.dragging = true;
        event.dragged = press.drag;
        press.hearsEnd = ReadyHandlersOn<EndDragHandler>(press.drag);
        Tell(press.drag, &BeginDragHandler::HandleBeginDrag, event);
        // The position is still that of the press, so the next call's delta includes this
        // movement.
        if (press.isCursor) return;  // this movement belongs to the next one
    }
    event.position = position;
    Tell(press.drag, &DragHandler::HandleDrag, event);
}

/// Of mouse and fingers, up comes before drop and end-drag, or what was carried would fly back first; drop before
/// end-drag, which is then harmless.
void End(Press& press, Vec2 position, bool isCancelled = false) {
    // Only the first call ends a press. Cancelling in every frame, or a handler that cancels while
    // it hears of the end, therefore tells nobody twice.
    if (!std::exchange(press.held, false)) return;
    auto& event = press.event;
    Telling telling(event);
    event.position = position;
    auto look = [&] {
        event.hit = isCancelled ? Hit{} : Front(position);  // meets nothing: neither click nor drop
        if (!isCancelled) Aim(event);
    };
    look();
    event.keeps |= isCancelled;
    auto hit = event.hit;
    quickClicks.last = now.real;
    bool mayClick = press.click && !isCancelled && press.front == front && (press.isCursor || !event.dragging);
    // Who would be clicked or dropped on is settled before the up event, whose handlers may alter
    // what lies there.
    auto click = mayClick ? Clicked(event, Meant(event)) : nullptr, drop = Taker<DropHandler>(hit.object);
    auto lift = [&] { Tell(press.down, &PointerUpHandler::HandlePointerUp, event, press.hearsUp); };
    if (!press.isCursor) lift();
    if (event.dragging) {
        // A cursor that ends on what it pressed drops nothing there; that may become a click
        // instead.
        if (!press.isCursor || hit.object != press.met) Tell(drop, &DropHandler::HandleDrop, event);
        Tell(press.drag, &EndDragHandler::HandleEndDrag, event, press.hearsEnd);
    }
    if (press.isCursor) {
        lift();
        // Drop, end of drag and up may have changed the scene or marked the press as carrying, so
        // both are looked at anew before the click.
        look();
        if (event.carries || event.hit.object != press.met) click = nullptr;
        event.dragging = false;  // it may have glided on while it pressed: that is no drag to whom it clicks
        event.dragged = nullptr;
    }
    // It must end on the same taker that it found at the press.
    if (click && click == press.click && !event.dragging) Tell(click, &PointerClickHandler::HandlePointerClick, event);
    pressEnded.Raise(event);
}

/// A UI area stays entered while the pointer is over its children.
void EnterAndExit(Pointer& pointer, PointerEvent& event) {
    std::vector<Ref<Object>> under;
    auto hit = event.hit.object;
    // With no canvas around it, an object is entered alone, without its parents.
    bool isUi = hit && Around<Canvas>().Of(*hit);
    for (auto* object = hit.Get(); object; object = isUi ? object->Parent() : nullptr) under.push_back(*object);
    // The new list is stored before anybody is told, and everything left hears of it before
    // anything is entered.
    auto left = std::exchange(pointer.inside, under);
    for (auto& object : left)
        if (object && !std::ranges::count(under, object)) Tell(object, &PointerExitHandler::HandlePointerExit, event);
    for (auto& object : under)
        if (object && !std::ranges::count(left, object)) Tell(object, &PointerEnterHandler::HandlePointerEnter, event);
}

}  // namespace

Hit Front(Vec2 position) {
    auto hits = HitTest(position);
    if (hits.empty()) return {};
    // Only the object is replaced; position and camera remain those of the foremost hit.
    if (isCarrying) hits.front().object = Offered(hits);
    return hits.front();
}

void StepPointer(int number, const PointerInput& input) {
    auto& pointer = pointers[number];
    PointerEvent event;
    event.pointer = number;
    event.position = input.position;
    event.delta = pointer.known ? input.position - pointer.position : Vec2{};
    event.scroll = input.scroll;
    event.hit = Front(input.position);
    bool isUsed = input.isFinger || (number == 0 && MouseIsMoved()) || input.scroll != Vec2{} ||
                  std::ranges::any_of(input.buttons, [](auto& button) { return button.pressed; });
    if (isUsed) LeadByPointer();
    pointer.position = input.position;
    pointer.known = true;

    // This one hides the pointer of the same name above. It is set when handlers may have run, so
    // that the hit is looked up again below.
    bool lifted = false, told = input.scroll != Vec2{};
    for (int button = 0; button < 3; button++) {
        event.button = button;
        auto& press = pointer.presses[button];
        auto [pressed, released] = input.buttons[button];
        told |= press.held || pressed;
        // The drag is brought up to date before the button ends it. Then a held press ends before
        // a new one begins, and a new one may end at once: a quick tap begins and ends in one
        // frame, while release and press together leave the second held.
        Move(press, event.position, event.hit);
        bool wasHeld = press.held;
        if (released && wasHeld) End(press, input.position);
        if (pressed) Begin(press, event);
        if (released && !wasHeld) End(press, input.position);
        lifted |= released;
    }
    event.button = 0;
    if (input.scroll != Vec2{}) Tell(Taker<ScrollHandler>(event.hit.object), &ScrollHandler::HandleScroll, event);

    bool gone = input.isFinger && lifted;
    if (gone)
        event.hit = {};
    else if (told)
        event.hit = Front(input.position);  // the handlers may have changed what is there
    EnterAndExit(pointer, event);
    // This has to come last, since the reference to the pointer dies with it.
    if (gone) pointers.erase(number);
}

static PointerEvent At(int number, Vec2 position) {
    PointerEvent event;
    event.pointer = number;
    event.position = pointers[number].position = position;
    event.hit = Front(position);
    return event;
}

static Press& PressOf(int number) { return pointers[number].presses[0]; }

void HoverAt(int number, std::optional<Vec2> position) {
    PointerEvent event;
    event.pointer = number;
    if (position) event = At(number, *position);
    EnterAndExit(pointers[number], event);
}
void PressAt(int number, Vec2 position) { Begin(PressOf(number), At(number, position), true); }
void DragTo(int number, Vec2 position) {
    if (IsPressed(number)) Move(PressOf(number), position, At(number, position).hit);
}
void ReleaseAt(int number, Vec2 position) { End(PressOf(number), position); }
// The press is no longer held, so a later ReleaseAt does nothing: no up, no end of drag, no
// pressEnded.
void ForgetPress(int number) { PressOf(number) = {}; }
// Both comparisons fail from now on: Begin refuses the rest of the series, and End refuses the
// click of a press still held.
void EndQuickClicks() { front++; }

PointerEvent* ToldPress() { return told; }
void PressesBecome(bool PointerEvent::* what) {
    for (auto& [number, pointer] : pointers)
        for (auto& press : pointer.presses)
            if (press.held) press.event.*what = true;
    // While End tells its handlers the press no longer counts as held, so the loop misses it.
    if (told) told->*what = true;
}

bool IsPressed(int number) {
    // Looking it up this way creates no entry for a pointer that has never been used.
    auto found = pointers.find(number);
    return found != pointers.end() && std::ranges::any_of(found->second.presses, &Press::held);
}
PointerEvent& EventOf(int number) { return PressOf(number).event; }

void StepPointers() {
    if (!navigation.enabled) return CancelPointers();
    auto& mouse = devices.mouse;
    if (mouse.present) {
        PointerInput input{mouse.position.value, mouse.scroll.value, {}};
        for (int i = 0; i < 3; i++) {
            auto& button = mouse.buttons[i];
            // One that is up ends its press, even if hammering has hidden a whole second click.
            input.buttons[i] = {button.Pressed(), button.Released() || !button.held};
        }
        StepPointer(0, input);
    }
    // Fingers are numbered by their place in the list, counting idle ones, so a number doesn't
    // shift when another finger lifts.
    for (int finger = 1; auto& touch : devices.touchscreen.touches) {
        // One cancelled touch ends the presses of all pointers, the mouse's as well.
        if (touch.phase == TouchPhase::Cancelled) CancelPointers();
        if (touch.phase != TouchPhase::None)
            StepPointer(finger, {touch.position.value, {}, {{{touch.press.Pressed(), touch.press.Released()}}}, true});
        finger++;
    }
}

void CancelPointers() {
    for (auto& [number, pointer] : pointers)
        for (auto& press : pointer.presses) End(press, pointer.position, true);
}

}  // namespace engine
