/*
 * Keeps the item bar in step with what the player owns and shows the part of it that has room.
 * Events of ItemManager create, refresh or clear slots; then the list of visible slots is drawn up
 * again, and arrows and the bar's own visibility are judged by it. Slots are made once for each
 * item row and kept, while the visible ones are listed from left to right. Indices for pages,
 * scrolling and marks count in that list, so it must be renewed before they are used. With mouse
 * and keys the strip jumps by pages, otherwise it slides.
 */
#include "scene_play/item_bar.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/press.h"
#include "scene_play/item_manager.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/launchers.h"
#include "ui/popup_windows.h"

// The bar itself: its slots, pages and words. What the player's hand does with it is in item_bar_hand.cpp.

using engine::LogInfo, engine::Vec2;
using GameFlow::ItemManager, GameInput::GameInputManager;
using QvTool::UIPopupWindowCtrl, QvTool::UIPopupWindowPanel;

REGISTER(UIItemCtrl)

bool UIItemCtrl::IsMobile() { return GameInputManager::IsMobiles(); }
bool UIItemCtrl::IsGamepad() { return GameInputManager::IsGamePad(); }
bool UIItemCtrl::IsKeyboard() { return GameInputManager::IsKeyMouse(); }

/// Whatever opens above a game that is played with things, its help for one, has the picture for itself.
static bool IsCovered() {
    // The first window is the game itself, so only a second one covers it: one open window gives 1
    // > 1, false, and help above it 2 > 1, true. A window that is closing no longer counts, so the
    // bar needn't wait for its end.
    return std::ranges::count_if(engine::world.FindAll<UIPopupWindowPanel>(), [](auto& window) {
               return window->IsOn() && !UIPopupWindowCtrl::IsCloseingWindow(window->object());
           }) > 1;
}

void UIItemCtrl::OnCreate() {
    instance = *this;
    if (!geItem) return;
    geItem->onInternalState = [this] {
        // An empty bar stays away in any case. With a window open, the bar may show only for a
        // game that is played with items and has nothing above it.
        bool mayShow = !UIPopupWindowCtrl::HasWindow() || (GameInput::GamePlayInput::HasItem() && !IsCovered());
        return !curShowUIItems.empty() && mayShow;
    };
}

void UIItemCtrl::OnFirstFrame() {
    GameInputManager::OnInputModeChange.Add(*this, [this](auto) { OnInputModeChange(); });
    ItemManager::eventOnCollect.Add(*this, [this](auto* model, auto) { OnCollect(model); });
    ItemManager::eventOnUse.Add(*this, [this](auto* model, auto) { OnUse(model); });
    ItemManager::eventOnDontUse.Add(*this, [this](auto, auto) { LetGo(); });
    ItemManager::eventOnRecove.Add(*this, [this](auto id) { OnRecove(id); });
    ItemManager::eventOnClear.Add(*this, [this](auto id) { OnClear(id); });
    if (UIPopupWindowCtrl::HasInstance())
        UIPopupWindowCtrl::LoginWindowPanel(*this, [this](auto, auto) {
            // The check comes two frames after the call, when the window's change has had time to
            // take effect. The bar may be destroyed within these frames, so it is held by a
            // reference and tested.
            QvTool::QvExtension::LaunchForWaitFrame(*this, 2, [self = Ref(*this)] {
                if (self) self->CheckItemSlotState();
            });
        });
    ListenToActions();
    Fill();
    // The device is asked at each click, as it can change during the scene. With keys the arrows
    // turn one page and wrap around; otherwise they go right to the first or the last slot.
    if (btnLeftArrow) btnLeftArrow->onClick.Add(*this, [this] { IsKeyboard() ? OnPreTab() : DoScorllItem(0); });
    if (btnRightArrow)
        btnRightArrow->onClick.Add(*this, [this] { IsKeyboard() ? OnNextTab() : DoScorllItem(LastIndex()); });
    if (IsMobile() && imgPickup) imgPickup->object().SetActive(false);
    Start([this]() -> Routine {
        // The slots have just been made. Widths and arrows are worked out from their layout, so
        // this waits until the frame has ended.
        co_await EndOfFrame();
        OnInputModeChange();
    });
}

/// What the player carries can't go back to a bar that is gone.
void UIItemCtrl::OnDestroy() {
    if (UIItem::lastItem()) GameInput::Hand::Empty();
}

// ---- whether it is there --------------------------------------------------------------------------------------------

