#pragma once
#include "engine/ui/selectable.h"
#include "front_end/store_platform.h"

namespace engine {
class Sprite;
}

/// What a share sends beside its text.
BOOST_DEFINE_ENUM_CLASS(Sharingtype, OnlyText, Snapshot, ReadImage, StaticImage, CompositeImage)

/// An app that gets a button of its own.
struct PlatformConfig {
    bool Enable = false;  ///< Off: its button isn't there.
    std::string Name;
    Ref<engine::Button> Button;
    std::string Packname;
    DESCRIBE(PlatformConfig, (), (Enable, Name, Button, Packname))
};

/// Lets the player show others what he sees:
///     {"ShareSheetFunction": {"btn_share": "Share", "sharingtype": "Snapshot", "shareText": "Spring is here!",
///                             "OnSharedSucceeded": [{"on": "Toasts", "call": "ShowLanguage", "with": ["ShareDone"]}]}}
/// The button opens the system's share sheet. With apps of its own to choose from, it opens and closes their list.
/// Pictures stay in the data folder, as ShareShot.png and SharePic.png, until the next one comes.
class ShareSheetFunction : public Component {
public:
    Event<> OnSharedSucceeded, OnSharedFailed;
    Ref<engine::Button> btn_share;
    Ref<Object> androidList;
    std::vector<PlatformConfig> shareConfigs;
    Sharingtype sharingtype = Sharingtype::OnlyText;
    std::string shareText = "Hello World!";
    std::shared_ptr<engine::Sprite> shareImage;  ///< For ReadImage.

    void PrepareSharingContent(Sharingtype type, const std::string& text, std::shared_ptr<engine::Sprite> image);
    void OnCreate() override { SetupAndroidSharing(); }

    // To an app, by its package name.
    void SetupAndroidSharing();
    void AndroidListHandler();
    void AndroidButtonTappedHandler(const std::string& packname);
    void AndroidShareText(const std::string& packname, const std::string& text);
    void AndroidShareScreenShot(const std::string& packname, const std::string& text);
    void AndroidShareReadImage(const std::string& packname, const std::string& text, std::shared_ptr<engine::Sprite>);
    void AndroidShareStaticImage(const std::string& packname, const std::string& text);  ///< Only the text, so far.

    // To whomever the player chooses on the sheet.
    void SetupiOSSharing();
    void iOSSharingHandler() { AndroidButtonTappedHandler(""); }
    void iOSShareText(const std::string& text) { AndroidShareText("", text); }
    void iOSShareScreenShot(const std::string& text) { AndroidShareScreenShot("", text); }
    void iOSShareReadImage(const std::string& text, std::shared_ptr<engine::Sprite> sprite) {
        AndroidShareReadImage("", text, std::move(sprite));
    }
    void iOSShareStaticImage(const std::string& text) { AndroidShareStaticImage("", text); }

    // Where a picture is, or will be at the end of this frame. An old one is gone by then.
    static std::filesystem::path PrepareShareImagePath(std::shared_ptr<engine::Sprite>);
    static std::filesystem::path PrepareScreenshotPath();
    void DealTheShareResult(GameFlow::ShareResult);

private:
    Routine Share(GameFlow::ShareSheet::Content);
    DESCRIBE(ShareSheetFunction, (Component),
             (OnSharedSucceeded, OnSharedFailed, btn_share, androidList, shareConfigs, sharingtype, shareText,
              shareImage, AndroidListHandler, AndroidButtonTappedHandler, iOSSharingHandler))
};
