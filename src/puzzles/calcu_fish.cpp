/*
 * Runs a puzzle in which numbered fish swim along lanes, and those that add up to the target leave
 * for a basket. CreateFish sends one fish at a time; SwimOn carries it to the last free cell of
 * its lane, where CheckTarget asks the level's FindGroup for a sum. A hit queues a group in
 * curMoveToScore, which the basket serves group by group before the next fish comes; a miss in
 * column 1 ends the round. Rows and columns count from 1, the pools from 0. Cells own the resting
 * fish through CurFish, while curFish is the one being steered.
 */
#include "puzzles/calcu_fish.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "input/cursor.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/game_clock.h"

using namespace QvTool::QvExtension;
using namespace QvTool::QvTweenExtension;

namespace Puzzle {

using engine::PointerEvent, engine::Vec2, engine::Vec3, GameInput::GameInputManager, QvTool::QvCurveType;

REGISTER(Puzzle::SObj_CalcuFish)
REGISTER(Puzzle::CalcuFishItem)
REGISTER(Puzzle::CalcuFishGrid)
REGISTER(Puzzle::CalcuFishGridStart)
REGISTER(Puzzle::CalcuFishGridEnd)
REGISTER(Puzzle::CalcuFishStepTarget)
REGISTER(Puzzle::CalcuFishScoreInfo)
REGISTER(Puzzle::CalcuFishBg)
REGISTER(Puzzle::CalcuFishCtrl)
REGISTER(Puzzle::TapOpenCalcuFish)

static constexpr LogSwitch CalcuFishLog{"CalcuFishLog", "CalcuFish --- "};

// ---- the rules ------------------------------------------------------------------------------------------------------

static int AnyFrom(int least, int most) { return engine::random.Range(least, most + 1); }

// Draws both bounds first, then a number between them, inclusive. The last number comes in through
// repeat and is avoided where the range has room for it.
int SObj_CalcuFish::StepTarget::GetRangeNum(int& repeat) const {
    int low = AnyFrom(rangeMinNumMin, rangeMinNumMax), high = AnyFrom(rangeMaxNumMin, rangeMaxNumMax);
    int num = AnyFrom(low, high);
    // With one or two values the redraw below might never end, so the lower one is taken, even if
    // it repeats. For 3 to 4 with repeat 4, a drawn 4 becomes 3 and repeat stays 4.
    if (num == repeat && high - low <= 1) return low;
    while (num == repeat) num = AnyFrom(low, high);
    return repeat = num;
}

int SObj_CalcuFish::StepTarget::GetRangeNum2(int min, int max, int& repeat) {
    // Here max itself is left out. From 1 to 3 the answer is 1 each time; from 1 to 4 it is one of
    // 1, 2 and 3, but not the previous one.
    if (min + 2 >= max) return min;
    int num = repeat;
    while (num == repeat) num = engine::random.Range(min, max);
    return repeat = num;
}

auto SObj_CalcuFish::TableStepTarget::GetRandom() -> StepTarget {
    return QvTool::QvExtension::GetRandom(Rows ? *Rows : throw engine::MissingReference(), preIndex);
}

void SObj_CalcuFish::OnLoad() {
    SObj_BaseGridOf::OnLoad();
    for (int i = 0; i < Count(); i++) GetIdWithIndex(i);  // makes a cell for each place
}

// Adds one entry per step, the first already at step 0, and goes on with the last when the list
// runs out. A start of 100 with additions 10 and 20 gives 170 at step 3: 100 + 10 + 20 + 20 + 20.
// The list needs at least one entry, or at() throws.
float SObj_CalcuFish::GetSpeed(int step) const {
    float speed = startSpeed;
    for (int i = 0; i <= step; i++) speed += stepAddSpeed.at(std::min(std::size_t(i), stepAddSpeed.size() - 1));
    return speed;
}

int SObj_CalcuFish::GetNextStepTarget() {
    curRandomStep = stepTarget.GetRandom();
    repeatStepNum = -1;
    return curRandomStep.target;
}

// The first hit of a run brings no bonus; later ones read the list at comboCount - 1, held at its
// last entry, and the sum is capped. With a default of 10, bonuses 0, 5, 8 and a cap of 15, combos
// 1, 2 and 4 give 10, 15 and 15.
int SObj_CalcuFish::CalcScore(int comboCount) const {
    auto i = std::size_t(std::max(comboCount - 1, 0));
    CalcuFishLog("Calcu fish - 取Combo {}", i);
    int more = i == 0 || comboAddScore.empty() ? 0 : comboAddScore[std::min(i, comboAddScore.size() - 1)];
    return std::min(defaultScore + more, maxScoreByOnce);
}

bool SObj_CalcuFish::CheckFinish(int score, int step) const {
    switch (goalType) {
        case CorrectCount:
            return step >= goalParm;
        case Score:
            return score >= goalParm;
        case ScoreEndless:
            return false;
    }
    throw std::runtime_error(fmt::format("unknow GoalType {}", int(goalType)));
}

// Looks from the left, then from the end, then at the lane as a whole; the first match wins. Empty
// places are passed over. For a lane of empty, 3, 2, 5 with both directions allowed, target 5
// takes columns 2 and 3 from the left, although the 5 at the end would do alone, and target 7
// takes columns 4 and 3 from the end.
auto SObj_CalcuFish::FindGroup(const Lane& lane, int target) const -> Group {
    std::vector<int> columes;
    int sum = 0, last = int(lane.size());
    auto add = [&](int col) {
        auto& num = lane[std::size_t(col - 1)];
        if (!num) return false;
        columes.push_back(col);
        sum += *num;
        return sum == target;
    };
    for (int col = 1; allowIndependentCalc_Left && col < last; col++)  // the last fish never counts from here
        if (add(col)) return {columes};
    columes.clear(), sum = 0;
    // The sum runs on even when a match from this side isn't allowed, because the check below
    // needs the total of the whole lane.
    for (int col = last; col >= 1; col--)
        if (add(col) && allowIndependentCalc_Right) return {columes, true};
    if (columes.empty() || sum != target) return {};
    CalcuFishLog("has reach condition ");
    return {columes};
}

// ---- a fish ---------------------------------------------------------------------------------------------------------

static CalcuFishCtrl& CalcuFish() { return *CalcuFishCtrl::instance(); }

void CalcuFishItem::SetUpDefaults() {
    fadeGroup = object().Get<engine::CanvasGroup>();
    animator = object().Get<engine::Animator>();
    imgIcon = object().GetBelow<GameFlow::ImgFramePlayer>(engine::Search::All);
    txtNum = object().GetBelow<engine::Text>(engine::Search::All);
    transEff = object();
}

void CalcuFishItem::Refresh(int num, const std::vector<std::shared_ptr<engine::Sprite>>& sprs) {
    CurNum = num;
    txtNum->text = std::to_string(num);
    imgIcon->SetSprite(sprs, true);
    imgIcon->image->SetNativeSize();
    imgIcon->Play(true);
}

// Until the landing the fish counts as moving, which makes CanInput refuse it. displayDone is
// passed on through Display and JumpToWater and is called only when the fish touches the water.
void CalcuFishItem::SetStartPos(const Object& start, Vec3 jumpTo, Done displayDone) {
    IsMoving = true;
    mSpeedMul = 0;
    object().SetPosition(WorldLeft(*start.Get<engine::UIRect>()));
    Display(start.Position(), jumpTo, std::move(displayDone));
}

void CalcuFishItem::Display(Vec3 toPos, Vec3 jumpPos, Done displayDone) {
    QvMoveTo(object(), toPos, displayParam, true);
    QvCanvasGroupFade(fadeGroup, 0, 1, displayParam,
                      CalcuFish().InRound([=, this] { JumpToWater(jumpPos, displayDone); }));
    // Set after the fade was asked for, so that the fish starts out invisible.
    fadeGroup->alpha = 0;
}

// Shared by both jumps: the icon runs at 0.05 seconds a frame while in the air and gets its own
// pace back before landed is called.
Ref<QvTool::TweenSlerpPosition> CalcuFishItem::Jump(const char* state, Vec3 to, Done landed) {
    imgIcon->frameTime = 0.05f;
    CalcuFish().soundFishOutOfWater.Play();
    CalcuFish().ShowEffect(object().Position());
    animator->Play(state, 0, 0);
    return QvSlerpMoveTo(object(), to, to + Vec3(1, -9), jumpParam, CalcuFish().InRound([=, this] {
        imgIcon->ResetFrameTime();
        landed();
    }));
}
void CalcuFishItem::JumpToWater(Vec3 to, Done jumpDone) {
    Jump("Jump", to, [=, this] {
        ShowEnterWaterEffect();
        CalcuFish().soundFishIntoWater.Play();
        jumpDone();
    });
}
void CalcuFishItem::JumpToBasket(Vec3 to, Done action) {
    tweenJumpToBasket = Jump("JumpToBasket", to, [=] {
        CalcuFish().soundFishIntoBasket.Play();
        action();
    });
}
void CalcuFishItem::ShowEnterWaterEffect() { CalcuFish().ShowEffect(transEff->Position()); }

// Slides only the height and takes x anew each frame, because MoveTo goes on pushing the fish
// forward meanwhile. IsMoving blocks the next change of lane until the 0.15 seconds are over.
void CalcuFishItem::MoveUpDown(const Object& cell) {
    IsMoving = true;
    Start([this, from = object().Position().y, to = cell.Position().y]() -> Routine {
        constexpr float duration = 0.15f;
        for (float time = 0; time < duration;) {
            co_await NextFrame();
            time += QvTime::deltaTime();
            auto place = object().Position();
            object().SetPosition({place.x, engine::Lerp(from, to, time / duration), place.z});
        }
        IsMoving = false;
    });
}

// One frame's step to the right; true once the target is reached. The fish is then set exactly on
// the target, so a long frame can't carry it beyond. At a speed of 300, a factor of 1 and a frame
// of 0.02 seconds it moves 6 units.
bool CalcuFishItem::MoveTo(float speed, const Object& target) {
    auto place = object().LocalPosition();
    place.x += engine::now.delta * speed * mSpeedMul;
    object().SetLocalPosition(place);
    if (object().Position().x < target.Position().x) return false;
    object().SetPosition(target.Position());
    return true;
}

// The first column whose cell lies to the right of the fish, measured in row 1 for all lanes. With
// cells at 0, 100 and 200, a fish at 100 gets column 3, and one at 250 gets 4, where GetTarget
// finds nothing.
int CalcuFishItem::GetNextCol() const {
    int col = 1;
    while (auto cell = CalcuFish().GetGrid(1, col)) {
        if (cell->object().Position().x > object().Position().x) break;
        col++;
    }
    return col;
}

// A push that fades: with speedMul 3 the factor starts at 3, is 2 after 0.15 seconds and 1 after
// 0.3.
void CalcuFishItem::AddSpeed() {
    mSpeedMul = speedMul;
    Start([this]() -> Routine {
        constexpr float duration = 0.3f;
        for (float time = 0; time < duration;) {
            co_await NextFrame();
            time += QvTime::deltaTime();
            mSpeedMul = engine::Lerp(speedMul, 1.0f, time / duration);
        }
    });
}
void CalcuFishItem::ResetSpeed() {
    IsMoving = false;
    mSpeedMul = 1;
}

// Sends the fish off the right side of the window, by its own width more so that nothing of it
// remains in view.
void CalcuFishItem::FailDisplay() {
    auto& window = *object().GetAbove<engine::Canvas>()->Root().object().Get<engine::UIRect>();
    float edge = object().Parent()->ToLocal(WorldRight(window)).x + object().Get<engine::UIRect>()->Size().x;
    auto place = object().LocalPosition();
    // The frame time drawn in RandomFrameTimeTail spreads the fish out: with maxSpeed 200 and 0.04
    // seconds the speed is 400, so 800 units take 2 seconds.
    float speed = CalcuFish().maxSpeed * 50 * imgIcon->frameTime;
    QvMoveTo(object(), {edge, place.y, place.z}, {QvCurveType::Linear, (edge - place.x) / speed}, false,
             CalcuFish().InRound([this] { CalcuFish().FishFailDone(*this); }));
}
void CalcuFishItem::RandomFrameTimeTail() { imgIcon->frameTime = engine::random.Range(0.03f, 0.1f); }

// ---- the water and the signs around it ------------------------------------------------------------------------------

void CalcuFishGrid::HandlePointerDown(PointerEvent& event) {
    CalcuFish().OnPressDownGrid(*this, event);
    CalcuFish().ShowTapFx(event.hit.position);
}
void CalcuFishGrid::HandlePointerUp(PointerEvent& event) {
    if (CalcuFish().hand.Is(event)) CalcuFish().OnPressUpGrid();
}
void CalcuFishGrid::HandlePointerEnter(PointerEvent& event) {
    if (CalcuFish().hand.Draws(event)) CalcuFish().DrawTo(Row());
}
void CalcuFishBg::HandlePointerDown(PointerEvent& event) { CalcuFish().ShowTapFx(event.hit.position); }

void CalcuFishGridEnd::HandlePointerDown(PointerEvent&) { CalcuFish().OnTapQuick(true); }
void CalcuFishGridEnd::HandlePointerUp(PointerEvent&) { CalcuFish().OnTapQuick(false); }
// 0 stands for no number of its own; then the controller's present target applies.
int CalcuFishGridEnd::targetNum() const { return mTargetNum ? mTargetNum : CalcuFish().curTargetNum; }
void CalcuFishGridEnd::RefreshNum(int num) {
    mTargetNum = num;
    txtNum->text = std::to_string(num);
}

// With a state machine the mark plays its change first and is done after delayToDone; without one
// it is done at once.
void CalcuFishStepTarget::SetToDone() {
    if (!fsmCtrl) return SetState(true);
    PM_Extensions::SetState(fsmCtrl, "Begin");
    CalcuFish().Later(RealSeconds(delayToDone), [this] { SetState(true); });
}

// ---- a game begins --------------------------------------------------------------------------------------------------

void CalcuFishCtrl::SetUpDefaults() {
    CalcuFishPanel::SetUpDefaults();
    fishPool.item01 = object().GetBelow<CalcuFishItem>(engine::Search::All);
    startPool.item01 = object().GetBelow<CalcuFishGridStart>(engine::Search::All);
    endPool.item01 = object().GetBelow<CalcuFishGridEnd>(engine::Search::All);
    targetPool.item01 = object().GetBelow<CalcuFishStepTarget>(engine::Search::All);
    fsmDisplay = object().Get<engine::Machine>();
}

// Clears all that a previous round may have left before anything new is set. curFish and the queue
// must be empty, or OnUpdate would go on moving old fish, and preIndex must be -1 before
// RefreshScore compares with it.
void CalcuFishCtrl::OnLoadLevel() {
    CalcuFishPanel::OnLoadLevel();
    ShowInstead(mMode, curLevel->IsStep() ? goStep : goScore);
    fishPool.PutAway();
    startPool.HideAll(), endPool.HideAll(), targetPool.HideAll();
    curMoveToScore.clear();
    curFish = nullptr, curTargetGrid = nullptr;
    isFailed = isBasketThere = IsPressedQuick = false;
    curScore = curJumpCount = comboCount = 0;
    // Remembered now, since KeepScore overwrites the record and the finish panel still has to show
    // the old best beside the new score.
    bestBefore = PuzzleData::instance().CalcuFishHighScore;
    preIndex = -1;
    SetCurStep(0);
    RefreshTargetNum();
    RefreshScore();
    SetActiveSafe(*goFailed, false);
    Show(goFullLane, false);
    if (finishPanel) SetActive(finishPanel, false);
    QvMoveTo(basketView, GetPreBasketLocalPos(), basketMoveTime, false, 0, QvCurveType::Linear);
    for (int i = 0; curLevel->IsStep() && i < curLevel->stepCount; i++) targetPool.GetItem(i)->SetState(false);
    for (int row = 1; row <= curLevel->row; row++) {
        startPool.GetNextItem()->Refresh(row);
        endPool.GetNextItem()->Refresh(row);
    }
    Later(NextFrame(), [this] { PM_Extensions::SetState(fsmDisplay, "Begin", InRound([this] { CreateFish(); })); });
}

// Step 0 takes its speed at once. Later steps only set the goal and restart the timer, and SwimOn
// closes the gap.
void CalcuFishCtrl::SetCurStep(int step) {
    mStep = step;
    NextSpeed = curLevel->GetSpeed(step) * speedFactor;
    if (step == 0) curSpeed = NextSpeed;
    toSpdTimeParam = 0;
}

void CalcuFishCtrl::RefreshTargetNum() {
    curTargetNum = curLevel->GetNextStepTarget();
    if (txtTargetScore) txtTargetScore->text = std::to_string(curTargetNum);
}

void CalcuFishCtrl::RefreshScore() {
    auto& level = *curLevel;
    if (level.IsScore() && txtScore)
        txtScore->text = std::to_string(curScore) + (level.IsScoreEndless() ? "" : fmt::format("/{}", level.goalParm));
    if (!level.IsStep() || mStep == 0) return;
    int perMark = level.CountPerStep();
    // At the goal all marks count, even if the division leaves a rest. With 3 hits per mark, steps
    // 6 and 7 both give 2 marks, and the comparison with preIndex keeps step 7 from playing the
    // second one again.
    int marks = mStep == level.goalParm ? level.stepCount : perMark ? mStep / perMark : 0;
    if (marks == 0 || std::exchange(preIndex, marks - 1) == marks - 1) return;
    if (auto mark = targetPool.GetItemSafe(preIndex)) mark->SetToDone();
}

// ---- a fish comes, and swims to its place ---------------------------------------------------------------------------

void CalcuFishCtrl::CreateFish() {
    // A press or drag meant for the last fish must not hurry or steer this one.
    IsPressedQuick = false;
    hand.Lift();
    drawnTo = 0;
    curFish = fishPool.GetNextItem();
    curFish->Refresh(curLevel->GetRandomSingleNum(), GetRandom(sprsInfo).sprs);
    curRow = AnyFrom(1, curLevel->row);
    // Stays empty until the fish has landed, which keeps SwimOn from moving it during the jump.
    curTargetGrid = nullptr;
    curFish->SetStartPos(startPool.GetItemSafe(curRow - 1)->object(), GetGrid(curRow, 1)->object().Position(),
                         [this] { curTargetGrid = GetTarget(curRow, 1); });
    if (!PuzzleHelpPanel::IsShowing) DoDefaultSelection();  // the keys that steer it mustn't walk from button to button
    CalcuFishLog("Create fish! {}", curRow);
}

// Walks towards the end until a cell is taken and returns the last free one. With columns 5 and 6
// of 6 taken, starting at 2 gives 4, and starting at 5 gives null.
Ref<CalcuFishGrid> CalcuFishCtrl::GetTarget(int row, int col) const {
    Ref<CalcuFishGrid> target;
    for (auto cell = GetGrid(row, col); cell && !cell->CurFish; cell = GetGrid(row, ++col)) target = cell;
    return target;
}

void CalcuFishCtrl::OnUpdate() {
    if (!curLevel || PuzzleHelpPanel::IsShowing) return;
    if (auto keys = GameInputManager::DefaultInputAction()) Steer(keys->UI()["NavigateAll"].Value());
    FollowHand();
    if (isBasketThere)
        ServeBasket();
    else if (curFish && curTargetGrid && !isFailed)
        SwimOn();
}

void CalcuFishCtrl::OnLateUpdate() {
    CalcuFishPanel::OnLateUpdate();
    ShowWays();
    WarnOfFullLanes();
}
void CalcuFishCtrl::ShowWays() {
    bool canSteer = CanInput();
    Show(goWays, canSteer);
    if (!goWays || !canSteer) return;
    goWays->SetPosition(curFish->object().Position());
    Show(goUp, bool(PlaceIn(curRow - 1)));
    Show(goDown, bool(PlaceIn(curRow + 1)));
}

// When column 2 is taken, only column 1 is left, and a fish that rests there without a match ends
// the round.
void CalcuFishCtrl::WarnOfFullLanes() {
    for (auto& start : startPool.GetActiveList()) {
        auto second = GetGrid(start->row, 2);
        Show(start->goLastPlace, !isFailed && second && second->CurFish);
    }
}

void CalcuFishCtrl::SwimOn() {
    if (toSpdTimeParam < toSpeedTime) {
        toSpdTimeParam += engine::now.delta;
        // curSpeed is both start and result, so the change runs faster than a straight line and
        // arrives when toSpeedTime is over.
        curSpeed = engine::Lerp(curSpeed, NextSpeed, toSpdTimeParam / toSpeedTime);
    }
    if (curFish->MoveTo(CurSpeed(), curTargetGrid->object())) FishMoveToTargetDone(*curFish);
}

void CalcuFishCtrl::FishMoveToTargetDone(CalcuFishItem& fish) {
    CalcuFishLog("Finished Fish Move to target!");
    // A copy, because a match clears curTargetGrid. The cell must hold its fish before CheckTarget
    // reads the lane, and the combo must be raised before that, as the score to come depends on
    // it.
    auto cell = curTargetGrid;
    cell->CurFish = fish;
    comboCount++;
    if (CheckTarget(cell->Row())) return CalcuFishLog("Star Move to Score!");
    comboCount = 0;
    // Because of this, column 1 of each lane is free whenever CreateFish picks one.
    cell->Col() == 1 ? Fail() : CreateFish();
}

// ---- fish that add up leave for the basket --------------------------------------------------------------------------

bool CalcuFishCtrl::CheckTarget(int row) {
    SObj_CalcuFish::Lane lane;
    for (int col = 1; auto cell = GetGrid(row, col); col++)
        lane.push_back(cell->CurFish ? std::optional(cell->CurFish->CurNum) : std::nullopt);
    auto group = curLevel->FindGroup(lane, curTargetNum);
    if (group.columes.empty()) return false;
    FishMoveToScore(row, group);
    return true;
}

/// Each cell names the fish that will rest there at once. What still swims is only seen.
void CalcuFishCtrl::FishMoveToScore(int row, const SObj_CalcuFish::Group& group) {
    curFish = nullptr, curTargetGrid = nullptr;
    MoveToScore leaving{row, {}, {}};
    for (int col : group.columes) leaving.fishes.push_back(std::exchange(GetGrid(row, col)->CurFish, nullptr));
    int count = int(group.columes.size());
    // Only a group taken from the end leaves a gap. The others move up by its size, the nearest
    // first, so each goes to an emptied cell: if 6 and 5 leave, 4 goes to 6 and then 3 to 5.
    for (int col = group.columes.back() - 1; group.isFromEnd && col >= 1 && GetGrid(row, col)->CurFish; col--) {
        auto from = GetGrid(row, col), to = GetGrid(row, col + count);
        to->CurFish = std::exchange(from->CurFish, nullptr);
        leaving.targets.push_back(to);
        CalcuFishLog("补位 {} -> {}", from->curElement->ToLog(), to->curElement->ToLog());
    }
    curMoveToScore.push_back(leaving);
    int groups = int(curMoveToScore.size());
    // Counts the waiting groups as if they had scored already: at 90 points, with 5 a group and a
    // goal of 100, the second group in the queue decides the game.
    if (curLevel->CheckFinish(curScore + groups * curLevel->CalcScore(comboCount), mStep + groups)) KeepOpen();
    // Only the first group calls the basket. The others wait until FishMoveToScoreDone sends it on
    // to them.
    if (groups == 1) SendBasket();
}

void CalcuFishCtrl::SendBasket() {
    auto place = basketView->Position();
    place.y = endPool.GetItemSafe(curMoveToScore.front().row - 1)->object().Position().y + addBasketPosY;
    QvMoveTo(basketView, place, basketMoveTime, InRound([this] { isBasketThere = true; }));
}

void CalcuFishCtrl::ServeBasket() {
    auto& [row, fishes, targets] = curMoveToScore.front();
    auto& end = GetGrid(row, curLevel->colume)->object();
    // The test also moves the fish. erase_if asks it once for each, so every fish makes one step
    // per frame and leaves the list as it starts its jump.
    std::erase_if(fishes, [&](auto& fish) {
        if (!fish->MoveTo(maxSpeed, end)) return false;
        FishMoveToEndDone(*fish);
        return true;
    });
    std::erase_if(targets, [&](auto& cell) { return cell->CurFish->MoveTo(maxSpeed, cell->object()); });
    // A group is done when its fish are gone, those behind have moved up and no fish is still in
    // the air. This must stay the last step: it erases the entry that the names above refer to.
    if (fishes.empty() && targets.empty() && curJumpCount == 0) FishMoveToScoreDone();
}

void CalcuFishCtrl::FishMoveToEndDone(CalcuFishItem& fish) {
    CalcuFishLog.Of(fish, "Finished move end ");
    curJumpCount++;
    fish.JumpToBasket(basketPos->Position(), [this, fish = Ref(fish)] {
        fishPool.HideItem(fish);
        curJumpCount--;
    });
}

void CalcuFishCtrl::FishMoveToScoreDone() {
    CalcuFishLog(" Group Finished move score");
    // Lowered first, so that the next group waits until the basket has come to its lane.
    isBasketThere = false;
    curMoveToScore.erase(curMoveToScore.begin());
    curScore += curLevel->CalcScore(comboCount);
    SetCurStep(mStep + 1);
    RefreshScore();
    if (curLevel->CheckFinish(curScore, mStep)) return Finish();
    if (!curMoveToScore.empty()) return SendBasket();
    // Reached only with an empty queue, so the groups found under one target are all served before
    // it changes.
    RefreshTargetNum();
    // Fish already at rest may add up to the new target. These matches keep the present combo, and
    // CheckTarget itself calls the basket, so no new fish is made while they wait.
    for (int row = 1; curLevel->checkWithRefreshStep && row <= curLevel->row; row++) CheckTarget(row);
    if (!curMoveToScore.empty()) return;
    QvMoveTo(basketView, GetPreBasketLocalPos(), basketMoveTime, false, 0, QvCurveType::Linear);
    CreateFish();
}

// ---- the end --------------------------------------------------------------------------------------------------------

void CalcuFishCtrl::Finish() {
    CalcuFishLog("Game Done");
    DoFinished();
}

void CalcuFishCtrl::Fail() {
    CalcuFishLog("Game Over");
    isFailed = true;
    for (auto& fish : fishPool.GetActiveList()) fish->RandomFrameTimeTail();
    if (goFullLane) {
        goFullLane->SetActive(true);  // first, or it would be laid out anew
        auto place = goFullLane->Position();
        goFullLane->SetPosition({place.x, GetGrid(curRow, 1)->object().Position().y, place.z});
    }
    PM_Extensions::SetState(fsmDisplay, "Fail", InRound([this] { FailDone(); }));
}
void CalcuFishCtrl::FailDisplay() {
    for (auto& fish : fishPool.GetActiveList()) fish->FailDisplay();
}
void CalcuFishCtrl::FishFailDone(Ref<CalcuFishItem> fish) {
    fish->imgIcon->ResetFrameTime();
    fishPool.HideItem(fish);
}

/// Whoever begins anew keeps what he has reached.
void CalcuFishCtrl::OnRestart() {
    KeepScore();
    CalcuFishPanel::OnRestart();
}

void CalcuFishCtrl::FailDone() {
    // Only an endless game closes with the score panel. There the old best is shown before
    // KeepScore stores the new one.
    if (!curLevel->IsScoreEndless()) return SetActiveSafe(*goFailed, true);
    if (finishPanel) finishPanel->ShowPanel(bestBefore, curScore);
    KeepScore();
}

// True only if a new record was stored. An equal score doesn't count, so a second call for the
// same score returns false and writes nothing.
bool CalcuFishCtrl::KeepScore() {
    auto& best = PuzzleData::instance().CalcuFishHighScore;
    if (!curLevel || !curLevel->IsScoreEndless() || curScore <= best.Get()) return false;
    best = curScore;
    PuzzleData::instance().SaveData();
    return true;
}

void TapOpenCalcuFish::OnClosePanel() {
    // The score is in the store by now; this only tells the listeners.
    if (curPanel->KeepScore()) DynamicManager::SetSaveDirty();
}

// ---- what the player does -------------------------------------------------------------------------------------------

bool CalcuFishCtrl::CanInput() const {
    // Also asked before PlaceIn is used, which reads curFish without a test of its own.
    return curLevel && curMoveToScore.empty() && curJumpCount == 0 && canInput() && !isFailed && curFish &&
           !curFish->IsMoving;
}

void CalcuFishCtrl::MoveUp() {
    CalcuFishLog.Of(curFish, "Move Up");
    if (curRow > 1 && ChangeLane(curRow - 1)) PlayPointerDownSound();
}
void CalcuFishCtrl::MoveDown() {
    CalcuFishLog.Of(curFish, "Move Down");
    if (curRow == curLevel->row) return;
    PlayPointerDownSound();
    ChangeLane(curRow + 1);
}
/// Where the fish would come to rest; none: it can't go there.
Ref<CalcuFishGrid> CalcuFishCtrl::PlaceIn(int row) const {
    // Looks only ahead of the fish, so a change of lane never takes it backwards.
    return row >= 1 && row <= curLevel->row ? GetTarget(row, curFish->GetNextCol()) : nullptr;
}
// Row and target change at once, while the fish is still sliding over. Without a free place ahead
// nothing changes.
bool CalcuFishCtrl::ChangeLane(int to) {
    auto target = PlaceIn(to);
    if (!target) return false;
    curFish->MoveUpDown(target->object());
    curRow = to;
    curTargetGrid = target;
    return true;
}

void CalcuFishCtrl::OnClickUp() {
    if (CanInput()) MoveUp();
}
void CalcuFishCtrl::OnClickDown() {
    if (CanInput()) MoveDown();
}

void CalcuFishCtrl::OnPressDownGrid(const CalcuFishGrid& cell, const PointerEvent& press) {
    if (!CanInput() || IsGamepad()) return;
    // One lane per press, however far away the pressed one is.
    if (cell.Row() != curRow) return cell.Row() > curRow ? MoveDown() : MoveUp();
    if (!hand.Is(press)) return;
    IsPressedQuick = true;
    hand.Draw(press);
}
void CalcuFishCtrl::OnPressUpGrid() {
    IsPressedQuick = false;
    hand.Lift();
}

void CalcuFishCtrl::DrawTo(int row) {
    drawnTo = row;
    // Hurrying ends when the hand leaves the fish's lane and doesn't return by itself when it
    // comes back.
    IsPressedQuick &= row == curRow;
}
/// Lane by lane, as far as there is room.
void CalcuFishCtrl::FollowHand() {
    if (drawnTo == 0 || !CanInput()) return;
    int before = curRow;
    if (drawnTo != curRow) drawnTo > curRow ? MoveDown() : MoveUp();
    // No change means that the fish is there or the way is blocked, and either ends the pursuit.
    // From lane 1 to 3 it takes two moves, the second once CanInput allows it again after the
    // first slide.
    if (curRow == before) drawnTo = 0;
}

/// A stick, the keys or the directional pad. What is held already counts as soon as the fish can be steered.
void CalcuFishCtrl::Steer(Vec2 push) {
    bool isAcross = std::abs(push.y) > 0.5f;
    // Released only when the push falls to half or less, so one push moves one lane. While the
    // fish can't be steered the flag stays down, and a held push still gets its turn.
    isMoveUpDown &= isAcross;
    if (isAcross && !isMoveUpDown && CanInput()) {
        isMoveUpDown = true;
        push.y > 0 ? MoveUp() : MoveDown();
    }
    bool isRight = push.x > 0.1f;
    // Reports the release once and is then silent; a false in every frame would cancel a press
    // made with the pointer.
    if (isRight || isPushedRight) OnTapQuick(isRight);
    isPushedRight = isRight;
}

void CalcuFishCtrl::OnGamepad() {
    CalcuFishPanel::OnGamepad();
    GameInput::CursorCtrl::HideCursorWithGamePad();
}

void CalcuFishCtrl::ShowFx(ImgFramePlayPool& pool, Vec3 position) {
    auto item = pool.GetNextItem();
    item->object().SetPosition(position);
    item->PlayOnce();
}

}  // namespace Puzzle
