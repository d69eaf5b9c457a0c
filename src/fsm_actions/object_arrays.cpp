#include "fsm_actions/object_arrays.h"

#include "engine/data/random.h"
#include "fsm_actions/component_actions.h"
#include "tool_core/extensions.h"
#include "tool_core/lists.h"

REGISTER(SetGOArray)

void SetGOArray::SwitchAll(bool active) {
    for (auto& one : std::vector(array))
        if (one) QvTool::QvExtension::SetActiveSafe(*one, active);
}

std::vector<Ref<Object>> SetGOArray::GetRangeArray(int min, int max) const {
    auto left = array;
    std::vector<Ref<Object>> drawn;
    for (int count = engine::random.Range(min, max); count > 0 && !left.empty(); count--)
        drawn.push_back(QvTool::QvExtension::PopRandom(left));
    return drawn;
}

/// Hands out the objects of the target's list.
class GetGOArray : public QvTool::Actions::ComponentAction<SetGOArray> {
public:
    engine::Field<engine::Array> storeArray;

protected:
    void Act(SetGOArray& one) override { storeArray.Set({one.array.begin(), one.array.end()}); }
    DESCRIBE(GetGOArray, (ComponentAction<SetGOArray>), (storeArray))
};
REGISTER(GetGOArray)
