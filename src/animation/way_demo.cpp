/*
 * Draws buttons with which a developer sends an object along a list of ways, through an animator
 * that the first play adds to the object and target keeps for later presses.
 */
#include "animation/way_animator.h"
#include "engine/names/register.h"
#include "engine/ui/tool_controls.h"

using engine::ToolControls;

namespace QvTool {

/// For developers: sends an object along ways, and lets it stop.
template<class Set>
class Demo_WayPointOf : public Component {
public:
    Ref<Object> goAnimTarget;
    std::vector<Ref<WayControllerOf<Set>>> ways;
    Ref<WayAnimatorOf<Set>> target;

    void PlayWay() {
        // A target given by the scene is played with its own ways and mode; goAnimTarget and ways
        // count only without one.
        if (!target) {
            target = goAnimTarget->template Add<WayAnimatorOf<Set>>();
            target->SetParms(ways, WayAnimatorOf<Set>::modes::once);
        }
        target->Play();
    }
    void Pause() { target->Pause(); }
    void Stop() { target->Stop(); }

    void OnUpdate() override {
        if (ToolControls::Button({100, 100, 200, 60}, "Play Way To Cube")) PlayWay();
        // Pause and Stop go through target, so their buttons wait for it.
        if (!target) return;
        if (ToolControls::Button({100, 200, 100, 60}, "Pause")) Pause();
        if (ToolControls::Button({100, 300, 100, 60}, "Stop")) Stop();
    }
    DESCRIBE(Demo_WayPointOf, (Component), (goAnimTarget, ways, target, PlayWay, Pause, Stop))
};

using Demo_WayPoint = Demo_WayPointOf<struct QvSet>;
REGISTER(QvTool::Demo_WayPoint)

}  // namespace QvTool

namespace ZqToolDemo {
using Demo_WayPoint = QvTool::Demo_WayPointOf<ZqTool::ZqSet>;
REGISTER(ZqToolDemo::Demo_WayPoint)
}  // namespace ZqToolDemo
