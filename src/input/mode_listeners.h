#pragma once
#include "engine/text/text.h"
#include "input/input_mode.h"

// Scenes follow the player's device without code. Each part has a field for a gamepad, for mouse and keyboard, and for
// fingers:
//     {"GameInput.GameInputActive": {"goGamePad": "Pad prompt", "goKeyMouse": "Key prompt"}}
namespace GameInput {

/// Base of what follows the player's device. While it is switched on it hears of every change, and first of the present
/// mode.
class GameInputListener : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    virtual void OnInputModeChange(InputMode) = 0;

private:
    int listening = 0;
    DESCRIBE(GameInputListener, (Component), ())
};

/// Shows the object of the present device in place of the others.
class GameInputActive : public GameInputListener {
public:
    Ref<Object> goGamePad, goKeyMouse, goTouch;

    Ref<Object> curShow() const { return mShow; }
    void SetCurShow(Ref<Object>);
    void OnEnable() override;
    void OnInputModeChange(InputMode) override;

private:
    Ref<Object> mShow;
    DESCRIBE(GameInputActive, (GameInputListener), (goGamePad, goKeyMouse, goTouch, mShow))
};

/// Shows the object of every device that the player has used, and that of the machine's own.
class GameInputAddActive : public GameInputListener {
public:
    Ref<Object> goGamePad, goKeyMouse, goTouch;

    void OnFirstFrame() override { OnInputModeChange(GameInputManager::GetModeWithPlatform()); }
    void OnInputModeChange(InputMode) override;
    DESCRIBE(GameInputAddActive, (GameInputListener), (goGamePad, goKeyMouse, goTouch))
};

/// Calls what the scene has wired.
class GameInputModeEvent : public GameInputListener {
public:
    Event<> eventOnGamePad, eventOnKeyMouse, eventOnTouch;

    void OnInputModeChange(InputMode) override;
    DESCRIBE(GameInputModeEvent, (GameInputListener), (eventOnGamePad, eventOnKeyMouse, eventOnTouch))
};

/// Names the control on which keys and gamepad begin, and selects it at once for players of the chosen devices.
class GameInputDefaultSelect : public GameInputListener, public engine::SelectionStart {
public:
    Ref<Object> goTarget;
    bool applyKeyboard = false, applyGamepad = false, applyTouch = false;

    void OnInputModeChange(InputMode) override;
    void SelectFirst() override;
    void DoSelect();
    DESCRIBE(GameInputDefaultSelect, (GameInputListener), (goTarget, applyKeyboard, applyGamepad, applyTouch, DoSelect))
};

/// Chooses which keys step from control to control: a book is leafed through with the stick, a puzzle takes the
/// direction keys for itself. Every scene begins with all of them. In a scene without this part nothing happens.
class InputModeSupport : public Singleton<InputModeSupport> {
public:
    std::string navigateAll = "UI/NavigateAll", navigateButton = "UI/NavigateButton",
                navigateStick = "UI/NavigateStick";  ///< Names of actions.

    static engine::Navigation& uiModule() { return engine::navigation; }
    static void EnableNavigateAll();
    static void EnableNavigateButton();  ///< Keys and the directional pad.
    static void EnableNavigateStick();
    static void DiableNavigate();
    static void EnableDefautAction();  ///< The whole of it, clicks included. Not on phones.
    static void DisableDefaultAction();

    void Init() override;
    DESCRIBE(InputModeSupport, (Singleton<InputModeSupport>),
             (navigateAll, navigateButton, navigateStick, EnableNavigateAll, EnableNavigateButton, EnableNavigateStick,
              DiableNavigate, EnableDefautAction, DisableDefaultAction))
};

/// Tells on the screen what the game takes the player's device for.
class GameInputLog : public Component {
public:
    Ref<engine::Text> textLog;
    void OnUpdate() override;
    DESCRIBE(GameInputLog, (Component), (textLog))
};

}  // namespace GameInput
