#pragma once
#include <string>

#include "engine/object/object.h"

namespace engine {

/// Plain controls for developers, without a scene file. A component asks for them anew in each OnUpdate; those that
/// nobody asks for vanish. Areas are in canvas units, from the window's upper left corner.
///     if (ToolControls::Button({10, 10, 200, 40}, "Add")) count++;
struct ToolControls {
    /// As long as it lives, they stand in an object's area instead, if it has one:
    ///     ToolControls::Within here(object());
    class Within {
    public:
        explicit Within(Object&);
        ~Within();
    };
    static void Label(const Rect& area, const std::string& text);
    static bool Button(const Rect& area, const std::string& text);            ///< Whether it was clicked in this frame.
    static std::string TextField(const Rect& area, const std::string& text);  ///< What stands there now.
    /// The value as the player left it. The handle covers that much of the range from `low` to `high`.
    static float ScrollBar(const Rect& area, float value, float handle, float low, float high);
};

}  // namespace engine
