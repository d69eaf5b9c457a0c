#pragma once
#include "engine/object/component.h"
#include "engine/ui/pointer_event.h"

namespace GameFlow {

/// An area of the interface. While the pointer is over one, the scene's edges don't move the view.
class RTS_IsOverUI : public Component, public engine::PointerEnterHandler, public engine::PointerExitHandler {
public:
    static bool IsOverUI() { return !curEnterList.empty(); }  ///< Over any of them.
    bool CurrentIsOverUI() const;

    void HandlePointerEnter(engine::PointerEvent&) override;
    void HandlePointerExit(engine::PointerEvent&) override { Leave(); }
    void OnDisable() override { Leave(); }

private:
    void Leave() { std::erase(curEnterList, id()); }
    static inline std::vector<engine::Id> curEnterList;
    DESCRIBE(RTS_IsOverUI, (Component), ())
};

}  // namespace GameFlow
