// How state machines see and change what the player owns, uses and counts.
#include "fsm_actions/component_actions.h"
#include "scene_play/count_item.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"

using engine::AtOnce, engine::EventField, engine::Field, engine::Question, GameFlow::ItemManager;

namespace GameActions {

using QvTool::Actions::ComponentAction;

// ---- counters -------------------------------------------------------------------------------------------------------

class AddCountItem : public AtOnce {
public:
    Field<std::string> countKey;

protected:
    void Do() override {
        // An empty key adds nothing. The owner goes along with the key, so the count knows who
        // asked for it.
        if (auto key = countKey.Get(); !key.empty()) CountItem::AddCount(key, Owner());
    }
    DESCRIBE(AddCountItem, (AtOnce), (countKey))
};

// The base finds the counter on its target and hands it to Act, which only copies the present
// count. PM_AddTargetCount calls the same Act after it has counted.
class PM_GetTargetCount : public ComponentAction<CountItem> {
public:
    Field<int> storeValue;

protected:
    void Act(CountItem& counter) override { storeValue.Set(counter.CurCount()); }
    DESCRIBE(PM_GetTargetCount, (ComponentAction<CountItem>), (storeValue))
};

class PM_AddTargetCount : public PM_GetTargetCount {
    void Act(CountItem& counter) override {
        // Counting may set off something that destroys the counter. The reference tells afterwards
        // whether it still exists; if it is gone, storeValue keeps what it had and the dead
        // counter isn't read.
        Ref<CountItem> self = counter;
        counter.OnCountAdd();
        if (self) PM_GetTargetCount::Act(counter);
    }
    DESCRIBE(PM_AddTargetCount, (PM_GetTargetCount), ())
};

class PM_GetCount : public AtOnce {
public:
    Field<std::string> countKey;
    Field<int> storeValue;

protected:
    void Do() override {
        // With an empty key storeValue stays as it was; it isn't set to 0.
        if (auto key = countKey.Get(); !key.empty()) storeValue.Set(Collection().GetCount(key));
    }
    DESCRIBE(PM_GetCount, (AtOnce), (countKey, storeValue))
};

/// Goes on comparing until one of its events leads out of the state.
class PM_CheckCount : public Question {
public:
    Field<std::string> countKey;
    Field<int> integer = 0;
    EventField equal, lessThan, greaterThan;

protected:
    // With integer 3, a count of 2 gives lessThan, 3 gives equal and 4 gives greaterThan. One of
    // the three is returned even if no event is set in it.
    EventField Answer() override {
        int count = Collection().GetCount(countKey.Get());
        return count == integer ? equal : count < integer ? lessThan : greaterThan;
    }
    // One named event is enough to go on asking. If only equal is set and integer is 3, a count of
    // 2 answers with the empty lessThan, and the question must be put again until the count gets
    // to 3. With no event named, everyFrame alone decides.
    bool StaysOn() const override {
        return everyFrame || !equal.event.empty() || !lessThan.event.empty() || !greaterThan.event.empty();
    }
    DESCRIBE(PM_CheckCount, (Question), (countKey, integer, equal, lessThan, greaterThan))
};

/// The counter that the player has tapped last.
class PM_GetLastCountItem : public AtOnce {
public:
    Field<Ref<Object>> store;

protected:
    void Do() override {
        // Before the first tap, or when the tapped counter is gone, store keeps its old value.
        if (auto last = CountItem::LastClickItem) store.Set(last->object());
    }
    DESCRIBE(PM_GetLastCountItem, (AtOnce), (store))
};

REGISTER(GameActions::AddCountItem)
REGISTER(GameActions::PM_GetTargetCount)
REGISTER(GameActions::PM_AddTargetCount)
REGISTER(GameActions::PM_GetCount)
REGISTER(GameActions::PM_CheckCount)
REGISTER(GameActions::PM_GetLastCountItem)

// ---- items ----------------------------------------------------------------------------------------------------------

class PM_ClearItem : public AtOnce {
public:
    Field<std::string> itemId;

protected:
    void Do() override { ItemManager::TakeAway(itemId.Get()); }
    DESCRIBE(PM_ClearItem, (AtOnce), (itemId))
};

/// Uses an item that is never held.
class UseStaticItem : public AtOnce {
public:
    std::string itemId;

protected:
    void Do() override {
        if (itemId.empty()) return;
        // In a scene without an ItemManager the action does nothing.
        if (auto manager = ItemManager::instance()) manager->UseStaticItem(itemId);
    }
    DESCRIBE(UseStaticItem, (AtOnce), (itemId))
};

/// Asks how many of an item there are.
class ItemQuestion : public Question {
public:
    Field<std::string> itemId;
    // One is the natural threshold: PM_ItemState then asks whether there is at least one, and
    // PM_ItemStateV2 whether the item was used at all.
    Field<int> count = 1;

protected:
    int Used() const { return Collection().GetUseItemCount(itemId.Get()); }
    // Both numbers come from the collection under the same id; the derived questions only choose
    // which of them they compare with count.
    int Count(bool ofUsed) const { return ofUsed ? Used() : Collection().GetItemCount(itemId.Get()); }
    DESCRIBE(ItemQuestion, (Question), (itemId, count))
};
ALIAS(ItemQuestion, "updateForEveryFrame", everyFrame)

class PM_ItemCountCompare : public ItemQuestion {
public:
    enum class ItemState { CollectCount, UseCount };
    ItemState state = ItemState::CollectCount;
    EventField equal, lessThan, greaterThan;

protected:
    // With state UseCount and count 2, an item used once gives lessThan, used twice equal, used
    // three times greaterThan.
    EventField Answer() override {
        int present = Count(state == ItemState::UseCount);
        return present == count ? equal : present < count ? lessThan : greaterThan;
    }
    DESCRIBE(PM_ItemCountCompare, (ItemQuestion), (state, equal, lessThan, greaterThan))
};
BOOST_DESCRIBE_ENUM(PM_ItemCountCompare::ItemState, CollectCount, UseCount)

class PM_ItemState : public ItemQuestion {
public:
    enum class ItemState { Collected, Used };
    ItemState state = ItemState::Collected;
    EventField reachedEvent;

protected:
    // Reaching is enough, it needn't be exact: with count 2, both 2 and 3 give reachedEvent. Below
    // that the answer is an empty field, which names no event.
    EventField Answer() override { return Count(state == ItemState::Used) >= count ? reachedEvent : EventField(); }
    DESCRIBE(PM_ItemState, (ItemQuestion), (state, reachedEvent))
};
BOOST_DESCRIBE_ENUM(PM_ItemState::ItemState, Collected, Used)

/// How far the player is with an item: never found, found, used often enough.
class PM_ItemStateV2 : public ItemQuestion {
public:
    EventField none, collected, used;

protected:
    EventField Answer() override {
        // This has to be asked first. An item that was never found has no uses either, so the
        // comparison below would report it as collected.
        if (!Collection().HasItemEvenItsEmpty(itemId.Get())) return none;
        // With count 1, a found item is collected at 0 uses and used from the first one on. With
        // count 0 it is used as soon as it is found.
        return Used() < count ? collected : used;
    }
    DESCRIBE(PM_ItemStateV2, (ItemQuestion), (none, collected, used))
};

REGISTER(GameActions::PM_ClearItem)
REGISTER(GameActions::UseStaticItem)
REGISTER(GameActions::PM_ItemCountCompare)
REGISTER(GameActions::PM_ItemState)
REGISTER(GameActions::PM_ItemStateV2)

// ---- the hand -------------------------------------------------------------------------------------------------------

/// A tap on the target, unless it belongs to an item in hand, leads to another state.
class AddEvent_TapEventWithoutDrop : public engine::StateAction {
public:
    Field<Ref<Object>> fsmTarget;
    std::string toStateName;
    void Enter() override {
        auto object = fsmTarget.Get();
        // The target is looked up anew at each entry. Without a target, or without the component
        // on it, lastEvent is empty: the action finishes at once and Exit has nothing to remove.
        lastEvent = object ? object->Get<GameInput::TapEventWithoutDrop>() : nullptr;
        if (!lastEvent) return Finish();
        // The action doesn't finish on this path; it listens until the state is left. The number
        // is kept because Exit needs it to remove just this listener.
        listener = lastEvent->onClick.Add(machine(), [this] { machine().SetState(toStateName); });
    }
    void Exit() override {
        // The target may have been destroyed in the meantime, hence the test. If the listener
        // stayed, a later tap would send the machine to toStateName from whatever state it is in
        // by then.
        if (lastEvent) lastEvent->onClick.Remove(listener);
    }

private:
    Ref<GameInput::TapEventWithoutDrop> lastEvent;
    int listener = 0;
    DESCRIBE(AddEvent_TapEventWithoutDrop, (StateAction), (fsmTarget, toStateName))
};
REGISTER(GameActions::AddEvent_TapEventWithoutDrop)

}  // namespace GameActions

