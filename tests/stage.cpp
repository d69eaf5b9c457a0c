#include "tests/stage.h"

#include <unistd.h>

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/log_events.h"
#include "engine/data/scenes.h"
#include "engine/data/worker.h"
#include "engine/reset.h"

using namespace engine;

Stage::Stage(const std::string& text, Platform machine) {
    dataFolder = testing::TempDir() + "data" + std::to_string(getpid());
    std::filesystem::remove_all(dataFolder);
    ResetAll();
    platform = machine;
    application->language = Language::English;
    workInsideCall = true;
    listening = logged.Add({}, [this](const LogEntry& entry) {
        lines.push_back(entry.condition);
        if (entry.level == LogLevel::Error || entry.level == LogLevel::Exception) errors.push_back(entry.condition);
    });
    if (text.starts_with('[')) {
        auto& scene = world.NewScene("Stage", false);
        scene.isContent = true;
        ReadObjects("stage", text, scene);
        world.SetActiveScene(scene);
        world.SetLive(scene);
    } else {
        LoadScene(text, LoadMode::Single);
        ActivateLoadedScenes();
    }
}

Stage::~Stage() {
    ResetAll();
    std::filesystem::remove_all(dataFolder);
    logged.Remove(listening);
    for (auto& error : errors) ADD_FAILURE() << "unexpected in the log: " << error;
}

Stage& Stage::Step(Deltas deltas, int frames) {
    for (int i = 0; i < frames; i++) RunFrame(deltas);
    return *this;
}

Object& Stage::operator[](std::string_view path) const {
    auto end = path.find('/');
    for (auto& scene : world.Scenes())
        for (auto& root : scene->roots) {
            if (!scene->live) break;
            if (root->name == path.substr(0, end)) {
                if (end == path.npos) return *root;
                if (auto* found = root->Child(path.substr(end + 1))) return *found;
            }
            if (end == path.npos)
                for (auto& below : root->GetAllBelow<Component>(Search::All))
                    for (auto* object = &below->object(); object; object = object->Parent())
                        if (object->name == path) return *object;
        }
    throw std::invalid_argument("no object " + std::string(path));
}

TestMouse Stage::Mouse() const {
    devices.mouse.present = true;
    return {};
}
TestButtons Stage::Keyboard() const {
    devices.keyboard.present = true;
    return {"<Keyboard>/"};
}
TestPad Stage::Pad(GamepadFamily family) const {
    devices.gamepad.present = true;
    devices.gamepad.family = family;
    return {{"<Gamepad>/"}};
}
TestTouch Stage::Touch(int finger) const {
    devices.touchscreen.present = true;
    return {finger};
}
