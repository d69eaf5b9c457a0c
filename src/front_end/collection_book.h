#pragma once
#include "animation/play_tween.h"
#include "audio/sound_requests.h"
#include "engine/input/actions.h"
#include "front_end/achievement_page.h"
#include "front_end/collection_pages.h"
#include "tool_core/ui_extensions.h"
#include "ui/carousel.h"

namespace GameFlow {

/// The collection book, a window of two pages: the season's things, and what the player has achieved. Direction keys
/// leaf through it, the stick walks over the page. While another window lies on it, it answers nothing.
class UICollectionPanel : public Singleton<UICollectionPanel> {
public:
    Ref<UIIllustrationCtrl> panelIllustration;
    Ref<QvSystem::UIAchievementPanel> panelAchievement;
    Ref<QvTool::QvPlayTween> tweenShowIll, tweenHideIll, tweenShowAch, tweenHideAch;
    Ref<Object> goSwitchTip, goBtnSwitch, goClose;
    Ref<QvTool::QvPlayTween> playTween;  ///< Its object goes off with the first page.
    Ref<QvTool::QvCanvasScrollMover> achScrollMover;
    QvTool::SoundReference soundTab, soundSubTab;
    Event<> onOpenAch, onOpenIll;

    void OpenIllustration() { Open(goIllustration()); }
    void OpenAchievement() { Open(goAchievement()); }
    void SetCurPanel(Ref<Object>);
    void OnClickSwitchPanel();
    void ShowBtnSwitch() { QvTool::QvExtension::Show(goBtnSwitch, true); }  ///< The switch is over.
    void OnClickIllustration();
    void OnClickAchievement();
    void OnClickClose();
    void OnInputNavStick(float x, float y);
    void OnGamePad();
    void OnKeyBoard();
    void OnWindowCallHide();
    void OnRight();
    void OnLeft();
    void OnUp();
    void OnDown();

    Ref<Object> goIllustration() const { return panelIllustration ? Ref<Object>(panelIllustration->object()) : nullptr; }
    Ref<Object> goAchievement() const { return panelAchievement ? Ref<Object>(panelAchievement->object()) : nullptr; }
    bool IsIllustration() const { return mPanel && mPanel == goIllustration(); }
    bool CanInput() const;
    bool CanInputIll() const { return CanInput() && IsIllustration(); }

    void Init() override;
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Open(Ref<Object> page);
    void Step(const engine::InputAction&);

    Ref<Object> mPanel;  // the present page
    int listening = 0, listeningToRelease = 0, listeningToWindows = 0;
    std::uint64_t openedIn = 0;  // frame
    bool isOldPress = false;     // what is held was pressed before that
    DESCRIBE(UICollectionPanel, (Singleton<UICollectionPanel>),
             (panelIllustration, panelAchievement, tweenShowIll, tweenHideIll, tweenShowAch, tweenHideAch, goSwitchTip,
              goBtnSwitch, goClose, playTween, achScrollMover, soundTab, soundSubTab, onOpenAch, onOpenIll,
              OpenIllustration, OpenAchievement, OnClickSwitchPanel, ShowBtnSwitch, OnClickIllustration,
              OnClickAchievement, OnClickClose, OnInputNavStick, OnGamePad, OnKeyBoard, OnWindowCallHide, OnRight,
              OnLeft, OnUp, OnDown))
};

}  // namespace GameFlow
