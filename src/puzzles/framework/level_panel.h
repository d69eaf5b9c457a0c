#pragma once
#include "fsm_actions/state_machines.h"
#include "puzzles/framework/panel.h"
#include "ui/signal_lights.h"

namespace Puzzle {

/// Plays levels one after another. A kind shows the present one and tells when it is solved:
///     class FlipCtrl : public PuzzleLevelPanel<FlipCtrl, SObj_FlipLevel> {
///         void OnLoadLevel() override { board.Lay(*grid, curLevel->row, curLevel->colume, ...); }
///         void CheckLegal() { if (curLevel->IsSolved()) ToNextLevel(); }
/// A level that may be solved from the start is judged in OnReady: before, a new window isn't set up for its end.
template<class TPanel, class TLevel>
class PuzzleLevelPanel : public PuzzlePanel<TPanel> {
public:
    using Level = engine::Asset<TLevel>;
    using Levels = std::vector<Level>;
    using Finished = PuzzlePanelBase::Finished;
    using LevelDone = std::function<void(int finished)>;

    Ref<QvTool::SignalLightCtrl> levelSL;  ///< A light for each level.
    /// Its "Begin" shows the way to the next level, then calls back. "STOP" tells it that something else comes first.
    Ref<engine::Machine> fsmLevelPass;
    bool moveCursorOnGamePadLoad = true;  ///< Each level begins with a selected view.
    Level curLevel;
    Levels levels;
    LevelDone onLevelDone;  ///< With the number of levels that are solved now, as soon as one is.

    int CurLevelIndex() const { return QvTool::QvExtension::IndexOf(levels, curLevel); }
    int SolvedCount() const { return solvedCount; }  ///< Of this series, those included that the opener has brought.
    int GetCurLevelIndex() const override { return CurLevelIndex(); }

    void BeginGame(Level level, Finished finished) { BeginGame(Levels{std::move(level)}, std::move(finished)); }
    virtual void BeginGame(Levels, Finished);
    virtual void BeginGame(Levels, Finished, int solved, LevelDone);  ///< Goes on where the player has left.
    void LoadLevel(Level);
    void LoadLevelAt(int index);

    virtual void OnLoadLevel() = 0;  ///< Shows `curLevel`.
    /// The winning move is made, and it counts at once. ToNextLevel may wait until all that it sets off has been seen;
    /// meanwhile nobody leaves the last level.
    void Solved();
    virtual void ToNextLevel();  ///< The level is solved. Once for each load; later calls do nothing.
    virtual void LevelPassWithFlow(Level next) { LoadLevel(std::move(next)); }  ///< The way there has been shown.
    virtual void LevelPass() {}                                                 ///< It is just being shown.
    virtual void LevelsFinish();                                                ///< That was the last one.
    /// Levels that the menu's record knows. The player may step up to there, and as far as he has come in this series.
    virtual int GetRecodeLevelIndex() const { return 0; }
    virtual void RefreshPreNextState();
    void SetUpDefaults() override {
        PuzzlePanelBase::SetUpDefaults();
        levelSL = this->object().template GetBelow<QvTool::SignalLightCtrl>(engine::Search::All);
        if (Object* page = this->object().Child("Page")) fsmLevelPass = page->Get<engine::Machine>();
    }
    void OnEnable() override {
        levels.clear(), curLevel = nullptr;  // or the game before could be won in place of one that can't be read
        PuzzlePanel<TPanel>::OnEnable();
    }
    void OnReady() override {
        if (moveCursorOnGamePadLoad) PuzzlePanelBase::OnReady();
    }
    void OnRestart() override {
        if (!this->doFinished() && curLevel) LoadLevel(curLevel);
    }
    void OnNextLevel() override { LoadLevelAt(CurLevelIndex() + 1); }
    void OnPreLevel() override { LoadLevelAt(CurLevelIndex() - 1); }

protected:
    bool HasGame() const override { return bool(curLevel); }
    void BeginRound() override {
        PuzzlePanelBase::BeginRound();
        if (fsmLevelPass) fsmLevelPass->Send("STOP");
    }

private:
    int Count() const { return int(levels.size()); }
    /// What is no level of this kind is left out. One that comes again is a level of its own.
    void Take(Levels series) {
        levels = std::move(series);
        if (std::erase(levels, nullptr)) engine::LogError("a level is missing, or of another kind", *this);
        for (int i = 0; i < Count(); i++)
            if (auto& level = levels[std::size_t(i)]; QvTool::QvExtension::IndexOf(levels, level) < i)
                level = std::make_shared<TLevel>(*level);
    }
    void TellLevelDone(int finished) {
        if (onLevelDone) onLevelDone(finished);
    }
    int solvedCount = 0;
    DESCRIBE(PuzzleLevelPanel, (PuzzlePanel<TPanel>), (levelSL, fsmLevelPass, moveCursorOnGamePadLoad))
};

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::BeginGame(Levels series, Finished finished) {
    this->onComplete = std::move(finished);
    onLevelDone = nullptr;
    solvedCount = 0;
    Take(std::move(series));
    if (levelSL) levelSL->InitCount(Count());
    if (levels.empty()) return engine::LogError("并没有加载任务关卡", *this);
    LoadLevel(levels.front());
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::BeginGame(Levels series, Finished finished, int solved, LevelDone done) {
    this->onComplete = std::move(finished);
    onLevelDone = std::move(done);
    solvedCount = solved;
    Take(std::move(series));
    if (levels.empty()) return;
    if (levelSL) levelSL->InitCount(Count());
    LoadLevelAt(solved);
    if (levelSL) levelSL->LightOnCount(solved);  // all of them, once all are solved
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::LoadLevelAt(int index) {
    index = std::clamp(index, 0, std::max(Count() - 1, 0));
    if (levels.empty()) return;
    LoadLevel(levels[std::size_t(index)]);
    if (levelSL) levelSL->LightOnCount(index);
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::LoadLevel(Level level) {
    this->BeginLoad();
    curLevel = std::move(level);
    OnLoadLevel();
    RefreshPreNextState();
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::RefreshPreNextState() {
    int index = CurLevelIndex(), known = std::max(solvedCount, GetRecodeLevelIndex());
    if (levelSL) levelSL->ShowReached(solvedCount);
    if (this->goPreLevel) this->goPreLevel->SetActive(index > 0);
    if (this->goNextLevel) this->goNextLevel->SetActive(index < known && index < Count() - 1);
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::Solved() {
    if (!curLevel || this->IsCloseing()) return;
    int count = CurLevelIndex() + 1;
    solvedCount = std::max(solvedCount, count);
    count < Count() ? this->Busy() : this->KeepOpen();
    TellLevelDone(count);
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::ToNextLevel() {
    if (!curLevel) return engine::LogError("没有加载关卡", *this);
    if (!this->Pass()) return;
    Solved();
    int next = CurLevelIndex() + 1;
    if (next < Count()) {
        PM_Extensions::SetState(fsmLevelPass, "Begin",
                                this->InRound([this, level = levels[std::size_t(next)]] { LevelPassWithFlow(level); }));
        LevelPass();
    } else {
        LevelsFinish();
    }
    if (levelSL) levelSL->LightOn(next - 1);
}

template<class TPanel, class TLevel>
void PuzzleLevelPanel<TPanel, TLevel>::LevelsFinish() {
    this->DoFinished();
}

}  // namespace Puzzle
