/*
 * Runs a puzzle in which the player draws a stroke over neighbouring beans of one type. Pointer,
 * key and gamepad events on a bean go to MatchChainManager, which keeps the stroke in list and its
 * arrows in recycle; the two must grow and shrink together. A stroke that reaches the limit is
 * gathered: copies of the beans fly to a counter while the beans themselves shrink and become
 * gaps. Fill then closes the gaps from above, pass by pass, and hands the board back. The game is
 * finished when all counters are full.
 */
#include "puzzles/match_chain.h"

#include "engine/names/register.h"
#include "engine/ui/navigation.h"
#include "input/mode_listeners.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using namespace QvTool::QvTweenExtension;
using engine::PointerEvent, engine::Vec3, QvTool::QvCurveType;

namespace Puzzle {

REGISTER(Puzzle::SObj_MatchChainConfig)
REGISTER(Puzzle::MatchChainLand)
REGISTER(Puzzle::MatchChainItem)
REGISTER(Puzzle::MatchChainTarget)
REGISTER(Puzzle::MatchChainExtra)
REGISTER(Puzzle::MatchChainManager)
ALIAS(Puzzle::MatchChainManager, "group", cursorGroup)
REGISTER(Puzzle::TapOpenMatchChain)

static constexpr float slide = 0.2f;  // seconds, for a bean that slides down or grows
// The depth stays at 1, so only width and height shrink.
static constexpr Vec3 gone{0, 0, 1}, whole{1, 1, 1};

static constexpr LogSwitch MatchChainLog{"MatchChainLog", "MatchChain - "};

// ---- the rules ------------------------------------------------------------------------------------------------------

const MatchChainItemType& SObj_MatchChainConfig::GetRandomItem() const {
    // The weights stand in the order of the table, so the index drawn from them is also the index
    // of the row.
    std::vector<float> weights;
    for (int i = 0; i < tableConfig.Count(); i++) weights.push_back(tableConfig[i].weight);
    return tableConfig[QvTools::Odds(weights)];
}

// An empty board has no chain, so at least one board is drawn. The limit on tries ends the loop
// for settings that hardly ever give a chain, and the last board is then taken as it is. Places
// run row by row: index = row * arrayWidth + column.
auto SObj_MatchChainConfig::DrawBoard() const -> Board {
    Board board;
    for (int tries = 0; tries < 1000 && !HasChain(board); tries++) {
        board.clear();
        for (int i = 0; i < arrayWidth * arrayHeight; i++) board.push_back(GetRandomItem());
    }
    return board;
}

bool SObj_MatchChainConfig::HasChain(const Board& board) const {
    for (int start = 0; start < int(board.size()); start++)
        if (std::vector way{start}; GoesOn(board, way)) return true;
    return false;
}

// Searches in depth and takes back each step that leads nowhere, so way is unchanged after a
// failure. The last place is copied into from, because push_back may move the contents of the
// vector.
bool SObj_MatchChainConfig::GoesOn(const Board& board, std::vector<int>& way) const {
    if (int(way.size()) >= limit) return true;
    for (int from = way.back(), to = 0; to < int(board.size()); to++) {
        // Rows and columns are compared apart, so the edge of the board is no bridge. With a width
        // of 5, places 7 (row 1, column 2) and 13 (row 2, column 3) touch at a corner and count; 9
        // and 10 follow each other but lie four columns apart. The place itself passes this test
        // and is refused by Contains.
        bool isBeside =
            std::abs(to / arrayWidth - from / arrayWidth) <= 1 && std::abs(to % arrayWidth - from % arrayWidth) <= 1;
        bool isAlike = board[std::size_t(to)].type == board[std::size_t(from)].type;
        if (!isBeside || !isAlike || Contains(way, to)) continue;
        way.push_back(to);
        if (GoesOn(board, way)) return true;
        way.pop_back();
    }
    return false;
}

// Corners count as beside, and so does the land itself; Check sorts that case out by the place in
// the list.
bool MatchChainLand::IsBeside(const MatchChainLand& other) const {
    return std::abs(row - other.row) <= 1 && std::abs(column - other.column) <= 1;
}

// ---- a bean ---------------------------------------------------------------------------------------------------------

static MatchChainManager& MatchChain() { return *MatchChainManager::instance(); }

// Serves both a new board and a gap that is used again. OnRemove wipes the light, the tint and the
// trace that SetToDone may have left, and it needs the new itemType to be set first.
void MatchChainItem::Init(const MatchChainItemType& type) {
    itemType = type;
    IsDone = false;
    OnRemove();
}
// The place counts from 1 and is the length of the stroke with this bean. AddTile has put the bean
// into the list already, so if the selection below comes back through HandleSelect as a hover,
// Check finds it last in the list and adds nothing.
void MatchChainItem::OnAdd(int place) {
    Show(goMore, itemType.BringsMore(place));
    if (itemType.sprLight)
        image->sprite = itemType.sprLight;
    else
        image->colour = MatchChain().Config()->colOnSelected;
    SetToSelection(Ref(*this));
}
void MatchChainItem::OnRemove() {
    Show(goMore, false);
    image->sprite = itemType.sprite;
    image->colour = {};
}
void MatchChainItem::SetToDone() {
    IsDone = true;
    Show(goMore, false);
    if (auto trace = MatchChain().Config()->sprEffectOnConnected) image->sprite = trace;
}

void MatchChainItem::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0 && MatchChain().hand.Is(event)) MatchChain().OnEnterObj(*this);
}
void MatchChainItem::HandleSubmit(PointerEvent&) { MatchChain().OnSubmitObj(*this); }
void MatchChainItem::HandlePointerEnter(PointerEvent& event) {
    if (MatchChain().hand.Is(event)) MatchChain().OnHoverObj(*this);
}
/// By now the pointer may be on the next bean, and has entered it before there was a stroke.
void MatchChainItem::HandleBeginDrag(PointerEvent& event) {
    if (event.button != 0 || !MatchChain().hand.Is(event)) return;
    MatchChain().hand.Draw(event);
    MatchChain().OnBeginDragObj(*this);
    // There may be nothing under the pointer, or something that is no bean. If it is still the
    // pressed bean, Check turns it down.
    auto next = event.hit.object ? event.hit.object->Get<MatchChainItem>() : nullptr;
    if (next) MatchChain().OnHoverObj(*next);
}
void MatchChainItem::HandleEndDrag(PointerEvent& event) {
    if (event.button != 0 || !MatchChain().hand.Is(event)) return;
    MatchChain().hand.Lift();
    MatchChain().OnEndDragObj();
}
void MatchChainItem::HandleSelect(PointerEvent&) {
    MatchChain().OnSelectItemWithGamePad(*this, false);
    // When navigation leads, a step onto a bean counts as a hover, so a stroke can be drawn by
    // steps.
    if (engine::navigation.leads) MatchChain().OnHoverObj(*this);
}

