/*
 * Holds what the application does alike on every platform: remembering the window, pausing, focus,
 * opening addresses and taking captures. Changes of state go out through static events. Capture
 * only queues a path; WriteCaptures later reads the drawn frame once and writes it to each queued
 * file.
 */
#include "engine/application/application.h"

#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/store.h"
#include "engine/object/world.h"
#include "engine/render/gpu.h"
#include "engine/render/screen_size.h"
#include "engine/ui/pointers.h"

namespace engine {

Resolution Application::Current() const { return {int(WindowPixels().x), int(WindowPixels().y)}; }
Rect Application::SafeArea() const { return {0, 0, screenSize.x, screenSize.y}; }
std::string Application::Version() { return "0.1"; }

void Application::KeepScreen() {
    static constexpr auto *width = "WindowWidth", *height = "WindowHeight", *fills = "FullScreen";
    // The three keys are written together, so the width stands for all; without it the window
    // stays as it is.
    if (store.Has(width)) SetScreen({store.GetInt(width), store.GetInt(height)}, store.GetInt(fills));
    onQuit.Add({}, [] {
        auto size = application->WindowSize();
        store.SetInt(width, size.width);
        store.SetInt(height, size.height);
        store.SetInt(fills, application->FullScreen());
    });
}

void Application::SetPaused(bool pauses) {
    // Being told the same state twice changes nothing, so hooks and events run once per change.
    if (std::exchange(paused, pauses) == pauses) return;
    if (!pauses) return onResume.Raise();
    CancelPointers();
    world.ForAll(&Component::OnPause);
    onPause.Raise();
    // Last, so that what the hooks and listeners above have stored is written too.
    store.Flush();
}

void Application::SetFocus(bool has) {
    focus = has;
    if (!focus) CancelPointers();
    onFocus.Raise(focus);
}

bool Application::OpenAddress(const std::string& address) {
    bool known = address.starts_with("https://") || address.starts_with("http://");
    // Bytes beyond ASCII fail either way: as signed char they are negative, as unsigned they
    // exceed 126.
    bool plain = std::ranges::all_of(address, [](char c) { return c > ' ' && c != '"' && c != '\\' && c < 127; });
    if (known && plain) return Open(address);
    LogWarning("not an address that the game opens");  // which one may be private
    return false;
}

void Application::Capture(const std::string& fileName) {
    auto path = dataFolder / std::filesystem::path(fileName).relative_path();
    std::error_code none;
    std::filesystem::remove(path, none);
    captures.push_back(path);
}

void Application::WriteCaptures() {
    if (captures.empty()) return;
    std::error_code none;
    std::filesystem::create_directories(dataFolder, none);
    auto [width, height, rate] = Application::Current();
    auto pixels = gpu->Read(width, height);
    for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    // The queue is emptied first, so a file that fails is logged and not tried again.
    for (auto& path : std::exchange(captures, {}))
        if (!WritePng(path, width, height, pixels)) LogError("can't write " + path.string());
}

}  // namespace engine
