#include <SDL_main.h>
#include <fmt/ranges.h>
#include <pwd.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <thread>

#include "front_end/open_scene.h"
#include "app/options.h"
#include "app/script.h"
#include "engine/application/one_game.h"
#include "engine/application/quit.h"
#include "engine/application/sdl/window.h"
#include "engine/audio/device.h"
#include "engine/check.h"
#include "engine/data/files.h"
#include "engine/data/log_events.h"
#include "engine/data/random.h"
#include "engine/data/store.h"
#include "engine/data/worker.h"
#include "engine/frame.h"
#include "engine/render/gpu.h"
#include "engine/render/sprite.h"
#include "engine/reset.h"
#include "engine/text/font.h"
#include "localisation/language.h"
#include "progress/save_coordinator.h"
#include "tool_core/records/saved_record.h"

using namespace engine;
using Time = std::chrono::steady_clock;

static constexpr const char* title = "Twenty-Four Seasons";
static constexpr float longestFrame = 0.25f, scriptFrame = 1.0f / 60;
static Time::time_point lastFrame;

/// Progress lives where the system keeps such things, unless a folder was named.
static std::filesystem::path ProgressFolder(const Options& options) {
    if (!options.data.empty()) return options.data;
    auto* folder = std::getenv("XDG_DATA_HOME");
    if (folder && *folder == '/') return std::filesystem::path(folder) / "twenty-four-seasons";
    auto* home = std::getenv("HOME");
    if (auto* user = getpwuid(getuid()); user && (!home || !*home)) home = user->pw_dir;
    if (home && *home) return std::filesystem::path(home) / ".local/share/twenty-four-seasons";
    return std::filesystem::absolute(contentFolder).parent_path() / "progress";
}

/// Copies progress from one folder to another; false if there is none.
static bool CopyProgress(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::error_code none;
    int copied = 0;
    for (auto& file : std::filesystem::directory_iterator(from, none))
        if (file.path().filename().string().starts_with("progress"))
            copied += std::filesystem::copy_file(file, to / file.path().filename(), none);
    return copied > 0;
}

/// Every script has a folder of its own for progress, so that several can play at once and none touches the player's.
static bool BeginProgress(const Options& options) {
    if (options.script.empty()) return true;
    std::error_code none;
    for (auto& file : std::filesystem::directory_iterator(dataFolder, none))
        if (file.path().filename().string().starts_with("progress")) std::filesystem::remove(file, none);
    if (options.after.empty() || CopyProgress(dataFolder.parent_path() / options.after, dataFolder)) return true;
    std::fprintf(stderr, "%s goes on with %s, which has not been played yet\n", options.script.c_str(),
                 options.after.c_str());
    return false;
}

