#pragma once
#include "engine/render/particles.h"

namespace SeasonFlow {

/// A bolt from its object to a target, for a second each time it is switched on. Its particle's picture is one unit
/// long and points to the left, and the particles' object is mirrored upside down: their angles run clockwise.
class W62_Fx_Lightning : public Component {
public:
    Ref<engine::Particles> particle;
    Ref<Object> target;

    void Init();
    void SetRotate();
    void SetDis();
    void Play() { particle->Play(); }
    void OnEnable() override;

private:
    int flash = 0;  // the number of the present one
    engine::Vec2 Way() const { return (target->Position() - object().Position()).xy(); }
    DESCRIBE(W62_Fx_Lightning, (Component), (particle, target, Init, SetRotate, SetDis, Play))
};

}  // namespace SeasonFlow
