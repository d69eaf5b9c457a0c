/*
 * Runs the main menu: which buttons are offered, a new game, going on, the choice of a season, and
 * the windows opened from here. The menu's ways into a scene meet in DoScene, which hands the
 * season to the loading manager. CanBegin is asked again after each dialog or opening sequence,
 * because the player may have been logged out meanwhile. Two fields hold it together:
 * dontShowButtons keeps the buttons away while a game begins, and lastNeedSelectBtn is where the
 * selection returns when no window is left.
 */
#include "front_end/main_menu.h"

#include "animation/punches.h"
#include "audio/sound_manager.h"
#include "engine/application/application.h"
#include "engine/data/log.h"
#include "engine/data/scenes.h"
#include "engine/names/register.h"
#include "engine/ui/quick_clicks.h"
#include "engine/ui/selection.h"
#include "front_end/account.h"
#include "front_end/scene_loader.h"
#include "front_end/terms_panel.h"
#include "fsm_actions/state_machines.h"
#include "input/cursor.h"
#include "input/mode_listeners.h"
#include "progress/collection_data.h"
#include "progress/puzzle_data.h"
#include "progress/save_coordinator.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "tool_core/platform.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"
#include "ui/toasts.h"

using GameInput::GameInputManager, QvTool::UIPopupWindowCtrl;
using namespace QvTool::QvExtension;

