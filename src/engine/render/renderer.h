#pragma once
#include "engine/render/draw_list.h"

namespace engine {

class Camera;

/// Draws the frame: cameras with a target picture, the scene with its lights and effects, cameras that lie over it,
/// canvases. Step 12 of the frame. The window is shown by the application.
void DrawFrame();

void DrawCamera(const Camera&);  ///< One camera into its target picture.

}  // namespace engine
