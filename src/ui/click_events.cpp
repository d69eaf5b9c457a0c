#include "ui/click_events.h"

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

void LongClickHandler::OnPressDown() {
    timeParam = 0;
    isPressed = true;
}
void LongClickHandler::OnPressUp() {
    timeParam = 0;
    isPressed = false;
    onProgress.Raise(0);
}
void LongClickHandler::DoClickEvent() {
    isPressed = false;
    onClick.Raise();
}
void LongClickHandler::OnUpdate() {
    if (!isPressed) return;
    timeParam = std::min(timeParam + engine::now.unscaledDelta, pressTime);
    bool isOver = timeParam >= pressTime;
    onProgress.Raise(!usePercent ? timeParam : isOver ? 1 : timeParam / pressTime);
    if (isOver) DoClickEvent();
}

void ClickHandleCaller::CallHandleMethod() { QvExtension::OnPointerClickHandle(object()); }

void DefaultSelection::OnEnable() {
    engine::world.AfterHooks([self = Ref(*this)] {  // the control may be switched on after this, and would hear nothing
        if (self && self->selectable) QvExtension::SetToSelection(self->selectable);
    });
}

REGISTER(QvTool::ClickHandler)
REGISTER(QvTool::LongClickHandler)
REGISTER(QvTool::ClickHandleCaller)
REGISTER(QvTool::DefaultSelection)
REGISTER(QvTool::OnSelectListener)

}  // namespace QvTool
