/*
 * Fills described records from a parsed JSON tree. The reader keeps a path of steps into the tree:
 * Enter adds one, Leave takes it back, and the values, lists and fields are read where the path
 * stands. Complaints go to Error, which puts the path in front and lets the reading go on, so one
 * pass can report several mistakes and a refused value stays as it was. Names of objects are
 * resolved among the targets of the file, in templates, or inside named objects.
 */
#include "engine/data/reader.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/maths/colour.h"
#include "engine/names/register.h"
#include "engine/object/object.h"

namespace engine {

std::shared_ptr<const Json> ParseJson(const std::string& name, std::string_view text) {
    // Called by the JSON library while it parses, so a text that is nested too deeply is given up
    // before its tree is complete. True keeps what was read.
    auto isTooDeep = [](int depth, Json::parse_event_t, Json&) {  // whoever walks the tree calls himself at each level
        if (depth > 1000) throw std::length_error("more than 1000 levels");
        return true;
    };
    try {
        // The last two arguments let errors throw and comments pass.
        return std::make_shared<const Json>(Json::parse(text, isTooDeep, true, true));
    } catch (const Json::parse_error& error) {
        auto line = 1 + std::ranges::count(text.substr(0, error.byte), '\n');
        LogError(fmt::format("{}:{}: {}", name, line, error.what()));
    } catch (const std::exception& error) {  // a number without end, brackets without end
        LogError(name + ": " + error.what());
    }
    return nullptr;
}

std::shared_ptr<const Json> ReadJson(const std::string& path) {
    auto text = ReadContent(path);
    if (text) return ParseJson(path, *text);
    LogError(path + ": no such file");
    return nullptr;
}

// Null where the member is missing or where this is no object; neither is reported.
const Json* Reader::Find(std::string_view member) const {
    auto found = Now().find(member);
    return found == Now().end() ? nullptr : &*found;
}

// Falls back silently, also where the member is there but isn't a text.
std::string Reader::Text(std::string_view member, std::string otherwise) const {
    auto* found = Find(member);
    return found && found->is_string() ? found->get<std::string>() : otherwise;
}

// 3.0 isn't an int, and 3000000000 is too large for one; both would otherwise be changed by the
// conversion.
static bool IsInt(const Json& json) { return json.is_number_integer() && std::in_range<int>(json.get<std::int64_t>()); }

// A value of the wrong kind is reported and leaves the record's own untouched.
template<class T>
static void Get(Reader& reader, T& value, bool fits) {
    if (fits)
        value = reader.Now().get<T>();
    else
        reader.Error("unexpected " + reader.Now().dump());
}
void Reader::Value(bool& value) { Get(*this, value, Now().is_boolean()); }
void Reader::Value(int& value) { Get(*this, value, IsInt(Now())); }
void Reader::Value(float& value) { Get(*this, value, Now().is_number()); }
void Reader::Value(std::string& value) { Get(*this, value, Now().is_string()); }

void Reader::Value(Colour& colour) {
    if (Now().is_string()) {
        auto read = Colour::FromText(Now().get<std::string>());
        return read ? void(colour = *read) : Error("no colour: " + Now().dump());
    }
    float* parts[] = {&colour.r, &colour.g, &colour.b, &colour.a};
    // A short list leaves the remaining parts as they were, and more than four are ignored.
    // Anything but a list is reported by List, which then gives 0.
    for (std::size_t i = 0, count = std::min<std::size_t>(List(0), 4); i < count; i++) {
        Enter(i);
        Value(*parts[i]);
        Leave();
    }
}

/// A number, a truth, a place [x, y] or [x, y, z], the name of an object, else a text.
void Reader::Value(std::any& value) {
    auto& written = Now();
    if (written.is_boolean())
        value = written.get<bool>();
    else if (IsInt(written))
        value = written.get<int>();
    else if (written.is_number())
        value = written.get<float>();
    else if (written.is_string())
        value = written.get<std::string>();
    else if (written.is_array())
        engine::Walk(*this, value.emplace<Vec3>());
    else
        return Error("unexpected " + written.dump());
    // The text is kept unless it names an object. No match is no mistake here, unlike in Target,
    // as it may be plain text.
    if (written.is_string())
        if (auto* object = dynamic_cast<Object*>(Named(written.get<std::string>()))) value = Ref<Object>(*object);
}

static std::string Top(const std::string& path) { return path.substr(0, path.find('/')); }

/// "Gate" is an object or an id of this file, "Gate/Latch" lies inside. None where that isn't clear.
Entity* Reader::Named(const std::string& name) const {
    // The full name goes first, so a target whose own name holds a slash is found. A name that
    // occurs twice is not clear and gives none.
    if (targets->count(name) == 1) return targets->find(name)->second;
    auto top = Top(name);
    auto* object = targets->count(top) == 1 ? dynamic_cast<Object*>(targets->find(top)->second) : nullptr;
    // For "Gate/Latch", what follows the slash, "Latch", is looked up below Gate.
    return object && top != name ? object->Child(name.substr(top.size() + 1)) : nullptr;
}

/// The shortest path to one of that name inside what the file names: templates keep their objects' names to themselves.
std::string Reader::PathInside(const std::string& name) const {
    std::string shortest;
    // A std::function, because it calls itself for the children. Among paths of equal length the
    // first one found stays.
    std::function<void(const Object&, const std::string&)> look = [&](auto& object, auto& path) {
        auto found = path + "/" + name;
        if (object.Child(name) && (shortest.empty() || found.size() < shortest.size())) shortest = found;
        for (auto& child : object.Children()) look(*child, path + "/" + child->name);
    };
    // Names that occur twice are left out: a path through them couldn't be resolved.
    for (auto& [top, entity] : *targets)
        if (auto* object = dynamic_cast<Object*>(entity); object && targets->count(top) == 1) look(*object, top);
    return shortest;
}

/// "leaf.template" is an object of another file.
Entity* Reader::Target(Entity*, const std::type_info&) {
    if (Now().is_null()) return nullptr;
    std::string name;
    Value(name);
    // Value has already complained; going on with an empty name would add a second complaint.
    if (!Now().is_string()) return nullptr;
    if (name.find(".template") != name.npos) return LoadTemplate(name).Get();
    if (auto* found = Named(name)) return found;
    // Asked before the search for a suggestion, because a repeated name is there but can't be told
    // apart.
    if (targets->count(Top(name)) > 1) return Error("more than one object is named " + name), nullptr;
    // The search through the whole tree is made only for the message: "Latch" may suggest
    // "Gate/Latch".
    auto path = PathInside(name);
    Error("no object is named " + name + (path.empty() ? "" : ", did you mean " + path + "?"));
    return nullptr;
}

std::shared_ptr<void> Reader::Asset(std::shared_ptr<void>, const std::type_info& kind) {
    if (Now().is_null()) return nullptr;
    std::string name;
    Value(name);
    // null and "" mean no asset and are no mistake. Something other than a text leaves the name
    // empty, too, and was reported by Value.
    auto asset = name.empty() ? nullptr : LoadAsset(kind, name);
    if (!asset && !name.empty()) Error("can't load " + name);
    return asset;
}

/// The rows of a table may stand under that name: {"Rows": [...]}.
static const Json& Rows(const Json& list) {
    auto rows = list.is_object() ? list.find("Rows") : list.end();
    return rows == list.end() ? list : *rows;
}

// Zero after a complaint, so loops over the count simply don't run.
std::size_t Reader::List(std::size_t) {
    if (Rows(Now()).is_array()) return Rows(Now()).size();
    Error("expected a list, found " + Now().dump());
    return 0;
}

bool Reader::Enter(std::string_view member, std::size_t place) {
    // A record may be written as a bare list, where the place of a field counts instead of its
    // name: y is element 1 of [3, 4]. A place past the end counts as missing. -1 stands for no
    // place.
    if (Now().is_array() && place != std::size_t(-1)) return place < Now().size() && Enter(place);
    if (!Now().is_object()) return false;
    auto* found = Find(member);
    // False means that nothing was entered, so Leave must not follow.
    if (found) path.push_back({"." + std::string(member), found});
    return found;
}

bool Reader::Enter(std::size_t element) {
    // Looks through "Rows" just as List does, so the count and the elements agree. An element past
    // the end throws; callers stay below the count.
    path.push_back({"[" + std::to_string(element) + "]", &Rows(Now()).at(element)});
    return true;
}

void Reader::Members(std::initializer_list<const char*> names) {
    // A list may be shorter than the names but not longer.
    if (Now().is_array() ? Now().size() > names.size() : !Now().is_object())
        return Error(fmt::format("expected {}, found {}", fmt::join(names, ", "), Now().dump()));
    if (!Now().is_object()) return;
    for (auto& [name, value] : Now().items()) {
        if (std::ranges::count(names, name)) continue;
        // Entered for the message alone, so that it shows the path of the unknown field.
        Enter(name);
        Error("no such field");
        Leave();
    }
}

std::vector<std::string> Reader::Keys(std::vector<std::string>) {
    std::vector<std::string> keys;
    if (!Now().is_object()) return Error("expected names with values, found " + Now().dump()), keys;
    for (auto& [name, value] : Now().items()) keys.push_back(name);
    return keys;
}

/// An element of a list that has a name is found sooner by it: "children[2 Well]".
static std::string Step(const std::string& step, const Json& there) {
    if (!step.ends_with(']') || !there.is_object()) return step;
    for (auto* key : {"name", "from"})
        if (auto name = there.find(key); name != there.end() && name->is_string())
            return fmt::format("{} {}]", step.substr(0, step.size() - 1), name->get_ref<const std::string&>());
    return step;
}

void Reader::Error(const std::string& text) {
    std::string place;
    // From the outermost step inwards.
    for (auto& [step, there] : path) place += Step(step, *there);
    LogError(place + ": " + text);
}

void Reader::Fill(void* object, const Type& type, std::initializer_list<std::string_view> others) {
    if (!Now().is_object()) return Error("expected the fields of " + type.name);
    // Led by the file, not by the type, so fields that it leaves out keep their values. The loop
    // holds on to this object while Enter and Leave move the path.
    for (auto& [name, value] : Now().items()) {
        // Names that the caller says are not fields of the type; they are passed over without a
        // complaint.
        if (std::ranges::count(others, name)) continue;
        Enter(name);
        if (auto* field = type.FindField(name))
            field->type->walk(*this, field->in(object));
        else
            Error(type.name + " has no such field");
        Leave();
    }
}

void Reader::Each(std::string_view list, const std::function<void(const Type&)>& use) {
    // Static because the path keeps its address. It stands in for the fields of an entry that is
    // just a type's name, so reading those finds nothing to set.
    static const Json none = Json::object();
    // A missing list counts as empty.
    if (!Enter(list)) return;
    for (std::size_t i = 0, count = List(0); i < count; i++) {
        Enter(i);
        auto& entry = Now();
        bool plain = entry.is_string(), named = entry.is_object() && entry.size() == 1;
        if (plain || named) {
            auto name = plain ? entry.get<std::string>() : entry.begin().key();
            // One more step, past the type's name to its fields: `use` finds the path standing
            // there and can fill the new object at once. Complaints below name the type, too.
            path.push_back({"." + name, plain ? &none : &entry.begin().value()});
            auto* type = Type::Find(name);
            if (type && type->create)
                use(*type);
            else
                Error(type ? "can't be made: it is abstract" : "no such type");
            Leave();
        } else {
            Error("expected \"Type\" or {\"Type\": {fields}}");
        }
        Leave();
    }
    Leave();
}

}  // namespace engine
