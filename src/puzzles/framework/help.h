#pragma once
#include "tool_core/scene/singleton.h"

namespace Puzzle {

/// The window in which every puzzle explains itself. It keeps what it shows until another puzzle asks.
class PuzzleHelpPanel : public Singleton<PuzzleHelpPanel> {
public:
    Ref<Object> contentParent;

    void Show(Ref<Object> contentTemplate);
    static inline bool IsShowing = false;

    void OnEnable() override { IsShowing = true; }
    void OnDisable() override { IsShowing = false; }

private:
    Ref<Object> lastContentTemplate, curContent;
    DESCRIBE(PuzzleHelpPanel, (Singleton<PuzzleHelpPanel>), (contentParent))
};

/// On the help button. Without something to explain it goes.
class OnClickPuzzleHelp : public Component {
public:
    Ref<Object> goParent;  ///< What Show and Hide switch.
    Ref<PuzzleHelpPanel> panelTemplate, overrideTemplatePC;
    bool activeCloseButton = true, activeBgClick = true;
    Event<> eventOnFadeout;  ///< The puzzle is won.

    void Init(Ref<Object> content);
    void OnClickHelp() { TryClickHelp(); }
    bool TryClickHelp();   ///< Whether the window has opened.
    void CheckAndClose();  ///< If the help is on top.
    void Show();
    void Hide();
    void FadeOut() { eventOnFadeout.Raise(); }
    std::string ContentName() const { return contentTemplate ? contentTemplate->name : ""; }  ///< What is explained.
    Ref<PuzzleHelpPanel> GetPanelTemplate() const;

private:
    void TellMissing() const;
    Ref<Object> contentTemplate;
    Ref<PuzzleHelpPanel> CurPanel;
    DESCRIBE(OnClickPuzzleHelp, (Component),
             (goParent, panelTemplate, overrideTemplatePC, activeCloseButton, activeBgClick, eventOnFadeout,
              OnClickHelp, CheckAndClose, Show, Hide, FadeOut, ContentName))
};

}  // namespace Puzzle
