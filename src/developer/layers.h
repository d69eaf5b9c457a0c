#pragma once

/// Names of some layers. Nobody reads them, and the village has its own use for two: what is a river here are walls
/// there, and trees are people (content/season/taps.template.json).
struct LayerManager {
    static constexpr int Default = 0, UI = 5, River = 8, Tree = 9, Cloud = 10, Group1 = 29, Group2 = 30;
};
