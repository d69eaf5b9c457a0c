#pragma once
#include "engine/ui/image.h"
#include "puzzles/framework/carrying.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"

/// New tea comes in bricks of all shapes. They are packed into a tin until no gap is left.
namespace Puzzle {

struct SortTeaElement : BaseElement {
    bool isEmpty = false;  ///< Something else lies there already; no brick is needed.
    DESCRIBE(SortTeaElement, (BaseElement), (isEmpty))
};

/// In its map each letter is a brick, and "#" is filled already; a blank doesn't belong to the tin:
///     {"Puzzle.SObj_SortTeaLevel": {"map": ["b#a",
///                                           "bba"]}}
/// The first letter of the alphabet has the panel's first kind of tea, unless `mergedElements` says otherwise.
class SObj_SortTeaLevel : public SObj_PanelGridOf<SortTeaElement, class SortTeaCtrl> {
public:
    using Element = SortTeaElement;

    /// A brick. Its shape is that of the cells which it covers in the packed tin.
    struct MergedElements {
        std::vector<int> idsElements;
        int indexSprite = 0;   ///< The kind of tea.
        engine::Colour color;  ///< Of the paper beneath it.
        DESCRIBE(MergedElements, (), (idsElements, indexSprite, color))
    };
    int rotate = 0;  ///< Degrees by which tin and bricks are turned. What is printed on them stays upright.
    std::vector<MergedElements> mergedElements;

    Cells GetElements(const MergedElements&);

protected:
    std::string_view Marks() const override { return "#abcdefghijklmnopqrstuvwxyz"; }
    void OnMark(Element&, const std::string& mark) override;
    void OnFlipElementsDone(bool rowFlip, bool colFlip) override;
    using Base = SObj_PanelGridOf<SortTeaElement, class SortTeaCtrl>;
    DESCRIBE(SObj_SortTeaLevel, (Base), (rotate, mergedElements))
};

/// A turned board would leave its bricks behind: its `tableRandom` only mirrors.
using SObj_RandomSortTeaLevel = PuzzleRandomGridConfig<SObj_SortTeaLevel>;

/// A slot of the tin, or one cell of a brick.
class SortTeaItem : public PuzzleItemBase<SortTeaElement> {
public:
    Ref<Object> parent;  ///< All that is seen of it.
    Ref<engine::Image> imgIcon, imgSlot, imgSelected;
    bool IsPlace = false;  ///< A brick lies there.

    bool IsFinished() const { return !curElement || curElement->isEmpty || IsPlace; }
    void SetPlace(bool);
    void SetLighting(bool);
    void ShowRefused();         ///< It turns red for a moment: there was no room for it.
    void OnRefresh() override;  ///< As a slot.
    void RefreshToMerged(Ref<SortTeaElement>, const SObj_SortTeaLevel::MergedElements&);

private:
    void ShowIcon(std::shared_ptr<engine::Sprite>);
    engine::Colour paper;  // of the brick
    DESCRIBE(SortTeaItem, (PuzzleItemBase<SortTeaElement>), (parent, imgIcon, imgSlot, imgSelected))
};

/// A brick. It belongs to its holder, wherever it lies.
class SortTeaMergedItem : public CarryingView<SortTeaMergedItem, class SortTeaCtrl, Component> {
public:
    QvTool::MonoPool<SortTeaItem> itemPool;      ///< Its cells.
    std::vector<Ref<SortTeaItem>> lastRayItems;  ///< The slots that it covers.

    void Refresh(SObj_SortTeaLevel&, const SObj_SortTeaLevel::MergedElements&);
    int Count() const { return itemPool.CurSpawnCount(); }
    engine::Vec3 Offset(int cell) const;  ///< From its middle to that cell, at full size.
    int NearestCell(engine::Vec2 place) const;
    void Cover(std::vector<Ref<SortTeaItem>> slots);  ///< Leaves those that it has covered before.
    void SetSelected(bool);
    void SetUpDefaults() override { piece = object(); }

private:
    using Base = CarryingView<SortTeaMergedItem, class SortTeaCtrl, Component>;
    DESCRIBE(SortTeaMergedItem, (Base), (itemPool))
};

using SortTeaGridPanel = PuzzleGridPanel<class SortTeaCtrl, SObj_SortTeaLevel, SortTeaElement, SortTeaItem>;
using SortTeaPanel = CarryingPanel<SortTeaGridPanel, SortTeaMergedItem>;
class SortTeaCtrl : public SortTeaPanel, public engine::PointerClickHandler {
public:
    struct MergedItemPool : QvTool::MonoPool<SortTeaMergedItem> {
        bool UseSource() const override { return false; }
    };
    MergedItemPool mergedItemPool;
    std::vector<Ref<Object>> mergeMustPoses;                 ///< Holders of bricks. These are taken first,
    std::vector<Ref<Object>> mergePoses, mergePoses2;        ///< then these in turn.
    float scaleIdleItem = 0.7f;                              ///< Of a brick in its holder.
    std::shared_ptr<engine::Sprite> sprSlot, sprSlot2;       ///< Like a chessboard.
    std::shared_ptr<engine::Sprite> sprSlotEmpty;            ///< Under what is filled already,
    std::vector<std::shared_ptr<engine::Sprite>> emptySprs;  ///< and with what.
    std::vector<std::shared_ptr<engine::Sprite>> sprsItem;   ///< Kinds of tea.
    engine::Colour colourLit{0, 1, 0, 1};                    ///< Of free slots under a carried brick.
    engine::Colour colourRefused{1, 0.3f, 0.2f, 1};          ///< Of its cells for which there was no room.
    QvTool::SoundReference soundLevelPass;
    Ref<engine::Machine> fsmDisplay;  ///< "LevelDone" closes a tin, "LevelClear" the last one; both call back.

