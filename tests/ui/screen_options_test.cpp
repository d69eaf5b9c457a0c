/*
 * Runs the resolution options against a pretended window, so that no real screen changes. A choice
 * in the list, a button or the toggle goes through the options to the global application, whose
 * SetScreen stores it, updates the global screen size and raises the change that the texts answer
 * to. The fixture puts the pretended application in place first, and Open has to build the scene
 * before a test uses its controls.
 */
#include <fmt/format.h>

#include "ui/screen_options.h"

#include "engine/render/screen_size.h"
#include "tests/stage.h"

using engine::application, engine::Resolution, engine::screenSize;

/// A window that does as it is told.
struct TestScreen : engine::Application {
    std::vector<Resolution> modes{{1920, 1080}};
    Resolution size{1280, 720};
    bool full = false;
    std::vector<Resolution> Resolutions() const override { return modes; }
    Resolution WindowSize() const override { return size; }
    bool FullScreen() const override { return full; }
    // The wanted size is stored even in full screen, where the last mode is what shows. That needs
    // at least one mode. The screen size is set before the event, as listeners may read it.
    void SetScreen(Resolution wanted, bool isFull) override {
        full = isFull;
        size = wanted;
        auto& shown = full ? modes.back() : size;
        screenSize = {float(shown.width), float(shown.height)};
        engine::onScreenChange.Raise();
    }
};

struct ScreenOptions : testing::Test {
    // Declared first because members are initialised in order: the exchange has to be done before
    // the next line binds its reference.
    std::unique_ptr<engine::Application> before = std::exchange(application, std::make_unique<TestScreen>());
    // Not to be used once a test has replaced the application, as the object behind it is gone
    // then.
    TestScreen& screen = static_cast<TestScreen&>(*application);
    std::optional<Stage> stage;
    std::string told;

    // The settings are joined on behind another entry, so they are empty or begin with a comma.
    // The modes are set before the scene is built from them.
    void Open(std::vector<Resolution> modes, const std::string& settings) {
        screen.modes = std::move(modes);
        screenSize = {1280, 720};
        stage.emplace(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Size", "parts": ["engine.Text"]}, {"name": "List", "parts": [{"engine.DropDown": {"caption": "Chosen"}}]},
            {"name": "Chosen", "parts": ["engine.Text"]},
            {"name": "Full", "parts": ["engine.Toggle"]},
            {"name": "Options", "parts": [{"QvTool.UIResolutionCtrl": {"textResolution": "Size",
                "dropdownResolution": "List", "toggleFullScreen": "Full")" +
                      settings + "}}]}]}]");
        QvTool::UIResolutionCtrl::globalOnChange.Add({}, [this](float width, float height, bool full) {
            told += fmt::format("{}x{}{} ", width, height, full ? " full" : "");
        });
        stage->Step();
    }
    std::string Words() { return stage->Get<engine::Text>("Size").text; }
    std::string Chosen() { return stage->Get<engine::Text>("Chosen").text; }
    engine::DropDown& List() { return stage->Get<engine::DropDown>("List"); }
    QvTool::UIResolutionCtrl& Options() { return stage->Get<QvTool::UIResolutionCtrl>("Options"); }
    // Hands the record out and empties it, so each check sees just the changes since the last one.
    std::string Told() { return std::exchange(told, {}); }
    // The scene goes first, while the application it was built with still exists.
    ~ScreenOptions() override {
        stage.reset();
        application = std::move(before);
        screenSize = {1920, 1080};
    }
};

TEST_F(ScreenOptions, OfferWhatTheScreenCanShow) {
    // 1440×900 comes with two rates but is offered once.
    Open({{1280, 720}, {1440, 900, 60}, {1440, 900, 75}, {1920, 1080}}, "");
    EXPECT_EQ(List().options, (std::vector<std::string>{"1440×900", "1920×1080"}));
    EXPECT_EQ(List().Value(), -1);  // the window is smaller than all of them
    EXPECT_EQ(Words(), "1280×720");
    // -1 stands for no choice, so no change is raised.
    Options().SelectResolution(-1);
    EXPECT_EQ(Told(), "");
    List().Set(0);
    EXPECT_EQ(Told(), "1440x900 ");
    // The list goes round: from entry 0 to 1, to 0 and to 1 again. BtnPre does the same backwards.
    for (int i = 0; i < 3; i++) Options().BtnNext();
    EXPECT_EQ(Told(), "1920x1080 1440x900 1920x1080 ");
    Options().BtnNext();
    Options().BtnPre();
    EXPECT_EQ(Told(), "1440x900 1920x1080 ");
    EXPECT_EQ(List().Value(), 1);
    EXPECT_EQ(Words(), "1920×1080");
    stage->Get<engine::Toggle>("Full").Set(true);
    EXPECT_TRUE(screen.full);
    EXPECT_EQ(Told(), "1920x1080 full ");
}

TEST_F(ScreenOptions, OfferTheAuthorsTableWithinTheScreen) {
    Open({{800, 600}, {1600, 900}},
         R"(, "usePlayerSettings": false, "tableResolution": [{"width": 1920, "height": 1080},
        {"width": 1600, "height": 900}, {"width": 1280, "height": 720}])");
    // 1920×1080 is larger than the largest mode of 1600×900 and is left out. The rest keeps the
    // order of the table.
    EXPECT_EQ(List().options, (std::vector<std::string>{"1600×900", "1280×720"}));
    EXPECT_EQ(List().Value(), 1);
    List().Set(0);
    EXPECT_EQ(Told(), "1600x900 ");
    screen.SetScreen({1000, 700}, false);  // the player pulls the window
    EXPECT_EQ(Words(), "1000×700");
    // No entry has this size, so the caption shows it without one being chosen.
    EXPECT_EQ(Chosen(), "1000×700");
    EXPECT_EQ(List().Value(), -1);
    List().Set(0);
    EXPECT_EQ(Words(), "1600×900");
    EXPECT_EQ(Chosen(), "1600×900");
}

TEST_F(ScreenOptions, GiveTheWindowBackAfterFullScreenAndAfterANewStart) {
    Open({{1600, 900}, {1920, 1080}}, "");
    application->KeepScreen();
    EXPECT_EQ(Chosen(), "1280×720");  // nothing is kept yet
    auto& full = stage->Get<engine::Toggle>("Full");
    full.Set(true);
    EXPECT_EQ(Words(), "1920×1080");
    // The text tells what fills the screen, the caption the size the window will have again.
    EXPECT_EQ(Chosen(), "1280×720");
    List().Set(0);
    EXPECT_EQ(Words(), "1920×1080");  // it still fills the screen
    EXPECT_EQ(Chosen(), "1600×900");

    // Quitting comes while the old application is still there. The new one starts at 1280×720 in a
    // window, so what is expected below has to come from what was kept.
    engine::onQuit.Raise();
    application = std::make_unique<TestScreen>();
    application->KeepScreen();
    EXPECT_TRUE(application->FullScreen());
    EXPECT_EQ(application->Current(), Resolution(1920, 1080));
    application->SetScreen(application->WindowSize(), false);
    EXPECT_EQ(application->Current(), Resolution(1600, 900));
}
