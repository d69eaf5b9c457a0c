#include "puzzles/rule_place_step.h"

#include "achievements/achievement_checks.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "scene_play/game_elements.h"

using GameInput::GamePlayInput, GameInput::GamePlayInputType;

namespace Puzzle {

class TapOpenRulePlace_Step : public TapOpenPlacing<RulePlaceCtrl_Step> {
public:
    std::string stepMarkId;          ///< Marked when the hollows are filled. None: they are asked for each time.
    bool openFinishedState = false;  ///< Nothing is played; it shows how all was solved.
    Ref<QvSystem::AchievementCheckCount> achievementTarget;  ///< Hears, at the win, of all that went wrong.
    int failed = 0;

    void OnClickOpenPanel() override {
        if (openFinishedState) return curPanel->OpenFinishedState();
        auto mark = [id = stepMarkId] {
            if (!id.empty()) GameFlow::ItemManager::MarkItem(id);
        };
        curPanel->LoadGame(stepMarkId, mark, Finish(), Failed());
    }
    void OnFinished() override {
        TapOpenPlacing::OnFinished();
        if (achievementTarget) achievementTarget->CheckCount(failed);
    }
    void OnFailed() override {
        TapOpenPlacing::OnFailed();
        failed++;
    }
    DESCRIBE(TapOpenRulePlace_Step, (TapOpenPlacing<RulePlaceCtrl_Step>),
             (stepMarkId, openFinishedState, achievementTarget, failed))
};

REGISTER(Puzzle::RulePlaceCtrl_Step)
REGISTER(Puzzle::TapOpenRulePlace_Step)

bool RulePlaceCtrl_Step::IsFinishedStep1() const {
    return !step1MarkID.empty() && CollectionData::instance().IsMarkedItem(step1MarkID);
}

void RulePlaceCtrl_Step::LoadGame(std::string markId, Finished step1, Finished complete, Finished failed) {
    step1MarkID = std::move(markId);
    onComplete = std::move(complete);
    onFailed = failed;
    IsFinishedStep1() ? BeginStep() : BeginGame(std::move(step1), std::move(failed));
}

// ---- the hollows ----------------------------------------------------------------------------------------------------

void RulePlaceCtrl_Step::BeginGame(Finished step1, Finished failed) {
    SwitchStep(false);
    onCompleteStep1 = std::move(step1);
    RulePlaceCtrl::BeginGame(onComplete, std::move(failed));
}

void RulePlaceCtrl_Step::Finish() {
    KeepPlaced();
    if (auto tell = onCompleteStep1) tell();
    PM_Extensions::SetState(fsmCtrl, "FinishedPlace", [this] { BeginStep(); });
    SwitchStep(true);
}

/// The help tells about the hollows only.
void RulePlaceCtrl_Step::SwitchStep(bool toSecond) {
    goStepPuzzle->SetActive(toSecond);
    if (scriptBtnHelp) scriptBtnHelp->object().SetActive(!toSecond);
}

/// By now the buttons have come, also for somebody who is at the second step already.
void RulePlaceCtrl_Step::OnStart() {
    RulePlaceCtrl::OnStart();
    SwitchStep(isFinished);
}

// ---- the second puzzle ----------------------------------------------------------------------------------------------

/// The season's keys would move the village behind it, and the cursor along with whatever is turned.
void RulePlaceCtrl_Step::ShowSecond() {
    SwitchStep(true);
    KeepPlaced();
    for (auto& slot : slots) slot->SetToFinishState();
    stepCanvasGroup->alpha = 1;
    stepCanvasGroup->object().SetActive(true);
    GamePlayInput::SwitchAction(GamePlayInputType::Puzzle);
    UIGameElement::Hide();
}

void RulePlaceCtrl_Step::BeginStep() {
    Log("Rule Place - Begin Step");
    PM_Extensions::SetState(fsmCtrl, "BeginStep");
    ShowSecond();
    stepPuzzle()->LoadGame([this] { FinishStep(); }, [this] { StepFailed(); });
}

void RulePlaceCtrl_Step::FinishStep() {
    KeepOpen();
    PM_Extensions::SetState(fsmCtrl, "DoFinish", [this] { DoFinished(); });
}
void RulePlaceCtrl_Step::StepFailed() {
    if (auto tell = onFailed) tell();
}

void RulePlaceCtrl_Step::OpenFinishedState() {
    ShowSecond();
    stepPuzzle()->SetToFinishState();
    PM_Extensions::SetState(fsmCtrl, "FinishedState");
}

}  // namespace Puzzle
