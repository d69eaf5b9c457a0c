// What scene state machines do with whole groups by their names, wherever their members are.
#include "fsm_actions/machine_groups.h"
#include "fsm_actions/timed_actions.h"
#include "tool_core/scene/sprite_groups.h"

namespace QvTool::Actions {

using engine::AtOnce, engine::random;

/// So many seconds by chance; `min` where the two leave no choice.
static float TimeBetween(const Field<float>& min, const Field<float>& max) {
    // One unset end is enough for no time at all: with `min` unset and `max` at 5 the result is 0,
    // not 5.
    if (min.IsNone() || max.IsNone()) return 0;
    // With 3 and 1 the result is 3, so `Range` gets its ends in rising order.
    return max > min ? random.Range(min.Get(), max.Get()) : min.Get();
}

// `T` must offer `Members` by group name. Without chance the whole group is returned and both
// counts are ignored. The list may hold empty places, so callers test each member.
template<class T>
static std::vector<Ref<T>> Choose(const std::string& groupName, bool byChance, int min, int max) {
    auto all = T::Members(groupName);
    return byChance ? QvExtension::GetRandomList(all, min, max) : all;
}

class QvGroupFsmCallState : public AtOnce {
public:
    Field<std::string> groupName = std::string(), stateName = std::string("Begin");
    Field<bool> randomCall = false;
    Field<int> minCount, maxCount;

protected:
    void Do() override {
        // The counts matter only with `randomCall`. In both cases the action is done at once and
        // doesn't wait for what the called states do.
        randomCall ? QvGroupFsm::RandomCallState(groupName, stateName, minCount, maxCount)
                   : QvGroupFsm::CallState(groupName, stateName);
    }
    DESCRIBE(QvGroupFsmCallState, (AtOnce), (groupName, stateName, randomCall, minCount, maxCount))
};

class QvGroupFsmSetBool : public AtOnce {
public:
    Field<std::string> groupName = std::string(), varName;
    Field<bool> value;

protected:
    // Goes to the group as a whole; there is no choice by chance as in `QvGroupFsmCallState`.
    void Do() override { QvGroupFsm::SetBoolVar(groupName, varName, value); }
    DESCRIBE(QvGroupFsmSetBool, (AtOnce), (groupName, varName, value))
};

/// Switches each member after a time of its own. The state may wait for the last one; they come in any case.
class QvGroupRangeDelaySetActive : public StateAction {
public:
    Field<std::string> groupName = std::string();
    Field<bool> active;
    Field<float> minDelay = 1, maxDelay = 2;
    bool randomCount = false;
    Field<int> minCount, maxCount;
    bool finishByDelay = false, realTime = false;

