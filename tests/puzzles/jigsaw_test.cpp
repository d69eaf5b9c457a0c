#include "puzzles/jigsaw.h"

#include "engine/render/sprite.h"
#include "tests/puzzles/levels.h"
#include "tests/stage.h"

using namespace Puzzle;

/// A piece is right by its place. Two that look alike would give a whole picture that never ends.
static const bool known = ProveLevels<SObj_JigsawLevel>([](SObj_JigsawLevel& level) -> std::string {
    auto picture = engine::ReadPicture("pictures/" + level.sprite->name + ".svg");
    if (!picture) return "its picture can't be read";
    int width = picture->width / level.colume, height = picture->height / level.row;
    auto difference = [&](int one, int other) {  // of an average part of a colour
        double sum = 0;
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width * 4; x++) {
                auto at = [&](int piece) {
                    int left = piece % level.colume * width * 4, top = piece / level.colume * height;
                    return picture->rgba[std::size_t((top + y) * picture->width * 4 + left + x)];
                };
                sum += std::abs(at(one) - at(other));
            }
        return sum / (width * height * 4);
    };
    for (int one = 0; one < level.SumCount(); one++)
        for (int other = 0; other < one; other++)
            if (difference(one, other) < 4) return fmt::format("pieces {} and {} look alike", other, one);
    return "";
});

TEST(TornCloud, IsWholeOnceEachPieceLiesInItsPlace) {
    Stage stage("puzzles/Jigsaw");
    stage.Step();
    auto open = [&] {
        stage.Get<PuzzleOpener>("Nine pieces").OnPointerClick();
        stage.Step(0.25f, 4);
    };
    open();
    auto& panel = *JigsawCtrl::instance();
    auto place = [&](int index) { return panel.itemPool.GetItemSafe(index); };
    auto tap = [&](int index) {
        panel.OnClickItem(*place(index), place(index)->object().Position().xy());
        stage.Step(0.05f, 6);
    };
    tap(0);
    panel.HidePanel();  // with a piece in hand
    stage.Step(0.25f, 4);
    open();
    EXPECT_FALSE(panel.curPickUpItem);

    for (int index = 0; index < 9; index++)
        for (int from = index + 1; from < 9; from++)
            if (place(from)->curElement() == index) {
                EXPECT_FALSE(panel.doFinished);
                tap(from);
                tap(index);
            }
    EXPECT_TRUE(panel.doFinished);
}
