/*
 * Tries out the game of laying leaves on prints, first with the given pictures and then with
 * pictures the player makes. LeafRoom opens a game and finds leaves and prints by name; LeafShelf
 * adds the shelf, the table and the list of saved texts. Positions come in two kinds: Position()
 * is where a thing is in the window, as pointers need it, and ToPicture() turns that into what
 * Follow() takes. Most moves need time to finish, so the waits between the steps are part of what
 * is tested.
 */
#include "puzzles/leaf_crafts.h"

#include "engine/data/files.h"
#include "input/cursor.h"
#include "puzzles/leaf_works.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using engine::Platform, engine::Vec2;

/// The room of the leaf pictures, in a window where a unit is a pixel.
struct LeafRoom : PuzzleRoom {
    explicit LeafRoom(const std::string& game, Platform platform = Platform::Desktop)
        : PuzzleRoom("puzzles/LeafCrafts", platform) {
        Step(shortFrame, 4);
        Open(game);
    }
    void Open(const std::string& game) {
        Get<PuzzleOpener>(game).OnPointerClick();
        Wait(1);
    }
    // Cuts the time down to whole frames, so a wait can be a little shorter than asked for.
    void Wait(float seconds) { Step(shortFrame, int(seconds / shortFrame)); }
    LeafCraftsCtrl& Panel() const { return *LeafCraftsCtrl::instance(); }
    LeafCraftsItem& Leaf(const std::string& name) const { return Get<LeafCraftsItem>(name); }
    Vec2 At(const std::string& name) const { return (*this)[name].Position().xy(); }
};

TEST(LeafPictures, AreWholeOnceEachLeafLiesOnAPrint) {
    LeafRoom room("All pictures");
    auto& panel = room.Panel();
    for (int picture = 0; picture < 5; picture++) {
        // Fetched anew for each round, since each picture brings its own leaves.
        auto leaves = panel.object().GetAllBelow<LeafCraftsItem>();
        EXPECT_GE(leaves.size(), 3u);
        for (auto& leaf : leaves) EXPECT_FALSE(leaf->IsFinish()) << picture << ": " << leaf->object().name;
        for (auto& leaf : leaves)
            for (auto& print : leaf->imgsShadow) {
                // Several prints may suit one leaf. It takes the first that is still free, and the
                // break below keeps it from being laid twice.
                if (panel.IsFilled(print)) continue;
                auto place = print->object().Position();
                EXPECT_GE(place.y, 200) << "a finger can't lay a leaf on " << print->object().name;
                leaf->Follow(leaf->ToPicture(place));
                leaf->SetRot(print->object().LocalAngles().z);
                // The leaf is placed directly and not by a pointer, so it has to be made the
                // selected one before Check().
                panel.SetSelectItem(leaf);
                panel.Check();
                EXPECT_TRUE(panel.IsFilled(print)) << picture << ": " << print->object().name;
                // Gives the leaf time to settle on its print. The longer wait after the loop
                // covers the change to the next picture.
                room.Wait(0.6f);
                break;
            }
        room.Wait(3);
    }
    EXPECT_TRUE(panel.doFinished());
}

TEST(LeafPictures, TakeALeafThatLiesNearItsPrint) {
    LeafRoom room("Three pictures");
    auto& leaf = room.Leaf("Persimmon");
    auto print = room.At("Body");
    // Both limits are exclusive: a leaf is taken at 39 units but not at 40. The print is turned by
    // 90 degrees, so 76 and 104 are near enough, and 75 and 105, which are 15 away, are not.
    for (auto [beside, turned, isTaken] : {std::tuple(40.0f, 90.0f, false),
                                           {39.0f, 90.0f, true},
                                           {0.0f, 104.0f, true},
                                           {0.0f, 105.0f, false},
                                           {0.0f, 76.0f, true},
                                           {0.0f, 75.0f, false}}) {
        leaf.Follow(leaf.ToPicture(print + Vec2{beside, 0}));
        leaf.SetRot(turned);
        EXPECT_EQ(leaf.IsFinish(), isTaken) << beside << " beside, turned by " << turned;
    }
    room["Body"].SetLocalAngle(2);
    leaf.Follow(leaf.ToPicture(print));
    // From 359 to 2 degrees is a difference of 3 across the full turn. Plain subtraction would
    // give 357 and refuse the leaf.
    leaf.SetRot(359);
    EXPECT_TRUE(leaf.IsFinish());

    room["Body"].SetLocalAngle(5);
    leaf.SetRot(355);
    // Turns from 355 to 5 in 0.3 seconds. Halfway it has to be at 360, which the remainder makes
    // 0; the long way round would pass 180 at that moment.
    leaf.Snap(0.3f);
    room.Wait(0.15f);
    EXPECT_NEAR(std::remainder(leaf.ItemRotZ(), 360.0f), 0, 1.5f);  // the shorter way
    room.Wait(0.2f);
    EXPECT_NEAR(leaf.ItemRotZ(), 5, 0.01f);
}

