/*
 * Runs a view of cards that comes to rest with one of them in the middle. Cards enter by TakeUp
 * and are arranged by LayOut. Drags and the wheel arrive through QvCanvasScroll, the view's own
 * moves through OnScroll; they lead to SetAndStickItem and StickToSelectItem, whose routine Snap
 * moves the content. mSelectItem is the card in the middle, mCurrentItem the chosen one that can
 * be remembered. isSticking marks a running Snap: while it is set, SetAndStickItem refuses, so
 * callers that insist call LeaveSnap first.
 */
#include "ui/carousel.h"

#include "engine/data/store.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/ui/layout.h"
#include "tool_core/lists.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"

using engine::now, engine::PointerEvent, engine::Vec2, engine::Vec3;

namespace QvTool {

REGISTER(QvTool::QvCanvasScrollItem)
REGISTER(QvTool::QvCanvasScrollItem_Event)
REGISTER(QvTool::QvCanvasScroll)
REGISTER(QvTool::QvCanvasScrollCtrl)
REGISTER(QvTool::QvCanvasScrollMover)

// ---- a card, and who listens to the view ----------------------------------------------------------------------------

void QvCanvasScrollItem::DoClickEvent() {
    if (eventOnClick) eventOnClick(*this);
}
void QvCanvasScrollItem::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0 && !event.dragging) DoClickEvent();
}

void QvCanvasScroll::HandleBeginDrag(PointerEvent&) {
    isDraging = true;
    if (ctrl && ctrl->CanMove()) ctrl->LeaveSnap();  // the hand has it now
}
void QvCanvasScroll::HandleEndDrag(PointerEvent&) {
    isDraging = false;
    if (ctrl && ctrl->CanMove()) ctrl->StickWithDragEnd();
}
void QvCanvasScroll::HandleScroll(PointerEvent& event) {
    if (!ctrl || !ctrl->CanMove() || !(ctrl->IsHorizontal() || ctrl->IsVertical())) return;
    float across = event.scroll.x, along = -event.scroll.y;
    // The axis on which the view scrolls comes first and the other one fills in: in a sideways
    // view with only scroll.y at -1, along is 1 and the next card comes.
    if (!ctrl->IsHorizontal()) std::swap(across, along);
    float wanted = across != 0 ? across : along;
    if (wanted != 0) wanted > 0 ? ctrl->BtnNextItem() : ctrl->BtnPrevItem();
}

// ---- the cards ------------------------------------------------------------------------------------------------------

Ref<Object> QvCanvasScrollCtrl::Content() const {
    if (scrollRect) return scrollRect->content ? Ref<Object>(scrollRect->content->object()) : nullptr;
    engine::LogError("scroll is null", object());
    return object().Get<engine::UIRect>() ? Ref<Object>(object()) : nullptr;
}

auto QvCanvasScrollCtrl::LoadItems() -> std::vector<Item> {
    auto content = Content();
    if (!content) return {};
    for (auto& child : content->ChildList())
        if (child->Active()) TakeUp(child->GetOrAdd<QvCanvasScrollItem>());
    // Before LayOut, which puts the remembered card in the middle if there is one.
    LoadCurrentItem();
    LayOut();
    return items;
}

auto QvCanvasScrollCtrl::CreateItems(int count) -> std::vector<Item> {
    if (count <= 0 || !item01) {
        engine::LogError("The template item is missing", *this);
        return {};
    }
    // The template is itself the first card, so a count of 3 makes two copies. LayOut waits until
    // all are in.
    TakeUp(item01);
    for (int i = 1; i < count; i++) TakeUp(AnotherItem());
    LoadCurrentItem();
    LayOut();
    return items;
}

auto QvCanvasScrollCtrl::AnotherItem() -> Item {
    auto item = QvExtension::Clone(item01);
    QvExtension::SetActive(item, true);
    return item;
}

auto QvCanvasScrollCtrl::CreateItem() -> Item {
    auto item = AnotherItem();
    AddItem(item);
    return item;
}

auto QvCanvasScrollCtrl::AddItem(Ref<Object> object) -> Item {
    if (!object) return {};
    auto item = object->GetOrAdd<QvCanvasScrollItem>();
    AddItem(item);
    return item;
}

void QvCanvasScrollCtrl::AddItem(Item item) {
    if (!item) return;
    TakeUp(item);
    LayOut();
}

void QvCanvasScrollCtrl::TakeUp(Item item) {
    if (auto content = Content(); content && item->object().Parent() != content.Get()) {
        engine::LogInfo("You must add item in Parent " + content->name, item);
        item->object().SetParent(content.Get());
    }
    // The card may outlive this control, so the reference is asked first.
    item->LoginButtonEvent([self = Ref<QvCanvasScrollCtrl>(*this)](Item clicked) {
        if (self) self->OnClickItem(clicked);
    });
    if (!QvExtension::Contains(items, item)) {
        items.push_back(item);
        ApplyMoveState();
    }
    if (isCenterScaleEffect) item->SetScale(itemDefaultSize);
}

