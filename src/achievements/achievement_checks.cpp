/*
 * Decides from recorded progress whether an achievement is reached. A check finds its
 * AchievementInfo by id, compares counts, marks, items or missions from the progress data with its
 * limits, and calls SetToFinish. Many go through Unfinished first, so that an unknown or finished
 * achievement ends the check early. AchievementCountTime differs: it gathers its numbers while the
 * scene runs, in static state that AchievementCountTimeAct feeds from state machines. Its
 * OnFirstFrame has to read the limits before Check can succeed.
 */
#include "achievements/achievement_checks.h"

#include "content_tables/items.h"
#include "engine/machine/machine.h"
#include "engine/maths/numbers.h"
#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/statistics_data.h"

using engine::LogInfo, QvSystem::AchievementInfo, QvSystem::AchievementManager, QvSystem::StaticAchievement;

static CollectionData& Scene() { return CollectionData::instance(); }
static bool IsMarked(const std::string& id) { return Scene().IsMarkedItem(id); }

namespace QvSystem {

// Null also when the manager has no achievement of this id, so callers need only one test.
AchievementInfo* AchievementCheckBase::Unfinished() const {
    auto* info = GetAchievementInfo();
    return info && !info->IsFinished() ? info : nullptr;
}

void AchievementCheckCount::CheckCount(int count) {
    // Stands in the order of CheckType, whose value is the index: GreaterThanOrEqual is 1 and
    // picks the second entry. Change both together, or a scene's setting picks another comparison.
    static constexpr void (AchievementInfo::* checks[])(int) = {
        &AchievementInfo::CheckCountLessThanOrEqual, &AchievementInfo::CheckCountGreaterThanOrEqual,
        &AchievementInfo::CheckCountLessThan, &AchievementInfo::CheckCountGreaterThan,
        &AchievementInfo::CheckCountEqualTo};
    auto* info = GetAchievementInfo();
    // As an unsigned number, a negative type becomes huge, so this one comparison keeps out values
    // at both ends. Such a type does nothing.
    if (info && std::size_t(checkType) < std::size(checks)) (info->*checks[std::size_t(checkType)])(count);
}
void AchievementCheckCount::CheckCountWithCountId(const std::string& id) { CheckCount(Scene().GetCount(id)); }
void AchievementCheckCount::CheckCountWithMarkId(const std::string& id) { CheckCount(Scene().GetMarkCount(id)); }
void AchievementCheckCount::CheckCountWithUseItems(const std::string& id) { CheckCount(Scene().GetUseItemCount(id)); }

void AchievementTrigger::Trigger() {
    // An id without a model is logged and passed over, and the rest still get their step. An id
    // that stands here twice gets two.
    for (auto& id : achievementIds) {
        if (StaticAchievement::GetModel(id))
            AchievementManager::instance()->AddProgress(id);
        else
            engine::LogError("Achievement is unlegal " + id);
    }
}

REGISTER(QvSystem::AchievementCheckCount)
REGISTER(QvSystem::AchievementTrigger)

}  // namespace QvSystem

