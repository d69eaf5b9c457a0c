/*
 * Checks assorted helpers: rounding and number texts, splitting sums, transforms and cameras, and
 * text encryption. The tests are independent of one another, and those that need a scene build
 * their own Stage.
 */
#include "tool_core/older_tools.h"

#include <numeric>

#include "tests/stage.h"
#include "tool_core/text_cipher.h"

using namespace ZqTools;

TEST(OlderTools, RoundAndWriteNumbers) {
    // Halves go to the even neighbour, so 2.5 falls to 2 and 3.5 rises to 4.
    EXPECT_EQ(RoundToDecimal(2.5f, 0), 2);
    EXPECT_EQ(RoundToDecimal(3.5f, 0), 4);
    EXPECT_EQ(ConvertTimeToString(3725.9f), "01:02:05");
    EXPECT_EQ(ConvertTimeToString(86400 * 2 + 61), "2.00:01:01");
    EXPECT_EQ(StringToVector3("(1.5, -2, 3)"), (Vec3{1.5f, -2, 3}));
    EXPECT_THROW(StringToVector3("(1, 2)"), std::invalid_argument);
    EXPECT_NEAR(FibonacciSum(3), 4, 1e-9);
}

TEST(OlderTools, SplitASumIntoPositiveParts) {
    Stage stage;
    // Sum, count and expected total. With more parts than the sum can fill, each part still gets
    // 1, so 2 in three parts adds up to 3.
    const std::array<int, 3> cases[] = {{5, 2, 5}, {9, 4, 9}, {7, 1, 7}, {2, 3, 3}, {2, 0, 0}};
    for (auto [sum, count, total] : cases) {
        std::vector<int> parts;
        SubsectionInt(parts, sum, count);
        EXPECT_EQ(int(parts.size()), count);
        EXPECT_EQ(std::accumulate(parts.begin(), parts.end(), 0), total);
        EXPECT_TRUE(std::ranges::all_of(parts, [](int part) { return part > 0; }));
    }
}

TEST(OlderTools, RoundPosesAndSwitchWholeTrees) {
    Stage stage(R"([{"name": "Tree", "at": [1.4, 2.6], "children": [{"name": "Leaf", "active": false}]}])");
    auto& tree = stage["Tree"];
    tree.SetLocalScale({0.4f, 1.5f, -0.4f});
    RoundToDecByObj(tree);
    EXPECT_EQ(tree.LocalPosition(), (Vec3{1, 3, 0}));
    // A scale that would round to 0 is kept: 0.4 and -0.4 stay, 1.5 becomes 2.
    EXPECT_EQ(tree.LocalScale(), (Vec3{0.4f, 2, -0.4f}));
    SetActive(tree, true);
    EXPECT_TRUE(GetActive(stage["Tree/Leaf"]));
    EXPECT_EQ(ChangeScaleInWorld(stage["Tree/Leaf"], {1, 1, 1}).Scale(), (Vec3{1, 1, 1}));
}

TEST(OlderTools, FindWhatAnotherCameraShowsInTheSamePlace) {
    Stage stage(R"([{"name": "Near", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5}}]},
        {"name": "Far", "at": [20, 0, -10], "parts": [{"engine.Camera": {"size": 10}}]}])");
    auto &near = stage.Get<Camera>("Near"), &far = stage.Get<Camera>("Far");
    // The far camera shows twice the height, so the offset (1, 2) doubles to (2, 4) and is added
    // to its x of 20.
    EXPECT_EQ(ConvertPosByCam(near, far, {1, 2, 0}, 7), (Vec3{22, 4, 7}));
    EXPECT_EQ(ConvertPosByCamKeepDis(near, far, {1, 2, 0}, {0, 0, -5}), (Vec3{22, 4, 5}));
    auto path = Capture(near, {0, 0, 20, 10}, "pictures/near");
    EXPECT_TRUE(std::filesystem::exists(path));
}

TEST(TextCipher, GivesBackWhatItHasHidden) {
    Stage stage;
    EXPECT_EQ(Encrypt("spring", "12345678"), "37fq0GHLDeE=");
    std::string poem = "春眠不觉晓，处处闻啼鸟。";
    // Just the first eight characters of the key count, so the longer one fits too.
    EXPECT_EQ(Decrypt(Encrypt(poem, "radishes").value_or(""), "radishes and more"), poem);
    EXPECT_FALSE(Encrypt(poem, "short"));
    EXPECT_FALSE(Decrypt("37fq0GHLDeE=", "87654321"));
    EXPECT_FALSE(Decrypt("no Base64", "12345678"));
    EXPECT_EQ(stage.TakeErrors().size(), 3u);
}
