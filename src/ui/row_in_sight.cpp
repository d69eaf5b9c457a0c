#include "engine/names/register.h"
#include "engine/ui/layout.h"

namespace QvTool {

/// A row that is wider than the picture is drawn smaller, about its pivot, until all of it is in sight. It stands
/// beside the row's layout.
class RowInSight : public Component {
public:
    float free = 16;  ///< What stays clear at both edges of the canvas, in its units.

    void OnLateUpdate() override {
        auto layout = object().Get<engine::LayoutGroup>();
        auto* canvas = engine::Around<engine::Canvas>().Of(object());
        if (!layout || !canvas || !object().Parent()) return;
        auto& root = canvas->Root().object();
        float grown = object().Parent()->Scale().x / root.Scale().x;
        float width = layout->Wanted(0).preferred * grown, room = root.Get<engine::UIRect>()->Size().x - 2 * free;
        float fits = width > room ? room / width : 1;
        if (object().LocalScale().x != fits) object().SetLocalScale({fits, fits, 1});
    }

private:
    DESCRIBE(RowInSight, (Component), (free))
};
REGISTER(QvTool::RowInSight)

}  // namespace QvTool
