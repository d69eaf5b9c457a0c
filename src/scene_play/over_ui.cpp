/*
 * Keeps one shared list of the areas under the pointer; a repeated enter adds no second entry.
 */
#include "scene_play/over_ui.h"

#include "engine/names/register.h"

namespace GameFlow {

bool RTS_IsOverUI::CurrentIsOverUI() const { return std::ranges::count(curEnterList, id()) > 0; }

void RTS_IsOverUI::HandlePointerEnter(engine::PointerEvent&) {
    if (!CurrentIsOverUI()) curEnterList.push_back(id());
}

REGISTER(GameFlow::RTS_IsOverUI)

}  // namespace GameFlow
