#pragma once
#include "animation/quick_tween.h"
#include "engine/ui/image.h"
#include "puzzles/framework/board.h"
#include "puzzles/framework/carrying.h"
#include "puzzles/framework/openers.h"
#include "tool_core/scene/component_reference.h"

/// A torn picture. Two pieces change places, until each lies in its own.
namespace Puzzle {

class SObj_JigsawLevel : public engine::DataAsset {
public:
    struct Element {
        int row = 1, colume = 1;  ///< Where it belongs.
        bool isStatic = false;    ///< For authors only.
        std::shared_ptr<engine::Sprite> sprite;
        DESCRIBE(Element, (), (row, colume, isStatic, sprite))
    };
    int row = 4, colume = 4;
    std::shared_ptr<engine::Sprite> sprite;  ///< Cut into as many pieces.
    std::vector<Element> elements;           ///< Pieces that have pictures of their own.

    int SumCount() const { return row * colume; }
    std::shared_ptr<engine::Sprite> GetSprite(int row, int colume) const;  ///< None: the piece is cut.
    DESCRIBE(SObj_JigsawLevel, (engine::DataAsset), (row, colume, sprite, elements))
};

class JigsawCtrl;

/// A place of the picture, and the piece that lies there.
class JigsawItem : public CarryingView<JigsawItem, JigsawCtrl, Component> {
public:
    Ref<engine::Image> imgSprite, imgEdge;  ///< The seam goes when the picture is whole.

    int curElement = 0;  ///< The piece: they go by their own places, row by row.

    void Refresh(int piece);
    bool IsRight() const { return curElement == sourceElement; }
    void Init(int place, int piece);

private:
    int sourceElement = 0;
    using Base = CarryingView<JigsawItem, JigsawCtrl, Component>;
    DESCRIBE(JigsawItem, (Base), (imgSprite, imgEdge))
};

using JigsawPanel = CarryingPanel<PuzzlePanel<JigsawCtrl>, JigsawItem>;
class JigsawCtrl : public JigsawPanel {
public:
    Ref<engine::GridLayout> grid;
    PuzzleBoard<JigsawItem> itemPool;
    Ref<engine::Image> imgWhole;           ///< The picture as it shall be.
    Ref<engine::CanvasGroup> canvasGroup;  ///< Each game begins unseen, until something fades this in; may be none.
    Ref<QvTool::UIImageReference> tmpDragImage;  ///< For authors only, as the next one.
    Ref<QvTool::QvQuickTween> tween;
    engine::Asset<SObj_JigsawLevel> curLevel;

    void LoadLevel(engine::Asset<SObj_JigsawLevel>, Finished complete);
    void HideItemPadding();  ///< The seams fade.
    bool CanPickUp(const JigsawItem&) const override { return true; }
    bool CanDrop(const JigsawItem&) const override { return true; }
    bool StaysOnItself() const override { return true; }
    void OnPickUpItem(JigsawItem&, engine::Vec2 pointer) override;
    void OnDrop(JigsawItem& onto) override;
    void OnAllAtRest() override { CheckLegal(); }
    void OnReady() override;
    void DoDefaultSelection() override { DoCenterSelection(itemPool); }
    void SetUpDefaults() override;

protected:
    void FlyBack(JigsawItem&) override;

private:
    bool IsWhole() const;
    void CheckLegal();
    DESCRIBE(JigsawCtrl, (JigsawPanel), (grid, itemPool, imgWhole, canvasGroup, tmpDragImage, tween, HideItemPadding))
};

}  // namespace Puzzle
