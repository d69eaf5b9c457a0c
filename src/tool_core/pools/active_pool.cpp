/*
 * Hands out copies of a template by the pool's name. OnCreate enters the pool in a shared map, the
 * static Spawn looks it up there, and the member Spawn reuses a copy that is off or makes another.
 */
#include "tool_core/pools/active_pool.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "tool_core/tools.h"

namespace QvTool {

static std::map<std::string, Ref<ActivePool>> activePools;
static const bool UNNAMED = engine::AtReset([] { activePools.clear(); });

void ActivePool::OnCreate() {
    auto [place, isNew] = activePools.try_emplace(poolName, *this);
    if (isNew) return;
    engine::LogError("already contains this pool,The old Pool:", place->second);
    engine::LogError("The new Pool:", *this);
}

/// Whichever pool holds the name, it is free from now on.
void ActivePool::OnDestroy() {
    if (!activePools.erase(poolName)) engine::LogInfo("Remove Pool is Failed, don't find Pool name is " + poolName);
}

Ref<Object> ActivePool::Spawn(const std::string& name) {
    auto pool = activePools.find(name);
    return pool == activePools.end() ? nullptr : pool->second->Spawn();
}

Ref<Object> ActivePool::Spawn() {
    // The entry of a destroyed copy counts as empty and is passed over; it stays in the list.
    auto free = std::ranges::find_if(goList, [](auto& copy) { return copy && !copy->Active(); });
    auto chosen =
        free == goList.end() ? goList.emplace_back(QvTools::AddGameObj(Parent(), prefab, isChangeLayer)) : *free;
    // Being active is the only mark of use, so without this the next call would choose the same
    // copy.
    chosen->SetActive(true);
    return chosen;
}

REGISTER(QvTool::ActivePool)

}  // namespace QvTool
