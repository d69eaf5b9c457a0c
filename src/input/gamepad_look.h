#pragma once
#include "engine/object/object.h"

namespace QvSystem {

/// Whenever it is switched on, it looks which kind of gamepad is in the player's hands.
class GamePadBaseMono : public Component {
public:
    void OnEnable() override;
    virtual void OnXBoxController() = 0;
    virtual void OnPSController() = 0;
    virtual void OnSwitchController() = 0;
    DESCRIBE(GamePadBaseMono, (Component), (OnXBoxController, OnPSController, OnSwitchController))
};

/// Shows the buttons as they are printed on the player's gamepad.
class GamePadActiveObj : public GamePadBaseMono {
public:
    Ref<Object> goXbox, goPs;
    Ref<Object> goSwitch;  ///< None: as on the first.

    Ref<Object> curShowGo() const { return mShow; }
    void SetShowGo(Ref<Object>);  ///< In place of the one before.

    void OnFirstFrame() override;
    void OnUpdate() override {  // it may be switched on later
        if (!mShow) OnEnable();
    }
    void OnXBoxController() override { SetShowGo(goXbox); }
    void OnPSController() override { SetShowGo(goPs); }
    void OnSwitchController() override { SetShowGo(goSwitch ? goSwitch : goXbox); }

private:
    Ref<Object> mShow;
    DESCRIBE(GamePadActiveObj, (GamePadBaseMono), (goXbox, goPs, goSwitch, mShow))
};

}  // namespace QvSystem
