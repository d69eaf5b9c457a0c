#pragma once
#include <string>

#include "engine/object/component.h"
#include "engine/text/text.h"

namespace QvTool {

/// Tells how long the game has been running: by its own time, and by the clock on the wall.
class TextGameTime : public Component {
public:
    Ref<engine::Text> text;  ///< None: the first one below this object.

    static double startTime();  ///< The first question starts the clock.
    static std::string RealTimeSecond();

    void OnCreate() override { startTime(); }
    void OnFirstFrame() override;
    void SetUpDefaults() override { text = object().GetBelow<engine::Text>(engine::Search::All); }
    DESCRIBE(TextGameTime, (Component), (text))
};

}  // namespace QvTool
