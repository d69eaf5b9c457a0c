#include "engine/render/renderer.h"

#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/drawable.h"
#include "engine/render/light.h"
#include "engine/render/projector.h"
#include "engine/render/screen_size.h"
#include "engine/render/volume.h"
#include "engine/reset.h"
#include "engine/ui/canvas.h"

namespace engine {

/// Everything that the camera sees, from back to front.
static void PaintScene(const Camera& camera, DrawList& list) {
    static DrawList pictures;
    pictures.Clear();
    auto& from = camera.From();
    auto sorted = PaintSorted(camera.mask, from.origin, Normalised(from.z), pictures);
    auto projections = Projections(sorted);
    auto visible = camera.Visible();
    bool turned = from.x.y != 0;  // then the visible area is no upright rectangle: draw all
    for (auto& [drawable, picture] : sorted) {
        if (turned || picture.area.Overlaps(visible)) list.Add(pictures, picture);
        if (projections.empty()) continue;
        for (auto [at, end] = projections.equal_range(drawable); at != end; ++at) at->second->Paint(list);
    }
}

static DrawList list;  // keeps its memory from frame to frame

void DrawCamera(const Camera& camera, const Texture& into) {
    list.Clear();
    PaintScene(camera, list);
    auto light = DrawLights(camera);
    gpu->Begin(into.id, into.width, into.height, &camera.clearColour);
    gpu->Draw(list, camera.GetView(), light);
}

static std::unique_ptr<Texture> buffer;
static const bool resets = AtReset([] { buffer.reset(); });

/// The scene has a buffer of its own: its colours may exceed white, and behind popups it is small.
static void DrawScene(const Camera& camera) {
    int width = std::max(1, int(screenSize.x * renderScale)), height = std::max(1, int(screenSize.y * renderScale));
    if (!buffer || buffer->width != width || buffer->height != height)
        buffer = std::make_unique<Texture>(width, height, Gpu::Pixels::HalfFloat);
    DrawCamera(camera, *buffer);
    gpu->Begin(0, int(screenSize.x), int(screenSize.y), nullptr);
    static Vec3 before;
    auto move = (camera.From().origin - std::exchange(before, camera.From().origin)).xy() / camera.Visible().Size();
    auto effects = camera.postProcessing ? BlendVolumes(camera.From().origin.xy()) : PostProcessing{};
    gpu->Process(buffer->id, width, height, effects, move);
}

void DrawFrame() {
    now.drawn++;
    auto cameras = Cameras();
    for (auto* camera : cameras)
        if (camera->target) DrawCamera(*camera, *camera->target);

    static const Colour black{0, 0, 0, 1};
    auto main = Camera::Main();
    if (main && !main->target)
        DrawScene(*main);
    else
        gpu->Begin(0, int(screenSize.x), int(screenSize.y), &black);

    for (auto* camera : cameras) {
        if (camera->target || camera == main.Get() || !camera->mask.bits) continue;
        list.Clear();
        PaintScene(*camera, list);
        gpu->Draw(list, camera->GetView());
    }
    DrawCanvases();
}

}  // namespace engine
