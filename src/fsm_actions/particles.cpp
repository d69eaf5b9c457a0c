// What scene state machines do with particles.
#include "engine/render/particles.h"

#include "fsm_actions/component_actions.h"
#include "fsm_actions/effect_fades.h"

using namespace QvTool::Actions;
using engine::Particles;

static void SetRadius(Particles& effect, const float& radius) { effect.shape.radius = radius; }
// `maximum` is handed out as a float, while ParticleSetMaxParticles takes it as an int.
static float Maximum(const Particles& effect) { return float(effect.maximum); }

using EaseParticleCircleRadius = EaseFX<Particles, SetRadius>;
using ParticleGetMaxParticles = GetOf<Particles, float, Maximum>;
using ParticleSetMaxParticles = SetField<Particles, int, &Particles::maximum>;

// Shared by the action for one effect and the one for a list. Any other CtrlType does nothing.
static void Lead(Particles& effect, CtrlType type) {
    if (type == CtrlType::Play) effect.Play();
    if (type == CtrlType::Stop) effect.Stop();
    if (type == CtrlType::Pause) effect.Pause();
}

class ParticlePlayCtrl : public ComponentAction<Particles> {
public:
    CtrlType ctrlType = CtrlType::Play;

private:
    void Act(Particles& effect) override {
        // The object is switched on before Play reaches the effect. Stop and Pause leave its flag
        // as it is.
        if (ctrlType == CtrlType::Play) effect.object().SetActive(true);
        Lead(effect, ctrlType);
    }
    DESCRIBE(ParticlePlayCtrl, (ComponentAction<Particles>), (ctrlType))
};

/// How wide they are born, and how fast: snow that becomes a storm.
class WinterxiSetParticleFX : public ComponentAction<Particles> {
public:
    Field<float> radius = 0, startspeed = 0;
    Field<bool> resetOnExit = false;
    bool everyFrame = false;
    void Enter() override {
        // Forgets the effect of the last entry, so that Act notes the values from before once
        // more.
        changed = nullptr;
        Do();
        if (!everyFrame) Finish();
    }
    void Update() override { Do(); }
    void Exit() override {
        // `resetOnExit` is read only now, so a variable behind it can still decide while the state
        // runs.
        if (!changed || !resetOnExit) return;
        changed->shape.radius = radiusBefore;
        changed->speed = speedBefore;
    }

private:
    void Act(Particles& effect) override {
        // std::exchange returns the effect from before this call: null the first time after Enter,
        // and only then are the old values noted. Otherwise, with a radius of 1 set to 5, the
        // second frame would note 5 and Exit would restore that.
        if (!std::exchange(changed, effect)) {
            radiusBefore = effect.shape.radius;
            speedBefore = effect.speed;
        }
        effect.shape.radius = radius;
        effect.speed = startspeed;
    }
    Ref<Particles> changed;
    float radiusBefore = 0, speedBefore = 0;
    DESCRIBE(WinterxiSetParticleFX, (ComponentAction<Particles>), (radius, startspeed, resetOnExit, everyFrame))
};

namespace GameActions {

class ParticleArrayPlayCtrl : public engine::AtOnce {
public:
    Field<engine::Array> array;
    CtrlType ctrlType = CtrlType::Play;

private:
    void Do() override {
        // Empty entries are passed over. Unlike ParticlePlayCtrl, this doesn't switch the objects
        // on before playing.
        for (auto& effect : engine::EachOf<Particles>(array))
            if (effect) Lead(*effect, ctrlType);
    }
    DESCRIBE(ParticleArrayPlayCtrl, (AtOnce), (array, ctrlType))
};

}  // namespace GameActions

REGISTER(EaseParticleCircleRadius)
REGISTER(ParticleGetMaxParticles)
REGISTER(ParticleSetMaxParticles)
REGISTER(ParticlePlayCtrl)
REGISTER(WinterxiSetParticleFX)
REGISTER(GameActions::ParticleArrayPlayCtrl)
