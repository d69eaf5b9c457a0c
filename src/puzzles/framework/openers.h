#pragma once
#include "audio/sound_manager.h"
#include "progress/puzzle_data.h"
#include "progress/save_coordinator.h"
#include "puzzles/framework/level_panel.h"
#include "puzzles/framework/random_levels.h"
#include "scene_play/pointer_objects.h"
#include "ui/popup_windows.h"

/// What the player taps to play: things of a scene, entries of a menu. Where a kind needs no fields of its own, its
/// openers are a line each:
///     using TapOpenFlipPanel = TapOpenPanelSingleLevel<FlipCtrl, SObj_FlipLevel>;
///     using TapOpenFlipPanel_Mini = TapOpenPanelLevels_Mini<FlipCtrl, SObj_FlipLevel, &PuzzleData::FlipLevel>;
///     REGISTER_NAMED("Puzzle.TapOpenFlipPanel", TapOpenFlipPanel)
namespace Puzzle {

/// Opens a puzzle and follows it to its end. Meanwhile the music grows quiet, and the view steps back.
class PuzzleOpener : public InputBase, public engine::SubmitHandler {
public:
    bool activeCloseButton = true;
    bool activeCloseBg = false;  ///< Leave it off: a stray click would throw away the board.
    std::string markIdOnFinish;  ///< Marked by the win. From then on there is nothing to open.
    bool fadeMusic = true;
    float fadeTime = 2.5f, fadeOutPercent = 0.1f, fadeCameraZ = -10;
    Event<> onStarted, onFinished;                   ///< The window opens; the puzzle is won.
    Event<> onClosedWhenFinish, onClosedWhenPlayer;  ///< The window has gone, after a win or without.
    Event<> onCloseWindow;                           ///< In any case, last of all.
    bool isFinished = false;                         ///< The game opened last was won.

    virtual void OnClickOpenPanel() = 0;  ///< Begins the game on `curPanel`, with Finish() to be called at the end.
    virtual void OnFinished();            ///< It is won.
    PuzzlePanelBase::Finished Finish();   ///< What calls OnFinished.
    /// Keeps what the player has achieved: the window has gone, or the game pauses or ends, and he may not come back.
    virtual void OnClosePanel() {}
    virtual Ref<PuzzlePanelBase> PanelTemplate() const { return {}; }
    static void HidePanel() { QvTool::UIPopupWindowCtrl::HideCurrent(); }

    void OnPointerClick() override;
    void HandleSubmit(engine::PointerEvent&) override { OnPointerClick(); }
    void OnFirstFrame() override;
    void OnPause() override {
        if (opened) OnClosePanel();
    }
    void OnQuit() override { OnPause(); }

protected:
    virtual Ref<PuzzlePanelBase> OpenWindow() = 0;
    /// What a panel tells its opener, which may be gone by then.
    template<class Act>
    auto Told(Act act) {
        return [self = Ref(*this), act = std::move(act)](auto&&... values) {
            if (self) act(values...);
        };
    }

private:
    Ref<PuzzlePanelBase> opened;  // the window, while he plays
    void FollowWindow(PuzzlePanelBase&);
    void TellClosed();
    DESCRIBE(PuzzleOpener, (InputBase),
             (activeCloseButton, activeCloseBg, markIdOnFinish, fadeMusic, fadeTime, fadeOutPercent, fadeCameraZ,
              onStarted, onFinished, onClosedWhenFinish, onClosedWhenPlayer, onCloseWindow, HidePanel))
};

template<class TPanel>
class TapOpenPanelBase : public PuzzleOpener {
public:
    Ref<TPanel> prbPanel;  ///< The template.
    Ref<TPanel> curPanel;  ///< The window made from it.

