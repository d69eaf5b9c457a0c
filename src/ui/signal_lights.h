#pragma once
#include "tool_core/pools/component_pool.h"

namespace QvTool {

/// A light that is on or off; the scene says what that looks like.
class SignalLight : public Component {
public:
    Event<> lightOn, lightOff;
    Ref<Object> reached;  ///< Shows that it has been on, wherever one has gone back to.
    void SetEnable(bool on) { (on ? lightOn : lightOff).Raise(); }
    DESCRIBE(SignalLight, (Component), (lightOn, lightOff, reached, SetEnable))
};

/// A row of lights that tells how far one is:
///     {"QvTool.SignalLightCtrl": {"poolItem": {"item01": "Light"}}}
/// The pattern is never a light of the row.
class SignalLightCtrl : public Component {
public:
    struct ItemPool : ComponentPool<SignalLight> {
        bool UseSource() const override { return false; }
    };
    ItemPool poolItem;
    int totalCount = 0;  ///< Lights that show.

    void InitCount(int count);  ///< So many, all off.
    void LightOn(int index) { LightTo(index, true); }
    void LightOff(int index) { LightTo(index, false); }
    void LightTo(int index, bool on);
    void LightOnCount(int count);  ///< The first ones; the others go off.
    void LightOffAll() { LightOnCount(0); }
    void ShowReached(int count);  ///< On the first ones, lit or not.
    DESCRIBE(SignalLightCtrl, (Component),
             (poolItem, totalCount, InitCount, LightOn, LightOff, LightTo, LightOnCount, LightOffAll))
};

}  // namespace QvTool
