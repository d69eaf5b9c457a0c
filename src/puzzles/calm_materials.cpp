/*
 * Switches a scene's pictures between a plain material and their own. The controller boils the
 * scene's start, an opening window and the closing event down to one flag, and only a change of
 * that flag goes out to the items. An item notes whether it owes itself the effect, so lifting the
 * plain material gives the effect back just to those that wore it or asked for it meanwhile.
 */
#include "puzzles/calm_materials.h"

#include "engine/names/register.h"
#include "puzzles/framework/panel.h"
#include "scene_play/scene_camera.h"
#include "tool_core/platform.h"
#include "ui/popup_windows.h"

namespace GameFlow {

using Material = std::shared_ptr<engine::Material>;
using QvTool::PlatformBaseMono, QvTool::UIPopupWindowCtrl, QvTool::UIPopupWindowPanel;

// ---- when -----------------------------------------------------------------------------------------------------------

bool FlipGameMatCtrl::EnablePlatform() { return PlatformBaseMono::IsMobiles() || X::IsEditor(); }

void FlipGameMatCtrl::SetUpDefaults() { arrayItems = object().GetAllBelow<FlipGameMatItemBase>(engine::Search::All); }

void FlipGameMatCtrl::OnFirstFrame() {
    if (!EnablePlatform()) return;
    UIPopupWindowCtrl::LoginWindowPanel(*this,
                                        [this](auto previous, auto current) { OnPanelChange(previous, current); });
    SetCurReplaceDefault(true);
    Start([this]() -> Routine {
        // Without a camera there is no tween to wait for, so the condition holds at once.
        co_await Until([] { return !RTS_Camera::HasInstance() || RTS_Camera::instance()->tweenLoadIsFinish; });
        SetCurReplaceDefault(false);
    });
}

/// Behind some puzzles the scene stays as it is.
void FlipGameMatCtrl::OnPanelChange(Ref<UIPopupWindowPanel>, Ref<UIPopupWindowPanel> current) {
    // A null window changes nothing here; the way back leads through OnClosePanelAndFieldDone.
    if (current && !Puzzle::PuzzlePanelBase::SceneStaysSharp()) SetCurReplaceDefault(true);
}
void FlipGameMatCtrl::OnClosePanelAndFieldDone() {
    if (EnablePlatform()) SetCurReplaceDefault(false);
}
void FlipGameFieldCloseEvent::OnFieldDone() {
    if (FlipGameMatCtrl::HasInstance()) FlipGameMatCtrl::instance()->OnClosePanelAndFieldDone();
}

void FlipGameMatCtrl::SetCurReplaceDefault(bool replace) {
    // A second window over the first asks for true again and ends here, so the items aren't
    // touched twice.
    if (std::exchange(replaceDefault, replace) == replace) return;
    for (auto& one : arrayItems)
        if (one) replace ? one->SetToDefaultMat(defaultMat) : one->ResetToEffectState();
}

// ---- what -----------------------------------------------------------------------------------------------------------

void FlipGameMatItemBase::Record() {
    if (!std::exchange(isRecord, true)) OnRecord();
}
void FlipGameMatItemBase::Wear(bool effect, Material material) {
    curIsEffect = effect;
    OnSetMat(std::move(material));
}

void FlipGameMatItemBase::SetToDefaultMat(Material plain) {
    Record();
    // Adds to the note instead of overwriting it: on a second call curIsEffect is already false,
    // and a plain assignment would forget the effect.
    needSetToEffect |= curIsEffect;
    Wear(false, std::move(plain));
}
// While the plain material rules, the wish is only noted, and ResetToEffectState fulfils it.
// Without a controller the effect is worn at once.
void FlipGameMatItemBase::SetToEffectMat() {
    Record();
    if (FlipGameMatCtrl::HasInstance() && FlipGameMatCtrl::instance()->IsDiableEffect())
        needSetToEffect = true;
    else if (!curIsEffect)
        Wear(true, effectMaterial);
}
void FlipGameMatItemBase::ResetToEffectState() {
    Record();
    // Reading the note also clears it, so a repeated call does nothing.
    if (std::exchange(needSetToEffect, false)) Wear(true, effectMaterial);
}

void FlipGameMatItem::OnSetMat(Material material) {
    if (sprRen) sprRen->material.Set(material);
}
void FlipGameMatArrayItem::OnSetMat(Material material) {
    for (auto& one : renderers)
        if (one) one->material.Set(material);
}

REGISTER(GameFlow::FlipGameMatCtrl)
REGISTER_NAMED("GameFlow._FlipGameMatItem", FlipGameMatItemBase)
REGISTER(GameFlow::FlipGameMatItem)
REGISTER(GameFlow::FlipGameMatArrayItem)
REGISTER(GameFlow::FlipGameFieldCloseEvent)

}  // namespace GameFlow
