#pragma once
#include "audio/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/machine/machine.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/mode_listeners.h"
#include "scene_play/pointer_objects.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/range_float.h"

/// Marmots look out of their burrows, and the player is quicker than they are: taps them, or presses the button that a
/// gamepad's player sees above them. They come ever faster. The game is won by the first hit after its time, if there
/// were enough of them; it can't be lost.
namespace Puzzle {

class WhacAMoleCtrl;

/// A marmot. Its machine has three states:
///     "Out"      comes out, stays for "showTime" seconds, goes in again, and then calls back (PM_DynamicCallback)
///     "GoodIn"   goes in at once, and calls back as well
///     "Hit"      was hit; this one never calls back
class WhacAMoleTarget : public Component {
public:
    Ref<engine::Machine> fsm;
    Ref<WhacAMoleCtrl> ctrl;  ///< Since its first game.
    Event<> onShow, onHit, onHide;

    bool IsOut() const { return isOut; }
    void Join(Ref<WhacAMoleCtrl>);  ///< A game begins.
    void Show(float showTime);
    void OnHit();  ///< A tap, or the right button.
    void Hide();   ///< Sends it home.
    void GoodInDone();

    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }

private:
    bool isOut = false;  // and can be hit
    DESCRIBE(WhacAMoleTarget, (Component), (fsm, onShow, onHit, onHide, OnHit, Hide, GoodInDone))
};

/// The game.
class WhacAMoleCtrl : public Singleton<WhacAMoleCtrl> {
public:
    enum class BtnType { South, North, West, East };
    BOOST_DESCRIBE_NESTED_ENUM(BtnType, South, North, West, East)

    /// With that hit, so many more come out at once.
    struct DiffInfo {
        int hitCount = 0, addCount = 0;
        DESCRIBE(DiffInfo, (), (hitCount, addCount))
    };
    using TableDiff = QvTool::DataTable<DiffInfo>;
    using PoolHint = QvTool::ComponentPool<GameInput::GameInputActive>;
    using Targets = std::vector<Ref<WhacAMoleTarget>>;

    Targets targets;                   ///< By default all below the topmost object that it stands in.
    int winConditionCount = 5;         ///< Hits,
    float timeConditionCount = 48;     ///< and seconds. By then the game is at its fastest.
    QvTool::RangeFloat showTimeRange;  ///< How long one stays out: at first the longest time, in the end the shortest.
    QvTool::RangeFloat showHideDelay{1, 2}, showHitDelay{1, 2};  ///< Likewise until the next one comes.
    int maxShowCount = 7;                                        ///< So many at a time.
    TableDiff tableDiff;
    Event<> eventOnBegin, eventOnFinish;
    bool callCheckStep = false;  ///< At the end onCheckStep tells how many went home unhurt.
    Event<int> onCheckStep;
    Ref<QvTool::CursorGroup_Dynamic> cursorGroup;               ///< For those who point.
    PoolHint poolSouth_0, poolNorth_1, poolWest_2, poolEast_3;  ///< What shows a button above a marmot.
    bool oneByOneWithPad = true;                                ///< Only the one that came first shows its button.

    int curHitCount = 0;
    double curStartTime = 0;
    Targets curList;        ///< Those at home.
    Targets curRepeatList;  ///< The last ones that came, who rest now.
    bool IsGameing = false;
    int hideCount = 0;
    bool isLoginGamePadEvent = false;
    bool hasCorrect = false;  ///< The last button was somebody's.

    bool IsFinished() const { return !IsGameing; }
    bool IsLastHit() const;  ///< The next one wins.
    int CurShowCount() const { return int(targets.size() - curList.size()); }
    float CurTimePercent() const { return float((engine::now.scaled - curStartTime) / timeConditionCount); }

    void Begin(std::function<void()> onFinished);
    void ShowOne();
    void Hide(Ref<WhacAMoleTarget>);   ///< That one is back, and nobody has hit it.
    void OnHit(Ref<WhacAMoleTarget>);  ///< That one was hit.
    void DoFinished();
    void AddAchievementStep() { hideCount++; }
    void CallAchStepEvent();

