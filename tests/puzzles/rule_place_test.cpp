/*
 * Plays the altar puzzles with gifts from the player's bag: laying them in hollows, taking them
 * out, and the rings that follow at the grey statue. The fixture fills the bag, and its helpers
 * select an item in the bar, click a hollow and read the bag back. Gifts leave the bag when laid
 * and return after a failure, after leaving or at the next opening, so most checks compare the bag
 * before and after. Progress lives in CollectionData, where a test can set a mark to begin at a
 * later stage. The last test clicks a statue in a scene of its own.
 */
#include "engine/data/assets.h"
#include "engine/render/sprite_renderer.h"
#include "front_end/terms_panel.h"
#include "input/input_manager.h"
#include "puzzles/rule_place_step.h"
#include "puzzles/spin_handle.h"
#include "scene_play/game_elements.h"
#include "scene_play/item_bar.h"
#include "scene_play/scene_camera.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// The room with the altars. All three gifts and an egg are in the bag.
struct AltarRoom : testing::Test {
    PuzzleRoom stage{"puzzles/RulePlace"};
    int won = 0, failed = 0;

    AltarRoom() {
        // The scene gets two steps before the item manager is asked for its instance.
        stage.Step(0.25f, 2);
        for (auto item : {"Feather", "Squama", "Coq", "Egg"})
            GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo(item), false);
    }
    void Open(const char* altar) {
        auto& opener = stage.Get<PuzzleOpener>(altar);
        opener.OnPointerClick();
        stage.Step(0.25f, 4);
    }
    // The opener's type depends on its panel's, so the caller names the panel. Callbacks are
    // added, not replaced: calling it twice for one altar would count double.
    template<class TPanel>
    void Count(const char* altar) {
        auto& opener = stage.Get<TapOpenPlacing<TPanel>>(altar);
        opener.onFailed.Add({}, [this] { failed++; });
        opener.onFinished.Add({}, [this] { won++; });
    }
    RulePlaceCtrl& panel() { return *RulePlaceCtrl::instance(); }
    // The item has to be selected in the bar before the hollow is clicked, with a few steps
    // between for the choice to take effect.
    void Lay(const char* item, int hollow) {
        UIItemCtrl::instance->ForceSelectItem(item);
        stage.Step(0.05f, 3);
        stage.Click(panel().slots[std::size_t(hollow)]->object());
        stage.Step(0.05f, 4);
    }
    // Feather, Squama and Coq in hollows 0, 1 and 2 is the order that wins. The bar must be
    // showing first, since that is where the player picks them.
    void LayRight() {
        EXPECT_TRUE(UIGameElement::GlobalStateIsShow) << "the gifts lie in the item bar";
        Lay("Feather", 0), Lay("Squama", 1), Lay("Coq", 2);
    }
    void Close() {
        panel().OnInputClose();
        stage.Step(0.25f, 6);
    }
    /// How many of each are in the bag.
    std::string Bag() {
        // One digit per item in the order of the list: "0101" means that the feather and the Coq
        // are laid while the Squama and the egg are still in the bag.
        std::string bag;
        for (auto item : {"Feather", "Squama", "Coq", "Egg"})
            bag += std::to_string(CollectionData::instance().GetItemCount(item));
        return bag;
    }
};

TEST_F(AltarRoom, GivesBackWhatLiesWrong) {
    Count<RulePlaceCtrl>("Altar");
    Open("Altar");
    std::set<std::string> wanted;
    for (auto& slot : panel().slots) EXPECT_TRUE(wanted.insert(slot->itemInfo.collectionId).second) << "nobody can win";
    // No hollow wants the egg, so it isn't taken and the bag stays whole.
    Lay("Egg", 0);
    EXPECT_EQ(Bag(), "1111");
    Lay("Feather", 0), Lay("Coq", 1);
    EXPECT_EQ(stage["Laid tail feather"].Position(), panel().slots[1]->object().Position());
    Lay("Squama", 1);  // on a full one
    EXPECT_EQ(Bag(), "0101");
    std::vector<std::string> shaken;
    // Notes what the hollow wants, not what lies in it. Hollow 1 wants Squama and holds Coq,
    // hollow 2 the other way round.
    for (auto& slot : panel().slots) slot->onWrong.Add({}, [&] { shaken.push_back(slot->itemInfo.collectionId); });
    Lay("Squama", 2);
    EXPECT_EQ(shaken, (std::vector<std::string>{"Squama", "Coq"})) << "the feather lies right";
    // A restart during the judging must not fill the bag at once, or the gifts on their way back
    // would be counted twice.
    panel().OnRestart();
    EXPECT_EQ(Bag(), "0001") << "they go back by themselves";
    stage.Step(0.25f, 20);
    EXPECT_EQ(Bag(), "1111");
    EXPECT_EQ(failed, 1);
    EXPECT_FALSE(stage["Laid tail feather"].Active());

    LayRight();
    // Closing after the last right gift must not give the gifts back or lose the win.
    Close();  // too late: it is won
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
    EXPECT_EQ(Bag(), "0001");
    stage.Step(0.25f, 40);
    EXPECT_FALSE(panel().object().Active());
    // A new game returns the gifts that the won one had used up.
    Open("Altar");  // once more
    EXPECT_EQ(Bag(), "1111");
}