// ---- a counter ------------------------------------------------------------------------------------------------------

void MatchChainTarget::Init(const MatchChainItemType& type) {
    mType = type;
    curCount = coming = 0;
    imgIcon->sprite = type.sprite;
    if (imgIconLight) imgIconLight->sprite = type.sprLight;
    SetAlpha(imgIconLight, 0);
    Show(fxOnReach, false);
    if (slider) slider->least = 0, slider->most = float(type.targetCount);
    RefreshCount();
}

// True only for the call that fills the counter, so the effect and the sound of a full counter
// come once. Counting goes on after that.
bool MatchChainTarget::AddCount(int count) {
    bool wasDone = IsDone();
    curCount += count;
    RefreshCount();
    if (wasDone || !IsDone()) return false;
    Show(fxOnReach, true);
    PM_Extensions::SetState(reachFSM, "FadeIn");
    return true;
}

void MatchChainTarget::RefreshCount() {
    // Only the display is capped: 12 gathered of 10 reads 10/10, while curCount stays 12.
    int shown = std::min(curCount, mType.targetCount);
    SetText(txtCount, fmt::format("{}/{}", shown, mType.targetCount));
    if (slider) slider->Set(float(shown));
}

void MatchChainTarget::DoSetLightAlpha(float fadeTime, float alpha) {
    if (imgIconLight)
        Fade(imgIconLight, imgIconLight->colour.a, alpha, {fadeTime, true, true},
             [this](float now) { SetAlpha(imgIconLight, now); }, {});
}

