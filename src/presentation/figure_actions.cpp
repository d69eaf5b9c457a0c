// What scene state machines do with figures: how they are sorted, where they look, whom they follow.
#include "fsm_actions/component_actions.h"
#include "presentation/figure_facing.h"
#include "presentation/followers.h"

using namespace QvTool::Actions;

namespace GameActions {

/// For a figure that a machine has moved up or down.
class RefreshOrderTarget : public PM_SetComponent<GameFlow::OrderLayerTarget> {
    void OnScriptEnter() override { script->RefreshOrder(); }
    DESCRIBE(RefreshOrderTarget, (PM_SetComponent<GameFlow::OrderLayerTarget>), ())
};
REGISTER(GameActions::RefreshOrderTarget)

}  // namespace GameActions

/// Turns a figure round, or to one side.
class SetFaceDirection : public ComponentAction<Sprite2dTransF> {
public:
    Field<bool> toggleDir = true;
    Field<bool> dirLeft;  ///< Counts where it doesn't turn round.

private:
    void Act(Sprite2dTransF& figure) override {
        if (toggleDir)
            figure.ToggleTrans();
        else if (!dirLeft.IsNone())
            figure.SetTrans(dirLeft);
    }
    DESCRIBE(SetFaceDirection, (ComponentAction<Sprite2dTransF>), (toggleDir, dirLeft))
};

class SwitchQvFollow : public ComponentAction<QvTool::QvFollowPos> {
public:
    Field<bool> Enable = true;

private:
    void Act(QvTool::QvFollowPos& follower) override { follower.SetEnabled(Enable); }
    DESCRIBE(SwitchQvFollow, (ComponentAction<QvTool::QvFollowPos>), (Enable))
};

/// The same, and the log tells where nobody follows.
class EnableQvFollow : public engine::AtOnce {
public:
    Target gameObject;
    Field<bool> enable;

private:
    void Do() override {
        auto object = gameObject.Get(*this);
        if (auto follower = object ? object->Get<QvTool::QvFollowPos>() : nullptr)
            follower->SetEnabled(enable);
        else
            engine::LogInfo("follow target is null 是否手动删除了对象？!", Owner());
    }
    DESCRIBE(EnableQvFollow, (AtOnce), (gameObject, enable))
};

REGISTER(SetFaceDirection)
REGISTER(SwitchQvFollow)
REGISTER(EnableQvFollow)
