#include <SDL_main.h>

#include <chrono>
#include <cstdio>
#include <thread>

#include "app/options.h"
#include "app/script.h"
#include "engine/application/quit.h"
#include "engine/application/sdl/window.h"
#include "engine/audio/device.h"
#include "engine/data/files.h"
#include "engine/data/random.h"
#include "engine/data/scenes.h"
#include "engine/data/worker.h"
#include "engine/frame.h"
#include "engine/render/gpu.h"
#include "front_end/scene_loader.h"
#include "progress/save_coordinator.h"

using namespace engine;
using Time = std::chrono::steady_clock;

static constexpr float longestFrame = 0.25f, scriptFrame = 1.0f / 60;

/// Progress lives where the system keeps such things, unless a folder was named.
static std::filesystem::path ProgressFolder(const Options& options) {
    if (!options.data.empty()) return options.data;
    auto* folder = std::getenv("XDG_DATA_HOME");
    if (folder && *folder) return std::filesystem::path(folder) / "twenty-four-seasons";
    auto* home = std::getenv("HOME");
    return home ? std::filesystem::path(home) / ".local/share/twenty-four-seasons" : "progress";
}

/// The content lies beside the program, or where the game was started.
static std::filesystem::path FindContent(const char* program) {
    for (auto folder = std::filesystem::absolute(program).parent_path(); folder.has_relative_path();
         folder = folder.parent_path())
        if (std::filesystem::is_directory(folder / "content" / "scenes")) return folder / "content";
    return "content";
}

/// With vertical sync the display sets the pace; this only holds back drivers that don't wait for it. A little early,
/// or every few seconds a picture would miss its turn.
static void KeepPace(Time::time_point frameStart) {
    double rate = application->VerticalSync() ? application->Current().refreshRate * 1.1
                                              : std::max(1, application->targetFrameRate);
    std::this_thread::sleep_until(frameStart +
                                  std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(1 / rate)));
}

/// Graphics and sound go before the window that they need. What still speaks to them then finds silent ones.
struct DevicesCloseAtTheEnd {
    ~DevicesCloseAtTheEnd() {
        audio = MakeSilentDevice();
        gpu = std::make_unique<Gpu>();
        application = std::make_unique<Application>();
    }
};

/// Seasons are entered as from the menu: they have keys of their own.
static bool Open(const std::string& scene) {
    Season season;
    if (!boost::describe::enum_from_string(scene.c_str(), season) || !SceneExists(scene))
        return bool(LoadScene(scene, LoadMode::Single));
    LoadingManager::instance()->SyncLoadScene(season);
    return true;
}

static int RunGame(const Options& options, Window& window) {
    std::unique_ptr<Script> script;
    if (!options.script.empty()) script = std::make_unique<Script>(options.script);
    DynamicManager::LoadGlobal();
    if (!Open(options.scene)) return 1;

    auto last = Time::now();
    auto drawn = now.drawn;
    for (int frame = 1; !window.Quits(); frame++) {
        auto start = Time::now();
        float passed = std::chrono::duration<float>(start - std::exchange(last, start)).count();
        if (script) script->Step();
        if (frame == options.frames && !options.shot.empty()) window.Capture(options.shot);
        RunFrame(script ? Deltas(scriptFrame) : Deltas(std::min(passed, longestFrame), passed, passed));
        if (frame == options.frames) window.Quit();
        if (std::exchange(drawn, now.drawn) != now.drawn) window.Show();
        if (window.IsHidden() && !options.offscreen) {
            audio->SetPaused(true);
            window.WaitWhileHidden();
            audio->SetPaused(false);
            last = Time::now();  // the clocks leave that time out
        }
        if (!script) KeepPace(start);
    }
    EndGame();
    return script && script->Failed() ? 1 : 0;
}

int main(int count, char** words) {
    auto options = ReadOptions(count, words);
    if (!options) return 2;
    if (options->help) return std::puts(optionsHelp), 0;
    contentFolder = FindContent(words[0]);
    dataFolder = ProgressFolder(*options);
    if (options->platform) platform = *options->platform;
    workInsideCall = !options->script.empty();  // so that every run is the same
    if (options->script.empty()) engine::random.Seed(std::uint64_t(Time::now().time_since_epoch().count()));
    try {
        DevicesCloseAtTheEnd closing;
        auto opened = OpenWindow("Twenty-four Seasons", options->width, options->height, options->offscreen);
        auto& window = *opened;
        application = std::move(opened);
        application->language = options->language;
        gpu = MakeGlGpu();
        if (!options->offscreen) audio = OpenAudioDevice();
        return RunGame(*options, window);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game can't go on: %s\n", error.what());
        return 1;
    }
}
