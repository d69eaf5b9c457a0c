// Objects in files:
//   {"name": "Farmer", "from": "villager", "at": [3, 1], "angle": 10, "scale": 1.2, "layer": 16,
//    "active": false, "parts": ["GameFlow.Villager", {"engine.SpriteRenderer": {"sprite": "spring/farmer"}}],
//    "children": [...]}
// A scene is a list of them, a template is one. "from" starts with a copy of a template, or with
// "spring/plants#Reeds" of an object in it. A part or child that the copy has already is changed, not added again:
//   {"from": "spring/villager", "children": [{"name": "Hat", "active": false}]}
// Of several parts of one type, the first entry changes the first one, the second the next; {} leaves one as it is.
// Events call others:
//   {"ClickTrigger": {"eventOnClick": [{"on": "Gate", "call": "Open", "with": [3]}]}}
// "sprite" changes the picture that it has so far, or makes one: an engine.Image on a canvas, else an
// engine.SpriteRenderer:
//   {"from": "spring/villager", "sprite": "spring/farmer"}
// "places" makes one for each place, [x, y] or [x, y, scale]:
//   {"from": "spring/plants#Reeds", "places": [[3, 1], [4, 1.2, 0.8]]}
// References name objects of the same file, by "id" where two share a name, and by path what lies inside: "Farmer/Hat".
// A part may have an "id", too; where its type has a field of that name, it is that field.
// A long scene may stand in several files. {"include": "spring/terms/rain-water"} takes the list in
// rain-water.scene.json as if it were written here, so that all of them can name each other's objects.
#include <set>

#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/data/scenes.h"
#include "engine/names/register.h"

namespace engine {

static Ref<Object> FindTemplate(const std::string& name);

namespace {

class Builder {
public:
    Builder(const std::string& path, const Json& root) : reader(path, root), open{path} {}

