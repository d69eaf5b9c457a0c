/*
 * Keeps named pools of template copies, and spawners that hold at most one copy each. Both enter
 * the shared maps in OnCreate, and the static calls look a name up there before they pass on to
 * the members. A copy stands in curSpawnObjs while it is out and in listGc while it is free; its
 * PrefabObj remembers the pool, so that PrefabObj::Despawn finds the way back. An engine reset
 * empties both maps.
 */
#include "tool_core/pools/prefab_pool.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "tool_core/lists.h"
#include "tool_core/tools.h"

using engine::LogInfo;

namespace QvTool {

static std::map<std::string, Ref<PrefabPoolBase>> prefabPools;
static std::map<std::string, std::vector<Ref<PrefabSpawner>>> spawners;
static const bool UNNAMED = engine::AtReset([] {
    prefabPools.clear();
    spawners.clear();
});

// ---- by name --------------------------------------------------------------------------------------------------------

static Ref<PrefabPoolBase> Find(const std::string& name, const char* complaint) {
    auto found = prefabPools.find(name);
    if (found == prefabPools.end()) return LogInfo(complaint + name), nullptr;
    return found->second;
}

Ref<PrefabObj> PrefabPoolBase::Spawn(const std::string& name) {
    auto pool = Find(name, "Don't found Pool of name ");
    return pool ? pool->Spawn_() : nullptr;
}
Ref<Object> PrefabPoolBase::GetPrefab(const std::string& name) {
    auto pool = Find(name, "Don't found Pool of name ");
    return pool ? pool->GetPrefab() : nullptr;
}
void PrefabPoolBase::DespawnAll(const std::string& name) {
    if (auto pool = Find(name, "Dont found pool name of ")) pool->DespawnAll_();
}
void PrefabPoolBase::Despawn(Ref<PrefabPoolBase> pool, PrefabObj& copy, bool isDestroy) {
    if (pool) pool->Despawn_(copy, isDestroy);
}

void PrefabPoolBase::OnCreate() {
    if (!prefabPools.try_emplace(poolName, *this).second) LogInfo("--- PrefabPool already exist pool " + poolName);
}
/// Whichever pool holds the name, it is free from now on.
void PrefabPoolBase::OnDestroy() { prefabPools.erase(poolName); }

// ---- copies ---------------------------------------------------------------------------------------------------------

void PrefabObj::Despawn(bool isDestroy) {
    PrefabPoolBase::Despawn(pool, *this, isDestroy);
    // Cleared only after the return has used it. A second call then reaches the static Despawn
    // without a pool and ends there.
    pool = nullptr;
}

// Keeps a copy from standing twice in one list; twice in listGc, it could be handed to two
// callers.
static void AddOnce(std::vector<Ref<PrefabObj>>& list, PrefabObj& copy) {
    if (QvExtension::Contains(list, Ref(copy)))
        LogInfo("--- PrefabPool already exist obj :" + copy.object().name);
    else
        list.push_back(copy);
}
void PrefabPoolBase::AddToPool(PrefabObj& copy) { AddOnce(listGc, copy); }

Ref<PrefabObj> PrefabPoolBase::CreateObj() {
    auto source = GetPrefab();
    if (!source) return {};
    // A template may bring its own PrefabObj, which is then used instead of a second one.
    auto copy = QvTools::AddGameObj(object(), source, false)->GetOrAdd<PrefabObj>();
    copy->Init(*this);
    return copy;
}

Ref<PrefabObj> PrefabPoolBase::Spawn_() {
    std::erase_if(listGc, [](auto& free) { return !free; });  // one may have been destroyed while it waited
    Ref<PrefabObj> copy;
    if (listGc.empty()) {
        copy = CreateObj();
    } else {
        copy = listGc.back();
        listGc.pop_back();
    }
    if (!copy) return {};
    AddOnce(curSpawnObjs, *copy);
    // A reused copy lost its pool in PrefabObj::Despawn; without this it could not find its way
    // back.
    copy->Init(*this);
    copy->object().SetActive(true);
    return copy;
}

void PrefabPoolBase::Despawn_(PrefabObj& copy, bool isDestroy) {
    bool wasOut = std::erase(curSpawnObjs, Ref(copy)) > 0;
    // A copy that is being destroyed just leaves both lists; it is neither moved nor switched off.
    if (isDestroy) return void(std::erase(listGc, Ref(copy)));
    AddToPool(copy);
    if (!wasOut) LogInfo("--- PrefabPool not exist obj :" + copy.object().name);
    // A copy still below the pool keeps its scale; one that was moved elsewhere comes home and is
    // set back to 1.
    if (copy.object().Parent() != &object()) {
        copy.object().SetParent(&object());
        copy.object().SetLocalScale({1, 1, 1});
    }
    copy.object().SetActive(false);
}

void PrefabPoolBase::DespawnAll_() {
    for (auto& copy : std::exchange(curSpawnObjs, {}))
        if (copy) AddToPool(*copy);
}

Ref<Object> PrefabPool_Random::GetPrefab() {
    // Without templates CreateObj makes nothing, and Spawn_ returns none before it touches
    // curSpawnObjs.
    if (prefabs.empty()) return {};
    return noRepeat ? QvExtension::GetRandom(prefabs, lastIndex) : QvExtension::GetRandom(prefabs);
}

// ---- spawners -------------------------------------------------------------------------------------------------------

static void ForAll(const std::string& name, const std::function<void(PrefabSpawner&)>& act) {
    auto found = spawners.find(name);
    if (found == spawners.end()) return LogInfo("Don't found spawner name of " + name);
    // Walks a copy of the list, since an action may create or destroy spawners of this name and so
    // change the original.
    for (auto& spawner : std::vector(found->second))
        if (spawner) act(*spawner);
}
void PrefabSpawner::SpawnAll(const std::string& name) { ForAll(name, &PrefabSpawner::Spawn); }
void PrefabSpawner::DespawnAll(const std::string& name) { ForAll(name, &PrefabSpawner::Despawn); }

void PrefabSpawner::OnCreate() { spawners[poolName].push_back(*this); }
void PrefabSpawner::OnDestroy() {
    // The name keeps its list even when that is empty, so ForAll then does nothing and logs
    // nothing.
    if (auto found = spawners.find(poolName); found != spawners.end()) std::erase(found->second, Ref(*this));
}

Ref<PrefabObj> PrefabSpawner::Spawn() {
    // A copy already held is kept, yet with setToChild each further call puts it back at this
    // object's origin with scale 1.
    if (!curObj) curObj = PrefabPoolBase::Spawn(poolName);
    if (!curObj || !setToChild) return curObj;
    curObj->object().SetParent(&object());
    curObj->object().SetLocalPosition({});
    curObj->object().SetLocalScale({1, 1, 1});
    return curObj;
}

void PrefabSpawner::Despawn() {
    if (curObj) curObj->Despawn();
    curObj = nullptr;
}

void PrefabSpawner::OnUpdate() {
    // Just the position is followed; a child moves with its parent anyway.
    if (curObj && isFollow && !setToChild) curObj->object().SetPosition(object().Position());
}

REGISTER(QvTool::PrefabObj)
REGISTER_NAMED("QvTool._PrefabPool", PrefabPoolBase)
REGISTER(QvTool::PrefabPool)
REGISTER(QvTool::PrefabPool_Random)
REGISTER(QvTool::PrefabSpawner)

}  // namespace QvTool
