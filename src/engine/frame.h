#pragma once

namespace engine {

/// How much time has passed since the last frame, on each clock.
struct Deltas {
    float scaled = 0;  ///< Before the time scale.
    float unscaled = 0;
    float real = 0;
    Deltas(float all) : Deltas(all, all, all) {}
    Deltas(float s, float u, float r) : scaled(s), unscaled(u), real(r) {}
};

/// Exactly one frame: clocks, loaded scenes, hooks, input, physics, routines, animations, pictures.
void RunFrame(Deltas);

}  // namespace engine
