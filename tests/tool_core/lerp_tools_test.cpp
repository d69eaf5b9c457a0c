/*
 * Steps lerps by frames of fixed length and compares the values handed to their callbacks.
 */
#include <fmt/format.h>

#include "tool_core/time/lerp_tools.h"

#include "tests/stage.h"

using enum LerpTools::LerpType;

TEST(LerpTools, GoOnceOrThereAndBackOrForEver) {
    struct {
        LerpTools::LerpType type;
        float time;
        std::string values;  // after each frame of 0.25 s; "!" where it has finished
    } cases[] = {
        {Once, 0.5f, "2 4 4! "},  // ends only beyond its time
        {Once, 0, "4! "},
        {PingPong, 0.5f, "2 4 2 0! "},
        {ToggleLoop, 0.5f, "2 4 2 0 2 4 "},
    };
    // With toValue 4 and 0.5 s, a frame of 0.25 s moves the value by 2.
    for (auto& one : cases) {
        Stage stage;
        std::string values;
        LerpTools::instance()->AddElement(
            {.toValue = 4, .timeOnce = one.time, .lerpType = one.type},
            [&](float value, auto) { values += fmt::format("{} ", value); },
            [&] { values.insert(values.size() - 1, "!"); });
        stage.Step(0.25f, 6);
        EXPECT_EQ(values, one.values);
    }
}

TEST(LerpTools, RunOnEitherClockUntilRemoved) {
    Stage stage;
    auto lerps = LerpTools::instance();
    float game = 0, scaled = 0;
    auto first = lerps->AddElement({.timeOnce = 2, .ignoreTimeScale = true}, [&](float value, auto) {
        game = value;
        // Added from within a running callback and on the scaled clock, so it stands still until
        // timeScale is 1 again. The first lerp takes 2 s, so two frames of 0.25 s bring it to
        // 0.25.
        if (value == 0.25f) lerps->AddElement({}, [&](float next, auto) { scaled = next; });
    });
    engine::now.timeScale = 0;
    stage.Step(0.25f, 2);
    EXPECT_EQ(game, 0.25f);
    EXPECT_EQ(scaled, 0);
    engine::now.timeScale = 1;
    lerps->RemoveElement(first);
    stage.Step(0.25f);
    EXPECT_EQ(game, 0.25f);
    EXPECT_EQ(scaled, 0.25f);
}
