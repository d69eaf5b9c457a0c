#pragma once
#include <algorithm>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Numbers as text, with a point whatever the player's language.
std::string NumberText(float);  ///< The shortest text that reads back as the same number: "0.1", "100000".
std::string NumberText(float, int decimals);  ///< "0.10"

/// None unless the whole text is one number that fits; blanks around it and a plus sign are fine.
template<class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    text.remove_suffix(text.size() - (text.find_last_not_of(blanks) + 1));
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc{} || end != text.data() + text.size()) return {};
    return number;
}

}  // namespace engine
