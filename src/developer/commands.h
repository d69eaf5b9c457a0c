#pragma once
#include "engine/object/component.h"

namespace GameFlow {

/// What testers can do to the game at any time, in the main menu excepted. Buttons call it, and so do their keys.
class GMButtonEvents : public Component {
public:
    static void FinishPuzzle();  ///< The one on the table ends as solved.
    static void ToggleBubbles();
    static void ToggleEffectCamera();  ///< What is never blurred.
    static void ToggleElementAndCursor();

    void OnClickFinishPuzzle() { FinishPuzzle(); }
    void OnClickToggleBubbles() { ToggleBubbles(); }
    void OnClickEffectCamera() { ToggleEffectCamera(); }
    void OnClickElementAndCursor() { ToggleElementAndCursor(); }
    DESCRIBE(GMButtonEvents, (Component),
             (OnClickFinishPuzzle, OnClickToggleBubbles, OnClickEffectCamera, OnClickElementAndCursor))
};

/// The keys: O bars and cursor, left Ctrl and F the puzzle, B bubbles, N the camera without effects, H the next hint.
class DeveloperKeys : public Component {
public:
    void OnUpdate() override;
    DESCRIBE(DeveloperKeys, (Component), ())
};

}  // namespace GameFlow
