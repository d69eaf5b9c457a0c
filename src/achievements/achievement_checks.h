#pragma once
#include "achievements/achievement_manager.h"

namespace QvSystem {

/// What scenes and puzzles report to: it knows one achievement, and acts only when it is called.
class AchievementCheckBase : public Component {
public:
    std::string achievementId;
    AchievementInfo* GetAchievementInfo() const {
        return AchievementManager::instance()->GetAchievement(achievementId);
    }
    DESCRIBE(AchievementCheckBase, (Component), (achievementId))

protected:
    AchievementInfo* Unfinished() const;  ///< None once it is reached.
};

/// Reached when a number compares so with the target.
class AchievementCheckCount : public AchievementCheckBase {
public:
    enum class CheckType { LessThanOrEqual, GreaterThanOrEqual, LessThan, GreaterTran, EqualTo };
    BOOST_DESCRIBE_NESTED_ENUM(CheckType, LessThanOrEqual, GreaterThanOrEqual, LessThan, GreaterTran, EqualTo)
    CheckType checkType = CheckType::LessThanOrEqual;

    void CheckCount(int count);
    void CheckCountWithCountId(const std::string& id);
    void CheckCountWithMarkId(const std::string& id);
    void CheckCountWithUseItems(const std::string& itemId);
    DESCRIBE(AchievementCheckCount, (AchievementCheckBase),
             (checkType, CheckCount, CheckCountWithCountId, CheckCountWithMarkId, CheckCountWithUseItems))
};

/// One step for each of these.
class AchievementTrigger : public Component {
public:
    std::vector<std::string> achievementIds;
    void Trigger();
    DESCRIBE(AchievementTrigger, (Component), (achievementIds, Trigger))
};

}  // namespace QvSystem

/// Each judges the season's progress when its scene calls Check.
namespace GameFlow {

using QvSystem::AchievementCheckBase;

class AchievementCheckFourLeaf : public AchievementCheckBase {
public:
    void Check();  ///< The clovers of enough seasons are found.
    DESCRIBE(AchievementCheckFourLeaf, (AchievementCheckBase), (Check))
};

class AchievementHasItems : public AchievementCheckBase {
public:
    std::vector<std::string> itemIds;
    void Check();  ///< None of these is left.
    DESCRIBE(AchievementHasItems, (AchievementCheckBase), (itemIds, Check))
};

/// Wrong answers, and the time for which anybody slept, from the scene's start until Check. State machines report them.
/// The achievement's parameter has both limits: "5,10".
class AchievementCountTime : public AchievementCheckBase {
public:
    static void DoCorrect() { isPlaying = true; }
    static void DoWrong() { curWrongCount++; }
    static void DoSleep(Ref<Object>);
    static void DoWakeUp(Ref<Object>);
    void Check();

    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    friend struct Episode;
    static inline bool isPlaying = false;
    static inline int curWrongCount = 0;
    static inline std::vector<Ref<Object>> curSleepList;
    int targetWrongCount = 0;
    float targetSleepTime = 0, sleepTime = 0;
    DESCRIBE(AchievementCountTime, (AchievementCheckBase), (Check))
};

class AchievementHawkEye : public AchievementCheckBase {
public:
    int limitPlaceCount = 1, limitYaotouCount = 2;  ///< So often is too often.
    std::string placeFailMark = "S_PF", yaoTouMark = "S_YT";
    void Check();
    DESCRIBE(AchievementHawkEye, (AchievementCheckBase),
             (limitPlaceCount, limitYaotouCount, placeFailMark, yaoTouMark, Check))
};

/// Adds to the season's lists what was found before they were kept.
class AchievementHidden_Side : public Component {
public:
    std::vector<std::string> hiddenIds, sideMissionIds;
    void OnFirstFrame() override;
    DESCRIBE(AchievementHidden_Side, (Component), (hiddenIds, sideMissionIds))
};

class AchievementHintCount : public AchievementCheckBase {
public:
    static constexpr engine::Ticks TimeWithVer106 = 638179344000000000;  ///< 24 April 2023, noon.
    bool preCheckOnStart = false;
    std::string preCheckAchId;
    void Check();     ///< Hardly any hint was looked at.
    void PreCheck();  ///< Before that noon nobody counted hints: then the other achievement is enough.
    void OnFirstFrame() override;
    DESCRIBE(AchievementHintCount, (AchievementCheckBase), (preCheckOnStart, preCheckAchId, Check, PreCheck))
};

class AchievementMarkIds : public AchievementCheckBase {
public:
    std::vector<std::string> markId;
    virtual void Check();  ///< All are there.
    DESCRIBE(AchievementMarkIds, (AchievementCheckBase), (markId, Check))

protected:
    void Missing(const std::string& mark) const;
    void Reached();
};

class AchievementOrderMarkIds : public AchievementMarkIds {
public:
    void Check() override;  ///< All are there, made in this order.
    DESCRIBE(AchievementOrderMarkIds, (AchievementMarkIds), ())
};

class AchievementReadedItemStory : public AchievementCheckBase {
public:
    void Check();  ///< Every story is read.
    void OnFirstFrame() override;
    DESCRIBE(AchievementReadedItemStory, (AchievementCheckBase), (Check))
};

class AchievementWithoutMarks : public AchievementCheckBase {
public:
    std::vector<std::string> withoutMarkIds;
    void Check();  ///< None of these was made.
    DESCRIBE(AchievementWithoutMarks, (AchievementCheckBase), (withoutMarkIds, Check))
};

}  // namespace GameFlow
