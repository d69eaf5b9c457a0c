/*
 * Runs Box2D for the engine's objects, with one solver world for the scene and one for each root
 * canvas, as long as a body moves there. MoveBodies chooses the worlds, then in each one carries
 * changes in, steps the solver, reads velocities back, places the objects and collects the pairs
 * of touching colliders. ShowBodies places the same objects anywhere between their last two steps
 * without stepping. BodiesMeet answers from the pairs of the latest MoveBodies, so it belongs
 * after it. A place or velocity that differs from the one last written here counts as somebody
 * else's change and goes into the solver.
 */
#include "engine/physics/bodies.h"

#include <box2d/box2d.h>

#include "engine/names/register.h"
#include "engine/physics/convex.h"
#include "engine/physics/layers.h"
#include "engine/reset.h"
#include "engine/ui/canvas.h"

namespace engine {

// Plain pointers to the bodies that are on. They are followed in each step, so OnDisable has to
// take a body out before it dies.
static std::vector<Body*> bodies;
void Body::OnEnable() { bodies.push_back(this); }
void Body::OnDisable() { std::erase(bodies, this); }

namespace {

/// All that the solver needs to know of an object's colliders.
struct Shape {
    struct Part {
        // Makes a replaced collider count as a change even if its outlines are equal, and comes
        // back from the solver in ListMeetings.
        Id collider;
        std::vector<Outline> paths;
        Vec2 offset;
        float radius;
        bool isTrigger;
        bool operator==(const Part&) const = default;
    };
    int layer = 0;
    // Relative to the canvas, if there is one. A negative side mirrors the outlines.
    Vec2 scale;
    std::vector<Part> parts;
    bool operator==(const Shape&) const = default;
};

struct Spot {
    Vec2 position;
    float angle = 0;  // radians
};

/// An object with a body or colliders, as the solver knows it.
struct Solid {
    Ref<Object> object;
    b2Body* body = nullptr;
    Shape shape;
    Spot before, after;  // the last step
    Spot shown;          // where the object was put since; anywhere else, somebody has moved it
    Vec2 velocity;       // as the object was told; any other is somebody's wish
    float spin = 0;
    bool isPresent = false;
};

struct MeetByLayer : b2ContactFilter {
    static int Layer(b2Fixture* fixture) {
        return reinterpret_cast<Solid*>(fixture->GetBody()->GetUserData().pointer)->shape.layer;
    }
    // The mask has one bit for each layer: for a `b` on layer 2 it is shifted right by 2, and the
    // lowest bit decides.
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override { return LayersThatMeet(Layer(a)) >> Layer(b) & 1; }
};

/// Those that can meet: on one canvas, or in the scene. The solver counts in metres, we in units.
class Space {
public:
    static const Object* GroundOf(const Object& object) {
        auto canvas = object.GetAbove<Canvas>();
        return canvas ? &canvas->Root().object() : nullptr;
    }
    // A canvas counts 100 units as a metre, the scene 1. Dividing gravity by that gives 0.0981
    // metres on a canvas, which is again 9.81 units, so things fall equally many units in both.
    explicit Space(const Object* ground_) : ground(const_cast<Object*>(ground_)), metre(ground_ ? 100 : 1) {
        world.SetContactFilter(&filter);
        world.SetGravity({0, -9.81f / metre});
    }
    // Compares ids, not pointers: a dead Ref keeps its id, so a space whose canvas is gone does
    // not pass for the scene, which counts as 0.
    bool Holds(const Object& object) const {
        auto* other = GroundOf(object);
        return ground.id() == (other ? other->id() : 0);
    }

