// What scene state machines do with objects: make them, switch them, place them.
#include "fsm_actions/choices.h"
#include "fsm_actions/component_actions.h"
#include "tool_core/extensions.h"
#include "tool_core/pools/prefab_pool.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/tools.h"

using engine::AtOnce, engine::EventField, engine::Field, engine::StateAction, engine::Target, engine::Vec2,
    engine::Vec3;

namespace QvTool::Actions {

// ---- making and switching -------------------------------------------------------------------------------------------

class AddChild : public AtOnce {
public:
    Target parent;
    Field<Ref<Object>> prefab;
    bool changeLayer = true, isPrefabSize = false;
    Field<Ref<Object>> storeObj;

protected:
    void Do() override {
        // Without a prefab nothing is made, and `storeObj` keeps what it held.
        if (!prefab.Get()) return;
        // If the target yields no object, the machine's own object becomes the parent.
        auto home = parent.Get(*this);
        storeObj.Set(QvTools::AddGameObj(home ? home : Ref(Owner()), prefab, changeLayer, isPrefabSize));
    }
    DESCRIBE(AddChild, (AtOnce), (parent, prefab, changeLayer, isPrefabSize, storeObj))
};

class GetPrefabFromPool : public AtOnce {
public:
    Field<std::string> poolName = std::string("poolName");
    Field<Ref<Object>> storeObj;

protected:
    void Do() override { storeObj.Set(PrefabPoolBase::GetPrefab(poolName)); }
    DESCRIBE(GetPrefabFromPool, (AtOnce), (poolName, storeObj))
};

/// At once, or after a time for which the state waits.
class ActiveGameObject : public StateAction {
public:
    Target gameObject;
    Field<float> time = 0;
    bool realTime = false;
    Field<bool> activate = true;
    void Enter() override {
        // Each entry starts the wait anew. The object is looked up only here, so a target variable
        // that changes during the wait has no effect.
        waited = 0;
        object = gameObject.Get(*this);
        // With no object there is nothing to wait for, so this ends at once, just as a time of 0
        // or less does.
        if (!object || time <= 0) Switch();
    }
    void Update() override {
        // Counts whole frames: with `time` 0.5 and frames of 0.2 seconds it switches in the third,
        // at 0.6.
        if ((waited += Delta(realTime)) >= time) Switch();
    }

private:
    // Enter also comes here with an empty `object`. Finish must be called even then, or the state
    // would go on waiting.
    void Switch() {
        if (object) QvExtension::SetActiveSafe(*object, activate);
        Finish();
    }
    Ref<Object> object;
    float waited = 0;
    DESCRIBE(ActiveGameObject, (StateAction), (gameObject, time, realTime, activate))
};

class ActiveGameObjects : public AtOnce {
public:
    Field<engine::Array> arrayTarget;
    Field<bool> active = true;

protected:
    void Do() override {
        // Entries that aren't an Object give null in the cast and are passed over, so a mixed list
        // does no harm.
        for (auto& entry : arrayTarget.Get())
            if (auto* one = dynamic_cast<Object*>(engine::EntityIn(entry))) QvExtension::SetActiveSafe(*one, active);
    }
    DESCRIBE(ActiveGameObjects, (AtOnce), (arrayTarget, active))
};
using ActiveGameObjects_Dir = ActiveGameObjects;

class IsActive : public engine::Question {
public:
    Target gameobject;
    Field<bool> inHierarchy = false;
    EventField eventOnActive, eventOnDeactive;

protected:
    EventField Answer() override {
        auto object = gameobject.Get(*this);
        // Without an object the answer is an empty event, neither of the two.
        if (!object) return {};
        // The two tests differ below a parent that is off: an object whose own flag is on gives
        // `eventOnActive` by its flag, but `eventOnDeactive` with `inHierarchy`.
        return (inHierarchy ? object->ActiveInScene() : object->Active()) ? eventOnActive : eventOnDeactive;
    }
    DESCRIBE(IsActive, (Question), (gameobject, inHierarchy, eventOnActive, eventOnDeactive))
};

class ObjIsNull : public engine::Question {
public:
    Field<AnyRef> obj;
    EventField isNull, isNotNull;

protected:
    EventField Answer() override { return obj.Get() ? isNotNull : isNull; }
    DESCRIBE(ObjIsNull, (Question), (obj, isNull, isNotNull))
};

// ActiveGameObjects and ActiveGameObjects_Dir name one and the same type, so a change to it
// reaches both.
REGISTER(QvTool::Actions::AddChild)
REGISTER(QvTool::Actions::GetPrefabFromPool)
REGISTER(QvTool::Actions::ActiveGameObject)
REGISTER(QvTool::Actions::ActiveGameObjects)
REGISTER(QvTool::Actions::ActiveGameObjects_Dir)
REGISTER(QvTool::Actions::IsActive)
REGISTER(QvTool::Actions::ObjIsNull)

}  // namespace QvTool::Actions

