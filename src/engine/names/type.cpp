/*
 * Keeps a run-time catalogue of classes, found by dotted name or by C++ type id, and handles
 * values whose type is known only at run time. Registration fills both indexes and the Find
 * functions read them; member lookups start at one class and climb through `base`. The indexes
 * hold plain pointers, so a registered Type must outlive every lookup. Value types move data
 * between raw memory and std::any.
 */
#include "engine/names/type.h"

#include <typeindex>
#include <unordered_map>

#include "engine/data/reader.h"
#include "engine/maths/numbers.h"
#include "engine/names/register.h"

namespace engine {

COMMON_VALUES()

using Registry = std::map<std::string, const Type*, std::less<>>;
// A local static is made at the first call, so registration can run from static objects of several
// sources in any order. std::less<> lets a string_view be looked up without building a string.
static Registry& ByName() {
    static Registry all;
    return all;
}
static std::unordered_map<std::type_index, const Type*>& ById() {
    static std::unordered_map<std::type_index, const Type*> all;
    return all;
}

// Each pass swaps the first "::" that is left: "engine::Object" becomes "engine.Object".
static std::string Dotted(std::string_view name) {
    std::string text(name);
    for (std::size_t at; (at = text.find("::")) != text.npos;) text.replace(at, 2, ".");
    return text;
}

Registration::Registration(const char* name, Type& type) {
    type.name = Dotted(name);
    ByName()[type.name] = &type;
    ById()[*type.id] = &type;
}

const Type* Type::Find(std::string_view name) {
    auto found = ByName().find(name);
    if (found == ByName().end() && name.find(':') != name.npos) found = ByName().find(Dotted(name));
    return found == ByName().end() ? nullptr : found->second;
}

const Type* Type::Find(const std::type_info& id) {
    auto found = ById().find(id);
    return found == ById().end() ? nullptr : found->second;
}

const Type& Type::Of(const std::type_info& id) {
    if (auto* type = Find(id)) return *type;
    throw std::invalid_argument(std::string("a class was never registered: ") + id.name());
}

bool Type::AnyHasOperation(std::string_view name) {
    return std::ranges::any_of(ByName(), [&](auto& entry) { return entry.second->FindOperation(name); });
}

Type::~Type() = default;

// Without a dot rfind gives npos, and npos + 1 wraps to 0, so the whole name is returned.
std::string_view Type::ShortName() const { return std::string_view(name).substr(name.rfind('.') + 1); }

bool Type::Is(const std::type_info& wanted) const {
    for (auto* type = this; type; type = type->base)
        if (*type->id == wanted) return true;
    return false;
}

std::string_view Type::RealName(std::string_view name) const {
    for (auto& [inData, inCode] : aliases)
        if (inData == name) return inCode;
    return name;
}

const Member* Type::FindField(std::string_view name) const {
    auto wanted = RealName(name);
    for (auto& field : fields)
        if (wanted == field.name) return &field;
    // The base gets the translated name and applies its own aliases to that; a field found here
    // hides one of the same name further up.
    return base ? base->FindField(wanted) : nullptr;
}

const Operation* Type::FindOperation(std::string_view name) const {
    auto wanted = RealName(name);
    for (auto& operation : operations)
        if (wanted == operation.name) return &operation;
    return base ? base->FindOperation(wanted) : nullptr;
}

const Operation* Type::FindOperation(std::string_view name, std::size_t arguments) const {
    auto wanted = RealName(name);
    for (auto& operation : operations)
        if (wanted == operation.name && operation.parameters.size() == arguments) return &operation;
    return base ? base->FindOperation(wanted, arguments) : nullptr;
}

const Operation* Type::FindOperation(std::string_view name, std::span<const std::any> arguments) const {
    auto wanted = RealName(name);
    for (auto& operation : operations)
        if (wanted == operation.name && operation.Takes(arguments)) return &operation;
    return base ? base->FindOperation(wanted, arguments) : nullptr;
}

std::any ValueType::Get(const void* value) const {
    auto got = make();
    copy(in(got), value);
    return got;
}

bool ValueType::Set(void* to, std::any from) const {
    auto* value = in(from);
    if (value) copy(to, value);
    return value;
}

void ValueType::Walk(Archive& archive, std::any& value) const {
    if (!in(value)) value = make();
    // `in` is asked again, since make may have replaced the content.
    walk(archive, in(value));
}

// Counts must agree and types match exactly: an int argument doesn't fit a float parameter.
bool Operation::Takes(std::span<const std::any> arguments) const {
    return std::ranges::equal(parameters, arguments, [](const ValueType* parameter, const std::any& argument) {
        return parameter->id == argument.type();
    });
}

std::optional<int> ParseEnum(EnumNames names, std::string_view text) {
    auto found = std::ranges::find(names, text, &EnumNames::value_type::first);
    return found == names.end() ? ParseNumber<int>(text) : found->second;
}

void WalkEnum(Archive& archive, int& value, EnumNames names) {
    auto byValue = std::ranges::find(names, value, &EnumNames::value_type::second);
    // Starts as the present enumerator's name, so an archive that leaves the text alone gives back
    // the same value.
    std::string text(byValue == names.end() ? "" : byValue->first);
    auto* reader = dynamic_cast<Reader*>(&archive);
    if (reader && reader->Now().is_number_integer())
        text = reader->Now().dump();
    else
        archive.Value(text);
    auto read = ParseEnum(names, text);
    // ParseEnum lets plain numbers through, so the result must still match an enumerator: with
    // values 0 and 2, a 1 in the data is an error and `value` stays. Empty text raises no error.
    if (read && std::ranges::count(names, *read, &EnumNames::value_type::second))
        value = *read;
    else if (!text.empty())
        archive.Error("no enumerator " + text);
}

REGISTER(engine::Object)
REGISTER(engine::Component)

}  // namespace engine
