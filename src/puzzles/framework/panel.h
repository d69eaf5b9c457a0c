#pragma once
#include "audio/sound_requests.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "puzzles/framework/finish.h"
#include "puzzles/framework/help.h"
#include "tool_core/enable_variable.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"
#include "ui/selection_feedback.h"

/// The table on which puzzles are played: a window over the scene, with the buttons, keys and sounds that all of them
/// share. The template puzzles/frame has all its parts; a kind of puzzle puts its board on it. Which class it derives
/// from depends on what it plays:
///     PuzzlePanel<Self>                           one board of its own
///     PuzzleLevelPanel<Self, Level>               a series of levels        level_panel.h
///     PuzzleGridPanel<Self, Level, Cell, View>    levels with rows and columns, a view for each cell   grid_panel.h
///     CarryingPanel<any of these, View>           the same with pieces that are carried                carrying.h
/// An opener in the scene or in a menu opens it: openers.h.
///
/// May the board be touched? `canInput()` says so, to the kind as to its views. A kind only tells what it does:
///     Busy();            pieces fly, somebody else has his turn, something is shown
///     Ready();           that is over
///     KeepOpen();        the winning move is made, and what it sets off still has to be seen
///     DoFinished();      it has been seen: the seal comes, and the win counts
/// A series of levels says Solved() and ToNextLevel() in place of the last two. Whatever comes too late does no harm: a
/// board that is won never becomes ready again, until it is loaded anew.
namespace Puzzle {

class PuzzlePanelBase : public Component, public engine::SelectionStart {
public:
    using Finished = std::function<void()>;

    // ---- what a scene author sets ----

    GameInput::GamePlayInputType inputType = GameInput::GamePlayInputType::Puzzle;  ///< Puzzle_Item: with the item bar.
    float autoCloseDelay = 5;  ///< Seconds from the win, all shown, to the close; 0: it waits for a click.
    Ref<FinishPuzzle> efFinish;
    Ref<OnClickPuzzleHelp> scriptBtnHelp;
    Ref<Object> helpContentTemplate, helpContentTemplateOverridePC;
    Ref<Object> goRestart, goSkip, goNextLevel, goPreLevel;  ///< Each with a button on it or below it.
    QvTool::EnableVariable<float> skipTime;                  ///< Seconds of play until "skip" shows.
    Ref<QvTool::CursorGroup_Dynamic> cursorGroup;            ///< Its own look of the cursor; none: the usual one.
    Ref<GameInput::UISelectedItem> selectedItem;             ///< A frame around the view that a gamepad has selected.
    bool sceneStaysSharp = false;                            ///< Behind the window, and in its own materials.
    std::string animNameShowAfterFirst, animNameFinish;      ///< Of the window: later openings, the close after a win.
    std::string soundOpen, soundClose, soundOnFinish;
    float soundOpenDelay = 0, soundCloseDelay = 0, soundOnFinishDelay = 0;
    bool dontPlayCloseOnFinished = false;
    QvTool::SoundReference soundPointerDown, soundPointerUp;  ///< For presses on the board.

    // ---- may the board be touched? ----

    bool canInput() const { return state == State::Ready && inputState(); }
    bool inputState() const;  ///< Keys, help and close are heard: not won, no help over it, not closing.
    bool doFinished() const { return state == State::Won; }
    bool IsCloseing() const;
    void Ready();
    void Busy();

    // ---- rounds ----

    /// What a timer, tween or machine calls later. It is dropped once the round is over, which lasts from the load of a
    /// level to the next load, a restart, a skip or the close: no game calls back into the next one.
    ///     QvMoveTo(tile, to, 0.1f, InRound([this] { CheckLegal(); }));
    template<class Act>
    auto InRound(Act act) {
        return [self = Ref(*this), began = round, act = std::move(act)](auto&&... values) mutable {
            if (self && self->round == began) act(values...);
        };
    }
    /// The same after a wait: Later(Seconds(0.5f), [this] { ServeNext(); });
    void Later(engine::Wait, std::function<void()> act);

    // ---- the end ----

    void KeepOpen();            ///< Won, but something still plays before DoFinished: nobody touches or leaves it.
    virtual void DoFinished();  ///< The puzzle is won. Once for each load; later calls do nothing.
    virtual void HidePanel();   ///< Closes the window on top.
    Finished onComplete;        ///< Whoever began the game hears of the win, once.
    Finished onClosePanel;      ///< The window begins to go.

    // ---- the skip button: after a time, by skipTime, or after so many tries ----

    void SetSkipTime(QvTool::EnableVariable<float>, bool resetTimeParam);
    void ShowSkipAfter(const QvTool::EnableVariable<int>& tries, int done);  ///< 0 done: it goes.

