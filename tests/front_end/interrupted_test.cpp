/*
 * Plays out seven ways of leaving a season or the menu and checks that progress survives a stop
 * after any simulated frame. HavePlayed prepares two played seasons, a function from the table
 * sets off the change, and the test then collects each different text that progress.txt holds from
 * frame to frame. Finds starts anew from each of these texts and looks for the marks that the
 * table promises. The runs share the singletons for progress and the data folder, so the stage of
 * the journey has to be gone before Finds builds its own.
 */
#include <fstream>

#include "engine/data/files.h"
#include "engine/data/store.h"
#include "engine/names/register.h"
#include "front_end/account.h"
#include "front_end/main_menu.h"
#include "front_end/open_scene.h"
#include "front_end/season_end.h"
#include "front_end/terms_panel.h"
#include "progress/collection_data.h"
#include "progress/save_coordinator.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "scene_play/flow_manager.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using GameFlow::UIMainMenu;

static const std::string windows = R"({"name": "Canvas", "parts": ["engine.Canvas"], "children": [
    {"name": "Spring", "parts": ["engine.Image", "engine.Button"]}, {"name": "Summer", "parts": ["engine.Image", "engine.Button"]},
    {"from": "templates/popup-windows"}]}, {"name": "Sound", "parts": ["QvTool.SoundManager"]})";
// Has to stand below windows: static strings of one file are initialised from top to bottom, and
// this one copies that text. The piece in windows leaves the outer list open, so the bracket is
// closed here.
static const std::string menu = R"([{"name": "Menu", "parts": [{"GameFlow.UIMainMenu": {
    "btnsSeasonSelect": ["Spring", "Summer"], "pnlLoadSeasonTipPC": "popups/question.template", "prbNewGameHead": "Head"}}]},
    {"name": "Head", "parts": ["GameFlow.UINewGameHead"]},
    {"name": "Terms", "parts": ["GameFlow.UITermsItem", {"GameFlow.UITermsPanel": {
    "collectionDatas": ["{}"], "prbTipPC": "popups/question.template"}}]}, )" +
                                windows + "]";
static const std::string season = R"([{"name": "End", "parts": ["FlowManager", "GameFlow.UIFinishSeasonPanel"]},
    {"name": "View", "parts": ["engine.Camera", "RTS_Camera"]}, )" +
                                  windows + "]";

static CollectionData& Here() { return CollectionData::instance(); }

/// In both seasons the player has done something; the one that is open now was left once and has news since.
static void HavePlayed(Season last, bool hasSeenTheYear) {
    auto& seasons = SeasonData::instance();
    for (auto season : {Season::Spring, Season::Summer}) {
        FlowData::instance().SetLastSence(season);
        FlowData::CurSeason = season;
        FlowData::instance().SetTipIndex(2);
        Here().MarkItem("Old", 1);
        seasons.SaveCurSeason();
        // Without this, what was marked in Spring would still be open when Summer is saved, and
        // both copies would hold it.
        Here().ClearData();
    }
    seasons.LoadToCur(FlowData::CurSeason = last);
    // Comes after the load, so "News" is in the open progress but in no season's kept copy yet.
    // Finding it later shows that the change of season put it away.
    Here().MarkItem("News", 1);
    FlowData::instance().SeasonStep = 2;
    StatisticsData::instance().ClearAllSeasons = hasSeenTheYear;
    DynamicManager::SaveNow();
}

/// Whether a start with this file finds them when the player opens the season.
static bool Finds(const std::string& file, Season season, const std::string& mark) {
    Stage next;
    std::filesystem::create_directories(engine::dataFolder);
    // The unnamed stream closes at the end of this statement, so the text is on disk before the
    // store forgets what it had read.
    std::ofstream(engine::dataFolder / "progress.txt") << file;
    engine::store.Forget();
    // A season that is not the open one is reached through the same exchange the game makes: put
    // the current one away, then load the other.
    if (FlowData::instance().GetLastSence() != season) {
        SeasonData::instance().SaveCurSeason();
        SeasonData::instance().LoadToCur(season);
    }
    return Here().IsMarkedItem(mark);
}

static void Answer(Stage& stage, bool yes) {
    // One second in four frames, time for the question to open.
    stage.Step(0.25f, 4);
    auto& question = stage.Get<QvSystem::UICommonPopupPanel>("Question");
    yes ? question.OnClickOK() : question.OnClickCannel();
}
static void ChooseSummer(Stage& stage, bool goesOn) {
    // Counts from zero in btnsSeasonSelect, so 1 is Summer.
    stage.Get<UIMainMenu>("Menu").OnClickSeason(1);
    Answer(stage, goesOn);
}
static void ChooseFirstTerm(Stage& stage) {
    stage.Get<GameFlow::UITermsItem>("Terms").OnClick();
    Answer(stage, true);
}

TEST(Journey, LosesNothingToAKillInAnyFrame) {
    using enum Season;
    const struct {
        const char* name;
        const std::string& scene;
        Season from;
        bool hasSeenTheYear;
        void (*go)(Stage&);
        // Marks that must be found in each collected file. A way that begins a season anew
        // promises nothing for that season.
        std::vector<std::pair<Season, const char*>> kept;
    } ways[] = {
        {"on to a season that was played", season, Spring, false,
         [](Stage& stage) { stage.Get<GameFlow::UIFinishSeasonPanel>("End").DoNextSeason(); },
         {{Spring, "News"}, {Summer, "Old"}}},
        {"on to a season that begins anew", season, Spring, true,
         [](Stage& stage) { stage.Get<GameFlow::UIFinishSeasonPanel>("End").DoNextSeason(); }, {{Spring, "News"}}},
        {"back to the menu", season, Summer, false, [](Stage&) { FlowManager::instance()->BackToMenu(); },
         {{Spring, "Old"}, {Summer, "News"}}},
        {"into another season", menu, Spring, false, [](Stage& stage) { ChooseSummer(stage, true); },
         {{Spring, "News"}, {Summer, "Old"}}},
        {"into another season, anew", menu, Spring, false, [](Stage& stage) { ChooseSummer(stage, false); },
         {{Spring, "News"}}},
        {"into a solar term of another season", menu, Summer, false, ChooseFirstTerm, {{Summer, "News"}}},
        {"a new game after a whole year", menu, Summer, true,
         [](Stage& stage) { stage.Get<UIMainMenu>("Menu").OnClickNewGameOK(); }, {{Summer, "Old"}}},
    };
    for (auto& way : ways) {
        SCOPED_TRACE(way.name);
        // A set, because the file stays the same over many frames and each different text needs
        // just one new start.
        std::set<std::string> files;  // all that a kill may leave
        {
            Stage stage(way.scene);
            OpenSeason(Summer);
            GameFlow::GameUserManager::DoUserEnterGame();
            HavePlayed(way.from, way.hasSeenTheYear);
            stage.Step();
            way.go(stage);
            // Ends when another scene has taken over, or after 60 frames of 0.05 seconds, which is
            // three seconds.
            for (int frame = 0; frame < 60 && engine::world.ActiveScene().name == "Stage"; frame++) {
                stage.Step(0.05f);
                files.insert(*engine::ReadFile(engine::dataFolder / "progress.txt"));
            }
        }
        for (auto& file : files)
            for (auto& [season, mark] : way.kept) EXPECT_TRUE(Finds(file, season, mark)) << engine::EnumName(season);
    }
}
