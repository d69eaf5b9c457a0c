// Lights and pictures that take another value while a state lasts, or for good.
#include "fsm_actions/values.h"

#include "engine/render/light.h"
#include "engine/render/sprite_renderer.h"

using engine::Light, engine::SpriteRenderer;
using QvTool::Actions::SetColour, QvTool::Actions::SetField;

using TwoDLightSetIntensity = SetField<Light, float, &Light::intensity>;
using TwoDLightSetColor = SetColour<Light>;
using SpriteSetColor = SetColour<SpriteRenderer>;

REGISTER(TwoDLightSetIntensity)
REGISTER(TwoDLightSetColor)
REGISTER(SpriteSetColor)
ALIAS(TwoDLightSetIntensity, "intensity", value)
ALIAS(TwoDLightSetColor, "color", value)
ALIAS(SpriteSetColor, "color", value)
