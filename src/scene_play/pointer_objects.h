#pragma once
#include <deque>

#include "engine/object/object.h"
#include "engine/physics/collider.h"
#include "engine/ui/pointer_event.h"

/// A thing under the player's hands: a press shows the tap effect, a drag moves the view.
class RTS_InputCtrl : public Component,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::DragHandler {
public:
    bool canDrag = true;
    void SetDragCamera(bool on) { canDrag = on; }

    virtual void OnClick() {}
    void BaseClick(engine::Vec3 place);  ///< Shows the tap effect there.
    void InternalClick(engine::Vec3 place) { BaseClick(place), OnClick(); }

    void HandlePointerDown(engine::PointerEvent&) override;
    void HandlePointerUp(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;

private:
    bool LeavesItToBridge() const;  ///< Else a thing that has both would answer twice, and pull the view twice as far.
    DESCRIBE(RTS_InputCtrl, (Component), (canDrag, SetDragCamera))
};

/// Made by the first tappable component of an object: it passes real clicks on to all of them, in the order in which
/// they were switched on.
class InputBridge : public RTS_InputCtrl, public engine::PointerClickHandler {
public:
    Event<> onClick;
    void OnClick() override { onClick.Raise(); }
    void HandlePointerClick(engine::PointerEvent&) override;
    bool IsSought() const override;  ///< Never by a hand that brings something.
    DESCRIBE(InputBridge, (RTS_InputCtrl), ())
};

/// What everything tappable derives from. Its object needs a collider, or lies on a canvas.
class InputBase : public Component {
public:
    virtual void OnPointerClick() {}
    virtual void InternalClick() { OnPointerClick(); }  ///< As if tapped.

    bool IsUI() const;
    Ref<InputBridge> GetBridge() const { return object().GetOrAdd<InputBridge>(); }

    // Whoever overrides these calls them first.
    void OnEnable() override;
    void OnDisable() override;

protected:
    Ref<engine::Collider> mCollider;  ///< None on a canvas.

private:
    Ref<InputBridge> registeredAt;
    int registration = 0;
    DESCRIBE(InputBase, (Component), (InternalClick))
};

/// A click on it does what the scene has wired.
class ClickTrigger : public InputBase {
public:
    Event<> eventOnClick;
    bool comesFirst = false;  ///< What the story waits for: a finger beside it doesn't mean who stands there, too.
    void OnPointerClick() override { eventOnClick.Raise(); }
    DESCRIBE(ClickTrigger, (InputBase), (eventOnClick, comesFirst))
};

/// The same by another name.
class TapDoEvent : public InputBase {
public:
    Event<> onClick;
    void OnPointerClick() override { onClick.Raise(); }
    DESCRIBE(TapDoEvent, (InputBase), (onClick))
};

/// Reacts at once, while the finger is still down. Beside an engine.Selectable it hears keys, too.
class PressTrigger : public InputBase, public engine::PointerDownHandler, public engine::SubmitHandler {
public:
    Event<> eventOnPressed;
    void HandlePointerDown(engine::PointerEvent&) override { eventOnPressed.Raise(); }
    void HandleSubmit(engine::PointerEvent&) override { eventOnPressed.Raise(); }
    DESCRIBE(PressTrigger, (InputBase), (eventOnPressed))
};

/// A click shows what is hidden and hides what is shown: the flap of a tent, a lid.
class ToggleSetActive : public InputBase {
public:
    Ref<Object> goTarget;
    bool isToggle = false;  ///< Whether the target shows at first.
    std::vector<Ref<Object>> goTargets;
    std::deque<bool> isToggles;  ///< One for each of them.
    bool playTentAudio = true;

    void OnPointerClick() override;
    void OnFirstFrame() override { Apply(); }

private:
    void Apply();
    DESCRIBE(ToggleSetActive, (InputBase), (goTarget, isToggle, goTargets, isToggles, playTentAudio))
};
