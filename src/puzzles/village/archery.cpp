/*
 * Plays archery rounds in which a controller, swinging sights and arrows pass control to one
 * another through their machines. ArcheryCtrl::Begin takes the targets, and Shoot sends one arrow
 * along each sight that is left. Whether an arrow hits is settled by a ray at the start of its
 * flight; its machine later reports the end through ReachTarget or Stop. Both reports lead to
 * CountArrow, and the last one of a volley either finishes the game or asks for another volley.
 * ArcheryArrowShooter uses the same arrows for show, with given goals and a callback in place of
 * the count.
 */
#include "puzzles/village/archery.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/physics/layers.h"
#include "engine/physics/ray.h"
#include "engine/ui/hit_test.h"
#include "fsm_actions/state_machines.h"
#include "input/press.h"
#include "tool_core/tools.h"

namespace Puzzle {

using engine::Vec2, engine::Vec3;

// Turns the object's x axis along the vector: (0, 2) gives 90 degrees. A vector of almost no
// length has no direction and gives 0.
static void PointAlong(Object& object, Vec2 way) {
    object.SetLocalAngle(Length(way) < 1e-15f ? 0 : engine::Degrees(std::atan2(way.y, way.x)));
}

// ---- targets and their sights ---------------------------------------------------------------------------------------

Ref<Object> ArcheryTarget::CtrlCrossHair() {
    return ArcheryCtrl::HasInstance() ? ArcheryCtrl::instance()->crossHair : nullptr;
}

float ArcheryTarget::UpdateAngle() {
    curAngle += (clockwise ? angleSpeed : -angleSpeed) * engine::now.delta;
    // Only the limit ahead is tested, so an overshoot cannot turn the swing round twice. With a
    // limit of 30, a step from 29 to 31 flips the direction, and the next frame counts down from
    // 31; the angle itself is not clamped.
    if (clockwise ? curAngle > clockwiseAngle : curAngle < -anticlockwiseAngle) clockwise = !clockwise;
    return curAngle;
}

// The line from the sight to the target, turned about z by curAngle. At angle 0 the sight points
// straight at the target. Needs a crossHair; UpdateCrossHair checks for it beforehand.
Vec2 ArcheryTarget::GetCurVector() const {
    auto way = targetPos().Position() - crossHair->Position();
    return (engine::Quaternion::FromAngles({0, 0, curAngle}) * way).xy();
}

Vec2 ArcheryTarget::UpdateVector() {
    UpdateAngle();
    return GetCurVector();
}

void ArcheryTarget::UpdateCrossHair() {
    if (!crossHair) return;
    PointAlong(*crossHair, UpdateVector());
    // Shoot hides the sight, so it has to be shown again for the next volley.
    crossHair->SetActive(true);
}

void ArcheryTarget::SetCrossHairPos(Vec3 position) {
    if (crossHair) crossHair->SetPosition(position);
    // TakeHit switched it off in an earlier game.
    if (col) col->SetEnabled(true);
    PM_Extensions::SetState(fsm, "OnBegin");
}

void ArcheryTarget::TakeHit(ArcheryArrow&) {
    // Off at once, so that the rays of later volleys pass a target that is already down.
    if (col) col->SetEnabled(false);
    PM_Extensions::SetState(fsm, "OnHit");
    ArcheryCtrl::instance()->OnArrowTrigger(*this);
}

// ---- arrows ---------------------------------------------------------------------------------------------------------

/// So that its tip comes to the goal.
void ArcheryArrow::Fly(Ref<Object> goal) {
    // The object is moved, not the tip, so their distance is added. Goal at x 10, object at 2, tip
    // at 3: the object goes to 9 and the tip ends at 10. The machine needs toPos before it enters
    // its state.
    auto to = goal->Position() + object().Position() - point->Position();
    PM_Extensions::SetVector3(fsm, "toPos", to);
    engine::LogInfo(fmt::format("ToPos:({:.2f}, {:.2f}, {:.2f})", to.x, to.y, to.z));
    PM_Extensions::SetState(fsm, "ShootTarget");
}

void ArcheryArrow::Begin(Object& origin, std::function<void()> done) {
    constexpr float reach = 10;
    // A reused arrow may still hang on what it struck last; it goes back to its old parent before
    // it is placed.
    FadeDone();
    object().SetPosition(origin.Position());
    object().SetRotation(origin.Rotation());
    object().SetActive(true);
    onShootDone = std::move(done);

    // Starts at the sight and follows the arrow's own x axis, which has just been copied from it.
    // Only colliders on this layer within reach count.
    auto hit = engine::CastRay(object().Position().xy(), object().DirectionToScene({1, 0}).xy(), reach,
                               engine::LayerMask::Of({engine::LayerNumber("Group2")}));
    // The collider may sit below the target's object. A hit on something that has no ArcheryTarget
    // above it is a miss.
    target = hit ? hit->collider->object().GetAbove<ArcheryTarget>() : nullptr;
    shootTarget = target ? Ref<Object>(target->object()) : nullptr;
    if (target) return Fly(shootTarget);
    engine::LogInfo("没射到");
    PM_Extensions::SetState(fsm, "ShootEmpty");
}

void ArcheryArrow::BeginWithDisplay(Object& origin, Ref<Object> goal, std::function<void()> done) {
    FadeDone();
    shootTarget = goal;
    object().SetPosition(origin.Position());
    PointAlong(object(), (goal->Position() - origin.Position()).xy());
    object().SetActive(true);
    onShootDone = std::move(done);
    Fly(goal);
}

void ArcheryArrow::ReachTarget() {
    if (target) target->TakeHit(*this);
    object().SetActive(false);
}

void ArcheryArrow::Stop() {
    ArcheryCtrl::instance()->OnArrowLose(*this);
    object().SetActive(false);
}

void ArcheryArrow::ShootDone() {
    // Called through a copy, since the callback may start a new shot and thereby replace
    // onShootDone.
    if (auto tell = onShootDone) tell();
    if (!shootTarget) return;
    preParent = object().Parent();
    object().SetParent(shootTarget.Get());
}

void ArcheryArrow::FadeDone() {
    if (preParent) object().SetParent(preParent.Get());
    preParent = nullptr;
}

// ---- the game -------------------------------------------------------------------------------------------------------

void ArcheryCtrl::OnFirstFrame() {
    if (listArrow.empty()) listArrow.push_back(arrow01);
}

Ref<ArcheryArrow> ArcheryCtrl::GetArrow(int index) {
    // Makes sure that arrow01 is number 0, even if a shot comes before the first frame. Copies are
    // added only up to the index asked for and are kept for later volleys.
    OnFirstFrame();
    while (int(listArrow.size()) <= index) listArrow.push_back(QvTool::QvExtension::Clone(arrow01));
    return listArrow[std::size_t(index)];
}

void ArcheryCtrl::Begin(const std::vector<Ref<ArcheryTarget>>& targets) {
    if (role && !targets.empty())
        role->SetTrans(role->object().Position().x > targets[0]->object().Position().x);  // his bow turns with him
    for (auto& target : targets) {
        // Targets left from an unfinished game stay in the list, so the count below is taken from
        // the list and not from the argument.
        if (!std::ranges::count(listTarget, target)) listTarget.push_back(target);
        target->SetCrossHairPos(crossHair->Position());
    }
    checkCount = int(listTarget.size());
    checkParm = 0;
    PM_Extensions::SetState(fsm, "WaitToPlay");
}

void ArcheryCtrl::UpdateCrossHair() {
    for (auto& target : listTarget) target->UpdateCrossHair();
}

bool ArcheryCtrl::IsPressed() const {
    auto place = GameInput::PressedAt();
    // A press that lies on a canvas belongs to the interface and looses no arrow.
    return place && engine::HitTestCanvases(*place).empty();
}

void ArcheryCtrl::Shoot() {
    // A copy, because a hit removes its target from listTarget and would shift the numbers during
    // the loop.
    auto volley = listTarget;
    for (int i = 0; i < int(volley.size()); i++) {
        auto sight = volley[std::size_t(i)]->crossHair;
        GetArrow(i)->Begin(*sight, nullptr);
        sight->SetActive(false);
    }
}

void ArcheryCtrl::OnArrowTrigger(ArcheryTarget& target) {
    // Must leave the list before the count, since Check looks at whether the list is empty.
    std::erase(listTarget, Ref(target));
    engine::LogInfo("碰到了");
    CountArrow();
}

void ArcheryCtrl::OnArrowLose(ArcheryArrow&) {
    engine::LogInfo("射偏了");
    CountArrow();
}

// Counts arrows, not targets. With three sights, two hits and one miss bring checkParm to 3; Check
// finds one target left, and ReStart sets checkCount to 1.
void ArcheryCtrl::CountArrow() {
    if (++checkParm >= checkCount) Check();
}

void ArcheryCtrl::Check() {
    if (listTarget.empty()) return Finish();
    PM_Extensions::SetState(fsm, "ReStart");
}

void ArcheryCtrl::ReStart() {
    checkCount = int(listTarget.size());
    checkParm = 0;
    PM_Extensions::SetState(fsm, "WaitInput");
}

void ArcheryCtrl::Finish() {
    engine::LogInfo("完成了");
    delOnFinish.Raise();
}

void ArcheryStart::Begin() {
    // The event is static and outlives a game, so an earlier registration is dropped first;
    // otherwise a second Begin would report the end twice.
    ArcheryCtrl::delOnFinish.Remove(listening);
    listening = ArcheryCtrl::delOnFinish.Add(*this, [this] { OnFinished(); });
    ArcheryCtrl::instance()->Begin(targets);
}

void ArcheryStart::OnFinished() {
    // Removed before the event is raised, so that a listener may call Begin again without losing
    // its new registration.
    ArcheryCtrl::delOnFinish.Remove(std::exchange(listening, 0));
    eventOnFinish.Raise();
}

void ArcheryArrowShooter::Shoot() {
    // Set before the first arrow leaves, as each landing counts it down. The callbacks find their
    // entry by index, so infos must keep its order while arrows fly. With no entries nothing is
    // counted and the machine is not moved.
    count = int(infos.size());
    for (std::size_t i = 0; i < infos.size(); i++)
        infos[i].arrow->BeginWithDisplay(*source, infos[i].target, [self = Ref(*this), i] {
            if (!self) return;
            self->infos[i].onDone.Raise();
            self->Done();
        });
}

void ArcheryArrowShooter::Done() {
    if (--count == 0) PM_Extensions::SetState(fsm, "Begin");
}

REGISTER(Puzzle::ArcheryCtrl)
REGISTER(Puzzle::ArcheryTarget)
REGISTER(Puzzle::ArcheryArrow)
REGISTER(Puzzle::ArcheryStart)
REGISTER(Puzzle::ArcheryArrowShooter)
REGISTER(Puzzle::ArcheryArrowCollider)

}  // namespace Puzzle
