#pragma once
#include "engine/machine/machine.h"
#include "tests/stage.h"

/// A room of the hall in which a puzzle is tried out, by somebody who has met it before: no help comes by itself.
///     PuzzleRoom stage{"puzzles/Flip"};
struct PuzzleRoom : Stage {
    explicit PuzzleRoom(const std::string& scene, engine::Platform platform = engine::Platform::Desktop)
        : Stage(scene, platform) {
        *engine::Machine::Global().Find<Ref<Object>>("gameFigure") = (*this)["Canvas"];
    }
};