    SortTeaCtrl();
    std::shared_ptr<engine::Sprite> GetSprite(int kind) const;
    Views ContainsItems(const SortTeaMergedItem&, engine::Vec3 at) const;  ///< Free slots under it, if it lay there.
    void CheckDrop();                                                      ///< Packs what is in the hand, if it fits.

    bool CanPickUp(const SortTeaMergedItem&) const override { return true; }
    bool CanDrop(const SortTeaMergedItem&) const override { return true; }
    void OnDrop(SortTeaMergedItem&) override { CheckDrop(); }  ///< Whichever brick lies beneath.
    void OnLetGo(SortTeaMergedItem&) override;
    void OnAllAtRest() override;
    void OnPickUpItem(SortTeaMergedItem&, engine::Vec2 pointer) override;
    void OnSelect(SortTeaMergedItem&) override;
    void OnKeyboardMouse() override;
    bool OnBackPrevious() override { return IsDragged() || SortTeaPanel::OnBackPrevious(); }
    bool NavigateIsContinuous() const override { return false; }
    void OnNavigate(engine::Vec2 direction) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void DoDefaultSelection() override { PuzzlePanelBase::DoRecentSelection(mergedItemPool); }

    void OnLoadLevel() override;
    void OnLateUpdate() override;
    void LevelPass() override { soundLevelPass.Play(); }
    void LevelPassWithFlow(Level next) override;
    void LevelsFinish() override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().SortTeaLevel.Get(); }

private:
    void LayPieces();
    Ref<SortTeaItem> SlotAt(engine::Vec2 place) const;
    Ref<SortTeaItem> FreeSlotAt(engine::Vec2 place) const;
    bool Fits(const SortTeaMergedItem&, engine::Vec3 at) const;
    void PlaceItem(SortTeaMergedItem&, engine::Vec3 at);
    void ShowWhyNot(const SortTeaMergedItem&, engine::Vec3 at);
    void StepTo(engine::Vec3 wanted);
    bool IsPacked() const;
    void CheckFinish();
    void SetSelectItem(Ref<SortTeaMergedItem>);

    Ref<SortTeaMergedItem> curSelectItem;
    Views curLightingItem;
    int touchedCell = 0;     // of the brick in the hand
    engine::Vec3 steppedTo;  // by keys
    DESCRIBE(SortTeaCtrl, (SortTeaPanel),
             (mergedItemPool, mergeMustPoses, mergePoses, mergePoses2, scaleIdleItem, sprSlot, sprSlot2, sprSlotEmpty,
              emptySprs, sprsItem, colourLit, colourRefused, soundLevelPass, fsmDisplay))
};

/// The frame around the tin, which is as large as the level wants it. Its parts grow from the middle to both sides.
class SortTeaBoxCover : public Component {
public:
    Ref<engine::UIRect> target, parent;  ///< What it surrounds, and the frame: by default its own rectangle.
    std::vector<Ref<engine::UIRect>> verRts, horRts;  ///< Parts that grow upright, and across.
    engine::Vec2 defaultSize{706, 774};               ///< Of the frame for which they were drawn.
    engine::Vec2 offset;                              ///< How much larger the frame is than its target.

    void ResetSize() { parent->SetSize(defaultSize); }
    void SetOffset() { offset = parent->Size() - target->Size(); }  ///< As both are now.

    void OnCreate() override;
    void OnLateUpdate() override;
    void SetUpDefaults() override { parent = object().Get<engine::UIRect>(); }

private:
    std::vector<float> heights, widths;  // as drawn
    engine::Vec2 preSize;
    DESCRIBE(SortTeaBoxCover, (Component), (target, parent, verRts, horRts, defaultSize, offset, ResetSize, SetOffset))
};

}  // namespace Puzzle
