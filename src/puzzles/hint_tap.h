#pragma once
#include "engine/machine/machine.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_event.h"
#include "puzzles/framework/openers.h"
#include "puzzles/framework/puzzle_step.h"
#include "scene_play/missions.h"
#include "tool_core/tables/data_table.h"
#include "ui/signal_lights.h"

/// Watch, listen, repeat: drums answer one after another, and the player beats them in the same order. Each row that he
/// has mastered is kept, also when he leaves.
namespace Puzzle {

class HintTapCtrl;

/// One of the drums. Keys and gamepad reach it if it also is a button.
class HintTapItem : public Component,
                    public engine::PointerClickHandler,
                    public engine::PointerDownHandler,
                    public engine::PointerUpHandler,
                    public engine::SelectHandler,
                    public engine::SubmitHandler {
public:
    Ref<engine::Image> imgShower;      ///< Its light under the player's hand,
    Ref<engine::Image> imgHintShower;  ///< and in the show. None: the same.
    float lightTime = 0.3f;            ///< Seconds in which the first one goes out after a tap.
    Event<> onBeat;                    ///< It sounds, in the show as under the hand.
    Ref<HintTapCtrl> Ctrl;

    void Init(Ref<HintTapCtrl> ctrl) { Ctrl = ctrl; }
    void Beat() { onBeat.Raise(); }

    // Over some seconds, from how bright it is. With `autoHide` it goes out again as soon as it is all there.
    void Show(float time, bool autoHide);
    void Hide(float time);
    void ShowClick(float time, bool autoHide);
    void HideClick(float time);

    void HandlePointerClick(engine::PointerEvent&) override;
    void HandlePointerDown(engine::PointerEvent&) override { Press(0.1f); }
    void HandlePointerUp(engine::PointerEvent&) override;
    void HandleSelect(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<engine::Image> HintLight() const { return imgHintShower ? imgHintShower : imgShower; }
    bool MayBeTapped() const;
    void Press(float fadeTime);
    DESCRIBE(HintTapItem, (Component),
             (imgShower, imgHintShower, lightTime, onBeat, Beat, Show, Hide, ShowClick, HideClick))
};

/// Its machine plays the show and decides when the player's turn comes:
///     "ShowSort"  shows the row of this stage, then calls SetInput(true)
///     "StopSort"  the player has tapped: nothing is shown any more
///     "Failed"    that was wrong: the same row is shown again
///     "NextStep"  that was right: the next row is shown
///     "Finished"  it was the last one: calls FinishStep, then ClosePanel on the seal: the player can't leave any more
class HintTapCtrl : public PuzzlePanel<HintTapCtrl>, public IPuzzleStep {
public:
    struct Config {
        int tapCount = 3;
        float fadeTime = 0.2f, stayTime = 0.3f;  ///< Seconds in which a light of the show comes and goes, and stays.
        DESCRIBE(Config, (), (tapCount, fadeTime, stayTime))
    };
    using TableConfig = QvTool::DataTable<Config>;

    Ref<engine::Machine> fsm;
    TableConfig targetrRule;               ///< A row for each stage.
    std::vector<Ref<HintTapItem>> items;   ///< By default all below the panel.
    Ref<QvTool::SignalLightCtrl> levelSL;  ///< A light for each stage.
    GameFlow::MarkSturct markLevel;        ///< Counts the stages that are won.

    int curRlueIndex = 0;
    std::vector<int> curClickSort, targetSort;  ///< Places in `items`: what the player has tapped, and what he should.
    Finished onFailed;

    void Begin(Finished finished, Finished failed);
    void OnClickItem(Ref<HintTapItem>);
    void OnSelectItem(const HintTapItem&);

    void SetToFinishState() override;
    void LoadGame(Told onDone, Told onFail) override { Begin(std::move(onDone), std::move(onFail)); }
    void FinishStep() override;

    // For the machine.
    int GetCurCount() const { return targetrRule[curRlueIndex].tapCount; }
    float GetCurTime() const { return targetrRule[curRlueIndex].fadeTime; }
    float GetStayTime() const { return targetrRule[curRlueIndex].stayTime; }
    Ref<HintTapItem> GetTargetSort(int sortIndex) const;  ///< None beyond the end of the row.
    Ref<HintTapItem> GetItem(int index) const;
    void SetInput(bool can) { can ? Ready() : Busy(); }
    void ShowAllHint(float time);
    void HideAllHint(float time);
    void ShowFailedAnimation1(float time) { Flash({1, 2}, time); }
    void ShowFailedAnimation2(float time) { Flash({0, 3}, time); }

    void SetUpDefaults() override;
    void DoDefaultSelection() override;
    void OnSkip() override;

private:
    void CreateSort();
    void CheckFinish();
    void DoNext();
    void Finish();
    void Flash(std::initializer_list<int> which, float time);
    DESCRIBE(HintTapCtrl, (PuzzlePanel<HintTapCtrl>),
             (fsm, targetrRule, items, levelSL, markLevel, curRlueIndex, SetToFinishState, FinishStep, GetCurCount,
              GetCurTime, GetStayTime, GetTargetSort, GetItem, SetInput, ShowAllHint, HideAllHint, ShowFailedAnimation1,
              ShowFailedAnimation2))
};

}  // namespace Puzzle
