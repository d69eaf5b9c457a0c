/*
 * Links a builder's workshop to PlaceIceCtrl: looks up block templates, hands over after placing
 * and keeps the hints in step with what is held.
 */
#include "puzzles/ice_works.h"

#include "engine/names/register.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/ui_extensions.h"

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

void PlaceIceFreeMaps::OnUpdate() {
    Works::OnUpdate();
    // While a block is held in another state than Ready, all three hints are hidden.
    bool hangs = ctrl->curPlaceItem && ctrl->mState == PlaceIceCtrl::State::Ready;
    using QvTool::QvExtension::Show;
    Show(goTake, !ctrl->curPlaceItem);
    Show(goMove, hangs);
    Show(goDrop, hangs);
}

REGISTER(Puzzle::PlaceIceFreeMaps)

}  // namespace Puzzle
