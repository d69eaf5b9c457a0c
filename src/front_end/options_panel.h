#pragma once
#include "animation/tweeners.h"
#include "engine/machine/machine.h"
#include "engine/object/component.h"

namespace GameFlow {

/// The window with the settings and, on its second tab, the guide to all devices. Its machine changes the tabs in the
/// states "OnTabSetting" and "OnTabGuide"; the new page comes when they call back.
class UIOptionsPanel : public Component {
public:
    Ref<engine::Machine> fsm;
    Ref<Object> goOptions, goGuide;                  ///< The two pages,
    Ref<Object> goSelectedSetting, goSelectedGuide;  ///< and what lights up their tabs.
    Ref<Object> goGamePadDefaultSelection;
    Ref<Object> goGamePadTab;                  ///< Marks the tab for a gamepad:
    Ref<QvTool::TweenPosition> tweenPosArrow;  ///< at its start for the guide, at its end for the settings.

    // Right after opening.
    void DoOptionsTab();
    void DoGuideTab();

    void OnClickToggleTab();
    void OnClickOptionsTab();
    void OnClickGuideTab();
    void OnClickQuit();
    void OnResolutionChange();  ///< In a season that fills the screen, the mouse stays inside: it moves the view.
    void OnGamePad();
    void OnKeyBoardMouse() { ShowCursor(); }
    void ShowCursor();
    void DoDefaultSelection();
    void Cancel_performed();  ///< Closes the window on top.

    void OnCreate() override;
    void OnDisable() override;

private:
    void SwitchTo(Ref<Object> page, Ref<Object> mark, const char* state);
    void ShowPage(Ref<Object> page);
    Ref<Object> mTab, mSelect;
    DESCRIBE(UIOptionsPanel, (Component),
             (fsm, goOptions, goGuide, goSelectedSetting, goSelectedGuide, goGamePadDefaultSelection, goGamePadTab,
              tweenPosArrow, DoOptionsTab, DoGuideTab, OnClickToggleTab, OnClickOptionsTab, OnClickGuideTab,
              OnClickQuit, OnResolutionChange, OnGamePad, OnKeyBoardMouse, ShowCursor, DoDefaultSelection,
              Cancel_performed))
};

}  // namespace GameFlow
