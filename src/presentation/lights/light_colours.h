#pragma once
// Colours that no lamp reaches, and that follow the light of the scene all the same.
#include "engine/maths/gradient.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "presentation/lights/light_manager.h"
#include "tool_core/tables/data_table.h"

namespace GameFlow {

/// Tints a material that many pictures share, as long as the change of the light takes:
///     {"GameFlow.SnowMatCtrl": {"material": "materials/snow", "tableInfo": [{"state": "Nighttime", "color":
///     "#8090c0"}]}}
/// A light without a row changes nothing. The asset outlives the scene, which always begins by day: give that a row,
/// too.
class SnowMatCtrl : public Component {
public:
    struct StateInfo {
        SceneState state = SceneState::Daytime;
        engine::Colour color;
        DESCRIBE(StateInfo, (), (state, color))
    };
    std::shared_ptr<engine::Material> material;
    QvTool::DataTable<StateInfo> tableInfo;
    static constexpr engine::Colour defaultColor{1, 1, 1, 1};

    void OnStateChange(SceneState);
    void FadeTo(SceneState, float dur);
    std::optional<engine::Colour> TryGetState(SceneState) const;
    void SetColor(engine::Colour);
    void ResetToDefault() { SetColor(defaultColor); }

    void OnCreate() override;

private:
    void Show(engine::Colour);
    int fade = 0;  // the number of the last one: those before it are over
    DESCRIBE(SnowMatCtrl, (Component), (material, tableInfo, FadeTo, SetColor, ResetToDefault))
};

/// What the scene camera shows where there is no picture. The scene wires the two operations to its light.
class SolidColorCtrl : public Component {
public:
    Ref<engine::Camera> mainCam;  ///< By default the scene's.
    float fadeToDayTime = 3, fadeToNightTime = 3;

    virtual void OnStateDay() = 0;
    virtual void OnStateNight() = 0;
    void OnStateDayDelay(float delay);  ///< In real seconds.
    void OnStateNightDelay(float delay);

protected:
    bool HasCamera();
    /// On the game clock, instead of a fade that still runs.
    void Fade(float time, std::function<engine::Colour(float part)>);
    DESCRIBE(SolidColorCtrl, (Component),
             (mainCam, fadeToDayTime, fadeToNightTime, OnStateDay, OnStateNight, OnStateDayDelay, OnStateNightDelay))
};

/// From the present colour to that of the day or of the night.
class MainCamSolidColorCtrl : public SolidColorCtrl {
public:
    engine::Colour colorDay, colorNight;

    void OnStateDay() override { FadeToColor(colorDay, fadeToDayTime); }
    void OnStateNight() override { FadeToColor(colorNight, fadeToNightTime); }
    void FadeToColor(engine::Colour, float time);
    void FadeToColor(engine::Colour color) { FadeToColor(color, fadeToDayTime); }
    DESCRIBE(MainCamSolidColorCtrl, (SolidColorCtrl),
             (colorDay, colorNight, (void(engine::Colour, float))FadeToColor, (void(engine::Colour))FadeToColor))
};

}  // namespace GameFlow

namespace QvTool {

/// Along the colours of a dusk and of a dawn.
class MainCamSolidColorCtrl2 : public GameFlow::SolidColorCtrl {
public:
    engine::Gradient gradientDayToNight, gradientNightToDay;

    void OnStateDay() override { FadeToColor(gradientNightToDay, fadeToDayTime); }
    void OnStateNight() override { FadeToColor(gradientDayToNight, fadeToNightTime); }
    void FadeToColor(const engine::Gradient&, float time);
    DESCRIBE(MainCamSolidColorCtrl2, (GameFlow::SolidColorCtrl), (gradientDayToNight, gradientNightToDay, FadeToColor))
};

}  // namespace QvTool
