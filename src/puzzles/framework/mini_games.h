#pragma once
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selectable.h"
#include "puzzles/framework/openers.h"

/// The mini games that the player has met, to be played again from the menu. A kind adds itself by a template:
///     content/puzzles/flip/entry.template.json     {"from": "puzzles/entry", "parts": [
///         {"Puzzle.MenuMiniGameItem": {"puzzleType": "UnlockFlip"}}, {"Puzzle.TapOpenFlipPanel_Mini": {...}}]}
namespace Puzzle {

/// Fills its object with a copy of that template of every kind, content/puzzles/KIND/FILE.template.json. Games of the
/// menu stand in the order of their unlock fields.
class FoundGames : public Component {
public:
    std::string file = "entry";
    Ref<Object> whileLocked;  ///< Tells how the others are earned.
    void OnCreate() override;
    DESCRIBE(FoundGames, (Component), (file, whileLocked))
};

/// One of them, locked or open.
class MenuMiniGameItem : public Component {
public:
    ED_PuzzleData puzzleType = ED_PuzzleData::UnlockCalcuFish;
    Ref<Object> goUnlockParent, goLockParent;
    Ref<engine::Button> btnTapOpen;  ///< Its object carries what opens the game.
    Ref<Object> goNewUnlock;         ///< The player hasn't seen it here yet.
    Ref<Object> goGameInfo;          ///< Levels, best score or works, where there are any.
    Ref<engine::Text> textGameInfo;
    Event<> onUnlock, onLock;

    bool IsUnlock() const { return PuzzleData::instance().IsUnlock(puzzleType); }
    bool IsNewUnlock() const { return PuzzleData::instance().HasNewUnlock(puzzleType); }
    Ref<PuzzleOpener> tapOpenPanel() const { return btnTapOpen ? btnTapOpen->object().Get<PuzzleOpener>() : nullptr; }
    void Refresh();
    void RefreshGameInfo() { RefreshGameInfo(PuzzleData::instance().GetMiniGameInfoCount(puzzleType)); }
    void RefreshGameInfo(int count);
    void OnClickOpen();  ///< The game opens.
    void OnClosePanel();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    DESCRIBE(MenuMiniGameItem, (Component),
             (puzzleType, goUnlockParent, goLockParent, btnTapOpen, goNewUnlock, goGameInfo, textGameInfo, onUnlock,
              onLock, Refresh, OnClickOpen))
};

/// The window that lists them. It makes room while a game is played.
class MenuMiniGamePanel : public Singleton<MenuMiniGamePanel>, public engine::SelectionStart {
public:
    Ref<engine::CanvasGroup> canvasGroup;
    Ref<Object> goDefaultGamePad;  ///< What a gamepad begins with. None: the first game that is open.

    void OnClickOpenGame(Ref<Object> button);
    void OnClosedGame();
    void OnGamePad();
    void OnKeyMouse();
    static void SetCursorState(bool active);

    void OnEnable() override;
    void SelectFirst() override;  ///< The game that was played last, else the default.

private:
    bool IsOpen() const { return !canvasGroup || canvasGroup->interactable; }
    Ref<Object> lastSelectButton;
    bool isSelectedGamePad = false;
    DESCRIBE(MenuMiniGamePanel, (Singleton<MenuMiniGamePanel>), (canvasGroup, goDefaultGamePad, OnGamePad, OnKeyMouse))
};

}  // namespace Puzzle
