/*
 * Resets the engine for each test, loads a scene into it and moves it on frame by frame. While a
 * Stage lives, a listener gathers the log lines and keeps the errors apart; those that nobody took
 * become test failures when it ends. The engine's state is global, so only one Stage may live at a
 * time.
 */
#include "tests/stage.h"

#include <unistd.h>

#include "engine/application/application.h"
#include "engine/check.h"
#include "engine/data/files.h"
#include "engine/data/log_events.h"
#include "engine/data/scenes.h"
#include "engine/data/worker.h"
#include "engine/maths/interpolate.h"
#include "engine/render/screen_size.h"
#include "engine/reset.h"

using namespace engine;

// The process id keeps test processes that run side by side out of each other's files.
static const std::filesystem::path folder = testing::TempDir() + "data" + std::to_string(getpid());

Stage::Stage(const std::string& text, Platform machine) {
    dataFolder = folder;
    std::filesystem::remove_all(folder);
    ResetAll();
    platform = machine;
    application->language = Language::English;
    workInsideCall = true;
    // Added before the scene is read, so errors while loading count too. The listener holds this
    // Stage's address until the destructor removes it.
    listening = logged.Add({}, [this](const LogEntry& entry) {
        lines.push_back(entry.condition);
        if (entry.level == LogLevel::Error || entry.level == LogLevel::Exception) errors.push_back(entry.condition);
    });
    // Scene text is a JSON array; anything else is taken as the name of a scene to load.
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
    // The listener is still attached here, so errors logged while everything is taken down are
    // caught as well.
    ResetAll();
    engine::screenSize = {1920, 1080};
    std::filesystem::remove_all(folder);
    logged.Remove(listening);
    for (auto& error : errors) ADD_FAILURE() << "unexpected in the log: " << error;
}

Stage& Stage::Step(Deltas deltas, int frames) {
    for (int i = 0; i < frames; i++) RunFrame(deltas);
    // Checked once after the last frame, not after each one.
    for (auto& fault : CheckAll()) ADD_FAILURE() << fault;
    return *this;
}

void Stage::Click(Vec2 at) {
    Mouse().Press(at);
    Step(0.01f);
    Mouse().Release();
    Step(0.01f);
}
void Stage::Drag(Vec2 from, Vec2 to) {
    Mouse().Press(from);
    Step(0.01f);
    // A drag from 0 to 100 passes 10, 60 and 100, with a frame at each, so the engine sees
    // movement and not a jump.
    for (float part : {0.1f, 0.6f, 1.0f}) Mouse().Move(engine::Lerp(from, to, part)), Step(0.01f);
    Mouse().Release();
    Step(0.01f);
}

// Searches depth first. For "Lid/Mouse" an object named Lid is asked for its child Mouse; if that
// fails, or the name differs, the whole path is tried again among the object's children.
static Object* Find(const std::vector<std::unique_ptr<Object>>& list, std::string_view path) {
    auto end = path.find('/');
    for (auto& object : list) {
        bool named = object->name == path.substr(0, end);
        if (named && end == path.npos) return object.get();
        if (auto* found = named ? object->Child(path.substr(end + 1)) : nullptr) return found;
        if (auto* below = Find(object->Children(), path)) return below;
    }
    return nullptr;
}

Object& Stage::operator[](std::string_view path) const {
    for (auto& scene : world.Scenes())
        if (auto* found = scene->live ? Find(scene->roots, path) : nullptr) return *found;
    // Throwing lets callers use the result without a null check.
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
