/*
 * Gives many pictures one shared copy of a material, so that the single value "_GrayScale" changes
 * all of them together. A ColorTransition makes the copy when it is first asked for and puts it on
 * its own pictures at creation. A GetColorTransition looks such a component up by name and puts
 * the same copy on pictures elsewhere, trying again in the first frame if it has found none by
 * then.
 */
#include "presentation/grey_pictures.h"

#include "engine/names/register.h"
#include "tool_core/scene/find_objects.h"

using Pictures = std::vector<Ref<engine::SpriteRenderer>>;

void ColorTransition::OnCreate() {
    Init();
    SetMaterial(GrayMat(), renderers);
}
void ColorTransition::Init() {
    if (!renderers.empty()) return;
    for (auto& parent : rendererParents)
        if (parent)
            for (auto& one : parent->GetAllBelow<engine::SpriteRenderer>(engine::Search::All)) renderers.push_back(one);
}

const std::shared_ptr<engine::Material>& ColorTransition::GrayMat() {
    if (!instanceMat && grayMaterial) {
        instanceMat = grayMaterial->Copy();
        // Comes back into GrayMat, which is why instanceMat has to be set before: the other way
        // round, the two would call each other without end.
        SetGrayColor(grayValue);
    }
    return instanceMat;
}
void ColorTransition::SetGrayColor(float amount) {
    if (GrayMat()) instanceMat->floats["_GrayScale"] = amount;
}
void ColorTransition::SetMaterial(std::shared_ptr<engine::Material> material, const Pictures& pictures) {
    for (auto& one : pictures)
        if (one && material) one->material.Set(material);
}

namespace GameFlow {

Ref<ColorTransition> GetColorTransition::transition() {
    // A search without result is not remembered, so the next call searches again.
    if (!mTransition)
        if (auto found = QvFindObj::GetObj(targetColorTransition)) mTransition = found->Get<ColorTransition>();
    return mTransition;
}
void GetColorTransition::SetSprMat() {
    if (auto source = transition()) source->SetMaterial(source->GrayMat(), spriteRenderers);
}

void GetColorTransition::OnCreate() {
    if (!setOnEnable) SetSprMat();
}
void GetColorTransition::OnEnable() {
    if (setOnEnable) SetSprMat();
}
/// What stands earlier in the scene is created before the name that it looks for is known.
void GetColorTransition::OnFirstFrame() {
    if (!mTransition) SetSprMat();
}

REGISTER(GameFlow::GetColorTransition)

}  // namespace GameFlow

REGISTER(ColorTransition)
