#pragma once
#include <string>

#include "engine/animation/animator.h"
#include "engine/maths/curve.h"

/// Small operations on animators, their clips, and curves. The clips are the animator's own: what is added to one never
/// reaches another object.
namespace QvTool::QvExtension {

using engine::Animator, engine::ClipPlayer;

inline bool HasState(const Animator& animator, const std::string& state, int layer = 0) {
    return animator.HasState(state, layer);
}
ClipPlayer* GetRuntimeClip(Animator&, const std::string& clipName);  ///< None, with an error line, if it has no such.
inline ClipPlayer* GetCurrentClip(Animator& animator, int layer = 0) { return animator.CurrentClip(layer); }
inline ClipPlayer* GetRuntimeCurrentClip(Animator& animator, int layer = 0) { return animator.CurrentClip(layer); }
bool IsPlaying(Animator&, int layer = 0);  ///< A looping clip always does.
bool IsPlaying(Animator&, const std::string& stateName, int layer = 0);
inline std::size_t StateHash(std::string_view stateName) { return std::hash<std::string_view>()(stateName); }
bool IsPlaying(Animator&, std::size_t stateHash, int layer);

/// Calls an operation of the animator's object each time the clip ends. A clip has one such call: another name takes
/// its place.
void AddFinishEventToAnimationClip(ClipPlayer*, const std::string& functionName);
bool AddFinishEvent(Ref<Animator>, const std::string& clipName, const std::string& functionName);
void RemoveFinishEvent(ClipPlayer*);
void RemoveFinishEvent(Ref<Animator>, const std::string& clipName);

engine::CurveKey GetKeyframe(const engine::Curve&, int index);  ///< The last one past the end.
void InsertKeyFrame(engine::Curve&, int len);  ///< So many more keys, each in the middle of the widest gap.

}  // namespace QvTool::QvExtension
