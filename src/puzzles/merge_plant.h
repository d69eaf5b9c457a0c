#pragma once
#include "achievements/achievement_checks.h"
#include "animation/tween_starters.h"
#include "puzzles/framework/carrying.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"
#include "ui/lively_pictures.h"

/// A bed of plants. One is dug up and set beside two others of its kind: the three grow together into the next larger
/// one, until there is one as large as the gardener wants it.
namespace Puzzle {

struct MergePlantElement : BaseElement {
    int eleType = -1;   ///< A kind of plant, one of the panel's; -1: none grows there.
    int mergeStep = 0;  ///< How far it has grown.

    bool IsEmpty() const { return eleType < 0; }
    bool IsSimilar(const MergePlantElement& other) const {
        return eleType == other.eleType && mergeStep == other.mergeStep;
    }
    void Set(int type, int step) { eleType = type, mergeStep = step; }
    DESCRIBE(MergePlantElement, (BaseElement), (eleType, mergeStep))
};

/// In its map a digit is a plant of the first kind that has grown so far, "." bare earth:
///     {"Puzzle.SObj_MergePlant": {"map": ["00.",
///                                         "...",
///                                         "..0"], "targetType": 0, "targetStep": 1}}
class SObj_MergePlant : public SObj_PanelGridOf<MergePlantElement, class MergePlantCtrl> {
public:
    using Element = MergePlantElement;
    int targetType = -1, targetStep = 0, targetCount = 1;                ///< What is wanted, and how many of them.
    std::shared_ptr<engine::Sprite> sprTargetFinish, sprTargetUnfinish;  ///< One that is there, and one still missing.

    // Whoever plays does so on a copy, which belongs to his panel.
    bool CanMove(const Element&) const;
    /// The cell, and all that hang together with it and are like the plant which comes there. The plant itself doesn't
    /// count: it leaves its place.
    Cells FindItemsWith(Element& source, const Element& dragItem);
    bool CanDrop(const Element& item, Element& target, Cells& group);  ///< Whether enough of them grow together.
    void Move(Element& from, Element& to);
    void Merge(const Cells& group, Element& centre);  ///< Past the last step nothing is left.
    Ref<Element> FindOneThatGrows();  ///< Some plant that grows if it is moved now; none: only a new start leads on.
    /// Whether this move, and all that it sets off, gives what is wanted.
    bool GrowsToTarget(const Element& from, const Element& to) const;
    bool IsTarget(const Element& plant) const { return plant.eleType == targetType && plant.mergeStep == targetStep; }

protected:
    std::string_view Marks() const override { return ".0123456789"; }
    void OnMark(Element&, const std::string& mark) override;
    using Base = SObj_PanelGridOf<MergePlantElement, class MergePlantCtrl>;
    DESCRIBE(SObj_MergePlant, (Base), (targetType, targetStep, targetCount, sprTargetFinish, sprTargetUnfinish))
};

using SObj_RandomMergePlant = PuzzleRandomGridConfig<SObj_MergePlant>;

/// A cell of the bed. Its plant is carried; the cell stays.
class MergePlantItem : public CarryingView<MergePlantItem, class MergePlantCtrl, PuzzleItemBase<MergePlantElement>> {
public:
    Ref<engine::Image> imgbg, imgIcon;
    Ref<QvTool::SkewTweener> tweener;  ///< Lets the plant sway.

    void OnRefresh() override;
    void RefershToLight();

private:
    using Base = CarryingView<MergePlantItem, class MergePlantCtrl, PuzzleItemBase<MergePlantElement>>;
    DESCRIBE(MergePlantItem, (Base), (imgbg, imgIcon, tweener))
};

/// A place for one that is wanted.
class MergePlantTarget : public Component {
public:
    Ref<engine::Machine> fsm;  ///< "Begin" cheers when it is filled.
    Ref<Object> goFinish, goUnfinish;
    Ref<engine::Image> imgFinish, imgUnfinish;

