#include "tool_core/scene/component_reference.h"

#include "engine/names/register.h"

REGISTER(QvTool::UIImageReference)
