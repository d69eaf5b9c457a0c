#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/application/platform.h"
#include "engine/maths/vector.h"
#include "engine/time/event.h"

namespace engine {

struct Picture;

struct Resolution {
    int width = 0, height = 0, refreshRate = 60;
    bool operator==(const Resolution&) const = default;
};

enum class Orientation { Any, Landscape, Portrait };
enum class PointerLock { Free, Confined, Locked };
enum class Language { Chinese = 6, English = 10, Japanese = 22, ChineseSimplified = 40, ChineseTraditional = 41 };

// What happens to the program as a whole. Paused means sent to the background: progress is saved then.
inline StaticEvent<> onPause, onResume, onQuit, onScreenChange;
inline StaticEvent<bool> onFocus;

/// The window and the machine around the game. Without a window, everything answers and nothing shows.
class Application {
public:
    virtual ~Application() = default;

    // Its life.
    virtual void TakeEvents() {}  ///< Everything that has happened since the last frame.
    void SetPaused(bool);         ///< Sent to the background, or back. From then on the system may end the program.
    void SetFocus(bool);
    bool HasFocus() const { return focus; }
    void Quit() { quits = true; }  ///< At the end of the frame, in good order.
    bool Quits() const { return quits; }

    // The screen.
    virtual std::vector<Resolution> Resolutions() const { return {Current()}; }  ///< The last one is the default.
    virtual Resolution Current() const;
    virtual Resolution WindowSize() const { return Current(); }  ///< Also in full screen: what comes back after it.
    virtual Rect SafeArea() const;  ///< Of the window, without notches and rounded corners.
    virtual bool FullScreen() const { return false; }
    virtual void SetScreen(Resolution /*windowSize*/, bool /*fullScreen*/) {}
    void KeepScreen();  ///< The window is as the player left it at the last quit. So it will be after this one.
    /// Each picture waits for so many of the display's own; 0: for none.
    virtual void SetVerticalSync(int pictures) { verticalSync = pictures; }
    int VerticalSync() const { return verticalSync; }
    int targetFrameRate = 60;  ///< Counts only without vertical sync.
    int drawInterval = 1;      ///< Draws every n-th frame; logic runs in every one.
    Orientation orientation = Orientation::Landscape;

    // The system's pointer.
    virtual bool PointerShows() const { return shows; }
    virtual void ShowPointer(bool show) { shows = show; }
    virtual void SetPointerPicture(const Picture*, Vec2 /*hotSpot*/) {}  ///< None: the system's own arrow.
    virtual void LockPointer(PointerLock lock) { pointerLock = lock; }
    PointerLock PointerIsLocked() const { return pointerLock; }

    // The machine.
    Language DeviceLanguage() const { return language ? *language : AskLanguage(); }
    std::optional<Language> language;  ///< Said from outside, in place of the machine's own.
    virtual std::string Clipboard() const { return clipboard; }
    virtual void SetClipboard(const std::string& text) { clipboard = text; }
    /// Only http and https addresses; false where it can't be opened.
    bool OpenAddress(const std::string&);
    static std::string Version();

    /// The drawn window as a PNG file of the data folder, written at the end of this frame. An old one goes at once.
    void Capture(const std::string& fileName);
    void WriteCaptures();  ///< Of the frame that was just drawn.
    bool CaptureIsDue() const { return !captures.empty(); }

protected:
    virtual bool Open(const std::string& /*address*/) { return false; }
    virtual Language AskLanguage() const { return Language::English; }
    int verticalSync = 1;
    PointerLock pointerLock = PointerLock::Free;
    bool quits = false, shows = true;
    std::string clipboard;

private:
    bool focus = true, paused = false;
    std::vector<std::filesystem::path> captures;
};

inline std::unique_ptr<Application> application = std::make_unique<Application>();

/// Writes pixels as a PNG file.
bool WritePng(const std::filesystem::path&, int width, int height, const std::vector<std::uint8_t>& rgba);

}  // namespace engine
