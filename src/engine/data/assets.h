#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/names/describe.h"
#include "engine/names/unnamed.h"
#include "engine/object/ref.h"

namespace engine {

class Object;

/// Shared data that scene authors write: levels, settings, curves. One object per run and file: {"Type": {fields}} in
/// NAME.asset.json. It may keep run-time state.
class DataAsset {
public:
    using FamilyRoot = DataAsset;
    std::string name;
    virtual ~DataAsset() = default;
    virtual void OnLoad() {}  ///< All fields are filled. What it throws is wrong with the file, which then isn't used.
    DESCRIBE(DataAsset, (), (name))
};

/// Shared data that somebody holds. Using none throws, as with a Ref.
template<class T>
class Asset : public std::shared_ptr<T> {
public:
    using std::shared_ptr<T>::shared_ptr;
    Asset(std::shared_ptr<T> data) : std::shared_ptr<T>(std::move(data)) {}
    T* operator->() const { return *this ? this->get() : throw MissingReference(typeid(T), false); }
    T& operator*() const { return *operator->(); }
};

/// A text file as it is.
struct TextAsset {
    std::string text;
};

/// Repeated loads give the same object. A wrong kind counts as missing; a missing file is looked for again at the next
/// use, a damaged one is reported once.
template<class T>
std::shared_ptr<T> Load(const std::string& name);

/// The top of the object tree in NAME.template.json, or with "NAME.template#Child" an object below it. It stands
/// outside every scene and stays loaded for the run; copy it to use it. None, with an error line, if there is no such
/// thing.
Ref<Object> LoadTemplate(const std::string& name);
bool TemplateExists(const std::string& name);

/// Frees pictures and sounds that nothing uses any more; they are read again when needed.
void ReleaseUnusedAssets();

/// How one kind of file is found and read. Each kind is added in the source file that knows how to read it:
///     static const bool UNNAMED = AddAssetKind(typeid(Sprite), {"pictures/", {".svg", ".png"}, ReadSprite});
struct AssetKind {
    std::string folder;                ///< Below the content folder.
    std::vector<std::string> endings;  ///< Tried in this order, unless the name has one of them.
    std::function<std::shared_ptr<void>(const std::string& path)> read;
    bool releasable = true;  ///< False: stays loaded for the whole run.
};
bool AddAssetKind(const std::type_info&, AssetKind);
std::shared_ptr<void> LoadAsset(const std::type_info& kind, const std::string& name);

template<class T>
std::shared_ptr<T> Load(const std::string& name) {
    if constexpr (std::is_base_of_v<DataAsset, T>)
        return std::dynamic_pointer_cast<T>(std::static_pointer_cast<DataAsset>(LoadAsset(typeid(DataAsset), name)));
    else
        return std::static_pointer_cast<T>(LoadAsset(typeid(T), name));
}

}  // namespace engine
