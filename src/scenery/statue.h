#pragma once
#include "content_tables/items.h"
#include "scene_play/bubbles.h"
#include "scenery/tester_entries.h"

/// A statue that has lost three things. Tapped, it asks in a bubble for the first that it hasn't got back.
class ShenXiangScript : public TesterEntries {
public:
    std::string YanziId, CoqId, FishStoneId;   ///< Items: the swallow, the rooster, the fish of stone.
    ModelCollection* curBubbleMode = nullptr;  ///< What it asks for.
    Ref<Bubble> bubble;
    Ref<Object> goYanzi, goCoq, goFishStone;  ///< Their pictures in the bubble.

    ModelCollection* YanziModel() const { return StaticCollection::GetModel(YanziId); }
    ModelCollection* CoqModel() const { return StaticCollection::GetModel(CoqId); }
    ModelCollection* FishStoneModel() const { return StaticCollection::GetModel(FishStoneId); }

    void OnClickToTip();
    void OnUse(ModelCollection*, const std::string& markId);
    void OnFirstFrame() override;
    DESCRIBE(ShenXiangScript, (TesterEntries),
             (YanziId, CoqId, FishStoneId, bubble, goYanzi, goCoq, goFishStone, OnClickToTip))
};
