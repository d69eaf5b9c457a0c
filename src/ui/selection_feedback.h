#pragma once
#include "animation/tweener.h"
#include "audio/sound_requests.h"
#include "engine/ui/selectable.h"
#include "input/mode_listeners.h"
#include "tool_core/ui_extensions.h"

// The player sees and hears what is selected: by keys and gamepad, or by the mouse that hovers over it. Fingers select
// nothing. Each stands on an object with a control, behind it:
//     {"GameInput.OnSelectedPlaySound": {}}                             "select" at every step
//     {"GameInput.OnSelectedActiveObj": {"goSelected": "Highlight"}}
namespace GameInput {

class OnSelectedBase : public Component,
                       public engine::SelectHandler,
                       public engine::DeselectHandler,
                       public engine::PointerEnterHandler,
                       public engine::PointerExitHandler,
                       public engine::PointerClickHandler,
                       public engine::MoveHandler,
                       public engine::SubmitHandler {
public:
    virtual bool IsEnable() const { return Enabled() && !GameInputManager::IsTouch(); }
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
    virtual void _OnMouseEnter() {}
    virtual void _OnMouseExit() {}
    void DoDeselect();  ///< Nothing is selected any more, if this was.

    void OnCreate() override;
    void OnDisable() override;
    void HandleSelect(engine::PointerEvent&) override;
    void HandleDeselect(engine::PointerEvent&) override;
    void HandlePointerEnter(engine::PointerEvent&) override;
    void HandlePointerExit(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override {}
    void HandleMove(engine::PointerEvent&) override {}
    void HandleSubmit(engine::PointerEvent&) override {}

protected:
    bool IsSelected() const;
    DESCRIBE(OnSelectedBase, (Component), (DoDeselect))
};

/// Shows an object meanwhile.
class OnSelectedActiveObj : public OnSelectedBase {
public:
    Ref<Object> goSelected;

    void AddSelectable();  ///< Makes a control of its object that never changes its look by itself.
    void OnSelect() override { Show(true); }
    void OnDeselect() override { Show(false); }
    void _OnMouseEnter() override { OnSelect(); }
    void _OnMouseExit() override { OnDeselect(); }

protected:
    void AddSelectTargetCom(Ref<engine::Selectable>);  ///< A press there selects this object.

private:
    void Show(bool);
    DESCRIBE(OnSelectedActiveObj, (OnSelectedBase), (goSelected, AddSelectable))
};

/// Switches a component on meanwhile.
class OnSelectedEnableBehaviour : public OnSelectedBase {
public:
    Ref<Component> selectBehaviour;
    void OnSelect() override { Switch(true); }
    void OnDeselect() override { Switch(false); }
    void _OnMouseEnter() override { OnSelect(); }
    void _OnMouseExit() override { OnDeselect(); }

private:
    void Switch(bool on) {
        if (selectBehaviour) selectBehaviour->SetEnabled(on);
    }
    DESCRIBE(OnSelectedEnableBehaviour, (OnSelectedBase), (selectBehaviour))
};

/// Leads a tweener there and back: a tile that lifts while it is touched.
class OnSelectedPlayTween : public OnSelectedBase {
public:
    Ref<QvTool::QvTweenerBase> tweener;
    void OnSelect() override { Play(true); }
    void OnDeselect() override { Play(false); }
    void _OnMouseEnter() override { OnSelect(); }
    void _OnMouseExit() override { OnDeselect(); }

private:
    void Play(bool forward) {
        if (tweener) tweener->Play(forward);
    }
    DESCRIBE(OnSelectedPlayTween, (OnSelectedBase), (tweener))
};

/// A row of options that is one control: confirming presses its button, left and right press its arrows or move its
/// slider. Let steps find only the row itself:
///     {"name": "Music", "parts": [{"engine.Selectable": {"leavesSideways": false}},
///                                 {"GameInput.OnSelectedGroup": {"sldMover": "Level", "goSelected": "Frame"}}]}
///     {"name": "Level", "parts": [{"engine.Slider": {"isFound": false, "leavesUpDown": false}}]}
class OnSelectedGroup : public OnSelectedActiveObj {
public:
    Ref<engine::Button> btnClick, leftClick, rightClick;
    Ref<engine::Slider> sldMover;
    QvTool::SoundReference soundOnInput{"commonOK"};

    void OnCreate() override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleMove(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;
    DESCRIBE(OnSelectedGroup, (OnSelectedActiveObj), (btnClick, leftClick, rightClick, sldMover, soundOnInput))
};

/// Clicks on another object when it is clicked or confirmed.
class OnSelectedHandler : public OnSelectedActiveObj {
public:
    Ref<Object> clickHandler;

    void OnClick();
    void OnCreate() override;
    void HandlePointerClick(engine::PointerEvent&) override { OnClick(); }
    void HandleSubmit(engine::PointerEvent&) override { OnClick(); }
    DESCRIBE(OnSelectedHandler, (OnSelectedActiveObj), (clickHandler, OnClick))
};

/// Sounds with every step. What a panel selects as it opens is silent.
class OnSelectedPlaySound : public OnSelectedBase {
public:
    bool selectEnable = false;  ///< From two frames after it was switched on.
    QvTool::SoundReference soundRef{"select", true};
    static inline Ref<OnSelectedPlaySound> lastSelected;

    bool IsEnable() const override { return selectEnable && OnSelectedBase::IsEnable(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnSelect() override;
    void OnDeselect() override;
    void _OnMouseEnter() override { OnSelect(); }
    void _OnMouseExit() override { Forget(); }

private:
    void Forget();
    DESCRIBE(OnSelectedPlaySound, (OnSelectedBase), (selectEnable, soundRef))
};

/// A press here selects another object. Put it behind the control of its object, which selects itself first.
class OnSelectedToTarget : public Component, public engine::PointerDownHandler {
public:
    Ref<Object> target;
    void HandlePointerDown(engine::PointerEvent&) override { QvTool::QvExtension::SetToSelection(target); }
    DESCRIBE(OnSelectedToTarget, (Component), (target))
};

// ---- for one device only --------------------------------------------------------------------------------------------

class BaseOnSelected_GamePad : public Component, public engine::SelectHandler, public engine::DeselectHandler {
public:
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
    void HandleSelect(engine::PointerEvent&) override { OnSelect(); }
    void HandleDeselect(engine::PointerEvent&) override { OnDeselect(); }
    DESCRIBE(BaseOnSelected_GamePad, (Component), ())
};

/// Shows a picture while its object is selected.
class UIOnSelected_GamePad : public BaseOnSelected_GamePad {
public:
    Ref<engine::Image> image;  ///< By default the first one below it.
    void OnSelect() override;
    void OnDeselect() override;
    void OnCreate() override { OnDeselect(); }
    void SetUpDefaults() override;
    DESCRIBE(UIOnSelected_GamePad, (BaseOnSelected_GamePad), (image))
};

class BaseOnSelected_Mouse : public Component, public engine::PointerEnterHandler, public engine::PointerExitHandler {
public:
    virtual void OnEnter() = 0;
    virtual void OnExit() = 0;
    void HandlePointerEnter(engine::PointerEvent&) override { OnEnter(); }
    void HandlePointerExit(engine::PointerEvent&) override { OnExit(); }
    DESCRIBE(BaseOnSelected_Mouse, (Component), ())
};

/// Shows a picture while the pointer is over its object.
class UIOnSelected_Mouse : public BaseOnSelected_Mouse {
public:
    Ref<engine::Image> imgSelect;  ///< By default the first one below it.
    void OnEnter() override;
    void OnExit() override;
    void OnCreate() override { OnExit(); }
    void SetUpDefaults() override;
    DESCRIBE(UIOnSelected_Mouse, (BaseOnSelected_Mouse), (imgSelect))
};

// ---- a frame that goes from cell to cell ----------------------------------------------------------------------------

/// On the frame that a puzzle lays around the selected cell, for a gamepad only.
class UISelectedItem : public Component {
public:
    Ref<Object> defaultParent;  ///< Where it rests; by default where it is at first.

    static bool IsEnableSelected() { return GameInputManager::IsGamePad(); }
    void Init();
    void SetSelectTarget(Ref<Object>);  ///< Selects it, too.
    void SetToTarget(Ref<Object>);
    template<class T>
    void SetSelectTarget(const Ref<T>& part) {
        if (part) SetSelectTarget(Ref<Object>(part->object()));
    }
    template<class T>
    void SetToTarget(const Ref<T>& part) {
        if (part) SetToTarget(Ref<Object>(part->object()));
    }
    void DoDisable();
    DESCRIBE(UISelectedItem, (Component), (defaultParent, DoDisable))
};

// ---- the cursor -----------------------------------------------------------------------------------------------------

/// On a panel that a gamepad walks through without a cursor.
class HideCursorState : public GameInputListener {
public:
    void OnCreate() override;
    void OnDisable() override;
    void OnInputModeChange(InputMode) override;

private:
    bool hides = false;
    DESCRIBE(HideCursorState, (GameInputListener), ())
};

/// Tells when the cursor comes over a rectangle, and when it leaves. It looks every tenth frame.
class OnCursorEnterExitUI : public Component {
public:
    Ref<engine::UIRect> rtTarget;
    Event<> onEnter, onExit;

    bool CurIsEnter() const { return mPointIsEnter; }
    void SetCurIsEnter(bool);
    void OnPointEnter() { onEnter.Raise(); }
    void OnPointExit() { onExit.Raise(); }
    void OnUpdate() override;
    void SetUpDefaults() override { rtTarget = object().Get<engine::UIRect>(); }

private:
    bool mPointIsEnter = false;
    DESCRIBE(OnCursorEnterExitUI, (Component), (rtTarget, onEnter, onExit, mPointIsEnter, OnPointEnter, OnPointExit))
};

}  // namespace GameInput
