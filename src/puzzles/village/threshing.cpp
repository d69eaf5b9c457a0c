/*
 * Drives the threshing game by messages to state machines and their calls back. Init sends the
 * farmer to a field, his arrival lays bunches there, and a clicked bunch flies to the stack, where
 * MoveDone hands it to Collect. The number gathered so far decides when a run begins; from then on
 * Hit turns taps into beats, and CountBeat empties the stack, shows grain and reports the end of a
 * run.
 */
#include "puzzles/village/threshing.h"

#include "engine/names/register.h"
#include "engine/physics/collider.h"
#include "fsm_actions/state_machines.h"
#include "progress/collection_data.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

REGISTER(Puzzle::RiceOnGround)
REGISTER(Puzzle::ThreshingRiceCtrl)

// ---- a bunch --------------------------------------------------------------------------------------------------------

void RiceOnGround::Init(ThreshingRiceCtrl& ctrl, Vec3 place) {
    Ctrl = ctrl;
    isTaken = false;
    object().SetPosition(place);
    PM_Extensions::SetState(fsm, "Bunch");
}

bool RiceOnGround::CanBeTaken() const { return Ctrl->CanInput && !isTaken; }

void RiceOnGround::OnClick() {
    if (!CanBeTaken()) return;
    isTaken = true;
    if (auto touched = object().Get<engine::Collider>()) touched->SetEnabled(false);  // it flies over the others
    PM_Extensions::SetState(fsm, "TapCollect");
}

void RiceOnGround::MoveDone() { Ctrl->Collect(*this); }

// ---- the farmer -----------------------------------------------------------------------------------------------------

void ThreshingRiceCtrl::OnFirstFrame() {
    if (IsFinished())
        for (auto& pile : gosGrain) SetActive(pile, true);
}

bool ThreshingRiceCtrl::IsFinished() { return CollectionData::instance().IsMarkedItem("6_2HitRiceDone"); }

Ref<FSMArrayCtrl> ThreshingRiceCtrl::GetRiceLand(int index) const {
    return index < int(riceFSMCtrls.size()) ? riceFSMCtrls[std::size_t(index)] : nullptr;
}

void ThreshingRiceCtrl::Init() {
    riceFSMCtrls.clear();
    for (auto& mark : riceFSM) riceFSMCtrls.push_back(FSMArrayCtrl::Find(mark));
    HumanMove(curLand()->object().Position());
    EnableInput();
}

void ThreshingRiceCtrl::HumanMove(Vec3 field) {
    if (!fsmMove) return;
    auto& goal = fsmMove->object();
    // The goal is placed in scene coordinates and read back as a local position for "place"; its
    // depth stays. Both values are set before "Begin", so that the state finds them.
    goal.SetPosition({field.x + riceOffser.x, field.y + riceOffser.y, goal.Position().z});
    PM_Extensions::SetFloat(fsmMove, "speed", engine::random.Range(minSpeed, maxSpeed));
    PM_Extensions::SetVector3(fsmMove, "place", goal.LocalPosition());
    PM_Extensions::SetState(fsmMove, "Begin");
}

void ThreshingRiceCtrl::RiceShowBunch(int count) {
    // Needs a field at indexLand, and reads it before the index moves on. Bunches are drawn from
    // the copy, so no plant gives two, but all plants are hidden: of five, three become bunches
    // and five vanish.
    auto standing = curRiceList(), left = standing;
    for (int i = 0; i < count && !left.empty(); i++)
        riceGroupPool.GetNextItem()->Init(*this, PopRandom(left)->object().Position());
    for (auto& rice : standing) PM_Extensions::SetState(rice, "RiceHide");
    indexLand++;
    if (auto next = curLand())
        HumanMove(next->object().Position());
    else
        engine::LogInfo("完成了第1大块地的稻苗");
}

// ---- the stack ------------------------------------------------------------------------------------------------------

void ThreshingRiceCtrl::Collect(RiceOnGround& bunch) {
    bunch.object().SetParent(&riceArrang->object());
    riceArrang->RefreshCount();
    listCollected.emplace_back(bunch);
    currentCollectCount++;
    BeginRunIfReady();
}

void ThreshingRiceCtrl::SetCanInput(bool can) {
    CanInput = can;
    BeginRunIfReady();  // bunches may have landed meanwhile
}

void ThreshingRiceCtrl::BeginRunIfReady() {
    // With counts of 9 and 18, the ninth bunch begins the first run and the eighteenth the second.
    // The first run shuts the input, yet bunches already in flight still count.
    bool isFirst = runs == 0;
    if (!CanInput || runs == RunCount()) return;
    if (currentCollectCount < (isFirst ? firstStepCollectCount : secondStepCollectCount)) return;
    // For the second run hitCountToFinish changes from a length to a total, because
    // currentHitCount goes on: 10 more after 10 beats end at 20.
    runs++;
    isThreshing = true;
    if (isFirst)
        CanInput = false;
    else
        hitCountToFinish += currentHitCount;
    PM_Extensions::SetState(fsmCtrl, "BeginHit");
}

void ThreshingRiceCtrl::ThreshLastBunch() {
    if (listCollected.empty()) return;
    riceGroupPool.DestroyItem(listCollected.back());
    listCollected.pop_back();
    riceArrang->RefreshCount();
}

// ---- the threshers --------------------------------------------------------------------------------------------------

/// The first tap of a run only sets the time. After that they take turns.
void ThreshingRiceCtrl::Hit(bool isFirst) {
    // Taps of first, first, second, first give: time set, ignored, beat 1, beat 2.
    if (!CanThresh() || (isBeginHit && preIsHit1 == isFirst)) return;
    preIsHit1 = isFirst;
    PM_Extensions::SetState(isFirst ? fsmAnim2 : fsmAnim3, "PlayAnim2");
    if (!std::exchange(isBeginHit, true)) return;
    PM_Extensions::SetState(isFirst ? fsmAnim3 : fsmAnim2, "PlayAnim1");
    CountBeat();
}

void ThreshingRiceCtrl::CountBeat() {
    currentHitCount++;
    // Ten beats take 5 bunches off the stack and show piles at beats 3, 6 and 9.
    if (currentHitCount % 2 == 0) ThreshLastBunch();
    if (currentHitCount % 3 == 0 && curRg < int(gosGrain.size())) SetActive(gosGrain[std::size_t(curRg++)], true);
    if (runs == 2 && currentHitCount >= hitCountToFinish) isThreshing = false;
    if (IsFinished()) return;

    engine::LogInfo("正确打击");
    // Tested for equality, so that beats after the end don't report it again. With isBeginHit
    // cleared, the next tap sets the time anew.
    if (currentHitCount == hitCountToNextStep) {
        isBeginHit = isThreshing = false;
        PM_Extensions::SetState(fsmCtrl, "FinishHit");
    } else if (runs == 2 && currentHitCount == hitCountToFinish) {
        PM_Extensions::SetState(fsmCtrl, "FinishHit2");
    }
}

}  // namespace Puzzle
