#include "content_tables/item_icons.h"

#include "engine/data/log.h"

RefCollection TableCollection::GetRefData(const std::string& name) const {
    auto found = First(&RefCollection::name, name);
    if (found.name.empty()) engine::LogError("没有找到你需要的资源，" + name);
    return found;
}
