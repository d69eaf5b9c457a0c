/*
 * Switches objects and raises events by chance or spread over frames. ArrayRandomActive chooses
 * and switches in one call, whereas RandomWaitDoEvent and OrderActiveGameObjects start a wait and
 * finish later, each with a flag that turns away a second start meanwhile.
 */
#include "presentation/activation.h"

#include "engine/data/random.h"
#include "engine/names/register.h"
#include "tool_core/lists.h"
#include "tool_core/time/launchers.h"

namespace QvTool {

void ArrayRandomActive::Lanuch() {
    if (count >= int(targets.size())) return SetActiveAll(active);
    std::vector<bool> chosen(targets.size());
    int before = -1;
    for (int i = 0; i < count; i++) {
        QvExtension::GetRandom(targets, before);
        // Picks may repeat: with a count of 3, the picks 2, 0 and 2 leave just two objects on.
        chosen[std::size_t(before)] = true;
    }
    for (std::size_t i = 0; i < targets.size(); i++)
        if (targets[i]) QvExtension::SetActiveSafe(*targets[i], chosen[i]);
}
void ArrayRandomActive::SetActiveAll(bool on) { QvExtension::SetActive(targets, on); }

void RandomWaitDoEvent::DoLaunch() {
    if (std::exchange(isLaunching, true)) return;
    auto wait = engine::random.Range(minTime, maxTime);
    QvExtension::LaunchAfterWait(*this, wait, ignoreScaleTime, [self = Ref(*this)] {
        if (!self) return;
        // Cleared before the event, so that a DoLaunch wired to it can start the next wait.
        self->isLaunching = false;
        self->onLaunch.Raise();
    });
}

void OrderActiveGameObjects::DoStart() {
    if (!std::exchange(isLoading, true)) Start(SwitchOn());
}

Routine OrderActiveGameObjects::SwitchOn() {
    // Runs startDelayFrame + 1 times, so even 0 waits for one end of frame.
    for (int i = 0; i <= startDelayFrame; i++) co_await EndOfFrame();
    for (std::size_t i = 0; i < targets.size(); i++) {
        // Missing objects and those already on cost no wait.
        if (!targets[i] || targets[i]->Active()) continue;
        targets[i]->SetActive(true);
        if (i + 1 == targets.size()) break;
        for (int j = 0; j < distanceFrame; j++) co_await EndOfFrame();
    }
    onLoadEvent.Raise();
}

REGISTER(QvTool::ArrayRandomActive)
REGISTER(QvTool::RandomWaitDoEvent)
REGISTER(QvTool::OrderActiveGameObjects)

}  // namespace QvTool
