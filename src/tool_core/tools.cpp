/*
 * Helpers without state of their own: they place new objects below a parent, draw by chance,
 * round, cut sprite sheets into cells and shorten paths. Both forms of AddGameObj end in Settle,
 * and GenerateRandomIndexList draws through Odds; what has to last between calls, such as
 * preRange, the caller keeps.
 */
#include "tool_core/tools.h"

#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/object/world.h"
#include "engine/ui/ui_rect.h"
#include "tool_core/extensions.h"

using engine::UIRect, engine::world;

namespace QvTools {

// ---- objects --------------------------------------------------------------------------------------------------------

static void Settle(Object& fresh, Object& parent, bool changeLayer, engine::Vec3 scale) {
    fresh.SetLocalPosition({});
    fresh.SetLocalAngles({});
    fresh.SetLocalScale(scale);
    if (changeLayer) SetLayer(fresh, parent.layer);
}

Ref<Object> AddGameObj(Ref<Object> parent, Ref<Object> prb, bool changeLayer, bool keepLocalScale) {
    // The template must exist; only the parent may be none.
    auto& copy = world.Copy(*prb, parent.Get());
    if (!parent) return copy;
    if (auto area = copy.Get<UIRect>()) area->Refresh();  // below an inactive parent its anchors would move it later
    Settle(copy, *parent, changeLayer, keepLocalScale ? prb->LocalScale() : engine::Vec3{1, 1, 1});
    return copy;
}

Ref<Object> AddGameObj(Ref<Object> parent) {
    auto& fresh = world.NewObject("GameObject", parent.Get());
    if (!parent) return fresh;
    if (parent->Get<UIRect>()) fresh.Add<UIRect>();
    Settle(fresh, *parent, true, {1, 1, 1});
    return fresh;
}

void SetLayer(Object& object, int layer) {
    object.layer = layer;
    for (auto& child : object.Children()) SetLayer(*child, layer);
}

void DestroyChildren(Ref<Object> parent) {
    if (!parent) return engine::LogError("--------parent is null");
    for (auto& child : parent->ChildList())
        if (child) world.Destroy(*child);
}

void SetChildrenToCenter(Object& parent, bool onlyActiveObj) {
    std::vector<Object*> counted;
    engine::Vec3 sum;
    for (auto& child : parent.Children())
        if (!onlyActiveObj || child->Active()) {
            counted.push_back(child.get());
            sum += child->LocalPosition();
        }
    // The mean is known only after the first loop. Children at x 0 and 4 sum to 4 and move by 2,
    // to -2 and 2. With none counted nothing is divided.
    for (auto* child : counted) child->SetLocalPosition(child->LocalPosition() - sum / float(counted.size()));
}

// ---- chances and choices --------------------------------------------------------------------------------------------

bool OddsByFloat(float odds) { return odds * 100 > float(engine::random.Range(0, 10000)); }
// The draw is a whole number from 0 to 9999, so 0.25 wins for the 2500 draws below 2500, 0 never
// and 1 always.
bool OddsByPercent(float percent) { return percent * 10000 > float(engine::random.Range(0, 10000)); }

// Adds up weights until the sum passes the draw: with weights 1 and 3, a draw of 2.5 is passed not
// by 1 but by 4, so index 1 comes out. A weight of 0 adds nothing and is never the one that passes
// it. An empty list gives 0.
int Odds(const std::vector<float>& odds) {
    float sum = 0, reached = 0;
    for (float weight : odds) sum += weight;
    float drawn = engine::random.Range(0.0f, sum);
    for (std::size_t i = 0; i < odds.size(); i++)
        if ((reached += odds[i]) > drawn) return int(i);
    return 0;
}

int RangeNoRepeat(int min, int max, int& preRange) {
    // With fewer than two values the loop below could wait for ever for another one.
    if (max - min < 2) return min;
    int drawn = engine::random.Range(min, max);
    while (drawn == preRange) drawn = engine::random.Range(min, max);
    return preRange = drawn;
}

std::vector<int> GenerateRandomIndexList(int listCount, int count) {
    std::vector<int> chosen;
    // Of three indices, the one picked first weighs 0.5 of 2.5 the next time, a chance of one in
    // five.
    std::vector<float> weights(std::size_t(listCount), 1);
    auto choose = [&](int index) {
        chosen.push_back(index);
        weights.at(std::size_t(index)) /= 2;
    };
    choose(engine::random.Range(0, listCount));
    while (int(chosen.size()) < count) choose(Odds(weights));
    return chosen;
}

// ---- numbers --------------------------------------------------------------------------------------------------------

float RoundToDecimal(float param, int count) {
    // 1.25 to one place is scaled to 12.5, rounded to the even 12 and gives 1.2.
    float factor = std::pow(10.0f, float(count)), scaled = param * factor;
    bool hasDecimals = std::abs(scaled) < 1 << 24;  // a larger float is a whole number anyway
    return count >= 0 && hasDecimals ? std::nearbyint(scaled) / factor : param;
}

Vec2 CalcSpriteScale(int sumRow, int sumCol) { return {1 / float(sumRow), 1 / float(sumCol)}; }

// Cells count from 1, cr to the right and cc downwards, while the offset runs from the bottom: of
// 4 by 2 cells, (1, 1) gives (0, 0.5) and (2, 2) gives (0.25, 0).
Vec2 CalcSpriteOffsetInGridFromLeftTop(int sr, int sc, int cr, int cc) {
    return {float(cr - 1) / float(sr), 1 - float(cc - 1) / float(sc) - 1 / float(sc)};
}

// The index is that of the step's upper end: 1, 2, 6, 7 gives centre 4 and index 2. Of equal steps
// the first wins; without a rise both are 0.
float GetCenterForMaxDis(const std::vector<float>& list, int& index) {
    float widest = 0, centre = 0;
    index = 0;
    for (int i = 1; i < int(list.size()); i++)
        if (float step = list[i] - list[i - 1]; step > widest) {
            widest = step;
            centre = (list[i] + list[i - 1]) / 2;
            index = i;
        }
    return centre;
}

engine::CurveKey Lerp(const engine::CurveKey& from, const engine::CurveKey& to, float t) {
    auto mix = [&](float engine::CurveKey::* part) { return engine::Lerp(from.*part, to.*part, t); };
    using Key = engine::CurveKey;
    return {mix(&Key::time),       mix(&Key::value),    mix(&Key::inTangent),
            mix(&Key::outTangent), mix(&Key::inWeight), mix(&Key::outWeight)};
}

// ---- texts and files ------------------------------------------------------------------------------------------------

std::string GetPath(std::string path) {
    std::ranges::replace(path, '\\', '/');
    auto folder = engine::dataFolder.generic_string();
    // A match must also end at a slash or at the end of the path: "/game/data" isn't found in
    // "/game/data2/a".
    auto isWhole = [&](std::size_t at) {  // the folder "." is no dot of a file's name
        auto end = at + folder.size();
        return (folder[0] == '/' || at == 0 || path[at - 1] == '/') && (end == path.size() || path[end] == '/');
    };
    // After a false match the search goes on one character later, or it would find the same one
    // for ever.
    for (auto at = path.find(folder); !folder.empty() && at != path.npos; at = path.find(folder, at))
        isWhole(at) ? void(path.erase(at, folder.size())) : void(at++);
    return path;
}
bool HasFile(const std::string& path) { return std::filesystem::is_regular_file(path); }
bool HasDir(const std::string& path) { return std::filesystem::is_directory(path); }
void CreateDir(const std::string& path) { std::filesystem::create_directories(path); }

}  // namespace QvTools