void UIItemCtrl::EnterItems() {
    if (geItem) geItem->SetLocalState(true);
}
void UIItemCtrl::ExitItems() {
    if (geItem) geItem->SetLocalState(false);
}
void UIItemCtrl::ExitItemsWithPickUpItem() {
    if (IsMobile()) ExitItems();
}
void UIItemCtrl::ExitItemsAndPickCancel() {
    // The order matters: LetGo ends by bringing the bar in, so after ExitItems it would undo the
    // exit.
    LetGo();
    ExitItems();
}
void UIItemCtrl::CheckItemSlotState() {
    if (geItem) geItem->CheckState();
}

static void SortAbove(Ref<engine::Canvas> canvas, bool above) {
    if (canvas) canvas->overridesSorting = above;
}
void UIItemCtrl::SetToHighSorting() {
    if (instance) SortAbove(instance->mCanvas, true);
}
void UIItemCtrl::ResetSorting() {
    if (instance) SortAbove(instance->mCanvas, false);
}
void UIItemCtrl::SetItemOverrdeSorting(bool on) {
    if (instance) SortAbove(instance->itemGetCanvas, on);
}

// ---- slots ----------------------------------------------------------------------------------------------------------

std::shared_ptr<engine::Sprite> UIItemCtrl::GetSprite(ModelCollection* model) {
    // An icon that the scene's ItemManager sets for this item goes before the one in its table
    // row.
    if (ItemManager::HasInstance())
        if (auto own = ItemManager::instance()->uiOverrideIcons.GetSprite(std::string(model->templateID))) return own;
    return model->Sprite();
}

void UIItemCtrl::Fill() {
    if (!prbItem || !itemParent) return;
    ItemSize = prbItem->rectTransform()->Size();
    // The rows come in the order of the table, not of the player's finds. Each slot therefore
    // notes its place here, and PutInOrder sorts them at the end.
    for (auto& id : StaticCollection::instance().allID()) {
        auto* model = StaticCollection::GetModel(id);
        if (model->HasCount() < 1 || model->IsHidden() || !model->IsCurrentSeason()) continue;
        auto slot = SlotOf(model);
        slot->Refresh(model, UIItem::RefreshType::None);
        slot->place = CollectionData::instance().DictOwnedItems->IndexOf(id);  // as the player came to them
        // The highest place is remembered so that later finds go behind it: after places 0, 2 and
        // 5 the next one gets 6.
        lastPlace = std::max(lastPlace, slot->place);
    }
    ListShown();
    PutInOrder();
}
void UIItemCtrl::PutInOrder() {
    std::ranges::sort(curShowUIItems, {}, [](auto& slot) { return slot->place; });
    // Each slot in turn becomes the last child, so that after the loop the visible ones stand at
    // the end in sorted order. Children that don't show end up in front of them.
    for (auto& slot : curShowUIItems) slot->object().SetSiblingIndex(int(itemParent->Children().size()) - 1);
}

Ref<UIItem> UIItemCtrl::SlotOf(ModelCollection* model) {
    // This refers to the entry in the map itself, so assigning to it below files the new slot. A
    // later call with the same model gets that slot back, also while it is hidden.
    auto& slot = dictItems[model];
    if (slot || !prbItem) return slot;
    auto made = QvTool::QvExtension::AddSceneObject(itemParent, prbItem->object());
    made->name = fmt::format("{} in the bar", model->templateID);
    slot = made->Get<UIItem>();
    items.push_back(slot);
    return slot;
}

void UIItemCtrl::AddToSlot(ModelCollection* model) {
    auto slot = SlotOf(model);
    if (!slot) return;
    slot->Refresh(model, UIItem::RefreshType::Add);
    // The list is still the one from before this find, so an index below 0 means that the slot
    // wasn't showing. ListShown must therefore come after this test. One more copy of a visible
    // item keeps its place.
    if (IndexOf(slot) < 0) {  // it comes to the end, also if he has had one before: all others keep their places
        slot->place = ++lastPlace;
        slot->object().SetSiblingIndex(int(itemParent->Children().size()) - 1);
    }
    ListShown();
    Start([this, slot]() -> Routine {
        co_await RealSeconds(0.15f);
        RefreshScorll();
        // A bar that moves takes out of the hand what it holds.
        co_await Until([this] { return !UIItem::lastItem() && !curDragRes; });
        // The index is looked up only after the wait, since slots may have come or gone by then.
        // If this one is gone, the index is -1 and nothing moves.
        BringIntoSight(IndexOf(slot));
    });
}

