// Actions that bring copies from named pools into the scene, and take them back.
#include "engine/machine/field.h"
#include "tool_core/extensions.h"
#include "tool_core/pools/prefab_pool.h"

namespace QvTool {

using engine::Field;

/// All spawners of a name show their copy, or give it back.
class PrefabSpawnAction : public engine::AtOnce {
public:
    Field<std::string> poolName = std::string("newPool");
    Field<bool> spawn = true;
    void Do() override { spawn ? PrefabSpawner::SpawnAll(poolName) : PrefabSpawner::DespawnAll(poolName); }
    DESCRIBE(PrefabSpawnAction, (engine::AtOnce), (poolName, spawn))
};

/// One copy below each child of an object.
class PrefabSpawnInChildren : public PrefabSpawnAction {
public:
    engine::Target parent;
    Field<int> count = 10;     ///< At most so many children.
    bool recordIndex = false;  ///< The next time only children added since.
    int lastIndex = 0;
    void Do() override {
        if (!spawn) return PrefabSpawnAction::Do();
        if (auto places = parent.Get(*this)) Fill(places->ChildList());
    }

private:
    void Fill(const std::vector<Ref<Object>>& places) {
        int end = std::min(int(places.size()), count.Get());
        for (int i = lastIndex; i < end; i++) {
            auto copy = PrefabPoolBase::Spawn(poolName);
            if (!copy) break;
            copy->object().SetParent(places[std::size_t(i)].Get());
            QvExtension::ResetLocal(copy->object());
        }
        if (recordIndex) lastIndex = end;
    }
    DESCRIBE(PrefabSpawnInChildren, (PrefabSpawnAction), (parent, count, recordIndex, lastIndex))
};

REGISTER(QvTool::PrefabSpawnAction)
REGISTER(QvTool::PrefabSpawnInChildren)

}  // namespace QvTool
