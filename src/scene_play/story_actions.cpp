// What state machines of a season scene tell the story: wishes and bubbles.
#include "engine/machine/field.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "scene_play/bubbles.h"
#include "scene_play/missions.h"
#include "tool_core/extensions.h"
#include "tool_core/tables/log_switch.h"

using engine::EventField, engine::Field, engine::StateAction;

// Reports a mission as finished and ends its own action at once, so the machine does not wait
// here.
class PM_FinishMission : public StateAction {
public:
    Field<std::string> missionId;
    void Enter() override {
        GameFlow::FinishMission(missionId);
        Finish();
    }
    DESCRIBE(PM_FinishMission, (StateAction), (missionId))
};
/// The same by the name that machines use where a variable holds the mission.
class PM_FinishMissionVariable : public PM_FinishMission {
    DESCRIBE(PM_FinishMissionVariable, (PM_FinishMission), ())
};

// The counterpart that starts a mission. It too ends in the step in which it is entered.
class PM_TriggerMission : public StateAction {
public:
    Field<std::string> missionId;
    void Enter() override {
        GameFlow::TriggerMission(missionId);
        Finish();
    }
    DESCRIBE(PM_TriggerMission, (StateAction), (missionId))
};
// Differs from its base only in the name under which it is registered.
class PM_TriggerMissionVariable : public PM_TriggerMission {
    DESCRIBE(PM_TriggerMissionVariable, (PM_TriggerMission), ())
};

/// Somebody says something, or falls silent.
class PM_SetBubble : public StateAction {
public:
    engine::Target target;
    // When false, the bubble goes, and id serves only for the log line.
    bool isShow = true;
    engine::Vec2 offser{-0.5f, 1.71f};
    std::string id;
    float scale = 1;

    void Enter() override {
        auto whom = target.Get(*this);
        // Tells which machine and state speak, so a missing target can be found from the log.
        auto info = PM_Extensions::GetInfo(Owner(), machine().ActiveState());
        if (!whom)
            engine::LogInfo(info + "Bubble Target is null!");
        else
            Say(whom, info);
        // Reached with or without a target, so a missing one does not hold the machine up.
        Finish();
    }

private:
    void Say(Ref<Object> whom, const std::string& info) const {
        LogSwitch("BubbleLog")
            .Of(Owner(), "{}{} -> {} bubble - {}", info, QvTool::QvExtension::ToHtmlColor(whom->name, "#ebd08f"),
                isShow ? "show" : "hide", id);
        // Hiding needs only the object. Offset and scale matter when the bubble is shown.
        isShow ? BubbleManager::ShowBubble(whom, id, offser, scale) : BubbleManager::HideBubble(whom);
    }
    DESCRIBE(PM_SetBubble, (StateAction), (target, isShow, offser, id, scale))
};

namespace GameFlow {

/// The same in the bubble of a side story.
class PM_SetBubble_Side : public PM_SetBubble {
public:
    void Enter() override {
        // Finishes first, because the return for a missing target below would otherwise leave the
        // action open.
        Finish();
        auto whom = target.Get(*this);
        LogSwitch("BubbleLog").Of(Owner(), "{} bubble - {}", isShow ? "show" : "hide", id);
        if (!whom) return engine::LogInfo("Bubble Target is null!", Owner());
        // Uses the side story's own pair of calls, which is why Enter is written anew instead of
        // reusing Say.
        isShow ? BubbleManager::ShowBubble_Side(whom, id, offser, scale) : BubbleManager::HideBubble_Side(whom);
    }
    DESCRIBE(PM_SetBubble_Side, (PM_SetBubble), ())
};
REGISTER(GameFlow::PM_SetBubble_Side)

}  // namespace GameFlow

/// Whether somebody has told their wish yet, whatever became of it.
class PM_IsMissionTriggered : public engine::AtOnce {
public:
    std::string missionId;
    EventField eventTrue, eventFalse;

protected:
    void Do() override {
        // An empty id is never looked up and counts as not triggered, so it sends eventFalse.
        bool isTriggered = !missionId.empty() && CollectionData::instance().IsTriggerMission(missionId);
        Send(isTriggered ? eventTrue : eventFalse);
    }
    DESCRIBE(PM_IsMissionTriggered, (AtOnce), (missionId, eventTrue, eventFalse))
};

namespace GameAction {

// Branches a machine by how far a mission has come, where PM_IsMissionTriggered only tells yes
// from no.
class CheckMissionState : public engine::AtOnce {
public:
    Field<std::string> missionId;
    EventField eventDefault, eventTriggered, eventFinished, eventFailed;

protected:
    void Do() override {
        auto state = CollectionData::instance().GetMissionState(missionId.Get());
        // No state at all means that nothing is recorded for this mission. That has its own event
        // and must return before the comparisons.
        if (!state) return Send(eventDefault);
        // The state is read once and equals at most one of these values, so no more than one event
        // is sent. A state beyond the three would send none.
        if (state == MissionState::Triggered) Send(eventTriggered);
        if (state == MissionState::Finished) Send(eventFinished);
        if (state == MissionState::Failed) Send(eventFailed);
    }
    DESCRIBE(CheckMissionState, (AtOnce), (missionId, eventDefault, eventTriggered, eventFinished, eventFailed))
};
REGISTER(GameAction::CheckMissionState)

}  // namespace GameAction

REGISTER(PM_FinishMission)
REGISTER(PM_FinishMissionVariable)
REGISTER(PM_TriggerMission)
REGISTER(PM_TriggerMissionVariable)
REGISTER(PM_SetBubble)
REGISTER(PM_IsMissionTriggered)
