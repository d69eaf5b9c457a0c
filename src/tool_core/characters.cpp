/*
 * Splits UTF-8 text into characters by joining each continuation byte (binary 10xxxxxx) to the
 * text before it.
 */
#include "tool_core/characters.h"

std::vector<std::string> QvTool::Characters(std::string_view text) {
    std::vector<std::string> all;
    for (char byte : text) {
        bool goesOn = (byte & 0xC0) == 0x80;
        // A continuation byte at the very start opens a text too, so `back()` always has one.
        if (!goesOn || all.empty()) all.emplace_back();
        all.back() += byte;
    }
    return all;
}
