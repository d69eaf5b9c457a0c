/*
 * Turns a name into a path by way of a list kept on one template. The static calls load that
 * template anew and work on the component found there, so an added entry goes into the template's
 * own component, not into an object of the scene. Adding uses the same linear search as looking
 * up, so a name that is already listed gets a new path instead of a second entry.
 */
#include "tool_core/scene/resources.h"

#include "engine/data/log.h"
#include "engine/names/register.h"

namespace QvTool {

static Ref<Object> List() {
    return engine::TemplateExists(ResourcesManager::thisPrefab) ? engine::LoadTemplate(ResourcesManager::thisPrefab)
                                                                : nullptr;
}
Ref<ResourcesManager> ResourcesManager::instance() {
    auto list = List();
    return list ? list->Get<ResourcesManager>() : nullptr;
}

std::string ResourcesManager::GetPath(const std::string& key) {
    // Without the template the key itself serves as the path; a template that lacks the list
    // component gives an empty text, as an unknown key does.
    if (!List()) return key;
    auto list = instance();
    auto* item = list ? list->GetPrefabItem(key) : nullptr;
    return item ? item->path : "";
}

void ResourcesManager::AddItem(const std::string& key, const std::string& path) {
    auto list = instance();
    if (!list) return;
    list->Add(key, path);
    engine::LogInfo("add key " + key + " \npath:" + path);
}

// The pointer leads into the vector, so an Add that makes the vector grow leaves it dangling.
ResourcesManager::PrefabItem* ResourcesManager::GetPrefabItem(const std::string& key) {
    auto found = std::ranges::find(prefabs, key, &PrefabItem::name);
    return found == prefabs.end() ? nullptr : &*found;
}
void ResourcesManager::SetPath(const std::string& key, const std::string& path) {
    if (auto* item = GetPrefabItem(key)) item->path = path;
}
void ResourcesManager::Add(const std::string& key, const std::string& path) {
    // A new entry starts with an empty path, so that SetPath finds it and fills new and old ones
    // alike.
    if (!ContainsKey(key)) prefabs.push_back({key, {}});
    SetPath(key, path);
}

void LogMissingResource(const std::string& path) { engine::LogError("go is null  " + path); }
void LogWrongResource(const std::string& path) { engine::LogInfo("prefab is null path " + path); }
void LogSecondInstance(Component& second) { engine::LogError(" multi-singleton in scene!!! ", second.object()); }

REGISTER(QvTool::ResourcesManager)

}  // namespace QvTool
