// The door to the developers' desk, and how it is arranged.
#include "developer/crash_watch.h"
#include "developer/overlay.h"
#include "engine/names/register.h"
#include "front_end/open_scene.h"
#include "progress/save_coordinator.h"
#include "tool_core/platform.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

namespace Developer {

/// Lays the desk over the game, where it stays whatever is opened from then on.
class DeskGate : public Component {
public:
    Ref<Object> desk;  ///< Template.
    void Open() {
        QvTool::ProgramCrashManager::instance();
        if (!QvTool::AppInfomation::HasInstance()) return void(QvTools::AddGameObj({}, desk, true));
        QvTool::QvExtension::SetActive(QvTool::AppInfomation::instance()->goParent, true);
    }
    DESCRIBE(DeskGate, (Component), (desk, Open))
};

/// Its drawers: one is open at a time, or none. For fingers all of it is larger, as far as the strip of buttons has
/// room.
class Desk : public Component {
public:
    Ref<Object> strip;
    std::vector<Ref<Object>> drawers;
    void OnFirstFrame() override {
        if (!QvTool::PlatformBaseMono::IsMobiles()) return;
        auto widthOf = [](const Object& one) { return one.Get<engine::UIRect>()->Size().x; };
        float larger = std::min(1.6f, widthOf(object()) / (strip->LocalPosition().x + widthOf(*strip)));
        for (auto& part : QvTool::AppInfomation::instance()->goParent->ChildList())
            part->SetLocalScale({larger, larger, 1});
    }
    void Pull(Ref<Object> drawer) {
        bool opens = !drawer->Active();
        QvTool::QvExtension::SetActive(drawers, false);
        drawer->SetActive(opens);
    }
    void ToRooms() {
        QvTool::QvExtension::SetActive(drawers, false);  // so that the list is seen whole
        OpenScene("Start");
    }
    DESCRIBE(Desk, (Component), (strip, drawers, Pull, ToRooms))
};

REGISTER(Developer::DeskGate)
REGISTER(Developer::Desk)

}  // namespace Developer

namespace GameFlow {

/// Lists by which steps the game has started, with the seconds that each began at.
class DynamicLoadText : public Component {
public:
    Ref<engine::Text> txt;
    void OnFirstFrame() override {
        for (auto& step : DynamicManager::loadSteps) RefreshText(step);
        DynamicManager::eventOnLoad.Add(*this, [this](const std::string& step) { RefreshText(step); });
    }
    void RefreshText(const std::string& text) {
        if (txt) txt->text += text + "\n";
    }
    DESCRIBE(DynamicLoadText, (Component), (txt))
};

REGISTER(GameFlow::DynamicLoadText)

}  // namespace GameFlow
