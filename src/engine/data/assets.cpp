/*
 * Finds, reads and caches assets of the registered kinds. LoadAsset turns a type and a name into a
 * path, looks for that in the cache and calls the kind's read function if nothing is there. Both
 * maps are emptied at a reset, while the kinds stay. Data assets are built from JSON through the
 * type register; text assets are taken as they are.
 */
#include "engine/data/assets.h"

#include <typeindex>
#include <unordered_map>

#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/names/register.h"
#include "engine/render/sprite.h"

namespace engine {

using Kinds = std::unordered_map<std::type_index, AssetKind>;
// Kept inside a function, since static initialisers of other files add kinds in no fixed order.
static Kinds& AllKinds() {
    static Kinds all;
    return all;
}
template<class T>
using ByKind = std::map<std::pair<std::type_index, std::string>, T>;
static ByKind<std::string> paths;  // by name: with and without its ending, a name means the same file
static ByKind<std::shared_ptr<void>> loaded;

static const bool UNNAMED = AtReset([] { loaded.clear(), paths.clear(); });

// A second kind for the same type is refused with false.
bool AddAssetKind(const std::type_info& id, AssetKind kind) { return AllKinds().emplace(id, std::move(kind)).second; }

/// The file that a name means, with or without its ending.
static std::string PathOf(const AssetKind& kind, const std::string& name) {
    for (auto& ending : kind.endings) {
        auto path = kind.folder + name + (name.ends_with(ending) ? "" : ending);
        if (ContentExists(path)) return path;
    }
    return {};
}

std::shared_ptr<void> LoadAsset(const std::type_info& id, const std::string& name) {
    auto kind = AllKinds().find(id);
    if (kind == AllKinds().end()) return nullptr;
    auto& path = paths[{id, name}];
    // A failed search leaves the entry empty, so that the next call searches again.
    if (path.empty()) path = PathOf(kind->second, name);
    if (path.empty()) return nullptr;
    if (auto found = loaded.find({id, path}); found != loaded.end()) return found->second;
    auto asset = kind->second.read(path);
    // A null result is stored too, so a damaged file isn't read again at each use.
    return loaded[{id, path}] = asset;
}

void ReleaseUnusedAssets() {
    std::erase_if(loaded, [](auto& entry) {
        // A count of 1 is the cache's own share. Failed reads count 0 and go as well, if their
        // kind is releasable.
        return entry.second.use_count() <= 1 && AllKinds().at(entry.first.first).releasable;
    });
    RestPictures();
}

static std::shared_ptr<void> ReadDataAsset(const std::string& path) {
    static std::map<std::string, std::shared_ptr<DataAsset>> beingRead;  // two assets may name each other
    if (auto found = beingRead.find(path); found != beingRead.end()) return found->second;
    auto root = ReadJson(path);
    if (!root) return nullptr;
    Reader reader(path, *root);
    auto* type = root->is_object() && root->size() == 1 ? Type::Find(root->begin().key()) : nullptr;
    if (!type || !type->create || !type->Is(typeid(DataAsset)))
        return reader.Error("expected {\"Type\": {fields}} of a known kind of asset"), nullptr;
    std::shared_ptr<DataAsset> asset(static_cast<DataAsset*>(type->create()));
    asset->name = std::filesystem::path(path).filename().string();
    // Cuts at the first dot: "Lake.asset.json" becomes "Lake".
    asset->name.resize(asset->name.find('.'));
    reader.Enter(root->begin().key());
    // Entered before the fields are filled: if A names B and B names A, the inner load gets the
    // half-filled A instead of reading without end.
    beingRead[path] = asset;
    reader.Fill(static_cast<void*>(asset.get()), *type);
    try {
        asset->OnLoad();
    } catch (const std::exception& wrong) {
        reader.Error(wrong.what());
        asset = nullptr;
    }
    beingRead.erase(path);
    return asset;
}

static std::shared_ptr<void> ReadTextAsset(const std::string& path) {
    auto text = ReadContent(path);
    return text ? std::make_shared<TextAsset>(TextAsset{std::move(*text)}) : nullptr;
}

static const bool UNNAMED = AddAssetKind(typeid(DataAsset), {"", {".asset.json"}, ReadDataAsset, false}) &&
                            AddAssetKind(typeid(TextAsset), {"", {".txt", ".json"}, ReadTextAsset, false});

REGISTER(engine::DataAsset)

}  // namespace engine
