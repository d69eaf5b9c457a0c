#pragma once
#include <functional>

#include "engine/maths/curve.h"
#include "engine/ui/scroll_view.h"

/// Cards in a row that always comes to rest with one of them in its middle.
namespace QvTool {

/// One card. Two things can be said of it: it is selected while it lies in the middle or moves there; it is current
/// once the player has chosen it.
class QvCanvasScrollItem : public Component, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    using DelOnClick = std::function<void(Ref<QvCanvasScrollItem>)>;
    DelOnClick eventOnClick;

    virtual void SetToCurrent() {}
    virtual void SetToNonCurrent() {}
    virtual void SetToSelect() {}
    virtual void SetToUnselect() {}
    virtual void SetScale(float size) { object().SetLocalScale({size, size, size}); }

    engine::Vec3 worldPos() const { return object().Position(); }
    void DoClickEvent();
    void LoginButtonEvent(DelOnClick handler) { eventOnClick = std::move(handler); }  ///< In place of the one before.

    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override { DoClickEvent(); }
    DESCRIBE(QvCanvasScrollItem, (Component), (DoClickEvent))
};

/// A card whose look is wired in the scene.
class QvCanvasScrollItem_Event : public QvCanvasScrollItem {
public:
    Event<> eventOnToCurrent, eventOnToNonCurrent, eventOnToSelect, eventOnToUnSelect;
    void SetToCurrent() override { eventOnToCurrent.Raise(); }
    void SetToNonCurrent() override { eventOnToNonCurrent.Raise(); }
    void SetToSelect() override { eventOnToSelect.Raise(); }
    void SetToUnselect() override { eventOnToUnSelect.Raise(); }
    DESCRIBE(QvCanvasScrollItem_Event, (QvCanvasScrollItem),
             (eventOnToCurrent, eventOnToNonCurrent, eventOnToSelect, eventOnToUnSelect))
};

class QvCanvasScrollCtrl;

/// Hears for the carousel what happens to its scroll view. The carousel makes it.
class QvCanvasScroll : public Component,
                       public engine::BeginDragHandler,
                       public engine::EndDragHandler,
                       public engine::ScrollHandler {
public:
    bool isDraging = false;
    Ref<QvCanvasScrollCtrl> ctrl;
    Ref<engine::ScrollView> scrollRect() const { return object().Get<engine::ScrollView>(); }

    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandleScroll(engine::PointerEvent&) override;
    DESCRIBE(QvCanvasScroll, (Component), ())
};

/// Leafs through the cards of a scroll view. A drag, a click on a card, the wheel and two buttons bring another card to
/// the middle, where it grows. The chosen one can be remembered for the next time.
///
/// The scroll view needs "wheelStep" 0, or the wheel moves it twice, and a "viewport" as wide as one card in its
/// middle: so the outer cards can rest there as well. templates/card-row has it all.
class QvCanvasScrollCtrl : public Component {
public:
    using Item = Ref<QvCanvasScrollItem>;
    using OnItemChange = Event<Item>;

    Ref<engine::ScrollView> scrollRect;
    Item item01;               ///< The first card, and the pattern for CreateItems.
    Ref<Object> transCenter;   ///< Marks the middle; none: that of the scroll view.
    bool loadOnStart = false;  ///< The active children of the content are the cards.
    bool recordCurrentItem = false;
    bool isStickCurrentOnEnable = true;  ///< Whenever it comes on, the remembered card comes to the middle.
    std::string recordKey = "Last_Choosed_Index";
    bool autoDisableMove = false;  ///< A single card can't be moved.
    engine::Curve stickAnimCurve{{{0, 0}, {0.25f, 1}}};
    float minMoveDelta = 0.002f;  ///< Slower than that, in parts of the whole way a frame, the nearest card is taken.
    float minStickSpeed = 0.01f;  ///< A way as short as that is no animation.
    float minStickDistance = 1;   ///< While the view swings back past its end, shorter ways wait.
    bool isCenterScaleEffect = true;  ///< Cards are `itemEffectSize` large in the middle, `itemDefaultSize` from
    float itemDefaultSize = 1, itemEffectSize = 1.4f, scaleRange = 200;  ///< `scaleRange` units on.
    float stickOnEndDragSpeed = 1.5f;  ///< Let go more slowly than that, in units a second, it doesn't run on.
    OnItemChange onSelectItemChange, onCurrentItemChange;
    OnItemChange onClickCurSelectedItem;  ///< A click on the card in the middle.
    Event<> onMoveStart, onMoveEnd;

    // The cards, in the order of leafing. Whoever comes or goes, the one in the middle stays there.
    std::vector<Item> LoadItems();             ///< Those that are in the scene.
    std::vector<Item> CreateItems(int count);  ///< Copies of the first one.
    Item CreateItem();
    void AddItem(Item);
    Item AddItem(Ref<Object>);
    void RemoveItem(Item);  ///< Ends it; only the pattern stays, switched off.
    void ResortWithIndex();
    static int Sort(const Item&, const Item&);
    const std::vector<Item>& GetItems() const { return items; }

