#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/pose.h"
#include "engine/names/type.h"
#include "engine/object/component.h"

namespace engine {

struct Scene;

enum class Search { ActiveOnly, All };

/// A thing in a scene: a name, a place among others, a pose, and the components that make it what it is.
class Object : public Entity {
public:
    std::string name;
    std::string tag;
    int layer = 0;  ///< 0 to 31

    // Family. Child order is draw order, hit order and the order of saved texts.
    Object* Parent() const { return parent; }
    const std::vector<std::unique_ptr<Object>>& Children() const { return children; }
    std::vector<Ref<Object>> ChildList() const;  ///< For walks during which children may come, go or move.
    Object* Child(std::string_view path) const;  ///< A descendant by its path of names: "Panel/Title".
    Object* Near(std::string_view path) const;   ///< Below it, else around it, else anywhere in its scene.
    int SiblingIndex() const;
    void SetSiblingIndex(int);                           ///< Taken out, then put in at that place.
    void SetParent(Object*, bool keepWorldPose = true);  ///< None: to the top of its scene.
    bool IsWithin(const Object& ancestor) const;         ///< Also true for itself.
    Scene& scene() const;
    std::uint32_t SceneOrder() const;  ///< Its place when all scenes are walked depth first.

    // Activity.
    bool Active() const { return active; }  ///< Its own switch.
    bool ActiveInScene() const;             ///< Itself and all ancestors.
    void SetActive(bool);

    // Components.
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }
    Component& Add(const Type&);
    template<class T>
    T& Add() {
        return static_cast<T&>(Add(Type::Of<T>()));
    }
    template<class T>
    Ref<T> Get() const;  ///< The first of that kind; any class or interface will do.
    template<class T>
    Ref<T> GetOrAdd() {
        auto found = Get<T>();
        return found ? found : Ref<T>(Add<T>());
    }
    template<class T>
    std::vector<Ref<T>> GetAll() const;
    template<class T>
    Ref<T> GetBelow(Search = Search::ActiveOnly) const;  ///< Itself, then its descendants, depth first.
    template<class T>
    std::vector<Ref<T>> GetAllBelow(Search = Search::ActiveOnly) const;
    template<class T>
    std::vector<Ref<T>> GetAllInChildren() const;  ///< Direct children only.
    template<class T>
    Ref<T> GetAbove() const;  ///< Itself, then its ancestors.

    // Pose, relative to the parent. Angles are degrees; a 2D angle is kept as it was written and read in [0, 360).
    const Vec3& LocalPosition() const { return local.position; }
    const Quaternion& LocalRotation() const { return local.rotation; }
    const Vec3& LocalScale() const { return local.scale; }
    Vec3 LocalAngles() const;
    void SetLocalPosition(Vec3);
    void SetLocalRotation(Quaternion);
    void SetLocalAngles(Vec3 degrees);
    void SetLocalAngle(float degrees) { SetLocalAngles({0, 0, degrees}); }
    void SetLocalScale(Vec3);

    // Pose in the scene.
    const Affine& Place() const;  ///< Everything about it at once: where its own points lie in the scene.
    Vec3 Position() const { return Place().origin; }
    Quaternion Rotation() const;
    Vec3 Angles() const;
    Vec3 Scale() const;  ///< Exact as long as no turned ancestor is scaled unevenly.
    void SetPosition(Vec3);
    void SetRotation(Quaternion);
    void SetAngles(Vec3 degrees);

    // Conversions follow rotation and scale. Into a space with a flat axis they give 0 on that axis.
    Vec3 ToScene(Vec3 localPoint) const { return Place().Point(localPoint); }
    Vec3 ToLocal(Vec3 scenePoint) const;
    Vec3 DirectionToScene(Vec3 localDirection) const { return Place().Direction(localDirection); }
    Vec3 DirectionToLocal(Vec3 sceneDirection) const;

private:
    friend class World;
    void MarkMoved();
    Vec3 Undo(Vec3 inParent, bool isPoint) const;
    std::vector<std::unique_ptr<Object>>& Siblings() const;
    template<class Visit>
    bool Walk(Search, const Visit&) const;

    Object* parent = nullptr;
    Scene* home = nullptr;  ///< Of roots only; descendants ask upwards.
    bool active = true, dying = false;
    mutable std::uint32_t sceneOrder = 0;

    Pose local;
    Vec3 angles;  // as written, while `anglesKnown`
    mutable bool anglesKnown = true;
    mutable bool moved = true;  // `place` is stale; then those of all descendants are, too
    mutable Affine place;

    std::vector<std::unique_ptr<Component>> components;  // before the children: components end first
    std::vector<std::unique_ptr<Object>> children;
    DESCRIBE(Object, (), (name, tag, layer, active, SetActive))
};

template<class T>
Ref<T> Object::Get() const {
    for (auto& part : components)
        if (auto* found = dynamic_cast<T*>(part.get())) return {found, part->id()};
    return {};
}

template<class T>
std::vector<Ref<T>> Object::GetAll() const {
    std::vector<Ref<T>> all;
    for (auto& part : components)
        if (auto* found = dynamic_cast<T*>(part.get())) all.push_back({found, part->id()});
    return all;
}

/// Itself and its descendants, depth first, until `visit` answers true.
template<class Visit>
bool Object::Walk(Search search, const Visit& visit) const {
    if (search == Search::ActiveOnly && !active) return false;
    if (visit(*this)) return true;
    for (auto& child : children)
        if (child->Walk(search, visit)) return true;
    return false;
}

template<class T>
Ref<T> Object::GetBelow(Search search) const {
    Ref<T> found;
    Walk(search, [&](const Object& object) { return bool(found = object.Get<T>()); });
    return found;
}

template<class T>
std::vector<Ref<T>> Object::GetAllBelow(Search search) const {
    std::vector<Ref<T>> all;
    Walk(search, [&](const Object& object) {
        for (auto& part : object.GetAll<T>()) all.push_back(part);
        return false;
    });
    return all;
}

template<class T>
std::vector<Ref<T>> Object::GetAllInChildren() const {
    std::vector<Ref<T>> all;
    for (auto& child : children)
        for (auto& part : child->GetAll<T>()) all.push_back(part);
    return all;
}

template<class T>
Ref<T> Object::GetAbove() const {
    for (auto* object = this; object; object = object->parent)
        if (auto found = object->Get<T>()) return found;
    return {};
}

}  // namespace engine
