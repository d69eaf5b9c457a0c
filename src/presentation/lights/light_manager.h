#pragma once
#include "engine/machine/machine.h"
#include "engine/names/mask_of.h"
#include "presentation/lights/light_grading.h"
#include "tool_core/scene/singleton.h"

namespace GameFlow {

/// The light of a scene: a day with its weather, or a night. A change blends the picture's colours, has the scene's
/// machines lead lamps, sun and stars over, and tells everybody who listens:
///     {"on": "Daylight", "call": "SetFirstSceneState", "with": ["Nighttime", 7, 3, "S_Festival"]}
/// takes 7 s, with the second step after 3. A change whose mark the player has already shows its end at once.
///
/// Machines of the first step enter "Begin" with the variables "Delay", "duration" and "markID"; those of the second
/// step only enter it. "$$crtSceneStateEnum" tells all machines which light it is.
class LightManager : public Singleton<LightManager> {
public:
    /// Which parts of a change the colours and the machines take, from 0 to 1.
    struct LerpTimeLine {
        SceneState applyState = SceneState::Daytime;
        QvTool::RangeFloat colorCurveArea = QvTool::RangeFloat::Default(),
                           channelMixerArea = QvTool::RangeFloat::Default(), lightArea = QvTool::RangeFloat::Default();
        DESCRIBE(LerpTimeLine, (), (applyState, colorCurveArea, channelMixerArea, lightArea))
    };

    Ref<engine::Machine> fsmGlobalLight;
    std::vector<Ref<engine::Machine>> firstStepArray, secondStepArray;
    Ref<ColorCurvesParms> colorCurves;  ///< By default its own, as the mixer.
    Ref<ChannelMixerParms> channelMixer;
    std::vector<LerpTimeLine> enterSetting,
        exitSetting;  ///< By the light that comes; failing that, by the one that goes.

    /// Refused while a change is under way. Without effect if it is that light already.
    void SetFirstSceneState(SceneState, float duration, float delayDoSecondStep, const std::string& markId);
    void SetSceneState(SceneState, float duration, float delayDoSecondStep,
                       const std::string& markId);  ///< In any case.
    static void ForceReset();  ///< Day at once, if the scene has a light. Before a scene goes: assets keep their tint.

    SceneState sceneState() const { return state; }
    bool IsChanging() const { return isPlaying; }
    float lastDuration() const { return lightDuration; }  ///< Seconds that the last change gives to lamps and tints.
    bool IsMark(const std::string& id) const;
    LerpTimeLine GetEnterOrExitSetting(SceneState to, SceneState from) const;
    static StaticEvent<SceneState> eventOnSceneState;

    // The machine for everything that is not part of a change.
    void RecordValue();  ///< Remembers its variables for a later reset.
    void SetGlobalLightParm(float duration, const std::string& markId);
    void ResetGlobalLightParm() { SetGlobalLightParm(preGlobalDuration, preGlobalMarkId); }
    void SetGlobalLightState(const std::string& stateName);

    void Init() override;
    void SetUpDefaults() override;
    void OnDisable() override { isPlaying = false; }  ///< A change that is under way ends with it.

private:
    Routine DoSecondStep(float wait);
    SceneState state = SceneState::Daytime;
    bool isSetted = false, isPlaying = false;
    float lightDuration = 0, preGlobalDuration = 0;
    std::string preGlobalMarkId;
    DESCRIBE(LightManager, (Singleton<LightManager>),
             (fsmGlobalLight, firstStepArray, colorCurves, channelMixer, enterSetting, exitSetting, secondStepArray,
              SetFirstSceneState, SetSceneState, ForceReset, RecordValue, SetGlobalLightParm, ResetGlobalLightParm,
              SetGlobalLightState))
};

/// Wires the scene to its light. The first entry that names it answers, else onOtherState:
///     {"GameFlow.LightListener": {"Infos": [{"state": ["Nighttime", "HeavyCloudy"], "onStateEnter": [...]}]}}
/// Switched on again, it hears at once what it has missed.
class LightListener : public Component {
public:
    enum class State { Daytime = 1, Nighttime = 2, Cloudy = 4, HeavyCloudy = 8, LightFlash = 16, SummerFire = 32 };
    BOOST_DESCRIBE_NESTED_ENUM(State, Daytime, Nighttime, Cloudy, HeavyCloudy, LightFlash, SummerFire)

    struct DataInfo {
        engine::MaskOf<State> state;
        Event<> onStateEnter;
        bool Contains(SceneState) const;
        DESCRIBE(DataInfo, (), (state, onStateEnter))
    };
    std::vector<DataInfo> Infos;
    Event<> onOtherState;

    void OnState(SceneState);
    void LoginEvent();
    void LogoutEvent();

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override { LogoutEvent(); }

private:
    bool isInit = false;
    int listening = 0;
    DESCRIBE(LightListener, (Component), (Infos, onOtherState))
};

}  // namespace GameFlow
