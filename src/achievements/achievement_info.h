#pragma once
#include <optional>

#include "achievements/achievement_table.h"
#include "engine/time/date.h"
#include "progress/season.h"
#include "tool_core/records/saved_fields.h"

namespace QvSystem {

/// How far the player is with one achievement. Until it is reached, it listens to what its row waits for.
class AchievementInfo {
public:
    using OnChange = engine::Event<AchievementInfo&>;
    enum class TapType { Tree, Fly, River, Animal, Rabbit, Bird };
    BOOST_DESCRIBE_NESTED_ENUM(TapType, Tree, Fly, River, Animal, Rabbit, Bird)

    /// What progress holds of one: "MainQuestS|0|1|638179344000000000".
    struct Saved {
        ModelAchievement* model = nullptr;
        int step = 0, value = 0;
        engine::Ticks reachTime = 0;
    };
    static std::optional<Saved> ParseJson(const std::string&);  ///< None, with a line in the log, for a damaged one.
    std::string ToSaveText() const;

    explicit AchievementInfo(const Saved& saved) : model(*saved.model) { Take(saved); }
    AchievementInfo(const AchievementInfo&) = delete;
    ~AchievementInfo() { LogoutEvent(); }
    void ReLoad(const Saved&);  ///< Nobody is told.
    void ResetData();           ///< To its start; the time when it was reached stays.

    ModelAchievement& model;
    OnChange onValueChange, onFinish;
    engine::Ticks reachTime = 0;  ///< 0: never.

    std::string_view Id() const { return model.templateID; }
    int curValue() const { return value; }
    bool IsCondition() const { return model.Progress() == int(TaskProgressType::Condition); }
    bool IsFinished() const;
    int TargetValue() const { return overrideTargetValue != -1 ? overrideTargetValue : model.GetValue(); }
    int ProgressValue() const { return IsCondition() ? 1 : TargetValue(); }
    std::string GetProgress() const;  ///< "3/5"; never more than all.
    std::string GetInfo() const;      ///< For the log.

    QvTool::SavedList ListExtraParam() const { return QvTool::SavedList(model.ExtraParam()); }
    std::string ExtraParam() const { return ExtraParam(0); }

    // These do nothing once it is reached.
    void AddProgress();
    void SetToFinish();
    void CheckCountAndRefresh(int count, bool keepMaxValue);
    // Reached by a count from outside that compares so with the target.
    void CheckCountLessThanOrEqual(int count) { Check(count <= TargetValue(), "小或等于", count); }
    void CheckCountGreaterThanOrEqual(int count) { Check(count >= TargetValue(), "大或等于", count); }
    void CheckCountLessThan(int count) { Check(count < TargetValue(), "小于", count); }
    void CheckCountGreaterThan(int count) { Check(count > TargetValue(), "大于", count); }
    void CheckCountEqualTo(int count) { Check(count == TargetValue(), "等于", count); }

    void SetValue(int, bool keepMaxValue);  ///< With `keepMaxValue` it never falls.
    int InitOverrideTargetValue();          ///< Where the target is a number of things: counts them. -1: it isn't.
    void LoginEvent();                      ///< Begins to listen, unless it is reached.
    void LogoutEvent();

private:
    void Take(const Saved&);
    void Check(bool isReached, std::string_view comparison, int count);
    std::string ExtraParam(std::size_t place) const;
    int IntExtraParam(std::size_t place = 0) const;
    Season SeasonParam() const;
    template<class... A>
    void Listen(engine::Event<A...>&, auto handler);

    void OnCount(const std::string& id, int count);
    void OnCollectAllHidden(const std::string& itemId, int);
    void OnCollectAllHiddenWithSeason(const std::string& itemId, int);
    void OnUseMulItem(const std::string& itemId, int);
    void OnMarkItems(const std::string& markId, int);
    void OnMission(const std::string& id, int state);
    void OnSideMissionFinish(const std::string& id, int state);
    void OnFlowIndex(int index);
    void OnSeasonDone(int);
    void OnTap(int total) { SetValue(total, true); }
    void OnTapAllInterActive(int);
    void OnFinishedOtherAchievements(AchievementInfo&);
    void OnFinishedOtherAchievementsWithGroup(AchievementInfo&);
    void AddProgressLater();

    int value = 0;
    int overrideTargetValue = -1;
    bool isLoginEvent = false;
    std::vector<std::function<void()>> leaves;  // each ends one subscription
};

}  // namespace QvSystem
