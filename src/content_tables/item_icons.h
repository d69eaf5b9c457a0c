#pragma once
#include <map>

#include "engine/render/sprite.h"
#include "tool_core/tables/data_table.h"

class ModelCollection;

/// The icon of an item or of a season's token. Without a name: there is none.
struct RefCollection {
    std::string name;
    std::shared_ptr<engine::Sprite> uiIcon;
    ModelCollection* model() const;  ///< Its row among the items; none, with an error line, where they don't know it.
    DESCRIBE(RefCollection, (), (name, uiIcon))
};

class TableCollection : public QvTool::DataTable<RefCollection> {
public:
    using Dictionary = std::map<std::string, RefCollection, std::less<>>;

    const Dictionary& DictRef() const;                        ///< By name, as the rows were at its first use.
    RefCollection GetRefData(const std::string& name) const;  ///< With an error line where there is none.
    std::shared_ptr<engine::Sprite> GetSprite(const std::string& name) const;

private:
    mutable std::shared_ptr<const Dictionary> mDictRef;
};
