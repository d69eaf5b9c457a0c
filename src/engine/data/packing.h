#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  ///< None if it is damaged.

std::string Gzip(std::string_view bytes);
/// None, with the reason, unless it is a sound stream of exactly that many bytes. Memory grows with what is really
/// there.
std::optional<std::string> Gunzip(std::string_view packed, std::size_t size, std::string* why = nullptr);

}  // namespace engine