void QvCanvasScrollCtrl::RemoveItem(Item item) {
    int place = QvExtension::IndexOf(items, item);
    if (place < 0) return;
    items.erase(items.begin() + place);
    // After the erase, place holds the next card: of four, removing index 1 selects the former 2,
    // and removing index 3 selects the former 2 as well, now the last.
    if (item == mSelectItem && !items.empty())
        SetCurShowItem(items[std::min(std::size_t(place), items.size() - 1)]);  // even while the view is on its way
    ApplyMoveState();
    // The template is only hidden, since later cards are still cloned from it.
    item == item01 ? QvExtension::SetActive(item, false) : engine::world.Destroy(item->object());
    LayOut();
}

/// The others make room or close up around the card that is in the middle or comes there. At first that is the
/// remembered one, or the nearest.
void QvCanvasScrollCtrl::LayOut() {
    if (!scrollRect || items.empty()) return;
    auto content = Content();
    auto before = mSelectItem ? mSelectItem->worldPos() : Vec3();
    engine::RebuildLayout(*content);
    if (!mSelectItem) {
        SetCurShowItem(mCurrentItem ? mCurrentItem : Nearest());
        return RefreshPosAndScale();
    }
    // If the card at x 300 lands at 200 because one before it went, the content moves by 100 and
    // the card stays where it was seen.
    SetContentPos(content->Position() + before - mSelectItem->worldPos());
    // A held or fast view isn't snapped here; the end of the drag or OnScroll does it later.
    bool isHeld = mScroll && mScroll->isDraging, isRolling = Length(scrollRect->velocity) >= stickOnEndDragSpeed;
    if (!isHeld && !isRolling) StickToSelectItem();
}

void QvCanvasScrollCtrl::ApplyMoveState() {
    if (autoDisableMove && scrollRect) scrollRect->SetEnabled(items.size() > 1);
}

int QvCanvasScrollCtrl::Sort(const Item& l, const Item& r) {
    return l->object().SiblingIndex() < r->object().SiblingIndex() ? -1 : 1;
}
void QvCanvasScrollCtrl::ResortWithIndex() {
    std::ranges::stable_sort(items, {}, [](auto& item) { return item->object().SiblingIndex(); });
}

// ---- the chosen one, and how it is remembered -----------------------------------------------------------------------

int QvCanvasScrollCtrl::IndexOfLast() const { return engine::store.GetInt(recordKey); }
void QvCanvasScrollCtrl::SetIndexOfLast(int index) { engine::store.SetInt(recordKey, index); }

void QvCanvasScrollCtrl::SetCurrentItem(Item item) {
    if (item == mCurrentItem) return;
    if (mCurrentItem) mCurrentItem->SetToNonCurrent();
    mCurrentItem = item;
    if (item) item->SetToCurrent();
    // A card that isn't in the list is stored as a negative index, which LoadCurrentItem ignores.
    if (recordCurrentItem) SetIndexOfLast(QvExtension::IndexOf(items, item));
    onCurrentItemChange.Raise(item);
}

void QvCanvasScrollCtrl::LoadCurrentItem() {
    if (!recordCurrentItem) return;
    int last = IndexOfLast();
    if (last < 0 || last >= int(items.size())) return;
    mCurrentItem = items[std::size_t(last)];
    QvExtension::LaunchForWaitFrame(*this, 1, [self = Ref<QvCanvasScrollCtrl>(*this), item = mCurrentItem] {
        if (!self) return;
        self->LeaveSnap();  // the first look at the view may have taken another one
        self->SetAndStickItem(item, false);
    });
}

// ---- the one in the middle ------------------------------------------------------------------------------------------

void QvCanvasScrollCtrl::SetCurShowItem(Item item) {
    if (item == mSelectItem) return;
    if (mSelectItem) mSelectItem->SetToUnselect();
    mSelectItem = item;
    if (item) item->SetToSelect();
    onSelectItemChange.Raise(item);
}

void QvCanvasScrollCtrl::SetAndStickItem(Item item, bool dirSetPos) {
    if (isSticking || !item) return;
    SetCurShowItem(item);
    if (!dirSetPos) return StickToSelectItem();
    QvExtension::SetToCenter(scrollRect, item->object());
    RefreshScale();  // a view that can't be moved tells of no move
}

