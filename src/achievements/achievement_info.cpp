/*
 * Follows one achievement from its saved entry to the moment it is reached. LoginEvent picks the
 * game events to hear by the row's type; the handlers check what came in and pass it on to
 * SetValue, directly or through SetToFinish, CheckCountAndRefresh or a delayed AddProgress.
 * SetValue stores the value, stamps the time, tells the subscribers and ends the listening on the
 * last step. For some types the target is a count of things in the game, which
 * InitOverrideTargetValue works out once the manager holds its full list. The current step lives
 * in the shared table row, the value and the time live here.
 */
#include "achievements/achievement_info.h"

#include <sstream>

#include "achievements/achievement_manager.h"
#include "content_tables/items.h"
#include "content_tables/missions.h"
#include "engine/maths/numbers.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/statistics_data.h"
#include "tool_core/extensions.h"
#include "tool_core/time/launchers.h"

using engine::LogInfo;

namespace QvSystem {

// ---- as it is stored ------------------------------------------------------------------------------------------------

std::string AchievementInfo::ToSaveText() const {
    // ParseJson reads these fields back by position, so the two have to change together. The step
    // comes from the row, because the player's current step is kept there.
    return fmt::format("{}|{}|{}|{}", Id(), model.curStepIndex, value, reachTime);
}

// Splits at '|' and goes by position: id, step, value, time. "MainQuestS|0|1" gives step 0, value
// 1 and time 0. An id without a row gives none, and that case leaves no line in the log.
std::optional<AchievementInfo::Saved> AchievementInfo::ParseJson(const std::string& text) {
    std::vector<std::string> fields;
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, '|');) fields.push_back(piece);
    Saved saved{fields.empty() ? nullptr : StaticAchievement::GetModel(fields[0])};
    if (!saved.model) return {};

    auto step = fields.size() > 1 ? engine::ParseNumber<int>(fields[1]) : std::nullopt;
    auto value = fields.size() > 2 ? engine::ParseNumber<int>(fields[2]) : std::nullopt;
    // Begins at 0 and not at none, so that an entry of only three fields passes the test below. A
    // fourth field that cannot be read makes it none, and the entry counts as damaged.
    std::optional<engine::Ticks> reachTime = 0;
    if (fields.size() > 3)
        reachTime = engine::ParseNumber<engine::Ticks>(fields[3]);
    else if (value)
        LogInfo("Achievement is not reach time!!");
    // SumStep() is 1, so 0 is the only step that passes. For any other step the row's target would
    // be 0, which a counting achievement reaches without any progress.
    if (!step || *step < 0 || *step >= saved.model->SumStep() || !value || !reachTime || *reachTime < 0) {
        engine::LogWarning("Achievement entry is damaged: " + text);
        return {};
    }
    return Saved{saved.model, *step, *value, *reachTime};
}

void AchievementInfo::Take(const Saved& saved) {
    model.curStepIndex = saved.step;
    value = saved.value;
    reachTime = saved.reachTime;
}
// LoginEvent judges by the values, so they go in before it: a finished entry stays without
// subscriptions, an unfinished one gets them back. Without the logout first, LoginEvent would
// return at once for one that is already listening, and a finished one would go on hearing events.
void AchievementInfo::ReLoad(const Saved& saved) {
    LogoutEvent();
    Take(saved);
    LoginEvent();
}
void AchievementInfo::ResetData() { ReLoad({&model, 0, 0, reachTime}); }

// ---- its value ------------------------------------------------------------------------------------------------------

bool AchievementInfo::IsFinished() const {
    // With a target of 5, Increase is unfinished at 4 and finished at 5 or 6. A progress kind that
    // is neither of the two never finishes.
    switch (TaskProgressType(model.Progress())) {
        case TaskProgressType::Increase:
            return value >= TargetValue();
        case TaskProgressType::Condition:
            return value != 0;
    }
    return false;
}

std::string AchievementInfo::GetProgress() const {
    // With a target of 5, a value of 7 reads "5/5". A condition is shown out of 1, whatever target
    // its row holds.
    return fmt::format("{}/{}", std::min(value, ProgressValue()), ProgressValue());
}
std::string AchievementInfo::GetInfo() const {
    auto text = fmt::format("{} {} {}", Id(), GetProgress(), model.NameCn());
    return IsFinished() ? QvTool::QvExtension::ToHtmlColor(text, "#9ead52") : text;
}