    // Gamepads. The scene tells when the player changes the device.
    void OnGamePad();
    void OnKeyMouseOrTouch();
    void LoginGamePadInput();
    void LogoutGamePadInput();
    void OnPressBtn(BtnType);
    void OnPressButtonCorrectCallBack() { hasCorrect = true; }
    static BtnType GetRandomType();
    PoolHint& GetPool(BtnType);
    Ref<GameInput::GameInputActive> GetBtnHint(BtnType type) { return GetPool(type).GetNextItem(); }
    void HideBtnHint(BtnType type, Ref<GameInput::GameInputActive> hint) { GetPool(type).HideItem(hint); }

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnDestroy() override { LogoutGamePadInput(); }

private:
    static constexpr int allowMaxRepeatCount = 2;
    float Ramped(const QvTool::RangeFloat&) const;
    void ShowOneAfter(const QvTool::RangeFloat& pause);

    std::function<void()> onFinished;
    int games = 0;                                       // begun so far: a pause belongs to one of them
    std::vector<std::pair<std::string, int>> listening;  // by button
    DESCRIBE(WhacAMoleCtrl, (Singleton<WhacAMoleCtrl>),
             (targets, winConditionCount, timeConditionCount, showTimeRange, showHideDelay, showHitDelay, maxShowCount,
              tableDiff, eventOnBegin, eventOnFinish, callCheckStep, onCheckStep, cursorGroup, poolSouth_0, poolNorth_1,
              poolWest_2, poolEast_3, oneByOneWithPad, curHitCount, IsGameing, OnGamePad, OnKeyMouseOrTouch,
              AddAchievementStep))
};

/// Shows in the scene how far the game is.
class WhacAMoleProgress : public Component {
public:
    std::vector<Ref<Object>> hits;  ///< One more with each hit: as many as are wanted.
    Ref<engine::Animator> clock;    ///< Its state "Passes" is played once while the time passes.
    Ref<Object> lastHit;            ///< Shows as soon as the next hit wins.

    void OnUpdate() override;
    DESCRIBE(WhacAMoleProgress, (Component), (hits, clock, lastHit))
};

/// Lets a gamepad hit a marmot: while that one is out, a button is asked for.
class WhacAMoleGamepadTrigger : public Component {
public:
    using BtnType = WhacAMoleCtrl::BtnType;
    Ref<WhacAMoleTarget> target;
    Ref<Object> goTipParent;           ///< Where its button shows.
    Ref<engine::Collider> collider2d;  ///< Off: it can't be hit.
    Event<> onWrong;                   ///< Another button was pressed, and the marmot goes home.
    BtnType curType{};                 ///< What it asks for.
    Ref<GameInput::GameInputActive> hint;
    bool isLogin = false;

    static inline std::vector<Ref<WhacAMoleGamepadTrigger>> CurList;  ///< Those that are out, the first one first.
    static Ref<WhacAMoleGamepadTrigger> First() { return CurList.empty() ? nullptr : CurList.front(); }
    static void RefreshOneByOne();

    void OnShow();
    void LoginEvent();
    void LogoutEvent();
    void ShowHint();
    bool OnPressAll(BtnType);       ///< Whether it was meant, when all can be hit.
    void OnPressOneByOne(BtnType);  ///< It alone was meant.
    void OnWrong();
    void OnGameFinished() { LogoutEvent(); }

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnDestroy() override { LogoutEvent(); }
    DESCRIBE(WhacAMoleGamepadTrigger, (Component), (target, goTipParent, collider2d, onWrong))
};

/// A tap on it begins a game; only one, until it is switched on again.
class TapBeginWhacAMole : public InputBase {
public:
    Event<> onBegin, onComplete;
    QvTool::NavigateFadeMusicAction navigateFadeMusic;

    void BeginGame();
    void OnComplete();
    void OnPointerClick() override;
    DESCRIBE(TapBeginWhacAMole, (InputBase), (onBegin, onComplete, navigateFadeMusic, BeginGame))
};

}  // namespace Puzzle
