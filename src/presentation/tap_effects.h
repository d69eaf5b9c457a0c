#pragma once
#include "audio/sound_requests.h"
#include "engine/object/layer_mask.h"
#include "tool_core/pools/component_pool.h"

/// Every tap on the scene is answered: rings on water, leaves from trees. The layer of the tapped thing decides how.
class FX_TapEffectCtrl : public Component {
public:
    enum class StatisticsType { None, Tree, Water };
    BOOST_DESCRIBE_NESTED_ENUM(StatisticsType, None, Tree, Water)

    struct TapInfo {
        engine::LayerMask layerMask;
        QvTool::DeactivePool poolItems;  ///< An effect that switches its object off is free again.
        QvTool::SoundReference soundRef;
        float volumePercent = 1;
        StatisticsType statisticsType = StatisticsType::None;

        void ShowEffect(engine::Vec3 place, bool sound2d);
        DESCRIBE(TapInfo, (), (layerMask, poolItems, soundRef, volumePercent, statisticsType))
    };
    std::vector<TapInfo> tapEffects;    ///< The first that fits counts.
    engine::LayerMask soundEffect2d{};  ///< The sounds of these layers are the same everywhere.
    engine::LayerMask yielding{};       ///< What is hit on these gives way and swings back.
    TapInfo refusal;                    ///< How everybody answers to a gift that he doesn't want.
    Ref<Object> lastTarget;

    static void ShowEffect(Object& target, engine::Vec3 place);
    static bool CanRefuse(const Object&);
    static void Refuse(Object& target, engine::Vec3 place);
    void OnCreate() override { instance = *this; }
    void OnUpdate() override;

private:
    struct Hit {
        Ref<Object> thing;
        engine::Vec3 scale, swung;  // at rest, and as it was left in the last frame
        double since;
    };
    void Show(Object& target, engine::Vec3 place);
    std::vector<Hit> hits;                         // things that still swing
    static inline Ref<FX_TapEffectCtrl> instance;  // the latest one
    DESCRIBE(FX_TapEffectCtrl, (Component), (tapEffects, soundEffect2d, yielding, refusal))
};

namespace GameFlow {

/// A tap effect that is over after a while, and free again.
class FX_TapEffectItem : public QvTool::DeactivePoolItem {
public:
    float activeTime = 0.5f;  ///< Scaled seconds.

    void Hide() { object().SetActive(false); }
    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(FX_TapEffectItem, (QvTool::DeactivePoolItem), (activeTime, Hide))
};

}  // namespace GameFlow
