/*
 * Moves the listed things and scrolls both strips by the same time step, so belt and load halt
 * together. OnUpdate does nothing until OnFirstFrame has fetched the materials.
 */
#include "puzzles/village/conveyor.h"

#include "engine/names/register.h"

namespace Puzzle {

void ConveyorView::AddItem(Ref<Object> thing, bool SetPosToCreate) {
    if (!std::ranges::count(listItemsOnConveyor, thing)) listItemsOnConveyor.push_back(thing);
    if (SetPosToCreate) thing->SetPosition(createPos->Position());
}
void ConveyorView::RemoveItem(Ref<Object> thing) { std::erase(listItemsOnConveyor, thing); }

/// Others may wear the same material, and would scroll along.
void ConveyorView::OnFirstFrame() {
    auto own = [](engine::Drawable& strip) { return strip.material.Own().shared_from_this(); };
    matTop = own(*imgTop);
    matButtom = own(*imgButtom);
}

void ConveyorView::OnUpdate() {
    if (!isPlaying || !matTop || !matButtom) return;
    // Has to come before the search for the end, which reads the position of each thing left.
    std::erase(listItemsOnConveyor, nullptr);  // those that are gone
    auto isAtEnd = [end = right->Position().x](auto& thing) { return thing->Position().x > end; };
    if (std::ranges::any_of(listItemsOnConveyor, isAtEnd)) return;

    matButtom->offset.x += engine::now.delta * uvSpeed;
    matTop->offset = -matButtom->offset;
    // The step is turned by the thing's own rotation, so a tilted thing moves along its own x
    // axis.
    for (auto& thing : listItemsOnConveyor)
        thing->SetPosition(thing->Position() + thing->Rotation() * engine::Vec3{engine::now.delta * moveSpeed, 0, 0});
}

REGISTER(Puzzle::ConveyorView)

}  // namespace Puzzle
