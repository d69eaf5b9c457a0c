#include "engine/names/register.h"
#include "engine/text/text.h"
#include "scene_play/drop_slots.h"
#include "scene_play/scene_camera.h"
#include "tool_core/ui_extensions.h"

namespace GameFlow {

/// Tries out how two fingers zoom the scene.
class RTS_Camera_GM : public Component {
public:
    Ref<engine::Text> text;

    static Ref<RTS_Camera> rtsCam() { return RTS_Camera::lastInstance; }
    void AddTouchSen() { ChangeSen(0.001f); }
    void SubTouchSen() { ChangeSen(-0.001f); }  ///< Not below 0, where pinching would turn round.
    void AddTouchZoom() { ChangeZoom(0.1f); }
    void SubTouchZoom() { ChangeZoom(-0.1f); }
    void OnUpdate() override {
        if (!rtsCam()) return;
        QvTool::QvExtension::SetText(
            text, fmt::format("Max Size: {}\nCamera Size:{:.2f}", rtsCam()->MaxHeight(), rtsCam()->CurHeight()));
    }

private:
    static void ChangeSen(float by) {
        if (rtsCam()) rtsCam()->touchZoomingSensitivity = std::max(rtsCam()->touchZoomingSensitivity + by, 0.0f);
    }
    static void ChangeZoom(float by) {
        if (rtsCam()) rtsCam()->touchMaxHeight += by;
    }
    DESCRIBE(RTS_Camera_GM, (Component), (text, AddTouchSen, SubTouchSen, AddTouchZoom, SubTouchZoom))
};

REGISTER(GameFlow::RTS_Camera_GM)

}  // namespace GameFlow

namespace QvTool {

/// Lets all slots of the scene refuse what they are given, or take it again.
class TestDropItem : public Component {
public:
    Ref<engine::Text> text;
    void OnClick() {
        auto& refuses = Flow_OnDropItem::debugUseEvent;
        refuses = !refuses;
        QvExtension::SetText(text, std::string("Test Drop : ") + (refuses ? "True" : "False"));
    }
    DESCRIBE(TestDropItem, (Component), (text, OnClick))
};

REGISTER(QvTool::TestDropItem)

}  // namespace QvTool
