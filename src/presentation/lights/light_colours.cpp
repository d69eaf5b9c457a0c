/*
 * Carries the tint of a shared snow material and the clear colour of the main camera along with
 * the light of the scene. The snow hears of each new state from the light manager, looks it up in
 * its table and blends there from the present tint. The camera's colour waits for a day or night
 * call, at once or after a delay, and both its controllers pass the shared fade a function from
 * elapsed part to colour.
 */
#include "presentation/lights/light_colours.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"

using engine::Colour, engine::Fraction;

namespace GameFlow {

// ---- the snow -------------------------------------------------------------------------------------------------------

void SnowMatCtrl::OnCreate() {
    if (auto color = TryGetState(SceneState::Daytime)) SetColor(*color);
    LightManager::eventOnSceneState.Add(*this, [this](SceneState state) { OnStateChange(state); });
}

void SnowMatCtrl::OnStateChange(SceneState state) { FadeTo(state, LightManager::instance()->lastDuration()); }

std::optional<Colour> SnowMatCtrl::TryGetState(SceneState state) const {
    if (tableInfo)
        for (auto& row : *tableInfo.Rows)
            if (row.state == state) return row.color;
    return {};
}

void SnowMatCtrl::FadeTo(SceneState state, float dur) {
    auto color = TryGetState(state);
    if (!color || !material) return;
    if (dur <= 0) return SetColor(*color);
    auto start = material->GetColour("_Color");
    Ref<SnowMatCtrl> self = *this;
    // The lambda keeps this blend's number. A later FadeTo or SetColor raises the counter, after
    // which the older callback no longer writes. With dur 3, the tint is halfway after 1.5
    // seconds.
    QvTool::QvExtension::LaunchForGameTime(*this, dur, [=, mine = ++fade](float elapsed) {
        if (self && self->fade == mine) self->Show(engine::Lerp(start, *color, Fraction(elapsed, dur)));
    });
}

void SnowMatCtrl::SetColor(Colour col) {
    fade++;
    Show(col);
}

// Leaves the counter alone, because a running blend calls this at each step and would otherwise
// end itself after the first.
void SnowMatCtrl::Show(Colour col) {
    if (material) material->colours["_Color"] = col;
}

// ---- behind all pictures --------------------------------------------------------------------------------------------

bool SolidColorCtrl::HasCamera() {
    if (!mainCam) mainCam = engine::Camera::Main();
    return bool(mainCam);
}

void SolidColorCtrl::OnStateDayDelay(float delay) {
    Ref<SolidColorCtrl> self = *this;
    QvTool::QvExtension::LaunchForWaitSecond(*this, delay, [self] {
        if (self) self->OnStateDay();
    });
}
void SolidColorCtrl::OnStateNightDelay(float delay) {
    Ref<SolidColorCtrl> self = *this;
    QvTool::QvExtension::LaunchForWaitSecond(*this, delay, [self] {
        if (self) self->OnStateNight();
    });
}

void SolidColorCtrl::Fade(float time, std::function<Colour(float)> colour) {
    if (!HasCamera()) return;
    auto step = [this, colour](float elapsed, float total) {
        if (mainCam) mainCam->clearColour = colour(Fraction(elapsed, total));
    };
    StaticQvTimeCount::DoQvTimeCount(*this, time, step, true);
}

void MainCamSolidColorCtrl::FadeToColor(Colour color, float time) {
    // Needed here as well as in Fade, since the camera's present colour is read before Fade is
    // called.
    if (!HasCamera()) return;
    Fade(time, [from = mainCam->clearColour, color](float part) { return engine::Lerp(from, color, part); });
}

}  // namespace GameFlow

// Begins with the gradient's own first colour, whatever the camera shows.
void QvTool::MainCamSolidColorCtrl2::FadeToColor(const engine::Gradient& gradient, float time) {
    Fade(time, [gradient](float part) { return gradient.Evaluate(part); });
}

REGISTER(GameFlow::SnowMatCtrl)
REGISTER(GameFlow::MainCamSolidColorCtrl)
REGISTER(QvTool::MainCamSolidColorCtrl2)
