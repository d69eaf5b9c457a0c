/*
 * Runs a game of watch and repeat on a row of random places in `items`. Begin stores the
 * callbacks, picks up at the stage that markLevel has counted and gives the drums their
 * controller, so it has to come before the first tap. The machine is driven by state names and
 * shows the row; taps then arrive through OnClickItem and gather in curClickSort. Once that is as
 * long as targetSort, CheckFinish compares the two and either moves on or has the same row
 * repeated.
 */
#include "puzzles/hint_tap.h"

#include <numeric>

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

static constexpr LogSwitch HintTapLog{"HintTapLog"};

class TapOpenHintTapPanel : public TapOpenPanelBase<HintTapCtrl> {
public:
    void OnClickOpenPanel() override { curPanel->Begin(Finish(), {}); }
    DESCRIBE(TapOpenHintTapPanel, (TapOpenPanelBase<HintTapCtrl>), ())
};

REGISTER(Puzzle::HintTapItem)
REGISTER(Puzzle::HintTapCtrl)
REGISTER(Puzzle::TapOpenHintTapPanel)

// ---- a drum ---------------------------------------------------------------------------------------------------------

/// A new fade takes the place of the one that runs.
static void FadeLight(Ref<engine::Image> light, float time, float to, bool andBack = false) {
    if (!light || light->colour.a == to) return;
    // The fade starts from the brightness of this moment, so one that is cut off doesn't jump:
    // from 0.4 to 1, half the time gives 0.7.
    StaticQvTimeCount::DoQvTimeCount(
        light, time,
        [=, from = light->colour.a](float now, float sum) {
            SetAlpha(light, engine::Lerp(from, to, engine::Fraction(now, sum)));
            // The way back runs without andBack, so it ends there instead of pulsing for ever.
            if (andBack && now == sum) FadeLight(light, time, 0);
        },
        true);
}

void HintTapItem::Show(float time, bool autoHide) { FadeLight(HintLight(), time, 1, autoHide); }
void HintTapItem::Hide(float time) { FadeLight(HintLight(), time, 0); }
void HintTapItem::ShowClick(float time, bool autoHide) { FadeLight(imgShower, time, 1, autoHide); }
void HintTapItem::HideClick(float time) { FadeLight(imgShower, time, 0); }

void HintTapItem::OnEnable() {
    SetAlpha(imgShower, 0);
    SetAlpha(HintLight(), 0);
}
void HintTapItem::OnDisable() {
    for (auto& light : {imgShower, HintLight()})
        if (light) StaticQvTimeCount::DoStopQvTimeCount(light);
}

// Ctrl is empty until Begin has run, so the drums stay mute before that.
bool HintTapItem::MayBeTapped() const { return Ctrl && Ctrl->canInput(); }

void HintTapItem::Press(float fadeTime) {
    if (!MayBeTapped()) return;
    ShowClick(fadeTime, false);
    Ctrl->PlayPointerDownSound();
    Beat();
}
/// Even when the drums don't listen any more: another finger may have beaten the last one.
void HintTapItem::HandlePointerUp(engine::PointerEvent&) { HideClick(lightTime); }
void HintTapItem::HandlePointerClick(engine::PointerEvent&) {
    if (Ctrl) Ctrl->OnClickItem(*this);
}
void HintTapItem::HandleSubmit(engine::PointerEvent& event) {
    Press(0);
    HandlePointerUp(event);
    HandlePointerClick(event);
}
void HintTapItem::HandleSelect(engine::PointerEvent&) {
    if (Ctrl) Ctrl->OnSelectItem(*this);
}

// ---- stages ---------------------------------------------------------------------------------------------------------

void HintTapCtrl::SetUpDefaults() {
    PuzzlePanel::SetUpDefaults();
    fsm = object().Get<engine::Machine>();
    items = object().GetAllBelow<HintTapItem>(engine::Search::All);
    levelSL = object().GetBelow<QvTool::SignalLightCtrl>(engine::Search::All);
}

void HintTapCtrl::Begin(Finished finished, Finished failed) {
    SetActiveSafe(object(), true);
    onComplete = std::move(finished);
    onFailed = std::move(failed);
    // With 2 stages won, play resumes at index 2, the third row.
    curRlueIndex = markLevel.MarkCount();
    Busy();
    if (levelSL) {
        levelSL->InitCount(targetrRule.Count());
        levelSL->LightOnCount(std::min(curRlueIndex, targetrRule.Count()));
    }
    // Has to come before CreateSort: past the last row, GetCurCount would read beyond the table.
    if (curRlueIndex >= targetrRule.Count()) {
        HintTapLog("IsFinished!");
        return Finish();
    }
    for (auto& item : items) item->Init(*this);
    CreateSort();
    PM_Extensions::SetState(fsm, "ShowSort");
    DoDefaultSelection();
}