    // ---- what a kind answers; all are empty unless it says otherwise ----

    virtual void OnStart();             ///< Before its first frame. The first level is loaded by then.
    virtual void OnReady();             ///< The window shows what was laid out: two frames after each opening and load.
    virtual void OnWindwowDoClose() {}  ///< The window begins to go.
    virtual void OnRestart() {}
    virtual void OnSkip();
    virtual void OnNextLevel() {}
    virtual void OnPreLevel() {}
    virtual int GetCurLevelIndex() const { return 0; }
    virtual void DoDefaultSelection() {}  ///< Keys and gamepad begin on the board.
    void SelectFirst() override { DoDefaultSelection(); }

    virtual void OnGamepad();          ///< The player's device, just before the first OnReady
    virtual void OnKeyboardMouse() {}  ///< and whenever it changes.
    virtual void OnTouch() {}
    virtual void OnCursorPosChange(engine::Vec2) {}

    // Keys, while the board may be touched. Face buttons come in any case.
    virtual bool NavigateIsContinuous() const { return true; }  ///< False: one OnNavigate for each push.
    virtual void OnNavigate(engine::Vec2) {}
    // A gamepad's arrow buttons say the same as its left stick, if GameInput.OnClickNavigateButton passes them on.
    void OnMoveUp() { OnArrowButton({0, 1}); }
    void OnMoveDown() { OnArrowButton({0, -1}); }
    void OnMoveLeft() { OnArrowButton({-1, 0}); }
    void OnMoveRight() { OnArrowButton({1, 0}); }
    virtual bool OnBackPrevious() { return false; }  ///< Puts back what is in hand. False: there was nothing.
    virtual void OnTab(float) {}
    virtual void OnTabUpdate(float) {}           ///< In every frame while the key is held.
    virtual void OnElementMove(engine::Vec2) {}  ///< Once for each push of the right stick.
    virtual void OnBtnEast() {}
    virtual void OnBtnWest() {}
    virtual void OnBtnNorth() {}
    virtual void OnBtnSouth() {}
    virtual void OnHelpOpen() {}
    virtual void OnHelpPanelCallHide() {}

    /// The player wants to leave, by whatever device: a key puts back what is in hand; then the help goes, else an
    /// inner page, else the puzzle.
    virtual void OnInputClose();
    virtual bool StepBack() { return false; }  ///< Leaves the inner page. False: there was none.

    // ---- sounds ----

    virtual float volumePercentOnOpen() const { return 1; }
    virtual float volumePercentOnClose() const { return 1; }
    virtual float volumePercentOnFinish() const { return 1; }
    virtual float volumePercentOnDown() const { return 1; }
    virtual float volumePercentOnUp() const { return 1; }
    virtual void PlayOpenSound();
    virtual void PlayFinishSound();
    virtual void PlayCloseSound();
    void PlayPointerDownSound() { soundPointerDown.Play(volumePercentOnDown()); }
    void PlayPointerUpSound() { soundPointerUp.Play(volumePercentOnUp()); }
    static void PlayDisableSound();                       ///< That can't be done.
    static void ShowReason(Object&, float size = 1.25f);  ///< For this it can't: it swells twice.
    static void PlaySound(const std::string& name, float volume);
    void PlaySound(float delay, const std::string& name, float volPercent);
    void PlaySound(float delay, const QvTool::SoundReference&);

    // ---- the cursor and the selection ----

    static bool IsGamepad() { return GameInput::GameInputManager::IsGamePad(); }
    static bool IsMobilesPlatform();
    static bool IsPuzzleCursor();
    void MoveCursor(engine::Vec3 position, float time);               ///< Not on phones, like the next ones.
    void OnSelectItemWithGamePad(const Component&, bool calcOffset);  ///< The cursor goes to a selected view.
    virtual engine::Vec3 CalcRtSelectPos(const Component&) const;     ///< Beside the middle of it.
    static void ShowCursor();

    template<class T>
    Ref<T> DoRecentSelection(const QvTool::ComponentPool<T>& pool) {  ///< The view nearest to the cursor.
        return Select(pool.GetRecentItem(CursorPlace()));
    }
    template<class T>
    Ref<T> DoCenterSelection(const QvTool::ComponentPool<T>& pool) {
        return Select(pool.GetCenterItem());
    }

    // What the player carries. The callback runs at the next release; meanwhile a gamepad moves the cursor.
    static void DoPickUpAndEnableMoveCursor(float speed, std::function<void()> click);
    static void DoPressDownAndEnableMoveCursor(float speed, std::function<void()> click);
    static void DoPickUp(std::function<void()> click);
    static void DoPressDown(std::function<void()> click);
    static void EnableMoveCursor(float speed);  ///< Of a gamepad, until the hand is empty.
    static void DisableNavigate();
    static void DoPickDown();  ///< The hand is empty.
    static inline bool pickUpGamePadMark = false;
    static engine::ActionMap& InputAct() { return GameInput::GamePlayInput::ActPuzzle(); }

