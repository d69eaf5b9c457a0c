#pragma once
#include <memory>
#include <string>

#include "engine/data/scenes.h"
#include "progress/season.h"

/// Goes straight into any scene of content/scenes, without a curtain, and into a season without its preface. Throws
/// where there is no such scene, or where its file is damaged.
std::shared_ptr<engine::SceneLoad> OpenScene(const std::string& name);

/// From now on GlobalParams say that the season is open, by the scene that has its name.
void OpenSeason(Season);
