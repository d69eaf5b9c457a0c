#include "engine/application/sdl/window.h"

#include <SDL.h>

#include <csignal>
#include <cstring>

#include "engine/application/platform.h"
#include "engine/application/sdl/lost_display.h"
#include "engine/input/sdl/sdl_events.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fields.h"

namespace engine {

namespace {

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }

/// A closed terminal asks the game to quit, as the window's button does. A log that nobody reads any more and a full
/// disk spoil a line or a file, which whoever writes it notices; they are no reason to end.
void TakeSignals() {
    auto hangUp = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });  // this one the library turns into SDL_QUIT
    if (hangUp == SIG_IGN) std::signal(SIGHUP, SIG_IGN);                  // started to outlive its terminal
    std::signal(SIGPIPE, SIG_IGN);
    std::signal(SIGXFSZ, SIG_IGN);
}

/// A picture as the system wants it: in plain colours.
void WithSurface(const Picture& picture, auto&& use) {
    auto pixels = picture.rgba;
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        for (int c = 0; c < 3; c++)
            pixels[i + c] = std::uint8_t(pixels[i + 3] ? std::min(255, pixels[i + c] * 255 / pixels[i + 3]) : 0);
    auto* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), picture.width, picture.height, 32,
                                                       picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    use(surface);
    SDL_FreeSurface(surface);
}

