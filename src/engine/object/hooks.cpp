// When the engine calls the hooks of components.
#include "engine/data/log.h"
#include "engine/object/world.h"

namespace engine {

// Hands the component over to the object, which owns it from here on. No hook runs yet: the caller
// settles the part once its owner is set, since settling asks the owner whether it is active.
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
    // Hooks may settle other components, so these calls nest, and just the outermost one, back at
    // 0, goes on to the waiting calls.
    if (--inHooks) return;
    // The list is emptied before the first call: a call may settle something itself, and what that
    // queues goes into a fresh list instead of the one being walked.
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
    // A hook may destroy components further down the list, so each is tested again right before
    // its turn, in both passes.
    for (auto* c : all) {
        if (!present(c) || c->created || !c->owner->ActiveInScene()) continue;
        // Set before the hook: OnCreate may settle this same component again, which would
        // otherwise create it twice.
        c->created = true;
        if (c->description->hooks & Hook::Physics) physics.push_back(c);
        if (c->description->hooks & Hook::Update) updates.push_back(c);
        if (c->description->hooks & Hook::LateUpdate) lateUpdates.push_back(c);
        Guard([&] { c->OnCreate(); }, c);
    }
    for (auto* c : all) {
        if (!present(c)) continue;
        bool active = c->owner->ActiveInScene(), wanted = c->created && c->enabled && active;
        // Routines end when the object goes inactive, not when just the component is disabled:
        // SetEnabled(false) leaves them running, SetActive(false) on the object or an ancestor
        // stops them.
        if (!active && c->hasRoutines) c->StopRoutines();
        if (wanted == c->on) continue;
        // Also set before the hook. If OnEnable calls SetEnabled(false), the nested settling finds
        // the component on and runs OnDisable at once.
        c->on = wanted;
        switchVersion++;
        if (wanted && !c->started) firstFrames.push_back(c);
        Guard([&] { wanted ? c->OnEnable() : c->OnDisable(); }, c);
    }
}

bool Component::ComesOn() const { return !on && enabled && !dying && owner->ActiveInScene(); }

void Component::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    world.Settle({this});
}

void World::RunFirstFrames() {
    RunHooks([&] {
        // What these hooks switch on lands in a new list and waits for the next call. A component
        // switched off and on again before its first frame is listed twice; `started` lets the
        // hook run once.
        for (auto* c : std::exchange(firstFrames, {}))
            if (c->on && !std::exchange(c->started, true)) Guard([&] { c->OnFirstFrame(); }, c);
    });
}

/// No snapshot is needed: storage stays until the end of the frame, and what is added meanwhile waits for the next one.
void World::Run(const std::vector<Component*>& list, void (Component::*hook)()) {
    // Walks by index, as a hook that adds a component can make the list grow and move its storage.
    for (std::size_t i = 0, present = list.size(); i < present; i++)
        if (auto* c = list[i]; c->on && c->started) Guard([&] { (c->*hook)(); }, c);
}
void World::RunPhysics() { Run(physics, &Component::OnPhysics); }
void World::RunUpdates() { Run(updates, &Component::OnUpdate); }
void World::RunLateUpdates() { Run(lateUpdates, &Component::OnLateUpdate); }

void World::ForAll(void (Component::*hook)()) {
    // Gathered in full before the first hook, so hooks may change the tree during the walk; `on`
    // is read at each turn, which skips what has gone off since.
    std::vector<Component*> all;
    for (auto& scene : scenes)
        for (auto& root : scene->roots) Collect(*root, all);
    for (auto* c : all)
        if (c->on) Guard([&] { (c->*hook)(); }, c);
}

}  // namespace engine
