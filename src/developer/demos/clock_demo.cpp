/*
 * Draws its controls anew in every update and takes their values straight back into the fields.
 * The Add button starts a count whose callback fills curTime and sumTime until the one reaches the
 * other; then the button comes back.
 */
#include <fmt/format.h>

#include "engine/names/register.h"
#include "engine/ui/tool_controls.h"
#include "tool_core/time/game_clock.h"

using engine::ToolControls;

namespace QvTool {

/// For developers: plays with the engine's time scale and lets a countdown run. It needs 320 by 190 units.
class Demo_QvTime : public Component {
public:
    float timeScale = 1, curTime = 0, sumTime = 1;
    bool isFinished = true;

    void OnUpdate() override {
        // Applies what the scroll bar returned in the update before, so a move of the bar reaches
        // the engine one update later.
        engine::now.timeScale = timeScale;
        ToolControls::Within here(object());
        ToolControls::Label({10, 10, 300, 30}, fmt::format("Time Scale is {}", timeScale));
        timeScale = ToolControls::ScrollBar({10, 45, 300, 30}, timeScale, 0.2f, 0, 5);
        sumTime = ToolControls::ScrollBar({10, 80, 300, 30}, sumTime, 0.2f, 1, 20);
        ToolControls::Label({10, 115, 300, 30}, fmt::format("sumTime is  {}", sumTime));
        // Label and button share one place: while a count runs there is no button, so a second
        // count can't be started over it.
        if (!isFinished)
            ToolControls::Label({10, 150, 300, 30}, fmt::format("cur Time is  {}", curTime));
        else if (ToolControls::Button({10, 150, 300, 30}, "Add"))
            Count();
    }
    void OnDisable() override { engine::now.timeScale = timeScale = 1; }  // it would go on everywhere

private:
    void Count() {
        isFinished = false;
        StaticQvTimeCount::DoQvTimeCount(*this, sumTime, [this](float cur, float sum) {
            curTime = cur;
            // Puts the bar back to the sum that the count reports, so moving it during a count
            // doesn't last.
            sumTime = sum;
            isFinished = cur >= sum;
        });
    }
    DESCRIBE(Demo_QvTime, (Component), (timeScale, curTime, sumTime, isFinished))
};

REGISTER(QvTool::Demo_QvTime)

}  // namespace QvTool