void MatchChainExtra::Show(const MatchChainTarget& target, std::function<void()> done) {
    object().SetPosition(target.object().Position());
    // The extra appears at a random spot around the counter, at most 100 units away on each axis,
    // and flies from there to the counter's target.
    object().SetLocalPosition(object().LocalPosition() + Vec3(engine::random.InDisc() * 100));
    imgIcon->sprite = target.imgIcon->sprite;
    QvScale(imgIcon->object(), gone, whole, scaleParam);
    // Set at once, so that the icon isn't seen at full size before the tween takes hold.
    imgIcon->object().SetLocalScale(gone);
    QvMoveTo(object(), target.target->Position(), moveParam, true, std::move(done));
    // Written with its full name, because the member Show hides the helper of the same name.
    QvTool::QvExtension::Show(fx, true);
}

// ---- a game begins --------------------------------------------------------------------------------------------------

void MatchChainManager::SetUpDefaults() {
    PuzzlePanel::SetUpDefaults();
    girdLand = object().GetBelow<engine::GridLayout>(engine::Search::All);
    poolLand.item01 = object().GetBelow<MatchChainLand>(engine::Search::All);
    poolItem.item01 = object().GetBelow<MatchChainItem>(engine::Search::All);
    poolTarget.item01 = object().GetBelow<MatchChainTarget>(engine::Search::All);
    poolExtra.item01 = object().GetBelow<MatchChainExtra>(engine::Search::All);
}

/// The last game may have been left in the middle of a stroke.
void MatchChainManager::InitConfig(engine::Asset<SObj_MatchChainConfig> toPlay, Finished finished) {
    BeginLoad();
    onComplete = std::move(finished);
    config = std::move(toPlay);
    // The beans are not told, as LayBoard runs Init on those it lays and that resets their look.
    // The arrows and the start mark are left to ClearStroke.
    list.clear();
    hand.Lift();
    ClearStroke();
    poolCopy.PutAway();
    poolExtra.PutAway();
    LayBoard();
    LayTargets();
    playOther = true;
}

void MatchChainManager::LayBoard() {
    poolLand.Lay(girdLand, config->arrayHeight, config->arrayWidth, [](MatchChainLand& land, int row, int column) {
        land.row = row;
        land.column = column;
    });
    poolItem.PutAway();
    // Lands and beans are matched by the same running index, so the lands must be laid row by row,
    // as DrawBoard counts. Land and bean point at each other; Raise keeps both sides in step when
    // beans move.
    for (int place = 0; auto& type : config->DrawBoard()) {
        auto land = poolLand.GetItemSafe(place);
        auto item = poolItem.GetItem(place++);
        item->Init(type);
        item->land = land;
        land->item = item;
        item->object().Get<engine::UIRect>()->SetSize(girdLand->cell);
        item->object().SetPosition(land->object().Position());
    }
}

// Types without a condition get no counter. Their beans can still be gathered, but OnMatchItems
// finds no entry for them in dictTargets, and they vanish uncounted.
void MatchChainManager::LayTargets() {
    poolTarget.HideAll();
    dictTargets.clear();
    for (int kind = 0; kind < config->tableConfig.Count(); kind++) {
        auto& type = config->tableConfig[kind];
        if (!type.HasCondition()) continue;
        auto target = poolTarget.GetItem(kind);
        target->Init(type);
        dictTargets[type.type] = target;
    }
}

// ---- the stroke -----------------------------------------------------------------------------------------------------