TEST(LeafPictures, FollowTheHand) {
    LeafRoom room("Three pictures");
    auto& panel = room.Panel();
    auto& leaf = room.Leaf("Persimmon");
    auto home = leaf.ItemPos();
    auto middle = room.At("Sheet") - Vec2{0, 150};  // where no print lies

    // Dropped outside the sheet, the leaf goes back to where it was before.
    room.Drag(room.At("Persimmon"), {40, 40});  // beside the sheet
    room.Wait(0.15f);
    EXPECT_NEAR(Distance(leaf.ItemPos(), home), 0, 0.01f);

    room.Drag(room.At("Persimmon"), middle);
    EXPECT_NEAR(Distance(room.At("Persimmon"), middle), 0, 0.01f);
    EXPECT_EQ(panel.lastSelectItem.Get(), &leaf);
    float before = leaf.ItemRotZ();
    room.Mouse().Press(middle + Vec2{200, -100});  // a quarter turn beside it
    room.Step(shortFrame, 2);
    // The angle around the leaf goes from about -26.6 degrees at (200, -100) to 63.4 at (100,
    // 200), a quarter turn. The distance from the middle changes on the way and must not matter.
    // The comma makes each move last one frame.
    for (auto to : {Vec2{220, -110}, {224, 0}, {200, 100}, {100, 200}})
        room.Mouse().Move(middle + to), room.Step(shortFrame);
    EXPECT_TRUE(panel.targetTip->Active());
    room.Mouse().Release();
    room.Step(shortFrame);
    EXPECT_NEAR(leaf.ItemRotZ(), before + 90, 0.1f);

    auto& keys = room["What turns it"];
    EXPECT_TRUE(keys.Active());
    EXPECT_NEAR(Distance(keys.Position().xy(), middle), 0, 0.01f);
    // A click on the arrow adds 15 degrees to the 90 that were pulled before. It must not count as
    // a click beside the leaf, which would begin another turn or drop the selection.
    room.Click(middle + Vec2{155, 20});
    room.Step(shortFrame);
    EXPECT_NEAR(leaf.ItemRotZ(), before + 105, 0.1f) << "by the arrow";
    EXPECT_EQ(panel.lastSelectItem.Get(), &leaf);
    room.Mouse().Press(middle);
    room.Mouse().Move(middle + Vec2{30, 0});
    room.Step(shortFrame, 2);
    room.Mouse().Move(middle + Vec2{60, 0});
    room.Step(shortFrame, 2);
    EXPECT_FALSE(keys.Active()) << "what is in the hand can't be turned";
    room.Mouse().Release();
    room.Step(shortFrame);
    EXPECT_TRUE(keys.Active());

    // At 30 degrees the leaf is 60 away from its print, so it stays loose there and remains
    // selected. After it has been turned to 90, the same drop, 10 units beside the print, locks
    // it.
    leaf.SetRot(30);
    room.Drag(middle, room.At("Body") + Vec2{10, 0});
    EXPECT_TRUE(keys.Active());
    EXPECT_FALSE(panel.targetTip->Active()) << "its arrows can't be pulled";
    room.Drag(room.At("Persimmon"), middle);
    leaf.SetRot(90);
    room.Drag(middle, room.At("Body") + Vec2{10, 0});
    EXPECT_FALSE(panel.lastSelectItem);   // locked, though the drag ends only now
    // The first leaf is still sliding onto its print, and this drag comes in between. The checks
    // that follow make sure that the slide ends where it should.
    room.Drag(room.At("Birch"), middle);  // too early
    room.Wait(0.6f);
    EXPECT_NEAR(Distance(room.At("Persimmon"), room.At("Body")), 0, 0.01f);
    EXPECT_NEAR(Distance(leaf.ItemPos(), home), Distance(leaf.ToPicture(room["Body"].Position()), home), 0.01f);
    room.Drag(room.At("Persimmon"), middle);
    EXPECT_NEAR(Distance(room.At("Persimmon"), room.At("Body")), 0, 0.01f);  // for good
}

