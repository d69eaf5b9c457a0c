#pragma once

namespace engine {

class Camera;
class Texture;

/// Draws cameras with a target picture, the scene with its lights and effects, cameras that lie over it, and canvases.
/// The application then shows the window.
void DrawFrame();

void DrawCamera(const Camera&, const Texture& into);  ///< What it sees, with its lights and without effects.

}  // namespace engine
