// Copies of live objects and of templates. References inside the tree point into the copy, references to others stay;
// value records are copied deep, shared assets by reference. Listeners, routines and timers stay with the original.
#include "engine/names/type.h"
#include "engine/object/world.h"

namespace engine {

// First pass: builds the tree and notes the twin of each object and component. Component fields
// wait, since they may refer to parts that aren't made yet.
Object& World::Twin(const Object& source, Object* parent, std::unordered_map<const Entity*, Entity*>& twins) {
    Object& copy = NewObject(source.name, parent);
    copy.tag = source.tag;
    copy.layer = source.layer;
    copy.active = source.active;
    copy.local = source.local;
    copy.angles = source.angles;
    copy.anglesKnown = source.anglesKnown;
    twins[&source] = &copy;
    for (auto& part : source.components) {
        auto& twin = *static_cast<Component*>(part->type().create());
        Adopt(twin, copy, part->type());
        twins[part.get()] = &twin;
    }
    for (auto& child : source.children) Twin(*child, &copy, twins);
    return copy;
}

Object& World::Copy(const Object& source, Object* parent) {
    // A copy placed inside its own source would add to the children that Twin is still walking.
    if (parent && parent->IsWithin(source)) throw std::invalid_argument(source.name + " can't hold a copy of itself");
    struct : Archive {
        std::unordered_map<const Entity*, Entity*> twins;
        // Null and anything outside the tree have no twin, so such references stay as they are.
        Entity* Target(Entity* old, const std::type_info&) override {
            auto twin = twins.find(old);
            return twin == twins.end() ? old : twin->second;
        }
        using Archive::Value;
        void Value(std::any& value) override {
            // Only a Ref<Object> inside the any is re-aimed; other contents stay as copied.
            if (auto* object = std::any_cast<Ref<Object>>(&value))
                *object = dynamic_cast<Object*>(Target(object->Get(), typeid(Object)));
        }
    } aim;
    auto& copy = Twin(source, parent, aim.twins);
    for (auto& [from, to] : aim.twins) {
        auto* original = dynamic_cast<const Component*>(from);
        if (!original) continue;
        void* target = static_cast<Component*>(to);
        void* values = const_cast<Component*>(original);
        // `fields` lists only what one class adds, so the bases are climbed as well.
        for (auto* type = &original->type(); type; type = type->base)
            for (auto& field : type->fields) {
                field.type->copy(field.in(target), field.in(values));
                // Walks the value just copied, so the original keeps its own references.
                field.type->walk(aim, field.in(target));
            }
    }
    // Comes last, when all fields are filled and re-aimed.
    Settle(copy);
    return copy;
}

}  // namespace engine
