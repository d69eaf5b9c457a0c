/*
 * Ties objects to the position, rotation or scale of others. QvFollowPos settles its target and
 * offset once, in FindTarget, and then follows from one of two frame hooks; the kinds of
 * QvFollowBase ask target() anew on each Follow. RandomFollowTransform instead places its follower
 * when it is enabled, in its first frame or on request.
 */
#include "presentation/followers.h"

#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "tool_core/scene/find_objects.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

using engine::Vec3;

// ---- staying with something -----------------------------------------------------------------------------------------

void QvFollowPos::FindTarget() {
    // The mark is set only after a target was found, so a failed search can be repeated, while a
    // measured offset isn't measured again.
    if (isMarkFind) return;
    if (isQvObj) follower = QvFindObj::GetTransform(qvObjName);
    if (!follower) return;
    if (setChild) object().SetParent(follower.Get());
    if (keepOffset) offset = object().Position() - follower->Position();
    isMarkFind = true;
}

void QvFollowPos::OnEnable() {
    // Before the offset is measured, following would move the object off its starting place, and
    // FindTarget would then measure the wrong distance.
    if (isMarkFind || !keepOffset) Follow();
}
void QvFollowPos::OnUpdate() {
    // A child is carried along by its parent, so neither hook has to move it.
    if (!setChild && !useFixedUpdate) Follow();
}
void QvFollowPos::OnLateUpdate() {
    if (!setChild && useFixedUpdate) Follow();
}

void QvFollowPos::Follow() {
    if (!follower) return;
    object().SetPosition(follower->Position() + (keepOffset ? offset : Vec3()));
    if (fitRotation) object().SetRotation(follower->Rotation());
}

void QvFollowPos::SetTarget(Ref<Object> next) {
    follower = next;
    Follow();
}

void QvFollowPos::FadeToOffset(Vec3 to, float time) {
    // Changes just the offset, from its value at the call; Follow brings it into view if
    // keepOffset is set. From x = 0 to 4 over 2 seconds, it is 1 after half a second.
    StaticQvTimeCount::DoQvTimeCount(*this, time, [this, from = offset, to](float passed, float all) {
        offset = engine::Lerp(from, to, engine::Fraction(passed, all));
    });
}

// ---- taking something over ------------------------------------------------------------------------------------------

Ref<Object> QvFollowBase::target() {
    auto wanted = isQvObj ? QvFindObj::GetObj(qvObjName) : followTarget;
    // A failed search by name keeps the last object found, whereas a direct reference is taken
    // over even when null.
    if (wanted || !isQvObj) mTarget = wanted;
    return mTarget;
}

void QvFollowBase::OnFirstFrame() {
    if (!target()) SetEnabled(false);
}

void QvFollowDir2D::Follow() {
    auto other = target();
    if (!other) return;
    // A negative product means that the two face opposite ways on that axis. Own x 1 and other x
    // -2 give -2, so the local x is flipped; the next product is positive and nothing more
    // happens.
    Vec3 way = object().Scale() * other->Scale(), mine = object().LocalScale();
    if (way.x < 0 || way.y < 0)
        object().SetLocalScale({way.x < 0 ? -mine.x : mine.x, way.y < 0 ? -mine.y : mine.y, mine.z});
}

void QvFollowMe::Follow() {
    if (auto other = target()) other->SetPosition(object().Position());
}

void QvFollowPosXYZ::Follow() {
    auto other = target();
    if (!other) return;
    Vec3 here = object().Position(), there = other->Position() + (keepOffset ? offset : Vec3());
    object().SetPosition({followX ? there.x : here.x, followY ? there.y : here.y, followZ ? there.z : here.z});
}
void QvFollowPosXYZ::OnFirstFrame() {
    QvFollowBase::OnFirstFrame();
    // Measured before the first Follow, which would otherwise move the object and lose its
    // distance.
    if (auto other = target(); other && keepOffset) offset = object().Position() - other->Position();
    Follow();
}

// ---- standing somewhere ---------------------------------------------------------------------------------------------

void RandomFollowTransform::OnEnable() {
    if (randomOnEnalbe) Begin();
}
void RandomFollowTransform::OnFirstFrame() {
    // Skipped if OnEnable chooses already, so that the start doesn't choose twice.
    if (randomOnStart && !randomOnEnalbe) Begin();
}

void RandomFollowTransform::Begin() {
    // Range has to leave out its upper bound, since size() is no valid index.
    if (follower && !targets.empty()) Set(targets[std::size_t(engine::random.Range(0, int(targets.size())))]);
}
// An index outside the list throws; a negative one becomes huge in the cast and throws as well.
void RandomFollowTransform::SetTo(int index) { Set(targets.at(std::size_t(index))); }

void RandomFollowTransform::Set(Ref<Object> place) {
    if (!place || !follower) return;
    if (setPos) follower->SetPosition(place->Position());
    if (setRot) follower->SetRotation(place->Rotation());
    if (setLocalScale) follower->SetLocalScale(place->LocalScale());
}

Ref<Object> RandomFollowTransform::AddToArray() {
    if (!follower) return {};
    // Numbered by the count before adding: the first place in an empty list is "target_0".
    Object& place = engine::world.NewObject("target_" + std::to_string(targets.size()), &object());
    place.SetPosition(follower->Position());
    place.SetRotation(follower->Rotation());
    place.SetLocalScale(follower->LocalScale());
    targets.emplace_back(place);
    return place;
}

REGISTER(QvTool::QvFollowPos)
REGISTER(QvTool::QvFollowDir2D)
REGISTER(QvTool::QvFollowMe)
REGISTER(QvTool::QvFollowPosXYZ)
REGISTER(QvTool::RandomFollowTransform)

}  // namespace QvTool
