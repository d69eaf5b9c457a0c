/*
 * Deals a shuffled deck of picture pairs and has the player look for the pairs of one sought
 * picture. A click puts the card into the first or second of the controller's two slots and starts
 * its state machine; the machine's callbacks bring control back, and that of the second card
 * settles the pair. Two sought cards stay open and raise the count, others turn back. Clicks are
 * refused while both slots are full, so each outcome has to end by emptying them.
 */
#include "puzzles/memory.h"

#include <random>

#include "engine/names/register.h"
#include "engine/time/date.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using namespace QvTool::QvTweenExtension;

namespace Puzzle {

class TapOpenMemoryPanel : public TapOpenPanelBase<MemoryCtrl> {
public:
    engine::Asset<SObj_MemoryLevel> levelConfig;
    void OnClickOpenPanel() override { curPanel->LoadConfig(levelConfig, Finish()); }
    DESCRIBE(TapOpenMemoryPanel, (TapOpenPanelBase<MemoryCtrl>), (levelConfig))
};

REGISTER(Puzzle::SObj_MemoryLevel)
REGISTER(Puzzle::MemoryItem)
REGISTER(Puzzle::MemoryCtrl)
ALIAS(Puzzle::MemoryCtrl, "selectScript", selectedItem)
REGISTER(Puzzle::TapOpenMemoryPanel)

// ---- a card ---------------------------------------------------------------------------------------------------------

void MemoryItem::Refresh(const MemoryElement& its) {
    // Points into the level's own list: pictures are told apart by this address, not by their
    // sprites. It has to be set before GetBgSprite, which compares it with the sought one.
    element = &its;
    isShowImage = false;
    SetSprite(imgIcon, its.sprite);
    SetSprite(imgIconBg, MemoryCtrl::instance()->GetBgSprite(*this));
    fsm->SetState("Rest");
}
void MemoryItem::ShowImage() {
    fsm->SetState("ShowImage");
    isShowImage = true;
}
void MemoryItem::ShowFinished() { MemoryCtrl::instance()->ShowFinshed(*this); }
void MemoryItem::HideFinished() {
    MemoryCtrl::instance()->HideFinished(*this);
    isShowImage = false;
}
void MemoryItem::OnClick() {
    // A card that has matched keeps its flag until the next deal, so it can't be turned again.
    if (!isShowImage) MemoryCtrl::instance()->OnClickItem(*this);
}
void MemoryItem::OnSelect() { MemoryCtrl::instance()->OnSelectItemWithGamePad(*this, false); }

// ---- the game -------------------------------------------------------------------------------------------------------

/// The cards lie in one of a thousand orders, one for each millisecond.
static void Disrupt(std::vector<const MemoryElement*>& cards) {
    std::mt19937 chance(unsigned(engine::Date::Now().millisecond));
    auto draw = [&] { return chance() % cards.size(); };
    for (std::size_t i = 0; i < cards.size(); i++) {
        // Cards come in pairs, so a deck that isn't empty has two at least, and a different second
        // index can be found.
        auto one = draw(), other = draw();
        while (other == one) other = draw();
        std::swap(cards[one], cards[other]);
    }
}

void MemoryCtrl::LoadConfig(engine::Asset<SObj_MemoryLevel> level, Finished complete) {
    BeginLoad();
    curLevel = std::move(level);
    onComplete = std::move(complete);
    Forget();  // closed while a wrong pair turned back, it still knows both
    std::vector<const MemoryElement*> deck;
    for (auto& picture : curLevel->list) deck.insert(deck.end(), std::size_t(picture.sumCount()), &picture);
    Disrupt(deck);
    // Rounded up: 18 cards in 5 rows take (18 + 4) / 5 = 4 columns. The last 2 of the 20 places
    // get no card and are hidden.
    int count = GetCount(deck), rows = std::max(curLevel->row, 1), columes = (count + rows - 1) / rows;
    poolItem.Lay(gridLayout, rows, columes, [&](MemoryItem& card, int row, int colume) {
        int index = (row - 1) * columes + colume - 1;
        if (index < count) card.Refresh(*deck[std::size_t(index)]);
    });
    poolItem.HideAfter(count);

    SetSprite(iconTarget, curLevel->targetElement().sprite);
    Show(flyTarget, false);
    if (sldCount) sldCount->most = float(curLevel->targetCoupleCount());
    if (targetSignal) targetSignal->InitCount(curLevel->targetCoupleCount());
    flipCount = 0;
    SetCurCount(0);
}

void MemoryCtrl::OnClickItem(MemoryItem& card) {
    if (!canInput() || curSelectItem01 == Ref(card)) return;
    if (curSelectItem02) {
        LogSwitch("MemoryLog")("selected!!!! wait");
        return;
    }
    if (curSelectItem01) flipCount++;
    (curSelectItem01 ? curSelectItem02 : curSelectItem01) = card;
    card.ShowImage();
    // With 3 pairs sought and 2 counted, the third calls KeepOpen right at the click, before turn
    // and flight have raised the count.
    bool isLast = mCount + 1 == curLevel->targetCoupleCount();
    if (isLast && curSelectItem02 && IsTargetElement(*curSelectItem01) && IsTargetElement(card)) KeepOpen();
}

void MemoryCtrl::ShowFinshed(MemoryItem& card) {
    // Both cards call back when they lie open; the pair is judged at the second one's call.
    if (curSelectItem02 != Ref(card)) return;
    if (!IsTargetElement(*curSelectItem01) || !IsTargetElement(card)) {
        // A true pair of another picture turns back too; ShowReason sets this case apart from two
        // unlike cards.
        if (curSelectItem01->element == card.element && iconTarget) ShowReason(*iconTarget->object().Parent());
        curSelectItem01->HideImage();
        return card.HideImage();
    }
    soundFound.Play();
    // The count isn't raised yet, so it is the index of this pair's light: 0 for the first pair.
    auto light = targetSignal ? targetSignal->poolItem.GetItemSafe(mCount) : nullptr;
    if (!flyTarget || !light) return AddCount();
    auto& token = *flyTarget;
    token.SetPosition((curSelectItem01->object().Position() + card.object().Position()) * 0.5f);
    token.SetActive(true);
    QvScaleTo(token, scaleTo, scaleParam);
    // Both slots stay full during the flight, which holds off further clicks until AddCount
    // empties them.
    QvSlerpMoveTo2D(token, light->object().Position(), flyParam, InRound([this] {
                        flyTarget->SetLocalScale({});
                        flyTarget->SetActive(false);
                        soundIntoBag.Play();
                        AddCount();
                    }));
}
void MemoryCtrl::HideFinished(MemoryItem& card) {
    if (curSelectItem02 == Ref(card)) Forget();
}

void MemoryCtrl::SetCurCount(int count) {
    mCount = count;
    SetText(txtCount, fmt::format("{}/{}", mCount, curLevel->targetCoupleCount()));
    if (sldCount) sldCount->Set(float(mCount));
    // Lights count from 0, so the newest pair has mCount - 1; a fresh deal hands over -1.
    if (targetSignal) targetSignal->LightOn(mCount - 1);
}
void MemoryCtrl::AddCount() {
    SetCurCount(mCount + 1);
    Forget();
    if (fsmTarget) fsmTarget->SetState("Begin");
    if (mCount != curLevel->targetCoupleCount()) return;
    DoFinished();
    onSuccess.Raise(flipCount);
}

void MemoryCtrl::SetUpDefaults() {
    PuzzlePanel::SetUpDefaults();
    gridLayout = object().GetBelow<engine::GridLayout>(engine::Search::All);
    poolItem.item01 = object().GetBelow<MemoryItem>(engine::Search::All);
    targetSignal = object().GetBelow<QvTool::SignalLightCtrl>(engine::Search::All);
}

}  // namespace Puzzle
