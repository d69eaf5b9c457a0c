#include "engine/application/platform.h"
#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "ui/popup_windows.h"

namespace QvTool {

/// On a phone, a picture as wide as a hand, it is drawn larger: about its pivot, and as far as the window has room.
/// In a narrow picture, a popup window gives way to the button that closes it: it stands lower, and is drawn smaller
/// where that isn't enough. What else scales it, an animation perhaps, goes on doing so.
///     "QvTool.GrowsOnPhone"                        a window beside the button that closes it
///     {"QvTool.GrowsOnPhone": {"by": 1.2, "free": [20, 20]}}
class GrowsOnPhone : public Component {
public:
    float by = 1.5f;             ///< At most.
    engine::Vec2 free{150, 24};  ///< What stays clear at the edges of the canvas, in its units.

    void OnLateUpdate() override {
        auto area = object().Get<engine::UIRect>();
        auto* canvas = engine::Around<engine::Canvas>().Of(object());
        if (!area || !canvas) return;
        auto scale = object().LocalScale(), place = object().LocalPosition();
        if (scale != drawn) own = scale;
        if (place != stands) home = place;
        auto& root = canvas->Root().object();
        auto at = root.ToLocal(object().Parent()->ToScene(home)).xy();
        Sheet sheet{at + area->Local().Low(), at + area->Local().High(), at, root.Get<engine::UIRect>()->Size() / 2};
        float growth = engine::platform == engine::Platform::Phone ? Growth(sheet) : 1, lower = 0;
        if (growth == 1) GiveWay(sheet, growth, lower);
        drawn = own * growth;
        drawn.z = own.z;
        stands = home - engine::Vec3(0, lower);
        if (scale != drawn) object().SetLocalScale(drawn);
        if (place != stands) object().SetLocalPosition(stands);
    }

private:
    struct Sheet {
        engine::Vec2 low, high, pivot, half;  // in units of the canvas, from its middle; half of the canvas itself
    };

    float Growth(const Sheet& sheet) const {
        float growth = by;
        auto fit = [&](float space, float size) {
            if (size > 0) growth = std::min(growth, space / size);
        };
        auto room = sheet.half - free, up = sheet.high - sheet.pivot, down = sheet.pivot - sheet.low;
        fit(room.x - sheet.pivot.x, up.x);
        fit(room.y - sheet.pivot.y, up.y);
        fit(room.x + sheet.pivot.x, down.x);
        fit(room.y + sheet.pivot.y, down.y);
        return std::max(growth, 1.0f);
    }

    void GiveWay(const Sheet& sheet, float& growth, float& lower) const {
        constexpr float corner = 160, edge = 10;  // the button's with its sign, and what stays clear below
        auto window = object().GetAbove<UIPopupWindowPanel>();
        auto end = sheet.half - engine::Vec2(corner, corner);
        if (!window || !window->actCloseButton || sheet.high.x <= end.x || sheet.high.y <= end.y) return;
        growth = std::min(1.0f, (end.y + sheet.half.y - edge) / (sheet.high.y - sheet.low.y));
        lower = sheet.pivot.y + (sheet.high.y - sheet.pivot.y) * growth - end.y;
    }

    engine::Vec3 own{1, 1, 1}, drawn, home, stands;
    DESCRIBE(GrowsOnPhone, (Component), (by, free))
};
REGISTER(QvTool::GrowsOnPhone)

}  // namespace QvTool
