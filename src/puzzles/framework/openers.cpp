#include "puzzles/framework/openers.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "scene_play/stepping_back.h"

namespace Puzzle {

using QvTool::SoundManager, QvTool::UIPopupWindowCtrl;

// ---- the mark -------------------------------------------------------------------------------------------------------

void PuzzleOpener::OnFirstFrame() {
    if (markIdOnFinish.empty()) return;
    if (CollectionData::instance().IsMarkedItem(markIdOnFinish)) return SetEnabled(false);
    CollectionData::instance().eventOnMarkItem.Add(*this, [this](const std::string& id, int) {
        if (id == markIdOnFinish) SetEnabled(false);
    });
}

// ---- from the tap to the close --------------------------------------------------------------------------------------

void PuzzleOpener::OnPointerClick() {
    if (!IsOn() || opened) return;  // it is won, not there yet, or being played, and somebody passes a tap on
    onStarted.Raise();
    auto panel = OpenWindow();
    if (!panel) return engine::LogError("there is no window to open: is prbPanel set?", *this);
    opened = panel;
    if (fadeMusic) {
        SoundManager::FadeMusic(fadeTime, fadeOutPercent);
        StepBack(fadeTime, fadeOutPercent, fadeCameraZ);
    }
    isFinished = false;
    FollowWindow(*panel);
    OnClickOpenPanel();
}

/// Music and view come back by the window: the win may have taken this opener away. Other windows come and go over the
/// panel; what counts is the first change once it has begun to hide.
void PuzzleOpener::FollowWindow(PuzzlePanelBase& panel) {
    auto isClosing = std::make_shared<bool>(false);
    panel.onClosePanel = [isClosing] { *isClosing = true; };
    auto listener = std::make_shared<int>();
    *listener = UIPopupWindowCtrl::LoginWindowPanel(
        panel, [=, self = Ref(*this), fades = fadeMusic, time = fadeTime](auto, auto) {
            if (!*isClosing) return;
            UIPopupWindowCtrl::LogoutWindowPanel(*listener);
            if (self) self->TellClosed();
            if (fades) {
                SoundManager::FadeInMusic(time);
                ComeBack(time);
            }
            if (self) self->onCloseWindow.Raise();
        });
}

void PuzzleOpener::TellClosed() {
    opened = nullptr;
    OnClosePanel();
    (isFinished ? onClosedWhenFinish : onClosedWhenPlayer).Raise();
    FinishPuzzle::Log("{}", isFinished ? "TapOpenPanel - 小游戏关窗完成事件调用" : "TapOpenPanel - 玩家手动关闭窗口");
}

PuzzlePanelBase::Finished PuzzleOpener::Finish() {
    return Told([this] {
        if (!isFinished) OnFinished();
    });
}

void PuzzleOpener::OnFinished() {
    onFinished.Raise();
    if (!markIdOnFinish.empty()) CollectionData::instance().MarkItem(markIdOnFinish, 1);
    isFinished = true;
    FinishPuzzle::Log("TapOpenPanel - 游戏完成！");
}

REGISTER_NAMED("Puzzle._TapOpenPanelBase", PuzzleOpener)

}  // namespace Puzzle
