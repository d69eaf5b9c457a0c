/*
 * Lays out a board of look-alike things with one odd one among them, judges clicks and leads on to
 * the next board. Loading picks the odd cell and its tint first; the items then ask the level for
 * their looks, and a click compares its cell with the odd one. From a click that settles the board
 * until new things lie there, input stays shut, and the display machines carry control onwards
 * through their callbacks. A game against time takes the same path; curFreeConfig, set only there,
 * turns on the branches for timer, bonus and penalty.
 */
#include "puzzles/spot_it.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "tool_core/colour_tools.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using engine::Colour, engine::Vec2;

namespace Puzzle {

REGISTER(Puzzle::SObj_SpotItLevel)
REGISTER(Puzzle::SObj_SpotItFree)
REGISTER(Puzzle::SpotItItem)
REGISTER(Puzzle::SpotItCtrl)
REGISTER(Puzzle::TapOpenSpotItPanel)
REGISTER(Puzzle::TapOpenSpotItPanel_Mini)

static constexpr LogSwitch SpotItLog{"SpotItLog"};

// ---- what lies on a board -------------------------------------------------------------------------------------------

static Colour WithOtherSaturation(Colour colour, const QvTool::RangeFloat& range) {
    // The sign is drawn apart from the amount: a range of 0.2 to 0.3 may give +0.25 or -0.25, but
    // nothing near 0, which would leave the odd one invisible.
    float change = range.GetValue();
    return ColorTools::AddSaturation(colour, QvTools::OddsByFloat(50) ? change : -change);
}

void SObj_SpotItLevel::InitRandomMap() {
    for (int i = 0; i < Count(); i++) GetIdWithIndex(i);  // makes the cells that it lacks
    // Rows and columns count from 1 and the upper bound is left out, hence the + 1: with 4 rows
    // the draw gives 1 to 4.
    curSpotElement = useRandomSpot ? GetElement(engine::random.Range(1, row + 1), engine::random.Range(1, colume + 1))
                                   : GetElementSafe(idSpot);
    if (useColor) curSpotColor = useRandomColor ? WithOtherSaturation(colorDefault, rangeColor) : colorSpot;
    if (curSpotElement) SpotItLog("Spot It cur spot element is {}", curSpotElement->ToLog2());
}

SpotItThemeSprites SObj_SpotItLevel::GetTheme() const {
    if (!prbPanel || !prbPanel->tableTheme || !prbPanel->tableTheme.Count()) return {};
    auto& themes = prbPanel->tableTheme;
    // An index outside the table falls back to the first theme: with 4 themes, both -1 and 4 give
    // row 0.
    return themes[indexTheme >= 0 && indexTheme < themes.Count() ? indexTheme : 0];
}

std::shared_ptr<engine::Sprite> SObj_SpotItLevel::GetSprite(const Element& element) const {
    auto theme = GetTheme();
    // The odd one is known by its address, so the element passed in has to be the board's own
    // cell, not a copy.
    return IsSpotElement(element) ? theme.GetSpotSpr() : theme.sprDefault;
}

Colour SObj_SpotItLevel::GetColor(const Element& element) const {
    if (!useColor) return {};
    return IsSpotElement(element) ? curSpotColor : colorDefault;
}

Vec2 SObj_SpotItLevel::GetCellSize() const {
    auto theme = GetTheme();
    auto& largest = theme.sprBg ? theme.sprBg : theme.sprDefault;
    return largest ? largest->size : Vec2{200, 200};
}

void SObj_SpotItFree::GetNextLevel(int levelIndex) {
    int inOrder = flowLevelData ? flowLevelData.Count() : 0;
    // With 2 rows in order, levels 0 and 1 take them; from level 2 on each is drawn by chance, and
    // the same row may come again.
    curLevel = levelIndex < inOrder ? flowLevelData[levelIndex]
                                    : rangeLevelData[engine::random.Range(0, rangeLevelData.Count())];
}

void SObj_SpotItFree::InitRandomMap() {
    // The drawn row is copied into the fields that the base class reads, so this has to happen
    // before its InitRandomMap makes the cells and tints the odd one.
    indexTheme = curLevel.indexTheme;
    row = curLevel.mapSize[0], colume = curLevel.mapSize[1];
    colorDefault = ColorTools::RandomHue(curLevel.colorDefault, 0.2f, 0.8f);
    rangeColor = curLevel.spotHRange;
    SObj_SpotItLevel::InitRandomMap();
}

// ---- one thing ------------------------------------------------------------------------------------------------------

void SpotItItem::OnClick() { SpotItCtrl::instance()->OnClickItem(*this); }
void SpotItItem::HandleSelect(engine::PointerEvent&) { SpotItCtrl::instance()->OnSelectItem(*this); }

/// Without a background, every second row lies the other way round.
void SpotItItem::OnRefresh() {
    auto& level = *SpotItCtrl::instance()->curLevel;
    auto background = level.GetTheme().sprBg;
    imgIcon->sprite = level.GetSprite(*curElement);
    imgIcon->colour = level.GetColor(*curElement);
    // Comes after the sprite is set, because the size is taken from it.
    imgIcon->SetNativeSize();
    imgIcon->object().SetLocalAngle(background || curElement->IsOddNumberRow() ? 0 : 180);
    imgBg->sprite = background;
    imgBg->SetEnabled(bool(background));
}

// ---- levels ---------------------------------------------------------------------------------------------------------

void SpotItCtrl::BeginGame(Levels series, Finished finished) {
    // IsFreeMode reads this, so it is cleared before anything is loaded; otherwise a series after
    // a timed game would take the timed branches.
    curFreeConfig = nullptr;
    if (levelSL) SetActive(levelSL, true);
    curWrongStep = 0;
    if (goSkip) SetActiveSafe(*goSkip, false);
    if (rtElementParent) rtElementParent->object().SetLocalPosition({});
    SpotItPanel::BeginGame(std::move(series), std::move(finished));
}

void SpotItCtrl::OnLoadLevel() {
    auto& level = *curLevel;
    // Goes before the panel's own loading, since the items ask for the odd cell and its colour
    // when they refresh.
    level.InitRandomMap();
    if (gridLayout) gridLayout->cell = level.GetCellSize();
    SpotItPanel::OnLoadLevel();
    Show(goNoBg, !level.GetTheme().sprBg);
    if (ratioScaler) ratioScaler->Refresh();
    Show(goFree, IsFreeMode());
    curSpotCount = 0;
}

/// The machine opens the board by itself, once the new things lie there.
void SpotItCtrl::Enter(Then load) {
    PM_Extensions::SetState(fsmCtrl, "NextLevel", InRound([=, this] {
                                load();
                                // Input stays shut after loading until OnLevelEnterDone opens it.
                                // The machine calls that at the end of its display; without a
                                // machine it is called here.
                                Busy();
                                if (!fsmCtrl) OnLevelEnterDone();
                            }));
}
void SpotItCtrl::LevelPassWithFlow(Level next) {
    Enter([this, next] { LoadLevel(next); });
}
void SpotItCtrl::OnLevelEnterDone() {
    // If the game has ended during the display, the board must not open again.
    if (doFinished()) return;
    Ready();
    // Who has clicked there doesn't take its frame for a sign at the next thing.
    needsSelection() ? DoDefaultSelection() : SetSelectionToNull();
}

// ---- a click --------------------------------------------------------------------------------------------------------

void SpotItCtrl::OnSelectItem(Ref<SpotItItem> item) {
    if (canInput()) OnSelectItemWithGamePad(*item, false);
}

void SpotItCtrl::OnClickItem(SpotItItem& item) {
    if (!canInput()) return;
    // Shuts input at once, so that a second click can't count while the first is being shown.
    // CheckFinish or OnLevelEnterDone opens it again.
    Busy();
    lastClickGoItem = item.object();
    if (curLevel->IsSpotElement(*item.curElement)) {
        if (IsFreeMode()) CorrectWithFree();
        PlayPointerDownSound();
        curSpotCount++;
        return CheckFinish();
    }
    SpotItLog("Spot It - found a wrong!");
    if (IsFreeMode()) WrongWithFree();
    PlayDisableSound();
    ShowOddOne();
    ShowAtTarget(fsmWrongClick,
                 [this] { PM_Extensions::SetState(fsmCtrl, "Wrong", InRound([this] { ReInitCurLevel(); })); });
    // The count goes back to 0 only in BeginGame, so wrong clicks add up over all levels of a
    // series.
    if (!IsFreeMode()) ShowSkipAfter(skipWithStep, ++curWrongStep);
}

/// So that the player sees what he was looking for, before everything is laid out anew.
void SpotItCtrl::ShowOddOne() {
    // The pool's list may hold items that are switched off, so only those that are on are looked
    // at.
    auto oddOne = std::ranges::find_if(
        itemPool.curList, [this](auto& item) { return item->IsOn() && curLevel->IsSpotElement(*item->curElement); });
    if (!fsmOddOne || oddOne == itemPool.curList.end()) return;
    PM_Extensions::SetGameObject(fsmOddOne, "target", (*oddOne)->object());
    PM_Extensions::SetState(fsmOddOne, "Begin");
}

void SpotItCtrl::ShowAtTarget(Ref<engine::Machine> machine, Then then) {
    PM_Extensions::SetGameObject(machine, "target", lastClickGoItem);
    PM_Extensions::SetState(machine, "Begin", InRound(std::move(then)));
}

void SpotItCtrl::CheckFinish() {
    // With a targetCount of 3, the first two finds only open input again, and the third passes the
    // level.
    if (curSpotCount < curLevel->targetCount) return Ready();
    if (!IsFreeMode()) Solved();
    ShowAtTarget(fsmCorrectClick, [this] { IsFreeMode() ? DoNextFreeLevel() : ToNextLevel(); });
}

void SpotItCtrl::ReInitCurLevel() {
    // A timed game loads the same row again without GetNextLevel, so the level number stays, while
    // hue and odd cell are drawn anew.
    IsFreeMode() ? LoadFreeLevel() : LoadLevel(curLevel);
    OnLevelEnterDone();
}

// ---- against time: the whole game is one round, so that a bonus runs on into the next level -------------------------

void SpotItCtrl::OnCreate() {
    SpotItPanel::OnCreate();
    if (timer) timer->onTimerDone.Add(*this, [this] { FreeGameDone(); });
}

void SpotItCtrl::BeginFreeModel(engine::Asset<SObj_SpotItFree> config) {
    BeginLoad();
    if (rtElementParent) rtElementParent->object().SetLocalPosition({});
    // Both refer to the same object, so OnLoadLevel reaches the timed game's InitRandomMap through
    // curLevel.
    curLevel = curFreeConfig = std::move(config);
    if (levelSL) SetActive(levelSL, false);
    if (goSkip) SetActiveSafe(*goSkip, false);
    curFreeLevelIndex = 0;
    bestBefore = PuzzleData::instance().SpotItHighLevel;
    curFreeConfig->GetNextLevel(0);
    LoadFreeLevel();
    timer->SetMaxTime(curFreeConfig->startTime);
    // The timer counts time used, not time left: a bonus is therefore added as a negative number
    // and a penalty as a positive one.
    timer->SetCurTime(0);
    for (auto& bar : {sldAdd, sldSub})
        if (bar) bar->most = curFreeConfig->startTime;
    timeSpeed = 1;
}

void SpotItCtrl::LoadFreeLevel() {
    OnLoadLevel();
    SpotItLog("SpotIt 元素值为 ({}, {}) 当前数量 {}", curLevel->row, curLevel->colume, itemPool.CurSpawnCount());
    onFreeLevelNum.Raise(curFreeLevelIndex + 1);
}

void SpotItCtrl::DoNextFreeLevel() {
    // The index is raised first: after the first board it is 1, which is both the number of levels
    // passed and the index of the next.
    curFreeConfig->GetNextLevel(++curFreeLevelIndex);
    LevelPass();
    PM_Extensions::SetState(fsmLevelPass, "Begin", InRound([this] { Enter([this] { LoadFreeLevel(); }); }));
}

void SpotItCtrl::OnUpdate() {
    // The clock stands still while input is shut, so displays cost the player no time.
    if (!IsFreeMode() || !canInput()) return;
    if (timeSpeed < maxTimeSpeed) timeSpeed += speedAdd * engine::now.delta;
    // The last step may overshoot the maximum, so the speed is capped here. By the defaults it
    // takes 2000 seconds of play to get from 1 to 3.
    if (QvTool::UIPopupWindowCtrl::IsCurrentWindow(object())) timer->UpdateTimer(std::min(timeSpeed, maxTimeSpeed));
}

void SpotItCtrl::CorrectWithFree() {
    SpotItLog("Success 自由关卡");
    if (effectParent) effectParent->SetPosition(lastClickGoItem->Position());
    float bonus = curFreeConfig->addTimeCorrect;
    if (fsmCorrectEffects.empty()) return timer->AddCurTime(-bonus);
    sldAdd->Set(sldDefault->Value());
    // A bonus of 3 seconds with 3 effects gives 1 second each. The counter is shared by the
    // callbacks, so the sounds rise in the order in which the effects finish, whatever their place
    // in the list.
    float share = bonus / float(fsmCorrectEffects.size());
    for (auto ordinal = std::make_shared<int>(0); auto& effect : fsmCorrectEffects)
        PM_Extensions::SetState(effect, "Begin", InRound([=, this] { TakeBonus(share, ++*ordinal); }));
}
void SpotItCtrl::TakeBonus(float seconds, int ordinal) {
    SetActive(sldAdd, true);
    sldAdd->Set(sldAdd->Value() + seconds);
    PlaySound(fmt::format("waken0{}", ordinal), 1);
    AddTime(-seconds, addDuartion);
}

void SpotItCtrl::WrongWithFree() {
    Later(RealSeconds(subDelay), [this] { TakePenalty(); });
}
void SpotItCtrl::TakePenalty() {
    PlaySound("loseLite", 1);
    float seconds = curFreeConfig->subTimeWrong, left = sldDefault->Value();
    SetActive(sldSub, true);
    // With 12 seconds left and a penalty of 1, this bar drops to 11 at once, while the time itself
    // runs down to it over subDuartion.
    sldSub->Set(left - seconds);
    SpotItLog("Failed 自由关卡 {} -> {}: ", left, sldSub->Value());
    AddTime(seconds, subDuartion);
}

/// One that follows takes over the way of the one before, and only the last one comes to rest.
void SpotItCtrl::AddTime(float seconds, float duration) {
    timer->AddTimeInTime(seconds, duration, true, InRound([this] { HideBars(); }));
    if (duration <= 0) HideBars();
}
void SpotItCtrl::HideBars() {
    Show(sldAdd, false);
    Show(sldSub, false);
}
void SpotItCtrl::OnLateUpdate() {
    SpotItPanel::OnLateUpdate();
    // Done late in the frame, so that the strip follows the fill of the time bar as it now stands.
    if (sldSub && sldSub->IsOn()) imgSub->Area().SetAnchors(imgDefaultFill->Area().GetAnchors());
}

// ---- the end --------------------------------------------------------------------------------------------------------

/// Whatever is being shown leads nowhere any more.
void SpotItCtrl::FreeGameDone() {
    if (!IsOn() || !IsFreeMode() || doFinished()) return;
    BeginRound();
    End();
    HideBars();
    SpotItLog("Spot It - 无尽结算 通过关卡 {}", curFreeLevelIndex);
    // Shown with the best from before this game, and before KeepBest overwrites the stored one.
    if (freeFinishPanel) freeFinishPanel->ShowPanel(bestBefore, curFreeLevelIndex);
    KeepBest();
}

bool SpotItCtrl::KeepBest() {
    auto& best = PuzzleData::instance().SpotItHighLevel;
    // Only a higher number is stored, so a second call for the same result changes nothing and
    // returns false.
    if (!IsFreeMode() || curFreeLevelIndex <= best.Get()) return false;
    best = curFreeLevelIndex;
    PuzzleData::instance().SaveData();
    DynamicManager::SetSaveDirty();
    return true;
}

/// Once the time is up, every way out closes the panel.
void SpotItCtrl::OnInputClose() {
    IsFreeMode() && doFinished() && !IsCloseing() ? HidePanel() : SpotItPanel::OnInputClose();
}

void SpotItCtrl::OnDisable() {
    SpotItPanel::OnDisable();
    Show(freeFinishPanel, false);
    // The callback that hides the bars may not come once the panel is off, so they are hidden here
    // for the next opening.
    HideBars();
}

}  // namespace Puzzle
