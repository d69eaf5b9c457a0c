// What only the rooms need, where things are tried out.
#include "engine/names/register.h"
#include "engine/reset.h"
#include "front_end/open_scene.h"
#include "front_end/scene_loader.h"
#include "front_end/slot_panel.h"
#include "localisation/language.h"
#include "localisation/language_texts.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/season_data.h"
#include "scene_play/flow_collect_item.h"
#include "ui/popup_windows.h"
#include "ui/questions.h"

namespace Start {

static bool isOpen = false;  // in this run
static const bool UNNAMED = engine::AtReset([] { isOpen = false; });

/// In the scene record while the player is in the rooms. What he has played of the story waits, as an old season does.
static constexpr const char* mark = "InTheRooms";

static void BackToStory() {
    auto& here = CollectionData::instance();
    if (!here.IsMarkedItem(mark)) return;
    auto season = FlowData::instance().GetLastSence();
    SeasonData::instance().HasData(season) ? SeasonData::instance().LoadToCur(season) : here.ClearData();
}

/// Where one goes from room to room. Each begins fresh, and summer has a scene.
class Rooms : public Component {
public:
    void OnCreate() override {
        isOpen = true;
        OpenSeason(Season::Summer);
        auto& here = CollectionData::instance();
        auto& story = FlowData::instance();
        bool isPlayed = !here.IsMarkedItem(mark) && story.HasFlowIndex(story.GetLastSence());
        if (isPlayed) SeasonData::instance().SaveCurSeason();
        FlowData::CurSeason = Season::Spring;
        here.ClearData();
        here.MarkItem(mark, 1);
        here.SaveData();
    }
    DESCRIBE(Rooms, (Component), ())
};

/// A room that leads into the story.
class StoryRoom : public Component {
public:
    void OnCreate() override {
        OpenSeason(Season::Summer);
        BackToStory();
    }
    DESCRIBE(StoryRoom, (Component), ())
};

/// Leads into a season at once.
class SeasonGate : public Component {
public:
    Season season = Season::Spring;
    void Enter() {
        BackToStory();
        OpenScene(engine::EnumName(season));
    }
    DESCRIBE(SeasonGate, (Component), (season, Enter))
};

/// Leads into the main menu, as the game itself does.
class MenuGate : public Component {
public:
    void Enter() { LoadingManager::instance()->SyncLoadScene("MainMenu"); }
    DESCRIBE(MenuGate, (Component), (Enter))
};

/// Leads from the menu back into the rooms. Only who comes from there sees it.
class WayBack : public Component {
public:
    void OnCreate() override {
        BackToStory();
        object().SetActive(isOpen);
    }
    DESCRIBE(WayBack, (Component), ())
};

/// Asks before it puts a preset in place of all that was done. The preset's description is a language key.
class PresetCard : public QvTool::LocalDataSlotBase {
public:
    Ref<QvSystem::LanguageText> words;
    Ref<QvSystem::UICommonPopupPanel> question;
    void OnRefresh() override { words->SetKey(slotInfo->desc); }
    void OnClick() override {
        auto asked = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(question, true, true);
        if (asked) asked->Init([this] { LocalDataSlotBase::OnClick(); }, {}, "PresetTip", false);
    }
    DESCRIBE(PresetCard, (LocalDataSlotBase), (words, question))
};

/// What a card or a label of a room says, in each language: who stands there brings his words along.
class CardWords : public QvSystem::LanguageBaseMono {
public:
    std::vector<std::string> texts;
    void Refresh() override {
        object().Get<engine::Text>()->text = texts.at(std::size_t(QvSystem::StaticLanguage::curLanguage()));
    }
    DESCRIBE(CardWords, (QvSystem::LanguageBaseMono), (texts))
};

/// On a thing that can be found: who drags it has it, too.
class FoundByDrag : public Component, public engine::BeginDragHandler {
public:
    void HandleBeginDrag(engine::PointerEvent&) override { object().Get<Flow_CollectItem>()->Collect(); }
    DESCRIBE(FoundByDrag, (Component), ())
};

REGISTER(Start::Rooms)
REGISTER(Start::StoryRoom)
REGISTER(Start::SeasonGate)
REGISTER(Start::MenuGate)
REGISTER(Start::WayBack)
REGISTER(Start::PresetCard)
REGISTER(Start::CardWords)
REGISTER(Start::FoundByDrag)

}  // namespace Start
