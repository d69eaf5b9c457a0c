#include "input/cursor.h"

#include "engine/application/application.h"
#include "engine/names/register.h"
#include "input/input_manager.h"

namespace QvTool {

REGISTER(QvTool::CursorManager)

bool CursorManager::IsShowing() const { return engine::application->PointerShows(); }
engine::Vec2 CursorManager::GetCursorPos() const { return InputManager::mousePosition().xy(); }
void CursorManager::RefreshEvent() {
    if (HasInstance()) eventOnChangePos.Raise(instance()->GetCursorPos());
}
bool CursorManager::IsTouchPlatform() { return engine::platform == engine::Platform::Phone; }

}  // namespace QvTool

void GameInput::CursorCtrl::DoDefault() { QvTool::CursorManager::instance()->SetState("Default"); }
