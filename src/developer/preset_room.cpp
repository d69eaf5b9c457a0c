// What stands around the slot panel, where testers jump to any point of the year.
#include "engine/names/register.h"
#include "front_end/main_menu.h"
#include "front_end/slot_panel.h"
#include "front_end/terms_panel.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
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

/// Makes of a pack with 24 presets the progress with which each solar term begins:
///     {"GameFlow.LocalDataLoader_Terms": {"gzipAssets": "terms", "panel": "Solar terms"}}
class LocalDataLoader_Terms : public QvTool::LocalDataLoader {
public:
    Ref<UITermsPanel> panel;

    void SetToPanel() { panel->collectionDatas = Texts(); }
    void Log() { Texts(); }
    /// Chapter and view of a season stand in a record that no term brings along: each one's own gets them.
    void RefreshCameraAndTipData() {
        DoLoad();
        for (int term = 0; auto& preset : infos) Refresh(preset, term++);
    }
    void DeleteOtherData() {  ///< All but the records of the story.
        DoLoad();
        for (auto& preset : infos)
            std::erase_if(preset.localClassInfo, [place = 0](auto&) mutable {
                int here = place++;
                return here == 0 || (here >= 3 && here <= 5);
            });
    }

private:
    std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        for (auto& preset : SlotInfo()) {
            engine::LogInfo(fmt::format("{}: {}", texts.size(), preset.localClassInfo.at(0).jsonText));
            texts.push_back(preset.localClassInfo[0].jsonText);
        }
        return texts;
    }
    static void Refresh(QvTool::LocalDataSlotInfo& preset, int term) {
        auto& scene = CollectionData::instance();
        auto& flow = FlowData::instance();
        auto season = UITermsPanel::SeasonOf(term);
        auto name = EnumTools::NameOf(season);
        for (auto& record : preset.localClassInfo) {
            if (record.className == "CollectionData") scene.ClearData(), scene.ExternalLoad(record.jsonText);
            if (record.className != "FlowData") continue;
            flow.ClearData();
            flow.ExternalLoad(record.jsonText);
            auto [x, y] = flow.ParseCameraPosInfo(season);
            scene.CameraPosX = x, scene.CameraPosY = y, scene.CameraZoom = flow.ParseCameraZoom(season);
            scene.TipIndex = flow.DictTipIndex->Get(name), scene.TipState = flow.DictTiptState->Get(name);
            engine::LogInfo(fmt::format(
                "Parse 场景 {} 名字 {} index {} 写入坐标({}, {}) 写入 Zoom {} 写入TipIndex {} 写入农谚状态 {}", name,
                preset.desc, term, x, y, scene.CameraZoom.Get(), scene.TipIndex.Get(), scene.TipState.Get()));
        }
        preset.localClassInfo.at(0).jsonText = scene.SaveData();
    }
    DESCRIBE(LocalDataLoader_Terms, (LocalDataLoader),
             (panel, SetToPanel, Log, RefreshCameraAndTipData, DeleteOtherData))
};

REGISTER(GameFlow::GMLoadData)
REGISTER(GameFlow::LocalDataLoader_Terms)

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
