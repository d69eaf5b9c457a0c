#pragma once
#include <string>
#include <vector>

#include "engine/text/text.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// Chooses how many frames a second the game aims for, and how many of them are drawn. Phases such as a moving camera
/// enter a setting by name and leave it again; the one entered last counts.
class FrameManager : public Singleton<FrameManager> {
public:
    struct Setting {
        std::string name = "New Setting";
        int targetFrameRate = 30;
        int renderLevel = 1;  ///< Draws every n-th frame.
        void SetFrame() const;
        bool operator==(const Setting&) const = default;
        DESCRIBE(Setting, (), (name, targetFrameRate, renderLevel))
    };
    Setting defaultSetting{"Default"};
    std::vector<Setting> qualitySettings;

    // All of these do nothing where there is no manager; all but the first, also while it is disabled.
    static void SetEnableFrame(bool);
    static void SetTargetFrameRate(int);      ///< 1 to 120.
    static void SetRenderFrameInterval(int);  ///< 0 to 10.
    static void EnterSetting(const std::string& name);
    static void ExitSetting(const std::string& name);

    const Setting* GetSetting(const std::string& name) const;
    const Setting& curApplySetting() const { return mApplySetting; }
    void SetCurApplySetting(const Setting&);

    bool IsDontDestroy() override { return true; }
    void OnFirstFrame() override { SetCurApplySetting(defaultSetting); }

private:
    static FrameManager* Working();
    Setting mApplySetting{"", 0, 0};
    std::vector<Setting> entered;  // the oldest first, each name once
    DESCRIBE(FrameManager, (Singleton<FrameManager>), (defaultSetting, qualitySettings))
};

/// Lets a scene switch the manager off and keep to a frame rate of its own.
class FrameSetter : public Component {
public:
    int targetFrame = 60;
    void EnableFrameManager() { SetEnableFrameManager(true); }
    void DisableFrameManager() { SetEnableFrameManager(false); }
    void SetEnableFrameManager(bool isOn);
    DESCRIBE(FrameSetter, (Component), (targetFrame, EnableFrameManager, DisableFrameManager, SetEnableFrameManager))
};

/// Shows both values and changes them directly, past the manager.
class FrameDebug : public Component {
public:
    Ref<engine::Text> textInfo;
    void AddTargetFrame();
    void SubTargetFrame();
    void AddRenderLevel();  ///< Draws more often.
    void SubRenderLevel();
    void OnUpdate() override;
    DESCRIBE(FrameDebug, (Component), (textInfo, AddTargetFrame, SubTargetFrame, AddRenderLevel, SubRenderLevel))
};

}  // namespace QvTool