// Does not ask whether the achievement is finished already: a call after that stamps a new time
// and raises onFinish again. AddProgress, SetToFinish and CheckCountAndRefresh therefore test it
// first, and OnTap relies on the subscription having ended. With `keepMaxValue` a smaller value is
// dropped, but an equal one goes through and is announced.
void AchievementInfo::SetValue(int newValue, bool keepMaxValue) {
    if (keepMaxValue && newValue < value) return;
    value = newValue;
    bool isReached = IsFinished();
    if (isReached) reachTime = engine::LocalTime();  // who hears of the value shows the day as well
    onValueChange.Raise(*this);
    // Comes after onValueChange, by which the manager has already marked itself for saving, since
    // its onFinish handler may ask for a save at once.
    if (isReached) {
        onFinish.Raise(*this);
        if (model.IsLastStep())
            LogoutEvent();
        else
            model.curStepIndex++;
    }
    if (AchievementManager::Log) AchievementManager::Log("Ach Set Value {} {}", newValue, GetInfo());
}

void AchievementInfo::AddProgress() {
    if (!IsFinished()) SetValue(IsCondition() ? 1 : value + 1, true);
}
void AchievementInfo::SetToFinish() {
    if (!IsFinished()) SetValue(IsCondition() ? 1 : TargetValue(), true);
}
// A counting achievement takes over the count itself. A condition compares it with the target and
// is then set to 1: with a target of 3, a count of 2 changes nothing and a count of 3 finishes it.
void AchievementInfo::CheckCountAndRefresh(int count, bool keepMaxValue) {
    if (IsFinished()) return;
    if (!IsCondition())
        SetValue(count, keepMaxValue);
    else if (count >= TargetValue())
        SetValue(1, true);
}

// The count is only logged, not stored. A counting achievement jumps to its target: for "less than
// 10", a count of 4 leaves the value at 10.
void AchievementInfo::Check(bool isReached, std::string_view comparison, int count) {
    if (isReached) SetToFinish();
    AchievementManager::Log("成就({}){} 目标值{} - 检测值{}", comparison, model.GetDesc(), TargetValue(), count);
}

// The number found here takes the place of the row's target in TargetValue; -1 leaves the row's in
// force. A finished achievement returns 0 and keeps the target it has.
int AchievementInfo::InitOverrideTargetValue() {
    if (IsFinished()) return 0;
    switch (AchievementType(model.Tp())) {
        case AchievementType::CollectAllHidden:
            overrideTargetValue = StaticCollection::GetHiddenItemsCount();
            break;
        case AchievementType::CollectAllHiddenWithSeason:
            overrideTargetValue = StaticCollection::GetHiddenCount(SeasonParam());
            break;
        case AchievementType::FinishedOtherAchievements:
            overrideTargetValue = int(ListExtraParam().size());
            break;
        case AchievementType::FinishedOtherAchievementsWithGroup:
            // Without others in the group the count is 0, and a counting achievement with that
            // target would be finished from the start. The row's target stays in force instead.
            if (int others = AchievementManager::instance()->CountGroup(model.Group(), *this))
                overrideTargetValue = others;
            break;
        default:
            break;
    }
    if (AchievementManager::Log && overrideTargetValue != -1)
        LogInfo(fmt::format("成就监听 - 目标数量{} - 当前数量{} - {}", overrideTargetValue, value, model.GetDesc()));
    return overrideTargetValue;
}

// ---- what it waits for ----------------------------------------------------------------------------------------------

std::string AchievementInfo::ExtraParam(std::size_t place) const {
    auto all = ListExtraParam();
    return place < all.size() ? all[place] : "";
}
int AchievementInfo::IntExtraParam(std::size_t place) const {
    // A missing parameter arrives as an empty text and counts as 0, as does one that is no number.
    return engine::ParseNumber<int>(ExtraParam(place)).value_or(0);
}
Season AchievementInfo::SeasonParam() const { return EnumTools::ConvertStringToEnum<Season>(ExtraParam()); }

template<class... A>
void AchievementInfo::Listen(engine::Event<A...>& event, auto handler) {
    // The handler holds a bare `this`, so the subscription has to end before the object does; the
    // destructor sees to it through LogoutEvent. The closure in `leaves` holds the event by
    // reference, so the event must outlive the subscription.
    int number = event.Add({}, std::bind_front(handler, this));
    leaves.push_back([&event, number] { event.Remove(number); });
}

