#include "engine/application/platform.h"
#include "engine/names/register.h"
#include "engine/ui/canvas.h"

namespace QvTool {

/// On a phone, a picture as wide as a hand, it is drawn larger: about its pivot, and as far as the window has room.
/// What else scales it, an animation perhaps, goes on doing so.
///     "QvTool.GrowsOnPhone"                        a window beside the button that closes it
///     {"QvTool.GrowsOnPhone": {"by": 1.2, "free": [20, 20]}}
class GrowsOnPhone : public Component {
public:
    float by = 1.5f;             ///< At most.
    engine::Vec2 free{150, 24};  ///< What stays clear at the edges of the canvas, in its units.

    void OnLateUpdate() override {
        if (engine::platform != engine::Platform::Phone) return;
        auto scale = object().LocalScale();
        if (scale != drawn) own = scale;
        drawn = own * Growth();
        drawn.z = own.z;
        if (scale != drawn) object().SetLocalScale(drawn);
    }

private:
    float Growth() const {
        auto area = object().Get<engine::UIRect>();
        auto* canvas = engine::Around<engine::Canvas>().Of(object());
        if (!area || !canvas) return 1;
        auto& root = canvas->Root().object();
        auto room = root.Get<engine::UIRect>()->Size() / 2 - free, at = root.ToLocal(object().Position()).xy();
        auto low = area->Local().Low(), high = area->Local().High();
        float growth = by;
        auto fit = [&](float space, float size) {
            if (size > 0) growth = std::min(growth, space / size);
        };
        fit(room.x - at.x, high.x);
        fit(room.y - at.y, high.y);
        fit(room.x + at.x, -low.x);
        fit(room.y + at.y, -low.y);
        return std::max(growth, 1.0f);
    }
    engine::Vec3 own{1, 1, 1}, drawn;
    DESCRIBE(GrowsOnPhone, (Component), (by, free))
};
REGISTER(QvTool::GrowsOnPhone)

}  // namespace QvTool
