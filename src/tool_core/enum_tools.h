#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/log.h"
#include "engine/maths/numbers.h"

/// Names and values of enumerations at run time. The names of their members are what is stored.
namespace EnumTools {

template<class E, class Visit>
void ForEach(const Visit& visit) {
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
        [&](auto member) { visit(member.name, member.value); });
}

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
    std::string name = std::to_string(int(value));
    ForEach<E>([&](const char* member, E its) {
        if (its == value) name = member;
    });
    return name;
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
    bool found = false;
    ForEach<E>([&](std::string_view member, E its) {
        if (member == text) value = its, found = true;
    });
    auto number = engine::ParseNumber<int>(text);
    if (!found && number) value = E(*number);
    return found || number;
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
    std::vector<E> all;
    ForEach<E>([&](const char*, E value) { all.push_back(value); });
    std::ranges::sort(all, {}, [](E value) { return unsigned(value); });
    return all;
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
