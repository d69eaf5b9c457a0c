#pragma once
#include <vector>

#include "engine/machine/variables.h"
#include "engine/object/object.h"

/// Some objects under one name, to switch together or to draw from.
class SetGOArray : public Component {
public:
    std::vector<Ref<Object>> array;

    const std::vector<Ref<Object>>* GetGameobjectArray() const { return array.empty() ? nullptr : &array; }
    void ActivateAll() { SwitchAll(true); }
    void DeactivateAll() { SwitchAll(false); }
    engine::Array GetRangeArray(int min, int max) const;  ///< `min` up to `max` - 1 of them, by chance.

private:
    void SwitchAll(bool active);
    DESCRIBE(SetGOArray, (Component), (array, ActivateAll, DeactivateAll, GetRangeArray))
};
