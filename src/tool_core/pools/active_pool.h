#pragma once
#include <string>
#include <vector>

#include "engine/object/object.h"

namespace QvTool {

/// Copies of a template that anybody can ask for by the pool's name. A copy is free again as soon as it is switched
/// off. The first pool of a name wins.
class ActivePool : public Component {
public:
    std::string poolName = "newPool";
    Ref<Object> defaultParent;  ///< Where copies go; none: below the pool.
    Ref<Object> prefab;
    bool isChangeLayer = true;  ///< Copies take the layer of their parent.

    static Ref<Object> Spawn(const std::string& poolName);  ///< None where there is no such pool.
    Ref<Object> Spawn();
    Ref<Object> Parent() { return defaultParent ? defaultParent : object(); }

    void OnCreate() override;
    void OnDestroy() override;

private:
    std::vector<Ref<Object>> goList;
    DESCRIBE(ActivePool, (Component), (poolName, defaultParent, prefab, isChangeLayer, (Ref<Object>())Spawn))
};

}  // namespace QvTool
