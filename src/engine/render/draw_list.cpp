/*
 * Collects triangles in shared vertex and index arrays and cuts them into batches wherever the
 * drawing state changes. Record notes which stretch a painter filled; the Add that takes a part
 * copies such a stretch into another list, so parts can be put in a new order and neighbours with
 * equal state joined again.
 */
#include "engine/render/draw_list.h"

namespace engine {

// The added half rounds to the nearest step: 0.5 gives 128.
static std::uint8_t Byte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

std::array<std::uint8_t, 4> Bytes(const Colour& c) { return {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)}; }

// Joins the last batch if its state is equal; `thrown` is compared by address. Call it before
// pushing indices, because a new batch starts at their current end.
DrawList::Batch& DrawList::BatchFor(TextureId texture, const Look& look, Blend blend) {
    if (batches.size() > recorded)
        if (auto& last = batches.back();
            last.texture == texture && last.blend == blend && last.look == look && last.clip == clip &&
            last.thrown == thrown)
            return last;
    return batches.emplace_back(Batch{texture, blend, look, clip, std::uint32_t(indices.size()), 0, thrown});
}

void DrawList::Add(TextureId texture, const Quad& quad, const Look& look, Blend blend) {
    std::array<Vertex, 4> corners;
    for (int i = 0; i < 4; i++) corners[i] = {quad.at[i], quad.uv[i], quad.colour};
    static constexpr std::uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
    Add(texture, corners, triangles, look, blend);
}

void DrawList::Add(TextureId texture, std::span<const Vertex> mesh, std::span<const std::uint32_t> triangles,
                   const Look& look, Blend blend) {
    auto& batch = BatchFor(texture, look, blend);
    auto base = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), mesh.begin(), mesh.end());
    for (auto index : triangles) indices.push_back(base + index);
    batch.count += std::uint32_t(triangles.size());
}

DrawList::Part DrawList::Record(const std::function<void()>& paint) {
    Part part{std::uint32_t(vertices.size()), 0, std::uint32_t(batches.size()), 0, {}, {}};
    // Closes the earlier batches, so that the part begins with a batch of its own even if the
    // texture is the same.
    recorded = batches.size();
    paint();
    part.vertexEnd = std::uint32_t(vertices.size());
    part.batchEnd = std::uint32_t(batches.size());
    if (part.vertex == part.vertexEnd) return part;
    Vec2 low = vertices[part.vertex].at, high = low;
    for (auto i = part.vertex; i < part.vertexEnd; i++) {
        auto at = vertices[i].at;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    part.area = Rect::Between(low, high);
    return part;
}

void DrawList::Add(const DrawList& from, const Part& part, const Thrown* onto) {
    thrown = onto;
    // This may wrap below zero and still comes out right: with part.vertex at 100 and 40 vertices
    // here, index 100 becomes 40.
    auto shift = std::uint32_t(vertices.size()) - part.vertex;
    vertices.insert(vertices.end(), from.vertices.begin() + part.vertex, from.vertices.begin() + part.vertexEnd);
    for (auto i = part.batch; i < part.batchEnd; i++) {
        auto& one = from.batches[i];
        // The part's clip replaces that of the batch; the two are not intersected.
        clip = part.clip ? part.clip : one.clip;
        BatchFor(one.texture, one.look, one.blend).count += one.count;
        for (auto index = one.first; index < one.first + one.count; index++)
            indices.push_back(from.indices[index] + shift);
    }
    // A clip set through Clip before this call is gone too.
    clip.reset();
    thrown = nullptr;
}

void DrawList::Clear() {
    vertices.clear();
    indices.clear();
    batches.clear();
    clip.reset();
    recorded = 0;
}

}  // namespace engine
