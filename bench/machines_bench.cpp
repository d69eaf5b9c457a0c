// What a thousand state machines cost in each frame, beside the plainest loop that leads as many values.
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/machine/machine.h"
#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"
#include "engine/reset.h"

using namespace engine;

static constexpr int count = 1000;

struct Plain {
    float value = 1, goal = 0;
    virtual ~Plain() = default;
    // Goes in a straight line from 1 to the goal: with a goal of 0, a part of 0.25 gives 1 - 0.25
    // = 0.75.
    virtual void Step(float part) { value = 1 + (goal - 1) * part; }
};

// Mean seconds for one step of all values. The part climbs from 0 to 1999/2000 over the rounds, so
// the values change in each.
static double PlainLoop() {
    std::vector<std::unique_ptr<Plain>> values;
    for (int i = 0; i < count; i++) values.push_back(std::make_unique<Plain>());
    constexpr int rounds = 2000;
    auto start = std::chrono::steady_clock::now();
    for (int round = 0; round < rounds; round++) {
        for (auto& value : values) value->Step(float(round) / rounds);
        // Makes the compiler write the values in each round, though nobody reads them.
        benchmark::ClobberMemory();
    }
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / rounds;
}

static void Machines(benchmark::State& state, const char* file) {
    ResetAll();
    for (int i = 0; i < count; i++) {
        auto& object = world.NewObject("machine");
        object.SetActive(false);  // a machine reads its file when it is created
        object.Add<SpriteRenderer>();
        object.Add<Machine>().file = file;
        object.SetActive(true);
    }
    // The frames here call the world directly, so the time step is set by hand and the lambda
    // counts the frames.
    now.delta = 1.0f / 60;
    auto frame = [] {
        now.frame++;
        world.RunUpdates();
        world.RunLateUpdates();
    };
    // First frames and one whole frame pass before the clock starts, so that reading files and
    // starting up are not counted.
    world.RunFirstFrames();
    frame();
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) frame();
    // The mean is taken by an own clock, because the ratio below needs it as a number. The plain
    // loop runs only after the measured frames.
    double each =
        std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / double(state.iterations());
    state.counters["times the plain loop"] = each / PlainLoop();
    ResetAll();
}
BENCHMARK_CAPTURE(Machines, at rest, "../../bench/idle")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Machines, with a running fade each, "../../bench/fade")->Unit(benchmark::kMicrosecond);
