// How scene state machines change the light of the day.
#include "fsm_actions/component_actions.h"
#include "presentation/lights/light_manager.h"
#include "progress/collection_data.h"

using engine::AtOnce, engine::Field, GameFlow::ChannelMixerParms, GameFlow::ColorCurvesParms, GameFlow::LightManager;

namespace GameActions {

/// Night falls, once no other change is under way. What has come to pass stays so: with a mark, it is night at once
/// after a new start.
///     {"GameActions.PM_SetSceneState": {"callState": "Nighttime", "duration": 3, "markID": "S_Night"}}
class PM_SetSceneState : public engine::StateAction {
public:
    Field<SceneState> callState;
    Field<float> delay;               ///< Before the light begins to change,
    Field<float> duration;            ///< and how long the state then lasts.
    Field<float> waitTimeDoNextStep;  ///< Until the light's second machines follow.
    Field<std::string> markID;

    void Enter() override {
        waited = 0;
        isAsked = false;
        auto mark = markID.Get();
        isMarked = !mark.empty() && CollectionData::instance().IsMarkedItem(mark);
        Follow();
    }
    void Update() override {
        waited += Delta(false);
        Follow();
    }

private:
    void Follow() {
        if (!isAsked && (isMarked || waited >= delay)) Ask();
        if (isAsked && (isMarked || waited >= duration)) End();
    }
    void Ask() {
        auto manager = LightManager::instance();
        if (manager && !isMarked && manager->IsChanging()) return;
        isAsked = true;
        waited = 0;
        if (manager) manager->SetFirstSceneState(callState, duration, waitTimeDoNextStep, markID);
    }
    void End() {
        if (auto mark = markID.Get(); !isMarked && !mark.empty()) CollectionData::instance().MarkItem(mark, 1);
        Finish();
    }
    float waited = 0;
    bool isAsked = false, isMarked = false;
    DESCRIBE(PM_SetSceneState, (StateAction), (callState, delay, duration, waitTimeDoNextStep, markID))
};

class PM_SetGlobalLightState : public AtOnce {
public:
    Field<std::string> stateName;

private:
    void Do() override {
        if (auto manager = LightManager::instance()) manager->SetGlobalLightState(stateName);
    }
    DESCRIBE(PM_SetGlobalLightState, (AtOnce), (stateName))
};

/// Tells the light's global machine how long to take, or puts back what was recorded.
class PM_SetGlobalLightVar : public AtOnce {
public:
    bool isReset = false;
    bool recordValue = false;  ///< The present values, for a later reset.
    Field<std::string> markId = std::string();
    Field<float> duration = 3;

private:
    void Do() override {
        auto manager = LightManager::instance();
        if (!manager) return;
        if (isReset) return manager->ResetGlobalLightParm();
        if (recordValue) manager->RecordValue();
        manager->SetGlobalLightParm(duration, markId);
    }
    DESCRIBE(PM_SetGlobalLightVar, (AtOnce), (isReset, recordValue, markId, duration))
};

/// Leads the target's colours to those of the present light. They go on by themselves.
template<class C>
class FadeWithLight : public QvTool::Actions::ComponentAction<C> {
public:
    Field<float> fadeTime = 3;

private:
    void Act(C& colours) override {
        if (!fadeTime.IsNone()) colours.FadeWithGlobal(fadeTime, QvTool::RangeFloat::Default());
    }
    using Base = QvTool::Actions::ComponentAction<C>;
    DESCRIBE(FadeWithLight, (Base), (fadeTime))
};
using PM_SetColorCurvesParms = FadeWithLight<ColorCurvesParms>;
using PM_SetChannelMixerParms = FadeWithLight<ChannelMixerParms>;

REGISTER(GameActions::PM_SetSceneState)
REGISTER(GameActions::PM_SetGlobalLightState)
REGISTER(GameActions::PM_SetGlobalLightVar)
REGISTER(GameActions::PM_SetColorCurvesParms)
REGISTER(GameActions::PM_SetChannelMixerParms)
ALIAS(PM_SetColorCurvesParms, "target", gameObject)
ALIAS(PM_SetChannelMixerParms, "target", gameObject)

}  // namespace GameActions