namespace GameFlow {

void AchievementCheckFourLeaf::Check() {
    auto* info = Unfinished();
    if (info && FlowData::instance().GetFourLeafCount() >= info->TargetValue()) info->SetToFinish();
}

void AchievementHasItems::Check() {
    auto isLeft = [](auto& id) { return Scene().HasItem(id); };
    // Also true for an empty list, which finishes the achievement at once.
    if (auto* info = Unfinished(); info && std::ranges::none_of(itemIds, isLeft)) info->SetToFinish();
}

// ---- answers and sleep ----------------------------------------------------------------------------------------------

struct Episode {
    // This state is static and outlives the component, so it is cleared after each Check and at a
    // reset. The wrong answers are not cleared here but in OnFirstFrame.
    static void End() {
        AchievementCountTime::isPlaying = false;
        AchievementCountTime::curSleepList.clear();
    }
};
// Exists only for its initialiser, which registers End when the program starts.
static const bool UNNAMED = engine::AtReset(&Episode::End);

void AchievementCountTime::DoSleep(Ref<Object> object) {
    // The first sleeper starts the episode, just as a right answer does; until then OnUpdate adds
    // no time.
    isPlaying = true;
    // An object is listed once however often it reports, so that a single DoWakeUp is enough.
    if (std::ranges::find(curSleepList, object) == curSleepList.end()) curSleepList.push_back(object);
}
void AchievementCountTime::DoWakeUp(Ref<Object> object) { std::erase(curSleepList, object); }

void AchievementCountTime::OnFirstFrame() {
    auto* info = Unfinished();
    // For a finished achievement both limits stay 0. Check then cannot finish it again, as no
    // count is below 0.
    if (!info) return;
    auto limits = info->ListExtraParam();
    // Makes both indices below valid, even if the parameter has fewer parts. What cannot be read
    // as a number counts as 0.
    limits.resize(2);
    targetWrongCount = engine::ParseNumber<int>(limits[0]).value_or(0);
    targetSleepTime = engine::ParseNumber<float>(limits[1]).value_or(0);
    curWrongCount = 0;
}
void AchievementCountTime::OnUpdate() {
    std::erase_if(curSleepList, [](auto& sleeper) { return !sleeper; });  // gone with their scene
    // Time runs once, however many sleep: two sleepers over the same three seconds add 3, not 6.
    if (isPlaying && !curSleepList.empty()) sleepTime += engine::now.delta;
}
void AchievementCountTime::Check() {
    auto* info = GetAchievementInfo();
    // The first limit must not be touched, the second may be: with "5,10", 4 wrong answers and
    // exactly 10 seconds pass, 5 wrong answers do not.
    if (info && curWrongCount < targetWrongCount && sleepTime <= targetSleepTime) info->SetToFinish();
    LogInfo(fmt::format("成就检测：当前的错误次数{} 当前睡觉时间 {}", curWrongCount, sleepTime));
    Episode::End();
}

/// How a state machine reports them.
class AchievementCountTimeAct : public engine::AtOnce {
public:
    enum class ActType { UseItem, Sleep };
    BOOST_DESCRIBE_NESTED_ENUM(ActType, UseItem, Sleep)
    ActType actType = ActType::UseItem;
    // Its meaning hangs on the type: a right answer for UseItem, waking up for Sleep.
    bool isCorrectOrWakeUp = false;

protected:
    void Do() override {
        // The machine's own object is the sleeper, so the same object has to report both falling
        // asleep and waking, or it stays in the list.
        if (actType == ActType::UseItem)
            isCorrectOrWakeUp ? AchievementCountTime::DoCorrect() : AchievementCountTime::DoWrong();
        else
            isCorrectOrWakeUp ? AchievementCountTime::DoWakeUp(Owner()) : AchievementCountTime::DoSleep(Owner());
    }
    DESCRIBE(AchievementCountTimeAct, (AtOnce), (actType, isCorrectOrWakeUp))
};

// ---- marks, hints, stories ------------------------------------------------------------------------------------------

void AchievementHawkEye::Check() {
    auto* info = Unfinished();
    // Both counts must stay below their limits: with 1 and 2, no mark of the first kind and at
    // most one of the second.
    if (info && Scene().GetMarkCount(placeFailMark) < limitPlaceCount &&
        Scene().GetMarkCount(yaoTouMark) < limitYaotouCount)
        info->SetToFinish();
}

void AchievementHidden_Side::OnFirstFrame() {
    auto& achievements = QvSystem::AchievementData::instance();
    for (auto& id : hiddenIds) {
        auto* item = StaticCollection::GetModel(id);
        // The lists take each id only once, so it does no harm that this runs again with every
        // start of the scene.
        if (item && item->IsHidden() && item->IsCollectFinish()) achievements.AddHiddenState(id);
    }
    for (auto& id : sideMissionIds)
        if (Scene().IsFinishedMission(id)) achievements.AddSideState(id);
}

void AchievementHintCount::OnFirstFrame() {
    if (preCheckOnStart) PreCheck();
}
void AchievementHintCount::PreCheck() {
    auto* info = Unfinished();
    auto* other = AchievementManager::instance()->GetAchievement(preCheckAchId);
    // An unknown other achievement, or one not finished, changes nothing; Check can still decide
    // later.
    if (info && other && other->IsFinished() && other->reachTime < TimeWithVer106) info->SetToFinish();
}
void AchievementHintCount::Check() {
    auto* info = Unfinished();
    if (!info) return;
    int viewed = Scene().HintViewCount();
    AchievementManager::Log("成就检测 {} - 目标值{}", viewed, info->TargetValue());
    // The target itself still counts: with a target of 3, three viewed hints are enough and four
    // are too many.
    if (viewed <= info->TargetValue()) info->SetToFinish();
}

void AchievementMarkIds::Missing(const std::string& mark) const {
    AchievementManager::Log.Of(object(), "Achievement - 检测{}未达到 目标Mark没有实现{}", achievementId, mark);
}
void AchievementMarkIds::Reached() {
    AchievementManager::Log.Of(object(), "Achievement - 检测{} 达到!", achievementId);
    if (auto* info = GetAchievementInfo()) info->SetToFinish();
}
void AchievementMarkIds::Check() {
    // Only the first missing mark is logged. An empty list has none missing and counts as reached.
    auto missing = std::ranges::find_if_not(markId, IsMarked);
    missing == markId.end() ? Reached() : Missing(*missing);
}
void AchievementOrderMarkIds::Check() {
    auto place = [](auto& id) { return Scene().GetMarkIdIndex(id); };
    // Missing marks have a negative index and are ruled out first, so that the loop below compares
    // only real places.
    for (auto& id : markId)
        if (place(id) < 0) return Missing(id);
    // Comparing neighbours is enough to prove the whole order. Places 2, 5, 4 fail at 5 > 4; equal
    // places pass, so a mark may be listed twice in a row.
    for (std::size_t i = 1; i < markId.size(); i++) {
        auto &one = markId[i - 1], &next = markId[i];
        if (place(one) <= place(next)) continue;
        AchievementManager::Log.Of(object(), "Achievement - 检测{} 未达到 顺序不对 {}({}) > {}({})", achievementId, one,
                                   place(one), next, place(next));
        return;
    }
    Reached();
}

void AchievementReadedItemStory::OnFirstFrame() {
    AchievementManager::Log("AchievementReadedItemStory - 当前成就故事数：{} - 总数：{}",
                            StatisticsData::instance().GetItemReadedCount(), StaticCollection::SumStoryCount());
}
void AchievementReadedItemStory::Check() {
    auto* info = Unfinished();
    if (info && StatisticsData::instance().GetItemReadedCount() >= StaticCollection::SumStoryCount())
        info->SetToFinish();
}

void AchievementWithoutMarks::Check() {
    // One mark from the list is enough to fail; an empty list passes.
    if (auto* info = Unfinished(); info && std::ranges::none_of(withoutMarkIds, IsMarked)) info->SetToFinish();
}

REGISTER(GameFlow::AchievementCheckFourLeaf)
REGISTER(GameFlow::AchievementHasItems)
REGISTER(GameFlow::AchievementCountTime)
REGISTER(GameFlow::AchievementCountTimeAct)
REGISTER(GameFlow::AchievementHawkEye)
REGISTER(GameFlow::AchievementHidden_Side)
REGISTER(GameFlow::AchievementHintCount)
REGISTER(GameFlow::AchievementMarkIds)
REGISTER(GameFlow::AchievementOrderMarkIds)
REGISTER(GameFlow::AchievementReadedItemStory)
REGISTER(GameFlow::AchievementWithoutMarks)

}  // namespace GameFlow
