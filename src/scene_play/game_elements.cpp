/*
 * Keeps one list of living elements, joined in OnCreate and left in OnDestroy. Show and Hide set
 * the shared flag and have each listed element decide anew, which reaches its machine only if the
 * outcome differs from the last state sent.
 */
#include "scene_play/game_elements.h"

#include "engine/names/register.h"
#include "engine/reset.h"

REGISTER(UIGameElement)

static std::vector<Ref<UIGameElement>> listElements;  // in the order in which they came
static const bool UNNAMED = engine::AtReset([] { UIGameElement::GlobalStateIsShow = false; });

void UIGameElement::Show() {
    GlobalStateIsShow = true;
    RefreshState();
}
void UIGameElement::Hide() {
    GlobalStateIsShow = false;
    RefreshState();
}
void UIGameElement::RefreshState() {
    // Walks a copy, since a state change may create or destroy elements and so alter the list.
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
    // Without a machine the state is still recorded.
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
