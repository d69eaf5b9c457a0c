/*
 * Declares the overlay that reports on the running game and lets the log be read entry by entry.
 * The switches choose which parts go into the two lines, and static functions supply the words for
 * each. For the log, the chosen type decides which list is in view and `curIndex` which of its
 * entries; the two must change together, so the buttons go through `SetLogType` and `ShowEntry`.
 */
#pragma once
#include "engine/data/log.h"
#include "engine/text/text.h"
#include "engine/ui/handlers.h"
#include "tool_core/scene/singleton.h"
#include "ui/screen_options.h"

namespace QvTool {

/// Lies over the whole game and tells how it is: screen, pace, scenes, and what the log says, all of it since it was
/// opened. Keys work together with `enterKey`; the game hears none of them meanwhile.
class AppInfomation : public Singleton<AppInfomation> {
public:
    // A new value needs a list of its own in `ListOf`, which sends whatever isn't an error or a
    // warning to the normal one.
    enum class LogType { Normal, Warning, Error };
    // Must name the same values as the enum, as the description doesn't follow it by itself.
    BOOST_DESCRIBE_NESTED_ENUM(LogType, Normal, Warning, Error)

    Ref<Object> goParent, goLogParent;  ///< All of it; the log.
    // Each text may be left empty; what would be written there is then skipped.
    Ref<engine::Text> txtLog, textLogTitle, txtAppInfomation;
    bool showScreen = true, showResolution = true, showVSyncCount = false, showVersion = true,
         showTargetFrameRate = false, showCursorInfo = true, showTimeScale = true;
    Ref<engine::Text> txtSceneInfomation;
    bool showCurSceneName = true, showMainCamera = true, showEventSystem = true;
    std::string enterKey = "leftCtrl", toggleActive = "g", timeScalePlus = "equals", timeScaleMinus = "minus",
                ErrorLog = "e", WarningLog = "w", NormalLog = "q";

    // ---- the log: one entry at a time ----
    LogType curLogType() const { return mLogType; }
    void SetLogType(LogType);
    // This is the live list: the next entry of that type may move its strings, so don't hold on to
    // them.
    const std::vector<std::string>& curList() { return ListOf(mLogType); }
    // Puts the place in the list before the words, taken from `curIndex`, so the words should be
    // those of that entry.
    void SetText(const std::string&);
    void OnClickDoError() { SetLogType(LogType::Error); }
    void OnClickDoWarning() { SetLogType(LogType::Warning); }
    void OnClickDoLog() { SetLogType(LogType::Normal); }
    // May ask for an index outside the list; `ShowEntry` brings it back to the nearest end.
    void OnClickPre() { ShowEntry(curIndex - 1); }
    void OnClickNext() { ShowEntry(curIndex + 1); }
    void LogEvent(const engine::LogEntry&);

    void OnClickAddTimeScale();
    void OnClickSubTimeScale();
    void OnInputActiveParent();
    void OnClickToggleActiveLog();

    // ---- what it tells ----
    static engine::Resolution resolution() { return UIResolutionCtrl::DefaultResolution(); }
    static std::string screenText();
    static std::string resolutionText();
    static std::string targetFrameRateText();
    static std::string cursorText();
    static std::string vSyncCountText();
    static std::string versionText();
    static std::string timeScaleText();
    static std::string sceneText();
    static std::string mainCameraText();
    static std::string eventSystemText();

    bool IsDontDestroy() override { return true; }
    void Init() override;
    void OnFirstFrame() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    std::vector<std::string>& ListOf(LogType);
    void Add(LogType, const std::string& entry);
    void ShowEntry(int index);
    void TakeKeys();

    // As errors are in view from the start, asking for them first changes neither title nor text.
    LogType mLogType = LogType::Error;
    // Place in the list in view, from 0; -1 after an empty list was shown.
    int curIndex = 0;
    std::vector<std::string> listErrorLog, listNormalLog, listWarningLog;
    DESCRIBE(AppInfomation, (Singleton<AppInfomation>),
             (goParent, goLogParent, txtLog, textLogTitle, txtAppInfomation, showScreen, showResolution, showVSyncCount,
              showVersion, showTargetFrameRate, showCursorInfo, showTimeScale, txtSceneInfomation, showCurSceneName,
              showMainCamera, showEventSystem, enterKey, toggleActive, timeScalePlus, timeScaleMinus, ErrorLog,
              WarningLog, NormalLog, OnClickDoError, OnClickDoWarning, OnClickDoLog, OnClickPre, OnClickNext,
              OnClickAddTimeScale, OnClickSubTimeScale, OnInputActiveParent, OnClickToggleActiveLog))
};

}  // namespace QvTool