/// Whatever else is touched meanwhile.
TEST(LeafPictures, TakeALeafThatIsTurnedRight) {
    LeafRoom room("Three pictures");
    auto& panel = room.Panel();
    auto& leaf = room.Leaf("Persimmon");
    auto print = room.At("Body");
    // The leaf lies on its print but is a quarter turn off, so the drag alone can't finish it.
    leaf.SetRot(0);
    room.Drag(room.At("Persimmon"), print);
    ASSERT_EQ(panel.lastSelectItem.Get(), &leaf);
    room.Mouse().Press(print + Vec2{200, 0});
    room.Step(shortFrame, 2);
    room.Mouse().Move(print + Vec2{200, 40});
    room.Step(shortFrame, 2);
    // Another button and a key come in the middle of the turn. Neither may end it: the first
    // button has gone from 0 to 90 degrees around the leaf when it is let go, and that fills the
    // print.
    room.Mouse().Press(print + Vec2{140, 140}, 1);
    room.Step(shortFrame, 2);
    room.Mouse().Release(1);
    room.Keyboard().Press("b");
    room.Mouse().Move(print + Vec2{0, 200});
    room.Step(shortFrame, 2);
    room.Mouse().Release();
    room.Step(shortFrame, 2);
    EXPECT_TRUE(panel.IsFilled(room.Get<engine::Image>("Body")));
}

TEST(LeafPictures, RestUntilTheNextOneLiesStill) {
    LeafRoom room("Three pictures");
    auto& panel = room.Panel();
    for (auto& [leaf, print] : {std::pair("Ginkgo", "Tail"), {"Birch", "Fin"}, {"Persimmon", "Body"}}) {
        room.Drag(room.At(leaf), room.At(print));
        // Compares with a std::string, as two plain pointers would be compared by address. The
        // last leaf gets no wait, so that the loop below sees the change of pictures from its
        // beginning.
        if (print != std::string("Body")) room.Wait(0.6f);
    }
    // Watches for up to four seconds. As long as the panel takes no input, no leaf may be in the
    // hand.
    for (int i = 0; i < 40 && !panel.CanInput(); i++) {
        room.Wait(0.1f);
        EXPECT_TRUE(panel.CanInput() || !panel.curPickupItem());
    }
    room.Step(shortFrame);
    EXPECT_TRUE(room["Butterfly"].ActiveInScene());
    EXPECT_NEAR(room["Middle/Picture"].LocalPosition().y, 0, 0.01f);
}

TEST(LeafPictures, LiftALeafAboveTheFinger) {
    LeafRoom room("Three pictures", Platform::Phone);
    auto& leaf = room.Leaf("Persimmon");
    auto lies = room.At("Persimmon");
    auto finger = room.Touch();
    // The finger comes down at the same spot each time, even while the leaf is still sinking from
    // the last round. At the end it has to lie exactly where it began, so the lifts don't add up.
    for (float held : {0.05f, 0.3f, 0.1f}) {  // also shorter than the leaf takes to rise
        finger.Press(lies);
        room.Wait(held);
        EXPECT_GT(leaf.ItemPos().y, leaf.restPos.y + 20);
        finger.Release(lies);
        room.Wait(0.06f);
        EXPECT_TRUE(room.Panel().CanInput());
    }
    room.Wait(0.3f);
    EXPECT_NEAR(Distance(room.At("Persimmon"), lies), 0, 0.01f);
}

