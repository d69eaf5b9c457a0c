// What scene state machines do with camera shakes.
#include "engine/machine/field.h"
#include "presentation/camera_shake.h"

namespace QvTool::Actions {

/// Shakes the picture in a way that the scene knows by name, and doesn't wait for its end:
///     {"QvTool.Actions.PM_CameraShake": {"shakeName": "Flash"}}
class PM_CameraShake : public engine::AtOnce {
public:
    engine::Field<std::string> shakeName = std::string();

protected:
    void Do() override { CameraShakeCtrl::Shake(shakeName); }
    DESCRIBE(PM_CameraShake, (AtOnce), (shakeName))
};

REGISTER(QvTool::Actions::PM_CameraShake)

}  // namespace QvTool::Actions
