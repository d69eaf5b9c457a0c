// A row of texts that go round, and what its window in the tool room sets.
#include "engine/names/register.h"
#include "engine/text/text.h"
#include "ui/looping_rows.h"

using engine::Text;

namespace QvDemo {

/// Begins with its own number.
class DemoScrollChildItem : public QvTool::ScrollChildItemOf<DemoScrollChildItem> {
public:
    Ref<Text> txtTarget;  ///< By default the first one below.
    std::string txtData;

    void SetTxt() {
        txtData = std::to_string(object().SiblingIndex());
        RefreshToCache();
    }
    void OnRefresh(Ref<DemoScrollChildItem> source) override {
        if (!source) return;
        txtData = source->txtData;
        txtTarget->text = txtData;
    }
    void CacheItem(Ref<DemoScrollChildItem> source) override { txtData = source->txtTarget->text; }
    void RefreshToCache() override {
        txtTarget->text = txtData;
        parent->object().SetLocalPosition({});
    }
    void SetUpDefaults() override {
        ScrollChildItemOf::SetUpDefaults();
        txtTarget = object().GetBelow<Text>(engine::Search::All);
        if (txtTarget) txtTarget->text = std::to_string(object().SiblingIndex());
    }
    DESCRIBE(DemoScrollChildItem, (QvTool::ScrollChildItemOf<DemoScrollChildItem>), (txtTarget, txtData, SetTxt))
};

class DemoScrollChildCtrl : public QvTool::ScrollChildCtrlOf<DemoScrollChildItem> {
    DESCRIBE(DemoScrollChildCtrl, (QvTool::ScrollChildCtrlOf<DemoScrollChildItem>), ())
};

REGISTER(QvDemo::DemoScrollChildItem)
REGISTER(QvDemo::DemoScrollChildCtrl)

}  // namespace QvDemo

namespace ToolRoom {

/// Turns the row, by as many slots at once and as slowly as the player likes.
class RowDesk : public Component {
public:
    Ref<QvDemo::DemoScrollChildCtrl> row;
    Event<std::string> onSteps;

    void Turn(int direction) { row->MoveDir(direction * steps, 0); }
    void ChangeSteps(int by) {
        steps = std::clamp(steps + by, 1, 4);
        onSteps.Raise(std::to_string(steps));
    }
    void SetSeconds(float seconds) { row->stickyTime = seconds; }

private:
    int steps = 1;
    DESCRIBE(RowDesk, (Component), (row, onSteps, Turn, ChangeSteps, SetSeconds))
};

REGISTER(ToolRoom::RowDesk)

}  // namespace ToolRoom
