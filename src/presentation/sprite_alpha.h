#pragma once
#include "engine/render/sprite_renderer.h"
#include "tool_core/scene/groups.h"

namespace QvTool {

/// One opacity for all pictures of its object and below. Clips, fades and authors change `alpha`; the pictures follow
/// within the frame.
class SprRendersAlphaCtrl : public Component {
public:
    float alpha = 1;
    std::vector<Ref<engine::SpriteRenderer>> sprite;
    bool reInitOnStart = true;  ///< Gathers the pictures anew in its first frame.

    void SetAlpha(float);  ///< At once.
    void DoUpdate();       ///< Applies `alpha` if it is another one by now.
    virtual void ReInit();
    virtual void OnAlphaChange();

    void OnFirstFrame() override;
    void OnLateUpdate() override { DoUpdate(); }  ///< After the clips.

private:
    float ma = -1;  // as last applied
    DESCRIBE(SprRendersAlphaCtrl, (Component), (alpha, sprite, reInitOnStart, SetAlpha, ReInit))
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
