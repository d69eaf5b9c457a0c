/*
 * Reads, searches and merges named values that lie in one table per type, all tables together in a
 * tuple. Lookups by a type known only at run time try each table in turn.
 */
#include "engine/machine/variables.h"

#include "engine/names/register.h"

namespace engine {

void Variables::Walk(Archive& archive) {
    WalkMembers(archive, Named{"float", Of<float>()}, Named{"int", Of<int>()}, Named{"bool", Of<bool>()},
                Named{"text", Of<std::string>()}, Named{"vector2", Of<Vec2>()}, Named{"vector3", Of<Vec3>()},
                Named{"colour", Of<Colour>()}, Named{"object", Of<Ref<Object>>()}, Named{"other", Of<AnyRef>()},
                Named{"curve", Of<Curve>()}, Named{"array", Of<Array>()}, Named{"any", Of<std::any>()});
}

Slot Variables::Find(const std::type_info& kind, std::string_view name) {
    Slot found;
    auto look = [&]<class T>(Table<T>&, bool exactly) {
        bool isObject = kind == typeid(AnyRef) && (std::is_same_v<T, Ref<Object>> || std::is_same_v<T, std::any>);
        bool fits = exactly ? kind == typeid(T) : isObject || kind == typeid(std::any);
        // The first hit stays. The slot carries the type of the table it came from, not the one
        // asked for.
        if (auto* value = fits && !found.value ? Find<T>(name) : nullptr) found = {value, &valueType<T>};
    };
    // Exact tables go first, then the wider match: asking for std::any finds "glow" among the
    // floats only if the any table lacks it.
    for (bool exactly : {true, false}) std::apply([&](auto&... table) { (look(table, exactly), ...); }, tables);
    return found;
}

void Variables::Take(const Variables& others) {
    auto take = [](auto& table, auto& more) {
        // Assigning into an existing map node keeps pointers from Find valid.
        for (auto& [name, value] : more) table.insert_or_assign(name, value);
    };
    [&]<std::size_t... I>(std::index_sequence<I...>) {
        (take(std::get<I>(tables), std::get<I>(others.tables)), ...);
    }(std::make_index_sequence<std::tuple_size_v<decltype(tables)>>());
}

}  // namespace engine
