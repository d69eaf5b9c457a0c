/*
 * Checks that an object array switches its objects on and off together and draws different ones at
 * random.
 */
#include "fsm_actions/object_arrays.h"

#include "engine/machine/field.h"
#include "tests/stage.h"

TEST(ObjectArray, SwitchesItsObjectsAndDrawsSomeOfThem) {
    Stage stage(R"([{"name": "Set", "parts": [{"SetGOArray": {"array": ["A", "B", "C"]}}]},
                    {"name": "A"}, {"name": "B", "active": false}, {"name": "C"}])");
    auto& set = stage.Get<SetGOArray>("Set");
    engine::world.Destroy(stage["C"]);
    set.ActivateAll();
    EXPECT_TRUE(stage["B"].Active());
    set.DeactivateAll();
    EXPECT_FALSE(stage["A"].Active() || stage["B"].Active());

    auto drawn = engine::EachOf<Object>(set.GetRangeArray(2, 3));
    EXPECT_EQ(drawn.size(), 2u);
    EXPECT_NE(drawn[0], drawn[1]);
    // The wish for five is cut to three entries; the destroyed C still counts as one.
    EXPECT_EQ(set.GetRangeArray(5, 6).size(), 3u);
}
