/*
 * Steps through the frames of a clip and leaves it to the subclass to show them. Each start goes
 * through SetIsPlaying, and OnUpdate then moves on through SetCurIndex, which also wraps or ends
 * the play. A picture's time is its length in samples divided by the clip's rate.
 */
#include "animation/frame_animators.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

int FrameAnimClip::FrameLenght() const {
    int sum = 0;
    for (auto& frame : frameDatas) sum += frame.lenght;
    return sum;
}

const FrameAnimClip* FrameAnimCollection::GetClip(const std::string& wanted) const {
    for (auto& clip : clips)
        if (clip.clipName == wanted) return &clip;
    engine::LogWarning("Don't find clip the name is " + wanted);
    return nullptr;
}

// ---- playing --------------------------------------------------------------------------------------------------------

void FrameAnimatorBase::Play(const FrameAnimClip* clip, bool loop) {
    curClip = clip;
    Play(loop);
}

void FrameAnimatorBase::Play(bool loop) {
    isLoop = loop;
    isReverse = false;
    SetIsPlaying(true);
}

void FrameAnimatorBase::PlayReverse(bool loop) {
    isLoop = loop;
    isReverse = true;
    SetIsPlaying(true);
}

void FrameAnimatorBase::SetIsPlaying(bool playing) {
    // A start that fails below, without a clip or without frames, thus leaves the animator
    // stopped.
    mPlaying = false;
    if (!playing) return;
    if (!curClip) return engine::LogInfo("clip is null", object());
    if (curClip->frameDatas.empty()) return;
    // Before the first frame is entered, as this hook may put the target back to where it stood.
    OnPlayStart(*curClip);
    SetCurIndex(isReverse ? curClip->FrameCount() - 1 : 0);
    mPlaying = true;
}

float FrameAnimatorBase::Delta() const { return ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta; }

void FrameAnimatorBase::OnUpdate() {
    if (!mPlaying) return;
    timeParam += Delta();
    if (timeParam < nextParam) return;
    timeParam -= nextParam;
    SetCurIndex(mIndex + (isReverse ? -1 : 1));
}

void FrameAnimatorBase::SetCurIndex(int index) {
    int count = curClip ? curClip->FrameCount() : 0;
    if (index < 0 || index >= count) {
        if (!isLoop || count == 0) {
            // Cleared before the hook, so that OnPlayDone can begin a new play. mIndex stays on
            // the last picture shown.
            mPlaying = false;
            return OnPlayDone(curClip);
        }
        index = index < 0 ? count - 1 : 0;
    }
    // The index alone is not enough: frame 0 of another clip must still be entered.
    if (index == mIndex && entered == curClip) return;
    mIndex = index;
    entered = curClip;
    frame = curClip->frameDatas[std::size_t(index)];
    OnEnterFrame(frame);
    timeParam = 0;
    // With a length of 2 at 10 samples a second it stays 0.2 seconds; a length of 0 lets the next
    // update move on.
    nextParam = curClip->GetFrameTime(frame.lenght);
}

REGISTER(QvTool::FrameAnimCollection)
REGISTER(QvTool::ImageFrameAnimator)
REGISTER(QvTool::SpriteRendererFrameAnimator)

}  // namespace QvTool
