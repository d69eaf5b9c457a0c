#include "puzzles/ice_works.h"

#include "engine/names/register.h"
#include "tool_core/tables/log_switch.h"

namespace Puzzle {

Ref<Object> PlaceIceFreeMaps::TemplateOf(const std::string& name) const {
    auto& blocks = ctrl->tableItemData;
    for (int i = 0; i < blocks.Count(); i++)
        if (blocks[i].Id() == name) return blocks[i].blockTemplate->object();
    return {};
}

void PlaceIceFreeMaps::OnPlace() {
    if (IsAt(Place::Table)) LogSwitch("PlaceIceLog").Of(shelf->curShowItem(), "Place - Click Edit ");
    ctrl->GoToTable(IsAt(Place::Table));
}

REGISTER(Puzzle::PlaceIceFreeMaps)

}  // namespace Puzzle
