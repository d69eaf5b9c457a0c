#pragma once
#include "presentation/sprite_set.h"

/// One colour for all pictures of its object and below, from clips, fades and authors.
class Sprite2dGroupColor : public SpriteSet {
public:
    engine::Colour color;
    bool updateColor = false;  ///< Off, it changes nothing.

    void SetColor(engine::Colour);  ///< At once.

    void OnEnable() override;
    void OnLateUpdate() override { DoUpdate(); }

protected:
    std::vector<Ref<engine::SpriteRenderer>> Gather() override;  ///< Only those that are there to be seen.

private:
    void DoUpdate();
    engine::Colour mCol{0, 0, 0, 0};  // as last applied
    DESCRIBE(Sprite2dGroupColor, (SpriteSet), (color, updateColor, SetColor))
};

/// One size for all of them.
class Sprite2dGroupScale : public SpriteSet {
public:
    engine::Vec3 scale{1, 1, 1};
    void SetScale(engine::Vec3 wanted) { scale = wanted; }  ///< With the next frame.

    void OnEnable() override;
    void OnLateUpdate() override;

private:
    engine::Vec3 mSca;  // as last applied
    DESCRIBE(Sprite2dGroupScale, (SpriteSet), (scale, SetScale))
};

/// One picture for all of them.
class Sprite2dSetSpriteGroup : public SpriteSet {
public:
    std::shared_ptr<engine::Sprite> spriteTex;
    void SetSprite() { SetToSprite(spriteTex); }
    void SetToSprite(std::shared_ptr<engine::Sprite>);
    DESCRIBE(Sprite2dSetSpriteGroup, (SpriteSet), (spriteTex, SetSprite, SetToSprite))
};

/// One colour or material for some pictures, by wiring.
class SpriteGroup : public Component {
public:
    std::vector<Ref<engine::SpriteRenderer>> renderers;  ///< By default all of its object and below.
    std::shared_ptr<engine::Material> material;

    void Init();
    void SetChildrenRenderersColor(engine::Colour);
    void ReplaceMaterial();
    void SetTransparent() { SetChildrenRenderersColor({255, 255, 255, 0}); }
    void SetOrigin() { SetChildrenRenderersColor({255, 255, 255, 255}); }

    void OnCreate() override { Init(); }
    DESCRIBE(SpriteGroup, (Component),
             (renderers, material, SetChildrenRenderersColor, ReplaceMaterial, SetTransparent, SetOrigin))
};
