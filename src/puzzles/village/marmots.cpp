/*
 * Runs a game in which marmots come out for a while and are hit by pointer or gamepad. Begin
 * gathers the targets in curList, the ones at home; ShowOne takes one out, and a hit or a return
 * puts it back and starts the wait for the next. Target, game and trigger are tied by the target's
 * `isOut` flag and its events: onShow gives a marmot a button, onHit and onHide take it away. The
 * gamepad's buttons are held only during a game with no window open, and each login is undone by
 * one logout.
 */
#include "puzzles/village/marmots.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "input/common_controls.h"
#include "input/rumble.h"
#include "scene_play/game_elements.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/launchers.h"
#include "ui/popup_windows.h"

using namespace QvTool::QvExtension;
using GameInput::CursorCtrl, GameInput::GameInputManager, GameInput::GamePlayInput, GameInput::GamePlayInputType;
using GameInput::UIGamePauseButton, QvTool::UIPopupWindowCtrl;

namespace Puzzle {

static constexpr LogSwitch LogGame{"WhacAMoleCtrlLog"};

REGISTER(Puzzle::WhacAMoleTarget)
REGISTER(Puzzle::WhacAMoleCtrl)
REGISTER(Puzzle::WhacAMoleProgress)
REGISTER(Puzzle::WhacAMoleGamepadTrigger)
REGISTER(Puzzle::TapBeginWhacAMole)

// ---- what begins a game ---------------------------------------------------------------------------------------------

void TapBeginWhacAMole::OnPointerClick() {
    // Switched off first, so that a second tap can't begin the game again while it runs.
    SetEnabled(false);
    BeginGame();
}

void TapBeginWhacAMole::BeginGame() {
    onBegin.Raise();
    // The game keeps this callback until its end, by which time the starter may be gone.
    WhacAMoleCtrl::instance()->Begin([self = Ref(*this)] {
        if (self) self->OnComplete();
    });
    navigateFadeMusic.PlayForward();
}

void TapBeginWhacAMole::OnComplete() {
    onComplete.Raise();
    navigateFadeMusic.PlayBackward();
}

// ---- a marmot -------------------------------------------------------------------------------------------------------

static constexpr LogSwitch WhacAMolelLog{"WhacAMolelLog"};

/// Whoever is still out from the last game goes home, and that doesn't count in this one.
void WhacAMoleTarget::Join(Ref<WhacAMoleCtrl> game) {
    ctrl = game;
    // With the flag cleared, a late GoodInDone from the last game does nothing. Otherwise it would
    // put the target into the new curList a second time.
    if (!std::exchange(isOut, false)) return;
    Hide();
    onHide.Raise();
}

void WhacAMoleTarget::Show(float showTime) {
    WhacAMolelLog("出现");
    isOut = true;
    PM_Extensions::SetFloat(fsm, "showTime", showTime);  // it may be read on entry
    PM_Extensions::SetState(fsm, "Out", [self = Ref(*this)] {
        if (self) self->GoodInDone();
    });
    onShow.Raise();
}

void WhacAMoleTarget::GoodInDone() {
    // A hit and a return both take the flag, and whichever comes first wins. So one appearance is
    // either hit or hidden, and the target goes back to curList once.
    if (!ctrl || !std::exchange(isOut, false)) return;
    WhacAMolelLog("隐藏");
    ctrl->Hide(*this);
    onHide.Raise();
}

void WhacAMoleTarget::OnHit() {
    if (!ctrl || ctrl->IsFinished() || !std::exchange(isOut, false)) return;
    if (fsm) fsm->SetState("Hit");
    QvTool::MotorManager::instance()->BeginStaticMotor(0.65f, 0.55f, 0.2f, false, true);
    WhacAMolelLog("被打中了");
    onHit.Raise();  // before it may come out again
    ctrl->OnHit(*this);
}

/// The call that waits for its return goes on waiting.
void WhacAMoleTarget::Hide() {
    if (fsm) fsm->SetState("GoodIn");
}

// ---- the game -------------------------------------------------------------------------------------------------------

void WhacAMoleCtrl::SetUpDefaults() {
    auto* top = &object();
    while (top->Parent()) top = top->Parent();
    // Searched from the topmost parent, so targets count wherever they stand in the same tree, not
    // just below the game.
    targets = top->GetAllBelow<WhacAMoleTarget>(engine::Search::All);
}

void WhacAMoleCtrl::Begin(std::function<void()> whenFinished) {
    hideCount = curHitCount = 0;
    curRepeatList.clear();
    curList.clear();
    for (auto& target : targets) {
        target->Join(*this);
        curList.push_back(target);
    }
    curStartTime = engine::now.scaled;
    // Waits begun in an earlier game carry its number, and ShowOneAfter drops them when it no
    // longer matches.
    games++;
    onFinished = std::move(whenFinished);
    UIGamePauseButton::SetState(true, 0);
    UIGameElement::Hide();
    eventOnBegin.Raise();
    // Has to be set before the login below, which refuses while no game runs.
    IsGameing = true;
    GameInputManager::IsGamePad() ? LoginGamePadInput() : OnKeyMouseOrTouch();
    ShowOne();
}

// Pauses and showing times both pass through here, so they shift with the share of
// timeConditionCount that has gone by in scaled time.
float WhacAMoleCtrl::Ramped(const QvTool::RangeFloat& range) const {
    return range.LerpReverse(engine::Fraction(float(engine::now.scaled - curStartTime), timeConditionCount));
}

void WhacAMoleCtrl::ShowOneAfter(const QvTool::RangeFloat& pause) {
    LaunchAfterWait(*this, Ramped(pause), false, [self = Ref(*this), game = games] {
        if (self && self->IsGameing && self->games == game) self->ShowOne();
    });
}

void WhacAMoleCtrl::ShowOne() {
    if (curList.empty() || CurShowCount() >= maxShowCount) return;
    auto candidates = curList;
    std::erase_if(candidates, [&](auto& target) { return Contains(curRepeatList, target); });
    // If all that are at home came out lately, nobody is shown and no new wait begins. There must
    // be more targets than allowMaxRepeatCount, or the game would run dry.
    if (candidates.empty()) return;
    auto target = PopRandom(candidates);
    std::erase(curList, target);
    curRepeatList.push_back(target);
    // The oldest goes first: with a limit of 2, after A, B and C the list holds B and C, and A may
    // come again.
    if (curRepeatList.size() > allowMaxRepeatCount) curRepeatList.erase(curRepeatList.begin());
    target->Show(Ramped(showTimeRange));
}

void WhacAMoleCtrl::Hide(Ref<WhacAMoleTarget> target) {
    // After the end a marmot still out only returns to the list: no successor is planned and
    // nothing is counted.
    if (IsGameing) ShowOneAfter(showHideDelay);
    curList.push_back(target);
    if (!IsGameing) return;
    AddAchievementStep();
    LogGame.Of(target, "Hide one!!");
}

// True when one more hit would win. With winConditionCount 10, nine hits and the time over, the
// next hit ends the game. A tenth hit before that time merely counts, and the game goes on until a
// hit after it.
bool WhacAMoleCtrl::IsLastHit() const {
    bool isTimeOver = engine::now.scaled - curStartTime >= timeConditionCount;
    return IsGameing && isTimeOver && curHitCount + 1 >= winConditionCount;
}

void WhacAMoleCtrl::OnHit(Ref<WhacAMoleTarget> target) {
    if (!IsGameing) return;
    // Asked before the count goes up, because IsLastHit adds the coming hit itself.
    bool isLast = IsLastHit();
    curHitCount++;
    if (isLast) return DoFinished();
    curList.push_back(target);
    ShowOneAfter(showHitDelay);
    // A row with hitCount 5 and addCount 2 tries to bring out two more at the fifth hit, besides
    // the one that comes after the pause. ShowOne still keeps to maxShowCount. Without a table the
    // loop is skipped.
    for (int row = 0; tableDiff && row < tableDiff.Count(); row++)
        for (int i = 0; curHitCount == tableDiff[row].hitCount && i < tableDiff[row].addCount; i++) {
            LogGame("多显示1个");
            ShowOne();
        }
}

void WhacAMoleCtrl::DoFinished() {
    // Cleared before anyone is told, so waits that run out from now on show nobody.
    IsGameing = false;
    // Taken out before the call, so that it is told once for each game.
    if (auto done = std::exchange(onFinished, nullptr)) done();
    UIGamePauseButton::SetState(false, 0.3f);
    UIGameElement::Show();
    eventOnFinish.Raise();
    CallAchStepEvent();
    LogoutGamePadInput();
}

void WhacAMoleCtrl::CallAchStepEvent() {
    if (callCheckStep) onCheckStep.Raise(hideCount);
}

void WhacAMoleProgress::OnUpdate() {
    auto game = WhacAMoleCtrl::instance();
    for (int i = 0; i < int(hits.size()); i++) hits[std::size_t(i)]->SetActive(i < game->curHitCount);
    // The game can outlast its time while the last hit is awaited, so the share is held at 1.
    if (game->IsGameing) clock->Play("Passes", 0, std::min(game->CurTimePercent(), 1.0f));
    lastHit->SetActive(game->IsLastHit());
}

// ---- gamepads -------------------------------------------------------------------------------------------------------

void WhacAMoleCtrl::OnGamePad() {
    if (IsGameing) LoginGamePadInput();
}

void WhacAMoleCtrl::OnKeyMouseOrTouch() {
    if (!IsGameing) return;
    if (cursorGroup) cursorGroup->Enable();
    LogoutGamePadInput();
}

/// A window has keys of its own, and nobody hits marmots through it.
void WhacAMoleCtrl::OnFirstFrame() {
    UIPopupWindowCtrl::LoginWindowPanel(*this, [this](auto, auto window) {
        // Opening a window gives the buttons back; closing it takes them again only if a gamepad
        // is in use and a game still runs.
        if (window) return LogoutGamePadInput();
        if (GameInputManager::IsGamePad()) OnGamePad();
    });
}

void WhacAMoleCtrl::LoginGamePadInput() {
    // The flag is set last in the condition, so a refused login leaves it false and a later one
    // can succeed.
    if (!IsGameing || UIPopupWindowCtrl::HasWindow() || std::exchange(isLoginGamePadEvent, true)) return;
    GamePlayInput::NavigateAction(GamePlayInputType::Puzzle);
    GamePlayInput::SetEnable(GamePlayInput::ActGamePlayButton(), true);  // a season can still be paused
    for (auto& [button, type] : {std::pair("SouthBtnPress", BtnType::South),
                                 {"NorthBtnPress", BtnType::North},
                                 {"WestBtnPress", BtnType::West},
                                 {"EastBtnPress", BtnType::East}})
        listening.emplace_back(
            button, GamePlayInput::ActPuzzle()[button].performed.Add(*this, [this, type](auto&) { OnPressBtn(type); }));
    CursorCtrl::disableIfGamepad = true;
    CursorCtrl::HideCursorWithGamePad();
    LogGame("隐藏光标");
}

void WhacAMoleCtrl::LogoutGamePadInput() {
    // Without a login there is nothing to undo. Otherwise a second logout would step back from key
    // bindings that aren't the game's.
    if (!std::exchange(isLoginGamePadEvent, false)) return;
    if (auto cursor = CursorCtrl::Manager()) cursor->ShowCurrent();
    CursorCtrl::disableIfGamepad = false;
    auto buttons = std::exchange(listening, {});
    // Once the controls are gone, there are no listeners left to remove.
    if (!GamePlayInput::Controls()) return;
    for (auto& [button, number] : buttons) GamePlayInput::ActPuzzle()[button].performed.Remove(number);
    // Read before stepping back, which may change it.
    auto keys = GamePlayInput::curInputType();
    GamePlayInput::BackNavigateAction();
    if (keys != GamePlayInputType::Puzzle) GamePlayInput::SwitchAction(keys);  // a window has taken them meanwhile
}

void WhacAMoleCtrl::OnPressBtn(BtnType type) {
    using Trigger = WhacAMoleGamepadTrigger;
    // In this mode only the first trigger is judged, and a wrong button sends just that marmot
    // home.
    if (oneByOneWithPad) {
        if (auto first = Trigger::First()) first->OnPressOneByOne(type);
        return;
    }
    hasCorrect = false;
    // A copy, because a hit takes its trigger out of CurList while the search is still going on.
    auto out = Trigger::CurList;
    // The search stops at the first match, so one press hits one marmot even if two show the same
    // button. If none matches, all that are out go home.
    if (std::ranges::any_of(out, [&](auto& trigger) { return trigger->OnPressAll(type); }))
        return OnPressButtonCorrectCallBack();
    for (auto& trigger : out) trigger->OnWrong();
}

auto WhacAMoleCtrl::GetRandomType() -> BtnType { return BtnType(engine::random.Range(0, 4)); }

auto WhacAMoleCtrl::GetPool(BtnType type) -> PoolHint& {
    // The order must follow the numbers of BtnType, which serve as the index.
    PoolHint* pools[] = {&poolSouth_0, &poolNorth_1, &poolWest_2, &poolEast_3};
    return *pools[int(type)];
}

// ---- the button above a marmot --------------------------------------------------------------------------------------

void WhacAMoleGamepadTrigger::SetUpDefaults() {
    target = object().Get<WhacAMoleTarget>();
    collider2d = object().Get<engine::Collider>();
}

void WhacAMoleGamepadTrigger::OnFirstFrame() {
    target->onHide.Add(*this, [this] { LogoutEvent(); });
    target->onHit.Add(*this, [this] { LogoutEvent(); });
    target->onShow.Add(*this, [this] { OnShow(); });
    WhacAMoleCtrl::instance()->eventOnFinish.Add(*this, [this] { OnGameFinished(); });
}

void WhacAMoleGamepadTrigger::OnShow() {
    SetActive(goTipParent, true);
    LoginEvent();
}

void WhacAMoleGamepadTrigger::LoginEvent() {
    // One entry in CurList for each appearance, even if onShow is raised again.
    if (std::exchange(isLogin, true)) return;
    hint = {};
    CurList.emplace_back(*this);
    curType = WhacAMoleCtrl::GetRandomType();
    // One by one, only the first in line shows its button; the others wait until RefreshOneByOne
    // reaches them.
    WhacAMoleCtrl::instance()->oneByOneWithPad ? RefreshOneByOne() : ShowHint();
}

void WhacAMoleGamepadTrigger::LogoutEvent() {
    if (!std::exchange(isLogin, false)) return;
    // Taken out before the refresh below, so that First finds the next in line.
    std::erase(CurList, Ref(*this));
    if (!WhacAMoleCtrl::HasInstance()) return;
    auto game = WhacAMoleCtrl::instance();
    // Goes back to the pool of the type it was taken from, so curType must not change while a hint
    // is shown.
    if (hint) game->HideBtnHint(curType, std::exchange(hint, {}));
    if (game->oneByOneWithPad) RefreshOneByOne();
}

void WhacAMoleGamepadTrigger::ShowHint() {
    hint = WhacAMoleCtrl::instance()->GetBtnHint(curType);
    hint->object().SetPosition(goTipParent->Position());
}

void WhacAMoleGamepadTrigger::RefreshOneByOne() {
    if (auto first = First(); first && !first->hint) first->ShowHint();
}

bool WhacAMoleGamepadTrigger::OnPressAll(BtnType type) {
    // A marmot whose collider is off can't be hit by a button either, and its press is left to the
    // others.
    if (!collider2d->Enabled() || type != curType) return false;
    target->OnHit();
    return true;
}

void WhacAMoleGamepadTrigger::OnPressOneByOne(BtnType type) { type == curType ? target->OnHit() : OnWrong(); }

void WhacAMoleGamepadTrigger::OnWrong() {
    onWrong.Raise();
    // The target still counts as out until its machine reports the return. Then GoodInDone books
    // it as hidden and the next one is planned.
    target->Hide();
}

}  // namespace Puzzle
