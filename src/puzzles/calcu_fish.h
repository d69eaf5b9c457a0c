#pragma once
#include "animation/image_frame_players.h"
#include "animation/tween_starters.h"
#include "engine/animation/animator.h"
#include "puzzles/framework/drawing_hand.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"

/// Fish with numbers swim into the lanes of a stream, one after the other, and the player chooses the lane. Neighbours
/// that add up to the number on the basket jump into it. The game is lost when a lane is full.
namespace Puzzle {

/// Rows of the board are lanes. The fish lie at the right end of a lane, side by side.
///     {"Puzzle.SObj_CalcuFish": {"row": 3, "colume": 5, "goalParm": 10, "startSpeed": 60, "stepAddSpeed": [0, 4],
///                                "stepTarget": [[1, 1, 4, 4, 5], [1, 1, 6, 6, 7]]}}
class SObj_CalcuFish : public SObj_BaseGridOf<BaseElement> {
public:
    using Element = BaseElement;
    enum GoalType { CorrectCount, Score, ScoreEndless };  ///< So many groups, a score, or as many as one can.
    BOOST_DESCRIBE_NESTED_ENUM(GoalType, CorrectCount, Score, ScoreEndless)

    /// A number for the basket, and the numbers of the fish that come meanwhile: from the lower bound to the upper one,
    /// each drawn anew for every fish.
    struct StepTarget {
        int rangeMinNumMin = 0, rangeMinNumMax = 0, rangeMaxNumMin = 0, rangeMaxNumMax = 0, target = 0;

        int GetRangeNum(int& repeat) const;  ///< Never the one before, as long as there are three.
        static int GetRangeNum2(int min, int max, int& repeat);
        DESCRIBE(StepTarget, (), (rangeMinNumMin, rangeMinNumMax, rangeMaxNumMin, rangeMaxNumMax, target))
    };
    class TableStepTarget : public QvTool::DataTable<StepTarget> {
    public:
        int preIndex = 0;        ///< The row that was drawn last.
        StepTarget GetRandom();  ///< Another one, as long as there is one.
    };

    bool allowIndependentCalc_Left = true, allowIndependentCalc_Right = true;  ///< Where a group may begin.
    bool checkWithRefreshStep = true;  ///< A new number on the basket may call fish that lie there already.
    GoalType goalType = CorrectCount;
    int goalParm = 10;  ///< Groups or score.
    int stepCount = 2;  ///< Marks that light up on the way.
    TableStepTarget stepTarget;
    float startSpeed = 1;             ///< Units a second.
    std::vector<float> stepAddSpeed;  ///< For each group; the last one counts on and on.
    int defaultScore = 10, maxScoreByOnce = 50;
    std::vector<int> comboAddScore;  ///< More for the second, third... group in a row; the first entry isn't used.

    StepTarget curRandomStep;  ///< What holds now,
    int repeatStepNum = 0;     ///< and the fish drawn last.

    bool IsStep() const { return goalType == CorrectCount; }
    bool IsScoreEndless() const { return goalType == ScoreEndless; }
    bool IsScore() const { return goalType == Score || IsScoreEndless(); }
    int CountPerStep() const { return stepCount ? goalParm / stepCount : 0; }

    float GetSpeed(int step) const;
    int GetNextStepTarget();
    int GetRandomSingleNum() { return curRandomStep.GetRangeNum(repeatStepNum); }
    int CalcScore(int comboCount) const;
    bool CheckFinish(int score, int step) const;

    /// The numbers in a lane, from left to right; none where no fish lies.
    using Lane = std::vector<std::optional<int>>;
    struct Group {
        std::vector<int> columes;  ///< Empty: nothing adds up.
        bool isFromEnd = false;    ///< Those to their left close up.
    };
    Group FindGroup(const Lane&, int target) const;

