/*
 * Turns the opaque pixels of a sprite into the outlines of a polygon collider, and fits box
 * colliders to UI rectangles. Regenerate runs the outline through a fixed chain: pixel sides,
 * joined paths, fewer corners, alignment, local units, pivot. The steps share members: GetSegments
 * leaves the outermost pixels for AlignPixelEdge, while img and sprite tell ConvertToLocal and
 * CalculatePivot which units apply. FixCollider works apart from this and also limits the box's
 * edge radius.
 */
#include "presentation/picture_colliders.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"

namespace QvTool {

using engine::Vec2;

void AdjustPolygonCollider2D::Regenerate() {
    // Forgets the picture of an earlier run, as img decides below how the outline is scaled.
    img = nullptr;
    sprite = nullptr;
    auto picture = object().Get<engine::SpriteRenderer>();
    if (picture) sprite = picture->sprite;
    // The UI image is asked only if the sprite renderer has nothing to offer.
    if (!sprite)
        if (auto image = object().Get<engine::Image>(); image && image->sprite) {
            img = image;
            sprite = image->sprite;
        }
    // Without a picture the collider keeps the paths it had.
    if (!sprite) return engine::LogInfo("This spr is null", object());
    // Merging and alignment come before ConvertToLocal because their distances are meant in
    // pixels.
    auto paths = Optimize(FindPaths(GetSegments(*sprite)), MergeStraightDistance);
    AlignPixelEdge(paths);
    ConvertToLocal(paths);
    CalculatePivot(paths);
    // Mirrored after the pivot has become the origin, so the shape turns over about the pivot: a
    // point at 3 goes to -3.
    if (picture && picture->mirrored)
        for (auto& path : paths)
            for (auto& point : path) point.x = -point.x;
    object().Get<engine::PolygonCollider>()->paths = paths;
}

Ref<engine::PolygonCollider> AdjustPolygonCollider2D::AddPolygon(Object& go, float alpha, float mergeDis,
                                                                 int edgeAlign) {
    // The adjuster serves for a single run. Its settings must be in place before Regenerate, and
    // the collider it has filled stays on the object after it is destroyed.
    auto& adjuster = go.Add<AdjustPolygonCollider2D>();
    adjuster.AlphaThreshhold = alpha;
    adjuster.MergeStraightDistance = mergeDis;
    adjuster.PixelEdgeAlign = edgeAlign;
    adjuster.Regenerate();
    engine::world.Destroy(adjuster);
    return go.Get<engine::PolygonCollider>();
}

// ---- the outline ----------------------------------------------------------------------------------------------------

/// The sides between what counts and what doesn't. Their order decides which outlines join where shapes only touch at a
/// corner.
std::vector<AdjustPolygonCollider2D::ColliderSegment> AdjustPolygonCollider2D::GetSegments(
    const engine::Sprite& picture) {
    int width = int(picture.size.x), height = int(picture.size.y);
    std::vector<bool> solid(std::size_t(width) * height);
    // Each pixel is sampled at its centre, half a pixel in from its corner.
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            solid[std::size_t(y) * width + x] = picture.AlphaAt({float(x) + 0.5f, float(y) + 0.5f}) >= AlphaThreshhold;
    // Whatever lies outside the picture counts as empty, so shapes that reach the border are
    // closed there too.
    auto isSolid = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < width && y < height && solid[std::size_t(y) * width + x];
    };

    std::vector<ColliderSegment> segments;
    // The limits start at the opposite ends, so that the first pixel that counts sets all four.
    leftPixel = width;
    buttomPixel = height;
    rightPixel = topPixel = 0;
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            if (!isSolid(x, y)) continue;
            float left = float(x), right = left + 1, foot = float(y), top = foot + 1;
            // A side arises only towards a neighbour that doesn't count. Two solid pixels next to
            // each other give six sides, not eight, as the one they share is left out.
            if (!isSolid(x, y + 1)) segments.push_back({{left, top}, {right, top}});
            if (!isSolid(x, y - 1)) segments.push_back({{left, foot}, {right, foot}});
            if (!isSolid(x + 1, y)) segments.push_back({{right, foot}, {right, top}});
            if (!isSolid(x - 1, y)) segments.push_back({{left, foot}, {left, top}});
            leftPixel = std::min(leftPixel, x);
            rightPixel = std::max(rightPixel, x);
            buttomPixel = std::min(buttomPixel, y);
            topPixel = std::max(topPixel, y);
        }
    return segments;
}

/// Walks over the sides again and again, taking each that goes on from the end so far. The one that moves into a freed
/// place waits for the next walk.
AdjustPolygonCollider2D::Paths AdjustPolygonCollider2D::FindPaths(std::vector<ColliderSegment> segments) {
    Paths paths;
    while (!segments.empty()) {
        // Starts with the first side left over and grows at its end only. What doesn't join, such
        // as the rim of a hole, is left for a further path.
        Path path{segments[0].Point1, segments[0].Point2};
        segments.erase(segments.begin());
        for (bool grows = true; grows && !segments.empty();) {
            grows = false;
            for (std::size_t i = 0; i < segments.size(); i++) {
                auto [a, b] = segments[i];
                // Corners are whole numbers, so comparing them exactly works.
                if (a != path.back() && b != path.back()) continue;
                path.push_back(a == path.back() ? b : a);
                // Erasing keeps the others in order, on which the joining at touching corners
                // depends.
                segments.erase(segments.begin() + std::ptrdiff_t(i));
                grows = true;
            }
        }
        // A closed outline repeats its first point at the end: a single pixel gives five points.
        if (path.size() >= 3) paths.push_back(std::move(path));
    }
    return paths;
}

