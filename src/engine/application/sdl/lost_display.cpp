#include "engine/application/sdl/lost_display.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <unistd.h>

#include <utility>

#include "engine/application/application.h"

namespace engine {

void QuitWithDisplay(SDL_Window* window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return;
    XSetIOErrorHandler([](Display*) {
        if (!std::exchange(displayIsLost, true)) alarm(10);  // ends whoever waits for an answer by now
        application->Quit();
        return 0;
    });
    XSetIOErrorExitHandler(system.info.x11.display, [](Display*, void*) {}, nullptr);  // nor does the library end it
}

}  // namespace engine
