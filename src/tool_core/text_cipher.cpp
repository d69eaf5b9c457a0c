#include "tool_core/text_cipher.h"

#include <algorithm>
#include <array>
#include <span>
#include <utility>

#include "engine/data/log.h"
#include "engine/data/packing.h"

namespace ZqTools {

using Bits = std::uint64_t;
using Order = std::span<const std::uint8_t>;
using Keys = std::array<Bits, 16>;  // one for each round

// ---- the cipher's published tables: where each bit comes from, counted from the highest as 1
// --------------------------

static constexpr std::uint8_t keyStart[] = {57, 49, 41, 33, 25, 17, 9,  1,  58, 50, 42, 34, 26, 18, 10, 2,  59, 51, 43,
                                            35, 27, 19, 11, 3,  60, 52, 44, 36, 63, 55, 47, 39, 31, 23, 15, 7,  62, 54,
                                            46, 38, 30, 22, 14, 6,  61, 53, 45, 37, 29, 21, 13, 5,  28, 20, 12, 4};
static constexpr std::uint8_t keyOfRound[] = {14, 17, 11, 24, 1,  5,  3,  28, 15, 6,  21, 10, 23, 19, 12, 4,
                                              26, 8,  16, 7,  27, 20, 13, 2,  41, 52, 31, 37, 47, 55, 30, 40,
                                              51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32};
static constexpr std::uint8_t mixed[] = {16, 7, 20, 21, 29, 12, 28, 17, 1,  15, 23, 26, 5,  18, 31, 10,
                                         2,  8, 24, 14, 32, 27, 3,  9,  19, 13, 30, 6,  22, 11, 4,  25};
static constexpr const char* boxes[] = {
    "e4d12fb83a6c59070f74e2d1a6cb953841e8d62bfc973a50fc8249175b3ea06d",
    "f18e6b34972dc05a3d47f28ec01a69b50e7ba4d158c6932fd8a13f42b67c05e9",
    "a09e63f51dc7b428d709346a285ecbf1d6498f30b12c5ae71ad069874fe3b52c",
    "7de3069a1285bc4fd8b56f03472c1ae9a690cb7df13e52843f06a1d8945bc72e",
    "2c417ab6853fd0e9eb2c47d150fa3986421bad78f9c5630eb8c71e2d6f09a453",
    "c1af92680d34e75baf427c9561de0b389ef528c3704a1db6432c95fabe17608d",
    "4b2ef08d3c975a61d0b7491ae35c2f8614bdc37eaf6805926bd814a7950fe23c",
    "d2846fb1a93e50c71fd8a374c56b0e927b419ce206adf35821e74a8dfc90356b",
};
static constexpr auto first = [] {
    std::array<std::uint8_t, 64> order{};
    for (int i = 0; i < 64; i++) order[i] = std::uint8_t((i < 32 ? 58 + i / 8 * 2 : 49 + i / 8 * 2) - i % 8 * 8);
    return order;
}();
static constexpr auto last = [] {
    std::array<std::uint8_t, 64> order{};
    for (int i = 0; i < 64; i++) order[first[i] - 1] = std::uint8_t(i + 1);
    return order;
}();
static constexpr auto widened = [] {
    std::array<std::uint8_t, 48> order{};
    for (int i = 0; i < 48; i++) order[i] = std::uint8_t((i / 6 * 4 + i % 6 + 31) % 32 + 1);
    return order;
}();

// ---- one block of 8 bytes -------------------------------------------------------------------------------------------

static Bits Arrange(Bits in, int width, Order order) {
    Bits out = 0;
    for (int place : order) out = out << 1 | (in >> (width - place) & 1);
    return out;
}

static Keys KeysOf(Bits key) {
    constexpr Bits half = (1 << 28) - 1;
    key = Arrange(key, 64, keyStart);
    Bits left = key >> 28, right = key & half;
    Keys keys;
    for (int round = 0; round < 16; round++) {
        int turn = round == 0 || round == 1 || round == 8 || round == 15 ? 1 : 2;
        left = (left << turn | left >> (28 - turn)) & half;
        right = (right << turn | right >> (28 - turn)) & half;
        keys[round] = Arrange(left << 28 | right, 56, keyOfRound);
    }
    return keys;
}

static Bits Replace(Bits half, Bits key) {
    Bits in = Arrange(half, 32, widened) ^ key, out = 0;
    for (int box = 0; box < 8; box++) {
        auto six = in >> (42 - 6 * box) & 63;
        char digit = boxes[box][((six >> 4 & 2) | (six & 1)) * 16 + (six >> 1 & 15)];
        out = out << 4 | Bits(digit < 'a' ? digit - '0' : digit - 'a' + 10);
    }
    return Arrange(out, 32, mixed);
}

static Bits Block(Bits block, const Keys& keys, bool back) {
    block = Arrange(block, 64, first);
    Bits left = block >> 32, right = block & 0xffffffff;
    for (int round = 0; round < 16; round++)
        left = std::exchange(right, left ^ Replace(right, keys[back ? 15 - round : round]));
    return Arrange(right << 32 | left, 64, last);
}

// ---- texts ----------------------------------------------------------------------------------------------------------

static Bits Read(std::string_view bytes) {
    Bits block = 0;
    for (char byte : bytes.substr(0, 8)) block = block << 8 | std::uint8_t(byte);
    return block;
}
static void Append(std::string& text, Bits block) {
    for (int shift = 56; shift >= 0; shift -= 8) text += char(block >> shift);
}

static std::optional<Keys> KeysOf(const std::string& key) {
    bool isPlain =
        key.size() >= 8 && std::ranges::all_of(key.substr(0, 8), [](char c) { return std::uint8_t(c) < 128; });
    if (isPlain) return KeysOf(Read(key));
    engine::LogError("a cipher key needs 8 plain letters");
    return {};
}

std::optional<std::string> Encrypt(const std::string& inputString, const std::string& encryptKey) {
    auto keys = KeysOf(encryptKey);
    if (!keys) return {};
    auto fill = 8 - inputString.size() % 8;
    auto padded = inputString + std::string(fill, char(fill));
    std::string bytes;
    Bits before = cipherVector;
    for (std::size_t i = 0; i < padded.size(); i += 8) {
        before = Block(Read(padded.substr(i)) ^ before, *keys, false);
        Append(bytes, before);
    }
    return engine::ToBase64(bytes);
}

std::optional<std::string> Decrypt(const std::string& inputString, const std::string& decryptKey) {
    auto keys = KeysOf(decryptKey);
    if (!keys) return {};
    auto bytes = engine::FromBase64(inputString).value_or("");
    std::string text;
    Bits before = cipherVector;
    for (std::size_t i = 0; i + 8 <= bytes.size(); i += 8) {
        auto block = Read(std::string_view(bytes).substr(i));
        Append(text, Block(block, *keys, true) ^ std::exchange(before, block));
    }
    auto fill = text.empty() ? 0u : std::uint8_t(text.back());
    bool isWhole = bytes.size() % 8 == 0 && fill >= 1 && fill <= 8 && text.ends_with(std::string(fill, char(fill)));
    if (isWhole) return text.substr(0, text.size() - fill);
    engine::LogError("this text was not encrypted with that key");
    return {};
}

}  // namespace ZqTools
