#pragma once
#include "engine/time/routine.h"

namespace engine {

void TakePosted();         ///< What is posted from now on waits for the next frame. Step 1 of the frame.
void RunDue();             ///< Posted calls, delayed calls and launched routines. Step 7 of the frame.
void RunLaunched(Moment);  ///< Launched routines alone.
void DropDue();            ///< Forgets them all.

}  // namespace engine