void MatchChainManager::OnEnterObj(MatchChainItem& item) {
    if (!canInput()) return;
    // A second tap ends the stroke, whichever bean it hits.
    if (!list.empty()) return EndStroke();
    MatchChainLog("Start With Click {}", item.object().name);
    OnMarkStartItem(item);
}
void MatchChainManager::OnSubmitObj(MatchChainItem& item) {
    bool begins = list.empty();
    OnEnterObj(item);
    // Set after OnEnterObj, since OnMarkStartItem clears it. It holds only if this very press
    // began the stroke, not if it ended one.
    isKeyHeld = begins && !list.empty();
}
/// A tap may have begun a stroke elsewhere: that one is forgotten.
void MatchChainManager::OnBeginDragObj(MatchChainItem& item) {
    // A drag that starts on a bean of the present stroke keeps that stroke and carries it on.
    if (!Contains(list, item)) CannelMarkItem();
    if (!canInput() || !list.empty()) return;
    MatchChainLog("Start With drag {}", item.object().name);
    OnMarkStartItem(item);
}
void MatchChainManager::OnHoverObj(MatchChainItem& item) {
    // Check does more than answer: it may also take the last bean off the stroke.
    if (canInput() && !list.empty() && Check(item)) AddTile(item);
}
void MatchChainManager::OnEndDragObj() {
    if (!canInput() || list.empty()) return;
    PlayPointerUpSound();
    EndStroke();
}

void MatchChainManager::OnMarkStartItem(MatchChainItem& item) {
    MatchChainLog("Start Mark {}", item.object().name);
    isKeyHeld = false;
    AddTile(item);
    imgStartMark->object().SetPosition(item.object().Position());
    imgStartMark->SetEnabled(true);
    DoPressDown(InRound([this] { OnLetGo(); }));
}

/// Beside the beans. A key that has begun the stroke is let go there, too: held on the way, it ends the stroke.
void MatchChainManager::OnLetGo() {
    // The flag is used up by the first release. With two or more beans that release ends the
    // stroke; with one it stays open, so a key can be tapped to begin, the stroke led on by steps,
    // and ended by the next press. A release without the flag cancels.
    if (!std::exchange(isKeyHeld, false)) return CannelMarkItem();
    if (list.size() > 1) EndStroke();
}

void MatchChainManager::AddTile(MatchChainItem& item) {
    list.push_back(item);
    item.OnAdd(int(list.size()));
    // The sound climbs with the stroke and stays on the last one: with three sounds, the second
    // bean plays index 1 and the fifth plays index 2.
    if (soundsOnChain.empty())
        PlayPointerDownSound();
    else
        soundsOnChain[std::min(list.size(), soundsOnChain.size()) - 1].Play(downVolume);
    CreateArrow();
}

/// Whether the stroke goes on there. On the way it came, it loses its last bean.
bool MatchChainManager::Check(MatchChainItem& item) {
    auto& last = *list.back();
    if (!last.land->IsBeside(*item.land) || !last.IsSameType(item)) return false;
    int place = IndexOf(list, item);
    if (place < 0) return true;
    // In a stroke A, B, C, going back to B finds place 1 = 3 - 2, so C is dropped together with
    // its arrow. The answer is still false, because B is in the list already. There is one arrow
    // fewer than beans, so recycle can't be empty here.
    if (place != int(list.size()) - 2) return false;
    last.OnRemove();
    list.pop_back();
    engine::world.Destroy(*recycle.back());
    recycle.pop_back();
    return false;
}

void MatchChainManager::CreateArrow() {
    if (list.size() < 2) return;
    auto &from = *list[list.size() - 2]->land, &to = *list.back()->land;
    // Rows count downwards, hence the swapped order for up. A step from row 2, column 1 to row 1,
    // column 2 gives right 1 and up 1: an angle of 45 degrees and a length of about 1.41 *
    // ItemSize() + 6, centred between both lands.
    float right = float(to.column - from.column), up = float(from.row - to.row);
    auto arrow = QvTools::AddGameObj(puzzlePanel, config->arrowTemplate);
    arrow->SetPosition((from.object().Position() + to.object().Position()) * 0.5f);
    arrow->SetLocalAngle(engine::Degrees(std::atan2(up, right)));
    arrow->Get<engine::UIRect>()->SetSize({std::hypot(right, up) * ItemSize() + 6, ItemSize()});
    recycle.push_back(arrow);
}

// Leaves list alone; each caller has to empty it, or arrows and beans no longer match.
void MatchChainManager::ClearStroke() {
    for (auto& arrow : std::exchange(recycle, {})) engine::world.Destroy(*arrow);
    imgStartMark->SetEnabled(false);
    DoPickDown();
}