    void List(Object* above) {
        for (std::size_t i = 0, count = reader.List(0); i < count; i++) {
            reader.Enter(i);
            if (auto part = reader.Text("include"); !part.empty())
                Include(part + ".scene.json", above);
            else if (auto places = Read("places", std::vector<Vec3>()))
                for (auto& place : *places) BuildAt(place, above);
            else
                Build(above);
            reader.Leave();
        }
    }
    Object& Build(Object* above) {
        auto& object = Start(above);
        listed.insert(&object);
        reader.Fill(
            &object, TypeOf<Object>(),
            {"id", "from", "at", "places", "angle", "angles", "scale", "active", "sprite", "parts", "children"});
        if (auto active = Read("active", true)) object.SetActive(*active);
        Place(object);
        Remember(reader.Text("id", object.name), object);
        reader.Each("parts", [&](const Type& type) { Part(object, type); });
        if (reader.Enter("sprite")) Picture(object), reader.Leave();
        if (reader.Enter("children")) List(&object), reader.Leave();
        return object;
    }
    /// Once every object exists, references can be read.
    void FillParts() {
        for (auto& fill : later) Guard(fill);
    }

private:
    Object& Start(Object* above) {
        if (auto from = reader.Text("from"); !from.empty()) {
            if (auto source = FindTemplate(from)) return world.Copy(*source, above);
            reader.Error("can't begin from " + from);
            return world.NewObject("", above);
        }
        auto name = reader.Text("name");
        if (above && !name.empty())
            for (auto& child : above->Children())
                if (child->name == name && !listed.contains(child.get())) return *child;  // the template's
        return world.NewObject("", above);
    }
    void Include(const std::string& path, Object* above) {
        if (std::ranges::count(open, path)) return reader.Error(path + " can't hold itself");
        auto root = ReadJson(path);
        if (!root) return;
        open.push_back(path);
        included.push_back(root);
        auto here = std::exchange(reader, Reader(path, *root));
        reader.targets = here.targets;
        List(above);
        reader = here;
        open.pop_back();
    }
    void BuildAt(const Vec3& place, Object* above) {
        auto& object = Build(above);
        auto [x, y, size] = place;
        object.SetLocalPosition({x, y, object.LocalPosition().z});
        auto scale = object.LocalScale();
        if (size != 0) object.SetLocalScale({scale.x * size, scale.y * size, scale.z});
    }
    /// It may be there already: from the template, or because another part needs it.
    void Part(Object& object, const Type& type) {
        if (!type.Is(typeid(Component))) return reader.Error(type.name + " is no component");
        auto* part =
            Find(object, [&](auto& present) { return &present.type() == &type && !listed.contains(&present); });
        if (!part) part = &Add(object, type);
        listed.insert(part);
        bool ownId = type.FindField("id");
        if (auto id = reader.Text("id"); !id.empty() && !ownId) Remember(id, *part);
        later.push_back([=, here = reader]() mutable { here.Fill(part, part->type(), {ownId ? "" : "id"}); });
    }
    void Picture(Object& object) {
        auto &image = *Type::Find("engine.Image"), &inScene = *Type::Find("engine.SpriteRenderer");
        auto* part =
            Find(object, [&](auto& present) { return present.type().Is(*image.id) || present.type().Is(*inScene.id); });
        if (!part) part = &Add(object, IsOnCanvas(object) ? image : inScene);
        later.push_back([=, here = reader]() mutable {
            auto* sprite = part->type().FindField("sprite");
            sprite->type->walk(here, sprite->in(part));
        });
    }
    static bool IsOnCanvas(const Object& object) {
        auto isFlat = [](auto& part) {
            return part.type().name == "engine.UIRect" || part.type().name == "engine.Canvas";
        };
        return Find(object, isFlat) || (object.Parent() && IsOnCanvas(*object.Parent()));
    }
    static Component* Find(const Object& object, const auto& fits) {
        for (auto& part : object.Components())
            if (fits(*part)) return part.get();
        return nullptr;
    }
    /// Others that it needs come with it.
    Component& Add(Object& object, const Type& type) {
        auto& parts = object.Components();
        auto before = parts.size();
        auto& part = object.Add(type);
        for (auto i = before; i < parts.size(); i++)
            later.push_back([fresh = parts[i].get()] { fresh->SetUpDefaults(); });
        return part;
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
    std::vector<std::string> open;  // the files that are being read, each included by the one before
    std::vector<std::shared_ptr<const Json>> included;
    std::set<const Entity*> listed;  // those that an entry of the file has spoken of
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

struct LoadedTemplate {
    Ref<Object> top;
    bool isNamed = false;  // somebody may hold it, not just copies
};
static std::unordered_map<std::string, LoadedTemplate> templates;  // by path

/// Those that only served to begin others are read again when needed: they would hold the pictures of every scene that
/// was ever seen.
static void DropBeginnings() {
    for (auto& [path, one] : templates)
        if (one.top && !one.isNamed) world.Destroy(*one.top);
}

void BuildObjects(const std::string& path, const Json& root, Scene& into) {
    BuildInto(into, [&] {
        Builder builder(path, root);
        builder.List(nullptr);
        builder.FillParts();
    });
    DropBeginnings();
}

bool ReadObjects(const std::string& name, std::string_view text, Scene& into) {
    auto root = ParseJson(name, text);
    if (root) BuildObjects(name, *root, into);
    return root != nullptr;
}

/// A miss is tried again at the next use.
static Ref<Object> ReadTemplate(const std::string& path) {
    static std::set<std::string> building;
    if (building.contains(path)) return LogError(path + ": it can't hold a copy of itself"), nullptr;
    auto root = ReadJson(path);
    if (!root) return {};
    Ref<Object> top;
    building.insert(path);
    BuildInto(world.Templates(), [&] {
        Builder builder(path, *root);
        top = builder.Build(nullptr);
        templates[path].top = top;  // a template may refer to itself
        builder.FillParts();
    });
    building.erase(path);
    return top;
}

std::string TemplatePath(const std::string& name) {
    auto file = name.substr(0, name.find('#'));
    return file + (file.ends_with(".template") ? ".json" : ".template.json");
}

bool TemplateExists(const std::string& name) { return ContentExists(TemplatePath(name)); }

static Ref<Object> FindTemplate(const std::string& name) {
    auto path = TemplatePath(name);
    auto top = templates[path].top;
    if (!top) top = ReadTemplate(path);
    auto inside = name.find('#');
    if (!top || inside == name.npos) return top;
    auto* below = top->Child(name.substr(inside + 1));
    if (!below) LogError(name + ": no such object");
    return below;
}

Ref<Object> LoadTemplate(const std::string& name) {
    templates[TemplatePath(name)].isNamed = true;
    return FindTemplate(name);
}

}  // namespace engine