    // Marks and sweeps: all solids lose their mark, Take gives it back to those that still take
    // part, and the others go. On a flat canvas nothing is taken, so all of them go and are made
    // anew once it has a size.
    void Step(float seconds) {
        for (auto& solid : solids) solid->isPresent = false;
        if (!IsFlat()) {
            for (auto* body : bodies) Take(body->object());
            for (auto* collider : Colliders()) Take(collider->object());
        }
        // The solver's body must go before its Solid is freed, as its user data points there. The
        // predicate runs once for each element, so no body is destroyed twice.
        std::erase_if(solids, [&](auto& solid) {
            if (!solid->isPresent) world.DestroyBody(solid->body);
            return !solid->isPresent;
        });
        world.Step(seconds, 8, 3);
        for (auto& solid : solids) Tell(*solid);
    }

    // Blends in a straight line: from x = 10 to x = 14, a part of 0.25 gives 11.
    void Show(float part) {
        for (auto& solid : solids) {
            auto &before = solid->before, &after = solid->after;
            // What somebody has moved since it was last placed stays there, and the next Take
            // hands that place to the solver.
            if (!solid->object || WasMoved(*solid, Find(*solid->object))) continue;
            if (auto own = solid->object->Get<Body>(); !own || !own->Moves()) continue;
            Put(*solid->object, {before.position + (after.position - before.position) * part,
                                 before.angle + (after.angle - before.angle) * part});
            // Read back rather than copied from the blend, so that rounding on the way to the
            // scene and back is not taken for a move.
            solid->shown = Find(*solid->object);
        }
    }

    // Box2D lists a contact as soon as two bounding boxes overlap, hence the question whether it
    // touches. A collider cut into several fixtures can touch another more than once; the set
    // keeps one pair.
    void ListMeetings(std::set<std::pair<Id, Id>>& meetings) {
        for (auto* contact = world.GetContactList(); contact; contact = contact->GetNext())
            if (contact->IsTouching())
                meetings.insert(std::minmax<Id>(contact->GetFixtureA()->GetUserData().pointer,
                                                contact->GetFixtureB()->GetUserData().pointer));
    }

private:
    /// A canvas that opens from nothing. On it, nothing has a shape or a place yet.
    bool IsFlat() const {
        // The scene counts as 1 and is not flat. For a canvas this keeps Look from dividing by a
        // scale near zero.
        auto size = ground ? ground->Scale() : Vec3{1, 1, 1};
        return std::min(std::abs(size.x), std::abs(size.y)) < 1e-5f;
    }
    Spot Find(const Object& object) const {
        if (!ground) return {object.Position().xy(), Radians(object.Angles().z)};
        return {ground->ToLocal(object.Position()).xy(), Radians(object.Angles().z - ground->Angles().z)};
    }
    // The reverse of Find. The solver knows only the plane, so the depth and the other two angles
    // stay as they are.
    void Put(Object& object, const Spot& spot) const {
        auto angles = object.Angles();
        angles.z = Degrees(spot.angle) + (ground ? ground->Angles().z : 0);
        object.SetAngles(angles);
        auto depth = ground ? ground->ToLocal(object.Position()).z : object.Position().z;
        Vec3 position{spot.position, depth};
        object.SetPosition(ground ? ground->ToScene(position) : position);
    }

    bool WasMoved(const Solid& solid, const Spot& now) const {  // by others
        // The tolerance is 0.01 units on a canvas and 0.0001 in the scene; for the angle it is in
        // radians.
        return Distance(now.position, solid.shown.position) > metre * 1e-4f ||
               std::abs(now.angle - solid.shown.angle) > 1e-4f;
    }

