#include "engine/data/assets.h"

#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/names/register.h"

namespace engine {

using Kinds = std::unordered_map<std::type_index, AssetKind>;
static Kinds& AllKinds() {
    static Kinds all;
    return all;
}
static std::map<std::pair<std::type_index, std::string>, std::shared_ptr<void>> loaded;

static const bool resets = AtReset([] { loaded.clear(); });

bool AddAssetKind(const std::type_info& id, AssetKind kind) { return AllKinds().emplace(id, std::move(kind)).second; }

/// The file that a name means, with or without its ending.
static std::string PathOf(const AssetKind& kind, const std::string& name) {
    for (auto& ending : kind.endings) {
        auto path = kind.folder + name + (name.ends_with(ending) ? "" : ending);
        if (std::filesystem::is_regular_file(contentFolder / path)) return path;
    }
    return {};
}

std::shared_ptr<void> LoadAsset(const std::type_info& id, const std::string& name) {
    if (auto found = loaded.find({id, name}); found != loaded.end()) return found->second;
    auto kind = AllKinds().find(id);
    if (kind == AllKinds().end()) return nullptr;
    auto path = PathOf(kind->second, name);
    auto asset = path.empty() ? nullptr : kind->second.read(path);
    if (asset) loaded[{id, name}] = asset;
    return asset;
}

void ReleaseUnusedAssets() {
    std::erase_if(loaded, [](auto& entry) {
        return entry.second.use_count() == 1 && AllKinds().at(entry.first.first).releasable;
    });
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
    asset->name.resize(asset->name.find('.'));
    reader.Enter(root->begin().key());
    beingRead[path] = asset;
    Guard([&] { reader.Fill(static_cast<void*>(asset.get()), *type); });
    beingRead.erase(path);
    asset->OnLoad();
    return asset;
}

static std::shared_ptr<void> ReadTextAsset(const std::string& path) {
    return std::make_shared<TextAsset>(TextAsset{*ReadContent(path)});
}

static const bool known = AddAssetKind(typeid(DataAsset), {"", {".asset.json"}, ReadDataAsset, false}) &&
                          AddAssetKind(typeid(TextAsset), {"", {".txt", ".json"}, ReadTextAsset, false});

REGISTER(engine::DataAsset)

}  // namespace engine
