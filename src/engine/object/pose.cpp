// Where an object is. A write marks its subtree as moved; a read refreshes what it needs, and nothing else does any
// work.
#include "engine/object/object.h"

namespace engine {

void Object::MarkMoved() {
    if (moved) return;
    moved = true;
    for (auto& child : children) child->MarkMoved();
}

const Affine& Object::Place() const {
    if (!moved) return place;
    place = local.In(parent ? parent->Place() : Affine{});
    moved = false;
    return place;
}

void Object::SetLocalPosition(Vec3 position) {
    local.position = position;
    MarkMoved();
}

void Object::SetLocalScale(Vec3 scale) {
    local.scale = scale;
    MarkMoved();
}

void Object::SetLocalRotation(Quaternion rotation) {
    local.rotation = rotation;
    anglesKnown = false;
    MarkMoved();
}

void Object::SetLocalAngles(Vec3 degrees) {
    SetLocalRotation(Quaternion::FromAngles(degrees));
    angles = {Turn(degrees.x), Turn(degrees.y), Turn(degrees.z)};
    anglesKnown = true;
}

Vec3 Object::LocalAngles() const { return anglesKnown ? angles : local.rotation.Angles(); }

/// A turn as it looks from outside a space of that scale: a mirror has it go the other way round. The same call
/// undoes it.
static Quaternion Mirrored(Quaternion turn, Vec3 scale) {
    auto sign = [](float a, float b) { return (a < 0) == (b < 0) ? 1.0f : -1.0f; };
    return {turn.x * sign(scale.y, scale.z), turn.y * sign(scale.x, scale.z), turn.z * sign(scale.x, scale.y), turn.w};
}

Quaternion Object::Rotation() const {
    auto turn = local.rotation;
    for (auto* above = parent; above; above = above->parent)
        turn = above->local.rotation * Mirrored(turn, above->local.scale);
    return turn;
}

Vec3 Object::Angles() const {
    auto rotation = Rotation();
    return rotation == local.rotation ? LocalAngles() : rotation.Angles();
}

void Object::SetRotation(Quaternion rotation) {
    SetLocalRotation(parent ? Mirrored(parent->Rotation().Inverse() * rotation, parent->Scale()) : rotation);
}

void Object::SetAngles(Vec3 degrees) {
    SetLocalAngles(degrees);
    if (auto wanted = local.rotation; Rotation() != wanted) SetRotation(wanted);
}

Vec3 Object::Scale() const { return parent ? parent->Scale() * local.scale : local.scale; }

void Object::SetPosition(Vec3 position) { SetLocalPosition(parent ? parent->ToLocal(position) : position); }

/// From the parent's space into its own, one level at a time: a flat axis gives 0 instead of spoiling the others.
Vec3 Object::Undo(Vec3 inParent, bool isPoint) const {
    auto turned = local.rotation.Inverse() * (isPoint ? inParent - local.position : inParent);
    auto divided = [](float a, float b) { return b == 0 ? 0 : a / b; };
    return {divided(turned.x, local.scale.x), divided(turned.y, local.scale.y), divided(turned.z, local.scale.z)};
}

Vec3 Object::ToLocal(Vec3 scenePoint) const { return Undo(parent ? parent->ToLocal(scenePoint) : scenePoint, true); }

Vec3 Object::DirectionToLocal(Vec3 direction) const {
    return Undo(parent ? parent->DirectionToLocal(direction) : direction, false);
}

}  // namespace engine
