/*
 * Answers what an item's row says in the current language and how far the player has got with it.
 * The counts are asked of CollectionData by templateID at each call, so the rows hold no progress.
 * Icons come through the findIcon hook, and hidden items are tallied by season on the first
 * question about them.
 */
#include "content_tables/items.h"

#include "engine/names/register.h"
#include "localisation/language.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"

using QvSystem::ColumnForLanguage, QvSystem::LocalText, QvSystem::StaticLanguage;

REGISTER(StaticCollection)

Season ModelCollection::GetSeason() const { return EnumTools::ConvertStringToEnum<Season>(From()); }
bool ModelCollection::IsCurrentSeason() const { return GetSeason() == FlowData::CurSeason; }

// ---- what the player has of it --------------------------------------------------------------------------------------

int ModelCollection::HasCount() const { return CollectionData::instance().GetItemCount(templateID); }
int ModelCollection::UseCount() const { return CollectionData::instance().GetUseItemCount(templateID); }
int ModelCollection::CollectedCount() const {
    return CollectionData::instance().GetTotleNumberOfItemCollected(templateID);
}
bool ModelCollection::IsCollectFinish() const {
    // Count() is -1 for an unlimited item, so the comparison on the right would call it finished
    // with 0 collected; hence its own test.
    return IsUnLimitedItem() ? CollectedCount() == 1 : CollectedCount() >= Count();
}

// ---- how it looks and what it says ----------------------------------------------------------------------------------

RefCollection ModelCollection::ResInfo() const {
    // Until somebody sets findIcon, the result has no name and a null sprite.
    return StaticCollection::findIcon ? StaticCollection::findIcon(std::string(templateID), GetSeason()) : RefCollection();
}

std::string_view ModelCollection::ItemName() const { return LocalText(*this, "name"); }
std::string_view ModelCollection::Description() const { return LocalText(*this, "desc"); }
std::string_view ModelCollection::StoryDescription() const { return LocalText(*this, "storyDesc"); }
std::string ModelCollection::ShortDescription() const {
    auto column = ColumnForLanguage({"lockDesc_en", "lockDesc", "lockDesc_tra", "lockDesc_jp"}, "");
    auto text = column.empty() ? "" : GetStr(column);
    // An empty column name and an empty cell both end here, in the bracketed "NotObtained" text.
    return text.empty() ? fmt::format("（{}）", StaticLanguage::GetDesc("NotObtained")) : std::string(text);
}

// Counts of 1, of -1 and from 99 up show nothing.
std::string ModelCollection::ItemNumDesc() const { return Count() >= 2 && Count() <= 98 ? ItemNumDescCom() : ""; }
std::string ModelCollection::ItemNumDescCom() const { return fmt::format("({}/{})", CollectedCount(), Count()); }
std::string ModelCollection::ItemNumText() const {
    if (IsUnLimitedItem()) return "∞";
    // Owning 0 gives "x0", 1 gives nothing, 2 gives "x2".
    return HasCount() == 1 ? "" : fmt::format("x{}", HasCount());
}

// ---- all of them ----------------------------------------------------------------------------------------------------

void StaticCollection::InitHiddenModel() {
    // The filled map marks the count as done, which keeps HiddenItemCount from growing at a second
    // call. With no hidden items the rows are walked again each time, adding nothing.
    if (!hiddenBySeason.empty()) return;
    for (auto& item : models) {
        if (!item.IsHidden()) continue;
        hiddenBySeason[item.GetSeason()]++;
        HiddenItemCount++;
    }
}
int StaticCollection::GetHiddenItemsCount() {
    instance().InitHiddenModel();
    return HiddenItemCount;
}
int StaticCollection::GetHiddenCount(Season season) {
    instance().InitHiddenModel();
    // A season without hidden items gets an entry of 0 here.
    return instance().hiddenBySeason[season];
}
int StaticCollection::SumStoryCount() {
    // Counted at the first call and fixed from then on.
    static const int count = int(std::ranges::count_if(instance().models, &ModelCollection::HasStory));
    return count;
}
