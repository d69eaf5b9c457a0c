/*
 * Keeps objects in their tree: finds them by path, orders siblings, moves them between parents and
 * adds components. An object is owned by the list that Siblings() picks, its parent's children or
 * the roots of its scene, so `parent` and `home` must agree with that list. Changes of place raise
 * the world's tree version, which makes SceneOrder() number anew. Changes of activity, and new
 * components, go to World::Settle, which runs the hooks; those may change the tree again before
 * the call returns.
 */
#include "engine/object/object.h"

#include "engine/object/world.h"

namespace engine {

std::vector<std::unique_ptr<Object>>& Object::Siblings() const { return parent ? parent->children : home->roots; }

Scene& Object::scene() const {
    auto* top = this;
    while (top->parent) top = top->parent;
    return *top->home;
}

std::vector<Ref<Object>> Object::ChildList() const {
    std::vector<Ref<Object>> list;
    for (auto& child : children) list.push_back(*child);
    return list;
}

/// The object itself, or one below it: the path begins with its own name.
static Object* From(Object& object, std::string_view path) {
    // "Panel/Title" must match "Panel" here and leaves "Title" for the children; without a slash
    // the whole path is the name.
    auto end = path.find('/');
    if (object.name != path.substr(0, end)) return nullptr;
    return end == path.npos ? &object : object.Child(path.substr(end + 1));
}

// Goes on to the next child when the rest of a path fails, so of two children named "Panel" the
// one that has a "Title" is found.
Object* Object::Child(std::string_view path) const {
    for (auto& child : children)
        if (auto* found = From(*child, path)) return found;
    return nullptr;
}

/// Wherever the path begins there; below comes before the object itself.
static Object* In(Object& object, std::string_view path) {
    if (auto* child = object.Child(path)) return child;
    for (auto& child : object.Children())
        if (auto* found = In(*child, path)) return found;
    return From(object, path);
}

Object* Object::Near(std::string_view path) const {
    // Widens the circle one ancestor at a time, so the nearest match wins over one of the same
    // name further off.
    for (auto* around = const_cast<Object*>(this); around; around = around->parent)
        if (auto* found = In(*around, path)) return found;
    for (auto& root : scene().roots)
        if (auto* found = In(*root, path)) return found;
    return nullptr;
}

int Object::SiblingIndex() const {
    auto& siblings = Siblings();
    return int(std::ranges::find(siblings, this, &std::unique_ptr<Object>::get) - siblings.begin());
}

void Object::SetSiblingIndex(int wanted) {
    if (dying) return;  // soon it has no place any more
    auto& siblings = Siblings();
    auto from = siblings.begin() + SiblingIndex();
    // Numbers out of range mean the first or last place. Of A B C D, moving B to 3 gives A C D B,
    // and moving D to 1 gives A D B C.
    auto to = siblings.begin() + std::clamp(wanted, 0, int(siblings.size()) - 1);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    world.treeVersion++;
}

std::uint32_t Object::SceneOrder() const {
    // Numbers all scenes in one go, and again only after the tree version has changed; until then
    // a call just reads the stored number.
    if (std::exchange(world.numbered, world.treeVersion) != world.treeVersion) {
        std::uint32_t next = 0;
        auto number = [&](auto& self, const Object& object) -> void {
            object.sceneOrder = next++;
            for (auto& child : object.children) self(self, *child);
        };
        for (auto& scene : world.scenes)
            for (auto& root : scene->roots) number(number, *root);
    }
    return sceneOrder;
}

bool Object::IsWithin(const Object& ancestor) const {
    for (auto* object = this; object; object = object->parent)
        if (object == &ancestor) return true;
    return false;
}

void Object::SetParent(Object* wanted, bool keepWorldPose) {
    if (wanted == parent || dying) return;
    // Both tests come before any change, so a throw leaves the tree as it was. IsWithin() counts
    // the object itself, so it can't become its own parent either.
    for (auto* above = wanted; above; above = above->parent)
        if (!Alive(above->id())) throw MissingReference(typeid(Object), true);
    if (wanted && wanted->IsWithin(*this))
        throw std::invalid_argument(name + " can't become a child of its own descendant");
    // Read now, because all of these are worked out through the parent that is about to change.
    auto position = Position();
    auto rotation = Rotation();
    auto scale = Scale();
    bool wasActive = ActiveInScene();

    auto& scene = this->scene();
    auto& siblings = Siblings();
    auto place = siblings.begin() + SiblingIndex();
    // Taken out before the erase, which would otherwise destroy the object.
    auto self = std::move(*place);
    siblings.erase(place);
    // Both must be set before the next Siblings(), which reads them to choose the new list.
    parent = wanted;
    home = wanted ? nullptr : &scene;
    Siblings().push_back(std::move(self));
    world.treeVersion++;

    MarkMoved();
    if (keepWorldPose) {
        auto above = parent ? parent->Scale() : Vec3{1, 1, 1};
        // A scene scale of 2 under a parent of scale 4 becomes 0.5 locally; a flat parent axis
        // gives 0.
        auto divided = [](float a, float b) { return b == 0 ? 0 : a / b; };
        SetLocalScale({divided(scale.x, above.x), divided(scale.y, above.y), divided(scale.z, above.z)});
        // Skipped when nothing differs, as setting a rotation forgets the angles as they were
        // written.
        if (rotation != Rotation()) SetRotation(rotation);
        SetPosition(position);
    }
    if (wasActive != ActiveInScene()) world.Settle(*this);
}

bool Object::ActiveInScene() const {
    // One inactive ancestor is enough for false; at the root, the scene has the last word.
    for (auto* object = this;; object = object->parent) {
        if (!object->active) return false;
        if (!object->parent) return object->home->live;
    }
}

void Object::SetActive(bool value) {
    if (active == value || dying) return;
    active = value;
    world.Settle(*this);
}

Component& Object::Add(const Type& type) {
    if (!type.create) throw std::invalid_argument(type.name + " is abstract");
    // Missing needs are added and settled first, each with its own needs, so they are in place
    // before this component is made.
    for (auto* need : type.needs) {
        auto has = [&](auto& part) { return part->type().Is(*need); };
        if (std::ranges::none_of(components, has)) Add(Type::Of(*need));
    }
    auto& part = *static_cast<Component*>(type.create());
    world.Adopt(part, *this, type);
    world.Settle({&part});
    return part;
}

}  // namespace engine
