/*
 * Types a text by a chain of single waits: GoOn schedules Step, and Step adds a character and then
 * either reports the end or calls GoOn again. What is shown so far is the only record of progress.
 */
#include "ui/typewriter.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "tool_core/time/launchers.h"

namespace QvTool {

void Typewriter::BeginText(const std::string& text) {
    curTxt = text;
    curWriterText.clear();
    OnRefresh(curWriterText);
    GoOn();
}

void Typewriter::GoOn() {
    if (curWriterText == curTxt) return;
    if (disTime <= 0) return ShowAll();
    // With a factor of 2, 0.1 seconds become 0.05. A factor of 0 leaves the time as it is, as
    // nothing can be divided by it.
    float wait = externalFactor == 0 ? disTime : disTime / externalFactor;
    QvExtension::LaunchAfterWait(*this, wait, ignoreTimeScale, [self = Ref(*this)] {
        if (self) self->Step();
    });
}
void Typewriter::Step() {
    DoTypewriter();
    curWriterText == curTxt ? OnShowDone() : GoOn();
}

void Typewriter::DoTypewriter() {
    int shown = engine::Text::LengthOf(curWriterText);
    if (shown >= engine::Text::LengthOf(curTxt)) return;
    auto next = engine::Text::Beginning(curTxt, shown + 1);
    // No more bytes means that one more unit would split a pair. Without asking for both halves
    // the text would stay as it is, and GoOn would wait again without end.
    if (next.size() == curWriterText.size()) next = engine::Text::Beginning(curTxt, shown + 2);
    curWriterText = next;
    OnRefresh(curWriterText);
}

void Typewriter::ShowAll() {
    curWriterText = curTxt;
    OnRefresh(curWriterText);
    OnShowDone();
}

void Typewriter::SetSpeedFactor(float factor) {
    if (factor > 0)
        externalFactor = factor;
    else
        engine::LogInfo(fmt::format("Factor must be greater than 0, You factor is {}", factor));
}

REGISTER(QvTool::TextTypewriter)
REGISTER(QvTool::TypewriterEvent)

}  // namespace QvTool
