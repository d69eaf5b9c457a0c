#pragma once
// For source files only.
#include <SDL_events.h>

namespace engine {

/// Takes what concerns the mouse, keyboard, touchscreen and gamepads; other events pass by. SDL must have been started
/// with SDL_INIT_GAMECONTROLLER. With SDL_HINT_MOUSE_TOUCH_EVENTS at "1" the mouse is a finger.
void TakeInput(const SDL_Event&);

void FindMouse(SDL_Window*);     ///< The window has changed beneath it.
bool MouseIsOnRim(SDL_Window*);  ///< Beside the picture: there it presses and turns nothing.
void ReadKeyboard();             ///< What is printed on its keys. Later changes are events.

}  // namespace engine