/// Where the global number "FSMActiveLog" is set, the log tells who switched what.
static void Switch(Object& object, bool active, const StateAction& action) {
    // Compares the object's own flag, not whether it is active in the scene. If the flag is
    // already right, nothing is logged either.
    if (object.Active() == active) return;
    object.SetActive(active);
    LogSwitch("FSMActiveLog")
        .Of(action.Owner(), "{} --- fsm --- active : {} {} --  state {}", action.Owner().name,
            active ? "True" : "False", object.name, action.machine().ActiveState());
}

class PM_ActiveGo : public AtOnce {
public:
    Target gameObject;
    Field<bool> isActive = true;

protected:
    void Do() override {
        // Goes through Switch and not straight to the object, so that the change can appear in the
        // log.
        if (auto object = gameObject.Get(*this)) Switch(*object, isActive, *this);
    }
    DESCRIBE(PM_ActiveGo, (AtOnce), (gameObject, isActive))
};
REGISTER(PM_ActiveGo)

/// The same with all that belongs to it, for a while or for good.
class ActivateGameObject : public QvTool::Actions::Repeated {
public:
    Target gameObject;
    Field<bool> activate = true;
    Field<bool> recursive = true;  ///< Everything below it gets its own flag as well.
    bool resetOnExit = false;
    void Exit() override {
        // Sets the opposite of `activate` as it reads on leaving, not the state from before. With
        // `activate` true, an object that was already on is off afterwards.
        if (resetOnExit && activatedGameObject) Apply(*activatedGameObject, !activate);
    }

private:
    void Do() override {
        // Kept for Exit. If the target changes while this repeats, only the last object is reset.
        activatedGameObject = gameObject.Get(*this);
        if (!activatedGameObject) return;
        // Only the single switch goes through the logging Switch; the recursive one doesn't.
        recursive ? Apply(*activatedGameObject, activate) : Switch(*activatedGameObject, activate, *this);
    }
    // Switches the object first, then its children, each with everything below it. Children that
    // had been off on their own are switched as well, and their earlier flags aren't kept. Exit
    // uses it too, so without `recursive` it must stop after the object itself.
    void Apply(Object& object, bool active) const {
        QvTool::QvExtension::SetActiveSafe(object, active);
        if (!recursive) return;
        for (auto& child : object.ChildList())
            if (child) Apply(*child, active);
    }
    Ref<Object> activatedGameObject;
    DESCRIBE(ActivateGameObject, (Repeated), (gameObject, activate, recursive, resetOnExit))
};

/// Whether it is there, with all above it.
class GetGameObjectActiveState : public AtOnce {
public:
    Target gameObject;
    Field<bool> result;

private:
    void Do() override {
        // Without an object `result` keeps its old value, so it may still tell of an earlier one.
        if (auto object = gameObject.Get(*this)) result.Set(object->ActiveInScene());
    }
    DESCRIBE(GetGameObjectActiveState, (AtOnce), (gameObject, result))
};
REGISTER(ActivateGameObject)
REGISTER(GetGameObjectActiveState)

