/*
 * Runs a puzzle in which things are swapped between slots until each slot is correct. Slots pass
 * pointer events on to ClassifyCtrl, which holds at most one lifted thing by way of the shared
 * Hand, carried either by a drag or between two clicks. A drop on another slot flies both things
 * across, and Land then exchanges the contents and tests the result. With a limit set, too many
 * swaps raise onNeedReset, and ResetSlot returns each thing to the slot where Init found it.
 */
#include "puzzles/village/classify.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/hand.h"
#include "scene_play/item_manager.h"
#include "tool_core/platform.h"
#include "tool_core/tables/log_switch.h"

using engine::PointerEvent, engine::Vec2, engine::Vec3;
using GameInput::GamePlayInput, GameInput::Hand;
using namespace QvTool::QvTweenExtension;

namespace Puzzle {

REGISTER(Puzzle::ClassifyItem)
REGISTER(Puzzle::ClassifySlot)
REGISTER(Puzzle::ClassifyCtrl)

static constexpr float flight = 0.1f;  // real seconds
// The scale a thing goes back to when it is put down, whatever it was before the lift.
static constexpr Vec3 ownSize{1, 1, 1};

static constexpr LogSwitch ClassifyLog{"classifyLog", "classifyLog "};

// ---- things and places ----------------------------------------------------------------------------------------------

void ClassifyItem::SetSort(int order) {
    if (sortingGroup) sortingGroup->sortingOrder = order;
}

void ClassifySlot::Init(Ref<ClassifyCtrl> ctrl) {
    // What ResetSlot restores, so Init has to run while the slots hold their starting things.
    preItem = item;
    Ctrl = ctrl;
    GetBridge()->canDrag = false;
}
void ClassifySlot::SetToFinish() {
    // Without Ctrl the slot's four pointer handlers do nothing, which ends the play for it.
    Ctrl = nullptr;
    GetBridge()->canDrag = true;
}

// The new item must not be null, as it is hung below this slot at once. The former one is not
// touched; whoever swaps has to give it a place.
void ClassifySlot::ChangeState(Ref<ClassifyItem> now) {
    if (item == now) return;
    item = now;
    item->object().SetParent(&object());
}
// Returns true only if a flight has begun, and so whether `arrived` is still to come; ResetSlot
// counts on this. An item that is inactive in the scene changes its slot without a flight.
bool ClassifySlot::ChangeStateAndMove(Ref<ClassifyItem> now, std::function<void()> arrived) {
    if (item == now) return false;
    ChangeState(now);
    if (!item->object().ActiveInScene()) return false;
    QvMoveTo(item->object(), {}, QvTool::QvTweenParams(Ctrl->itemMoveTime), false, std::move(arrived));
    return true;
}

void ClassifySlot::HandleBeginDrag(PointerEvent& event) {
    if (Ctrl && Ctrl->CanDrag(*this)) Ctrl->Lift(*this, &event);
}
void ClassifySlot::HandleDrag(PointerEvent& event) {
    // Only the pointer that carries the thing may move it, so a second finger has no effect.
    if (Ctrl && Hand::IsPressed() && Hand::IsBroughtBy(event.pointer)) Ctrl->Follow(event.position);
}
void ClassifySlot::HandleDrop(PointerEvent& event) {
    if (Ctrl && Hand::IsBroughtBy(event.pointer)) Ctrl->OnDrop(*this);
}
void ClassifySlot::HandlePointerClick(PointerEvent& event) {
    // Carrying between two clicks is for a mouse; on mobiles things are only dragged.
    if (Ctrl && event.button == 0 && !QvTool::PlatformBaseMono::IsMobiles())
        Ctrl->OnPointerClick(*this, event.position);
}

// ---- the hand -------------------------------------------------------------------------------------------------------

void ClassifyCtrl::OnFirstFrame() {
    QvTool::CursorManager::eventOnChangePos.Add(*this, [this](Vec2 pointer) {
        // Moves a thing that was lifted by a click. During a press HandleDrag does this instead.
        if (!Hand::IsPressed()) Follow(pointer);
    });
    GamePlayInput::Load();
    if (GamePlayInput::Controls())
        GamePlayInput::ActCursor()["Cannel"].performed.Add(*this, [this](auto&) { CannelPickupItem(); });
    if (initOnStart) Init();
}

void ClassifyCtrl::Init() {
    for (auto& slot : slots) slot->Init(*this);
    isMoving = needReset = waitReset = false;
}

// The hand is shared with the rest of the game, so a slot counts only if it belongs to this
// controller.
Ref<ClassifySlot> ClassifyCtrl::Lifted() const {
    auto slot = Hand::Held<ClassifySlot>();
    return slot && slot->Ctrl == Ref(*this) ? slot : nullptr;
}

void ClassifyCtrl::Lift(ClassifySlot& slot, PointerEvent* press) {
    // The slot keeps its item while it is in the hand, so the way back is simply a flight from the
    // slot onto itself. The item is captured too, so its order is lowered even if the slot's
    // content changes.
    auto wayBack = [this, from = Ref(slot)] {
        ClassifyLog(" --- 抬起");
        PutDown(*from, *from, [this, item = from->item] {
            item->SetSort(0);
            isMoving = false;
        });
    };
    Hand::Take(slot, wayBack, press);
    pickUpAudio.Play();
    // Draws it above the things that lie at order 0.
    slot.item->SetSort(1);
}

void ClassifyCtrl::EndTweens() {
    for (auto* tween : {&tmpScale, &tmpPos})
        if (*tween) engine::world.Destroy(**tween);
}

static Vec3 Under(Vec2 pointer, const ClassifyItem& item) {
    auto place = engine::Camera::Main()->ToScene(pointer);
    // Keeps the thing's own depth, as the pointer only gives a place in the plane.
    return {place.x, place.y, item.object().Position().z};
}

void ClassifyCtrl::Follow(Vec2 pointer) {
    auto slot = Lifted();
    if (!slot) return;
    // The flight to the pointer that a click began would pull against the new place. The growing
    // started with it may go on.
    if (tmpPos) engine::world.Destroy(*tmpPos);
    slot->item->object().SetPosition(Under(pointer, *slot->item));
}

bool ClassifyCtrl::CanDrag(const ClassifySlot& slot) const {
    // Anything in the hand prevents a lift, even if it is not from this puzzle.
    return CanInput() && !Hand::Held() && slot.item && slot.item->object().Active();
}
void ClassifyCtrl::OnBeginDrag(Ref<ClassifySlot> slot) {
    if (!slot) return engine::LogError("there is no slot from which something could be lifted", *this);
    Lift(*slot, nullptr);
}

void ClassifyCtrl::OnPointerClick(ClassifySlot& slot, Vec2 pointer) {
    if (!CanInput()) return;
    // With something lifted, a click on its own slot puts it back and a click on another slot
    // swaps. With empty hands the click lifts.
    if (auto from = Lifted()) return from == Ref(slot) ? CannelPickupItem() : OnDrop(slot);
    Lift(slot, nullptr);
    // Both tweens are remembered, so that Follow or EndTweens can stop them before they are done.
    tmpScale = QvScaleTo(slot.item->object(), scaleTo, flight);
    tmpPos = QvMoveTo(slot.item->object(), Under(pointer, *slot.item), flight);
}

void ClassifyCtrl::CannelPickupItem() {
    if (Lifted()) Hand::LetGo();
}

/// Nothing else can be touched until it has arrived.
void ClassifyCtrl::PutDown(ClassifySlot& from, ClassifySlot& onto, std::function<void()> arrived) {
    // The tweens of the lift would otherwise work against the ones started here. isMoving is
    // cleared only by `arrived`, so each callback passed in has to do that.
    EndTweens();
    pickDownAudio.Play();
    auto& thing = from.item->object();
    isMoving = true;
    QvScaleTo(thing, ownSize, flight);
    QvMoveTo(thing, onto.object().Position(), flight, std::move(arrived));
}

void ClassifyCtrl::OnDisable() {
    auto slot = Lifted();
    if (!slot) return;
    auto item = slot->item;
    // The thing is set back at once, without a flight, since the controller is being switched off.
    Hand::Empty();
    EndTweens();
    item->object().SetLocalPosition({});
    item->object().SetLocalScale(ownSize);
    item->SetSort(0);
}

// ---- swaps ----------------------------------------------------------------------------------------------------------

void ClassifyCtrl::OnDrop(ClassifySlot& target) {
    auto from = Lifted();
    if (!CanInput() || !from || from == Ref(target)) return;
    ClassifyLog("- 替换 target");
    // Emptied rather than let go: the thing is bound for the other slot and not for its own.
    Hand::Empty();
    CountSwap();
    // Takes as long as the flight in PutDown, so the one callback there serves for both things.
    QvMoveTo(target.item->object(), from->object().Position(), flight);
    PutDown(*from, target, [=, this, to = Ref(target)] { Land(from, to); });
}

void ClassifyCtrl::CountSwap() {
    // Without a limit, swaps are neither counted nor marked.
    if (limitToReset <= 0) return;
    if (!markCountStep.empty()) GameFlow::ItemManager::MarkItem(markCountStep);
    needReset = ++curStep >= limitToReset;
    // Shown before curStep returns to 0. With a limit of 3, the third swap hides the last sign,
    // and the signs stay hidden until OnResetFinish shows them again.
    ShowFreeSwaps();
    if (needReset) curStep = 0;
}
void ClassifyCtrl::ShowFreeSwaps() {
    // With a limit of 5 and 2 swaps made, the first three signs are on.
    for (int i = 0; i < int(freeSwaps.size()); i++) freeSwaps[std::size_t(i)]->SetActive(i < limitToReset - curStep);
}

void ClassifyCtrl::Land(Ref<ClassifySlot> from, Ref<ClassifySlot> to) {
    // Kept aside, because the first ChangeState overwrites from->item. Both slots are told only
    // after both hold their new things.
    auto moved = from->item;
    moved->SetSort(0);
    from->ChangeState(to->item);
    to->ChangeState(moved);
    isMoving = false;
    from->Tell(), to->Tell();
    // Read and cleared before the test: a last swap that solves the puzzle finishes it and leaves
    // no reset pending.
    bool isTooMuch = std::exchange(needReset, false);
    if (std::ranges::all_of(
            slots, &ClassifySlot::IsCorrect, [](auto& slot) -> auto& { return *slot; }))
        return Finish();
    if (!isTooMuch) return;
    ClassifyLog("需要重置");
    waitReset = true;
    onNeedReset.Raise();
}

void ClassifyCtrl::SetToFinish() {
    for (auto& slot : slots) slot->SetToFinish();
}
void ClassifyCtrl::Finish() {
    ClassifyLog("完成");
    // The slots are released first, so listeners of onFinished find them out of play.
    SetToFinish();
    onFinished.Raise();
    if (callCheckStep && !markCountStep.empty())
        onCheckStep.Raise(CollectionData::instance().GetMarkCount(markCountStep));
}

// ---- back to the beginning ------------------------------------------------------------------------------------------

void ClassifyCtrl::ResetSlot() {
    ClassifyLog("Reset solts");
    // A lifted thing is put down first, so that the hand is empty when the slots are restored.
    CannelPickupItem();
    pickDownAudio.Play();
    waitReset = true;
    // If two things fly, the count is 3, the call after the loop makes it 2, and the two arrivals
    // bring it to 0. If none has to move, that call alone completes the reset.
    resetCount = 1;  // until all have set off
    for (auto& slot : slots) resetCount += slot->ChangeStateAndMove(slot->preItem, [this] { OnResetFinish(); });
    OnResetFinish();
}

void ClassifyCtrl::OnResetFinish() {
    if (--resetCount > 0) return;
    waitReset = false;
    ShowFreeSwaps();
    ClassifyLog("重置完成");
    onResetFinished.Raise();
}

}  // namespace Puzzle
