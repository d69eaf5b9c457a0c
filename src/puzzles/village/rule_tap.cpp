/*
 * Collects taps in a list and judges it against the wanted order once both are equally long. Input
 * closes at that moment; RestartGame empties the list and opens it again. A tap out of turn is
 * announced at once but still joins the list, so it leads to a failure unless it is taken back.
 */
#include "puzzles/village/rule_tap.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"

namespace Puzzle {

bool RuleTapItem::CanInput() const { return ctrller && ctrller->CanInput(); }

void RuleTapItem::OnPointerClick() {
    if (!CanInput()) return;
    ctrller->OnClickItem(*this);
    onClick.Raise();
}

void RuleTapCtrl::BeginGame() {
    if (isInited) return RestartGame();
    for (std::size_t i = 0; i < sortItems.size(); i++)
        if (!sortItems[i]) engine::LogError(fmt::format("Sort item is null index is {}", i), object());
    std::erase(sortItems, nullptr);  // or the game would wait for them
    for (auto& item : sortItems) item->Init(*this);
    Open();
    isInited = true;
}

void RuleTapCtrl::RestartGame() {
    // The list is empty before the events are raised, so their listeners already see a fresh
    // round.
    for (auto& item : std::exchange(curTapedList, {}))
        if (item) item->OnRemoveItem();
    Open();
}

void RuleTapCtrl::Open() {
    selfInput = internalInput = true;
    onStart.Raise();
}

void RuleTapCtrl::OnClickItem(RuleTapItem& item) {
    if (!std::ranges::count(curTapedList, Ref(item))) {
        AddItem(item);
        CheckFinish();
    } else if (canRemoveItem) {
        std::erase(curTapedList, Ref(item));
        item.OnRemoveItem();
    }
}

void RuleTapCtrl::AddItem(RuleTapItem& item) {
    onAddItem.Raise();
    // Asked before the item joins the list and before its own event can empty it. If A, B, C is
    // wanted, tapping B first finds A missing, so B is too early; after A it is not.
    bool isTooEarly = std::ranges::any_of(sortItems.begin(), std::ranges::find(sortItems, Ref(item)),
                                          [&](auto& before) { return !std::ranges::count(curTapedList, before); });
    curTapedList.push_back(item);
    item.OnAddItem();  // it may begin the game anew
    if (!isTooEarly) return;
    onOutOfTurn.Raise();
    item.OnOutOfTurn();
}

void RuleTapCtrl::CheckFinish() {
    if (curTapedList.size() != sortItems.size()) return;
    // Closed before the events, since a listener may call RestartGame, which has to leave the
    // input open.
    selfInput = false;
    curTapedList == sortItems ? Finish() : Failed();
}
void RuleTapCtrl::Finish() {
    onFinished.Raise();
    if (achievementChecker) achievementChecker->CheckCount(failCount());
}

int RuleTapCtrl::failCount() const {
    return failMarkId.empty() ? mFailCount : CollectionData::instance().GetMarkCount(failMarkId);
}

void RuleTapCtrl::Failed() {
    failMarkId.empty() ? void(mFailCount++) : CollectionData::instance().MarkItem(failMarkId, 1);
    onFailed.Raise();
}

REGISTER(Puzzle::RuleTapItem)
REGISTER(Puzzle::RuleTapCtrl)

}  // namespace Puzzle
