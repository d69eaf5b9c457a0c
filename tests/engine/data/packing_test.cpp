/*
 * Checks that gzip and Base64 give back the bytes they were given and refuse damaged input.
 */
#include <utility>

#include "engine/data/packing.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Packing, NeverGivesAnotherTextThanWasPacked) {
    std::string text;
    for (int i = 0; i < 20000; i++) text += char(i * i % 251);
    auto packed = Gzip(text);
    ASSERT_EQ(Gunzip(packed, text.size()), text);
    // The stride grows with the position, so the header is tried byte by byte and the long rest
    // only in samples.
    for (std::size_t i = 0; i < packed.size(); i += 1 + i / 20) {
        auto damaged = packed;
        damaged[i] = char(damaged[i] ^ 0x10);
        auto read = Gunzip(damaged, text.size());
        // A changed bit may lie where it does not affect the text, so reading may succeed, but
        // only with the same text.
        EXPECT_TRUE(!read || *read == text) << "byte " << i;
        EXPECT_FALSE(Gunzip(packed.substr(0, i), text.size()));
    }
    std::string why;
    EXPECT_FALSE(Gunzip(packed, 7, &why));
    EXPECT_EQ(why, "7 bytes are expected, 20000 are packed");
}

TEST(Packing, WritesAnyBytesAsBase64) {
    const std::pair<std::string, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"\xfb\xff\xbf", "+/+/"}};
    for (auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (auto* damaged : {"Zg=", "Z===", "Zg==Zg==", "Zg=A", "Z g=", "Zm8-"})
        EXPECT_FALSE(FromBase64(damaged)) << damaged;
}
