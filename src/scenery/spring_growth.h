#pragma once
#include "scene_play/count_item.h"
#include "scene_play/flow_behaviour.h"
#include "scene_play/item_manager.h"

namespace Spring {

/// Brush that burns once every torch has been held to it: then it uses up an item.
class FireWood : public Component {
public:
    ItemInfo iteminfo;
    std::vector<std::string> listIds{"Use_FireTorch", "Use_FireTorch1", "Use_FireTorch2",
                                     "Use_FireTorch3"};  ///< Marks.

    void OnMark(const std::string& name, int count);
    void OnFirstFrame() override;
    DESCRIBE(FireWood, (Component), (iteminfo, listIds))
};

/// A young tree that grows by green power: the player taps it, collects the power, and it flies there. The wish and the
/// counter are switched off in the scene; they begin here, with the sapling's own names for what they wait for.
class Sapling : public Component {
public:
    int saplingClickNum = 1;  ///< Its number, 1 to 12; so many taps begin it.
    Ref<ClickTrigger> greenPowerTrigger;
    std::string addCountOnGPFly;  ///< This counter goes up when the power arrives.
    Ref<Flow_Behaviour> flow_Behaviour;
    Ref<CountItem> saplingClickTarget;  ///< What is tapped.
    Ref<engine::Machine> fsm;           ///< Flies, in its state "GreenPowerFlyTo"; none: the one on this object.

    std::string clickKey() const { return "Sapling" + std::to_string(saplingClickNum); }
    std::string markId() const { return "SaplingFinish_" + std::to_string(saplingClickNum); }
    bool IsFinished() const { return CollectionData::instance().IsMarkedItem(markId()); }

    void OnClickGreenPower() { fsm->SetState("GreenPowerFlyTo"); }
    void AddLeafPowerCount();
    void SetToFinishedState() {}

    void OnFirstFrame() override;
    DESCRIBE(Sapling, (Component),
             (saplingClickNum, greenPowerTrigger, addCountOnGPFly, flow_Behaviour, saplingClickTarget, fsm,
              OnClickGreenPower, AddLeafPowerCount, SetToFinishedState))
};

}  // namespace Spring