/// Each drum once, as long as there are enough of them.
void HintTapCtrl::CreateSort() {
    curClickSort.clear();
    targetSort.clear();
    int count = GetCurCount();
    if (int(items.size()) < count) {
        targetSort = QvTools::GenerateRandomIndexList(int(items.size()), count);
        return;
    }
    // Drawn places leave this list, which keeps them unique; it can't run dry, as count is no
    // greater than its size.
    std::vector<int> left(items.size());
    std::iota(left.begin(), left.end(), 0);
    while (int(targetSort.size()) < count) targetSort.push_back(PopRandom(left));
}

void HintTapCtrl::OnClickItem(Ref<HintTapItem> item) {
    if (!canInput()) return;
    curClickSort.push_back(IndexOf(items, item));
    HideAllHint(0.1f);
    // Sent before the row is judged, so that Failed, NextStep or Finished is the state that
    // stands.
    PM_Extensions::SetState(fsm, "StopSort");
    // A wrong tap is not told at once, but when the row is full.
    if (curClickSort.size() == targetSort.size()) CheckFinish();
}

void HintTapCtrl::CheckFinish() {
    Busy();
    if (curClickSort == targetSort) {
        markLevel.Mark();
        return DoNext();
    }
    PM_Extensions::SetState(fsm, "Failed");
    // Both rows are equally long and differ, so a mismatch exists. Tapped 2, 0, 1 against 2, 1, 0
    // gives drum 0: the one hit wrongly, not the one expected.
    auto firstWrong = std::ranges::mismatch(curClickSort, targetSort).in1;
    ShowReason(items.at(std::size_t(*firstWrong))->object());
    // firstWrong points into this vector, so it can't be emptied earlier. targetSort stays for the
    // next try.
    curClickSort.clear();
    // A copy is called, so the callback may replace onFailed while it runs.
    if (auto tell = onFailed) tell();
}

void HintTapCtrl::DoNext() {
    if (levelSL) levelSL->LightOn(curRlueIndex);
    if (curRlueIndex + 1 >= targetrRule.Count()) return Finish();
    curRlueIndex++;
    CreateSort();
    PM_Extensions::SetState(fsm, "NextStep");
}

void HintTapCtrl::Finish() {
    KeepOpen();
    PM_Extensions::SetState(fsm, "Finished");
}
void HintTapCtrl::FinishStep() {
    KeepOpen();
    Complete();
}

/// The show must not go on under the seal.
void HintTapCtrl::OnSkip() {
    PM_Extensions::SetState(fsm, "StopSort");
    PuzzlePanel::OnSkip();
}

// ---- what the machine shows -----------------------------------------------------------------------------------------

Ref<HintTapItem> HintTapCtrl::GetItem(int index) const {
    // Flash asks for fixed places up to 3; with fewer drums, the null from here lets it pass over
    // them.
    return index >= 0 && index < int(items.size()) ? items[std::size_t(index)] : nullptr;
}
Ref<HintTapItem> HintTapCtrl::GetTargetSort(int sortIndex) const {
    // Goes from a position in the row to a drum: with targetSort 4, 1, position 1 gives items[1]
    // and position 2 gives none.
    return sortIndex >= 0 && sortIndex < int(targetSort.size()) ? GetItem(targetSort[std::size_t(sortIndex)]) : nullptr;
}

void HintTapCtrl::ShowAllHint(float time) {
    for (auto& item : items) item->Show(time, false);
}
void HintTapCtrl::HideAllHint(float time) {
    for (auto& item : items) item->Hide(time);
}
void HintTapCtrl::Flash(std::initializer_list<int> which, float time) {
    for (int index : which)
        if (auto item = GetItem(index)) item->Show(time, true);
}
void HintTapCtrl::SetToFinishState() { ShowAllHint(0); }

// ---- the selection --------------------------------------------------------------------------------------------------

void HintTapCtrl::DoDefaultSelection() {
    if (needsSelection() && !items.empty()) SetToSelection(items.front());
}

void HintTapCtrl::OnSelectItem(const HintTapItem& item) {
    OnSelectItemWithGamePad(item, true);
    if (IsGamepad() && HintTapLog) engine::LogInfo("Hint Tap OnSelect Item " + item.object().name, item.object());
}

}  // namespace Puzzle
