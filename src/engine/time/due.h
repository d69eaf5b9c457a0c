#pragma once
#include "engine/time/routine.h"

namespace engine {

void TakePosted();         ///< What is posted from now on waits for the next frame.
void RunDue();             ///< Posted calls, delayed calls and launched routines.
void RunLaunched(Moment);  ///< Launched routines alone.
void DropDue();            ///< Forgets them all.

}  // namespace engine
