/*
 * Lets the player carry things to targets of the same group, by dragging, by clicking and moving
 * the cursor, or by a tap that sends a thing to its only place. The Hand knows what is held; the
 * lists here say which groups are open and which things are on. PickUp puts a thing in the hand,
 * MoveTo follows the pointer, and a DropTrigger either accepts it through OnDrop or leaves it
 * held. What is let go without being accepted ends in GoHome. For a drag, the drop has to be
 * handled before the end of the drag, which puts back what is still held.
 */
#include "scene_play/drag_and_drop.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "engine/reset.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/hand.h"
#include "scene_play/free_view.h"
#include "tool_core/platform.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/game_clock.h"

using engine::PointerEvent, engine::Vec2, engine::Vec3;
using GameInput::GamePlayInput, GameInput::Hand;

static std::vector<int> openForDrag, openForDrop;  // groups
static std::vector<Ref<DragTrigger>> draggables;   // all that are on
static Vec3 grip;                                  // from the held thing to the pointer
static bool listens = false;
static const bool UNNAMED = engine::AtReset([] {
    openForDrag.clear();
    openForDrop.clear();
    draggables.clear();
    listens = false;
});

static constexpr LogSwitch DragDropTriggerLog{"DragDropTriggerLog"};

static bool IsOpen(const std::vector<int>& groups, int group) { return std::ranges::count(groups, group) > 0; }

// Tells whether anything changed. A group is in the list at most once, so closing it once is
// enough however often it was opened.
static bool Switch(std::vector<int>& groups, int group, bool on) {
    if (IsOpen(groups, group) == on) return false;
    on ? groups.push_back(group) : void(std::erase(groups, group));
    return true;
}

static std::vector<Ref<DragTrigger>> AllOf(int group) {
    // A copy, because what is done to one thing may switch others on or off, and that changes
    // draggables during the walk.
    auto all = draggables;
    std::erase_if(all, [&](auto& one) { return !one || one->Group() != group; });
    return all;
}

// ---- what is carried ------------------------------------------------------------------------------------------------

Ref<DragTrigger> DragTrigger::curPickUpItem() { return Hand::Held<DragTrigger>(); }

void DragTrigger::SetCurPickUpItem(Ref<DragTrigger> next) {
    if (next == curPickUpItem()) return;
    // Empty leaves the old one where it is; PutBack goes through LetGo for the way home.
    if (curPickUpItem()) Hand::Empty();
    if (next) next->Take(nullptr);
}

void DragTrigger::Take(PointerEvent* press) {
    // The listeners are shared by all things and find the held one when called, so only the first
    // take adds them. A reset clears the flag.
    if (!std::exchange(listens, true)) {
        GamePlayInput::Load();
        QvTool::CursorManager::eventOnChangePos.Add({}, [](Vec2 pixels) {
            // Only for what was clicked and is carried without a pressed button; during a drag,
            // HandleDrag does the moving.
            if (auto held = curPickUpItem(); held && !Hand::IsPressed()) held->MoveTo(pixels);
        });
        Hand::onChange.Add({}, [](auto thing) {
            if (dynamic_cast<DragTrigger*>(thing.Get()))
                DragDropTriggerLog(" - 前一个拖动物是{}", thing->object().name);
        });
        if (GamePlayInput::Controls()) GamePlayInput::ActCursor()["Cannel"].performed.Add({}, [](auto&) { PutBack(); });
    }
    Hand::Take(
        *this, [this] { GoHome(); }, press);
    DragDropTriggerLog(" -当前拖动物是{}", object().name);
}

void DragTrigger::PickUp(PointerEvent& event, bool isPressed) {
    if (curPickUpItem()) engine::LogInfo("前一个拾取物不为空，你是否还想拾取");
    // Subtracted again in MoveTo, so the thing doesn't jump: taken at x = 5 while it stands at 4,
    // the grip is 1 and it stays at 4.
    grip = engine::Camera::Main()->ToScene(event.position) - object().Position();
    if (keepCenterOnPickUp) grip = {0, 0, grip.z};  // it keeps its depth, or the camera would lose sight of it
    // Without a press the hand holds it from a click, and it follows the cursor until the next
    // click.
    Take(isPressed ? &event : nullptr);
    MoveTo(event.position);
    SetSortingLayer("Drag");
    if (mCollider) mCollider->SetEnabled(false);  // the pointer reaches what lies behind it
    onBeginDrag.Raise();
}

void DragTrigger::MoveTo(Vec2 pixels) { object().SetPosition(engine::Camera::Main()->ToScene(pixels) - grip); }