    void OnLoad() override;

private:
    DESCRIBE(SObj_CalcuFish, (SObj_BaseGridOf<BaseElement>),
             (allowIndependentCalc_Left, allowIndependentCalc_Right, checkWithRefreshStep, goalType, goalParm,
              stepCount, stepTarget, startSpeed, stepAddSpeed, defaultScore, maxScoreByOnce, comboAddScore))
};

// ---- what is seen ---------------------------------------------------------------------------------------------------

/// Its clip "Jump" has to call ResetSpeed once the fish is in the water: before, it neither swims nor can be steered.
class CalcuFishItem : public Component {
public:
    Ref<engine::CanvasGroup> fadeGroup;
    Ref<GameFlow::ImgFramePlayer> imgIcon;
    Ref<engine::Text> txtNum;
    Ref<engine::Animator> animator;  ///< Plays "Jump" and "JumpToBasket".
    QvTool::QvTweenParams displayParam, jumpParam;
    Ref<Object> transEff;  ///< Where it splashes.
    float speedMul = 2;    ///< Of a burst.

    int CurNum = 0;
    bool IsMoving = false;  ///< It appears or changes lanes, and can't be steered.
    Ref<QvTool::TweenSlerpPosition> tweenJumpToBasket;

    using Done = std::function<void()>;
    void Refresh(int num, const std::vector<std::shared_ptr<engine::Sprite>>& sprs);
    void SetStartPos(const Object& start, engine::Vec3 jumpTo, Done displayDone);
    void Display(engine::Vec3 toPos, engine::Vec3 jumpPos, Done displayDone);
    void JumpToWater(engine::Vec3 to, Done jumpDone);
    void JumpToBasket(engine::Vec3 to, Done action);
    void MoveUpDown(const Object& cell);
    bool MoveTo(float speed, const Object& target);  ///< Swims on to the right. True: it is there.
    int GetNextCol() const;                          ///< The first colume ahead of it.
    void AddSpeed();                                 ///< A burst.
    void ResetSpeed();
    void FailDisplay();  ///< Swims off, out of the window.
    void RandomFrameTimeTail();
    void ShowEnterWaterEffect();
    void SetUpDefaults() override;

private:
    Ref<QvTool::TweenSlerpPosition> Jump(const char* state, engine::Vec3 to, Done landed);
    float mSpeedMul = 0;
    DESCRIBE(CalcuFishItem, (Component),
             (fadeGroup, imgIcon, txtNum, animator, displayParam, jumpParam, transEff, speedMul, AddSpeed, ResetSpeed,
              FailDisplay, RandomFrameTimeTail, ShowEnterWaterEffect))
};

/// A place in a lane. Pressed, it calls the fish one lane nearer, or makes it hurry in its own one. From there the fish
/// can be drawn to any lane.
class CalcuFishGrid : public PuzzleItemBase<BaseElement>,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::PointerEnterHandler {
public:
    Ref<CalcuFishItem> CurFish;  ///< That rests here, or is about to.
    void OnRefresh() override { CurFish = nullptr; }
    void HandlePointerDown(engine::PointerEvent&) override;
    void HandlePointerUp(engine::PointerEvent&) override;
    void HandlePointerEnter(engine::PointerEvent&) override;
    DESCRIBE(CalcuFishGrid, (PuzzleItemBase<BaseElement>), ())
};

/// Marks where a lane begins or ends.
class CalcuFishGridRow : public Component {
public:
    int row = 0;
    void Refresh(int to) { row = to; }
    DESCRIBE(CalcuFishGridRow, (Component), ())
};
class CalcuFishGridStart : public CalcuFishGridRow {
public:
    Ref<Object> goLastPlace;  ///< Warns while the lane has room for a single fish.
    DESCRIBE(CalcuFishGridStart, (CalcuFishGridRow), (goLastPlace))
};
class CalcuFishGridEnd : public CalcuFishGridRow, public engine::PointerDownHandler, public engine::PointerUpHandler {
public:
    Ref<engine::Text> txtNum;
    int targetNum() const;  ///< Its own, or else the panel's.
    void RefreshNum(int num);
    void HandlePointerDown(engine::PointerEvent&) override;  ///< The fish hurries.
    void HandlePointerUp(engine::PointerEvent&) override;

private:
    int mTargetNum = 0;
    DESCRIBE(CalcuFishGridEnd, (CalcuFishGridRow), (txtNum, RefreshNum))
};

/// A part of the way to the goal.
class CalcuFishStepTarget : public Component {
public:
    Ref<Object> goWait, goDone;
    Ref<engine::Machine> fsmCtrl;  ///< Its "Begin" leads over to `goDone`...
    float delayToDone = 0.2f;      ///< ...which takes its place so many seconds later.

