#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/ui/tool_controls.h"

using engine::ToolControls;

namespace ZqToolDemo {

/// For developers: two buttons that write a line into the log.
class TestMono : public Component {
public:
    void OnUpdate() override {
        if (ToolControls::Button({10, 10, 145, 30}, "ZqDebug")) ZqDebug();
        if (ToolControls::Button({165, 10, 145, 30}, "ZqEditor")) ZqEditor();
    }
    void ZqDebug() { engine::LogInfo(" ---------ZqDebug----------", object()); }
    void ZqEditor() { engine::LogInfo(" ---------ZqEditor----------", object()); }
    DESCRIBE(TestMono, (Component), (ZqDebug, ZqEditor))
};

REGISTER(ZqToolDemo::TestMono)

}  // namespace ZqToolDemo
