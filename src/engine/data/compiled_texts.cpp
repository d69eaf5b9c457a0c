/*
 * Looks a name up by walking the table to its nameless last entry; an unknown name gives an empty
 * text.
 */
#include "engine/data/compiled_texts.h"

namespace engine {

std::string_view CompiledText(std::string_view name) {
    for (auto* file = compiledFiles; !file->name.empty(); file++)
        if (file->name == name) return file->text;
    return {};
}

}  // namespace engine