    void SetState(bool isDone) { QvTool::QvExtension::ShowInstead(mShow, isDone ? goDone : goWait); }
    void SetToDone();
    void OnFirstFrame() override {
        if (!mShow) SetState(false);
    }

private:
    Ref<Object> mShow;
    DESCRIBE(CalcuFishStepTarget, (Component), (goWait, goDone, fsmCtrl, delayToDone, SetState, SetToDone))
};

/// Tells the best score of endless games.
class CalcuFishScoreInfo : public Component {
public:
    Event<int> onRefresh;
    void Refresh() { onRefresh.Raise(PuzzleData::instance().CalcuFishHighScore.Get()); }
    void OnFirstFrame() override { Refresh(); }
    DESCRIBE(CalcuFishScoreInfo, (Component), (onRefresh, Refresh))
};

/// Answers presses beside the lanes.
class CalcuFishBg : public Component, public engine::PointerDownHandler {
public:
    void HandlePointerDown(engine::PointerEvent&) override;
    DESCRIBE(CalcuFishBg, (Component), ())
};

// ---- the game -------------------------------------------------------------------------------------------------------

using CalcuFishPanel = PuzzleGridPanel<class CalcuFishCtrl, SObj_CalcuFish, BaseElement, CalcuFishGrid>;
class CalcuFishCtrl : public CalcuFishPanel {
public:
    struct SprsInfos {
        std::vector<std::shared_ptr<engine::Sprite>> sprs;  ///< Played in a loop.
        DESCRIBE(SprsInfos, (), (sprs))
    };
    using ImgFramePlayPool = QvTool::MonoPool<GameFlow::ImgFramePlayer>;

    std::vector<SprsInfos> sprsInfo;  ///< The looks of fish.
    PuzzleBoard<CalcuFishItem> fishPool;
    QvTool::MonoPool<CalcuFishGridStart> startPool;
    QvTool::MonoPool<CalcuFishGridEnd> endPool;
    QvTool::MonoPool<CalcuFishStepTarget> targetPool;
    ImgFramePlayPool efImgFramePool, tapFxPool;  ///< Splashes, and rings around the player's finger.
    Ref<Object> goScore, goStep;                 ///< How far the player is; by the goal, one of them shows.
    Ref<engine::Text> txtTargetScore, txtScore;
    Ref<Object> goWays, goUp, goDown;  ///< Signs around the fish that can be steered, and those to the next lanes.
    Ref<Object> goFullLane;            ///< Marks the lane that has lost the game.
    Ref<Object> goFailed;
    Ref<FinishPuzzleInfoPanel> finishPanel;           ///< In its place after an endless game.
    Ref<Object> basketView, basketPos, basketPrePos;  ///< The basket, where fish land in it, where it rests.
    float addBasketPosY = 10, basketMoveTime = 0.15f;
    float speedFactor = 1, maxSpeed = 200;  ///< The latter is full speed.
    float toSpeedTime = 0;                  ///< Seconds in which the fish get faster after a group; 0: they never do.
    QvTool::SoundReference soundFishIntoWater, soundFishOutOfWater, soundFishIntoBasket, soundStartGame;
    Ref<engine::Machine> fsmDisplay;  ///< "Begin" and "Fail" show what they have to, then call back.

    // ---- the state of the game ----

    struct MoveToScore {  ///< Fish of one lane on their way to the basket.
        int row = 0;
        std::vector<Ref<CalcuFishItem>> fishes;
        std::vector<Ref<CalcuFishGrid>> targets;  ///< Where those behind them come to rest.
    };
    std::vector<MoveToScore> curMoveToScore;  ///< The basket serves one after the other.
    int curJumpCount = 0;                     ///< Fish between the lane and the basket.
    Ref<CalcuFishItem> curFish;               ///< The one that the player steers,
    int curRow = 0;                           ///< its lane,
    Ref<CalcuFishGrid> curTargetGrid;         ///< and where it will rest.
    int curTargetNum = 0, mStep = 0, curScore = 0;
    int comboCount = 0;  ///< Fish in a row that have completed a group.
    bool isFailed = false;
    bool IsPressedQuick = false;
    DrawingHand hand;  ///< Draws the fish.

