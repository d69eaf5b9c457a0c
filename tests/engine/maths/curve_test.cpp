/*
 * Loads curves and gradients as fields of a Glow component and checks their values between, at and
 * beyond their keys. Other tests change a curve key by key, where the times stay sorted and
 * distinct.
 */
#include "engine/maths/curve.h"

#include "engine/maths/gradient.h"
#include "engine/names/register.h"
#include "tests/stage.h"

using namespace engine;

struct Glow : Component {
    // Differs from an empty curve, so a copy made without any fields can show that this default
    // survives.
    Curve strength = Curve::Linear(0, 5, 1, 5);
    Gradient tint;
    DESCRIBE(Glow, (Component), (strength, tint))
};
REGISTER(Glow)

static std::string Lamp(const std::string& fields) {
    return R"([{"name": "Lamp", "parts": [{"Glow": {)" + fields + "}}]}]";
}

TEST(Curve, RunsThroughItsKeysAsTheSceneSays) {
    struct Case {
        const char* keys;
        float time, value;
    };
    // Flat tangents give 3 * 0.0625 - 2 * 0.015625 = 0.15625 at 0.25. Without tangents a key takes
    // the mean slope of its neighbours.
    const Case cases[] = {
        {"[[0, 0], [1, 1]]", 0.25f, 0.25f},
        {"[[1, 1], [0, 0]]", 0.25f, 0.25f},
        {"[[0, 0], [1, 1]]", -1, 0},
        {"[[0, 0], [1, 1]]", 7, 1},
        {"[[0, 0, 0, 0], [1, 1, 0, 0]]", 0.25f, 0.15625f},
        {R"([{"time": 0, "outTangent": 0}, [1, 1, 0]])", 0.25f, 0.15625f},
        {"[[0, 0], [0.5, 1], [1, 0]]", 0.25f, 0.625f},
        {"[[2, 3]]", 0, 3},
        {"[]", 1, 0},
    };
    for (auto& one : cases) {
        Stage stage(Lamp(R"("strength": )" + std::string(one.keys)));
        EXPECT_FLOAT_EQ(stage.Get<Glow>("Lamp").strength.Evaluate(one.time), one.value) << one.keys;
    }
    Stage stage(Lamp(""));
    EXPECT_EQ(world.Copy(stage["Lamp"], nullptr).Get<Glow>()->strength, Curve::Linear(0, 5, 1, 5));
}

TEST(Curve, KeepsOneKeyATime) {
    auto curve = Curve::Linear(0, 0, 1, 2);
    EXPECT_EQ(curve.AddKey(0.5f, 7), 1);
    EXPECT_EQ(curve.Keys()[1].inTangent, 2);
    EXPECT_EQ(curve.AddKey(0.5f, 8), -1);
    // The key stays at 0.5 but still takes the new value 3.
    EXPECT_EQ(curve.MoveKey(1, {1, 3}), 1) << "the time is taken";
    EXPECT_EQ(curve.Keys()[1], (CurveKey{0.5f, 3}));
    // Time 2 is behind all the others, so the key moves from index 0 to 2.
    EXPECT_EQ(curve.MoveKey(0, {2, 4}), 2);
    EXPECT_EQ(curve.Evaluate(2), 4);
}

TEST(Gradient, MixesColoursAndOpacityAtPlacesOfTheirOwn) {
    Stage stage(Lamp(R"("tint": {"colours": [[0.5, "#ff0000"], [1, "#0000ff"]], "alphas": [[0, 0], [1, 1]]})"));
    auto& tint = stage.Get<Glow>("Lamp").tint;
    // Before the first colour key the colour stays red, while the opacity already rises.
    EXPECT_EQ(tint.Evaluate(0.25f), (Colour{1, 0, 0, 0.25f}));
    EXPECT_EQ(tint.Evaluate(0.75f), (Colour{0.5f, 0, 0.5f, 0.75f}));
    EXPECT_EQ(tint.Evaluate(1), (Colour{0, 0, 1, 1}));
    EXPECT_EQ(Gradient{}.Evaluate(0.5f), Colour{});
}
