#pragma once
#include "animation/tween_starters.h"
#include "engine/ui/image.h"
#include "puzzles/framework/board.h"
#include "puzzles/framework/drawing_hand.h"
#include "puzzles/framework/openers.h"

/// Beans of several kinds lie side by side. A stroke through neighbours of one kind gathers them, corner to corner as
/// well; what lies above them slides down. The puzzle is solved when there is enough of each kind.
namespace Puzzle {

struct MatchChainItemType {
    int type = 0;                                      ///< Its number; each kind has another.
    std::shared_ptr<engine::Sprite> sprite, sprLight;  ///< At rest and in a stroke. The latter may be none.
    int targetCount = 0;                               ///< 0: it isn't counted.
    float weight = 0;                                  ///< Twice as much comes twice as often.
    int extraCountWithCombo = 0;                       ///< One more for so many in one stroke. 0: never.

    bool HasCondition() const { return targetCount > 0; }
    bool BringsMore(int place) const { return HasCondition() && ClacExtra(place) > ClacExtra(place - 1); }
    int ClacExtra(int count) const { return extraCountWithCombo > 0 ? count / extraCountWithCombo : 0; }
    DESCRIBE(MatchChainItemType, (), (type, sprite, sprLight, targetCount, weight, extraCountWithCombo))
};

///     {"Puzzle.SObj_MatchChainConfig": {"tableConfig": [{"type": 1, "sprite": "match_chain/red-bean", ...}, ...],
///                                       "arrowTemplate": "puzzles/match_chain/stroke.template"}}
class SObj_MatchChainConfig : public engine::DataAsset {
public:
    using TableConfig = QvTool::DataTable<MatchChainItemType>;

    int arrayWidth = 5, arrayHeight = 5;  ///< The board is a square, 9 at most.
    int limit = 2;                        ///< A shorter stroke gathers nothing.
    TableConfig tableConfig;
    engine::Colour colOnSelected;                          ///< In a stroke, where a kind has no `sprLight`.
    std::shared_ptr<engine::Sprite> sprStartMark;          ///< For authors only.
    std::shared_ptr<engine::Sprite> sprEffectOnConnected;  ///< What a bean leaves behind, for a moment.
    Ref<Object> arrowTemplate;                             ///< Joins two beans of a stroke; drawn from left to right.

    using Board = std::vector<MatchChainItemType>;  ///< Row by row.
    const MatchChainItemType& GetRandomItem() const;
    Board DrawBoard()
        const;  ///< One on which there is something to gather: many kinds and a long limit make that rare.
    bool HasChain(const Board&) const;

private:
    bool GoesOn(const Board&, std::vector<int>& way) const;
    DESCRIBE(SObj_MatchChainConfig, (engine::DataAsset),
             (arrayWidth, arrayHeight, limit, tableConfig, colOnSelected, sprStartMark, sprEffectOnConnected,
              arrowTemplate))
};

/// A place of the board. Beans move from one to the next.
class MatchChainLand : public Component {
public:
    int row = 0, column = 0;  ///< From 1; row 1 is at the top.
    Ref<class MatchChainItem> item;
    Ref<engine::Image> imgLandLight;             ///< For authors only.
    bool IsBeside(const MatchChainLand&) const;  ///< Or corner to corner.
    DESCRIBE(MatchChainLand, (Component), (imgLandLight))
};

/// A bean. A control on its object lets keys find it.
class MatchChainItem : public Component,
                       public engine::PointerClickHandler,
                       public engine::SubmitHandler,
                       public engine::PointerEnterHandler,
                       public engine::BeginDragHandler,
                       public engine::DragHandler,
                       public engine::EndDragHandler,
                       public engine::SelectHandler {
public:
    Ref<engine::Image> image;
    Ref<Object> goMore;  ///< Shows on each bean of a stroke that brings one more.

    MatchChainItemType itemType;
    Ref<MatchChainLand> land;
    bool IsDone = false;  ///< Gathered: its place will be filled from above.

    bool IsSameType(const MatchChainItem& other) const { return itemType.type == other.itemType.type; }
    void Init(const MatchChainItemType&);
    void OnAdd(int place);  ///< To the stroke; the first place is 1.
    void OnRemove();        ///< From it.
    void SetToDone();

    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;
    void HandlePointerEnter(engine::PointerEvent&) override;
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override {}
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandleSelect(engine::PointerEvent&) override;
    DESCRIBE(MatchChainItem, (Component), (image, goMore))
};

/// Counts one kind.
class MatchChainTarget : public Component {
public:
    Ref<engine::Image> imgIcon, imgIconLight;  ///< The second one shines while something comes.
    Ref<Object> target;                        ///< Where it flies to.
    Ref<engine::Text> txtCount;
    Ref<engine::Slider> slider;
    Ref<engine::Machine> reachFSM;        ///< "FadeIn" once there is enough.
    Ref<Object> fxOnReach;                ///< Shows from then on.
    Ref<engine::Machine> fsmOnCollected;  ///< "Begin" when a stroke arrives.

    MatchChainItemType mType;
    int curCount = 0;
    int coming = 0;  ///< On their way.

