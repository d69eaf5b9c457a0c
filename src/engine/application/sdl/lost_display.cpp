/*
 * Notices that the display server is gone, through Xlib's error handlers on X11 and by polling the
 * connection on Wayland.
 */
#include "engine/application/sdl/lost_display.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <poll.h>
#include <unistd.h>
#include <wayland-client-core.h>

#include <utility>

#include "engine/application/application.h"

namespace engine {

void QuitWithDisplay(Application& game, SDL_Window* window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return;
    XSetIOErrorHandler([](Display*) {
        // Only the first error starts the ten seconds, so later ones can't put off the end.
        if (!std::exchange(displayIsLost, true)) alarm(10);  // who waits for its answer now waits for ever
        return 0;
    });
    auto quit = [](Display*, void* game) { static_cast<Application*>(game)->Quit(); };
    XSetIOErrorExitHandler(system.info.x11.display, quit, &game);
}

bool DisplayHungUp(SDL_Window* window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_WAYLAND) return false;
    // No events are asked for, but poll still reports a hang-up or an error, so ordinary traffic
    // doesn't count.
    pollfd line{wl_display_get_fd(system.info.wl.display), 0, 0};
    return displayIsLost = poll(&line, 1, 0) > 0;
}

}  // namespace engine
