#include "tool_core/time/lerp_tools.h"

#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

REGISTER(LerpTools)

void LerpTools::Init() { object().name = "_FloatLerp"; }

LerpTools::Running LerpTools::AddElement(Element element, DelLerp method, std::function<void()> finished) {
    element.curColor = element.fromColor;
    auto running = std::make_shared<Element>(std::move(element));
    elements.push_back({running, std::move(method), std::move(finished)});
    return running;
}

void LerpTools::RemoveElement(const Running& element) {
    for (auto& entry : elements)
        if (entry.element == element) entry.element = nullptr;
}

/// At its far end it turns back, unless it runs only once; at its near end a loop turns again.
static void Advance(LerpTools::Element& one, float delta) {
    using enum LerpTools::LerpType;
    one.timeParam += one.forward ? delta : -delta;
    float part = engine::Fraction(one.timeParam, one.timeOnce);
    one.curValue = engine::Lerp(one.fromValue, one.toValue, part);
    one.curColor = engine::Lerp(one.fromColor, one.toColor, part);
    if (one.lerpType == Once)
        one.finished = one.timeParam > one.timeOnce;
    else if (one.forward)
        one.forward = one.timeParam < one.timeOnce;
    else if (one.timeParam <= 0)
        (one.lerpType == PingPong ? one.finished : one.forward) = true;
}

void LerpTools::OnUpdate() {
    float gameDelta = QvTime::deltaTime(), scaledDelta = engine::now.delta;
    for (std::size_t i = 0; i < elements.size(); i++) {
        auto& entry = elements[i];
        auto element = entry.element;
        if (!element) continue;
        Advance(*element, element->ignoreTimeScale ? gameDelta : scaledDelta);
        engine::Guard([&] { entry.method(element->curValue, element->curColor); }, *this);
        if (!element->finished || !entry.element) continue;
        entry.element = nullptr;
        if (entry.finished) engine::Guard([&] { entry.finished(); }, *this);
    }
    std::erase_if(elements, [](auto& entry) { return !entry.element; });
}
