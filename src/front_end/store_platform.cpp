/*
 * Keeps the game's one StorePlatform, which the joined maker builds when it is first asked for and
 * an engine reset throws away.
 */
#include "front_end/store_platform.h"

#include <utility>

#include "engine/reset.h"

namespace GameFlow {

static std::function<StorePlatform()>& Maker() {  // platforms join before anything here is set up
    static std::function<StorePlatform()> maker = MakeLocalPlatform;
    return maker;
}
static std::optional<StorePlatform> platform;
static const bool UNNAMED = engine::AtReset([] { platform.reset(); });

bool JoinPlatform(std::function<StorePlatform()> make) {
    // The last to join wins, but a platform already built stays.
    Maker() = std::move(make);
    return true;
}
StorePlatform& Platform() {
    if (!platform) platform = Maker()();
    return *platform;
}

}  // namespace GameFlow
