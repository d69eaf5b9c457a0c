#pragma once
#include <functional>

#include "engine/names/unnamed.h"

namespace engine {

/// State that outlives scenes (static events, registries, caches) says here how to forget it:
///     static const bool UNNAMED = AtReset([] { carried = {}; });
bool AtReset(std::function<void()>);

/// As if the program had just started: every scene ended with its hooks, every clock at 0, all of the above forgotten.
void ResetAll();

}  // namespace engine
