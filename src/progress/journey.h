#pragma once
#include <string>

#include "engine/time/event.h"

/// What everybody may know and ask of the way from scene to scene. The scene loader in front_end makes the journeys.
struct Journey {
    static inline bool CurSceneIsSeason = false;          ///< Of the latest request, as soon as it is made.
    static inline engine::StaticEvent<> onSyncLoadStart;  ///< The old scene is gone.
    static inline engine::StaticEvent<> onSceneLoadDone;  ///< The new one is there; its first frame has not run.

    static inline void (*GoTo)(const std::string& nameKey) = nullptr;  ///< "MainMenu", or a season's name.
};