    // The one in the middle.
    Item curShowItem() const { return mSelectItem; }
    void SetCurShowItem(Item);  ///< Without moving anything.
    void SetAndStickItem(Item, bool dirSetPos);
    void SetSelectToDefault(bool dirSetPos);
    void BtnNextItem() { Step(1); }
    void BtnPrevItem() { Step(-1); }
    virtual void Stick();  ///< The nearest one comes to the middle.
    virtual void StickWithDragEnd();
    void RefreshPosAndScale();
    void OnClickItem(Item);

    // The chosen one.
    Item currentItem() const { return mCurrentItem; }
    void SetCurrentItem(Item);
    void SetCurrentItemToSelectItem() { SetCurrentItem(mSelectItem); }
    void SetSelectItemToCurrentItem() {
        if (mCurrentItem) SetCurShowItem(mCurrentItem);
    }
    bool IsChosenWithSelectItem() const { return mCurrentItem == mSelectItem; }
    int IndexOfLast() const;  ///< As it is remembered.
    void SetIndexOfLast(int);

    bool IsHorizontal() const { return scrollRect && scrollRect->horizontal; }
    bool IsVertical() const { return scrollRect && scrollRect->vertical; }
    bool isRebounding() const;
    bool IsMoving() const { return isSticking || (mScroll && mScroll->isDraging); }
    bool CanMove() const { return !autoDisableMove || items.size() > 1; }
    float fromPosX() const { return fromPos.x; }
    float toPosX() const { return toPos.x; }
    float fromPosY() const { return fromPos.y; }
    float toPosY() const { return toPos.y; }
    engine::Vec3 centerWorldPos() const;
    engine::Vec3 centerRelativePos() const;

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;

private:
    friend class QvCanvasScroll;
    Ref<Object> Content() const;
    engine::Vec3 RelativePos(const Object&) const;
    Item AnotherItem();
    void TakeUp(Item);
    void LayOut();
    Item Nearest() const;
    void LoadCurrentItem();
    void Step(int by);
    void ApplyMoveState();
    void OnScroll(engine::Vec2 position);
    void RefreshScale();
    void RefreshMovePos();
    void SetContentPos(engine::Vec3);
    void StickToSelectItem();
    Routine Snap();
    void LeaveSnap();
    void StartMove();
    void EndMove();

    Ref<QvCanvasScroll> mScroll;
    std::vector<Item> items;
    Item mSelectItem, mCurrentItem;
    engine::RoutineNumber snap = 0;
    bool isSticking = false, needStickOnEnable = false, callMoveStart = false;
    float moveDelta = 0, lastEndDragSpeed = 0, keyParam = 0;
    engine::Vec2 curScrollPos, preScrollPos;  // the second one: as last heard of without a drag
    engine::Vec3 fromPos, toPos;              // of the content
    DESCRIBE(QvCanvasScrollCtrl, (Component),
             (scrollRect, item01, transCenter, loadOnStart, recordCurrentItem, isStickCurrentOnEnable, recordKey,
              autoDisableMove, stickAnimCurve, minMoveDelta, minStickSpeed, minStickDistance, isCenterScaleEffect,
              itemDefaultSize, itemEffectSize, scaleRange, stickOnEndDragSpeed, onSelectItemChange, onCurrentItemChange,
              onClickCurSelectedItem, onMoveStart, onMoveEnd, mSelectItem, mCurrentItem, LoadItems, CreateItems,
              CreateItem, (void(Item))AddItem, RemoveItem, ResortWithIndex, SetAndStickItem, SetSelectToDefault,
              BtnNextItem, BtnPrevItem, Stick, RefreshPosAndScale, SetCurrentItemToSelectItem,
              SetSelectItemToCurrentItem))
};

/// Moves the content of a scroll view as a stick says.
class QvCanvasScrollMover : public Component {
public:
    Ref<engine::ScrollView> scrollRect;  ///< By default the first one below it.
    float moveSpeed = 1;                 ///< Units a second.
    bool ignoreTime = true;              ///< Off: it stands still with the engine's time scale.
    float speedMul = 1;

    Ref<engine::UIRect> content() const { return scrollRect ? scrollRect->content : nullptr; }
    bool IsHorizontal() const { return scrollRect && scrollRect->horizontal; }
    bool IsVertical() const { return scrollRect && scrollRect->vertical; }
    float DeltaTime() const { return ignoreTime ? engine::now.unscaledDelta : engine::now.delta; }
    void AddAnchoredPosition(engine::Vec2 direction);
    void SetSpeedMul(float mul) { speedMul = mul; }
    void SetUpDefaults() override { scrollRect = object().GetBelow<engine::ScrollView>(engine::Search::All); }
    DESCRIBE(QvCanvasScrollMover, (Component),
             (scrollRect, moveSpeed, ignoreTime, speedMul, AddAnchoredPosition, SetSpeedMul))
};

}  // namespace QvTool
