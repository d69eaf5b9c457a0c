/*
 * Checks the parts that tie one object's place, direction or size to another's. The one to follow
 * is given directly or by the name under which a QvFindObj makes it known. Most tests move the
 * leader, step the stage and read the follower; with an offset kept, the distance at the start is
 * what has to remain. The last test covers a follower that takes the place of one of its targets
 * by chance.
 */
#include <set>

#include "presentation/followers.h"

#include "tests/stage.h"
#include "tool_core/scene/find_objects.h"

using engine::Vec3;

TEST(Followers, KeepToWhatTheyFollow) {
    Stage stage(R"([{"name": "Boat", "at": [4, 0], "parts": [{"QvFindObj": {"findName": "boat"}}]},
        {"name": "Gull", "parts": [{"QvTool.QvFollowPos": {"follower": "Boat"}}]},
        {"name": "Duck", "at": [5, 1], "parts": [{"QvTool.QvFollowPos": {"isQvObj": true, "qvObjName": "boat", "keepOffset": true}}]},
        {"name": "Net", "at": [3, 0], "parts": [{"QvTool.QvFollowPos": {"follower": "Boat", "setChild": true}}]}])");
    // No step has run yet: followers take their places while the scene is loaded.
    EXPECT_EQ(stage["Gull"].Position(), Vec3(4, 0));
    EXPECT_EQ(stage["Duck"].Position(), Vec3(5, 1));
    stage.Step();
    stage["Boat"].SetPosition({8, 0});
    stage.Step();
    EXPECT_EQ(stage["Gull"].Position(), Vec3(8, 0));
    EXPECT_EQ(stage["Duck"].Position(), Vec3(9, 1));
    // It has become a child of the Boat, hence the path, and has given up its own place at 3 for
    // the Boat's.
    EXPECT_EQ(stage["Boat/Net"].Position(), Vec3(8, 0));

    stage.Get<QvTool::QvFollowPos>("Duck").FadeToOffset({3, 1}, 1);
    stage.Step(0.25f, 3);  // the clock ticks after everybody has followed
    // The offset goes from 1 to 3 within a second. Only two of the three quarters count so far,
    // which makes it 2, and 8 + 2 is 10.
    EXPECT_EQ(stage["Duck"].Position(), Vec3(10, 1));
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage["Duck"].Position(), Vec3(11, 1));
}

TEST(Followers, TakeOverWhatTheyAreToldTo) {
    Stage stage(R"([{"name": "Cloud", "at": [4, 6], "parts": [{"QvFindObj": {"findName": "cloud"}}]},
        {"name": "Shadow", "at": [3, -2], "parts": [{"QvTool.QvFollowPosXYZ": {"isQvObj": true, "qvObjName": "cloud", "followY": false, "keepOffset": true}}]},
        {"name": "Girl", "parts": [{"QvTool.QvFollowMe": {"followTarget": "Hat"}}, {"QvTool.QvFollowDir2D": {"followTarget": "Path"}}]},
        {"name": "Hat", "at": [9, 9]}, {"name": "Path", "scale": [-1, 2, 1]},
        {"name": "Lost", "parts": ["QvTool.QvFollowMe"]}])");
    EXPECT_EQ(stage["Shadow"].Position(), Vec3(3, -2));
    stage.Step();
    stage["Cloud"].SetPosition({10, 0});
    stage["Girl"].SetPosition({1, 1});
    stage.Step(0.25f, 2);
    // The Shadow began 1 to the left of the Cloud, so 10 gives 9, while its height stays its own.
    EXPECT_EQ(stage["Shadow"].Position(), Vec3(9, -2));
    EXPECT_EQ(stage["Hat"].Position(), Vec3(1, 1));
    // Only the sign of the Path's horizontal scale is taken over, not its height of 2.
    EXPECT_EQ(stage["Girl"].Scale(), Vec3(-1, 1, 1));
    EXPECT_FALSE(stage.Get<QvTool::QvFollowMe>("Lost").Enabled());

    engine::world.Destroy(stage["Cloud"]);  // another one takes its name
    stage["Path"].Add<QvFindObj>().findName = "cloud";
    // Called by hand after findName is set, so that Path is known as "cloud" before the Shadow
    // looks for it.
    stage["Path"].Get<QvFindObj>()->OnCreate();
    stage["Path"].SetPosition({20, 0});
    stage.Step();
    // The offset of -1 from the first Cloud holds for its successor too: 20 - 1.
    EXPECT_EQ(stage["Shadow"].Position(), Vec3(19, -2));
}

TEST(Followers, StandSomewhereByChance) {
    Stage stage(
        R"([{"name": "Frog", "parts": [{"QvTool.RandomFollowTransform": {"targets": ["Reed", "Stone"], "randomOnEnalbe": true, "setLocalScale": true}}]},
        {"name": "Lost", "at": [7, 0], "parts": ["QvTool.RandomFollowTransform"]},
        {"name": "Reed", "at": [1, 0], "angle": 90, "scale": 2}, {"name": "Stone", "at": [2, 0], "angle": 90, "scale": 2}])");
    std::set<float> seen;
    // Each time it is switched on it picks anew. With two equally likely targets, 40 picks have
    // next to no chance of missing one.
    for (int i = 0; i < 40; i++) {
        stage["Frog"].SetActive(false);
        stage["Frog"].SetActive(true);
        seen.insert(stage["Frog"].Position().x);
    }
    stage.Step();
    EXPECT_EQ(seen, (std::set<float>{1, 2}));
    // Both targets have the same angle and scale, so these hold whichever was picked last.
    EXPECT_NEAR(stage["Frog"].Angles().z, 90, 0.01f);
    EXPECT_EQ(stage["Frog"].LocalScale().x, 2);
    // Without targets it stays where it was.
    EXPECT_EQ(stage["Lost"].Position(), Vec3(7, 0));
}
