#pragma once
#include "engine/ui/navigation.h"
#include "input/controls.h"
#include "tool_core/scene/singleton.h"

namespace GameInput {

BOOST_DEFINE_ENUM_CLASS(InputMode, KeyboardMouse, GamePad, Touch)

/// Knows which device the player uses: whatever started the last action. Buttons, prompts and cursors follow it.
/// The mode can be read before the manager exists; it then fits the machine.
class GameInputManager : public Singleton_Dynamic<GameInputManager> {
public:
    static inline StaticEvent<InputMode> OnInputModeChange;
    static inline bool CheckTouchWithOutMobiles = false;  ///< Touch counts on every machine.

    static InputMode curInputMode();
    static void SetInputMode(InputMode);  ///< Tells everybody inside the call, if it is another one.
    static bool IsKeyMouse() { return curInputMode() == InputMode::KeyboardMouse; }
    static bool IsGamePad() { return curInputMode() == InputMode::GamePad; }
    static bool IsTouch() { return curInputMode() == InputMode::Touch; }
    static bool NeedsSelection() { return IsGamePad() || engine::navigation.leads; }  ///< He uses keys or a gamepad.
    static bool IsMobiles();
    static InputMode GetModeWithPlatform();

    static std::shared_ptr<DefaultInputActions> DefaultInputAction();  ///< None before the manager exists.
    static engine::Navigation& uiModule() { return engine::navigation; }

    /// A puzzle that takes the direction keys for itself switches them off for controls, and on again. Not on phones.
    static void EnableDefautAction();
    static void DisableDefaultAction();

    static void SystemCheck(const engine::InputAction& started);
    static void CustomCheck();  ///< Asks every device whether it is in use; the last one that is wins.

    void OnCreate() override;
    bool IsDontDestroy() override { return true; }
    DESCRIBE(GameInputManager, (Singleton_Dynamic<GameInputManager>), ())
};

}  // namespace GameInput
