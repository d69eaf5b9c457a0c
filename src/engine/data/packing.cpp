/*
 * Packs bytes as base64 text or as a gzip stream, and unpacks both with full checks. Base64 moves
 * through groups of three bytes and four letters. The gzip half drives zlib: Gzip packs in one
 * call into a buffer that is large enough, Gunzip unpacks in chunks and stops as soon as there is
 * more than the caller expects. Damaged input gives none; failing to set zlib up throws bad_alloc.
 */
#include "engine/data/packing.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <new>
#include <utility>

namespace engine {

static constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        // Three bytes make 24 bits, missing ones count as zero. "M" alone is 0x4D0000: two
        // letters, "TQ", then "==".
        unsigned group = 0, count = unsigned(std::min<std::size_t>(3, bytes.size() - i));
        for (unsigned j = 0; j < 3; j++)
            group = group << 8 | (j < count ? static_cast<unsigned char>(bytes[i + j]) : 0u);
        for (unsigned j = 0; j < 4; j++) text += j <= count ? letters[group >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    if (text.size() % 4) return {};
    std::string bytes;
    for (std::size_t i = 0; i < text.size(); i += 4) {
        unsigned group = 0, fill = 0;
        for (unsigned j = 0; j < 4; j++) {
            char letter = text[i + j];
            // Fill may stand only in the last two places of the last group. As '=' is not among
            // the letters, it fails elsewhere, and so does a letter after it: "TQ=A".
            bool isFill = letter == '=' && i + 4 == text.size() && j >= 2;
            auto value = letters.find(letter);
            if (isFill)
                fill++;
            else if (value == letters.npos || fill)
                return {};
            group = group << 6 | (isFill ? 0u : unsigned(value));
        }
        // Each fill letter stands for one byte less: "TQ==" gives one byte.
        for (unsigned j = 0; j < 3 - fill; j++) bytes += char(group >> (16 - 8 * j) & 255);
    }
    return bytes;
}

static z_stream Stream(std::string_view input) {
    // Zeroed, so zlib uses its own memory functions. It is copied out before it is set up;
    // afterwards it must stay where it is, since zlib's state points back to it.
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data()));
    stream.avail_in = uInt(input.size());
    return stream;
}
// The largest window, 15 bits; 16 more asks zlib for a gzip header and trailer.
static constexpr int gzipFormat = 15 + 16;

std::string Gzip(std::string_view bytes) {
    auto stream = Stream(bytes);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    // Asked after the setup, so the bound covers the gzip wrapping. With that much room a single
    // deflate call finishes.
    std::string packed(deflateBound(&stream, uLong(bytes.size())), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> Gunzip(std::string_view packed, std::size_t size, std::string* why) {
    auto fail = [&](std::string reason) {
        if (why) *why = std::move(reason);
        return std::nullopt;
    };
    // The header takes 10 bytes and the trailer 8.
    if (packed.size() < 18) return fail("too short for a gzip stream");
    std::uint32_t told = 0;  // at its end, a stream tells how much it holds
    // The length is stored lowest byte first, so it is read from the back: 2C 01 00 00 gives
    // 0x12C, 300.
    for (int i = 1; i <= 4; i++) told = told << 8 | static_cast<unsigned char>(packed[packed.size() - std::size_t(i)]);
    // Refuses a wrong size before unpacking. The told length is only a claim, so no memory is set
    // aside for it.
    if (told != size) return fail(fmt::format("{} bytes are expected, {} are packed", size, told));

    auto stream = Stream(packed);
    if (inflateInit2(&stream, gzipFormat) != Z_OK) throw std::bad_alloc();
    std::string bytes;
    std::array<char, 16384> chunk;
    int state = Z_OK;
    // At exactly the expected size it goes on, since zlib may still have to check the trailer and
    // report the end. Past it, it stops, at most one chunk too far. A stream that is cut short
    // ends with an error state.
    while (state == Z_OK && bytes.size() <= size) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
        stream.avail_out = uInt(chunk.size());
        state = inflate(&stream, Z_NO_FLUSH);
        bytes.append(chunk.data(), chunk.size() - stream.avail_out);
    }
    std::string damage = stream.msg ? stream.msg : "a damaged gzip stream";
    inflateEnd(&stream);
    if (state != Z_STREAM_END || bytes.size() != size) return fail(damage);
    return bytes;
}

}  // namespace engine
