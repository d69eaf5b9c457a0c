/*
 * Follows hints from the moment a wish is logged in until the player is led to the thing it is
 * about. HintManager reveals the lines of a hint as time passes, HintListener reports changes to
 * the corner button, and the panel shows lines, countdown and pictures. A click on a picture sends
 * the marker "Hinted thing" to a place in the scene. The fixture records the listener's events and
 * offers short ways to open the window and click; most effects need a step before they can be
 * checked.
 */
#include "scene_play/hints.h"

#include "engine/text/text.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "progress/collection_data.h"
#include "scene_play/bubbles.h"
#include "scene_play/game_elements.h"
#include "scene_play/hint_panel.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using GameFlow::HintManager, GameFlow::HintListener;

/// A scene with the game's own hint button and window. SP003 has the delays 0, 30 and 30; SP005 has 0 and 30.
struct OpenWishes : testing::Test {
    Stage stage{
        R"([{"name": "Wishes", "parts": ["QvTool.SoundManager", {"GameFlow.HintManager": {"hintItems": ["Seeds in the hay", "Seeds in the boat", "Seeds in the jar"]}}]},
                    {"name": "Seeds in the hay", "at": [12, 3],
                     "parts": [{"Flow_CollectItem": {"iteminfo": {"useModelId": false, "mId": "Seed01", "collectionId": "Seed"}}}]},
                    {"name": "Seeds in the boat",
                     "parts": [{"Flow_CollectItem": {"iteminfo": {"useModelId": false, "mId": "Seed02", "collectionId": "Seed"}}}]},
                    {"name": "Jar", "at": [5, 2], "children": [
                        {"name": "Seeds in the jar", "active": false, "at": [1, 1],
                         "parts": ["engine.BoxCollider", {"Flow_CollectItem": {"iteminfo": {"useModelId": false, "mId": "Seed03", "collectionId": "Seed"}}}]}]},
                    {"name": "Gardener", "at": [-6, 1]}, {"name": "Bubbles", "from": "templates/bubbles.template"},
                    {"name": "Canvas", "parts": ["engine.Canvas", "QvTool.UIPopupWindowCtrl"], "children": [
                        {"from": "season/status-display"}, {"name": "Close", "parts": ["engine.UIRect", "engine.Button"]}]}])"};
    std::string log;

    // The listeners are in place before the first step, so the log has events from the start.
    OpenWishes() {
        auto& corner = stage.Get<HintListener>("Hints");
        corner.onNewHint.Add({}, [this] { log += "new, "; });
        corner.onAddHint.Add({}, [this] { log += "more, "; });
        corner.onClearHint.Add({}, [this] { log += "none, "; });
        stage.Step();
    }
    std::size_t Lines() { return HintManager::instance()->GetHints().size(); }
    std::string Text(std::string_view path) { return stage.Get<engine::Text>(path).text; }
    // Presses the button directly, without a pointer, after the game's own controls have been
    // shown.
    void Open() {
        UIGameElement::Show();
        stage.Get<engine::Button>("Hint button").Press();
    }
    // Press and release fall into separate steps, so each is seen on its own.
    void Click(const Object& picture) {
        stage.Mouse().Press(picture.Position().xy());
        stage.Step(0.02f);
        stage.Mouse().Release();
        stage.Step(0.02f);
    }
    // Hands over the log and empties it, so a check sees just what happened since the one before.
    std::string Log() { return std::exchange(log, {}); }
};

TEST_F(OpenWishes, RevealTheirHintsLineByLine) {
    EXPECT_FALSE(stage["Hint button"].Active());
    EXPECT_TRUE(HintManager::LoginHint("SP003"));
    // A hint that is already logged in is refused, and so is an id without a model, which also
    // reports an error.
    EXPECT_FALSE(HintManager::LoginHint("SP003"));
    EXPECT_FALSE(HintManager::LoginHint("SP"));
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"加入了空的Model，检测！"});
    stage.Step();
    EXPECT_EQ(Lines(), 1);
    EXPECT_TRUE(stage["Hint button"].Active());
    // 119 steps of 0.25 seconds make 29.75, just short of the 30 that the second line waits for.
    // The next step brings it.
    stage.Step(0.25f, 119);
    EXPECT_EQ(Lines(), 1);
    EXPECT_EQ(Log(), "new, ");
    stage.Step();
    EXPECT_EQ(Lines(), 2);
    EXPECT_EQ(Log(), "more, ");
    // Skips the wait for the third line. After that nothing is left to come, so the remaining time
    // is 0.
    HintManager::instance()->GMNextHint();
    stage.Step();
    EXPECT_EQ(Lines(), 3);
    EXPECT_EQ(HintManager::instance()->GetNextHintTime(), 0);

    HintManager::LogoutHint("SP003");
    stage.Step();
    EXPECT_EQ(Log(), "none, ");
    EXPECT_FALSE(stage["Hint button"].Active());
}