void DragTrigger::PutBack() {
    if (curPickUpItem()) Hand::LetGo();
}

void DragTrigger::GoHome() {
    if (mCollider) mCollider->SetEnabled(true);
    SetSortingLayer("");
    if (resetPosOnEndDrag) TweenPosToBegin();
}

// ---- the player's hands ---------------------------------------------------------------------------------------------

/// Whoever has clicked one thing and now drags another wants that one: the first goes home.
void DragTrigger::HandleBeginDrag(PointerEvent& event) {
    bool isFree = !Hand::Held() || (curPickUpItem() && !Hand::IsPressed());
    if (IsEnable() && isFree) PickUp(event, true);
}

void DragTrigger::HandleDrag(PointerEvent& event) {
    // If the group closes during a drag, the thing stops following but stays in the hand until
    // HandleEndDrag.
    if (IsEnable() && curPickUpItem() == Ref(*this) && Hand::IsBroughtBy(event.pointer)) MoveTo(event.position);
}

/// Comes after the drop: what was accepted isn't held any more. The rest goes back, also if its group has closed.
void DragTrigger::HandleEndDrag(PointerEvent&) {
    if (curPickUpItem() != Ref(*this)) return;
    PutBack();
    DragDropTriggerLog("Drag - EndDrag!");
}

void DragTrigger::HandlePointerClick(PointerEvent& event) {
    if (!IsOn() || !IsEnable() || event.button != 0) return;
    // Asked before the platform, so a tap also sends things to their only place on mobiles, where
    // a click picks up nothing.
    if (onlyPlace && !Hand::Held()) return FlyTo(onlyPlace);
    if (QvTool::PlatformBaseMono::IsMobiles()) return;
    if (!Hand::Held()) return PickUp(event, false);
    PutBack();
}

void DragTrigger::FlyTo(Ref<DropTrigger> place) {
    dropTarget = place;  // nobody takes it up on its way
    SetSortingLayer("Drag");
    if (mCollider) mCollider->SetEnabled(false);
    onBeginDrag.Raise();
    auto from = object().Position(), to = GameFlow::MiddleOf(place->object());
    StaticQvTimeCount::DoQvTimeCount(*this, 0.3f, [this, place, from, to](float time, float sum) {
        object().SetPosition(engine::Lerp(from, to, time / sum));
        // The place may have gone during the flight, so it is asked again. Landing is the call in
        // which time equals sum; only then are the drop events raised.
        if (time == sum && place) place->Accept(*this);
    });
}

void DragTrigger::OnDrop(Ref<DropTrigger> target) {
    if (mCollider && !disableColOnDrop) mCollider->SetEnabled(true);
    SetSortingLayer("");
    // Has to come before RefreshEnable: now IsEnable is false, so a collider that disableColOnDrop
    // keeps off isn't switched on again.
    dropTarget = target;
    // Out of the hand without going home, so HandleEndDrag no longer finds it there. A thing that
    // flew here was never held.
    if (curPickUpItem() == Ref(*this)) SetCurPickUpItem(nullptr);
    onDrop.Raise();
    RefreshEnable();
}

void DropTrigger::TakeFrom(const PointerEvent& event) {
    if (!enableDrop || !Hand::IsBroughtBy(event.pointer)) return;
    lastDrop = *this;
    auto carried = DragTrigger::curPickUpItem();
    bool isOpen = IsOpen(openForDrop, group);
    // Both must fit: a thing of group 7 needs a target of group 7 while 7 is open for drops.
    // Otherwise it stays in the hand: a drag's end puts it back, a clicked one is carried on.
    if (carried && carried->Group() == group && isOpen) {
        Accept(carried);
        return DragDropTriggerLog("Drop - Trigger event");
    }
    DragDropTriggerLog("Drop - Don't trigger event!\ndrop Group: {}\t{}\nCur Group State: {}", group,
                       carried ? fmt::format("drag Group:{}", carried->Group()) : "null drager",
                       isOpen ? "True" : "False");
}

void DropTrigger::Accept(Ref<DragTrigger> thing) {
    // The thing first, so that listeners of this target find it already dropped and out of the
    // hand.
    thing->OnDrop(*this);
    onDrop.Raise(thing);
}

void DropTrigger::HandleDrop(PointerEvent& event) { TakeFrom(event); }

void DropTrigger::HandlePointerClick(PointerEvent& event) {
    onClick.Raise(*this);
    auto carried = DragTrigger::curPickUpItem();
    // One object can be both thing and target, and the click that has just picked it up mustn't
    // drop it on itself.
    if (event.button == 0 && carried && &carried->object() != &object()) TakeFrom(event);
}

