/*
 * Turns line ends, tabs and backslashes into two-character codes and back, both ways through the
 * same pair of lists.
 */
#include "engine/data/escapes.h"

namespace engine {

// Paired by position. The backslash has a code too, or a text with a real backslash before an "n"
// would come back as a line end.
static constexpr std::string_view special = "\\\n\r\t", specialLetters = "\\nrt";

std::string Escaped(std::string_view text) {
    std::string written;
    for (char c : text)
        if (auto place = special.find(c); place == special.npos)
            written += c;
        else
            written += {'\\', specialLetters[place]};
    return written;
}

std::string Unescaped(std::string_view written) {
    std::string text;
    for (std::size_t i = 0; i < written.size(); i++) {
        bool isCode = written[i] == '\\' && i + 1 < written.size();
        auto place = isCode ? specialLetters.find(written[++i]) : specialLetters.npos;
        // An unknown code loses its backslash, "\q" gives "q"; a lone backslash at the very end
        // stays.
        text += place == specialLetters.npos ? written[i] : special[place];
    }
    return text;
}

}  // namespace engine