// ---- fewer corners --------------------------------------------------------------------------------------------------

static float DistanceToLine(Vec2 from, Vec2 to, Vec2 point) {
    // Distance from point to the stretch between from and to, not to the endless line. If the
    // angle at one end is right or wider, that end is the nearest spot. Otherwise it is the
    // triangle's height, twice the area over the base: sides 3 and 4 on a base of 5 give an area
    // of 6 and a height of 2.4.
    float a = Distance(from, point), b = Distance(to, point), c = Distance(from, to);
    if (a <= 0.000001f || b <= 0.000001f) return 0;
    if (c <= 0.000001f || b * b >= a * a + c * c) return a;
    if (a * a >= b * b + c * c) return b;
    float half = (a + b + c) / 2;
    // Rounding can push the product of a flat triangle slightly below zero, which the square root
    // wouldn't bear.
    return 2 * std::sqrt(std::max(half * (half - a) * (half - b) * (half - c), 0.0f)) / c;
}

// Stretches a line from the last kept corner as far as the points passed over stay nearer than
// distance. Relies on paths not being empty, which FindPaths ensures.
AdjustPolygonCollider2D::Paths AdjustPolygonCollider2D::Optimize(const Paths& input, float distance) {
    Paths output;
    for (auto& path : input) {
        Path kept{path[0]};
        std::size_t anchor = 0;
        for (std::size_t end = 2; end < path.size(); end++)
            for (auto between = anchor + 1; between < end; between++)
                if (DistanceToLine(path[anchor], path[end], path[between]) >= distance) {
                    // The point before end was the last that still fitted, so it becomes the next
                    // corner. The outer loop then goes on two points beyond it.
                    anchor = end - 1;
                    kept.push_back(path[anchor]);
                    break;
                }
        // The repeated last point isn't added, as the path closes by itself. Small specks vanish
        // here: at a distance of 1.5 a lone pixel keeps only its start, its farthest corner being
        // about 1.41 away.
        if (kept.size() >= 3) output.push_back(std::move(kept));
    }
    return output;
}

void AdjustPolygonCollider2D::AlignPixelEdge(Paths& paths) const {
    if (PixelEdgeAlign <= 0) return;
    // With PixelEdgeAlign 1, a value of 10.8 is 0.8 from an edge at 10 and moves onto it; 11.2
    // stays.
    auto snap = [this](float& value, int edge) {
        if (std::abs(value - float(edge)) <= float(PixelEdgeAlign)) value = float(edge);
    };
    for (auto& path : paths)
        for (auto& point : path) {
            snap(point.x, leftPixel);
            snap(point.x, rightPixel);
            snap(point.y, buttomPixel);
            snap(point.y, topPixel);
        }
}

// ---- into the object's own space ------------------------------------------------------------------------------------

void AdjustPolygonCollider2D::ConvertToLocal(Paths& paths) const {
    auto scale = sprite->Bounds().Size() / sprite->size;
    // A UI image also follows its rectangle. For 200 pixels with bounds of 2 and a rectangle of
    // 400, the scale is 0.01 * 100 * 2 = 2, so pixel 200 lands at 400.
    if (img) scale = scale * 100 * (img->Area().SizeDelta() / sprite->size);
    for (auto& path : paths)
        for (auto& point : path) point = point * scale;
}
void AdjustPolygonCollider2D::CalculatePivot(Paths& paths) const {
    // The offset is in converted units, so this has to follow ConvertToLocal. A rectangle 400 wide
    // with its pivot at 0.5 shifts points by 200, and they run from -200 to 200.
    auto offset = img ? img->Area().Pivot() * img->Area().SizeDelta() : sprite->pivot * sprite->Bounds().Size();
    for (auto& path : paths)
        for (auto& point : path) point = point - offset;
}

// ---- boxes ----------------------------------------------------------------------------------------------------------

void UIAdjustBoxCollider2D::FixCollider() {
    auto area = object().Get<engine::UIRect>();
    auto box = boxCollider();
    if (!area || !box) return;
    auto scale = object().Scale();
    auto size = area->Size();
    if (box->edgeRadius > 0) {
        // The radius has to stay just under half the shorter scaled side. At scale 1, a rectangle
        // of 100 by 40 allows 19.99; a larger radius is cut to that on the box itself.
        float most = std::min(scale.x * size.x, scale.y * size.y) * 0.5f - 0.01f;
        if (box->edgeRadius > most) {
            engine::LogWarning(fmt::format("edge Radius is error, the max limit is {} < {}", most, box->edgeRadius),
                               object());
            box->edgeRadius = most;
        }
    }
    // The radius is taken off at both ends and divided by the scale, because the box's size is in
    // local units. A length of 100 at scale 2 with radius 5 leaves 95. A scale of 0 skips the
    // division, and no side falls below 0.1.
    float round = 2 * box->edgeRadius;
    auto inner = [round](float length, float side) {
        return std::max(length - (side == 0 ? round : round / side), 0.1f);
    };
    box->size = {inner(size.x, scale.x), inner(size.y, scale.y)};
}

REGISTER(QvTool::AdjustPolygonCollider2D)
REGISTER(QvTool::UIAdjustBoxCollider2D)

}  // namespace QvTool