class SdlWindow : public Window {
public:
    SdlWindow(const std::string& title, Resolution size, bool offscreen) : offscreen(offscreen) {
        if (offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), false);  // by which desktops name it in their lists
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");          // a finger is no mouse
        if (platform == Platform::Phone)
            SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");  // but a mouse can play a finger
        if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER)) Fail("there is no display");
        if (!offscreen && SDL_GetCurrentVideoDriver() == std::string("offscreen"))  // taken where no other works
            throw std::runtime_error("there is no display");
        TakeSignals();
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        auto place = PlaceFor(size);
        window =
            SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
        if (!window) Fail("no window");
        SDL_SetWindowMinimumSize(window, 320, 180);  // it comes back as it was left, and has to be found
        context = SDL_GL_CreateContext(window);
        if (!context) Fail("this machine has no OpenGL ES 3");
        QuitWithDisplay(*this, window);
        SetVerticalSync(1);
        ReadKeyboard();
        Measure();
        first = Application::Current();
    }
    ~SdlWindow() override {
        if (displayIsLost) return;
        SDL_FreeCursor(cursor);
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    void TakeEvents() override {
        if (DisplayHungUp(window)) return Quit();
        AskForText();
        SDL_Event event;
        while (SDL_PollEvent(&event)) Take(event);
    }
    void Show() override {
        if (displayIsLost) return;
        if (!std::exchange(hasPicture, true)) SDL_ShowWindow(window);  // it never stands empty
        SDL_GL_SwapWindow(window);
    }
    bool IsHidden() const override { return SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN); }
    void WaitWhileHidden() override {
        SDL_Event event;
        while (IsHidden() && !quits)
            if (SDL_WaitEventTimeout(&event, 250)) Take(event);
    }

    std::vector<Resolution> Resolutions() const override {
        std::vector<Resolution> all;
        int display = std::max(0, SDL_GetWindowDisplayIndex(window));
        for (int i = SDL_GetNumDisplayModes(display) - 1; i >= 0; i--) {
            SDL_DisplayMode mode;
            if (SDL_GetDisplayMode(display, i, &mode) == 0 && mode.w > 0)
                all.push_back({mode.w, mode.h, mode.refresh_rate});
        }
        return all.empty() ? std::vector{first} : all;
    }
    Resolution Current() const override {
        auto current = Application::Current();
        SDL_DisplayMode mode;
        int display = std::max(0, SDL_GetWindowDisplayIndex(window));
        if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate)
            current.refreshRate = mode.refresh_rate;
        return current;
    }
    bool FullScreen() const override { return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP; }
    Resolution WindowSize() const override { return windowSize; }
    /// The display keeps its mode: full screen is a window as large as the desktop. After it the window is as it was,
    /// unless another size was chosen meanwhile.
    void SetScreen(Resolution wanted, bool fullScreen) override {
        hasNewSize |= wanted != windowSize;
        windowSize = wanted;
        int x = 0, y = 0;
        SDL_GetGlobalMouseState(&x, &y);
        SDL_SetWindowFullscreen(window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
        if (SeesDesktop()) SDL_WarpMouseGlobal(x, y);  // the library has moved it along with the window's corner
        if (!fullScreen && std::exchange(hasNewSize, false)) {
            SDL_RestoreWindow(window);  // a maximised one would keep its size
            auto place = PlaceFor(wanted);
            SDL_SetWindowSize(window, place.w, place.h);
            SDL_SetWindowPosition(window, place.x, place.y);
        }
        Measure();
    }
    void SetVerticalSync(int frames) override { verticalSync = SDL_GL_SetSwapInterval(frames) == 0 ? frames : 0; }

    /// Too faint to be seen, but not hidden: Wayland locks a hidden one in the window once a program moves it, as the
    /// library does with full screen. Some systems also show a hidden one again.
    void ShowPointer(bool show) override {
        static const Picture faint{1, 1, {0, 0, 0, 1}};
        shows = show;
        SetPointerPicture(show || isOnRim ? nullptr : &faint, {});
    }
    void SetPointerPicture(const Picture* picture, Vec2 hotSpot) override {
        SDL_FreeCursor(std::exchange(cursor, nullptr));
        if (!picture) return SDL_SetCursor(SDL_GetDefaultCursor());
        WithSurface(*picture, [&](SDL_Surface* surface) {
            cursor = SDL_CreateColorCursor(surface, int(hotSpot.x), int(hotSpot.y));
        });
        if (cursor) SDL_SetCursor(cursor);
    }
    void SetIcon(const Picture& picture) override {
        WithSurface(picture, [&](SDL_Surface* surface) { SDL_SetWindowIcon(window, surface); });
    }
    /// In the picture, not in the window: at its edge the pointer moves the view, also where a black rim lies beyond.
    void LockPointer(PointerLock lock) override {
        Application::LockPointer(lock);
        auto picture = ToWindow(window, Rect::Between({}, screenSize));
        SDL_SetWindowMouseRect(window, lock == PointerLock::Confined ? &picture : nullptr);
        SDL_SetWindowGrab(window, lock == PointerLock::Confined ? SDL_TRUE : SDL_FALSE);
        SDL_SetRelativeMouseMode(lock == PointerLock::Locked ? SDL_TRUE : SDL_FALSE);
    }

    std::string Clipboard() const override {
        auto* text = SDL_GetClipboardText();
        std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    }
    void SetClipboard(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }

protected:
    bool Open(const std::string& address) override { return SDL_OpenURL(address.c_str()) == 0; }
    Language AskLanguage() const override {
        auto* locales = SDL_GetPreferredLocales();
        auto found = Language::English;
        if (locales && locales->language) {
            std::string name = locales->language, country = locales->country ? locales->country : "";
            bool traditional = country == "TW" || country == "HK" || country == "MO";
            if (name == "ja") found = Language::Japanese;
            if (name == "zh") found = traditional ? Language::ChineseTraditional : Language::ChineseSimplified;
        }
        SDL_free(locales);
        return found;
    }

private:
    /// Only for who writes: an input method, such as that for Chinese, keeps the letters for itself. It shows its words
    /// at the field, and drops those that were begun in another.
    void AskForText() {
        auto field = InputField::Listening();
        if (field == written && bool(field) == (SDL_IsTextInputActive() == SDL_TRUE)) return;
        written = field;
        SDL_StopTextInput();
        if (!field) return;
        auto corners = field->object().GetOrAdd<UIRect>()->Corners();
        auto place = [&](Vec3 corner) { return Canvas::ToScreen(field->object(), corner); };
        auto area = ToWindow(window, Rect::Between(place(corners[0]), place(corners[2])));
        SDL_SetTextInputRect(&area);
        SDL_StartTextInput();
    }
    void Take(const SDL_Event& event) {
        TakeInput(event);
        if (bool is = MouseIsOnRim(window); is != std::exchange(isOnRim, is)) ShowPointer(shows);
        if (event.type == SDL_QUIT) Quit();
        if (event.type == SDL_TEXTINPUT)
            if (auto field = InputField::Listening()) field->Type(event.text.text);
        if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_BACKSPACE)
            if (auto field = InputField::Listening()) field->Type("\b");
        if (event.type == SDL_APP_WILLENTERBACKGROUND) SetPaused(true);
        if (event.type == SDL_APP_DIDENTERFOREGROUND) SetPaused(false);
        if (event.type == SDL_WINDOWEVENT) TakeWindow(event.window);
    }
    void TakeWindow(const SDL_WindowEvent& event) {
        switch (event.event) {
            case SDL_WINDOWEVENT_SIZE_CHANGED:
            case SDL_WINDOWEVENT_MOVED:
                return Measure();
            case SDL_WINDOWEVENT_MINIMIZED:
            case SDL_WINDOWEVENT_HIDDEN:
                return SetPaused(true);
            case SDL_WINDOWEVENT_RESTORED:
            case SDL_WINDOWEVENT_SHOWN:
                return SetPaused(false);
            case SDL_WINDOWEVENT_FOCUS_GAINED:
                LockPointer(PointerIsLocked());  // some systems let it out with the focus
                return SetFocus(true);
            case SDL_WINDOWEVENT_FOCUS_LOST:
                return SetFocus(false);
        }
    }
    /// It fits on its display with its title: in the middle at first, later as near as can be to where it stands. Some
    /// systems take a first place for that of the title, so there is as much room below.
    SDL_Rect PlaceFor(Resolution size) const {
        constexpr int title = 30;
        SDL_Rect room{0, 0, size.width, size.height + 2 * title};
        if (!offscreen) SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &room);
        float part =
            std::min({1.0f, float(room.w) / float(size.width), float(room.h - 2 * title) / float(size.height)});
        int width = int(float(size.width) * part), height = int(float(size.height) * part);
        int x = room.x + (room.w - width) / 2, y = room.y + (room.h - height) / 2;
        if (hasPicture) {
            SDL_GetWindowPosition(window, &x, &y);
            x = std::clamp(x, room.x, room.x + room.w - width);
            y = std::clamp(y, room.y + title, room.y + room.h - height);
        }
        return {x, y, width, height};
    }
    void Measure() {
        if (!FullScreen()) SDL_GetWindowSize(window, &windowSize.width, &windowSize.height);
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        if (width < 1 || height < 1) return;
        auto before = WindowPixels(), pictureBefore = screenSize;
        int beside = std::max(0, width - height * 12 / 5) / 2, below = std::max(0, height - width * 3 / 4) / 2;
        screenRim = {float(beside), float(below)};
        screenSize = Vec2{float(width), float(height)} - screenRim * 2;
        FindMouse(window, pictureBefore);
        if (WindowPixels() == before) return;
        SetPictureDensity(screenSize.y / Canvas::height);
        Canvas::FitAll();
        onScreenChange.Raise();
    }

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    SDL_Cursor* cursor = nullptr;
    const bool offscreen;
    Resolution windowSize;
    bool hasNewSize = false;  // which it gets after full screen
    Resolution first;         // stands for the list of a machine without a display
    bool hasPicture = false;
    bool isOnRim = false;     // the pointer, where the game can't draw its own
    Ref<InputField> written;  // for which text is asked
};

}  // namespace

std::unique_ptr<Window> OpenWindow(const std::string& title, Resolution size, bool offscreen) {
    return std::make_unique<SdlWindow>(title, size, offscreen);
}

void ShowNotice(const std::string& title, const std::string& text) {
    auto* ours = SDL_GL_GetCurrentWindow();  // or it may open behind one that fills the screen
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), ours);
}

}  // namespace engine
