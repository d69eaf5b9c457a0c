// What spring costs at its fullest: Grain Rain over a village that remembers five terms, all of it in the picture, with
// the book open. And how long a player waits for it.
#include "driver.h"
#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/worker.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "engine/reset.h"
#include "front_end/open_scene.h"
#include "front_end/status_display.h"
#include "front_end/terms_panel.h"
#include "plain_loop.h"
#include "presentation/lights/light_manager.h"
#include "progress/save_coordinator.h"
#include "scene_play/scene_camera.h"

using namespace engine;

namespace bench {

static void BeginGrainRain() {
    dataFolder = std::filesystem::temp_directory_path() / fmt::format("measure{}", getpid());
    std::filesystem::remove_all(dataFolder);
    ResetAll();
    workInsideCall = true;
    DynamicManager::LoadGlobal();
    for (int i = 0; i < 30; i++) RunFrame(0.25f);
    LoadTemplate("menu/terms")->Get<GameFlow::UITermsPanel>()->LoadData(5);
}

/// Where it opens, which is how most of it is played, or as far away as the player can go.
static void EnterVillage(bool isWidest = true) {
    BeginGrainRain();
    OpenScene("Spring");
    for (int i = 0; i < 40; i++) RunFrame(0.25f);
    if (isWidest) RTS_Camera::lastInstance->SetViewValue(RTS_Camera::lastInstance->MaxHeight());
}

static void OpenBook() {
    world.Find<UIMainPanel>()->OnClickIllustration();
    for (int i = 0; i < 8; i++) RunFrame(0.25f);
}

static void SpringVillage(benchmark::State& state, bool hasBook) {
    EnterVillage();
    if (hasBook) OpenBook();
    gpu->calls = 0;
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) RunFrame(1.0f / 60);
    double each =
        std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / double(state.iterations());
    auto pictures = int(world.FindAll<SpriteRenderer>().size());
    state.counters["calls"] = double(gpu->calls) / double(state.iterations());
    state.counters["pictures"] = pictures;
    state.counters["drops"] = world.FindObject("Silk rain")->Get<Particles>()->AliveCount();
    state.counters["times the plain loop"] = each / PlainLoop(pictures);
    ResetAll();
}
BENCHMARK_CAPTURE(SpringVillage, in_rain, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SpringVillage, in_rain_with_the_book_open, true)->Unit(benchmark::kMillisecond);

/// Counts the processor time of all threads, so that drawing in software is counted, too.
static void VillageInWindow(benchmark::State& state, SceneState light) {
    Driver driver(1280, 720);
    if (!driver) return state.SkipWithError(SDL_GetError());
    EnterVillage(state.range(0));
    GameFlow::LightManager::instance()->SetSceneState(light, 0, 0, "");
    driver.WarmUp();
    for (auto _ : state) driver.Frame();
}
static void BothViews(benchmark::internal::Benchmark* bench) {
    bench->ArgName("widest")->Arg(false)->Arg(true)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(VillageInWindow, by_day, SceneState::Daytime)->Apply(BothViews);
BENCHMARK_CAPTURE(VillageInWindow, in_rain, SceneState::Cloudy)->Apply(BothViews);
BENCHMARK_CAPTURE(VillageInWindow, by_night, SceneState::Nighttime)->Apply(BothViews);

/// From the request to the first picture of the village.
static void SeasonInSight(benchmark::State& state) {
    Driver driver(1280, 720);
    if (!driver) return state.SkipWithError(SDL_GetError());
    for (auto _ : state) {
        state.PauseTiming();
        BeginGrainRain();
        ReleaseUnusedAssets();
        state.ResumeTiming();
        OpenScene("Spring");
        driver.Frame();
    }
}
BENCHMARK(SeasonInSight)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace bench
