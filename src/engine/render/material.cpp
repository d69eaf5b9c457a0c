/*
 * Keeps the values with which things are drawn, and shares them until someone writes. Slots hold
 * shared assets; Own swaps the asset for a copy on the first write, and the copy remembers its
 * origin. A slot is never without a material, since Plain stands in for none. Files ending in
 * .material.json are read into assets by ReadMaterial.
 */
#include "engine/render/material.h"

#include <filesystem>

#include "engine/data/reader.h"
#include "engine/names/register.h"
#include "engine/render/sprite.h"

namespace engine {

float ShaderValues::GetFloat(std::string_view name, float otherwise) const {
    auto found = floats.find(name);
    return found == floats.end() ? otherwise : found->second;
}

Colour ShaderValues::GetColour(std::string_view name, Colour otherwise) const {
    auto found = colours.find(name);
    return found == colours.end() ? otherwise : found->second;
}

/// The offset runs up, the picture's own y down.
Rect Material::PartOf(Sprite* picture) const {
    auto a = offset, b = offset + scale;
    bool runsOver = std::min({a.x, a.y, b.x, b.y}) < -0.001f || std::max({a.x, a.y, b.x, b.y}) > 1.001f;
    if (picture && runsOver) picture->Repeat();
    auto uv = picture ? picture->Uv() : Rect{0, 0, 1, 1};
    // Offset.y 0 and scale.y 0.25 start at 0.75 of the height, which is the lowest quarter.
    return {uv.x + offset.x * uv.width, uv.y + (1 - offset.y - scale.y) * uv.height, uv.width * scale.x,
            uv.height * scale.y};
}

std::shared_ptr<Material> Material::Copy() const {
    auto copy = std::make_shared<Material>(*this);
    // A copy of a copy has already taken over the first asset as its origin. For an asset,
    // shared_from_this needs a shared_ptr to own it.
    if (!origin) copy->origin = shared_from_this();
    copies++;
    return copy;
}

static const std::shared_ptr<Material>& Plain() {
    static auto plain = std::make_shared<Material>();
    return plain;
}

MaterialSlot::MaterialSlot() : material(Plain()) {}
// Copies are duplicated, so that writing through one slot leaves the other alone; assets stay
// shared.
MaterialSlot::MaterialSlot(const MaterialSlot& other)
    : material(other.material->IsCopy() ? other.material->Copy() : other.material) {}
MaterialSlot& MaterialSlot::operator=(const MaterialSlot& other) {
    material = MaterialSlot(other).material;
    return *this;
}

Material& MaterialSlot::Own() {
    if (!material->IsCopy()) material = material->Copy();
    return *material;
}

void MaterialSlot::Set(std::shared_ptr<Material> wanted) { material = wanted ? std::move(wanted) : Plain(); }

void MaterialSlot::Walk(Archive& archive) {
    auto wanted = std::static_pointer_cast<Material>(archive.Asset(material, typeid(Material)));
    if (wanted != material) Set(wanted);
}

static std::shared_ptr<void> ReadMaterial(const std::string& path) {
    auto root = ReadJson(path);
    if (!root) return nullptr;
    auto material = std::make_shared<Material>();
    material->name = std::filesystem::path(path).filename().string();
    // Cuts at the first dot: stone.material.json becomes stone. Without a dot, resize would throw.
    material->name.resize(material->name.find('.'));
    Reader reader(path, *root);
    reader.Fill(material.get(), TypeOf<Material>(), {"keywords"});
    // Not among the described fields, so read apart; the set drops duplicates.
    if (reader.Enter("keywords")) {
        std::vector<std::string> words;
        Walk(reader, words);
        material->keywords = {words.begin(), words.end()};
    }
    return material;
}
static const bool UNNAMED = AddAssetKind(typeid(Material), {"", {".material.json"}, ReadMaterial, false});

}  // namespace engine
