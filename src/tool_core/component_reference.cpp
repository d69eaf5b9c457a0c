/*
 * Does nothing but register one class with the engine's names.
 */
#include "tool_core/component_reference.h"

#include "engine/names/register.h"

REGISTER(QvTool::UIImageReference)
