#pragma once
#include "animation/tween_starters.h"
#include "engine/ui/image.h"
#include "fsm_actions/state_machines.h"
#include "puzzles/framework/board.h"
#include "puzzles/framework/openers.h"
#include "ui/buttons.h"
#include "ui/signal_lights.h"

/// Cards that lie face down. The player turns two at a time; all pairs of one picture are to be found, others turn
/// back.
namespace Puzzle {

struct MemoryElement {
    std::shared_ptr<engine::Sprite> sprite;
    int coupleCount = 1;  ///< Pairs of it.
    int sumCount() const { return 2 * coupleCount; }
    DESCRIBE(MemoryElement, (), (sprite, coupleCount))
};

class SObj_MemoryLevel : public engine::DataAsset {
public:
    std::vector<MemoryElement> list;
    int row = 5, colume = 5;  ///< All cards are dealt, in so many rows, whatever the columns say.
    int targetIndex = 0;      ///< Which of them is sought.

    const MemoryElement& targetElement() const { return list.at(std::size_t(targetIndex)); }
    int targetCoupleCount() const { return targetElement().coupleCount; }
    int SumCount() const { return row * colume; }
    DESCRIBE(SObj_MemoryLevel, (engine::DataAsset), (list, row, colume, targetIndex))
};

/// A card. Its machine turns it in the states "ShowImage" and "HideImage", and calls back when it lies still. In "Rest"
/// it lies face down.
class MemoryItem : public QvTool::UIButtonBase {
public:
    Ref<engine::Image> imgIcon, imgIconBg;
    Ref<engine::Machine> fsm;
    const MemoryElement* element = nullptr;
    bool isShowImage = false;

    void Refresh(const MemoryElement&);
    void ShowImage();
    void HideImage() { fsm->SetState("HideImage"); }
    void ShowFinished();
    void HideFinished();
    void OnClick() override;
    void OnSelect() override;
    DESCRIBE(MemoryItem, (UIButtonBase), (imgIcon, imgIconBg, fsm, isShowImage, ShowFinished, HideFinished))
};

class MemoryCtrl : public PuzzlePanel<MemoryCtrl> {
public:
    Ref<engine::GridLayout> gridLayout;
    PuzzleBoard<MemoryItem> poolItem;
    Ref<QvTool::SignalLightCtrl> targetSignal;  ///< A light for each pair that is sought.
    Ref<engine::Slider> sldCount;
    Ref<engine::Text> txtCount;
    Ref<engine::Image> iconTarget;
    std::shared_ptr<engine::Sprite> sprCorrectBg, sprIncorrectBg;  ///< Behind what is sought, and behind all others.
    QvTool::SoundReference soundFound, soundIntoBag;
    Ref<Object> flyTarget;  ///< Flies from a pair to its light; none: the pair counts at once.
    engine::Vec3 scaleTo{1, 1, 1};
    QvTool::QvTweenParams scaleParam, flyParam;
    Ref<engine::Machine> fsmTarget;  ///< "Begin" cheers for each pair.
    Event<int> onSuccess;            ///< With the number of pairs that were turned.

    void LoadConfig(engine::Asset<SObj_MemoryLevel>, Finished complete);
    void OnClickItem(MemoryItem&);
    void ShowFinshed(MemoryItem&);
    void HideFinished(MemoryItem&);
    bool IsTargetElement(const MemoryItem& card) const { return card.element == &curLevel->targetElement(); }
    std::shared_ptr<engine::Sprite> GetBgSprite(const MemoryItem& card) const {
        return IsTargetElement(card) ? sprCorrectBg : sprIncorrectBg;
    }
    void DoDefaultSelection() override { DoRecentSelection(poolItem); }
    void SetUpDefaults() override;

private:
    void SetCurCount(int count);
    void AddCount();
    void Forget() { curSelectItem01 = curSelectItem02 = nullptr; }

    engine::Asset<SObj_MemoryLevel> curLevel;
    Ref<MemoryItem> curSelectItem01, curSelectItem02;
    int mCount = 0, flipCount = 0;
    DESCRIBE(MemoryCtrl, (PuzzlePanel<MemoryCtrl>),
             (gridLayout, poolItem, targetSignal, sldCount, txtCount, iconTarget, sprCorrectBg, sprIncorrectBg,
              soundFound, soundIntoBag, flyTarget, scaleTo, scaleParam, flyParam, fsmTarget, onSuccess))
};

}  // namespace Puzzle
