#pragma once
#include <string_view>

namespace engine {

/// A text file of content/tables that is part of the program: "hints/1-spring".
struct CompiledFile {
    std::string_view name, text;
};
extern const CompiledFile compiledFiles[];  ///< By name. Written by the build; the last one has none.

}  // namespace engine
