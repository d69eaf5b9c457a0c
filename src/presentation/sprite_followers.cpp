/*
 * Stretches and turns a picture so that it spans the way between two points. Each late update
 * places the start, compares both ends with the last ones and only then sets angle and length.
 */
#include "presentation/sprite_followers.h"

#include "engine/names/register.h"

namespace QvTool {

/// Written sizes begin with the authored one.
static engine::Vec2 SizeOf(const engine::SpriteRenderer& picture) {
    // A zero size counts as not yet written, so the picture's own bounds stand in.
    return picture.size == engine::Vec2{} ? picture.LocalBounds().Size() : picture.size;
}

float SpriteRendererConnecter::totalLength() const {
    if (!source) return 0;
    auto scale = source->object().Scale();
    auto size = SizeOf(*source);
    return mode == Axis::Height ? scale.y * size.y : scale.x * size.x;
}
void SpriteRendererConnecter::SetTotalLength(float length) {
    if (!source) return;
    auto scale = source->object().Scale();
    auto size = SizeOf(*source);
    // Undoes the scale that totalLength multiplies in: length 6 at scale 2 gives size 3. A zero
    // scale gives 0 instead of a division by zero.
    auto part = [length](float side) { return side == 0 ? 0 : length / side; };
    source->size = mode == Axis::Height ? engine::Vec2{size.x, part(scale.y)} : engine::Vec2{part(scale.x), size.y};
}

void SpriteRendererConnecter::OnLateUpdate() {
    if (!source || !endFollow) return;
    auto& picture = source->object();
    if (startFollow) picture.SetPosition(startFollow->Position());
    auto start = picture.Position(), end = endFollow->Position();
    if (Near(start, preStartPos) && Near(end, preEndPos)) return;
    preStartPos = start;
    preEndPos = end;
    auto way = end - start;
    float angle = engine::Degrees(std::atan2(way.y, way.x));
    // Height runs along the picture's y axis, hence the quarter turn less: a way straight up has
    // 90 degrees and needs no rotation.
    picture.SetAngles({0, 0, mode == Axis::Height ? angle - 90 : angle});
    SetTotalLength(Length(way));
}

REGISTER(QvTool::FollowSprRendColor)
REGISTER(QvTool::SpriteRendererConnecter)

}  // namespace QvTool
