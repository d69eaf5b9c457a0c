/*
 * Turns the command line into Options, or into one message and none. Words are read from left to
 * right: switches set a flag, all others hand the word behind them to their entry in `known`. The
 * handlers report through `wrong`, which ends the loop. A script's own options are put in front
 * beforehand, so both sources pass through the same checks.
 */
#include "app/options.h"

#include <cstdio>
#include <functional>
#include <map>

#include "app/script.h"
#include "engine/maths/numbers.h"

std::optional<Options> ReadOptions(int count, char** words) {
    Options options;
    std::string wrong;
    // Zero and below are refused too. A word that can't be read gives 1, only so that the handler
    // can finish.
    auto number = [&](std::string_view text) {
        auto value = engine::ParseNumber<int>(text);
        if (!value || *value < 1) wrong = "expected a number, not " + std::string(text);
        return value.value_or(1);
    };
    auto choice = [&]<class T>(std::optional<T>& option, const std::string& text,
                               const std::map<std::string, std::type_identity_t<T>>& choices) {
        if (auto found = choices.find(text); found != choices.end())
            option = found->second;
        else
            wrong = "there is no choice called " + text;
    };
    const std::map<std::string, std::function<void(const std::string&)>> known{
        {"--scene", [&](auto& text) { options.scene = text; }},
        {"--script", [&](auto& text) { options.script = text; }},
        {"--after", [&](auto& text) { options.after = text; }},
        {"--data", [&](auto& text) { options.data = text; }},
        {"--shot", [&](auto& text) { options.shot = text; }},
        {"--frames", [&](auto& text) { options.frames = number(text); }},
        {"--size",
         [&](auto& text) {
             // 1280x720 is cut at 4 into 1280 and 720. Without an x, the limits keep substr from
             // starting past the end, where it would throw.
             auto cross = std::min(text.find('x'), text.size());
             options.size = {number(text.substr(0, cross)), number(text.substr(std::min(cross + 1, text.size())))};
         }},
        {"--date",
         [&](auto& text) {
             engine::Date date;
             int read = std::sscanf(text.c_str(), "%4d-%2d-%2d %2d:%2d", &date.year, &date.month, &date.day, &date.hour,
                                    &date.minute);
             // Three numbers are a day, five a day with its time; an hour without minutes makes
             // four and is refused. The day must also survive the way to ticks and back.
             bool isReal = (read == 3 || read == 5) && engine::Date::At(date.ToTicks()).DayText() == date.DayText();
             isReal ? void(options.date = date) : void(wrong = "there is no such date: " + text);
         }},
        {"--platform",
         [&](auto& text) {
             using enum engine::Platform;
             choice(options.platform, text, {{"pc", Desktop}, {"console", Console}, {"phone", Phone}});
         }},
        {"--language", [&](auto& text) {
             using enum engine::Language;
             choice(options.language, text,
                    {{"en", English}, {"zh", ChineseSimplified}, {"zh-Hant", ChineseTraditional}, {"ja", Japanese}});
         }}};
    std::vector<std::string> all(words + 1, words + count);
    // Only a --script with a word behind it counts, for named[1] is read. That happens before the
    // insertion, which may leave `named` invalid.
    if (auto named = std::ranges::find(all, "--script"); all.end() - named > 1) {
        auto own = Script::StartOptions(named[1]);
        all.insert(all.begin(), own.begin(), own.end());  // what is said later wins
    }
    for (std::size_t i = 0; i < all.size() && wrong.empty(); i++) {
        auto& word = all[i];
        if (word == "--help")
            options.help = true;
        else if (word == "--offscreen")
            options.offscreen = true;
        else if (word == "--real-mouse")
            options.realMouse = true;
        else if (!known.contains(word))
            wrong = "unknown option " + word;
        else if (i + 1 == all.size())
            wrong = word + " wants a value";
        else
            known.at(word)(all[++i]);
    }
    if (wrong.empty()) return options;
    std::fprintf(stderr, "%s; --help lists the options\n", wrong.c_str());
    return {};
}
