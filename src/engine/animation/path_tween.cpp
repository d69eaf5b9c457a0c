/*
 * Moves an object along a way, or swings its position, rotation or scale in a fading punch, by a
 * PathTween component that Begin adds for each request. OnUpdate counts the time up from minus the
 * delay, lets SetOff read the start once the delay is over, and then has Apply place the object
 * for the fraction reached. Without a loop the tween destroys itself on arrival. Punches of one
 * kind on the same object share one Rest, so that their swings add up and the object comes back to
 * where it stood.
 */
#include "engine/animation/path_tween.h"

#include <fmt/format.h>

#include <limits>

#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/maths/smooth_path.h"
#include "engine/names/call.h"
#include "engine/names/register.h"
#include "engine/object/world.h"

namespace engine {

/// What a punch swings. All in the parent's space, so that a bell swings on a cart that rolls.
struct PathTween::Punched {
    Vec3 (*read)(const Object&);
    void (*write)(Object&, Vec3);

    // Their addresses tell the kinds apart: SetOff compares the pointers to find punches that must
    // share a rest.
    static const Punched position, rotation, scale;
};
const PathTween::Punched PathTween::Punched::position{[](const Object& o) { return o.LocalPosition(); },
                                                      [](Object& o, Vec3 v) { o.SetLocalPosition(v); }};
const PathTween::Punched PathTween::Punched::rotation{[](const Object& o) { return o.LocalAngles(); },
                                                      [](Object& o, Vec3 v) { o.SetLocalAngles(v); }};
const PathTween::Punched PathTween::Punched::scale{[](const Object& o) { return o.LocalScale(); },
                                                   [](Object& o, Vec3 v) { o.SetLocalScale(v); }};

// Value is where the object stands without punches, and written is what it read after the last
// swing. All punches of one kind on an object hold the same one.
struct PathTween::Rest {
    Vec3 value, written;
};

// ---- beginning and end ----------------------------------------------------------------------------------------------

void PathTween::Begin(Object& object, PathTweenArgs&& args, const Punched* punched) {
    auto& tween = object.Add<PathTween>();
    // A delay of 0.5 starts the count at -0.5, and nothing moves until it reaches 0.
    tween.elapsed = -args.delay.value_or(0);
    tween.punched = punched;
    tween.args = std::move(args);
}
void PathTween::MoveTo(Object& object, PathTweenArgs args) { Begin(object, std::move(args), nullptr); }
void PathTween::MoveBy(Object& object, PathTweenArgs args) {
    // Position and path would go before the amount in FindWay, so both are cleared.
    args.position = {};
    args.path = {};
    Begin(object, std::move(args), nullptr);
}
void PathTween::PunchPosition(Object& object, PathTweenArgs args) {
    // Swings are written in the parent's space, so an amount in world directions is turned into it
    // once, at the start. Without a parent the two are the same.
    if (auto* parent = object.Parent(); parent && args.amount && !args.islocal.value_or(false))
        args.amount = parent->DirectionToLocal(*args.amount);
    Begin(object, std::move(args), &Punched::position);
}
void PathTween::PunchRotation(Object& object, PathTweenArgs args) {
    Begin(object, std::move(args), &Punched::rotation);
}
void PathTween::PunchScale(Object& object, PathTweenArgs args) { Begin(object, std::move(args), &Punched::scale); }

void PathTween::Stop(Object& object, std::string_view kindOrName) {
    // An empty text stops all of them; "punch" and "move" stop a kind, and other texts the tweens
    // of that name.
    for (auto& tween : object.GetAll<PathTween>())
        if (kindOrName.empty() || kindOrName == (tween->punched ? "punch" : "move") ||
            (tween->args && tween->args->name == kindOrName))
            world.Destroy(*tween);
}

void PathTween::OnFirstFrame() {
    // Only Begin gives the arguments, and without them OnUpdate has nothing to read.
    if (!args) world.Destroy(*this);
}
void PathTween::OnDestroy() {
    // Takes this punch's share out of the sum: the object goes back to its rest, plus the punches
    // still under way. One that never set off has no rest and changes nothing.
    if (rest) Swing({});
}

void PathTween::Tell(const std::optional<std::string>& operation, const std::any& with) {
    if (!operation) return;
    // Without a parameter the operation is called with no arguments at all, not with an empty one.
    auto arguments = with.has_value() ? std::vector{with} : std::vector<std::any>();
    if (!CallAll(object(), *operation, arguments))
        LogError(fmt::format("{} has no operation {} for its path tween", NameOf(object()), *operation), object());
}

// ---- a step ---------------------------------------------------------------------------------------------------------

float PathTween::Delta() const { return args->ignoretimescale.value_or(false) ? now.unscaledDelta : now.delta; }

void PathTween::OnUpdate() {
    elapsed += Delta();
    if (elapsed < 0) return;
    Ref self(this);  // whoever is told may stop it
    // SetOff must come before the duration is used below, because it sets it. The flag is turned
    // first, so that it runs only once.
    if (!std::exchange(hasSetOff, true)) SetOff();
    if (!self) return;

    auto loop = args->looptype.value_or(PathLoop::none);
    bool passed = elapsed >= duration;
    if (passed && loop != PathLoop::none) {
        goesBack = loop == PathLoop::pingPong && !goesBack;
        // What goes beyond the end is carried into the next round: 2.5 of a duration of 2 goes on
        // at 0.5. A duration of 0 would have no remainder, so it stays at 0.
        elapsed = duration > 0 ? std::fmod(elapsed, duration) : 0;
    }
    Apply(Fraction(elapsed, duration));
    if (!passed) return;
    if (loop == PathLoop::none) world.Destroy(*this);
    // In a loop this is told at the end of each round, not only once.
    Tell(args->oncomplete, args->oncompleteparams);
}

void PathTween::SetOff() {
    duration = args->time.value_or(1);
    if (punched) {
        // Another punch may have the object swung out just now. Its rest is taken over, for a
        // fresh reading would make the swung place the new rest.
        for (auto& other : object().GetAll<PathTween>())
            if (other->rest && other->punched == punched) rest = other->rest;
        // Both start equal, so that the first Swing does not think that somebody has moved the
        // object.
        if (!rest) rest = std::make_shared<Rest>(punched->read(object()), punched->read(object()));
    } else {
        FindWay();
    }
    Tell(args->onstart, args->onstartparams);
}

void PathTween::FindWay() {
    auto from = args->islocal.value_or(false) ? object().LocalPosition() : object().Position();
    // A path goes before a position, and a position before an amount, which counts from here. With
    // none of them the goal is where the object stands.
    way = args->path.value_or(std::vector{args->position.value_or(from + args->amount.value_or(Vec3()))});
    bool setsOffHere = !args->path || args->movetopath.value_or(true);
    // The present place is put in front unless the way already begins there; movetopath false lets
    // the object jump to the first point of its path.
    if (way.empty() || (setsOffHere && !Near(way.front(), from))) way.insert(way.begin(), from);

    auto axes = EnumName(args->axis.value_or(PathAxis::none));
    // A coordinate moves if its letter is in the axis's name, and "none" lets all three move. The
    // others stay as they are at the start.
    auto moves = [&](char axis) { return axes == "none" || axes.find(axis) != axes.npos; };
    for (auto& [x, y, z] : way) x = moves('x') ? x : from.x, y = moves('y') ? y : from.y, z = moves('z') ? z : from.z;
    // Only now, since the axes left out above change the lengths along the way.
    pace = EvenPace(way);

    if (!args->speed) return;
    if (*args->speed == 0) LogError("a path tween of speed 0 never arrives", object());
    // Speed replaces the time: a way of length 6 at speed 3 takes 2 seconds, and the sign does not
    // matter. An infinite duration is never passed, so speed 0 reaches no end.
    duration = *args->speed == 0 ? std::numeric_limits<float>::infinity() : PathLength(way) / std::abs(*args->speed);
}

void PathTween::Apply(float fraction) {
    // Turned round before the easing, so that the way back retraces the way out.
    if (goesBack) fraction = 1 - fraction;
    float part = args->easetype ? args->easetype->Evaluate(fraction) : fraction;
    auto before = object().Position();
    if (punched) {
        // Three full swings that die away and are 0 at both ends. At a twelfth of the time the
        // sine is 1 and the rest about 0.84, so an amount of 10 swings out 8.4.
        Swing(args->amount.value_or(Vec3()) * (std::sin(part * 6 * pi) * (1 - part) * (1 - part)));
    } else {
        // on a straight way an easing may shoot past the goal
        auto place = way.size() == 2 ? LerpUnclamped(way[0], way[1], part) : PointOnPath(way, pace.Evaluate(part));
        args->islocal.value_or(false) ? object().SetLocalPosition(place) : object().SetPosition(place);
    }
    LookWhereTold(before);
}

/// The object is at rest, plus all punches that it has got. Where somebody else has placed it meanwhile, it rests now.
void PathTween::Swing(Vec3 byThis) {
    away = byThis;
    // If the last swing left 7 and the object now stands at 20, somebody has moved it, and 20
    // becomes the rest.
    if (auto present = punched->read(object()); present != rest->written) rest->value = present;
    // With a rest of 5 and two punches away by 2 and -1, the object is put at 6.
    auto sum = rest->value;
    for (auto& other : object().GetAll<PathTween>())
        if (other->rest == rest) sum += other->away;
    punched->write(object(), sum);
    // Read back instead of taken from sum, so that the next comparison holds even if the object
    // gives the value back in another form.
    rest->written = punched->read(object());
}

void PathTween::LookWhereTold(Vec3 before) {
    auto here = object().Position();
    Vec3 aim = args->orienttopath.value_or(false) ? here - before : Vec3();
    if (args->looktarget) {
        auto* point = std::get_if<Vec3>(&*args->looktarget);
        auto* target = std::get_if<Ref<Object>>(&*args->looktarget);
        // A target that no longer exists leaves the aim along the path, if that was asked for.
        if (point || *target) aim = (point ? *point : (*target)->Position()) - here;
    }
    // No direction in the plane means no angle, so the rotation stays.
    if (aim.xy() == Vec2()) return;
    // An object mirrored in x faces the other way, hence the half turn.
    float angle = Degrees(std::atan2(aim.y, aim.x)) + (object().Scale().x < 0 ? 180 : 0);
    // The time left before this step: with looktime 1, elapsed 0.5 and a step of 0.1 it is 0.6,
    // and the turn covers 0.1 out of that 0.6.
    float left = args->looktime.value_or(0) - elapsed + Delta();
    object().SetRotation(Slerp(object().Rotation(), Quaternion::FromAngles({0, 0, angle}), Fraction(Delta(), left)));
}

REGISTER(engine::PathTween)

}  // namespace engine
