#pragma once
#include "engine/object/component.h"
#include "engine/ui/pointer_event.h"
#include "input/key_actions.h"

namespace QvTool {

BOOST_DEFINE_ENUM_CLASS(OpenType, Prefab, TargetWindow)

BOOST_DEFINE_ENUM_CLASS(HideType, Current, All)

/// A click here opens a popup window.
class TapOpenWindow : public Component, public engine::PointerClickHandler {
public:
    OpenType openType = OpenType::Prefab;
    Ref<Object> windowRefer;  ///< The template, or the window in the scene.
    bool activeCloseButton = true;
    bool activeBgClick = true;         ///< A click beside the window closes it.
    bool closePervBeforeOpen = false;  ///< The window on top goes first.
    Ref<Object> CurPanel;              ///< The window last opened.

    virtual void OnClick();
    void HandlePointerClick(engine::PointerEvent&) override { ExternalCallClick(); }
    void ExternalCallClick() {
        if (Enabled()) OnClick();
    }
    DESCRIBE(TapOpenWindow, (Component),
             (openType, windowRefer, activeCloseButton, activeBgClick, closePervBeforeOpen, CurPanel,
              ExternalCallClick))
};

/// A click here closes the window on top, or all.
class TapHideWindow : public Component, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    HideType hideType = HideType::Current;

    virtual void OnClick();
    void HandlePointerClick(engine::PointerEvent& event) override {
        if (event.button == 0) OnClick();
    }
    void HandleSubmit(engine::PointerEvent&) override { OnClick(); }
    void ExternalCallClick() { OnClick(); }
    DESCRIBE(TapHideWindow, (Component), (hideType, ExternalCallClick))
};

}  // namespace QvTool

namespace GameInput {

/// Every press of Back closes the window on top, or does what the close button would where a panel has taken that over.
class OnClickBackToClosePopPanel : public OnClickBackBase {
public:
    bool checkRepeat() const override { return false; }
    void OnPerformed(const engine::InputAction&) override;
    DESCRIBE(OnClickBackToClosePopPanel, (OnClickBackBase), ())
};

}  // namespace GameInput
