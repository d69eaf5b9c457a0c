#pragma once
#include "engine/ui/scroll_view.h"

/// Long lists that follow keys and gamepad: whatever they select comes into sight.
namespace QvTool {

/// On the scroll view. It measures its view whenever it is switched on, so its window may fade in, but not grow.
class ScrollRectViewKeeper : public Component {
public:
    // Where entries may be, in units beyond the view's lower left and upper right corners. A positive `minOffset` and a
    // negative `maxOffset` keep them that far inside: entries count as points.
    float minOffset = 0, maxOffset = 0;

    Ref<engine::ScrollView> scrollRect() const { return object().Get<engine::ScrollView>(); }
    void OnSelectItem(Ref<Object> entry);
    void Refresh();

    void OnCreate() override;
    void OnEnable() override { needRefresh = true; }

private:
    bool needRefresh = true;
    engine::Rect view;  // in the scene, offsets included
    DESCRIBE(ScrollRectViewKeeper, (Component), (minOffset, maxOffset))
};

/// On each entry that can be selected.
class ScrollRectViewItem : public Component, public engine::SelectHandler {
public:
    Ref<ScrollRectViewKeeper> keeper;  ///< By default the one around it.

    void OnCreate() override {
        if (!keeper) keeper = object().GetAbove<ScrollRectViewKeeper>();
    }
    void HandleSelect(engine::PointerEvent&) override;
    DESCRIBE(ScrollRectViewItem, (Component), (keeper))
};

/// An entry that is pressed like a button, while a drag that begins on it moves the list.
class ScrollRectViewItem_OverrideEvent : public ScrollRectViewItem,
                                         public engine::BeginDragHandler,
                                         public engine::DragHandler,
                                         public engine::EndDragHandler,
                                         public engine::PointerClickHandler,
                                         public engine::SubmitHandler {
public:
    Event<> onClick;
    void DoClickEvent() { onClick.Raise(); }

    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override { DoClickEvent(); }
    DESCRIBE(ScrollRectViewItem_OverrideEvent, (ScrollRectViewItem), (onClick, DoClickEvent))
};

}  // namespace QvTool
