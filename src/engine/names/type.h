#pragma once
#include <any>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/object/ref.h"

namespace engine {

struct Colour;
struct ValueType;

/// A value in its place, of a type that is known at run time only.
struct Slot {
    void* value = nullptr;
    const ValueType* type = nullptr;
};

/// One walk over a value serves all who need to see into it: readers of files, and copies that re-aim their references.
/// A member or element that Enter accepts is left again by Leave.
class Archive {
public:
    virtual ~Archive() = default;
    virtual void Value(bool&) {}
    virtual void Value(int&) {}
    virtual void Value(float&) {}
    virtual void Value(std::string&) {}
    virtual void Value(Colour&) {}
    virtual void Value(std::any&) {}  ///< Its kind follows from what is written.
    /// What a reference points to from now on.
    virtual Entity* Target(Entity* old, const std::type_info& /*wanted*/) { return old; }
    virtual std::shared_ptr<void> Asset(std::shared_ptr<void> old, const std::type_info& /*kind*/) { return old; }
    virtual std::size_t List(std::size_t length) { return length; }
    /// False: not there, keep the value.
    virtual bool Enter(std::string_view /*member*/, std::size_t /*place*/) { return true; }
    virtual bool Enter(std::size_t /*element*/) { return true; }
    virtual void Leave() {}
    /// All that a record has; any other name in the data is a mistake.
    virtual void Members(std::initializer_list<const char*>) {}
    /// The members of a node whose names are data.
    virtual std::vector<std::string> Keys(std::vector<std::string> present) { return present; }
    /// Set where the data names a variable of that kind instead of a value; none inside, if there is no such variable.
    virtual std::optional<Slot> Variable(const std::type_info&) { return {}; }
    virtual bool IsNull() { return false; }  ///< The data takes a value away.
    virtual void Error(const std::string&) {}
    bool Enter(std::string_view member) { return Enter(member, std::size_t(-1)); }
};

template<class T>
void Walk(Archive&, T&);  ///< Shows any described or plain value to an archive; in register.h.

template<class T>
struct Named {
    const char* name;
    T& value;
};

/// For records that can't be described, or have other names in data:
///     WalkMembers(archive, Named{"groupName", groupName}, Named{"template", templateVoice});
template<class... T>
void WalkMembers(Archive& archive, Named<T>... members) {
    archive.Members({members.name...});
    [[maybe_unused]] std::size_t place = 0;
    auto member = [&](const char* name, auto& value) {
        if (!archive.Enter(name, place++)) return;
        Walk(archive, value);
        archive.Leave();
    };
    (member(members.name, members.value), ...);
}

/// What can be done with a value of any one type without knowing it at compile time.
struct ValueType {
    const std::type_info& id;
    void (*walk)(Archive&, void*);
    void (*copy)(void* to, const void* from);
    std::any (*make)();
    void* (*in)(std::any&);  ///< None where it holds another type.

    std::any Get(const void*) const;
    bool Set(void* to, std::any from) const;  ///< False: of another type.
    void Walk(Archive&, std::any&) const;     ///< One of another type is made anew first.
};

struct Member {
    const char* name;
    void* (*in)(void* object);
    const ValueType* type;
};

struct Operation {
    const char* name;
    std::span<const ValueType* const> parameters;
    std::any (*call)(void* object, const std::any* arguments);

    bool Takes(std::span<const std::any> arguments) const;
};

/// The hooks that the frame loop walks for those classes only that override them.
struct Hook {
    enum : unsigned { Physics = 1, Update = 2, LateUpdate = 4 };
};

/// What the running game knows of a class. Fields and operations of the base are found through `base`.
struct Type {
    const std::type_info* id;
    const Type* base;
    std::span<const Member> fields;
    std::span<const Operation> operations;
    unsigned hooks;
    std::span<const std::type_info* const> needs;  ///< Components that an object gets before this one.
    void* (*create)();                             ///< None for an abstract class.
    std::string name{};                            ///< Full, with dots: "GameFlow.HiddenItem". Empty: never registered.
    std::vector<std::pair<std::string, std::string>> aliases{};  ///< Names in data for what C++ must call otherwise.
    ~Type();

    std::string_view ShortName() const;
    bool Is(const std::type_info&) const;  ///< The class itself or one of its bases.
    const Member* FindField(std::string_view) const;
    const Operation* FindOperation(std::string_view) const;  ///< Whatever it takes.
    const Operation* FindOperation(std::string_view, std::size_t arguments) const;
    const Operation* FindOperation(std::string_view, std::span<const std::any> arguments) const;

    static const Type* Find(std::string_view name);  ///< "::" and "." mean the same.
    static const Type* Find(const std::type_info&);
    static const Type& Of(const std::type_info&);  ///< Throws where the class was never registered.
    static bool AnyHasOperation(std::string_view);
    template<class T>
    static const Type& Of() {
        return Of(typeid(T));
    }

private:
    std::string_view RealName(std::string_view) const;
};

}  // namespace engine
