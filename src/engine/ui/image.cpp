/*
 * Draws pictures on canvases and tells whether a point touches them. An Image builds its mesh as a
 * pie, in slices or as one quad, lets the listeners of onPaint change the corners, and then hands
 * it to the draw list with its sprite's page. A RawImage adds a single quad with its own part of a
 * texture.
 */
#include "engine/ui/image.h"

#include "engine/names/register.h"
#include "engine/physics/collider.h"
#include "engine/render/sliced.h"

namespace engine {

void Image::SetNativeSize() {
    if (sprite) Area().SetSize(sprite->size);
}

// The point is turned into the object's own coordinates and then into parts of the area, as
// hitShape is given. In an area that starts at -100 and is 200 wide, a local x of 50 becomes 0.75.
bool Image::IsHit(Vec2 screenPoint) const {
    if (hitShape.empty()) return true;
    auto area = Area().Local();
    return IsInside((object().ToLocal(Area().PointAt(screenPoint)).xy() - area.Low()) / area.Size(), hitShape);
}

/// The largest area of the sprite's shape, in the middle.
static Rect Shaped(const Rect& area, Vec2 shape) {
    // The smaller scale fits both ways. A 50 by 50 shape in a 200 by 100 area is scaled by 2 to
    // 100 by 100 and moved in by 50 on the left.
    float scale = std::min(area.width / shape.x, area.height / shape.y);
    auto size = shape * scale;
    return {area.x + (area.width - size.x) / 2, area.y + (area.height - size.y) / 2, size.x, size.y};
}

/// Corners of the part of a rectangle that a pie from the top covers, beginning with its centre. In 0..1.
static std::vector<Vec2> Pie(float fill, bool clockwise) {
    std::vector<Vec2> corners{{0.5f, 0.5f}, {0.5f, 1}};
    // Each corner of the square with the share at which the pie's edge passes it, clockwise from
    // the upper right: 45 degrees are 0.125.
    static constexpr std::array<std::pair<float, Vec2>, 4> edges{
        {{0.125f, {1, 1}}, {0.375f, {1, 0}}, {0.625f, {0, 0}}, {0.875f, {0, 1}}}};
    for (auto& [at, corner] : edges)
        if (fill > at) corners.push_back(corner);
    float angle = fill * 2 * pi;
    Vec2 way{std::sin(angle), std::cos(angle)};
    // Stretches the direction until its longer part is 0.5, which puts the point on the border of
    // the square. A fill of 0.25 ends at (1, 0.5), after the corner (1, 1).
    corners.push_back(Vec2{0.5f, 0.5f} + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y))));
    // The other way round is the same pie, mirrored left to right.
    if (!clockwise)
        for (auto& corner : corners) corner.x = 1 - corner.x;
    return corners;
}

void Image::Paint(DrawList& list, const Colour& painted) const {
    // An empty picture draws nothing and doesn't raise onPaint.
    if (fill <= 0) return;
    auto area = Area().Local();
    if (keepsShape && sprite) area = Shaped(area, sprite->size);
    auto& place = object().Place();
    auto uv = material.Get().PartOf(sprite.get());
    auto bytes = Bytes(painted);

    // Shared by all images and reused from call to call, so a listener of onPaint must not paint
    // another Image: that would clear the mesh in use.
    static std::vector<Vertex> mesh;
    static std::vector<std::uint32_t> triangles;
    mesh.clear();
    triangles.clear();
    // Corners are in parts of the rectangle with y upwards; y of the picture runs the other way
    // and is turned over.
    auto add = [&](const Rect& part, const Rect& picture, std::span<const Vec2> corners) {
        auto first = std::uint32_t(mesh.size());
        for (auto p : corners)
            mesh.push_back({place.Point(part.Low() + part.Size() * p).xy(),
                            {picture.x + picture.width * p.x, picture.y + picture.height * (1 - p.y)},
                            bytes});
        // A fan around the first corner: four corners give the triangles 0 1 2 and 0 2 3. This is
        // why a pie has to begin with its centre.
        for (auto i = first + 2; i < mesh.size(); i++) triangles.insert(triangles.end(), {first, i - 1, i});
    };
    static constexpr Vec2 whole[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    // A partly filled picture is cut from the whole sprite, even if that has borders.
    if (fill < 1)
        add(area, uv, Pie(fill, clockwise));
    else if (sprite && sprite->border.size() == 4)
        Sliced(*sprite, area, uv, 1, [&](const Rect& part, const Rect& picture) { add(part, picture, whole); });
    else
        add(area, uv, whole);
    // The triangles are already numbered, so listeners may move corners, but removing some would
    // leave indices that point past the end.
    onPaint.Raise(mesh);
    list.Add(sprite ? sprite->Page() : 0, mesh, triangles, {Grey()});
}

void RawImage::Paint(DrawList& list, const Colour& painted) const {
    Quad quad{{}, Quad::Corners(uv), Bytes(painted)};
    auto corners = Area().Corners();
    for (int i = 0; i < 4; i++) quad.at[i] = corners[i].xy();
    list.Add(texture ? texture->id : 0, quad);
}

REGISTER(engine::Image)
REGISTER(engine::RawImage)

}  // namespace engine
