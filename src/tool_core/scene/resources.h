#pragma once
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/names/type.h"
#include "engine/object/world.h"
#include "tool_core/tools.h"

namespace QvTool {

/// Tells where things lie by their names: a list that scene authors keep on the template
/// content/QvPrefab/ResourcesManager. Changes made by code last until the game closes.
class ResourcesManager : public Component {
public:
    static constexpr const char* thisPrefab = "QvPrefab/ResourcesManager";
    struct PrefabItem {
        std::string name, path;
        DESCRIBE(PrefabItem, (), (name, path))
    };
    std::vector<PrefabItem> prefabs;

    static Ref<ResourcesManager> instance();             ///< None where there is no such template.
    static std::string GetPath(const std::string& key);  ///< The key itself where there is no list, empty for others.
    static void AddItem(const std::string& key, const std::string& path);

    bool ContainsKey(const std::string& key) { return GetPrefabItem(key); }
    PrefabItem* GetPrefabItem(const std::string& key);
    void SetPath(const std::string& key, const std::string& path);  ///< Only of one that is there.
    void Add(const std::string& key, const std::string& path);
    DESCRIBE(ResourcesManager, (Component), (prefabs))
};

void LogMissingResource(const std::string& path);
void LogWrongResource(const std::string& path);
void LogSecondInstance(Component&);

/// There is one of it: the one in the scene, or else a copy of the template that the list names by the class's full
/// name. A copy hears OnInit twice: as it is made, and once it is in place.
///     class LoadingManager : public ResourcesInstance<LoadingManager> { ... };
template<class T>
class ResourcesInstance : public Component {
public:
    static Ref<T> instance() {
        if (m_instance || engine::world.closing) return m_instance;
        m_instance = engine::world.Find<T>();
        if (!m_instance)
            if (auto prefab = GetPrefab()) m_instance = QvTools::AddChild(Ref<Object>(), prefab, false, false);
        if (m_instance) m_instance->OnInit();
        return m_instance;
    }
    static Ref<T> GetPrefab() {
        auto path = ResourcesManager::GetPath(engine::Type::Of<T>().name);
        if (!engine::TemplateExists(path)) return LogMissingResource(path), nullptr;
        auto prefab = engine::LoadTemplate(path);
        auto part = prefab ? prefab->template Get<T>() : nullptr;
        if (!part) LogWrongResource(path);
        return part;
    }
    static Ref<T> prefabInstance() {  ///< The template's own, for a look at its fields.
        if (!m_prefabInstance) m_prefabInstance = GetPrefab();
        return m_prefabInstance;
    }

    virtual void OnInit() {}
    void OnCreate() override {
        if (!m_instance) {
            m_instance = static_cast<T&>(*this);
            OnInit();
        } else if (m_instance.id() != id()) {
            LogSecondInstance(*this);
            object().SetActive(false);
        }
    }

private:
    static inline Ref<T> m_instance, m_prefabInstance;
    DESCRIBE(ResourcesInstance, (Component), ())
};

}  // namespace QvTool
