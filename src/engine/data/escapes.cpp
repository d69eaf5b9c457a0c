#include "engine/data/escapes.h"

namespace engine {

static constexpr std::string_view characters = "\\\n\r\t", codes = "\\nrt";

std::string Escaped(std::string_view text) {
    std::string written;
    for (char c : text)
        if (auto place = characters.find(c); place == characters.npos)
            written += c;
        else
            written += {'\\', codes[place]};
    return written;
}

std::string Unescaped(std::string_view written) {
    std::string text;
    for (std::size_t i = 0; i < written.size(); i++) {
        bool isCode = written[i] == '\\' && i + 1 < written.size();
        auto place = isCode ? codes.find(written[++i]) : codes.npos;
        text += place == codes.npos ? written[i] : characters[place];
    }
    return text;
}

}  // namespace engine
