#pragma once
#include <string>

#include "progress/season.h"

/// Where a service could count how the game is played. There is none: nothing is kept, and nobody is told.
struct AnalyticsManager {
    static void ClickAbout() {}
    static void ClickQvLink() {}
    static void ClickEvent(const std::string& /*ClickName*/) {}
    static void ProgressComplete(Season) {}
    static void ProgressStep(Season, int /*step*/) {}
    static void FindHidden(Season, const std::string& /*id*/) {}
};
