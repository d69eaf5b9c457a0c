#include "scenery/lightning.h"

#include "engine/names/register.h"
#include "tool_core/time/launchers.h"

namespace SeasonFlow {

void W62_Fx_Lightning::OnEnable() {
    Init();
    QvTool::QvExtension::LaunchForWaitGameTime(*this, 1, [self = Ref(*this), ended = ++flash] {
        if (self && self->flash == ended) self->object().SetActive(false);
    });
}

void W62_Fx_Lightning::Init() {
    SetRotate();
    SetDis();
    Play();
}

/// The angle from the way to the target round to the left: 90 degrees upwards, -90 downwards, 180 to the right.
void W62_Fx_Lightning::SetRotate() {
    auto way = Way();
    float length = engine::Length(way);
    float angle = length < 1e-15f ? 0 : std::acos(std::clamp(-way.x / length, -1.0f, 1.0f));
    particle->rotation.z = way.y < 0 ? -angle : angle;
}
void W62_Fx_Lightning::SetDis() { particle->size.x = engine::Length(Way()); }

REGISTER(SeasonFlow::W62_Fx_Lightning)

}  // namespace SeasonFlow
