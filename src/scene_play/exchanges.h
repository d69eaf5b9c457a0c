#pragma once
#include "engine/ui/canvas.h"
#include "scene_play/item_manager.h"
#include "ui/click_events.h"

/// So many of one item.
struct ExchangeItemInfo {
    int count = 1;
    ItemInfo itemInfo;

    void SetIdAndCount(const std::string& id, int number);
    bool HasItem() const;  ///< The player owns as many.
    void GiveItem() const;
    void UseItem() const;

    using Items = std::vector<ExchangeItemInfo>;
    static bool IsReach(const Items& conditionItems);
    static bool IsExchanged(const Items&);  ///< All of them were collected at some time.
    static void GiveItems(const Items&);
    static void UseItems(const Items&);
    DESCRIBE(ExchangeItemInfo, (), (count, itemInfo))
};

/// What somebody wants, and what he gives for it. An entry counts for itself: list an item once, with its count.
struct ExchangeItemScript {
    ExchangeItemInfo::Items conditionItems, targetItems;
    Event<> onExchange, onCantExchange;

    void DoExchange() { CanExchange() ? DoReach() : DoUnreach(); }
    bool CanExchange() const { return ExchangeItemInfo::IsReach(conditionItems); }
    bool IsExchanged() const { return ExchangeItemInfo::IsExchanged(targetItems); }
    void DoReach();
    void DoUnreach() { onCantExchange.Raise(); }
    void TakeItem() const;  ///< The exchange alone.
    void OnReachEvent() { onExchange.Raise(); }
    DESCRIBE(ExchangeItemScript, (), (conditionItems, targetItems, onExchange, onCantExchange))
};

/// Somebody in the scene who swaps, when he is tapped.
///     {"TapExchangeItem": {"disableOnExchanged": true, "script": {
///         "conditionItems": [{"itemInfo": {"collectionId": "Lollipop"}}],
///         "targetItems": [{"itemInfo": {"collectionId": "Kate"}}]}}}
class TapExchangeItem : public InputBase {
public:
    bool disableOnExchanged = false;  ///< Once it is done he takes no more taps.
    ExchangeItemScript script;
    Event<> eventOnExchanged;  ///< Also when the scene opens and it was done before.

    void CheckExchangedEvent();
    void OnPointerClick() override;
    void OnFirstFrame() override { CheckExchangedEvent(); }
    DESCRIBE(TapExchangeItem, (InputBase), (disableOnExchanged, script, eventOnExchanged, CheckExchangedEvent))
};

/// A button of a barter window. It takes one exchange each time it comes up.
class UIBtnExchangeItem : public QvTool::ClickHandlerBase {
public:
    bool disableOnExchanged = false;
    ExchangeItemScript script;
    Ref<engine::Graphic> efGray;  ///< Grey as long as the player lacks something.
    Event<> eventOnExchanged;     ///< Also when it comes up for the first time and was done before.
    bool clickDoExchange = true;  ///< Off: whoever hears of `onExchange` has to call ExternalCallExchaned.
    bool canInput = true;

    void CheckExchangedEvent();
    void CheckButtonEffect();
    void OnCollectRefresh(ModelCollection*, const std::string& /*markId*/) { CheckButtonEffect(); }
    void ExternalCallExchaned();

    void DoClickEvent() override;
    void OnEnable() override;
    void OnFirstFrame() override { CheckExchangedEvent(); }
    void OnDisable() override;

private:
    int collecting = 0, usage = 0;
    DESCRIBE(UIBtnExchangeItem, (QvTool::ClickHandlerBase),
             (disableOnExchanged, script, efGray, eventOnExchanged, clickDoExchange, canInput, CheckExchangedEvent,
              CheckButtonEffect, ExternalCallExchaned))
};
