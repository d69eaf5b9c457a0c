#pragma once

/// Numbers of some layers, for code that wants them by name. What a scene makes of a layer it says itself:
/// `content/season/taps.template.json` does for the seasons, where 8 is wood and 9 people.
struct LayerManager {
    static constexpr int Default = 0, UI = 5, River = 8, Tree = 9, Cloud = 10, Group1 = 29, Group2 = 30;
};
