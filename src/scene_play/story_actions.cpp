// What state machines of a season scene tell the story: wishes, bubbles, marks.
#include "engine/machine/field.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "scene_play/bubbles.h"
#include "scene_play/missions.h"
#include "tool_core/extensions.h"
#include "tool_core/tables/global_params.h"

using engine::EventField, engine::Field, engine::StateAction;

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

class PM_TriggerMission : public StateAction {
public:
    Field<std::string> missionId;
    void Enter() override {
        GameFlow::TriggerMission(missionId);
        Finish();
    }
    DESCRIBE(PM_TriggerMission, (StateAction), (missionId))
};
class PM_TriggerMissionVariable : public PM_TriggerMission {
    DESCRIBE(PM_TriggerMissionVariable, (PM_TriggerMission), ())
};

/// Somebody says something, or falls silent.
class PM_SetBubble : public StateAction {
public:
    engine::Target target;
    bool isShow = true;
    engine::Vec2 offser{-0.5f, 1.71f};
    std::string id;
    float scale = 1;

    void Enter() override {
        auto whom = target.Get(*this);
        auto info = PM_Extensions::GetInfo(Owner(), machine().ActiveState());
        if (!whom)
            engine::LogInfo(info + "Bubble Target is null!");
        else
            Say(whom, info);
        Finish();
    }

private:
    void Say(Ref<Object> whom, const std::string& info) const {
        if (GlobalParams::GetInt("BubbleLog") != 0)
            engine::LogInfo(
                fmt::format("{}{} -> {} bubble - {}", info, QvTool::QvExtension::ToHtmlColor(whom->name, "#ebd08f"),
                            isShow ? "show" : "hide", id),
                Owner());
        isShow ? BubbleManager::ShowBubble(whom, id, offser, scale) : BubbleManager::HideBubble(whom);
    }
    DESCRIBE(PM_SetBubble, (StateAction), (target, isShow, offser, id, scale))
};

/// Goes one way or the other by how often something was marked.
class PM_CheckMarkCount : public StateAction {
public:
    bool useOwnerId = false;  ///< The mark of the machine's object.
    Field<std::string> markId;
    Field<int> conditionCount = 1;
    EventField eventTrue, eventFalse;

    void Enter() override {
        auto& data = CollectionData::instance();
        std::string id = useOwnerId ? data.GetMarkId(Owner()) : markId.Get();
        Send(!id.empty() && data.GetMarkCount(id) >= conditionCount ? eventTrue : eventFalse);
        Finish();
    }
    DESCRIBE(PM_CheckMarkCount, (StateAction), (useOwnerId, markId, conditionCount, eventTrue, eventFalse))
};

REGISTER(PM_FinishMission)
REGISTER(PM_FinishMissionVariable)
REGISTER(PM_TriggerMission)
REGISTER(PM_TriggerMissionVariable)
REGISTER(PM_SetBubble)
REGISTER(PM_CheckMarkCount)