/// It hangs above the finger, so its own middle says where it lies.
TEST(LeafPictures, LieWhereTheLeafIsAndNotTheFinger) {
    LeafRoom room("Three pictures", Platform::Phone);
    auto& leaf = room.Leaf("Persimmon");
    auto home = leaf.restPos;
    auto sheet = room["Sheet"].Get<engine::UIRect>();
    auto middle = room.At("Sheet");
    float half = sheet->Size().y / 2;
    // The first finger ends 60 units below the upper edge, but the leaf hangs higher and is
    // already off the sheet. The second ends 40 below the lower edge with the leaf still on the
    // sheet. The refused case comes first, because home is compared in both.
    for (auto [finger, isLaid] : {std::pair(middle + Vec2{0, half - 60}, false), {middle - Vec2{0, half + 40}, true}}) {
        room.Touch().Press(room.At("Persimmon"));
        room.Wait(0.3f);
        // Moves a little further each time, so that the drag has several steps and the leaf has
        // time to rise before the release.
        for (int step = 0; step < 3; step++) room.Touch().Move(finger + Vec2{float(step), 0}), room.Wait(0.05f);
        room.Touch().Release(finger);
        room.Wait(0.3f);
        EXPECT_EQ(Distance(leaf.restPos, home) > 1, isLaid);
    }
}

// ---- pictures of one's own ------------------------------------------------------------------------------------------

struct LeafShelf : LeafRoom {
    explicit LeafShelf(Platform platform = Platform::Desktop) : LeafRoom("Own pictures", platform) {}
    LeafCraftsFreeCtrl& Works() const { return *LeafCraftsFreeCtrl::instance; }
    // One text for each picture. The shelf shows these and an empty sheet after them, so it has
    // one card more than the list has texts.
    QvTool::SavedList& Texts() const { return *PuzzleData::instance().LeafCrafts; }
    void Choose(std::size_t card) {
        Works().shelf->SetAndStickItem(Works().shelf->GetItems().at(card), false);
        Wait(1);
    }
    void Make(const std::string& leaf, Vec2 place) {
        // The index after the last text is the empty sheet, so this begins a new picture and
        // leaves the others alone.
        Choose(Texts().size());
        Works().OnClickEdit();
        Add(leaf, place);
        Works().OnClickSave();
        Wait(1);
    }
    Object& Add(const std::string& leaf, Vec2 place) {
        auto& laid =
            *QvTools::AddGameObj(Works().things, engine::LoadTemplate("puzzles/leaf_crafts/leaves.template#" + leaf));
        // A leaf is saved under a name like leaf_crafts/oak and not under the name of its
        // template, Oak, so it takes the name of its sprite.
        laid.name = laid.Get<engine::Image>()->sprite->name;
        laid.SetLocalPosition(place);
        return laid;
    }
};

TEST(OwnLeafPictures, AreKeptAsTheyLie) {
    LeafShelf room;
    auto sheet = room["Empty sheet"].Position();
    room.Drag(room.At("Empty sheet"), room.At("Empty sheet") + Vec2{300, 0});  // there is nothing else to look at
    room.Step(shortFrame);
    EXPECT_EQ(room["Empty sheet"].Position(), sheet);
    EXPECT_NEAR(room["Empty sheet"].LocalScale().x, 1.15f, 0.001f);
    room.Works().OnClickEdit();
    room.Wait(0.1f);
    // The numbers are chosen for the rounding to one decimal: 12.34 becomes 12.3, and 359.997
    // would become 360.0, which has to be written as 0.0.
    room.Add("Maple", {12.34f, 7}).SetLocalAngle(239.54f);
    room.Add("Oak", {-0.5f, 7}).SetLocalAngle(359.997f);
    room.Works().OnClickSave();
    room.Wait(1);
    const std::string written = "leaf_crafts/maple|12.3|7.0|239.5|1.0@leaf_crafts/oak|-0.5|7.0|0.0|1.0";
    ASSERT_EQ(room.Texts(), QvTool::SavedList(written));

    room.Make("Birch", {1, 2});
    room.Make("Aspen", {3, 4});
    // Keeps the texts behind the first one, to compare them after the first has been changed and
    // deleted.
    auto others = std::vector(room.Texts().begin() + 1, room.Texts().end());
    room.Choose(0);
    // Opens and saves without a change. Reading a text and writing it again has to give the same
    // text.
    room.Works().OnClickEdit();
    room.Works().OnClickSave();
    EXPECT_EQ(room.Texts()[0], written);  // nobody has touched it
    room.Wait(1);
    room.Works().OnClickEdit();
    room.Add("Willow", {9, 9});
    room.Works().OnClickSave();
    EXPECT_NE(room.Texts()[0], written);
    room.Wait(1);
    room.Works().OnClickDelete();
    room.Wait(1);
    EXPECT_EQ(std::vector(room.Texts().begin(), room.Texts().end()), others);
    // Two pictures are left, and the empty sheet is the third card.
    EXPECT_EQ(room.Works().shelf->GetItems().size(), 3u);
}

