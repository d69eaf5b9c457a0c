#pragma once
#include "engine/render/sprite_renderer.h"
#include "tool_core/scene/groups.h"

namespace QvTool {

/// Pictures that share one opacity by the name of their group. The last one set is remembered, also for a group that
/// has no members yet.
class QvGroupSpriteRenderer : public QvGlobalGroup<QvGroupSpriteRenderer> {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;

    void SetAlpha(float);  ///< Of this one only.
    static void SetAlpha(const std::string& groupName, float);
    static float GetAlpha(const std::string& groupName, float defaultAlpha);
    static void RecordAlpha(const std::string& groupName, float);

    Ref<Object> GetSceneObject() override { return ObjectOfOr(spriteRenderer); }
    void SetUpDefaults() override;
    DESCRIBE(QvGroupSpriteRenderer, (QvGlobalGroup<QvGroupSpriteRenderer>), (spriteRenderer, (void(float))SetAlpha))
};

/// Takes the opacity that its group has by now whenever it is switched on.
class QvGroupSpriteRenderer_GetAlpha : public QvGroupSpriteRenderer {
public:
    void OnEnable() override;
    DESCRIBE(QvGroupSpriteRenderer_GetAlpha, (QvGroupSpriteRenderer), ())
};

/// Its group does not remember what it sets.
class QvGroupSpriteRenderer_SetAlpha : public GroupAlphaDriver {
protected:
    void Apply() override;
    DESCRIBE(QvGroupSpriteRenderer_SetAlpha, (GroupAlphaDriver), ())
};

}  // namespace QvTool
