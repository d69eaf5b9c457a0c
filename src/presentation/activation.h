#pragma once
#include "engine/object/object.h"

/// Who is there, and when: by chance, or one after another.
namespace QvTool {

/// Switches on a few of many, and the others off.
///     {"QvTool.ArrayRandomActive": {"launchOnStart": true, "count": 2, "targets": ["Frog", "Duck", "Heron"]}}
class ArrayRandomActive : public Component {
public:
    bool launchOnStart = false;
    int count = 1;       ///< Picks. One may be picked again later, so fewer may come.
    bool active = true;  ///< What all of them become if `count` leaves none out.
    std::vector<Ref<Object>> targets;

    void Lanuch();
    void SetActiveAll(bool);
    void ReInit() { SetActiveAll(!active); }
    void OnFirstFrame() override {
        if (launchOnStart) Lanuch();
    }
    DESCRIBE(ArrayRandomActive, (Component), (launchOnStart, active, count, targets, Lanuch, SetActiveAll, ReInit))
};

/// Does something after a while, nobody knows when. To do it again and again, wire DoLaunch, too:
///     {"QvTool.RandomWaitDoEvent": {"onLaunch": [{"on": "Fish", "call": "Play", "with": ["Leap"]},
///                                                {"on": "Fish", "call": "DoLaunch"}]}}
class RandomWaitDoEvent : public Component {
public:
    bool launchOnStart = true;
    float minTime = 1, maxTime = 5;  ///< Seconds.
    bool ignoreScaleTime = false;    ///< Real ones.
    Event<> onLaunch;

    void DoLaunch();  ///< Does nothing while it waits.
    void OnFirstFrame() override {
        if (launchOnStart) DoLaunch();
    }

private:
    bool isLaunching = false;
    DESCRIBE(RandomWaitDoEvent, (Component), (launchOnStart, minTime, maxTime, ignoreScaleTime, onLaunch, DoLaunch))
};

/// Switches things on one after another, once, so that no frame has to bear all of them.
class OrderActiveGameObjects : public Component {
public:
    bool activeOnStart = true;
    std::vector<Ref<Object>> targets;
    int startDelayFrame = 5, distanceFrame = 5;  ///< Frames before the first one, and between two.
    Event<> onLoadEvent;                         ///< All are there.

    void DoStart();
    void OnFirstFrame() override {
        if (activeOnStart) DoStart();
    }

private:
    Routine SwitchOn();
    bool isLoading = false;  // or has loaded
    DESCRIBE(OrderActiveGameObjects, (Component),
             (activeOnStart, targets, startDelayFrame, distanceFrame, onLoadEvent, DoStart))
};

}  // namespace QvTool
