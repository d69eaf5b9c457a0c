/*
 * Registers the two action assets with the engine by name.
 */
#include "input/controls.h"

#include "engine/names/register.h"

REGISTER(GameInput::DefaultInputActions)
REGISTER(GameInput::GamePlayMap)
