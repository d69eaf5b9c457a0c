#include "tool_core/rects.h"

#include <fmt/format.h>

namespace QvTool::QvExtension {

std::string GetInfo(Rect r, const std::string& name) {
    auto pair = [](Vec2 v) { return fmt::format("({:.2f}, {:.2f})", v.x, v.y); };
    return fmt::format("{} {} | Center {} | Size {} | Min {} | Max {} |{},{}, {}, {} ", name,
                       fmt::format("(x:{:.2f}, y:{:.2f}, width:{:.2f}, height:{:.2f})", r.x, r.y, r.width, r.height),
                       pair(r.Centre()), pair(r.Size()), pair(r.Low()), pair(r.High()), r.x, r.High().x, r.y,
                       r.High().y);
}

}  // namespace QvTool::QvExtension
