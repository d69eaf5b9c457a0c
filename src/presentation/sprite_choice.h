#pragma once
#include "engine/data/assets.h"
#include "engine/render/sprite_renderer.h"

/// Pictures to choose from.
namespace QvTool {

/// Shows one of several pictures by chance: no two snowmen look alike.
class SprRenderRandomSprite : public Component {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;  ///< By default the first of its object and below.
    std::vector<std::shared_ptr<engine::Sprite>> sprites;
    void Use(int index);
    void SetUpDefaults() override { spriteRenderer = object().GetBelow<engine::SpriteRenderer>(engine::Search::All); }
    void OnFirstFrame() override;
    DESCRIBE(SprRenderRandomSprite, (Component), (spriteRenderer, sprites, Use))
};

/// Pictures under a name.
struct SpriteGroup {
    std::string groupName;
    std::vector<std::shared_ptr<engine::Sprite>> sprites;
    DESCRIBE(SpriteGroup, (), (groupName, sprites))
};

/// Several such groups, say the frames of one animation for each digit. None where there is no such group.
struct SpriteCollection {
    using Sprites = const std::vector<std::shared_ptr<engine::Sprite>>*;
    std::vector<SpriteGroup> spriteGroups;
    Sprites GetSprites(std::string_view name) const;
    Sprites GetSprites(int index) const;
    DESCRIBE(SpriteCollection, (), (spriteGroups))
};

/// The same in a file of its own, for several scenes.
class SObj_SpriteCollection : public engine::DataAsset {
public:
    SpriteCollection spriteCollection;
    SpriteCollection::Sprites GetSprites(std::string_view name) const { return spriteCollection.GetSprites(name); }
    SpriteCollection::Sprites GetSprites(int index) const { return spriteCollection.GetSprites(index); }
    DESCRIBE(SObj_SpriteCollection, (engine::DataAsset), (spriteCollection))
};

}  // namespace QvTool
