/*
 * Moves a season from chapter to chapter and shows the chapter's name over the scene. The static
 * calls go through `instance`, which OnCreate sets. ShowTip stores the new index in FlowData,
 * keeps a copy in curIndex, writes the texts and then drives the machine. When a scene starts,
 * LoadTip takes the index back from FlowData and shows the title without announcing it. PM_ShowTip
 * and FinishPrologue let state machines move the story on.
 */
#include "front_end/solar_term_title.h"

#include "content_tables/poems.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_bar.h"
#include "scene_play/missions.h"
#include "tool_core/extensions.h"
#include "tool_core/tables/log_switch.h"

using engine::LogInfo, engine::Text, QvSystem::StaticLanguage;
using QvTool::QvExtension::SetActive;

static constexpr LogSwitch FlowTipLog{"flowTipLog"};

void UIFlowTipCtrl::OnCreate() {
    LanguageBaseMono::OnCreate();
    instance = *this;
    if (!tipElement) return;
    // What the player takes out of the bar speaks in its place.
    tipElement->onInternalState = [] { return !UIItem::lastItem() && UIGameElement::GlobalInternalIsShow(); };
    // The condition above is worked out when it is asked for, so a change of what the hand holds
    // has to ask again.
    GameInput::Hand::onChange.Add(*this, [this](auto) {
        if (tipElement) tipElement->CheckState();
    });
}

bool UIFlowTipCtrl::HasTitle() const {
    return !FlowData::instance().IsHideTip() && curIndex >= 0 && curIndex < FlowData::Finished_;
}

// ---- the story goes on ----------------------------------------------------------------------------------------------

void UIFlowTipCtrl::Show(int num) {
    if (!instance) return LogInfo(fmt::format("显示提示：{}", num));
    // Callers count from 1, the index from 0: Show(3) becomes index 2. Finished_ itself still
    // passes, as the last index with a title; the season's end goes through ShowFinish.
    if (num > FlowData::Finished_) return engine::LogError(fmt::format("no season has a term {}", num), instance);
    instance->ShowTip(num - 1);
}
void UIFlowTipCtrl::ShowFinish() {
    if (instance) instance->ShowTip(FlowData::Finished_);
}
void UIFlowTipCtrl::Hide() {
    if (!instance) return LogInfo("隐藏提示");
    instance->DoHideTipState();
}
void UIFlowTipCtrl::SetElementState(bool show) {
    if (instance && instance->tipElement) instance->tipElement->SetLocalState(show);
}

void UIFlowTipCtrl::ShowTip(int index) {
    auto& progress = FlowData::instance();
    if (index == progress.GetFlowIndex()) return;
    FlowTipLog("FlowTip -Show- Index {}", index);
    FlowManager::SaveSceneData();

    if (index < 0) {
        // Below 0 there is a single step, from DontEnterScene_ to Preface_. It is stored, but
        // brings no title and no sound.
        if (index != FlowData::Preface_ || curIndex != FlowData::DontEnterScene_) return;
        curIndex = index;
        progress.SetGameElementState(true);
        progress.SetTipIndex(index);
        FlowTipLog("FlowTip -首次进入场景 Prelog完成");
        return;
    }
    if (index == curIndex) return;
    progress.SetTipIndex(index);
    curIndex = index;
    // LoadTip leaves the machine alone where there is no title, so it may still be switched off
    // here.
    if (fsm) fsm->SetEnabled(true);
    if (index >= FlowData::Finished_) return HideTip();
    progress.SetGameElementState(true);
    SetTitle(index);
    SwitchState("Show");
    audioPlay.Play();
}

void UIFlowTipCtrl::DoHideTipState() {
    HideTip();
    FlowData::instance().SetGameElementState(false);
    FlowManager::SaveSceneData();
}

// ---- how it looks ---------------------------------------------------------------------------------------------------

void UIFlowTipCtrl::LoadTip() {
    curIndex = FlowData::instance().GetFlowIndex();
    if (!HasTitle()) return;
    if (fsm) fsm->SetEnabled(true);
    ChangeToCurTip();
    SwitchState("Load");
}

void UIFlowTipCtrl::ChangeToCurTip() {
    if (curShow) SetActive(curShow, false);
    if (curIndex >= FlowData::Finished_) return engine::LogError("提示为空", *this);
    SetTitle(curIndex);
    if (curShow) SetActive(curShow, true);
}

void UIFlowTipCtrl::SwitchState(const std::string& state) {
    // A repeated state is dropped, except "Show": when one term follows another the last state is
    // still "Show", and the new term has to be announced too.
    if (state == curFsmState && state != "Show") return;
    curFsmState = state;
    PM_Extensions::SetState(fsm, state);
}

void UIFlowTipCtrl::Refresh() {
    if (!StaticLanguage::IsEn()) tableLanguageFontInfo.Refresh(txtsWenzi);
    if (HasTitle()) SetTitle(curIndex);
}

/// One word a cell; cells without one go.
static void Fill(const std::vector<Ref<Text>>& cells, const std::vector<std::string>& words) {
    // With nine cells and two words, cells 0 and 1 are filled and 2 to 8 switched off. Words
    // beyond the last cell are dropped.
    for (std::size_t i = 0; i < cells.size(); i++) {
        if (!cells[i]) continue;
        if (i < words.size()) cells[i]->text = words[i];
        SetActive(cells[i], i < words.size());
    }
}

void UIFlowTipCtrl::SetTitle(int index) {
    auto* row = StaticPoetry::GetModel(index);
    if (!row) return;
    if (StaticLanguage::IsEn() || StaticLanguage::IsJp()) {
        if (txtEn) txtEn->text = StaticLanguage::IsEn() ? row->GetSolarEn() : row->GetSolarJp();
        return;
    }
    Fill(txtsPinyin, row->GetPinyin());
    Fill(txtsWenzi, row->GetWenZi());
}

REGISTER(UIFlowTipCtrl)

/// The story goes on to the season's next chapter.
class PM_ShowTip : public engine::AtOnce {
public:
    int num = 1;

protected:
    void Do() override {
        FlowTipLog.Of(Owner(), "FlowTip -Show- Num :{}", num);
        UIFlowTipCtrl::Show(num);
    }
    DESCRIBE(PM_ShowTip, (AtOnce), (num))
};
REGISTER(PM_ShowTip)

/// The season's prologue, which its FlowManager names, is over. Whoever hasn't come further begins its first term.
class FinishPrologue : public engine::AtOnce {
    void Do() override {
        GameFlow::FinishMission(FlowManager::instance()->prelogId);
        // ShowTip compares indices for equality alone. Without this check a player at index 3
        // would be sent back to index 0.
        if (FlowData::instance().GetFlowIndex() < 0) UIFlowTipCtrl::Show(1);
    }
    DESCRIBE(FinishPrologue, (AtOnce), ())
};
REGISTER(FinishPrologue)
