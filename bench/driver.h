#pragma once
#include <SDL.h>

#include "engine/frame.h"
#include "engine/render/gpu.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite.h"
#include "engine/reset.h"
#include "engine/ui/canvas.h"

namespace bench {

/// A window that nobody sees, drawn by the machine's own driver, or in software where it has none. While it lives, the
/// game draws into it.
class Driver {
public:
    Driver(int width, int height) {
        SDL_SetHint("SDL_VIDEODRIVER", "offscreen");
        if (SDL_Init(SDL_INIT_VIDEO) != 0) return;
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
        if (window) context = SDL_GL_CreateContext(window);
        if (!context) return;
        silent = std::exchange(engine::gpu, engine::MakeGlGpu());
        engine::screenSize = {float(width), float(height)};
        engine::SetPictureDensity(engine::screenSize.y / engine::Canvas::height);
    }
    ~Driver() {
        if (context) {
            engine::ResetAll();
            engine::gpu = std::move(silent);
            engine::screenSize = {1920, 1080};
            engine::SetPictureDensity(1);
            SDL_GL_DeleteContext(context);
        }
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
    explicit operator bool() const { return context; }  ///< False: there is none; SDL_GetError tells why.

    /// Until the driver has all its programs and buffers.
    void WarmUp() {
        for (int i = 0; i < 10; i++) Frame();
    }
    void Frame() {
        engine::RunFrame(1.0f / 60);
        SDL_GL_SwapWindow(window);
    }

private:
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<engine::Gpu> silent;
};

}  // namespace bench
