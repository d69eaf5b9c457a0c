#pragma once
#include <functional>
#include <string>
#include <vector>

#include "progress/collection_data.h"

enum class ConditionType { Count = 1, Mission, UseItem, Mark, None, Collected };
BOOST_DESCRIBE_ENUM(ConditionType, Count, Mission, UseItem, Mark, None, Collected)

/// What can be armed: then it calls back with every change of the player's progress that fulfils it, until it is
/// disarmed or its owner is gone. A copy is not armed.
class ProgressListener {
public:
    ProgressListener() = default;
    ProgressListener(const ProgressListener&) {}
    ProgressListener& operator=(const ProgressListener&) { return *this; }

    bool IsLoginEvent() const { return bool(onFinished); }
    void LogoutEvent();
    void Finished();  ///< Calls back, whatever holds.

protected:
    /// A number of the progress that has to be reached, and the event that tells of its changes.
    struct Goal {
        StaticEvent<std::string, int>* event;
        std::string id;
        int value;
    };
    bool Arm(std::function<void()> listener);  ///< False if it was armed: then only the listener is another one.
    void Listen(AnyRef owner, const Goal&, std::function<void()> reached);

private:
    std::function<void()> onFinished;
    std::vector<std::pair<StaticEvent<std::string, int>*, int>> registrations;
};

/// Logs an id that a scene author wrote and that no row of a table in content/tables has:
///     CheckId<StaticMission>("missions", missionId, *this);
template<class Table>
void CheckId(std::string_view table, std::string_view id, AnyRef whose) {
    if (!id.empty() && !Table::GetModel(id))
        engine::LogError(fmt::format("no row {} in content/tables/{}", id, table), whose);
}

/// One test of the player's progress. It can be asked, or armed.
struct ConditionInfo : ProgressListener {
    using DelOnFinished = std::function<void(ConditionInfo&)>;

    ConditionType conditionType = ConditionType::None;
    std::string countKey;
    int countNum = 1;
    std::string missionId;
    MissionState missionState = MissionState::Triggered;
    std::string itemId;  ///< Of things used or collected.
    int useCount = 1;
    std::string markId;
    int markCount = 1;
    int collectedCount = 1;

    bool IsNone() const { return conditionType == ConditionType::None; }
    bool IsReached() const;

    void CheckIds(AnyRef whose) const;  ///< One that no table knows would never be reached.

    /// Armed again, it only calls the new listener. It says nothing of what holds already.
    void LoginEvent(AnyRef owner, DelOnFinished);

    void E_TriggerCondition();            ///< For testers: makes it true.
    std::string ToEditorString() const;   ///< "Done Count(T_Stone - 3)"
    std::string ToEditorString2() const;  ///< "Count - T_Stone - 3"

private:
    friend struct ConditionsInfo;
    Goal GetGoal() const;
    std::string Detail() const;
};
BOOST_DESCRIBE_STRUCT(ConditionInfo, (),
                      (conditionType, countKey, countNum, missionId, missionState, itemId, useCount, markId, markCount,
                       collectedCount))

bool AllReached(const std::vector<ConditionInfo>&);

/// Several tests, one of each kind, that must hold together. Armed, it calls back once they all do.
struct ConditionsInfo : ProgressListener {
    using DelOnFinished = std::function<void(ConditionsInfo&)>;

    bool isCountKey = false;
    std::string countKey;
    int countNum = 1;
    bool isMission = false;
    std::string missionId;
    MissionState missionState = MissionState::Triggered;
    bool isUseItem = false;
    std::string itemId;
    int useCount = 1;
    bool isMark = false;
    std::string markId;
    int markCount = 1;
    bool isCollected = false;
    std::string collectId;
    int collectedCount = 1;

    bool IsReached() const;
    void LoginEvent(AnyRef owner, DelOnFinished);

private:
    std::vector<ConditionInfo> Parts() const;
};
BOOST_DESCRIBE_STRUCT(ConditionsInfo, (),
                      (isCountKey, countKey, countNum, isMission, missionId, missionState, isUseItem, itemId, useCount,
                       isMark, markId, markCount, isCollected, collectId, collectedCount))

/// Any number of tests that must hold together. It can only be asked.
struct ConditionArray {
    std::vector<ConditionInfo> conditions;
    bool IsReach() const { return AllReached(conditions); }
};
BOOST_DESCRIBE_STRUCT(ConditionArray, (), (conditions))

/// Arms a condition for a single call.
template<class Condition>
void Await(AnyRef owner, Condition& condition, std::function<void()> then) {
    condition.LoginEvent(owner, [then = std::move(then)](Condition& reached) {
        reached.LogoutEvent();
        then();
    });
}
