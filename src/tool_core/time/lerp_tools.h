#pragma once
#include <functional>
#include <memory>

#include "engine/maths/colour.h"
#include "tool_core/scene/singleton.h"

/// Leads a number and a colour from one end to the other: once, there and back, or back and forth until it is removed.
///     auto glow = LerpTools::instance()->AddElement({.toValue = 5, .lerpType = LerpTools::LerpType::ToggleLoop},
///     show);
/// What runs ends with the scene.
class LerpTools : public Singleton_Dynamic<LerpTools> {
public:
    using Colour = engine::Colour;
    enum class LerpType { Once, PingPong, ToggleLoop };
    using DelLerp = std::function<void(float curValue, Colour curColor)>;

    struct Element {
        float fromValue = 0, toValue = 1;
        Colour fromColor{}, toColor{};
        float timeOnce = 1;  ///< Seconds from one end to the other.
        LerpType lerpType = LerpType::Once;
        bool ignoreTimeScale = false;  ///< True: the game clock. False: the engine's scaled time.

        float curValue = 0;  ///< Where it stands; the rest changes as it runs.
        Colour curColor{};
        float timeParam = 0;
        bool forward = true, finished = false;

        /// Begins anew with other ends and another pace.
        void Init(float minValue, float maxValue, Colour formColor, Colour toColor, float timeOnce, LerpType tp,
                  bool ignoreTimeScale) {
            *this = {minValue, maxValue, formColor, toColor, timeOnce, tp, ignoreTimeScale, 0, formColor};
        }
    };
    using Running = std::shared_ptr<Element>;

    /// Calls back in every frame from the next update on, and once more when it has finished.
    Running AddElement(Element, DelLerp method, std::function<void()> finished = {});
    void RemoveElement(const Running&);  ///< Without a last call.

    void Init() override;
    void OnUpdate() override;

private:
    struct Entry {
        Running element;  // none: removed
        DelLerp method;
        std::function<void()> finished;
    };
    std::deque<Entry> elements;  // a deque: adding must not move the callback that is running
    DESCRIBE(LerpTools, (Singleton_Dynamic<LerpTools>), ())
};
