/*
 * Lets a pooled item return itself when it is disabled, and cuts that link when its pool ends
 * first.
 */
#include "tool_core/pools/component_pool.h"

#include "engine/names/register.h"

namespace QvTool {

void DeactivePoolItem::OnDisable() {
    if (pool) pool->DespawnItem(*this);
}

DeactivePool::~DeactivePool() {
    for (auto& item : curList)
        if (item && item->pool == this) item->pool = nullptr;
}

REGISTER(QvTool::DeactivePoolItem)

}  // namespace QvTool
