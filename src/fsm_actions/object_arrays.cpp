/*
 * Switches and draws from the objects that a SetGOArray holds, and gives state machines actions
 * that hand out, draw from or filter lists. GetGOArray brings the component's list into a
 * variable; ArrayGetRandoms and GOCompareArrayExcludeSame take such a list and write their result
 * to another field. The actions share no state beyond these variables, so a list has to be stored
 * before the next action reads it.
 */
#include "fsm_actions/object_arrays.h"

#include "engine/data/random.h"
#include "fsm_actions/component_actions.h"
#include "tool_core/extensions.h"
#include "tool_core/lists.h"

REGISTER(SetGOArray)

void SetGOArray::SwitchAll(bool active) {
    // Goes through a copy, so that a change to `array` while an object is being switched can't
    // break the loop.
    for (auto& one : std::vector(array))
        if (one) QvTool::QvExtension::SetActiveSafe(*one, active);
}

engine::Array SetGOArray::GetRangeArray(int min, int max) const {
    // Draws from a copy, so the component keeps its own list. If the copy runs empty first, fewer
    // than `min` come back.
    auto left = array;
    engine::Array drawn;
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

/// Draws some objects of a list. None follows itself, but each may come again later.
class ArrayGetRandoms : public QvTool::Actions::Repeated {
public:
    engine::Field<engine::Array> array;
    engine::Field<int> min, max;  ///< How many: less than `max`, which must be less than the list has.
    engine::Field<engine::Array> storeArray;

private:
    void Do() override {
        if (storeArray.IsNone()) return;
        auto all = array.Get();
        int size = int(all.size());
        // A `max` equal to the size is refused too: of 5 objects at most 3 can be drawn, with
        // `max` 4. After the error `storeArray` keeps its old content.
        if (max >= size) return engine::LogError("Array Index Out Of Bounds Exception!", Owner());
        engine::Array drawn;
        // Matches no index, so the first draw is free.
        int last = -1;
        for (int left = engine::random.Range(min.Get(), max.Get()); left > 0; left--) {
            int next = engine::random.Range(0, size);
            while (next == last && size > 1) next = engine::random.Range(0, size);
            last = next;
            drawn.push_back(all[std::size_t(next)]);
        }
        storeArray.Set(drawn);
    }
    DESCRIBE(ArrayGetRandoms, (Repeated), (array, min, max, storeArray))
};
REGISTER(ArrayGetRandoms)

/// All objects of a list but one.
class GOCompareArrayExcludeSame : public engine::AtOnce {
public:
    engine::Field<Ref<Object>> gameObjectVariable;
    engine::Field<engine::Array> array, storeArray;

private:
    void Do() override {
        engine::Array others;
        // Leaves out every entry equal to the variable, duplicates too, and keeps the order of the
        // others.
        for (auto& one : engine::EachOf<Object>(array))
            if (one != gameObjectVariable.Get()) others.push_back(one);
        storeArray.Set(others);
    }
    DESCRIBE(GOCompareArrayExcludeSame, (AtOnce), (gameObjectVariable, array, storeArray))
};
REGISTER(GOCompareArrayExcludeSame)