    /// What has changed since the last step.
    void Take(Object& object) {
        auto own = object.Get<Body>();
        // A body that is off counts as none, so the colliders on its object stand firm. One that
        // is on but not simulated keeps the whole object out.
        if (own && !own->IsOn()) own = nullptr;
        if ((own && !own->simulated) || !Holds(object)) return;
        auto& solid = Known(object);
        // An object comes once for its body and once for each collider; the first visit does the
        // work.
        if (std::exchange(solid.isPresent, true)) return;

        auto type = own && !own->isStatic ? b2_dynamicBody : b2_staticBody;
        // Comes before Cut, because Box2D ignores SetMassData on a body that is not dynamic.
        if (solid.body->GetType() != type) solid.body->SetType(type);
        // Cutting destroys the fixtures and their contacts, so it is done only when something
        // differs.
        if (auto shape = Look(object); shape != solid.shape) Cut(solid, std::move(shape));

        auto spot = Find(object);
        if (WasMoved(solid, spot)) {
            solid.body->SetTransform({spot.position.x / metre, spot.position.y / metre}, spot.angle);
            // As `before` is copied from `after` below, a moved object jumps to its new place
            // instead of gliding there.
            solid.after = solid.shown = spot;
            // A body asleep on the thing that was moved would otherwise sleep on and hang in the
            // air.
            for (auto& each : solids) each->body->SetAwake(true);
        }
        solid.before = solid.after;

        if (!own) return;
        if (own->isStatic) own->velocity = {}, own->spin = 0;
        solid.body->SetGravityScale(own->gravity);
        if (own->velocity != solid.velocity || own->spin != solid.spin) {  // else it would never fall asleep
            solid.body->SetLinearVelocity({own->velocity.x / metre, own->velocity.y / metre});
            solid.body->SetAngularVelocity(Radians(own->spin));
        }
        // Emptied as they are handed over, so a push acts through one step only.
        auto push = std::exchange(own->pushes, {});
        if (push != Vec2{}) solid.body->ApplyForceToCenter({push.x / metre, push.y / metre}, true);
    }

    // A new solid starts where the object is, so WasMoved sees no jump. Its body is still static
    // and without fixtures; Take sets both right after.
    Solid& Known(Object& object) {
        auto found = std::ranges::find(solids, object.id(), [](auto& solid) { return solid->object.id(); });
        if (found != solids.end()) return **found;
        auto& solid = *solids.emplace_back(std::make_unique<Solid>());
        solid.object = object;
        solid.after = solid.shown = Find(object);
        b2BodyDef born;
        born.position = {solid.after.position.x / metre, solid.after.position.y / metre};
        born.angle = solid.after.angle;
        born.userData.pointer = reinterpret_cast<std::uintptr_t>(&solid);
        solid.body = world.CreateBody(&born);
        return solid;
    }

    Shape Look(const Object& object) const {
        auto scale = object.Scale().xy();
        // An object of scale 2 on a canvas of scale 0.5 gets 4.
        Shape shape{object.layer, ground ? scale / ground->Scale().xy() : scale, {}};
        for (auto& part : object.GetAll<Collider>())
            if (part->IsOn())
                shape.parts.push_back({part.id(), part->Paths(), part->offset, part->Radius(), part->isTrigger});
        return shape;
    }

    void Cut(Solid& solid, Shape shape) {
        solid.shape = std::move(shape);
        while (auto* old = solid.body->GetFixtureList()) solid.body->DestroyFixture(old);
        auto scale = solid.shape.scale;
        // Works on a copy: the corners are changed in place, while `solid.shape` must stay as Look
        // gave it for the next comparison.
        for (auto part : solid.shape.parts) {
            for (auto& path : part.paths)
                for (auto& corner : path) corner = (corner + part.offset) * scale / metre;
            // In metres, so on a canvas whatever is thinner than half a unit is left out. The
            // pieces have at most eight corners, the most a b2PolygonShape takes by default.
            for (auto& piece : ConvexPieces(part.paths, 0.005f)) {
                b2PolygonShape polygon;
                std::vector<b2Vec2> corners;
                for (auto corner : piece) corners.push_back({corner.x, corner.y});
                polygon.Set(corners.data(), int(corners.size()));
                // Adds to the thin skin that Box2D gives each polygon. A radius is the same in all
                // directions, so the smaller scale counts.
                polygon.m_radius += part.radius * std::min(std::abs(scale.x), std::abs(scale.y)) / metre;
                b2FixtureDef made;
                // CreateFixture copies the shape, so the local polygon may go afterwards.
                made.shape = &polygon;
                made.density = 1;
                made.friction = 0.5f;
                made.isSensor = part.isTrigger;
                made.userData.pointer = part.collider;
                solid.body->CreateFixture(&made);
            }
        }
        // Density 1 makes the mass grow with the area. Mass and inertia are divided alike, so mass
        // 4 with inertia 2 becomes 1 with 0.5, and a push moves large and small things equally. A
        // static body reports no mass and is left alone, which also avoids dividing by zero.
        b2MassData weight;
        solid.body->GetMassData(&weight);
        if (weight.mass <= 0) return;
        weight.I /= weight.mass;
        weight.mass = 1;
        solid.body->SetMassData(&weight);
    }

