/*
 * Takes a group of pictures through the rows of a colour table. Targets enter themselves, while
 * enabled, in a map that all managers share, keyed by group name; a manager looks up its group
 * there whenever it writes a colour. FsmToStep either writes the colour straight away or hands
 * start, goal and duration to the state machine.
 */
#include "presentation/colour_steps.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"

// ---- the steps ------------------------------------------------------------------------------------------------------

void SprColorManager::FsmToStep(int step) {
    // Tests and clears the flag in one go, so that just the first call jumps.
    if (std::exchange(isFirstSet, false)) return SetToStep(step);
    auto info = GetColorInfo(step);
    // All three values go in before the state is entered, so that a fade reading them on entry
    // finds the new ones.
    SetFSMFromValue(fromColor);
    SetFsmToValue(info.color);
    SetFSMFadeTime(info.fadeTime);
    PM_Extensions::SetState(fsm, "Fade");
}
void SprColorManager::SetToStep(int step) {
    // The range is tested here as well, since GetColor would answer an unknown step with an
    // all-zero colour; this way the pictures stay as they are.
    if (step >= 1 && tableColorInfo && step <= tableColorInfo.Count()) SetColor(GetColor(step));
}
void SprColorManager::SetColor(Colour colour) {
    if (auto* targets = GetTargets())
        for (auto& one : *targets)
            if (one) one->SetColor(colour);
    // Kept up to date during a fade too, so a step asked for halfway starts from the colour then
    // in view.
    fromColor = colour;
}

SprColorManager::ColorInfo SprColorManager::GetColorInfo(int step) const {
    // Steps count from 1 and rows from 0: step 2 reads tableColorInfo[1].
    if (step >= 1 && tableColorInfo && step <= tableColorInfo.Count()) return tableColorInfo[step - 1];
    engine::LogInfo("Don't find color info , setp :" + std::to_string(step), object());
    return {};
}

void SprColorManager::SetFSMFadeTime(float value) { PM_Extensions::SetFloat(fsm, "fadeTime", value); }
void SprColorManager::SetFSMColor(std::string_view name, Colour value) { PM_Extensions::SetColor(fsm, name, value); }

// ---- who takes part -------------------------------------------------------------------------------------------------

void SprColorManager::AddTarget(SprColorTarget& target) {
    dictTarget[ConvertName(target.GroupName())].push_back(target);
}
void SprColorManager::RemoveTarget(SprColorTarget& target) {
    // Searches under the present groupName, so that name must not change while the target is on.
    auto group = dictTarget.find(ConvertName(target.GroupName()));
    if (group == dictTarget.end()) return;
    std::erase(group->second, Ref<SprColorTarget>(target));
    // No empty list stays behind, which lets GetTargets answer null for a group without members.
    if (group->second.empty()) dictTarget.erase(group);
}
const SprColorManager::Targets* SprColorManager::GetTargets() const {
    auto group = dictTarget.find(managerName);
    return group == dictTarget.end() ? nullptr : &group->second;
}

void SprColorTarget::SetColor(engine::Colour colour) {
    if (sprite) sprite->colour = colour;
}
void SprColorTarget::OnEnable() { SprColorManager::AddTarget(*this); }
void SprColorTarget::OnDisable() { SprColorManager::RemoveTarget(*this); }

REGISTER(SprColorManager)
REGISTER(SprColorTarget)