// ---- groups ---------------------------------------------------------------------------------------------------------

bool DragTrigger::IsEnable() const { return IsOpen(openForDrag, mGroup) && !IsDroped(); }

void DragTrigger::SetDragState(int group, bool on) {
    if (Switch(openForDrag, group, on)) RefreshEnable(group);
}
// Targets look the group up at each drop, so unlike the things they need no refresh.
void DropTrigger::SetDropState(int group, bool on) { Switch(openForDrop, group, on); }

void DragTrigger::SetCurGroupState(bool on) {
    DropTrigger::SetDropState(mGroup, on);
    SetDragState(mGroup, on);
}
void DropTrigger::SetCurGroupState(bool on) {
    SetDropState(group, on);
    DragTrigger::SetDragState(group, on);
}

void DragTrigger::Begin(int group) {
    EnableDrag(group);
    DropTrigger::EnableDrop(group);
    // Opening the group isn't enough for things dropped in an earlier round: they stay disabled
    // until this clears their dropTarget.
    ResetToBegin(group);
    SetCurPickUpItem(nullptr);
}

void DragTrigger::Stop(int group) {
    DisableDrag(group);
    DropTrigger::DisableDrop(group);
    SetCurPickUpItem(nullptr);
}

void DragTrigger::RefreshEnable(int group) {
    for (auto& one : AllOf(group))
        if (one) one->RefreshEnable();
}
void DragTrigger::ResetToBegin(int group) {
    for (auto& one : AllOf(group))
        if (one) one->ResetToBegin();
}

/// What can be taken doesn't move the view.
void DragTrigger::RefreshEnable() {
    if (mCollider || IsUI()) GetBridge()->canDrag = !IsEnable();
    // Only ever switched on here: closing a group leaves its things touchable, and a drag over
    // them can move the view.
    if (IsEnable() && mCollider) mCollider->SetEnabled(true);
}

void DragTrigger::ResetToBegin() {
    if (mCollider) mCollider->SetEnabled(true);
    // Cleared before RefreshEnable, which would otherwise still take the thing for dropped.
    dropTarget = nullptr;
    TweenPosToBegin();
    RefreshEnable();
}

/// Each step goes a part of the way that is left, so that it leaves gently and arrives fast.
void DragTrigger::TweenPosToBegin() {
    auto way = startPos - object().LocalPosition();
    if (Dot(way, way) < 1e-10f) return;
    StaticQvTimeCount::DoQvTimeCount(*this, 0.2f, [this](float time, float sum) {
        // Steps at 0.05, 0.1, 0.15 and 0.2 seconds leave 3/4, 3/8, 3/32 and nothing of the way, so
        // the last one lands exactly on startPos.
        object().SetLocalPosition(engine::Lerp(object().LocalPosition(), startPos, time / sum));
    });
}

void DragTrigger::SetSortingLayer(const std::string& layer) {
    engine::SortingLayer to(layer.empty() ? preSortLayer : layer);
    // A sorting group goes before the single sprite, here and in OnFirstFrame, so the layer given
    // back is the one that was read.
    if (sortingGroup)
        sortingGroup->sortingLayer = to;
    else if (spriteRenderer)
        spriteRenderer->sortingLayer = to;
}

// ---- life -----------------------------------------------------------------------------------------------------------

void DragTrigger::SetUpDefaults() {
    sortingGroup = object().GetBelow<engine::SortingGroup>(engine::Search::All);
    spriteRenderer = object().GetBelow<engine::SpriteRenderer>(engine::Search::All);
}

void DragTrigger::OnEnable() {
    InputBase::OnEnable();
    draggables.push_back(*this);
    // Group calls pass over things that are off, so this one catches up with what was opened or
    // closed meanwhile.
    RefreshEnable();
}
void DragTrigger::OnDisable() {
    InputBase::OnDisable();
    std::erase(draggables, Ref(*this));
}

void DragTrigger::OnFirstFrame() {
    // A local position, so the way home still fits when the parent has moved.
    startPos = object().LocalPosition();
    preSortLayer = sortingGroup     ? sortingGroup->sortingLayer.Name()
                   : spriteRenderer ? spriteRenderer->sortingLayer.Name()
                                    : "Default";
}

void DragTrigger::OnDestroy() {
    // The hand mustn't keep a thing that is going away, and there is no glide home for it.
    if (curPickUpItem() == Ref(*this)) SetCurPickUpItem(nullptr);
}

REGISTER(DragTrigger)
REGISTER(DropTrigger)
