#pragma once
#include "engine/machine/machine.h"
#include "tool_core/scene/groups.h"

/// State machines that are sent to a state together, a few of them by chance, or each in its own time: five bushes, of
/// which some shake by turns.
class FSMArrayCtrl : public QvGlobalBase<FSMArrayCtrl> {
public:
    using List = std::vector<Ref<engine::Machine>>;
    List listFsm;
    List preChooseList;  ///< Whom the last random call has picked.

    const std::string& ctrlName() const { return markName; }
    static void StaticCall(const std::string& ctrlName, const std::string& state);

    void CallState(const std::string& state) { Call(listFsm, state); }
    void CallStateWithRandom(int count, const std::string& state);          ///< Never the same twice in a row.
    void CallStateDelay(float delay, int index, const std::string& state);  ///< After so many real seconds.

    List CopyFsmList() const { return listFsm; }
    List& GetList() { return listFsm; }
    engine::Array GetGameobjectArray() const;  ///< Their objects; none in the place of one that is gone.

protected:
    static void Call(List, const std::string& state);

private:
    DESCRIBE(FSMArrayCtrl, (QvGlobalBase<FSMArrayCtrl>),
             (listFsm, StaticCall, CallState, CallStateWithRandom, CallStateDelay))
};

/// The same in steps, each with a list of its own. The first step is 1.
class FSMArrayCtrl_Pro : public FSMArrayCtrl {
public:
    struct StepList {
        List list;
        void Call(const std::string& state) const { FSMArrayCtrl_Pro::Call(list, state); }
        DESCRIBE(StepList, (), (list))
    };
    std::vector<StepList> stepList;

    void CallStateWithStep(int step, const std::string& stateName);
    DESCRIBE(FSMArrayCtrl_Pro, (FSMArrayCtrl), (stepList, CallStateWithStep))
};
