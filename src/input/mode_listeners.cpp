#include "input/mode_listeners.h"

#include "engine/names/register.h"
#include "engine/ui/selection.h"
#include "tool_core/ui_extensions.h"

namespace GameInput {

void GameInputListener::OnEnable() {
    listening = GameInputManager::OnInputModeChange.Add(*this, [this](InputMode mode) { OnInputModeChange(mode); });
    OnInputModeChange(GameInputManager::curInputMode());
}
void GameInputListener::OnDisable() { GameInputManager::OnInputModeChange.Remove(listening); }

void GameInputDefaultSelect::OnInputModeChange(InputMode mode) {
    if (mode == InputMode::KeyboardMouse ? applyKeyboard : mode == InputMode::GamePad ? applyGamepad : applyTouch)
        DoSelect();
}
void GameInputDefaultSelect::OnUpdate() {
    auto& move = engine::navigation.move;
    if (!engine::Selection::Current() && move && move->PerformedNow() && goTarget &&
        engine::navigation.Reaches(*goTarget))
        OnInputModeChange(GameInputManager::curInputMode());
}
void GameInputDefaultSelect::DoSelect() { QvTool::QvExtension::SetToSelection(goTarget); }

REGISTER(GameInput::GameInputListener)
REGISTER(GameInput::GameInputDefaultSelect)

}  // namespace GameInput
