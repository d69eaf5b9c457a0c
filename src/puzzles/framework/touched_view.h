#pragma once
#include "engine/object/component.h"
#include "engine/ui/pointer_event.h"

namespace Puzzle {

/// Something on a board that the player takes hold of: with the mouse, a finger or the keys that step from view to
/// view. It passes all of that on to its panel:
///     void OnPressItem(View&);
///     void OnClickItem(View&, engine::Vec2 pointer);
///     void OnSubmitItem(View&);                                   the key that confirms
///     void OnDragStart(View&, const engine::PointerEvent&);       the board knows how far the pointer has come
///     void OnDrag(View&, engine::Vec2 pointer);
///     void OnDragEnd(View&);
///     void OnSelect(View&);
/// Each of several fingers speaks for the view on which it was put down.
template<class TSelf, class TPanel, class TBase = Component>
class TouchedView : public TBase,
                    public engine::PointerDownHandler,
                    public engine::PointerClickHandler,
                    public engine::SubmitHandler,
                    public engine::BeginDragHandler,
                    public engine::DragHandler,
                    public engine::EndDragHandler,
                    public engine::SelectHandler {
public:
    void HandlePointerDown(engine::PointerEvent& event) override {
        if (event.button == 0) Panel().OnPressItem(Self());
    }
    void HandlePointerClick(engine::PointerEvent& event) override {
        if (event.button == 0 && !event.dragging) Panel().OnClickItem(Self(), event.position);
    }
    void HandleSubmit(engine::PointerEvent&) override { Panel().OnSubmitItem(Self()); }
    void HandleBeginDrag(engine::PointerEvent& event) override {
        if (event.button == 0) Panel().OnDragStart(Self(), event);
    }
    void HandleDrag(engine::PointerEvent& event) override {
        if (event.button == 0) Panel().OnDrag(Self(), event.position);
    }
    void HandleEndDrag(engine::PointerEvent& event) override {
        if (event.button == 0) Panel().OnDragEnd(Self());
    }
    void HandleSelect(engine::PointerEvent&) override { Panel().OnSelect(Self()); }

protected:
    TSelf& Self() { return static_cast<TSelf&>(*this); }
    static TPanel& Panel() { return *TPanel::instance(); }
    DESCRIBE(TouchedView, (TBase), ())
};

}  // namespace Puzzle
