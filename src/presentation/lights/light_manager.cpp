/*
 * Leads a scene from one light to the next in two steps and tells the rest of the program. Changes
 * go through SetSceneState, which picks the time line, stores the new light, fades the colour
 * components, starts the first machines and leaves the second ones to the routine DoSecondStep.
 * The flag isPlaying spans that routine, and SetFirstSceneState turns requests down while it is
 * set. The current light goes out twice: as a global machine variable and through
 * eventOnSceneState, to which a LightListener subscribes while it is switched on.
 */
#include "presentation/lights/light_manager.h"

#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "progress/collection_data.h"
#include "tool_core/tables/log_switch.h"

namespace GameFlow {

using FSM = PM_Extensions;
using EnumTools::NameOf;

static constexpr const char *VarName_CurSceneState = "curSceneState", *VarName_Duration = "duration",
                            *VarName_MarkId = "markID";

StaticEvent<SceneState> LightManager::eventOnSceneState;

static constexpr LogSwitch LightManagerLog{"LightManagerLog"};

static void TellMachines(SceneState state) {
    // A program whose machines declare no such global variable simply goes without it.
    if (auto* told = engine::Machine::Global().Find<std::string>("crtSceneStateEnum")) *told = NameOf(state);
}

/// Whatever light the scene before had.
void LightManager::Init() { TellMachines(state); }

void LightManager::SetUpDefaults() {
    colorCurves = object().Get<ColorCurvesParms>();
    channelMixer = object().Get<ChannelMixerParms>();
}

bool LightManager::IsMark(const std::string& id) const { return CollectionData::instance().IsMarkedItem(id); }

// Entries for the coming light win over those for the going one, and within a list the first match
// wins. If nothing matches, a default LerpTimeLine comes back, so callers need no check.
LightManager::LerpTimeLine LightManager::GetEnterOrExitSetting(SceneState to, SceneState from) const {
    for (auto& line : enterSetting)
        if (line.applyState == to) return line;
    for (auto& line : exitSetting)
        if (line.applyState == from) return line;
    return {};
}

// ---- a change -------------------------------------------------------------------------------------------------------

void LightManager::SetFirstSceneState(SceneState target, float duration, float delay, const std::string& markId) {
    // A refused request is dropped, not kept for later.
    if (isPlaying) {
        LightManagerLog("Light -> curernt is playing !");
    } else if (target != state || !isSetted) {
        // state starts as Daytime before any light has been set. isSetted therefore lets a first
        // request for Daytime through, which would otherwise pass for no change.
        SetSceneState(target, duration, delay, markId);
    } else if (LightManagerLog) {
        engine::LogInfo(fmt::format("Light -> 传入了相同的状态 {} 传入时间 {} 二段Delay {}, markId {}", NameOf(state),
                                    duration, delay, markId));
    }
}

void LightManager::SetSceneState(SceneState target, float duration, float delay, const std::string& markId) {
    // Has to come before state is overwritten, since the old light is the key into exitSetting.
    auto line = GetEnterOrExitSetting(target, state);
    LightManagerLog("Light -> {} -> {}, 是否首次 {}, 传入时间 {} 二段Delay {}, markId {} mark {}, 作用区间 Light -> {}",
                    NameOf(state), NameOf(target), isSetted, duration, delay, markId, IsMark(markId),
                    line.lightArea.GetInfo("f1"));
    isSetted = true;
    state = target;
    TellMachines(state);

    // An empty mark never counts as seen. A seen one brings duration and delay to 0, so the same
    // steps below run without a blend. Otherwise the change counts as playing only while the
    // component is on, in keeping with OnDisable, which clears the flag.
    bool wasSeen = !markId.empty() && IsMark(markId);
    if (wasSeen)
        duration = delay = 0;
    else
        isPlaying = IsOn();
    if (colorCurves) colorCurves->FadeWithGlobal(duration, line.colorCurveArea);
    if (channelMixer) channelMixer->FadeWithGlobal(duration, line.channelMixerArea);
    for (auto& machine : firstStepArray) {
        if (!machine) continue;
        // The variables go in before "Begin" is entered, so that the state finds the new values.
        // With a duration of 10 and a lightArea from 0.2 to 0.6, a machine gets Delay 2 and
        // duration 4.
        FSM::SetFloat(machine, "Delay", duration * line.lightArea.min);
        FSM::SetFloat(machine, VarName_Duration, duration * line.lightArea.Length());
        FSM::SetString(machine, VarName_MarkId, markId);
        FSM::SetState(machine, "Begin");
    }
    // The second step counts its delay from here, whatever part of the duration the time line
    // gives to the lights.
    Start(DoSecondStep(delay));
    // Set before the event is raised, so that listeners who ask for lastDuration get this change's
    // value and not the one before.
    lightDuration = duration * line.lightArea.Length();
    eventOnSceneState.Raise(state);
}

Routine LightManager::DoSecondStep(float wait) {
    if (wait > 0) co_await Seconds(wait);
    for (auto& machine : secondStepArray)
        if (machine) FSM::SetState(machine, "Begin");
    // The flag follows the delay, not the duration: a change of 7 s with a delay of 3 accepts a
    // new request after 3 s.
    isPlaying = false;
}

void LightManager::ForceReset() {
    // Goes past SetFirstSceneState on purpose of the flag: a change under way can't refuse the
    // reset.
    if (!HasInstance() || instance()->state == SceneState::Daytime) return;
    instance()->SetSceneState(SceneState::Daytime, 0, 0, "");
    engine::LogInfo("强制设置LightManager");
}

// ---- the machine for everything else --------------------------------------------------------------------------------

void LightManager::RecordValue() {
    // Without a machine the values remembered earlier stay as they are.
    if (!fsmGlobalLight) return;
    preGlobalDuration = FSM::GetFloat(fsmGlobalLight, VarName_Duration);
    preGlobalMarkId = FSM::GetString(fsmGlobalLight, VarName_MarkId);
}

void LightManager::SetGlobalLightParm(float duration, const std::string& markId) {
    FSM::SetFloat(fsmGlobalLight, VarName_Duration, duration);
    FSM::SetString(fsmGlobalLight, VarName_MarkId, markId);
}

void LightManager::SetGlobalLightState(const std::string& stateName) {
    if (!fsmGlobalLight) return;
    // First the variable, then the state that is to find it.
    FSM::SetString(fsmGlobalLight, VarName_CurSceneState, stateName);
    FSM::SetState(fsmGlobalLight, "Call");
}

// ---- those who listen -----------------------------------------------------------------------------------------------

bool LightListener::DataInfo::Contains(SceneState light) const {
    // Matched by name, because the values of State are bits for the mask. A light must be spelled
    // the same in both enums to be found.
    return state.Contains(EnumTools::ConvertStringToEnum<State>(NameOf(light)));
}

void LightListener::SetUpDefaults() {
    Infos = {{engine::MaskOf<State>::Of({State::Daytime, State::Cloudy}), {}},
             {engine::MaskOf<State>::Of({State::Nighttime, State::HeavyCloudy}), {}}};
}

// Only subscribes. The light that holds at this moment is not reported, unlike when the component
// is switched on again later.
void LightListener::OnFirstFrame() {
    LoginEvent();
    isInit = true;
}

void LightListener::OnEnable() {
    // Before the first frame OnFirstFrame has yet to subscribe, so this does nothing.
    if (!isInit) return;
    LoginEvent();
    if (LightManager::HasInstance()) OnState(LightManager::instance()->sceneState());
}

void LightListener::LoginEvent() {
    // listening holds the handle of the subscription, 0 meaning none. Without this check a second
    // call would subscribe twice, and the first handle would be lost.
    if (listening) return;
    listening = LightManager::eventOnSceneState.Add(*this, [this](SceneState state) { OnState(state); });
}
// Clears the handle in the same go, so that the next LoginEvent subscribes anew.
void LightListener::LogoutEvent() { LightManager::eventOnSceneState.Remove(std::exchange(listening, 0)); }

void LightListener::OnState(SceneState state) {
    // Order matters where masks overlap, as only the first match is raised. With the defaults,
    // Cloudy raises the first entry.
    auto info = std::ranges::find_if(Infos, [&](auto& one) { return one.Contains(state); });
    (info == Infos.end() ? onOtherState : info->onStateEnter).Raise();
}

REGISTER(GameFlow::LightManager)
REGISTER(GameFlow::LightListener)

}  // namespace GameFlow
