#pragma once
// Bases of actions that do one thing with a component when their state is entered, and have finished. For the source
// files of actions only. Those that need no component derive from engine::AtOnce.
//     /// Counts a counter up.
//     class PM_AddTargetCount : public ComponentAction<CountItem> {
//         void Act(CountItem& counter) override { counter.OnCountAdd(); }
//         DESCRIBE(PM_AddTargetCount, (ComponentAction<CountItem>), ())
//     };
#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/machine/field.h"

namespace QvTool::Actions {

using engine::Field, engine::StateAction, engine::Target;

/// Does one thing when the state is entered, or again in every frame until it is left.
class Repeated : public StateAction {
public:
    bool everyFrame = false;
    void Enter() override {
        Do();
        if (!everyFrame) Finish();
    }
    void Update() override { Do(); }

protected:
    virtual void Do() = 0;
    DESCRIBE(Repeated, (StateAction), (everyFrame))
};

/// Acts on that component of its `gameObject`. Without one, quietly nothing.
template<class C>
class ComponentAction : public engine::AtOnce {
public:
    Target gameObject;

protected:
    void Do() override {
        auto object = gameObject.Get(*this);
        if (auto part = object ? object->template Get<C>() : Ref<C>()) Act(*part);
    }
    virtual void Act(C&) = 0;
    DESCRIBE(ComponentAction, (engine::AtOnce), (gameObject))
};

/// Acts on that component of its `target`, and warns without one.
template<class C>
class PM_SetComponent : public StateAction {
public:
    Target target;
    void Enter() override {
        if (!UpdateCache()) return Finish();
        OnScriptEnter();
        if (FinishedOnEnter()) Finish();
    }

protected:
    Ref<C> script;
    virtual void OnScriptEnter() = 0;
    virtual bool FinishedOnEnter() const { return true; }
    bool UpdateCache() {
        auto wanted = target.Get(*this);
        if (script && wanted == lastGo) return true;
        lastGo = wanted;
        if (wanted) script = wanted->template Get<C>();
        if (!script)
            engine::LogWarning(fmt::format("{} - [{}] - GetComponet - Missing component - target is {}", Owner().name,
                                           machine().ActiveState(), wanted ? wanted->name : "Null"));
        return bool(script);
    }

private:
    Ref<Object> lastGo;
    DESCRIBE(PM_SetComponent, (StateAction), (target))
};

/// Acts on that component of each direct child of its target.
template<class C>
class PM_SetComponents : public StateAction {
public:
    Target parent;
    void Enter() override {
        if (CheckLegal()) {
            UpdateCache();
            for (auto& one : std::vector(list))
                if (one) OnScriptEnter(*one);
            if (!FinishedOnEnter()) return;
        }
        Finish();
    }

protected:
    std::vector<Ref<C>> list;
    virtual bool CheckLegal() const { return true; }
    virtual void OnScriptEnter(C&) = 0;
    virtual bool FinishedOnEnter() const { return true; }

private:
    void UpdateCache() {
        auto wanted = parent.Get(*this);
        if (wanted == lastGo && wanted) return;
        lastGo = wanted;
        list.clear();
        if (!wanted) return;
        for (auto& child : wanted->Children())
            if (auto part = child->template Get<C>()) list.push_back(part);
    }
    Ref<Object> lastGo;
    DESCRIBE(PM_SetComponents, (StateAction), (parent))
};

}  // namespace QvTool::Actions