TEST_F(OpenWishes, GoOnWithTheirHintsInTheNextScene) {
    HintManager::LoginHint("SP003");
    // About 10 of the 30 seconds pass here. The 10 seconds after the manager is destroyed must not
    // count, so the new one still has 20 to wait.
    stage.Step(0.25f, 41);
    engine::world.Destroy(stage["Wishes"]);
    EXPECT_FALSE(HintManager::LoginHint("SP003"));
    stage.Step(0.25f, 40);
    engine::world.NewObject("Wishes").Add<HintManager>();
    HintManager::LoginHint("SP003");
    EXPECT_EQ(Lines(), 1);
    EXPECT_EQ(HintManager::instance()->GetNextHintTime(), 20);
}

TEST_F(OpenWishes, StartAnewWhereTheirCountIsDamaged) {
    // A stored count below zero must lead to the first line, not to an empty list.
    CollectionData::instance().SetHint("SP003", -1);
    HintManager::LoginHint("SP003");
    stage.Step();
    EXPECT_EQ(Lines(), 1);
}

TEST_F(OpenWishes, ShowTheirHintsInAWindow) {
    for (auto id : {"SP003", "SP005"}) HintManager::LoginHint(id);
    stage.Step();
    Open();
    EXPECT_EQ(
        Text("Lines"),
        "· Soft soil with nothing in it. The farmer kept his seeds dry: some under feathers, some under a roof "
        "that rocks, some under a lid.\n"
        "· The ferryman's boat sits on dry stones. One dark cloud is at work. The other has lain down in a willow, "
        "and drips.");
    // Four steps of 0.25 seconds are one second, so the countdown from 30 stands at 29.
    stage.Step(0.25f, 4);
    EXPECT_EQ(Text("Time"), "00:29");
    EXPECT_EQ(stage.Get<engine::Animator>("Time").StateName(), "Play");
    EXPECT_EQ(CollectionData::instance().HintViewCount(), 2);

    // Another 30 seconds bring the second lines. Two line breaks mean three lines of text, and no
    // raw id may show among them.
    stage.Step(0.25f, 120);
    EXPECT_EQ(Text("Lines").find("id:"), std::string::npos);
    EXPECT_EQ(std::ranges::count(Text("Lines"), '\n'), 2);
    // The window is still open when its hints go, so it has to clear itself.
    HintManager::LogoutHint("SP003");
    HintManager::LogoutHint("SP005");
    stage.Step();
    EXPECT_FALSE(stage.Get<engine::Text>("Lines").Enabled());
    EXPECT_FALSE(stage["Next line"].Active());
}

/// Through those of the whole year, in a circle.
TEST_F(OpenWishes, LetTestersLeafThroughAllHints) {
    HintManager::LoginHint("SP003");
    stage.Step();
    Open();
    auto panel = GameFlow::UIHintPanel::instance();
    // Only one line has been revealed, but the testers' buttons don't depend on that. Back,
    // forward and back again must end on the same text.
    panel->GM_Pre();
    auto last = Text("Lines");
    panel->GM_Next();
    EXPECT_NE(Text("Lines"), last);
    panel->GM_Pre();
    EXPECT_EQ(Text("Lines"), last);
}

