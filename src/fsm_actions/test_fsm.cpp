#include "engine/machine/machine.h"
#include "engine/names/register.h"

namespace QvTool {

/// Puts a machine into one of three states at the press of a button, for trying it out.
class TestFsm : public Component {
public:
    Ref<engine::Machine> fsm;
    std::string fsmName = "State 1", fsmName2 = "Begin", fsmName3 = "Show";

    void DoState(const std::string& name) {
        if (fsm) fsm->SetState(name);
    }
    void SetState() { DoState(fsmName); }
    void SetState2() { DoState(fsmName2); }
    void SetState3() { DoState(fsmName3); }
    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }
    void OnFirstFrame() override {
        if (!fsm) SetUpDefaults();
    }
    DESCRIBE(TestFsm, (Component), (fsm, fsmName, fsmName2, fsmName3, DoState, SetState, SetState2, SetState3))
};

REGISTER(QvTool::TestFsm)

}  // namespace QvTool
