#pragma once
#include "engine/physics/collider.h"
#include "presentation/sprite_set.h"
#include "tool_core/scene/groups.h"

namespace QvTool {

/// One opacity for all pictures of its object and below. Clips, fades and authors change `alpha`; the pictures follow
/// within the frame.
class SprRendersAlphaCtrl : public SpriteSet {
public:
    float alpha = 1;

    void SetAlpha(float);  ///< At once.
    void DoUpdate();       ///< Applies `alpha` if it is another one by now.
    void ReInit() override;
    virtual void OnAlphaChange();

    void OnFirstFrame() override;
    void OnLateUpdate() override { DoUpdate(); }  ///< After the clips.

private:
    float ma = -1;  // as last applied
    DESCRIBE(SprRendersAlphaCtrl, (SpriteSet), (alpha, SetAlpha))
};

/// What can't be seen can't be tapped, either.
class SprRendersAlpha_Collider2DCtrl : public SprRendersAlphaCtrl {
public:
    std::vector<Ref<engine::Collider>> colliders;  ///< Those of its pictures.
    void ReInit() override;
    void OnAlphaChange() override;
    DESCRIBE(SprRendersAlpha_Collider2DCtrl, (SprRendersAlphaCtrl), (colliders))
};

/// The same for a single picture, whoever fades it.
class SpriteRenCollider2DCtrl : public Component {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;
    Ref<engine::Collider> collider2d;
    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnLateUpdate() override;

private:
    float preAlpha = -1;
    DESCRIBE(SpriteRenCollider2DCtrl, (Component), (spriteRenderer, collider2d))
};

/// Such sets of pictures, faded together by the name of their group.
class QvGroupSprRendersAlphaCtrl : public QvGroupOf<QvGroupSprRendersAlphaCtrl, SprRendersAlphaCtrl> {
public:
    static void SetAlpha(const std::string& groupName, float alpha);

private:
    using Base = QvGroupOf<QvGroupSprRendersAlphaCtrl, SprRendersAlphaCtrl>;
    DESCRIBE(QvGroupSprRendersAlphaCtrl, (Base), ())
};

class QvGroupSprRendersAlphaCtrl_SetAlpha : public GroupAlphaDriver {
protected:
    void Apply() override { QvGroupSprRendersAlphaCtrl::SetAlpha(groupName, alpha); }
    DESCRIBE(QvGroupSprRendersAlphaCtrl_SetAlpha, (GroupAlphaDriver), ())
};

}  // namespace QvTool