TEST_F(OpenWishes, LeadToWhatTheyAreAbout) {
    HintManager::LoginHint("SP003");
    stage.Step();
    HintManager::instance()->GMNextHint();
    stage.Step();
    // Seed02 counts as found from here on, so the second picture must show "Found" while the first
    // stays "Wanted".
    CollectionData::instance().MarkItem("Seed02", 1);
    Open();
    stage.Step(0.25f, 4);
    EXPECT_EQ(Text("Lines"),
              "· Soft soil with nothing in it. The farmer kept his seeds dry: some under feathers, some under a roof "
              "that rocks, some under a lid.");
    EXPECT_EQ(Text("Time"), "00:29");
    EXPECT_TRUE(stage.Get<engine::Text>("Way there").Enabled());
    auto& pictures = stage["Things"].Children();
    ASSERT_EQ(pictures.size(), 2u);
    EXPECT_TRUE(pictures[0]->Child("Wanted")->Active() && !pictures[0]->Child("Found")->Active());
    EXPECT_TRUE(pictures[1]->Child("Found")->Active() && !pictures[1]->Child("Wanted")->Active());

    auto& place = stage["Hinted thing"];
    // A thing already found leads nowhere and the marker rests. The wanted one sends it to (12,
    // 3), where the seeds lie in the hay.
    Click(*pictures[1]);
    EXPECT_EQ(place.Get<engine::Machine>()->ActiveState(), "Rest");
    Click(*pictures[0]);
    EXPECT_EQ(place.Get<engine::Machine>()->ActiveState(), "Begin");
    EXPECT_EQ(place.Position().xy(), engine::Vec2(12, 3));
    // Two seconds later the window has closed by itself and the marker has arrived.
    stage.Step(0.25f, 8);
    EXPECT_FALSE(stage["Hint panel"].Active());
    EXPECT_EQ(place.Get<engine::Machine>()->ActiveState(), "There");
    CollectionData::instance().AddItem("Seed");
    EXPECT_EQ(place.Get<engine::Machine>()->ActiveState(), "Rest") << "it glints no longer around what he has taken";
}

/// SP014 has nothing but the picture of a thing, after a minute.
TEST_F(OpenWishes, AreShownThemselvesWhereNoHintHasWords) {
    HintManager::LoginHint("SP014");
    // The gardener's bubble is the only trace of this wish in the scene, so the marker should end
    // near him, within 2 units of (-6, 1).
    BubbleManager::ShowBubble(stage["Gardener"], "quchong");
    stage.Step();
    Open();
    stage.Step(0.25f, 4);
    EXPECT_FALSE(stage["No line yet"].Active());
    Click(*stage["Things"].Children().at(0));
    auto& place = stage["Hinted thing"];
    EXPECT_EQ(place.Get<engine::Machine>()->ActiveState(), "Begin");
    EXPECT_LT(Length(place.Position().xy() - engine::Vec2(-6, 1)), 2);
}

/// Also if the last window was closed by its button: that is still selected, and comes back with the next one.
TEST_F(OpenWishes, BeginWithTheirPictureForKeys) {
    HintManager::LoginHint("SP003");
    stage.Step();
    HintManager::instance()->GMNextHint();
    auto& close = stage["Close"];
    QvTool::UIPopupWindowCtrl::instance()->btnClose = close;
    stage.Keyboard().Press("f1");
    stage.Step(0.02f);
    stage.Keyboard().Release("f1");
    // Puts the selection where a closed window would have left it. Opening the next one must move
    // it on to the first picture.
    engine::Selection::Select(close);
    Open();
    stage.Step(0.25f, 4);
    EXPECT_EQ(engine::Selection::Current()->name, "Seed01 in the hints");
}

TEST_F(OpenWishes, LeadToWhatIsClosedAroundTheirThing) {
    HintManager::LoginHint("SP003");
    // Each round lets a step pass before it skips a wait, so after two rounds and a last step the
    // third line is there.
    for (int line = 0; line < 2; line++) {
        stage.Step();
        HintManager::instance()->GMNextHint();
    }
    stage.Step();
    Open();
    stage.Step(0.25f, 4);
    ASSERT_EQ(stage["Things"].Children().size(), 3u);
    Click(*stage["Things"].Children()[2]);
    // The seeds are inactive inside the jar, at (5, 2) + (1, 1) = (6, 3). The marker goes to the
    // jar itself instead, which can be seen.
    EXPECT_EQ(stage["Hinted thing"].Position().xy(), engine::Vec2(5, 2));
}

/// Nothing else tells of greens and egg.
TEST(SpringEquinox, SpeaksOfAllItsWishesUntilItsEnd) {
    Stage village("Spring");
    // Exactly one is asked for, so a hint listed twice fails as well as a missing one.
    auto isTold = [] {
        return std::ranges::count(HintManager::instance()->GetHintModels(), "SP013", &ModelHint::templateID) == 1;
    };
    Collection().AddItem("FlashToken");
    Collection().FinishMission("S_Swallow");  // until then, the swallow has a hint of its own
    village.Step(1, 8);
    EXPECT_TRUE(isTold());
    // Marking this item ends the wish, and one step later its hint must be gone.
    Collection().MarkItem("S_Term4", 1);
    village.Step();
    EXPECT_FALSE(isTold());
}
