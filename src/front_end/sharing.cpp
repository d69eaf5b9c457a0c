/*
 * Shares a text, with a picture if the type asks for one, through a chosen app or the system's
 * sheet. Both ways meet in AndroidButtonTappedHandler, where an empty package name stands for the
 * sheet. It picks a method by sharingtype, which packs text, picture path and package name for the
 * Share routine. The outcome comes back through DealTheShareResult as one of two events.
 */
#include "front_end/sharing.h"

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_file.h"

using GameFlow::ShareResult;

// Sends nothing by itself. The buttons' handlers read these fields when pressed, so content
// prepared after the set-up still counts.
void ShareSheetFunction::PrepareSharingContent(Sharingtype type, const std::string& text,
                                               std::shared_ptr<engine::Sprite> image) {
    sharingtype = type;
    shareText = text;
    shareImage = std::move(image);
}

// ---- buttons --------------------------------------------------------------------------------------------------------

void ShareSheetFunction::SetupAndroidSharing() {
    bool hasApps = false;
    for (auto& app : shareConfigs) {
        hasApps |= app.Enable;
        if (!app.Button) continue;
        if (!app.Enable) {
            app.Button->object().SetActive(false);
            continue;
        }
        // An app that isn't installed keeps its button in sight but can't be pressed, unlike one
        // with Enable off, whose button is hidden.
        app.Button->interactable = GameFlow::Platform().shareSheet->IsInstalled(app.Packname);
        // The handler holds its own copy of the name, so it doesn't depend on the entry in
        // shareConfigs staying where it is.
        app.Button->onClick.Add(*this, [this, name = app.Packname] { AndroidButtonTappedHandler(name); });
    }
    // Taken when the list has no entries or all are off. The return keeps btn_share to one
    // handler: either the sheet or the list.
    if (!hasApps) return SetupiOSSharing();  // the list would be empty
    if (btn_share) btn_share->onClick.Add(*this, [this] { AndroidListHandler(); });
}
void ShareSheetFunction::SetupiOSSharing() {
    if (btn_share) btn_share->onClick.Add(*this, [this] { iOSSharingHandler(); });
}
void ShareSheetFunction::AndroidListHandler() {
    if (androidList) androidList->SetActive(!androidList->ActiveInScene());
}

void ShareSheetFunction::AndroidButtonTappedHandler(const std::string& packname) {
    switch (sharingtype) {
        case Sharingtype::OnlyText:
            return AndroidShareText(packname, shareText);
        case Sharingtype::Snapshot:
            return AndroidShareScreenShot(packname, shareText);
        case Sharingtype::ReadImage:
            return AndroidShareReadImage(packname, shareText, shareImage);
        case Sharingtype::StaticImage:
            return AndroidShareStaticImage(packname, shareText);
        case Sharingtype::CompositeImage:
            return;
    }
}

// ---- one share ------------------------------------------------------------------------------------------------------

void ShareSheetFunction::AndroidShareText(const std::string& packname, const std::string& text) {
    // The empty path means no picture, and Share then skips its test for the file.
    Start(Share({text, {}, packname}));
}
void ShareSheetFunction::AndroidShareScreenShot(const std::string& packname, const std::string& text) {
    Start(Share({text, PrepareScreenshotPath(), packname}));
}
void ShareSheetFunction::AndroidShareReadImage(const std::string& packname, const std::string& text,
                                               std::shared_ptr<engine::Sprite> sprite) {
    Start(Share({text, PrepareShareImagePath(std::move(sprite)), packname}));
}
void ShareSheetFunction::AndroidShareStaticImage(const std::string& packname, const std::string& text) {
    AndroidShareText(packname, text);
}

std::filesystem::path ShareSheetFunction::PrepareScreenshotPath() {
    engine::application->Capture("ShareShot.png");
    return engine::dataFolder / "ShareShot.png";
}
std::filesystem::path ShareSheetFunction::PrepareShareImagePath(std::shared_ptr<engine::Sprite> sprite) {
    auto path = engine::dataFolder / "SharePic.png";
    std::error_code none;
    // An old picture has to go first, or it would be sent in place of a new one that couldn't be
    // made. With no sprite the path then leads to no file, and Share reports NotShared.
    std::filesystem::remove(path, none);
    std::filesystem::create_directories(engine::dataFolder, none);
    if (!sprite || !engine::WritePng(path, *sprite)) engine::LogWarning("there is no picture to share");
    return path;
}

// Takes the content by value because the routine outlives the call: the caller's temporary is gone
// once the first co_await suspends it.
Routine ShareSheetFunction::Share(GameFlow::ShareSheet::Content content) {
    // A screenshot asked for in this frame is there at its end; testing for the file sooner could
    // miss it.
    co_await EndOfFrame();
    std::error_code none;
    if (!content.picture.empty() && !std::filesystem::exists(content.picture, none)) {
        DealTheShareResult(ShareResult::NotShared);
        co_return;
    }
    // The answer may come after this component is gone. The Ref shows that, and the result is then
    // logged but raises no event.
    GameFlow::Platform().shareSheet->Send(content, [self = Ref(*this)](ShareResult result, const std::string& target) {
        engine::LogInfo("Share result: " + engine::EnumName(result) + ", selected app: " + target);
        if (self) self->DealTheShareResult(result);
    });
}

// Whatever isn't Shared counts as a failure, a missing picture included.
void ShareSheetFunction::DealTheShareResult(ShareResult result) {
    result == ShareResult::Shared ? OnSharedSucceeded.Raise() : OnSharedFailed.Raise();
}

REGISTER(ShareSheetFunction)
ALIAS(ShareSheetFunction, "_androidList", androidList)
