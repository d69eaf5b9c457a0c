#include "engine/data/flat_json.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

class Parser {
public:
    explicit Parser(std::string_view t) : text(t) {}

    FlatJson Whole() {
        FlatJson members;
        Blanks();
        Members([&](std::string name) {
            auto old = Find(members, name);
            auto value = Value();
            if (old)
                *old = value;
            else
                members.push_back({std::move(name), std::move(value)});
        });
        Blanks();
        if (at != text.size()) Fail("something follows the object");
        return members;
    }

private:
    [[noreturn]] void Fail(const std::string& what) {
        throw std::invalid_argument(what + " at character " + std::to_string(at));
    }
    char Now() { return at < text.size() ? text[at] : '\0'; }
    void Blanks() {
        while (at < text.size() && std::string_view(" \t\r\n").find(text[at]) != std::string_view::npos) at++;
    }
    void Take(char wanted) {
        if (Now() != wanted) Fail(std::string("expected ") + wanted);
        at++;
    }

    void Members(auto&& member) {
        Take('{');
        Items('}', [&] {
            auto name = String();
            Blanks();
            Take(':');
            Blanks();
            member(std::move(name));
        });
    }
    void Items(char end, auto&& item) {
        Blanks();
        if (Now() != end)
            for (bool more = true; more;) {
                Blanks();
                item();
                Blanks();
                more = Now() == ',';
                if (more) at++;
            }
        Take(end);
    }

    std::string Value() {
        if (Now() == '"') return String();
        auto start = at;
        Skip();
        return std::string(text.substr(start, at - start));
    }
    void Skip() {
        if (++depth > 100) Fail("too deeply nested");
        if (Now() == '{')
            Members([&](auto&&) { Skip(); });
        else if (Now() == '[')
            at++, Items(']', [&] { Skip(); });
        else if (Now() == '"')
            String();
        else
            Bare();
        depth--;
    }
    void Bare() {
        auto start = at;
        while (at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) ||
                                    std::string_view("+-.").find(text[at]) != std::string_view::npos))
            at++;
        auto token = text.substr(start, at - start);
        bool word = token == "true" || token == "false" || token == "null";
        if (token.empty() || (!word && token.find_first_not_of("0123456789+-.eE") != token.npos)) Fail("no value");
    }

    std::string String() {
        Take('"');
        std::string result;
        while (Now() != '"') {
            if (at >= text.size()) Fail("an open string");
            if (text[at] != '\\')
                result += text[at++];
            else
                Escape(result);
        }
        at++;
        return result;
    }
    void Escape(std::string& result) {
        static constexpr std::string_view codes = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        char code = ++at < text.size() ? text[at++] : '\0';
        if (auto found = codes.find(code); found != codes.npos)
            result += meanings[found];
        else if (code == 'u')
            Unicode(result);
        else
            Fail("an unknown escape");
    }
    unsigned Hex() {
        unsigned value = 0;
        for (int i = 0; i < 4; i++) {
            auto digit =
                std::string_view("0123456789abcdef").find(char(std::tolower(static_cast<unsigned char>(Now()))));
            if (digit == std::string_view::npos) Fail("a bad \\u");
            value = value << 4 | unsigned(digit);
            at++;
        }
        return value;
    }
    void Unicode(std::string& result) {
        unsigned c = Hex();
        if (c >= 0xD800 && c < 0xDC00 && text.substr(at, 2) == "\\u") {
            at += 2;
            unsigned low = Hex();
            if (low < 0xDC00 || low > 0xDFFF) Fail("half a pair");
            c = 0x10000 + ((c - 0xD800) << 10) + (low - 0xDC00);
        }
        if (c < 0x80)
            result += char(c);
        else if (c < 0x800)
            result += {char(0xC0 | c >> 6), char(0x80 | (c & 63))};
        else if (c < 0x10000)
            result += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
        else
            result +=
                {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 63)), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
    }

    std::string_view text;
    std::size_t at = 0;
    int depth = 0;
};

void Quote(std::string& into, const std::string& text) {
    static constexpr std::string_view plain = "\"\\\b\f\n\r\t", codes = "\"\\bfnrt";
    into += '"';
    for (char c : text)
        if (auto found = plain.find(c); found != plain.npos)
            into += {'\\', codes[found]};
        else
            into += c;
    into += '"';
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
        if (text.size() > 1) text += ", ";
        Quote(text, name);
        text += ':';
        Quote(text, value);
    }
    return text + "}";
}

const std::string* Find(const FlatJson& members, std::string_view name) {
    auto found = std::ranges::find(members, name, [](auto& member) -> std::string_view { return member.first; });
    return found == members.end() ? nullptr : &found->second;
}
std::string* Find(FlatJson& members, std::string_view name) {
    return const_cast<std::string*>(Find(std::as_const(members), name));
}

}  // namespace engine
