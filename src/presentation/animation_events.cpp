/*
 * Enters the components that hand on a clip's calls into the engine's register of names.
 */
#include "presentation/animation_events.h"

#include "engine/names/register.h"

REGISTER(QvTool::QvAnimationEvent)
REGISTER(QvTool::QvAnimationEvent_Float)
REGISTER(QvTool::QvAnimationEvent_Int)
REGISTER(QvTool::QvAnimationEvent_Object)
REGISTER(QvTool::QvAnimationEvent_String)
REGISTER(QvTool::QvAnimationEvent_Toggle)
