#pragma once
#include <array>
#include <boost/describe/enumerators.hpp>
#include <optional>
#include <span>
#include <string_view>
#include <utility>

namespace engine {

using EnumNames = std::span<const std::pair<std::string_view, int>>;

/// The members of an enumeration as they are written: name and value.
template<class E>
constexpr auto enumerators = []<template<class...> class L, class... D>(L<D...>) {
    return std::array<std::pair<std::string_view, int>, sizeof...(D)>{{{D::name, int(D::value)}...}};
}(boost::describe::describe_enumerators<E>());

std::optional<int> ParseEnum(EnumNames, std::string_view text);  ///< A name exactly as written, or a number.

}  // namespace engine
