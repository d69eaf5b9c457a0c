#pragma once
#include <functional>
#include <string>
#include <vector>

#include "scene_play/collection_data.h"

enum class ConditionType { Count = 1, Mission, UseItem, Mark, None, Collected };
BOOST_DESCRIBE_ENUM(ConditionType, Count, Mission, UseItem, Mark, None, Collected)

/// Waits for changes of the player's progress. A copy doesn't wait.
class ProgressListener {
public:
    ProgressListener() = default;
    ProgressListener(const ProgressListener&) {}
    ProgressListener& operator=(const ProgressListener&) { return *this; }

    bool IsLoginEvent() const { return isArmed; }
    void LogoutEvent();

protected:
    using Change = std::function<void(const std::string& id, int value)>;
    void Listen(AnyRef owner, StaticEvent<std::string, int>&, Change);
    bool isArmed = false;

private:
    std::vector<std::pair<StaticEvent<std::string, int>*, int>> registrations;
};

/// One test of the player's progress. It can be asked, or armed: then it calls back with every change that fulfils it,
/// until it is disarmed or its owner is gone.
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

    /// Armed again, it only calls the new listener. It says nothing of what holds already.
    void LoginEvent(AnyRef owner, DelOnFinished);
    void Finished();  ///< Calls back, whatever holds.

    void E_TriggerCondition();            ///< For testers: makes it true.
    std::string ToEditorString() const;   ///< "Done Count(T_Stone - 3)"
    std::string ToEditorString2() const;  ///< "Count - T_Stone - 3"

private:
    friend struct ConditionsInfo;
    struct Goal {
        StaticEvent<std::string, int>* event;
        std::string id;
        int value;
        bool IsMet(const std::string& changed, int now) const { return changed == id && now >= value; }
    };
    Goal GetGoal() const;
    std::string Detail() const;
    DelOnFinished eventOnFinished;
};
BOOST_DESCRIBE_STRUCT(ConditionInfo, (),
                      (conditionType, countKey, countNum, missionId, missionState, itemId, useCount, markId, markCount,
                       collectedCount))

/// Several tests that must hold together. Armed, it calls back once they all do.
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
    DelOnFinished eventOnFinished;
};
BOOST_DESCRIBE_STRUCT(ConditionsInfo, (),
                      (isCountKey, countKey, countNum, isMission, missionId, missionState, isUseItem, itemId, useCount,
                       isMark, markId, markCount, isCollected, collectId, collectedCount))

struct ConditionArray {
    std::vector<ConditionInfo> conditions;
    bool IsReach() const;
};
BOOST_DESCRIBE_STRUCT(ConditionArray, (), (conditions))
