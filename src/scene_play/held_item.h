#pragma once
#include "engine/object/component.h"

/// What the player has taken from the item bar, clicked or dragged. None: his hand is empty, or holds a thing of the
/// scene.
Ref<Component> HeldItem();
