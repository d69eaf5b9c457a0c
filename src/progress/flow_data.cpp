/*
 * Answers how far the player has come, from two places: the season's own CollectionData and this
 * record's maps, which hold entries for every season under its name. Setters for chapter, bars and
 * camera write both; getters prefer the season's copy and fall back to the map when it holds its
 * "none" value. A new chapter of the current season also raises the steps that unlock terms and
 * seasons in the menus. LoadData fills in the last season where the loaded progress doesn't name a
 * known one.
 */
#include "progress/flow_data.h"

#include "engine/maths/numbers.h"
#include "engine/reset.h"
#include "progress/collection_data.h"
#include "progress/statistics_data.h"

template class QvTool::LocalData<FlowData, ED_FlowData>;
template class QvTool::TypedRecord<FlowData, ED_FlowData>;

using engine::Vec2, engine::Vec3;

static const bool UNNAMED = engine::AtReset([] { FlowData::CurSeason = Season::Spring; });

/// The season's own record carries copies of its chapter, its bars and its camera, and they come first.
static CollectionData& CData() { return CollectionData::instance(); }

// This name is the key in the saved maps, so renaming a season would cut old records off from
// their entries.
std::string FlowData::CurSeasonName() { return EnumTools::NameOf(CurSeason); }

// ---- chapters -------------------------------------------------------------------------------------------------------

int FlowData::GetFlowIndex(std::string_view sceneName) {
    auto loaded = HasGameData() ? LastScene.Get() : CurSeasonName();  // in the menu no season is being played yet
    // The season's copy speaks for the loaded season only. With LastScene "Summer" and a copy of
    // 3, Summer gives 3, while Spring is looked up in the map.
    if (sceneName == loaded && CData().TipIndex != DontEnterScene_) return CData().TipIndex;
    return DictTipIndex->Has(sceneName) ? DictTipIndex->Get(sceneName) : DontEnterScene_;
}
bool FlowData::HasFlowIndex(Season season) { return DictTipIndex->Has(EnumTools::NameOf(season)); }
bool FlowData::IsFinishedSeason(Season season) { return IsFinishedFlow(EnumTools::NameOf(season)); }

void FlowData::SetTipIndex(const std::string& sceneName, int index) {
    CData().TipIndex = index;
    DictTipIndex->Set(sceneName, index);
    // Raised after both places are written, so listeners can ask for the chapter again.
    onFlowIndex.Raise(index);
}
void FlowData::SetTipIndex(int index) {
    SetTipIndex(CurSeasonName(), index);
    // Chapters count from 0 and terms from 1: chapter 5 unlocks term 6, Finished_ passes 7 and
    // opens the next season, and the preface passes 0, which unlocks nothing.
    UnlcckSolarTermsOrSeason(index + 1);
}
// Uses the overload with a name, which leaves the unlocked steps alone.
void FlowData::ResetTipIndex(Season season) { SetTipIndex(EnumTools::NameOf(season), Preface_); }
void FlowData::BeginAnew(Season season) {
    // A season that was never begun must stay without an entry, since the entry is what
    // HasFlowIndex asks for.
    if (HasFlowIndex(season)) ResetTipIndex(season);
}

// ---- buttons and bars -----------------------------------------------------------------------------------------------

int FlowData::GetGameElementState() {
    // 0 is a real answer here, hidden, so -1 has to stand for no copy.
    return CData().TipState != -1 ? CData().TipState : DictTiptState->Get(CurSeasonName());
}
void FlowData::SetGameElementState(bool isShow) {
    CData().TipState = isShow;
    DictTiptState->Set(CurSeasonName(), isShow);
}

// ---- camera ---------------------------------------------------------------------------------------------------------

static std::string PosKey(Season season) { return EnumTools::NameOf(season) + "Pos"; }
static std::string ZoomKey(Season season) { return EnumTools::NameOf(season) + "Zoom"; }

void FlowData::SetCameraPos(float x, float y, float) {
    CData().CameraPosX = x;
    CData().CameraPosY = y;
    DictCamInfo->Set(PosKey(CurSeason), fmt::format("{}|{}", x, y));
}
Vec3 FlowData::GetCameraPos() {
    Vec2 own{CData().CameraPosX, CData().CameraPosY};
    // A copy at 0, 0 counts as none. A camera that really stood there is still found, because
    // SetCameraPos wrote the map too.
    return own != Vec2{} ? own : ParseCameraPosInfo(CurSeason);
}
void FlowData::SetCameraZoom(float zoom) {
    CData().CameraZoom = zoom;
    DictCamInfo->Set(ZoomKey(CurSeason), fmt::format("{}", zoom));
}
float FlowData::GetCameraZoom() { return CData().CameraZoom != -1 ? CData().CameraZoom : ParseCameraZoom(CurSeason); }

