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
    if (isMarkFind) return;
    if (isQvObj) follower = QvFindObj::GetTransform(qvObjName);
    if (!follower) return;
    if (setChild) object().SetParent(follower.Get());
    if (keepOffset) offset = object().Position() - follower->Position();
    isMarkFind = true;
}

void QvFollowPos::OnEnable() {
    if (isMarkFind || !keepOffset) Follow();
}
void QvFollowPos::OnUpdate() {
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
    StaticQvTimeCount::DoQvTimeCount(*this, time, [this, from = offset, to](float passed, float all) {
        offset = engine::Lerp(from, to, engine::Fraction(passed, all));
    });
}

// ---- standing somewhere ---------------------------------------------------------------------------------------------

void RandomFollowTransform::OnEnable() {
    if (randomOnEnalbe) Begin();
}
void RandomFollowTransform::OnFirstFrame() {
    if (randomOnStart && !randomOnEnalbe) Begin();
}

void RandomFollowTransform::Begin() {
    if (follower && !targets.empty()) Set(targets[std::size_t(engine::random.Range(0, int(targets.size())))]);
}
void RandomFollowTransform::SetTo(int index) { Set(targets.at(std::size_t(index))); }

void RandomFollowTransform::Set(Ref<Object> place) {
    if (!place || !follower) return;
    if (setPos) follower->SetPosition(place->Position());
    if (setRot) follower->SetRotation(place->Rotation());
    if (setLocalScale) follower->SetLocalScale(place->LocalScale());
}

Ref<Object> RandomFollowTransform::AddToArray() {
    if (!follower) return {};
    Object& place = engine::world.NewObject("target_" + std::to_string(targets.size()), &object());
    place.SetPosition(follower->Position());
    place.SetRotation(follower->Rotation());
    place.SetLocalScale(follower->LocalScale());
    targets.emplace_back(place);
    return place;
}

REGISTER(QvTool::QvFollowPos)
REGISTER(QvTool::RandomFollowTransform)

}  // namespace QvTool
