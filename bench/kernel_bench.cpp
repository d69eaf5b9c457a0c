// What the engine's heart costs, beside plain loops that do the same work.
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/reset.h"

using namespace engine;

namespace bench {

// Both sides of Hooks add to this one counter, Walker::OnUpdate and Plain::Step, so the work is
// the same and only the way to it differs.
static int steps = 0;

/// One of many that does a little in every frame.
class Walker : public Component {
public:
    void OnUpdate() override { steps++; }
    DESCRIBE(Walker, (Component), ())
};

/// One that only stands there.
class Stone : public Component {
    DESCRIBE(Stone, (Component), ())
};

REGISTER(bench::Walker)
REGISTER(bench::Stone)

static constexpr int objects = 5000, walkers = 1000;

/// 5,000 objects with 10,000 components, in families of five.
static std::vector<Object*> Village(int moving) {
    ResetAll();
    std::vector<Object*> all;
    for (int i = 0; i < objects; i++) {
        // Each fifth object is a root and the next four are its children: object 7 hangs under
        // all[7 - 2], object 5. The root always has the lower index, so it is in the list before a
        // child asks for it.
        auto& object = world.NewObject("thing", i % 5 ? all[std::size_t(i - i % 5)] : nullptr);
        object.Add<Stone>();
        // The casts to void give both branches one type; Add returns a different one for each
        // component.
        i < moving ? void(object.Add<Walker>()) : void(object.Add<Stone>());
        all.push_back(&object);
    }
    // Run here, so that the work of the first frame stays out of the timings.
    world.RunFirstFrames();
    return all;
}

// Mean seconds for one round. The work gets the number of the round, so that it can use a new
// value each time.
static double Time(auto&& work, int rounds) {
    auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < rounds; i++) work(i);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / rounds;
}

// Each pass times 200 rounds of the work and then 200 of the plain loop, so that a slow moment of
// the machine can touch both. The library's own time covers the two together; the result is in the
// counters.
static void Compare(benchmark::State& state, auto&& work, auto&& plain) {
    double each = 1e9, loop = 1e9;  // the best of several runs: others use the machine, too
    for (auto _ : state) {
        each = std::min(each, Time(work, 200));
        loop = std::min(loop, Time(plain, 200));
    }
    state.counters["microseconds"] = each * 1e6;
    state.counters["times the plain loop"] = each / loop;
    ResetAll();
}

static void Hooks(benchmark::State& state) {
    Village(walkers);
    struct Plain {
        virtual ~Plain() = default;
        virtual void Step() { steps++; }
    };
    std::vector<std::unique_ptr<Plain>> plain;
    for (int i = 0; i < walkers; i++) plain.push_back(std::make_unique<Plain>());
    Compare(
        state, [](int) { now.frame++, world.RunUpdates(); },
        [&](int) {
            // The clobber after each step makes the compiler store `steps` every time; without it,
            // it could add up many steps at once.
            for (auto& one : plain) {
                one->Step();
                benchmark::ClobberMemory();
            }
        });
}
BENCHMARK(Hooks)->Iterations(20);

// None of the 10,000 components here overrides an update hook, so this is the price of having them
// about.
static void ComponentsWithoutHooks(benchmark::State& state) {
    Village(0);
    for (auto _ : state) now.frame++, world.RunUpdates(), world.RunLateUpdates();
    ResetAll();
}
BENCHMARK(ComponentsWithoutHooks)->Unit(benchmark::kMicrosecond);

static void Poses(benchmark::State& state) {
    auto all = Village(0);
    std::vector<Pose> poses(objects);
    std::vector<Affine> places(objects);
    float sum = 0;
    Compare(
        state,
        [&](int round) {
            // Only the 1,000 roots move, but the position of all 5,000 objects is read, so the
            // children's places must follow. The round as x makes each move a real change.
            for (int i = 0; i < objects; i += 5) all[std::size_t(i)]->SetLocalPosition({float(round), 1, 0});
            for (auto* object : all) sum += object->Position().x;
            benchmark::DoNotOptimize(sum);
        },
        [&](int round) {
            for (int i = 0; i < objects; i += 5) poses[std::size_t(i)].position = {float(round), 1, 0};
            for (int i = 0; i < objects; i++) {
                auto at = std::size_t(i);
                // A root stands before its children, so its place is already that of this round: 7
                // builds on places[5], while 5 itself starts from a default Affine.
                places[at] = poses[at].In(i % 5 ? places[at - at % 5] : Affine{});
                sum += places[at].origin.x;
            }
            benchmark::DoNotOptimize(sum);
        });
}
BENCHMARK(Poses)->Iterations(20);

}  // namespace bench