void MatchChainManager::CannelMarkItem() {
    if (list.empty()) return;
    for (auto& item : std::exchange(list, {})) item->OnRemove();
    ClearStroke();
}
bool MatchChainManager::OnBackPrevious() {
    // Read before the stroke is dropped, since CannelMarkItem empties the list.
    bool draws = !list.empty();
    CannelMarkItem();
    return draws;
}

void MatchChainManager::EndStroke() { int(list.size()) < config->limit ? CannelMarkItem() : OnMatchItems(); }

// ---- what it has gathered flies to its counter ----------------------------------------------------------------------

void MatchChainManager::OnMatchItems() {
    // Ready answers this at the end of Fill, when no gap is left.
    Busy();
    ClearStroke();
    auto gathered = std::exchange(list, {});
    auto& type = gathered.back()->itemType;
    // Shared by the callbacks of this stroke, which run long after this method has returned. Each
    // stroke has its own, so late arrivals are not mixed with those of the next.
    auto flying = std::make_shared<Chain>();
    flying->count = int(gathered.size());
    if (auto target = dictTargets.find(type.type); target != dictTargets.end()) {
        flying->target = target->second;
        flying->bonus = type.ClacExtra(flying->count);
        flying->step = type.extraCountWithCombo;
        // Everything on its way is announced at once, before the check for KeepOpen below. Five
        // beans with a bonus of 1 add 6, and each arrival takes one off again.
        flying->target->coming += flying->count + flying->bonus;
        playOther = true;
    }
    for (float delay = 0; auto& item : gathered) {
        Gather(*item, delay, flying);
        delay += 0.1f;
    }
    if (flying->target && std::ranges::all_of(dictTargets, [](auto& target) { return target.second->WillBeDone(); }))
        KeepOpen();
}

void MatchChainManager::Gather(MatchChainItem& item, float delay, const Flying& flying) {
    // Must come before SetToDone, which may change the sprite that the flying copy takes over.
    if (flying->target) FlyToTarget(item, delay, flying);
    item.SetToDone();
    QvScaleTo(item.image->object(), gone, slide, delay + 0.05f, QvCurveType::SineEaseOut, InRound([=, this] {
                  // Only the last bean to shrink starts the refill. It is gone 0.25 seconds after
                  // its delay and Fill follows 0.1 later, while its copy needs 0.5 to arrive, so
                  // the board already moves while pieces are still flying.
                  if (++flying->shrunk < flying->count) return;
                  StaticQvTimeCount::DoQvTimeCount(*this, 0.1f, InRound([this](float now, float sum) {
                      // The count reports on its way, too; only its end may call Fill.
                      if (now == sum) Fill();
                  }));
              }));
}

void MatchChainManager::FlyToTarget(const MatchChainItem& item, float delay, const Flying& flying) {
    auto copy = poolCopy.GetNextItem();
    copy->sprite = item.image->sprite;
    copy->colour = item.image->colour;
    copy->Area().SetSize(item.image->Area().Size());
    copy->object().SetPosition(item.object().Position());
    QvMoveTo(copy->object(), flying->target->target->Position(), 0.5f, delay, QvCurveType::QuadEaseIn,
             InRound([=, this] {
                 poolCopy.HideItem(copy);
                 PieceArrives(flying);
             }));
}

void MatchChainManager::PieceArrives(const Flying& flying) {
    auto& target = *flying->target;
    if (flying->arrivals++ == 0) {
        target.DoSetLightAlpha(0.2f, 1);
        target.Shake();
    }
    target.coming--;
    bool isFull = target.AddCount(1);
    // With a step of 3, a chain of 7 makes an extra at the third and the sixth arrival. The bonus
    // set in OnMatchItems must equal the number made here, because CheckChain waits until it is
    // down to zero.
    if (flying->step > 0 && flying->arrivals % flying->step == 0) {
        if (playOther) soundOnExtraCreate.Play();
        auto extra = poolExtra.GetNextItem();
        extra->Show(target, InRound([=, this] { ExtraArrives(flying, extra); }));
    }
    CheckChain(flying);
    TellArrival(isFull);
}

