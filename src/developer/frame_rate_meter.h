#pragma once
#include "engine/text/text.h"
#include "tool_core/scene/singleton.h"

// How fast the game runs, and what of a scene costs how much.
namespace QvTool {

/// Counts the frames of each half second of real time. After a long stall it counts low until the half seconds have
/// caught up.
class FPSBehaviour : public Singleton_Dynamic<FPSBehaviour> {
public:
    static constexpr float fpsMeasurePeriod = 0.5f;
    static inline int CurrentFps = 0;
    static inline StaticEvent<int> eventOnCurrentFPS;

    bool IsDontDestroy() override { return true; }
    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    int m_FpsAccumulator = 0;
    double m_FpsNextPeriod = 0;  // when the present one ends
    DESCRIBE(FPSBehaviour, (Singleton_Dynamic<FPSBehaviour>), ())
};

/// Shows it on the text of its object.
class FPSTextViewer : public Component {
public:
    void OnFirstFrame() override;
    void OnFPS(int fps);

private:
    Ref<engine::Text> m_Text;
    DESCRIBE(FPSTextViewer, (Component), ())
};

/// Switches each child off for a while and tells how fast the game then runs. Stopped on its way, it leaves off the one
/// that it was at.
class FPSAnalytics : public Component {
public:
    float distanceTime = 5;  ///< Seconds for each child; at least 1.
    std::vector<std::pair<Ref<Object>, int>> dictAna;
    std::string log;

    void Begin();
    void Stop() { StopRoutines(); }
    void OnFPS(int fps);
    void Calc();

private:
    Routine Measure();
    Ref<Object> curGo;
    std::vector<int> curTestFps;
    DESCRIBE(FPSAnalytics, (Component), (distanceTime, log, Begin, Stop))
};

}  // namespace QvTool
