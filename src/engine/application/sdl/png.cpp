/*
 * Saves RGBA pixels as a PNG file through SDL_image.
 */
#include <SDL_image.h>

#include "engine/application/application.h"

namespace engine {

bool WritePng(const std::filesystem::path& path, int width, int height, const std::vector<std::uint8_t>& rgba) {
    // SDL wants a mutable pointer; the surface only borrows the pixels, and freeing it leaves them
    // alone.
    auto* pixels = const_cast<std::uint8_t*>(rgba.data());
    auto* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    bool good = surface && IMG_SavePNG(surface, path.string().c_str()) == 0;
    SDL_FreeSurface(surface);
    return good;
}

}  // namespace engine
