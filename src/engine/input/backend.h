#pragma once
// Between the devices and the machine. Real devices and those of tests report here; each report counts, in order, in
// the next input step, or in a later one if a press would be missed otherwise.
#include "engine/input/devices.h"

namespace engine {

inline std::uint64_t lastReport = 0;  ///< The number of the report that is being passed on.
inline double reportedAt = 0;         ///< When it came, in real time.

void Report(Control&, float value);  ///< A key, button or trigger.
void Report(Stick&, Vec2 value);
void ReportMouse(Vec2 windowPixels);
void ReportMousePlace(Vec2 windowPixels);  ///< The window has changed beneath it: no hand has moved it.
void ReportScroll(Vec2 notches);
void ReportTouch(std::int64_t finger, TouchPhase, Vec2 windowPixels);
void ReportGamepad(std::optional<GamepadFamily>);  ///< Another one from now on, or none. All its buttons are up.

// What the machine can be told.
void MoveSystemPointer(Vec2 windowPixels);
void Rumble(float lowMotor, float highMotor);  ///< Lasts a moment; told again in every frame.

}  // namespace engine
