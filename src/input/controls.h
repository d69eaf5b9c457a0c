#pragma once
#include "engine/input/actions.h"

namespace GameInput {

/// The keys of menus and panels, and of the software cursor. Enabled for the whole run.
class DefaultInputActions : public engine::ActionAsset {
public:
    engine::ActionMap& UI() { return (*this)["UI"]; }
    engine::ActionMap& Cursor() { return (*this)["Cursor"]; }
    DESCRIBE(DefaultInputActions, (engine::ActionAsset), ())
};

/// The keys of play. Only the maps that fit the moment are enabled.
class GamePlayMap : public engine::ActionAsset {
public:
    engine::ActionMap& ItemCtrl() { return (*this)["ItemCtrl"]; }
    engine::ActionMap& Cursor() { return (*this)["Cursor"]; }
    engine::ActionMap& Camera() { return (*this)["Camera"]; }
    engine::ActionMap& GamePlayButton() { return (*this)["GamePlayButton"]; }
    engine::ActionMap& Puzzle() { return (*this)["Puzzle"]; }
    engine::ActionMap& Illustration() { return (*this)["Illustration"]; }
    engine::ActionMap& Pause() { return (*this)["Pause"]; }
    DESCRIBE(GamePlayMap, (engine::ActionAsset), ())
};

}  // namespace GameInput
