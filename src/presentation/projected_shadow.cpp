/*
 * Keeps a camera and a projector on the same object in line with one set of fields. SetUpDefaults
 * reads fields from the two parts, and OnValidateChange, which OnCreate also calls, writes them
 * back. Both parts are looked up on first use and then remembered. From the first frame on, the
 * object can also trail a target at a fixed distance.
 */
#include "presentation/projected_shadow.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/render/sprite.h"

namespace QvTool {

using engine::Camera, engine::LayerMask, engine::Projector, engine::Texture;

/// The projector knows whom to leave out, this one whom to reach.
static LayerMask AllBut(LayerMask mask) { return {~mask.bits}; }

/// What cameras can draw into, if the material's shadow is such a picture.
static std::shared_ptr<Texture> Target(const engine::Material& material) {
    // Null when the material has no such texture or an empty entry for it; otherwise the texture
    // is loaded by its name.
    auto shadow = material.textures.find("_ShadowTex");
    if (shadow == material.textures.end() || !shadow->second) return nullptr;
    return engine::Load<Texture>(shadow->second->name);
}

Ref<Camera> ProjectedShadowHelper::Cam() { return mCamera ? mCamera : mCamera = object().Get<Camera>(); }
Ref<Projector> ProjectedShadowHelper::Projor() {
    return mProjector ? mProjector : mProjector = object().Get<Projector>();
}
Ref<Camera> ProjectedShadowHelper::MainCam() { return mainCamera ? mainCamera : mainCamera = Camera::Main(); }

void ProjectedShadowHelper::SetUpDefaults() {
    if (auto projector = Projor()) {
        // Flipping the bits twice gives the same mask again, so OnValidateChange can use the same
        // helper for the way back. A projector that ignores all layers but 0 gives layer 0 alone
        // here.
        receiveShodowLayers = AllBut(projector->ignored);
        OrthographicSize = projector->size;
        if (!projector->material.Get().IsPlain()) shodowMaterial = projector->material.Shared();
    }
    if (auto camera = Cam()) {
        camera->nearPlane = 0;
        camera->depth = -100;
        camera->clearColour = {0, 0, 0, 0};
        targetLayers = camera->mask;
    }
}

void ProjectedShadowHelper::OnValidateChange() {
    auto camera = Cam();
    auto projector = Projor();
    if (!camera || !projector) return;
    camera->mask = targetLayers;
    // One size for both, so that the shadow is laid down as large as it was taken.
    camera->size = projector->size = OrthographicSize;
    camera->farPlane = FarClipPlane;
    projector->ignored = AllBut(receiveShodowLayers);
    if (!shodowMaterial) return;
    if (auto target = Target(*shodowMaterial))
        camera->target = target;
    else
        engine::LogWarning("Shadow Material is null, Please Set", object());
    projector->material.Set(shodowMaterial);
}

void ProjectedShadowHelper::OnFirstFrame() {
    if (followTarget) distance = object().Position() - followTarget->Position();
}
void ProjectedShadowHelper::OnUpdate() {
    if (followTarget) object().SetPosition(followTarget->Position() + distance);
}

REGISTER(QvTool::ProjectedShadowHelper)

}  // namespace QvTool
