// What a frame of the spring village costs: the game's own work, beside the plainest loop over its pictures, and the
// whole frame in a window.
#include "driver.h"
#include "engine/data/scenes.h"
#include "engine/data/worker.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"
#include "engine/reset.h"
#include "plain_loop.h"
#include "presentation/light_manager.h"

using namespace engine;

namespace bench {

static void EnterVillage() {
    ResetAll();
    workInsideCall = true;
    LoadScene("Spring", LoadMode::Single);
    for (int i = 0; i < 20; i++) RunFrame(0.25f);
}

static void SpringVillage(benchmark::State& state) {
    EnterVillage();
    gpu->calls = 0;
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) RunFrame(1.0f / 60);
    double each =
        std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / double(state.iterations());
    auto pictures = int(world.FindAll<SpriteRenderer>().size());
    state.counters["calls"] = double(gpu->calls) / double(state.iterations());
    state.counters["pictures"] = pictures;
    state.counters["times the plain loop"] = each / PlainLoop(pictures);
    ResetAll();
}
BENCHMARK(SpringVillage)->Unit(benchmark::kMillisecond);

/// Counts the processor time of all threads, so that drawing in software is counted, too.
static void VillageInWindow(benchmark::State& state, SceneState light) {
    Driver driver(1280, 720);
    if (!driver) return state.SkipWithError(SDL_GetError());
    EnterVillage();
    GameFlow::LightManager::instance()->SetSceneState(light, 0, 0, "");
    driver.WarmUp();
    for (auto _ : state) driver.Frame();
}
BENCHMARK_CAPTURE(VillageInWindow, by_day, SceneState::Daytime)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(VillageInWindow, by_night, SceneState::Nighttime)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace bench
