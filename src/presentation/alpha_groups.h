#pragma once
#include "engine/render/line.h"
#include "presentation/sprite_set.h"
#include "tool_core/tables/data_table.h"

class AlphaSetter;

/// One opacity for all pictures of its object and below, and for whatever else registers with it. Clips, fades and
/// authors change `alpha`; all follow within the frame.
class Sprite2dAnimationAdapterGroup : public SpriteSet {
public:
    float alpha = 1;
    std::vector<Ref<AlphaSetter>> alphaSetters;

    void SetAlpha(float);     ///< At once.
    virtual void DoUpdate();  ///< Applies `alpha` if it is another one by now.
    void AddAlphaTarget(Ref<AlphaSetter>);
    void RemoveAlphaTarget(Ref<AlphaSetter> target) { std::erase(alphaSetters, target); }

    void ReInit() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnLateUpdate() override { DoUpdate(); }  ///< After the clips.

protected:
    virtual void OnAlphaChange() {}  ///< Before anything is written; again whenever it is switched on.
    float ma = -1;                   ///< As last applied.
    DESCRIBE(Sprite2dAnimationAdapterGroup, (SpriteSet), (alpha, alphaSetters, SetAlpha))
};

/// Something else than a picture that takes over the opacity of a group while it is on.
class AlphaSetter : public Component {
public:
    Ref<Sprite2dAnimationAdapterGroup> ctrller;  ///< By default the nearest at it or above.
    virtual void SetAlpha(float) = 0;

    void SetUpDefaults() override { ctrller = object().GetAbove<Sprite2dAnimationAdapterGroup>(); }
    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(AlphaSetter, (Component), (ctrller))
};

/// The same for some pictures, each as strong as it was painted: half the weight shows half of each one's own opacity.
class Sprite2dAnimationAdapterGroup_Custom : public Component {
public:
    struct SpriteWeight {
        Ref<engine::SpriteRenderer> sprite;
        float alpha = 1;  ///< At full weight.
        DESCRIBE(SpriteWeight, (), (sprite, alpha))
    };
    using TableSprite = QvTool::DataTable<SpriteWeight>;

    float weight = 1;         ///< From 0 to 1.
    TableSprite tableSprite;  ///< By default the pictures of its object and below, as the scene shows them at first.

    void SetWeight(float);  ///< At once.

    void OnCreate() override { GatherRows(); }
    void OnLateUpdate() override { DoUpdate(); }

private:
    void GatherRows();
    void DoUpdate();
    float tmpWeight = -1;  // as last applied
    DESCRIBE(Sprite2dAnimationAdapterGroup_Custom, (Component), (weight, tableSprite, SetWeight))
};

namespace QvTool {

/// Switches an object off as long as nothing of it can be seen.
class Sprite2dAnimationAdapterGroup_Active : public Sprite2dAnimationAdapterGroup {
public:
    Ref<Object> activeParent;  ///< By default its own.
    Object& mGameobj() const { return activeParent ? *activeParent : object(); }

protected:
    void OnAlphaChange() override;
    DESCRIBE(Sprite2dAnimationAdapterGroup_Active, (Sprite2dAnimationAdapterGroup), (activeParent))
};

/// Fades a line with the pictures of a group.
class Sprite2dLineRendererAlphaAdpter : public AlphaSetter {
public:
    Ref<engine::Line> lineRenderer;
    void SetAlpha(float) override;
    void SetUpDefaults() override;
    DESCRIBE(Sprite2dLineRendererAlphaAdpter, (AlphaSetter), (lineRenderer))
};

}  // namespace QvTool
