/*
 * Reads one JSON object into a flat list of names and texts, and writes such a list back with its
 * values as strings. The parser moves a single position through the text: strings are decoded,
 * while other values are checked to their end and then cut out as they are written. Damage throws
 * inside the parser, and ReadFlatJson turns that into none with a reason. Both directions share
 * one pair of escape lists.
 */
#include "engine/data/flat_json.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

// Paired by position. The slash has to stay last: Quote leaves out the last entry, while reading
// accepts it.
constexpr std::string_view escaped = "\"\\\b\f\n\r\t/", codes = "\"\\bfnrt/";

bool IsNumber(std::string_view text) {
    // Takes one character off the front if it is among those given, so the checks below eat the
    // text from the left.
    auto take = [&](std::string_view any) {
        bool found = !text.empty() && any.find(text[0]) != any.npos;
        if (found) text.remove_prefix(1);
        return found;
    };
    auto digits = [&] {
        if (!take("0123456789")) return false;
        while (take("0123456789")) {
        }
        return true;
    };
    take("-");
    if (!digits() || (take(".") && !digits())) return false;
    // The sign may be missing but digits may not: "2e+5" and "2e5" pass, "2e" and "2e+" fail.
    if (take("eE") && (take("+-"), !digits())) return false;
    return text.empty();
}

void AppendUtf8(std::string& to, unsigned c) {
    if (c < 0x80) {
        to += char(c);
        return;
    }
    int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    // The shift gives the length mark of the first byte: 0xC0, 0xE0 or 0xF0 for one, two or three
    // more bytes. 0xE9 needs one more: 0xC0 | 3 is 0xC3, then 0x80 | 0x29 is 0xA9.
    to += char((0xFF80 >> more & 0xFF) | c >> 6 * more);
    while (more--) to += char(0x80 | (c >> 6 * more & 0x3F));
}

/// Goes through the text once; the first damage throws.
class Parser {
public:
    explicit Parser(std::string_view t) : text(t) {}

    FlatJson Whole() {
        FlatJson members;
        Object([&](std::string name) {
            auto value = Value();
            // A repeated name keeps its first place and takes the last value: {"a":1,"b":2,"a":3}
            // gives a=3, b=2.
            if (auto* old = Find(members, name))
                *old = std::move(value);
            else
                members.emplace_back(std::move(name), std::move(value));
        });
        // Steps over blanks at the end, which are allowed.
        Next();
        if (at != text.size()) Fail("something follows the object");
        return members;
    }

private:
    [[noreturn]] void Fail(const std::string& what) {
        throw std::invalid_argument(what + " at byte " + std::to_string(at));
    }

    // Skips blanks and shows the next character without taking it; '\0' at the end of the text,
    // which matches nothing that is wanted.
    char Next() {
        at = std::min(text.find_first_not_of(" \t\r\n", at), text.size());
        return at < text.size() ? text[at] : '\0';
    }
    void Take(char wanted) {
        if (Next() != wanted) Fail(std::string("no ") + wanted);
        at++;
    }

    void List(char open, char close, auto&& item) {
        Take(open);
        if (Next() != close) {
            item();
            // After a comma an item must follow, so "[1,]" fails in the item.
            while (Next() == ',') {
                at++;
                item();
            }
        }
        Take(close);
    }
    void Object(auto&& member) {
        List('{', '}', [&] {
            auto name = String();
            Take(':');
            member(std::move(name));
        });
    }

    std::string Value() {
        // Next has moved past the blanks by now, so the slice below starts at the value itself.
        // Blanks inside it are kept: [1, 2] stays "[1, 2]".
        if (Next() == '"') return String();
        auto start = at;
        Skip();
        return std::string(text.substr(start, at - start));
    }
    void Skip() {
        // Nested values call this again, so the limit bounds the call stack. Plain values count as
        // a level, too. A throw leaves depth as it is, but it also ends the parse.
        if (++depth > 100) Fail("too many levels");
        char first = Next();
        if (first == '{')
            Object([&](auto&&) { Skip(); });
        else if (first == '[')
            List('[', ']', [&] { Skip(); });
        else if (first == '"')
            String();
        else
            Bare();
        depth--;
    }
    void Bare() {
        // The token runs to the next separator or the end of the text. Where a value is missing it
        // is empty, which is no number and fails.
        auto token = text.substr(at, text.find_first_of(",]} \t\r\n", at) - at);
        if (token != "true" && token != "false" && token != "null" && !IsNumber(token)) Fail("no value");
        at += token.size();
    }

    std::string String() {
        Take('"');
        std::string result;
        while (true) {
            // Copies the plain run up to the next quote or backslash in one piece; bytes of longer
            // characters pass unchanged.
            auto end = text.find_first_of("\"\\", at);
            if (end == text.npos) Fail("a string without an end");
            result += text.substr(at, end - at);
            at = end + 1;
            if (text[end] == '"') return result;
            Escape(result);
        }
    }
    void Escape(std::string& result) {
        // A backslash at the end of the text gives '\0', which is no known code and fails.
        char code = at < text.size() ? text[at++] : '\0';
        if (code == 'u') return AppendUtf8(result, Character());
        auto place = codes.find(code);
        if (place == codes.npos) Fail("an unknown escape");
        result += escaped[place];
    }
    /// Beyond 16 bits, a character is written as a pair; half a pair is none.
    unsigned Character() {
        unsigned high = Hex();
        if (high < 0xD800 || high > 0xDFFF) return high;
        if (high > 0xDBFF || text.substr(at, 2) != "\\u") Fail("half a character");
        at += 2;
        unsigned low = Hex();
        if (low < 0xDC00 || low > 0xDFFF) Fail("half a character");
        // Each half carries ten bits: D83D and DE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
        return 0x10000 + ((high - 0xD800) << 10) + (low - 0xDC00);
    }
    unsigned Hex() {
        unsigned value = 0;
        auto digits = text.substr(at, 4);
        // The size is asked first so that nothing is read past the end. The number must use up all
        // four characters, so "12G4" fails.
        if (digits.size() < 4 || std::from_chars(digits.data(), digits.data() + 4, value, 16).ptr != digits.data() + 4)
            Fail("no four digits");
        at += 4;
        return value;
    }

    std::string_view text;
    std::size_t at = 0;
    int depth = 0;
};

void Quote(std::string& to, std::string_view text) {
    to += '"';
    for (char c : text) {
        auto place = escaped.find(c);
        if (place < escaped.size() - 1)  // a slash stays
            to += {'\\', codes[place]};
        else
            to += c;
    }
    to += '"';
}

}  // namespace

std::optional<FlatJson> ReadFlatJson(std::string_view text, std::string* why) {
    try {
        return Parser(text).Whole();
    } catch (const std::invalid_argument& error) {
        if (why) *why = error.what();
        return {};
    }
}

std::string WriteFlatJson(const FlatJson& members) {
    std::string text = "{";
    for (auto& [name, value] : members) {
        // Beyond the opening brace, something is written already.
        if (text.size() > 1) text += ", ";
        Quote(text, name);
        text += ':';
        Quote(text, value);
    }
    return text + "}";
}

// Goes through the list from the front. The pointer leads into the list and is lost when the list
// grows.
const std::string* Find(const FlatJson& members, std::string_view name) {
    auto found = std::ranges::find(members, name, &FlatJson::value_type::first);
    return found == members.end() ? nullptr : &found->second;
}
std::string* Find(FlatJson& members, std::string_view name) {
    // Taking const away is allowed here because the caller's list isn't const.
    return const_cast<std::string*>(Find(std::as_const(members), name));
}

}  // namespace engine
