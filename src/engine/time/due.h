#pragma once
namespace engine {

void RunDue();   ///< Posted calls, delayed calls and launched routines. Step 7 of the frame.
void DropDue();  ///< Forgets them all.

}  // namespace engine
