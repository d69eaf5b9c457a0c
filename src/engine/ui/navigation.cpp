/*
 * Lets keys and gamepad move the selection among controls and submit the selected one.
 * StepNavigation first replaces a lost selection, then handles the held direction, then a submit;
 * without a selection, either of them just selects something. The held direction, the time of its
 * next step and who led last are kept between frames in shared variables. LeadByPointer and
 * WithholdSubmit change that state from outside, the first until keys are used again, the second
 * for one frame.
 */
#include "engine/ui/navigation.h"

#include <ranges>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "engine/ui/fields.h"
#include "engine/ui/handlers.h"
#include "engine/ui/selection.h"

namespace engine {

static constexpr double firstPause = 0.5, nextPauses = 0.1;  // seconds between the steps of a held direction

static Vec2 direction;
static Ref<Object> pushedFrom;   // the control to which the held direction has led
static bool pointerLed = false;  // since keys or gamepad were used
static double nextStep = 0;
static std::uint64_t withheldIn = 0;  // frame
// nextStep needs no reset: with the direction emptied, the next push counts as new and sets it.
static const bool UNNAMED = AtReset([] {
    navigation = {};
    direction = {};
    pushedFrom = {};
    pointerLed = false;
    withheldIn = 0;
});

bool Navigation::GoesBack(const Control& control) const {
    return (cancel && cancel->IsBoundTo(control)) || (back && back->IsBoundTo(control));
}

static std::vector<Shade*> shades;
void Shade::OnEnable() { shades.push_back(this); }
void Shade::OnDisable() { std::erase(shades, this); }

// One enabled shade that the object lies beneath is enough to put it out of reach.
bool Navigation::Reaches(const Object& object) const {
    return std::ranges::none_of(shades, [&](auto* shade) { return Canvas::LiesBeneath(object, shade->object()); });
}

/// What comes into sight only later isn't used before, nor what the pointer passes through.
static bool CanBeUsed(const Object& control) {
    // The climb stops at the first group that is invisible or lets the pointer through. Getting
    // past the outermost one means that nothing objects.
    auto* group = Around<CanvasGroup>().Of(control);
    while (group && group->alpha > 0 && group->takesPointer) group = group->Above();
    return !group;
}

// ---- what is selected -----------------------------------------------------------------------------------------------

bool Navigation::HasSelection() const {
    auto selected = Selection::Current();
    return selected && selected->ActiveInScene() && Reaches(*selected);
}
bool Navigation::NeedsSelection() const { return enabled && leads && move && !(cursor && cursor->Enabled()); }

void Navigation::SelectFirst() {
    // Tried from the last one found to the first. A start may end up selecting nothing within
    // reach, so the result is checked before stopping.
    for (auto& start : world.FindAll<SelectionStart>() | std::views::reverse) {
        auto* part = dynamic_cast<Component*>(start.Get());
        if (!part || !part->IsOn() || !Reaches(part->object())) continue;
        Guard([&] { start->SelectFirst(); }, *part);
        if (HasSelection()) return;
    }
    // Without a start that helps, the first control that can be used is taken.
    for (auto& one : world.FindAll<Selectable>())
        if (one->IsOn() && one->isFound && one->Answers() && Reaches(one->object()) && CanBeUsed(one->object()))
            return Selection::Select(one->object());
}

static void ReplaceLost() {
    auto loss = Selection::TakeLoss();
    if (!loss || !navigation.NeedsSelection()) return;
    auto control = loss->control ? loss->control->Get<Selectable>() : nullptr;
    bool isBack = control && control->IsOn();
    bool hasNeighbours = loss->around && loss->around->ActiveInScene() && navigation.Reaches(*loss->around);
    // First the lost control itself if it is on again, then the nearest one to its place if its
    // surroundings are still there. If neither gives anything, the search starts afresh.
    auto next = isBack ? loss->control : hasNeighbours ? Selectable::Nearest(loss->place) : nullptr;
    next ? Selection::Select(next) : navigation.SelectFirst();
}

// ---- what is pushed -------------------------------------------------------------------------------------------------

/// Up, down, left or right; the stronger one of a diagonal.
static Vec2 Direction() {
    auto& move = navigation.move;
    if (!move || move->Value() == Vec2{}) return {};
    if (InputField::Listening() && move->ActiveDevice() == &devices.keyboard) return {};  // the player is writing
    auto [x, y] = move->Value();
    // An exact diagonal counts as vertical: (0.7, 0.7) gives (0, 1), while (-0.8, 0.3) gives (-1,
    // 0).
    return std::abs(x) > std::abs(y) ? Vec2{std::copysign(1.0f, x), 0} : Vec2{0, std::copysign(1.0f, y)};
}

/// A direction that is still held when another control is selected doesn't lead away from that.
static void StepMove(bool onlyShows) {
    auto before = std::exchange(direction, Direction());
    bool isNew = direction != before;
    // A new direction acts at once, a held one only when its time has come. Pushed at second 10,
    // it steps at 10, then at about 10.5, 10.6 and so on.
    if (direction == Vec2{} || (!isNew && (now.unscaled < nextStep || Selection::Current() != pushedFrom))) return;
    nextStep = now.unscaled + (isNew ? firstPause : nextPauses);
    PointerEvent event;
    event.move = direction;
    // A push without a selection only selects something. With onlyShows the selection stays where
    // it is, so the first push after using the pointer doesn't move away from it.
    if (!navigation.HasSelection() && navigation.NeedsSelection())
        navigation.SelectFirst();
    else if (auto selected = Selection::Current(); selected && !onlyShows && CanBeUsed(*selected))
        Tell(selected, &MoveHandler::HandleMove, event);
    // Read after the handler was told, as that may have moved the selection. The next repeat
    // compares with this.
    pushedFrom = Selection::Current();
}

/// Gamepad buttons, and sticks that are pushed, with all that keys can do.
static bool KeysAreUsed() {
    auto& pad = devices.gamepad;
    return devices.keyboard.AnyPressed() || std::ranges::any_of(pad.buttons, &Control::Pressed) ||
           pad.leftStick.value != Vec2{} || pad.rightStick.value != Vec2{};
}

/// A blank in a text doesn't end it.
static bool IsAsked() {
    auto& submit = navigation.submit;
    bool isBlank = InputField::Listening() && devices.keyboard["space"].held;
    return submit && submit->PerformedNow() && withheldIn != now.frame && !isBlank;
}

void StepNavigation() {
    // pointerLed is cleared only when keys are used, so this is true in just the first such frame
    // after the pointer led.
    bool isTakenUp = KeysAreUsed() && std::exchange(pointerLed, false);
    // Must come before ReplaceLost, which replaces nothing unless the keys lead.
    if (KeysAreUsed()) navigation.leads = true;
    ReplaceLost();
    if (!navigation.enabled) return;
    StepMove(isTakenUp);
    if (!IsAsked()) return;
    PointerEvent event;
    // A submit without a selection selects a control but doesn't press it.
    if (!navigation.HasSelection()) return navigation.NeedsSelection() ? navigation.SelectFirst() : void();
    if (CanBeUsed(*Selection::Current())) Tell(Selection::Current(), &SubmitHandler::HandleSubmit, event);
}

// Holds for the present frame alone; in the next one the number no longer matches.
void WithholdSubmit() { withheldIn = now.frame; }

// From here on a lost selection isn't replaced, until keys or gamepad are used again.
void LeadByPointer() {
    navigation.leads = false;
    pointerLed = true;
}

REGISTER(engine::Shade)

}  // namespace engine
