#pragma once
#include <algorithm>

#include "engine/text/text.h"
#include "engine/ui/pointer_event.h"
#include "input/controls.h"
#include "tool_core/ui_extensions.h"

// What a panel does when a key of the menus is pressed, with whatever device:
//     {"GameInput.OnClickBack": {"onClick": [{"on": "Panel", "call": "Close"}]}}
// Of all parts that wait for the same key only the one that came last has it: that of the panel on top. When it goes,
// the one before it has the key again. A new one listens from 0.3 seconds on, so that the key which has opened its
// panel doesn't close it, too.
namespace GameInput {

class OnClickKeyBase : public Component {
public:
    virtual bool checkRepeat() const { return true; }  ///< It answers once each time it is switched on.
    void OnEnable() override;
    void OnDisable() override { DisableAction(); }
    virtual void EnableAction();
    virtual void DisableAction();
    virtual engine::InputAction* GetInputAction() = 0;
    virtual void OnPerformed(const engine::InputAction&) = 0;
    virtual void OnCanceled(const engine::InputAction&) {}

protected:
    static engine::InputAction* FindKey(const char* name);
    engine::InputAction* curAction = nullptr;  ///< That it listens to; none: it doesn't.

private:
    static void Dispatch(const engine::InputAction&, bool isPress);
    bool isClicked = false, isCanceled = false;  // since it listens
    DESCRIBE(OnClickKeyBase, (Component), ())
};

// ---- the keys -------------------------------------------------------------------------------------------------------

struct KeyName {
    char text[16]{};
    template<std::size_t N>
    constexpr KeyName(const char (&name)[N]) {
        std::copy_n(name, N, text);
    }
};

template<KeyName key, bool answersOnce = false>
class OnKey : public OnClickKeyBase {
public:
    bool checkRepeat() const override { return answersOnce; }
    engine::InputAction* GetInputAction() override { return FindKey(key.text); }
    DESCRIBE(OnKey, (OnClickKeyBase), ())
};
using OnClickBackBase = OnKey<"Back", true>;
using OnClickCancelBase = OnKey<"Cancel", true>;
using OnClickOKBase = OnKey<"OK", true>;
using OnClickTabBase = OnKey<"Tab">;
using OnClickTabSwitchBase = OnKey<"TabSwitch">;  // negative: left
using OnClickUpDownBase = OnKey<"UpDown">;        // negative: up
using OnClickSkipBase = OnKey<"Skip">;
using OnClickViewBase = OnKey<"View">;
using OnClickNavigateButtonBase = OnKey<"NavigateButton">;
using OnClickNavigateStickBase = OnKey<"NavigateStick">;
using OnInputNavigateBase = OnKey<"NavigateStick">;

// ---- one button -----------------------------------------------------------------------------------------------------

/// Calls what the scene has wired. With `mutilClick` at every press, else once each time it is switched on.
template<class Key>
class KeyEvent : public Key {
public:
    bool mutilClick = false;
    Event<> onClick;
    bool checkRepeat() const override { return !mutilClick; }
    void OnPerformed(const engine::InputAction&) override { onClick.Raise(); }
    DESCRIBE(KeyEvent, (Key), (mutilClick, onClick))
};
using OnClickBack = KeyEvent<OnClickBackBase>;
using OnClickCancel = KeyEvent<OnClickCancelBase>;

/// Clicks on an object, by default its own.
template<class Key>
class KeyClick : public Key {
public:
    Ref<Object> handleTarget;
    void SetUpDefaults() override { handleTarget = this->object(); }
    void OnPerformed(const engine::InputAction&) override { QvTool::QvExtension::OnPointerClickHandle(handleTarget); }
    DESCRIBE(KeyClick, (Key), (handleTarget))
};
using OnClickBackHandle = KeyClick<OnClickBackBase>;
using OnClickCancelHandle = KeyClick<OnClickCancelBase>;
using OnClickOKHandle = KeyClick<OnClickOKBase>;
using OnClickTabHandle = KeyClick<OnClickTabBase>;

/// Tells when the key goes down and when it comes up.
template<class Key>
class KeyHold : public Key {
public:
    Event<> onPressDown, onPressUp;
    bool checkRepeat() const override { return false; }
    void OnPerformed(const engine::InputAction&) override { onPressDown.Raise(); }
    void OnCanceled(const engine::InputAction&) override { onPressUp.Raise(); }
    DESCRIBE(KeyHold, (Key), (onPressDown, onPressUp))
};
using OnClickCancelPressDownUp = KeyHold<OnClickCancelBase>;
using OnClickSkip = KeyHold<OnClickSkipBase>;

class OnClickBackToButton : public OnClickBackBase {
public:
    Ref<engine::Button> button;
    void OnPerformed(const engine::InputAction&) override {
        if (button) button->onClick.Raise();
    }
    DESCRIBE(OnClickBackToButton, (OnClickBackBase), (button))
};

class OnClickOK : public OnClickOKBase {
public:
    Event<> onClick;
    void OnPerformed(const engine::InputAction&) override { onClick.Raise(); }
    DESCRIBE(OnClickOK, (OnClickOKBase), (onClick))
};

class OnClickOK_Event : public OnClickOK {
public:
    Event<> onCancel;  ///< The key came up.
    bool checkRepeat() const override { return false; }
    void OnCanceled(const engine::InputAction&) override { onCancel.Raise(); }
    DESCRIBE(OnClickOK_Event, (OnClickOK), (onCancel))
};

class OnClickView : public OnClickViewBase {
public:
    Event<> onClick;
    void OnPerformed(const engine::InputAction&) override { onClick.Raise(); }
    DESCRIBE(OnClickView, (OnClickViewBase), (onClick))
};

class OnClickViewHandler : public OnClickViewBase {
public:
    Ref<Object> clickHandler;
    void OnPerformed(const engine::InputAction&) override { QvTool::QvExtension::OnPointerClickHandle(clickHandler); }
    DESCRIBE(OnClickViewHandler, (OnClickViewBase), (clickHandler))
};

// ---- two keys, or four ----------------------------------------------------------------------------------------------

class OnClickTabSwitch : public OnClickTabSwitchBase {
public:
    Event<> onLeftClick, onRightClick;
    void OnPerformed(const engine::InputAction&) override;
    DESCRIBE(OnClickTabSwitch, (OnClickTabSwitchBase), (onLeftClick, onRightClick))
};

class OnClickTabSwitchHandle : public OnClickTabSwitchBase {
public:
    Ref<Object> handlePositive, handleNatigave;
    void OnPerformed(const engine::InputAction&) override;
    DESCRIBE(OnClickTabSwitchHandle, (OnClickTabSwitchBase), (handlePositive, handleNatigave))
};

class OnClickUpDown : public OnClickUpDownBase {
public:
    Event<> onClickUp, onClickDown;
    void OnPerformed(const engine::InputAction&) override;
    DESCRIBE(OnClickUpDown, (OnClickUpDownBase), (onClickUp, onClickDown))
};

class OnClickUpDownHandle : public OnClickUpDownBase {
public:
    Ref<Object> handleUp, handleDown;
    void OnPerformed(const engine::InputAction&) override;
    DESCRIBE(OnClickUpDownHandle, (OnClickUpDownBase), (handleUp, handleDown))
};

/// Two keys at once are a diagonal, and that is no direction.
class OnClickNavigateButton : public OnClickNavigateButtonBase {
public:
    Event<> eventOnLeft, eventOnRight, eventOnUp, eventOnDown;
    void OnPerformed(const engine::InputAction&) override;
    DESCRIBE(OnClickNavigateButton, (OnClickNavigateButtonBase), (eventOnLeft, eventOnRight, eventOnUp, eventOnDown))
};

class OnClickNavigateStick : public OnClickNavigateStickBase {
public:
    Event<> eventOnLeft, eventOnRight, eventOnUp, eventOnDown;
    float minCheck = 0.5f;     ///< How far it must be pushed.
    bool isContinuous = true;  ///< Every movement beyond that counts; off: one for each push, until it is let go.
    bool isResponse = false;   ///< It is pushed.
    void OnPerformed(const engine::InputAction&) override;
    void OnCanceled(const engine::InputAction&) override { isResponse = false; }
    DESCRIBE(OnClickNavigateStick, (OnClickNavigateStickBase),
             (eventOnLeft, eventOnRight, eventOnUp, eventOnDown, minCheck, isContinuous, isResponse))
};

/// Tells in every frame where the stick is pushed.
class OnInputNavigateStick : public OnInputNavigateBase {
public:
    Event<engine::Vec2> evnetOnNavigate;
    void OnPerformed(const engine::InputAction&) override {}
    void OnUpdate() override;
    DESCRIBE(OnInputNavigateStick, (OnInputNavigateBase), (evnetOnNavigate))
};

/// Any key, or any button of the mouse. Others may hear the same press.
class OnClickAnyKeyMouseDown : public Component {
public:
    Event<> onEventDown;
    void OnUpdate() override;
    DESCRIBE(OnClickAnyKeyMouseDown, (Component), (onEventDown))
};

}  // namespace GameInput
