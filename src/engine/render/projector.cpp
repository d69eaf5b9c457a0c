/*
 * Enabled projectors stand in a shared list, and Projections turns each into a map from scene
 * points to texture coordinates, with its tint and ignored layers. One without a "_ShadowTex" is
 * passed over.
 */
#include "engine/render/projector.h"

#include "engine/names/register.h"
#include "engine/render/sprite.h"

namespace engine {

static std::vector<const Projector*> projectors;
void Projector::OnEnable() { projectors.push_back(this); }
void Projector::OnDisable() { std::erase(projectors, this); }

std::vector<std::pair<LayerMask, Thrown>> Projections() {
    std::vector<std::pair<LayerMask, Thrown>> all;
    for (auto* projector : projectors) {
        auto& material = projector->material.Get();
        auto found = material.textures.find("_ShadowTex");
        if (found == material.textures.end() || !found->second) continue;
        auto& picture = *found->second;
        picture.Repeat();  // on a shared page, its neighbours would be thrown, too
        auto& uv = picture.Uv();
        // At size 5, a picture twice as wide as high covers 20 x 10 units.
        Vec2 whole = Vec2{picture.size.x / picture.size.y, 1} * (2 * projector->size);
        auto on = [&](Vec3 scenePoint) {
            auto part = projector->object().ToLocal(scenePoint).xy() / whole + Vec2{0.5f, 0.5f};
            return Vec2{uv.x + part.x * uv.width, uv.y + (1 - part.y) * uv.height};
        };
        auto origin = on({});
        // The map is linear, so the origin and one step along x and y describe it.
        Thrown thrown{picture.Page(), on({1, 0, 0}) - origin, on({0, 1, 0}) - origin, origin,
                      material.GetColour("_Color")};
        all.emplace_back(projector->ignored, thrown);
    }
    return all;
}

REGISTER(engine::Projector)

}  // namespace engine
