// What scene state machines do with the status display of a season.
#include "engine/machine/field.h"
#include "front_end/solar_term_title.h"
#include "front_end/status_display.h"

namespace GameActions {

/// Takes the bar with the buttons and the name of the solar term away, for a game in the scene, or brings them back.
class SetTopElementState : public engine::AtOnce {
public:
    bool showState = true;
    bool forceClickPause = false;  ///< The pause still answers while the bar is away.
    float delayForcePause = 0;     ///< Seconds until that holds.

private:
    void Do() override {
        UIFlowTipCtrl::SetElementState(showState);
        if (UIMainPanel::HasInstance())
            UIMainPanel::instance()->SetTopElementState(showState, forceClickPause, delayForcePause);
    }
    DESCRIBE(SetTopElementState, (AtOnce), (showState, forceClickPause, delayForcePause))
};
REGISTER(GameActions::SetTopElementState)

}  // namespace GameActions

namespace QvTool::Actions {

/// Shows the options as soon as the player could open them.
class OpenPauseGUIDE : public engine::StateAction {
public:
    void Update() override {
        if (!UIMainPanel::HasInstance() || !UIMainPanel::instance()->CanClickPause()) return;
        UIMainPanel::instance()->OnClickPauseGuide();
        Finish();
    }
    DESCRIBE(OpenPauseGUIDE, (StateAction), ())
};
REGISTER(QvTool::Actions::OpenPauseGUIDE)

}  // namespace QvTool::Actions
