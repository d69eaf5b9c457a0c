#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// The members of one JSON object, in their order, each value as text: a string as what it says, a number as it is
/// written (1.50 stays 1.50), an inner object or list as its own JSON.
using FlatJson = std::vector<std::pair<std::string, std::string>>;

/// None, with the reason, unless the whole text is one sound object.
std::optional<FlatJson> ReadFlatJson(std::string_view text, std::string* why = nullptr);

/// {"Score":"12", "Name":"a\"b"}: one blank after each comma, every value a string.
std::string WriteFlatJson(const FlatJson&);

std::string* Find(FlatJson&, std::string_view name);
const std::string* Find(const FlatJson&, std::string_view name);

}  // namespace engine
