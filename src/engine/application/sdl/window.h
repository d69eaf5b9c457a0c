#pragma once
#include "engine/application/application.h"

namespace engine {

/// A window with an OpenGL ES 3 context, and the machine's devices.
class Window : public Application {
public:
    virtual void SetIcon(const Picture&) = 0;  ///< By which players find it among others.
    virtual void Show() = 0;                   ///< What was drawn; waits for the display if it sets the pace.
    virtual bool IsHidden() const = 0;
    virtual void WaitWhileHidden() = 0;
};

/// Without a display where `offscreen` is set. Throws with one clear sentence where there is no OpenGL ES 3.
std::unique_ptr<Window> OpenWindow(const std::string& title, Resolution, bool offscreen);

/// A few words in a window of the system's own, until the player has read them. Needs no other window.
void ShowNotice(const std::string& title, const std::string& text);

}  // namespace engine
