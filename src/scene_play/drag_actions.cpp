// What scene state machines do with things that the player drags.
#include "engine/machine/field.h"
#include "scene_play/drag_and_drop.h"

using engine::AtOnce, engine::Field;

namespace GameActions {

/// Opens a group of things for the player's hand, closes it, or puts everything back.
class PM_SetDragDropState : public AtOnce {
public:
    enum class ActionType { Enable, Disable, ResetToBeginning, EnableAndReset };
    BOOST_DESCRIBE_NESTED_ENUM(ActionType, Enable, Disable, ResetToBeginning, EnableAndReset)
    ActionType target = ActionType::Enable;
    Field<int> group;

private:
    void Do() override {
        if (target != ActionType::ResetToBeginning) {
            DropTrigger::SetDropState(group, target != ActionType::Disable);
            DragTrigger::SetDragState(group, target != ActionType::Disable);
        }
        if (target == ActionType::ResetToBeginning || target == ActionType::EnableAndReset)
            DragTrigger::ResetToBegin(group);
    }
    DESCRIBE(PM_SetDragDropState, (AtOnce), (target, group))
};
REGISTER(GameActions::PM_SetDragDropState)

}  // namespace GameActions

namespace QvTool::Actions {

/// What the player carries right now; without that, the variable stays.
class GetLastDragTrigger : public AtOnce {
public:
    Field<Ref<Object>> store;

private:
    void Do() override {
        if (auto held = DragTrigger::curPickUpItem()) store.Set(held->object());
    }
    DESCRIBE(GetLastDragTrigger, (AtOnce), (store))
};
REGISTER(QvTool::Actions::GetLastDragTrigger)

}  // namespace QvTool::Actions
