#pragma once
#include <cstdint>
#include <optional>
#include <string>

/// Hides a text from a curious eye (DES in CBC mode, as Base64). It keeps out nobody who is in earnest.
namespace ZqTools {

inline std::uint64_t cipherVector = 0x7e21c0d94a5b3f86;  ///< Both sides need the same.

/// The key's first 8 characters count. None, with an error line, where it is shorter or not plain letters.
std::optional<std::string> Encrypt(const std::string& inputString, const std::string& encryptKey);
/// None, with an error line, where key or text are not what they were.
std::optional<std::string> Decrypt(const std::string& inputString, const std::string& decryptKey);

}  // namespace ZqTools
