/*
 * Eases the scale of a button towards a target chosen anew in each frame. The pointer handlers
 * only set flags; OnUpdate reads them with the input mode and moves the size.
 */
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/ui/pointer_event.h"
#include "engine/ui/selection.h"
#include "input/input_mode.h"

/// A button of paper: it lifts under the pointer, or while keys and gamepad have it, and sinks when it is pressed.
class PaperTag : public Component,
                 public engine::PointerEnterHandler,
                 public engine::PointerExitHandler,
                 public engine::PointerDownHandler,
                 public engine::PointerUpHandler {
public:
    float lifted = 1.07f, pressed = 0.97f;

    void HandlePointerEnter(engine::PointerEvent&) override { isUnderPointer = true; }
    void HandlePointerExit(engine::PointerEvent&) override { isUnderPointer = false; }
    void HandlePointerDown(engine::PointerEvent&) override { isPressed = true; }
    void HandlePointerUp(engine::PointerEvent&) override { isPressed = false; }
    // Clears both flags, as a disabled button may miss the exit or release that would have done
    // it.
    void OnDisable() override { isUnderPointer = isPressed = false; }
    void OnUpdate() override {
        bool isHad = GameInput::GameInputManager::IsKeyMouse() && isUnderPointer;
        if (GameInput::GameInputManager::IsGamePad()) isHad = engine::Selection::Current() == Ref(object());
        // Pressing wins over lifting: a held button goes to 0.97 even under the pointer.
        float to = isPressed ? pressed : isHad ? lifted : 1;
        if (size == to) return;
        // At 60 frames a second a step covers about 0.27 of the way left: from 1 towards 1.07 it
        // gives about 1.019. The cap at 1 keeps long frames from overshooting.
        size = engine::Lerp(size, to, std::min(1.0f, engine::now.unscaledDelta * 16));
        // Without this snap the size would only creep closer, and the early return above would
        // hardly be reached.
        if (std::abs(size - to) < 0.001f) size = to;
        object().SetLocalScale({size, size, 1});
    }

private:
    bool isUnderPointer = false, isPressed = false;
    float size = 1;
    DESCRIBE(PaperTag, (Component), (lifted, pressed))
};
REGISTER(PaperTag)
