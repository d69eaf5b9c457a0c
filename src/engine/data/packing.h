#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  ///< None if it is damaged.

std::string Gzip(std::string_view bytes);
/// None if the stream is damaged or does not hold exactly that many bytes. Memory grows with what is really there.
std::optional<std::string> Gunzip(std::string_view packed, std::size_t size);

}  // namespace engine
