/*
 * Runs the thunder scene's dialogue, an item hint and the eater's reactions. The dialogue is
 * reached through a static instance, so callers need no reference to it. The hint works out its
 * state anew at each item use, and the eater's refusal is a chain of delayed calls.
 */
#include "scenery/thunder.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "engine/time/launch.h"
#include "presentation/camera_shake.h"
#include "scene_play/item_manager.h"
#include "ui/popup_windows.h"

void JZDialog::Show() {
    if (instance) instance->PlayAnim();
}
void JZDialog::PlayAnim() {
    if (!anim) return;
    // Enabled before `Play`, because the animator may be switched off until now.
    anim->SetEnabled(true);
    anim->Play("Show", 0, 0);
    soundRef.Play();
}

void JZItemTip::OnFirstFrame() {
    GameFlow::ItemManager::eventOnUse.Add(
        *this, [this](ModelCollection* model, const std::string& markId) { OnItemChange(model, markId); });
    // The event tells only of later uses, so the first state is worked out here.
    Refresh();
}
void JZItemTip::Refresh() {
    has = std::ranges::any_of(ids, [](auto& id) { return CollectionData::instance().HasItem(id); });
    InvokeShow();
}
void JZItemTip::InvokeShow() {
    if (goFX) goFX->SetActive(has);
}

void JZScript::ShakeCam() { QvTool::CameraShakeCtrl::Shake("JZ"); }
void JZScript::ShowFlash() { QvTool::CameraShakeCtrl::Shake("Flash"); }
void JZScript::EatOther() {
    if (anim) anim->Play("jingzhe@eat", 0, 0);
    // Delayed calls go by method name, so a renamed method needs its text changed too. The head
    // shake appears after 0.5 seconds and goes 2 seconds later, 2.5 after the bite.
    engine::CallLater(*this, "ShowPop", 0.5f);
    QvTool::SoundManager::PlaySound("JZ@Wrong", {.volume = 1});
}
void JZScript::ShowPop() {
    bubble->SetActive(false);
    popYaotou->SetActive(true);
    engine::CallLater(*this, "HidePop", 2);
}
void JZScript::HidePop() {
    bubble->SetActive(true);
    popYaotou->SetActive(false);
}
void JZScript::HideUI_v4() { QvTool::UIPopupWindowCtrl::HideAll(); }

REGISTER(JZDialog)
REGISTER(JZItemTip)
REGISTER(JZScript)
