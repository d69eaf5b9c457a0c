#include "engine/render/projector.h"

#include <ranges>

#include "engine/names/register.h"
#include "engine/render/drawable.h"
#include "engine/render/sprite.h"

namespace engine {

static std::vector<const Projector*> projectors;
void Projector::OnEnable() { projectors.push_back(this); }
void Projector::OnDisable() { std::erase(projectors, this); }

std::multimap<const Drawable*, const Projector*> Projections(std::span<const Painted> sorted) {
    std::multimap<const Drawable*, const Projector*> after;
    for (auto* projector : projectors)
        for (auto& [drawable, picture] : std::views::reverse(sorted)) {
            if (projector->ignored.Contains(drawable->object().layer)) continue;
            after.emplace(drawable, projector);
            break;
        }
    return after;
}

void Projector::Paint(DrawList& list) const {
    auto& textures = material.Get().textures;
    auto picture = textures.find("_ShadowTex");
    if (picture == textures.end() || !picture->second) return;
    auto& shown = *picture->second;
    Vec2 half{size * shown.size.x / shown.size.y, size};
    Quad quad{{}, Quad::Picture(shown.Uv()), Bytes(material.Get().GetColour("_Color"))};
    auto corners = Quad::Corners(Rect::Between(-half, half));
    for (int i = 0; i < 4; i++) quad.at[i] = object().ToScene(corners[i]).xy();
    list.Add(shown.Page(), quad);
}

REGISTER(engine::Projector)

}  // namespace engine
