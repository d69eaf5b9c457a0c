/*
 * Blends the colour curves and the channel mixer of the picture from the set for one scene state
 * to the set for another. A blend either runs by itself towards the light manager's present state,
 * or is led by a caller who calls LerpStart once and then LerpWithArea with the elapsed time. For
 * the curves, both ways prepare their pairs in SetLerpStart and draw them in Lerp; the mixer hands
 * a fade that runs by itself to its target. Sets are remembered as pointers into params, so that
 * list must not be resized while they are in use.
 */
#include "presentation/lights/light_grading.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "presentation/lights/light_manager.h"
#include "tool_core/animator_extensions.h"
#include "tool_core/enum_tools.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/tools.h"

namespace GameFlow {

using engine::ColourCurves, engine::Curve, engine::Setting, QvTool::RangeFloat;

// Before the area the blend stands at 0, after it at 1. With LerpTime 4 and an area from 0.25 to
// 0.75, second 0.5 gives 0, second 2 gives 0.5 and second 3.5 gives 1.
std::optional<float> LerpWindow::Moved(float curTime) {
    float part = engine::Fraction(curTime, LerpTime);
    float delta =
        LerpArea.IsInRange(part) ? engine::InverseLerp(LerpArea.min, LerpArea.max, part) : float(part > LerpArea.min);
    // A new window holds -1, which matches no result, so the first call reports even a 0. Later
    // repeats give none, which spares rebuilding the curves while the blend waits outside its
    // area.
    if (std::exchange(lastDelta, delta) == delta) return {};
    return delta;
}

template<class Params>
static const Params* First(const std::vector<Params>& all, SceneState state) {
    // If two sets name the same state, the first one counts.
    auto found = std::ranges::find(all, state, &Params::state);
    return found == all.end() ? nullptr : &*found;
}

template<class Params>
static std::vector<Params> OneForEachLight() {
    std::vector<Params> all;
    for (auto state : EnumTools::EnumConvertArray<SceneState>()) all.emplace_back().state = state;
    return all;
}

template<class Parms>
static auto* OfTheGlobalLight(const Parms& parms) {
    // Null without a manager or without a set for its state; the callers then leave the picture as
    // it is.
    auto light = LightManager::instance();
    return light ? parms.GetParam(light->sceneState()) : nullptr;
}

// ---- the colour curves ----------------------------------------------------------------------------------------------

struct Kind {
    Setting<Curve> ColourCurves::*seen;
    ColorCurvesParms::AnimationCurvesParam ColorCurvesParms::Params::*authored;
};
// The order is also the index into ways, which has room for eight: a ninth kind needs a longer
// array there.
static constexpr Kind kinds[] = {{&ColourCurves::master, &ColorCurvesParms::Params::master},
                                 {&ColourCurves::red, &ColorCurvesParms::Params::red},
                                 {&ColourCurves::green, &ColorCurvesParms::Params::green},
                                 {&ColourCurves::blue, &ColorCurvesParms::Params::blue},
                                 {&ColourCurves::hueVsHue, &ColorCurvesParms::Params::hueVsHue},
                                 {&ColourCurves::hueVsSat, &ColorCurvesParms::Params::hueVsSat},
                                 {&ColourCurves::satVsSat, &ColorCurvesParms::Params::satVsSat},
                                 {&ColourCurves::lumVsSat, &ColorCurvesParms::Params::lumVsSat}};

static const Curve& Neutral(const Kind& kind) {
    static const ColourCurves neutral;
    return neutral.*kind.seen;
}

/// What is seen of a curve; one that is overridden without a value stays neutral.
static const Curve& Shown(bool overridden, const Curve& value, const Kind& kind) {
    return overridden && !value.Keys().empty() ? value : Neutral(kind);
}

/// Curves blend key by key.
static void GiveEquallyManyKeys(Curve& one, Curve& other) {
    // A lone key gets a second one with the same value, so [0, 0.46] is joined by [1, 0.46]. Then
    // the curve with fewer keys receives the difference: 2 against 5 adds 3 to the first.
    for (auto* curve : {&one, &other})
        if (curve->Keys().size() == 1) curve->AddKey(curve->Keys()[0].time + 1, curve->Keys()[0].value);
    int missing = int(other.Keys().size()) - int(one.Keys().size());
    QvTool::QvExtension::InsertKeyFrame(missing > 0 ? one : other, std::abs(missing));
}

static Curve Between(const Curve& from, const Curve& to, float part) {
    std::vector<engine::CurveKey> keys;
    // Counts the keys of the first curve only, so GiveEquallyManyKeys must have run on the pair.
    for (std::size_t i = 0; i < from.Keys().size(); i++)
        keys.push_back(QvTools::Lerp(from.Keys()[i], to.Keys()[i], part));
    return Curve(std::move(keys));
}

void ColorCurvesParms::Params::Look(DynamicColorCurves& target) const {
    for (auto& kind : kinds) {
        auto& seen = target.Setting().*kind.seen;
        auto& wanted = this->*kind.authored;
        seen.overridden = wanted.overrideState;
        // Where the set doesn't override, the old value stays behind with its flag off. Reading a
        // setting therefore takes the flag into account, as Shown does.
        if (wanted.overrideState) seen.value = Shown(true, wanted.value, kind);
    }
}

void ColorCurvesParms::SetUpDefaults() {
    params = OneForEachLight<Params>();
    dynamicTarget = object().Get<DynamicColorCurves>();
}

/// What the scene's author sees is the first set.
void ColorCurvesParms::OnFirstFrame() {
    if (!FromParm && !params.empty()) FromParm = &params[0];
}

const ColorCurvesParms::Params* ColorCurvesParms::GetParam(SceneState state) const { return First(params, state); }

void ColorCurvesParms::FadeWithGlobal(float sumTime, RangeFloat area) {
    if (!dynamicTarget) return;
    auto* to = OfTheGlobalLight(*this);
    // The answer is also false after a jump without duration, when nothing is left to run.
    if (to && SetLerpStart(*to, sumTime, area)) LerpAsync();
}

/// Whether there is a way to go.
bool ColorCurvesParms::SetLerpStart(const Params& to, float time, RangeFloat area) {
    // Sets are compared by address. On the way from day to night, another call for night lets the
    // fade run on with its old timing, while a call for day turns back from the half-blended
    // picture.
    if (&to == (fading ? ToParm : FromParm)) return false;
    EndFade();
    ToParm = &to;
    window = {time, area};
    if (time <= 0) {
        FromParm = &to;
        to.Look(*dynamicTarget);
        return false;
    }
    // The start is copied from the live settings, not from FromParm, so a blend that interrupts
    // another goes on without a jump. A kind that neither side overrides doesn't move and is left
    // alone. Extra keys go into these copies; the authored sets keep theirs.
    for (std::size_t i = 0; auto& kind : kinds) {
        auto& way = ways[i++];
        auto& seen = dynamicTarget->Setting().*kind.seen;
        auto& wanted = to.*kind.authored;
        way.moves = seen.overridden || wanted.overrideState;
        way.from = Shown(seen.overridden, seen.value, kind);
        way.to = Shown(wanted.overrideState, wanted.value, kind);
        GiveEquallyManyKeys(way.from, way.to);
    }
    return true;
}

void ColorCurvesParms::LerpAsync() {
    LogSwitch("ColorCurvesLog")("{} Fade To {} time - {} delay", FromParm ? EnumTools::NameOf(FromParm->state) : "",
                                EnumTools::NameOf(ToParm->state), window.LerpTime);
    fading = true;
    auto step = [this](float elapsed, float total) {
        LerpWithArea(elapsed);
        // Only a step whose elapsed time equals the total exactly closes the fade. Lerp may have
        // set FromParm sooner: with an area ending at 0.75, the new look is complete after 3 of 4
        // seconds, yet the fade counts as running until the fourth.
        if (elapsed != total) return;
        fading = false;
        FromParm = ToParm;
    };
    StaticQvTimeCount::DoQvTimeCount(*this, window.LerpTime, step, true, false);
}

void ColorCurvesParms::EndFade() {
    if (std::exchange(fading, false)) StaticQvTimeCount::DoStopQvTimeCount(*this);
}

void ColorCurvesParms::LerpStart(SceneState from, SceneState to, float sumTime, RangeFloat area) {
    auto *start = GetParam(from), *end = GetParam(to);
    if (!dynamicTarget || !start || !end) return;
    EndFade();
    // Shown first, because SetLerpStart takes its starting curves from the target. The fading flag
    // stays off, as the time comes from the caller.
    start->Look(*dynamicTarget);
    FromParm = start;
    SetLerpStart(*end, sumTime, area);
}

void ColorCurvesParms::LerpWithArea(float curTime) {
    if (auto delta = window.Moved(curTime)) Lerp(*delta);
}

void ColorCurvesParms::Lerp(float delta) {
    if (!dynamicTarget || !dynamicTarget->GetVolumeComponent() || !ToParm) return;
    // The end goes through Look because that also switches off the curves which the new set
    // doesn't override, and shows the authored ones without inserted keys.
    if (delta >= 1) {
        FromParm = ToParm;  // whoever leads the way has come to its end
        return ToParm->Look(*dynamicTarget);
    }
    // The index advances before the test, so it keeps step with kinds past those that don't move.
    for (std::size_t i = 0; auto& kind : kinds)
        if (auto& way = ways[i++]; way.moves)
            (dynamicTarget->Setting().*kind.seen).Override(Between(way.from, way.to, delta));
}

// ---- the channel mixer ----------------------------------------------------------------------------------------------

DynamicChannelMixer::Weights ChannelMixerParms::Params::Weights() const {
    return {redOutRedIn,    redOutGreenIn, redOutBlueIn,   greenOutRedIn, greenOutGreenIn,
            greenOutBlueIn, blueOutRedIn,  blueOutGreenIn, blueOutBlueIn};
}

void ChannelMixerParms::SetUpDefaults() {
    params = OneForEachLight<Params>();
    dynamicTarget = object().Get<DynamicChannelMixer>();
}

const ChannelMixerParms::Params* ChannelMixerParms::GetParam(SceneState state) const { return First(params, state); }

void ChannelMixerParms::FadeWithGlobal(float time, RangeFloat) {
    if (!dynamicTarget) return;
    if (auto* to = OfTheGlobalLight(*this)) FadeTo(time, *to);
}

void ChannelMixerParms::FadeTo(float time, const Params& to) {
    if (!dynamicTarget) return;
    if (time <= 0) dynamicTarget->EndFade();  // or it would bring back the light before
    dynamicTarget->FadeTo(time, to.Weights());
}

void ChannelMixerParms::LerpStart(SceneState from, SceneState to, float sumTime, RangeFloat area) {
    auto *start = GetParam(from), *end = GetParam(to);
    if (!dynamicTarget || !start || !end) return;
    // The start weights go in first, so that they are the current ones when the blend sets out.
    dynamicTarget->SetToState(start->Weights());
    dynamicTarget->LerpStartWithCurrent();
    ToParm = end;
    window = {sumTime, area};
}

void ChannelMixerParms::LerpWithArea(float curTime) {
    if (auto delta = window.Moved(curTime)) Lerp(*delta);
}

void ChannelMixerParms::Lerp(float t) {
    // The weights are read anew at each step, whereas the curves are copied at the start: a mixer
    // set edited during a blend takes effect with the next step.
    if (dynamicTarget && ToParm) dynamicTarget->Lerp(t, ToParm->Weights());
}

REGISTER(GameFlow::ColorCurvesParms)
REGISTER(GameFlow::ChannelMixerParms)

}  // namespace GameFlow
