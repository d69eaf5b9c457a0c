/*
 * Starts animator states on layer 0, on request or from the enable and first-frame hooks. Each
 * start first checks that the object is active. The flags choose whether a hook starts the default
 * state, and from which moment.
 */
#include "presentation/animation_player.h"

#include "engine/data/random.h"
#include "engine/names/register.h"

namespace QvTool {

void QvAnim::Play(const std::string& name) {
    if (object().Active()) anim->Play(name, 0, 0);
}
void QvAnim::PlayRandomNormalizedTime(const std::string& name) {
    if (object().Active()) anim->Play(name, 0, engine::random.Range(0.0f, 1.0f));
}
// An empty default name is skipped, so no state is asked for.
void QvAnim::PlayDefault() {
    if (!defaultAnimName.empty()) Play(defaultAnimName);
}

void QvAnim::SetUpDefaults() { anim = object().Get<engine::Animator>(); }
void QvAnim::OnCreate() {
    if (!anim) SetUpDefaults();  // the animator may come after it
}
void QvAnim::OnEnable() {
    if (playOnEnable) PlayDefault();
}
void QvAnim::OnFirstFrame() {
    if (playOnStart) randomNormalizedOnStart ? PlayRandomNormalizedTime(defaultAnimName) : PlayDefault();
    if (setSpeedOnStart) SetSpeed();
}

REGISTER(QvTool::QvAnim)

}  // namespace QvTool
