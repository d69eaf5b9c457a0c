/*
 * Listens to the engine's log and turns exceptions into a message for a window. The manager is
 * made from a prefab on demand, subscribes on its first frame and raises eventOnCrash. What OK
 * does then depends on needQuit, which one of the listed texts sets and nothing here resets.
 */
#include "developer/crash_watch.h"

#include "content_tables/resource_assets.h"
#include "engine/application/application.h"
#include "engine/data/log_events.h"
#include "engine/names/register.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

// May return null: nothing is made while the world closes, and the prefab or its component can be
// missing. HasInstance is therefore asked again at the end, after the attempt.
Ref<ProgramCrashManager> ProgramCrashManager::instance() {
    if (!HasInstance() && !engine::world.closing) {
        auto prefab = ResManager::GetProgramCrashManager();
        if (auto manager = prefab ? prefab->Get<ProgramCrashManager>() : nullptr) {
            auto made = QvTools::AddChild(Ref<Object>(), manager, true, false);
            engine::LogInfo("ProgramCrashManager is created With ResManager!!", made);
        }
    }
    return HasInstance() ? Singleton::instance() : nullptr;
}

void ProgramCrashManager::OnFirstFrame() {
    engine::logged.Add(*this, [this](const engine::LogEntry& entry) { LogEvent(entry); });
}

void ProgramCrashManager::LogEvent(const engine::LogEntry& entry) {
    if (entry.level != engine::LogLevel::Exception) return;
    if (std::ranges::any_of(QuitErrorsContent,
                            [&](auto text) { return entry.condition.find(text) != std::string::npos; })) {
        // Logged as information, so if this line comes back to LogEvent, the check of the level
        // ends it there instead of starting a loop.
        engine::LogInfo("崩溃，必须退出 " + entry.condition);
        needQuit = true;
    }
    // Once needQuit is set, later exceptions are passed on too, even those that match none of the
    // texts.
    if (needQuit || !onlyCallQuitErrors) eventOnCrash.Raise(entry.condition + "\n" + entry.stack);
}

void ProgramCrashManager::OnClickOK() { needQuit ? engine::application->Quit() : eventOnClosePanel.Raise(); }

void CrashPanel::Show(const std::string& what) {
    if (window->Active()) return;
    words->text = what;
    window->SetActive(true);
    QvExtension::SetToSelection(ok);
}

REGISTER(QvTool::ProgramCrashManager)
REGISTER(QvTool::CrashPanel)

}  // namespace QvTool