    static bool SceneStaysSharp() { return last && last->IsOn() && last->sceneStaysSharp; }  ///< Right now.

    // Whoever overrides these calls them first.
    void SetUpDefaults() override;  ///< The parts of the frame.
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnLateUpdate() override;
    void OnPause() override { KeepWin(); }
    void OnQuit() override { KeepWin(); }
    void OnDisable() override;

protected:
    virtual void LoginButtonEvent(Ref<Object> goParent, std::function<void()> action);
    virtual void EnableInput();
    virtual void BeginRound();  ///< What the last one still waits for is dropped.
    void BeginLoad();           ///< A new round that can be won, as after each opening.
    /// One in which nothing can be won: the player makes something of his own. What only levels have is away: help,
    /// "skip", the ways to other levels, and what the kind has for them.
    void BeginFree(std::initializer_list<Ref<Object>> ofLevels);
    virtual bool HasGame() const { return true; }  ///< False: no level could be read. Free games have none.
    bool Pass();      ///< The level has been solved. False: it has passed already, or all is won.
    void End();       ///< The game is over, and the player may leave.
    void Complete();  ///< Tells `onComplete`.
    bool IsSealed() const { return isSealed; }  ///< DoFinished was called.
    bool needsSelection() const;                ///< The player uses keys or a gamepad.

private:
    struct Key;
    static const std::vector<Key> keys;
    enum class State { Ready, Busy, Passed, Won };
    void ShowPage(bool on);
    void LeaveEmpty();
    void Restart();
    bool PutBack();
    void ListenToKeys();
    void OnInputMode(GameInput::InputMode);
    void OnArrowButton(engine::Vec2 direction) {
        if (IsGamepad() && inputState()) OnNavigate(direction);
    }
    void ShowFinish();
    void KeepWin();
    Ref<QvTool::UIPopupWindowPanel> Window() const { return object().Get<QvTool::UIPopupWindowPanel>(); }
    Ref<Object> HelpContent() const;
    static engine::Vec3 CursorPlace();
    template<class T>
    Ref<T> Select(Ref<T> view) const {
        if (!view || !object().ActiveInScene()) return {};
        QvTool::QvExtension::SetToSelection(view);
        return view;
    }

    static inline Ref<PuzzlePanelBase> last;
    std::vector<std::function<void()>> stopListening;
    std::uint64_t round = 0;
    State state = State::Ready;
    bool isSealed = false;
    engine::RoutineNumber gettingReady = 0;
    bool isNew = false;   // opened, and not ready yet
    bool isFree = false;  // nothing can be won
    bool isResponseNavigate = false, hasPushed = false;
    std::uint64_t putBackIn = 0;  // the number of a frame,
    bool hasPutBack = false;      // and whether there was something
    bool heldItem = false;        // from the item bar, in the last frame
    float curSkipTimeParam = 0;
    engine::Vec3 selectOffset;
    DESCRIBE(PuzzlePanelBase, (Component),
             (inputType, autoCloseDelay, efFinish, scriptBtnHelp, helpContentTemplate, helpContentTemplateOverridePC,
              goRestart, goSkip, goNextLevel, goPreLevel, skipTime, cursorGroup, selectedItem, sceneStaysSharp,
              animNameShowAfterFirst, animNameFinish, soundOpen, soundOpenDelay, dontPlayCloseOnFinished, soundClose,
              soundCloseDelay, soundOnFinish, soundOnFinishDelay, soundPointerDown, soundPointerUp, inputState,
              SetSkipTime, DoFinished, HidePanel, OnInputClose, OnMoveUp, OnMoveDown, OnMoveLeft, OnMoveRight,
              PlayOpenSound, PlayFinishSound, PlayCloseSound, PlayPointerDownSound, PlayPointerUpSound,
              PlayDisableSound))
};

/// Views and helpers reach their game through `instance`, the panel of that kind which was opened last.
template<class TPanel>
class PuzzlePanel : public PuzzlePanelBase {
public:
    static Ref<TPanel> instance() { return lastCtrl; }
    void OnEnable() override {
        lastCtrl = static_cast<TPanel&>(*this);
        PuzzlePanelBase::OnEnable();
    }

private:
    static inline Ref<TPanel> lastCtrl;
    DESCRIBE(PuzzlePanel, (PuzzlePanelBase), ())
};

}  // namespace Puzzle
