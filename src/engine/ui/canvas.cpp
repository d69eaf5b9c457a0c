/*
 * Fits canvases to the window or a camera, converts between window pixels and scene points, and
 * draws all graphics in one sorted pass. Canvases are listed from creation to destruction,
 * graphics while they are enabled; FitAll and DrawCanvases walk these lists. The outermost canvas
 * decides which camera is used, while the sorting may come from an inner one. DrawCanvases gathers
 * shapes in one list and hands it to the GPU whenever the view changes, so the order from back to
 * front holds across cameras.
 */
#include "engine/ui/canvas.h"

#include "engine/names/register.h"
#include "engine/render/renderer.h"
#include "engine/render/screen_size.h"

namespace engine {

const Canvas& Canvas::Root() const {
    auto* root = this;
    while (auto* outer = root->Outer()) root = outer;
    return *root;
}

// Kind and camera of an inner canvas don't count here, only those of its root.
Ref<Camera> Canvas::SeenBy() const {
    auto& root = Root();
    if (root.kind == CanvasKind::Overlay) return {};
    return root.camera ? root.camera : Camera::Main();
}

static Ref<Camera> CameraAround(const Object& object) {
    auto* canvas = Around<Canvas>().Of(object);
    return canvas ? canvas->SeenBy() : nullptr;
}

Vec3 Canvas::ToScene(const Object& object, Vec2 screenPoint) {
    auto camera = CameraAround(object);
    // Without a camera one scene unit is one pixel, so the point stays as it is.
    auto point = camera ? camera->ToScene(screenPoint).xy() : screenPoint;
    auto& place = object.Place();
    auto onPlane = place.Under(point);
    return {point, onPlane ? place.Point(*onPlane).z : place.origin.z};
}

Vec2 Canvas::ToScreen(const Object& object, Vec3 scenePoint) {
    auto camera = CameraAround(object);
    return camera ? camera->ToPixels(scenePoint) : scenePoint.xy();
}

void Canvas::SetUpDefaults() { object().GetOrAdd<UIRect>(); }

/// The root of an overlay canvas lies over the window; that of a camera canvas over what the camera shows.
static void Fit(Canvas& canvas) {
    if (canvas.Outer() || canvas.kind == CanvasKind::World) return;
    auto& root = canvas.object();
    // A window of 1280 by 720 gives the scale 720 / 1080 = 2/3 and the size 1920 by 1080 units,
    // which covers it exactly.
    float scale = screenSize.y / Canvas::height;
    Vec3 centre = screenSize * 0.5f;
    if (auto camera = canvas.SeenBy()) {
        // The camera's size is half the height it shows: with size 5, 1080 units span 10 units of
        // the scene.
        scale = 2 * camera->size / Canvas::height;
        centre = {camera->ToScene(screenSize * 0.5f).xy(), root.Position().z};
    }
    Vec2 size{Canvas::height * screenSize.x / screenSize.y, Canvas::height};
    auto area = root.GetOrAdd<UIRect>();
    if (area->Size() != size) area->SetSize(size);
    if (root.LocalScale() != Vec3(scale, scale, 1)) root.SetLocalScale({scale, scale, 1});
    if (root.Position() != centre) root.SetPosition(centre);
}

static std::vector<Canvas*> canvases;

void Canvas::OnCreate() {
    canvases.push_back(this);
    Fit(*this);
    if (kind == CanvasKind::Overlay) return;
    // Fitted a second time once the hooks have run; the Ref covers a canvas that is destroyed
    // before then.
    world.AfterHooks([self = Ref(*this)] {  // its camera may have been switched on after it
        if (self) Fit(*self);
    });
}
void Canvas::OnDestroy() { std::erase(canvases, this); }

void Canvas::FitAll() {
    for (auto* canvas : std::vector(canvases)) Fit(*canvas);
}

// ---- graphics -------------------------------------------------------------------------------------------------------

static std::vector<Graphic*> graphics;
const std::vector<Graphic*>& Graphics() { return graphics; }

void Graphic::OnEnable() { graphics.push_back(this); }
void Graphic::OnDisable() { std::erase(graphics, this); }

UIRect& Graphic::Area() const { return *object().GetOrAdd<UIRect>(); }

// Opacities multiply on the way up, until a group ignores its parents: 0.5 inside 0.5 gives 0.25.
float Graphic::GroupAlpha() const {
    float alpha = 1;
    for (auto* here = group.Of(object()); here; here = here->Above()) alpha *= here->alpha;
    return alpha;
}

std::optional<Rect> Graphic::Clip() const {
    auto* raised = canvas.Of(object());
    while (raised && !raised->overridesSorting) raised = raised->Outer();
    std::optional<Rect> clip;
    for (auto* here = mask.Of(object()); here; here = here->Outer()) {
        // This mask lies outside the canvas with its own sorting, and those further out do too, so
        // the walk can end.
        if (raised && !here->object().IsWithin(raised->object())) break;
        auto corners = here->object().GetOrAdd<UIRect>()->Corners();
        auto [left, right] = std::minmax(corners[0].x, corners[2].x);  // perhaps mirrored
        auto [foot, top] = std::minmax(corners[0].y, corners[2].y);
        Vec2 low{left, foot}, high{right, top};
        if (clip) {
            low = {std::max(low.x, clip->x), std::max(low.y, clip->y)};
            high = {std::min(high.x, clip->High().x), std::min(high.y, clip->High().y)};
        }
        // Masks that don't overlap leave an empty rectangle, not an inverted one: low 50 and high
        // 30 become 50 and 50. No value at all means that nothing cuts.
        clip = Rect::Between(low, {std::max(low.x, high.x), std::max(low.y, high.y)});
    }
    return clip;
}

/// The innermost canvas around something that sorts for itself; none where one of them hides it.
static const Canvas* SortingCanvas(const Canvas* innermost) {
    const Canvas* sorting = nullptr;
    for (auto* canvas = innermost; canvas; canvas = canvas->Outer()) {
        if (!canvas->Enabled()) return nullptr;
        // The first canvas with its own sorting stays; without one this ends at the root. The walk
        // goes on even after a find, because a disabled canvas further out still hides everything.
        if (!sorting || !sorting->overridesSorting) sorting = canvas;
    }
    return sorting;
}

/// From back to front.
static auto DrawnWhere(const Canvas& sorting, const Object& object) {
    // Compared from left to right: overlays come last, then layer, order, the canvas's place in
    // the scene, and the object's own place decide.
    return std::tuple(sorting.Root().kind == CanvasKind::Overlay, sorting.sortingLayer.Place(), sorting.sortingOrder,
                      sorting.object().SceneOrder(), object.SceneOrder());
}

bool Canvas::LiesBeneath(const Object& lower, const Object& upper) {
    auto* below = SortingCanvas(Around<Canvas>().Of(lower));
    auto* above = SortingCanvas(Around<Canvas>().Of(upper));
    return above && (!below || DrawnWhere(*below, lower) < DrawnWhere(*above, upper));
}

std::vector<const Graphic*> SortedGraphics() {
    struct Item {
        // The running number settles ties, such as two graphics on one object: the sort isn't
        // stable, and their order could otherwise change.
        std::pair<decltype(DrawnWhere(std::declval<Canvas>(), std::declval<Object>())), std::size_t> key;
        const Graphic* graphic;
    };
    std::vector<Item> items;
    for (auto* graphic : graphics)
        if (auto* canvas = SortingCanvas(graphic->canvas.Of(graphic->object())))
            items.push_back({{DrawnWhere(*canvas, graphic->object()), items.size()}, graphic});
    std::ranges::sort(items, {}, &Item::key);
    std::vector<const Graphic*> sorted;
    for (auto& item : items) sorted.push_back(item.graphic);
    return sorted;
}

/// Paints it once for its shadow: the same corners, moved and in the shadow's colour.
static void PaintShadow(const Graphic& graphic, DrawList& list, float alpha) {
    // Corners before this one belong to what was painted earlier and must keep their place and
    // colour.
    auto first = list.vertices.size();
    graphic.Paint(list, Colour{1, 1, 1, 1});
    auto colour = Bytes(graphic.shadow.WithAlpha(graphic.shadow.a * alpha));
    auto offset = graphic.object().DirectionToScene(graphic.shadowOffset).xy();
    for (auto vertex = first; vertex < list.vertices.size(); vertex++) {
        list.vertices[vertex].at += offset;
        list.vertices[vertex].colour = colour;
    }
}

/// How a marked control looks in the whole game: copies of its shape in plain colours, from the outermost inwards.
static constexpr struct {
    float width;  // in units of its canvas
    Colour colour;
} markEdges[] = {{11, {0.89f, 0.33f, 0.22f, 1}}, {6, {1, 0.97f, 0.86f, 1}}};

static void PaintMark(const Graphic& graphic, DrawList& list, float alpha) {
    static constexpr int around = 32;
    static DrawList shape;
    static std::vector<Vertex> moved;
    // Painted into a list of its own, so that the shape can be copied 32 times for each edge.
    // Where all copies overlap, their opacities add up to the control's: for 0.5 each one gets 1 -
    // 0.5^(1/32), about 0.021.
    shape.Clear();
    // Together, the copies are as strong as the control.
    graphic.Paint(shape, Colour{0, 0, 0, 1 - std::pow(1 - std::clamp(alpha, 0.0f, 1.0f), 1.0f / around)});
    for (auto& corner : shape.vertices) corner.colour = {0, 0, 0, corner.colour[3]};
    // Turns canvas units into scene units: at a scale of 2/3 an edge of 6 units is 4 wide.
    float unit = graphic.canvas.Of(graphic.object())->Root().object().LocalScale().x;
    // The second edge covers the inner 6 units of the first, so 5 of its 11 stay visible.
    for (auto& [width, colour] : markEdges) {
        Look look{.emission = colour};
        for (int i = 0; i < around; i++) {
            float angle = 2 * pi * i / around;
            // Starts from the unmoved shape each time, else the offsets would add up.
            moved = shape.vertices;
            for (auto& corner : moved) corner.at += Vec2{std::cos(angle), std::sin(angle)} * (width * unit);
            for (auto& batch : shape.batches)
                list.Add(batch.texture, moved, std::span(shape.indices).subspan(batch.first, batch.count), look);
        }
    }
}

void DrawCanvases() {
    static DrawList list;
    // Maps pixel 0 to -1 and the window's far edge to 1; in a width of 1920, pixel 960 lands on 0.
    const View pixels{{2 / screenSize.x, 0}, {0, 2 / screenSize.y}, {-1, -1}};
    auto show = [](const View& view) {
        gpu->Draw(list, view);
        list.Clear();
    };
    list.Clear();
    View view = pixels;
    for (auto* graphic : SortedGraphics()) {
        auto camera = graphic->canvas.Of(graphic->object())->SeenBy();
        auto wanted = camera ? camera->GetView() : pixels;
        // What has been gathered belongs to the old view and must be drawn with it before the new
        // one takes over.
        if (wanted != view) show(std::exchange(view, wanted));
        float alpha = graphic->GroupAlpha();
        auto colour = graphic->colour * graphic->tint * graphic->material.Get().GetColour("_Color");
        colour.a *= alpha;
        // A fully transparent graphic loses its mark and shadow as well.
        if (colour.a <= 0) continue;
        // Set before the painting, so that it cuts mark, shadow and graphic alike. They are
        // painted in this order, the lowest first.
        list.Clip(graphic->Clip());
        if (graphic->marked) Guard([&] { PaintMark(*graphic, list, alpha); });
        if (graphic->shadow.a > 0) Guard([&] { PaintShadow(*graphic, list, colour.a); });
        Guard([&] { graphic->Paint(list, colour); }, const_cast<Graphic*>(graphic));
    }
    // The loop draws only on a change of view, so the last group is still waiting here.
    show(view);
}

REGISTER(engine::Canvas)
REGISTER(engine::CanvasGroup)
REGISTER(engine::Mask)

}  // namespace engine
