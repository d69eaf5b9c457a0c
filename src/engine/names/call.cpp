/*
 * Finds operations by name on objects and components, fits written values to their parameters and
 * runs them. Answering picks the part that answers; Call, ConstantsFor, IsKnown and Binding share
 * it and so agree on the choice, while CallAll goes to every component that has the operation. A
 * Binding reads its target, then the operation, then the constants, because the first two decide
 * the types of the third. Run later goes through Call with those constants or with what the event
 * raised.
 */
#include "engine/names/call.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/data/reader.h"
#include "engine/maths/colour.h"
#include "engine/names/register.h"

namespace engine {

/// A component answers for itself; for an object its first component that `has` the operation, or the object itself.
static std::pair<void*, const Operation*> Answering(Entity* target, auto&& has) {
    // The void* is made from the Component or Object pointer, not from the Entity, since an
    // operation casts it back from the root of its family. The second half of the pair may be null
    // even where the first is set; callers test the second.
    if (auto* part = dynamic_cast<Component*>(target)) return {part, has(part->type())};
    auto* object = dynamic_cast<Object*>(target);
    if (!object) return {};
    for (auto& part : object->Components())
        if (auto* found = has(part->type())) return {part.get(), found};
    return {object, has(TypeOf<Object>())};
}

std::any Call(AnyRef target, std::string_view operation, const std::vector<std::any>& arguments) {
    // The types are matched here because the call itself gets only a bare pointer to the
    // arguments, without their count.
    auto [part, found] =
        Answering(&*target, [&](const Type& type) { return type.FindOperation(operation, arguments); });
    if (found) return found->call(part, arguments.data());
    LogError(fmt::format("{} has no operation {} with these {} arguments", NameOf(target), operation, arguments.size()),
             target);
    return {};
}

bool CallAll(AnyRef target, std::string_view operation, const std::vector<std::any>& arguments) {
    // Collected before the first call: an operation may add or remove components, which would
    // upset a loop over them. The references are tested again before each call, since an earlier
    // one may have destroyed a later part.
    std::vector<std::pair<Ref<Component>, const Operation*>> answering;
    for (auto& part : dynamic_cast<Object&>(*target).Components())
        if (auto* found = part->type().FindOperation(operation, arguments)) answering.push_back({*part, found});
    for (auto& [part, found] : answering)
        if (part) Guard([&] { found->call(part.Get(), arguments.data()); }, part);
    // True as soon as one component had the operation, even if it was gone by its turn.
    return !answering.empty();
}

Entity* EntityIn(const std::any& value) {
    // any_cast matches the exact type, so a reference to a particular component class is not
    // recognised here; Invocation hands those out as AnyRef.
    if (auto* object = std::any_cast<Ref<Object>>(&value)) return object->Get();
    auto* any = std::any_cast<AnyRef>(&value);
    return any ? any->Get() : nullptr;
}

/// Shows one value, or a list of them, to whatever wants another type.
class Fitting : public Archive {
public:
    // An empty value fits from the start: nothing gets written and the default of the wanted type
    // remains. Keeps pointers to both arguments, which must outlive it.
    Fitting(const std::any& v, const Object* a) : fits(!v.has_value()), value(&v), around(a) {}
    bool fits;

