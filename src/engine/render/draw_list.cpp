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
    if (!batches.empty())
        if (auto& last = batches.back(); last.texture == texture && last.blend == blend && last.clip == clip)
            return last;
    return batches.emplace_back(Batch{texture, blend, clip, std::uint32_t(indices.size()), 0});
}

void DrawList::Add(TextureId texture, const Quad& quad, const Look& look, Blend blend) {
    auto& batch = BatchFor(texture, blend);
    auto base = std::uint32_t(vertices.size());
    std::array<std::uint8_t, 4> bytes{Byte(look.grey), Byte(1 - look.fade), 0, 0};
    auto emission = PackEmission(look.emission);
    vertices.resize(base + 4);
    auto* vertex = &vertices[base];
    for (int i = 0; i < 4; i++) *vertex++ = {quad.at[i], quad.uv[i], quad.colour, bytes, emission};
    auto end = indices.size();
    indices.resize(end + 6);
    std::uint32_t corners[] = {base, base + 1, base + 2, base, base + 2, base + 3};
    std::copy(std::begin(corners), std::end(corners), &indices[end]);
    batch.count += 6;
}

void DrawList::Add(TextureId texture, std::span<const Vertex> mesh, std::span<const std::uint32_t> triangles,
                   Blend blend) {
    auto& batch = BatchFor(texture, blend);
    auto base = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), mesh.begin(), mesh.end());
    for (auto index : triangles) indices.push_back(base + index);
    batch.count += std::uint32_t(triangles.size());
}

void DrawList::Clear() {
    vertices.clear();
    indices.clear();
    batches.clear();
    clip.reset();
}

}  // namespace engine
