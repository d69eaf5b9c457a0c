#include "engine/ui/navigation.h"

#include "engine/reset.h"
#include "engine/time/clock.h"
#include "engine/ui/fields.h"
#include "engine/ui/handlers.h"
#include "engine/ui/selection.h"

namespace engine {

static constexpr double firstPause = 0.5, nextPauses = 0.1;  // seconds between the steps of a held direction

static Vec2 direction;
static double nextStep = 0;
static std::uint64_t withheldIn = 0;  // frame
static const bool resets = AtReset([] {
    navigation = {};
    direction = {};
    withheldIn = 0;
});

bool Navigation::GoesBack(const Control& control) const {
    return (cancel && cancel->IsBoundTo(control)) || (back && back->IsBoundTo(control));
}

void Navigation::AddShade(Ref<Object> shade) {
    std::erase(shades, Ref<Object>());  // those of scenes that have gone
    shades.push_back(shade);
}
bool Navigation::Reaches(const Object& object) const {
    return std::ranges::none_of(
        shades, [&](auto& shade) { return shade && shade->ActiveInScene() && Canvas::LiesBeneath(object, *shade); });
}

/// Up, down, left or right; the stronger one of a diagonal.
static Vec2 Direction() {
    auto& move = navigation.move;
    if (!move || move->Value() == Vec2{}) return {};
    if (InputField::Listening() && move->ActiveDevice() == &devices.keyboard) return {};  // the player is writing
    auto [x, y] = move->Value();
    return std::abs(x) > std::abs(y) ? Vec2{std::copysign(1.0f, x), 0} : Vec2{0, std::copysign(1.0f, y)};
}

static void StepMove() {
    auto before = std::exchange(direction, Direction());
    bool isNew = direction != before;
    if (direction == Vec2{} || (!isNew && now.unscaled < nextStep)) return;
    nextStep = now.unscaled + (isNew ? firstPause : nextPauses);
    PointerEvent event;
    event.move = direction;
    Tell(Selection::Current(), &MoveHandler::HandleMove, event);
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
    if (KeysAreUsed()) navigation.leads = true;
    if (!navigation.enabled) return;
    StepMove();
    PointerEvent event;
    auto selected = Selection::Current();
    if (IsAsked() && selected && navigation.Reaches(*selected)) Tell(selected, &SubmitHandler::HandleSubmit, event);
}

void WithholdSubmit() { withheldIn = now.frame; }

}  // namespace engine
