#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/log.h"
#include "engine/names/enumerators.h"

/// Names and values of enumerations at run time. The names of their members are what is stored.
namespace EnumTools {

/// "GameFlow::Season", as the compiler spells it.
template<class E>
constexpr std::string_view FullName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(0, name.find_first_of(";]", name.find("E = ")));
    return name.substr(name.find_last_of(" ") + 1);
}
template<class E>
constexpr std::string_view ShortName() {  ///< "Season"
    return FullName<E>().substr(FullName<E>().find_last_of(":") + 1);
}

template<class E>
std::string NameOf(E value) {  ///< The decimal number for a value without a member.
    auto& all = engine::enumerators<E>;
    auto member = std::ranges::find(all, int(value), &engine::EnumNames::value_type::second);
    return member != all.end() ? std::string(member->first) : std::to_string(int(value));
}

/// A member's own words, where a function `std::string_view DescriptionOf(E)` stands beside the enumeration; else
/// empty.
template<class E>
std::string GetDescription(E value) {
    if constexpr (requires { DescriptionOf(value); })
        return std::string(DescriptionOf(value));
    else
        return {};
}

/// A member's name, exactly as written, or a decimal number. False, and no change, for anything else.
template<class E>
bool Parse(std::string_view text, E& value) {
    auto number = engine::ParseEnum(engine::enumerators<E>, text);
    if (number) value = E(*number);
    return number.has_value();
}

template<class E>
E ConvertStringToEnum(std::string_view text) {
    E value{};
    if (!Parse(text, value)) engine::LogError(fmt::format("Don't convert string to {}, text:{}", ShortName<E>(), text));
    return value;
}

/// All values, ascending as unsigned numbers: negative ones come last.
template<class E>
std::vector<E> EnumConvertArray() {
    static constexpr auto all = [] {
        std::array<E, engine::enumerators<E>.size()> values;
        std::ranges::transform(engine::enumerators<E>, values.begin(), [](auto& one) { return E(one.second); });
        std::ranges::sort(values, {}, [](E value) { return unsigned(value); });
        return values;
    }();
    return {all.begin(), all.end()};
}

}  // namespace EnumTools

namespace QvTools {

/// For texts that can't be wrong: throws where none of the members is meant.
template<class E>
E StringToEnum(std::string_view text) {
    E value{};
    if (!EnumTools::Parse(text, value))
        throw std::invalid_argument(fmt::format("no {}: {}", EnumTools::ShortName<E>(), text));
    return value;
}

}  // namespace QvTools