    bool IsDone() const { return curCount >= mType.targetCount; }
    bool WillBeDone() const { return curCount + coming >= mType.targetCount; }
    void Init(const MatchChainItemType&);
    bool AddCount(int);  ///< True: now there is enough.
    void Shake() { PM_Extensions::SetState(fsmOnCollected, "Begin"); }
    void DoSetLightAlpha(float fadeTime, float alpha);

private:
    void RefreshCount();
    DESCRIBE(MatchChainTarget, (Component),
             (imgIcon, imgIconLight, target, txtCount, slider, reachFSM, fxOnReach, fsmOnCollected))
};

/// One more, for a long stroke: it pops up around the counter and flies after the others.
class MatchChainExtra : public Component {
public:
    Ref<engine::Image> imgIcon;
    QvTool::QvTweenParams scaleParam, moveParam;
    Ref<Object> fx;
    void Show(const MatchChainTarget&, std::function<void()> done);
    DESCRIBE(MatchChainExtra, (Component), (imgIcon, scaleParam, moveParam, fx))
};

class MatchChainManager : public PuzzlePanel<MatchChainManager> {
public:
    using PoolItem = PuzzleBoard<MatchChainItem>;
    using PoolLand = PuzzleBoard<MatchChainLand>;
    using PoolTarget = QvTool::MonoPool<MatchChainTarget>;
    using PoolExtra = PuzzleBoard<MatchChainExtra>;

    float closeVolume = 1, downVolume = 1;
    std::vector<QvTool::SoundReference> soundsOnChain;  ///< One for each bean of a stroke; the last one goes on and on.
    QvTool::SoundReference soundOnExtraCreate, soundOnEnterTarget, soundOnTargetReach;
    Ref<Object> puzzlePanel;  ///< Here the stroke is drawn.
    Ref<engine::Image> imgStartMark;
    PoolItem poolItem;
    PoolLand poolLand;
    PoolTarget poolTarget;  ///< In the order of the kinds.
    PoolExtra poolExtra;
    PuzzleBoard<engine::Image> poolCopy;  ///< What flies to a counter.
    Ref<engine::GridLayout> girdLand;

    std::vector<Ref<MatchChainItem>> list;  ///< The stroke.

    void InitConfig(engine::Asset<SObj_MatchChainConfig>, Finished);
    engine::Asset<SObj_MatchChainConfig> Config() const { return config; }
    float ItemSize() const { return girdLand->cell.x; }

    void OnEnterObj(MatchChainItem&);   ///< Begins the stroke, or ends it.
    void OnSubmitObj(MatchChainItem&);  ///< The same with a key, which may be held meanwhile.
    void OnBeginDragObj(MatchChainItem&);
    void OnHoverObj(MatchChainItem&);
    void OnEndDragObj();
    void CannelMarkItem();  ///< Nothing is gathered.
    DrawingHand hand;

    bool OnBackPrevious() override;
    void DoDefaultSelection() override { DoCenterSelection(poolItem); }
    void OnHelpOpen() override { CannelMarkItem(); }
    void OnWindwowDoClose() override { CannelMarkItem(); }
    float volumePercentOnClose() const override { return closeVolume; }
    float volumePercentOnDown() const override { return downVolume; }
    void SetUpDefaults() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    /// Strokes follow each other while the last one's beans still fly: each knows its own.
    struct Chain {
        Ref<MatchChainTarget> target;  // none: nobody counts them
        int count = 0, bonus = 0, step = 0;
        int arrivals = 0, shrunk = 0;
    };
    using Flying = std::shared_ptr<Chain>;

    void OnMarkStartItem(MatchChainItem&);
    void OnLetGo();
    void AddTile(MatchChainItem&);
    bool Check(MatchChainItem&);
    void CreateArrow();
    void ClearStroke();
    void EndStroke();

    void LayBoard();
    void LayTargets();

    void OnMatchItems();
    void Gather(MatchChainItem&, float delay, const Flying&);
    void FlyToTarget(const MatchChainItem&, float delay, const Flying&);
    void PieceArrives(const Flying&);
    void ExtraArrives(const Flying&, Ref<MatchChainExtra>);
    void TellArrival(bool isFull);
    void CheckChain(const Flying&);
    void ChechFinish();

    void Fill();
    int Raise(MatchChainLand& gap, const std::function<void()>& arrived);

    engine::Asset<SObj_MatchChainConfig> config;
    std::map<int, Ref<MatchChainTarget>> dictTargets;  // by the number of their kind
    std::vector<Ref<Object>> recycle;                  // what joins the beans of the stroke
    bool isKeyHeld = false;                            // the one that has begun the stroke
    bool playOther = true;                             // a full counter is heard alone
    DESCRIBE(MatchChainManager, (PuzzlePanel<MatchChainManager>),
             (closeVolume, downVolume, soundsOnChain, soundOnExtraCreate, soundOnEnterTarget, soundOnTargetReach,
              puzzlePanel, imgStartMark, poolItem, poolLand, poolTarget, poolExtra, poolCopy, girdLand, CannelMarkItem))
};

class TapOpenMatchChain : public TapOpenPanelBase<MatchChainManager> {
public:
    engine::Asset<SObj_MatchChainConfig> config;
    void OnClickOpenPanel() override { curPanel->InitConfig(config, Finish()); }
    DESCRIBE(TapOpenMatchChain, (TapOpenPanelBase<MatchChainManager>), (config))
};

}  // namespace Puzzle