void QvCanvasScrollCtrl::SetSelectToDefault(bool dirSetPos) {
    if (items.empty()) return;
    LeaveSnap();
    SetAndStickItem(items.front(), dirSetPos);
    // LeaveSnap may have broken off a move before it told of its end.
    if (dirSetPos) EndMove();
}

void QvCanvasScrollCtrl::Step(int by) {
    if (!CanMove()) return;
    int place = QvExtension::IndexOf(items, mSelectItem) + by;
    if (place >= 0 && place < int(items.size())) SetAndStickItem(items[std::size_t(place)], false);
}

void QvCanvasScrollCtrl::OnClickItem(Item item) {
    if (!Enabled()) return;
    item == mSelectItem ? onClickCurSelectedItem.Raise(item) : SetAndStickItem(item, false);
}

auto QvCanvasScrollCtrl::Nearest() const -> Item {
    Item nearest;
    // Cards 1000 or more away don't count, so the result can be none, and Stick then does nothing.
    float best = 1000;
    for (auto& item : items) {
        if (!item) continue;
        float distance = Distance(RelativePos(item->object()), centerRelativePos());
        if (distance < best) nearest = item, best = distance;
    }
    return nearest;
}

void QvCanvasScrollCtrl::Stick() { SetAndStickItem(Nearest(), false); }

void QvCanvasScrollCtrl::StickWithDragEnd() {
    lastEndDragSpeed = Length(scrollRect->velocity);
    // A faster view rolls on, and OnScroll sticks it once it has slowed down.
    if (lastEndDragSpeed < stickOnEndDragSpeed && !isSticking) Stick();
}

// ---- where things are -----------------------------------------------------------------------------------------------

Vec3 QvCanvasScrollCtrl::RelativePos(const Object& one) const { return object().ToLocal(one.Position()); }
Vec3 QvCanvasScrollCtrl::centerRelativePos() const {
    return transCenter ? RelativePos(*transCenter) : scrollRect ? RelativePos(scrollRect->object()) : Vec3();
}
Vec3 QvCanvasScrollCtrl::centerWorldPos() const { return object().ToScene(centerRelativePos()); }

bool QvCanvasScrollCtrl::isRebounding() const {
    // Along each axis 0 and 1 are the ends; beyond them the content is pulled past its edge.
    auto [x, y] = curScrollPos;
    return x < 0 || x > 1 || y < 0 || y > 1;
}

void QvCanvasScrollCtrl::RefreshScale() {
    if (!isCenterScaleEffect) return;
    for (auto& item : items) {
        if (!item) continue;
        auto away = (centerRelativePos() - RelativePos(item->object())).xy();
        // In a view with one axis, an offset across it doesn't change a card's size.
        float distance = IsHorizontal() && IsVertical() ? Length(away) : IsHorizontal() ? away.x : away.y;
        float nearness = 1 - engine::Fraction(std::abs(distance), scaleRange);
        item->SetScale(engine::LerpUnclamped(itemDefaultSize, itemEffectSize, nearness));
    }
}

/// Where the content has to be for the selected card to lie in the middle.
void QvCanvasScrollCtrl::RefreshMovePos() {
    auto content = Content();
    if (!content) return;
    // Without a selected card both stay equal and there is no way to go. Otherwise the content
    // moves by centre minus card: with the centre at x 0 and the card at 300, by -300.
    fromPos = toPos = content->Position();
    if (mSelectItem)
        toPos = object().ToScene(RelativePos(*content) + centerRelativePos() - RelativePos(mSelectItem->object()));
}

/// Only along the axes on which the view scrolls.
void QvCanvasScrollCtrl::SetContentPos(Vec3 position) {
    auto content = Content();
    if (!content) return;
    // The position is given in the scene, but the axes are those of the parent. So it is set first
    // and read back locally, and then the blocked axes get their old values.
    auto before = content->LocalPosition();
    content->SetPosition(position);
    auto after = content->LocalPosition();
    content->SetLocalPosition({IsHorizontal() ? after.x : before.x, IsVertical() ? after.y : before.y, before.z});
}

void QvCanvasScrollCtrl::RefreshPosAndScale() {
    // Nearest may have found none; then the template, if it shows, or else the first card is
    // taken.
    if (!mSelectItem) {
        if (item01 && item01->object().Active())
            SetCurShowItem(item01);
        else if (!items.empty())
            SetCurShowItem(items.front());
    }
    if (!mSelectItem) return;
    RefreshMovePos();
    SetContentPos(toPos);
    RefreshScale();
    scrollRect->StopMovement();
}

// ---- how it moves ---------------------------------------------------------------------------------------------------

