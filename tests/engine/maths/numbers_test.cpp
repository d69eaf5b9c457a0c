/*
 * Turns numbers into their shortest text and back, and checks that text which is not wholly one
 * number in range gives nothing.
 */
#include <cstdint>
#include <utility>

#include "engine/maths/numbers.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Numbers, AreWrittenShortAndReadBack) {
    const std::pair<float, const char*> cases[] = {
        {0, "0"}, {0.1f, "0.1"}, {-2.5f, "-2.5"}, {100000, "100000"}, {16777216, "16777216"}, {1.0f / 3, "0.33333334"}};
    for (auto& [number, text] : cases) {
        EXPECT_EQ(NumberText(number), text);
        EXPECT_EQ(ParseNumber<float>(text), number);
    }
    EXPECT_EQ(NumberText(2, 1) + " " + NumberText(0.126f, 2), "2.0 0.13");
}

TEST(Numbers, AreReadWholeOrNotAtAll) {
    // Blanks around a number and a single plus are accepted. The smallest int is written as
    // -2147483647 - 1 because 2147483648 does not fit an int literal.
    const std::pair<const char*, std::optional<int>> cases[] = {
        {"12", 12},         {" +7\n", 7}, {"-2147483648", -2147483647 - 1},
        {"2147483648", {}}, {"", {}},     {" ", {}},
        {"1.5", {}},        {"+-1", {}},  {"12 apples", {}}};
    for (auto& [text, number] : cases) EXPECT_EQ(ParseNumber<int>(text), number) << text;
    EXPECT_EQ(ParseNumber<std::int64_t>("638000000000000000"), 638000000000000000);
    EXPECT_EQ(ParseNumber<float>("1,5"), std::nullopt);
}
