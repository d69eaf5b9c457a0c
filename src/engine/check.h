#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/names/unnamed.h"

namespace engine {

/// The twin of AtReset: state that outlives scenes says here what must be true of it between two frames, whatever the
/// player has done.
///     static const bool UNNAMED = AtCheck([](auto& expect) { expect(!carried || IsPressed(0), "nobody has it"); });
using Expect = std::function<void(bool holds, const std::string& fault)>;
bool AtCheck(std::function<void(const Expect&)>);

/// What of all that doesn't hold, and what is wrong with the world itself. Tests ask after each step, debug builds
/// after each frame.
std::vector<std::string> CheckAll();

}  // namespace engine
