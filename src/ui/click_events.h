#pragma once
#include "engine/ui/navigation.h"
#include "engine/ui/selectable.h"

/// Clicks, long presses and the selection, wired to whatever the scene likes.
namespace QvTool {

/// A click with the left button or a finger, or a confirmation by keys or gamepad. A drag that begins here stays here.
class ClickHandlerBase : public Component,
                         public engine::PointerClickHandler,
                         public engine::SubmitHandler,
                         public engine::DragHandler {
public:
    void HandlePointerClick(engine::PointerEvent& event) override {
        if (event.button == 0 && !event.dragging) DoClickEvent();
    }
    void HandleSubmit(engine::PointerEvent&) override { DoClickEvent(); }
    void HandleDrag(engine::PointerEvent&) override {}
    virtual void DoClickEvent() = 0;
    DESCRIBE(ClickHandlerBase, (Component), (DoClickEvent))
};

class ClickHandler : public ClickHandlerBase {
public:
    Event<> onClick;
    void DoClickEvent() override { onClick.Raise(); }
    DESCRIBE(ClickHandler, (ClickHandlerBase), (onClick))
};

/// Clicks once it has been held long enough, in real seconds, by the pointer or by the key that confirms. Let go
/// before, it begins anew.
class LongClickHandler : public Component,
                         public engine::PointerDownHandler,
                         public engine::PointerUpHandler,
                         public engine::SubmitHandler {
public:
    float pressTime = 3;
    bool usePercent = false;  ///< Progress runs to 1 instead of `pressTime`.
    float timeParam = 0;      ///< How long it has been held.
    bool isPressed = false;
    Event<float> onProgress;
    Event<> onClick;

    float TotalTime() const { return pressTime; }
    void OnPressDown();
    void OnPressUp();
    void DoClickEvent();  ///< At once.

    void HandlePointerDown(engine::PointerEvent& event) override {
        if (Enabled() && event.button == 0) OnPressDown();
    }
    void HandlePointerUp(engine::PointerEvent&) override {
        if (Enabled()) OnPressUp();
    }
    void HandleSubmit(engine::PointerEvent&) override;
    void OnUpdate() override;
    void OnDisable() override {
        if (isPressed) OnPressUp();
    }

private:
    bool IsLetGo() const;
    bool isByKey = false;
    DESCRIBE(LongClickHandler, (Component),
             (pressTime, usePercent, timeParam, isPressed, onProgress, onClick, OnPressDown, OnPressUp, DoClickEvent))
};

/// Lets clips, machines and events click on its object.
class ClickHandleCaller : public Component {
public:
    void CallHandleMethod();
    DESCRIBE(ClickHandleCaller, (Component), (CallHandleMethod))
};

/// Whenever it is switched on, keys and gamepad begin with that control.
class DefaultSelection : public Component, public engine::SelectionStart {
public:
    Ref<engine::Selectable> selectable;  ///< By default the first one below.

    void SetUpDefaults() override { selectable = object().GetBelow<engine::Selectable>(engine::Search::All); }
    void OnEnable() override;
    void SelectFirst() override;
    DESCRIBE(DefaultSelection, (Component), (selectable))
};

class OnSelectListener : public Component, public engine::SelectHandler {
public:
    Event<> eventOnSelect;
    void HandleSelect(engine::PointerEvent&) override { eventOnSelect.Raise(); }
    DESCRIBE(OnSelectListener, (Component), (eventOnSelect))
};

}  // namespace QvTool
