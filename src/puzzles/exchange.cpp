/*
 * Fills a trade window: the counts asked for are drawn or worked out, shown as pictures, and
 * handed to the script of the button that does the trade. BeginGame has the config draw its
 * numbers first, then asks for the drawn items and the derived one, as far as they have pictures,
 * and compares them with what the collection holds. HasEnough and ShakeMissing go by the count
 * that BeginGame leaves beside the pictures.
 */
#include "puzzles/exchange.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

class TapOpenExchangePanel : public TapOpenPanelBase<UIExchangePanel> {
public:
    engine::Asset<SObj_ExchangeConfig> levelConfig;
    void OnClickOpenPanel() override { curPanel->BeginGame(levelConfig); }
    DESCRIBE(TapOpenExchangePanel, (TapOpenPanelBase<UIExchangePanel>), (levelConfig))
};

REGISTER(Puzzle::SObj_ExchangeConfig)
REGISTER(Puzzle::UIExchangePanel)
REGISTER(Puzzle::TapOpenExchangePanel)

// ---- how many -------------------------------------------------------------------------------------------------------

static constexpr LogSwitch ExchangeLog{"ExchangeLog"};

// The flag is set on the first call, so opening the window again keeps the drawn counts. The rows
// are drawn before the parts are logged, because CountOf reads them.
void SObj_ExchangeConfig::Init() {
    if (std::exchange(isInit, true)) return;
    for (auto& row : tableRandomCount) {
        // With minCount 2 and maxCount 4 the call gets 2 and 5; the one is added so that 4 can
        // come up too.
        row.count = engine::random.Range(row.minCount, row.maxCount + 1);
        ExchangeLog("Exchange Config - {} 生成随机数量 {}", row.itemId, row.count);
    }
    for (auto& part : tableLogicCount) ExchangeLog("随机物品ID {}数值：{}", part.randomItemId, CountOf(part));
    ExchangeLog("Exchange Config Init Done - {} 生成逻辑数量 {}", logicItemId, logicItemCount());
}

// An id without a row counts as 0, and so does a row before Init has run. Of two rows with the
// same id the first one answers.
int SObj_ExchangeConfig::GetCount(const std::string& id) const {
    auto row = std::ranges::find(tableRandomCount, id, &RandomCountData::itemId);
    return row == tableRandomCount.end() ? 0 : row->count;
}
int SObj_ExchangeConfig::CountOf(const LogicCountData& part) const {
    return part.randomItemId.empty() ? part.value : GetCount(part.randomItemId);
}
// Drawn counts of 5 and 3, the second with addition off, and a fixed 2 give 5 - 3 + 2 = 4.
int SObj_ExchangeConfig::logicItemCount() const {
    int sum = 0;
    for (auto& part : tableLogicCount) sum += part.addition ? CountOf(part) : -CountOf(part);
    return sum;
}

// ---- the window -----------------------------------------------------------------------------------------------------

bool UIExchangePanel::ItemSpriteData::HasEnough() const {
    return CollectionData::instance().GetItemCount(itemId) >= asked;
}
void UIExchangePanel::ShakeMissing() {
    for (auto& pictures : itemSpriteDatas)
        if (pictures.shake && !pictures.HasEnough()) pictures.shake->Play();
}

/// What has no pictures isn't asked for.
void UIExchangePanel::BeginGame(engine::Asset<SObj_ExchangeConfig> level) {
    BeginLoad();
    level->Init();
    auto& script = selectionTarget->script;
    std::size_t asked = 0;
    // With 5 asked for and 3 owned, pictures 0 to 2 are plain, while 3 and 4 are grey and faint.
    auto show = [](ItemSpriteData& pictures, int count, int owned) {
        pictures.poolItem.HideAll();
        for (int i = 0; i < count; i++) {
            auto picture = pictures.poolItem.GetItem(i);
            picture->greyed = i >= owned;
            picture->colour.a = i < owned ? 1 : 0.4f;
        }
    };
    auto ask = [&](ItemSpriteData& pictures, int count) {
        // Has to be set first, since HasEnough compares with it.
        pictures.asked = count;
        show(pictures, count, CollectionData::instance().GetItemCount(pictures.itemId));
        Show(pictures.goEnough, pictures.HasEnough());
        // Entries that are already there are written over in order; the list grows only when they
        // run out.
        if (asked == script.conditionItems.size()) script.conditionItems.emplace_back();
        script.conditionItems[asked++].SetIdAndCount(pictures.itemId, count);
    };
    for (auto& row : level->tableRandomCount) {
        auto pictures = std::ranges::find(itemSpriteDatas, row.itemId, &ItemSpriteData::itemId);
        if (pictures == itemSpriteDatas.end()) continue;
        ask(*pictures, level->GetCount(row.itemId));
        ExchangeLog("Exchange 更新物品{}数量{}", row.itemId, pictures->asked);
    }
    for (auto& pictures : itemSpriteDatas) {
        if (pictures.itemId == level->logicItemId) {
            ask(pictures, level->logicItemCount());
            ExchangeLog("Exchange 更新逻辑物品{}数量{}", pictures.itemId, pictures.asked);
        } else if (pictures.itemId == level->exchangeItemId) {
            // The count is passed as owned too, so nothing the player is to get turns grey.
            show(pictures, level->exchangeItemCount, level->exchangeItemCount);
            ExchangeLog("Exchange 更新兑换物品{}数量{}", pictures.itemId, level->exchangeItemCount);
        }
    }
    script.targetItems.resize(1);
    script.targetItems[0].SetIdAndCount(level->exchangeItemId, level->exchangeItemCount);
    selectionTarget->CheckExchangedEvent();
    selectionTarget->CheckButtonEffect();
    SetText(txtExchangeNum, std::to_string(level->exchangeItemCount));
}

void UIExchangePanel::DoDefaultSelection() {
    SetToSelection(selectionTarget);
    if (IsGamepad()) MoveCursor(selectionTarget->object().Position(), 0.1f);
}
bool UIExchangePanel::OnBackPrevious() {
    HidePanel();
    return true;
}

}  // namespace Puzzle
