#include "engine/render/draw_list.h"

namespace engine {

static std::uint8_t Byte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

std::array<std::uint8_t, 4> Bytes(const Colour& c) { return {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)}; }

/// Three parts of up to 1024 in four bytes: the parts relative to a common power of two, and that power.
static std::array<std::uint8_t, 4> PackEmission(const Colour& c) {
    float strongest = std::max({c.r, c.g, c.b});
    if (strongest <= 0) return {};
    int power = std::clamp(int(std::ceil(std::log2(strongest))), -16, 16);
    float scale = std::ldexp(1.0f, -power);
    return {Byte(c.r * scale), Byte(c.g * scale), Byte(c.b * scale), std::uint8_t(power + 128)};
}

DrawList::Batch& DrawList::BatchFor(TextureId texture, Blend blend) {
    if (batches.size() > recorded)
        if (auto& last = batches.back(); last.texture == texture && last.blend == blend && last.clip == clip)
            return last;
    return batches.emplace_back(Batch{texture, blend, clip, std::uint32_t(indices.size()), 0});
}

void DrawList::Add(TextureId texture, const Quad& quad, const Look& look, Blend blend) {
    std::array<std::uint8_t, 4> bytes{Byte(look.grey), Byte(1 - look.fade), 0, 0};
    auto emission = PackEmission(look.emission);
    std::array<Vertex, 4> corners;
    for (int i = 0; i < 4; i++) corners[i] = {quad.at[i], quad.uv[i], quad.colour, bytes, emission};
    static constexpr std::uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
    Add(texture, corners, triangles, blend);
}

void DrawList::Add(TextureId texture, std::span<const Vertex> mesh, std::span<const std::uint32_t> triangles,
                   Blend blend) {
    auto& batch = BatchFor(texture, blend);
    auto base = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), mesh.begin(), mesh.end());
    for (auto index : triangles) indices.push_back(base + index);
    batch.count += std::uint32_t(triangles.size());
}

DrawList::Part DrawList::Record(const std::function<void()>& paint) {
    Part part{std::uint32_t(vertices.size()), 0, std::uint32_t(batches.size()), 0, {}};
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

void DrawList::Add(const DrawList& from, const Part& part) {
    auto shift = std::uint32_t(vertices.size()) - part.vertex;
    vertices.insert(vertices.end(), from.vertices.begin() + part.vertex, from.vertices.begin() + part.vertexEnd);
    for (auto i = part.batch; i < part.batchEnd; i++) {
        auto& one = from.batches[i];
        clip = one.clip;
        BatchFor(one.texture, one.blend).count += one.count;
        for (auto index = one.first; index < one.first + one.count; index++)
            indices.push_back(from.indices[index] + shift);
    }
}

void DrawList::Clear() {
    vertices.clear();
    indices.clear();
    batches.clear();
    clip.reset();
    recorded = 0;
}

}  // namespace engine
