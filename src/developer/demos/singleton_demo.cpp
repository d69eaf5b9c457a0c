/*
 * One component holds a text as a singleton, and another logs that text when it is created. The
 * reader uses instance() directly, so the singleton must be available by then.
 */
#include "engine/names/register.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

class DemoSingleton : public Singleton<DemoSingleton> {
public:
    std::string desc = "Hello,This is singleton!";
    DESCRIBE(DemoSingleton, (Singleton<DemoSingleton>), (desc))
};

/// Finds it from anywhere in the scene.
class DemoSingetonItem : public Component {
public:
    void OnCreate() override { engine::LogInfo(DemoSingleton::instance()->desc); }
    DESCRIBE(DemoSingetonItem, (Component), ())
};

REGISTER(QvTool::DemoSingleton)
REGISTER(QvTool::DemoSingetonItem)

}  // namespace QvTool
