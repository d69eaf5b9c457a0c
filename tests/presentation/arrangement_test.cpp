/*
 * Checks that a table puts its active children into rows, and does so only when a refresh is
 * called.
 */
#include <fmt/format.h>

#include "presentation/arrangement.h"

#include "tests/stage.h"

using engine::Vec2, engine::Vec3;

TEST(Arrangement, ClosesUpWhenSomethingIsTakenAway) {
    std::string list;
    for (int i = 0; i < 12; i++) list += fmt::format(R"({}{{"name": "{}", "at": [50, 50]}})", i ? ", " : "", i);
    Stage stage(R"([{"name": "Table", "at": [5, 0], "parts": ["ArrangementCtrl"], "children": [)" + list + "]}]");
    auto& table = stage.Get<ArrangementCtrl>("Table");
    auto at = [&](const char* name) { return stage[std::string("Table/") + name].LocalPosition(); };
    stage.Step();
    EXPECT_EQ(at("0"), Vec3(50, 50));  // only when asked
    table.RefreshCount();
    EXPECT_EQ(at("10"), Vec3(0, -1));
    stage["Table/3"].SetActive(false);
    table.RefreshCount();
    // With 3 switched off, child 10 has index 9 and moves up to the end of the first row; 3 itself
    // keeps its old place.
    EXPECT_EQ(at("10"), Vec3(9, 0));
    EXPECT_EQ(at("3"), Vec3(3, 0));
    table.offser = {0.5f, 0.25f};
    table.countPerRow = 4;
    table.RefreshPos();
    // Child 6 has index 5, which is column 1 of row 1 with four per row: 1 + 0.5 across and -1 +
    // 0.25 down.
    EXPECT_EQ(at("6"), Vec3(1.5f, -0.75f));
    table.countPerRow = 0;
    table.RefreshPos();
    // A row of none puts it at the origin, even without the offset, and nothing is divided by
    // zero.
    EXPECT_EQ(at("6"), Vec3());
}
