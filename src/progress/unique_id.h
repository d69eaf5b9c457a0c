#pragma once
#include <string>

#include "engine/object/object.h"

/// Gives its object the id under which the player's progress remembers it.
class UniqueId : public Component {
public:
    std::string uniqueId;

    bool IsNone() const { return uniqueId.empty(); }
    static std::string GetUniqueID(Ref<Object>);  ///< Empty, with a line in the log, for an object without one.
    void OnChange() {}                            ///< For authors only: a changed id counts at once.
    DESCRIBE(UniqueId, (Component), (uniqueId, OnChange))
};
