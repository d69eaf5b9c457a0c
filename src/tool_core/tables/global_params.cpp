/*
 * Answers for named settings, separately for whole numbers, decimals and texts. Init copies the
 * three lists into maps and the look-ups read only those, so a list that is changed later needs
 * another Init. The static getters fetch the asset on each call and pass the name on to the
 * matching member getter; both stages log a line and give a default when they find nothing.
 */
#include "tool_core/tables/global_params.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/maths/numbers.h"
#include "engine/names/register.h"

using engine::LogInfo;

REGISTER(GlobalParams)

std::shared_ptr<GlobalParams> GlobalParams::instance() { return engine::Load<GlobalParams>(PATH); }

void GlobalParams::Init() {
    auto fill = [](auto& table, auto& list) {
        // Emptied first, so that a repeated Init takes over changed values and doesn't report old
        // names as doubles.
        table.clear();
        // The first entry of a name wins: with a = 1 and then a = 2 the map keeps 1, and the name
        // is logged.
        for (auto& [name, value] : list)
            if (!table.emplace(name, value).second) LogInfo("has key " + name);
    };
    fill(dictInt, intParams);
    fill(dictFloat, floatParams);
    fill(dictString, stringParams);
}

// The default has the table's own value type, so both returns agree and the literal for texts
// becomes a std::string.
template<class Table>
static auto Look(const Table& table, std::string_view name, const char* kind, typename Table::mapped_type missing) {
    auto found = table.find(name);
    if (found != table.end()) return found->second;
    LogInfo(fmt::format("Don't find {} with {}", kind, name));
    return missing;
}

int GlobalParams::GetIntParm(std::string_view name) const { return Look(dictInt, name, "int", -1); }
float GlobalParams::GetFloatParm(std::string_view name) const { return Look(dictFloat, name, "float", -1.0f); }
std::string GlobalParams::GetStringParm(std::string_view name) const { return Look(dictString, name, "str", ""); }

template<class T>
static T Ask(T (GlobalParams::*look)(std::string_view) const, std::string_view name, T missing) {
    // The member getter logs an unknown name itself; the line below is only for an asset that
    // didn't load.
    if (auto all = GlobalParams::instance()) return (*all.*look)(name);
    LogInfo("Don't find instance");
    return missing;
}
int GlobalParams::GetInt(std::string_view name) { return Ask(&GlobalParams::GetIntParm, name, -1); }
float GlobalParams::GetFloat(std::string_view name) { return Ask(&GlobalParams::GetFloatParm, name, -1.0f); }
std::string GlobalParams::GetString(std::string_view name) { return Ask(&GlobalParams::GetStringParm, name, {}); }
double GlobalParams::GetDouble(std::string_view name) {
    return engine::ParseNumber<double>(GetString(name)).value_or(0);
}

// Only an absent asset is logged here. A name that the loaded asset lacks gives a silent false,
// and the two checks below are silent in both cases.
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
