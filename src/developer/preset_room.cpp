// What stands around the slot panel, where testers jump to any point of the year.
#include "engine/names/register.h"
#include "front_end/main_menu.h"
#include "front_end/slot_panel.h"
#include "tool_core/records/saved_record.h"

using QvTool::LocalTools;

namespace GameFlow {

/// Says that a preset was loaded; the slot panel's events are wired to it.
class GMLoadData : public Component {
public:
    Ref<engine::Text> textLog;
    void OnBeforeLoad() {}
    void OnAfterLoad() {
        if (textLog)
            textLog->text = fmt::format("Slot {} load Success!",
                                        QvTool::LocalDataSlotCtrl::instance()->CurChooseSlot->slotInfo->slot);
        if (UIMainMenu::HasInstance()) UIMainMenu::instance()->RefreshState();
    }
    DESCRIBE(GMLoadData, (Component), (textLog, OnBeforeLoad, OnAfterLoad))
};

REGISTER(GameFlow::GMLoadData)

}  // namespace GameFlow

namespace Developer {

/// Puts the tester's own progress aside before a preset takes its place. It lies there until he brings it back,
/// however many presets follow.
class OwnProgress : public Component {
public:
    Event<> onBack;

    void Keep() {
        if (IsAside()) return;
        auto panel = QvTool::LocalDataSlotCtrl::instance();
        auto chosen = std::exchange(panel->CurChooseSlot, {});  // if this fails, nothing is loaded
        for (auto& [name, use] : QvTool::ByName<QvTool::LocalDataBase>::All()) use();  // others aren't written
        LocalTools::SaveAllData();
        LocalTools::SaveToLocalSpace(true);
        panel->CurChooseSlot = chosen;
    }
    void PutAside() { SetAside(true); }
    /// Only here: what a player has done elsewhere meanwhile stays.
    void BringBack() {
        if (IsAside() && !LocalTools::LoadFromLocalSpace(true, LocalTools::CurSlotIndex())) return;
        SetAside(false);
        onBack.Raise();
    }
    DESCRIBE(OwnProgress, (Component), (onBack, Keep, PutAside, BringBack))

private:
    static std::string Key() { return LocalTools::GetCurrentLocalKey("OwnProgressIsAside"); }
    static bool IsAside() { return LocalTools::PrefsGetString(Key()) == "yes"; }
    static void SetAside(bool isAside) {
        LocalTools::PrefsSetString(Key(), isAside ? "yes" : "no");
        LocalTools::PrefsSave();
    }
};

REGISTER(Developer::OwnProgress)

}  // namespace Developer
