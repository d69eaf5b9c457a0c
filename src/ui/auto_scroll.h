#pragma once
#include "engine/ui/layout.h"

namespace QvTool {

/// Rolls a column of texts upwards like the credits at the end, once, from below the window until the last one has
/// passed.
class QvCanvasAutoScrollView : public Component {
public:
    float speed = 0;                       ///< Units a second, in scaled time.
    Ref<engine::UIRect> lastContent;       ///< The last block. None: the column keeps its own paddings.
    Ref<engine::LayoutGroup> layoutGroup;  ///< The column that rolls.
    float lastAddon = 40;                  ///< Room below the last block.
    Event<> onAutoShowFinish;              ///< It switches itself off right after.
    bool autoSwitch = false;               ///< Whether it rolls.
    float maxPosY = 0;                     ///< Where it ends, less the height of the column.

    void SwitchAutoScroll(bool on) { autoSwitch = on; }  ///< Off: it waits where it is.
    void FitResolution();                                ///< Leaves as much room around the blocks as the canvas needs.
    void OnFirstFrame() override;
    void OnUpdate() override;
    DESCRIBE(QvCanvasAutoScrollView, (Component),
             (speed, lastContent, layoutGroup, lastAddon, onAutoShowFinish, autoSwitch, maxPosY, SwitchAutoScroll,
              FitResolution))
};

}  // namespace QvTool
