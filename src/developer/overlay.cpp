/*
 * Gathers the state of the running game into two lines of text and keeps the log in three lists,
 * of which one entry shows at a time. Each frame rebuilds the lines from the parts switched on,
 * then looks for keys if `enterKey` is held. Log entries arrive by event, are sorted by level and
 * end in `ShowEntry`, which alone moves `curIndex`; buttons and keys for the log lead there too.
 */
#include "developer/overlay.h"

#include <fmt/ranges.h>

#include <regex>

#include "engine/application/application.h"
#include "engine/data/log_events.h"
#include "engine/input/actions.h"
#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "engine/render/screen_size.h"
#include "engine/ui/selection.h"
#include "front_end/status_display.h"
#include "input/input.h"
#include "tool_core/extensions.h"

using engine::application, engine::now;

namespace QvTool {

// The flag is static and would outlast this component, so `OnDestroy` has to take it back.
void AppInfomation::Init() { UIMainPanel::DebugKey = true; }
void AppInfomation::OnDestroy() { UIMainPanel::DebugKey = false; }

void AppInfomation::OnFirstFrame() {
    engine::logged.Add(*this, [this](const engine::LogEntry& entry) { LogEvent(entry); });
    engine::takesPress.Add(*this, [this](const engine::Control& control, bool& taken) {
        // Compares addresses: the control must be one of the keyboard's own keys, so presses on
        // other devices pass through.
        auto isIt = [&](const engine::Control& key) { return &key == &control; };
        // The |= keeps a press taken if another listener has already claimed it.
        taken |= Input::GetKey(enterKey) && std::ranges::any_of(engine::devices.keyboard.keys, isIt);
    });
    if (txtLog) txtLog->text = "";
}

// ---- two lines ------------------------------------------------------------------------------------------------------

std::string AppInfomation::screenText() {
    return fmt::format("Screen({}:{})", engine::screenSize.x, engine::screenSize.y);
}
std::string AppInfomation::resolutionText() {
    auto size = resolution();
    return fmt::format("Resolution({}:{}:{}hz)", size.width, size.height, size.refreshRate);
}
std::string AppInfomation::targetFrameRateText() {
    return fmt::format("TargetFrameRate:{}", application->targetFrameRate);
}
std::string AppInfomation::cursorText() {
    static constexpr const char* locks[] = {"None", "Confined", "Locked"};
    return fmt::format("Cursor LockState:{} - Visible:{}", locks[int(application->PointerIsLocked())],
                       application->PointerShows() ? "True" : "False");
}
std::string AppInfomation::vSyncCountText() { return fmt::format("VSyncCount:{}", application->VerticalSync()); }
std::string AppInfomation::versionText() { return "V." + application->Version(); }
std::string AppInfomation::timeScaleText() { return fmt::format("TimeScale:{:.1f}", now.timeScale); }

std::string AppInfomation::sceneText() {
    std::vector<std::string> names;
    for (auto& scene : engine::world.Scenes()) {
        if (!scene->live) continue;
        // Numbers count the live scenes only, since `names` grows just for those: if the first of
        // three isn't live, the others are 0 and 1.
        auto entry = fmt::format("{}:{}", names.size(), scene->name);
        bool isActive = scene->name == engine::world.ActiveScene().name;
        names.push_back(isActive ? QvExtension::InsertTextColor(entry, "#66a45d") : entry);
    }
    return fmt::format("Scene({}):{}", names.size(), fmt::join(names, " | "));
}
std::string AppInfomation::mainCameraText() {
    auto camera = engine::Camera::Main();
    return "Camera:" + (camera ? camera->object().name : "Null");
}
/// The engine has one without an object of its own.
std::string AppInfomation::eventSystemText() {
    auto selected = engine::Selection::Current();
    return "EventSystem:Engine" + (selected ? "(CurrentSelected:" + selected->name + ")" : "");
}

// Parts come as functions, so the text of one that is switched off is never built.
static void ShowParts(const Ref<engine::Text>& line, std::initializer_list<std::pair<bool, std::string (*)()>> parts) {
    if (!line) return;
    std::string text;
    for (auto& [shows, part] : parts)
        if (shows) text += part() + " ";
    line->text = text;
}

void AppInfomation::OnUpdate() {
    ShowParts(txtAppInfomation, {{showScreen, screenText},
                                 {showResolution, resolutionText},
                                 {showTargetFrameRate, targetFrameRateText},
                                 {showCursorInfo, cursorText},
                                 {showVSyncCount, vSyncCountText},
                                 {showVersion, versionText},
                                 {showTimeScale, timeScaleText}});
    ShowParts(txtSceneInfomation,
              {{showCurSceneName, sceneText}, {showMainCamera, mainCameraText}, {showEventSystem, eventSystemText}});
    if (Input::GetKey(enterKey)) TakeKeys();
}

void AppInfomation::TakeKeys() {
    // Refers to the key fields themselves, so a changed setting works from the next frame on.
    const std::pair<const std::string&, void (AppInfomation::*)()> keys[] = {
        {timeScalePlus, &AppInfomation::OnClickAddTimeScale}, {timeScaleMinus, &AppInfomation::OnClickSubTimeScale},
        {toggleActive, &AppInfomation::OnInputActiveParent},  {ErrorLog, &AppInfomation::OnClickDoError},
        {WarningLog, &AppInfomation::OnClickDoWarning},       {NormalLog, &AppInfomation::OnClickDoLog}};
    // The first key that matches wins, in the order above; one frame does one action at most.
    for (auto& [key, act] : keys)
        if (Input::GetKeyDown(key)) return (this->*act)();
}

void AppInfomation::OnClickAddTimeScale() {
    // Four steps lead from 1 to 3, where it stops.
    if (now.timeScale < 3) now.timeScale += 0.5f;
}
void AppInfomation::OnClickSubTimeScale() {
    // The check keeps the scale from going below zero: 0.5 becomes 0, and 0.3 stays.
    if (now.timeScale >= 0.5f) now.timeScale -= 0.5f;
}
static void Toggle(const Ref<Object>& object) {
    if (object) object->SetActive(!object->Active());
}
void AppInfomation::OnInputActiveParent() { Toggle(goParent); }
void AppInfomation::OnClickToggleActiveLog() { Toggle(goLogParent); }

// ---- the log --------------------------------------------------------------------------------------------------------

std::vector<std::string>& AppInfomation::ListOf(LogType type) {
    // Returns the stored list itself, so what `Add` appends is kept.
    return type == LogType::Error ? listErrorLog : type == LogType::Warning ? listWarningLog : listNormalLog;
}

void AppInfomation::LogEvent(const engine::LogEntry& entry) {
    // Cuts the places out of the stack, each up to the nearest closing bracket: "Run () (at
    // x.cpp:7)" becomes "Run ()". Static, so that the pattern is built only once.
    static const std::regex places(R"(\s*\(at.*?\))");
    auto text = entry.condition + "\n" + std::regex_replace(entry.stack, places, "");
    switch (entry.level) {
        case engine::LogLevel::Error:
        case engine::LogLevel::Exception:
            return Add(LogType::Error, text);
        case engine::LogLevel::Warning:
            return Add(LogType::Warning, text);
        case engine::LogLevel::Info:
            return Add(LogType::Normal, text);
        case engine::LogLevel::Assertion:
            // Failed assertions are left out of all three lists.
            return;
    }
}

/// The first error comes into view by itself. Among errors the reader keeps his place; of others the latest shows.
void AppInfomation::Add(LogType type, const std::string& entry) {
    auto& list = ListOf(type);
    // Has to come first, because `ShowEntry` limits the index by the size of the list.
    list.push_back(entry);
    // Entries are never removed, so this is true once, for the first error. It switches the view
    // over if another type is showing.
    if (type == LogType::Error && list.size() == 1) SetLogType(type);
    // For errors the same index is shown again, which renews the count: "(2/5)" turns into
    // "(2/6)". An entry of a type not in view is only stored.
    if (type == mLogType) ShowEntry(type == LogType::Error ? curIndex : int(list.size()) - 1);
}

void AppInfomation::SetLogType(LogType type) {
    // Choosing the type already in view changes nothing, so the reader keeps his place.
    if (std::exchange(mLogType, type) == type) return;
    if (textLogTitle) textLogTitle->text = EnumTools::NameOf(type) + " Log:";
    // A newly chosen list opens at its latest entry; an empty one gives -1, which clears the text.
    ShowEntry(int(curList().size()) - 1);
}

void AppInfomation::ShowEntry(int index) {
    int last = int(curList().size()) - 1;
    // With 3 entries, 3 becomes 2 and -1 becomes 0. The upper limit is applied last so that an
    // empty list ends at -1; std::clamp doesn't allow a low bound above the high one.
    curIndex = std::min(std::max(index, 0), last);  // -1 where there is none
    if (last >= 0) return SetText(curList()[std::size_t(curIndex)]);
    if (txtLog) txtLog->text = "";
}

void AppInfomation::SetText(const std::string& s) {
    // The index counts from 0 and the display from 1: index 0 of 4 reads "(1/4)". It relies on
    // `curIndex` having been set before.
    if (txtLog) txtLog->text = fmt::format("({}/{}):\n{}", curIndex + 1, curList().size(), s);
}

REGISTER(QvTool::AppInfomation)

}  // namespace QvTool
