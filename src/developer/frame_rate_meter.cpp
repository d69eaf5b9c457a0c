/*
 * Measures the frame rate in fixed periods and passes each result on through a static event. The
 * text viewer and the analysis both listen to that event and load the counter themselves. The
 * analysis runs as a routine that takes the active children in turn, collecting readings while one
 * is off.
 */
#include "developer/frame_rate_meter.h"

#include <fmt/format.h>

#include <numeric>

#include "engine/application/application.h"
#include "engine/names/register.h"

using engine::now;

namespace QvTool {

void FPSBehaviour::OnFirstFrame() {
    m_FpsNextPeriod = now.real + fpsMeasurePeriod;
    engine::onFocus.Add(*this, [this](bool hasFocus) {
        // Time spent without focus would otherwise leave many period ends to catch up with.
        if (hasFocus) m_FpsNextPeriod = now.real + fpsMeasurePeriod;
    });
}

void FPSBehaviour::OnUpdate() {
    m_FpsAccumulator++;
    if (now.real <= m_FpsNextPeriod) return;
    // Takes the count and resets it in one step; 30 frames in 0.5 seconds give 60.
    CurrentFps = int(float(std::exchange(m_FpsAccumulator, 0)) / fpsMeasurePeriod);
    // Moves on from the planned end, not from now, so that small overruns don't add up.
    m_FpsNextPeriod += fpsMeasurePeriod;
    eventOnCurrentFPS.Raise(CurrentFps);
}

void FPSTextViewer::OnFirstFrame() {
    m_Text = object().Get<engine::Text>();
    FPSBehaviour::eventOnCurrentFPS.Add(*this, [this](int fps) { OnFPS(fps); });
    FPSBehaviour::Load();
}
void FPSTextViewer::OnFPS(int fps) {
    if (m_Text) m_Text->text = fmt::format("{} FPS", fps);
}

// ---- child by child -------------------------------------------------------------------------------------------------

void FPSAnalytics::Begin() {
    dictAna.clear();
    Start(Measure());
}

Routine FPSAnalytics::Measure() {
    FPSBehaviour::Load();
    distanceTime = std::max(distanceTime, 1.0f);
    log = "loading ....";
    for (auto& child : object().ChildList()) {
        if (!child || !child->ActiveInScene()) continue;
        curGo = child;
        curTestFps.clear();
        child->SetActive(false);
        // Lets the period that began with the child still on run out before readings count.
        co_await Seconds(0.5f);
        int listening = FPSBehaviour::eventOnCurrentFPS.Add(*this, [this](int fps) { OnFPS(fps); });
        co_await Seconds(distanceTime);
        FPSBehaviour::eventOnCurrentFPS.Remove(listening);
        if (child) child->SetActive(true);
        Calc();
    }
    log = "Analytics Done!";
}

void FPSAnalytics::OnFPS(int fps) {
    if (curGo) curTestFps.push_back(fps);
}
void FPSAnalytics::Calc() {
    int count = int(curTestFps.size());
    // Integer average of the readings; 0 where none came in, which also avoids dividing by zero.
    dictAna.push_back({curGo, count ? std::accumulate(curTestFps.begin(), curTestFps.end(), 0) / count : 0});
}

REGISTER(QvTool::FPSBehaviour)
REGISTER(QvTool::FPSTextViewer)
REGISTER(QvTool::FPSAnalytics)

}  // namespace QvTool
