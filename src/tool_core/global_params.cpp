/*
 * Serves named int, float and string settings from one shared asset. Init turns the asset's lists
 * into lookup tables; the static getters load the instance on each call and search those tables,
 * so Init must run before they can find the listed values. A missing instance or name is no error,
 * but gives a fallback.
 */
#include "tool_core/global_params.h"

#include "engine/data/log.h"
#include "engine/maths/numbers.h"
#include "engine/names/register.h"

using engine::LogInfo;

REGISTER(GlobalParams)

std::shared_ptr<GlobalParams> GlobalParams::instance() { return engine::Load<GlobalParams>("GlobalParams"); }

void GlobalParams::Init() {
    auto fill = [](auto& table, auto& list) {
        // Emptied first, so that a second Init does not report each old key as a duplicate. Of a
        // repeated name, the first value stays.
        table.clear();
        for (auto& [name, value] : list)
            if (!table.emplace(name, value).second) LogInfo("has key " + name);
    };
    fill(dictInt, intParams);
    fill(dictFloat, floatParams);
    fill(dictString, stringParams);
}

template<class Table>
static auto Look(const Table* table, std::string_view name, const char* kind, typename Table::mapped_type missing) {
    if (!table) {
        LogInfo("Don't find instance");
        return missing;
    }
    auto found = table->find(name);
    if (found != table->end()) return found->second;
    LogInfo(fmt::format("Don't find {} with {}", kind, name));
    return missing;
}

int GlobalParams::GetInt(std::string_view name) {
    auto all = instance();
    // A stored -1 looks the same as a missing name; HasInt tells them apart.
    return Look(all ? &all->dictInt : nullptr, name, "int", -1);
}
float GlobalParams::GetFloat(std::string_view name) {
    auto all = instance();
    return Look(all ? &all->dictFloat : nullptr, name, "float", -1.0f);
}
std::string GlobalParams::GetString(std::string_view name) {
    auto all = instance();
    return Look(all ? &all->dictString : nullptr, name, "str", "");
}
double GlobalParams::GetDouble(std::string_view name) {
    // Doubles live as text in the string table. Text that is no number gives 0, not -1.
    return engine::ParseNumber<double>(GetString(name)).value_or(0);
}

bool GlobalParams::HasInt(std::string_view name) {
    auto all = instance();
    if (all) return all->dictInt.contains(name);
    LogInfo("Global is null");
    LogInfo(fmt::format("Don't find {} of int", name));
    return false;
}
bool GlobalParams::HasFloat(std::string_view name) {
    auto all = instance();
    return all && all->dictFloat.contains(name);
}
bool GlobalParams::HasString(std::string_view name) {
    auto all = instance();
    return all && all->dictString.contains(name);
}
