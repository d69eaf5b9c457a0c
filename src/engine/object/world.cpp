/*
 * Makes objects and scenes, moves objects between scenes, ends scenes and searches them. Scenes
 * own their roots and roots their descendants, while `activeScene` merely points at one of the
 * scenes. Settling and destroying run hooks that may call back into these methods, so after such a
 * call the code looks again at what still exists instead of relying on what it saw before. Check()
 * walks the same tree and compares it with the lists the frame runs from.
 */
#include "engine/object/world.h"

#include <unordered_set>

namespace engine {

Object& World::NewObject(std::string name, Object* parent) {
    if (closing) throw std::runtime_error("the game is closing: nothing is created any more (" + name + ")");
    // Without a parent this may itself make a scene, if there is no active one to be had.
    auto& siblings = parent ? parent->children : ActiveScene().roots;
    auto& object = *siblings.emplace_back(std::make_unique<Object>());
    object.name = std::move(name);
    object.parent = parent;
    if (!parent) object.home = &ActiveScene();
    treeVersion++;
    return object;
}

// An object's own components come before those of its children, so hooks called in this order
// reach parents first.
void World::Collect(const Object& object, std::vector<Component*>& into) {
    for (auto& part : object.components) into.push_back(part.get());
    for (auto& child : object.children) Collect(*child, into);
}

Scene& World::NewScene(std::string name, bool live) {
    auto& scene = *scenes.emplace_back(std::make_unique<Scene>());
    scene.name = std::move(name);
    scene.live = live;
    return scene;
}

void World::SetLive(Scene& scene) {
    scene.live = true;
    auto* before = std::exchange(activeScene, &scene);  // objects made by its hooks go away with it
    // Held as references, not as a walk over the list: hooks may destroy, add or move roots, and
    // those that are gone are skipped.
    std::vector<Ref<Object>> roots(scene.roots.size());
    std::ranges::transform(scene.roots, roots.begin(), [](auto& root) { return Ref<Object>(*root); });
    for (auto& root : roots)
        if (root) Settle(*root);
    // Looks for the address among the present scenes without touching what it points to. If it
    // isn't there, ActiveScene() chooses anew when next asked.
    bool remains = std::ranges::any_of(scenes, [&](auto& one) { return one.get() == before; });
    activeScene = remains ? before : nullptr;  // a hook may have ended it
}

/// One of its own hooks may call this: what is ending already is left to the call that ends it.
void World::DestroyScene(Scene& scene) {
    auto present = [&] {
        std::vector<Object*> roots;
        for (auto& root : scene.roots)
            if (!root->dying) roots.push_back(root.get());
        return roots;
    };
    // The first round runs while the scene still counts as live. Objects that its hooks add after
    // that belong to a scene that isn't, so their components get no create hook, and the rounds
    // come to an end.
    for (auto roots = present(); !roots.empty(); roots = present()) {
        DestroyRoots(roots);  // the last hooks may make more...
        scene.live = false;   // ...whose hooks may, too: those are never created
    }
    if (activeScene == &scene) activeScene = nullptr;
    auto place = std::ranges::find(scenes, &scene, &std::unique_ptr<Scene>::get);
    // A nested call from a hook may have removed the scene already.
    if (place == scenes.end()) return;
    // References to the scene read as none from here, but its storage moves to the dead ones, as a
    // hook further up may still be using it.
    scene.End();
    deadScenes.push_back(std::move(*place));
    scenes.erase(place);
}

Scene* World::FindScene(std::string_view name) const {
    auto found = std::ranges::find(scenes, name, [](auto& scene) -> std::string_view { return scene->name; });
    return found == scenes.end() ? nullptr : found->get();
}

Scene& World::ActiveScene() {
    if (activeScene) return *activeScene;
    // Doesn't stop at the first match, so the newest live scene that doesn't survive loads is
    // taken, and remembered.
    for (auto& scene : scenes)
        if (scene->live && !scene->survives) activeScene = scene.get();
    if (!activeScene) activeScene = &NewScene("");
    return *activeScene;
}

void World::MoveTo(Scene& scene, Object& object) {
    if (object.dying) return;
    bool wasLive = object.scene().live;
    // First makes it a root of its present scene, so that the rest has just one list to take it
    // from. This can run hooks, if an inactive parent had kept it off.
    object.SetParent(nullptr);
    if (object.dying || object.parent || object.home == &scene) return;  // its own hooks may have moved or ended it
    auto& siblings = object.home->roots;
    auto place = std::ranges::find(siblings, &object, &std::unique_ptr<Object>::get);
    scene.roots.push_back(std::move(*place));
    siblings.erase(place);
    object.home = &scene;
    treeVersion++;
    // Between two live scenes no hook runs. From a scene that isn't live into one that is, the
    // components are created and enabled here.
    if (wasLive != scene.live) Settle(object);
}

void World::KeepForEver(Object& object) {
    // One scene holds everything that is kept; it is made at the first call and found by its flag
    // afterwards.
    auto kept = std::ranges::find_if(scenes, [](auto& scene) { return scene->survives; });
    if (kept != scenes.end()) return MoveTo(**kept, object);
    auto& scene = NewScene("Kept for ever");
    scene.survives = true;
    MoveTo(scene, object);
}

Scene& World::Templates() {
    static constexpr std::string_view name = "Templates";
    auto* templates = FindScene(name);
    // Not live, so what is put there gets no hooks and isn't found by searches.
    return templates ? *templates : NewScene(std::string(name), false);
}

Ref<Object> World::FindObject(std::string_view name) const {
    Ref<Object> found;
    auto isIt = [&](const Object& object) {
        if (object.name == name) found = const_cast<Object&>(object);
        return bool(found);
    };
    // An inactive object hides its whole subtree from this walk, even descendants whose own switch
    // is on.
    for (auto& scene : scenes)
        for (auto& root : scene->roots)
            if (scene->live && root->Walk(Search::ActiveOnly, isIt)) return found;
    return {};
}

std::vector<std::string> World::Check() const {
    std::vector<std::string> faults;
    std::unordered_set<const void*> seen;
    auto expect = [&](bool holds, const Object& object, const char* fault) {
        if (!holds) faults.push_back(object.name + fault);
    };
    auto look = [&](auto& self, const Object& object, const Object* parent, const Scene& scene) -> void {
        expect(seen.insert(&object).second, object, " stands in two places");
        expect(object.parent == parent && (parent || object.home == &scene), object, " doesn't know where it stands");
        expect(Entity::Alive(object.id()) && !object.dying, object, " has ended but is still there");
        for (auto& part : object.components) {
            // Noted for the last test below, which therefore has to wait until all scenes have
            // been walked.
            seen.insert(part.get());
            expect(part->owner == &object, object, " has a component of another object");
            expect(!part->on || (part->created && scene.live), object,
                   " has a component that is on but was not created");
        }
        for (auto& child : object.children) self(self, *child, &object, scene);
    };
    for (auto& scene : scenes)
        for (auto& root : scene->roots) look(look, *root, nullptr, *scene);
    // Compares addresses only, as a component that has ended may have been freed.
    for (auto* list : {&firstFrames, &physics, &updates, &lateUpdates})
        for (auto* part : *list)
            if (!seen.contains(part)) faults.push_back("the engine would call a component that has ended");
    return faults;
}

}  // namespace engine
