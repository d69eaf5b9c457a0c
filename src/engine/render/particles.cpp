/*
 * Plays bursts and streams of particles, moves them and draws them as turned quads. Play, Stop,
 * Pause and Simulate act on all Particles that GetAllBelow finds, while time runs from
 * OnLateUpdate through Advance, which moves the living first and then adds the new. Three flags
 * steer it: running, paused and ended, the last of which stops births but lets the living finish.
 * Drawing goes through Paint in the scene or, within a canvas, through ParticlesOnCanvas.
 */
#include "engine/render/particles.h"

#include "engine/names/register.h"
#include "engine/ui/canvas.h"

namespace engine {

/// Gives them a place among the pictures of their canvas, with its masks and groups.
class ParticlesOnCanvas : public Graphic {
public:
    void OnCreate() override { takesPointer = false; }
    void Paint(DrawList& list, const Colour& tint) const override {
        for (auto& one : object().GetAll<Particles>()) one->PaintOnCanvas(list, tint);
    }
    DESCRIBE(ParticlesOnCanvas, (Graphic), ())
};

// ---- playing --------------------------------------------------------------------------------------------------------

static void ForAllBelow(const Particles& top, auto&& use) {
    for (auto& one : top.object().GetAllBelow<Particles>()) use(*one);
}

void Particles::Play() {
    ForAllBelow(*this, [](Particles& one) {
        one.paused = false;
        // One still emitting keeps its place; one that has ended starts its time anew, though old
        // particles live on.
        if (one.running && !one.ended) return;
        one.running = true;
        one.ended = false;
        one.time = one.due = 0;
    });
}

void Particles::Stop() {
    ForAllBelow(*this, [](Particles& one) { one.ended = true; });
}

void Particles::Pause() {
    ForAllBelow(*this, [](Particles& one) { one.paused = true; });
}

void Particles::Simulate(float seconds) {
    ForAllBelow(*this, [&](Particles& one) {
        one.Advance(seconds);
        // Otherwise OnLateUpdate would add the frame's time on top.
        one.paused = true;
    });
}

int Particles::AliveCount() const {
    int count = 0;
    ForAllBelow(*this, [&](Particles& one) { count += int(one.alive.size()); });
    return count;
}

bool Particles::IsPlaying() const { return running && !paused; }
bool Particles::IsEmitting() const { return IsPlaying() && !ended && emission; }

void Particles::OnEnable() {
    Drawable::OnEnable();
    chance.Seed(std::uint64_t(random.Range(0, 1 << 30)));
    if (playsAtOnce) running = true;
}

void Particles::OnDisable() {
    Drawable::OnDisable();
    alive.clear();
    running = paused = ended = false;
    time = due = 0;
}

// ---- living ---------------------------------------------------------------------------------------------------------

/// Late, so that whoever simulates by hand in this frame has done so.
void Particles::OnLateUpdate() {
    if (canvas.Of(object())) object().GetOrAdd<ParticlesOnCanvas>();
    if (!paused) Advance(now.delta);
}

void Particles::Advance(float seconds) {
    if (!running) return;
    seconds *= simulationSpeed;
    // Before any births, as Born already moves the new ones by their own age.
    Move(seconds);
    while (seconds > 0 && !ended) {
        // Time is exactly 0 at the start and after each loop, so the burst repeats with every
        // cycle.
        if (time == 0 && emission)
            for (int i = 0; i < burst; i++) Born(seconds);
        // The step stops at the end of the cycle, so one long frame can span several. The least
        // length keeps a looping duration of 0 from going on forever.
        float length = std::max(duration, 0.01f), step = std::min(seconds, length - time);
        seconds -= step;
        time += step;
        if (emission) due = std::min(due + rate * step, float(maximum));  // more would find no room
        // Rate 10 over a step of 0.25 makes due 2.5: births 0.15 and 0.05 seconds before the
        // step's end, and 0.5 is carried over.
        for (; due >= 1; due--) Born(seconds + (due - 1) / rate);
        if (time < length) continue;
        if (loops)
            time = 0;
        else
            ended = true;
    }
    // Stays on after the end until the last particle has died.
    running = !ended || !alive.empty();
}

void Particles::Move(float seconds) {
    std::erase_if(alive, [&](Particle& p) {
        p.age += seconds;
        p.at += p.velocity * seconds;
        p.rotation += p.spin * seconds;
        return p.age >= p.life;
    });
}

void Particles::Born(float secondsAgo) {
    if (int(alive.size()) >= maximum) return;
    Vec2 at, way{0, 1};
    if (shape.area == ParticleArea::Disc) {
        auto inside = chance.InDisc();
        at = inside * shape.radius * shape.scale.xy();
        // Outwards from the middle; in the other shape they keep the upward way.
        way = Normalised(inside);
    } else {
        at = Vec2{chance.Range(-0.5f, 0.5f), chance.Range(-0.5f, 0.5f)} * shape.scale.xy();
    }
    Particle p{at, way * Varied(speed), size.xy() * Varied(1), rotation, spin * Varied(1), secondsAgo, Varied(life)};
    for (auto angle : {&Vec3::x, &Vec3::y, &Vec3::z}) p.rotation.*angle += chance.Range(-pi, pi) * variety;
    p.at += p.velocity * secondsAgo;
    p.rotation += p.spin * secondsAgo;
    // After a long step some would have died already.
    if (p.age < p.life) alive.push_back(p);
}

// ---- looks ----------------------------------------------------------------------------------------------------------

/// From side to side, each in its own time.
static Vec2 Swing(Vec2 velocity, float age, float life, float flutter) {
    // At right angles to the flight. Life, which Born varies, shifts the phase; only the drawn
    // place swings, not p.at.
    return Normalised(Vec2{velocity.y, -velocity.x}) * std::sin(age * 1.7f + life * 9) * flutter;
}

void Particles::Paint(DrawList& list) const {
    if (!canvas.Of(object())) Paint(list, material.Get().GetColour("_Color"), 1);
}
void Particles::PaintOnCanvas(DrawList& list, const Colour& tint) const {
    // The last value scales only the sprite's corners, not the places of the particles.
    if (sprite) Paint(list, tint * material.Get().GetColour("_Color"), sprite->pixelsPerUnit);
}

void Particles::Paint(DrawList& list, const Colour& shade, float unitsPerUnit) const {
    if (!sprite || alive.empty()) return;
    constexpr int shades = 64;
    std::array<std::array<std::uint8_t, 4>, shades> colours;
    auto tint = colour * shade;
    for (int i = 0; i < shades; i++) colours[i] = Bytes(tint * overLife.Evaluate(float(i) / (shades - 1)));

    auto look = GetLook();
    auto& place = object().Place();
    auto corners = Quad::Corners(sprite->Bounds());
    for (auto& corner : corners) corner *= unitsPerUnit;
    Quad quad{{}, Quad::Picture(sprite->Uv())};
    for (auto& p : alive) {
        // The table spares a gradient lookup for each particle. At half its life, one takes
        // int(0.5 * 63) = 31; Move and Born keep age below life, so the index stays within the
        // table.
        quad.colour = colours[int(p.age / p.life * (shades - 1))];
        // Turned about x or y, it is seen from the side.
        auto right = Vec2{std::cos(p.rotation.z), std::sin(p.rotation.z)} * p.size.x * std::cos(p.rotation.y);
        auto up = Vec2{-std::sin(p.rotation.z), std::cos(p.rotation.z)} * p.size.y * std::cos(p.rotation.x);
        auto centre = p.at + Swing(p.velocity, p.age, p.life, flutter);
        // Particles live in the object's own space, so they move along with it.
        for (int i = 0; i < 4; i++) quad.at[i] = place.Point(centre + right * corners[i].x + up * corners[i].y).xy();
        list.Add(sprite->Page(), quad, look);
    }
}

REGISTER(engine::Particles)
REGISTER(engine::ParticlesOnCanvas)

}  // namespace engine
