#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/data/log.h"
#include "engine/object/world.h"
#include "engine/reset.h"
#include "tool_core/lists.h"

/// Can be found by a mark, also while it is inactive: `class FSMArrayCtrl : public QvGlobalBase<FSMArrayCtrl>`.
template<class T>
class QvGlobalBase : public Component {
public:
    std::string markName;

    static Ref<T> Find(const std::string& mark) {  ///< The first one that carries it now.
        auto found = std::ranges::find_if(listItems, [&](auto& one) { return one && one->markName == mark; });
        return found == listItems.end() ? nullptr : *found;
    }
    static const std::vector<Ref<T>>& FindAll() { return listItems; }
    static void DestoryAllSceneObject() {  ///< At the end of the frame.
        for (auto& one : listItems)
            if (one) engine::world.DestroyAfter(one->object(), 0);
    }

    void OnCreate() override {
        if (!markName.empty()) listItems.push_back(static_cast<T&>(*this));
    }
    void OnDestroy() override { std::erase(listItems, Ref<T>(static_cast<T&>(*this))); }

private:
    static inline std::vector<Ref<T>> listItems;
    DESCRIBE(QvGlobalBase, (Component), (markName))
};

namespace QvTool {

/// A member of a group of any kind.
class GlobalGroupBase : public Component {
public:
    virtual Ref<Object> GetSceneObject() { return object(); }  ///< What the group switches, destroys or collects.
    Ref<Object> GetGameObject() { return GetSceneObject(); }

protected:
    template<class T>
    Ref<Object> ObjectOfOr(const Ref<T>& one) {
        return one ? Ref<Object>(QvExtension::ObjectOf(*one)) : object();
    }
    DESCRIBE(GlobalGroupBase, (Component), ())
};

/// Members of one kind with a group name are switched, destroyed and collected together, from anywhere. A member
/// belongs to its group while it is on. Every operation is about those who belong to it when the call begins.
template<class T>
class QvGlobalGroup : public GlobalGroupBase {
public:
    using List = std::vector<Ref<T>>;
    std::string groupName;

    static const List* Find(const std::string& group) {  ///< None for a name that no member ever had.
        auto found = DictObjs().find(group);
        return group.empty() || found == DictObjs().end() ? nullptr : &found->second;
    }
    static std::vector<Ref<Object>> FindObjs(const std::string& group) {
        std::vector<Ref<Object>> objects;
        ForEach(Members(group), [&](T& member) { objects.push_back(member.GetSceneObject()); });
        return objects;
    }
    static std::vector<Ref<Object>> GetArray(const std::string& group) { return FindObjs(group); }

    static void SetActive(const std::string& group, bool act) { Switch(Members(group), act); }
    /// So many of them, chosen at random: `ranMin` up to `ranMax` - 1.
    static void SetActive(const std::string& group, bool act, int ranMin, int ranMax) {
        if (Knows(group)) Switch(QvExtension::GetRandomList(Members(group), ranMin, ranMax), act);
    }

    // At the end of the frame.
    static void DestroyObjs(const std::string& group) {
        if (Knows(group)) ForEach(Members(group), [](T& member) { engine::world.DestroyAfter(member.object(), 0); });
    }
    static void DestroyTargetAndGroup(const std::string& group) {
        if (!Knows(group)) return;
        ForEach(Members(group), [](T& member) {
            engine::world.DestroyAfter(member.GetSceneObject(), 0);
            engine::world.DestroyAfter(member, 0);
        });
    }

    void OnEnable() override {
        if (!groupName.empty()) DictObjs()[groupName].push_back(static_cast<T&>(*this));
    }
    void OnDisable() override {
        auto group = DictObjs().find(groupName);
        if (group == DictObjs().end()) return;
        auto self = std::ranges::find(group->second, Ref<T>(static_cast<T&>(*this)));
        if (self != group->second.end()) group->second.erase(self);
    }

    static List Members(const std::string& group) {
        auto* found = Find(group);
        return found ? *found : List();
    }

protected:
    template<class Act>
    static void ForEach(const List& members, const Act& act) {
        for (auto& member : members)
            if (member) act(*member);
    }

private:
    /// A name once used stays known, even when nobody is left.
    static std::map<std::string, List>& DictObjs() {
        static std::map<std::string, List> all;
        [[maybe_unused]] static const bool resets = engine::AtReset([] { all.clear(); });
        return all;
    }
    static bool Knows(const std::string& group) {
        if (!Find(group)) engine::LogInfo("List is null with name : " + group);
        return Find(group);
    }
    static void Switch(const List& members, bool act) {
        ForEach(members, [&](T& member) {
            if (auto target = member.GetSceneObject()) QvExtension::SetActive(target, act);
        });
    }
    DESCRIBE(QvGlobalGroup, (GlobalGroupBase), (groupName))
};

/// A group of plain objects.
class QvGroup : public QvGlobalGroup<QvGroup> {
public:
    Ref<Object> goTarget;  ///< None: the member's own object.
    Ref<Object> GetSceneObject() override { return ObjectOfOr(goTarget); }
    DESCRIBE(QvGroup, (QvGlobalGroup<QvGroup>), (goTarget))
};

/// A group of components of one kind, each by default the first of its kind on the member's object or below.
template<class G, class C>
class QvGroupOf : public QvGlobalGroup<QvGroupOf<G, C>> {
public:
    Ref<C> target;
    Ref<Object> GetSceneObject() override { return this->ObjectOfOr(target); }
    void SetUpDefaults() override { Refresh(); }
    virtual void Refresh() {
        if (!target) target = this->object().template GetBelow<C>(engine::Search::All);
    }

private:
    using Base = QvGlobalGroup<QvGroupOf<G, C>>;
    DESCRIBE(QvGroupOf, (Base), (target))
};

/// Leads the opacity of a whole group from a clip or from a scene's wiring, whenever its own value changes.
class GroupAlphaDriver : public Component {
public:
    std::string groupName;
    float alpha = 1;
    void OnFirstFrame() override { preAlpha = alpha; }
    void OnUpdate() override {
        if (std::exchange(preAlpha, alpha) != alpha) Apply();
    }

protected:
    virtual void Apply() = 0;

private:
    float preAlpha = 1;
    DESCRIBE(GroupAlphaDriver, (Component), (groupName, alpha))
};

}  // namespace QvTool
