#include "front_end/slot_panel.h"

#include "engine/names/register.h"
#include "front_end/main_menu.h"

namespace QvTool {

void LocalDataSlotBase::Refresh(const LocalDataSlotInfo& info) {
    slotInfo = info;
    OnRefresh();
}
void LocalDataSlotBase::OnClick() {
    if (slotInfo) LocalDataSlotCtrl::LoadSlot(*this);
}
void LocalDataSlotBase::HandlePointerClick(engine::PointerEvent& event) {
    if (event.button == 0) OnClick();
}

void LocalDataSlot::OnRefresh() {
    if (textInfo) textInfo->text = slotInfo->GetInfoText();
}

void LocalDataSlotCtrl::Init() {
    if (!loader) return;
    for (int index = 0; auto& info : loader->SlotInfo()) poolSlot.GetItem(index++, true)->Refresh(info);
}

void LocalDataSlotCtrl::LoadSlot(LocalDataSlotBase& slot) {
    auto panel = HasInstance() ? instance() : nullptr;
    if (panel) {
        panel->CurChooseSlot = slot;
        panel->onBeforeLoad.Raise();
    }
    if (ApplyPreset(*slot.slotInfo) && panel) panel->onAfterLoad.Raise();
}

REGISTER_NAMED("QvTool._LocalDataSlot", LocalDataSlotBase)
REGISTER(QvTool::LocalDataSlot)
REGISTER(QvTool::LocalDataSlotCtrl)

}  // namespace QvTool

namespace GameFlow {

void GMLoadData::OnAfterLoad() {
    if (textLog)
        textLog->text =
            fmt::format("Slot {} load Success!", QvTool::LocalDataSlotCtrl::instance()->CurChooseSlot->slotInfo->slot);
    if (UIMainMenu::HasInstance()) UIMainMenu::instance()->RefreshState();
}

REGISTER(GameFlow::GMLoadData)

}  // namespace GameFlow
