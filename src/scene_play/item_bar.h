#pragma once
#include "animation/tweener.h"
#include "content_tables/items.h"
#include "engine/animation/animator.h"
#include "engine/machine/machine.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/selectable.h"
#include "input/hand.h"
#include "scene_play/game_elements.h"
#include "tool_core/extensions.h"
#include "tool_core/tables/log_switch.h"
#include "ui/rect_followers.h"

/// One kind of thing that the player owns, in its slot of the item bar. Dragged, half a shadow of it goes along; what
/// it is dropped on finds it as the item in hand.
class UIItem : public QvTool::QvRectTransformMono,
               public engine::BeginDragHandler,
               public engine::DragHandler,
               public engine::EndDragHandler,
               public engine::PointerDownHandler,
               public engine::PointerUpHandler,
               public engine::PointerClickHandler,
               public engine::PointerEnterHandler,
               public engine::PointerExitHandler {
public:
    enum class RefreshType { None, Add, Use, Clear };

    static Ref<UIItem> lastItem() { return GameInput::Hand::Held<UIItem>(); }  ///< In hand, clicked or dragged.

    Ref<engine::Image> imgIcon;
    Ref<engine::Text> txtName, txtCount, txtKeyboard;
    Ref<QvTool::QvTweenerBase> twnEffect;  ///< Plays when the slot comes, and back when it goes.
    Ref<engine::Machine> fsmEffect;        ///< Shakes it in its state "Begin", for one more copy.
    ModelCollection* model = nullptr;      ///< The item's row.
    int place = 0;                         ///< In the order in which they came.

    void Refresh(ModelCollection*, RefreshType);
    void Shake();  ///< Look here.

    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandlePointerDown(engine::PointerEvent&) override;
    void HandlePointerUp(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandlePointerEnter(engine::PointerEvent&) override;
    void HandlePointerExit(engine::PointerEvent&) override;
    void OnDisable() override;

private:
    void TakeAlong(engine::PointerEvent&);
    void GrowIn();
    void ShrinkOut();
    void SetSize(engine::Vec2);
    void Hide();

    Ref<Object> curDragRes;  // the copy that this slot's drag carries
    bool isShakeing = false, isFadeInSize = false;
    bool dragViewport = false;  // this drag moves the strip, not the item
    DESCRIBE(UIItem, (QvRectTransformMono), (imgIcon, txtName, txtCount, txtKeyboard, twnEffect, fsmEffect))
};

/// What the player has found and not yet used, within reach: a bar of slots over a season scene. An item is clicked and
/// then follows the cursor to the place where it is used, or it is dragged there; number keys and the gamepad take it
/// as well. With mouse and keys the bar has pages of six, otherwise it is one long strip.
class UIItemCtrl : public Component {
public:
    static inline Ref<UIItemCtrl> instance;  ///< The bar of the present scene.
    static inline engine::Vec2 ItemSize;     ///< Of a slot.

    // The slots.
    Ref<Object> itemParent;  ///< They lie in its layout, in their order.
    Ref<UIItem> prbItem;     ///< The pattern for all of them.
    Ref<QvTool::QvKeepRectTransformSize> widthKeeper;
    float keyboardMaxWidth = 973.5f;  ///< How much of them shows, for mouse and keys: 6.5 slots and 6 gaps,
    float otherMaxWidth = 1920;       ///< and for everybody else, if the picture has the room.
    int CountInTab = 6;               ///< Slots on a page.
    Ref<engine::Button> btnLeftArrow, btnRightArrow;
    Ref<engine::UIRect> rtViewLeft, rtViewRight;  ///< Ends of the visible strip.
    Ref<Object> tItemLeft, tItemRight;            ///< A slot that the gamepad selects comes to lie between them.
    Ref<Object> trsSelect;                        ///< A frame around the selected slot.
    Ref<Object> goCross;                          ///< Marks the slot at which the gamepad is.

    // What an item is.
    Ref<Object> goDescParent;
    Ref<Object> wordsOfHeld, wordsOfOthers;  ///< Where they stand while an item is in hand, and otherwise,
    Ref<Object> wordsOnPhone;                ///< and beside what a finger has tapped. Each may be none.
    Ref<engine::Text> txtName, txtDesc;

    // The item in hand.
    Ref<engine::Image> imgPickup;          ///< Follows the cursor. Let it not take the pointer.
    Ref<Object> goPickMobile;              ///< Tells on a phone what is held,
    Ref<engine::Image> imgMoblieItemIcon;  ///< with this picture.

    // What was just found.
    Ref<engine::Animator> animOnCollect;
    Ref<Object> parentOnCollect, parentOnCollectHidden;
    Ref<engine::Image> imgCollectIcon, imgCollectIconHidden;

    Ref<UIGameElement> geItem;  ///< Brings the bar and takes it away. Its slots stay on: a drag out of it goes on.
    Ref<engine::Canvas> mCanvas, itemGetCanvas;

    // Whether it is there.
    void EnterItems();
    void ExitItems();
    void ExitItemsWithPickUpItem();  ///< On phones only: there it would be in the way.
    void ExitItemsAndPickCancel();
    bool CurIsEnter() const { return geItem && geItem->IsEnter(); }
    void CheckItemSlotState();
    void PointOut(const std::string& itemId);  ///< It comes into sight, and shakes.
    void PutFirst(const std::string& itemId);  ///< Where it is in sight, for a game that asks for it,
    void PutInOrder();                         ///< and back again.
    static void SetToHighSorting();            ///< Above other canvases.
    static void ResetSorting();
    static void SetItemOverrdeSorting(bool);  ///< Of what was just found.

    // The item in hand.
    void CancelItem();  ///< Puts it back.
    void ForceSelectItem(const std::string& id);
    void StayInHand(const std::string& id);  ///< What a click has just used, as long as the player has it.
    void SelectItem(int index);              ///< Among the shown slots. The selected one again: it is put back.
    Ref<UIItem> GetUIItem(const std::string& itemId) const;
    static Ref<UIItem> selectedItem();  ///< It goes with the cursor; none while one is dragged.
    Ref<engine::Image> curPickupItem() const { return selectedItem() ? imgPickup : nullptr; }
    static bool IsSelectedItem() { return bool(selectedItem()); }

    // Pages and strip.
    int GetTotalTabCount() const { return LastTab() + 1; }
    int CurTabIndex() const { return curTabIndex; }
    void OnTab(int);
    void OnNextTab();
    void OnPreTab();
    void DoScorllItem(int index);
    void CheckScrollPos(int index);
    void DoSeletctLeftOrRight(float dir);  ///< The first one below 0, else the last one.
    void RefreshScorll();                  ///< Shows the arrows that lead somewhere.
    void ShowItemKeyNumber();
    void HideItemKeyNumber();
    const std::vector<Ref<UIItem>>& ShownItems() const { return curShowUIItems; }  ///< From left to right.

    // What an item is.
    void ShowDescWithTap(const std::string& desc, const std::string& itemName);
    void ToggleItemDesc();
    bool curDescCount() const { return mDescShow; }
    void SetCurDescCount(bool);
    void ShowCollect(Ref<Object> prb);  ///< A copy of it tells what was just found.
    static std::shared_ptr<engine::Sprite> GetSprite(ModelCollection*);

    static bool IsMobile();
    static bool IsGamepad();
    static bool IsKeyboard();

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    friend class UIItem;
    static constexpr LogSwitch Log{"ItemCtrlLog"};
    template<class T>
    static void Show(const Ref<T>& part, bool on) {
        if (part) QvTool::QvExtension::SetActive(part, on);
    }

    // Slots.
    void ListenToActions();
    void Fill();
    Ref<UIItem> SlotOf(ModelCollection*);
    void AddToSlot(ModelCollection*);
    void ListShown();
    void OnSlotGone();
    void OnCollect(ModelCollection*);
    void OnUse(ModelCollection*);
    void OnClear(const std::string& id);
    void OnRecove(const std::string& id);
    void LetGo();
    void ReplayCollect();
    void BringIntoSight(int index);
    Routine FlyToSlot(ModelCollection*);
    engine::RoutineNumber flight = 0;
    Ref<Component> way;  // the second half of it
    int IndexOf(Ref<UIItem>) const;
    int LastIndex() const { return int(curShowUIItems.size()) - 1; }
    int LastTab() const { return LastIndex() / CountInTab; }
    Ref<engine::ScrollView> scrollRect() const;
    bool ScrollsBy(engine::Vec2 movement) const;
    float MaxWidth() const;
    void KeepWidth();

    // Hands.
    void OnInputModeChange();
    void SelectKey(int place);
    void SelectByPointer(UIItem&);
    void StepSelection(float dir);
    void TakeInHand(UIItem&);
    void OnHandEmpty();
    void MovePickup(engine::Vec2 screenPoint);
    void PlaceMarkers();
    void ShowCross(bool);

    // Drag copies.
    Ref<Object> MakeDragRes(const UIItem&, const engine::PointerEvent&);
    void DestroyDragRes();
    void CheckDragRes();

    // Words.
    void Describe(const UIItem&);
    void Introduce(const UIItem&);
    void ShowName();
    void ShowNameAndDesc();
    void HideDesc();
    bool IsCarriedAway() const;

    std::vector<Ref<UIItem>> items, curShowUIItems;
    std::map<const ModelCollection*, Ref<UIItem>> dictItems;
    mutable Ref<engine::ScrollView> mScrollRect;

    int lastPlace = 0;  // of all slots that ever came
    Ref<Object> curShowCollect;
    Ref<Object> curDragRes;
    int dragPointer = 0;  // whose press carries it
    int curTabIndex = 0, gamepadMomeryIndex = 0;
    engine::Vec3 lastPickUpPos;
    engine::Vec3 viewAtPickUp;  // where it stood

    std::string curName, curDesc;
    bool mDescShow = false;
    float curShowTime = 0;

    DESCRIBE(UIItemCtrl, (Component),
             (itemParent, prbItem, widthKeeper, keyboardMaxWidth, otherMaxWidth, CountInTab, btnLeftArrow,
              btnRightArrow, rtViewLeft, rtViewRight, tItemLeft, tItemRight, trsSelect, goCross, goDescParent,
              wordsOfHeld, wordsOfOthers, wordsOnPhone, txtName, txtDesc, imgPickup, goPickMobile, imgMoblieItemIcon,
              animOnCollect, parentOnCollect, parentOnCollectHidden, imgCollectIcon, imgCollectIconHidden, geItem,
              mCanvas, itemGetCanvas, EnterItems, ExitItems, ExitItemsWithPickUpItem, ExitItemsAndPickCancel,
              CheckItemSlotState, SetToHighSorting, ResetSorting, SetItemOverrdeSorting, CancelItem, ForceSelectItem,
              CheckScrollPos, DoSeletctLeftOrRight, ShowItemKeyNumber, HideItemKeyNumber, ShowDescWithTap, ShowCollect))
};

/// On a window that takes things from the item bar: the bar lies above it.
class UIUseItemPanel : public Component {
public:
    void OnEnable() override { UIItemCtrl::SetToHighSorting(); }
    void OnDisable() override {
        UIItemCtrl::ResetSorting();
        if (UIItemCtrl::instance) UIItemCtrl::instance->PutInOrder();
    }
    DESCRIBE(UIUseItemPanel, (Component), ())
};
