#pragma once
#include "presentation/volume_wrappers.h"
#include "tool_core/range_float.h"

BOOST_DEFINE_ENUM_CLASS(SceneState, Daytime, Nighttime, Cloudy, HeavyCloudy, LightFlash, SummerFire)

namespace GameFlow {

/// A blend that moves only in a part of its time.
struct LerpWindow {
    float LerpTime = 0;
    QvTool::RangeFloat LerpArea;
    float lastDelta = -1;

    std::optional<float> Moved(float curTime);  ///< How far it has come, from 0 to 1; none where nothing has changed.
};

/// The colour curves of a scene in each of its lights. What a set doesn't override stays neutral in it:
///     {"GameFlow.ColorCurvesParms": {"params": [{"state": "Daytime"},
///       {"state": "Cloudy", "hueVsSat": {"overrideState": true, "value": [[0, 0.46], [1, 0.46]]}}]}}
/// Blends run on scaled time.
class ColorCurvesParms : public Component {
public:
    using Needs = std::tuple<DynamicColorCurves>;
    using AnimationCurvesParam = QvTool::PostProcessing2D::StateParm<engine::Curve>;
    struct Params {
        SceneState state = SceneState::Daytime;
        AnimationCurvesParam master, red, green, blue, hueVsHue, hueVsSat, satVsSat, lumVsSat;
        void Look(DynamicColorCurves&) const;  ///< Shows it.
        DESCRIBE(Params, (), (state, master, red, green, blue, hueVsHue, hueVsSat, satVsSat, lumVsSat))
    };
    std::vector<Params> params;             ///< By default one for each light, all neutral.
    Ref<DynamicColorCurves> dynamicTarget;  ///< By default its own.

    /// To the light that the scene has now, from what is seen. Nothing if that is shown already, or on its way.
    void FadeWithGlobal(float sumTime, QvTool::RangeFloat area);
    bool isFading() const { return fading; }

    // A blend that the caller leads.
    void LerpStart(SceneState from, SceneState to, float sumTime, QvTool::RangeFloat area);
    void LerpWithArea(float curTime);
    void Lerp(float delta);

    const Params* GetParam(SceneState) const;  ///< None where the scene says nothing of it.

    void SetUpDefaults() override;
    void OnFirstFrame() override;

private:
    bool SetLerpStart(const Params& to, float time, QvTool::RangeFloat area);
    void LerpAsync();
    void EndFade();

    struct Way {
        engine::Curve from, to;  // with equally many keys
        bool moves = false;
    };
    std::array<Way, 8> ways;
    const Params *FromParm = nullptr, *ToParm = nullptr;  // what is shown; where a blend leads
    bool fading = false;
    LerpWindow window;
    DESCRIBE(ColorCurvesParms, (Component), (params, dynamicTarget, LerpStart, LerpWithArea))
};

/// The channel mixer of a scene in each of its lights, in percent. Fades take their whole time, on the game clock.
class ChannelMixerParms : public Component {
public:
    using Needs = std::tuple<DynamicChannelMixer>;
    struct Params {
        SceneState state = SceneState::Daytime;
        float redOutRedIn = 100, redOutGreenIn = 0, redOutBlueIn = 0;
        float greenOutRedIn = 0, greenOutGreenIn = 100, greenOutBlueIn = 0;
        float blueOutRedIn = 0, blueOutGreenIn = 0, blueOutBlueIn = 100;
        DynamicChannelMixer::Weights Weights() const;
        DESCRIBE(Params, (),
                 (state, redOutRedIn, redOutGreenIn, redOutBlueIn, greenOutRedIn, greenOutGreenIn, greenOutBlueIn,
                  blueOutRedIn, blueOutGreenIn, blueOutBlueIn))
    };
    std::vector<Params> params;
    Ref<DynamicChannelMixer> dynamicTarget;

    void FadeWithGlobal(float time, QvTool::RangeFloat area);
    void FadeTo(float time, const Params&);
    bool isFading() const { return dynamicTarget && dynamicTarget->isFading(); }

    // A blend that the caller leads.
    void LerpStart(SceneState from, SceneState to, float sumTime, QvTool::RangeFloat area);
    void LerpWithArea(float curTime);
    void Lerp(float t);

    const Params* GetParam(SceneState) const;

    void SetUpDefaults() override;

private:
    const Params* ToParm = nullptr;
    LerpWindow window;
    DESCRIBE(ChannelMixerParms, (Component), (params, dynamicTarget, LerpStart, LerpWithArea))
};

}  // namespace GameFlow
