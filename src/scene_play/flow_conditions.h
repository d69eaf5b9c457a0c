#pragma once
#include "scene_play/conditions.h"
#include "scene_play/pointer_objects.h"
#include "ui/buttons.h"

/// Does something as soon as a condition holds, and again whenever the scene opens with it.
class Flow_SingleBehaviour : public Component {
public:
    ConditionInfo conditionInfo;
    Event<> reachAction;
    void SwitchToFinished() { reachAction.Raise(); }
    void OnFirstFrame() override;
    DESCRIBE(Flow_SingleBehaviour, (Component), (conditionInfo, reachAction, SwitchToFinished))
};

/// Does something once all conditions hold. With a mark it happens only once in a season.
class Flow_ComplexBehaviour : public Component {
public:
    std::string markId;
    std::vector<ConditionInfo> conditionsInfo;
    Event<> reachAction;

    bool IsEnded() const { return !markId.empty() && CollectionData::instance().IsMarkedItem(markId); }
    bool IsReached() const;
    void SwitchToFinished();
    void OnFirstFrame() override;

private:
    void LoginEvent();
    void LogoutEvent();
    int markListener = 0;
    DESCRIBE(Flow_ComplexBehaviour, (Component), (markId, conditionsInfo, reachAction, SwitchToFinished))
};

/// The same between two moments: it begins when all conditions hold, and ends when all end conditions do. Without end
/// conditions it has ended from the start.
class Flow_MultiConditions : public Component {
public:
    std::vector<ConditionInfo> endConditions, conditionsInfo;
    Event<> reachAction, onReachEndAction;

    bool IsEnded() const;
    bool IsReached() const;
    void SwitchToFinished();
    void SwitchEnded();
    void OnFirstFrame() override;

private:
    void LogoutEvent();
    DESCRIBE(Flow_MultiConditions, (Component),
             (endConditions, conditionsInfo, reachAction, onReachEndAction, SwitchToFinished, SwitchEnded))
};

/// A tap that depends on what the player has done so far.
class TapWithConditionArray : public InputBase {
public:
    ConditionArray conditionArray;
    Event<> onClickReach, onClickUnreach;
    void OnPointerClick() override { (conditionArray.IsReach() ? onClickReach : onClickUnreach).Raise(); }
    DESCRIBE(TapWithConditionArray, (InputBase), (conditionArray, onClickReach, onClickUnreach))
};

/// The same for a button on a canvas.
class UIBtnWithConditionArray : public QvTool::UIButtonBase {
public:
    ConditionArray conditionArray;
    Event<> onClickReach, onClickUnreach;
    void OnClick() override { (conditionArray.IsReach() ? onClickReach : onClickUnreach).Raise(); }
    DESCRIBE(UIBtnWithConditionArray, (QvTool::UIButtonBase), (conditionArray, onClickReach, onClickUnreach))
};

namespace GameFlow {

/// Counts the four-leaf clover of the season when somebody finds it.
class Flow_FourLeftCount : public Component {
public:
    void AddCount();
    DESCRIBE(Flow_FourLeftCount, (Component), (AddCount))
};

}  // namespace GameFlow