    // Reads the result of the step but does not place the object; that is left to Show.
    void Tell(Solid& solid) {
        auto own = solid.object->Get<Body>();
        if (solid.body->GetType() != b2_dynamicBody || !own) return;
        auto at = solid.body->GetPosition(), speed = solid.body->GetLinearVelocity();
        solid.after = {{at.x * metre, at.y * metre}, solid.body->GetAngle()};
        // Both copies get the same value, so that Take can tell a later change by comparing them.
        solid.velocity = own->velocity = {speed.x * metre, speed.y * metre};
        solid.spin = own->spin = Degrees(solid.body->GetAngularVelocity());
    }

    Ref<Object> ground;  // the canvas; none: the scene
    float metre;
    MeetByLayer filter;
    b2World world{{0, 0}};
    // The solver holds the address of each Solid, so each has its own allocation and stays put
    // when the vector grows.
    std::vector<std::unique_ptr<Solid>> solids;
};

}  // namespace

static std::vector<std::unique_ptr<Space>> spaces;  // where something moves; so each drop begins in a fresh one
static std::set<std::pair<Id, Id>> meetings;        // of colliders, the lower number first
static const bool UNNAMED = AtReset([] {
    spaces.clear();
    meetings.clear();
});

void MoveBodies(float seconds) {
    meetings.clear();
    std::vector<std::unique_ptr<Space>> busy;
    for (auto* body : bodies) {
        // Spaces that go on are moved out of `spaces` and leave null behind, hence the first
        // check. Two bodies on one canvas share a space: the second finds it in `busy`.
        auto holds = [&](auto& space) { return space && space->Holds(body->object()); };
        if (!body->Moves() || std::ranges::any_of(busy, holds)) continue;
        auto known = std::ranges::find_if(spaces, holds);
        busy.push_back(known == spaces.end() ? std::make_unique<Space>(Space::GroundOf(body->object()))
                                             : std::move(*known));
    }
    spaces = std::move(busy);
    // Without time the spaces are still chosen anew, but nothing moves and no meetings are listed.
    if (seconds <= 0) return;
    for (auto& space : spaces) {
        space->Step(seconds);
        space->Show(1);
        space->ListMeetings(meetings);
    }
}

// Does not disturb the solver: Show notes each place in `shown`, so the next Take does not see it
// as a move.
void ShowBodies(float part) {
    for (auto& space : spaces) space->Show(part);
}

// No answer means that neither side moves, and Meet then compares the outlines itself. A body that
// is on but not simulated gives a plain no, even against one that moves.
std::optional<bool> BodiesMeet(const Collider& a, const Collider& b) {
    if (bodies.empty()) return {};
    auto own = a.object().Get<Body>(), other = b.object().Get<Body>();
    auto isAbsent = [](auto& body) { return body && body->IsOn() && !body->simulated; };
    if (isAbsent(own) || isAbsent(other)) return false;
    if (!(own && own->Moves()) && !(other && other->Moves())) return {};
    return meetings.contains(std::minmax(a.id(), b.id()));
}

REGISTER(engine::Body)

}  // namespace engine
