#pragma once
#include <string>
#include <vector>

#include "engine/object/object.h"

namespace QvTool {

class PrefabPoolBase;

/// Every copy that a named template pool makes carries one; through it the copy goes back.
class PrefabObj : public Component {
public:
    Ref<PrefabPoolBase> pool;  ///< None while it is not handed out.
    void Init(Ref<PrefabPoolBase> p) { pool = p; }
    void Despawn(bool isDestroy = false);  ///< A second one does nothing.
    void OnDestroy() override { Despawn(true); }
    DESCRIBE(PrefabObj, (Component), (Despawn))
};

/// Copies of templates, handed out and taken back by the pool's name. The copy that came back last goes out first. The
/// first pool of a name wins.
class PrefabPoolBase : public Component {
public:
    std::string poolName = "newPool";

    // None, with a line in the log, where there is no such pool.
    static Ref<PrefabObj> Spawn(const std::string& poolName);
    static Ref<Object> GetPrefab(const std::string& poolName);
    static void DespawnAll(const std::string& poolName);
    static void Despawn(Ref<PrefabPoolBase>, PrefabObj&, bool isDestroy);

    // The same for this pool.
    virtual Ref<PrefabObj> CreateObj();   ///< A new copy, bound to this pool.
    virtual Ref<Object> GetPrefab() = 0;  ///< The template to copy next.
    Ref<PrefabObj> Spawn_();
    void Despawn_(PrefabObj&, bool isDestroy);
    void DespawnAll_();  ///< Frees the copies as and where they are.
    void AddToPool(PrefabObj&);

    void OnCreate() override;
    void OnDestroy() override;

private:
    std::vector<Ref<PrefabObj>> listGc;  // free ones, the last on top
    std::vector<Ref<PrefabObj>> curSpawnObjs;
    DESCRIBE(PrefabPoolBase, (Component), (poolName))
};

class PrefabPool : public PrefabPoolBase {
public:
    Ref<Object> prefab;
    using PrefabPoolBase::GetPrefab;
    Ref<Object> GetPrefab() override { return prefab; }
    DESCRIBE(PrefabPool, (PrefabPoolBase), (prefab))
};

/// Each new copy is of another template.
class PrefabPool_Random : public PrefabPoolBase {
public:
    std::vector<Ref<Object>> prefabs;
    bool noRepeat = true;  ///< Never the same twice in a row; never the first one first.
    using PrefabPoolBase::GetPrefab;
    Ref<Object> GetPrefab() override;

private:
    int lastIndex = 0;
    DESCRIBE(PrefabPool_Random, (PrefabPoolBase), (prefabs, noRepeat))
};

/// A place at which a copy from a pool stands while it is wanted. Several may share a name.
class PrefabSpawner : public Component {
public:
    std::string poolName = "newPool";
    bool setToChild = false;  ///< The copy comes below this object...
    bool isFollow = false;    ///< ...or else only stays where it is.

    static void SpawnAll(const std::string& poolName);
    static void DespawnAll(const std::string& poolName);
    Ref<PrefabObj> Spawn();  ///< The same one until this place gives it back.
    void Despawn();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    Ref<PrefabObj> curObj;
    DESCRIBE(PrefabSpawner, (Component), (poolName, setToChild, isFollow, Spawn, Despawn))
};

}  // namespace QvTool