    void Enter() override {
        // The same action runs again when its state is entered again. Without this, the time from
        // the last visit would end the wait too early.
        longest = waited = 0;
        for (auto& member : Choose<QvGroup>(groupName, randomCount, minCount, maxCount)) {
            auto target = member ? member->GetSceneObject() : nullptr;
            if (!target) continue;
            // A draw below 0 counts as 0, so with -1 and 2 as ends some members may switch without
            // delay.
            float delay = std::max(TimeBetween(minDelay, maxDelay), 0.0f);
            longest = std::max(longest, delay);
            // The delay is handed over together with the clock it runs on. `Update` counts on the
            // same clock, so the wait and the switches keep step.
            QvExtension::SetActive(target, active, delay, realTime);
        }
        if (!finishByDelay) Finish();
    }
    void Update() override {
        // Adds first, then compares. With delays of 1.2, 1.9 and 1.4 it finishes in the first
        // frame that reaches 1.9. If nothing was switched, `longest` is 0 and the first update
        // ends it.
        if ((waited += Delta(realTime)) >= longest) Finish();
    }

private:
    float longest = 0, waited = 0;
    DESCRIBE(QvGroupRangeDelaySetActive, (StateAction),
             (groupName, active, minDelay, maxDelay, randomCount, minCount, maxCount, finishByDelay, realTime))
};

/// Fades the pictures of a group to one opacity, which the group remembers.
class QvGroupSpriteRendererAlphaFadeTo : public ArrayFadeToBase<QvGroupSpriteRenderer, float> {
public:
    Field<std::string> groupName = std::string();
    bool activeObj = true;  ///< They are switched on when it begins.

protected:
    // `scripts` and `fromValues` must keep the same length and order, since a start belongs to the
    // member at its index. A member without a picture therefore gets a 0 to hold its place.
    void OnScriptEnter() override {
        scripts = QvGroupSpriteRenderer::Members(groupName);
        fromValues.clear();
        for (auto& one : scripts)
            fromValues.push_back(one && one->spriteRenderer ? one->spriteRenderer->colour.a : 0);
    }
    void OnDelayDone() override {
        for (auto& one : scripts)
            if (activeObj && one && one->spriteRenderer) one->spriteRenderer->object().SetActive(true);
        // Recorded as the fade begins, not as it ends, so the group has the goal on record even if
        // the state is left halfway.
        QvGroupSpriteRenderer::RecordAlpha(groupName, toValue);
    }
    void SetValue(QvGroupSpriteRenderer& one, const float& alpha) override {
        if (one.spriteRenderer) QvExtension::SetAlpha(*one.spriteRenderer, alpha);
    }
    using Base = ArrayFadeToBase<QvGroupSpriteRenderer, float>;
    DESCRIBE(QvGroupSpriteRendererAlphaFadeTo, (Base), (groupName, activeObj))
};

/// Each picture begins when it likes, and takes its own time.
class QvGroupSpriteRendererAlphaFadeTo_Random : public DelayBase {
public:
    Field<std::string> groupName = std::string();
    bool activeObj = true;
    Field<float> fadeToValue = 1, minDelayTimeToFade = 1, maxDelayTimeToFade = 2, minFadeTime = 1, maxFadeTime = 2;
    bool useRandomCount = false;
    Field<int> minCount = 10, maxCount = 50;
    bool finishWaitFaded = false;  ///< The state waits for the last one.

protected:
    void OnDelayDone() override {
        // Counted from the end of the action's own delay, not from entering the state.
        longest = waited = 0;
        for (auto& one : Choose<QvGroupSpriteRenderer>(groupName, useRandomCount, minCount, maxCount)) {
            if (!one || !one->spriteRenderer) continue;
            float begins = TimeBetween(minDelayTimeToFade, maxDelayTimeToFade), takes = TimeBetween(minFadeTime, maxFadeTime);
            // A picture that begins after 1.5 seconds and takes 1.2 is done at 2.7. One with 1.1
            // and 1.9 is done at 3, and the wait lasts for that one.
            longest = std::max(longest, begins + takes);
            // Each fade is handed over with its own times, and this action keeps no hold on it.
            // Unlike `QvGroupSpriteRendererAlphaFadeTo`, it records no opacity for the group.
            QvExtension::FadeTo(one->spriteRenderer, fadeToValue, takes, begins, realTime, activeObj);
        }
    }
    void OnUpdateAction() override {
        // Without `finishWaitFaded` the state goes on at the first update after the delay, while
        // the fades still run. Otherwise the time is tested before it is added, so the end comes
        // one update after `longest` is reached.
        if (!finishWaitFaded || waited >= longest) return Finish();
        waited += Delta(realTime);
    }

private:
    float longest = 0, waited = 0;
    DESCRIBE(QvGroupSpriteRendererAlphaFadeTo_Random, (DelayBase),
             (groupName, activeObj, fadeToValue, minDelayTimeToFade, maxDelayTimeToFade, minFadeTime, maxFadeTime,
              useRandomCount, minCount, maxCount, finishWaitFaded))
};

class DestroyAll_QvGroupSpriteRenderer : public AtOnce {
public:
    // A plain text and not a `Field`, so the name is fixed in the scene and can't come from a
    // variable.
    std::string groupName;

protected:
    void Do() override {
        // An unnamed group is left alone: nothing is recorded or destroyed.
        if (groupName.empty()) return;
        // The opacity of 0 is recorded while the members are still there; destroying them comes
        // last.
        QvGroupSpriteRenderer::RecordAlpha(groupName, 0);
        QvGroupSpriteRenderer::DestroyTargetAndGroup(groupName);
    }
    DESCRIBE(DestroyAll_QvGroupSpriteRenderer, (AtOnce), (groupName))
};

REGISTER(QvTool::Actions::QvGroupFsmCallState)
REGISTER(QvTool::Actions::QvGroupFsmSetBool)
REGISTER(QvTool::Actions::QvGroupRangeDelaySetActive)
REGISTER(QvTool::Actions::QvGroupSpriteRendererAlphaFadeTo)
REGISTER(QvTool::Actions::QvGroupSpriteRendererAlphaFadeTo_Random)
REGISTER(QvTool::Actions::DestroyAll_QvGroupSpriteRenderer)

}  // namespace QvTool::Actions