static float Number(std::string_view text) { return engine::ParseNumber<float>(text).value_or(0); }
Vec2 FlowData::ParseCameraPosInfo(Season season) {
    auto stored = DictCamInfo->Get(PosKey(season));
    // Without a bar, find gives npos, and adding 1 to that would wrap to 0 and read the whole text
    // as y too. Capped at the size, y is cut from the very end, where substr doesn't throw yet.
    // "1.5|-2" has its bar at 3 and gives 1.5 and -2.
    auto bar = std::min(stored.find('|'), stored.size());
    return {Number(stored.substr(0, bar)), Number(stored.substr(std::min(bar + 1, stored.size())))};
}
float FlowData::ParseCameraZoom(Season season) { return Number(DictCamInfo->Get(ZoomKey(season))); }

// ---- the last season, clovers ---------------------------------------------------------------------------------------

void FlowData::SetLastSence(Season season) { LastScene = EnumTools::NameOf(season); }
static std::optional<Season> Known(std::string_view name) {
    Season season{};
    // A name may parse and still lie outside the four seasons, so the range is checked as well.
    bool isKnown = EnumTools::Parse(name, season) && season >= Season::Spring && season <= Season::Winter;
    return isKnown ? std::optional(season) : std::nullopt;
}
Season FlowData::GetLastSence() { return Known(LastScene.Get()).value_or(Season::Spring); }
bool FlowData::HasGameData() { return Known(LastScene.Get()).has_value(); }

void FlowData::AddFourLeafCount() {
    // Comes first because it compares the marks with the plain count: with a count of 1 and no
    // marks, a mark added before it would make them equal and skip the takeover.
    CheckFourLeafCount();
    AddFourLeafCount(CurSeason);
}
void FlowData::AddFourLeafCount(Season season) { FourLeafMarks->AddOnce(EnumTools::NameOf(season)); }
void FlowData::CheckFourLeafCount() {
    if (GetFourLeafCount() >= FourLeafCount) return;
    for (int season = 1; season <= std::min(FourLeafCount + 1, 4); season++) AddFourLeafCount(Season(season));
}

// ---- what the menus offer -------------------------------------------------------------------------------------------

static void RaiseTo(FlowData::Field<int>& step, int reached) {
    // Steps only rise, so playing an earlier chapter again locks nothing.
    if (step < reached) step = reached;
}
void FlowData::UnlcckSolarTermsOrSeason(int num) {
    int season = int(CurSeason);
    // Numbers terms through the year: term 3 of season 2 is (2 - 1) * 6 + 3 = 9. A num of 0 or
    // less changes nothing, and neither does finishing winter.
    if (num >= 1 && num <= 6)
        RaiseTo(instance().SolarTermsStep, (season - 1) * 6 + num);
    else if (num > 6 && CurSeason != Season::Winter)
        RaiseTo(instance().SeasonStep, season + 1);
}

static bool HasSeenTheYear() { return StatisticsData::instance().ClearAllSeasons > 0; }
bool FlowData::IsUnlockSolarTerms(int num) { return HasSeenTheYear() || instance().SolarTermsStep >= num; }
bool FlowData::CanSelectSeason(Season season) {
    return HasSeenTheYear() || instance().SolarTermsStep > 6 * int(season) || instance().SeasonStep >= int(season);
}

std::string FlowData::GetDefaultValue(Key key) const {
    // SeasonStep starts at 1, which lets CanSelectSeason offer the season numbered 1 from the
    // beginning.
    return key == Key::SeasonStep ? "1" : key == Key::LastIsSelectSeason ? "0" : "";
}

/// Older progress doesn't say which season it belongs to, and newer progress may name one that isn't there yet. Then it
/// is taken for spring's: that is there in any case.
bool FlowData::LoadData(const std::string& jsonText) {
    // Has to run before the checks, which read the fields it fills.
    bool isSound = TypedRecord::LoadData(jsonText);
    if (isSound && !HasGameData() && HasFlowIndex(Season::Spring)) SetLastSence(Season::Spring);
    return isSound;
}
