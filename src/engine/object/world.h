#pragma once
#include <list>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/object/object.h"

namespace engine {

/// Root objects that come and go together.
struct Scene : Entity {
    std::string name;
    /// No hook runs in a scene that is not live, and no search finds its objects: templates, scenes still loading.
    bool live = true;
    bool survives = false;   ///< Single loads leave it alone.
    bool isContent = false;  ///< Loaded from a file; at the end of the game these go first.
    std::vector<std::unique_ptr<Object>> roots;

    using Entity::End;
};

/// All objects, and the order in which the engine calls them.
class World {
public:
    Object& NewObject(std::string name, Object* parent = nullptr);  ///< Without a parent: in the active scene.
    Object& Copy(const Object& source, Object* parent = nullptr);   ///< Complete before its first hook. See copy.cpp.

    /// Runs the disable and destroy hooks inside the call; then the target is none everywhere.
    void Destroy(Object&);
    void Destroy(Component&);
    void DestroyAfter(AnyRef, float scaledSeconds);  ///< 0: at the end of this frame; until then fully present.

    // Scenes. The loading of scene files is in data/scenes.h.
    Scene& NewScene(std::string name, bool live = true);
    void SetLive(Scene&);       ///< Runs the create and enable hooks of all that it holds.
    void DestroyScene(Scene&);  ///< With all its objects.
    Scene* FindScene(std::string_view name) const;
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes; }
    Scene& ActiveScene();  ///< Where new objects without a parent go.
    void SetActiveScene(Scene& scene) { activeScene = &scene; }
    void MoveTo(Scene&, Object&);  ///< A root, or out of its family.
    void KeepForEver(Object&);     ///< Survives scene loads, with its children and running timers.
    Scene& Templates();            ///< Loaded templates, outside every live scene.

    // Searches of all live scenes, active objects only.
    template<class T>
    Ref<T> Find() const;
    template<class T>
    std::vector<Ref<T>> FindAll() const;
    Ref<Object> FindObject(std::string_view name) const;

    std::uint32_t TreeVersion() const { return treeVersion; }  ///< Changes when an object came or changed its place,
    std::uint32_t SwitchVersion() const { return switchVersion; }  ///< and when a component went on or off.

    // The frame. See frame.cpp for its whole order.
    void RunFirstFrames();
    void RunPhysics();
    void RunUpdates();
    void RunLateUpdates();
    void RunRoutines(Moment);
    void DestroyDue();
    void FreeDestroyed();
    void ForAll(void (Component::*hook)());  ///< On every component that is on, in scene order.

    /// Calls at once; while create, enable or first-frame hooks are running, as soon as the last of them is done.
    void AfterHooks(std::function<void()>);

    /// Ends everything, with all hooks: first the content scenes, then, newest first, whatever survives them.
    void Clear();
    /// Since the content scenes ended: nothing is created any more, and services that are gone read as none.
    bool closing = false;

    /// What is wrong with this order itself between two frames; for tests. Nothing, if the engine has no fault.
    std::vector<std::string> Check() const;

private:
    friend class Object;
    friend class Component;
    struct Running {
        RoutineNumber number;
        Ref<Component> owner;
        Routine routine;
        bool stopped = false;
    };
    struct Due {
        AnyRef target;
        double time;
    };

    static void Collect(const Object&, std::vector<Component*>& into);  // in scene order
    Object& Twin(const Object& source, Object* parent, std::unordered_map<const Entity*, Entity*>& twins);
    template<class Work>
    void RunHooks(Work&&);
    void Settle(Object& root);  // create, then enable or disable whatever has to be
    void Settle(const std::vector<Component*>&);
    void CallHooks(const std::vector<Component*>&);
    static void Run(const std::vector<Component*>&, void (Component::*hook)());
    void Adopt(Component&, Object&, const Type&);
    void End(const std::vector<Component*>&);
    void DestroyRoots(std::vector<Object*>);
    RoutineNumber Start(Component&, Routine);

    std::vector<std::unique_ptr<Scene>> scenes;
    Scene* activeScene = nullptr;
    std::vector<std::unique_ptr<Scene>> deadScenes;  // all dead ones until the end of the frame: hooks may still run
    std::vector<std::unique_ptr<Object>> deadObjects;
    std::vector<std::unique_ptr<Component>> deadComponents;
    std::vector<Component*> firstFrames, physics, updates, lateUpdates;  // in order of creation
    std::vector<Due> due;
    std::list<Running> routines;  // a list: starting another must not move the one that is running
    RoutineNumber lastRoutine = 0;
    int inHooks = 0;
    std::vector<std::function<void()>> afterHooks;
    std::uint32_t treeVersion = 1, numbered = 0;  // how the scene orders of all objects stand
    std::uint32_t switchVersion = 0;
};

inline World world;

template<class T>
Ref<T> World::Find() const {
    for (auto& scene : scenes)
        if (scene->live)
            for (auto& root : scene->roots)
                if (auto found = root->GetBelow<T>()) return found;
    return {};
}

template<class T>
std::vector<Ref<T>> World::FindAll() const {
    std::vector<Ref<T>> all;
    for (auto& scene : scenes)
        if (scene->live)
            for (auto& root : scene->roots)
                for (auto& part : root->GetAllBelow<T>()) all.push_back(part);
    return all;
}

}  // namespace engine