/// Scripts begin on the first day of spring, unless another was named, and their clock is that of the game.
static void SetDate(const Options& options) {
    if (options.script.empty() && !options.date) return;
    auto start = options.date.value_or(Date{2026, 2, 4, 9}).ToTicks();
    localTimeForTests = [start] { return start + Ticks(now.real * ticksPerSecond); };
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

/// Pictures and all else that was kept go first, while everything that they need still stands; graphics and sound go
/// before the window that they need. What still speaks to them then finds silent ones.
struct DevicesCloseAtTheEnd {
    ~DevicesCloseAtTheEnd() {
        ResetAll();
        audio = MakeSilentDevice();
        gpu = std::make_unique<Gpu>();
        application = std::make_unique<Application>();
    }
};

/// Whoever names a scene tries things out. In a folder of his own, the next start finds what he did there.
static void OpenFirstScene(const Options& options) {
    bool usual = std::exchange(workInsideCall, true);  // it is there in the first frame: no window stands empty
    if (options.scene.empty()) {
        OpenScene("Boot");
    } else {
        QvTool::LocalTools::StayInSlot(options.data.empty() && options.script.empty());
        DynamicManager::LoadGlobal();
        OpenScene(options.scene);
    }
    workInsideCall = usual;
}

/// Else a player would go on all evening for nothing. In English, too: the system may have no other letters.
static void TellOfTrouble(bool cantSave) {
    using QvSystem::StaticLanguage;
    auto* key = cantSave ? "CantSave" : "SavesAgain";
    std::string text(StaticLanguage::GetTxt(key));
    if (!StaticLanguage::IsEn()) text.append("\n\n").append(StaticLanguage::GetDesc(key, QvSystem::LanguageType::En));
    ShowNotice(title, text);
    lastFrame = Time::now();  // the clocks leave that time out
}

/// Said before a window opens, in which all buttons would be blank.
static void NeedLetters() {
    auto font = Font::Main();
    if (font && !font->HasLetters())
        throw std::runtime_error(fmt::format("it needs one of these fonts: {}", fmt::join(font->families, ", ")));
}

static int RunGame(const Options& options, Window& window) {
    std::unique_ptr<Script> script;
    if (!options.script.empty()) script = std::make_unique<Script>(options.script);
    Hands::realMouse = options.realMouse;
    if (script && options.offscreen) application->drawInterval = 30;  // nobody looks; pictures are drawn when taken
    OpenFirstScene(options);

    lastFrame = Time::now();
    auto drawn = now.drawn;
    for (int frame = 1; !window.Quits(); frame++) {
        auto start = Time::now();
        float passed = std::chrono::duration<float>(start - std::exchange(lastFrame, start)).count();
        if (script) script->Step();
        if (frame == options.frames && !options.shot.empty()) window.Capture(options.shot);
        RunFrame(script ? Deltas(scriptFrame) : Deltas(std::min(passed, longestFrame), passed, passed));
#ifndef NDEBUG
        for (auto& fault : CheckAll()) LogError(fault);
#endif
        if (frame == options.frames) window.Quit();
        if (std::exchange(drawn, now.drawn) != now.drawn) window.Show();
        if (window.IsHidden() && !options.offscreen) {
            audio->SetPaused(true);
            window.WaitWhileHidden();
            audio->SetPaused(false);
            lastFrame = Time::now();  // the clocks leave that time out
        }
        if (frame % 60 == 0) RenewAudioDevice();
        if (!script) KeepPace(start);
    }
    EndGame();
    return script && script->Failed() ? 1 : 0;
}

/// Whoever starts the game from a menu has no terminal to read.
static int Refuse(const Options& options, const std::string& why) {
    std::fprintf(stderr, "%s\n", why.c_str());
    if (!options.offscreen) ShowNotice(title, why);
    return 1;
}

int main(int count, char** words) {
    auto options = ReadOptions(count, words);
    if (!options) return 2;
    contentFolder = FindContent(words[0]);
    if (options->help) return std::puts(ReadFile(contentFolder / "options.txt").value_or("").c_str()), 0;
    if (options->script.empty() && options->scene.empty()) terminalLevel = LogLevel::Warning;  // players read it
    dataFolder = ProgressFolder(*options);
    if (!options->script.empty()) dataFolder /= std::filesystem::path(options->script).stem();
    if (!TakeFolder(dataFolder)) return Refuse(*options, "The game is open already.");
    if (!BeginProgress(*options)) return 1;
    SetDate(*options);
    if (options->platform) platform = *options->platform;
    workInsideCall = !options->script.empty();  // so that every run is the same
    if (options->script.empty()) engine::random.Seed(std::uint64_t(Time::now().time_since_epoch().count()));
    try {
        DevicesCloseAtTheEnd closing;
        store.Everything();  // or it may not be read
        NeedLetters();
        if (!options->offscreen) store.onTrouble.Add({}, TellOfTrouble);
        auto opened = OpenWindow(title, options->size.value_or(Resolution{1280, 720}), options->offscreen);
        auto& window = *opened;
        if (auto icon = ReadPicture("pictures/ui/icon.svg")) window.SetIcon(*icon);
        application = std::move(opened);
        application->language = options->language;
        if (!options->offscreen && options->script.empty() && !options->size) application->KeepScreen();
        gpu = MakeGlGpu();
        if (!options->offscreen) audio = OpenAudioDevice();
        return RunGame(*options, window);
    } catch (const std::exception& error) {
        return Refuse(*options, std::string("The game can't go on: ") + error.what());
    }
}
