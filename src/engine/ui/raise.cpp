/*
 * Gives an object a canvas of its own and sorts it relative to its root canvas.
 */
#include "engine/ui/raise.h"

#include "engine/ui/canvas.h"

void engine::Raise(Object& object, int step) {
    auto canvas = object.GetOrAdd<Canvas>();
    auto& window = canvas->Root();
    canvas->overridesSorting = step > 0;
    canvas->sortingLayer = window.sortingLayer;
    canvas->sortingOrder = window.sortingOrder + step;
}
