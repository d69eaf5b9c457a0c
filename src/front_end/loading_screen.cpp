/*
 * Draws a curtain over a change of scene, with a poem or a season's preface on it, and drives a
 * progress bar and a row of tips. When a load starts the curtain closes; its end either shows a
 * poem or goes straight to WaitForEnter, which waits for the loader and then opens the curtain.
 * The animations and state machines call back into LoadingViewer, so each step begins where the
 * one before reports its end. The bar and the tips work on their own.
 */
#include "front_end/loading_screen.h"

#include "audio/sound_manager.h"
#include "content_tables/poems.h"
#include "engine/data/log.h"
#include "engine/machine/machine.h"
#include "engine/names/register.h"
#include "front_end/scene_loader.h"
#include "fsm_actions/state_machines.h"
#include "localisation/language.h"
#include "scene_play/flow_manager.h"
#include "tool_core/extensions.h"
#include "tool_core/lists.h"

using QvTool::SoundManager;

REGISTER(LoadingViewer)
REGISTER(GameFlow::LoadingSeasonBar)
REGISTER(GameFlow::LoadingTextTip)

// ---- the curtain ----------------------------------------------------------------------------------------------------

void LoadingViewer::OnCreate() {
    Journey::onSyncLoadStart.Add(*this, [this] { OnSyncLoadStart(); });
}

void LoadingViewer::OnFirstFrame() {
    ShowPrompt(false);
    auto loader = LoadingManager::instance();
    // The viewer may wake in the middle of a load, so the mask takes its state from the loader
    // instead of waiting for the next start.
    if (imgMask) imgMask->SetEnabled(loader->IsLoadingWithSync());
    if (!anim) return;
    if (!loader->IsLoadingWithSync()) return anim->Play("DefaultOpen");
    if (loader->IsSudden()) anim->Play("Close");  // or the window would be black as soon as the old scene is gone
}

void LoadingViewer::OnSyncLoadStart() {
    HidePerfaceText();  // who leaves while he reads takes no words along
    if (anim) anim->Play("Close");
    if (imgMask) imgMask->SetEnabled(true);
}

/// A poem for whoever has been there before; the machine chooses and shows it.
static bool HasPoem(const std::string& key) {
    // Checked first, since a first visit gets no poem even if the table has one.
    if (FlowData::instance().IsFirstEnter(key)) return false;
    auto* row = StaticPoetrySeason::GetModelBySceneName(key);
    int index = 0;
    // The call wants an index to write to; only whether a poem came back matters here.
    return row && !row->GetRandomWriterAndPoetry_Cn(index).empty();
}

void LoadingViewer::OnAnimCloseDone() {
    // The flag serves poem and preface alike. OnSyncLoadStart has already put a preface away, so
    // from here it stands for the poem.
    isShowText = HasPoem(LoadingManager::CurrentLoadSceneKey);
    if (!isShowText) {
        engine::LogInfo("No Text For Scene");
        // Without a poem the machine would never call ShowTextFinish, so the wait has to start
        // here.
        return void(Start(WaitForEnter()));
    }
    // The season must be set before the state, because "ShowText" reads it.
    PM_Extensions::SetInt(fsm, "season", int(FlowData::CurSeason));
    PM_Extensions::SetState(fsm, "ShowText");
}

// Runs once the curtain is closed and any poem stands. It waits until the loader can enter, offers
// the tap if one is needed, and then waits for the entry itself; the tap reaches the loader
// through OnClickToContinue.
Routine LoadingViewer::WaitForEnter() {
    auto loader = LoadingManager::instance();
    co_await Until([loader] { return loader->CanEnterSyncScene(); });
    if (loader->IsWaitingForTap()) ShowPrompt(true);
    co_await Until([loader] { return loader->IsEntering(); });
    if (animContinue) animContinue->CrossFade("FadeOut", 0.2f);
    // Clearing the flag here keeps a later HidePerfaceText from sending the preface's state for a
    // poem that has gone.
    if (std::exchange(isShowText, false)) PM_Extensions::SetState(fsm, "HideText");
    co_await Seconds(waitPlayOpen);
    if (anim) anim->Play("Open");
}

void LoadingViewer::OnClickToContinue() { LoadingManager::instance()->OnClickContinue(); }

void LoadingViewer::PlaySound(const std::string& clipName) {
    auto voice = SoundManager::HasInstance() ? SoundManager::PlaySound(clipName) : nullptr;
    if (voice) voice->SetVolumeReal(1);  // while everything else fades
}

