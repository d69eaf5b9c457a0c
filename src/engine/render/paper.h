#pragma once
#include <vector>

#include "engine/render/gpu.h"

namespace engine {

/// Knows where a texture holds anything and where it hides all behind it. So nothing is drawn that can't be seen.
class Paper {
public:
    explicit Paper(const Texture&);
    ~Paper();
    Paper(const Paper&) = delete;
    static const Paper* Of(TextureId);  ///< None for what cameras draw.

    void Write(int x, int y, int width, int height, const std::uint8_t* rgba);  ///< To the texture, too.

    enum class Part : std::uint8_t { Empty, Cut, Whole };
    Part Between(Vec2 uv, Vec2 otherUv) const;  ///< Large areas count as cut, if in doubt.
    int Changes() const { return changes; }     ///< The same number means: nothing was written since.

private:
    /// The texture in fields whose side is a power of two.
    struct Grid {
        int bits, columns, rows;
        std::vector<Part> parts;
        Grid(int bits, int width, int height);
        Part Between(Vec2 low, Vec2 high) const;
    };
    const Texture& texture;
    int changes = 0;
    Grid fine, coarse;  // most questions are answered by the coarse one
};

}  // namespace engine
