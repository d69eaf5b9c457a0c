/*
 * Finds what lies under a place in the window, front first, and decides which object a press, a
 * click or a drop there is meant for. HitTest lists canvas hits before those of the enabled scene
 * testers, which share one list and are asked in the order of their cameras' depth. The functions
 * for fingers, clicks and drops start from the object already met. If that doesn't answer, they
 * run the same hit tests again at places in rings around it, and fall back on what they had when
 * nothing better turns up.
 */
#include "engine/ui/hit_test.h"

#include "engine/names/register.h"
#include "engine/physics/collider.h"
#include "engine/render/drawable.h"
#include "engine/render/screen_size.h"
#include "engine/ui/canvas.h"
#include "engine/ui/handlers.h"
#include "engine/ui/selectable.h"

namespace engine {

// A single group above that doesn't take the pointer is enough to refuse it, however the groups
// nested inside are set, so the whole chain is combined with the graphic's own switch.
static bool TakesPointer(const Graphic& graphic) {
    bool takes = graphic.takesPointer;
    for (auto* group = graphic.group.Of(graphic.object()); group; group = group->Above()) takes &= group->takesPointer;
    return takes;
}

std::vector<Hit> HitTestCanvases(Vec2 pixels) {
    std::vector<Hit> hits;
    auto graphics = SortedGraphics();
    // Walked from the end of the sorted list, because the result has to be front first.
    for (auto g = graphics.rbegin(); g != graphics.rend(); ++g) {
        auto& graphic = **g;
        // IsHit is asked only about places inside the area, so a hit shape can narrow the
        // rectangle but not reach beyond it.
        if (!TakesPointer(graphic) || !graphic.Area().Contains(pixels) || !graphic.IsHit(pixels)) continue;
        auto point = Canvas::ToScene(graphic.object(), pixels);
        // The clip is compared in scene coordinates, so the pixel has to be converted before. No
        // clip means no limit.
        if (auto clip = graphic.Clip(); clip && !clip->Contains(point.xy())) continue;
        hits.push_back({graphic.object(), point, graphic.canvas.Of(graphic.object())->SeenBy()});
    }
    return hits;
}

// Testers stand here from OnEnable to OnDisable. HitTest sorts this list in place, so its order is
// not that of enabling.
static std::vector<SceneHitTester*> testers;
void SceneHitTester::OnEnable() { testers.push_back(this); }
void SceneHitTester::OnDisable() { std::erase(testers, this); }

/// A collider lies where its picture is drawn: by the outermost sorting group above it, inside a group by its own
/// renderer.
static auto DrawnWhere(const Object& object, const Affine& from) {
    using Place = std::tuple<int, int, float, std::uint32_t>;
    // Places are compared from left to right: layer, order, nearness, then order in the scene. The
    // distance is negated so that the nearer one is greater: 2 away gives -2, which beats the -5
    // of something 5 away.
    auto place = [&](SortingLayer layer, int order, const Object& at) {
        return Place{layer.Place(), order, -Dot(at.Position() - from.origin, Normalised(from.z)), at.SceneOrder()};
    };
    auto drawn = object.Get<Drawable>();
    // A collider without a picture counts as drawn in the default layer with order 0.
    auto own = drawn ? place(drawn->sortingLayer, drawn->sortingOrder, object) : place({}, 0, object);
    const SortingGroup* outermost = nullptr;
    for (auto* group = Around<SortingGroup>().Of(object); group; group = group->Outer()) outermost = group;
    // The outer place is compared first. Members of one group are equal there, so their own places
    // decide between them; without a group both halves are the same.
    return std::pair(outermost ? place(outermost->sortingLayer, outermost->sortingOrder, outermost->object()) : own,
                     own);
}

std::vector<Hit> SceneHitTester::HitTest(Vec2 pixels) const {
    auto camera = object().Get<Camera>();
    if (!camera) return {};
    auto point = camera->ToScene(pixels);
    using Place = decltype(DrawnWhere(object(), camera->From()));
    std::vector<std::pair<Place, Hit>> found;
    for (auto* collider : Colliders()) {
        auto& target = collider->object();
        // The layer must be in the mask of the tester and in that of the camera: what the camera
        // doesn't show can't be touched.
        if (!mask.Contains(target.layer) || !camera->mask.Contains(target.layer) || !collider->Contains(point.xy()))
            continue;
        if (Around<Canvas>().Of(target)) continue;  // its place is counted in pixels
        // x and y are those of the pointer, while z is taken from the object that was hit.
        found.push_back(
            {DrawnWhere(target, camera->From()), Hit{target, {point.x, point.y, target.Position().z}, camera}});
    }
    // Greatest place first means front first. Sorting looks at the place alone, so hits need no
    // order of their own.
    std::ranges::sort(found, std::greater(), &std::pair<Place, Hit>::first);
    std::vector<Hit> hits;
    for (auto& [place, hit] : found) hits.push_back(hit);
    return hits;
}

/// A drag may lead out of the picture: what lies there isn't seen.
std::vector<Hit> HitTest(Vec2 pixels) {
    // Places exactly on the far edges still count as inside.
    if (pixels.x < 0 || pixels.y < 0 || pixels.x > screenSize.x || pixels.y > screenSize.y) return {};
    auto hits = HitTestCanvases(pixels);
    // Greater depth comes first, and a tester without a camera counts as depth 0. Testers of equal
    // depth have no fixed order, as this sort isn't stable.
    std::ranges::sort(testers, std::greater(), [](SceneHitTester* tester) {
        auto camera = tester->object().Get<Camera>();
        return camera ? camera->depth : 0;
    });
    // A copy is walked, so that the loop holds even if the list of testers changes meanwhile.
    for (auto* tester : std::vector(testers)) {
        auto more = tester->HitTest(pixels);
        hits.insert(hits.end(), more.begin(), more.end());
    }
    return hits;
}

/// The first that is wanted around a place, in wider and wider rings. What covers a thing covers it here, too.
static Ref<Object> LookAround(Vec2 pixels, float reach, auto wanted) {
    constexpr int rings = 3, places = 12;
    for (int i = 0; i < rings * places; i++) {
        // The whole-number division picks the ring and the remainder the angle, in steps of 30
        // degrees. For i = 13 that is the second ring, at two thirds of the reach, and 30 degrees.
        float far = reach * float(i / places + 1) / rings, way = float(i % places) / places * 2 * pi;
        if (auto found = wanted(pixels + Vec2{std::cos(way), std::sin(way)} * far)) return found;
    }
    return {};
}
// Follows the shorter side of the screen: 1080 by 1920 pixels give 43.2.
static float Fingertip() { return std::min(screenSize.x, screenSize.y) * 0.04f; }  // three millimetres of a telephone

// Whatever already leads to a taker of presses or clicks stays as it is. Otherwise only canvases
// are searched around it, not the scene.
Ref<Object> MeantByFinger(Vec2 pixels, Ref<Object> met) {
    if (Taker<PointerDownHandler>(met) || Taker<PointerClickHandler>(met)) return met;
    auto beside = LookAround(pixels, Fingertip(), [](Vec2 place) -> Ref<Object> {
        auto hits = HitTestCanvases(place);
        // Only the front hit is asked, so a control that is covered at that place isn't picked
        // through its cover.
        auto taker = hits.empty() ? nullptr : Taker<PointerDownHandler>(hits.front().object);
        auto control = taker ? taker->Get<Selectable>() : nullptr;
        auto area = taker ? taker->Get<UIRect>() : nullptr;
        if (!control || !control->Answers() || !area) return {};
        // Measured between opposite corners on the screen, because a fingertip is given in pixels,
        // too.
        auto size = Canvas::ToScreen(*taker, area->Corners()[2]) - Canvas::ToScreen(*taker, area->Corners()[0]);
        // The shorter side decides. With a fingertip of 43.2 the limit is 172.8: a button of 600
        // by 120 is small, a sheet of 600 by 400 is not.
        bool isSmall = std::min(size.x, size.y) < Fingertip() * 4;  // and no sheet behind a window
        return isSmall ? hits.front().object : nullptr;
    });
    return beside ? beside : met;
}

static bool IsSought(const Ref<Object>& taker) {
    return std::ranges::any_of(ReadyHandlersOn<PointerClickHandler>(taker), [](auto& one) { return one->IsSought(); });
}

// Nothing at all isn't of the scene either, so a click or drop that met nothing isn't led to a
// neighbour.
static bool IsOfTheScene(const Ref<Object>& object) { return object && !Around<Canvas>().Of(*object); }

Ref<Object> ClickedBeside(Vec2 pixels, Ref<Object> met) {
    auto taker = Taker<PointerClickHandler>(met);
    // UI is left alone here, and what is sought already needs no search. The taker may be nobody.
    if (!IsOfTheScene(met) || IsSought(taker)) return taker;
    float reach = taker ? Fingertip() / 2 : Fingertip();  // whoever touches somebody's face means him
    auto sought = LookAround(pixels, reach, [&](Vec2 place) -> Ref<Object> {
        auto hits = HitTest(place);
        // A canvas in front at the probed place hides the scene there.
        if (hits.empty() || !IsOfTheScene(hits.front().object)) return {};
        auto beside = Taker<PointerClickHandler>(hits.front().object);
        // Without a taker at the clicked place, the first one found beside it is kept as the
        // fallback, while the search goes on for something sought. As the rings widen, this is one
        // from the innermost ring that has any.
        if (!taker) taker = beside;
        return IsSought(beside) ? beside : nullptr;
    });
    return sought ? sought : taker;
}

bool IsOfferedTo(const Ref<Object>& object) {
    return std::ranges::any_of(ReadyHandlersOn<DropHandler>(object), [](auto& one) { return one->IsOffered(); });
}

Ref<Object> Offered(const std::vector<Hit>& hits) {
    if (hits.empty()) return {};
    auto& front = hits.front().object;
    auto wanting = std::ranges::find_if(hits, IsOfferedTo, &Hit::object);
    // With a rock in front of a basket that wants the thing, the basket is given. If a canvas is
    // in front, it stays the answer and nothing behind it gets the drop.
    return wanting == hits.end() || !IsOfTheScene(front) ? front : wanting->object;
}

Ref<Object> OfferedBeside(Vec2 pixels, Ref<Object> met) {
    if (!IsOfTheScene(met) || IsOfferedTo(met)) return met;
    auto beside = LookAround(pixels, Fingertip(), [](Vec2 place) {
        // Offered may also give a front object that wants nothing, so its answer is checked again
        // before the search ends.
        auto found = Offered(HitTest(place));
        return IsOfferedTo(found) ? found : nullptr;
    });
    return beside ? beside : met;
}

REGISTER(engine::SceneHitTester)

}  // namespace engine
