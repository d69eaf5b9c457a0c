/*
 * Drives the loading screen from one scene to the next and checks the bar, the tap that ends the
 * wait, the sound, the greeting and what is left in the world. The fixture puts two tiny scenes in
 * place of the game's own but links the rest of its content, so the real screen runs with them. A
 * journey goes through fixed stages: the old scene disappears, the bar fills, a tap lets the new
 * scene in, and the curtain opens. Time passes only through steps of the stage, so the tests can
 * stop between these stages. Two tests at the end try the season bar and the tips alone.
 */
#include "front_end/loading_screen.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "engine/ui/navigation.h"
#include "front_end/open_scene.h"
#include "front_end/scene_loader.h"
#include "progress/flow_data.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::world;

/// Makes something that belongs to no parent, as cameras and pools do.
class Crumbs : public Component {
public:
    void OnCreate() override { world.NewObject("Crumb of " + object().name); }
    DESCRIBE(Crumbs, (Component), ())
};
REGISTER(Crumbs)

/// The game's own loading screen between two small scenes.
struct Journeys : testing::Test {
    // The members are initialised in the order in which they stand, and each needs the ones before
    // it. The path is noted while contentFolder still names the game's content, then the small
    // content takes its place, the links are made, and only then does the stage open its scene.
    std::filesystem::path game = std::filesystem::absolute(engine::contentFolder);
    Content content{{"scenes/Summer.scene.json", R"([{"name": "Pond", "parts": ["Crumbs"]}])"},
                    {"scenes/MainMenu.scene.json", R"([{"name": "Land"}, {"name": "Front"}, {"name": "Main menu",
                        "parts": [{"engine.Machine": {"file": "menu/title"}}, {"MenuStateCtrller": {"titleFSM": "Main menu"}}]}])"}};
    // The value itself says nothing; the member exists so that the links are made before the stage
    // is built.
    bool isWhole = LinkTheRest();
    Stage stage{"MainMenu"};
    LoadingManager& loader = *LoadingManager::instance();
    int left = 0;  // scenes that are gone

    bool LinkTheRest() const {
        // The folder with the scenes is left out, since a folder of that name already holds the
        // two small ones.
        for (auto& entry : std::filesystem::directory_iterator(game))
            if (entry.path().filename() != "scenes")
                std::filesystem::create_symlink(entry.path(), engine::contentFolder / entry.path().filename());
        return true;
    }
    Journeys() {
        OpenSeason(Season::Summer);
        // Raised at the moment the old scene is gone, which is what Leave waits for.
        Journey::onSyncLoadStart.Add({}, [this] { left++; });
    }

    /// In eighths of a second: exact in binary.
    void Wait(float seconds) { stage.Step(0.125f, int(seconds * 8)); }
    bool Until(const std::function<bool()>& arrived) {
        // Asks before each step, so nothing moves if the state is already reached. Gives up after
        // 100 steps, or 12.5 seconds, and then returns false instead of hanging.
        for (int i = 0; i < 100 && !arrived(); i++) stage.Step(0.125f);
        return arrived();
    }
    bool IsThere(const char* scene) { return world.FindScene(scene) && world.FindScene(scene)->live; }
    // The mean of the four season pictures. Two full ones, one at 0.4 and an empty one give 2.4 /
    // 4 = 0.6.
    float Bar() {
        float sum = 0;
        for (auto* season : {"Spring", "Summer", "Autumn", "Winter"})
            sum += stage.Get<engine::Image>(season + std::string("'s place/Picture")).fill;
        return sum / 4;
    }
    /// Comes to the moment in which the old scene is gone.
    void Leave(Season season) {
        // The count goes on over several journeys of one test, so it is compared with its value
        // before this one.
        int before = left;
        loader.SyncLoadScene(season);
        EXPECT_TRUE(Until([&] { return left > before; }));
    }
};

