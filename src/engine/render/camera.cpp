/*
 * Keeps a list of the enabled cameras and converts between scene points, a view from -1 to 1 and
 * pixels. The pose comes from From and the picture size from SizeOf, so setting viewFrom or target
 * changes the conversions at once.
 */
#include "engine/render/camera.h"

#include "engine/names/register.h"
#include "engine/render/renderer.h"
#include "engine/render/screen_size.h"

namespace engine {

static std::vector<Camera*> cameras;

// Sorts on request, so a changed depth counts from the next call. This is the live list: switching
// cameras on or off while looping over it breaks the loop.
const std::vector<Camera*>& Cameras() {
    std::ranges::stable_sort(cameras, {}, &Camera::depth);
    return cameras;
}

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

bool Camera::IsMain() const { return object().tag == "MainCamera"; }

Ref<Camera> Camera::Main() {
    for (auto* camera : cameras)
        if (camera->IsMain()) return camera;
    return {};
}

const Affine& Camera::From() const { return viewFrom ? *viewFrom : object().Place(); }

static Vec2 SizeOf(const Camera& camera) {
    return camera.target ? Vec2{float(camera.target->width), float(camera.target->height)} : screenSize;
}

float Camera::PixelsPerUnit() const { return SizeOf(*this).y / (2 * size); }

/// The scale of the camera's own object does not matter; a turn about z does.
View Camera::GetView() const {
    auto& from = From();
    auto pixels = SizeOf(*this);
    // With a size of 10 and 1600 by 900 pixels, zoom is 0.05625 and 0.1: a point 10 units up lands
    // on 1.
    Vec2 zoom{pixels.y / (pixels.x * size), 1 / size};
    Vec2 right = Normalised(from.x.xy()), up = Normalised(from.y.xy());
    View view{Vec2{right.x, up.x} * zoom, Vec2{right.y, up.y} * zoom, {}};
    view.offset = -view.Apply(from.origin.xy());
    return view;
}

Vec2 Camera::ToPixels(Vec3 scenePoint) const {
    auto p = GetView().Apply(scenePoint.xy());
    return (p + Vec2{1, 1}) * SizeOf(*this) * 0.5f;
}

Vec3 Camera::ToScene(Vec2 pixels, float z) const {
    auto& from = From();
    auto all = SizeOf(*this);
    auto inView = (pixels - all * 0.5f) / PixelsPerUnit();
    return from.origin + Normalised(from.x) * inView.x + Normalised(from.y) * inView.y + Normalised(from.z) * z;
}

Rect Camera::Visible() const { return Rect::Between(ToScene({0, 0}).xy(), ToScene(SizeOf(*this)).xy()); }

std::shared_ptr<Texture> Camera::DrawInto(int width, int height) {
    auto picture = std::make_shared<Texture>(width, height, Gpu::Pixels::Colour);
    // While it draws, SizeOf has to see this picture, or the proportions would be those of the
    // former target.
    auto before = std::exchange(target, picture);
    DrawCamera(*this, *picture);
    target = before;
    return picture;
}

REGISTER(engine::Camera)

}  // namespace engine