void LoadingViewer::OnAnimOpenDone() {
    if (imgMask) imgMask->SetEnabled(false);
    ShowPrompt(false);
}

void LoadingViewer::ShowPrompt(bool shows) {
    if (animContinue) QvTool::QvExtension::SetActiveSafe(animContinue->object(), shows);
}

// ---- a season's preface ---------------------------------------------------------------------------------------------

void LoadingViewer::ShowPrefaceText() {
    Start([this]() -> Routine {
        co_await EndOfFrame();
        if (!StaticPoetryPreface::GetCurSeasonModel()) co_return engine::LogInfo("Don't Find model");
        PM_Extensions::SetState(fsm, "ShowPrefaceText");
        // Set only when there is a preface, so that HidePerfaceText does nothing for a season
        // without one.
        isShowText = true;
    });
}

void LoadingViewer::HidePerfaceText() {
    if (std::exchange(isShowText, false)) PM_Extensions::SetState(fsm, "HidePrefaceText");
}

void LoadingViewer::FinishPerfaceFlow() {
    // The mark goes in before the save, so that the save holds it.
    FlowData::instance().SetTipIndex(FlowData::Preface_);
    FlowManager::SaveSceneData();
}

/// For the machine of a season: whether the player is just arriving there for the first time. Whoever was put there
/// without a journey looks around at once.
class PM_IsFirstVisit : public engine::AtOnce {
public:
    engine::EventField yes, no;
    void Do() override {
        bool arrives = LoadingManager::HasInstance() && LoadingManager::instance()->IsLoading();
        Send(arrives && FlowData::instance().IsFirstEnter() ? yes : no);
    }
    DESCRIBE(PM_IsFirstVisit, (AtOnce), (yes, no))
};
REGISTER(PM_IsFirstVisit)

namespace GameFlow {

// ---- the bar --------------------------------------------------------------------------------------------------------

void LoadingSeasonBar::SetPercent(float percent) {
    // Each picture stands for an equal share of the whole. With four pictures and 0.6, 0.6 / 0.25
    // is 2.4: the first two are full, the third is at 0.4 and the last is clamped to 0. In the
    // reverse row the third is at 0.6 and the last at 1.
    auto fill = [&](auto& images, bool empties) {
        for (std::size_t i = 0; i < images.size(); i++) {
            float filled = percent / percentOfPer() - float(i);
            if (images[i]) images[i]->fill = std::clamp(empties ? 1 - filled : filled, 0.0f, 1.0f);
        }
    };
    // An empty row would make percentOfPer divide by zero. The reverse row is then left alone too,
    // as its shares are counted from this one.
    if (imgsPro.empty()) return;
    fill(imgsPro, false);
    fill(imgsProReverse, true);
}

// ---- tips -----------------------------------------------------------------------------------------------------------

void LoadingTextTip::OnCreate() {
    if (showFirst) ShowTip(QvSystem::StaticLanguage::GetDesc(firstKey));
    if (!curShowKeys.empty()) return;
    ResetListTip();
    // The first tip has just been told, so it leaves the first round; later rounds contain it
    // again.
    auto first = std::ranges::find(curShowKeys, firstKey);
    if (showFirst && first != curShowKeys.end()) curShowKeys.erase(first);
}

void LoadingTextTip::OnFirstFrame() {
    if (text) text->text = QvSystem::StaticLanguage::GetDesc(firstKey);
}

void LoadingTextTip::ShowTip(std::string_view words) {
    if (!text) return;
    text->text = words;
    // If something else is showing, the text takes its place; if the text is already up, the
    // machine starts over with the new words.
    if (mShow != Ref<Object>(text->object()))
        SetLastShow(text->object());
    else if (fsm)
        fsm->SetState("Begin");
}

void LoadingTextTip::RandomShow() {
    // A used-up list is filled again, so the last tip of one round may also open the next. Without
    // any keys nothing is shown.
    if (curShowKeys.empty()) ResetListTip();
    if (!curShowKeys.empty()) ShowTip(QvSystem::StaticLanguage::GetDesc(QvTool::QvExtension::PopRandom(curShowKeys)));
}

void LoadingTextTip::SetLastShow(Ref<Object> next) { QvTool::QvExtension::ShowInstead(mShow, next); }

}  // namespace GameFlow
