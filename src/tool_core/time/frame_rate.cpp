#include "tool_core/time/frame_rate.h"

#include <fmt/format.h>

#include "engine/application/application.h"
#include "engine/data/log.h"
#include "engine/names/register.h"

using engine::application;

namespace QvTool {

static void SetRate(int frames) { application->targetFrameRate = std::clamp(frames, 1, 120); }
static void SetInterval(int level) { application->drawInterval = std::clamp(level, 0, 10); }

void FrameManager::Setting::SetFrame() const {
    application->targetFrameRate = targetFrameRate;
    application->drawInterval = renderLevel;
}

FrameManager* FrameManager::Working() { return HasInstance() && instance()->Enabled() ? instance().Get() : nullptr; }

void FrameManager::SetEnableFrame(bool enable) {
    if (HasInstance()) instance()->SetEnabled(enable);
}
void FrameManager::SetTargetFrameRate(int frames) {
    if (Working()) SetRate(frames);
}
void FrameManager::SetRenderFrameInterval(int level) {
    if (Working()) SetInterval(level);
}

const FrameManager::Setting* FrameManager::GetSetting(const std::string& name) const {
    auto found = std::ranges::find(qualitySettings, name, &Setting::name);
    return found == qualitySettings.end() ? nullptr : &*found;
}

void FrameManager::SetCurApplySetting(const Setting& setting) {
    if (setting == mApplySetting) return;
    mApplySetting = setting;
    mApplySetting.SetFrame();
}

void FrameManager::EnterSetting(const std::string& name) {
    auto* manager = Working();
    if (!manager) return;
    auto& entered = manager->entered;
    if (auto again = std::ranges::find(entered, name, &Setting::name); again != entered.end())
        std::rotate(again, again + 1, entered.end());
    else if (auto* fresh = manager->GetSetting(name))
        entered.push_back(*fresh);
    else
        return engine::LogError("Don't found setting name of " + name);
    manager->SetCurApplySetting(entered.back());
}

void FrameManager::ExitSetting(const std::string& name) {
    auto* manager = Working();
    if (!manager) return;
    auto& entered = manager->entered;
    if (!std::erase_if(entered, [&](auto& setting) { return setting.name == name; })) return;
    if (manager->mApplySetting.name == name)
        manager->SetCurApplySetting(entered.empty() ? manager->defaultSetting : entered.back());
}

void FrameSetter::SetEnableFrameManager(bool isOn) {
    FrameManager::SetEnableFrame(isOn);
    if (!isOn) application->targetFrameRate = targetFrame;
}

void FrameDebug::AddTargetFrame() { SetRate(application->targetFrameRate + 1); }
void FrameDebug::SubTargetFrame() { SetRate(application->targetFrameRate - 1); }
void FrameDebug::AddRenderLevel() { SetInterval(application->drawInterval - 1); }
void FrameDebug::SubRenderLevel() { SetInterval(application->drawInterval + 1); }

void FrameDebug::OnUpdate() {
    if (!textInfo) return;
    int rate = application->targetFrameRate, interval = application->drawInterval;
    textInfo->text =
        fmt::format("TargetFrameRate:{}\nRenderInterval:{}({})", rate, interval, rate / std::max(interval, 1));
}

REGISTER(QvTool::FrameManager)
REGISTER(QvTool::FrameSetter)
REGISTER(QvTool::FrameDebug)

}  // namespace QvTool
