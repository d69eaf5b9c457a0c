#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/ui/scroll_view.h"

namespace QvTool {

/// On the picture of a sign: it shows while a list goes on below its view, and leads there, page by page.
///     {"QvTool.MoreBelow": {"list": "Games view"}},
///     {"engine.Button": {"isFound": false, "onClick": [{"on": "More below", "call": "GoOn"}]}}
class MoreBelow : public Component {
public:
    Ref<engine::ScrollView> list;

    void GoOn() {
        if (!list || !list->content) return;
        auto& content = list->content->object();
        auto to = way && way->Enabled() ? way->to : content.Position();
        to.y += std::min(Page(), Hidden() + content.Position().y - to.y);
        list->StopMovement();
        if (way) way->SetEnabled(false);
        way = QvTweenExtension::QvMoveTo(content, to, 0.25f);
    }
    void OnLateUpdate() override {
        auto picture = object().Get<engine::Graphic>();
        if (picture && list && list->content) picture->SetEnabled(Hidden() > Page() * 0.02f);
    }

private:
    // In the scene.
    float Page() const { return list->viewport->Corners()[1].y - list->viewport->Corners()[0].y; }
    float Hidden() const { return list->viewport->Corners()[0].y - list->content->Corners()[0].y; }
    Ref<TweenPosition> way;
    DESCRIBE(MoreBelow, (Component), (list, GoOn))
};
REGISTER(QvTool::MoreBelow)

}  // namespace QvTool