/// What comes is seen to come.
void UIItemCtrl::BringIntoSight(int index) {
    if (index < 0) return;
    // Index 13 with six slots on a page lies on page 2, the third one.
    IsKeyboard() ? OnTab(index / CountInTab) : DoScorllItem(index);
}

void UIItemCtrl::PointOut(const std::string& itemId) {
    auto slot = GetUIItem(itemId);
    if (!slot) return;
    // Turning the page would put back what the player holds, so with something in hand the slot
    // only shakes where it is.
    if (!UIItem::lastItem() && !curDragRes) BringIntoSight(IndexOf(slot));
    slot->Shake();
}

// Only the order among the children changes, not the slot's place; that is how PutInOrder can
// restore the old order later.
void UIItemCtrl::PutFirst(const std::string& itemId) {
    auto slot = std::ranges::find(curShowUIItems, itemId, [](auto& item) { return item->model->templateID; });
    if (slot == curShowUIItems.end()) return;
    (*slot)->object().SetSiblingIndex(0);
    ListShown();
    BringIntoSight(0);
}

/// Somebody may have used an item up before its slot came: only what shows counts.
void UIItemCtrl::ListShown() {
    curShowUIItems = items;
    std::erase_if(curShowUIItems, [](auto& slot) { return !slot->object().Active(); });
    // The slots were copied in the order in which they were made, which needn't be the order on
    // the screen.
    std::ranges::sort(curShowUIItems, {}, [](auto& slot) { return slot->object().SiblingIndex(); });
}

void UIItemCtrl::OnSlotGone() {
    // The list comes first, because the arrows and the question whether the bar may show both read
    // it. When the last slot goes, the bar goes too.
    ListShown();
    RefreshScorll();
    CheckItemSlotState();
}

int UIItemCtrl::IndexOf(Ref<UIItem> item) const {
    auto found = std::ranges::find(curShowUIItems, item);
    return found == curShowUIItems.end() ? -1 : int(found - curShowUIItems.begin());
}

Ref<UIItem> UIItemCtrl::GetUIItem(const std::string& itemId) const {
    for (auto& item : curShowUIItems)
        if (item->model->templateID == itemId) return item;
    // An item that the player owns no longer, or that never had a slot, ends here with an empty
    // reference, so callers must test the result.
    LogInfo("没有找到物品 id 为：" + itemId);
    return {};
}

// ---- items come and go ----------------------------------------------------------------------------------------------

void UIItemCtrl::OnCollect(ModelCollection* model) {
    if (!model) return;
    // Hidden items get no slot, only a notice of their own. While that notice is still up, a
    // second hidden find is just logged and the picture stays that of the first.
    if (model->IsHidden()) {
        if (!parentOnCollectHidden) return;
        if (parentOnCollectHidden->Active()) return LogInfo("Mul Show Hidden~~");
        if (imgCollectIconHidden) imgCollectIconHidden->sprite = GetSprite(model);
        return parentOnCollectHidden->SetActive(true);
    }
    // The slot must be in the list before the flight starts, since the flight works out from its
    // index on which page it lies.
    AddToSlot(model);
    if (imgCollectIcon) imgCollectIcon->sprite = GetSprite(model);
    ReplayCollect();
    if (animOnCollect) {
        Stop(flight);  // one picture flies for all that is found
        // The second half of the flight is a component of its own and would go on without the
        // routine, so it is removed separately.
        if (way) engine::world.Destroy(*way);
        flight = Start(FlyToSlot(model));
    }
    CheckItemSlotState();
}

/// While the first of its kind is on the way, its slot is empty.
struct EmptySlot {
    Ref<engine::Image> icon;
    explicit EmptySlot(Ref<engine::Image> i) : icon(i) { Fill(false); }
    ~EmptySlot() { Fill(true); }
    void Fill(bool on) const {
        if (icon) icon->SetEnabled(on);
    }
};

