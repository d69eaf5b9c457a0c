/*
 * Moves an object to a spot found by name: a button looks the target up once, then a time count
 * calls `Move` with the time passed until the object is there.
 */
#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"
#include "ui/world_positions.h"

namespace QvTool {

/// For developers: flies to the thing on a canvas that is called "demo".
class Demo_UIWorldPos : public Component {
public:
    Ref<Object> go;  ///< What flies.
    engine::Vec3 toPos;

    void SetUpDefaults() override { go = object(); }
    void BtnToUI() {
        toPos = UIWorldPos::GetPos("demo", object());
        StaticQvTimeCount::DoQvTimeCount(*this, 1, [this](float current, float total) { Move(current, total); });
    }
    void Move(float current, float total) {
        // Starts from where the object is now, not from where it set out, so each step covers a
        // share of the distance still left.
        if (go) go->SetPosition(engine::Lerp(go->Position(), toPos, engine::Fraction(current, total)));
    }
    void QvDebug() { engine::LogInfo(" ---------QvDebug----------", object()); }
    void QvEditor() { engine::LogInfo(" ---------QvEditor----------", object()); }
    DESCRIBE(Demo_UIWorldPos, (Component), (go, toPos, BtnToUI, Move, QvDebug, QvEditor))
};

REGISTER(QvTool::Demo_UIWorldPos)

}  // namespace QvTool
