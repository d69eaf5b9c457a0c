#pragma once
#include "engine/render/draw_list.h"

namespace engine {

class Camera;
class Texture;

/// Draws the frame: cameras with a target picture, the scene with its lights and effects, cameras that lie over it,
/// canvases. Step 12 of the frame. The window is shown by the application.
void DrawFrame();

void DrawCamera(const Camera&, const Texture& into);  ///< What it sees, with its lights and without effects.

}  // namespace engine
