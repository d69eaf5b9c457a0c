#pragma once
#include "audio/sound_requests.h"
#include "engine/data/assets.h"
#include "engine/machine/machine.h"
#include "engine/render/particles.h"
#include "tool_core/tables/data_table.h"

/// How far away the sounds of a scene are heard: a wide window shows more of it than a narrow one.
namespace GameFlow {

/// Distances by the shape of the window, in an asset of content:
///     {"GameFlow.SObj_SoundDistanceSetting": {"dataInfo": [[1.33, 8], [1.78, 10], [2.17, 12]]}}
class SObj_SoundDistanceSetting : public engine::DataAsset {
public:
    struct DistanceInfo {
        float aspectRatio = 0, maxDistance = 0;  ///< Width by height; units of the scene.
        DESCRIBE(DistanceInfo, (), (aspectRatio, maxDistance))
    };
    using TableDistanceInfo = QvTool::DataTable<DistanceInfo>;

    TableDistanceInfo dataInfo;
    float globalMultiplier = 1;

    float GetMaxDistance() const;  ///< Of the row that comes nearest to the present window.
    DESCRIBE(SObj_SoundDistanceSetting, (engine::DataAsset), (dataInfo, globalMultiplier))
};

/// Gives that distance to a source, or to the pattern of the sound manager's voices.
class SoundTemplateSet : public Component {
public:
    Ref<engine::AudioSource> audioSource;
    std::shared_ptr<SObj_SoundDistanceSetting> setting;
    void OnCreate() override;
    DESCRIBE(SoundTemplateSet, (Component), (audioSource, setting))
};

/// Tells it to a machine.
class SetFloatWithSObjSetting : public Component {
public:
    std::shared_ptr<SObj_SoundDistanceSetting> setting;
    Ref<engine::Machine> fsmTarget;
    std::string floatVariableName;
    bool refreshOnEnable = false;  ///< Each time, not only the first.

    void Refresh();
    void OnEnable() override {
        if (refreshOnEnable) Refresh();
    }
    void OnFirstFrame() override {
        if (!refreshOnEnable) Refresh();
    }
    DESCRIBE(SetFloatWithSObjSetting, (Component), (setting, fsmTarget, floatVariableName, refreshOnEnable, Refresh))
};

/// A sound that comes again and again, felt in the gamepad at its start: at fixed times, or with each round of a
/// particle effect that it slows down.
class W62_ToCenterSound : public Component {
public:
    QvTool::SoundReference sound;
    float distance = 0;       ///< Seconds from one to the next, without an effect.
    int count = 2;            ///< How many times; with an effect one more, at its start.
    float volumePercent = 1;  ///< Without an effect, and then heard from where its object is.
    Ref<engine::Particles> target;
    float delayFade = 1, fadeTime = 1;  ///< When the effect begins to slow down, and for how long it does, in seconds.
    float fadeTo = 0.2f;                ///< How fast it then runs.
    float fadeParm = 0, curTime = 0;
    bool disableWithCount = true;  ///< Its object goes off after the last one.

    void ToPlay();
    void OnDisable() override { StopRoutines(); }
    DESCRIBE(W62_ToCenterSound, (Component),
             (sound, distance, count, volumePercent, target, delayFade, fadeTo, fadeTime, disableWithCount, ToPlay))

private:
    Routine AtIntervals();
    Routine WithEffect();
    Routine SlowDown();
    void End();
};

}  // namespace GameFlow
