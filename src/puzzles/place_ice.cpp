/*
 * Blocks of ice hang above a tower, are moved sideways and dropped, in levels with lives or freely
 * from a table. PlaceIceCtrl runs it through mState: CreatePlaceItem hangs a block, OnItemReady
 * lets it be moved, OnClickToPlaceCurrent releases it, and OnUpdate finds that it rests or has
 * dropped out. In a level OnItemPlaced or OnOut then leads back to CheckPlace, which brings the
 * next block, goes on or fails. The list and the input area forward to the controller, which
 * checks the state itself. curPlaceItem is the block in hand, and positions are compared in the
 * space of parentGamePlay.
 */
#include "puzzles/place_ice.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/ui/selection.h"
#include "input/mode_listeners.h"
#include "input/press.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/ui_extensions.h"

namespace Puzzle {

using engine::PointerEvent, engine::Sprite, engine::Vec2, engine::Vec3, QvTool::QvExtension::SetActiveSafe;

static PlaceIceCtrl& PlaceIce() { return *PlaceIceCtrl::instance(); }
static constexpr LogSwitch PlaceIceLog{"PlaceIceLog"};

// ---- a block --------------------------------------------------------------------------------------------------------

void PlaceIceItem::SetUpDefaults() {
    rigidbody2 = object().Get<engine::Body>();
    collder2 = object().Get<engine::Collider>();
    imgIcon = object().Get<engine::Image>();
}

void PlaceIceItem::Ready() {
    // Has to come before isColldered is cleared, because it sets that flag. Left set, it would
    // keep the block silent when it lands.
    DoStatic();
    imgIcon->colour.a = 0.6f;
    isColldered = false;
    growing = QvTool::QvTweenExtension::QvScale(object(), {0, 0, 1}, {1, 1, 1}, {QvTool::QvCurveType::Popup, 0.3f});
}

void PlaceIceItem::FallDown() {
    if (growing) engine::world.Destroy(*growing);  // a small one has no shape to fall with
    // The growing may have been cut off halfway, so the full size is set by hand.
    object().SetLocalScale({1, 1, 1});
    imgIcon->colour.a = 1;
    rigidbody2->isStatic = false;
}

void PlaceIceItem::DoStatic() {
    // Static but still simulated: the block no longer moves, yet later ones can land on it.
    rigidbody2->simulated = rigidbody2->isStatic = true;
    isColldered = true;
}

void PlaceIceItem::OnUpdate() {
    if (!rigidbody2->Moves()) return;
    // Kept for OnContact. By the time a contact is reported, the impact may already have changed
    // the body's own velocity.
    lastVelocity = rigidbody2->velocity;
    angleVelocity = std::abs(rigidbody2->spin);
}

void PlaceIceItem::OnContact(Moment moment, bool, Ref<Object>) {
    auto& ctrl = PlaceIce();
    float speed = Length(lastVelocity);
    // A hard hit is heard, and so is a slower one if the block spins fast enough. Spin alone isn't
    // enough; the speed must reach the lower limit.
    bool isHeard = speed >= ctrl.collsionSoundVelocity ||
                   (angleVelocity >= ctrl.collsionSoundAngleVelocity && speed >= ctrl.collsionSoundVelocityForAngle);
    if (moment != Moment::Enter || isColldered || !rigidbody2->Moves() || !isHeard) return;
    isColldered = true;
    ctrl.PlayPointerUpSound();
    // Further contacts stay silent for this time, so a block that bounces or scrapes doesn't
    // repeat the sound at each touch.
    Start([this, silence = ctrl.collsionSoundDistance]() -> Routine {
        co_await RealSeconds(silence);
        isColldered = false;
    });
}

// ---- the list -------------------------------------------------------------------------------------------------------

void PlaceIceScrollItem::Refresh(std::shared_ptr<Sprite> sprite, float height) {
    imgIcon->sprite = std::move(sprite);
    // Entries are reused, and SetAlpha may have faded this one in an earlier level.
    imgIcon->colour.a = 1;
    auto area = object().Get<engine::UIRect>();
    area->SetSize({area->Size().x, height});
}
void PlaceIceScrollItem::HandlePointerClick(PointerEvent& event) {
    if (GameInput::IsTap(event)) PlaceIce().OnClickScrollItem(imgIcon->sprite);
}
void PlaceIceScrollItem::HandleSelect(PointerEvent& event) {
    // Reacts when the selection was moved here. GoToTable selects the first entry by itself and
    // therefore asks for its block explicitly.
    if (event.move != Vec2{}) PlaceIce().OnClickScrollItem(imgIcon->sprite);
}
void PlaceIceScrollItem::HandleSubmit(PointerEvent&) {
    // With a block in hand the button drops it, otherwise it fetches the block of this entry. In a
    // level the second case does nothing, since OnClickScrollItem refuses outside free mode.
    PlaceIce().curPlaceItem ? PlaceIce().OnClickToPlaceCurrent() : PlaceIce().OnClickScrollItem(imgIcon->sprite);
}

void PlaceIceScroll::Init(const std::vector<std::shared_ptr<Sprite>>& sprites, float height, bool canScroll) {
    // Old entries are hidden and then handed out again in order, so the index of an entry equals
    // that of its sprite. MoveInSelected and SetAlpha rely on this when they get curPlaceIndex.
    itemPool.HideAll();
    for (auto& sprite : sprites) itemPool.GetNextItem()->Refresh(sprite, height);
    scrollRect->SetEnabled(canScroll);
    PlaceIceLog("Place ice free mode is {}", canScroll);
    // Centring needs the final positions of the entries, so the layout can't wait.
    engine::RebuildLayout(scrollRect->object());
    if (!sprites.empty()) QvTool::QvExtension::SetToCenter(scrollRect, itemPool.GetItem(0)->object());
}

void PlaceIceScroll::MoveInSelected(int index, float time) {
    QvTool::QvExtension::MoveToCenter(scrollRect, itemPool.GetItem(index)->object(), time);
}
void PlaceIceScroll::SetAlpha(int index, float alpha, float time) {
    QvTool::QvExtension::FadeTo(itemPool.GetItem(index)->imgIcon, time, alpha);
}

// Bends the list along a path: the height in the view picks a point on it and gives x, while y
// stays with the scrolling. An icon at three quarters of the height gives 0.75 and takes the path
// at 0.25, which therefore runs from top to bottom. It runs late so that it works on the positions
// of this frame.
void PlaceIceScroll::OnLateUpdate() {
    if (!motionPath) return;
    auto view = QvTool::QvExtension::GetWorldRect(*scrollRect->object().Get<engine::UIRect>());
    for (int i = 0; i <= itemPool.lastIndex; i++) {
        auto& icon = itemPool.GetItem(i)->imgIcon->object();
        float height = engine::InverseLerp(view.Low().y, view.High().y, icon.Position().y);
        icon.SetPosition({motionPath->PointOnNormalizedPath(1 - height).x, icon.Position().y});
    }
}

// ---- the hand -------------------------------------------------------------------------------------------------------

void PlaceIceInputArea::HandleBeginDrag(PointerEvent& event) { PlaceIce().OnBeginDragMove(event.position); }
void PlaceIceInputArea::HandleDrag(PointerEvent& event) { PlaceIce().OnDragMove(event.position); }
void PlaceIceInputArea::HandleEndDrag(PointerEvent&) { PlaceIce().OnEndDragMove(); }
void PlaceIceInputArea::HandlePointerClick(PointerEvent& event) {
    // A click that comes while a drag is still on must not drop the block.
    if (!PlaceIce().isDragging && GameInput::IsTap(event)) PlaceIce().OnClickToPlaceCurrent();
}
void PlaceIceInputArea::HandleSubmit(PointerEvent&) { PlaceIce().OnClickToPlaceCurrent(); }

void PlaceIceCtrl::MoveTo(float x) {
    auto& block = curPlaceItem->object();
    auto at = Place(block);
    // Without room anywhere the block stays where it is. Height is left alone. Callers make sure
    // that there is a block in hand.
    at.x = RoomNear({x, at.y}, block.Get<engine::UIRect>()->Size()).value_or(at.x);
    block.SetPosition(parentGamePlay->ToScene(at));
}

void PlaceIceCtrl::OnBeginDragMove(Vec2 pointer) {
    if (!canInput() || !curPlaceItem || mState != State::Ready) return;
    isDragging = true;
    PlaceIceLog("Place Ice - Begin drag item ({}, {})", pointer.x, pointer.y);
    // Keeps the distance between pointer and block, so the block doesn't jump to the pointer.
    // Grabbed at 120 while it hangs at 100, the offset is 20, and a pointer at 150 moves it to
    // 130.
    beginDragOffser = parentGamePlay->ToLocal(pointer).x - Place(curPlaceItem->object()).x;
}
void PlaceIceCtrl::OnDragMove(Vec2 pointer) {
    if (isDragging && curPlaceItem && mState == State::Ready)
        MoveTo(parentGamePlay->ToLocal(pointer).x - beginDragOffser);
}

void PlaceIceCtrl::OnClickToPlaceCurrent() {
    PlaceIceLog("OnClickToPlaceCurrent");
    // Ready is left right below, so a second press can't release the same block again.
    if (!canInput() || !curPlaceItem || mState != State::Ready) return;
    mState = State::WaitFalldown;
    Busy();
    isDragging = false;
    if (!isFreeMode) scrollCtrl->SetAlpha(curPlaceIndex, 0);
    curPlaceItem->FallDown();
    // CanDoPlaceDone adds to both times, so they must start at zero for each fall.
    curKeepTime = curTotalTime = 0;
    // Whether the block rests is judged in FallDown only. Until this callback sets it, a block
    // that hasn't gained speed yet can't pass for one that has landed.
    PM_Extensions::SetState(fsmCtrl, "OnPlaceItem", InRound([this] { mState = State::FallDown; }));
}

void PlaceIceCtrl::OnBtnNorth() {
    if (isFreeMode && !works->IsAsking()) works->OnClickSave();
}

// ---- a block comes, falls and lies ----------------------------------------------------------------------------------

const PlaceIceItemData* PlaceIceCtrl::GetData(const std::shared_ptr<Sprite>& sprite) const {
    // The sprite is the key between list, level and table. If two rows share one, the first is
    // found.
    for (int i = 0; i < tableItemData.Count(); i++)
        if (tableItemData[i].sprite == sprite) return &tableItemData[i];
    return nullptr;
}

/// The top of the tower. It is asked for anew: blocks also go, and come from the shelf.
float PlaceIceCtrl::HighPosY() const {
    // Starts at the lower limit, which is the result when there is no ice. The block in hand is
    // left out, or the tower would seem to reach up to it.
    float top = Place(*limitOutButtom).y;
    for (auto& block : parentPlacedItems->GetAllBelow<PlaceIceItem>())
        if (block != curPlaceItem) {
            auto bounds = block->collder2->Bounds();
            top = std::max(top, parentGamePlay->ToLocal(bounds.High()).y);
        }
    return top;
}

/// The nearest x at which a block of that size hangs clear of all ice, and has room below it.
std::optional<float> PlaceIceCtrl::RoomNear(Vec2 place, Vec2 size) const {
    float left = Place(*limitMoveLeft).x, right = Place(*limitMoveRight).x;
    // The nearest free x is either the wanted one or an edge of a taken stretch, so no others are
    // tried. Say the wanted x is 10, the block is 100 wide and ice reaches from -30 to 40. Its
    // middle can't be between -80 and 90, and of these two edges 90 is nearer to 10.
    std::vector<float> places{std::clamp(place.x, left, right)};
    std::vector<std::pair<float, float>> taken;  // where its middle can't be
    for (auto& block : parentPlacedItems->GetAllBelow<PlaceIceItem>()) {
        auto bounds = block->collder2->Bounds();
        auto low = parentGamePlay->ToLocal(bounds.Low()), high = parentGamePlay->ToLocal(bounds.High());
        // Ice that ends at or below the lower edge of the block is no hindrance at this height.
        if (block == curPlaceItem || high.y <= place.y - size.y / 2) continue;
        auto [from, to] = taken.emplace_back(low.x - size.x / 2, high.x + size.x / 2);
        places.insert(places.end(), {from, to});
    }
    std::erase_if(places, [&](float x) {
        // The edges themselves are allowed: there the block just touches the ice. Without that the
        // candidates taken from the edges would all be dropped.
        auto isIn = [x](auto& ice) { return x > ice.first && x < ice.second; };
        return x < left || x > right || std::ranges::any_of(taken, isIn);
    });
    auto nearest = std::ranges::min_element(places, {}, [&](float x) { return std::abs(x - place.x); });
    return nearest == places.end() ? std::nullopt : std::optional(*nearest);
}

/// False: the tower leaves no room for it.
bool PlaceIceCtrl::CreatePlaceItem(const PlaceIceItemData& row) {
    // Taken from the template, since the room has to be known before a block is made.
    auto size = row.blockTemplate->object().Get<engine::UIRect>()->Size();
    auto at = Place(*defaultCreatePos);
    // Hangs at the default height or a fixed distance above the tower, whichever is higher, but
    // with its top no higher than the limit. With a default of 300, a tower up to 250 and a
    // distance of 120 it would be 370. A limit of 400 and a height of 100 lower that to 350.
    if (!parentPlacedItems->Children().empty()) at.y = std::max(at.y, HighPosY() + createAddPosY_withHigtPos);
    at.y = std::min(at.y, Place(*limitMoveLeft).y - size.y / 2);
    auto room = RoomNear(at, size);
    // Returns before the state changes or anything is created.
    if (!room) return false;
    at.x = *room;

    mState = State::WaitReady;
    // From here on the block is a child of the tower, too, which is why HighPosY and RoomNear skip
    // curPlaceItem.
    curPlaceItem = QvTools::AddChild(parentPlacedItems, row.blockTemplate);
    curPlaceItem->object().name = row.Id();
    curPlaceItem->object().SetPosition(parentGamePlay->ToScene(at));
    curPlaceItem->Ready();
    PlaceIceLog("Place Ice - Create Item {} pos: ({}, {})", row.blockTemplate->object().name, at.x, at.y);
    soundNextItem.Play();
    PM_Extensions::SetState(fsmCtrl, "OnCreateItem", InRound([this] { OnItemReady(); }));
    return true;
}

void PlaceIceCtrl::OnItemReady() {
    mState = State::Ready;
    if (!isFreeMode) scrollCtrl->SetAlpha(curPlaceIndex, 0.5f);
}

void PlaceIceCtrl::OnUpdate() {
    if (isFreeMode && goSaveTarget) SetActiveSafe(*goSaveTarget, !curPlaceItem && works->IsNew());
    if (!curPlaceItem) return;
    if (mState == State::Ready && !isDragging) {
        float push = InputAct()["Navigate_Analog"].Value().x;
        // The target moves on by itself while the stick is held, even into ice, where MoveTo keeps
        // the block at the nearer edge. Once the target is past the middle of the ice, the block
        // changes to the far side. Without a push it falls back to where the block is. The speed
        // is per frame at 60 frames a second: 5 gives 5 units in 1/60 s.
        steeredTo =
            push ? steeredTo + push * moveSpeedWithKey * 60 * engine::now.delta : Place(curPlaceItem->object()).x;
        // Otherwise the target would run on past the limit and the stick would have to bring it
        // back first.
        steeredTo = std::clamp(steeredTo, Place(*limitMoveLeft).x, Place(*limitMoveRight).x);
        if (push) MoveTo(steeredTo);
    }
    if (!IsFalling()) return;
    // Tested before the rest, so a block below the limit is lost even if it has come to a stop.
    if (Place(curPlaceItem->object()).y <= Place(*limitOutButtom).y) {
        mState = State::Out;
        PlaceIceLog("Place ice - Out for item");
        curPlaceItem->DoStatic();
        PM_Extensions::SetState(fsmCtrl, "OnOut", InRound([this] { OnOut(); }));
    } else if (mState == State::FallDown && CanDoPlaceDone()) {
        mState = State::WaitReady;
        curPlaceItem->DoStatic();
        ShowPlaced();
        if (isFreeMode) return OnItemPlaced();  // whoever leaves right now takes it along
        // The index is raised later, in OnItemPlaced, hence the + 1. The level counts as solved
        // now, ahead of the animation and of CheckPlace, which goes on to the next one.
        if (curPlaceIndex + 1 == curLevel->Count()) Solved();
        PM_Extensions::SetState(fsmCtrl, "Placed", InRound([this] { OnItemPlaced(); }));
    }
}

// Ends a fall in two ways: the block has been slow without a break for placedMaxTime, or
// placedTotalTime is over although it still wobbles. One fast frame sets the first time back to
// zero. It adds the time of a frame at each call, so it may be called once per frame.
bool PlaceIceCtrl::CanDoPlaceDone() {
    curTotalTime += engine::now.delta;
    bool rests = Length(curPlaceItem->rigidbody2->velocity) < placedMinSpeed;
    curKeepTime = rests ? curKeepTime + engine::now.delta : 0;
    return curKeepTime >= placedMaxTime || curTotalTime >= placedTotalTime;
}

void PlaceIceCtrl::ShowPlaced() {
    if (!isFreeMode) {
        ShowProgress();
        scrollCtrl->SetAlpha(curPlaceIndex, 0, 0);
    }
    if (!imgFalldown || !tweenFalldown) return;
    // The effect is a separate picture, laid over the block with the same sprite, position and
    // rotation.
    imgFalldown->sprite = curPlaceItem->imgIcon->sprite;
    imgFalldown->SetNativeSize();
    imgFalldown->object().SetPosition(curPlaceItem->object().Position());
    imgFalldown->object().SetRotation(curPlaceItem->object().Rotation());
    tweenFalldown->PlayForward();
}

void PlaceIceCtrl::OnItemPlaced() {
    // The block leaves the hand but stays in the tower, where from now on it counts as ice.
    auto placed = std::exchange(curPlaceItem, nullptr);
    Ready();
    if (isFreeMode) {
        // Replaces the one before, so undo reaches back a single block.
        mUndoItem = placed;
        return SetActiveSafe(*goBtnUndo, true);
    }
    curPlaceIndex++;
    CheckPlace();
}

void PlaceIceCtrl::EndCurrent() {
    // Also called with nothing in hand, just to reset the state. A block that has been placed is
    // no longer curPlaceItem and isn't touched.
    if (curPlaceItem) engine::world.Destroy(curPlaceItem->object());
    mState = State::WaitReady;
    isDragging = false;
    Ready();
}

void PlaceIceCtrl::OnOut() {
    EndCurrent();
    // Free play has no lives. The block placed before the lost one can be undone again.
    if (isFreeMode) return SetActiveSafe(*goBtnUndo, bool(mUndoItem));
    lifeCount--;
    if (lives) lives->LightOff(lifeCount);
    // The index hasn't changed, so CheckPlace brings the same block once more.
    lifeCount <= 0 ? OnFailed() : CheckPlace();
}

// ---- levels ---------------------------------------------------------------------------------------------------------

Ref<Object> SObj_PlaceIceLevel::GetSceneTemplate(bool forceReset) {
    // The drawn scene is kept in the level, so later calls get the same one until a reset is asked
    // for. With no scenes to draw from, the result after a reset is null.
    if (forceReset) prbScene = nullptr;
    if (prbScene || prbScenes.empty()) return prbScene;
    prbScene = QvTool::QvExtension::GetRandom(prbScenes, mSceneIndex);
    PlaceIceLog("选择了场景：{}", mSceneIndex);
    return prbScene;
}

void PlaceIceCtrl::BeginGame(Levels series, Finished finished) {
    isFreeMode = false;
    SetActiveSafe(*parentGamePlay, true);
    SetActiveSafe(scrollCtrl->object(), true);
    SetActiveSafe(*goFreeGamePlay, false);
    SetActiveSafe(*goLevelGamePlay, true);
    SetActiveSafe(works->object(), false);
    SetActiveSafe(*goBtnUndo, false);
    if (scriptBtnHelp) scriptBtnHelp->Show();
    if (levelSL) levelSL->object().SetActive(true);
    PuzzleLevelPanel::BeginGame(std::move(series), std::move(finished));
}

void PlaceIceCtrl::OnLoadLevel() {
    EndCurrent();
    QvTools::DestroyChildren(parentPlacedItems);
    QvTools::DestroyChildren(parentLevelScene);
    // Takes the scene that GetLevels may already have drawn and compared. A new draw here would
    // undo that.
    if (auto floor = curLevel->GetSceneTemplate(false)) QvTools::AddGameObj(parentLevelScene, floor);
    lifeCount = curLevel->lifeCount;
    if (lives) lives->InitCount(lifeCount), lives->LightOnCount(lifeCount);
    curPlaceIndex = 0;
    scrollCtrl->Init(curLevel->itemIds, curLevel->sizeScrollItem, false);
    ShowProgress();
    PlaceIceLog("Place Ice - OnLoad Level {}", curLevel->name);
    ShowFailed(false);
    PM_Extensions::SetState(fsmCtrl, "OnLoadLevel", InRound([this] { CheckPlace(); }));
}

void PlaceIceCtrl::ShowProgress() {
    // Counts the children of the tower, a hanging block included. Both callers run when none
    // hangs: after loading and when one has just come to rest.
    txtLevelProgress->text = fmt::format("{}/{}", parentPlacedItems->Children().size(), curLevel->Count());
}

void PlaceIceCtrl::CheckPlace() {
    // Past the last block the level is done. For a level of five this is at index 5.
    if (curPlaceIndex >= curLevel->Count()) return ToNextLevel();
    auto* row = GetData(curLevel->itemIds[std::size_t(curPlaceIndex)]);
    if (!row) return engine::LogError("the table of blocks lacks one of the level", *this);
    scrollCtrl->MoveInSelected(curPlaceIndex, 0.3f);
    // A tower too high or too wide for the next block ends the attempt, however many lives are
    // left.
    if (!CreatePlaceItem(*row)) OnFailed();
}

void PlaceIceCtrl::OnFailed() {
    soundLevelFail.Play();
    PlaceIceLog("Place Ice - GameOver");
    failedCount++;
    // Skipping is offered from the third failure on.
    if (goSkip) SetActiveSafe(*goSkip, failedCount > 2);
    PM_Extensions::SetState(fsmCtrl, "GameOver", InRound([this] { ShowFailed(true); }));
}

void PlaceIceCtrl::ShowFailed(bool shows) {
    SetActiveSafe(*goFailed, shows);
    if (goRestart) SetActiveSafe(*goRestart, shows);
}

void PlaceIceCtrl::OnRestart() {
    // The failure display serves as the condition, so a restart in the middle of play is ignored.
    if (!isFreeMode && goFailed->Active()) LoadLevel(curLevel);
}

// ---- towers of one's own --------------------------------------------------------------------------------------------

void PlaceIceCtrl::OpenFreeMode() {
    BeginFree({goLevelGamePlay, levelSL ? Ref<Object>(levelSL->object()) : nullptr});
    // Set before the table is opened, since OnClickScrollItem refuses outside free mode.
    isFreeMode = true;
    EndCurrent();
    QvTools::DestroyChildren(parentLevelScene);
    SetActiveSafe(*goFreeGamePlay, true);
    ShowFailed(false);
    SetActiveSafe(works->object(), true);
    works->Open();
}

void PlaceIceCtrl::GoToTable(bool isThere) {
    EndTower();
    SetActiveSafe(*parentGamePlay, isThere);
    SetActiveSafe(scrollCtrl->object(), isThere);
    std::vector<std::shared_ptr<Sprite>> all;
    for (int i = 0; i < tableItemData.Count(); i++) all.push_back(tableItemData[i].sprite);
    if (isThere) scrollCtrl->Init(all, 130, true);
    if (!needsSelection()) return;
    if (!isThere) return DoDefaultSelection();
    QvTool::QvExtension::SetToSelection(scrollCtrl->itemPool.GetItem(0));
    // Setting the selection doesn't fetch a block, so it is done here. The table must have at
    // least one row.
    OnClickScrollItem(all[0]);
}

void PlaceIceCtrl::EndFall() {
    // A block that still hangs or already lies is left as it is; EndTower makes no such exception
    // for the one in hand.
    if (!IsFalling()) return;
    BeginRound();
    EndCurrent();
}

void PlaceIceCtrl::EndTower() {
    BeginRound();
    EndCurrent();
    // The last block now belongs to the finished tower and can't be taken back.
    mUndoItem = nullptr;
    SetActiveSafe(*goBtnUndo, false);
}

void PlaceIceCtrl::OnClickScrollItem(const std::shared_ptr<Sprite>& sprite) {
    // A hanging block may be exchanged for another, but not one that is still coming or falling.
    bool isBusy = curPlaceItem && mState != State::Ready;
    auto* row = GetData(sprite);
    if (!isFreeMode || !canInput() || isBusy || !row) return;
    EndCurrent();
    // The former block is already gone, so without room the hand stays empty. Undo is hidden while
    // a block hangs and comes back when it is placed or lost.
    CreatePlaceItem(*row) ? SetActiveSafe(*goBtnUndo, false) : PlayDisableSound();
}

void PlaceIceCtrl::OnClickUndo() {
    if (!mUndoItem || !goBtnUndo->Active()) return;
    PlayPointerDownSound();
    engine::world.Destroy(mUndoItem->object());
    SetActiveSafe(*goBtnUndo, false);
}

// ---- the window -----------------------------------------------------------------------------------------------------

void PlaceIceCtrl::DoDefaultSelection() {
    if (isFreeMode && works->IsAt(Works::Place::Table))
        DoRecentSelection(scrollCtrl->itemPool);
    else if (isFreeMode)
        QvTool::QvExtension::SetToSelection(works->shelf);
    else if (auto area = object().GetBelow<PlaceIceInputArea>())
        QvTool::QvExtension::SetToSelection(area);
}

void PlaceIceCtrl::OnEnable() {
    PuzzleLevelPanel::OnEnable();
    // The setting is global, so the former value is remembered here and put back in OnDisable.
    stepsBefore = std::exchange(engine::physicsSteps, engine::PhysicsSteps::Fixed);
    GameInput::InputModeSupport::EnableNavigateButton();
}

void PlaceIceCtrl::OnDisable() {
    EndCurrent();
    PuzzleLevelPanel::OnDisable();
    engine::physicsSteps = stepsBefore;
    GameInput::InputModeSupport::EnableNavigateAll();
}

// ---- what opens it --------------------------------------------------------------------------------------------------

auto TapOpenPlaceIcePanel::GetLevels() -> Levels {
    if (!checkLevelRepeat || !useRandomLevel) return Base::GetLevels();
    Levels drawn;
    for (auto& config : randomLevels) {
        auto level = config->GetRandomLevel(false);
        // Draws the scene now, because mSceneIndex is compared below.
        level->GetSceneTemplate(false);
        if (!drawn.empty()) {
            // Later levels are compared with the first one. If the same level was drawn, the whole
            // level is drawn anew. If only the scene is the same, the level stays and gets another
            // scene.
            if (config->LastIndex() == randomLevels[0]->LastIndex()) {
                level = config->GetRandomLevel(true);
                PlaceIceLog("Place Ice 关卡与第1关重复了");
            } else if (level->mSceneIndex == drawn[0]->mSceneIndex) {
                PlaceIceLog("Place Ice 场景与第1关重复了 {}", level->mSceneIndex);
                level->GetSceneTemplate(true);
                PlaceIceLog("Place Ice 新场景为 {}", level->mSceneIndex);
            }
        }
        drawn.push_back(level);
    }
    return drawn;
}

void TapOpenPlaceIcePanel::OnClickOpenPanel() {
    // Free play needs no levels and reports no finish to the opener.
    isFree ? curPanel->OpenFreeMode() : curPanel->BeginGame(GetLevels(), Finish());
}

REGISTER(Puzzle::PlaceIceFreeMapItem)
REGISTER(Puzzle::PlaceIceItem)
REGISTER(Puzzle::SObj_PlaceIceLevel)
REGISTER(Puzzle::SObj_RandomPlaceIceLevel)
REGISTER(Puzzle::PlaceIceInputArea)
REGISTER(Puzzle::PlaceIceScrollItem)
REGISTER(Puzzle::PlaceIceScroll)
REGISTER(Puzzle::PlaceIceCtrl)
REGISTER(Puzzle::TapOpenPlaceIcePanel)

}  // namespace Puzzle
