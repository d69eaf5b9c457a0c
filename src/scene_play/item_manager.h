#pragma once
#include "front_end/item_icons.h"
#include "scene_play/season.h"
#include "tool_core/singleton.h"

namespace GameFlow {

/// Knows the items of its scene.
class ItemManager : public Singleton<ItemManager> {
public:
    TableCollection seasonItemSprites;  ///< The icons of the season's items.

    /// The item's icon in this scene; an empty entry where the scene has no item manager.
    static RefCollection GetRefCollection(const std::string& name, Season);
    DESCRIBE(ItemManager, (Singleton<ItemManager>), (seasonItemSprites))
};

}  // namespace GameFlow
