#pragma once
#include <optional>
#include <string>

#include "scene_play/season.h"
#include "tool_core/singleton.h"

/// Takes the player from one scene to another: the menu, the seasons. One journey at a time.
class LoadingManager : public Singleton_Dynamic<LoadingManager> {
public:
    static inline bool CurSceneIsSeason = false;  ///< Of the latest request, as soon as it is made.
    static inline StaticEvent<> onSyncLoadStart;  ///< The old scene is gone.
    static inline StaticEvent<> onSceneLoadDone;  ///< The new one is there; its first frame has not run.

    // Refused during another journey. GlobalParams know the scene behind a season's name or another key.
    void SyncLoadScene(Season);
    void SyncLoadScene(const std::string& nameKey);  ///< "MainMenu"
    bool IsLoadingWithSync() const { return isLoading; }

    bool IsDontDestroy() override { return true; }

private:
    void Travel(const std::string& nameKey, std::optional<Season>);
    bool isLoading = false;
    DESCRIBE(LoadingManager, (Singleton_Dynamic<LoadingManager>), ())
};
