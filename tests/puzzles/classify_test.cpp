/*
 * Plays the shelf puzzle with clicks, fingers and keys, in which things are swapped until each
 * lies in a slot of its kind. The fixture writes the shelf's events into one text, so a test sees
 * which came and in what order. Kinds gives the state of the shelf as a text too, which the tests
 * compare and the search for the shortest solution uses as its key.
 */
#include "puzzles/village/classify.h"

#include <deque>

#include "engine/names/call.h"
#include "input/cursor.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// The room with the kitchen shelf.
struct ShelfRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Classify"};
    ClassifyCtrl& shelf = stage.Get<ClassifyCtrl>("Shelf of the room");
    std::string told;

    ShelfRoom() {
        shelf.onFinished.Add({}, [this] { told += "won "; });
        shelf.onNeedReset.Add({}, [this] { told += "too much "; });
        shelf.onResetFinished.Add({}, [this] { told += "reset "; });
        stage.Step(0.25f, 2);
    }
    engine::Vec2 Pixels(int place) {
        // From world units to pixels: the middle of the world, (0, 0), becomes (960, 600).
        return (shelf.slots[std::size_t(place)]->object().Position().xy() + engine::Vec2(9.6f, 6)) * 100;
    }
    void Swap(int from, int to) {
        stage.Click(Pixels(from)), stage.Step(0.05f, 4);
        stage.Click(Pixels(to)), stage.Step(0.05f, 6);
    }
    std::string Kinds() {
        std::string kinds;
        for (auto& slot : shelf.slots) {
            kinds += std::to_string(slot->item->kind);
            // A thing that isn't lying in its slot gets a "^". A lifted or still moving one
            // therefore makes the text differ even if its kind is the same.
            if (Length(slot->item->object().LocalPosition()) > 0.01f) kinds += "^";
        }
        return kinds;
    }
    using Way = std::vector<std::pair<int, int>>;
    // Searches breadth first through the arrangements, trying all 28 pairs of the 8 slots from
    // each. Things have to be at rest when this is called, since a "^" would shift the characters
    // that stand for the slots.
    Way ShortestWay() {
        std::string wanted;
        for (auto& slot : shelf.slots) wanted += std::to_string(slot->kind);
        std::map<std::string, Way> ways{{Kinds(), {}}};
        std::deque<std::string> next{Kinds()};
        for (; !ways.contains(wanted) && !next.empty(); next.pop_front())
            for (int a = 0; a < 8; a++)
                for (int b = 0; b < a; b++) {
                    auto after = next.front();
                    std::swap(after[std::size_t(a)], after[std::size_t(b)]);
                    auto way = ways[next.front()];
                    way.emplace_back(a, b);
                    // emplace takes an arrangement just the first time. Shorter ways are tried
                    // before longer ones, so the first way stored is a shortest one.
                    if (ways.emplace(after, way).second) next.push_back(after);
                }
        return ways[wanted];
    }
};

/// Two more swaps are free than the shortest way needs. The last free one may win, too.
TEST_F(ShelfRoom, CanBeTidiedInTime) {
    auto way = ShortestWay();
    EXPECT_EQ(int(way.size()), shelf.limitToReset - 2);
    // The limit is set to exactly what is needed, so the winning swap is also the last free one.
    // After the win a further swap changes nothing.
    shelf.limitToReset = int(way.size());
    for (auto [from, to] : way) Swap(from, to);
    EXPECT_EQ(told, "won ");
    auto tidy = Kinds();
    Swap(0, 7);
    EXPECT_EQ(Kinds(), tidy);
}

TEST_F(ShelfRoom, BeginsAnewAfterTooManySwaps) {
    shelf.limitToReset = 2;
    auto first = Kinds();
    Swap(0, 7);
    EXPECT_EQ(Kinds(), "32314214");
    EXPECT_EQ(told, "");
    EXPECT_TRUE(stage["Lantern 1"].Active() && !stage["Lantern 2"].Active());
    // Putting a thing back where it was isn't counted. One lantern stays lit for the one swap
    // left, and both are lit again after the reset.
    Swap(0, 0);
    EXPECT_EQ(told, "");
    Swap(1, 2);
    // Just the first 9 characters are compared, as the reset may already have been told.
    EXPECT_EQ(told.substr(0, 9), "too much ");
    stage.Step(0.25f, 4);
    EXPECT_EQ(told, "too much reset ");
    EXPECT_TRUE(stage["Lantern 2"].Active());
    EXPECT_EQ(Kinds(), first);
}

TEST_F(ShelfRoom, AHastyHandLosesNothing) {
    auto first = Kinds();
    for (int place : {0, 5, 2, 3, 3, 1, 0}) stage.Click(Pixels(place));
    stage.Keyboard().Press("escape");
    stage.Step(0.05f, 10);
    stage.Mouse().Press(Pixels(0), 1);
    stage.Step(0.05f, 10);
    // Order doesn't matter here. A lost, doubled or still lifted thing would change the sorted
    // text, as the "^" is sorted along.
    auto sorted = [](std::string kinds) { return std::ranges::sort(kinds), kinds; };
    EXPECT_EQ(sorted(Kinds()), sorted(first));

    stage.Click(Pixels(0)), stage.Step(0.05f, 4);
    EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "PickUp");
    // Whoever switches the shelf off with a thing in hand must not be left with the "PickUp"
    // cursor.
    shelf.object().SetActive(false);  // the scene goes
    EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "Default");
}

TEST_F(ShelfRoom, LetsASceneLiftThings) {
    engine::Call(shelf, "OnBeginDrag", {shelf.slots[2]});
    EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "PickUp");
    engine::Call(shelf, "OnEndDrag");
    EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "Default");
    engine::Call(shelf, "OnBeginDrag", {Ref<ClassifySlot>()});
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST_F(ShelfRoom, ObeysTheFingerThatHasLiftedSomething) {
    auto thumb = stage.Touch(0), second = stage.Touch(1);
    auto before = Kinds();
    thumb.Press(Pixels(0)), second.Press(Pixels(6)), stage.Step(0.05f);
    // The thumb goes back to where it began, so its own release swaps nothing. If the second
    // finger's release at 7 were obeyed, the thing from 0 would land there.
    thumb.Move(Pixels(1)), stage.Step(0.05f), second.Move(Pixels(7)), stage.Step(0.05f);
    second.Release(Pixels(7)), stage.Step(0.05f, 6);
    thumb.Move(Pixels(0)), stage.Step(0.05f), thumb.Release(Pixels(0)), stage.Step(0.05f, 6);
    EXPECT_EQ(Kinds(), before) << "the second finger has lifted nothing";
}

TEST_F(ShelfRoom, IsLeftByEscapeOnceTheHandIsEmpty) {
    GameInput::GameInputManager::Load();
    // Switched off and on so that it becomes active again with the keys loaded.
    stage["Way home"].SetActive(false), stage["Way home"].SetActive(true);
    stage.Step(0.1f, 5);
    auto kinds = Kinds();
    stage.Click(Pixels(0));
    stage.Step(0.05f, 4);
    EXPECT_NE(Kinds(), kinds);
    // Presses escape once and tells whether the shelf still exists. The Ref turns false when the
    // room is gone. The first press puts the thing back, and the second leaves.
    auto isHere = [&, room = Ref(shelf)] {
        stage.Keyboard().Press("escape");
        stage.Step(0.05f);
        stage.Keyboard().Release("escape");
        stage.Step(0.05f, 8);
        return bool(room);
    };
    EXPECT_TRUE(isHere());
    EXPECT_EQ(Kinds(), kinds);
    EXPECT_FALSE(isHere());
}
