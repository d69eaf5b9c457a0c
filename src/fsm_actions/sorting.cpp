// Brings an object in front of others, or behind them.
#include "engine/render/drawable.h"
#include "fsm_actions/component_actions.h"

namespace QvTool {

class PM_SetSortingGroup : public Actions::PM_SetComponent<engine::SortingGroup> {
public:
    engine::Field<std::string> sortingLayerName;
    engine::Field<int> orderInLayer;

protected:
    void OnScriptEnter() override {
        // An unset field leaves the group's own value, so the order can change while the layer
        // stays, or the other way round. `script` must already be there when this runs.
        if (!sortingLayerName.IsNone()) script->sortingLayer = engine::SortingLayer(sortingLayerName.Get());
        if (!orderInLayer.IsNone()) script->sortingOrder = orderInLayer;
    }
    DESCRIBE(PM_SetSortingGroup, (PM_SetComponent<engine::SortingGroup>), (sortingLayerName, orderInLayer))
};
REGISTER(QvTool::PM_SetSortingGroup)

}  // namespace QvTool
