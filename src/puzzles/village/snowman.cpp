/*
 * Lets parts be dropped one after another and judges their order when there are as many as steps.
 * A dropped part joins curDragers at once, glides to its place, and there gives way to the right
 * or wrong picture if its step has one. A wrong order raises onFailed and may start over; the
 * right one frees the camera and closes the game.
 */
#include "puzzles/village/snowman.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "scene_play/scene_camera.h"
#include "tool_core/time/game_clock.h"

namespace Puzzle {

Ref<Object> SnowmanCtrl::Config::GetPlacePos(bool isRight) const {
    auto& picture = isRight ? rightObj : wrongObj;
    return picture ? picture : placePos;
}

void SnowmanCtrl::Config::Replace(const Ref<Object>& picture) const {
    if (!picture) return;
    picture->SetActive(true);
    if (sortDrager) sortDrager->object().SetActive(false);
}

void SnowmanCtrl::BeginGame() {
    SetCamInput(false);
    ResetToBegin();
}

void SnowmanCtrl::ResetToBegin() {
    // Emptying the list also stops moves still under way, whose callbacks look for their part in
    // it.
    curDragers.clear();
    for (auto& step : config) {  // a part that is off couldn't be put back
        step.sortDrager->object().SetActive(true);
        for (auto& picture : {step.rightObj, step.wrongObj})
            if (picture) picture->SetActive(false);
    }
    // At least one step is needed, as at throws on an empty config.
    Open({config.at(0).sortDrager});
}

void SnowmanCtrl::OnDrop(Ref<DragTrigger> part) {
    curDragers.empty() ? soundPut1.Play(volumePut1) : soundPut2.Play(volumePut2);
    // Measured before the part joins the list, so that it rests on those below: after heights 2
    // and 1.5 it goes to 3.5.
    float top = Top();
    curDragers.push_back(part);

    bool isRight = curConfig().IsRightPlace(part);
    auto step = GetConfig(part);
    auto place = step.GetPlacePos(isRight);
    if (step.height > 0 && place != step.placePos) place->SetLocalPosition({0, top, 0});
    auto from = part->object().Position(), to = place->Position();
    StaticQvTimeCount::DoQvTimeCount(part, moveTime, [=, self = Ref(*this)](float time, float sum) {
        if (!self || !std::ranges::count(self->curDragers, part)) return;  // the game has begun anew
        part->object().SetPosition(Lerp(from, to, engine::Fraction(time, sum)));
        if (time < sum) return;
        isRight ? step.ActiveRightObj() : step.ActiveWrongObj();
        // A part that lands while a newer one is still moving leaves the check to that one.
        if (part == self->curDragers.back()) self->Check();
    });
}

SnowmanCtrl::Config SnowmanCtrl::GetConfig(const Ref<DragTrigger>& part) const {
    auto found = std::ranges::find(config, part, &Config::sortDrager);
    return found == config.end() ? Config() : *found;
}

/// Of what has been built so far.
float SnowmanCtrl::Top() const {
    float top = 0;
    for (auto& part : curDragers) top += GetConfig(part).height;
    return top;
}

void SnowmanCtrl::Check() {
    if (curDragers.size() != config.size()) return;
    // Compared pair by pair: the part dropped first has to be that of the first step, and so on.
    if (!std::ranges::equal(curDragers, config, {}, {}, &Config::sortDrager)) {
        onFailed.Raise();
        if (resetOnFailed) ResetToBegin();
        return;
    }
    onFinished.Raise();
    SetCamInput(true);
    Close();
}

void SnowmanCtrl::SetCamInput(bool on) const {
    if (isLockCam && RTS_Camera::HasInstance()) RTS_Camera::instance()->SetCamInput(on);
}

REGISTER(Puzzle::SnowmanCtrl)

}  // namespace Puzzle
