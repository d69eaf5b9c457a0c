/*
 * Checks easing curves in two ways: each listed type has to reach exactly 1 at its end, and curves
 * fetched by name have to follow formulas worked out here. Only the ease-out shape of a family is
 * written down; the in, in-out and out-in forms are derived from it by mirroring and halving.
 */
#include "animation/curves.h"

#include <numbers>

#include "tests/content.h"
#include "tests/stage.h"

using QvTool::QvCurves, QvTool::QvCurvesObj, QvTool::QvCurveType;

TEST(EasingCurves, EndExactlyAtTheGoal) {
    Stage stage;
    {
        // While this empty content is in place there is no curve to find, so the lookup gives
        // null; the braces end its life before the loop below.
        Content content{};
        EXPECT_EQ(QvCurvesObj::GetAnimationCurve(QvCurveType::Popup), nullptr);
    }
    for (auto type : QvCurves::Curves()) {  // the set is looked for again at its next use
        auto* curve = QvCurvesObj::GetAnimationCurve(type);
        ASSERT_TRUE(curve) << int(type);
        EXPECT_EQ(curve->Evaluate(1), 1) << int(type);
    }
}

TEST(EasingCurves, FollowTheirFormulas) {
    using std::pow, std::sin, std::numbers::pi;
    // At 1 the formula alone would leave a small rest, about 1.0005 for a period of 0.3, hence the
    // fixed ends.
    auto elastic = [](double t, double period) {
        return t <= 0 ? 0 : t >= 1 ? 1 : 1 + pow(2, -10 * t) * sin((t - period / 4) * 2 * pi / period);
    };
    // Four parabolas that reach 1 where they meet: t = 0.5 lies before 2 / 2.75, so it gives
    // 7.5625 * (0.5 - 1.5 / 2.75)^2 + 0.75 = 0.765625.
    auto bounce = [](double t) {
        for (auto [end, middle, floor] : {std::array{1.0, 0.0, 0.0}, {2, 1.5, 0.75}, {2.5, 2.25, 0.9375}})
            if (t < end / 2.75) return 7.5625 * pow(t - middle / 2.75, 2) + floor;
        return 7.5625 * pow(t - 2.625 / 2.75, 2) + 0.984375;
    };
    using Ease = std::function<double(double)>;
    const Ease swinging = [&](double t) { return elastic(t, 0.45); };
    const std::pair<std::string, Ease> families[] = {
        {"Quad", [](double t) { return 1 - pow(1 - t, 2); }},
        {"Expo", [](double t) { return t >= 1 ? 1 : 1 - pow(2, -10 * t); }},
        {"Cubic", [](double t) { return 1 - pow(1 - t, 3); }},
        {"Quart", [](double t) { return 1 - pow(1 - t, 4); }},
        {"Quint", [](double t) { return 1 - pow(1 - t, 5); }},
        {"Circ", [](double t) { return std::sqrt(1 - pow(t - 1, 2)); }},
        {"Sine", [](double t) { return sin(t * pi / 2); }},
        {"Elastic", [&](double t) { return elastic(t, 0.3); }},
        {"Bounce", bounce},
    };
    Stage stage;
    for (auto& [name, out] : families) {
        // For Quad, 0.25 gives (1 - 0.75) / 2 = 0.125 and 0.75 gives 0.875.
        auto both = [&](const Ease& ease, double t) {  // in, then out
            return t < 0.5 ? (1 - ease(1 - 2 * t)) / 2 : (1 + ease(2 * t - 1)) / 2;
        };
        const std::pair<std::string, Ease> forms[] = {
            {"EaseOut", out},
            {"EaseIn", [&](double t) { return 1 - out(1 - t); }},
            {"EaseInOut", [&](double t) { return both(name == "Elastic" ? swinging : out, t); }},
            {"EaseOutIn", [&](double t) { return t < 0.5 ? out(2 * t) / 2 : 1 - out(2 - 2 * t) / 2; }}};
        for (auto& [form, ease] : forms)
            for (int i = 0; i <= 100; i++)
                EXPECT_NEAR(QvCurvesObj::GetAnimationCurve(name + form)->Evaluate(float(i) / 100), ease(i / 100.0),
                            0.01)
                    << name << form << " at " << i;
    }
}
