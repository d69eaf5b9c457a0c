#pragma once
#include "engine/machine/machine.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"
#include "scene_play/flow_collect_item.h"
#include "ui/verse.h"

/// Shows the poem of a solar term, laid out for each language. Everything else on the screen makes room meanwhile.
class UIPoetryCtrl : public Component {
public:
    Ref<engine::Machine> fsm;  ///< "Show" and "Hide"; each ends in a PM_DynamicCallback.

    // In Chinese.
    Ref<engine::Text> txtTitle, txtWriter;
    Ref<UIGridText> gridText;
    // In English, with the original beside it.
    Ref<engine::Text> txtEnTitle, txtEnPoetry, txtEnWriter, txtEnCnTitle, txtEnCnPoetry, txtEnCnWriter;
    // In Japanese, with the original beside it.
    Ref<engine::Text> txtJpCnTitle, txtJpCnWriter;
    Ref<UIGridText> jpCngridText, jpGridText;

    virtual void ShowPoetry(const std::string& poetryId);  ///< "Spring_0"
    void Hide();
    virtual void HideDone();
    void ShowDone() { isShowing = false; }

protected:
    bool isShowing = false;  ///< It is still unfolding.
    void Close();

private:
    DESCRIBE(UIPoetryCtrl, (Component),
             (fsm, txtTitle, txtWriter, gridText, txtEnTitle, txtEnPoetry, txtEnWriter, txtEnCnTitle, txtEnCnPoetry,
              txtEnCnWriter, txtJpCnTitle, txtJpCnWriter, jpCngridText, jpGridText, ShowPoetry, Hide))
};

namespace QvTool {

/// A poem that brings the token of its solar term: a click on its picture hands it to the player.
class UIPoetryCtrl_Token : public UIPoetryCtrl {
public:
    Ref<engine::Image> imgIcon;
    Ref<Object> goToken;                       ///< The button with the picture.
    bool dontShowElementWithHideDone = false;  ///< The season's bars stay away once: the year is over.

    void ShowPoetry(const std::string& poetryId) override;
    void HideDone() override;
    void SetSprite(std::shared_ptr<engine::Sprite>, std::function<void()> action);
    void OnClick();
    void OnGamePad();   ///< The player changed to a gamepad,
    void OnKeyMouse();  ///< or to the mouse.

    void OnEnable() override { isClicked = false; }
    void OnDisable() override { isClicked = false; }

private:
    std::function<void()> actClick;
    bool isClicked = false;
    DESCRIBE(UIPoetryCtrl_Token, (UIPoetryCtrl),
             (imgIcon, goToken, dontShowElementWithHideDone, OnClick, OnGamePad, OnKeyMouse))
};

}  // namespace QvTool

/// A token that lies in a season scene: a tap on it opens its poem, and the click there collects it.
class PoetryMono : public Component {
public:
    std::string tokenId, poetryId;
    Ref<engine::SpriteRenderer> spriteRenderer;
    Ref<Flow_CollectItem> flowCollect;
    Ref<QvTool::UIPoetryCtrl_Token> prbPanel;
    static inline Ref<QvTool::UIPoetryCtrl_Token> curPanel;  ///< One for all tokens of a scene.

    void ShowPoetry();
    void HidePoetry();
    void HideTitle();  ///< The solar term is over.
    void HideDone() {}
    DESCRIBE(PoetryMono, (Component),
             (tokenId, poetryId, spriteRenderer, flowCollect, prbPanel, ShowPoetry, HidePoetry, HideTitle, HideDone))
};