    void Refresh(const SObj_MergePlant&, bool isFilled);
    void Fill();
    DESCRIBE(MergePlantTarget, (Component), (fsm, goFinish, goUnfinish, imgFinish, imgUnfinish))
};

using MergePlantGridPanel = PuzzleGridPanel<class MergePlantCtrl, SObj_MergePlant, MergePlantElement, MergePlantItem>;
using MergePlantPanel = CarryingPanel<MergePlantGridPanel, MergePlantItem>;
class MergePlantCtrl : public MergePlantPanel {
public:
    using Sprite = std::shared_ptr<engine::Sprite>;
    struct SprInfo {
        Sprite spriteDefault, spriteLight;  ///< The second one while it grows together with others.
        DESCRIBE(SprInfo, (), (spriteDefault, spriteLight))
    };
    struct ElementInfo {
        std::vector<SprInfo> spriteInfos;  ///< Step by step. With a single one it stays where it is.
        bool overrideBg = false;           ///< It grows on earth of its own.
        Sprite sprBg, sprBgLit;
        bool dontSkew = false;  ///< No wind moves it.
        DESCRIBE(ElementInfo, (), (spriteInfos, overrideBg, sprBg, sprBgLit, dontSkew))
    };
    std::vector<ElementInfo> elementInfos;  ///< Kinds of plants.
    Sprite sprPlantBg, sprPlantBgLit;
    QvTool::MonoPool<MergePlantTarget> targetPool;
    QvTool::QvTweenParams mergeMove, mergeFly;  ///< How plants come together, and how a grown one flies to its place.
    QvTool::MonoPool<engine::Image> poolTmp;    ///< What flies there. Its machine's "Begin" trims it, and calls back.
    QvTool::SoundReference soundMergePlant;     ///< Three grow together.
    std::vector<QvTool::SoundReference> soundsMergeMore;  ///< Four, five ...
    QvTool::SoundReference soundMergePlantCorrect, soundEnterTarget;
    Ref<Object> goStill;   ///< Points to a new start, once nothing can grow any more.
    float stillTime = 20;  ///< After so long without a deed, those swell that can still grow together.

    int CurStep = 0;  ///< Plants that were moved.
    Level board;  ///< The level as it stands now. Left before its end, it goes on from there; a restart begins anew.

    MergePlantCtrl() { aloft.returnTime = 0.2f; }
    const SprInfo* GetStep(const MergePlantElement&) const;  ///< None where nothing of that kind grows so far.
    int GetElementStep(int type) const;                      ///< How many it has.
    Sprite GetSpriteBg(int type, bool isLit) const;
    bool IsSkew(int type) const;

    bool CanPickUp(const MergePlantItem& from) const override { return board->CanMove(*from.curElement); }
    bool CanDrop(const MergePlantItem&) const override { return true; }
    void OnPickUpItem(MergePlantItem&, engine::Vec2 pointer) override;  ///< Light falls where it would grow.
    void OnDrop(MergePlantItem& onto) override;
    void OnLetGo(MergePlantItem& from) override;
    void OnAllAtRest() override;
    void OnLoadLevel() override;
    void OnReady() override;
    void OnWindwowDoClose() override;
    void DoDefaultSelection() override { DoCenterSelection(); }

private:
    using Cells = SObj_MergePlant::Cells;
    const ElementInfo* GetInfo(int type) const;
    MergePlantItem& ViewOf(const MergePlantElement& cell) const { return *GetItem(cell.row, cell.colume); }
    void ShowWhereItGrows(const MergePlantElement& plant);
    void ShowThoseLike(const MergePlantElement& plant);
    void WaitForMoves();
    void EndMove();
    void Merge(const Cells& group, MergePlantItem& centre);
    void OnMerged(const Cells& group, MergePlantItem& centre);
    void GoOn(MergePlantItem& centre);
    void FlyToTarget(MergePlantItem& from);
    void OnArrived(MergePlantItem& from);

    Level left;                   // the one that the player has left before its end
    Ref<MergePlantItem> growing;  // where plants have grown together last
    int curCollectCount = 0;
    DESCRIBE(MergePlantCtrl, (MergePlantPanel),
             (elementInfos, sprPlantBg, sprPlantBgLit, targetPool, mergeMove, mergeFly, poolTmp, soundMergePlant,
              soundsMergeMore, soundMergePlantCorrect, soundEnterTarget, goStill, stillTime))
};

}  // namespace Puzzle
