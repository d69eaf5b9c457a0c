#include "engine/render/renderer.h"

#include <ranges>

#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/drawable.h"
#include "engine/render/light.h"
#include "engine/render/open_view.h"
#include "engine/render/projector.h"
#include "engine/render/screen_size.h"
#include "engine/render/volume.h"
#include "engine/reset.h"
#include "engine/ui/canvas.h"

namespace engine {

static std::optional<Sheet> SheetOf(const DrawList& pictures, const DrawList::Part& part) {
    if (part.vertexEnd - part.vertex != 4 || part.batchEnd - part.batch != 1) return {};
    auto &foot = pictures.vertices[part.vertex], &left = pictures.vertices[part.vertex + 1],
         &top = pictures.vertices[part.vertex + 2], &right = pictures.vertices[part.vertex + 3];
    bool isUpright =
        foot.at.x == left.at.x && top.at.x == right.at.x && foot.at.y == right.at.y && left.at.y == top.at.y;
    auto* paper = Paper::Of(pictures.batches[part.batch].texture);
    if (!isUpright || !paper) return {};
    auto low = foot.uv, high = top.uv;
    if (top.at.x < foot.at.x) std::swap(low.x, high.x);
    if (top.at.y < foot.at.y) std::swap(low.y, high.y);
    return Sheet{part.area, low, (high - low) / part.area.Size(), paper, paper->Changes()};
}

/// What can be seen of large sheets.
struct Openings {
    struct Opening {
        const Drawable* drawable;
        Sheet sheet;
        std::size_t end;  // in `areas`, where the one before ends is the start
        bool isStill;     // and plain: it looks the same until something moves
    };
    std::vector<Opening> all;  // from front to back
    std::vector<Rect> areas;
};

/// Leaves out what is empty or lies behind opaque paper.
static void CutHidden(std::vector<Painted>& sorted, const DrawList& pictures, const Rect& visible, float pixel,
                      Openings& openings) {
    OpenView open(visible, pixel);
    float small = visible.width * visible.height / 256;
    for (auto& [drawable, picture] : std::views::reverse(sorted)) {
        if (picture.vertex == picture.vertexEnd || !picture.area.Overlaps(visible)) continue;
        if (open.Hides(picture.area)) {
            picture.clip = Rect{};
            continue;
        }
        if (picture.area.width * picture.area.height < small) continue;
        bool isFaded = pictures.vertices[picture.vertex].colour[3] < 255;
        if (auto sheet = SheetOf(pictures, picture)) {
            auto& batch = pictures.batches[picture.batch];
            bool isOpaque = !isFaded && batch.blend == Blend::Normal && batch.look.fade == 1;
            bool isStill = open.Uncover(*sheet, drawable, isOpaque, openings.areas);
            bool isPlain = batch.blend == Blend::Normal && batch.look == Look{};
            openings.all.push_back({drawable, *sheet, openings.areas.size(), isStill && isPlain});
        } else
            picture.clip = open.Cut(picture.area);
        if (!isFaded) open.Hide(drawable->Hides());
    }
}

/// A scene, from back to front. In the ground are the parts of large sheets that stand still and have nothing else
/// behind them: mostly sky, hills and meadows.
static DrawList ground, list;  // keep their memory from frame to frame
static int groundChanges;      // of its papers: the last one

/// The last of the openings, which is then gone. `busy` is where anything lies that doesn't belong to the ground.
static void AddLast(Openings& openings, const DrawList& pictures, const DrawList::Part& part, OpenView& busy) {
    auto& batch = pictures.batches[part.batch];
    auto& [drawable, sheet, end, isStill] = openings.all.back();
    auto start = openings.all.size() > 1 ? openings.all[openings.all.size() - 2].end : 0;
    for (auto i = start; i < end; i++) {
        auto& area = openings.areas[i];
        bool isGround = isStill && !busy.IsTouched(area);
        if (isGround)
            groundChanges = std::max(groundChanges, sheet.changes);
        else
            busy.Touch(area);
        Quad quad{Quad::Corners(area), {}, pictures.vertices[part.vertex].colour};
        for (int corner = 0; corner < 4; corner++) quad.uv[corner] = sheet.On(quad.at[corner]);
        (isGround ? ground : list).Add(batch.texture, quad, batch.look, batch.blend);
    }
    openings.all.pop_back();
}

/// Fills the lists with everything that the camera sees.
static void PaintScene(const Camera& camera) {
    static DrawList pictures;
    for (auto* all : {&pictures, &ground, &list}) all->Clear();
    groundChanges = 0;
    auto& from = camera.From();
    auto& sorted = PaintSorted(camera.mask, from.origin, Normalised(from.z), pictures);
    static std::vector<std::pair<LayerMask, Thrown>> projections;  // the list refers to them
    projections = Projections();
    auto visible = camera.Visible();
    bool turned = from.x.y != 0;  // then the visible area is no upright rectangle: draw all
    static Openings openings;
    openings.all.clear();
    openings.areas.clear();
    float pixel = 1 / (camera.PixelsPerUnit() * renderScale);
    if (!turned) CutHidden(sorted, pictures, visible, pixel, openings);
    OpenView busy(visible, pixel);
    for (auto& [drawable, picture] : sorted) {
        bool isSeen = picture.clip ? picture.clip->width > 0 : turned || picture.area.Overlaps(visible);
        if (!isSeen) continue;
        if (!openings.all.empty() && openings.all.back().drawable == drawable)
            AddLast(openings, pictures, picture, busy);
        else {
            list.Add(pictures, picture);
            if (!openings.all.empty()) busy.Touch(picture.area);  // only sheets ask for it
        }
        for (auto& [ignored, thrown] : projections) {
            if (ignored.Contains(drawable->object().layer)) continue;
            list.Add(pictures, picture, &thrown);
            busy.Touch(picture.area);
        }
    }
}

static const std::vector<Rect> everywhere{{-1, -1, 2, 2}};

/// Over the whole target, or only over some areas of it.
static void DrawSheet(TextureId picture, Blend blend, const std::vector<Rect>& areas = everywhere,
                      const View& view = {}) {
    static DrawList sheet;
    sheet.Clear();
    for (auto& area : areas) {
        Quad quad{Quad::Corners(area), {}};
        for (int i = 0; i < 4; i++) quad.uv[i] = (quad.at[i] + Vec2{1, 1}) * 0.5f;
        sheet.Add(picture, quad, {}, blend);
    }
    gpu->Draw(sheet, view);
}

/// What the ground's picture depends on, beside its list.
struct GroundLook {
    int changes = 0;
    View view;
    Colour clear, light;
    int width = 0, height = 0;
    bool operator==(const GroundLook&) const = default;
};
static GroundLook lastLook;
static DrawList lastGround;
static std::unique_ptr<Texture> stillGround;  // its picture, once two frames had the same
static std::unique_ptr<Texture> buffer;
static std::unique_ptr<Texture> finished;  // the whole picture, while that doesn't fill the window
static const bool UNNAMED = AtReset([] {
    stillGround.reset();
    buffer.reset();
    finished.reset();
});

static void BeginPicture(const Colour* clear) {
    int width = int(screenSize.x), height = int(screenSize.y);
    if (screenRim == Vec2{})
        finished.reset();
    else if (!finished || finished->width != width || finished->height != height)
        finished = std::make_unique<Texture>(width, height, Gpu::Pixels::Colour);
    gpu->Begin(finished ? finished->id : 0, width, height, clear);
}

/// A picture that doesn't fill the window stands in its middle.
static void LayIntoWindow() {
    if (!finished) return;
    static const Colour black{0, 0, 0, 1};
    auto all = WindowPixels(), part = screenSize / all;
    gpu->Begin(0, int(all.x), int(all.y), &black);
    DrawSheet(finished->id, Blend::Normal, everywhere, {{part.x, 0}, {0, part.y}, {}});
}

/// The target shows the ground and nothing else.
static void BeginWithGround(const Camera& camera, const Colour& light, const Texture& into) {
    auto draw = [&](const Texture& target) {
        gpu->Begin(target.id, target.width, target.height, &camera.clearColour);
        gpu->Draw(ground, camera.GetView(), {light});
    };
    GroundLook look{groundChanges, camera.GetView(), camera.clearColour, light, into.width, into.height};
    if (ground.batches.empty() || look != lastLook || ground != lastGround) {
        lastLook = look;
        lastGround = ground;
        stillGround.reset();
        return draw(into);
    }
    if (!stillGround) {
        stillGround = std::make_unique<Texture>(into.width, into.height, Gpu::Pixels::HalfFloat);
        draw(*stillGround);
    }
    gpu->Begin(into.id, into.width, into.height, nullptr);
    gpu->Copy(stillGround->id);
}

/// Draws the lists. The lamps are still missing: they shine on the whole picture, also on the bare sky behind.
static void DrawLit(const Camera& camera, const Lighting& light, const Texture& into) {
    BeginWithGround(camera, light.everywhere, into);
    gpu->Draw(list, camera.GetView(), light);
}

void DrawCamera(const Camera& camera, const Texture& into) {
    PaintScene(camera);
    auto light = DrawLights(camera);
    if (!light.lamps) return DrawLit(camera, light, into);
    Texture bright(into.width, into.height, Gpu::Pixels::HalfFloat);  // what shines by itself exceeds white
    DrawLit(camera, light, bright);
    DrawSheet(light.lamps, Blend::Multiply, LitAreas(camera));
    static const Colour nothing{0, 0, 0, 0};
    gpu->Begin(into.id, into.width, into.height, &nothing);
    DrawSheet(bright.id, Blend::Add);
}

static void DrawUnlit(const Camera& camera) {
    for (auto* all : {&ground, &list}) gpu->Draw(*all, camera.GetView());
}

/// For lights and effects, the scene has a buffer of its own: its colours may exceed white, and behind popups it is
/// small.
static void DrawScene(const Camera& camera) {
    auto& eye = camera.From().origin;
    static Vec3 before;
    auto move = (eye - std::exchange(before, eye)).xy() / camera.Visible().Size();
    auto effects = camera.postProcessing ? BlendVolumes(eye.xy()) : PostProcessing{};

    PaintScene(camera);
    auto light = DrawLights(camera);
    bool exceedsWhite = light != Lighting{} || std::ranges::any_of(list.batches, Shines);
    if (!exceedsWhite && effects.bloom.threshold >= 1) effects.bloom = {};
    if (renderScale == 1 && !exceedsWhite && !effects.IsOn()) {
        auto [r, g, b, a] = camera.clearColour;
        Colour clear{r * a, g * a, b * a};
        BeginPicture(&clear);
        return DrawUnlit(camera);
    }
    int width = std::max(1, int(screenSize.x * renderScale)), height = std::max(1, int(screenSize.y * renderScale));
    if (!buffer || buffer->width != width || buffer->height != height)
        buffer = std::make_unique<Texture>(width, height, Gpu::Pixels::HalfFloat);
    DrawLit(camera, light, *buffer);
    BeginPicture(nullptr);
    gpu->Process(buffer->id, width, height, light.lamps, effects, move);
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
        BeginPicture(&black);

    for (auto* camera : cameras) {
        if (camera->target || camera == main.Get() || !camera->mask.bits) continue;
        PaintScene(*camera);
        DrawUnlit(*camera);
    }
    DrawCanvases();
    LayIntoWindow();
}

}  // namespace engine
