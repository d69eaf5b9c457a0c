#pragma once
#include <any>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/maths/colour.h"
#include "engine/maths/curve.h"
#include "engine/maths/vector.h"
#include "engine/names/type.h"

namespace engine {

class Object;

/// Values of many kinds in one list: [1, "Lantern"]. Names of objects mean the objects. Whoever reads it skips what is
/// dead or of another kind.
class Array : public std::vector<std::any> {
public:
    using vector::vector;
    void Walk(Archive&);
};

/// Named values, grouped by kind: {"float": {"glow": 1}, "object": {"lamp": "Lantern"}}. A name is looked up in one
/// kind only. Members of enumerations are kept by name, as texts; "other" is any object that is no scene object.
class Variables {
public:
    template<class T>
    using Table = std::map<std::string, T, std::less<>>;

    template<class T>
    T* Find(std::string_view name) {
        auto found = Of<T>().find(name);
        return found == Of<T>().end() ? nullptr : &found->second;
    }
    /// For std::any, one of any kind; for AnyRef also one that may hold a scene object. Just that kind comes first.
    Slot Find(const std::type_info& kind, std::string_view name);
    template<class T>
    Table<T>& Of() {
        return std::get<Table<T>>(tables);
    }

    void Take(const Variables& others);  ///< Their values win. Those that exist keep their places in memory.
    void Walk(Archive&);

private:
    std::tuple<Table<float>, Table<int>, Table<bool>, Table<std::string>, Table<Vec2>, Table<Vec3>, Table<Colour>,
               Table<Ref<Object>>, Table<AnyRef>, Table<Curve>, Table<Array>, Table<std::any>>
        tables;
};

}  // namespace engine
