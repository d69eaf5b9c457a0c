/*
 * Runs the life of a puzzle window: opening, loading, play, win and close. OnEnable takes over
 * keys, cursor and close control, and OnDisable gives them back unless another puzzle has opened
 * since. BeginLoad starts a round and, two frames later, calls OnReady or leaves an empty page. A
 * won or skipped game goes through DoFinished, which seals the panel, shows the finish effect and
 * calls onComplete once. The state decides what still counts: Ready and Busy swap during play,
 * Passed lasts until the next round, and Won until the next load.
 */
#include "puzzles/framework/panel.h"

#include "animation/tween_starters.h"
#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "input/cursor.h"
#include "input/hand.h"
#include "presentation/popup_blur.h"
#include "progress/save_coordinator.h"
#include "scene_play/game_elements.h"
#include "scene_play/item_bar.h"
#include "tool_core/platform.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"

namespace Puzzle {

using engine::InputAction, engine::Vec2, engine::Vec3, GameFlow::PopupSetCameraEffect, GameInput::CursorCtrl,
    GameInput::GameInputManager, GameInput::GamePlayInput, GameInput::GamePlayInputType, QvTool::CursorManager,
    QvTool::SoundManager, QvTool::UIPopupWindowCtrl, QvTool::QvExtension::SetActiveSafe;

// The mark is static and so outlives the panel that set it. Without this, a reset in the middle of
// a pick-up would leave EnableMoveCursor refusing to start.
static const bool UNNAMED = engine::AtReset([] { PuzzlePanelBase::pickUpGamePadMark = false; });

bool PuzzlePanelBase::IsMobilesPlatform() { return QvTool::PlatformBaseMono::IsMobiles(); }

// The child names are a contract with the window templates. A button that isn't found stays empty,
// and the code that uses it then passes it over.
void PuzzlePanelBase::SetUpDefaults() {
    efFinish = object().GetBelow<FinishPuzzle>(engine::Search::All);
    scriptBtnHelp = object().GetBelow<OnClickPuzzleHelp>(engine::Search::All);
    goRestart = object().Child("Restart");
    goSkip = object().Child("Skip");
    goNextLevel = object().Child("Next level");
    goPreLevel = object().Child("Previous level");
}

// ---- the window comes and goes --------------------------------------------------------------------------------------

void PuzzlePanelBase::OnCreate() {
    // onClosePanel is looked up when the window hides, not here, because PuzzleOpener sets it
    // after the window has been opened. The local copy keeps the function alive even if the call
    // replaces the member.
    object().GetOrAdd<QvTool::UIPopupWindowPanel>()->LoginCallHideEvent(*this, [this] {
        if (auto tell = onClosePanel) tell();
        OnWindwowDoClose();
    });
}

void PuzzlePanelBase::OnEnable() {
    last = *this;
    onComplete = nullptr;  // of the game before
    isNew = true;
    BeginLoad();
    isResponseNavigate = hasPushed = false;
    EnableInput();
    ListenToKeys();
    // This handler isn't in stopListening, so the window can still be closed after LeaveEmpty has
    // dropped the keys.
    UIPopupWindowCtrl::SetExternalCtrlClose(true, [self = Ref(*this)] {
        if (self) self->OnInputClose();
    });
    if (sceneStaysSharp) {
        PopupSetCameraEffect::DisableDepthEffect();
        PopupSetCameraEffect::ResetRenderScale();
    }
    PlayOpenSound();
}

void PuzzlePanelBase::OnFirstFrame() {
    Window()->SetAnimShowName(animNameShowAfterFirst);
    if (scriptBtnHelp) {
        scriptBtnHelp->Init(HelpContent());
        LoginButtonEvent(scriptBtnHelp->object(), [this] {
            if (PuzzleHelpPanel::IsShowing) OnHelpOpen();
        });
    }
    LoginButtonEvent(goRestart, [this] { Restart(); });
    LoginButtonEvent(goSkip, [this] { OnSkip(); });
    LoginButtonEvent(goNextLevel, [this] { OnNextLevel(); });
    LoginButtonEvent(goPreLevel, [this] { OnPreLevel(); });
    OnStart();
}

void PuzzlePanelBase::OnStart() {
    if (inputType == GamePlayInputType::Puzzle_Item) object().GetOrAdd<UIUseItemPanel>();
}

void PuzzlePanelBase::LoginButtonEvent(Ref<Object> goParent, std::function<void()> action) {
    if (!goParent) return;
    if (auto button = goParent->GetBelow<engine::Button>(engine::Search::All))
        button->onClick.Add(*this, std::move(action));
    else
        engine::LogWarning(object().name + " - 设定了按钮，但并没有找到Button组件 ", goParent);
}

/// No other window lies above it.
static bool IsInFront(const PuzzlePanelBase& panel) {
    return !UIPopupWindowCtrl::HasWindow() || UIPopupWindowCtrl::IsCurrentWindow(panel.object());
}

/// A letter that the win has opened may still lie over the scene.
static void ShowStatusDisplayAfterWindows(PuzzlePanelBase& closed) {
    if (IsInFront(closed)) return UIGameElement::Show();
    // The callback must log itself out, but its number is known only once LoginWindowPanel has
    // returned. The shared int carries the number into the lambda.
    auto listener = std::make_shared<int>();
    *listener = UIPopupWindowCtrl::LoginWindowPanel(closed, [listener](auto, auto current) {
        if (current) return;
        UIPopupWindowCtrl::LogoutWindowPanel(*listener);
        UIGameElement::Show();
    });
}

// A new round comes first, so that what was waiting belongs to an old one. If `last` is another
// panel that is on, the input type, the status display and the close control are that panel's by
// now, and the rest is skipped.
void PuzzlePanelBase::OnDisable() {
    BeginRound();
    for (auto& stop : std::exchange(stopListening, {})) stop();
    if (last && last.id() != id() && last->IsOn()) return;  // another puzzle has opened meanwhile
    if (GamePlayInput::HasInstance()) GamePlayInput::DoDefault();
    ShowStatusDisplayAfterWindows(*this);
    UIPopupWindowCtrl::SetExternalCtrlClose(false);
    if (pickUpGamePadMark) DoPickDown();
    GameInputManager::EnableDefautAction();
    if (!sceneStaysSharp) return;
    QvTool::QvExtension::LaunchForEndOfFrame(*this, [] {  // this window has left the stack by then
        if (!SceneStaysSharp()) PopupSetCameraEffect::EnableDepthEffect();
    });
}

void PuzzlePanelBase::HidePanel() { UIPopupWindowCtrl::HideCurrent(); }
bool PuzzlePanelBase::IsCloseing() const { return UIPopupWindowCtrl::IsCloseingWindow(object()); }
// The common gate for moves, help, taking back and closing. It is shut after the win, under the
// help and while the window is closing.
bool PuzzlePanelBase::inputState() const { return !doFinished() && !PuzzleHelpPanel::IsShowing && !IsCloseing(); }

Ref<Object> PuzzlePanelBase::HelpContent() const {
    return helpContentTemplateOverridePC && !IsMobilesPlatform() ? helpContentTemplateOverridePC : helpContentTemplate;
}

// ---- from the load to the win ---------------------------------------------------------------------------------------

void PuzzlePanelBase::Ready() {
    // Ready and Busy swap only with each other. A Ready() that comes late, from an animation for
    // instance, can't reopen a level that is Passed or Won.
    if (state == State::Busy) state = State::Ready;
}
void PuzzlePanelBase::Busy() {
    if (state == State::Ready) state = State::Busy;
}

// Won survives a new round, so a skip or a close after the win doesn't bring the game back to
// life. Busy and Passed both fall back to Ready.
void PuzzlePanelBase::BeginRound() {
    round++;
    if (state != State::Won) state = State::Ready;
}

void PuzzlePanelBase::BeginLoad() {
    BeginRound();
    ShowPage(true);
    if (selectedItem) selectedItem->DoDisable();  // or new views would be copies of one with a frame
    // BeginRound leaves Won as it is, so a load has to set Ready itself. Opening the seal here
    // lets the next game be finished in its turn.
    state = State::Ready;
    isSealed = isFree = false;
    // Of two loads within two frames only the later one gets to OnReady.
    Stop(gettingReady);
    gettingReady = Start([this]() -> Routine {
        co_await NextFrame();
        co_await NextFrame();
        // Asked after the wait because the game is set once the load has begun: BeginFree, for
        // one, sets isFree after calling BeginLoad.
        if (!HasGame() && !isFree) co_return LeaveEmpty();
        // The input mode is applied once for each opening, not for the loads that follow in the
        // same window. Until then isNew also holds back the skip timer.
        if (std::exchange(isNew, false)) OnInputMode(GameInputManager::curInputMode());
        OnReady();
        if (isFree && scriptBtnHelp) scriptBtnHelp->Hide();
    });
}

void PuzzlePanelBase::ShowPage(bool on) {
    if (auto* page = object().Child("Page")) page->SetActive(on);
}

/// No level could be read: the board that lies there is that of the game before.
void PuzzlePanelBase::LeaveEmpty() {
    for (auto& stop : std::exchange(stopListening, {})) stop();
    ShowPage(false);
}

void PuzzlePanelBase::BeginFree(std::initializer_list<Ref<Object>> ofLevels) {
    BeginLoad();
    // Must follow BeginLoad, which clears the flag.
    isFree = true;
    for (auto& button : {goSkip, goNextLevel, goPreLevel}) QvTool::QvExtension::Show(button, false);
    for (auto& one : ofLevels) QvTool::QvExtension::Show(one, false);
}

void PuzzlePanelBase::OnReady() {
    if (needsSelection()) DoDefaultSelection();
}

// A coroutine keeps its by-value parameters in its own frame, so `act` is still there after Later
// has returned. Captures of a temporary lambda would not be.
static Routine WaitAndDo(engine::Wait wait, std::function<void()> act) {
    co_await std::move(wait);
    act();
}
void PuzzlePanelBase::Later(engine::Wait wait, std::function<void()> act) {
    Start(WaitAndDo(std::move(wait), InRound(std::move(act))));
}

/// What comes after a solved level is on its way already; what a win sets off must not be dropped.
void PuzzlePanelBase::Restart() {
    if (state == State::Passed) return;
    if (!doFinished()) BeginRound();
    OnRestart();
}

// Tells the caller whether this solve counts. The first call sets Passed and returns true, and a
// second one before the next round returns false. After the win it returns true and leaves the
// state alone.
bool PuzzlePanelBase::Pass() {
    if (state == State::Passed || isSealed || IsCloseing()) return false;
    if (!doFinished()) state = State::Passed;
    return true;
}

void PuzzlePanelBase::End() { state = State::Won; }
void PuzzlePanelBase::KeepOpen() {
    if (IsCloseing()) return;  // the button is another window's by now
    End();
    UIPopupWindowCtrl::SetCloseButton(false);
    for (auto& button : {goSkip, goNextLevel, goPreLevel})
        if (button) SetActiveSafe(*button, false);
    if (!scriptBtnHelp) return;
    scriptBtnHelp->CheckAndClose();
    scriptBtnHelp->FadeOut();
}

/// Nothing that is still being shown may call back under the seal.
void PuzzlePanelBase::OnSkip() {
    // A level that was Passed goes back to Ready here, and then DoFinished takes the same way as a
    // real win.
    BeginRound();
    DoFinished();
}

void PuzzlePanelBase::DoFinished() {
    if (IsCloseing()) {
        FinishPuzzle::Log("Panel Finished Case: 关闭面板的同时，还响应了结束，此方法终止");
        return;
    }
    // The first finish wins; later calls do nothing until BeginLoad opens the seal. The check for
    // closing stands before it, so a refused finish doesn't use up the seal.
    if (std::exchange(isSealed, true)) return;
    KeepOpen();
    PlayFinishSound();
    Window()->SetAnimHideNameOnce(animNameFinish);
    ShowFinish();
}

void PuzzlePanelBase::ShowFinish() {
    if (!efFinish) {
        // Complete goes before the hiding, since the opener picks its event for a won or an
        // abandoned game when the window closes. It may also have opened another window on top;
        // then HidePanel would hide that one, and this window has to be named.
        Complete();
        return UIPopupWindowCtrl::IsCurrentWindow(object()) ? HidePanel() : UIPopupWindowCtrl::HideWindow(object());
    }
    // The effect may outlast the panel, so it holds a Ref and asks it first.
    auto done = [self = Ref(*this)] {
        if (self) self->Complete();
    };
    efFinish->object().IsWithin(object()) ? efFinish->Show(done, autoCloseDelay)
                                          : FinishPuzzle::Show(efFinish, object(), done, autoCloseDelay);
}

void PuzzlePanelBase::Complete() {
    // Emptied before the call, so the win is told once, even when KeepWin has been quicker than
    // the finish effect.
    if (auto tell = std::exchange(onComplete, nullptr)) tell();
}

/// The program may end before the win has been shown. The season may have stored its records just before.
void PuzzlePanelBase::KeepWin() {
    if (!doFinished() || !onComplete) return;
    // Complete lets the opener write its progress, so the save has to come after it.
    Complete();
    DynamicManager::SaveNow();
}

// ---- the skip button ------------------------------------------------------------------------------------------------

void PuzzlePanelBase::SetSkipTime(QvTool::EnableVariable<float> time, bool resetTimeParam) {
    // Without the reset the time already counted stays. With 40 of 60 seconds gone, the button
    // comes after 20 more; with the reset it takes the full 60.
    skipTime = time;
    if (resetTimeParam) curSkipTimeParam = 0;
    if (!time.enable && goSkip) SetActiveSafe(*goSkip, false);  // another opener may have brought it
}

void PuzzlePanelBase::ShowSkipAfter(const QvTool::EnableVariable<int>& tries, int done) {
    // With a value of 3 the button is hidden at 2 tries and shown at 3. The test for 0 keeps it
    // hidden before the first try, even where the value is 0.
    if (goSkip) SetActiveSafe(*goSkip, !doFinished() && done != 0 && tries.enable && done >= tries.value);
}

void PuzzlePanelBase::OnLateUpdate() {
    // Polled each frame for as long as the key is held, while the SwitchTab entry of `keys`
    // answers once when the action is performed.
    if (float tab = InputAct()["SwitchTab"].Axis(); tab != 0 && IsInFront(*this)) OnTabUpdate(tab);
    auto bar = UIItemCtrl::instance;
    // PutBack reads this value from the last late update. It still says that an item was held if
    // another listener of the same key has emptied the hand in the meantime.
    heldItem = inputType == GamePlayInputType::Puzzle_Item && bar && bar->selectedItem();
    if (cursorGroup) cursorGroup->SetCanvasEnable(!IsGamepad() || !PuzzleHelpPanel::IsShowing);
    // The time stands still until the first load is ready, and after the win.
    if (!goSkip || isNew || doFinished() || !skipTime.enable) return;
    curSkipTimeParam += engine::now.delta;
    if (curSkipTimeParam >= skipTime.value) SetActiveSafe(*goSkip, true);
}

// ---- keys -----------------------------------------------------------------------------------------------------------

struct PuzzlePanelBase::Key {
    const char* action;
    void (*answer)(PuzzlePanelBase&, const InputAction&);
};

static bool Shows(const Ref<Object>& button) { return button && button->ActiveInScene(); }

// ListenToKeys has already asked IsInFront when an answer runs; anything more is up to the entry.
// Restart and the four button presses don't ask inputState, so what they call has to decide for
// itself.
const std::vector<PuzzlePanelBase::Key> PuzzlePanelBase::keys = {
    {"Navigate",
     [](auto& panel, auto& action) {
         // One step for each push: the flag stays up until the action is canceled. A panel whose
         // NavigateIsContinuous is true gets every event instead.
         if (!panel.inputState() || (panel.isResponseNavigate && !panel.NavigateIsContinuous())) return;
         panel.isResponseNavigate = true;
         panel.OnNavigate(action.Value());
     }},
    {"BackPrevious", [](auto& panel, auto&) { panel.PutBack(); }},
    {"SwitchTab",
     [](auto& panel, auto& action) {
         if (panel.inputState()) panel.OnTab(action.Axis());
     }},
    {"ElementMove",
     [](auto& panel, auto& action) {
         if (std::exchange(panel.hasPushed, true)) return;  // a stick that wobbles tells of each direction it passes
         // The push is used up even when inputState refuses it. Closing the help with the stick
         // still held therefore moves nothing until it is let go.
         if (panel.inputState()) panel.OnElementMove(action.Value());
     }},
    {"Help",
     [](auto& panel, auto&) {
         if (panel.inputState() && panel.scriptBtnHelp && panel.scriptBtnHelp->TryClickHelp()) panel.OnHelpOpen();
     }},
    {"Restart",
     [](auto& panel, auto&) {
         if (panel.goRestart && panel.goRestart->Active()) panel.Restart();
     }},
    {"Skip",
     [](auto& panel, auto&) {
         if (!panel.doFinished() && Shows(panel.goSkip)) panel.OnSkip();
     }},
    {"NextLevel",
     [](auto& panel, auto&) {
         if (!panel.doFinished() && Shows(panel.goNextLevel)) panel.OnNextLevel();
     }},
    {"PreLevel",
     [](auto& panel, auto&) {
         if (!panel.doFinished() && Shows(panel.goPreLevel)) panel.OnPreLevel();
     }},
    {"SouthBtnPress", [](auto& panel, auto&) { panel.OnBtnSouth(); }},
    {"NorthBtnPress", [](auto& panel, auto&) { panel.OnBtnNorth(); }},
    {"WestBtnPress", [](auto& panel, auto&) { panel.OnBtnWest(); }},
    {"EastBtnPress", [](auto& panel, auto&) { panel.OnBtnEast(); }}};

void PuzzlePanelBase::ListenToKeys() {
    // Adds a listener and stores how to remove it, for OnDisable and LeaveEmpty to run. The event
    // is kept by reference, so it has to outlive the panel.
    auto listen = [this](auto& event, auto answer) {
        int number = event.Add(*this, answer);
        stopListening.push_back([&event, number] { event.Remove(number); });
    };
    for (auto& [action, answer] : keys)
        listen(InputAct()[action].performed, [this, answer](const InputAction& key) {
            if (IsInFront(*this)) answer(*this, key);
        });
    // The two resets don't ask IsInFront. A stick let go while another window lies on top would
    // otherwise still count as pushed afterwards.
    listen(InputAct()["Navigate"].canceled, [this](const InputAction&) { isResponseNavigate = false; });
    listen(InputAct()["ElementMove"].canceled, [this](const InputAction&) { hasPushed = false; });
    listen(GameInputManager::OnInputModeChange, [this](GameInput::InputMode mode) { OnInputMode(mode); });
    listen(CursorManager::eventOnChangePos, [this](Vec2 position) { OnCursorPosChange(position); });
}

void PuzzlePanelBase::EnableInput() {
    GamePlayInput::SwitchAction(inputType);
    // A puzzle played with items keeps the player's hand and the status display as they are.
    if (inputType == GamePlayInputType::Puzzle_Item) return;
    GameInput::Hand::LetGo();  // it was for the village
    UIGameElement::Hide();
}

void PuzzlePanelBase::OnInputMode(GameInput::InputMode mode) {
    if (cursorGroup) mode == GameInput::InputMode::Touch ? cursorGroup->Disable() : cursorGroup->Enable();
    if (selectedItem && mode != GameInput::InputMode::GamePad) selectedItem->DoDisable();
    if (mode == GameInput::InputMode::KeyboardMouse) OnKeyboardMouse();
    if (mode == GameInput::InputMode::GamePad) OnGamepad();
    if (mode == GameInput::InputMode::Touch) OnTouch();
}

/// The help keeps its own button selected.
void PuzzlePanelBase::OnGamepad() {
    if (!PuzzleHelpPanel::IsShowing) DoDefaultSelection();
}

/// Some keys say both "put it back" and "close". Whichever of the two comes first: once a frame.
bool PuzzlePanelBase::PutBack() {
    // The exchange gives the frame of the call before. If BackPrevious takes a piece back in frame
    // 100, OnInputClose in that frame gets the same true and leaves the window open. In frame 101
    // the question is asked afresh.
    if (std::exchange(putBackIn, engine::now.frame) == engine::now.frame) return hasPutBack;
    // Set before OnBackPrevious runs, so if that fails the answer remains false and the close goes
    // on.
    hasPutBack = heldItem;
    if (heldItem)
        UIItemCtrl::instance->CancelItem();
    else if (inputState())
        engine::Guard([this] { hasPutBack = OnBackPrevious(); }, *this);  // whatever is wrong, he can leave
    return hasPutBack;
}

/// By one that takes back as well. A gamepad has two buttons for the two.
static bool IsByKey() {
    auto keys = GameInputManager::DefaultInputAction();
    return keys && (keys->UI()["Cancel"].PerformedNow() ||
                    (keys->UI()["Back"].PerformedNow() && !GameInputManager::IsGamePad()));
}

// With another window on top, that one is closed. Otherwise the order of the tests matters: a key
// first tries to take back, then the panel's own StepBack may use the call up, and only then does
// the window hide. A close that isn't by key skips PutBack.
void PuzzlePanelBase::OnInputClose() {
    if (!IsInFront(*this)) {
        if (PuzzleHelpPanel::IsShowing) OnHelpPanelCallHide();
        HidePanel();
    } else if (inputState() && !(IsByKey() && PutBack()) && !StepBack()) {
        HidePanel();
    }
}

// ---- sounds ---------------------------------------------------------------------------------------------------------

void PuzzlePanelBase::PlayOpenSound() { PlaySound(soundOpenDelay, soundOpen, volumePercentOnOpen()); }
void PuzzlePanelBase::PlayFinishSound() { PlaySound(soundOnFinishDelay, soundOnFinish, volumePercentOnFinish()); }
void PuzzlePanelBase::PlayCloseSound() {
    if (!dontPlayCloseOnFinished || !doFinished()) PlaySound(soundCloseDelay, soundClose, volumePercentOnClose());
}
void PuzzlePanelBase::PlayDisableSound() { PlaySound(GlobalParams::GetString("soundDiable_Puzzle"), 1); }
void PuzzlePanelBase::ShowReason(Object& reason, float size) {
    // The scale read below is taken as the one to come back to. Starting again in mid-swell would
    // take the swollen size for it, and the object would grow with each call.
    if (auto swells = reason.Get<QvTool::TweenScale>(); swells && swells->Enabled()) return;
    QvTool::QvTweenParams twice(0.9f);
    // The curve runs 0, 1, 0, 1, 0: two swells, ending at the starting scale. With a size of 1.2,
    // a scale of 1 peaks at 1.2 twice.
    twice.animationCurve = engine::Curve{{{0, 0}, {0.2f, 1}, {0.5f, 0}, {0.7f, 1}, {1, 0}}};
    auto scale = reason.LocalScale();
    QvTool::QvTweenExtension::QvScale(reason, scale, {scale.x * size, scale.y * size, scale.z}, twice);
}

void PuzzlePanelBase::PlaySound(const std::string& name, float volume) {
    if (volume > 0) SoundManager::PlaySoundCommon(name, {.volume = SoundManager::ExternalSoundVolume() * volume});
}
void PuzzlePanelBase::PlaySound(float delay, const std::string& name, float volPercent) {
    if (!name.empty()) QvTool::QvExtension::LaunchForWaitSecond(*this, delay, [=] { PlaySound(name, volPercent); });
}
void PuzzlePanelBase::PlaySound(float delay, const QvTool::SoundReference& sound) {
    if (!sound.IsNullOrEmpty()) QvTool::QvExtension::LaunchForWaitSecond(*this, delay, [sound] { sound.Play(); });
}

// ---- the cursor -----------------------------------------------------------------------------------------------------

Vec3 PuzzlePanelBase::CursorPlace() { return CursorCtrl::GetCursorPos(); }
bool PuzzlePanelBase::needsSelection() const { return GameInputManager::NeedsSelection(); }

void PuzzlePanelBase::MoveCursor(Vec3 position, float time) {
    if (IsMobilesPlatform()) return;
    if (time <= 0) return CursorCtrl::SetCursorPos(position.xy());
    StaticQvTimeCount::DoQvTimeCount(*this, time,
                                     [from = CursorCtrl::GetCursorPos(), to = position.xy()](float now, float sum) {
                                         CursorCtrl::SetCursorPos(engine::Lerp(from, to, engine::Fraction(now, sum)));
                                     });
}

Vec3 PuzzlePanelBase::CalcRtSelectPos(const Component& view) const {
    auto area = view.object().Get<engine::UIRect>();
    // Half the way from the view's position to its bottom right corner: with the corner 40 right
    // and 40 down, the offset is 20 right and 20 down. A view without a UIRect gets no offset.
    return area ? (QvTool::QvExtension::WorldButtomRight(*area) - view.object().Position()) * 0.5f : Vec3();
}

void PuzzlePanelBase::OnSelectItemWithGamePad(const Component& view, bool calcOffset) {
    if (!IsGamepad()) return;
    if (selectedItem) selectedItem->SetToTarget(Ref<Object>(view.object()));
    // Worked out from the first view that asks for it and then kept for the others. An offset that
    // is already set is left alone, and it is added below even when calcOffset is false.
    if (calcOffset && selectOffset == Vec3()) selectOffset = CalcRtSelectPos(view);
    MoveCursor(view.object().Position() + selectOffset, 0.1f);
}

void PuzzlePanelBase::ShowCursor() {
    if (auto cursor = CursorManager::instance()) cursor->ShowCurrent();
}

// ---- what the player carries ----------------------------------------------------------------------------------------

bool PuzzlePanelBase::IsPuzzleCursor() { return GamePlayInput::curInputType() == GamePlayInputType::Puzzle_Cursor; }

void PuzzlePanelBase::DoPickUp(std::function<void()> click) { CursorCtrl::PickUp(std::move(click)); }
void PuzzlePanelBase::DoPressDown(std::function<void()> click) { CursorCtrl::PressDown(std::move(click)); }

void PuzzlePanelBase::EnableMoveCursor(float speed) {
    // A mark that is already set means the cursor has been freed before, and doing it twice is
    // needless. Other input than a gamepad, and the Puzzle_Cursor type, keep their ways of moving.
    if (pickUpGamePadMark || !IsGamepad() || IsPuzzleCursor()) return;
    GamePlayInput::SetEnable(GamePlayInput::ActCursor(), true);
    DisableNavigate();
    CursorCtrl::SetMoveSpeed(speed);
}
void PuzzlePanelBase::DoPickUpAndEnableMoveCursor(float speed, std::function<void()> click) {
    if (IsMobilesPlatform()) return;
    DoPickUp(std::move(click));
    EnableMoveCursor(speed);
}
// Unlike the pick-up, the press is passed on for mobiles too.
void PuzzlePanelBase::DoPressDownAndEnableMoveCursor(float speed, std::function<void()> click) {
    DoPressDown(std::move(click));
    EnableMoveCursor(speed);
}

void PuzzlePanelBase::DisableNavigate() {
    GameInputManager::DisableDefaultAction();
    // Tells DoPickDown, and OnDisable if the window goes first, that the default action has to be
    // switched on again.
    pickUpGamePadMark = true;
}

void PuzzlePanelBase::DoPickDown() {
    CursorCtrl::DoDefault();
    // The cursor is reset in any case, the rest only if DisableNavigate has run. A second call
    // thus can't switch anything twice.
    if (!std::exchange(pickUpGamePadMark, false)) return;
    GamePlayInput::SetEnable(GamePlayInput::ActCursor(), false);
    GameInputManager::EnableDefautAction();
    CursorCtrl::StopMoveSpeed();
}

REGISTER(Puzzle::PuzzlePanelBase)

}  // namespace Puzzle
