#pragma once
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// Knows how the pointer looks and where it is.
class CursorManager : public Singleton_Dynamic<CursorManager> {
public:
    static inline StaticEvent<engine::Vec2> eventOnChangePos;  ///< In window pixels. What follows the pointer listens.

    void SetState(const std::string& state) { lastState = state; }  ///< "Default", "Pressed", "Left" ...
    const std::string& LastState() const { return lastState; }
    bool IsShowing() const;
    engine::Vec2 GetCursorPos() const;
    static void RefreshEvent();  ///< The pointer stands still, but the scene beneath it has moved.
    static bool IsTouchPlatform();

    bool IsDontDestroy() override { return true; }

private:
    std::string lastState;
    DESCRIBE(CursorManager, (Singleton_Dynamic<CursorManager>), ())
};

}  // namespace QvTool

namespace GameInput {

/// What the player does with the cursor.
struct CursorCtrl {
    static void DoDefault();  ///< Its hands are empty again.
};

}  // namespace GameInput