TEST_F(Journeys, ASeasonWaitsForATapOnceItsBarIsAlmostFull) {
    Leave(Season::Summer);
    EXPECT_FALSE(IsThere("MainMenu"));
    stage.Keyboard().Press("space");  // too early
    Wait(0.125f);
    // Let go again, so that the later press is a new one and not a key that is still held.
    stage.Keyboard().Release("space");
    Wait(2.5f);
    EXPECT_GT(Bar(), 0.4f);
    EXPECT_LT(Bar(), 0.9f);
    Wait(1.5f);
    EXPECT_EQ(Bar(), 1);

    loader.SyncLoadScene("MainMenu");  // refused: the player is on his way
    // However long the wait, a full bar does not bring in the new scene without a tap.
    Wait(5);
    EXPECT_FALSE(IsThere("Summer"));
    EXPECT_EQ(LoadingManager::CurrentLoadSceneKey, "Summer");
    EXPECT_TRUE(Journey::CurSceneIsSeason);
    stage.Keyboard().Press("space");
    Wait(0.5f);
    EXPECT_TRUE(IsThere("Summer"));
    EXPECT_TRUE(engine::navigation.enabled);
    EXPECT_TRUE(Until([&] { return !loader.IsLoading(); }));
    EXPECT_FALSE(stage["Mask"].ActiveInScene());
}

TEST_F(Journeys, TheCurtainSoundsBetweenTheScenes) {
    auto& curtain = stage.Get<engine::AudioSource>("Loading screen");
    // Sits on an object of the menu scene, which is gone by the time the volume is compared. The
    // curtain has to have taken the volume over and keep it.
    auto& manager = stage["Land"].Add<QvTool::SoundManager>();
    EXPECT_FALSE(curtain.IsPlaying());
    manager.SetMusicVolume(0.4f);
    loader.SyncLoadScene(Season::Summer);
    Wait(4);
    EXPECT_FALSE(IsThere("MainMenu"));
    EXPECT_TRUE(curtain.IsPlaying());
    EXPECT_EQ(curtain.volume, 0.4f);
    stage.Keyboard().Press("space");
    Wait(4);
    EXPECT_FALSE(curtain.IsPlaying());
}

TEST_F(Journeys, EveryDeviceCanTap) {
    struct {
        const char* name;
        std::function<void()> tap, letGo;
    } devices[] = {{"mouse",
                    [&] {
                        stage.Mouse().Press({300, 300});
                    },
                    [&] { stage.Mouse().Release(); }},
                   {"finger",
                    [&] {
                        stage.Touch().Press({300, 300});
                    },
                    [&] {
                        stage.Touch().Release({300, 300});
                    }},
                   {"gamepad", [&] { stage.Pad().Press("buttonSouth"); }, [&] { stage.Pad().Release("buttonSouth"); }}};
    for (auto& device : devices) {
        SCOPED_TRACE(device.name);
        // From the second device on, this leads from Summer to Summer: the season is left and
        // loaded afresh.
        Leave(Season::Summer);
        EXPECT_TRUE(Until([&] { return loader.IsWaitingForTap(); }));  // the bar still moves to its end
        device.tap();
        Wait(0.125f);
        device.letGo();
        Wait(0.375f);
        EXPECT_TRUE(IsThere("Summer"));
        EXPECT_TRUE(Until([&] { return !loader.IsLoading(); }));
    }
}

TEST_F(Journeys, OnlyWhoHasBeenThereIsGreetedWithAPoem) {
    auto words = [&] { return std::string(stage.Get<engine::Machine>("Words").ActiveState()); };
    Leave(Season::Summer);
    Wait(3);
    EXPECT_EQ(words(), "Title");
    // From here on the season has progress, and that turns the title of the first journey into the
    // poem of the second.
    FlowData::instance().SetTipIndex(0);
    stage.Keyboard().Press("space");
    EXPECT_TRUE(Until([&] { return !loader.IsLoading(); }));
    stage.Keyboard().Release("space");

    Leave(Season::Summer);
    Wait(3);
    EXPECT_EQ(words(), "Poem stands");
    EXPECT_EQ(stage.Get<engine::Text>("Poem/Season").text, "<color=#5aa408>Summer</color>");
    EXPECT_FALSE(stage.Get<engine::Text>("Poem/Verses").text.empty());
}

