#pragma once
#include "animation/tweener.h"

namespace GameFlow {

/// A hand that points at something for a player who begins. Around it the rest may lie in shadow: a picture with a hole
/// that closes in on the thing. Until it goes, the view stays.
///     {"on": "Guide", "call": "Show", "with": ["Granny Willow's door", true]}
class GuideUICtrl : public Component {
public:
    Ref<QvTool::QvTweenerBase> tweener;  ///< Brings the guide and takes it away, on the object that holds all of it.
    Ref<Object> hand;
    Ref<Object> cutOut;    ///< The picture with the hole; may be none.
    float fromScale = 10;  ///< How much larger it begins,
    float scaleTime = 1;   ///< and how many seconds it takes to close in.

    engine::Vec3 sacleFrom() const { return {fromScale, fromScale, fromScale}; }
    void Show(Ref<Object> target, bool isWorld);  ///< True: the target is a thing of the scene. False: of the canvas.
    void Hide();
    void OpenPauseGuide();  ///< The guide to all devices, where the player may pause.
    void OnDisable() override { HoldView(false); }

private:
    void HoldView(bool);
    bool holdsView = false;
    DESCRIBE(GuideUICtrl, (Component), (tweener, hand, cutOut, fromScale, scaleTime, Show, Hide, OpenPauseGuide))
};

}  // namespace GameFlow
