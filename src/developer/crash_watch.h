#pragma once
#include <array>

#include "engine/data/log.h"
#include "engine/text/text.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// Tells whoever tries the game out that something has failed. Players never see it: an error ends one hook, and their
/// game goes on.
class ProgramCrashManager : public Singleton<ProgramCrashManager> {
public:
    /// After one of these the run is worth nothing any more.
    static constexpr std::array QuitErrorsContent{engine::marker::outOfRange, engine::marker::missingReference,
                                                  engine::marker::file};

    bool onlyCallQuitErrors = true;   ///< Others are no matter for a window.
    Event<std::string> eventOnCrash;  ///< What has failed, and where.
    Event<> eventOnClosePanel;
    bool needQuit = false;  ///< For the rest of the run.

    static Ref<ProgramCrashManager> instance();  ///< Made by its first use.
    void LogEvent(const engine::LogEntry&);
    void OnClickOK();

    bool IsDontDestroy() override { return true; }
    void OnFirstFrame() override;
    DESCRIBE(ProgramCrashManager, (Singleton<ProgramCrashManager>),
             (onlyCallQuitErrors, eventOnCrash, eventOnClosePanel, needQuit, OnClickOK))
};

/// Its window. What has failed first stands there until it is closed: a hook that fails does so in every frame.
class CrashPanel : public Component {
public:
    Ref<Object> window, ok;
    Ref<engine::Text> words;

    void Show(const std::string& what);
    void Hide() { window->SetActive(false); }
    DESCRIBE(CrashPanel, (Component), (window, ok, words, Show, Hide))
};

}  // namespace QvTool