TEST_F(AltarRoom, TakesOutWhatIsTouched) {
    Count<RulePlaceCtrl>("Altar");
    Open("Altar");
    auto touch = [&](int hollow) {
        // Half a second first, so that the touch is apart from the laying before it.
        stage.Step(0.05f, 10);
        stage.Click(panel().slots[std::size_t(hollow)]->object());
        stage.Step(0.05f, 4);
    };
    Lay("Coq", 0), Lay("Feather", 1);
    // An empty hollow gives nothing.
    touch(2);
    EXPECT_EQ(Bag(), "0101");
    touch(0);
    EXPECT_EQ(Bag(), "0111");
    EXPECT_FALSE(stage["Laid tail feather"].Active());
    EXPECT_TRUE(stage["Laid feather"].Active()) << "it lies in another hollow";
    Lay("Squama", 0), Lay("Coq", 2);
    // With the third gift laid the try is being judged, and a touch may no longer take anything
    // out.
    touch(0);
    EXPECT_EQ(Bag(), "0001") << "they are being judged";
    stage.Step(0.25f, 20);
    EXPECT_EQ(Bag(), "1111");
    EXPECT_EQ(failed, 1);

    // A hollow that was emptied by hand can be filled again.
    Lay("Coq", 0);
    touch(0);
    LayRight();
    // The same holds for a winning try: the feather stays and the win counts.
    touch(0);
    stage.Step(0.25f, 20);
    EXPECT_EQ(Bag(), "0001");
    EXPECT_EQ(won, 1);
}

TEST_F(AltarRoom, GivesBackOnceWhatWasLeft) {
    Open("Altar");
    // A reference, so the hollow's own settings are changed: laying its item now sets a mark of
    // another name.
    auto& wanted = panel().slots[0]->itemInfo;
    wanted.useModelId = false;
    wanted.mId = "FeatherOnTheAltar";
    // Laid in hollow 1 although hollow 0 wants it; the mark of the feather is set all the same.
    Lay("Feather", 1);
    EXPECT_TRUE(CollectionData::instance().IsMarkedItem("FeatherOnTheAltar"));
    Close();
    EXPECT_EQ(Bag(), "0111");
    Open("Altar");
    // One feather comes back, not two, though it was left lying and is marked.
    EXPECT_EQ(Bag(), "1111");
    EXPECT_TRUE(stage.TakeErrors().empty());
}