    Ref<PuzzlePanelBase> PanelTemplate() const override { return prbPanel; }

protected:
    Ref<PuzzlePanelBase> OpenWindow() override {
        return curPanel = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(prbPanel, activeCloseButton, activeCloseBg);
    }
    DESCRIBE(TapOpenPanelBase, (PuzzleOpener), (prbPanel))
};

/// One level, the same each time or drawn once for each visit to the scene.
template<class TPanel, class TLevel>
class TapOpenPanelSingleLevel : public TapOpenPanelBase<TPanel> {
public:
    bool useRandomLevel = false;
    engine::Asset<TLevel> levelConfig;
    engine::Asset<PuzzleRandomConfigOf<TLevel>> randomLevel;

    engine::Asset<TLevel> GetLevel() const { return useRandomLevel ? randomLevel->GetRandomLevel(false) : levelConfig; }
    void OnClickOpenPanel() override { this->curPanel->BeginGame(GetLevel(), this->Finish()); }
    DESCRIBE(TapOpenPanelSingleLevel, (TapOpenPanelBase<TPanel>), (useRandomLevel, levelConfig, randomLevel))
};

/// A series of levels.
template<class TPanel, class TLevel>
class TapOpenPanelLevels : public TapOpenPanelBase<TPanel> {
public:
    using Levels = std::vector<engine::Asset<TLevel>>;
    bool useRandomLevel = false;
    Levels levels;
    std::vector<engine::Asset<PuzzleRandomConfigOf<TLevel>>> randomLevels;  ///< One for each place in the series.

    int LevelCount() const { return int(useRandomLevel ? randomLevels.size() : levels.size()); }
    virtual Levels GetLevels() {
        if (!useRandomLevel) return levels;
        Levels drawn;
        for (auto& one : randomLevels) drawn.push_back(one->GetRandomLevel(false));
        return drawn;
    }
    void OnClickOpenPanel() override { this->curPanel->BeginGame(GetLevels(), this->Finish()); }
    DESCRIBE(TapOpenPanelLevels, (TapOpenPanelBase<TPanel>), (useRandomLevel, levels, randomLevels))
};

/// From the menu: it goes on where the player has left, and keeps how far he came in a field of his puzzle record.
template<class TPanel, class TLevel, auto finishCount>
class TapOpenPanelLevels_Mini : public TapOpenPanelLevels<TPanel, TLevel> {
public:
    Event<int> onLevelRefresh;  ///< With that number, at first and whenever it grows.

    virtual int GetCurFinishCount() const { return (PuzzleData::instance().*finishCount).Get(); }
    virtual void SetCurFinishCount(int count) { PuzzleData::instance().*finishCount = count; }
    engine::Asset<TLevel> GetCurIndexLevel() {  ///< The one that he plays next, or else the last.
        auto levels = this->GetLevels();
        auto next = std::size_t(std::max(GetCurFinishCount(), 0));
        return levels.empty() ? nullptr : levels[std::min(next, levels.size() - 1)];
    }
    void RefreshEvent() { onLevelRefresh.Raise(GetCurFinishCount()); }
    void SetData(int count) {  ///< Levels that are solved now. The number never falls.
        count = std::min(count, this->LevelCount());
        if (count <= GetCurFinishCount()) return;
        SetCurFinishCount(count);
        PuzzleData::instance().SaveData();
        DynamicManager::SetSaveDirty();
        RefreshEvent();
    }
    virtual void ClearLevel() { SetData(this->LevelCount()); }

    void OnClickOpenPanel() override {
        this->curPanel->SetSkipTime({}, false);
        this->curPanel->BeginGame(this->GetLevels(), this->Finish(), GetCurFinishCount(),
                                  this->Told([this](int count) { SetData(count); }));
    }
    void OnFinished() override {
        ClearLevel();
        PuzzleOpener::OnFinished();
    }
    void OnClosePanel() override { SetData(this->curPanel->GetCurLevelIndex()); }
    void OnFirstFrame() override {
        PuzzleOpener::OnFirstFrame();
        RefreshEvent();
    }

private:
    using Base = TapOpenPanelLevels<TPanel, TLevel>;
    DESCRIBE(TapOpenPanelLevels_Mini, (Base), (onLevelRefresh, RefreshEvent, ClearLevel, GetCurIndexLevel))
};

}  // namespace Puzzle
