/*
 * Judges a press by how far the egg leans at that moment. Load begins the first try, and either
 * verdict stops further presses until Begin. A hit reports the count of misses, a miss tells the
 * listener.
 */
#include "puzzles/stand_egg.h"

#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"

namespace Puzzle {

void StandEggCtrl::Load(Finished completed, std::function<void()> failed) {
    onComplete = std::move(completed);
    eventOnFailed = std::move(failed);
    tryCount = 0;
    Begin();
}

void StandEggCtrl::Begin() {
    isPlaying = true;
    PM_Extensions::SetState(fsm, "Begin");
}

void StandEggCtrl::OnClick() {
    if (isPlaying && inputState()) Check() ? DoSuccess() : Failed();
}

bool StandEggCtrl::Check() const {
    // The angle is read as 0 to 360, so upright has two sides: with a range of 1, 0.4 and 359.5
    // stand, 2 falls.
    float angle = egg->Angles().z;
    return angle <= range || angle >= 360 - range;
}

void StandEggCtrl::DoSuccess() {
    isPlaying = false;
    KeepOpen();
    PM_Extensions::SetState(fsm, "Success");
    onSuccessed.Raise(tryCount);
}

void StandEggCtrl::Failed() {
    isPlaying = false;
    tryCount++;
    PM_Extensions::SetState(fsm, "Failed");
    if (auto tell = eventOnFailed) tell();  // last: the listener may begin the next try
}

void TapOpenStandEgg::OnClickOpenPanel() {
    curPanel->Load(Finish(), Told([this] { OnFailed(); }));
}

REGISTER(Puzzle::StandEggCtrl)
REGISTER(Puzzle::TapOpenStandEgg)

}  // namespace Puzzle