TEST_F(AltarRoom, LeadsToTheRingsAndRemembersIt) {
    auto altar = "Grey statue";
    Count<RulePlaceCtrl_Step>(altar);
    Open(altar);
    // Coq, Feather, Squama puts each in a wrong hollow, so the first stage can fail once before it
    // is won.
    Lay("Coq", 0), Lay("Feather", 1), Lay("Squama", 2);
    stage.Step(0.25f, 20);
    EXPECT_EQ(failed, 1);
    LayRight();
    stage.Step(0.25f, 8);
    EXPECT_TRUE(stage["Sun ring"].ActiveInScene());
    Close();
    // A second feather, so there is something to lay when the altar opens again.
    GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Feather"), false);

    Open(altar);
    auto& rings = *stage["Page/Rings"].Get<SpinHandleCtrl>();
    EXPECT_TRUE(stage["Laid scale"].ActiveInScene());
    // The gifts are done with, so the new feather stays in the bag beside the egg: "1001".
    Lay("Feather", 0);
    EXPECT_EQ(Bag(), "1001");
    auto& sun = *rings.items[0];
    // The ring doesn't stand exactly where it is pointed: 35 leaves it at 30 and 176 at 180. A
    // negative angle comes back as one below 360, so -16 gives 350.
    for (auto [pointer, ring] :
         std::initializer_list<std::pair<float, float>>{{90, 90}, {-16, 350}, {35, 30}, {176, 180}}) {
        sun.SetAngel(pointer);
        EXPECT_EQ(sun.curAngel(), ring) << pointer;
    }
    auto middle = sun.object().Position().xy();
    stage.Mouse().Press(middle + engine::Vec2(60, 0));
    stage.Step(0.05f);
    // From 0 degrees round the ring's middle to about 14 and then 41, at changing distances, as a
    // hand would move it.
    for (engine::Vec2 to : {engine::Vec2(80, 20), engine::Vec2(77, 66)})
        stage.Mouse().Move(middle + to), stage.Step(0.05f);
    stage.Mouse().Release();
    stage.Step(0.05f);
    EXPECT_TRUE(sun.IsReached());
    // With the sun already in place this completes the rings, and the closing that follows is too
    // late to stop the win.
    rings.items[1]->SetAngel(130);
    Close();
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
    EXPECT_EQ(failed, 1);
}

TEST_F(AltarRoom, CanHaveDrumsInPlaceOfRings) {
    auto altar = "Grey statue";
    Count<RulePlaceCtrl_Step>(altar);
    Open(altar);
    // Refers to the panel's own field, so the assignment below exchanges the second stage. It has
    // to happen before the gifts are laid, which leads on to it.
    auto& second = static_cast<RulePlaceCtrl_Step&>(panel()).goStepPuzzle;
    second = QvTools::AddGameObj(second, engine::LoadTemplate("puzzles/hint_tap/panel.template"));
    CollectionData::instance().MarkItem("PayRain_Drums", 4);  // all rows have been repeated
    LayRight();
    stage.Step(0.125f, 60);
    EXPECT_EQ(won, 1);
    stage.Step(0.125f, 60);
    EXPECT_FALSE(panel().IsOn());
}

TEST_F(AltarRoom, ShowsWhichRingAGamepadTurns) {
    // The gifts count as laid, so the statue opens at the rings.
    CollectionData::instance().MarkItem("S_ShenLonGifts", 1);
    auto pad = stage.Pad();
    Open("Grey statue");
    // The button at the end of a turn prepares the next: dpad/right passes the choice from the sun
    // to the moon.
    for (auto [turned, other, step] : {std::tuple("Sun", "Moon", "dpad/right"), {"Moon", "Sun", "rightShoulder"}}) {
        auto ring = [&](const char* name) { return stage[std::string(name) + " ring"].LocalAngles().z; };
        float before = ring(other);
        // Straight up is 90 degrees. Letting the stick go afterwards must leave the ring there.
        pad.RightStick({0, 1});
        stage.Step(0.05f, 2);
        pad.RightStick({});
        EXPECT_EQ(ring(turned), 90);
        EXPECT_EQ(ring(other), before);
        EXPECT_TRUE(stage[std::string(turned) + " is chosen"].ActiveInScene());
        EXPECT_FALSE(stage[std::string(other) + " is chosen"].ActiveInScene());
        pad.Press(step);
        stage.Step(0.05f);
        pad.Release(step);
        stage.Step(0.05f);
    }
}

