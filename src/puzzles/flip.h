#pragma once
#include "engine/ui/image.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"

/// Tiles with two faces. A tap turns a tile over, and with it those beside it; the puzzle is solved when all show their
/// front and so make up a picture.
namespace Puzzle {

struct FlipElement : BaseElement {
    bool defaultForward = false;                               ///< The face that shows at first.
    bool isStatic = false;                                     ///< For authors only.
    std::shared_ptr<engine::Sprite> sprite, overriteBgSprite;  ///< Whole pictures of its own, in front and behind.
    DESCRIBE(FlipElement, (BaseElement), (defaultForward, isStatic, sprite, overriteBgSprite))
};

/// In its map "o" is a tile that shows its front, "#" one that has to be turned:
///     {"Puzzle.SObj_FlipLevel": {"map": ["o#o",
///                                        "###",
///                                        "o#o"], "forwardSprite": "flip/carp", "defaultBackground": "flip/night"}}
class SObj_FlipLevel : public SObj_BaseGridOf<FlipElement> {
public:
    using Element = FlipElement;
    std::shared_ptr<engine::Sprite> defaultBackground, forwardSprite;  ///< Cut into as many pieces as there are tiles.
    bool useRandom = false;                                            ///< Begins with random taps,
    bool randomOnOpen = false;                                         ///< For authors only.
    int randomStep = 4;                                                ///< so many of them, each on another tile.
    QvTool::EnableVariable<int> skipWithStep{10};                      ///< Taps until one may skip it.

    Cells GetTurned(const Element& tapped);  ///< All that a tap turns over.
    void InitRandom();                       ///< Once; later calls change nothing.

protected:
    std::string_view Marks() const override { return "o#"; }
    void OnMark(Element& tile, const std::string& mark) override { tile.defaultForward = mark == "o"; }

private:
    bool isInitRandom = false;
    DESCRIBE(SObj_FlipLevel, (SObj_BaseGridOf<FlipElement>),
             (defaultBackground, forwardSprite, useRandom, randomOnOpen, randomStep, skipWithStep))
};

using SObj_RandomFlipLevel = PuzzleRandomGridConfig<SObj_FlipLevel>;

/// A tile. Its button is wired to OnClick.
class FlipItem : public PuzzleItemBase<FlipElement>, public engine::SelectHandler {
public:
    Ref<engine::Image> imgSprite, imgBgSpr;  ///< Front and back,
    Ref<Object> parent;                      ///< and what turns with both of them.

    bool IsForward() const { return !curElement || mForward; }  ///< A gap never stands in the way.
    void ToggleRot();  ///< Turns it over, and tells the panel when it lies still again.
    void OnClick();
    void OnRefresh() override;
    void HandleSelect(engine::PointerEvent&) override;

private:
    /// Its own picture, or else its piece of the one that all tiles share.
    void Show(engine::Image&, std::shared_ptr<engine::Sprite> own, std::shared_ptr<engine::Sprite> shared);
    void SetIsForward(bool);
    bool mForward = false;
    DESCRIBE(FlipItem, (PuzzleItemBase<FlipElement>), (imgSprite, imgBgSpr, parent, OnClick))
};

using FlipPanel = PuzzleGridPanel<class FlipCtrl, SObj_FlipLevel, FlipElement, FlipItem>;
class FlipCtrl : public FlipPanel {
public:
    std::string soundOnClickClip;  ///< A group of sounds, one of them for each tap.
    Ref<FlipItem> item01;          ///< The pattern of all tiles; by default the first one.
    Ref<Object> topOverlay;        ///< Lies above them.

    void OnPointerClick(FlipItem& tapped);
    void OnBackDone();        ///< One tile lies still again.
    void ResetPopupEffect();  ///< The scene behind the window is blurred again.
    void OnLoadLevel() override;
    void OnReady() override;
    void PlayCloseSound() override {  ///< After a win it closes by itself, and quietly.
        if (!doFinished()) FlipPanel::PlayCloseSound();
    }
    void DoDefaultSelection() override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().FlipLevel.Get(); }

private:
    void CheckLegal();
    int moveCount = 0;  // tiles that are turning
    int curStep = 0;    // taps in this level
    DESCRIBE(FlipCtrl, (FlipPanel), (soundOnClickClip, item01, topOverlay, OnBackDone, ResetPopupEffect))
};

}  // namespace Puzzle
