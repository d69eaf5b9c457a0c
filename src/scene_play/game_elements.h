#pragma once

/// The buttons and bars that lie over a season scene. Puzzles, poems and the opening of a scene hide them all.
struct UIGameElement {
    static bool GlobalStateIsShow();
    static void Show();
    static void Hide();
};