/// From where the player has found it into its slot, before his eyes.
Routine UIItemCtrl::FlyToSlot(ModelCollection* model) {
    auto& found = animOnCollect->object();
    auto slot = SlotOf(model);
    // Only the first copy finds its slot empty. From the second one on the icon stays, because the
    // slot already holds something.
    EmptySlot empty(model->HasCount() == 1 ? slot->imgIcon : nullptr);
    auto from = engine::Canvas::ToScene(found, GameInput::PointedAt());
    found.SetPosition(from);
    co_await RealSeconds(0.4f);
    // With keys, a slot on a later page can't be seen, so the picture flies to the right arrow
    // instead: index 7 is on page 1, which is beyond page 0.
    bool isOnNextPage = IsKeyboard() && btnRightArrow && IndexOf(slot) / CountInTab > curTabIndex;
    auto& goal = isOnNextPage ? btnRightArrow->object() : slot->object();
    way = QvTool::QvTweenExtension::QvMove(found, from, goal.Position(), {QvTool::QvCurveType::CubicEaseInOut, 0.55f},
                                           true);
    // The routine has to last while the picture flies, because its end brings the icon back.
    co_await RealSeconds(0.5f);
}

void UIItemCtrl::ReplayCollect() {
    if (!animOnCollect) return;
    animOnCollect->SetEnabled(true);
    // It starts from the beginning, also when the last find is still being shown.
    animOnCollect->Play(animOnCollect->StateName(), 0, 0);
}

void UIItemCtrl::ShowCollect(Ref<Object> prb) {
    // There is one copy at a time; the one before makes room for it.
    if (curShowCollect) engine::world.Destroy(*curShowCollect);
    curShowCollect = QvTool::QvExtension::AddSceneObject(parentOnCollect, prb);
    ReplayCollect();
}

/// Things that are used where they stand never had a slot.
void UIItemCtrl::OnUse(ModelCollection* model) {
    if (auto found = dictItems.find(model); found != dictItems.end()) {
        found->second->Refresh(model, UIItem::RefreshType::None);
        // The refresh may have hidden a slot whose item is used up, so the list is renewed before
        // the arrows are worked out from it.
        ListShown();
    }
    if (model && model->HasCount() < 1) RefreshScorll();
    LetGo();
    CheckItemSlotState();
}

void UIItemCtrl::OnClear(const std::string& id) {
    auto* model = StaticCollection::GetModel(id);
    if (auto found = dictItems.find(model); found != dictItems.end())
        found->second->Refresh(model, UIItem::RefreshType::Clear);
    LetGo();
    CheckItemSlotState();
}

void UIItemCtrl::OnRecove(const std::string& id) {
    // What comes back gets its slot without the notice and the flight of OnCollect. An id without
    // a row adds nothing.
    if (auto* model = StaticCollection::GetModel(id)) AddToSlot(model);
    CheckItemSlotState();
}

// Ends every way of holding something: the item in hand, the copy that a drag carries and the
// words about it. It also brings the bar back, which may have gone away on a phone while an item
// was held.
void UIItemCtrl::LetGo() {
    if (UIItem::lastItem()) GameInput::Hand::Empty();
    DestroyDragRes();
    HideDesc();
    EnterItems();
}

// ---- pages and strip ------------------------------------------------------------------------------------------------

Ref<engine::ScrollView> UIItemCtrl::scrollRect() const {
    if (!mScrollRect && itemParent && itemParent->Parent())
        mScrollRect = itemParent->Parent()->GetAbove<engine::ScrollView>();
    return mScrollRect;
}

/// Whether a drag that sets off in that direction moves the strip.
bool UIItemCtrl::ScrollsBy(Vec2 movement) const {
    auto scroll = scrollRect();
    // The movement must be more sideways than upright: {12, 5} moves the strip, while {5, 12} and
    // {5, 5} pull the item out.
    if (!scroll || !scroll->Enabled() || std::abs(movement.x) <= std::abs(movement.y)) return false;
    // A strip that fits into its view has nowhere to go, so there every drag is one of the item.
    return itemParent->Get<engine::UIRect>()->Size().x > itemParent->Parent()->Get<engine::UIRect>()->Size().x;
}

/// How much of the slots may show. A page behind the first one ends with its last slot.
float UIItemCtrl::MaxWidth() const {
    if (IsKeyboard() && curTabIndex > 0) {
        auto& slots = *itemParent->Get<engine::UIRect>();
        // On a later page the position is negative, so the sum is what is left of the strip. For
        // slots 1200 wide at -913.5 that is 286.5, and the bar shrinks to it.
        return std::min(keyboardMaxWidth, slots.Size().x + slots.AnchoredPosition().x);
    }
    if (IsKeyboard() || !widthKeeper) return keyboardMaxWidth;
    return std::min(otherMaxWidth, widthKeeper->object().Parent()->Get<engine::UIRect>()->Size().x);
}

