/*
 * Deals the pieces of a picture at random onto a grid and ends the puzzle once each place holds
 * its own piece. LoadLevel gives each place a number and a drawn piece; a drop exchanges
 * curElement between two places, and IsWhole compares the two numbers everywhere. A winning drop
 * only calls KeepOpen: the finish waits for CheckLegal, which runs when all is at rest or the
 * panel is ready.
 */
#include "puzzles/jigsaw.h"

#include <numeric>

#include "engine/names/register.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

class TapOpenJigsawPanel : public TapOpenPanelBase<JigsawCtrl> {
public:
    engine::Asset<SObj_JigsawLevel> levelConfig;
    void OnClickOpenPanel() override { curPanel->LoadLevel(levelConfig, Finish()); }
    DESCRIBE(TapOpenJigsawPanel, (TapOpenPanelBase<JigsawCtrl>), (levelConfig))
};

REGISTER(Puzzle::SObj_JigsawLevel)
REGISTER(Puzzle::JigsawItem)
REGISTER(Puzzle::JigsawCtrl)
ALIAS(Puzzle::JigsawCtrl, "OnPointerUp", CannelItem)
REGISTER(Puzzle::TapOpenJigsawPanel)

static constexpr LogSwitch JigsawLog{"jigsawLog"};

std::shared_ptr<engine::Sprite> SObj_JigsawLevel::GetSprite(int ofRow, int ofColume) const {
    for (auto& piece : elements)
        if (piece.row == ofRow && piece.colume == ofColume) return piece.sprite;
    return nullptr;
}

// ---- a place --------------------------------------------------------------------------------------------------------

void JigsawItem::Init(int place, int piece) {
    sourceElement = place;
    if (imgEdge) imgEdge->colour.a = 1;
    Refresh(piece);
}
void JigsawItem::Refresh(int piece) {
    curElement = piece;
    auto& level = *JigsawCtrl::instance()->curLevel;
    // Pieces count from 0, rows and columns from 1: with 4 columns piece 6 belongs in row 6 / 4 +
    // 1 = 2, column 6 % 4 + 1 = 3.
    int row = piece / level.colume + 1, colume = piece % level.colume + 1;
    auto own = level.GetSprite(row, colume);
    imgSprite->sprite = own ? own : level.sprite;
    // A picture of its own is shown whole, which also clears the offset and scale of a cut piece
    // that lay here before.
    if (own) return SetImageOffserAndScale(*imgSprite, {}, {1, 1});
    SetImageOffserAndScale(*imgSprite, QvTools::CalcSpriteOffset(level.colume, level.row, colume, row),
                           QvTools::CalcSpriteScale(level.colume, level.row));
}

// ---- the picture ----------------------------------------------------------------------------------------------------

void JigsawCtrl::LoadLevel(engine::Asset<SObj_JigsawLevel> level, Finished complete) {
    BeginLoad();
    BeginCarrying();
    // Has to be set before the places are laid, as Init calls Refresh, which reads it.
    curLevel = std::move(level);
    onComplete = std::move(complete);
    std::vector<int> pieces(std::size_t(curLevel->SumCount()));
    std::iota(pieces.begin(), pieces.end(), 0);
    itemPool.Lay(grid, curLevel->row, curLevel->colume, [&](JigsawItem& view, int row, int colume) {
        view.Init((row - 1) * curLevel->colume + colume - 1, PopRandom(pieces));
    });
    SetSprite(imgWhole, curLevel->sprite);
    if (canvasGroup) canvasGroup->alpha = 0;
}
void JigsawCtrl::OnReady() {
    JigsawPanel::OnReady();
    // The draw may lay each piece right by chance, and then no drop is needed to finish.
    CheckLegal();
}

void JigsawCtrl::OnPickUpItem(JigsawItem& item, engine::Vec2 pointer) {
    JigsawLog("--- 拿起");
    JigsawPanel::OnPickUpItem(item, pointer);
}
void JigsawCtrl::FlyBack(JigsawItem& item) {
    JigsawLog(" --- 抬起");
    JigsawPanel::FlyBack(item);
}
void JigsawCtrl::OnDrop(JigsawItem& onto) {
    JigsawLog(" --- 放下替换");
    Swap(onto, &JigsawItem::curElement);
    if (IsWhole()) KeepOpen();
}

bool JigsawCtrl::IsWhole() const {
    // An empty list would count as whole, so a missing level is ruled out first.
    return curLevel && std::ranges::all_of(itemPool.GetActiveList(), [](auto& place) { return place->IsRight(); });
}

void JigsawCtrl::CheckLegal() {
    if (!IsWhole()) return;
    HideItemPadding();
    DoFinished();
}

void JigsawCtrl::HideItemPadding() {
    for (auto& view : itemPool.GetActiveList())
        if (view->imgEdge) FadeTo(view->imgEdge, 0.2f, 0);
}

void JigsawCtrl::SetUpDefaults() {
    JigsawPanel::SetUpDefaults();
    grid = object().GetBelow<engine::GridLayout>(engine::Search::All);
    itemPool.item01 = object().GetBelow<JigsawItem>(engine::Search::All);
}

}  // namespace Puzzle
