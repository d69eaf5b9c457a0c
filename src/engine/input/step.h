#pragma once

namespace engine {

/// Once a frame: what the devices have reported reaches their controls, and through them the actions.
void StepInput();

}  // namespace engine
