// What only the tool room needs: buttons for what no scene can call by itself, a record to save, a table to read.
#include "animation/punches.h"
#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"
#include "front_end/collection_book.h"
#include "fsm_actions/machine_groups.h"
#include "input/cursor_targets.h"
#include "tool_core/animator_extensions.h"
#include "tool_core/records/saved_record.h"
#include "tool_core/tables/static_table.h"
#include "tool_core/time/frame_rate.h"
#include "tool_core/ui_extensions.h"
#include "ui/carousel.h"
#include "ui/popup_windows.h"

using namespace QvTool;
using namespace QvTool::QvExtension;

namespace ToolRoom {

/// What the switches and buttons on the right do.
class Bench : public Component {
public:
    Ref<engine::SpriteRenderer> mist;
    Ref<engine::CanvasGroup> note;
    Ref<Object> frames, bed;
    Ref<Object> things;  ///< Shown while the player walks among the things, in place of all controls.
    Ref<GameFlow::UICollectionPanel> book;
    Event<> onPlant;  ///< There is room in the bed.

    void OnFirstFrame() override {
        if (!FrameManager::HasInstance()) SetActive(frames, true);  // the one of an earlier visit is still there
    }
    void OnDestroy() override {  // the next visit finds its switches off
        LightLanterns(false);
        MoveCamera(false);
    }

    void ShowMist(bool on) {
        FadeTo(mist, on ? 1 : 0, 0.8f);
        FadeTo(note, 0.8f, on ? 1 : 0);
    }
    void LightLanterns(bool on) { QvGroupFsm::CallState("G", on ? "Open" : "Closed"); }
    void MoveCamera(bool on) {
        on ? FrameManager::EnterSetting("CameraMove") : FrameManager::ExitSetting("CameraMove");
    }
    void Plant() {
        if (std::ranges::count_if(bed->Children(), &Object::Active) < 8) onPlant.Raise();
    }
    void Empty() {
        for (auto& pot : bed->ChildList()) pot->SetActive(false);
    }
    void ShowAchievements() { UIPopupWindowCtrl::OpenDialogByPrefab(book)->OpenAchievement(); }
    void ShakeCard(Ref<QvCanvasScrollItem> card) { card->object().GetBelow<PathTweenPlayer>()->Play(); }
    /// A gamepad's cursor then jumps from one to the next.
    void ShowThings(bool on) {
        if (on)
            for (auto& panel : things->Parent()->ChildList())
                if (panel->GetBelow<engine::Selectable>()) desk.push_back(panel);
        SetActive(desk, !on);
        SetActive(things, on);
        if (!on) desk.clear();
        on ? GameInput::CursorSelectable::Enable(0) : GameInput::CursorSelectable::DisableCurrent();
    }

private:
    std::vector<Ref<Object>> desk;
    DESCRIBE(Bench, (Component),
             (frames, mist, note, bed, things, book, onPlant, ShowMist, LightLanterns, MoveCamera, Plant, Empty,
              ShowAchievements, ShakeCard, ShowThings))
};

/// Swings when it is touched, and lets petals fall from its pool once it hangs still again.
class Bell : public Component, public engine::PointerClickHandler {
public:
    void OnFirstFrame() override { AddFinishEvent(object().Get<Animator>(), "tool_room/ring", "SpawnParticle"); }
    void HandlePointerClick(PointerEvent&) override { object().Get<Animator>()->Play("ring", 0, 0); }
    DESCRIBE(Bell, (Component), ())
};

BOOST_DEFINE_ENUM_CLASS(ED_DemoData, Score, Name)

class DemoData : public LocalData<DemoData, ED_DemoData> {
public:
    using LocalData::GetDefaultValue;
    std::string GetDefaultValue(ED_DemoData key) const override { return key == ED_DemoData::Score ? "0" : "Nobody"; }
};

/// Whose garden it is, and how many eggs were found there. Saved with every egg.
class GardenCard : public Component {
public:
    Event<int> onEggs;  ///< In the basket, which holds five.

    void OnFirstFrame() override {
        DemoData::eventOnValue.Add(*this, [this](auto, auto) { Show(); });
        Show();
    }
    void AddEgg() {
        DemoData::instance().AddInt(ED_DemoData::Score, 1);
        DemoData::instance().SaveData();
    }

private:
    void Show() {
        auto& record = DemoData::instance();
        int eggs = record.GetInt(ED_DemoData::Score);
        onEggs.Raise(eggs > 0 ? (eggs - 1) % 5 + 1 : 0);
        object().Get<engine::Text>()->text =
            fmt::format("{}: {} egg{}", record.GetData(ED_DemoData::Name), eggs, eggs == 1 ? "" : "s");
    }
    DESCRIBE(GardenCard, (Component), (onEggs, AddEgg))
};

class Plants : public StaticJson<Plants> {
    DESCRIBE(Plants, (), ())
};

/// Reads out what the table of plants knows.
class PlantLine : public Component {
public:
    Event<std::string> onLine;

    void OnFirstFrame() override {
        std::string line;
        for (auto id : Plants::instance().allID())
            line += fmt::format("{}{} in {}", line.empty() ? "" : " · ", Plants::instance().GetStr(id, "name"),
                                Plants::instance().GetStr(id, "season"));
        onLine.Raise(line);
    }
    DESCRIBE(PlantLine, (Component), (onLine))
};

REGISTER(ToolRoom::Bench)
REGISTER(ToolRoom::Bell)
REGISTER(ToolRoom::GardenCard)
REGISTER(ToolRoom::Plants)
REGISTER(ToolRoom::PlantLine)

}  // namespace ToolRoom
