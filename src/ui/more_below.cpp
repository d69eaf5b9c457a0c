#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"

namespace QvTool {

/// On the picture of a sign: it shows while a list goes on below its view.
///     {"QvTool.MoreBelow": {"list": "Games view"}}
class MoreBelow : public Component {
public:
    Ref<engine::ScrollView> list;

    void OnLateUpdate() override {
        auto picture = object().Get<engine::Graphic>();
        auto view = list ? list->object().Get<engine::UIRect>() : nullptr;
        if (!picture || !view || !list->content) return;
        float hidden = view->Corners()[0].y - list->content->Corners()[0].y;
        picture->SetEnabled(hidden > view->Size().y * 0.02f);
    }
    DESCRIBE(MoreBelow, (Component), (list))
};
REGISTER(QvTool::MoreBelow)

}  // namespace QvTool
