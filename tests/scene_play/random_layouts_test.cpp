/*
 * Builds small scenes from JSON and checks the numbers, sprites and positions that chance hands
 * out in them. Activating an object with a RandomListCtrl makes it take the order kept in
 * CollectionData under its id, or draw one and keep it there, so stored data has to be in place
 * before SetActive. GetIndex then reads the order by id alone. Traded positions are read straight
 * from the objects.
 */
#include "scene_play/random_layouts.h"

#include "progress/collection_data.h"
#include "tests/stage.h"

TEST(RandomLayouts, KeepTheirOrderForAGame) {
    Stage stage(R"([{"name": "Chance", "active": false, "parts": [{"GameFlow.RandomListCtrl": {"id": "Faces"}}],
        "children": [
            {"name": "Known", "parts": ["engine.SpriteRenderer", {"GameFlow.RandomListItemSprite": {"id": "Faces",
                "index": 3, "allSprite": ["ui/panel", "ui/leaf-red"]}}]},
            {"name": "Beyond", "parts": [{"engine.SpriteRenderer": {"sprite": "ui/panel"}},
                {"GameFlow.RandomListItemSprite": {"id": "Faces", "allSprite": ["ui/leaf-red"]}}]}]}])");
    CollectionData::instance().DictPuzzleRandom->Set("Faces", "3_0_4_1_2");
    stage["Chance"].SetActive(true);
    // The order is 3, 0, 4, 1, 2. Place 2 holds the number 4, and the number 2 stands at place 4,
    // so both ways of asking give 4 here; 0 stands at place 1. Places 5 and -1 lie outside and
    // give 0.
    struct {
        int index;
        bool isIndexOf;
        int number;
    } cases[] = {{2, false, 4}, {2, true, 4}, {0, true, 1}, {5, false, 0}, {-1, false, 0}};
    for (auto& one : cases)
        EXPECT_EQ(GameFlow::RandomListCtrl::GetIndex("Faces", one.index, one.isIndexOf), one.number);
    EXPECT_EQ(GameFlow::RandomListCtrl::GetIndex("Nobody", 2, false), 0);

    stage.Step();
    // Known asks for place 3, which holds 1, the second sprite. Beyond gets a number past its list
    // of one, so it keeps its sprite and logs an error.
    EXPECT_EQ(stage.Get<engine::SpriteRenderer>("Known").sprite->name, "ui/leaf-red");
    EXPECT_EQ(stage.Get<engine::SpriteRenderer>("Beyond").sprite->name, "ui/panel");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"RandomListItem - Don't get index"});
}

TEST(RandomLayouts, AreDrawnOnceForAGame) {
    Stage stage(R"([
        {"name": "First visit", "active": false, "parts": [{"GameFlow.RandomListCtrl": {"id": "Faces", "count": 9}}]},
        {"name": "Second visit", "active": false, "parts": [{"GameFlow.RandomListCtrl": {"id": "Faces", "count": 9}}]},
        {"name": "New game", "active": false, "parts": [{"GameFlow.RandomListCtrl": {"id": "Faces", "count": 9}}]}])");
    auto orderOf = [&](const char* visit) {
        stage[visit].SetActive(true);
        return stage.Get<GameFlow::RandomListCtrl>(visit).indexes;
    };
    auto first = orderOf("First visit");
    EXPECT_EQ(std::set(first.begin(), first.end()), (std::set{0, 1, 2, 3, 4, 5, 6, 7, 8}));
    EXPECT_EQ(orderOf("Second visit"), first);
    CollectionData::instance().ClearData();
    // Nine numbers have 362,880 orders, so a fair new draw hardly ever repeats the first.
    EXPECT_NE(orderOf("New game"), first);
}

TEST(RandomLayouts, LetThingsTradePlaces) {
    Stage stage(R"([{"name": "Chance", "parts": [
            {"GameFlow.RandomPoses": {"trans": ["A", "B", "C"]}},
            {"GameFlow.RandomRowPoses": {"rowTargets": [{"rowLeft": "L1", "rowRight": "R1"}, {"rowLeft": "L2", "rowRight": "R2"}]}}]},
        {"name": "A", "at": [1, 0]}, {"name": "B", "at": [2, 0]}, {"name": "C", "at": [3, 0]},
        {"name": "L1", "at": [0, 1]}, {"name": "R1", "at": [5, 1]}, {"name": "L2", "at": [0, 2]}, {"name": "R2", "at": [5, 2]}])");
    std::set<float> places;
    for (auto* name : {"A", "B", "C"}) places.insert(stage[name].Position().x);
    EXPECT_EQ(places, (std::set<float>{1, 2, 3}));
    // Both ends of a row move together, and the two rows keep different heights.
    EXPECT_EQ(stage["L1"].Position().y, stage["R1"].Position().y);
    EXPECT_EQ(stage["L2"].Position().y, stage["R2"].Position().y);
    EXPECT_NE(stage["L1"].Position().y, stage["L2"].Position().y);
}