TEST(OwnLeafPictures, AreNotLostWithTheGame) {
    LeafShelf room;
    room.Make("Birch", {1, 2});
    auto old = room.Texts()[0];
    room.Choose(0);
    room.Works().OnClickEdit();
    room.Add("Oak", {5, 5});
    room.Wait(0.1f);
    // Closes the panel with an unsaved oak on the table. When the game is opened again, the old
    // picture is unchanged and the altered one follows it as a second text, joined to its leaves
    // by @.
    room.Panel().HidePanel();  // whatever ends it at the table
    room.Wait(1);
    room.Open("Own pictures");
    EXPECT_EQ(room.Texts(), QvTool::SavedList(old + "," + old + "@leaf_crafts/oak|5.0|5.0|0.0|1.0"));
    EXPECT_EQ(room.Works().shelf->GetItems().size(), 3u);
    room.Panel().HidePanel();
    room.Wait(1);
    room.Open("Own pictures");
    // Closing and opening once more must not add the rescued picture again.
    EXPECT_EQ(room.Texts().size(), 2u) << "once is enough";
}

/// The rooms have a shelf of their own.
TEST(OwnLeafPictures, StayInThePlayersGame) {
    LeafShelf room;
    room.Works().OnClickEdit();
    room.Add("Oak", {5, 5});
    room.Wait(0.1f);
    // The picture was begun in the player's game and then cut short. In the rooms' slot the shelf
    // has to be empty, and back in the player's own slot the rescued picture has to be there.
    for (auto [isRoom, works] : {std::pair(true, 0u), {false, 1u}}) {
        room.Panel().HidePanel();
        room.Wait(1);
        QvTool::LocalTools::UseRoomSlot(isRoom);
        room.Open("Own pictures");
        EXPECT_EQ(room.Texts().size(), works);
    }
}

/// Whatever way a leaf leaves its palette.
TEST(OwnLeafPictures, TakeEveryLeafByMouseAndFinger) {
    for (auto platform : {Platform::Desktop, Platform::Phone}) {
        LeafShelf room(platform);
        room.Works().OnClickEdit();
        room.Wait(0.2f);
        auto sheet = room.At("Table/Sheet");
        auto drag = [&](Vec2 from, Vec2 first) {
            // Starts with a short move and a longer one in the given direction, so that the grip
            // is decided before the way leads to the sheet.
            std::vector way{from + first * 10, from + first * 60, sheet, sheet + Vec2{1, 1}};
            bool byFinger = platform == Platform::Phone;
            byFinger ? room.Touch().Press(from) : room.Mouse().Press(from);
            room.Step(shortFrame, 2);
            // The comma binds more loosely than the choice between finger and mouse, so the wait
            // follows each move on both platforms.
            for (auto at : way) byFinger ? room.Touch().Move(at) : room.Mouse().Move(at), room.Wait(0.1f);
            byFinger ? room.Touch().Release(way.back()) : room.Mouse().Release();
            room.Wait(0.3f);
        };
        std::size_t laid = 0;
        for (auto* side : {"Left palette", "Right palette"}) {
            auto leaves = room[side + std::string("/Leaves")].ChildList();
            EXPECT_EQ(leaves.size(), 6u);
            // Pulls each leaf in four directions. With two palettes of six that makes 48 leaves on
            // one sheet, and the count has to grow by one each time, so neither a missed nor a
            // doubled leaf goes unnoticed.
            for (auto& leaf : leaves)
                for (auto way : {Vec2{0, 1}, {0, -1}, {1, 0}, {-1, 0}}) {
                    drag(leaf->Position().xy(), way);
                    EXPECT_EQ(room.Works().things->Children().size(), ++laid) << side << ' ' << way.x << ' ' << way.y;
                }
        }
        room.Works().OnClickSave();
        EXPECT_EQ(room.Texts().size(), 1u);
    }
}

