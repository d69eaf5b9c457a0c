/*
 * Collects mostly independent helpers for switching objects, rounding poses, converting texts,
 * drawing chances, taking camera pictures and setting up sounds. The switching functions call each
 * other to walk down an object tree. Odds, GetRandomNum and SubsectionInt draw from the shared
 * engine::random, which GetRandomNum also seeds anew, so it affects later draws elsewhere;
 * GenerateSeed keeps a generator of its own.
 */
#include "tool_core/older_tools.h"

#include <limits>
#include <sstream>

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/random.h"
#include "engine/maths/numbers.h"
#include "engine/time/clock.h"

namespace ZqTools {

// ---- objects --------------------------------------------------------------------------------------------------------

bool IsChild(Ref<Object> parent, Ref<Object> child) { return parent && child && child->IsWithin(*parent); }

void Activate(Object& t) {
    t.SetActive(true);
    SetActiveChildren(t, true);
}
void Deactivate(Object& t) { t.SetActive(false); }
void SetActive(Object& go, bool state) { state ? Activate(go) : Deactivate(go); }
void SetActiveSelf(Object& go, bool state) { go.SetActive(state); }
// Not symmetric: true reaches all descendants, since Activate calls back here, while false
// switches off the direct children only and leaves the switches below them alone.
void SetActiveChildren(Object& go, bool state) {
    for (auto& child : go.ChildList())
        if (child) SetActive(*child, state);
}
bool GetActive(Ref<Object> go) { return go && go->ActiveInScene(); }

// ---- poses and numbers ----------------------------------------------------------------------------------------------

static Vec3 Rounded(Vec3 v) { return {std::nearbyint(v.x), std::nearbyint(v.y), std::nearbyint(v.z)}; }

void RoundLocalPosition(Object& go) { go.SetLocalPosition(Rounded(go.LocalPosition())); }
void RoundLocalEulerAngles(Object& go) { go.SetLocalAngles(Rounded(go.LocalAngles())); }
void RoundLocalScale(Object& go) {
    auto old = go.LocalScale(), whole = Rounded(old);
    // Decided for each axis, as a scale of 0 would flatten the object: (0.3, 2.6, 1) becomes (0.3,
    // 3, 1).
    auto kept = [](float rounded, float before) { return rounded == 0 ? before : rounded; };
    go.SetLocalScale({kept(whole.x, old.x), kept(whole.y, old.y), kept(whole.z, old.z)});
}
void RoundToDecByObj(Object& go) {
    RoundLocalPosition(go);
    RoundLocalEulerAngles(go);
    RoundLocalScale(go);
}

void ChangeZOfLocalPosition(Object& t, float zPos) { t.SetLocalPosition({t.LocalPosition().xy(), zPos}); }

Object& ChangeScaleInWorld(Object& go, Vec3 size) {
    auto* parent = go.Parent();
    // Without a parent the local scale is the scene scale, so `size` can be written directly. The
    // result then rests on how SetParent treats the pose when the parent comes back.
    go.SetParent(nullptr);
    go.SetLocalScale(size);
    go.SetParent(parent);
    return go;
}

double Fibonacci(int n) {
    // Binet's closed form. For n = 10 it gives 55 up to floating-point error, so round before
    // comparing with whole numbers.
    double root = std::sqrt(5.0);
    return (std::pow((1 + root) / 2, n) - std::pow((1 - root) / 2, n)) / root;
}

// ---- texts ----------------------------------------------------------------------------------------------------------

Vec3 StringToVector3(const std::string& rString) {
    // The outer two characters are dropped unseen, so "[1,2,3]" reads like "(1,2,3)".
    std::istringstream parts(rString.size() < 2 ? "" : rString.substr(1, rString.size() - 2));
    Vec3 vector;
    for (float* axis : {&vector.x, &vector.y, &vector.z}) {
        std::string part;
        std::getline(parts, part, ',');
        auto number = engine::ParseNumber<float>(part);
        if (!number) throw std::invalid_argument("no vector: " + rString);
        *axis = *number;
    }
    return vector;
}

std::string ConvertTimeToString(float second) {
    // The fraction is cut towards zero and the sign set apart, so the parts are computed from a
    // positive number: 176525 gives "2.01:02:05", -3725 gives "-01:02:05", and -0.5 has no sign.
    auto whole = std::int64_t(second), left = std::abs(whole);
    auto days = left / 86400;
    return fmt::format("{}{}{:02}:{:02}:{:02}", whole < 0 ? "-" : "", days ? fmt::format("{}.", days) : "",
                       left / 3600 % 24, left / 60 % 60, left % 60);
}

std::string GetFuncName(Ref<Component> obj, const std::string& method) {
    if (!obj) return "<null>";
    return method.empty() ? obj->type().name : obj->type().name + "/" + method;
}

// ---- chance ---------------------------------------------------------------------------------------------------------

int GenerateSeed() {
    // Made once with a fixed seed, so each run yields the same series, and draws here do not
    // disturb engine::random.
    static engine::Random seeds(1337);
    return seeds.Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

int Odds(const std::vector<float>& odds) {
    // Percentages are scaled by 100 to match the draw. With {20, 30} the limits are 2000 and 5000:
    // a draw of 3500 gives index 1, and 7000 gives 2, meaning none. Entries beyond a total of 100
    // cannot be hit.
    float drawn = engine::random.Range(0.0f, 10000.0f), sum = 0;
    for (std::size_t i = 0; i < odds.size(); i++)
        if (drawn < (sum += odds[i] * 100)) return int(i);
    return int(odds.size());
}

std::vector<int> GetRandomNum(int max, int roll) {
    std::vector<int> pool;
    for (int i = 0; i < max; i++) pool.push_back(i);
    // The clock's fraction is dropped, so calls with equal arguments within the same whole number
    // give the same order.
    engine::random.Seed(std::uint64_t(engine::now.scaled));
    auto any = [&]() -> int& { return pool.at(std::size_t(engine::random.Range(0, max))); };
    // A negative `roll` means max / 2 swaps. Swapping keeps each number exactly once, though a
    // swap may pick the same place twice and change nothing.
    for (int i = roll < 0 ? max / 2 : roll; i > 0; i--) std::swap(any(), any());
    return pool;
}

void SubsectionInt(std::vector<int>& list, int sum, int count) {
    if (count <= 0)
        return engine::LogWarning(
            fmt::format("分段数量为  0  还剩余分配的数量为{} 已经分配的List的长度为{}", sum, list.size()));
    if (count > 1 && count >= sum) {
        if (sum < count)
            engine::LogWarning(fmt::format("分配总数小于段数，总数为{}--段数为--{} 已经分配的List的长度为{}", sum,
                                           count, list.size()));
        // There is no room to vary, so each part is 1. If the sum is smaller than the count, the
        // parts add up to more than it: sum 3 in 5 parts appends five ones.
        list.insert(list.end(), std::size_t(count), 1);
        return;
    }
    for (; count > 1; count--) {
        // The upper bound keeps at least 1 for each part to come: with sum 10 and count 3 it is 8,
        // which leaves 2 for the other two.
        list.push_back(engine::random.Range(1, sum - count + 1));
        sum -= list.back();
    }
    // The rest becomes the last part, so the total is exact.
    list.push_back(sum);
}

// ---- cameras and sounds ---------------------------------------------------------------------------------------------

std::string Capture(Camera& camera, engine::Rect rect, const std::string& fileName) {
    // Only the size of the rectangle counts, cut to whole pixels; its position is not used.
    int width = int(rect.width), height = int(rect.height);
    auto picture = camera.DrawInto(width, height);
    engine::gpu->Begin(picture->id, width, height, nullptr);
    auto pixels = engine::gpu->Read(width, height);
    // Sets every fourth byte, the alpha, to opaque, so that see-through parts of the drawing do
    // not end up transparent in the picture.
    for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    auto path = engine::dataFolder / (fileName + ".png");
    std::filesystem::create_directories(path.parent_path());
    // A failed write is only logged; the path is returned all the same.
    if (!engine::WritePng(path, width, height, pixels)) engine::LogError("can't write " + path.string());
    return path.generic_string();
}

float GetDisForPointToTrans(Vec3 pos, const Object& trans) {
    // Signed: negative behind the object. From the origin looking along +z, the point (3, 4, 5)
    // gives 5.
    return Dot(pos - trans.Position(), Normalised(trans.DirectionToScene({0, 0, 1})));
}

Vec3 ConvertPosByCam(const Camera& from, const Camera& to, Vec3 fromPos, float z) {
    return {to.ToScene(from.ToPixels(fromPos)).xy(), z};
}

Vec3 ConvertPosByCamKeepDis(const Camera& from, const Camera& to, Vec3 fromPos, Vec3 prePos) {
    // Each distance is measured along its own camera's view direction; 4 and 6 give a depth of 10.
    float depth = GetDisForPointToTrans(fromPos, from.object()) + GetDisForPointToTrans(prePos, to.object());
    return to.ToScene(from.ToPixels(fromPos), depth);
}

void SetAudioTo3D(engine::AudioSource& audio) {
    audio.loops = audio.playsWhenOn = audio.bypassEffects = true;
    audio.blend = 1;
    audio.minDistance = 0.5f;
    audio.maxDistance = 5;
}

}  // namespace ZqTools
