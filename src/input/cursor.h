#pragma once
#include <functional>

#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"
#include "input/controls.h"
#include "input/input_mode.h"
#include "tool_core/scene/singleton.h"
#include "tool_core/tables/data_table.h"

// The game draws its own pointer, so that a gamepad can move it, too. Its pictures are in templates/cursor.
namespace QvTool {

class CursorManager;

/// One picture of a cursor. Let none of its graphics take the pointer, or nothing else is ever touched.
class CursorItem : public Component {
public:
    Event<> eventOnEnter, eventOnExit;
    void OnStateEnter() { eventOnEnter.Raise(); }
    void OnStateExit() { eventOnExit.Raise(); }
    DESCRIBE(CursorItem, (Component), (eventOnEnter, eventOnExit, OnStateEnter, OnStateExit))
};

/// A look of the cursor: a picture for each state that it can be in.
class CursorGroup : public Component {
public:
    struct CursorData {
        std::string stateName;
        Ref<CursorItem> item;
        DESCRIBE(CursorData, (), (stateName, item))
    };
    using TabelCursorData = DataTable<CursorData>;

    Ref<CursorItem> cursorDefault, cursorPressed;
    TabelCursorData tabelCursorData;  ///< Further states: "PickUp", "Left" ...

    static Ref<CursorManager> Manager();
    static bool IsEnable();

    Ref<CursorItem> CurrentItem() const { return mCurShow ? mCurShow : cursorDefault; }
    void SetCurrentItem(Ref<CursorItem>);  ///< None: the default one.
    Ref<CursorItem> GetCursorItem(const std::string& state) const;
    void SwitchState(const std::string& state);  ///< Nothing, where it has no picture for it.
    void SwitchDefaultState() { SetCurrentItem(cursorDefault); }
    void OnSelected();  ///< It becomes the manager's current one.

private:
    Ref<CursorItem> mCurShow;
    DESCRIBE(CursorGroup, (Component), (cursorDefault, cursorPressed, tabelCursorData, SwitchState, SwitchDefaultState))
};

/// A look that a panel brings along: the cursor has it while this is on, and then the one from before. Another panel
/// may open over it with a look of its own.
class CursorGroup_Dynamic : public CursorGroup {
public:
    Ref<engine::Canvas> mCanvas;  ///< Its own; may be none.

    Ref<engine::Canvas> CurCanvas() const { return mCanvas; }
    static bool ManagerIsEnabled() { return IsEnable(); }
    void Enable();
    void Disable();
    void SetCanvasEnable(bool isEnable);  ///< Only whether it is drawn.

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;
    void OnDestroy() override { Leave(); }

private:
    void Leave();
    void GiveBack();
    Ref<CursorGroup> preCursorGroup;
    DESCRIBE(CursorGroup_Dynamic, (CursorGroup), (mCanvas, Enable, Disable, SetCanvasEnable))
};

enum class CursorDisplayMode {
    RealMouse,  ///< It follows the mouse.
    Simulation  ///< Code places it.
};
BOOST_DESCRIBE_ENUM(CursorDisplayMode, RealMouse, Simulation)

/// Decides how the pointer looks, where it is, and whether the system's own one shows instead.
class CursorManager : public Singleton<CursorManager> {
public:
    static constexpr const char *State_Default = "Default", *State_Pressed = "Pressed";
    struct CursorGroupData {
        std::string name;
        Ref<CursorGroup> item;
        DESCRIBE(CursorGroupData, (), (name, item))
    };
    using TabelCursorGroup = DataTable<CursorGroupData>;

    bool launchOnAwake = true;  ///< The default group shows from the start.
    Ref<CursorGroup> defaultCursorGroup;
    TabelCursorGroup tabelCursorGroup;  ///< Those that have names.
    bool dontDestroy = false;
    bool isListenerMousePress = true;  ///< The left mouse button makes it look pressed.
    bool disableOnMobils = true, hideOnTouchInput = true;
    bool isLog = false;

    /// Made from the template of the resource assets by its first use; none, where they have no such template.
    static Ref<CursorManager> instance();
    static inline Ref<CursorManager> LastInstance;
    static inline StaticEvent<engine::Vec2> eventOnChangePos;  ///< In window pixels. What follows the pointer listens.
    static inline bool IsMobile = false;
    static bool IsEnable();
    static bool IsTouchPlatform();
    static void SetActiveState(bool active);
    static void RefreshEvent();  ///< The pointer stands still, but the scene beneath it has moved.

    // How it looks.
    Ref<CursorGroup> curShowCG() const { return mCurShow; }
    void SetCurrentCursor(Ref<CursorGroup>);  ///< None: the system's own pointer.
    void SwitchDefaultGroup() { SetCurrentCursor(defaultCursorGroup); }
    void SwitchGroup(const std::string& name);
    void SetState(const std::string& state);  ///< "Default", "Pressed", "PickUp", "Left" ...
    const std::string& LastState() const { return lastState; }
    void SetPressedState() { SetState(State_Pressed); }
    void SetDefaultState() { SetState(State_Default); }
    void SetStateAndIgnoreListener(const std::string& state);  ///< It stays so, whatever the mouse button does.
    void SetStateAndEnableListener(const std::string& state);