void MatchChainManager::ExtraArrives(const Flying& flying, Ref<MatchChainExtra> extra) {
    MatchChainLog("extra is {},moveGcCount is {},list count is {}", flying->bonus, flying->arrivals, flying->count);
    poolExtra.HideItem(extra);
    flying->bonus--;
    flying->target->coming--;
    TellArrival(flying->target->AddCount(1));
    CheckChain(flying);
}

void MatchChainManager::TellArrival(bool isFull) {
    if (!isFull || IsSealed()) {
        if (playOther) soundOnEnterTarget.Play();
        return;
    }
    // The other sounds are silent for 0.2 seconds, so that the one for a full counter stands out.
    // A new stroke with a counter turns them on again sooner.
    playOther = false;
    soundOnTargetReach.Play();
    Later(Seconds(0.2f), [this] { playOther = true; });
    MatchChainLog("Reach target!!");
}

void MatchChainManager::CheckChain(const Flying& flying) {
    // Extras may land after the last piece, so both conditions are needed; whichever arrives last
    // gets through.
    if (flying->arrivals < flying->count || flying->bonus > 0) return;
    ChechFinish();
    flying->target->DoSetLightAlpha(1, 0);
    MatchChainLog("Check Finish!");
}
void MatchChainManager::ChechFinish() {
    // With no counters at all this would be true, but it is reached only by way of a chain that
    // has one.
    if (std::ranges::all_of(dictTargets, [](auto& target) { return target.second->IsDone(); })) DoFinished();
}

// ---- the gaps are filled from above ---------------------------------------------------------------------------------

/// In each pass only the lowest gap of a column rises to the top, where something new grows out of it.
void MatchChainManager::Fill() {
    // Counts the beans under way in this pass. The last to arrive calls Fill again, until a pass
    // moves nothing.
    auto moving = std::make_shared<int>(0);
    auto arrived = InRound([this, moving] {
        if (--*moving == 0) Fill();
    });
    for (int column = 1; column <= poolLand.columes; column++) {
        // Row 1 is the top. With gaps in rows 2 and 4, this pass takes row 4; the other gap slides
        // down to row 3 with its neighbours and is taken in the next pass.
        int row = poolLand.rows;
        while (row >= 1 && !poolLand.At(row, column)->item->IsDone) row--;
        if (row >= 1) *moving += Raise(*poolLand.At(row, column), arrived);
    }
    if (*moving == 0) Ready();
}

/// Gives the number of beans that move.
int MatchChainManager::Raise(MatchChainLand& lowest, const std::function<void()>& arrived) {
    auto put = [](Ref<MatchChainItem> item, MatchChainLand& land) {
        item->land = land;
        land.item = item;
    };
    // Kept before the loop, which gives this land another bean.
    auto gap = lowest.item;
    // Goes upwards from the gap, so each land takes the bean above it before that one's land is
    // filled anew.
    for (int row = lowest.row; row > 1; row--) {
        auto& land = *poolLand.At(row, lowest.column);
        put(poolLand.At(row - 1, lowest.column)->item, land);
        QvMoveTo(land.item->object(), land.object().Position(), slide, arrived);
    }
    auto& top = *poolLand.At(1, lowest.column);
    put(gap, top);
    // The old gap becomes the new bean at the top. It was shrunk by Gather, so it is put in place
    // unseen and then grows.
    gap->object().SetPosition(top.object().Position());
    gap->Init(config->GetRandomItem());
    QvScaleTo(gap->image->object(), whole, slide, arrived);
    // A gap in row 4 moves four: three beans slide and one grows. In row 1 nothing slides, and
    // only the new one counts.
    return lowest.row;
}

// ---- the player's device: a stick moves the cursor, since steps lead to no corner -----------------------------------

void MatchChainManager::OnEnable() {
    PuzzlePanel::OnEnable();
    GameInput::InputModeSupport::EnableNavigateButton();
}
// The input mode is not bound to this panel, so what OnEnable has narrowed must be opened again
// here for whatever comes next.
void MatchChainManager::OnDisable() {
    PuzzlePanel::OnDisable();
    GameInput::InputModeSupport::EnableNavigateAll();
}

}  // namespace Puzzle
