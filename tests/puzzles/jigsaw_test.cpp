/*
 * Proves that no two pieces of a picture can be mistaken for each other, and plays the jigsaw with
 * nine pieces by mouse and by touch. A place is known by its index, and curElement says which
 * piece lies there. A piece is lifted by one click and changes places with another by the next, or
 * it is dragged. The tests follow the piece in the hand through closing, the end of the scene and
 * a second finger.
 */
#include "puzzles/jigsaw.h"

#include "engine/render/sprite.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// A piece is right by its place. Two that look alike would give a whole picture that never ends.
static const bool UNNAMED = ProveLevels<SObj_JigsawLevel>([](SObj_JigsawLevel& level) -> std::string {
    auto picture = engine::ReadPicture("pictures/" + level.sprite->name + ".svg");
    if (!picture) return "its picture can't be read";
    // Whole division: pixels left over at the right and lower edges belong to no piece and aren't
    // compared.
    int width = picture->width / level.colume, height = picture->height / level.row;
    auto difference = [&](int one, int other) {  // of an average part of a colour
        double sum = 0;
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width * 4; x++) {
                auto at = [&](int piece) {
                    // The column is multiplied by the width and by four bytes for a pixel, the row
                    // by the height. With three columns, piece 4 begins one width to the right and
                    // one height down.
                    int left = piece % level.colume * width * 4, top = piece / level.colume * height;
                    return picture->rgba[std::size_t((top + y) * picture->width * 4 + left + x)];
                };
                sum += std::abs(at(one) - at(other));
            }
        return sum / (width * height * 4);
    };
    // Compares each pair once. The measure is the mean difference of one colour byte, so 4 is a
    // small part of its range of 256 values.
    for (int one = 0; one < level.SumCount(); one++)
        for (int other = 0; other < one; other++)
            if (difference(one, other) < 4) return fmt::format("pieces {} and {} look alike", other, one);
    return "";
});

/// The room in which clouds are mended, with nine pieces on the table.
struct TornCloud : testing::Test {
    PuzzleRoom stage{"puzzles/Jigsaw"};
    TornCloud() {
        stage.Step();
        stage.Open("Nine pieces");
    }
    static JigsawCtrl& Panel() { return *JigsawCtrl::instance(); }
    static JigsawItem& Place(int index) { return *Panel().itemPool.GetItemSafe(index); }
    static engine::Vec2 At(int index) { return Place(index).object().Position().xy(); }
    void Tap(int index) {
        Panel().OnClickItem(Place(index), At(index));
        stage.Step(0.05f, 6);
    }
};

TEST_F(TornCloud, IsWholeOnceEachPieceLiesInItsPlace) {
    Tap(0);
    Panel().HidePanel();  // with a piece in hand
    stage.Step(0.25f, 4);
    stage.Open("Nine pieces");
    EXPECT_FALSE(Panel().curPickUpItem());

    // Sorts by exchange: the places before index are already right, so the wanted piece can only
    // lie further on. Lifting it and tapping its place swaps the two. A piece still in hand from
    // the last visit would spoil the first swap.
    for (int index = 0; index < 9; index++)
        for (int from = index + 1; from < 9; from++)
            if (Place(from).curElement == index) {
                EXPECT_FALSE(Panel().doFinished());
                Tap(from);
                Tap(index);
            }
    EXPECT_TRUE(Panel().doFinished());
}

TEST_F(TornCloud, APieceDraggedOntoItselfStaysInTheHand) {
    // Thirty units are not enough to leave the place, so the drop ends where the drag began. The
    // piece stays lifted and follows the pointer without a button held.
    stage.Drag(At(0), At(0) + engine::Vec2(30, 0));
    stage.Step(0.05f, 6);
    ASSERT_EQ(Panel().curPickUpItem().Get(), &Place(0));
    stage.Mouse().Move(At(4));
    stage.Step(0.05f, 4);
    EXPECT_LT(Distance(Place(0).piece->Position().xy(), At(4)), 40);
}

TEST_F(TornCloud, LeavesAnEmptyHandWhereItsSceneEnds) {
    stage.Click(At(0));
    stage.Step(0.05f, 4);
    auto& cursor = *QvTool::CursorManager::instance();
    EXPECT_EQ(cursor.LastState(), "PickUp");
    // Destroys the canvas while a piece is in hand. The cursor outlives it and has to return to
    // its default state by itself.
    engine::world.Destroy(stage["Canvas"]);
    stage.Step();
    EXPECT_EQ(cursor.LastState(), QvTool::CursorManager::State_Default);
}

TEST_F(TornCloud, ObeysTheFingerThatHasLiftedAPiece) {
    auto first = stage.Touch(0), second = stage.Touch(1);
    auto drag = [&](TestTouch& finger, int to) {
        finger.Move(At(to));
        stage.Step(0.05f, 4);
    };
    auto before = std::pair(Place(0).curElement, Place(1).curElement);
    first.Press(At(0));
    stage.Step(0.05f, 4);
    drag(first, 3);
    second.Press(At(4));
    stage.Step(0.05f, 4);
    drag(second, 5);
    // The piece is still with the first finger, whatever the second one presses and drags. Lifting
    // the second finger doesn't put the piece down either.
    EXPECT_LT(Distance(Place(0).piece->Position().xy(), At(3)), 1);
    second.Release(At(5));
    stage.Step(0.05f, 6);
    ASSERT_EQ(Panel().curPickUpItem().Get(), &Place(0));
    drag(first, 1);
    first.Release(At(1));
    stage.Step(0.05f, 6);
    // The two indices are read in reverse order, so equality means that the pieces have changed
    // places.
    EXPECT_EQ(std::pair(Place(1).curElement, Place(0).curElement), before);
}
