#pragma once
#include "engine/text/text.h"
#include "engine/ui/pointer_event.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/records/save_packs.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// One preset in the slot panel. A click loads it; so do keys and gamepad, where its object can be selected.
class LocalDataSlotBase : public Component, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    std::optional<LocalDataSlotInfo> slotInfo;

    void Refresh(const LocalDataSlotInfo&);
    virtual void OnRefresh() = 0;
    virtual void OnClick();
    void HandlePointerClick(engine::PointerEvent& event) override;
    void HandleSubmit(engine::PointerEvent&) override { OnClick(); }
    DESCRIBE(LocalDataSlotBase, (Component), ())
};

class LocalDataSlot : public LocalDataSlotBase {
public:
    Ref<engine::Text> textInfo;  ///< Shows its number, description and date.
    void OnRefresh() override;
    DESCRIBE(LocalDataSlot, (LocalDataSlotBase), (textInfo))
};

/// Lists the presets of a pack, for trying out any point of the game.
class LocalDataSlotCtrl : public Singleton<LocalDataSlotCtrl> {
public:
    using PoolSlot = MonoPool<LocalDataSlotBase>;
    Ref<LocalDataLoader> loader;
    PoolSlot poolSlot;
    Event<> onBeforeLoad, onAfterLoad;
    Ref<LocalDataSlotBase> CurChooseSlot;  ///< Clicked last. Whoever empties it before the load prevents that.

    void Init() override;
    /// Puts the preset in place of all progress. A damaged one changes nothing and is no load.
    static void LoadSlot(LocalDataSlotBase&);
    DESCRIBE(LocalDataSlotCtrl, (Singleton<LocalDataSlotCtrl>), (loader, poolSlot, onBeforeLoad, onAfterLoad))
};

}  // namespace QvTool