    using Archive::Enter, Archive::Value;
    void Value(bool& wanted) override { Same(wanted); }
    void Value(int& wanted) override { Same(wanted); }
    void Value(float& wanted) override {
        // An int 3 becomes 3.0. A bool is no int to any_cast and does not pass.
        if (auto* whole = std::any_cast<int>(value)) wanted = float(*whole), fits = true;
        Same(wanted);
    }
    void Value(std::string& wanted) override { Same(wanted); }
    void Value(std::any& wanted) override { wanted = *value; }
    void Value(Colour& wanted) override {
        if (auto read = Text() ? Colour::FromText(*Text()) : std::nullopt) wanted = *read, fits = true;
    }
    Entity* Target(Entity*, const std::type_info&) override {
        auto* found = Text() && around ? around->Near(*Text()) : EntityIn(*value);
        // A reference that is empty still fits, so that a variable can be set to none. A text that
        // finds nobody does not.
        fits |= found || value->type() == typeid(Ref<Object>) || value->type() == typeid(AnyRef);
        if (Text() && !found) LogError("no object is named " + *Text());
        return found;
    }
    std::shared_ptr<void> Asset(std::shared_ptr<void>, const std::type_info& kind) override {
        auto asset = Text() ? LoadAsset(kind, *Text()) : nullptr;
        fits |= asset != nullptr;
        return asset;
    }
    // Remembers the list, so that entering an element can point value at it for the next call to
    // read.
    std::size_t List(std::size_t) override {
        list = std::any_cast<std::vector<std::any>>(value);
        fits |= list != nullptr;
        return list ? list->size() : 0;
    }
    // A single value has no named parts, so records cannot be built from it.
    bool Enter(std::string_view, std::size_t) override { return false; }
    bool Enter(std::size_t element) override { return value = &(*list)[element]; }
    // Walk reports here when an object lacks the wanted component, after Target has already
    // accepted it; this takes the acceptance back.
    void Error(const std::string&) override { fits = false; }

private:
    const std::string* Text() const { return std::any_cast<std::string>(value); }
    template<class T>
    void Same(T& wanted) {
        // The pointer form of any_cast gives null for another type instead of throwing.
        if (auto* same = std::any_cast<T>(value)) wanted = *same, fits = true;
    }
    const std::any* value;
    const std::vector<std::any>* list = nullptr;
    const Object* around;
};

/// A sound has references of its own to the voice that plays it. They end with it, whatever kind of variable keeps
/// them.
static std::any Kept(const ValueType& type, const std::any& value) {
    // Converts between the two kinds of reference directly, because the way through Walk would
    // give the entity's own id and lose the one the reference carries. An empty result means that
    // the usual fitting applies.
    auto* object = std::any_cast<Ref<Object>>(&value);
    if (object && type.id == typeid(AnyRef)) return AnyRef(*object);
    auto* any = std::any_cast<AnyRef>(&value);
    bool hasOwn = any && *any && any->id() != (*any)->id() && type.id == typeid(Ref<Object>);
    return hasOwn ? Ref<Object>(As<Object>(any->Get()).Get(), any->id()) : std::any();
}

// Tries the cheap ways first: a value of the right type passes as it is, then references that keep
// their id, then a walk with Fitting as the archive. On failure the value returns unchanged, so a
// later exact match still turns it down.
std::any FittedTo(const ValueType& type, std::any value, const Object* around) {
    if (value.type() == type.id || type.id == typeid(std::any)) return value;
    if (auto kept = Kept(type, value); kept.has_value()) return kept;
    Fitting fitting(value, around);
    std::any fitted;
    type.Walk(fitting, fitted);
    return fitting.fits ? fitted : value;
}

std::vector<std::any> ConstantsFor(AnyRef target, std::string_view operation, std::vector<std::any> written,
                                   const Object& around) {
    // An operation that takes the values as written wins and nothing is converted. Otherwise one
    // with the same number of parameters guides the fitting: a written int 3 for a float parameter
    // finds no exact match, then becomes 3.0.
    auto exact = [&](const Type& type) { return type.FindOperation(operation, written); };
    auto near = [&](const Type& type) { return type.FindOperation(operation, written.size()); };
    auto* found = Answering(&*target, exact).second ? nullptr : Answering(&*target, near).second;
    for (std::size_t i = 0; found && i < written.size(); i++)
        written[i] = FittedTo(*found->parameters[i], std::move(written[i]), &around);
    return written;
}

/// Whoever begins with a template may add the part that answers: there, a name is wrong only if nobody has it.
static bool IsKnown(Archive& archive, AnyRef target, const std::string& operation) {
    // Looks by name alone, whatever the number of parameters.
    if (Answering(&*target, [&](const Type& type) { return type.FindOperation(operation); }).second) return true;
    auto* reader = dynamic_cast<Reader*>(&archive);
    return reader && reader->File().ends_with(".template.json") && Type::AnyHasOperation(operation);
}

void Binding::Walk(Archive& archive) {
    archive.Members({"on", "call", "with"});
    if (archive.Enter("on")) engine::Walk(archive, target), archive.Leave();
    if (archive.Enter("call")) archive.Value(operation), archive.Leave();
    // Without a target the parameter types cannot be found, so the constants are left as they are.
    if (!target) return;
    if (!archive.Enter("with")) {
        constants.clear();  // those of a template belong to the call that this replaces
        if (!operation.empty() && !IsKnown(archive, target, operation))
            archive.Error(fmt::format("{} has no operation {}", NameOf(target), operation));
        return;
    }
    // Sized before the search, as the count chooses among operations of the same name.
    constants.resize(archive.List(constants.size()));
    auto has = [&](const Type& type) { return type.FindOperation(operation, constants.size()); };
    if (auto* found = Answering(&*target, has).second) {
        for (std::size_t i = 0; i < constants.size(); i++)
            if (archive.Enter(i)) found->parameters[i]->Walk(archive, constants[i]), archive.Leave();
    } else {
        archive.Error(
            fmt::format("{} has no operation {} with {} arguments", NameOf(target), operation, constants.size()));
    }
    archive.Leave();
}

void Binding::Run(const std::vector<std::any>& raised) const {
    if (!target) return LogError("a wired call has no target: " + operation);
    // Constants win over whatever the event raised.
    if (!constants.empty()) return void(Call(target, operation, constants));
    // Raised values are passed on only where their types match exactly. An event that raises an
    // int can thus be wired to an operation without parameters, which is called with none.
    bool takesRaised =
        Answering(&*target, [&](const Type& type) { return type.FindOperation(operation, raised); }).second;
    Call(target, operation, takesRaised ? raised : std::vector<std::any>());
}

}  // namespace engine
