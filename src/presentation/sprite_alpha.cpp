#include "presentation/sprite_alpha.h"

#include "engine/names/register.h"

namespace QvTool {

void SprRendersAlphaCtrl::SetAlpha(float wanted) {
    alpha = wanted;
    DoUpdate();
}
void SprRendersAlphaCtrl::DoUpdate() {
    if (std::exchange(ma, alpha) != alpha) OnAlphaChange();
}

void SprRendersAlphaCtrl::ReInit() {
    sprite = object().GetAllBelow<engine::SpriteRenderer>(engine::Search::All);
    reInitOnStart = false;
    engine::LogInfo("Re Init ", object());
}
void SprRendersAlphaCtrl::OnAlphaChange() {
    for (auto& one : sprite)
        if (one) one->colour.a = alpha;
}
void SprRendersAlphaCtrl::OnFirstFrame() {
    if (reInitOnStart) ReInit();
    DoUpdate();
}

void QvGroupSprRendersAlphaCtrl::SetAlpha(const std::string& group, float alpha) {
    ForEach(Members(group), [&](auto& member) {
        if (member.target) member.target->SetAlpha(alpha);
    });
}

REGISTER(QvTool::SprRendersAlphaCtrl)
REGISTER(QvTool::QvGroupSprRendersAlphaCtrl)
REGISTER(QvTool::QvGroupSprRendersAlphaCtrl_SetAlpha)

}  // namespace QvTool
