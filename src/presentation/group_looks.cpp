/*
 * Spreads one colour, size, sprite or material over a set of pictures. The colour and size groups
 * remember what they applied last and touch the pictures only when the wanted value differs, so a
 * clip may simply write the public field and the late update carries it out. The sprite and
 * material setters remember nothing and write whenever they are called.
 */
#include "presentation/group_looks.h"

#include "engine/names/register.h"

// ---- colour ---------------------------------------------------------------------------------------------------------

static bool Near(const engine::Colour& a, const engine::Colour& b) {
    auto square = [](float difference) { return difference * difference; };
    // The squared distance over all four channels is held against a squared limit, which saves the
    // root.
    return square(a.r - b.r) + square(a.g - b.g) + square(a.b - b.b) + square(a.a - b.a) < engine::nearSquared;
}

std::vector<Ref<engine::SpriteRenderer>> Sprite2dGroupColor::Gather() {
    return object().GetAllBelow<engine::SpriteRenderer>();
}
void Sprite2dGroupColor::OnEnable() {
    // The first picture speaks for all. If that entry is empty, mCol stays as it was.
    if (!sprite.empty() && sprite.front()) mCol = sprite.front()->colour;
}
void Sprite2dGroupColor::SetColor(engine::Colour wanted) {
    color = wanted;
    DoUpdate();
}
void Sprite2dGroupColor::DoUpdate() {
    // A colour set while updateColor is off is not lost: it still differs from mCol, so the first
    // late update after switching on applies it.
    if (!updateColor || Near(color, mCol)) return;
    mCol = color;
    ForEachPicture([this](auto& one) { one.colour = color; });
}

// ---- size -----------------------------------------------------------------------------------------------------------

void Sprite2dGroupScale::OnEnable() {
    // Here empty entries are passed over until a picture is found.
    auto first = std::ranges::find_if(sprite, [](auto& one) { return bool(one); });
    if (first != sprite.end()) mSca = (*first)->object().LocalScale();
}
void Sprite2dGroupScale::OnLateUpdate() {
    if (Near(scale, mSca)) return;
    mSca = scale;
    ForEachPicture([this](auto& one) { one.object().SetLocalScale(scale); });
}

// ---- picture and material -------------------------------------------------------------------------------------------

void Sprite2dSetSpriteGroup::SetToSprite(std::shared_ptr<engine::Sprite> wanted) {
    ForEachPicture([&](auto& one) { one.sprite = wanted; });
}

void SpriteGroup::Init() {
    if (renderers.empty()) renderers = object().GetAllBelow<engine::SpriteRenderer>(engine::Search::All);
}
void SpriteGroup::SetChildrenRenderersColor(engine::Colour colour) {
    for (auto& one : renderers)
        if (one) one->colour = colour;
}
void SpriteGroup::ReplaceMaterial() {
    for (auto& one : renderers)
        if (one && material) one->material.Set(material);
}

REGISTER(Sprite2dGroupColor)
REGISTER(Sprite2dGroupScale)
REGISTER(Sprite2dSetSpriteGroup)
REGISTER(SpriteGroup)