    bool CanInput() const;
    float CurSpeed() const { return IsPressedQuick ? maxSpeed : std::min(curSpeed, maxSpeed); }
    Ref<CalcuFishGrid> GetGrid(int row, int col) const { return itemPool.At(row, col); }
    Ref<CalcuFishGrid> GetTarget(int row, int col) const;  ///< Where a fish in that place comes to rest.

    // ---- what the player does ----

    void MoveUp();
    void MoveDown();
    void OnClickUp();
    void OnClickDown();
    void OnTapQuick(bool isPressed) { IsPressedQuick = isPressed && CanInput(); }
    void OnPressDownGrid(const CalcuFishGrid&, const engine::PointerEvent&);
    void OnPressUpGrid();
    void DrawTo(int row);
    void OnGamepad() override;
    void OnClickRestart() { LoadLevel(curLevel); }

    // ---- what is shown ----

    void ShowTapFx(engine::Vec3 position) { ShowFx(tapFxPool, position); }
    void HideTapFx(Ref<GameFlow::ImgFramePlayer> item) { tapFxPool.HideItem(item); }
    void ShowEffect(engine::Vec3 position) { ShowFx(efImgFramePool, position); }
    void HideEffect(Ref<GameFlow::ImgFramePlayer> item) { efImgFramePool.HideItem(item); }
    void FailDisplay();
    void FishFailDone(Ref<CalcuFishItem>);  ///< It is gone.
    void PlayStartSound() { soundStartGame.Play(); }
    engine::Vec3 GetPreBasketLocalPos() const { return basketPrePos->LocalPosition(); }
    bool KeepScore();  ///< True: an endless game has beaten all before it.

    void OnLoadLevel() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnRestart() override;
    void SetUpDefaults() override;

private:
    void SetCurStep(int);
    void RefreshTargetNum();
    void RefreshScore();
    void CreateFish();
    Ref<CalcuFishGrid> PlaceIn(int row) const;
    bool ChangeLane(int to);
    void ShowWays();
    void WarnOfFullLanes();
    void SwimOn();
    void FishMoveToTargetDone(CalcuFishItem&);
    bool CheckTarget(int row);
    void FishMoveToScore(int row, const SObj_CalcuFish::Group&);
    void SendBasket();
    void ServeBasket();
    void FishMoveToEndDone(CalcuFishItem&);
    void FishMoveToScoreDone();
    void Finish();
    void Fail();
    void FailDone();
    void Steer(engine::Vec2 push);
    void FollowHand();
    static void ShowFx(ImgFramePlayPool&, engine::Vec3 position);

    Ref<Object> mMode;
    int preIndex = -1;   // the mark that was lit last
    int bestBefore = 0;  // a pause in this game may have kept a better one
    float toSpdTimeParam = 0, curSpeed = 0, NextSpeed = 0;
    bool isBasketThere = false;  // in the lane of the first group
    bool isPushedRight = false;  // by keys or a gamepad
    bool isMoveUpDown = false;   // this push has changed the lane
    int drawnTo = 0;             // the lane to which the hand has drawn the fish; 0: it is there
    DESCRIBE(CalcuFishCtrl, (CalcuFishPanel),
             (sprsInfo, fishPool, startPool, endPool, targetPool, efImgFramePool, tapFxPool, goScore, goStep,
              txtTargetScore, txtScore, goWays, goUp, goDown, goFullLane, goFailed, finishPanel, basketView, basketPos,
              basketPrePos, addBasketPosY, basketMoveTime, speedFactor, maxSpeed, toSpeedTime, soundFishIntoWater,
              soundFishOutOfWater, soundFishIntoBasket, soundStartGame, fsmDisplay, OnClickUp, OnClickDown, OnTapQuick,
              OnClickRestart, HideTapFx, HideEffect, FailDisplay, FishFailDone, PlayStartSound, GetPreBasketLocalPos))
};

/// Opens the game, and keeps the score of an endless one that is left before its end.
class TapOpenCalcuFish : public TapOpenPanelLevels<CalcuFishCtrl, SObj_CalcuFish> {
public:
    void OnClosePanel() override;
    using Base = TapOpenPanelLevels<CalcuFishCtrl, SObj_CalcuFish>;
    DESCRIBE(TapOpenCalcuFish, (Base), ())
};

}  // namespace Puzzle
