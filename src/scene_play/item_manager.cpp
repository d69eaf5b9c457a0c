#include "scene_play/item_manager.h"

#include "engine/names/register.h"

namespace GameFlow {

RefCollection ItemManager::GetRefCollection(const std::string& name, Season) {
    return HasInstance() ? instance()->seasonItemSprites.GetRefData(name) : RefCollection();
}

REGISTER(GameFlow::ItemManager)

}  // namespace GameFlow
