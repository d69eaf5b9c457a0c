#pragma once
#include <string_view>

namespace engine {

/// A text file of content/tables that is part of the program: "hints/1-spring". Empty where there is none.
std::string_view CompiledText(std::string_view name);

struct CompiledFile {
    std::string_view name, text;
};
extern const CompiledFile compiledFiles[];  ///< Written by the build; the last one has no name.

}  // namespace engine
