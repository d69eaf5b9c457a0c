#include "scene_play/game_elements.h"

#include "engine/reset.h"

static bool isShown = false;
static const bool resets = engine::AtReset([] { isShown = false; });

bool UIGameElement::GlobalStateIsShow() { return isShown; }
void UIGameElement::Show() { isShown = true; }
void UIGameElement::Hide() { isShown = false; }