TEST_F(Journeys, LeaveNothingBehind) {
    int shown = 0;
    LoadingManager::onShowDone.Add({}, [&] { shown++; });
    // Stands for late work of the old scene that makes an object just when that scene is gone. It
    // must not turn up in the new one.
    Journey::onSyncLoadStart.Add({}, [] { world.NewObject("Made by a delayed call"); });
    Leave(Season::Summer);
    EXPECT_TRUE(Until([&] { return loader.IsWaitingForTap(); }));
    stage.Keyboard().Press("space");
    EXPECT_TRUE(Until([&] { return !loader.IsLoadingWithSync(); }));
    EXPECT_TRUE(world.FindObject("Crumb of Pond"));
    EXPECT_FALSE(world.FindObject("Made by a delayed call"));

    // Unlike a call during the wait for the tap, this one is accepted, as the new scene is already
    // in. The unfinished opening is reported as done at once, hence the count of 1 before any
    // further step.
    loader.SyncLoadScene("MainMenu");  // before the curtain has opened
    EXPECT_EQ(shown, 1);
    EXPECT_TRUE(Until([&] { return shown == 2; }));
    EXPECT_TRUE(IsThere("MainMenu"));
    EXPECT_FALSE(world.FindObject("Crumb of Pond"));
}

TEST_F(Journeys, TheMenuWaitsForTheCurtainOnlyIfThereIsOne) {
    // Looks the machine up at each call, because the menu is loaded a second time and the first
    // machine goes with its scene.
    auto title = [&] { return std::string(stage.Get<engine::Machine>("Main menu").ActiveState()); };
    stage.Step(0.125f, 2);
    EXPECT_EQ(title(), "Rise");  // opened directly
    loader.SyncLoadScene("MainMenu");
    std::string first;
    // The state is read right after the step in which the scene is ready, before the curtain has
    // had time to open.
    Journey::onSceneLoadDone.Add({}, [&] { first = "here"; });
    EXPECT_TRUE(Until([&] { return !first.empty(); }));
    EXPECT_EQ(title(), "Curtain");
    EXPECT_FALSE(Journey::CurSceneIsSeason);
}

TEST(LoadingBar, FillsItsPicturesOneAfterAnother) {
    Stage stage(R"([{"name": "Bar", "parts": [{"GameFlow.LoadingSeasonBar":
        {"imgsPro": ["A", "B", "C", "D"], "imgsProReverse": ["E", "F", "G", "H"]}}]},
        {"name": "A", "parts": ["engine.Image"]}, {"name": "B", "parts": ["engine.Image"]},
        {"name": "C", "parts": ["engine.Image"]}, {"name": "D", "parts": ["engine.Image"]},
        {"name": "E", "parts": ["engine.Image"]}, {"name": "F", "parts": ["engine.Image"]},
        {"name": "G", "parts": ["engine.Image"]}, {"name": "H", "parts": ["engine.Image"]}])");
    stage.Get<GameFlow::LoadingSeasonBar>("Bar").SetPercent(0.6f);
    // 0.6 of four pictures is 2.4: two are full and the third is at 0.4. The reverse row loses the
    // same amount from its front, so E and F are empty, G keeps 0.6 and H stays full.
    for (auto [name, fill] :
         {std::pair("A", 1.0f), {"B", 1}, {"C", 0.4f}, {"D", 0}, {"E", 0}, {"F", 0}, {"G", 0.6f}, {"H", 1}})
        EXPECT_NEAR(stage.Get<engine::Image>(name).fill, fill, 0.001f) << name;
}

TEST(LoadingTips, AreAllToldBeforeOneComesAgain) {
    Stage stage(R"([{"name": "Tips", "parts": [{"GameFlow.LoadingTextTip": {"text": "Tip", "firstKey": "LoadingInfo1",
        "goTapContinue": "Prompt", "allTipKeys": ["LoadingInfo1", "LoadingInfo2", "LoadingInfo3", "LoadingInfo4"]}}]},
        {"name": "Tip", "parts": ["engine.Text"]}, {"name": "Prompt", "active": false}])");
    auto& tips = stage.Get<GameFlow::LoadingTextTip>("Tips");
    // A reference, so each insertion below reads the tip that is shown at that moment.
    auto& text = stage.Get<engine::Text>("Tip").text;
    stage.Step();
    std::set<std::string> told{text};
    for (int i = 0; i < 3; i++) tips.RandomShow(), told.insert(text);
    EXPECT_EQ(told.size(), 4u);
    told.clear();
    // A new round: four more calls again bring four different tips, so none is repeated within it.
    for (int i = 0; i < 4; i++) tips.RandomShow(), told.insert(text);
    EXPECT_EQ(told.size(), 4u);
    tips.ShowTapContinue();
    EXPECT_TRUE(stage["Prompt"].Active());
    EXPECT_FALSE(stage["Tip"].Active());
    tips.RandomShow();
    EXPECT_FALSE(stage["Prompt"].Active());
    EXPECT_TRUE(stage["Tip"].Active());
}
