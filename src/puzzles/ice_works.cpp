#include "puzzles/ice_works.h"

#include "engine/names/register.h"

namespace Puzzle {

Ref<Object> PlaceIceFreeMaps::TemplateOf(const std::string& name) const {
    auto& blocks = ctrl->tableItemData;
    for (int i = 0; i < blocks.Count(); i++)
        if (blocks[i].Id() == name) return blocks[i].blockTemplate->object();
    return {};
}

REGISTER(Puzzle::PlaceIceFreeMaps)

}  // namespace Puzzle
