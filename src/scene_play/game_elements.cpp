#include "scene_play/game_elements.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "progress/collection_data.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"
#include "ui/popup_windows.h"

REGISTER(UIGameElement)
REGISTER(UIMainPanel)

static std::vector<Ref<UIGameElement>> listElements;  // in the order in which they came
static const bool resets = engine::AtReset([] { UIGameElement::GlobalStateIsShow = false; });

void UIGameElement::Show() {
    GlobalStateIsShow = true;
    RefreshState();
}
void UIGameElement::Hide() {
    GlobalStateIsShow = false;
    RefreshState();
}
void UIGameElement::RefreshState() {
    for (auto& element : std::vector(listElements))
        if (element) element->CheckState();
}

void UIGameElement::SetLocalState(bool isShow) {
    localStateIsShow = isShow;
    CheckState();
}

void UIGameElement::SwitchState(const std::string& state) {
    if (state == curState) return;
    curState = state;
    if (fsm) fsm->SetState(state);
}

bool UIGameElement::GlobalInternalIsShow() {
    bool isShow = true;
    onGlobalInternalState.Raise(isShow);
    return isShow;
}

void UIGameElement::SetUpDefaults() { fsm = object().Get<engine::Machine>(); }
void UIGameElement::OnCreate() { listElements.push_back(*this); }
void UIGameElement::OnDestroy() { std::erase(listElements, Ref(*this)); }

// ---- a season's elements --------------------------------------------------------------------------------------------

bool UIMainPanel::GlobalShowState() { return !QvTool::UIPopupWindowCtrl::HasWindow(); }

void UIMainPanel::OnFirstFrame() { Start(SetUpElements()); }

Routine UIMainPanel::SetUpElements() {
    co_await EndOfFrame();
    UIGameElement::onGlobalInternalState.Add(*this, [](bool& isShow) { isShow = GlobalShowState(); });
    QvTool::UIPopupWindowCtrl::LoginWindowPanel(
        *this, [this](auto, auto) { QvTool::QvExtension::LaunchForWaitFrame(*this, 2, UIGameElement::RefreshState); });
    auto& data = CollectionData::instance();
    if (!data.IsFinishedPrelog())
        missionListener = data.eventOnMission.Add(*this, [this](const std::string&, int) { OnMissionState(); });
}

/// The countdown goes on wherever the player goes meanwhile.
void UIMainPanel::OnMissionState() {
    if (!CollectionData::instance().IsFinishedPrelog()) return;
    CollectionData::instance().eventOnMission.Remove(missionListener);
    StaticQvTimeCount::DoQvTimeCount(QvTime::instance(), 5, [](float time, float sum) {
        if (time >= sum) UIGameElement::Show();
    });
}
