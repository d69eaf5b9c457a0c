#include "app/options.h"

#include <cstdio>
#include <functional>
#include <map>

#include "engine/maths/numbers.h"

const char* const optionsHelp =
    "The game starts with its first scene. Options:\n"
    "  --scene NAME          begin with this scene of content/scenes\n"
    "  --size WIDTHxHEIGHT   of the window\n"
    "  --platform KIND       pc, console or phone: play the layout of another machine\n"
    "  --language CODE       en, zh, zh-Hant or ja, in place of the machine's own\n"
    "  --data FOLDER         where progress is kept\n"
    "  --script FILE         play by a list of steps; see tests/play/README.md\n"
    "  --frames N            end after so many frames\n"
    "  --shot FILE.png       a picture of the last of them, in the data folder\n"
    "  --offscreen           without a display\n";

std::optional<Options> ReadOptions(int count, char** words) {
    Options options;
    std::string wrong;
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
        {"--data", [&](auto& text) { options.data = text; }},
        {"--shot", [&](auto& text) { options.shot = text; }},
        {"--frames", [&](auto& text) { options.frames = number(text); }},
        {"--size",
         [&](auto& text) {
             auto cross = std::min(text.find('x'), text.size());
             options.width = number(text.substr(0, cross));
             options.height = number(text.substr(std::min(cross + 1, text.size())));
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
    for (int i = 1; i < count && wrong.empty(); i++) {
        std::string word = words[i];
        if (word == "--help")
            options.help = true;
        else if (word == "--offscreen")
            options.offscreen = true;
        else if (!known.contains(word))
            wrong = "unknown option " + word;
        else if (i + 1 == count)
            wrong = word + " wants a value";
        else
            known.at(word)(words[++i]);
    }
    if (wrong.empty()) return options;
    std::fprintf(stderr, "%s; --help lists the options\n", wrong.c_str());
    return {};
}
