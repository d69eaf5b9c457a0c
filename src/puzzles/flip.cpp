/*
 * Runs a board of two-faced tiles from the tap to the next level. A tap asks the level which tiles
 * turn, works out at once whether that solves the board, and starts their turning. Each tile
 * reports when it lies still, and the last report leads to CheckLegal, which frees the input or
 * moves on. Tiles read their pictures and first faces from the panel's current level, so that has
 * to be set before they refresh.
 */
#include "puzzles/flip.h"

#include "animation/tween_starters.h"
#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "presentation/popup_blur.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using QvTool::QvTweenExtension::QvRotateTo;

namespace Puzzle {

/// From the scene, where the level may begin with random taps.
class TapOpenFlipPanel : public TapOpenPanelSingleLevel<FlipCtrl, SObj_FlipLevel> {
public:
    // The random taps change defaultForward, which tiles read when they refresh, so they come
    // before the panel opens.
    void OnClickOpenPanel() override {
        if (useRandomLevel) GetLevel()->InitRandom();
        TapOpenPanelSingleLevel::OnClickOpenPanel();
    }
    using Base = TapOpenPanelSingleLevel<FlipCtrl, SObj_FlipLevel>;
    DESCRIBE(TapOpenFlipPanel, (Base), ())
};
using TapOpenFlipPanel_Mini = TapOpenPanelLevels_Mini<FlipCtrl, SObj_FlipLevel, &PuzzleData::FlipLevel>;

REGISTER(Puzzle::SObj_FlipLevel)
REGISTER_NAMED("Puzzle.SObj_RandomFlipLevel", SObj_RandomFlipLevel)
REGISTER(Puzzle::FlipItem)
REGISTER(Puzzle::FlipCtrl)
ALIAS(Puzzle::FlipCtrl, "grid", gridLayout)
REGISTER(Puzzle::TapOpenFlipPanel)
REGISTER_NAMED("Puzzle.TapOpenFlipPanel_Mini", TapOpenFlipPanel_Mini)

// ---- the rules ------------------------------------------------------------------------------------------------------

auto SObj_FlipLevel::GetTurned(const Element& tapped) -> Cells {
    auto turned = GetAroundElements(tapped);
    turned.push_back(GetElementSafe(tapped.row, tapped.colume));
    return turned;
}

// Tapped tiles leave the list, because a second tap on the same one would undo the first; with 9
// tiles and a randomStep of 12 it stops after 9. The order of taps doesn't matter: on a board that
// was all fronts, tapping the same tiles again solves it.
void SObj_FlipLevel::InitRandom() {
    if (!useRandom || std::exchange(isInitRandom, true)) return;
    Cells left(elements.begin(), elements.end());
    for (int i = 0; i < randomStep && !left.empty(); i++) {
        auto tapped = PopRandom(left);
        LogSwitch("FlipLog")("Flip - 生成随机Step{}", tapped->ToLog());
        for (auto& tile : GetTurned(*tapped)) tile->defaultForward = !tile->defaultForward;
    }
}

// ---- a tile ---------------------------------------------------------------------------------------------------------

void FlipItem::OnRefresh() {
    object().Get<engine::Image>()->SetEnabled(bool(curElement));
    object().Get<engine::Selectable>()->interactable = bool(curElement);
    parent->SetActive(bool(curElement));
    if (!curElement) return;
    auto& level = *FlipCtrl::instance()->curLevel;
    Show(*imgSprite, curElement->sprite, level.forwardSprite);
    Show(*imgBgSpr, curElement->overriteBgSprite, level.defaultBackground);
    SetIsForward(curElement->defaultForward);
}

void FlipItem::Show(engine::Image& image, std::shared_ptr<engine::Sprite> own, std::shared_ptr<engine::Sprite> shared) {
    image.sprite = own ? own : shared;
    image.colour.a = image.sprite ? 1 : 0;
    // Views are used again, so a whole picture has to clear the offset and scale of a piece shown
    // before.
    if (own) return SetImageOffserAndScale(image, {}, {1, 1});
    int rows = FlipCtrl::instance()->curLevel->row, columes = FlipCtrl::instance()->curLevel->colume;
    SetImageOffserAndScale(image, QvTools::CalcSpriteOffset(columes, rows, Col(), Row()),
                           QvTools::CalcSpriteScale(columes, rows));
}

void FlipItem::SetIsForward(bool forward) {
    mForward = forward;
    imgSprite->SetEnabled(forward);
    imgBgSpr->SetEnabled(!forward);
}

// Two quarter turns of 0.25 seconds each: at 90 degrees the tile is edge-on, so the faces change
// places unseen. Up to that moment IsForward still tells the old face.
void FlipItem::ToggleRot() {
    auto panel = FlipCtrl::instance();
    auto turnTo = [this](float angle, auto then) {
        QvRotateTo(parent, {0, angle, 0}, 0.25f, QvTool::QvCurveType::Linear, 0, false, then);
    };
    turnTo(90, panel->InRound([=, this] {
        SetIsForward(!mForward);
        turnTo(0, panel->InRound([=] { panel->OnBackDone(); }));
    }));
}

void FlipItem::OnClick() { FlipCtrl::instance()->OnPointerClick(*this); }

// ---- the panel ------------------------------------------------------------------------------------------------------

void FlipCtrl::OnLoadLevel() {
    // The pool takes its pattern from here, so this comes before the base class loads the level.
    if (item01) itemPool.item01 = item01;
    FlipPanel::OnLoadLevel();
    if (topOverlay) topOverlay->SetSiblingIndex(int(topOverlay->Parent()->Children().size()) - 1);
    Busy();  // until it is clear that something is to be turned
    moveCount = curStep = 0;
    ShowSkipAfter(curLevel->skipWithStep, curStep);
}
void FlipCtrl::OnReady() {
    FlipPanel::OnReady();
    // A level may begin with all fronts showing; then it is passed without a tap.
    if (curLevel) CheckLegal();
}

void FlipCtrl::DoDefaultSelection() {
    auto tiles = itemPool.GetActiveList();
    std::erase_if(tiles, [](auto& tile) { return !tile->curElement; });
    QvTools::DoRecentSelection(tiles, GameInput::CursorCtrl::GetCursorPos());
}

void FlipCtrl::OnPointerClick(FlipItem& tapped) {
    if (!canInput()) return;
    auto turned = curLevel->GetTurned(*tapped.curElement);
    // Judged before anything turns: a tile ends on its front if it either shows the front now or
    // is turned, but not both. Back and turned is right, front and left alone is right, front and
    // turned is wrong.
    bool solves = std::ranges::all_of(
        itemPool.GetActiveList(), [&](auto& tile) { return tile->IsForward() != Contains(turned, tile->curElement); });
    solves ? Solved() : Busy();
    for (auto& tile : turned) GetItem(tile->row, tile->colume)->ToggleRot();
    // Each turning tile calls OnBackDone once: with five of them, the fifth call brings this to 0
    // and starts the check.
    moveCount = GetCount(turned);
    QvTool::SoundManager::PlayRangeSound(soundOnClickClip);
    ShowSkipAfter(curLevel->skipWithStep, ++curStep);
}

void FlipCtrl::ResetPopupEffect() { GameFlow::PopupSetCameraEffect::EnableDepthEffect(); }

/// The frame alone goes with a gamepad: a cursor would lie on the picture.
void FlipItem::HandleSelect(engine::PointerEvent&) {
    if (auto frame = FlipCtrl::instance()->selectedItem) frame->SetToTarget(Ref<Object>(object()));
}

void FlipCtrl::OnBackDone() {
    if (--moveCount == 0) CheckLegal();
}

// Runs once the board lies still, after loading or after a tap; for an unsolved board Ready ends
// what Busy began.
void FlipCtrl::CheckLegal() {
    bool isSolved = std::ranges::all_of(itemPool.GetActiveList(), [](auto& tile) { return tile->IsForward(); });
    if (!isSolved) return Ready();
    SetSelectionToNull();  // or a tile would stick out of the whole picture
    ToNextLevel();
}

}  // namespace Puzzle
