#pragma once
#include <string>
#include <string_view>

namespace engine {

// Files with a value a line, or a row of cells: line ends and tabs of a text are written as "\n", "\r" and "\t".
std::string Escaped(std::string_view text);
std::string Unescaped(std::string_view written);

}  // namespace engine
