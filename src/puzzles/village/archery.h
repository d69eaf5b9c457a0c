#pragma once
#include "engine/machine/machine.h"
#include "engine/physics/collider.h"
#include "presentation/figure_facing.h"
#include "tool_core/scene/singleton.h"

/// Archery in a scene. Before each target that is left a sight swings to and fro; one press sends an arrow along each
/// of them. Those that miss cost nothing but another volley. The game's machine leads through it:
///     "WaitToPlay"   the archer makes ready
///     "WaitInput"    calls UpdateCrossHair in every frame until IsPressed, and Shoot
///     "ReStart"      waits until the press is over, and calls ReStart
namespace Puzzle {

class ArcheryArrow;
class ArcheryCtrl;

/// Its machine has "OnBegin" and "OnHit".
class ArcheryTarget : public Component {
public:
    Ref<Object> transTarget;                             ///< Where one aims; none: at its own place.
    float anticlockwiseAngle = 30, clockwiseAngle = 30;  ///< How far the sight swings.
    float angleSpeed = 1;                                ///< Degrees a second.
    bool clockwise = true;                               ///< The angle grows.
    Ref<engine::Machine> fsm;
    Ref<engine::Collider> col;  ///< On as long as it can be hit.
    float curAngle = 0;
    Ref<Object> crossHair;  ///< Its sight.

    Object& targetPos() const { return transTarget ? *transTarget : object(); }
    Ref<Object> CrossHair() const { return crossHair; }
    static Ref<Object> CtrlCrossHair();
    float UpdateAngle();
    engine::Vec2 GetCurVector() const;
    engine::Vec2 UpdateVector();
    void UpdateCrossHair();
    void SetCrossHairPos(engine::Vec3 position);  ///< A game begins.
    void SetSpeed(float speed) { angleSpeed = speed; }
    void TakeHit(ArcheryArrow&);
    DESCRIBE(ArcheryTarget, (Component),
             (transTarget, anticlockwiseAngle, clockwiseAngle, angleSpeed, clockwise, fsm, col, curAngle, crossHair,
              SetSpeed))
};

/// Its machine flies it to "toPos", a place in the scene: hang it on an object at the origin.
///     "ShootTarget"   calls ReachTarget and ShootDone where it hits
///     "ShootEmpty"    calls Stop where it falls
class ArcheryArrow : public Component {
public:
    Ref<engine::Machine> fsm;
    Ref<Object> point;          ///< Its tip.
    Ref<ArcheryTarget> target;  ///< What this shot hits.
    std::function<void()> onShootDone;
    Ref<Object> shootTarget;  ///< What it sticks to,
    Ref<Object> preParent;    ///< and where it hung before.

    void Begin(Object& origin, std::function<void()> done);
    void BeginWithDisplay(Object& origin, Ref<Object> goal, std::function<void()> done);
    void ReachTarget();
    void Stop();
    void ShootDone();
    void FadeDone();  ///< It lets go.

private:
    void Fly(Ref<Object> goal);
    DESCRIBE(ArcheryArrow, (Component), (fsm, point, target, ReachTarget, Stop, ShootDone, FadeDone))
};

class ArcheryCtrl : public Singleton<ArcheryCtrl> {
public:
    Ref<Sprite2dTransF> role;   ///< The archer. He turns to the first target.
    Ref<Object> crossHair;      ///< Where his arrows begin.
    Ref<ArcheryArrow> arrow01;  ///< The others are copies of it.
    Ref<engine::Machine> fsm;
    std::vector<Ref<ArcheryArrow>> listArrow;    ///< Each belongs to the target of its number.
    std::vector<Ref<ArcheryTarget>> listTarget;  ///< Those that are left.
    int checkCount = 0, checkParm = 0;           ///< Arrows of this volley; those that have come down.
    static inline engine::StaticEvent<> delOnFinish;

    void Begin(const std::vector<Ref<ArcheryTarget>>& targets);
    void UpdateCrossHair();
    void Shoot();
    bool IsPressed() const;  ///< In the scene, whatever is in the player's hand.
    void OnArrowTrigger(ArcheryTarget&);
    void OnArrowLose(ArcheryArrow&);
    void ReStart();
    Ref<ArcheryArrow> GetArrow(int index);
    void OnReady() {}
    void OnFirstFrame() override;

private:
    void CountArrow();
    void Check();
    void Finish();
    DESCRIBE(ArcheryCtrl, (Singleton<ArcheryCtrl>),
             (role, crossHair, arrow01, fsm, UpdateCrossHair, Shoot, IsPressed, ReStart, OnReady))
};

/// Begins a game with these targets.
class ArcheryStart : public Component {
public:
    std::vector<Ref<ArcheryTarget>> targets;
    Event<> eventOnFinish;
    void Begin();
    void OnFinished();

private:
    int listening = 0;
    DESCRIBE(ArcheryStart, (Component), (targets, eventOnFinish, Begin))
};

/// Arrows that only show how it is done. At the end of a volley its machine enters "Begin".
class ArcheryArrowShooter : public Component {
public:
    struct ShooterInfo {
        Ref<ArcheryArrow> arrow;
        Ref<Object> target;
        Event<> onDone;
        DESCRIBE(ShooterInfo, (), (arrow, target, onDone))
    };
    Ref<Object> source;  ///< Where they begin.
    int count = 0;       ///< Those that still fly.
    Ref<engine::Machine> fsm;
    std::vector<ShooterInfo> infos;

    void Shoot();
    void Done();
    DESCRIBE(ArcheryArrowShooter, (Component), (source, fsm, infos, Shoot))
};

/// Marks an arrow's own collider.
class ArcheryArrowCollider : public Component {
public:
    Ref<ArcheryArrow> arrow;
    void Init(Ref<ArcheryArrow> its) { arrow = its; }
    void Begin() { SetEnabled(true); }
    DESCRIBE(ArcheryArrowCollider, (Component), (arrow, Begin))
};

}  // namespace Puzzle
