/*
 * Sets one opacity on the sprites of a named group and keeps the last value for each name in a
 * map. The static setter records the value and then hands it to the present members, so a sprite
 * that is enabled later can still read it. The driver at the end goes straight to the members and
 * leaves the map as it is.
 */
#include "tool_core/scene/sprite_groups.h"

#include "engine/names/register.h"

namespace QvTool {

static std::map<std::string, float> remembered;
// The constant is there for its initialiser, which registers the hook as the program starts. It
// stands after the map, so the map is built first.
static const bool UNNAMED = engine::AtReset([] { remembered.clear(); });

float QvGroupSpriteRenderer::GetAlpha(const std::string& group, float otherwise) {
    auto found = remembered.find(group);
    return found == remembered.end() ? otherwise : found->second;
}
void QvGroupSpriteRenderer::RecordAlpha(const std::string& group, float alpha) { remembered[group] = alpha; }

void QvGroupSpriteRenderer::SetAlpha(float alpha) {
    if (spriteRenderer) spriteRenderer->colour.a = alpha;
}
void QvGroupSpriteRenderer::SetAlpha(const std::string& group, float alpha) {
    // Recorded before the group is looked for, so that the value is kept even when the next line
    // returns early.
    RecordAlpha(group, alpha);
    if (!Find(group)) return engine::LogInfo("Don't find group list the name is " + group);
    for (int index = 0; auto& member : Members(group)) {
        if (member)
            member->SetAlpha(alpha);
        else
            engine::LogWarning(fmt::format("Sprite Renderer is null  index is {} groupName is {}", index, group));
        // Null members are counted too, so the index in the warning is the real place in the
        // group.
        index++;
    }
}

void QvGroupSpriteRenderer::SetUpDefaults() {
    spriteRenderer = object().GetBelow<engine::SpriteRenderer>(engine::Search::All);
}

void QvGroupSpriteRenderer_GetAlpha::OnEnable() {
    QvGroupSpriteRenderer::OnEnable();
    // A group without a recorded value falls back to 1, which is fully opaque.
    SetAlpha(GetAlpha(groupName, 1));
}

void QvGroupSpriteRenderer_SetAlpha::Apply() {
    for (auto& member : QvGroupSpriteRenderer::Members(groupName))
        if (member) member->SetAlpha(alpha);
}

REGISTER(QvTool::QvGroup)
REGISTER(QvTool::QvGroupSpriteRenderer)
REGISTER(QvTool::QvGroupSpriteRenderer_GetAlpha)
REGISTER(QvTool::QvGroupSpriteRenderer_SetAlpha)

}  // namespace QvTool
