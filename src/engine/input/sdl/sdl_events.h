#pragma once
// For source files only.
#include <SDL_events.h>

#include "engine/maths/vector.h"

namespace engine {

/// Takes what concerns the mouse, keyboard, touchscreen and gamepads; other events pass by. SDL must have been started
/// with SDL_INIT_GAMECONTROLLER. With SDL_HINT_MOUSE_TOUCH_EVENTS at "1" the mouse is a finger.
void TakeInput(const SDL_Event&);

void FindMouse(SDL_Window*, Vec2 sizeBefore);  ///< The window has changed beneath it.
bool MouseIsOnRim(SDL_Window*);                ///< Beside the picture: there it presses and turns nothing.
void ReadKeyboard();                           ///< What is printed on its keys. Later changes are events.
bool SeesDesktop();                            ///< Wayland tells no window where it stands, nor where the mouse does.
SDL_Point ToWindow(SDL_Window*, Vec2 place);   ///< A place of the picture, as the system counts.
SDL_Rect ToWindow(SDL_Window*, const Rect&);   ///< A part of it.

}  // namespace engine
