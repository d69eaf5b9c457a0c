#include "app/script.h"

#include <iomanip>
#include <sstream>

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/log_events.h"
#include "engine/data/scenes.h"
#include "engine/input/backend.h"
#include "engine/machine/machine.h"
#include "engine/maths/numbers.h"
#include "engine/physics/collider.h"
#include "engine/render/screen_size.h"
#include "engine/ui/canvas.h"
#include "front_end/scene_loader.h"

using namespace engine;

/// How many words each step has at least, its own name among them.
static const std::map<std::string_view, std::size_t> stepWords{{"wait", 2}, {"scene", 2}, {"tap", 2},
                                                               {"drag", 3}, {"key", 2},   {"until", 2},
                                                               {"shot", 2}, {"quit", 1},  {"expect-error", 2}};

Script::Script(const std::string& file) {
    auto text = ReadFile(file);
    if (!text) Fail("there is no script " + file);
    std::istringstream lines(text.value_or(""));
    std::string line;
    for (int number = 1; std::getline(lines, line); number++) {
        std::istringstream parts(line.substr(0, line.find('#')));
        Words words;
        for (std::string word; parts >> std::quoted(word);) words.push_back(word);  // names with blanks stand in quotes
        if (words.empty()) continue;
        auto known = stepWords.find(words[0]);
        if (known == stepWords.end() || words.size() < known->second) Fail("not a step: " + line);
        steps.push_back({number, words});
    }
    listening = logged.Add({}, [this](const LogEntry& entry) {
        if (entry.level != LogLevel::Error && entry.level != LogLevel::Exception) return;
        auto known =
            std::ranges::find_if(expected, [&](auto& part) { return entry.condition.find(part) != std::string::npos; });
        if (known != expected.end())
            expected.erase(known);
        else
            Fail("unexpected in the log: " + entry.condition);
    });
}

Script::~Script() { logged.Remove(listening); }

void Script::Fail(const std::string& why) {
    std::fprintf(stderr, "script%s: %s\n",
                 next > 0 && next <= steps.size() ? fmt::format(" line {}", steps[next - 1].first).c_str() : "",
                 why.c_str());
    failed = true;
    application->Quit();
}

/// Where an object can be touched, in window pixels: the middle of what is seen of it.
static std::optional<Vec2> PlaceOf(const std::string& name) {
    auto object = world.FindObject(name);
    if (!object) return {};
    if (auto area = object->Get<UIRect>()) return Canvas::ToScreen(*object, object->ToScene(area->Local().Centre()));
    auto camera = Camera::Main();
    auto collider = object->Get<Collider>();
    if (!camera) return {};
    return camera->ToPixels(collider ? Vec3(collider->Bounds().Centre()) : object->Position());
}

bool Script::Holds(const Words& words) {
    if (words.size() == 3) return bool(world.FindObject(words[1])) == (words[2] == "here");
    auto equals = words[1].find('='), dot = words[1].find('.');
    auto object = world.FindObject(words[1].substr(0, std::min(dot, equals)));
    auto machine = object ? object->Get<Machine>() : nullptr;
    return machine && machine->ActiveState() == words[1].substr(equals + 1);
}

void Script::Do(const Words& words) {
    auto& what = words[0];
    auto place = [&](std::size_t at) -> Vec2 {
        auto x = at + 1 < words.size() ? ParseNumber<float>(words[at]) : std::nullopt;
        if (x) return {*x, ParseNumber<float>(words[at + 1]).value_or(0)};
        auto found = at < words.size() ? PlaceOf(words[at]) : std::nullopt;
        auto name = at < words.size() ? words[at] : "";
        if (!found)
            Fail("there is nothing to touch called " + name);
        else if (!Rect{0, 0, screenSize.x, screenSize.y}.Contains(*found))
            Fail("out of sight: " + name);
        return found.value_or(Vec2{});
    };
    auto move = [](Vec2 to) { return [to] { ReportMouse(to); }; };
    auto button = [](float value) { return [value] { Report(devices.mouse.buttons[0], value); }; };
    if (what == "wait") {
        auto seconds = ParseNumber<float>(words[1]);
        if (!seconds) return Fail("not a time: " + words[1]);
        waitUntil = now.unscaled + *seconds;
    } else if (what == "scene")
        LoadScene(words[1], LoadMode::Single);
    else if (what == "tap")
        pending = {move(place(1)), button(1), button(0)};
    else if (what == "drag") {
        auto from = place(1), to = place(2);
        pending = {move(from), button(1), move(from + (to - from) * 0.3f), move(from + (to - from) * 0.7f),
                   move(to),   button(0)};
    } else if (what == "key") {
        auto& key = const_cast<Control&>(devices.keyboard[words[1]]);
        pending = {[&key] { Report(key, 1); }, [&key] { Report(key, 0); }};
    } else if (what == "until")
        giveUp = now.unscaled + 30;
    else if (what == "expect-error")
        expected.push_back(words[1]);
    else if (what == "shot")
        application->Capture(words[1]);
    else if (what == "quit")
        application->Quit();
}

void Script::Step() {
    if (LoadingManager::instance()->IsLoadingWithSync()) return;  // nobody can do anything on the way
    devices.mouse.present = devices.keyboard.present = true;
    if (!pending.empty()) {
        pending.front()();
        pending.erase(pending.begin());
        return;
    }
    if (now.unscaled < waitUntil) return;
    if (giveUp > 0) {
        if (now.unscaled > giveUp) return Fail("waited in vain");
        if (!Holds(steps[next - 1].second)) return;
        giveUp = 0;
    }
    if (next == steps.size()) return application->Quit();
    auto& [line, words] = steps[next++];
    Do(words);
}
