#pragma once
#include "engine/animation/animator.h"
#include "scene_play/pointer_objects.h"

/// Part of a tree: a tap makes the whole tree wave. A crown gets the shape of its picture, so that taps beside the
/// leaves go past it. The tree's animator has the state "TapWave".
///     {"name": "Crown", "layer": 6, "parts": [{"engine.SpriteRenderer": {"sprite": "spring/peach-crown-1"}},
///     "AniTreePump"]}
class AniTreePump : public InputBase {
public:
    Ref<engine::Animator> treeAnimator;  ///< By default the one of its object or the next above.

    void GeneralPolygon();

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnPointerClick() override {
        if (treeAnimator) treeAnimator->Play("TapWave", 0, 0);
    }
    DESCRIBE(AniTreePump, (InputBase), (treeAnimator, GeneralPolygon))
};

/// The edge of a wood: two rows of trees wave together.
class AniBorderTreePump : public InputBase {
public:
    Ref<engine::Animator> forrest1, forrest2;
    void SetUpDefaults() override { forrest1 = object().Get<engine::Animator>(); }
    void OnPointerClick() override;
    DESCRIBE(AniBorderTreePump, (InputBase), (forrest1, forrest2))
};

/// Lets a tree idle at a pace of its own and wave now and then: its animator has the state "Idle", and waves as long as
/// "CanWave" is true.
class AniTreeCtrller : public Component {
public:
    Ref<engine::Animator> treeAnimator;  ///< By default the one on its object.
    void SetUpDefaults() override { treeAnimator = object().Get<engine::Animator>(); }
    void OnFirstFrame() override;

private:
    Routine Sway();
    DESCRIBE(AniTreeCtrller, (Component), (treeAnimator))
};
