/*
 * Keeps a map from names to components that know their point in the scene. Each enters itself when
 * it is created, updates its point every frame and leaves the map when it is destroyed. GetPos
 * combines such a point with the target's distance from the main camera.
 */
#include "ui/world_positions.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/ui/canvas.h"

using engine::Camera, engine::Vec3;

namespace QvTool {

static std::map<std::string, Ref<UIWorldPos>> dictWorldPos;
// The map is static and would otherwise keep its entries over a reset.
static const bool UNNAMED = engine::AtReset([] { dictWorldPos.clear(); });

void UIWorldPos::AddToDict(const std::string& name, Ref<UIWorldPos> instance) { dictWorldPos[name] = instance; }
void UIWorldPos::RemoveToDict(const std::string& name) { dictWorldPos.erase(name); }

Ref<UIWorldPos> UIWorldPos::Get(const std::string& name) {
    auto found = dictWorldPos.find(name);
    if (found != dictWorldPos.end()) return found->second;
    engine::LogError("Don't find to ui pos " + name);
    return nullptr;
}

Vec3 UIWorldPos::GetPos(const std::string& name, Ref<Object> target) {
    auto place = Get(name);
    auto camera = Camera::Main();
    // Without a place or a camera the target is sent to where it already is. The target itself
    // must exist.
    if (!place || !camera) return target->Position();
    return {place->curWorldPos.xy(), Distance(target->Position(), camera->object().Position())};
}

void UIWorldPos::OnCreate() {
    AddToDict(posName, *this);
    UpdatePos();
}

void UIWorldPos::UpdatePos() {
    auto camera = Camera::Main();
    if (!camera) return;
    auto here = object().Position(), from = camera->object().Position();
    // Squared lengths are compared: 1e-10 stands for a distance of 0.00001.
    auto same = [](Vec3 a, Vec3 b) { return Dot(a - b, a - b) < 1e-10f; };
    if (same(here, prePos) && same(from, preCamPos)) return;
    // Noted only once there is a camera, so without one the next frame tries again.
    prePos = here;
    preCamPos = from;
    auto canvas = object().GetAbove<engine::Canvas>();
    // On an overlay canvas positions are those of the screen and need converting. A thing without
    // a canvas is treated the same way.
    bool isInScene = canvas && canvas->Root().kind != engine::CanvasKind::Overlay;
    curWorldPos = isInScene ? here : ConvertToWorldPos(*camera, here.xy(), 5);
}

REGISTER(QvTool::UIWorldPos)

}  // namespace QvTool
