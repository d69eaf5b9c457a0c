/*
 * Writes the game's time and the real seconds since a shared start into a text, once, after a
 * short wait.
 */
#include "ui/game_time_text.h"

#include <fmt/format.h>

#include "engine/names/register.h"
#include "engine/reset.h"
#include "tool_core/time/launchers.h"

namespace QvTool {

static std::optional<double> start;
static const bool UNNAMED = engine::AtReset([] { start.reset(); });

double TextGameTime::startTime() {
    if (!start) start = engine::now.real;
    return *start;
}

std::string TextGameTime::RealTimeSecond() {
    // Asked before the clock is read, since the first call is what sets the start.
    double since = startTime();
    return fmt::format("{:.1f}", engine::now.real - since);
}

void TextGameTime::OnFirstFrame() {
    QvExtension::LaunchForWaitFrame(*this, 2, [self = Ref(*this)] {
        if (self && self->text) self->text->text = fmt::format("{:.1f} - {}", engine::now.scaled, RealTimeSecond());
    });
}

}  // namespace QvTool

REGISTER(QvTool::TextGameTime)
