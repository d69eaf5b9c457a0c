#include "engine/object/world.h"

#include "engine/data/log.h"
#include "engine/names/type.h"

namespace engine {

static void Collect(const Object& object, std::vector<Component*>& into) {
    for (auto& part : object.Components()) into.push_back(part.get());
    for (auto& child : object.Children()) Collect(*child, into);
}

static bool Missing(const Component& c) { return !Entity::Alive(c.id()); }

// ---- making -------------------------------------------------------------------------------------------------------

Object& World::NewObject(std::string name, Object* parent) {
    if (closing) throw std::runtime_error("the game is closing: nothing is created any more (" + name + ")");
    auto& siblings = parent ? parent->children : ActiveScene().roots;
    auto& object = *siblings.emplace_back(std::make_unique<Object>());
    object.name = std::move(name);
    object.parent = parent;
    if (!parent) object.home = &ActiveScene();
    family++;
    return object;
}

void World::Adopt(Component& part, Object& object, const Type& type) {
    part.owner = &object;
    part.description = &type;
    object.components.emplace_back(&part);
}

void World::AfterHooks(std::function<void()> call) {
    if (inHooks)
        afterHooks.push_back(std::move(call));
    else
        Guard(call);
}

template<class Work>
void World::RunHooks(Work&& work) {
    inHooks++;
    work();
    if (--inHooks) return;
    for (auto& call : std::exchange(afterHooks, {})) Guard(call);
}

/// Brings the hooks of a tree up to its switches: first creates all that must be, then enables or disables what
/// differs.
void World::Settle(Object& root) {
    std::vector<Component*> all;
    Collect(root, all);
    Settle(all);
}

void World::Settle(const std::vector<Component*>& all) {
    RunHooks([&] { CallHooks(all); });
}

void World::CallHooks(const std::vector<Component*>& all) {
    auto present = [](Component* c) { return !c->dying && Entity::Alive(c->id()); };
    for (auto* c : all) {
        if (!present(c) || c->created || !c->owner->ActiveInScene()) continue;
        c->created = true;
        if (c->description->hooks & Hook::Physics) physics.push_back(c);
        if (c->description->hooks & Hook::Update) updates.push_back(c);
        if (c->description->hooks & Hook::LateUpdate) lateUpdates.push_back(c);
        Guard([&] { c->OnCreate(); }, c);
    }
    for (auto* c : all) {
        if (!present(c)) continue;
        bool active = c->owner->ActiveInScene(), wanted = c->created && c->enabled && active;
        if (!active && c->hasRoutines) c->StopRoutines();
        if (wanted == c->on) continue;
        c->on = wanted;
        switches++;
        if (wanted && !c->started) firstFrames.push_back(c);
        Guard([&] { wanted ? c->OnEnable() : c->OnDisable(); }, c);
    }
}

// ---- ending -------------------------------------------------------------------------------------------------------

/// All disable hooks, then all destroy hooks; everything counts as present until the last one has run.
void World::End(const std::vector<Component*>& all) {
    for (auto* c : all) c->dying = true;
    for (auto* c : all)
        if (std::exchange(c->on, false)) Guard([&] { switches++, c->OnDisable(); }, c);
    for (auto* c : all)
        if (std::exchange(c->created, false)) Guard([&] { c->OnDestroy(); }, c);
    for (auto* c : all) c->Entity::End();
}

void World::DestroyRoots(std::vector<Object*> tops) {
    auto mark = [](auto& self, Object& object) -> void {
        object.dying = true;
        for (auto& child : object.children) self(self, *child);
    };
    auto end = [](auto& self, Object& object) -> void {
        object.Entity::End();
        for (auto& child : object.children) self(self, *child);
    };
    std::erase_if(tops, [](Object* top) { return top->dying; });  // from one of its own hooks
    std::vector<Component*> all;
    for (auto* top : tops) mark(mark, *top), Collect(*top, all);
    while (!all.empty()) {
        End(all);
        all.clear();
        for (auto* top : tops) Collect(*top, all);
        std::erase_if(all, [](Component* c) { return c->dying; });  // the rest was added by the last hooks
    }
    for (auto* top : tops) {
        end(end, *top);
        auto& siblings = top->Siblings();
        auto place = std::ranges::find(siblings, top, &std::unique_ptr<Object>::get);
        deadObjects.push_back(std::move(*place));
        siblings.erase(place);
    }
}

void World::Destroy(Object& object) { DestroyRoots({&object}); }

void World::Destroy(Component& part) {
    if (part.dying) return;
    End({&part});
    auto& parts = part.owner->components;
    auto place = std::ranges::find(parts, &part, &std::unique_ptr<Component>::get);
    deadComponents.push_back(std::move(*place));
    parts.erase(place);
    family++;
}

void World::DestroyAfter(AnyRef target, float scaledSeconds) { due.push_back({target, now.scaled + scaledSeconds}); }

void World::DestroyDue() {
    auto waiting = std::exchange(due, {});
    for (auto& [target, time] : waiting) {
        if (!target) continue;
        if (time > now.scaled)
            due.push_back({target, time});
        else if (auto* object = dynamic_cast<Object*>(target.Get()))
            Destroy(*object);
        else if (auto* part = dynamic_cast<Component*>(target.Get()))
            Destroy(*part);
    }
}

/// A method that destroyed its own component could finish until now.
void World::FreeDestroyed() {
    if (deadObjects.empty() && deadComponents.empty() && deadScenes.empty()) return;
    for (auto* list : {&firstFrames, &physics, &updates, &lateUpdates})
        std::erase_if(*list, [](Component* c) { return Missing(*c); });
    std::erase_if(routines, [](Running& r) { return r.owner.Gone(); });
    deadComponents.clear();
    deadObjects.clear();
    deadScenes.clear();
}

void World::Clear() {
    auto content = [&] {  // asked anew for each: the last hooks of one scene may unload another
        return std::ranges::find_if(scenes, [](auto& scene) { return scene->live && scene->isContent; });
    };
    for (auto next = content(); next != scenes.end(); next = content()) DestroyScene(**next);
    closing = true;
    while (!scenes.empty()) {
        auto& last = *scenes.back();
        if (last.survives && !last.roots.empty())
            Destroy(*last.roots.back());  // one by one: each may still need those that were there before it
        else
            DestroyScene(last);
    }
    due.clear();
    FreeDestroyed();
}

// ---- scenes -------------------------------------------------------------------------------------------------------

Scene& World::NewScene(std::string name, bool live) {
    auto& scene = *scenes.emplace_back(std::make_unique<Scene>());
    scene.name = std::move(name);
    scene.live = live;
    return scene;
}

void World::SetLive(Scene& scene) {
    scene.live = true;
    auto* before = std::exchange(activeScene, &scene);  // objects made by its hooks go away with it
    std::vector<Ref<Object>> roots(scene.roots.size());
    std::ranges::transform(scene.roots, roots.begin(), [](auto& root) { return Ref<Object>(*root); });
    for (auto& root : roots)
        if (root) Settle(*root);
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
    for (auto roots = present(); !roots.empty(); roots = present())
        DestroyRoots(roots);  // the last hooks may make more
    if (activeScene == &scene) activeScene = nullptr;
    auto place = std::ranges::find(scenes, &scene, &std::unique_ptr<Scene>::get);
    if (place == scenes.end()) return;
    deadScenes.push_back(std::move(*place));
    scenes.erase(place);
}

Scene* World::FindScene(std::string_view name) const {
    auto found = std::ranges::find(scenes, name, [](auto& scene) -> std::string_view { return scene->name; });
    return found == scenes.end() ? nullptr : found->get();
}

Scene& World::ActiveScene() {
    if (activeScene) return *activeScene;
    for (auto& scene : scenes)
        if (scene->live && !scene->survives) activeScene = scene.get();
    if (!activeScene) activeScene = &NewScene("");
    return *activeScene;
}

void World::MoveTo(Scene& scene, Object& object) {
    if (object.dying) return;
    bool wasLive = object.scene().live;
    object.SetParent(nullptr);
    if (object.home == &scene) return;
    auto& siblings = object.home->roots;
    auto place = std::ranges::find(siblings, &object, &std::unique_ptr<Object>::get);
    scene.roots.push_back(std::move(*place));
    siblings.erase(place);
    object.home = &scene;
    family++;
    if (wasLive != scene.live) Settle(object);
}

void World::KeepForEver(Object& object) {
    auto kept = std::ranges::find_if(scenes, [](auto& scene) { return scene->survives; });
    if (kept != scenes.end()) return MoveTo(**kept, object);
    auto& scene = NewScene("Kept for ever");
    scene.survives = true;
    MoveTo(scene, object);
}

Scene& World::Templates() {
    static constexpr std::string_view name = "Templates";
    auto* templates = FindScene(name);
    return templates ? *templates : NewScene(std::string(name), false);
}

Ref<Object> World::FindObject(std::string_view name) const {
    Ref<Object> found;
    for (auto& scene : scenes)
        if (scene->live)
            for (auto& root : scene->roots)
                if (root->Walk(Search::ActiveOnly, [&](const Object& object) {
                        if (object.name == name) found = const_cast<Object&>(object);
                        return bool(found);
                    }))
                    return found;
    return {};
}

// ---- the frame ----------------------------------------------------------------------------------------------------

void World::RunFirstFrames() {
    RunHooks([&] {
        for (auto* c : std::exchange(firstFrames, {}))
            if (c->on && !std::exchange(c->started, true)) Guard([&] { c->OnFirstFrame(); }, c);
    });
}

/// No snapshot is needed: storage stays until the end of the frame, and what is added meanwhile waits for the next one.
static void Run(const std::vector<Component*>& list, auto&& ready, void (Component::*hook)()) {
    for (std::size_t i = 0, present = list.size(); i < present; i++)
        if (auto* c = list[i]; ready(*c)) Guard([&] { (c->*hook)(); }, c);
}

void World::RunPhysics() {
    Run(physics, [](Component& c) { return c.on && c.started; }, &Component::OnPhysics);
}
void World::RunUpdates() {
    Run(updates, [](Component& c) { return c.on && c.started; }, &Component::OnUpdate);
}
void World::RunLateUpdates() {
    Run(lateUpdates, [](Component& c) { return c.on && c.started; }, &Component::OnLateUpdate);
}

void World::ForAll(void (Component::*hook)()) {
    std::vector<Component*> all;
    for (auto& scene : scenes)
        for (auto& root : scene->roots) Collect(*root, all);
    Run(all, [](Component& c) { return c.on; }, hook);
}

// ---- routines -----------------------------------------------------------------------------------------------------

RoutineNumber World::Start(Component& owner, Routine routine) {
    if (!owner.owner->ActiveInScene()) return 0;
    auto number = ++lastRoutine;
    auto moment = Routine::current;
    auto& running = routines.emplace_back(Running{number, owner, std::move(routine)});
    owner.hasRoutines = true;
    bool ended = true;  // also after an error
    Guard([&] { ended = running.routine.Step(moment); }, owner);
    Routine::current = moment;
    if (ended) running.stopped = true;
    return number;
}

void World::RunRoutines(Moment moment) {
    auto r = routines.begin();
    for (auto present = routines.size(); present > 0; present--) {
        auto over = [&] { return r->stopped || r->owner.Gone(); };
        bool ended = true;
        if (!over()) Guard([&] { ended = r->routine.Step(moment); }, r->owner);
        r = ended || over() ? routines.erase(r) : std::next(r);
    }
    Routine::current = Moment::Frame;
}

RoutineNumber Component::Start(Routine routine) { return world.Start(*this, std::move(routine)); }

void Component::Stop(RoutineNumber number) {
    for (auto& r : world.routines)
        if (r.number == number && r.owner == Ref<Component>(this)) r.stopped = true;
}

void Component::StopRoutines() {
    hasRoutines = false;
    for (auto& r : world.routines)
        if (r.owner == Ref<Component>(this)) r.stopped = true;
}

void Component::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    world.Settle({this});
}

}  // namespace engine
