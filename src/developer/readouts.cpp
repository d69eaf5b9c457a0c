// What the player's hands do, and what meets what.
#include "engine/names/register.h"
#include "engine/physics/contacts.h"
#include "engine/text/text.h"
#include "input/input.h"
#include "tool_core/ui_extensions.h"

using QvTool::Input, QvTool::QvExtension::SetText;

namespace GameFlow {

// Shows the phase of the first touch, renewed each frame, and whether there is any input according
// to `Input`.
class TestTouchscreen : public Component {
public:
    Ref<engine::Text> text;
    void OnUpdate() override {
        // Looked up by the number of the phase, so the order must be that of the phase enum.
        static constexpr const char* phases[] = {"None", "Began", "Moved", "Stationary", "Canceled", "Ended"};
        auto* touch = Input::GetTouch(0);
        // The parts join without a space, as in "touch0Began"; without a touch it reads
        // "touch0null".
        SetText(text, std::string("touch0") + (touch ? phases[int(touch->phase)] : "null") +
                          (Input::HasInput() ? "\n Has Input" : ""));
    }
    DESCRIBE(TestTouchscreen, (Component), (text))
};

REGISTER(GameFlow::TestTouchscreen)

}  // namespace GameFlow

namespace QvTool {

// Sets the number of touches that `Input` reports against the places the touchscreen has, then
// gives each finger that is down a line with its number and position.
class TestTouchCount : public Component {
public:
    Ref<engine::Text> text;
    void OnUpdate() override {
        auto* screen = Input::GetTouchscreen();
        auto lines = fmt::format("touchscreen: {}\ntouches: {} of {}", screen ? "True" : "False", Input::touchCount(),
                                 engine::devices.touchscreen.touches.size());
        // Goes through all places, including those without a finger, which get no line.
        for (auto& touch : engine::devices.touchscreen.touches)
            if (touch.IsDown())
                lines += fmt::format("\nfinger {} at ({:.0f}, {:.0f})", touch.finger, touch.position.value.x,
                                     touch.position.value.y);
        SetText(text, lines);
    }
    DESCRIBE(TestTouchCount, (Component), (text))
};

// Names the mouse buttons held in this frame, one after the other; with none held the text is
// emptied.
class TestMouseInput : public Component {
public:
    Ref<engine::Text> text;
    void OnUpdate() override {
        std::string held;
        // The names stand in the order of the button numbers: 0, 1, 2. Counting up inside the
        // condition moves on for buttons that aren't held too.
        for (int button = 0; auto name : {"Left Pressed", "Right Pressed", "Middle Pressed"})
            if (Input::GetMouseButton(button++)) held += name;
        SetText(text, held);
    }
    DESCRIBE(TestMouseInput, (Component), (text))
};

REGISTER(QvTool::TestTouchCount)
REGISTER(QvTool::TestMouseInput)

}  // namespace QvTool

/// The scene's contact steps must be on.
class TestCollision2D : public engine::ContactListener {
public:
    // Logs the start of collisions and triggers alike, but the end of triggers only; other moments
    // pass in silence.
    void OnContact(Moment moment, bool isTrigger, Ref<Object> other) override {
        if (moment == Moment::Enter)
            engine::LogInfo((isTrigger ? "OnTriggerEnter2D:" : "OnCollisionEnter2D:") + other->name);
        if (moment == Moment::Exit && isTrigger) engine::LogInfo("OnTriggerExit2D:" + other->name);
    }
    DESCRIBE(TestCollision2D, (engine::ContactListener), ())
};

REGISTER(TestCollision2D)
