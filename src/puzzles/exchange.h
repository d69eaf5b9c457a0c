#pragma once
#include "animation/punches.h"
#include "engine/ui/image.h"
#include "puzzles/framework/openers.h"
#include "scene_play/exchanges.h"
#include "tool_core/tables/data_table.h"

/// A trade: so many of these for one of those. Chance says how many, once for as long as the program runs.
namespace Puzzle {

class SObj_ExchangeConfig : public engine::DataAsset {
public:
    struct RandomCountData {
        std::string itemId;
        int minCount = 1, maxCount = 1;
        int count = 0;  // drawn
        DESCRIBE(RandomCountData, (), (itemId, minCount, maxCount))
    };
    /// A part of the other count: that of an item, or a fixed number.
    struct LogicCountData {
        std::string randomItemId;
        int value = 0;
        bool addition = true;  ///< Else it is taken away.
        DESCRIBE(LogicCountData, (), (randomItemId, value, addition))
    };
    std::string exchangeItemId;  ///< What the player gets,
    int exchangeItemCount = 1;
    std::vector<RandomCountData> tableRandomCount;  ///< and for what.
    std::string logicItemId;                        ///< One more, whose number follows from the others.
    std::vector<LogicCountData> tableLogicCount;

    void Init();  ///< Draws the numbers; later calls change nothing.
    int GetCount(const std::string& id) const;
    int logicItemCount() const;

private:
    int CountOf(const LogicCountData&) const;
    bool isInit = false;
    DESCRIBE(SObj_ExchangeConfig, (engine::DataAsset),
             (exchangeItemId, exchangeItemCount, tableRandomCount, logicItemId, tableLogicCount))
};

class UIExchangePanel : public PuzzlePanel<UIExchangePanel> {
public:
    struct ItemSpriteData {
        std::string itemId;
        QvTool::MonoPool<engine::Image> poolItem;  ///< As many pictures as there are things; grey: still missing.
        Ref<Object> goEnough;                      ///< Shows when nothing is missing.
        Ref<QvTool::PathTweenPlayer> shake;        ///< Plays when the player wants to trade and something is.
        DESCRIBE(ItemSpriteData, (), (itemId, poolItem, goEnough, shake))

        int asked = 0;
        bool HasEnough() const;
    };
    Ref<UIBtnExchangeItem> selectionTarget;  ///< Does the trade, and tells of it: this window is never won.
    std::vector<ItemSpriteData> itemSpriteDatas;
    Ref<engine::Text> txtExchangeNum;

    void BeginGame(engine::Asset<SObj_ExchangeConfig>);
    void ShakeMissing();
    void DoDefaultSelection() override;
    bool OnBackPrevious() override;

private:
    DESCRIBE(UIExchangePanel, (PuzzlePanel<UIExchangePanel>),
             (selectionTarget, itemSpriteDatas, txtExchangeNum, ShakeMissing))
};

}  // namespace Puzzle