TEST_F(AltarRoom, ArrowKeysTurnTheChosenRingOn) {
    GameInput::GameInputManager::Load();
    CollectionData::instance().MarkItem("S_ShenLonGifts", 1);
    Open("Grey statue");
    // 0.1 s makes two steps of 0.05 s, short enough for a single turn of the ring.
    auto hold = [&](const char* key, float seconds) {
        stage.Keyboard().Press(key);
        stage.Step(0.05f, int(seconds / 0.05f));
        stage.Keyboard().Release(key);
        stage.Step(0.05f);
    };
    auto angle = [&](const char* ring) { return std::lround(stage[ring].LocalAngles().z); };
    // Both numbers are offsets from the beginning, 200 and 310, and add up from row to row. An
    // arrow left or right turns the chosen ring by 10, "d" chooses the moon and "a" the sun
    // without turning, and upArrow does nothing.
    struct {
        const char* key;
        long sun, moon;
    } cases[] = {{"leftArrow", 10, 0}, {"rightArrow", 0, 0},   {"rightArrow", -10, 0}, {"upArrow", -10, 0},
                 {"d", -10, 0},        {"leftArrow", -10, 10}, {"a", -10, 10},         {"leftArrow", 0, 10}};
    for (auto& [key, sun, moon] : cases) {
        hold(key, 0.1f);
        EXPECT_EQ(angle("Sun ring"), 200 + sun) << key;
        EXPECT_EQ(angle("Moon ring"), 310 + moon) << key;
    }
    // The sun stands at 200 again, so 230 takes at least three turns from one long press.
    hold("leftArrow", 1);
    EXPECT_GE(angle("Sun ring"), 230) << "held, it goes on and on";
}

TEST_F(AltarRoom, ShowsHowItWasSolved) {
    CollectionData::instance().MarkItem("S_ShenLonAltar", 1);
    stage.Step();
    EXPECT_FALSE(stage["Grey statue"].Active());
    Open("Coloured statue");
    // A solved altar is for looking at: nothing can be laid, and the gifts and rings are shown in
    // their right places.
    Lay("Feather", 0);
    EXPECT_EQ(Bag(), "1111");
    EXPECT_TRUE(stage["Laid feather"].ActiveInScene());
    EXPECT_EQ(stage["Moon ring"].LocalAngles().z, 130);
    Close();
    EXPECT_FALSE(panel().object().Active());

    // In the same window a game begins with rings that stand wrong.
    CollectionData::instance().MarkItem("S_ShenLonGifts", 1);
    // The solved mark had put this statue away, so it is brought back by hand before it can be
    // opened.
    stage["Grey statue"].SetActive(true);
    stage.Get<PuzzleOpener>("Grey statue").SetEnabled(true);
    Open("Grey statue");
    EXPECT_EQ(stage["Moon ring"].LocalAngles().z, 310);
}

/// Whatever part of him is touched.
TEST(StatueInTheVillage, OpensOnceAllGiftsAreFound) {
    Stage stage("Spring");
    // Saved states of the player's progress, one of which is loaded for each solar term below.
    auto terms = engine::LoadTemplate("menu/terms.template")->Get<GameFlow::UITermsPanel>()->collectionDatas;
    auto& progress = CollectionData::instance();
    auto touch = [&](bool opens) {
        struct {
            const char* part;
            engine::Vec3 at;  // from the middle of his head, in units of the scene
        } touched[] = {
            {"crown", {0, 0.45f}}, {"left arm", {-0.6f, -1.1f}}, {"right arm", {0.6f, -1.1f}}, {"foot", {0, -1.9f}}};
        for (auto& [part, at] : touched) {
            // Turned into pixels at each click, since the offsets are in units of the scene and
            // the camera decides where they are seen.
            stage.Click(engine::Camera::Main()->ToPixels(stage["Grey head"].Position() + at));
            stage.Step(0.5f);
            EXPECT_EQ(QvTool::UIPopupWindowCtrl::HasWindow(), opens) << part;
            QvTool::UIPopupWindowCtrl::HideAll();
            // After an opened window has been hidden, 1.5 s go by in which a late help window
            // would show itself.
            if (opens) stage.Step(0.25f, 6);
            EXPECT_FALSE(QvTool::UIPopupWindowCtrl::HasWindow()) << "its help comes after it has gone";
        }
    };
    // Brings the statue into view; otherwise the clicks could fall outside the picture.
    RTS_Camera::instance()->ForceSetPos(stage["Grey head"].Position());
    stage.Step(0.25f, 3);
    // In none of these six states may a touch open anything. at() throws if there are fewer.
    for (std::size_t term = 0; term < 6; term++) {
        SCOPED_TRACE(fmt::format("solar term {}", term + 1));
        progress.ExternalLoad(terms.at(term));
        touch(false);
    }
    // Added to the sixth state, which is still loaded: the Coq was the one thing wanting, and now
    // each of the four parts opens the window.
    progress.AddItem("Coq");
    touch(true);
}
