#pragma once
#include "engine/data/random.h"
#include "engine/maths/gradient.h"
#include "engine/render/drawable.h"
#include "engine/render/sprite.h"

namespace engine {

class Canvas;

BOOST_DEFINE_ENUM_CLASS(ParticleArea, Disc, Box)

/// Where particles are born: anywhere in a disc, flying outwards, or anywhere in a box, flying up (turn the object for
/// another way).
struct ParticleShape {
    ParticleArea area = ParticleArea::Disc;
    Vec3 scale{1, 1, 1};
    float radius = 1;
};
BOOST_DESCRIBE_STRUCT(ParticleShape, (), (area, scale, radius))

/// Many small pictures that are born, fly and fade: petals, snow, sparks.
///     {"engine.Particles": {"sprite": "spring/petal-1", "rate": 4, "life": 12, "speed": 0.8, "variety": 0.4,
///                           "shape": {"area": "Box", "scale": [20, 1, 1]}, "flutter": 0.5, "spin": [1, 0.7, 0.5]}}
/// On a canvas they are painted with it, in its own units: there, size 1 is a unit for each pixel of the picture.
/// Runs in scaled time. What Play, Stop, Pause and Simulate do, all particles below this object do as well.
class Particles : public Drawable {
public:
    std::shared_ptr<Sprite> sprite;
    bool playsAtOnce = true;  ///< Whenever it is switched on.
    bool loops = true;
    float duration = 5;  ///< Of one cycle.
    float simulationSpeed = 1;

    bool emission = true;  ///< Switched off, the living go on.
    float rate = 10;       ///< Births in a second.
    int burst = 0;         ///< Births at the start of each cycle.
    int maximum = 1000;
    ParticleShape shape;

    float life = 5, speed = 1;
    Vec3 size{1, 1, 1};  ///< 1: as the picture was drawn.
    Vec3 rotation;       ///< At birth, in radians.
    Vec3 spin;           ///< Radians in a second.
    float flutter = 0;   ///< How far they swing to either side as they fly, in units.
    float variety = 0;   ///< By which part each differs from all of the above; at 1 it begins at any angle.
    Colour colour;
    Gradient overLife;  ///< Multiplies the colour.

    void Play();
    void Stop();  ///< No more births; the living go on.
    void Pause();
    void Simulate(float seconds);  ///< Goes on by that much at once, then pauses until the next Play.

    int AliveCount() const;  ///< With all below.
    bool IsPlaying() const;  ///< Also while the last ones live.
    bool IsEmitting() const;
    float CycleTime() const { return time; }

    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;
    void Paint(DrawList&) const override;
    void PaintOnCanvas(DrawList&, const Colour& tint) const;

private:
    void Paint(DrawList&, const Colour& tint, float unitsPerUnit) const;
    struct Particle {
        Vec2 at, velocity, size;
        Vec3 rotation, spin;
        float age, life;
    };
    void Advance(float seconds);
    void Move(float seconds);
    void Born(float secondsAgo);
    float Varied(float value) { return value * chance.Range(1 - variety, 1 + variety); }

    std::vector<Particle> alive;
    bool running = false, paused = false, ended = false;  // ended: no more births
    float time = 0, due = 0;                              // due: the part of the next particle that is ready
    Around<Canvas> canvas;
    Random chance;  // own: effects don't change what the game draws
    DESCRIBE(Particles, (Drawable),
             (sprite, playsAtOnce, loops, duration, simulationSpeed, emission, rate, burst, maximum, shape, life, speed,
              size, rotation, spin, flutter, variety, colour, overLife, Play, Stop, Pause, Simulate))
};

}  // namespace engine
