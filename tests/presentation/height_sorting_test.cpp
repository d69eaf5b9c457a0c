/*
 * Checks that drawing order follows height: the lower something stands, the higher its order and
 * the further in front it is. A manager in the scene works out the order, and parts on the objects
 * apply it to a sprite or to a sorting group. The last test is about a part that does without the
 * manager and compares its object with one other. The sorting order of 7 is a mark in these tests:
 * where it survives, nobody has written.
 */
#include "presentation/height_sorting.h"

#include "tests/stage.h"

using namespace GameFlow;
using engine::SortingGroup, engine::SpriteRenderer;

static const std::string manager = R"({"name": "Ground", "parts": ["GameFlow.OrderLayerManager"]})";

TEST(HeightSorting, DrawsWhatStandsLowerInFront) {
    // The order is the height times -1000 plus the offset, so 0.5 with an offset of 5 gives -500 +
    // 5 = -495. The layer Front isn't one the manager looks after by default, so the 7 stays
    // there.
    struct {
        std::string height, offset, layer;
        int order;
    } cases[] = {
        {"0.57", "0", "Default", -570},  // in double precision -569
        {"8.2", "0", "Sky", -8200},     {"2.345", "0", "Default", -2345}, {"-1.5", "0", "Default", 1500},
        {"0.5", "5", "Default", -495},  {"-1.5", "0", "Front", 7},
    };
    for (auto& one : cases) {
        Stage stage("[" + manager + R"(, {"name": "Reed", "at": [0, )" + one.height + R"(], "parts": [
            {"engine.SpriteRenderer": {"sortingOrder": 7, "sortingLayer": ")" +
                    one.layer + R"("}},
            {"GameFlow.OrderLayerSpriteRen": {"offset": )" +
                    one.offset + "}}]}]");
        stage.Step();
        auto reed = stage["Reed"].Get<SpriteRenderer>();
        EXPECT_EQ(reed->sortingOrder, one.order) << one.height << one.layer;
        stage.Get<OrderLayerManager>("Ground").targetLayerOnly = false;
        // Once the manager no longer keeps to its layers, the sprite on Front gets an order as
        // well.
        OrderLayerManager::SetOrder(reed, 0);
        EXPECT_NE(reed->sortingOrder, 7);
    }
}

TEST(HeightSorting, FollowsWhoMovesUpAndDown) {
    Stage stage("[" + manager + R"(, {"name": "Ox", "parts": [
        {"engine.SortingGroup": {"sortingOrder": 7}}, {"GameFlow.OrderLayerTarget": {"frameUpdate": 3}}]}])");
    auto& ox = stage["Ox"];
    auto order = [&] { return ox.Get<SortingGroup>()->sortingOrder; };
    // Gives the order one step and two steps after a move. It first waits for a frame that leaves
    // 1 when divided by 3, so the first step can't be one in which the part looks and the second
    // must be.
    auto moveThenWait = [&](engine::Vec3 place) {
        while (engine::now.frame % 3 != 1) stage.Step();
        ox.SetPosition(place);
        stage.Step();
        int soon = order();
        stage.Step();
        return std::pair(soon, order());
    };
    // The 0 still belongs to the old height; -2 becomes 2000 in the second step.
    EXPECT_EQ(moveThenWait({0, -2}), std::pair(0, 2000));
    ox.Get<SortingGroup>()->sortingOrder = 7;
    // A move to the side keeps the height, so nothing is written and the 7 set by hand remains.
    EXPECT_EQ(moveThenWait({5, -2}), std::pair(7, 7));
}

TEST(HeightSorting, IsGivenToTheGroupOfWhatIsMoved) {
    Stage stage("[" + manager + R"(, {"name": "Ox", "at": [0, -1], "parts": ["engine.SortingGroup"],
        "children": [{"name": "Head"}]}, {"name": "Ghost"}])");
    EXPECT_TRUE(OrderLayerTarget::Add(stage["Ox/Head"]));
    EXPECT_TRUE(OrderLayerTarget::Add(stage["Ox"].Get<SortingGroup>()));
    // The Head has no group, so its part went to the Ox above it. The second call adds another
    // instead of reusing the first, and both give the same order.
    EXPECT_EQ(stage["Ox"].GetAll<OrderLayerTarget>().size(), 2u);
    EXPECT_FALSE(OrderLayerTarget::Add(stage["Ghost"]));
    stage.Step();
    EXPECT_EQ(stage["Ox"].Get<SortingGroup>()->sortingOrder, 1000);
}

TEST(HeightSorting, LeavesAllAsItIsWithoutAManager) {
    Stage stage(R"([{"name": "Reed", "at": [0, -1], "parts": [
        {"engine.SpriteRenderer": {"sortingOrder": 7}}, "GameFlow.OrderLayerSpriteRen"]}])");
    stage.Step();
    EXPECT_EQ(stage["Reed"].Get<SpriteRenderer>()->sortingOrder, 7);
    // Without a manager the part switches itself off.
    EXPECT_FALSE(stage["Reed"].Get<OrderLayerSpriteRen>()->Enabled());
}

TEST(HeightSorting, PutsAGroupRightNextToAnother) {
    Stage stage(R"([{"name": "Ox", "parts": [{"engine.SortingGroup": {"sortingOrder": 5}}]},
        {"name": "Boy", "parts": ["engine.SortingGroup", {"Sprite2dAutoSortGroup": {"target": "Ox"}}]}])");
    // The Ox stands at height 0 with an order of 5. Below it the Boy gets 6 and is in front; above
    // it, and also at the same height, he gets 4 and is behind.
    for (auto [height, order] : {std::pair(-1.0f, 6), {0.0f, 4}, {1.0f, 4}}) {
        stage["Boy"].SetPosition({0, height});
        stage.Step();
        EXPECT_EQ(stage["Boy"].Get<SortingGroup>()->sortingOrder, order) << height;
    }
}
