#pragma once

namespace engine {

/// Step 5 of the frame: what the devices have reported reaches their controls, and through them the actions.
void StepInput();

}  // namespace engine
