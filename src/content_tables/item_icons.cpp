/*
 * Finds icon rows by name through a map that the first lookup builds from the table and later ones
 * reuse, so rows changed afterwards go unseen.
 */
#include "content_tables/items.h"
#include "engine/data/log.h"

ModelCollection* RefCollection::model() const {
    auto* found = StaticCollection::GetModel(name);
    if (!found) engine::LogError("Ref Model is null! name is " + name);
    return found;
}

const TableCollection::Dictionary& TableCollection::DictRef() const {
    if (mDictRef) return *mDictRef;
    auto byName = std::make_shared<Dictionary>();
    // Without rows the map stays empty and is kept all the same. Of two rows with one name emplace
    // keeps the first.
    if (Rows)
        for (auto& row : *Rows)
            if (!byName->emplace(row.name, row).second) engine::LogError("two icons are named " + row.name);
    mDictRef = byName;
    return *mDictRef;
}

RefCollection TableCollection::GetRefData(const std::string& name) const {
    if (auto found = DictRef().find(name); found != DictRef().end()) return found->second;
    engine::LogError("没有找到你需要的资源，" + name);
    return {};
}

// Unlike in GetRefData, an unknown name gives null without an error line.
std::shared_ptr<engine::Sprite> TableCollection::GetSprite(const std::string& name) const {
    auto found = DictRef().find(name);
    return found == DictRef().end() ? nullptr : found->second.uiIcon;
}