TEST(OwnLeafPictures, TurnByArrowsThatLieOverOtherLeaves) {
    for (bool byFinger : {false, true}) {
        LeafShelf room(byFinger ? Platform::Phone : Platform::Desktop);
        room.Works().OnClickEdit();
        // The second leaf lies 155 units to the right, just where an arrow of the first one
        // appears once that is selected.
        auto &leaf = room.Add("Maple", {0, 0}), &other = room.Add("Ginkgo", {155, 0});
        room.Wait(0.2f);
        auto tap = [&](Vec2 at) {
            byFinger ? room.Touch().Press(at) : room.Mouse().Press(at);
            room.Wait(0.1f);
            // Checked while the pointer is still down, because a leaf that was gripped by mistake
            // could be back in its place after the release.
            EXPECT_EQ(other.LocalPosition().y, 0) << "nobody means it";
            byFinger ? room.Touch().Release(at) : room.Mouse().Release();
            room.Wait(0.3f);
        };
        tap(leaf.Position().xy());
        // Aims at the middle of the other leaf, but the arrow above it has to win: the first leaf
        // turns by 15 degrees and stays selected.
        tap(other.Position().xy());
        EXPECT_EQ(leaf.LocalAngles().z, 15) << byFinger;
        EXPECT_EQ(&room.Panel().lastSelectItem->object(), &leaf) << byFinger;
    }
}

/// Down to the foot of the sheet, where a finger that held it from below would have left the window.
TEST(OwnLeafPictures, MoveEachLeafAsItWasGripped) {
    LeafShelf room(Platform::Phone);
    room.Works().OnClickEdit();
    auto& leaf = room.Add("Maple", {0, 0});
    room.Wait(0.2f);
    auto lies = leaf.Position().xy(), foot = room.At("Table/Sheet") - Vec2{0, 330};
    auto finger = room.Touch();
    // Grips the leaf 10 units off its middle in both directions. On the player's own sheet it must
    // not rise above the finger, and it keeps this distance on the whole way down, so the moves
    // add the same 10.
    finger.Press(lies + Vec2{10, 10});
    room.Wait(0.3f);
    EXPECT_EQ(leaf.Position().xy(), lies);
    for (auto to : {lies - Vec2{0, 40}, foot}) finger.Move(to + Vec2{10, 10}), room.Wait(0.3f);
    EXPECT_NEAR(Distance(leaf.Position().xy(), foot), 0, 1);
    finger.Release(foot + Vec2{10, 10});
    room.Wait(0.3f);
    EXPECT_NEAR(Distance(leaf.Position().xy(), foot), 0, 1);
}

TEST(OwnLeafPictures, LieOnAShelfThatStaysWhereThePlayerWas) {
    LeafRoom room("Three pictures");
    room.Panel().HidePanel();
    room.Wait(1);
    for (float x : {1, 2, 3})
        PuzzleData::instance().LeafCrafts->push_back(fmt::format("leaf_crafts/oak|{:.1f}|0.0|0.0|1.0", x));
    // The lambda is called on the spot: it opens the game first, and then the shelf exists and can
    // be referred to. The reference is used again after closing and reopening, so it relies on the
    // panel keeping the same shelf.
    auto& shelf = [&]() -> auto& {
        room.Open("Own pictures");
        return *LeafCraftsFreeCtrl::instance->shelf;
    }
    ();
    auto chosen = [&] { return QvTool::QvExtension::IndexOf(shelf.GetItems(), shelf.curShowItem()); };
    EXPECT_EQ(chosen(), 0);
    shelf.BtnNextItem();
    room.Wait(1);
    room.Panel().HidePanel();
    room.Wait(1);
    room.Open("Own pictures");
    // Opened again, the shelf still stands at the second picture and doesn't go back to the first.
    EXPECT_EQ(chosen(), 1);
}

