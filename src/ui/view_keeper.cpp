/*
 * Moves a scroll view's content just far enough to bring a selected entry into view. An entry
 * tells its keeper of the selection, and the keeper measures the viewport if it has to and shifts
 * the content. The second kind of entry also passes drags on to the scroll view.
 */
#include "ui/view_keeper.h"

#include "engine/names/register.h"
#include "input/press.h"

using engine::PointerEvent, engine::Vec2, engine::Vec3;

namespace QvTool {

REGISTER(QvTool::ScrollRectViewKeeper)
REGISTER(QvTool::ScrollRectViewItem)
REGISTER(QvTool::ScrollRectViewItem_OverrideEvent)

void ScrollRectViewKeeper::OnCreate() {
    auto scroll = scrollRect();
    if (!scroll || !scroll->content || !scroll->viewport) SetEnabled(false);
}

void ScrollRectViewKeeper::Refresh() {
    auto scroll = scrollRect();
    // The flag is cleared last, so while there is no viewport the measuring stays due.
    if (!scroll || !scroll->viewport || !std::exchange(needRefresh, false)) return;
    auto corners = scroll->viewport->Corners();
    auto offset = [&](float units) { return scroll->object().DirectionToScene({units, units}).xy(); };
    view = engine::Rect::Between(corners[0].xy() + offset(minOffset), corners[2].xy() + offset(maxOffset));
}

void ScrollRectViewKeeper::OnSelectItem(Ref<Object> entry) {
    auto scroll = scrollRect();
    if (!IsOn() || !entry || !scroll || !scroll->content) return;
    Refresh();
    // How far to shift one axis, 0 if the place is within: between 50 and 200, a place at 30 gives
    // 20, and one at 230 gives -30.
    auto inside = [](float place, float low, float high) {
        return place < low ? low - place : place > high ? high - place : 0;
    };
    auto place = entry->Position();
    auto& content = scroll->content->object();
    // An axis the list doesn't scroll along stays put, even if the entry is outside there.
    content.SetPosition(content.Position() + Vec3(scroll->horizontal ? inside(place.x, view.Low().x, view.High().x) : 0,
                                                  scroll->vertical ? inside(place.y, view.Low().y, view.High().y) : 0));
}

void ScrollRectViewItem::HandleSelect(PointerEvent&) {
    if (keeper) keeper->OnSelectItem(object());
}

static Ref<engine::ScrollView> ListOf(const ScrollRectViewItem& entry) {
    return entry.keeper ? entry.keeper->scrollRect() : nullptr;
}
void ScrollRectViewItem_OverrideEvent::HandleBeginDrag(PointerEvent& event) {
    // The entry receives the drag in place of the list, so all three stages have to be handed on.
    if (auto list = ListOf(*this)) list->HandleBeginDrag(event);
}
void ScrollRectViewItem_OverrideEvent::HandleDrag(PointerEvent& event) {
    if (auto list = ListOf(*this)) list->HandleDrag(event);
}
void ScrollRectViewItem_OverrideEvent::HandleEndDrag(PointerEvent& event) {
    if (auto list = ListOf(*this)) list->HandleEndDrag(event);
}
void ScrollRectViewItem_OverrideEvent::HandlePointerClick(PointerEvent& event) {
    // Only what counts as a tap presses the entry here; HandleSubmit raises the click without this
    // test.
    if (GameInput::IsTap(event)) onClick.Raise();
}

}  // namespace QvTool
