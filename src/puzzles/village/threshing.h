#pragma once
#include "fsm_actions/machine_arrays.h"
#include "presentation/arrangement.h"
#include "tool_core/pools/component_pool.h"

/// The rice harvest, in the fields of the village. A farmer goes from field to field and lays down bunches, the player
/// gathers them on a stack, and two threshers beat them out by turns, in two runs.
namespace Puzzle {

class ThreshingRiceCtrl;

/// A bunch that was cut. Its machine lets it lie there in "Bunch"; "TapCollect" takes it to the stack and calls
/// MoveDone.
class RiceOnGround : public Component {
public:
    Ref<ThreshingRiceCtrl> Ctrl;
    Ref<engine::Machine> fsm;

    void Init(ThreshingRiceCtrl&, engine::Vec3 place);
    bool CanBeTaken() const;
    void OnClick();
    void MoveDone();

    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }

private:
    bool isTaken = false;
    DESCRIBE(RiceOnGround, (Component), (Ctrl, fsm, CanBeTaken, OnClick, MoveDone))
};

/// The scene begins it with Init. It tells its machines what happens, and they say when they are done:
///     the farmer's              "Begin": goes to "place" at "speed", cuts the rice and calls MoveAndAnimDone
///     those of standing rice    "RiceHide"
///     the threshers'            "PlayAnim2": strikes, "PlayAnim1": lifts the flail while the other one strikes
///     the game's own            "BeginHit", "FinishHit": the first run is over, it calls EnableInput; "FinishHit2"
class ThreshingRiceCtrl : public Component {
public:
    /// The pattern stays where it is: copies of a gathered bunch would lie on the stack.
    struct RiceGroupPool : QvTool::MonoPool<RiceOnGround> {
        bool UseSource() const override { return false; }
    };

    Ref<engine::Machine> fsmCtrl, fsmMove, fsmAnim2, fsmAnim3;
    engine::Vec2 riceOffser{0.3f, 0.5f};          ///< Where the farmer stands, seen from his field.
    std::vector<std::string> riceFSM;             ///< The marks of the fields, in his order,
    std::vector<Ref<FSMArrayCtrl>> riceFSMCtrls;  ///< and the fields, each with the machines of its standing rice.
    RiceGroupPool riceGroupPool;                  ///< Of bunches.
    int indexLand = 0;                            ///< The field where he is.
    float minSpeed = 3, maxSpeed = 5;
    Ref<ArrangementCtrl> riceArrang;               ///< The stack.
    bool CanInput = false;                         ///< Bunches can be gathered.
    int firstStepCollectCount = 9;                 ///< So many bunches begin the first run,
    int secondStepCollectCount = 9;                ///< and so many in all the second. Without more there is none.
    std::vector<Ref<RiceOnGround>> listCollected;  ///< What lies on the stack.
    int currentCollectCount = 0;
    int hitCountToNextStep = 10, hitCountToFinish = 10;  ///< Beats of each run.
    int currentHitCount = 0;                             ///< Of both.
    std::vector<Ref<Object>> gosGrain;                   ///< Piles of grain. Every third beat shows one more.
    bool isBeginHit = false, preIsHit1 = false;  ///< Somebody has begun to beat; the first thresher was the last.
    int curRg = 0;                               ///< The next pile.

    void Init();
    void MoveAndAnimDone() { RiceShowBunch(3); }
    void OnClickHuman1Hit() { Hit(true); }
    void OnClickHuman2Hit() { Hit(false); }
    void EnableInput() { SetCanInput(true); }
    void SetCanInput(bool);
    void Collect(RiceOnGround&);

    Ref<FSMArrayCtrl> GetRiceLand(int index) const;  ///< None past the last one.
    Ref<FSMArrayCtrl> curLand() const { return GetRiceLand(indexLand); }
    FSMArrayCtrl::List curRiceList() const { return curLand()->CopyFsmList(); }
    static bool IsFinished();  ///< The story has marked it as done.
    bool HasRiceOnGround() const { return !listCollected.empty(); }
    bool CheckFinish() const { return IsFinished() && !HasRiceOnGround(); }

    void OnFirstFrame() override;

private:
    void HumanMove(engine::Vec3 field);
    void RiceShowBunch(int count);
    void BeginRunIfReady();
    void Hit(bool isFirst);
    void CountBeat();
    void ThreshLastBunch();
    int RunCount() const { return secondStepCollectCount > firstStepCollectCount ? 2 : 1; }
    /// What is left on the stack after the last run can still be threshed.
    bool CanThresh() const { return isThreshing || (runs == RunCount() && HasRiceOnGround()); }
    int runs = 0;              // begun so far
    bool isThreshing = false;  // in a run
    DESCRIBE(ThreshingRiceCtrl, (Component),
             (fsmCtrl, fsmMove, fsmAnim2, fsmAnim3, riceOffser, riceFSM, riceFSMCtrls, riceGroupPool, indexLand,
              minSpeed, maxSpeed, riceArrang, CanInput, firstStepCollectCount, secondStepCollectCount, listCollected,
              currentCollectCount, hitCountToNextStep, hitCountToFinish, currentHitCount, gosGrain, isBeginHit,
              preIsHit1, curRg, Init, MoveAndAnimDone, OnClickHuman1Hit, OnClickHuman2Hit, EnableInput, SetCanInput,
              HasRiceOnGround, CheckFinish))
};

}  // namespace Puzzle
