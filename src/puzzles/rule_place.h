#pragma once
#include "engine/machine/machine.h"
#include "engine/ui/image.h"
#include "puzzles/framework/openers.h"
#include "scene_play/item_manager.h"
#include "tool_core/tables/log_switch.h"

/// Hollows for things from the item bar. Once all are full they are judged together; a wrong arrangement goes back to
/// the player. The bar lies over the panel, so leave its place free.
///     {"Puzzle.RulePlaceSlot": {"itemInfo": {"collectionId": "Feather"}, "itemShower": "Laid feather"}}
namespace Puzzle {

class RulePlaceCtrl;

class RulePlaceSlot : public InputBase, public engine::DropHandler, public engine::PointerDownHandler {
public:
    ItemInfo itemInfo;                 ///< What it wants. No two hollows want the same.
    Ref<Object> itemShower;            ///< That thing's picture. It goes where the thing is laid: both need one parent.
    Ref<engine::Image> imgThis;        ///< Shows while the hollow is empty.
    Ref<engine::Image> imgSlot;        ///< What FadeSlot fades; by default the picture on its object.
    Ref<RulePlaceSlot> curCollection;  ///< The hollow that wants what lies here. None: it is empty.
    Ref<RulePlaceCtrl> Ctrl;
    Event<> onCorrect;
    Event<> onWrong;  ///< All are full, and this one with the wrong thing.

    bool IsCorrect() const { return curCollection == Ref(*this); }
    void DropEvent();  ///< With what is in the player's hand.
    void TakeBack();   ///< With an empty hand, until all are full.
    void SetCollection(RulePlaceSlot& wanted);
    void GiveBack();                                 ///< What lies here goes back to the item bar.
    void ResetToBegin();                             ///< The same, and it looks empty in any case.
    void RecoverEarlier();                           ///< The same for what an earlier visit has left.
    void SetToFinish() { curCollection = nullptr; }  ///< It stays.
    void SetToFinishState() { ShowHere(itemShower); }
    void FadeSlot(bool fadeIn, float time);

    void HandleDrop(engine::PointerEvent&) override { DropEvent(); }
    void HandlePointerDown(engine::PointerEvent&) override { DropEvent(); }
    void SetUpDefaults() override { imgSlot = object().Get<engine::Image>(); }

private:
    void ShowHere(const Ref<Object>& picture);
    DESCRIBE(RulePlaceSlot, (InputBase), (itemInfo, itemShower, imgThis, imgSlot, Ctrl, onCorrect, onWrong, TakeBack))
};

/// Its machine plays "DoFinish" and "DoFailed", and ends each with a PM_DynamicCallback.
class RulePlaceCtrl : public PuzzlePanel<RulePlaceCtrl> {
public:
    bool resetOnStart = true;               ///< For authors only: each game begins with empty hollows.
    std::vector<Ref<RulePlaceSlot>> slots;  ///< By default all below the panel.
    Ref<engine::Machine> fsmCtrl;
    int curCount = 0;         ///< Things that lie in the hollows.
    bool isFinished = false;  ///< They lie right, and stay.
    Finished onFailed;

    virtual void BeginGame(Finished onComplete, Finished onFailed);
    virtual void Finish();                                          ///< All lie right.
    bool OnDrop(RulePlaceSlot& onto, const ModelCollection& item);  ///< False: nobody wants that.
    void TakeBack(RulePlaceSlot& from);
    void ResetToBegin();

    // For the machine: `index` is the place of a hollow, and what lies there is shown or faded.
    Ref<RulePlaceSlot> GetPlacedSlot(int index) const;
    void FadeSlot(int index, bool fadeIn, float time) { GetPlacedSlot(index)->FadeSlot(fadeIn, time); }

    void OnRestart() override;
    void SetUpDefaults() override;

protected:
    static constexpr LogSwitch Log{"RulePlaceLog"};
    void KeepPlaced();  ///< From now on nothing is taken from the player, or given back.

private:
    Ref<RulePlaceSlot> SlotFor(const ModelCollection& item) const;  ///< None: nobody wants that.
    void CheckFinish();
    void Failed();
    DESCRIBE(RulePlaceCtrl, (PuzzlePanel<RulePlaceCtrl>), (resetOnStart, slots, fsmCtrl, GetPlacedSlot, FadeSlot))
};

/// Hears of every try that went wrong.
template<class TPanel>
class TapOpenPlacing : public TapOpenPanelBase<TPanel> {
public:
    Event<> onFailed;
    virtual void OnFailed() { onFailed.Raise(); }

protected:
    PuzzlePanelBase::Finished Failed() {
        return this->Told([this] { OnFailed(); });
    }
    DESCRIBE(TapOpenPlacing, (TapOpenPanelBase<TPanel>), (onFailed))
};

}  // namespace Puzzle
