#pragma once

namespace engine {

/// Ends the game in good order: quit hooks, content scenes, then what survived them, then progress is written.
/// Services may still be made on demand until the content scenes are gone, never after.
void EndGame();

}  // namespace engine
