#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_event.h"

namespace engine {

/// Base of all controls: can be selected, walked to by keys and gamepad, and shows how it is touched. The one that the
/// player has now stands out by a bright edge: with keys and gamepad the selected one, else what lies under the
/// pointer.
class Selectable : public Component,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public SelectHandler,
                   public DeselectHandler,
                   public MoveHandler {
public:
    bool interactable = true;
    bool tints = true;    ///< Off: its look never changes by itself.
    Ref<Graphic> target;  ///< What is tinted; by default the picture on its object.
    Colour normalColour, hoverColour{0.96f, 0.96f, 0.96f, 1}, pressedColour{0.8f, 0.8f, 0.8f, 1},
        disabledColour{0.8f, 0.8f, 0.8f, 0.5f};
    /// Explicit neighbours. None: up and down lead to the next row, straight if something lies there; sideways one
    /// stays in the row while it goes on.
    Ref<Selectable> up, down, left, right;
    // Off: only an explicit neighbour leads...
    bool leavesSideways = true, leavesUpDown = true;  ///< ...away from it in these directions,
    bool isFound = true;                              ///< ...or to it.

    bool Answers() const;  ///< Interactable itself, and all groups around it.
    Ref<Selectable> Neighbour(Vec2 direction) const;
    void SetNormalColour(Colour colour) { normalColour = colour; }
    static Ref<Object> Nearest(Vec2 screenPoint);  ///< Of all that can be found.

    void SetUpDefaults() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override { ShowState(); }
    void HandlePointerDown(PointerEvent&) override;
    void HandlePointerUp(PointerEvent&) override;
    void HandlePointerEnter(PointerEvent&) override;
    void HandlePointerExit(PointerEvent&) override;
    void HandleSelect(PointerEvent&) override;
    void HandleDeselect(PointerEvent&) override;
    void HandleMove(PointerEvent&) override;

private:
    void ShowState();
    bool IsMarked() const;
    Around<CanvasGroup> group;
    bool pressed = false, hovered = false, selected = false;
    DESCRIBE(Selectable, (Component),
             (interactable, tints, target, normalColour, hoverColour, pressedColour, disabledColour, up, down, left,
              right, leavesSideways, leavesUpDown, isFound, SetNormalColour))
};

/// Does something when it is clicked, or confirmed by keys or gamepad while it is selected.
class Button : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    Event<> onClick;
    void HandlePointerClick(PointerEvent& event) override;
    void HandleSubmit(PointerEvent&) override;
    void Press() { onClick.Raise(); }
    DESCRIBE(Button, (Selectable), (onClick, Press))
};

/// On or off; changes with each click.
class Toggle : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    Ref<Graphic> mark;     ///< Shown while it is on.
    Event<bool> onChange;  ///< Only on a real change.
    bool Checked() const { return value; }
    void Set(bool);
    void HandlePointerClick(PointerEvent& event) override;
    void HandleSubmit(PointerEvent&) override;
    void OnCreate() override;

private:
    bool value = false;
    DESCRIBE(Toggle, (Selectable), (mark, onChange, value, Set))
};

/// A handle on a track. Takes drags, clicks on the track, and all moves along its axis.
class Slider : public Selectable, public DragHandler {
public:
    float least = 0, most = 1, step = 0.1f;  ///< `step`: of one move by keys, in parts of the whole.
    bool wholeNumbers = false;
    Ref<UIRect> handle, fill;
    Event<float> onChange;  ///< Only on a real change.
    float Value() const { return value; }
    void Set(float);
    void SetQuietly(float);  ///< Without telling anybody.
    void OnCreate() override;
    void HandlePointerDown(PointerEvent&) override;
    void HandleDrag(PointerEvent&) override;
    void HandleMove(PointerEvent&) override;

private:
    void Follow(const PointerEvent&);
    float value = 0;
    DESCRIBE(Slider, (Selectable), (least, most, step, wholeNumbers, handle, fill, onChange, value, Set))
};

}  // namespace engine
