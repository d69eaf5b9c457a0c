#pragma once
#include <optional>
#include <string>

#include "engine/application/application.h"
#include "engine/time/date.h"

/// How the game was started. `content/options.txt` lists them for `--help`.
struct Options {
    std::string scene;  ///< None: the game's own beginning.
    std::string script, after, data, shot;
    std::optional<engine::Date> date;
    std::optional<engine::Platform> platform;
    std::optional<engine::Language> language;
    std::optional<engine::Resolution> size;  ///< None: as the player left it.
    int frames = 0;
    bool offscreen = false, realMouse = false, help = false;
};

/// None, with one clear line on the error output, if something in them is wrong.
std::optional<Options> ReadOptions(int count, char** words);
