#pragma once
#include "engine/render/sprite.h"
#include "tool_core/tables/data_table.h"

/// The icon of an item or of a season's token. Without a name: there is none.
struct RefCollection {
    std::string name;
    std::shared_ptr<engine::Sprite> uiIcon;
    DESCRIBE(RefCollection, (), (name, uiIcon))
};

class TableCollection : public QvTool::DataTable<RefCollection> {
public:
    RefCollection GetRefData(const std::string& name) const;  ///< With an error line where there is none.
};
