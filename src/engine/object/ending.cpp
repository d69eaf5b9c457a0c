// How objects, components and scenes end.
#include "engine/data/log.h"
#include "engine/object/world.h"

namespace engine {

/// All disable hooks, then all destroy hooks; everything counts as present until the last one has run.
void World::End(const std::vector<Component*>& all) {
    for (auto* c : all) c->dying = true;
    for (auto* c : all)
        if (std::exchange(c->on, false)) Guard([&] { switchVersion++, c->OnDisable(); }, c);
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
    do {
        End(all);
        all.clear();
        for (auto* top : tops) mark(mark, *top), Collect(*top, all);
        std::erase_if(all, [](Component* c) { return c->dying; });  // the rest was added by the last hooks
        for (auto* top : tops) top->active = false;  // what is added from now on is never created: it may leave more
    } while (!all.empty());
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
    treeVersion++;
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
        std::erase_if(*list, [](Component* c) { return !Entity::Alive(c->id()); });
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

}  // namespace engine
