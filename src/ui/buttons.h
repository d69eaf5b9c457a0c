#pragma once
#include "engine/text/text.h"
#include "engine/ui/selectable.h"
#include "input/input_mode.h"

namespace QvTool {

/// Stands out only by the device that is in charge: selected, with a gamepad; under the pointer, with all others.
class CanvasButtonPro : public engine::Button {
public:
    static bool IsGamePad() { return GameInput::GameInputManager::IsGamePad(); }
    void HandleSelect(engine::PointerEvent& event) override {
        if (IsGamePad()) Button::HandleSelect(event);
    }
    void HandlePointerEnter(engine::PointerEvent& event) override {
        if (!IsGamePad()) Button::HandlePointerEnter(event);
    }
    DESCRIBE(CanvasButtonPro, (engine::Button), ())
};

/// Base of the game's own buttons: a click on the button of its object runs OnClick.
class UIButtonBase : public Component, public engine::SelectHandler {
public:
    Ref<engine::Button> button;  ///< By default the one on its object.

    void OnCreate() override;
    void AddListener();
    void RemoveListenner();
    virtual void OnClick() {}
    virtual void OnSelect() {}  ///< Keys, gamepad or a press have chosen its object.
    void HandleSelect(engine::PointerEvent&) override { OnSelect(); }
    void ExternalCallClick() { OnClick(); }  ///< A click without the pointer.

private:
    int listening = 0;
    DESCRIBE(UIButtonBase, (Component), (button, ExternalCallClick))
};

/// Ends the game.
class UIBtnExitGame : public UIButtonBase {
public:
    void OnClick() override;
    DESCRIBE(UIBtnExitGame, (UIButtonBase), ())
};

/// Puts a text on the clipboard as it shows now.
class UIBtnCopyText : public Component, public engine::PointerClickHandler {
public:
    Ref<engine::Text> textTarget;

    void HandlePointerClick(engine::PointerEvent&) override;
    virtual void DoClickEvent();
    DESCRIBE(UIBtnCopyText, (Component), (textTarget, DoClickEvent))
};

BOOST_DEFINE_ENUM_CLASS(SceneType, Name, Index)

/// Goes straight to another scene, without a loading screen.
class UIBtnLoadScene : public Component, public engine::PointerClickHandler {
public:
    SceneType sceneType = SceneType::Name;
    std::string sceneName;
    int sceneIndex = 0;

    void HandlePointerClick(engine::PointerEvent&) override;
    void LoadScene();
    DESCRIBE(UIBtnLoadScene, (Component), (sceneType, sceneName, sceneIndex, LoadScene))
};

/// Opens a page in the player's browser.
class UIBtnOpenUrl : public Component, public engine::PointerClickHandler {
public:
    std::string url;

    void HandlePointerClick(engine::PointerEvent&) override;
    virtual void OnClick();
    DESCRIBE(UIBtnOpenUrl, (Component), (url, OnClick))
};

}  // namespace QvTool
