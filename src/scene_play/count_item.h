#pragma once
#include "engine/machine/machine.h"
#include "scene_play/conditions.h"
#include "scene_play/pointer_objects.h"

/// A thing that wants to be tapped several times: with each tap it enters the next state of its machine, and with the
/// last one it is finished. The count is part of the player's progress.
class CountItem : public InputBase {
public:
    /// The machine's states for one count.
    struct FSMAction {
        std::string startName;   ///< Whenever the scene opens with it.
        std::string launchName;  ///< As soon as it is reached.
        bool enable = true;

        void ToStartState(CountItem&) const;
        void Lanuch(CountItem&) const;
    };

    std::string key;
    bool addCountOnFinish = false;  ///< Then it counts up another CountItem, such as one for all of its kind,
    std::string addCountKey;        ///< whose `key` this is.
    bool disableColOnFinished = false;
    ConditionInfo preConditions;   ///< Before it holds, nothing is counted.
    std::string stateOnCondition;  ///< The machine's state once it does.
    int maxCount = 1;
    std::vector<FSMAction> actions;  ///< The first one belongs to the count of 1.
    Ref<engine::Machine> fsm;        ///< None: the one on this object.
    Ref<Object> actGoOnFinished, deactGoOnFinished;
    bool enableInput = true;
    Event<int> eventOnAdd;
    Event<> eventFinish;

    static void AddCount(const std::string& key, AnyRef who = {});  ///< Whoever asks is named if there is none.
    static inline Ref<CountItem> LastClickItem;

    void OnCountAdd();
    virtual void OnClick();
    void ClearCount();
    void SetKey(const std::string& newKey);  ///< Only while it is disabled.
    void SetInput(bool enable) { enableInput = enable; }
    void SetFsmState(const std::string& state);
    ConditionInfo& GetPrecondition() { return preConditions; }

    int CurCount() const { return CollectionData::instance().GetCount(key); }
    int MaxCount() const { return maxCount; }
    bool IsFinished() const { return CurCount() >= maxCount; }
    bool IsReachedPre() const { return preConditions.IsReached(); }
    std::string finishedState() const { return actions.empty() ? "" : actions.back().startName; }

    // The season's six tokens, laid on its stone.
    static std::string CUR_TOKEN_DROP_KEY();
    static int CUR_TOKEN_DROP_COUNT() { return CollectionData::instance().GetCount(CUR_TOKEN_DROP_KEY()); }
    static bool IS_DROPED_CURTOKENS() { return CUR_TOKEN_DROP_COUNT() > 5; }

    void OnPointerClick() override { OnClick(); }
    void OnFirstFrame() override;
    void OnDestroy() override;
    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }

protected:
    virtual bool IsLog() const;
    virtual std::string FullText() const;  // of the log, when there is nothing left to count
    void Prepare();
    void Restore();
    void ShowFinished();

private:
    void Register();
    void PassOn();
    const FSMAction* ActionFor(int count) const;  // none beyond the last
    int passes = 0;                               // that are under way
    DESCRIBE(CountItem, (InputBase),
             (key, addCountOnFinish, addCountKey, disableColOnFinished, preConditions, stateOnCondition, maxCount,
              actions, fsm, actGoOnFinished, deactGoOnFinished, enableInput, eventOnAdd, eventFinish, OnCountAdd,
              OnClick, ClearCount, SetInput, SetFsmState))
};
BOOST_DESCRIBE_STRUCT(CountItem::FSMAction, (), (startName, launchName, enable))

/// The counter of older scenes. Nobody finds it, neither by its key nor as the last one tapped, and it shows its count
/// at once when the scene opens.
class HiddenItemCtrller : public CountItem {
public:
    void OnClick() override;
    void OnFirstFrame() override;
    void OnDestroy() override {}

protected:
    bool IsLog() const override { return true; }
    std::string FullText() const override;
    DESCRIBE(HiddenItemCtrller, (CountItem), ())
};
