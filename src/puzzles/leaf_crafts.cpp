/*
 * Lets players drag, carry and turn leaves until they fit their prints, or lay them freely without
 * that check. Listeners pass pointer events to the controller, which keeps apart the leaf pressed
 * last (curInput), the chosen one (lastSelectItem) and the one in the hand, which GameInput::Hand
 * holds. Laying down or turning a leaf leads to Check and from there to Lock; when the count is
 * full, GoToNext and ShowNext bring the next picture or the end. LetGo breaks off whatever is
 * under way when a picture of the series loads, a leaf locks, help opens or the panel is disabled.
 */
#include "puzzles/leaf_crafts.h"

#include "animation/tween_starters.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/ui/raise.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/input_manager.h"
#include "input/mode_listeners.h"
#include "puzzles/framework/carrying.h"
#include "puzzles/leaf_works.h"
#include "tool_core/ui_extensions.h"

namespace Puzzle {

using engine::Image, engine::PointerEvent, engine::Vec2, engine::Vec3, GameInput::CursorCtrl;

// ---- a leaf ---------------------------------------------------------------------------------------------------------

void LeafCraftsItem::OnCreate() { LocalItem().GetOrAdd<LeafCraftsItemInputListener>()->item = *this; }

Ref<Image> LeafCraftsItem::imgShadow() const {
    // Prints are brought into the space of the leaf's parent, where ItemPos is measured too.
    // Filled prints compete as well: a leaf that lies nearer to a filled print than to its free
    // twin does not settle.
    auto nearest = std::ranges::min_element(
        imgsShadow, {}, [&](auto& print) { return Distance(ToPicture(print->object().Position()), ItemPos()); });
    return nearest == imgsShadow.end() ? nullptr : *nearest;
}

bool LeafCraftsItem::IsFinish() const {
    auto print = imgShadow();
    auto& ctrl = *LeafCraftsCtrl::instance();
    if (!print || ctrl.IsFilled(print)) return false;
    // Angles on both sides of 0 are neighbours: with angel 15, a leaf at 355 and a print at 5
    // differ by 350, which is over 345 and passes. Both limits are strict, so a difference of
    // exactly 15 fails.
    float turn = std::abs(ItemRotZ() - print->object().LocalAngles().z);
    bool isTurned = !calcRot || turn < float(ctrl.angel) || turn > float(360 - ctrl.angel);
    return isTurned && Distance(ToPicture(print->object().Position()), ItemPos()) < ctrl.distance;
}

void LeafCraftsItem::MoveTo(Vec2 place, float time, float turn) {
    goal = place;
    // The start is captured once, but goal is read from the field at each step, so that Follow can
    // redirect a way that is running. With turn 0 the angle is not written at all, and a turn made
    // meanwhile stays.
    way = StaticQvTimeCount::DoQvTimeCount(
        *this, time,
        [this, turn, from = ItemPos(), fromZ = ItemRotZ()](float now, float sum) {
            float part = engine::Fraction(now, sum);
            LocalItem().SetLocalPosition(engine::Lerp(from, goal, part));
            if (turn != 0) SetRot(fromZ + turn * part);
        },
        true);
}

void LeafCraftsItem::Follow(Vec2 place) {
    goal = place;
    // During a way only the goal changes; a position set here would be overwritten by its next
    // step.
    if (!way.isInit()) LocalItem().SetLocalPosition(place);
}

Vec2 LeafCraftsItem::Middle() const { return LocalItem().Parent()->ToScene(way.isInit() ? goal : ItemPos()).xy(); }

void LeafCraftsItem::Rest() {
    // The leaf jumps to its goal before the way ends, or it would stop halfway and restPos would
    // record that point.
    if (way.isInit()) LocalItem().SetLocalPosition(goal);
    way.DestroyThis();
    restPos = ItemPos();
}

void LeafCraftsItem::Return() {
    // Ended first, or its next step would carry the leaf away from restPos again.
    way.DestroyThis();
    LocalItem().SetLocalPosition(restPos);
}

void LeafCraftsItem::Snap(float time) {
    // The remainder lies between -180 and 180: from 350 to 10 the difference is -340, which
    // becomes a turn of 20. Without prints the leaf stays where it is.
    if (auto print = imgShadow())
        MoveTo(ToPicture(print->object().Position()), time,
               std::remainder(print->object().LocalAngles().z - ItemRotZ(), 360.0f));
}

void LeafCraftsItem::SetRaycast(bool enable) const {
    // A disabled listener outweighs the request, so Leave can enable all leaves without waking a
    // locked one.
    imgTarget->takesPointer = enable && LocalItem().Get<LeafCraftsItemInputListener>()->Enabled();
}

void LeafCraftsItem::DoDisable() {
    LocalItem().Get<LeafCraftsItemInputListener>()->SetEnabled(false);
    SetRaycast(false);
}

std::string LeafCraftsItem::ToLog() const {
    auto print = imgShadow();
    if (!print) return {};
    auto at = ToPicture(print->object().Position()), here = ItemPos();
    float turn = print->object().LocalAngles().z;
    return fmt::format("ShadowPos:({},{}),ItemPos:({},{}),Distance:{}\nShadowRotZ:{},ItemRotZ:{},Angel:{}", at.x, at.y,
                       here.x, here.y, Distance(at, here), turn, ItemRotZ(), std::abs(ItemRotZ() - turn));
}

void LeafCraftsItem::SetSelect(bool selected) {
    LeafLog.Of(object(), "{}- {} Out line", object().name, selected ? "Show" : "Hide");
    if (!tween) tween = QvTool::TweenUIShadowAlpha::AddEffect(imgTarget, 0.4f);
    tween->SetEnabled(selected);
    // With the tween off, the alpha is cleared here, so that no half-faded outline stays.
    if (!selected) imgTarget->shadow.a = 0;
}

// ---- who hears the pointer ------------------------------------------------------------------------------------------

static LeafCraftsCtrl& LeafCrafts() { return *LeafCraftsCtrl::instance(); }

void LeafCraftsItemInputListener::HandlePointerDown(PointerEvent& event) {
    if (InputManager::IsRepondPress(event)) LeafCrafts().OnPressDownItem(*item, event.position);
}
void LeafCraftsItemInputListener::HandlePointerUp(PointerEvent& event) {
    if (!IsOn() || !InputManager::IsRepondPress(event)) return;
    // OnPressUpItem comes first because it also clears the press and chooses the leaf. Only a leaf
    // chosen by this very release, and not dragged, is then lifted by keys.
    if (LeafCrafts().OnPressUpItem(*item, event.position) && LeafCrafts().KeysPress() && !event.dragging)
        LeafCrafts().OnPickupWithGamePad(*item);
}
void LeafCraftsItemInputListener::HandleBeginDrag(PointerEvent& event) {
    if (InputManager::IsRepondPress(event)) LeafCrafts().BeginDragItem(*item, event);
}
void LeafCraftsItemInputListener::HandleDrag(PointerEvent& event) {
    if (LeafCrafts().curPickupItem() == item) LeafCrafts().DragItem(event.position);
}
void LeafCraftsItemInputListener::HandleEndDrag(PointerEvent&) {
    if (LeafCrafts().curPickupItem() == item) LeafCrafts().EndDragItem();  // else another finger carries something
}

void LeafCraftsInputListener::HandleBeginDrag(PointerEvent& event) {
    if (InputManager::IsRepondPress(event)) LeafCrafts().BeginDragCanvas(event.position);
}
void LeafCraftsInputListener::HandleDrag(PointerEvent& event) {
    if (InputManager::IsRepondPress(event)) LeafCrafts().DragCanvas(event.position);
}
void LeafCraftsInputListener::HandleEndDrag(PointerEvent& event) {
    if (InputManager::IsRepondPress(event)) LeafCrafts().EndDragCanvas();
}
void LeafCraftsInputListener::HandlePointerClick(PointerEvent& event) {
    if (!InputManager::IsRepondPress(event) || LeafCrafts().isDraging()) return;
    // An arrow goes first: a click that turns the chosen leaf must not also send a carried one
    // back. With an empty hand ResetTargetImg does nothing.
    if (!LeafCrafts().ClickArrow(event.position)) LeafCrafts().ResetTargetImg();
}

void LeafCraftsCanvas::HandlePointerClick(PointerEvent& event) {
    if (event.button != 0 || LeafCrafts().isDraging()) return;  // a second finger
    if (LeafCrafts().ClickArrow(event.position)) return;
    LeafCrafts().curPickupItem() ? LeafCrafts().Drop() : LeafCrafts().SetSelectItem(nullptr);
}

// ---- the hand -------------------------------------------------------------------------------------------------------

void LeafCraftsCtrl::Take(LeafCraftsItem& item, PointerEvent* press) {
    Raise(item.LocalItem(), 1);
    for (auto& leaf : Leaves()) leaf->SetRaycast(false);  // it is laid on the sheet, not on a leaf
    // The hand receives this as its way to undo the pick-up. Leave brings back the layering and
    // the touch of the other leaves, then GoBack decides where the leaf itself goes.
    auto wayBack = [this, held = Ref(item)] {
        Leave(*held);
        GoBack(*held);
    };
    GameInput::Hand::Take(item, wayBack, press);
}
// The counterpart of Take. It has to run on each way out of the hand, since until then no leaf
// takes the pointer.
void LeafCraftsCtrl::Leave(LeafCraftsItem& item) {
    PlayPointerUpSound();
    Raise(item.LocalItem(), 0);
    for (auto& leaf : Leaves()) leaf->SetRaycast(true);
}
Ref<LeafCraftsItem> LeafCraftsCtrl::EmptyHand() {
    // Gives nothing for an empty hand, so callers test the result. Afterwards the leaf is no
    // longer held, which Check and CanRot require, but its place is still for the caller to
    // settle.
    auto item = curPickupItem();
    if (!item) return {};
    GameInput::Hand::Empty();
    Leave(*item);
    return item;
}

void LeafCraftsCtrl::SetSelectItem(Ref<LeafCraftsItem> item) {
    if (item == lastSelectItem) return;
    if (lastSelectItem) lastSelectItem->SetSelect(false);
    lastSelectItem = item;
    if (item) item->SetSelect(true);
}

void LeafCraftsCtrl::OnPressDownItem(LeafCraftsItem& item, Vec2 pointer) {
    if (!CanInput() || curPickupItem()) return;
    PlayPointerDownSound();
    // A press on an arrow that covers this leaf lifts nothing, as its release is meant for
    // ClickArrow.
    bool floats = LiftOf(item) != 0 && !ArrowAt(pointer);
    if (curInput && curInput != Ref(item)) curInput->Return();  // another finger still holds it
    curInput = item;
    LeafLog.Of(item, "选了input {}", item.object().name);
    // The grip is kept as an offset, so the leaf does not jump to the pointer when the drag
    // begins. For one that floats it counts from restPos, because DragItem adds the lift again.
    startDragDisPos = item.ToPicture(pointer) - (floats ? item.restPos : item.ItemPos());  // it may still be afloat
    if (floats) item.MoveTo(item.restPos + Vec2{0, LiftOf(item)}, 0.2f);
}

bool LeafCraftsCtrl::OnPressUpItem(LeafCraftsItem& item, Vec2 pointer) {
    // A second finger may have pressed another leaf since; the release of the first then changes
    // nothing.
    if (curInput != Ref(item)) return false;
    curInput = nullptr;
    if (isDraging()) return false;
    if (LiftOf(item) != 0) item.MoveTo(item.restPos, 0.2f);
    LeafLog("Up");
    if (!CanInput() || ClickArrow(pointer)) return false;
    SetSelectItem(item);
    return true;
}

void LeafCraftsCtrl::BeginDragItem(LeafCraftsItem& item, PointerEvent& press) {
    // Only the leaf pressed last can be taken up, since startDragDisPos was measured for that one.
    if (CanInput() && curInput == Ref(item) && !curPickupItem()) Take(item, &press);
}

void LeafCraftsCtrl::DragItem(Vec2 pointer) {
    auto item = curPickupItem();
    // Gripped at (110, 55) while resting at (100, 50), the offset is (10, 5). With a lift of 200 a
    // pointer at (210, 155) puts the leaf at (200, 350).
    if (item && isDraging()) item->Follow(item->ToPicture(pointer) - startDragDisPos + Vec2{0, LiftOf(*item)});
}

bool LeafCraftsCtrl::IsOverSheet(const LeafCraftsItem& item) const {
    auto sheet = curLevel->GetBelow<LeafCraftsCanvas>();
    // Middle looks at the end of a running way, so a leaf that still glides is judged by where it
    // will lie. A picture without a sheet gives false.
    return sheet && sheet->object().Get<engine::UIRect>()->Contains(item.Middle());
}

void LeafCraftsCtrl::EndDragItem() {
    auto item = curPickupItem();
    if (!item || !isDraging()) return;
    curInput = nullptr;  // from a palette nobody else tells of the release
    // If input was blocked during the drag, the leaf goes back even from above the sheet, so the
    // hand is emptied either way.
    CanInput() && IsOverSheet(*item) ? Drop() : ResetTargetImg();
}

void LeafCraftsCtrl::Drop() {
    // The order matters from here on: Check gives up while something is held, measures the place
    // that Rest settles, and looks only at the chosen leaf. Without input the hand keeps what it
    // has.
    auto item = CanInput() ? EmptyHand() : nullptr;
    if (!item) return;
    LeafLog.Of(item, "LeafCraftsItem - drop");
    item->Rest();
    item->isNew = false;
    SetSelectItem(item);
    Check();
}

void LeafCraftsCtrl::ResetTargetImg() {
    if (auto item = EmptyHand()) TakeAway(*item);
}
void LeafCraftsCtrl::TakeAway(LeafCraftsItem& item) {
    // Done before the leaf is destroyed, because dropping the choice still calls SetSelect on the
    // leaf that had the outline.
    SetSelectItem(IsFree() ? nullptr : Ref(item));
    if (IsFree()) return engine::world.Destroy(item.object());
    // Changed at once and not after the 0.1 seconds, so a Return in between already leads to the
    // first place.
    item.restPos = item.preLocalPos;
    item.MoveTo(item.restPos, 0.1f);
}

void LeafCraftsCtrl::GamePad_BackTarget() {
    if (auto item = EmptyHand()) GoBack(*item);
}
// A new leaf has not been laid down yet, so there is no earlier rest to return it to.
void LeafCraftsCtrl::GoBack(LeafCraftsItem& item) { item.isNew ? TakeAway(item) : item.Return(); }

void LeafCraftsCtrl::LetGo() {
    GamePad_BackTarget();
    if (curInput) curInput->Return();  // pressed, and perhaps afloat
    curInput = nullptr;
    isDragingCanvas = false;
    // This also cancels the check that OnUpdate would make: a turn by keys that is cut short keeps
    // its angle, but settles nothing.
    checkDelay = 0;
    ShowTip(false);
}

// ---- turning --------------------------------------------------------------------------------------------------------

void LeafCraftsCtrl::ShowTip(bool shows) {
    // Hiding works without a chosen leaf; showing does not, so callers ask CanRot first.
    if (!targetTip) return;
    QvTool::QvExtension::SetActiveSafe(*targetTip, shows);
    targetTip->SetLocalAngle(0);
    if (shows) targetTip->SetPosition(lastSelectItem->LocalItem().Position());
}

void LeafCraftsCtrl::BeginDragCanvas(Vec2 pointer) {
    if (!CanRot()) return;
    // Direction and angle are stored once, and each later event turns from them, so small errors
    // do not add up over a drag.
    startDragDirWithCanvas = pointer - lastSelectItem->LocalItem().Position().xy();
    startRot = lastSelectItem->ItemRotZ();
    isDragingCanvas = true;
    ShowTip(true);
}

void LeafCraftsCtrl::DragCanvas(Vec2 pointer) {
    if (!CanRot()) return;
    auto from = startDragDirWithCanvas, to = pointer - lastSelectItem->LocalItem().Position().xy();
    // The signed angle between both directions: from (1, 0) to (0, 1) the cross product is 1 and
    // the dot product 0, which gives 90 degrees. Only directions count, not how far the pointer is
    // from the leaf.
    float swept = engine::Degrees(std::atan2(Cross(from, to).z, Dot(from, to)));
    lastSelectItem->SetRot(startRot + swept);
    if (targetTip) targetTip->SetLocalAngle(swept);
}

void LeafCraftsCtrl::EndDragCanvas() {
    // The turn and its tip end even if input was lost meanwhile; only the check depends on CanRot.
    // As it comes at the end, a leaf that merely sweeps past the right angle does not settle.
    isDragingCanvas = false;
    ShowTip(false);
    if (CanRot()) Check();
}

Ref<LeafCraftsArrow> LeafCraftsCtrl::ArrowAt(Vec2 pointer) const {
    // OnUpdate hides these signs for a leaf beside the sheet, so no arrow can be hit there.
    if (!CanRot() || !goTurnKeys || !goTurnKeys->Active()) return {};
    for (auto& arrow : goTurnKeys->GetAllBelow<LeafCraftsArrow>())
        if (arrow->object().Get<engine::UIRect>()->Contains(pointer)) return arrow;
    return {};
}

bool LeafCraftsCtrl::ClickArrow(Vec2 pointer) {
    auto arrow = ArrowAt(pointer);
    if (!arrow) return false;
    PlayPointerDownSound();
    lastSelectItem->SetRot(lastSelectItem->ItemRotZ() + arrow->degrees);
    // This may lock the leaf and clear lastSelectItem, so nothing after it may use that.
    Check();
    return true;
}

/// What is in the hand can't be turned.
void LeafCraftsCtrl::OnTab(float) {
    if (curPickupItem()) PlayDisableSound();
}

void LeafCraftsCtrl::OnTabUpdate(float direction) {
    if (!CanRot()) return;
    // Only at the start of a turn, because ShowTip sets the tip back to angle 0.
    if (checkDelay <= 0) ShowTip(true);
    // With rotSpeed 20, direction 1 and a frame of 0.05 seconds the angle falls by 1 degree.
    float turned = lastSelectItem->ItemRotZ() - engine::now.delta * direction * rotSpeed;
    lastSelectItem->SetRot(turned);
    if (targetTip) targetTip->SetLocalAngle(turned);
    checkDelay = 0.2f;  // from the release of the key
}

void LeafCraftsCtrl::OnUpdate() {
    bool canTurn = CanRot() && !IsTurning();
    QvTool::QvExtension::Show(goTakeKey, canTurn);
    // IsOverSheet needs a chosen leaf, which canTurn guarantees; keep that test in front.
    QvTool::QvExtension::Show(goTurnKeys, canTurn && IsOverSheet(*lastSelectItem));
    for (auto& sign : {goTakeKey, goTurnKeys})
        if (canTurn && sign) sign->SetPosition(lastSelectItem->LocalItem().Position());
    // Counts down to a single check after the last key turn: with frames of 0.06 seconds, 0.2
    // becomes 0.14, 0.08, 0.02 and then falls below zero. While the key is held, OnTabUpdate keeps
    // refilling it.
    if (checkDelay <= 0) return;
    checkDelay -= engine::now.delta;
    if (checkDelay > 0) return;
    ShowTip(false);
    Check();
}

// ---- keys and gamepad -----------------------------------------------------------------------------------------------

/// Leaves are reached by the cursor: nothing else may answer its button.
void LeafCraftsCtrl::DoDefaultSelection() {
    if (!needsSelection()) return;
    if (works && works->IsAt(Works::Place::Shelf))
        QvTool::QvExtension::SetToSelection(works->shelf);
    else
        engine::Selection::Clear();
}

bool LeafCraftsCtrl::OnBackPrevious() {
    // During a drag or a turn the press is used up without changing anything.
    if (isDraging() || IsTurning()) return true;
    // Read beforehand, as the step below empties the hand or clears the choice.
    bool had = curPickupItem() || lastSelectItem;
    if (curPickupItem()) LeafLog("GamePad 按了重置键 {}", curPickupItem()->object().name);
    curPickupItem() ? GamePad_BackTarget() : SetSelectItem(nullptr);
    return had;
}

void LeafCraftsCtrl::OnBtnWest() {
    if (!IsGamepad() || !CanInput() || curPickupItem()) return;
    if (lastSelectItem) return OnPickupWithGamePad(*lastSelectItem);
    auto selected = engine::Selection::Current();
    if (auto offered = selected ? selected->Get<LeafCraftsItemInputListener_Scroll>() : nullptr) offered->PickUp();
}

bool LeafCraftsCtrl::KeysPress() { return engine::navigation.leads && !IsGamepad(); }

void LeafCraftsCtrl::OnPickupWithGamePad(LeafCraftsItem& item) {
    PlayPointerDownSound();
    LeafLog("抬起这个物品 {}", item.object().name);
    engine::Selection::Clear();  // the next press lays it down
    Take(item);
    // If the cursor moves during these 0.1 seconds, Follow shifts the goal and the leaf still
    // glides there.
    item.MoveTo(item.ToPicture(CursorCtrl::GetCursorPos()), 0.1f);
}

void LeafCraftsCtrl::OnBtnNorth() {
    if (works && !works->IsAsking()) works->OnClickSave();
}

void LeafCraftsCtrl::OnCursorPosChange(Vec2 position) {
    auto item = curPickupItem();
    // A leaf held by a button or finger is left to DragItem, which keeps the grip and the lift;
    // here it sits right at the cursor.
    if (item && engine::navigation.leads && !isDraging()) item->Follow(item->ToPicture(position));
}

void LeafCraftsCtrl::SetUpDefaults() {
    PuzzlePanel::SetUpDefaults();
    levelSL = object().GetBelow<QvTool::SignalLightCtrl>(engine::Search::All);
}

void LeafCraftsCtrl::OnEnable() {
    works = nullptr;  // until somebody opens the shelf
    PuzzlePanel::OnEnable();
    CursorCtrl::useScreenLimit = true;
    CursorCtrl::SetMoveSpeed(cursorSpeed);
    GameInput::InputModeSupport::EnableNavigateButton();
}

void LeafCraftsCtrl::OnDisable() {
    LetGo();
    // LetGo may leave a leaf chosen, so its outline is taken off separately.
    SetSelectItem(nullptr);
    PuzzlePanel::OnDisable();
    CursorCtrl::useScreenLimit = false;
    CursorCtrl::StopMoveSpeed();
    GameInput::InputModeSupport::EnableNavigateAll();
}

// ---- pictures with prints -------------------------------------------------------------------------------------------

std::vector<Ref<LeafCraftsItem>> LeafCraftsCtrl::Leaves() const {
    return curLevel ? curLevel->GetAllBelow<LeafCraftsItem>(engine::Search::All) : std::vector<Ref<LeafCraftsItem>>();
}

void LeafCraftsCtrl::LoadLevel(std::vector<Ref<Object>> series, Finished complete) {
    BeginLoad();
    levels = std::move(series);
    onComplete = std::move(complete);
    curIndex = 0;
    // The comma puts both calls under the condition.
    if (levelSL) levelSL->object().SetActive(true), levelSL->InitCount(int(levels.size()));
    if (parentLevelMode) parentLevelMode->SetActive(true);
    if (scriptBtnHelp) scriptBtnHelp->Show();
    LoadCurLevel();
    EnterLevel();
}

void LeafCraftsCtrl::LoadCurLevel() {
    // Comes first, since it may still move leaves of the old picture, which is destroyed next.
    LetGo();
    if (curLevel) engine::world.Destroy(*curLevel);
    // preConfig receives the laid out picture and not its entry in the series, so a later LoadFree
    // finds its config different and replaces this one.
    preConfig = curLevel = QvTools::AddGameObj(goParent(), levels.at(std::size_t(curIndex)));
    listCheckedShadow.clear();
    // Equal leaves count singly and fakes not at all: five leaves with one fake need four filled
    // prints.
    curLevelNeedCheckCount = int(std::ranges::count(Leaves(), false, [](auto& leaf) { return leaf->isFake; }));
    LeafLog("Leaf - 当前关卡需要达成 {}", curLevelNeedCheckCount);
}

void LeafCraftsCtrl::Slide(Vec2 from, Vec2 to, std::function<void()> then) {
    if (slide) engine::world.Destroy(*slide);  // of a picture that was left on its way
    goParent().SetLocalPosition(from);
    slide = QvTool::QvTweenExtension::QvMove(goParent(), from, to, tweenLevel, false, InRound(std::move(then)));
}

void LeafCraftsCtrl::EnterLevel() {
    if (IsFree()) return;
    // Answered by Ready when the picture has arrived. Lock calls Busy too; if it completes a
    // picture with more to come, this same Ready at the end of the next slide answers it.
    Busy();
    soundMoveIn.Play();
    Slide(enterLevelPos, {}, [this] { Ready(); });
}

void LeafCraftsCtrl::Check() {
    // Callers need not ask whether a leaf can settle: turns and drops in free mode, and those of
    // fakes, simply end here.
    if (IsFree() || !lastSelectItem || lastSelectItem->isFake || curPickupItem()) return;
    LeafLog.Of(lastSelectItem, "Leaf - {}\n{}", lastSelectItem->IsFinish() ? "通过" : "未通过",
               lastSelectItem->ToLog());
    if (lastSelectItem->IsFinish()) Lock(*lastSelectItem);
}

void LeafCraftsCtrl::Lock(LeafCraftsItem& item) {
    // Recorded while the leaf still lies where it passed. From now on IsFinish refuses this print
    // to its twins.
    listCheckedShadow.push_back(item.imgShadow());
    LeafLog("当前成功数量：{} - 目标数量:{}", listCheckedShadow.size(), curLevelNeedCheckCount);
    SetSelectItem(nullptr);
    // Has to precede LetGo, which would otherwise return this leaf to restPos as one still
    // pressed.
    if (curInput == Ref(item)) curInput = nullptr;
    LetGo();
    soundOnItemCorrect.Play();
    item.Snap(0.3f);
    item.DoDisable();
    bool isWhole = int(listCheckedShadow.size()) == curLevelNeedCheckCount;
    bool isLast = isWhole && curIndex + 1 == int(levels.size());
    // Only the last leaf of the last picture gets KeepOpen: in a series of two that is at curIndex
    // 1, as 1 + 1 equals 2. What follows it is DoFinished, not Ready.
    isLast ? KeepOpen() : Busy();
    // Longer than the 0.3 given to Snap, so the leaf can reach its print before the next step.
    Later(RealSeconds(0.5f), [this, isWhole] { isWhole ? GoToNext() : Ready(); });
}

void LeafCraftsCtrl::GoToNext() {
    PlaySound(soundOnLevelPass, 1);
    // From here curIndex is the number of finished pictures: after the first of two it is 1, light
    // 0 goes on, and ShowNext still finds a picture at index 1.
    curIndex++;
    if (levelSL) levelSL->LightOn(curIndex - 1);
    PM_Extensions::SetState(fsmLevelPass, "Begin", InRound([this] { ShowNext(); }));
}

void LeafCraftsCtrl::ShowNext() {
    if (curIndex >= int(levels.size())) return DoFinished();
    soundMoveOut.Play();
    // The old picture is needed until it has slid out; only then does LoadCurLevel destroy it.
    Slide({}, exitLevelPos, [this] {
        LoadCurLevel();
        EnterLevel();
    });
}

void LeafCraftsCtrl::GMSetPos() {
    for (auto& leaf : Leaves()) {
        auto print = leaf->isFake ? nullptr : leaf->imgShadow();
        if (!print) continue;
        // Neither this nor the turn is followed by Check, so the leaves lie on their prints
        // without being locked.
        leaf->Follow(leaf->ToPicture(print->object().Position()));
        leaf->SetRot(print->object().LocalAngles().z);
    }
}

// ---- pictures of one's own ------------------------------------------------------------------------------------------

void LeafCraftsCtrl::LoadFree(Ref<Object> config) {
    BeginFree({parentLevelMode, levelSL ? Ref<Object>(levelSL->object()) : nullptr});
    levels.clear();
    // The same config again keeps the picture with all that was laid in it; another one replaces
    // it.
    if (config != preConfig) {
        if (curLevel) engine::world.Destroy(*curLevel);
        curLevel = QvTools::AddGameObj(goParent(), config);
        preConfig = config;
    }
    if (slide) engine::world.Destroy(*slide);
    // Slide moves the parent itself, so a picture broken off on its way would leave it beside the
    // middle.
    goParent().SetLocalPosition({});
    // From here IsFree holds, which turns off EnterLevel and Check. The config has to contain a
    // Works.
    works = curLevel->GetBelow<Works>();
    works->Open();
}

// ---- what opens it --------------------------------------------------------------------------------------------------

std::vector<Ref<Object>> TapOpenLeafCrafts::GetLevels() const {
    // With four pictures, a levelCount of 4 or more gives them all in their own order, while 2
    // makes two draws. The index in last is carried from one draw to the next.
    if (levelCount >= int(levelConfigs.size())) return levelConfigs;
    std::vector<Ref<Object>> drawn;
    for (int last = -1; int(drawn.size()) < levelCount;)
        drawn.push_back(QvTool::QvExtension::GetRandom(levelConfigs, last));
    return drawn;
}

void TapOpenLeafCrafts::OnClickOpenPanel() {
    // Only the series is given Finish, as free play does not lead to DoFinished through Check.
    isFree ? curPanel->LoadFree(freeConfig) : curPanel->LoadLevel(GetLevels(), Finish());
}

REGISTER(Puzzle::LeafCraftsItem)
REGISTER(Puzzle::LeafCraftsItemInputListener)
REGISTER(Puzzle::LeafCraftsArrow)
REGISTER(Puzzle::LeafCraftsInputListener)
REGISTER(Puzzle::LeafCraftsCanvas)
REGISTER(Puzzle::LeafCraftsCtrl)
REGISTER(Puzzle::TapOpenLeafCrafts)

}  // namespace Puzzle
