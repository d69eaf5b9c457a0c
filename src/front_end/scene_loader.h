#pragma once
#include <optional>
#include <string>

#include "progress/journey.h"
#include "progress/season.h"
#include "tool_core/scene/singleton.h"

/// Takes the player from one scene to another: the menu, the seasons. One journey at a time.
class LoadingManager : public Singleton_Dynamic<LoadingManager>, public Journey {
public:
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
