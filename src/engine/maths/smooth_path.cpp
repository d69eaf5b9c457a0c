/*
 * Runs a cubic through points and measures it. Distances walks PointOnPath in short straight steps
 * and keeps the running sums; PathLength takes the last sum, and EvenPace turns the sums round
 * into a curve from length to place, whose result goes back into PointOnPath.
 */
#include "engine/maths/smooth_path.h"

#include <utility>

namespace engine {

Vec3 PointOnPath(std::span<const Vec3> points, float at) {
    if (points.size() < 2) return points.empty() ? Vec3{} : points.front();
    auto last = points.size() - 1;
    float way = at > 0 ? std::min(at, 1.0f) * float(last) : 0;
    // At 1 the way equals last, which has no next point, so the final stretch serves with t at 1.
    // Of three points, 0.75 gives way 1.5: stretch 1, t 0.5.
    auto from = std::min(std::size_t(way), last - 1);
    bool closed = Near(points.front(), points.back());

    Vec3 a = points[from], b = points[from + 1];
    // An open end mirrors its neighbour, which makes the slope there b - a. A closed way skips the
    // doubled point.
    Vec3 before = from > 0 ? points[from - 1] : closed ? points[last - 1] : a * 2 - b;
    Vec3 after = from + 1 < last ? points[from + 2] : closed ? points[1] : b * 2 - a;
    float t = way - float(from), t2 = t * t, t3 = t2 * t;
    return a * (2 * t3 - 3 * t2 + 1) + b * (3 * t2 - 2 * t3) +
           ((b - before) * (t3 - 2 * t2 + t) + (after - a) * (t3 - t2)) / 2;
}

/// How far it is from the start to each of so many places.
static std::vector<double> Distances(std::span<const Vec3> points, std::size_t placesBetweenPoints) {
    std::vector<double> gone{0};
    auto places = points.empty() ? 0 : (points.size() - 1) * placesBetweenPoints;
    // Without places the loop never runs, so nothing divides by zero.
    for (auto previous = PointOnPath(points, 0); gone.size() <= places;) {
        auto point = PointOnPath(points, float(gone.size()) / float(places));
        gone.push_back(gone.back() + double(Distance(previous, point)));
        previous = point;
    }
    return gone;
}

float PathLength(std::span<const Vec3> points) { return float(Distances(points, 32).back()); }

Curve EvenPace(std::span<const Vec3> points, int samplesBetweenPoints) {
    constexpr std::size_t finer = 8;  // measured more often than sampled: the slope at each sample must be right
    auto gone = Distances(points, std::size_t(std::max(samplesBetweenPoints, 2)) * finer);
    auto last = gone.size() - 1;
    if (gone.back() == 0) return Curve::Linear(0, 0, 1, 1);
    std::vector<CurveKey> keys;
    for (std::size_t i = 0; i <= last; i += finer) {
        auto before = i > 0 ? i - 1 : i, after = std::min(i + 1, last);
        // Measured across both neighbouring steps; at the ends, across the one there is.
        double way = (gone[after] - gone[before]) / gone.back();
        float slope = way > 0 ? float(double(after - before) / double(last) / way) : 0;
        keys.push_back({float(gone[i] / gone.back()), float(i) / float(last), slope, slope});
    }
    return Curve(std::move(keys));
}

void Smooth(Curve& curve) {
    // Walks a copy, as the curve changes under the loop.
    for (int place = 0; auto key : std::vector(curve.Keys())) {
        curve.RemoveKey(place++);
        curve.AddKey(key.time, key.value);
    }
}

}  // namespace engine