TEST(OwnLeafPictures, AreChosenWithKeys) {
    LeafRoom room("Three pictures");
    GameInput::GameInputManager::Load();
    room.Panel().HidePanel();
    room.Wait(1);
    for (float x : {1, 2})
        PuzzleData::instance().LeafCrafts->push_back(fmt::format("leaf_crafts/oak|{:.1f}|0.0|0.0|1.0", x));
    auto push = [&](const char* key) {
        room.Keyboard().Press(key);
        room.Wait(0.1f);
        room.Keyboard().Release(key);
        room.Wait(1);
    };
    // Pressed while the panel is closed, so it must not count. Together with the press after the
    // opening it would otherwise lead to the third card, where the second is expected.
    push("rightArrow");
    room.Open("Own pictures");
    auto& works = *LeafCraftsFreeCtrl::instance;
    push("rightArrow");
    EXPECT_EQ(QvTool::QvExtension::IndexOf(works.shelf->GetItems(), works.shelf->curShowItem()), 1);
    push("enter");
    EXPECT_TRUE(works.IsAt(Works::Place::Table));
    // The first press leads from the table back to the shelf and the second closes the game. No
    // question comes in between, as nothing was changed.
    push("escape");
    push("escape");
    room.Open("Three pictures");
    room.Mouse();  // nobody has touched it yet
    float before = GameInput::CursorCtrl::GetCursorPos().x;
    push("rightArrow");
    EXPECT_GT(GameInput::CursorCtrl::GetCursorPos().x, before) << "the old shelf still has the keys";
}

TEST(OwnLeafPictures, AreMadeByHandAndNeverLostWithoutAQuestion) {
    LeafShelf room;
    room.Works().OnClickEdit();
    room.Wait(0.2f);
    auto offered = room["Left palette/Leaves"].Children()[1]->Position().xy();
    room.Drag(offered, room.At("Table/Sheet"));
    ASSERT_EQ(room.Works().things->Children().size(), 1u);
    // Puts the leaf 155 units to the right of the palette's leaf, so that its left arrow covers
    // that one. The click there has to turn it by -15 degrees, which reads 345, and not pick up a
    // new leaf.
    room.Drag(room.At("Table/Sheet"), offered + Vec2{155, 0});
    room.Click(offered);
    EXPECT_EQ(room.Works().things->Children()[0]->LocalAngles().z, 345) << "by its arrow, which lies over the palette";
    room.Drag(offered + Vec2{155, 0}, {40, 40});  // away with it
    EXPECT_TRUE(room.Works().things->Children().empty());
    room.Drag(offered, room.At("Table/Sheet"));

    room.Panel().OnInputClose();
    room.Wait(0.6f);
    EXPECT_TRUE(room.Works().IsAt(Works::Place::Table));
    // The first close has asked whether to keep the picture. A second one only takes the question
    // away and leaves the table as it was, and the third asks again.
    room.Panel().OnInputClose();  // no answer: he stays
    room.Wait(0.6f);
    EXPECT_TRUE(room.Works().IsAt(Works::Place::Table));
    EXPECT_FALSE(room["Keep it"].ActiveInScene());
    room.Panel().OnInputClose();
    room.Wait(0.6f);
    room.Get<QvSystem::UICommonPopupPanel>("Keep it").OnClickOK();
    room.Wait(1);
    EXPECT_TRUE(room.Works().IsAt(Works::Place::Shelf));
    // Laid on the middle of the sheet, so both coordinates are 0.0. The leaf that was thrown away
    // before has left no trace.
    EXPECT_EQ(room.Texts(), QvTool::SavedList("leaf_crafts/ginkgo|0.0|0.0|0.0|1.0"));

    room.Works().OnClickEdit();
    room.Wait(0.2f);
    room.Mouse().Press(room.At("Table/Sheet"));
    room.Step(shortFrame, 2);
    room.Mouse().Move({700, 700});
    room.Step(shortFrame, 2);
    ASSERT_TRUE(room.Panel().curPickupItem());
    // Checked without any wait: the shelf has to be there at once, with no question, although the
    // leaf was 700 units across the window in the hand. The mouse is let go only afterwards, and
    // that must not lay the leaf anywhere.
    room.Panel().OnInputClose();  // with a leaf in hand: it goes back, and nothing has changed
    EXPECT_TRUE(room.Works().IsAt(Works::Place::Shelf));
    room.Mouse().Release();
    room.Wait(0.2f);
    EXPECT_EQ(room.Texts(), QvTool::SavedList("leaf_crafts/ginkgo|0.0|0.0|0.0|1.0"));
    // From the shelf the same call ends the game.
    room.Panel().OnInputClose();
    room.Wait(1);
    EXPECT_FALSE(room.Panel().IsOn());
}
