#pragma once
#include <any>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/maths/curve.h"
#include "engine/object/object.h"

namespace engine {

enum class PathLoop { none, loop, pingPong };
BOOST_DESCRIBE_ENUM(PathLoop, none, loop, pingPong)
enum class PathAxis { none, x, y, z, xy, xz, yz };
BOOST_DESCRIBE_ENUM(PathAxis, none, x, y, z, xy, xz, yz)

/// How an object is to move. What nobody tells stays unset.
struct PathTweenArgs {
    std::optional<Vec3> position{};           ///< The goal.
    std::optional<std::vector<Vec3>> path{};  ///< Instead of a goal: a smooth way, from where the object stands.
    std::optional<bool> movetopath{};         ///< False: it sets off from the path's first point instead.
    std::optional<Vec3> amount{};             ///< How far it moves, or how strong a punch is.

    std::optional<float> time{};      ///< Seconds; 1 where neither this nor a speed is told.
    std::optional<float> speed{};     ///< Units a second, instead of a time. 0 never arrives.
    std::optional<float> delay{};     ///< Seconds; it counts from the place that it has then.
    std::optional<Curve> easetype{};  ///< Unset: at an even speed.
    std::optional<PathLoop> looptype{};
    std::optional<bool> ignoretimescale{};  ///< In real time.

    std::optional<bool> islocal{};   ///< In the parent's space.
    std::optional<PathAxis> axis{};  ///< It moves along these axes only.

    // It turns about z, until its right side leads or points there; one that is mirrored turns its left side.
    std::optional<bool> orienttopath{};
    std::optional<std::variant<Vec3, Ref<Object>>> looktarget{};
    std::optional<float> looktime{};  ///< How long it takes to turn there.

    // Operations that every component of the object is told which has them. One that loops completes each pass.
    std::optional<std::string> onstart{}, oncomplete{};
    std::any onstartparams{}, oncompleteparams{};
    std::optional<std::string> name{};  ///< For Stop.
};

/// Moves an object, or gives it a punch, after which it swings back to rest:
///     PathTween::PunchRotation(bell, {.amount = Vec3(0, 0, 20), .time = 1});
/// It sets off from the next frame on, and stands still while the object is off. Punches add up, and however many there
/// were, the object rests exactly as before.
class PathTween : public Component {
public:
    static void MoveTo(Object&, PathTweenArgs);
    static void MoveBy(Object&, PathTweenArgs);
    static void PunchPosition(Object&, PathTweenArgs);
    static void PunchRotation(Object&, PathTweenArgs);
    static void PunchScale(Object&, PathTweenArgs);
    /// A move leaves the object where it is, a punch where it rests. Only those of a kind, "move" or "punch", or of a
    /// name, if one is told.
    static void Stop(Object&, std::string_view kindOrName = {});

    void OnFirstFrame() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    struct Punched;
    struct Rest;
    static void Begin(Object&, PathTweenArgs&&, const Punched*);
    float Delta() const;
    void SetOff();
    void FindWay();
    void Apply(float fraction);
    void Swing(Vec3 away);
    void LookWhereTold(Vec3 before);
    void Tell(const std::optional<std::string>& operation, const std::any& with);

    std::optional<PathTweenArgs> args;  // none in a copy of the object: what runs stays with the original
    float elapsed = 0;                  // below 0 it waits
    float duration = 1;
    bool hasSetOff = false, goesBack = false;

    std::vector<Vec3> way;
    Curve pace;  // along it

    const Punched* punched = nullptr;  // none for a move
    std::shared_ptr<Rest> rest;        // shared by all punches of one kind on the object
    Vec3 away;                         // what this one adds to it
    DESCRIBE(PathTween, (Component), ())
};

}  // namespace engine
