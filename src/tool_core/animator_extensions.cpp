/*
 * Looks up an animator's clips, tells whether it is playing, sets the call at a clip's end, and
 * reads or adds curve keys. The overloads build on each other: those by name find the clip first,
 * and those by state first ask whether the layer plays at all.
 */
#include "tool_core/animator_extensions.h"

#include "engine/data/log.h"
#include "tool_core/tools.h"

namespace QvTool::QvExtension {

ClipPlayer* GetRuntimeClip(Animator& animator, const std::string& name) {
    auto* clip = animator.FindClip(name);
    if (!clip)
        engine::LogError(
            "Don't find animation name :" + name + "\n使用此方法之前，请保证参数为Animator里面的动画名而非状态名",
            animator.object());
    return clip;
}

bool IsPlaying(Animator& animator, int layer) {
    auto* clip = GetCurrentClip(animator, layer);
    // A looping clip counts at any time; otherwise 0.4 of a round is playing and 1 is over.
    // Without a clip the time alone decides.
    return (clip && clip->Source().loop) || animator.NormalisedTime(layer) < 1;
}
bool IsPlaying(Animator& animator, const std::string& state, int layer) {
    return IsPlaying(animator, layer) && animator.StateName(layer) == state;
}
// `std::hash` values are only sure to agree within one run of the program, so take them from
// StateHash and don't store them.
bool IsPlaying(Animator& animator, std::size_t stateHash, int layer) {
    return IsPlaying(animator, layer) && StateHash(animator.StateName(layer)) == stateHash;
}

void AddFinishEventToAnimationClip(ClipPlayer* clip, const std::string& function) {
    if (clip) clip->callAtEnd = function;
}
bool AddFinishEvent(Ref<Animator> animator, const std::string& clipName, const std::string& function) {
    auto* clip = GetRuntimeClip(*animator, clipName);
    AddFinishEventToAnimationClip(clip, function);
    // True if the clip was found and the call set.
    return clip;
}

void RemoveFinishEvent(ClipPlayer* clip) { AddFinishEventToAnimationClip(clip, ""); }
void RemoveFinishEvent(Ref<Animator> animator, const std::string& clipName) {
    RemoveFinishEvent(GetRuntimeClip(*animator, clipName));
}

engine::CurveKey GetKeyframe(const engine::Curve& curve, int index) {
    auto& keys = curve.Keys();
    // Index 5 of three keys gives key 2. A negative index turns into a huge unsigned number and so
    // gives the last key too.
    return keys.empty() ? engine::CurveKey{} : keys.at(std::min(std::size_t(index), keys.size() - 1));
}

void InsertKeyFrame(engine::Curve& curve, int len) {
    std::vector<float> times;
    for (auto& key : curve.Keys()) times.push_back(key.time);
    // `times` mirrors the curve's keys, and each new time joins it, so the next search sees the
    // gap already split. Keys at 0, 1 and 4 first get one at 2.5.
    for (int i = 0, place = 0; i < len; i++) {
        float time = QvTools::GetCenterForMaxDis(times, place);
        // The value is read off the curve before the key goes in, so the new key lies on it.
        curve.AddKey(time, curve.Evaluate(time));
        times.insert(times.begin() + place, time);
    }
}

}  // namespace QvTool::QvExtension
