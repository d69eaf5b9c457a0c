#pragma once
#include <optional>
#include <vector>

#include "engine/render/paper.h"

namespace engine {

/// A texture that many pictures share. Whoever takes room on it gives it back, and the next picture lies there.
class PicturePage {
public:
    static constexpr int size = 2048;
    Texture texture{size, size};
    Paper paper{texture};

    std::optional<Rect> Take(int width, int height);  ///< In pixels; none if no free place is large enough.
    void GiveBack(const Rect& room);

private:
    void CutOut(const Rect& room);
    std::vector<Rect> taken;
    std::vector<Rect> free{{0, 0, size, size}};  // the largest free areas; they overlap
    bool hasGaps = false;                        // since something was given back, `free` has yet to learn of it
};

}  // namespace engine