    // Whether it shows.
    void HideCurrent();
    void ShowCurrent();
    void HideHardwareCursor();
    void ShowHardwareCursor();
    bool IsShowing() const;
    bool IsHiding() const { return isHiding; }  ///< Right now: its group goes off, but stays the current one.

    // Where it is, in window pixels, and what lies there.
    engine::Vec2 GetCursorPos() const;
    void SetCursorPos(engine::Vec3 position);    ///< Only one that code places.
    static constexpr int simulatedPointer = -1;  ///< Its number in events, where the mouse has 0.
    static engine::PointerEvent& simulationPointerData() { return engine::EventOf(simulatedPointer); }
    engine::Hit CheckRaycastObjects(engine::Vec2 position);
    engine::Hit CheckRaycastObjects() { return CheckRaycastObjects(GetCursorPos()); }

    bool IsRealMouse() const { return displayMode == CursorDisplayMode::RealMouse; }
    bool IsSimulation() const { return displayMode == CursorDisplayMode::Simulation; }
    void SetDisplayMode(CursorDisplayMode mode) { displayMode = mode; }
    bool IsListenerMouse() const { return isListenerMousePress && !ignoreListener; }
    Ref<engine::Canvas> CurCanvas() const { return object().Get<engine::Canvas>(); }

    bool IsDontDestroy() override { return dontDestroy; }
    void Init() override;
    void OnUpdate() override;

private:
    Ref<CursorGroup> mCurShow;
    CursorDisplayMode displayMode = CursorDisplayMode::RealMouse;
    bool curIsPressed = false, ignoreListener = false, hardwareCursorIsShowing = true, isHiding = false;
    std::string lastState;
    DESCRIBE(CursorManager, (Singleton<CursorManager>),
             (launchOnAwake, defaultCursorGroup, tabelCursorGroup, dontDestroy, isListenerMousePress, disableOnMobils,
              hideOnTouchInput, isLog, SwitchDefaultGroup, SwitchGroup, SetState, HideCurrent, ShowCurrent,
              SetActiveState))
};

}  // namespace QvTool

namespace GameInput {

/// Makes a mouse of the gamepad and the confirm keys: the stick moves the cursor, the button presses what lies under
/// it, drags and drops. It also looks as the player's hand does, also for whoever holds no thing in it but wants to be
/// told when the button is let go, or the player changes to another device. See input/hand.h.
///     CursorCtrl::PressDown([this] { EndStroke(); });
class CursorCtrl : public Singleton<CursorCtrl> {
public:
    float moveSpeed = 100;                        ///< Pixels a second...
    float speedHeight = 0;                        ///< ...in a window of this height, and as fast in others; 0: in all.
    Ref<Object> trsLeftTop, trsRightButtom;       ///< Corners that it can't pass.
    static inline bool useScreenLimit = false;    ///< The corners of its own rectangle count instead.
    static inline bool disableIfGamepad = false;  ///< Something else moves it for the gamepad.

    static engine::Vec2 GetCursorPos();
    static void SetCursorPos(float x, float y) { SetCursorPos({x, y}); }
    static void SetCursorPos(engine::Vec2);  ///< The mouse goes there as well.
    void Show();
    void Hide() { HideCursor(); }
    static void HideCursor();
    static void HideCursorWithGamePad();

    // The hand. A callback runs at the next release, if that comes two frames later or more; it ends by DoDefault.
    static void PickUp(std::function<void()> onUpEvent);     ///< As if it carried something.
    static void PressDown(std::function<void()> onUpEvent);  ///< As if it held something down.
    static void DoDefault();                                 ///< It is empty; what it held is forgotten.
    static void ShowHand();  ///< The cursor looks again as the hand does, after it has looked otherwise for a while.
    static bool CanCallPressUpEvent();
    static void DoPressUpEvent();
    static bool CanBeMoved();  ///< By gamepad and arrow keys. Menus have no keys for it.
    static bool IsPressing();  ///< The confirm button holds something, or presses into the void.

    // How fast it is, while something is carried.
    static void SetMoveSpeed(float speed);
    static void StopMoveSpeed();

    void ExternalDoPreeDown();  ///< Presses for a moment, without a click.
    static engine::PointerEvent& lastData() { return QvTool::CursorManager::simulationPointerData(); }

    static bool IsDisableMoveGamePad() { return GameInputManager::IsGamePad() && disableIfGamepad; }
    static Ref<QvTool::CursorManager> Manager() { return QvTool::CursorManager::instance(); }
    static std::shared_ptr<DefaultInputActions> ActCursor() { return GameInputManager::DefaultInputAction(); }

    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    engine::Rect Limits() const;
    bool SelectionLeads() const;
    void WatchSelection();
    void Move(engine::Vec2 direction);
    void OnPress(bool pressed);
    void OnInputModeChange(InputMode);
    void FollowMode(InputMode);
    void ComeOrGo();

    bool wasNeeded = true;
    Ref<Object> lastSelected;     // the control that keys speak to,
    bool selectionIsNew = false;  // and whether the cursor has stood still since keys or code chose it
    engine::Vec2 lastPos;
    DESCRIBE(CursorCtrl, (Singleton<CursorCtrl>),
             (moveSpeed, speedHeight, trsLeftTop, trsRightButtom, Show, Hide, DoDefault, SetMoveSpeed, StopMoveSpeed,
              ExternalDoPreeDown))
};

}  // namespace GameInput
