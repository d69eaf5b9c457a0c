/*
 * Holds the parts of the tweeners that go beyond reading and writing one field: moving between the
 * poses of other objects, starting ready-made effects, and fading a text in by groups of
 * characters. The pose tweeners read their goals again at each step. The text tweener only stores
 * its value in Write; a paint listener turns it into opacity.
 */
#include "animation/tweeners.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/render/draw_list.h"

namespace QvTool {

using engine::LerpUnclamped, engine::Pose;

// Position and turn are those in the scene, the scale is the one in the parent's space.
static Pose PoseOf(const Object& object) { return {object.Position(), object.Rotation(), object.LocalScale()}; }

static void Place(Object& moved, const Pose& from, const Pose& to, float factor) {
    moved.SetPosition(LerpUnclamped(from.position, to.position, factor));
    moved.SetRotation(Slerp(from.rotation, to.rotation, factor));
    moved.SetLocalScale(LerpUnclamped(from.scale, to.scale, factor));
}

void TweenTransform::Apply(float factor) {
    auto target = cachedScript();
    if (!target || !to) return;
    // Kept from the first step on, because the target's own pose changes with each step and would
    // shift the start.
    if (!first) first = PoseOf(*target);
    Place(*target, from ? PoseOf(*from) : *first, PoseOf(*to), factor);
    // This tests the eased factor, so a curve has to end at exactly 1 for the change of parent.
    if (factor == 1 && parentWhenFinished) target->SetParent(to.Get());
}

void TweenRectTransform::Apply(float factor) {
    auto target = cachedScript();
    if (!target || !from || !to) return;
    Place(target->object(), PoseOf(from->object()), PoseOf(to->object()), factor);
    target->SetSize(LerpUnclamped(from->Size(), to->Size(), factor));
}

Ref<TweenFOV> TweenFOV::Begin(Object& camera, float duration, float to) {
    auto tweener = QvTweenExtension::Begin<TweenFOV>(camera, duration, 0);
    tweener->from = tweener->value();
    tweener->to = to;
    // ResetToEnd writes the goal at once, so `from` and `to` have to be set before.
    if (duration <= 0) tweener->ResetToEnd();
    return tweener;
}

Ref<TweenShadowAlpha> TweenShadowAlpha::AddEffect(Ref<engine::Graphic> shadow, float duration) {
    auto& tweener = shadow->object().Add<TweenShadowAlpha>();
    tweener.SetTweenParam(QvTweenParams(duration, QvTweenStyle::PingPong));
    tweener.SetCachedScript(shadow);
    tweener.to = 1;
    // Playing takes a step at once, so the target and `to` have to be set before.
    tweener.PlayForward();
    return tweener;
}

// ---- texts ----------------------------------------------------------------------------------------------------------

void TweenTextEffectAlpha::Write(engine::Text& text, const float& value) {
    current = value;
    // One listener is enough for a text: a second one would multiply the opacity twice.
    if (shown == Ref(text)) return;
    if (shown) shown->onPaint.Remove(effect);
    shown = text;
    effect = text.onPaint.Add(*this, [this](std::vector<engine::Vertex>& corners) {
        for (std::size_t i = 0; i < corners.size(); i++) {
            auto& alpha = corners[i].colour[3];
            // Six corners make a character, so corner 13 belongs to character 2. Multiplying keeps
            // the colour's own opacity: 200 at 0.5 gives 100.
            alpha = std::uint8_t(float(alpha) * Opacity(int(i / 6)));
        }
    });
}

float TweenTextEffectAlpha::Opacity(int character) const {
    float opacity = 1;
    for (int i = 0; tableEffect && i < tableEffect.Count(); i++) {
        auto& [start, lenght, range] = tableEffect[i];
        if (character < start || character >= start + lenght) continue;
        // In a range from 0.2 to 0.6 the value 0.3 gives 0.25. A range without length has nothing
        // to divide by, so its group appears whole at `min`.
        opacity =
            range.Length() == 0 ? float(current >= range.min) : engine::InverseLerp(range.min, range.max, current);
    }
    return opacity;
}

REGISTER(QvTool::TweenPosition)
REGISTER(QvTool::TweenPositionTo)
REGISTER(QvTool::TweenPositionAdd)
REGISTER(QvTool::TweenSlerpPosition)
REGISTER(QvTool::TweenSlerpPositionTo)
REGISTER(QvTool::TweenRotation)
REGISTER(QvTool::TweenRotationTo)
REGISTER(QvTool::TweenRotationAdd)
REGISTER(QvTool::TweenScale)
REGISTER(QvTool::TweenScaleTo)
REGISTER(QvTool::TweenScaleAdd)
REGISTER(QvTool::TweenTransform)
REGISTER(QvTool::TweenTransformTo)
REGISTER(QvTool::TweenRectTransform)
REGISTER(QvTool::TweenCanvasGroup)
REGISTER(QvTool::TweenCanvasGroupTo)
REGISTER(QvTool::TweenGraphicAlpha)
REGISTER(QvTool::TweenGraphicAlphaTo)
REGISTER(QvTool::TweenUIShadowAlpha)
REGISTER(QvTool::TweenShadowAlpha)
REGISTER(QvTool::TweenFOV)
REGISTER(QvTool::TweenTextEffectAlpha)

}  // namespace QvTool
