#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace QvTool {

std::vector<std::string> Characters(std::string_view text);  ///< One text for each character, of whatever script.

}  // namespace QvTool
