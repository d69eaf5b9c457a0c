#pragma once

struct SDL_Window;

namespace engine {

class Application;

/// When somebody logs out, an X server may go before the game, and its library would end the program in the middle of a
/// frame. With this, the game quits as if its window had been closed.
void QuitWithDisplay(Application&, SDL_Window*);

/// Wayland tells nobody, so this is asked before the library takes events: what draws the window's title under GNOME
/// ends the program as soon as it notices.
bool DisplayHungUp(SDL_Window*);

inline bool displayIsLost = false;  ///< Some calls to the window would wait for ever.

}  // namespace engine
