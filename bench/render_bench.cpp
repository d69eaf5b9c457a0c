// How fast pictures go out, each beside the plainest loop over the same data.
#include <benchmark/benchmark.h>

#include "driver.h"
#include "engine/frame.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/particles.h"
#include "engine/render/renderer.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite_renderer.h"
#include "engine/reset.h"
#include "engine/text/text.h"
#include "plain_loop.h"

using namespace engine;

namespace bench {

class Wanderer : public Component {
public:
    void OnUpdate() override {
        auto at = object().LocalPosition();
        // A step to the right in odd frames and back in even ones: the object changes its place in
        // every frame but never drifts away.
        object().SetLocalPosition({at.x + (now.frame & 1 ? 0.01f : -0.01f), at.y, at.z});
    }
    DESCRIBE(Wanderer, (Component), ())
};

// Starts from an empty world, with one camera and a grid of leaves. With 0 sprites, only the
// camera is there, for scenes that bring their own content.
static void FillScene(int sprites, float sway = 0) {
    ResetAll();
    auto& camera = world.NewObject("Camera");
    camera.tag = "MainCamera";
    camera.Add<Camera>();
    // All leaves share this one picture of 16 by 16 pixels, four bytes each, all 255.
    auto picture = Sprite::FromPicture("leaf", {16, 16, std::vector<std::uint8_t>(16 * 16 * 4, 255)});
    for (int i = 0; i < sprites; i++) {
        auto& object = world.NewObject("leaf");
        // Rows of a hundred, 0.1 apart: leaf 250 is number 50 in row 2, at x = 5 - 5 = 0 and y =
        // 0.2 - 2.5 = -2.3.
        object.SetLocalPosition({float(i % 100) * 0.1f - 5, float(i / 100) * 0.1f - 2.5f, 0});
        auto& leaf = object.Add<SpriteRenderer>();
        leaf.sprite = picture;
        // Scatters the order, so that it differs from the order of creation: leaves 0, 1 and 2 get
        // 0, 919 and 838. As 7919 and 1000 share no factor, each thousand leaves use every order
        // from 0 to 999 once.
        leaf.sortingOrder = i * 7919 % 1000;
        // Without sway the leaf gets no value of its own at all, not even a zero.
        if (sway > 0) leaf.values.floats["_Horizontal"] = sway;
    }
}

static void Draw(benchmark::State& state, int sprites, float sway) {
    FillScene(sprites, sway);
    RunFrame(0.25f);
    // Set to zero after the frame that settles the scene, so that the counter holds only the calls
    // of the measured frames.
    gpu->calls = 0;
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) DrawFrame();
    double each =
        std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / double(state.iterations());
    state.counters["calls"] = double(gpu->calls) / double(state.iterations());
    state.counters["times the plain loop"] = each / PlainLoop(sprites);
    ResetAll();
}
BENCHMARK_CAPTURE(Draw, 5000 sprites, 5000, 0)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Draw, 1000 swaying sprites, 1000, 0.2f)->Unit(benchmark::kMillisecond);

/// 5,000 petals in the air: one frame's flight and picture.
static void Petals(benchmark::State& state) {
    FillScene(0);
    auto& petals = world.NewObject("petals").Add<Particles>();
    petals.sprite = Sprite::FromPicture("petal", {16, 16, std::vector<std::uint8_t>(16 * 16 * 4, 255)});
    petals.maximum = 5000;
    petals.rate = 5000;
    petals.spin = {1, 1, 1};
    petals.variety = 0.5f;
    // Two seconds in eight long frames fill the air before the measuring starts. The counter
    // "petals" tells how many were really alive at the end.
    for (int i = 0; i < 8; i++) RunFrame(0.25f);
    gpu->calls = 0;
    for (auto _ : state) RunFrame(1.0f / 60);
    state.counters["calls"] = double(gpu->calls) / double(state.iterations());
    state.counters["petals"] = petals.AliveCount();
    ResetAll();
}
BENCHMARK(Petals)->Unit(benchmark::kMillisecond);

/// A page of 500 characters, written anew each time.
static void Page(benchmark::State& state) {
    FillScene(0);
    auto& canvas = world.NewObject("Canvas");
    canvas.Add<Canvas>();
    auto& page = world.NewObject("Page", &canvas).Add<Text>();
    page.Area().SetSize({1000, 1000});
    // Ten characters with the spaces, fifty times: the 500 for which the plain loop is asked
    // below.
    for (int i = 0; i < 50; i++) page.text += "春有百花 Wind ";
    DrawList list;
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) {
        // Turns the last space into "!" and back again, so the text differs each time but keeps
        // its length. The byte stays plain ASCII, so the UTF-8 before it is unharmed.
        page.text.back() ^= 1;
        // Without this, each round would add its page to those before it.
        list.Clear();
        page.Paint(list, {});
    }
    double each =
        std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / double(state.iterations());
    state.counters["times the plain loop"] = each / PlainLoop(500);
    ResetAll();
}
BENCHMARK(Page)->Unit(benchmark::kMicrosecond);

/// The whole frame with a real driver: 5,000 leaves, a fifth of them moving. Counts the processor time of all threads.
static void WholeFrame(benchmark::State& state) {
    // The driver comes before the scene, because its constructor puts the real GPU in place. Its
    // destructor calls ResetAll, so there is no such call at the end here.
    Driver driver(64, 64);
    if (!driver) return state.SkipWithError(SDL_GetError());
    FillScene(5000);
    auto leaves = world.FindAll<SpriteRenderer>();
    // Every fifth leaf gets a Wanderer, 1,000 of the 5,000, and this before the warm-up, so that
    // their first frame is not measured.
    for (std::size_t i = 0; i < leaves.size(); i += 5) leaves[i]->object().Add<Wanderer>();
    driver.WarmUp();
    for (auto _ : state) driver.Frame();
}
BENCHMARK(WholeFrame)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

REGISTER(bench::Wanderer)

}  // namespace bench
