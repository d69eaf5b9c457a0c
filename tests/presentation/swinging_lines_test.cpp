/*
 * Checks lines whose points follow moving objects: one that hangs on a single thing, one between
 * two things, and a tail made of segment objects. Each test lets time pass until the points have
 * settled and compares them with the rest position worked out by hand. The short steps before that
 * show how the points lag behind.
 */
#include "presentation/swinging_lines.h"

#include "tests/stage.h"

using engine::Line, engine::Vec3;

static void ExpectAt(Vec3 point, Vec3 wanted) {
    EXPECT_LT(Distance(point, wanted), 1e-3f) << point.x << " " << point.y;
}

TEST(SwingingLines, HangOnOneThingAndTrailBehindIt) {
    for (bool keepsEnd : {false, true}) {
        Stage stage(R"([{"name": "Vine", "at": [5, 5], "parts": ["engine.Line", {"QvTool.Tentacle": {
            "length": 4, "smoothSpeed": 0.1, "trailSpeed": 20, "keepEnd": )" +
                    std::string(keepsEnd ? "true" : "false") + "}}]}]");
        // A reference to the line's own points, so it shows the current ones after each step.
        auto& points = stage.Get<Line>("Vine").points;
        stage.Step(0.25f);
        // At rest each point lies (0.2, 0.2) further than the one before, so the fourth is at
        // (5.6, 5.6).
        for (int i = 0; i < 4; i++) ExpectAt(points[i], Vec3{5, 5} + Vec3{0.2f, 0.2f} * float(i));
        stage["Vine"].SetPosition({8, 5});
        stage.Step(0.125f);
        ExpectAt(points[0], {8, 5});
        EXPECT_GT(points[1].x, points[2].x + 0.5f);
        // The head jumps 3 to the right. With keepEnd the last point goes along to its place
        // beyond 8 at once; without it, it is still on its way.
        EXPECT_EQ(points[3].x > 8, keepsEnd);
        stage.Step(0.25f, 40);
        for (int i = 0; i < 4; i++) ExpectAt(points[i], Vec3{8, 5} + Vec3{0.2f, 0.2f} * float(i));
    }
}

TEST(SwingingLines, HangBetweenTwoThings) {
    Stage stage(R"([{"name": "Hand"}, {"name": "Kite", "at": [4, 8]}, {"name": "Sway"},
        {"name": "String", "parts": ["engine.Line", {"TentacleFixedPoints": {"length": 4, "targetDir": "Hand", "targetEnd": "Kite",
            "wiggleDir": "Sway", "smoothSpeed": 0.01, "trailSpeed": 1000}}]}])");
    auto& points = stage.Get<Line>("String").points;
    stage.Step(0.0625f);
    // The line stays empty at first, so a caller can't count on points after the first frame.
    EXPECT_TRUE(points.empty());
    stage.Step(0.25f, 8);
    ASSERT_EQ(points.size(), 4u);
    // The way of (4, 8) is divided by the length of 4, which gives steps of (1, 2). The last point
    // is tied to Kite and not to (3, 6), so the last piece is twice as long.
    for (int i = 0; i < 3; i++) ExpectAt(points[i], Vec3{1, 2} * float(i));
    ExpectAt(points[3], {4, 8});
}

TEST(SwingingLines, TailsSwingWithWhatHangsOnThem) {
    for (bool detached : {false, true}) {
        // A waving range of 0 keeps the tail still, so its resting place can be foretold.
        Stage stage(
            R"([{"name": "Kite", "at": [1, 1], "parts": [{"QvTool.SwingingTail": {"wavingRange": 0}},
            {"QvTool.Tail2D_Setting": {"SegmentsCount": 3, "DetachForOptimization": )" +
            std::string(detached ? "true" : "false") + "}}]}]");
        stage.Step(0.25f);
        stage["Kite"].SetPosition({3, 1});
        stage.Step(0.25f, 20);
        auto& points = stage.Get<Line>("Kite").points;
        // The name is put together at run time and has to be matched letter by letter. Index 2 is
        // the last of three segments.
        Ref tip = stage["Tail-LineRednerer-Segment[2]"];
        ASSERT_EQ(points.size(), 3u);
        ExpectAt(points[0], {3, 1});
        ExpectAt(points[2], tip->Position());
        // The length of a (0.2, 0.2) offset: the root of 0.08 is about 0.2828.
        EXPECT_NEAR(Distance(points[1], points[2]), 0.2828f, 1e-3f);
        EXPECT_EQ(tip->IsWithin(stage["Kite"]), !detached);
        engine::world.Destroy(stage["Kite"]);
        // A detached segment is no child of Kite, yet it has to go with it; otherwise it would be
        // left over in the world.
        EXPECT_FALSE(tip);
    }
}
