// Routines that belong to a component. Those that belong to nobody are in time/launch.cpp.
#include "engine/data/log.h"
#include "engine/object/world.h"

namespace engine {

// Runs the first step at once, inside this call. An inactive object starts nothing and gets 0,
// which no routine has as its number.
RoutineNumber World::Start(Component& owner, Routine routine) {
    if (!owner.owner->ActiveInScene()) return 0;
    auto number = ++lastRoutine;
    // Put back after the step, as one routine may start another in the middle of its own.
    auto moment = Routine::current;
    auto& running = routines.emplace_back(Running{number, owner, std::move(routine)});
    owner.hasRoutines = true;
    bool ended = true;  // also after an error
    Guard([&] { ended = running.routine.Step(moment); }, owner);
    Routine::current = moment;
    // Only marked: RunRoutines may be in the middle of the list, and the erasing is left to it.
    if (ended) running.stopped = true;
    return number;
}

void World::RunRoutines(Moment moment) {
    auto r = routines.begin();
    // Counted beforehand: routines started meanwhile join at the back, have had their first step
    // already and wait for the next call.
    for (auto present = routines.size(); present > 0; present--) {
        auto over = [&] { return r->stopped || r->owner.Gone(); };
        bool ended = true;
        if (!over()) Guard([&] { ended = r->routine.Step(moment); }, r->owner);
        // Asked again, since the step may have stopped its own routine or destroyed the owner.
        r = ended || over() ? routines.erase(r) : std::next(r);
    }
    Routine::current = Moment::Frame;
}

RoutineNumber Component::Start(Routine routine) { return world.Start(*this, std::move(routine)); }

void Component::Stop(RoutineNumber number) {
    // The owner must match too, so a component can't stop the routine of another by its number.
    for (auto& r : world.routines)
        if (r.number == number && r.owner == Ref<Component>(this)) r.stopped = true;
}

void Component::StopRoutines() {
    hasRoutines = false;
    for (auto& r : world.routines)
        if (r.owner == Ref<Component>(this)) r.stopped = true;
}

}  // namespace engine
