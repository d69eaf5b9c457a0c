#pragma once

namespace engine {

/// What all volumes together do to the scene's picture. Neutral by default.
struct PostProcessing {};

}  // namespace engine
