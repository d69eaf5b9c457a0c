/*
 * Counts how long a press is held and raises a click once the time is full; small helpers click on
 * their object and give the keys a first control. Pointer and key start the same count, which
 * OnUpdate carries on until it is full or the press ends.
 */
#include "ui/click_events.h"

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/ui/selection.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

void LongClickHandler::OnPressDown() {
    timeParam = 0;
    isPressed = true;
    isByKey = false;
}
void LongClickHandler::HandleSubmit(engine::PointerEvent&) {
    OnPressDown();
    // Set after OnPressDown, which clears it; the other way round a released key would go
    // unnoticed.
    isByKey = true;
}
/// A key tells nobody when it comes up.
bool LongClickHandler::IsLetGo() const {
    auto& key = engine::navigation.submit;
    return isByKey && !(key && key->Held() && engine::Selection::Current() == Ref<Object>(object()));
}
void LongClickHandler::OnPressUp() {
    timeParam = 0;
    isPressed = false;
    onProgress.Raise(0);
}
void LongClickHandler::DoClickEvent() {
    // Cleared before the handlers run, so a new press begun by one of them lasts.
    isPressed = false;
    onClick.Raise();
}
void LongClickHandler::OnUpdate() {
    if (!isPressed) return;
    if (IsLetGo()) return OnPressUp();
    timeParam = std::min(timeParam + engine::now.unscaledDelta, pressTime);
    bool isOver = timeParam >= pressTime;
    // A full press gives 1 without the division, so a `pressTime` of 0 works too.
    onProgress.Raise(!usePercent ? timeParam : isOver ? 1 : timeParam / pressTime);
    if (isOver) DoClickEvent();
}

void ClickHandleCaller::CallHandleMethod() { QvExtension::OnPointerClickHandle(object()); }

void DefaultSelection::SelectFirst() {
    if (selectable) QvExtension::SetToSelection(selectable);
}
void DefaultSelection::OnEnable() {
    engine::world.AfterHooks([self = Ref(*this)] {  // the control may be switched on after this, and would hear nothing
        if (self) self->SelectFirst();
    });
}

REGISTER(QvTool::ClickHandler)
REGISTER(QvTool::LongClickHandler)
REGISTER(QvTool::ClickHandleCaller)
REGISTER(QvTool::DefaultSelection)
REGISTER(QvTool::OnSelectListener)

}  // namespace QvTool
