/*
 * Spreads one opacity over many pictures and switches colliders off where the opacity is 0. A
 * change of the field is noticed by comparing it with the value applied last, and OnAlphaChange
 * then passes it on, first to the pictures and in the derived class also to their colliders.
 * ReInit has to gather the pictures before the colliders, since these are looked up on the
 * pictures' objects.
 */
#include "presentation/sprite_alpha.h"

#include "engine/names/register.h"

namespace QvTool {

void SprRendersAlphaCtrl::SetAlpha(float wanted) {
    alpha = wanted;
    DoUpdate();
}
void SprRendersAlphaCtrl::DoUpdate() {
    // The new value is noted before the call, so an unchanged opacity costs one comparison per
    // frame.
    if (std::exchange(ma, alpha) != alpha) OnAlphaChange();
}

void SprRendersAlphaCtrl::ReInit() {
    SpriteSet::ReInit();
    engine::LogInfo("Re Init ", object());
}
void SprRendersAlphaCtrl::OnAlphaChange() {
    ForEachPicture([this](auto& one) { one.colour.a = alpha; });
}
void SprRendersAlphaCtrl::OnFirstFrame() {
    SpriteSet::OnFirstFrame();
    ma = alpha;
    OnAlphaChange();  // in any case: it may have been set before there was anybody to tell
}

void SprRendersAlpha_Collider2DCtrl::ReInit() {
    SprRendersAlphaCtrl::ReInit();
    // Emptied first, or a second gathering would list each collider twice.
    colliders.clear();
    ForEachPicture([this](auto& one) {
        if (auto collider = one.object().template Get<engine::Collider>()) colliders.push_back(collider);
    });
}
void SprRendersAlpha_Collider2DCtrl::OnAlphaChange() {
    SprRendersAlphaCtrl::OnAlphaChange();
    // Only exactly 0 switches them off; at 0.01 they still react.
    for (auto& one : colliders)
        if (one) one->SetEnabled(alpha != 0);
}

void SpriteRenCollider2DCtrl::SetUpDefaults() {
    spriteRenderer = object().Get<engine::SpriteRenderer>();
    collider2d = object().Get<engine::Collider>();
}
void SpriteRenCollider2DCtrl::OnFirstFrame() {
    if (!spriteRenderer || !collider2d) SetEnabled(false);
}
void SpriteRenCollider2DCtrl::OnLateUpdate() {
    if (!spriteRenderer || !collider2d) return;
    float alpha = spriteRenderer->colour.a;
    // Acts on a change only, so between changes the collider's state is left alone.
    if (std::exchange(preAlpha, alpha) != alpha) collider2d->SetEnabled(alpha != 0);
}

void QvGroupSprRendersAlphaCtrl::SetAlpha(const std::string& group, float alpha) {
    ForEach(Members(group), [&](auto& member) {
        if (member.target) member.target->SetAlpha(alpha);
    });
}

REGISTER(QvTool::SprRendersAlphaCtrl)
REGISTER(QvTool::SprRendersAlpha_Collider2DCtrl)
REGISTER(QvTool::SpriteRenCollider2DCtrl)
REGISTER(QvTool::QvGroupSprRendersAlphaCtrl)
REGISTER(QvTool::QvGroupSprRendersAlphaCtrl_SetAlpha)

}  // namespace QvTool
