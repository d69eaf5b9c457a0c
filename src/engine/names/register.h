/*
 * Turns the description of a class into tables that can be used at run time. TypeOf joins them:
 * rows makes one Entry for each described member or operation, valueType tells how to handle a
 * value whose type is forgotten, and Invocation unpacks std::any arguments into a real call. Walk
 * takes values apart for an archive and calls itself down through records, lists and maps. The
 * macros at the end put all this to work through static objects, one for each line in a source
 * file.
 */
#pragma once
// For source files only: turns a class's DESCRIBE line into its Type.
//   REGISTER(GameFlow::HiddenThing)                  names a class, so that data and other code can make and find it
//   REGISTER_NAMED("engine.Wait", WaitAction)        the same, where data calls it by another name
//   ALIAS(AduioTemplate, "template", templateVoice)  the name in data of a member, its own or of a base, that C++ must
//                                                    call otherwise
#include <array>
#include <boost/describe/bases.hpp>
#include <boost/describe/members.hpp>
#include <map>
#include <optional>

#include "engine/data/assets.h"
#include "engine/maths/colour.h"
#include "engine/names/enumerators.h"
#include "engine/names/type.h"
#include "engine/names/unnamed.h"
#include "engine/object/object.h"
#include "engine/time/event.h"

namespace engine {

// Works on a plain int with a table of names, so one compiled function serves every enumeration.
void WalkEnum(Archive&, int& value, EnumNames);

// These traits are false until a specialisation matches. They match the bare type only, so const
// and references must be stripped first, as Run does with decay.
template<class T>
constexpr bool isRef = false;
template<class T>
constexpr bool isRef<Ref<T>> = true;
template<class T>
constexpr bool isShared = false;
template<class T>
constexpr bool isShared<std::shared_ptr<T>> = true;
template<class T>
constexpr bool isShared<Asset<T>> = true;
template<class T>
constexpr bool isMap = false;
// Only text keys count, because an archive enters an entry by its name; the order of the map may
// be any.
template<class V, class C>
constexpr bool isMap<std::map<std::string, V, C>> = true;

template<class T>
std::string EnumName(T value) {
    // Where two members share a value the first one listed is found; a value without a name gives
    // an empty text.
    auto found = std::ranges::find(enumerators<T>, int(value), &EnumNames::value_type::second);
    return std::string(found == enumerators<T>.end() ? "" : found->first);
}
template<class T>
T EnumFromName(std::string_view name) {
    // An unknown name gives the value 0, whether or not the enumeration has a member for it.
    return T(ParseEnum(enumerators<T>, name).value_or(0));
}

/// Scene data names objects; the wanted type picks the component on it.
template<class T>
Ref<T> As(Entity* target) {
    // Direct matches come first, then a component on the object, then the object of a component. A
    // component asked for a sibling of another class gives none, and so does a null target.
    if (auto* direct = dynamic_cast<T*>(target)) return {direct, target->id()};
    if (auto* object = dynamic_cast<Object*>(target)) return object->template Get<T>();
    if (auto* part = dynamic_cast<Component*>(target); part && std::is_same_v<T, Object>) return As<T>(&part->object());
    return {};
}

/// Shows a value to an archive, whatever its type: plain values, references, assets, enumerations, lists, maps and
/// described records, or a type with a Walk of its own.
template<class T>
void Walk(Archive& archive, T& value) {
    using namespace boost::describe;
    // The order of the branches matters: a type with its own Walk, such as MaskOf, must be caught
    // before the general rules for lists and records see it.
    if constexpr (requires { value.Walk(archive); }) {
        value.Walk(archive);
    } else if constexpr (requires {
                             { value.bindings } -> std::same_as<std::vector<Binding>&>;
                         }) {
        Walk(archive, value.bindings);
    } else if constexpr (isRef<T>) {
        using Wanted = std::remove_reference_t<decltype(*value)>;
        // Asks the archive with the present target and takes its answer. A Wanted that is no
        // Entity, such as an interface, needs the dynamic cast to reach the entity behind it.
        Entity* old = nullptr;
        if constexpr (std::is_base_of_v<Entity, Wanted>)
            old = value.Get();
        else
            old = dynamic_cast<Entity*>(value.Get());
        Entity* target = archive.Target(old, typeid(Wanted));
        // An unchanged target leaves the reference alone. Making it anew through As would give it
        // the entity's id in place of one of its own.
        if (target == old) return;
        value = As<Wanted>(target);
        // The target exists but has nothing of the wanted class; the reference is empty by now.
        if (target && !value) archive.Error("has no such component");
    } else if constexpr (isShared<T>) {
        using Kind = typename T::element_type;
        // Data assets of every class are requested under the one kind DataAsset and narrowed
        // afterwards. One of another class leaves the pointer empty and reports an error.
        if constexpr (std::is_base_of_v<DataAsset, Kind>) {
            std::shared_ptr<DataAsset> old = value;
            auto found = std::static_pointer_cast<DataAsset>(archive.Asset(old, typeid(DataAsset)));
            value = std::dynamic_pointer_cast<Kind>(found);
            if (found && !value) archive.Error("is data of another kind");
        } else {
            // The archive deals in shared_ptr<void>, so this cast trusts it to return the kind it
            // was asked for; nothing checks that here.
            value = std::static_pointer_cast<Kind>(archive.Asset(value, typeid(Kind)));
        }
    } else if constexpr (std::is_enum_v<T>) {
        int number = int(value);
        WalkEnum(archive, number, enumerators<T>);
        value = T(number);
    } else if constexpr (isMap<T>) {
        // The keys are copied first, because value[key] may insert while the loop runs. The
        // archive answers with the keys to visit: a new one starts from a default value, and one
        // it leaves out stays in the map untouched.
        std::vector<std::string> present;
        for (auto& [key, one] : value) present.push_back(key);
        for (auto& key : archive.Keys(present))
            if (archive.Enter(key)) {
                Walk(archive, value[key]);
                archive.Leave();
            }
    } else if constexpr (requires { archive.Value(value); }) {
        archive.Value(value);
    } else if constexpr (requires { value.resize(1); }) {
        // The archive is told the present size and answers with the wanted one. If a list of 3 is
        // to have 5, the first three keep their values as a starting point and two defaults
        // follow.
        value.resize(archive.List(value.size()));
        for (std::size_t i = 0; i < value.size(); i++)
            if (archive.Enter(i)) {
                Walk(archive, value[i]);
                archive.Leave();
            }
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
        // An array cannot grow, so surplus elements are ignored, and those that the archive does
        // not reach keep their values.
        for (std::size_t i = 0, count = std::min(archive.List(value.size()), value.size()); i < count; i++)
            if (archive.Enter(i)) {
                Walk(archive, value[i]);
                archive.Leave();
            }
    } else {
        // Whatever matched no branch above must be a described record; otherwise the build stops
        // here with a readable message.
        static_assert(has_describe_members<T>::value, "a described field is of a type without a description");
        // Hands over all members in one call, inherited ones included, each with its name and a
        // reference to the field.
        [&]<template<class...> class L, class... D>(L<D...>) {
            WalkMembers(archive, Named{D::name, value.*D::pointer}...);
        }(describe_members<T, mod_any_access | mod_inherited>());
    }
}

// One constant for each type, with functions to walk a value, copy it, make a default one and find
// its address inside an std::any. The void* passed in must really point to a T.
template<class T>
constexpr ValueType valueType{typeid(T), [](Archive& archive, void* value) { Walk(archive, *static_cast<T*>(value)); },
                              [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
                              [] { return std::any(T{}); },
                              [](std::any& value) -> void* {
                                  // any_cast would look for an any within the any, so here the
                                  // value itself is the answer. For other types it gives null if
                                  // the any holds something else.
                                  if constexpr (std::is_same_v<T, std::any>)
                                      return &value;
                                  else
                                      return std::any_cast<T>(&value);
                              }};

// What most classes have is compiled once, in type.cpp.
#define COMMON_VALUES(extern)                                            \
    extern template const ValueType valueType<bool>;                     \
    extern template const ValueType valueType<int>;                      \
    extern template const ValueType valueType<float>;                    \
    extern template const ValueType valueType<std::string>;              \
    extern template const ValueType valueType<std::vector<std::string>>; \
    extern template const ValueType valueType<Vec2>;                     \
    extern template const ValueType valueType<Vec3>;                     \
    extern template const ValueType valueType<Colour>;                   \
    extern template const ValueType valueType<Ref<Object>>;              \
    extern template const ValueType valueType<std::vector<Ref<Object>>>; \
    extern template const ValueType valueType<Event<>>;
// With extern as the argument the list only declares; with an empty one it would define.
COMMON_VALUES(extern)

/// A void* always comes from the root of a family: made as one, read back as one, whatever other bases a class has.
template<class T>
T* Self(void* object) {
    // Where the root is not the first base its address differs from that of the whole object.
    // Casting through the root corrects this, which a direct cast from void* could not.
    if constexpr (requires { typename T::FamilyRoot; })
        return static_cast<T*>(static_cast<typename T::FamilyRoot*>(object));
    else
        return static_cast<T*>(object);
}

/// The entry of one described member, known by its pointer at compile time.
template<auto Pointer>
struct Entry;

// A pointer to a member function also has the form F T::*, with a function type as F. The
// requirement leaves those to the specialisations below.
template<class T, class F, F T::* Data>
    requires(!std::is_function_v<F>)
struct Entry<Data> {
    // Finds the field inside an object. Being a function without state, it fits a row as a plain
    // pointer.
    static void* In(void* object) { return &(Self<T>(object)->*Data); }
    static constexpr Member Make(const char* name) { return {name, In, &valueType<F>}; }
};

/// Text arrives as std::string, also where an operation takes a view.
template<class A>
using Stored = std::conditional_t<std::is_same_v<std::decay_t<A>, std::string_view>, std::string, std::decay_t<A>>;

/// Of a static operation T is void.
template<class T, class R, class... A>
struct Invocation {
    // One element more than there are parameters, since an array of none is not allowed; Make
    // leaves it out of the count.
    static constexpr const ValueType* parameters[sizeof...(A) + 1] = {&valueType<Stored<A>>...};

    template<auto Method, std::size_t... I>
    static std::any Run([[maybe_unused]] void* object, [[maybe_unused]] const std::any* arguments) {
        auto run = [&]() -> R {
            if constexpr (std::is_void_v<T>)
                return Method(std::any_cast<const Stored<A>&>(arguments[I])...);
            else
                return (Self<T>(object)->*Method)(std::any_cast<const Stored<A>&>(arguments[I])...);
        };
        // An operation without a result gives an empty any.
        if constexpr (std::is_void_v<R>) {
            run();
            return {};
        } else if constexpr (isRef<std::decay_t<R>> && !std::is_same_v<std::decay_t<R>, Ref<Object>>) {
            return AnyRef(As<Entity>(dynamic_cast<Entity*>(run().Get())));  // a variable can keep it
        } else {
            // A result returned by reference is copied, so that the any does not depend on the
            // object that answered.
            return std::decay_t<R>(run());
        }
    }
    template<auto Method>
    static constexpr Operation Make(const char* name) {
        // Spreads the parameter count into numbers: two parameters give Run<Method, 0, 1>, a plain
        // function pointer with everything but the object and arguments built in.
        return [&]<std::size_t... I>(std::index_sequence<I...>) {
            return Operation{name, {parameters, sizeof...(A)}, Run<Method, I...>};
        }(std::index_sequence_for<A...>());
    }
};
template<class T, class R, class... A, R (T::*Method)(A...)>
struct Entry<Method> {
    static constexpr Operation Make(const char* name) { return Invocation<T, R, A...>::template Make<Method>(name); }
};
// To the language a const method has a type of its own, so it needs its own specialisation.
template<class T, class R, class... A, R (T::*Method)(A...) const>
struct Entry<Method> {
    static constexpr Operation Make(const char* name) { return Invocation<T, R, A...>::template Make<Method>(name); }
};

// void in place of a class makes Run call the function directly and ignore the object.
template<class R, class... A, R (*Function)(A...)>
struct Entry<Function> {
    static constexpr Operation Make(const char* name) {
        return Invocation<void, R, A...>::template Make<Function>(name);
    }
};

template<class Row, class Members>
constexpr auto rows = []<template<class...> class L, class... D>(L<D...>) {
    // Keeps the order of the description. The type of Row must suit what Make returns: a Member
    // for fields, an Operation for functions.
    return std::array<Row, sizeof...(D)>{Entry<D::pointer>::Make(D::name)...};
}(Members());

/// Described members of one kind; static operations are a kind of their own.
template<class T, unsigned Kind = 0>
using MembersOf = boost::describe::describe_members<T, boost::describe::mod_any_access | Kind>;

/// What is not provably the base's own (overridden, protected, overloaded) counts as overridden: an empty call at
/// worst.
#define OVERRIDES(T, Method) (!requires { requires std::is_same_v<decltype(&T::Method), void (Component::*)()>; })

// While a hook is merely inherited, its pointer has the type void (Component::*)(); once T
// declares its own, the class in that type changes. A component declaring only OnUpdate thus gets
// just the bit Hook::Update, and anything that is no component gets 0.
template<class T>
constexpr unsigned hooksOf =
    !std::is_base_of_v<Component, T> ? 0
                                     : Hook::Physics * OVERRIDES(T, OnPhysics) | Hook::Update * OVERRIDES(T, OnUpdate) |
                                           Hook::LateUpdate * OVERRIDES(T, OnLateUpdate);
#undef OVERRIDES

template<class T>
constexpr auto needsOf = [] {
    // Needs is a tuple of types that a class may declare; without it the list is empty. The
    // type_info objects last as long as the program, so keeping their addresses is fine.
    if constexpr (requires { typename T::Needs; })
        return []<class... N>(std::type_identity<std::tuple<N...>>) {
            return std::array{&typeid(N)...};
        }(std::type_identity<typename T::Needs>());
    else
        return std::array<const std::type_info*, 0>();
}();

template<class T>
constexpr auto creatorOf = [] {
    // Null for a class that is abstract, has no default constructor or has no FamilyRoot, so test
    // it before calling. The new object comes back as its root, the form that Self expects.
    if constexpr (requires {
                      typename T::FamilyRoot;
                      new T;
                  })
        return +[]() -> void* { return static_cast<typename T::FamilyRoot*>(new T); };
    else
        return nullptr;
}();

template<class T>
Type& TypeOf();
template<template<class...> class L>
const Type* FirstOf(L<>) {
    return nullptr;
}
template<template<class...> class L, class Base, class... Others>
const Type* FirstOf(L<Base, Others...>) {
    // Follows the first base only, so the base whose members and operations are to be found must
    // be listed first. Asking for its Type creates it if need be, whatever the order of
    // registration.
    return &TypeOf<typename Base::type>();
}

template<class T>
Type& TypeOf() {
    using namespace boost::describe;
    static_assert(has_describe_members<T>::value, "a registered class ends with its DESCRIBE line");
    using Operations = boost::mp11::mp_append<MembersOf<T, mod_function>, MembersOf<T, mod_function | mod_static>>;
    // Created on first use and then shared, so static objects in different source files may ask
    // for it in any order. It is not const, because ALIAS adds to it later.
    static Type type{&typeid(T),
                     FirstOf(describe_bases<T, mod_any_access>()),
                     rows<Member, MembersOf<T>>,
                     rows<Operation, Operations>,
                     hooksOf<T>,
                     needsOf<T>,
                     creatorOf<T>};
    return type;
}

struct Registration {
    Registration(const char* name, Type&);
    // Told apart from the other constructor by the order of its arguments: here the type comes
    // first.
    Registration(Type& type, const char* inData, const char* inCode) { type.aliases.push_back({inData, inCode}); }
};

}  // namespace engine

// Takes any number of arguments, so a class name with commas in it survives whole. The name in
// data is the text exactly as written, qualifiers included.
#define REGISTER(...) static const engine::Registration UNNAMED(#__VA_ARGS__, engine::TypeOf<__VA_ARGS__>());
#define REGISTER_NAMED(inData, C) static const engine::Registration UNNAMED(inData, engine::TypeOf<C>());
// inCode becomes plain text that the compiler does not compare with the members, so it has to
// follow when the member is renamed.
#define ALIAS(C, inData, inCode) static const engine::Registration UNNAMED(engine::TypeOf<C>(), inData, #inCode);
