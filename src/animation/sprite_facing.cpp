/*
 * Mirrors a sprite by comparing its object's x with preX every frameUpdate frames, or when UpdateX
 * is called; SetTrans writes both the mirroring and the new preX.
 */
#include "animation/sprite_facing.h"

#include "engine/names/register.h"
#include "engine/time/clock.h"

namespace ToolKit2D {

void Sprite2dTransSpriteRen::OnFirstFrame() {
    preX = object().Position().x;
    if (frameUpdate <= 0) SetEnabled(false);
}

void Sprite2dTransSpriteRen::OnUpdate() {
    if (frameUpdate > 0 && engine::now.frame % std::uint64_t(frameUpdate) == 0) UpdateX(object().Position().x);
}

void Sprite2dTransSpriteRen::UpdateX(float curX) {
    if (curX != preX) SetTrans(curX < preX);
}

void Sprite2dTransSpriteRen::SetTrans(bool isLeft) {
    // A picture drawn to the right that goes left is mirrored (false != true); one drawn to the
    // left that goes left is not.
    if (target) target->mirrored = isDefaultLeft != isLeft;
    preX = object().Position().x;
}

void Sprite2dTransSpriteRen::Rest() {
    if (target) SetTrans(isDefaultLeft);
}

void Sprite2dTransSpriteRen::SetTarget(Ref<engine::SpriteRenderer> next) {
    Rest();
    target = next;
}

void Sprite2dTransSpriteRen::EnableMono(float x) {
    SetEnabled(true);
    preX = x;
}

void Sprite2dTransSpriteRen::DisableMono() {
    Rest();
    SetEnabled(false);
}

REGISTER(ToolKit2D::Sprite2dTransSpriteRen)

}  // namespace ToolKit2D