namespace GameFlow {

// ---- what there is to choose ----------------------------------------------------------------------------------------

void UIMainMenu::Init() {
    DynamicManager::LoadMenuScene();
    RefreshState();
}
void UIMainMenu::OnFirstFrame() {
    // A gamepad needs something selected. After 2.5 seconds the menu picks it, unless something
    // already is; the menu itself may be gone by then, hence the check of self.
    if (GameInputManager::IsGamePad())
        LaunchForWaitGameTime(*this, 2.5f, [self = Ref(*this)] {
            if (self && !engine::Selection::Current()) self->RefreshSelected();
        });
    UIPopupWindowCtrl::LoginWindowPanel(*this, [this](Window, Window current) { OnWindowChange(current); });
}

// Either is enough: all seasons cleared at some time, or a first step in the present game.
bool UIMainMenu::CanSelectSolarTerms() {
    return StatisticsData::instance().ClearAllSeasons > 0 || Data().SolarTermsStep > 0;
}
// The scene's name is a global parameter stored under the season's enum name.
bool UIMainMenu::HasScene(Season season) {
    return engine::SceneExists(GlobalParams::GetString(engine::EnumName(season)));
}
void UIMainMenu::Refuse(Ref<Object> locked, Season season) {
    QvTool::SoundManager::PlaySound("disabled");
    if (auto shiver = locked->Get<QvTool::PathTweenPlayer>()) shiver->Play();
    // A season whose scene exists is merely locked; one without a scene is closed, and the player
    // is told so.
    QvTool::UIPopupTipCtrl::ShowLanguage(HasScene(season) ? "SeasonLocked" : "SeasonClose");
}
bool UIMainMenu::IsBusy() { return LoadingManager::HasInstance() && LoadingManager::instance()->IsLoadingWithSync(); }
bool UIMainMenu::CanBegin() { return GameUserManager::isEnter && !IsBusy(); }

void UIMainMenu::RefreshState() {
    // This is a copy, so the buttons added next do not end up among the season buttons.
    auto begin = btnsSeasonSelect;
    begin.insert(begin.end(), {btnNewName, btnContinue, btnSeasonSelect, btnMiniGame,
                               goTermsSelect ? goTermsSelect->Get<engine::Button>() : nullptr});
    for (auto& button : begin)
        if (button) button->interactable = GameUserManager::isEnter;
    Show(btnContinue, HasGameData());
    // Shown here but never hidden, unlike the two buttons around it.
    if (PuzzleData::instance().IsUnlockMiniEnter()) Show(btnMiniGame, true);
    Show(btnSeasonSelect, CanSelectSolarTerms());
    // Seasons count from 1 and buttons from 0, so the button at 0 belongs to Season(1).
    for (std::size_t i = 0; i < btnsSeasonSelect.size(); i++) {
        // Only the picture: the button's tint changes under the pointer, and a locked season would light up.
        float light = CanSelectSeason(Season(i + 1)) ? 1 : 0.5f;
        if (auto button = btnsSeasonSelect[i]; button && button->target)
            button->target->colour = {light, light, light, 1};
    }
    if (auto choice = goFirstButtons ? goFirstButtons->Get<GameInput::GameInputDefaultSelect>() : nullptr)
        choice->goTarget = FirstChoice();
}

// Before the player has entered, the buttons that begin a game are disabled, so the options come
// first. After that it is going on if there is a game, and otherwise a new one.
Ref<Object> UIMainMenu::FirstChoice() const {
    auto button = !GameUserManager::isEnter ? btnOptions : HasGameData() ? btnContinue : btnNewName;
    return button ? Ref<Object>(button->object()) : nullptr;
}
void UIMainMenu::RefreshSelected() {
    if (goFirstButtons && goFirstButtons->ActiveInScene())
        SetToSelection(FirstChoice());
    else if (goSecondButtons && goSecondButtons->Active() && !btnsSeasonSelect.empty())
        SetToSelection(btnsSeasonSelect[0]);
}

// Any open window hides the buttons. They come back with the last one, unless a game is beginning:
// then they must stay away until the scene changes.
void UIMainMenu::OnWindowChange(Window current) {
    if (current) return Show(goParentButtons, false);
    if (dontShowButtons) return;
    Show(goParentButtons, true);
    // The buttons may still be invisible through a parent, and then nothing is selected.
    if (GameInputManager::NeedsSelection() && goParentButtons && goParentButtons->ActiveInScene())
        SetToSelection(lastNeedSelectBtn);
}

// ---- a new game, and going on ---------------------------------------------------------------------------------------

void UIMainMenu::OnClickNewGame() {
    SetSelectionToNull();
    HasGameData() ? DoTipNewGame() : DoNewGame();
}
void UIMainMenu::DoTipNewGame() {
    OnClickCancelNewGame();  // however he answers
    if (tapOpenCommonPanel) tapOpenCommonPanel->OpenPanel();
}
// Reached when the player agrees to give up the game he has. New data is made before DoNewGame,
// and only if a game can really begin, so a logged-out player loses nothing here.
void UIMainMenu::OnClickNewGameOK() {
    if (!CanBegin()) return;
    DynamicManager::NewPlayerData();
    DoNewGame();
}
void UIMainMenu::OnClickCancelNewGame() {
    lastNeedSelectBtn = btnNewName ? Ref<Object>(btnNewName->object()) : nullptr;
}

void UIMainMenu::DoNewGame() {
    // The exchange stops a second click from creating a second opening. It comes after CanBegin,
    // so a refused call leaves the flag alone.
    if (!CanBegin() || std::exchange(dontShowButtons, true)) return;
    Show(goParentButtons, false);
    auto head = QvTools::AddChild<UINewGameHead>(nullptr, prbNewGameHead);
    // Runs at the end of the opening. If the flag is down afterwards, no load is under way and the
    // opening is removed; otherwise it stays in place while the scene loads.
    head->onEndCall.Add(*this, [this, head] {
        OnGameHeadShowDone();
        if (!dontShowButtons) engine::world.Destroy(head->object());
    });
}
void UIMainMenu::OnGameHeadShowDone() {
    if (!CanBegin()) {  // he was logged out meanwhile
        dontShowButtons = false;
        return Show(goParentButtons, true);
    }
    // 0 marks a game entered from its beginning; both ways through the season choice set 1.
    Data().LastIsSelectSeason = 0;
    DoScene(Season::Spring);
    Data().SetLastSence(Season::Spring);
}

void UIMainMenu::OnClickContinueGame() {
    if (!CanBegin()) return;
    SetSelectionToNull();
    if (!HasScene(Data().GetLastSence())) ChangeTo(Season::Spring);  // the player's own scene has been closed since
    // Read anew, because ChangeTo may just have set it to spring.
    DoScene(Data().GetLastSence());
}

void UIMainMenu::DoScene(Season season) {
    LoadingManager::instance()->SyncLoadScene(season);
    // The loader may not have started, so the flag follows what it reports instead of being simply
    // set.
    dontShowButtons = IsBusy();
}

// ---- seasons --------------------------------------------------------------------------------------------------------

void UIMainMenu::OnClickToSecondButtons() {
    engine::EndQuickClicks();
    Show(goFirstButtons, false);
    Show(goSecondButtons, true);
    if (GameInputManager::NeedsSelection() && !btnsSeasonSelect.empty()) SetToSelection(btnsSeasonSelect[0]);
}
void UIMainMenu::OnClickToFirstButtons() {
    engine::EndQuickClicks();
    Show(goFirstButtons, true);
    Show(goSecondButtons, false);
    if (GameInputManager::NeedsSelection() && btnSeasonSelect) SetToSelection(btnSeasonSelect);
}

UIMainMenu::Question UIMainMenu::pnlLoadSeasonTip() const {
    return QvTool::PlatformBaseMono::IsMobiles() ? pnlLoadSeasonTipMobile : pnlLoadSeasonTipPC;
}

void UIMainMenu::ChangeTo(Season season) {
    // The current season has to be saved before the other is loaded into its place. For the same
    // season neither is needed, and only the player data is saved.
    if (Data().GetLastSence() != season) {
        SeasonData::instance().SaveCurSeason();
        SeasonData::instance().LoadToCur(season);
    }
    Data().SetLastSence(season);
    Data().SaveData();
}

// The index counts from 0, so 2 means Season(3); one beyond the list makes at() throw.
void UIMainMenu::OnClickSeason(int index) {
    lastNeedSelectBtn = btnsSeasonSelect.at(index)->object();
    // Kept in a field because the dialog's two answers come later and read it from there.
    selectSea = Season(index + 1);
    if (!CanSelectSeason(selectSea)) return Refuse(lastNeedSelectBtn, selectSea);
    auto question = UIPopupWindowCtrl::OpenDialogByPrefab(pnlLoadSeasonTip(), true, true);
    if (!question) return;
    question->Init([this] { OnClickSeasonButtonContinue(); }, [this] { OnClickSeasonWithRestart(); }, "LoadSeasonTip",
                   false);
}

void UIMainMenu::OnClickSeasonButtonContinue() {
    if (!CanBegin()) return;
    engine::LogInfo("继续季节！ " + engine::EnumName(selectSea));
    Data().LastIsSelectSeason = 1;
    ChangeTo(selectSea);
    DoScene(selectSea);
}

// Starts the chosen season over. Unlike ChangeTo it loads nothing of what was stored for that
// season.
void UIMainMenu::OnClickSeasonWithRestart() {
    if (!CanBegin()) return;
    engine::LogInfo("重玩季节！ " + engine::EnumName(selectSea));
    // Another season's progress is saved before ClearData empties the collection. If the season is
    // the current one, its progress is what the player gives up, so it is not saved.
    if (Data().GetLastSence() != selectSea) SeasonData::instance().SaveCurSeason();
    CollectionData::instance().ClearData();
    Data().LastIsSelectSeason = 1;
    Data().SetLastSence(selectSea);
    Data().ResetTipIndex(selectSea);
    // Comes after all the changes, so that one save holds them together.
    DynamicManager::SaveNow();
    DoScene(selectSea);
}

// ---- windows --------------------------------------------------------------------------------------------------------

/// When the window has closed, a gamepad is back at the button that opened it.
UIMainMenu::Window UIMainMenu::Open(Ref<Object> prb, Ref<Object> button) {
    auto window = UIPopupWindowCtrl::OpenDialogByPrefab(prb);
    // The same window can come back on a later opening. It is listened to only once, or its
    // handlers would pile up.
    if (!window || std::ranges::find(heard, window) != heard.end()) return window;
    heard.push_back(window);
    window->LoginCallHideEvent(*this, [this, button] { lastNeedSelectBtn = button; });
    return window;
}

// Takes a reference to any component and keeps a missing one as null.
static Ref<Object> ObjectBehind(auto part) { return part ? Ref<Object>(part->object()) : nullptr; }

void UIMainMenu::OnClickMiniGame() { Open(prbMinigame, ObjectBehind(btnMiniGame)); }
void UIMainMenu::OnClickDeveloperInfo() { Open(prbAbout, ObjectBehind(btnAbout)); }
void UIMainMenu::OnClickTermsSelect() { Open(ObjectBehind(prbTermsPanel), goTermsSelect); }
void UIMainMenu::OnClickOptions() {
    if (auto window = Open(ObjectBehind(prbOptions), ObjectBehind(btnOptions)))
        window->object().Get<UIOptionsPanel>()->DoOptionsTab();
}

void UIMainMenu::OnClickQuit() { engine::application->Quit(); }
void UIMainMenu::SetCursorState(bool active) {
    if (!QvTool::CursorManager::HasInstance()) return;
    auto cursor = QvTool::CursorManager::instance();
    active ? cursor->ShowCurrent() : cursor->HideCurrent();
}

// ---- single buttons -------------------------------------------------------------------------------------------------

void UINewGameHead::OnFirstFrame() { PM_Extensions::SetState(fsmCtrl, "Begin"); }

void UIBtnMiniGame::OnFirstFrame() {
    if (PuzzleData::instance().HasNewUnlock()) Show(goUnreadMessage, true);
}
void UIBtnMiniGame::MarkAsSeen() {
    // The mark stays for a second after the click. The unlock is recorded as seen even if the
    // button has gone by then; only hiding the mark needs it.
    LaunchAfterWait(*this, 1, true, [self = Ref(*this)] {
        if (self) Show(self->goUnreadMessage, false);
        PuzzleData::instance().SetUnlockToReaded();
        PuzzleData::instance().SaveData();
    });
}

void UIBtnSeasonNew::HandlePointerClick(engine::PointerEvent&) { LoadingManager::instance()->SyncLoadScene(season); }

// With a targetValue of 2 and a stored 1 the point shows; a click stores 2, and from then on it
// stays away. A higher targetValue would bring it back.
void UISeasonRedPoint::OnFirstFrame() { Show(goRedPoint, StatisticsData::instance().SeasonButtonClick < targetValue); }
void UISeasonRedPoint::OnClick() {
    auto& seen = StatisticsData::instance().SeasonButtonClick;
    // The stored value only rises, so a button with a lower target cannot bring back the point of
    // one with a higher.
    if (seen >= targetValue) return;
    seen = targetValue;
    Show(goRedPoint, false);
}

REGISTER(GameFlow::UINewGameHead)
REGISTER(GameFlow::UIMainMenu)
REGISTER(GameFlow::UIBtnMiniGame)
REGISTER(GameFlow::UIBtnSeasonNew)
REGISTER(GameFlow::UISeasonRedPoint)

}  // namespace GameFlow
