// How state machines mark what the player has done, and ask for it.
#include "engine/machine/field.h"
#include "engine/names/register.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_manager.h"
#include "tool_core/tables/log_switch.h"

using engine::AtOnce, engine::EventField, engine::Field, GameFlow::ItemManager;

/// About one mark: by its name, or that of the machine's object.
class MarkAction : public AtOnce {
public:
    bool useOwnerId = false;
    Field<std::string> markId;

protected:
    std::string Id() const { return useOwnerId ? Collection().GetMarkId(Owner()) : markId.Get(); }
    DESCRIBE(MarkAction, (AtOnce), (useOwnerId, markId))
};

class PM_Mark : public AtOnce {
public:
    Field<std::string> markId;

protected:
    void Do() override {
        auto id = markId.Get();
        if (id.empty()) return;
        ItemManager::MarkItem(id);
        LogSwitch("MarkLog").Of(Owner(), "FSM Mark {}", id);
    }
    DESCRIBE(PM_Mark, (AtOnce), (markId))
};

/// Waits for a mark.
class PM_CheckMark : public engine::StateAction {
public:
    std::string markId;
    EventField eventFinish;
    void Update() override {
        if (!Collection().IsMarkedItem(markId)) return;
        Send(eventFinish);
        Finish();
    }
    DESCRIBE(PM_CheckMark, (StateAction), (markId, eventFinish))
};

/// Where no mark is named, nothing is missing: that is true.
class PM_CheckMarkV2 : public engine::Question {
public:
    Field<std::string> markId;
    EventField isTrue, isFalse;

protected:
    EventField Answer() override { return Collection().IsMarkedItem(markId.Get()) ? isTrue : isFalse; }
    DESCRIBE(PM_CheckMarkV2, (Question), (markId, isTrue, isFalse))
};

/// Where no mark is named, that is false.
class PM_CheckMarkV3 : public AtOnce {
public:
    Field<std::string> markId;
    EventField eventTrue, eventFalse;

protected:
    void Do() override {
        auto id = markId.Get();
        Send(!id.empty() && Collection().IsMarkedItem(id) ? eventTrue : eventFalse);
    }
    DESCRIBE(PM_CheckMarkV3, (AtOnce), (markId, eventTrue, eventFalse))
};

/// Goes one way or the other by how often something was marked.
class PM_CheckMarkCount : public MarkAction {
public:
    Field<int> conditionCount = 1;
    EventField eventTrue, eventFalse;

protected:
    void Do() override {
        auto id = Id();
        Send(!id.empty() && Collection().GetMarkCount(id) >= conditionCount ? eventTrue : eventFalse);
    }
    DESCRIBE(PM_CheckMarkCount, (MarkAction), (conditionCount, eventTrue, eventFalse))
};

REGISTER(PM_Mark)
REGISTER(PM_CheckMark)
REGISTER(PM_CheckMarkV2)
REGISTER(PM_CheckMarkV3)
REGISTER(PM_CheckMarkCount)

namespace GameActions {

class PM_MarkOwner : public AtOnce {
    void Do() override {
        Collection().MarkGameObject(Owner());
        FlowManager::SaveSceneData();
    }
    DESCRIBE(PM_MarkOwner, (AtOnce), ())
};

/// Takes a mark back. Whatever is saved next saves that, too.
class PM_Unmark : public MarkAction {
    void Do() override {
        if (auto id = Id(); !id.empty()) Collection().UnMarkItem(id);
    }
    DESCRIBE(PM_Unmark, (MarkAction), ())
};

class PM_GetMarkCount : public MarkAction {
public:
    Field<int> storeValue;

protected:
    void Do() override {
        if (auto id = Id(); !id.empty() || useOwnerId) storeValue.Set(Collection().GetMarkCount(id));
    }
    DESCRIBE(PM_GetMarkCount, (MarkAction), (storeValue))
};

/// With each mark the next value of a list, in the end always the last.
class PM_MarkArrayGet : public MarkAction {
public:
    Field<engine::Array> array;
    Field<std::any> storeValue;

protected:
    void Do() override {
        auto all = array.Get();
        if (!all.empty()) storeValue.Set(all[std::min(std::size_t(Collection().GetMarkCount(Id())), all.size() - 1)]);
    }
    DESCRIBE(PM_MarkArrayGet, (MarkAction), (array, storeValue))
};

REGISTER(GameActions::PM_MarkOwner)
REGISTER(GameActions::PM_Unmark)
REGISTER(GameActions::PM_GetMarkCount)
REGISTER(GameActions::PM_MarkArrayGet)

}  // namespace GameActions
