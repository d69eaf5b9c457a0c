/*
 * Steps through the ids of all hints and makes the chosen one current. Every step goes through
 * `SetIndex`, which limits the index, and then `SetHintId`, which tells the hint manager before it
 * raises the event. Paging in the hint panel is separate and leaves the index alone.
 */
#include "content_tables/hints.h"
#include "engine/names/register.h"
#include "scene_play/hint_panel.h"

namespace GameFlow {

/// Lets any hint of the year run, as if a wish had asked for it.
class HintChecker : public Component {
public:
    Event<std::string> onHint;  ///< Its id.

    int Index() const { return mIndex; }
    void SetIndex(int index) {
        auto& all = StaticHint::instance().allID();
        if (all.empty()) return;
        // Stops at both ends instead of going round: `Pre` at 0 chooses 0 again, and still raises
        // the event.
        mIndex = std::clamp(index, 0, int(all.size()) - 1);
        SetHintId(std::string(all[std::size_t(mIndex)]));
    }
    void SetHintId(const std::string& id) {
        HintManager::ChangeHint(mHintId, id, object());
        onHint.Raise(id);
    }
    void Pre() { SetIndex(mIndex - 1); }
    void Next() { SetIndex(mIndex + 1); }
    void Refresh() { SetIndex(mIndex); }
    void NextHint() {
        if (HintManager::HasInstance()) HintManager::instance()->GMNextHint();
    }

    // In the open window with the hints.
    void ShowNext() { Leaf(&UIHintPanel::GM_Next); }
    void ShowPre() { Leaf(&UIHintPanel::GM_Pre); }

private:
    static void Leaf(void (UIHintPanel::*leaf)()) {
        // Without a panel, or with one that isn't on, nothing happens.
        if (auto panel = UIHintPanel::HasInstance() ? UIHintPanel::instance() : nullptr; panel && panel->IsOn())
            (panel.Get()->*leaf)();
    }
    std::string mHintId;
    int mIndex = 0;
    DESCRIBE(HintChecker, (Component), (mHintId, mIndex, onHint, Pre, Next, Refresh, NextHint, ShowNext, ShowPre))
};

REGISTER(GameFlow::HintChecker)

}  // namespace GameFlow
