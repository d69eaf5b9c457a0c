/*
 * Opens a panel on a click and lets the scene step back until the panel hides. A mark in
 * CollectionData can switch the opener off for good, either found in the first frame or heard of
 * later through OnMark.
 */
#include "scene_play/tap_open_panel.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "scene_play/stepping_back.h"
#include "ui/popup_windows.h"

void TapOpenPanel::OnFirstFrame() {
    if (disableOnMarkId.empty()) return;
    // Already marked means there is nothing left to listen for, so no listener is added.
    if (CollectionData::instance().IsMarkedItem(disableOnMarkId)) return SetEnabled(false);
    markListener =
        CollectionData::instance().eventOnMarkItem.Add(*this, [this](const std::string& id, int) { OnMark(id); });
}

void TapOpenPanel::OnMark(const std::string& id) {
    // The event reports every marked item, so other ids are passed over.
    if (id != disableOnMarkId) return;
    SetEnabled(false);
    CollectionData::instance().eventOnMarkItem.Remove(markListener);
    if (closePanelOnMarkId) QvTool::UIPopupWindowCtrl::HideCurrent();
}

void TapOpenPanel::OnPointerClick() {
    auto panel = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(prbPanel, activeCloseButton, activeCloseBg);
    // If the music does not start its fade, the scene stays as it is and nothing has to be given
    // back.
    if (!panel || !navigateFadeMusic.PlayForward()) return;
    StepBack(fadeTime(), fadeOutPercent, fadeCameraZ);
    // What comes back hangs on the panel: this may be gone by then.
    auto listener = std::make_shared<int>();
    // The listener's number is known only after the login, so the closure shares a pointer that is
    // filled afterwards. The copy of the music is taken after PlayForward and handed back once it
    // has played backward.
    auto giveBack = [=, self = Ref(*this), music = navigateFadeMusic]() mutable {
        panel->LogoutCallHideEvent(*listener);
        music.PlayBackward();
        if (self) self->navigateFadeMusic = music;
        ComeBack(music.fadeTime);
    };
    *listener = panel->LoginCallHideEvent(panel, giveBack);
}

REGISTER(TapOpenPanel)