namespace GameFlow {

/// The slot of an item in the item bar.
class GetUIitemObj : public AtOnce {
public:
    std::string itemId;
    Field<Ref<Object>> store;

protected:
    void Do() override {
        // Only slots that show in the bar are searched, so an item that is used up gives none, and
        // store then keeps its old value.
        auto slot = UIItemCtrl::instance ? UIItemCtrl::instance->GetUIItem(itemId) : nullptr;
        if (slot) store.Set(slot->object());
    }
    DESCRIBE(GetUIitemObj, (AtOnce), (itemId, store))
};

/// Whether the player holds an item, or held it a moment ago; only that one, if it is named.
class IsPickUpItem : public Question {
public:
    EventField isTrue, isFalse;
    std::string itemId;

protected:
    EventField Answer() override {
        auto held = UIItemCtrl::instance ? UIItemCtrl::instance->selectedItem() : nullptr;
        // A dragged item doesn't count as selected, so the hand itself is asked as well.
        if (!held) held = UIItem::lastItem();
        // An empty itemId accepts whatever is held. With a name given, a held slot that has no
        // model yet counts as another item.
        return held && (itemId.empty() || (held->model && held->model->templateID == itemId)) ? isTrue : isFalse;
    }
    DESCRIBE(IsPickUpItem, (Question), (isTrue, isFalse, itemId))
};

/// Shows or hides all that lies over the scene.
class SetUIElementState : public AtOnce {
public:
    Field<bool> isShow = true;

private:
    void Do() override {
        // A field set to none is neither yes nor no, and the elements stay as they are.
        if (!isShow.IsNone()) isShow ? UIGameElement::Show() : UIGameElement::Hide();
    }
    DESCRIBE(SetUIElementState, (AtOnce), (isShow))
};

/// Brings the item bar, or takes it away; then the player drops what he holds.
class SetUIItemState : public AtOnce {
public:
    bool isShow = false;

private:
    void Do() override {
        // A scene without a bar is left alone.
        if (auto bar = UIItemCtrl::instance) isShow ? bar->EnterItems() : bar->ExitItemsAndPickCancel();
    }
    DESCRIBE(SetUIItemState, (AtOnce), (isShow))
};

REGISTER(GameFlow::SetUIElementState)
REGISTER(GameFlow::SetUIItemState)
REGISTER(GameFlow::GetUIitemObj)
REGISTER(GameFlow::IsPickUpItem)

}  // namespace GameFlow
