#include "engine/render/picture_page.h"

#include <utility>

namespace engine {

std::optional<Rect> PicturePage::Take(int width, int height) {
    if (std::exchange(hasGaps, false)) {
        free = {{0, 0, size, size}};
        for (auto& room : taken) CutOut(room);
    }
    // Where it fits most tightly, so that large areas stay whole.
    auto waste = [&](const Rect& area) {
        auto rest = area.Size() - Vec2{float(width), float(height)};
        return rest.x < 0 || rest.y < 0 ? float(size) : std::min(rest.x, rest.y);
    };
    auto best = std::ranges::min_element(free, {}, waste);
    if (best == free.end() || waste(*best) == size) return {};
    taken.push_back({best->x, best->y, float(width), float(height)});
    CutOut(taken.back());
    return taken.back();
}

void PicturePage::GiveBack(const Rect& room) {
    std::erase(taken, room);
    hasGaps = true;
}

/// What is left of each free area are the parts beside, below and above the room.
void PicturePage::CutOut(const Rect& room) {
    std::vector<Rect> parts;
    auto low = room.Low(), high = room.High();
    std::erase_if(free, [&](const Rect& area) {
        if (!area.Overlaps(room)) return false;
        auto from = area.Low(), to = area.High();
        for (auto& part : {Rect::Between(from, {low.x, to.y}), Rect::Between({high.x, from.y}, to),
                           Rect::Between(from, {to.x, low.y}), Rect::Between({from.x, high.y}, to)})
            if (part.width > 0 && part.height > 0) parts.push_back(part);
        return true;
    });
    // Large ones first: they make small ones needless.
    std::ranges::sort(parts, std::greater(), [](const Rect& part) { return part.width * part.height; });
    for (auto& part : parts) {
        auto holds = [low = part.Low(), high = part.High()](const Rect& area) {
            auto from = area.Low(), to = area.High();
            return from.x <= low.x && from.y <= low.y && to.x >= high.x && to.y >= high.y;
        };
        if (std::ranges::none_of(free, holds)) free.push_back(part);
    }
}

}  // namespace engine
