/*
 * Reads an object's id from its UniqueId component; a null object is logged as information, a
 * missing or empty id as an error.
 */
#include "progress/unique_id.h"

#include "engine/names/register.h"

std::string UniqueId::GetUniqueID(Ref<Object> from) {
    if (!from) {
        engine::LogInfo("Get UniqueId but from is null?");
        return {};
    }
    auto named = from->Get<UniqueId>();
    if (named && !named->IsNone()) return named->uniqueId;
    engine::LogError("UniqueId - not found id ", from);
    return {};
}

REGISTER(UniqueId)
