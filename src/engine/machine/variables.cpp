#include "engine/machine/variables.h"

#include "engine/names/register.h"

namespace engine {

void Variables::Walk(Archive& archive) {
    auto kind = [&](std::string_view name, auto& table) {
        if (!archive.Enter(name)) return;
        engine::Walk(archive, table);
        archive.Leave();
    };
    kind("float", Of<float>());
    kind("int", Of<int>());
    kind("bool", Of<bool>());
    kind("text", Of<std::string>());
    kind("vector2", Of<Vec2>());
    kind("vector3", Of<Vec3>());
    kind("colour", Of<Colour>());
    kind("object", Of<Ref<Object>>());
    kind("other", Of<AnyRef>());
    kind("curve", Of<Curve>());
    kind("array", Of<Array>());
    kind("any", Of<std::any>());
}

void* Variables::Find(const std::type_info& kind, std::string_view name) {
    void* found = nullptr;
    auto look = [&]<class T>(Table<T>&) {
        if (kind == typeid(T)) found = Find<T>(name);
    };
    std::apply([&](auto&... table) { (look(table), ...); }, tables);
    return found;
}

void Variables::Take(const Variables& others) {
    auto take = [](auto& table, auto& more) {
        for (auto& [name, value] : more) table.insert_or_assign(name, value);
    };
    [&]<std::size_t... I>(std::index_sequence<I...>) {
        (take(std::get<I>(tables), std::get<I>(others.tables)), ...);
    }(std::make_index_sequence<std::tuple_size_v<decltype(tables)>>());
}

}  // namespace engine
