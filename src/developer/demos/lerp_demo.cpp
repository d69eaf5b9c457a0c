/*
 * Starts four lerps at once and shows the number and state of each in every update. Begin gives
 * LerpTools one callback per entry, which writes into that entry's current, and Stop takes the
 * lerps out again. The two bars read their time scales afresh and write them back at once, so a
 * change made elsewhere shows in them too.
 */
#include <fmt/format.h>

#include "engine/names/register.h"
#include "engine/ui/tool_controls.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/lerp_tools.h"

using engine::ToolControls;

namespace QvTool {

/// For developers: four values run side by side, while the engine's time and the game clock change their pace.
class Demo_LerpTools : public Component {
public:
    void OnUpdate() override {
        if (ToolControls::Button({10, 10, 145, 30}, "Begin")) Begin();
        if (ToolControls::Button({165, 10, 145, 30}, "Stop")) Stop();
        float y = 45;
        for (auto& value : values) {
            // An empty running counts as done, as it does before the first Begin and after Stop.
            bool runs = value.running && !value.running->finished;
            ToolControls::Label({10, y, 500, 30}, fmt::format("{} value : {:.2f}  state {}", value.name, value.current,
                                                              runs ? "playing" : "Done"));
            y += 35;
        }
        // After four rows y is 45 + 4 * 35 = 185. The first scale has its label at 185 and its bar
        // at 220, the second has them at 255 and 290.
        engine::now.timeScale = Scale(y, "Time Scale is ", engine::now.timeScale);
        QvTime::SetTimeScale(Scale(y + 70, "QvTime Scale is ", QvTime::timeScale()));
    }
    void OnDisable() override {
        Stop();
        engine::now.timeScale = 1;  // it would go on everywhere
        QvTime::SetTimeScale(1);
    }

private:
    struct Value {
        std::string name;
        LerpTools::LerpType type;
        // Handed on as ignoreTimeScale; of the four entries only the last sets it.
        bool onGameClock = false;
        float current = 0;
        LerpTools::Running running{};
    };
    static float Scale(float y, const std::string& label, float scale) {
        ToolControls::Label({10, y, 300, 30}, label + fmt::format("{:.2f}", scale));
        return ToolControls::ScrollBar({10, y + 35, 300, 30}, scale, 0.2f, 0, 5);
    }
    void Begin() {
        // Without this, a second press would leave two lerps writing into the same entry.
        Stop();
        for (auto& value : values)
            value.running =
                LerpTools::instance()->AddElement({.lerpType = value.type, .ignoreTimeScale = value.onGameClock},
                                                  [&value](float now, engine::Colour) { value.current = now; });
    }
    void Stop() {
        // The exchange empties the field before the removal, so no lerp is handed back twice.
        // HasInstance is asked so that stopping doesn't call for a LerpTools that isn't there.
        for (auto& value : values)
            if (auto running = std::exchange(value.running, {}); running && LerpTools::HasInstance())
                LerpTools::instance()->RemoveElement(running);
    }
    // The callbacks hold references to these entries, so the vector mustn't grow, shrink or be
    // replaced while lerps run.
    std::vector<Value> values{{"Once", LerpTools::LerpType::Once},
                              {"PingPong", LerpTools::LerpType::PingPong},
                              {"ToggleLoop", LerpTools::LerpType::ToggleLoop},
                              {"ToggleLoop IgnoreTimeScale", LerpTools::LerpType::ToggleLoop, true}};
    DESCRIBE(Demo_LerpTools, (Component), ())
};

REGISTER(QvTool::Demo_LerpTools)

}  // namespace QvTool
