/*
 * Switches the collection book between its two pages and hands clicks, keys and stick to the page
 * in front. mPanel is the present page, and IsIllustration() decides from it which of the two gets
 * the input. A direction key runs from the listener added in OnEnable through Step to OnRight,
 * OnLeft, OnUp or OnDown, and from there to the page's own handlers. What OnEnable registers,
 * OnDisable takes back.
 */
#include "front_end/collection_book.h"

#include "engine/names/register.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/mode_listeners.h"
#include "progress/flow_data.h"
#include "progress/journey.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

using GameInput::GameInputManager, GameInput::GamePlayInput, GameInput::InputModeSupport, QvTool::UIPopupWindowCtrl;
using namespace QvTool::QvExtension;

namespace GameFlow {

bool UICollectionPanel::CanInput() const {
    return UIPopupWindowCtrl::HasInstance() && UIPopupWindowCtrl::IsCurrentWindow(object());
}

// ---- from page to page ----------------------------------------------------------------------------------------------

void UICollectionPanel::SetCurPanel(Ref<Object> page) {
    // Asking for the present page ends here, so its event isn't raised a second time and the
    // selection stays.
    if (page == mPanel) return;
    mPanel = page;
    Show(page, true);
    if (IsIllustration()) {
        onOpenIll.Raise();
        if (GameInputManager::IsGamePad()) panelIllustration->OnGamePad();
    } else {
        onOpenAch.Raise();
        if (GameInputManager::IsGamePad()) SetSelectionToNull();
        Show(playTween, false);
    }
}

void UICollectionPanel::Open(Ref<Object> page) {
    SetCurPanel(page);
    auto [shown, hidden] = IsIllustration() ? std::pair(tweenShowIll, tweenShowAch) : std::pair(tweenShowAch, tweenShowIll);
    if (shown) shown->ResetToEnd();
    if (hidden) hidden->ResetToStart();
    Show(goSwitchTip, true);
    if (page) page->SetSiblingIndex(int(page->Parent()->Children().size()) - 1);
    if (goBtnSwitch) goBtnSwitch->SetSiblingIndex(1);
}

void UICollectionPanel::OnClickSwitchPanel() {
    if (!CanInput()) return;
    soundTab.Play(1);
    // The hidden switch button also marks a running switch: OnClickClose refuses to close until
    // ShowBtnSwitch has shown it again.
    Show(goBtnSwitch, false);
    Show(goClose, false);
    // Read before SetCurPanel changes mPanel, since the tweens and the target both depend on the
    // page being left.
    bool toAchievements = IsIllustration();
    for (auto& tween : {toAchievements ? tweenShowAch : tweenShowIll, toAchievements ? tweenHideIll : tweenHideAch})
        if (tween) tween->PlayForward();
    SetCurPanel(toAchievements ? goAchievement() : goIllustration());
    Show(goSwitchTip, false);
}
void UICollectionPanel::OnClickIllustration() {
    if (CanInput()) SetCurPanel(goIllustration());
}
void UICollectionPanel::OnClickAchievement() {
    if (CanInput()) SetCurPanel(goAchievement());
}
void UICollectionPanel::OnClickClose() {
    bool isSwitching = goBtnSwitch && !goBtnSwitch->Active();
    if (CanInput() && !isSwitching) UIPopupWindowCtrl::HideWindow(object());
}

// ---- keys, pad and stick --------------------------------------------------------------------------------------------

void UICollectionPanel::Step(const engine::InputAction& direction) {
    // Keys that have moved the view until now are still held: they don't mean the book until all of them are up.
    if (engine::now.frame <= openedIn + 1) isOldPress = true;
    // For a book opened in frame 100, a press in frame 100 or 101 sets isOldPress. Later presses
    // are then dropped too, until the canceled listener from OnEnable clears it.
    if (!CanInput() || isOldPress) return;
    auto [x, y] = direction.Value();
    // Only full values count: (0.7, 0.7) leads nowhere, and with (1, 1) x wins.
    if (x == 1)
        OnRight();
    else if (x == -1)
        OnLeft();
    else if (y == 1)
        OnUp();
    else if (y == -1)
        OnDown();
    if (!IsIllustration()) soundSubTab.Play(1);
}
void UICollectionPanel::OnRight() {
    // CanInput() needn't be asked here, as OnClickRight asks it through
    // UIIllustrationCtrl::CanInput.
    if (IsIllustration()) panelIllustration->OnClickRight();
}
void UICollectionPanel::OnLeft() {
    if (CanInputIll()) panelIllustration->OnClickOpenAll();
}
void UICollectionPanel::OnUp() {
    if (CanInputIll()) panelIllustration->OnClickPrevious();
    if (!IsIllustration() && panelAchievement) panelAchievement->OnClickNagetive();
}
void UICollectionPanel::OnDown() {
    if (CanInputIll()) panelIllustration->OnClickNext();
    if (!IsIllustration() && panelAchievement) panelAchievement->OnClickPostive();
}
void UICollectionPanel::OnInputNavStick(float x, float y) {
    if (CanInput() && !IsIllustration() && achScrollMover) achScrollMover->AddAnchoredPosition({x, y});
}

void UICollectionPanel::OnGamePad() { GameInput::CursorCtrl::HideCursorWithGamePad(); }
void UICollectionPanel::OnKeyBoard() {
    if (auto cursor = QvTool::CursorManager::instance()) cursor->ShowCurrent();
}
void UICollectionPanel::OnWindowCallHide() {
    if (GameInputManager::IsGamePad()) OnKeyBoard();
}

// ---- its life -------------------------------------------------------------------------------------------------------

void UICollectionPanel::Init() {
    auto season = Journey::CurSceneIsSeason ? FlowData::CurSeason : FlowData::instance().GetLastSence();
    if (panelAchievement) panelAchievement->defaultGroup = int(season);
}
void UICollectionPanel::OnFirstFrame() {
    // Set directly and not through SetCurPanel, so no opening event is raised. A page already
    // chosen by Open is kept.
    if (!mPanel) mPanel = panelIllustration ? goIllustration() : goAchievement();
}
void UICollectionPanel::OnEnable() {
    openedIn = engine::now.frame;
    isOldPress = false;
    // Without controls, listening stays 0, and OnDisable then knows there is nothing to take back.
    if (!GamePlayInput::Controls()) return;
    auto& direction = GamePlayInput::ActIllustration()["SelectSubTab"];
    listening = direction.performed.Add(*this, [this](auto& pressed) { Step(pressed); });
    listeningToRelease = direction.canceled.Add(*this, [this](auto&) { isOldPress = false; });
    InputModeSupport::EnableNavigateStick();
    // What lies on the book has all keys.
    listeningToWindows = UIPopupWindowCtrl::LoginWindowPanel(*this, [this](auto, auto) {
        // With the book in front only the stick navigates, because the direction keys leaf through
        // it in Step.
        CanInput() ? InputModeSupport::EnableNavigateStick() : InputModeSupport::EnableNavigateAll();
    });
}
void UICollectionPanel::OnDisable() {
    if (!listening) return;
    auto& direction = GamePlayInput::ActIllustration()["SelectSubTab"];
    // The exchange sets listening to 0, so a second OnDisable in a row returns at once.
    direction.performed.Remove(std::exchange(listening, 0));
    direction.canceled.Remove(listeningToRelease);
    UIPopupWindowCtrl::LogoutWindowPanel(listeningToWindows);
    InputModeSupport::EnableNavigateAll();
}

REGISTER(GameFlow::UICollectionPanel)

}  // namespace GameFlow
