/*
 * Checks the reader and writer for JSON objects whose values are all kept as text. Good input is
 * read, written in the writer's own form and read once more; damaged input must give a reason and
 * the byte where it was noticed.
 */
#include "engine/data/flat_json.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(FlatJson, ReadsEveryValueAsTextAndWritesItsOwnForm) {
    // Each pair holds what is read and what is then written. Numbers keep their spelling, as 1.50
    // does, and inner lists and objects stay as raw text. When a name comes twice, the last value
    // wins but keeps the first one's place.
    const std::pair<const char*, const char*> cases[] = {
        {"{}", "{}"},
        {" { } \n", "{}"},
        {R"({"Score":"12", "Name":"a\"b"})", R"({"Score":"12", "Name":"a\"b"})"},
        {R"({"b":1.50,"a":-0 , "c" : [1, {"x": "]"}], "d":true,"e":null,"f":-1.5E+3})",
         R"({"b":"1.50", "a":"-0", "c":"[1, {\"x\": \"]\"}]", "d":"true", "e":"null", "f":"-1.5E+3"})"},
        {R"({"a":1, "b":2, "a":3})", R"({"a":"3", "b":"2"})"},
        {R"({"a":"\u0041\u00e9\u6625\ud83c\udf38\/\b\f"})", R"({"a":"Aé春🌸/\b\f"})"},
        {"{\"a\":\"one\ntwo\x01\"}", "{\"a\":\"one\\ntwo\x01\"}"},
    };
    for (auto& [read, written] : cases) {
        std::string why;
        auto members = ReadFlatJson(read, &why);
        ASSERT_TRUE(members) << read << ": " << why;
        EXPECT_EQ(WriteFlatJson(*members), written);
        EXPECT_EQ(ReadFlatJson(written), members);
    }
}

TEST(FlatJson, TellsWhereATextIsDamaged) {
    // Bytes count from 0, so in the third case the brace after the comma is byte 7. In the last
    // one the brackets begin at byte 5; a hundred levels are accepted and the next, at byte 105,
    // is refused.
    const std::pair<std::string, const char*> cases[] = {
        {"", "no { at byte 0"},
        {"[]", "no { at byte 0"},
        {R"({"a":1,})", "no \" at byte 7"},
        {R"({"a" 1})", "no : at byte 5"},
        {R"({"a":"b)", "a string without an end at byte 6"},
        {R"({"a":1.})", "no value at byte 5"},
        {R"({"a":tru})", "no value at byte 5"},
        {R"({"a":"\x"})", "an unknown escape at byte 8"},
        {R"({"a":"\ud83c!"})", "half a character at byte 12"},
        {R"({"a":"\u12"})", "no four digits at byte 8"},
        {R"({"a":1} x)", "something follows the object at byte 8"},
        {R"({"a":)" + std::string(100000, '['), "too many levels at byte 105"},
    };
    for (auto& [text, complaint] : cases) {
        std::string why;
        EXPECT_FALSE(ReadFlatJson(text, &why));
        EXPECT_EQ(why, complaint);
    }
}