void UIItemCtrl::KeepWidth() {
    if (widthKeeper) widthKeeper->SetMaxSize({MaxWidth(), widthKeeper->MaxSize().y});
}

void UIItemCtrl::OnInputModeChange() {
    if (scrollRect()) scrollRect()->SetEnabled(!IsKeyboard());
    // Page and position are reset together, here and below, since a page is nothing but a position
    // of the strip.
    if (IsKeyboard()) curTabIndex = 0;
    if (!IsGamepad()) ShowCross(false);
    if (itemParent) itemParent->Get<engine::UIRect>()->SetAnchoredPosition({});
    KeepWidth();
    RefreshScorll();
    DestroyDragRes();
}

void UIItemCtrl::RefreshScorll() {
    bool left = false, right = false;
    if (IsKeyboard()) {
        // The page may have gone with its last slot: with six on a page, the loss of the seventh
        // leaves only page 0. OnTab calls this method again, and then the page is in range. An
        // empty bar still has page 0, as -1 / 6 is 0.
        if (curTabIndex > LastTab()) return OnTab(LastTab());
        left = curTabIndex > 0;
        right = curTabIndex < LastTab();
    } else {
        for (auto& item : items)
            if (item->txtKeyboard) item->txtKeyboard->text.clear();
        // A strip that is narrower than its room needs no arrows. Otherwise an arrow shows when
        // the outermost slot on its side reaches past the end of the view.
        if (!curShowUIItems.empty() && itemParent->Get<engine::UIRect>()->Size().x >= MaxWidth()) {
            using namespace QvTool::QvExtension;
            auto& first = *curShowUIItems.front()->rectTransform();
            auto& last = *curShowUIItems.back()->rectTransform();
            left = WorldLeft(first).x < rtViewLeft->object().Position().x;
            right = WorldRight(last).x > rtViewRight->object().Position().x;
        }
    }
    Show(btnLeftArrow, left);
    Show(btnRightArrow, right);
}

void UIItemCtrl::OnTab(int tab) {
    // Without this return, asking for the present page would put back the item in hand.
    if (tab == curTabIndex) return;
    curTabIndex = tab;
    // The visible width is 6.5 slots and 6 gaps; less half a slot, that is just one page. With
    // slots 120 wide the step is 60 - 973.5 = -913.5. CountInTab and keyboardMaxWidth must
    // therefore be changed together.
    float step = 0.5f * ItemSize.x - keyboardMaxWidth;
    itemParent->Get<engine::UIRect>()->SetAnchoredPosition({step * float(tab), 0});
    CancelItem();
    RefreshScorll();
}
void UIItemCtrl::OnNextTab() { OnTab(curTabIndex < LastTab() ? curTabIndex + 1 : 0); }
void UIItemCtrl::OnPreTab() { OnTab(curTabIndex > 0 ? curTabIndex - 1 : LastTab()); }

void UIItemCtrl::DoScorllItem(int index) {
    if (index < 0 || index > LastIndex()) return;
    float slot = curShowUIItems[index]->object().Position().x;
    float low = tItemLeft->Position().x, high = tItemRight->Position().x;
    // The strip moves only as far as it must. Between 100 and 900, a slot at 1000 pulls it by
    // -100, and one at 500 leaves it where it is.
    float inside = std::max(low, std::min(slot, high));
    itemParent->SetPosition(itemParent->Position() + engine::Vec3{inside - slot, 0, 0});
    RefreshScorll();
}
void UIItemCtrl::CheckScrollPos(int index) {
    if (IsGamepad()) DoScorllItem(index);
}

void UIItemCtrl::ShowItemKeyNumber() {
    if (!IsKeyboard()) {
        if (!IsMobile()) ShowCross(true);
        return;
    }
    if (IsMobile()) return;
    for (int index = 0; auto& item : curShowUIItems) {
        // Numbers start anew on each page: with six on a page, index 7 shows 2 on page 1, and is
        // blank while another page is open.
        bool isOnPage = index / CountInTab == curTabIndex;
        if (item->txtKeyboard) item->txtKeyboard->text = isOnPage ? std::to_string(index % CountInTab + 1) : "";
        index++;
    }
}

