/*
 * Looks up named parameters of several types and checks the values, the fallbacks and the exact
 * lines logged.
 */
#include "tool_core/tables/global_params.h"

#include "tests/content.h"
#include "tests/stage.h"

TEST(GlobalParams, AnswerForMissingNamesToo) {
    Content content{{"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["fish", 3], ["fish", 4]],
                                                    "stringParams": [{"name": "depth", "value": "2.5"}]}})"}};
    Stage stage;
    // Of two entries with the same name the first wins, and the second is logged as "has key
    // fish".
    EXPECT_EQ(GlobalParams::GetInt("fish"), 3);
    EXPECT_EQ(GlobalParams::GetInt("x"), -1);
    EXPECT_EQ(GlobalParams::GetFloat("x"), -1.0f);
    // Doubles are read from the string parameters: "2.5" becomes 2.5. A missing one gives 0, not
    // the -1 of ints and floats.
    EXPECT_EQ(GlobalParams::GetDouble("depth"), 2.5);
    EXPECT_EQ(GlobalParams::GetDouble("x"), 0);
    EXPECT_TRUE(GlobalParams::HasString("depth"));
    EXPECT_EQ(stage.TakeLog(), (std::vector<std::string>{"has key fish", "Don't find int with x",
                                                         "Don't find float with x", "Don't find str with x"}));
}

TEST(GlobalParams, AreLookedForAgainWhileMissing) {
    Stage stage;
    {
        Content content{};
        EXPECT_EQ(GlobalParams::GetString("Spring"), "");
        EXPECT_FALSE(GlobalParams::HasInt("Spring"));
        EXPECT_EQ(stage.TakeLog(),
                  (std::vector<std::string>{"Don't find instance", "Global is null", "Don't find Spring of int"}));
    }
    // The failed lookup is not remembered: once the empty content is gone, the next call finds the
    // table.
    EXPECT_EQ(GlobalParams::GetString("Spring"), "Spring");  // the game's own
}
