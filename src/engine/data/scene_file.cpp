// Objects in files:
//   {"name": "Farmer", "from": "villager.template", "at": [3, 1], "angle": 10, "scale": 1.2, "layer": 16,
//    "active": false, "parts": ["GameFlow.Villager", {"engine.SpriteRenderer": {"sprite": "spring/farmer"}}],
//    "children": [...]}
// A scene is a list of them, a template is one. "from" starts with a copy of a template; a part that it has already is
// changed, not added again. References name objects of the same file, by "id" where two share a name.
#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/data/scenes.h"
#include "engine/names/register.h"

namespace engine {

namespace {

class Builder {
public:
    Builder(const std::string& path, const Json& root) : reader(path, root) {}

    void List(Object* above) {
        for (std::size_t i = 0, count = reader.List(0); i < count; i++) {
            reader.Enter(i);
            Build(above);
            reader.Leave();
        }
    }
    Object& Build(Object* above) {
        auto from = reader.Text("from");
        auto& object = Start(from, above);
        reader.Fill(&object, TypeOf<Object>(),
                    {"id", "from", "at", "angle", "angles", "scale", "active", "parts", "children"});
        if (auto active = Read("active", true)) object.SetActive(*active);
        Place(object);
        Remember(reader.Text("id", object.name), object);
        reader.Each("parts", [&](const Type& type) { Part(object, type); });
        if (reader.Enter("children")) List(&object), reader.Leave();
        return object;
    }
    /// Once every object exists, references can be read.
    void FillParts() {
        for (auto& fill : later) Guard(fill);
    }

private:
    Object& Start(const std::string& from, Object* above) {
        auto source = from.empty() ? nullptr : LoadTemplate(from);
        return source ? world.Copy(*source, above) : world.NewObject("", above);
    }
    /// It may be there already: from the template, or because another part needs it.
    void Part(Object& object, const Type& type) {
        if (!type.Is(typeid(Component))) return reader.Error(type.name + " is no component");
        auto& parts = object.Components();
        auto before = parts.size();
        auto present = std::ranges::find_if(
            parts, [&](auto& part) { return &part->type() == &type && !listed.contains(part.get()); });
        auto* part = present == parts.end() ? &object.Add(type) : present->get();
        listed.insert(part);
        for (auto i = before; i < parts.size(); i++)
            later.push_back([fresh = parts[i].get()] { fresh->SetUpDefaults(); });
        if (auto id = reader.Text("id"); !id.empty()) Remember(id, *part);
        later.push_back([part, here = reader]() mutable { here.Fill(part, part->type(), {"id"}); });
    }
    void Place(Object& object) {
        if (auto at = Read("at", object.LocalPosition())) object.SetLocalPosition(*at);
        if (auto angles = Read("angles", object.LocalAngles())) object.SetLocalAngles(*angles);
        if (auto angle = Read("angle", 0.0f)) object.SetLocalAngle(*angle);
        if (auto* both = reader.Find("scale"); both && both->is_number())
            object.SetLocalScale({both->get<float>(), both->get<float>(), 1});
        else if (auto scale = Read("scale", object.LocalScale()))
            object.SetLocalScale(*scale);
    }
    /// None where the file doesn't speak of it.
    template<class T>
    std::optional<T> Read(std::string_view member, T value) {
        if (!reader.Enter(member)) return {};
        Walk(reader, value);
        reader.Leave();
        return value;
    }
    void Remember(const std::string& name, Entity& entity) {
        if (!name.empty()) reader.targets->emplace(name, &entity);
    }

    Reader reader;
    std::set<const Component*> listed;  // those that an entry of the file has spoken of
    std::vector<std::function<void()>> later;
};

/// While building, new objects without a parent go into `scene`, which isn't live: no hook runs.
template<class Work>
void BuildInto(Scene& scene, Work&& work) {
    auto* before = &world.ActiveScene();
    world.SetActiveScene(scene);
    Guard(work);
    world.SetActiveScene(*before);
}

}  // namespace

void BuildObjects(const std::string& path, const Json& root, Scene& into) {
    BuildInto(into, [&] {
        Builder builder(path, root);
        builder.List(nullptr);
        builder.FillParts();
    });
}

bool ReadObjects(const std::string& name, std::string_view text, Scene& into) {
    auto root = ParseJson(name, text);
    if (root) BuildObjects(name, *root, into);
    return root != nullptr;
}

/// A miss is tried again at the next use.
static Ref<Object> LoadTemplateFile(const std::string& path) {
    static std::unordered_map<std::string, Ref<Object>> loaded;
    if (auto found = loaded[path]) return found;
    static std::set<std::string> building;
    if (building.contains(path)) return LogError(path + ": it can't hold a copy of itself"), nullptr;
    auto root = ReadJson(path);
    if (!root) return {};
    Ref<Object> top;
    building.insert(path);
    BuildInto(world.Templates(), [&] {
        Builder builder(path, *root);
        top = builder.Build(nullptr);
        loaded[path] = top;  // a template may refer to itself
        builder.FillParts();
    });
    building.erase(path);
    return top;
}

static std::string TemplatePath(const std::string& name) {
    auto file = name.substr(0, name.find('#'));
    return file + (file.ends_with(".template") ? ".json" : ".template.json");
}

bool TemplateExists(const std::string& name) {
    return std::filesystem::is_regular_file(contentFolder / TemplatePath(name));
}

Ref<Object> LoadTemplate(const std::string& name) {
    auto inside = name.find('#');
    auto top = LoadTemplateFile(TemplatePath(name));
    if (!top || inside == name.npos) return top;
    auto* below = top->Child(name.substr(inside + 1));
    if (!below) LogError(name + ": no such object");
    return below;
}

}  // namespace engine
