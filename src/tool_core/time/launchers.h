#pragma once
#include <functional>

#include "engine/object/ref.h"

/// Calls back later, on the main thread, without a component. Nothing can cancel a launcher, and it still calls back
/// when its owner has been destroyed; only an owner that was none at the call skips it. Callbacks test what they touch.
namespace QvTool::QvExtension {

using Action = std::function<void()>;
using Progress = std::function<void(float seconds)>;

void LaunchForEndOfFrame(engine::AnyRef t, Action);                 ///< In the next frame, never inside the call.
void LaunchForWaitFrame(engine::AnyRef t, int frameCount, Action);  ///< 0 calls back inside the call.
void LaunchForWaitGameTime(engine::AnyRef t, float time, Action);   ///< Scaled seconds; 0 inside the call.
void LaunchForWaitSecond(engine::AnyRef t, float second, Action);   ///< Real seconds, in whole milliseconds.
void LaunchAfterWait(engine::AnyRef t, float second, bool isIgnoreTimeScale, Action);  ///< True: real. False: scaled.

// With 0 at once, then with the elapsed time in every frame, last with exactly `time`.
void LaunchForGameTime(engine::AnyRef t, float time, Progress);  ///< Scaled time.
void LaunchForUnscaleTime(engine::AnyRef t, float time, Progress);
void LanuchForWait(engine::AnyRef t, float second, bool isIgnoreTimeScale,
                   Progress);  ///< True: scaled. False: unscaled.

}  // namespace QvTool::QvExtension
