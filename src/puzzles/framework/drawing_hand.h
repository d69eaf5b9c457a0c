#pragma once
#include <optional>

#include "engine/ui/pointer_event.h"

namespace Puzzle {

/// Of all fingers on a board, the one that draws a stroke. What others do meanwhile counts for nothing.
///     void HandlePointerClick(engine::PointerEvent& event) { if (Panel().hand.Is(event)) ... }
class DrawingHand {
public:
    bool Is(const engine::PointerEvent& event) const { return !finger || finger == event.pointer; }
    bool Draws(const engine::PointerEvent& event) const { return finger == event.pointer; }
    void Draw(const engine::PointerEvent& event) { finger = event.pointer; }
    void Lift() { finger.reset(); }

private:
    std::optional<int> finger;
};

}  // namespace Puzzle
