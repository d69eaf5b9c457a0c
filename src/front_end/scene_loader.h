#pragma once
#include <string>

#include "tool_core/singleton.h"

/// Takes the player from one scene to another: the menu, the seasons. One journey at a time.
class LoadingManager : public Singleton_Dynamic<LoadingManager> {
public:
    static inline bool CurSceneIsSeason = false;  ///< Of the latest request, as soon as it is made.
    static inline StaticEvent<> onSyncLoadStart;  ///< The old scene is gone.
    static inline StaticEvent<> onSceneLoadDone;  ///< The new one is there; its first frame has not run.

    /// By key: "MainMenu" or a season's name. GlobalParams know the scene behind it. Refused during another journey.
    void SyncLoadScene(const std::string& nameKey);
    bool IsLoadingWithSync() const { return isLoading; }

    bool IsDontDestroy() override { return true; }

private:
    void Start(const std::string& nameKey, bool isSeason);
    bool isLoading = false;
    DESCRIBE(LoadingManager, (Singleton_Dynamic<LoadingManager>), ())
};
