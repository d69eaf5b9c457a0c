#pragma once
#include "input/input_mode.h"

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

/// Selects a control for players whose device needs one to begin with, and again if they walk on from nowhere.
class GameInputDefaultSelect : public GameInputListener {
public:
    Ref<Object> goTarget;
    bool applyKeyboard = false, applyGamepad = false, applyTouch = false;

    void OnInputModeChange(InputMode) override;
    void OnUpdate() override;
    void DoSelect();
    DESCRIBE(GameInputDefaultSelect, (GameInputListener), (goTarget, applyKeyboard, applyGamepad, applyTouch, DoSelect))
};

}  // namespace GameInput
