#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_event.h"
#include "localisation/language_texts.h"

namespace QvSystem {

/// A question with two answers, as a popup window: popups/question.template. Whoever opens it says what it asks and
/// what its answers do. Closed in any other way it does nothing.
class UICommonPopupPanel : public Component {
public:
    std::function<void()> actOk, actCannel;  ///< They stay until the next Init.
    Ref<LanguageBaseMono> langDesc, langOK, langCancel;
    Ref<engine::Text> textDesc, textOK, textCancel;
    bool closeOnClickOK = true, closeOnClickCancel = true;
    Ref<Object> goCancel;

    void Init(std::function<void()> ok, std::function<void()> cancel, const std::string& descKey, bool hideCancel);
    void OnClickOK() { Answer(actOk, closeOnClickOK); }
    void OnClickCannel() { Answer(actCannel, closeOnClickCancel); }
    void HideCurrent();

    // A key of the language table, or a text as it stands.
    void SetDesc(bool useLanguage, const std::string& text) { SetWords(langDesc, textDesc, useLanguage, text); }
    void SetOK(bool useLanguage, const std::string& text) { SetWords(langOK, textOK, useLanguage, text); }
    void SetCancel(bool useLanguage, const std::string& text) { SetWords(langCancel, textCancel, useLanguage, text); }

private:
    bool asksAnew = false;  // since its last answer
    void Answer(std::function<void()> act, bool closes);
    static void SetWords(Ref<LanguageBaseMono>, Ref<engine::Text>, bool useLanguage, const std::string& text);
    DESCRIBE(UICommonPopupPanel, (Component),
             (langDesc, langOK, langCancel, textDesc, textOK, textCancel, closeOnClickOK, closeOnClickCancel, goCancel,
              OnClickOK, OnClickCannel, HideCurrent, SetDesc, SetOK, SetCancel))
};

/// A click here asks first:
///     {"QvSystem.TapOpenCommonPopupPanel": {"prefabPanel": "popups/question.template", "keyDesc": "NewGameTip",
///                                           "eventOnOk": [{"on": "Game", "call": "Begin"}]}}
class TapOpenCommonPopupPanel : public Component, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    Ref<UICommonPopupPanel> prefabPanel;
    std::string keyDesc;
    bool activeCloseButton = true;
    bool activeBgClick = true;  ///< A click beside the question closes it.
    Event<> eventOnOk, eventOnCannel;
    bool hideCancel = false;
    Ref<UICommonPopupPanel> curPanel;  ///< The question last opened.

    void OpenPanel();
    void OnClickOK() { eventOnOk.Raise(); }
    void OnClickCannel() { eventOnCannel.Raise(); }
    void HandleSubmit(engine::PointerEvent&) override { OpenPanel(); }
    void HandlePointerClick(engine::PointerEvent& event) override {
        if (event.button == 0) OpenPanel();
    }
    DESCRIBE(TapOpenCommonPopupPanel, (Component),
             (prefabPanel, keyDesc, activeCloseButton, activeBgClick, eventOnOk, hideCancel, eventOnCannel, OpenPanel,
              OnClickOK, OnClickCannel))
};

/// Gives a canvas the camera of its scene that draws without effects, unless it has one.
class SetDialogCanvasCamera : public Component {
public:
    Ref<engine::Canvas> canvas;  ///< By default the one on its object.

    void SetUpDefaults() override { canvas = object().Get<engine::Canvas>(); }
    void OnFirstFrame() override { DoUpdate(); }
    void DoUpdate();
    DESCRIBE(SetDialogCanvasCamera, (Component), (canvas, DoUpdate))
};

}  // namespace QvSystem
