/*
 * Covers the screen with an image, holds it and uncovers it again, with one callback when covered
 * and one at the end. Fade starts the chain, Count runs each phase on the game clock, and each
 * phase starts the next when its time is up.
 */
#include "presentation/full_screen_fade.h"

#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

void UIFadeBG::OnCreate() {
    SetColr(imgFadeBg->colour);
    imgFadeBg->SetEnabled(false);
}

void UIFadeBG::SetColr(engine::Colour colour) {
    startCol = colour;
    // Same colour at alpha 0, so that a fade changes nothing but the opacity.
    outCol = colour.WithAlpha(0);
}

void UIFadeBG::BeginCurrent(DelFinished methodIn, DelFinished methodOut) {
    // Without a current fade neither callback is called; there is just the log line.
    if (curFadBG) return curFadBG->Fade(std::move(methodIn), std::move(methodOut));
    engine::LogInfo("Don't find ui fade bg mono!!!");
}

void UIFadeBG::Show(float part) {
    imgFadeBg->colour = LerpUnclamped(outCol, startCol, part);
    if (imgFill) imgFill->fill = part;
}
void UIFadeBG::Count(float seconds, void (UIFadeBG::*step)(float, float)) {
    StaticQvTimeCount::DoQvTimeCount(*this, seconds,
                                     [this, step](float current, float total) { (this->*step)(current, total); });
}

void UIFadeBG::Fade(DelFinished methodIn, DelFinished methodOut) {
    // A call during a running fade is dropped together with its callbacks.
    if (std::exchange(isFadding, true)) return;
    finishedFadeIn = std::move(methodIn);
    finishedFadeOut = std::move(methodOut);
    if (imgFill) {
        imgFill->clockwise = setClockwise;
        imgFill->SetEnabled(true);
    }
    // Comes before the image is switched on, so that it doesn't flash up in full colour.
    Show(0);
    imgFadeBg->SetEnabled(true);
    Count(inTime, &UIFadeBG::FadeIn);
}

void UIFadeBG::FadeIn(float current, float total) {
    Show(engine::Fraction(current, total));
    // The chain relies on a last step in which current equals total exactly; without it the screen
    // would stay covered.
    if (current == total) FadeInFinished();
}
void UIFadeBG::FadeInFinished() {
    if (finishedFadeIn) engine::Guard(finishedFadeIn, *this);  // else its error would leave the screen covered
    if (stayTime > 0)
        Count(stayTime, &UIFadeBG::FadeStay);
    else
        FadeStayFinished();
}

void UIFadeBG::FadeStay(float current, float total) {
    if (current == total) FadeStayFinished();
}
void UIFadeBG::FadeStayFinished() {
    // Fade sets the direction again from setClockwise for the next run.
    if (imgFill && setClockwise) imgFill->clockwise = false;
    Count(outTime, &UIFadeBG::FadeOut);
}

void UIFadeBG::FadeOut(float current, float total) {
    Show(1 - engine::Fraction(current, total));
    if (current == total) FadeOutFinished();
}
void UIFadeBG::FadeOutFinished() {
    // Guarded so that the clearing up below still runs after an error. The flag falls last, so a
    // Fade called from this callback is turned away.
    if (finishedFadeOut) engine::Guard(finishedFadeOut, *this);
    if (imgFill) imgFill->SetEnabled(false);
    imgFadeBg->SetEnabled(false);
    isFadding = false;
}

void UIFadeBG::ZqDebug() { engine::LogInfo(" ---------ZqDebug----------", object()); }
void UIFadeBG::ZqEditor() { engine::LogInfo(" ---------ZqEditor----------", object()); }

REGISTER(QvTool::UIFadeBG)

}  // namespace QvTool
