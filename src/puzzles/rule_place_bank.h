#pragma once
#include "engine/machine/machine.h"
#include "engine/ui/image.h"
#include "puzzles/framework/carrying.h"
#include "puzzles/rule_place.h"

/// Places that want one thing each, and a bank with all that could lie there. Once all places are full they are judged;
/// after a wrong try everything flies back into the bank. There may be more things than places.
///     {"Puzzle.RulePlaceInPanelItem": {"piece": "Apple", "id": "W_Apple"}}              in the bank, with its picture
///     {"Puzzle.RulePlaceInPanelSlot": {"piece": "Laid", "itemInfo": "W_Apple"}}     a place, with an empty one
namespace Puzzle {

class RulePlaceInPanelItem;

/// Where something can lie: a place, or the bank.
class RulePlaceInPanelView : public CarryingView<RulePlaceInPanelView, class RulePlaceInPanelCtrl, Component> {
public:
    virtual Ref<RulePlaceInPanelItem> Thing() const = 0;  ///< What lies there; none: nothing.
    Ref<engine::Image> imgIcon;                           ///< Shows it; by default on the piece.
    Ref<engine::Image> Picture() const { return imgIcon ? imgIcon : piece->Get<engine::Image>(); }
    void Refresh();

private:
    using Base = CarryingView<RulePlaceInPanelView, class RulePlaceInPanelCtrl, Component>;
    DESCRIBE(RulePlaceInPanelView, (Base), (imgIcon))
};

class RulePlaceInPanelSlot : public RulePlaceInPanelView {
public:
    std::string itemInfo;  ///< The id of what it wants.
    Event<> onClear, onCorrect, onWrong;

    Ref<RulePlaceInPanelItem> curDropedItem() const;
    bool IsCorrect() const;
    Ref<RulePlaceInPanelItem> Thing() const override { return curDropedItem(); }
    DESCRIBE(RulePlaceInPanelSlot, (RulePlaceInPanelView), (itemInfo, onClear, onCorrect, onWrong))
};

/// A thing, and its own place in the bank.
class RulePlaceInPanelItem : public RulePlaceInPanelView {
public:
    std::string itemId;
    Ref<engine::Image> imgSelected;      ///< Shows while it is selected.
    Ref<engine::Selectable> selectable;  ///< Keys find it as long as it lies in the bank.
    Ref<RulePlaceInPanelSlot> CurSlot;   ///< None: it lies in the bank.

    void SetSlot(Ref<RulePlaceInPanelSlot>);  ///< Tells both places.
    Ref<RulePlaceInPanelItem> Thing() const override;
    DESCRIBE(RulePlaceInPanelItem, (RulePlaceInPanelView), (itemId, imgSelected, selectable))
};

/// Its machine plays "DoFinish" and "DoFailed", and ends each with a PM_DynamicCallback.
using RulePlaceInPanel = CarryingPanel<PuzzlePanel<RulePlaceInPanelCtrl>, RulePlaceInPanelView>;
class RulePlaceInPanelCtrl : public RulePlaceInPanel {
public:
    std::vector<Ref<RulePlaceInPanelSlot>> slots;  ///< By default all below the panel, as the next ones.
    std::vector<Ref<RulePlaceInPanelItem>> items;  ///< In the order in which they fly back.
    Ref<engine::Machine> fsmCtrl;
    engine::Vec2 itemLocalPosInSlot{0, 26};              ///< There a thing lies, seen from the middle of its place.
    float timeItemToBank = 0.2f, timeItemToItem = 0.1f;  ///< Real seconds of a flight into the bank, into a place.
    float timeDisWithReset = 0.1f;                       ///< Seconds from one to the next after a wrong try.
    std::string markCountStep;                           ///< Counts all things that were laid, of all tries.
    bool callCheckStep = false;                          ///< Tells that number at the win:
    Event<int> onCheckStep;
    Finished onFailed;

    void BeginGame(Finished onComplete, Finished onFailed);

    bool CanPickUp(const RulePlaceInPanelView& from) const override { return bool(from.Thing()); }
    bool CanDrop(const RulePlaceInPanelView&) const override { return true; }
    void OnDrop(RulePlaceInPanelView& onto) override;
    void OnLetGo(RulePlaceInPanelView& from) override;
    void OnAllAtRest() override;
    void OnClickItem(RulePlaceInPanelView&, engine::Vec2 pointer) override;
    void OnDropItem(RulePlaceInPanelView&) override;
    void OnSelect(RulePlaceInPanelView&) override;
    void OnRestart() override;
    void DoDefaultSelection() override;
    void SetUpDefaults() override;

private:
    void LayOut();
    void RefreshAll();
    engine::Vec3 PlaceIn(const RulePlaceInPanelSlot& slot) const { return slot.object().ToScene(itemLocalPosInSlot); }
    void SendHome(RulePlaceInPanelItem&, PiecesAloft::Arrived);
    bool IsFull() const;
    void Judge();
    void Finish();
    void Failed();
    DESCRIBE(RulePlaceInPanelCtrl, (RulePlaceInPanel),
             (slots, items, fsmCtrl, itemLocalPosInSlot, timeItemToBank, timeItemToItem, timeDisWithReset,
              markCountStep, callCheckStep, onCheckStep))
};

}  // namespace Puzzle