namespace QvTool {

class PM_GetChildWithIndex : public AtOnce {
public:
    Target parent;
    Field<int> index = 0;
    Field<Ref<Object>> store;

private:
    void Do() override {
        auto object = parent.Get(*this);
        auto children = object ? object->ChildList() : std::vector<Ref<Object>>();
        // One comparison covers both ends: as std::size_t an index of -1 becomes a huge number and
        // fails like one past the end. A missing parent gives an empty list, where every index
        // fails. In these cases `store` stays as it was.
        if (std::size_t(index.Get()) < children.size()) store.Set(children[std::size_t(index.Get())]);
    }
    DESCRIBE(PM_GetChildWithIndex, (AtOnce), (parent, index, store))
};

/// Switches the first objects of a list, and each time the next ones, up to `count`.
class PM_ActiveArray : public AtOnce {
public:
    Field<engine::Array> arrayTarget;
    Field<int> count = 10;
    Field<bool> active = true;
    bool recordIndex = true;  ///< Goes on next time where it has stopped.
    int lastIndex = 0;

private:
    void Do() override {
        auto objects = engine::EachOf<Object>(arrayTarget);
        // `count` is a place in the list, not a number for each run. With `count` 10 and 6 objects
        // the first run switches 0 to 5 and keeps 6; once the list has grown to 12, the next run
        // switches 6 to 9, and later ones nothing.
        int end = std::clamp(count.Get(), 0, int(objects.size()));
        // `lastIndex` can be set from outside, so a negative one is raised to 0 before it serves
        // as an index.
        for (int i = std::max(lastIndex, 0); i < end; i++)
            if (auto& one = objects[std::size_t(i)]) QvExtension::SetActiveSafe(*one, active);
        // An empty list leaves the mark alone. A list that has shrunk moves it back: from 6 to 4
        // if only 4 objects are left.
        if (recordIndex && !objects.empty()) lastIndex = end;
    }
    DESCRIBE(PM_ActiveArray, (AtOnce), (arrayTarget, count, active, recordIndex, lastIndex))
};
REGISTER(QvTool::PM_GetChildWithIndex)
REGISTER(QvTool::PM_ActiveArray)

}  // namespace QvTool

// ---- placing --------------------------------------------------------------------------------------------------------

/// Puts its object to a place or to another object; single coordinates win. Unset, all stays as it is. With
/// `lateUpdate` it comes after the clips of that frame.
template<class V>
class SetPositionOf : public StateAction {
public:
    Target gameObject;
    Field<V> vector;
    Field<Ref<Object>> transformPosition;
    Field<float> x, y;
    Space space = Space::Self;
    bool everyFrame = false, lateUpdate = false;

    void Enter() override {
        // With `lateUpdate` neither placing nor finishing may happen here; LateUpdate does both.
        if (lateUpdate) return;
        Place();
        if (!everyFrame) Finish();
    }
    void Update() override {
        if (!lateUpdate) Place();
    }
    bool WantsLate() const override { return lateUpdate; }
    void LateUpdate() override {
        Place();
        if (!everyFrame) Finish();
    }

protected:
    // Overwrites single coordinates of a place that Wanted has already worked out. They count in
    // the same space as `space` says.
    virtual void Replace(Vec3& place) const {
        if (!x.IsNone()) place.x = x;
        if (!y.IsNone()) place.y = y;
    }

private:
    void Place() {
        auto object = gameObject.Get(*this);
        // Without an object nothing moves, but the callers still finish as usual.
        if (!object) return;
        auto place = Wanted(*object);
        // Must come after Wanted, so that single coordinates win: a vector of (1, 2, 3) with `y` 5
        // gives (1, 5, 3).
        Replace(place);
        space == Space::Self ? object->SetLocalPosition(place) : object->SetPosition(place);
    }
    // Returns a place in the space that `space` names, since Place writes it back in that one. The
    // other object comes before `vector`, and `vector` before the present place.
    Vec3 Wanted(const Object& object) const {
        if (auto other = transformPosition.Get()) {
            // Under the same parent both local positions have the same origin and axes, so no
            // conversion is needed.
            if (space == Space::Self && object.Parent() == other->Parent()) return other->LocalPosition();
            // An object without a parent has the world as its local space, so the world position
            // fits there too.
            if (space == Space::World || !object.Parent()) return other->Position();
            // Different parents: the way leads through the world into the space of this object's
            // parent.
            return object.Parent()->ToLocal(other->Position());
        }
        if (!vector.IsNone()) return Vec3(vector.Get());
        // Starting from the present place lets a lone `x` move the object while the other
        // coordinates stay.
        return space == Space::Self ? object.LocalPosition() : object.Position();
    }
    DESCRIBE(SetPositionOf, (StateAction), (gameObject, vector, transformPosition, x, y, space, everyFrame, lateUpdate))
};

using SetPosition2d_Pro = SetPositionOf<Vec2>;
class SetPosition_Pro : public SetPositionOf<Vec3> {
public:
    Field<float> z;

private:
    void Replace(Vec3& place) const override {
        // Without this call `x` and `y` would be ignored here, as this method replaces the one in
        // the base.
        SetPositionOf::Replace(place);
        if (!z.IsNone()) place.z = z;
    }
    DESCRIBE(SetPosition_Pro, (SetPositionOf<Vec3>), (z))
};
REGISTER(SetPosition2d_Pro)
REGISTER(SetPosition_Pro)
