/*
 * Fills the panel with one pooled slot for each preset and loads the one that is chosen. A slot
 * keeps its own copy of the preset's info; a click or submit hands the slot to LoadSlot, which
 * puts the panel's two events around the load.
 */
#include "front_end/slot_panel.h"

#include "engine/names/register.h"

namespace QvTool {

void LocalDataSlotBase::Refresh(const LocalDataSlotInfo& info) {
    slotInfo = info;
    OnRefresh();
}
void LocalDataSlotBase::OnClick() { LocalDataSlotCtrl::LoadSlot(*this); }
void LocalDataSlotBase::HandlePointerClick(engine::PointerEvent& event) {
    if (event.button == 0) OnClick();
}

void LocalDataSlot::OnRefresh() {
    if (!textInfo) return;
    textInfo->text = slotInfo->GetInfoText();
    textInfo->object().name = slotInfo->desc;  // so that scripts find the one they mean
}

void LocalDataSlotCtrl::Init() {
    if (!loader) return;
    for (int index = 0; auto& info : loader->SlotInfo()) poolSlot.GetItem(index++, true)->Refresh(info);
}

void LocalDataSlotCtrl::LoadSlot(LocalDataSlotBase& slot) {
    if (!slot.slotInfo) return;
    auto panel = HasInstance() ? instance() : nullptr;
    if (panel) {
        panel->CurChooseSlot = slot;
        panel->onBeforeLoad.Raise();
        if (!panel->CurChooseSlot) return;
    }
    // ApplyPreset comes first in the condition, so a preset loads without a panel too.
    if (ApplyPreset(*slot.slotInfo) && panel) panel->onAfterLoad.Raise();
}

REGISTER_NAMED("QvTool._LocalDataSlot", LocalDataSlotBase)
REGISTER(QvTool::LocalDataSlot)
REGISTER(QvTool::LocalDataSlotCtrl)

}  // namespace QvTool
