/*
 * Passes fixed names to ActivePool and, in a second component, the numbers from its fields to a
 * row of lights. It keeps no reference to what it spawns.
 */
#include "engine/names/register.h"
#include "tool_core/pools/active_pool.h"
#include "ui/signal_lights.h"

namespace QvTool::Demo {

/// Takes things out of pools by their names.
class Demo_Pool : public Component {
public:
    void SpawnGrid() { ActivePool::Spawn("grid"); }
    void SpawnParticle() { ActivePool::Spawn("particle"); }
    void SpawnNull() {
        // This name is meant to have no pool; a null result is the expected case and becomes a
        // warning.
        if (!ActivePool::Spawn("null_12312")) engine::LogWarning("Don't Spawn obj");
    }
    DESCRIBE(Demo_Pool, (Component), (SpawnGrid, SpawnParticle, SpawnNull))
};

/// Lights some of a row.
class DemoSignalLights : public Component {
public:
    // Must be assigned before Init, Show or HideAll is called, since each of them uses it
    // directly.
    Ref<SignalLightCtrl> ctrl;
    int count = 1, showCount = 1;

    void Init() { ctrl->InitCount(count); }
    void Show() { ctrl->LightOnCount(showCount); }
    void HideAll() { ctrl->LightOffAll(); }
    DESCRIBE(DemoSignalLights, (Component), (ctrl, count, showCount, Init, Show, HideAll))
};

REGISTER(QvTool::Demo::Demo_Pool)
REGISTER(QvTool::Demo::DemoSignalLights)

}  // namespace QvTool::Demo