void UIItemCtrl::HideItemKeyNumber() {
    // While an item is selected the cross stays, to show where the gamepad is.
    if (IsGamepad() && !selectedItem()) ShowCross(false);
    if (!IsKeyboard()) return;
    for (auto& item : curShowUIItems)
        if (item->txtKeyboard) item->txtKeyboard->text.clear();
}

// ---- marks ----------------------------------------------------------------------------------------------------------

void UIItemCtrl::ShowCross(bool show) { Show(goCross, show && !curShowUIItems.empty()); }

/// Slots move: their neighbours come and go, and the strip is drawn along.
void UIItemCtrl::PlaceMarkers() {
    if (auto item = selectedItem(); item && trsSelect) trsSelect->SetPosition(item->object().Position());
    if (!goCross || !goCross->Active()) return;
    if (curShowUIItems.empty()) return goCross->SetActive(false);
    // Slots may have gone since the index was noted: index 4 with three slots left marks the last
    // one, 2. The test for an empty list must come before, because clamp needs an upper bound that
    // isn't below the lower one.
    auto& at = curShowUIItems[std::clamp(gamepadMomeryIndex, 0, LastIndex())];
    goCross->SetPosition(QvTool::QvExtension::WorldTop(*at->rectTransform()));
}

/// Slots grow, and a strip that was thrown rolls on: the bar and its arrows follow.
void UIItemCtrl::OnLateUpdate() {
    PlaceMarkers();
    // With keys the width follows the slots on the page. Otherwise the strip can move by itself,
    // so the arrows are judged anew in each frame.
    IsKeyboard() ? KeepWidth() : RefreshScorll();
}

// ---- words ----------------------------------------------------------------------------------------------------------

void UIItemCtrl::Describe(const UIItem& item) {
    curName = item.model->ItemName();
    curDesc = item.model->Description();
}

/// Its name at once, and after a while what it is: above its slot, as far as the picture reaches.
void UIItemCtrl::Introduce(const UIItem& item) {
    Describe(item);
    if (wordsOfOthers) {
        auto& words = *wordsOfOthers->Get<engine::UIRect>();
        // Half of the width that the words leave free: a bar of 1000 with words of 300 has 350 to
        // each side, so a slot at 420 puts them at 350. Words wider than the bar get 0 and stay in
        // the middle.
        float room = std::max(0.0f, (object().Get<engine::UIRect>()->Size().x - words.Size().x) / 2);
        float slot = object().ToLocal(item.object().Position()).x;
        words.SetAnchoredPosition({std::clamp(slot, -room, room), words.AnchoredPosition().y});
    }
    ShowName();
    SetCurDescCount(true);
}

void UIItemCtrl::ShowDescWithTap(const std::string& desc, const std::string& itemName) {
    curName = itemName;
    curDesc = desc;
    ShowName();
    SetCurDescCount(true);
}

void UIItemCtrl::ShowName() {
    if (txtName) txtName->text = curName;
    Show(goDescParent, true);
    bool isTapped = goPickMobile && goPickMobile->Active();
    // With nothing in hand the words stand where they do for other slots. With something in hand
    // it depends on whether the phone's display of the held item is on.
    auto place = !UIItem::lastItem() ? wordsOfOthers : isTapped ? wordsOnPhone : wordsOfHeld;
    if (!place) return;
    // The pivot is taken over before the position, so that the same point of both comes to lie on
    // the same spot. Without a place the words show where they last stood.
    goDescParent->Get<engine::UIRect>()->SetPivot(place->Get<engine::UIRect>()->Pivot());
    goDescParent->SetPosition(place->Position());
}
void UIItemCtrl::ShowNameAndDesc() {
    ShowName();
    if (!txtDesc) return;
    txtDesc->text = curDesc;
    txtDesc->object().SetActive(true);
}
void UIItemCtrl::HideDesc() {
    if (txtDesc) txtDesc->object().SetActive(false);
    Show(goDescParent, false);
    SetCurDescCount(false);
}

void UIItemCtrl::SetCurDescCount(bool runs) {
    mDescShow = runs;
    // Only stopping sets the time back; a second start while it runs doesn't make the player wait
    // longer.
    if (!runs) curShowTime = 0;
}

void UIItemCtrl::ToggleItemDesc() {
    if (!goDescParent || !goDescParent->Active()) return;
    // The player has decided for himself, so the timer must not open the description again after
    // he has closed it.
    SetCurDescCount(false);
    if (txtDesc && txtDesc->object().Active())
        txtDesc->object().SetActive(false);
    else
        ShowNameAndDesc();
}
