/*
 * Picks a picture at random for a renderer, and looks up groups of pictures by name or index.
 */
#include "presentation/sprite_choice.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/names/register.h"

namespace QvTool {

void SprRenderRandomSprite::OnFirstFrame() {
    if (!spriteRenderer) SetUpDefaults();
    // With an empty list the renderer keeps the picture it has.
    if (!sprites.empty()) Use(engine::random.Range(0, int(sprites.size())));
}
void SprRenderRandomSprite::Use(int index) {
    // An index outside the list throws, a negative one too, as it turns into a huge unsigned
    // number.
    if (spriteRenderer) spriteRenderer->sprite = sprites.at(std::size_t(index));
}

SpriteCollection::Sprites SpriteCollection::GetSprites(std::string_view name) const {
    // Of several groups with the same name the first one wins. The result points into the
    // collection, so it holds only as long as the groups aren't changed.
    auto found = std::ranges::find(spriteGroups, name, &SpriteGroup::groupName);
    return found == spriteGroups.end() ? nullptr : &found->sprites;
}
SpriteCollection::Sprites SpriteCollection::GetSprites(int index) const {
    if (index >= 0 && index < int(spriteGroups.size())) return &spriteGroups[std::size_t(index)].sprites;
    engine::LogWarning(fmt::format("Index <{}> out of the lenght {}!", index, spriteGroups.size()));
    return nullptr;
}

REGISTER(QvTool::SprRenderRandomSprite)
REGISTER(QvTool::SObj_SpriteCollection)

}  // namespace QvTool