void AchievementInfo::LoginEvent() {
    using Self = AchievementInfo;
    using Taps = StatisticsData;
    // A second subscription would run the handler twice for one event. A finished achievement has
    // nothing left to wait for.
    if (isLoginEvent || IsFinished()) return;
    isLoginEvent = true;
    auto& scene = CollectionData::instance();
    auto& year = FlowData::instance();
    switch (auto type = AchievementType(model.Tp())) {
        // Marked as listening although it hears nothing; its progress comes from calls such as
        // CheckCountEqualTo or SetToFinish.
        case AchievementType::ExternalCheckCount:
            return;
        case AchievementType::CollectItem:
            return Listen(scene.eventOnCollected, &Self::OnCount);
        case AchievementType::CollectAllHidden:
            return Listen(scene.eventOnCollected, &Self::OnCollectAllHidden);
        case AchievementType::CollectAllHiddenWithSeason:
            return Listen(scene.eventOnCollected, &Self::OnCollectAllHiddenWithSeason);
        case AchievementType::UseItem:
            return Listen(scene.eventOnUseItem, &Self::OnCount);
        case AchievementType::UseMulItems:
            return Listen(scene.eventOnUseItem, &Self::OnUseMulItem);
        case AchievementType::FinishedSolarTerm:
            return Listen(year.onFlowIndex, &Self::OnFlowIndex);
        case AchievementType::FinishedMission:
            return Listen(scene.eventOnMission, &Self::OnMission);
        case AchievementType::FinishedAllSideMission:
            return Listen(scene.eventOnMission, &Self::OnSideMissionFinish);
        case AchievementType::FinishedSeason:
            return Listen(year.onFlowIndex, &Self::OnSeasonDone);
        case AchievementType::FinishedOtherAchievements:
            return Listen(AchievementManager::onAchievementFinish, &Self::OnFinishedOtherAchievements);
        case AchievementType::FinishedOtherAchievementsWithGroup:
            return Listen(AchievementManager::onAchievementFinish, &Self::OnFinishedOtherAchievementsWithGroup);
        case AchievementType::Count:
            return Listen(scene.eventOnCount, &Self::OnCount);
        case AchievementType::Tap: {
            // The order has to follow TapType: River is 2 and picks the third entry. The unsigned
            // cast below turns a negative value into a huge one, so a single comparison covers
            // both ends of the list.
            static constexpr StaticEvent<int>* taps[] = {&Taps::onTapTree,   &Taps::onTapFlyBug, &Taps::onTapRiver,
                                                         &Taps::onTapAnimal, &Taps::onTapRabbit, &Taps::onTapBird};
            auto kind = std::size_t(EnumTools::ConvertStringToEnum<TapType>(ExtraParam()));
            if (kind < std::size(taps)) Listen(*taps[kind], &Self::OnTap);
            return;
        }
        case AchievementType::Mark:
            return Listen(scene.eventOnMarkItem, &Self::OnCount);
        case AchievementType::MarkMulItems:
            return Listen(scene.eventOnMarkItem, &Self::OnMarkItems);
        case AchievementType::InterActive:
            for (auto* event : {&Taps::onTapAll, &Taps::onTapRiver, &Taps::onTapTree})
                Listen(*event, &Self::OnTapAllInterActive);
            return;
        default:
            LogInfo(fmt::format("未注册的成就事件：{} {}", EnumTools::NameOf(type), GetInfo()));
    }
}

void AchievementInfo::LogoutEvent() {
    isLoginEvent = false;
    // The list is emptied before the calls, so a logout during them, or a later one, finds nothing
    // to end a second time.
    for (auto& leave : std::exchange(leaves, {})) leave();
}

void AchievementInfo::OnCount(const std::string& id, int count) {
    // With `false` the value also follows the count down: 3 after 5 leaves 3.
    if (id == ExtraParam()) CheckCountAndRefresh(count, false);
}

