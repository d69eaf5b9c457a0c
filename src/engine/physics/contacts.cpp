/*
 * Finds which colliders meet those of each listener, compares that with the step before and
 * reports what has begun, goes on or has ended. Present tries all pairs, and Meet decides each by
 * layer, then by the solver's answer, then by outlines. As it reads what MoveBodies has left,
 * FindContacts belongs after it.
 */
#include "engine/physics/contacts.h"

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/physics/bodies.h"
#include "engine/physics/layers.h"
#include "engine/reset.h"

namespace engine {

struct Contact {
    Ref<ContactListener> listener;
    Ref<Collider> other;
    bool isTrigger = false;
    bool operator==(const Contact& b) const {  // dead ones keep their numbers
        return listener.id() == b.listener.id() && other.id() == b.other.id() && isTrigger == b.isTrigger;
    }
};

static std::vector<ContactListener*> listeners;
void ContactListener::OnEnable() { listeners.push_back(this); }
void ContactListener::OnDisable() { std::erase(listeners, this); }

static std::vector<Contact> contacts;  // as of the last step
static const bool UNNAMED = AtReset([] {
    contacts.clear();
    physicsSteps = PhysicsSteps::ByScript;
});

static bool Meet(const Collider& a, const Collider& b) {
    if (&a.object() == &b.object() || !(LayersThatMeet(a.object().layer) >> b.object().layer & 1)) return false;
    auto byBodies = BodiesMeet(a, b);
    // An empty answer is not a no: only then are the outlines compared.
    return byBodies ? *byBodies : a.Overlaps(b);
}

static std::vector<Contact> Present() {
    std::vector<Contact> found;
    for (auto* listener : listeners)
        for (auto& own : listener->object().GetAll<Collider>())
            for (auto* other : Colliders()) {
                if (!own->IsOn() || !Meet(*own, *other)) continue;
                Contact contact{*listener, *other, own->isTrigger || other->isTrigger};
                // A listener with two colliders on the same other one hears of it once, unless
                // only one of the pairs is a trigger.
                if (!std::ranges::count(found, contact)) found.push_back(contact);
            }
    return found;
}

void FindContacts() {
    // Both lists are copies, so a listener may cause a reset that clears `contacts` while the
    // reports go out.
    auto before = std::exchange(contacts, Present()), present = contacts;
    auto tell = [](const Contact& contact, ContactListener::Moment moment) {
        auto& [listener, other, isTrigger] = contact;
        // An earlier report may have destroyed either side or switched the listener off. A
        // destroyed collider therefore brings no Exit.
        if (!listener || !listener->IsOn() || !other) return;
        Guard([&] { listener->OnContact(moment, isTrigger, other->object()); }, listener);
    };
    using enum ContactListener::Moment;
    for (auto& one : present) tell(one, std::ranges::count(before, one) ? Stay : Enter);
    for (auto& one : before)
        if (!std::ranges::count(present, one)) tell(one, Exit);
}

REGISTER(engine::ContactListener)

}  // namespace engine
