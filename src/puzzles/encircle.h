#pragma once
#include "animation/play_tween.h"
#include "engine/ui/image.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"

/// A cricket in the grass. Each tap puts a pot on a patch, then he hops on by the shortest way out. Fenced in, he is
/// caught.
namespace Puzzle {

struct EncircleElement : BaseElement_Hex {
    enum class ElementState { Null, Block };
    BOOST_DESCRIBE_NESTED_ENUM(ElementState, Null, Block)
    ElementState state = ElementState::Null;

    bool CanMove() const { return state == ElementState::Null; }
    DESCRIBE(EncircleElement, (BaseElement_Hex), (state))
};

/// In its map "#" is blocked from the start, "@" is where he begins, "." is free:
///     {"Puzzle.SObj_Encircle": {"map": ["....",
///                                       ".@#.",
///                                       "...."]}}
class SObj_Encircle : public SObj_BaseGrid_Hex<EncircleElement> {
public:
    using Element = EncircleElement;
    int startRow = 1, startCol = 1;
    bool completelySurrounded = true;  ///< Fenced in, he hops about until he can't; else he is caught at once.
    Cells bestList;                    ///< The shortest way out, from where he was to the edge; empty: there is none.

    Cell targetStartEle() { return GetElement(startRow, startCol); }
    /// `marks` are the patches that the player has blocked.
    bool IsFree(const Element&, const Cells& marks) const;
    Cells GetFreeAround(const Element&, const Cells& marks);
    const Cells& CalcBestWay(const Element& start, const Cells& marks);

protected:
    std::string_view Marks() const override { return ".#@"; }
    void OnMark(Element& cell, const std::string& mark) override;
    void OnFlipElementsDone(bool rowFlip, bool colFlip) override;
    void OnRatateDone(bool clockwise) override { ClacRotateRowCol(clockwise, startRow, startCol, true); }
    void OnInit() override {  ///< What no file speaks of is free.
        SObj_BaseGrid_Hex::OnInit();
        FillGaps();
    }
    DESCRIBE(SObj_Encircle, (SObj_BaseGrid_Hex<EncircleElement>), (startRow, startCol, completelySurrounded))
};

/// Mirrored, a board keeps its ways; a quarter turn makes other patches neighbours.
using SObj_RandomEncircle = PuzzleRandomGridConfig<SObj_Encircle>;

/// Every second row is moved to the right.
class HexLayout : public engine::GridLayout {
public:
    bool indentFirstRow = false;
    int indent = -1;  ///< By so much; below 0: by half a cell.
    void PlaceAcross() override;
    DESCRIBE(HexLayout, (engine::GridLayout), (indentFirstRow, indent))
};

class EncircleItem : public PuzzleItemBase<EncircleElement>,
                     public engine::SelectHandler,
                     public engine::PointerClickHandler,
                     public engine::SubmitHandler {
public:
    Ref<Object> goDang, goDi;  ///< On a patch that is blocked from the start, and on a free one.

    void OnRefresh() override;
    void HandleSelect(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent& event) override { HandlePointerClick(event); }
    DESCRIBE(EncircleItem, (PuzzleItemBase<EncircleElement>), (goDang, goDi))
};

/// What a tap puts down.
class EncircleBlock : public Component {
public:
    Ref<QvTool::QvPlayTween> playTween;
    Ref<engine::Image> imgIcon;
    void Play(std::shared_ptr<engine::Sprite>);
    DESCRIBE(EncircleBlock, (Component), (playTween, imgIcon))
};

/// A home for him; there is one for each level.
class EncircleJar : public Component {
public:
    Ref<Object> goOpen, goClose, goTopPos;
    Ref<engine::Machine> fsmOpen;  ///< "Begin" closes it.
    void SetStartState(bool open);
    void SetToDone();
    DESCRIBE(EncircleJar, (Component), (goOpen, goClose, goTopPos, fsmOpen))
};

using EncirclePanel = PuzzleGridPanel<class EncircleCtrl, SObj_Encircle, EncircleElement, EncircleItem>;
class EncircleCtrl : public EncirclePanel {
public:
    using PoolBlock = QvTool::MonoPool<EncircleBlock>;

    PoolBlock poolBlock;
    std::vector<std::shared_ptr<engine::Sprite>> sprsClicked;  ///< How blocks look, one of them for each tap.
    Ref<Object> target;                                        ///< The cricket; his picture looks up.
    Ref<Object> goFailed;                                      ///< Shown once he has got away.
    Ref<Component> verticalLayout;                             ///< For authors only, as the next one.
    QvTool::MonoPool<engine::LinearLayout> poolHor;
    std::vector<Ref<EncircleJar>> jars;
    int IndentedLeft = -1;  ///< How far every second row is moved to the right; below 0: by half a cell.
    /// "BeginLevel", "PlaceDown", "TargetMove", "LevelFailed" and "LevelDone". The game waits for the callbacks of the
    /// second and the last.
    Ref<engine::Machine> fsmCtrl;

    Ref<EncircleElement> targetEle;                     ///< Where he is.
    std::vector<Ref<EncircleElement>> curMarkElements;  ///< Blocked by the player.
    bool isFailed = false;                              ///< He got away.
    Finished onFailed;                                  ///< Whoever began the game hears of that.

    bool CanInput() const { return canInput() && !isFailed; }
    void OnClickEncircleItem(EncircleItem&);
    Ref<Object> GetJarTopPos() const { return curJar ? curJar->goTopPos : nullptr; }
    void CallJarClose() {
        if (curJar) curJar->SetToDone();
    }

    using EncirclePanel::BeginGame;
    void BeginGame(Levels, Finished, Finished onFailed);  ///< In the scene: each level has a jar.
    void BeginGame(Levels, Finished, int solved, LevelDone) override;
    void SetUpDefaults() override;
    void OnLoadLevel() override;
    void OnReady() override;
    void OnRestart() override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().EncircleLevel.Get(); }

private:
    void DrawJars(int count);
    void JoinRows();
    void ResetGame();
    void TargetRound();
    void Move(Ref<EncircleElement> to, bool escapes);
    bool IsCaught();
    void OnFailed();

    std::vector<Ref<EncircleJar>> curJars;  // in the order of the levels
    Ref<EncircleJar> curJar;
    std::optional<RestingView> restingTarget;
    DESCRIBE(EncircleCtrl, (EncirclePanel),
             (poolBlock, sprsClicked, target, goFailed, verticalLayout, poolHor, jars, IndentedLeft, fsmCtrl,
              GetJarTopPos, CallJarClose))
};

}  // namespace Puzzle