void QvCanvasScrollCtrl::OnScroll(Vec2 position) {
    if (!Enabled()) return;
    RefreshScale();
    curScrollPos = position;
    if (isSticking) return;
    // preScrollPos stands still during a drag, so moveDelta measures from the last place before
    // it, and slow dragging adds up until StartMove. After the release it is the change since the
    // last call, and a small one means that the roll has died down.
    moveDelta = Distance(preScrollPos, position);
    if (mScroll->isDraging) {
        if (moveDelta > minMoveDelta) StartMove();
        return;
    }
    preScrollPos = position;
    if (moveDelta < minMoveDelta) Stick();
}

void QvCanvasScrollCtrl::StickToSelectItem() {
    LeaveSnap();
    keyParam = 0;
    RefreshMovePos();
    Vec3 way{IsHorizontal() ? toPos.x - fromPos.x : 0, IsVertical() ? toPos.y - fromPos.y : 0, 0};
    float distance = Length(way);
    // minStickSpeed is compared with a distance here: for so short a way the content is placed at
    // once, without the routine.
    if (distance < minStickSpeed) {
        RefreshScale();
        SetContentPos(fromPos + way);
        scrollRect->StopMovement();
        return EndMove();
    }
    // An inactive object runs no routine. needStickOnEnable leaves the move to OnEnable, which
    // puts the card in place without a glide.
    if ((isRebounding() && distance < minStickDistance) || !object().ActiveInScene())
        needStickOnEnable = true;
    else
        snap = Start(Snap());
}

Routine QvCanvasScrollCtrl::Snap() {
    isSticking = true;
    StartMove();
    scrollRect->StopMovement();
    co_await EndOfFrame();  // new cards have their places by then
    // Measured again after the wait, since a new layout can move cards and content alike.
    RefreshMovePos();
    for (float duration = stickAnimCurve.Length(); keyParam < duration;) {
        // Unscaled time lets it glide while the game's time stands still. The last step is cut to
        // the curve's end: 0.29 + 0.016 of 0.3 gives 0.3.
        keyParam = std::min(keyParam + now.unscaledDelta, duration);
        SetContentPos(engine::Lerp(fromPos, toPos, stickAnimCurve.Evaluate(keyParam)));
        RefreshScale();
        co_await EndOfFrame();
    }
    SetContentPos(toPos);
    scrollRect->StopMovement();
    // isSticking holds for one more frame, so that OnScroll doesn't take the last placement for a
    // roll that has to be stuck.
    co_await EndOfFrame();
    // Cleared before EndMove, so that a listener can send the view to another card.
    isSticking = false;
    EndMove();
}

void QvCanvasScrollCtrl::LeaveSnap() {
    if (std::exchange(isSticking, false)) Stop(snap);
}

void QvCanvasScrollCtrl::StartMove() {
    // callMoveStart keeps the events in pairs: a move taken over by another tells one start and
    // one end.
    if (!std::exchange(callMoveStart, true)) onMoveStart.Raise();
}
void QvCanvasScrollCtrl::EndMove() {
    if (std::exchange(callMoveStart, false)) onMoveEnd.Raise();
}

void QvCanvasScrollCtrl::OnFirstFrame() {
    // Drag and wheel events are taken on the view's own object, so the helper goes there.
    if (!mScroll && scrollRect) mScroll = scrollRect->object().Add<QvCanvasScroll>();
    if (!mScroll) {
        SetEnabled(false);
        return engine::LogError("scrollRect is null!", *this);
    }
    mScroll->ctrl = *this;
    scrollRect->onMove.Add(*this, [this](Vec2 position) { OnScroll(position); });
    if (loadOnStart) LoadItems();
}

void QvCanvasScrollCtrl::OnEnable() {
    if (recordCurrentItem && isStickCurrentOnEnable) return LoadCurrentItem();
    if (!std::exchange(needStickOnEnable, false)) return;
    // The layout gets two frames to settle before positions are measured.
    QvExtension::LaunchForWaitFrame(*this, 2, [self = Ref<QvCanvasScrollCtrl>(*this)] {
        if (self) self->RefreshPosAndScale();
    });
}

void QvCanvasScrollCtrl::OnDisable() {
    if (!isSticking) return;
    LeaveSnap();
    if (!scrollRect) return;
    // The routine is stopped, so the content jumps to where it was being led.
    SetContentPos(toPos);
    scrollRect->StopMovement();
}

// ---- the stick ------------------------------------------------------------------------------------------------------

void QvCanvasScrollMover::AddAnchoredPosition(Vec2 direction) {
    auto area = content();
    if (!area) return;
    // A locked axis gets 0. The step grows with DeltaTime, so the pace doesn't hang on the frame
    // rate.
    Vec2 along{IsHorizontal() ? direction.x : 0, IsVertical() ? direction.y : 0};
    area->SetAnchoredPosition(area->AnchoredPosition() + along * (moveSpeed * DeltaTime() * speedMul));
}

}  // namespace QvTool