/// A hidden item that is complete now.
static const ModelCollection* CompleteHidden(const std::string& itemId) {
    auto* item = StaticCollection::GetModel(itemId);
    return item && item->IsHidden() && item->IsCollectFinish() ? item : nullptr;
}
void AchievementInfo::OnCollectAllHidden(const std::string& itemId, int) {
    auto isComplete = [](auto id) { return CompleteHidden(std::string(id)) != nullptr; };
    // The item at hand is tested first, so the whole collection is searched only after a complete
    // hidden one. With 12 hidden items, the eleventh leaves even the value unchanged, and the
    // twelfth finishes the achievement.
    if (isComplete(itemId) && std::ranges::count_if(StaticCollection::instance().allID(), isComplete) >=
                                  StaticCollection::GetHiddenItemsCount())
        SetToFinish();
}
/// Counts finds of all games together.
void AchievementInfo::OnCollectAllHiddenWithSeason(const std::string& itemId, int) {
    auto* item = CompleteHidden(itemId);
    // The order of these tests matters: AddHiddenState changes the record, so it may run only for
    // a complete hidden item of the season that is waited for.
    if (item && item->GetSeason() == SeasonParam() &&
        AchievementData::instance().AddHiddenState(itemId) >= StaticCollection::GetHiddenCount(item->GetSeason()))
        SetToFinish();
}

void AchievementInfo::OnUseMulItem(const std::string& itemId, int) {
    auto items = ListExtraParam();
    auto isUsed = [](auto& id) { return CollectionData::instance().GetUseItemCount(id) >= 1; };
    // The use count must already include the present use when the event is raised, or the first
    // use of the last item would not finish the achievement.
    if (items.Has(itemId) && std::ranges::all_of(items, isUsed)) SetToFinish();
}
void AchievementInfo::OnMarkItems(const std::string& markId, int) {
    auto marks = ListExtraParam();
    auto isMarked = [](auto& id) { return CollectionData::instance().IsMarkedItem(id); };
    if (marks.Has(markId) && std::ranges::all_of(marks, isMarked)) SetToFinish();
}

void AchievementInfo::OnMission(const std::string& id, int state) {
    if (id == ExtraParam() && state == int(MissionState::Finished)) SetToFinish();
}
/// Counts side stories of all games together.
void AchievementInfo::OnSideMissionFinish(const std::string& id, int state) {
    auto* mission = StaticMission::GetModel(id);
    int season = model.Group();
    if (state != int(MissionState::Finished) || !mission || !mission->IsSide()) return;
    // Group 0 takes side missions of any season. The tests that return stand before AddSideState,
    // because that call changes the record.
    if (season != 0 && mission->From() != season) return;
    if (StaticMission::IsFinishedSideMissions(season, AchievementData::instance().AddSideState(id))) SetToFinish();
}

void AchievementInfo::OnFlowIndex(int index) {
    // The first parameter is the season, the second the lowest index that counts. With 5 there,
    // index 4 does nothing, while 5 or 6 finishes it. Without a second parameter the bound is 0.
    if (SeasonParam() == FlowData::CurSeason && IntExtraParam(1) <= index) SetToFinish();
}
void AchievementInfo::OnSeasonDone(int) {
    // The event is only the occasion to ask; its index is not used.
    if (FlowData::instance().IsFinishedFlow(ExtraParam())) SetToFinish();
}
void AchievementInfo::OnTapAllInterActive(int) {
    if (StatisticsData::AllIsInteractive()) SetToFinish();
}

void AchievementInfo::OnFinishedOtherAchievements(AchievementInfo& other) {
    auto others = ListExtraParam();
    auto isFinished = [](auto& id) { return AchievementManager::instance()->IsFinishedAch(id); };
    // This runs inside the other one's SetValue, which has stored the value already, so the other
    // one counts as finished here.
    if (others.Has(other.Id()) && std::ranges::all_of(others, isFinished)) AddProgressLater();
}
void AchievementInfo::OnFinishedOtherAchievementsWithGroup(AchievementInfo& other) {
    // It leaves itself out because it is still unfinished while it listens: a group that counted
    // it could never be complete.
    if (&other != this && other.model.Group() == model.Group() &&
        AchievementManager::instance()->IsFinishedGroup(IntExtraParam(), this))
        AddProgressLater();
}
/// Never while the other one is still being finished.
void AchievementInfo::AddProgressLater() {
    // The closure carries the id and not `this`, since the object may be gone by the end of the
    // frame. The manager is asked for again for the same reason, and an unknown id does nothing
    // there.
    QvTool::QvExtension::LaunchForEndOfFrame(AchievementManager::instance(), [id = std::string(Id())] {
        if (AchievementManager::HasInstance()) AchievementManager::instance()->AddProgress(id);
    });
}

}  // namespace QvSystem
