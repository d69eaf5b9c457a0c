/*
 * Offers templates for searching, printing, picking from and reordering vectors, where a vector of
 * pairs serves as a dictionary that keeps its insertion order. Searches go through IndexOf, which
 * walks the list and stops at the first equal item, so moves and membership tests need == and act
 * on that first match. Random picks draw from the shared engine::random. The functions that take a
 * list by non-const reference change the caller's list, while GetRandomList works on a copy.
 */
#pragma once
#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <tuple>
#include <typeinfo>
#include <vector>

#include "engine/data/random.h"
#include "engine/object/object.h"
#include "tool_core/enum_tools.h"
#include "tool_core/extensions.h"

/// Small operations on lists of anything: the last item, random picks, subsets and orders, the nearest to a point.
namespace QvTool::QvExtension {

template<class T>
int GetCount(const std::vector<T>& list) {
    return int(list.size());
}

template<class T>
const std::type_info& GetTypeInList(const std::vector<T>&) {
    // The declared item type, known at compile time, so an empty list answers too.
    return typeid(T);
}

/// The mark of that kind which a class has on itself, if any:
///     static inline const std::tuple attributes{IconAttribute("Lantern")};
template<class Mark, class Marked>
std::optional<Mark> GetAttribute() {
    // Tested at compile time, so a class without `attributes` still compiles and gives an empty
    // optional.
    if constexpr (requires { std::get<Mark>(Marked::attributes); })
        return std::get<Mark>(Marked::attributes);
    else
        return {};
}

template<class T>
T GetLast(const std::vector<T>& list) {
    return list.empty() ? T{} : list.back();
}

// T is deduced from the list alone, so the searched value may be anything that converts to it,
// such as a literal in a list of strings.
template<class T>
int IndexOf(const std::vector<T>& list, const std::type_identity_t<T>& t) {
    auto found = std::ranges::find(list, t);
    return found == list.end() ? -1 : int(found - list.begin());
}
/// In the order in which keys were added.
template<class K, class V>
int IndexOf(const std::vector<std::pair<K, V>>& dictionary, const std::type_identity_t<K>& key) {
    auto found = std::ranges::find(dictionary, key, &std::pair<K, V>::first);
    return found == dictionary.end() ? -1 : int(found - dictionary.begin());
}

template<class T>
bool IsFirst(const std::vector<T>& list, const std::type_identity_t<T>& t) {
    return IndexOf(list, t) == 0;
}
template<class T>
bool IsLast(const std::vector<T>& list, const std::type_identity_t<T>& t) {
    return IndexOf(list, t) + 1 == int(list.size());
}

template<class T>
bool Contains(const std::vector<T>& list, const std::vector<T>& other) {
    // The length test comes first, so {1} does not contain {1, 1}. An empty `other` is contained
    // in any list.
    return list.size() >= other.size() && std::ranges::all_of(other, [&](auto& t) { return IndexOf(list, t) >= 0; });
}
template<class T>
bool Contains(const std::vector<T>& list, const std::type_identity_t<T>& t) {
    return IndexOf(list, t) >= 0;
}

template<class T>
std::vector<T> Clone(const std::vector<T>& list) {
    return list;
}
template<class T>
std::vector<T> ToArray(const std::vector<T>& list) {
    return list;
}

template<class K, class V>
void AddSafe(std::vector<std::pair<K, V>>& dictionary, const std::type_identity_t<K>& key,
             const std::type_identity_t<V>& value) {  ///< Or changes what is there.
    // A known key keeps its place and only its value changes; a new one goes to the end.
    if (int place = IndexOf(dictionary, key); place >= 0)
        dictionary[std::size_t(place)].second = value;
    else
        dictionary.emplace_back(key, value);
}

template<class T>
std::string ToText(const T& t) {
    // The order of the tests matters, as the first that compiles wins. to_string only detects
    // numbers; fmt writes them, so 0.5 becomes "0.5" and not "0.500000". An empty reference gives
    // "Null". The last branch takes whatever a string can be built from.
    if constexpr (std::is_enum_v<T>)
        return EnumTools::NameOf(t);
    else if constexpr (requires { std::to_string(t); })
        return fmt::format("{}", t);
    else if constexpr (requires { t.object(); })
        return t.object().name;
    else if constexpr (requires { t->name; })
        return t ? t->name : "Null";
    else if constexpr (requires { t->object(); })
        return t ? t->object().name : "Null";
    else
        return std::string(t);
}
template<class T>
std::string ToString(const std::vector<T>& list, const std::string& joiner) {
    std::string text;
    // The first item is known by its address, not by `text` being empty, so {"", "a"} joined with
    // "," gives ",a".
    for (auto& t : list) text += (&t == &list.front() ? "" : joiner) + ToText(t);
    return text;
}
template<class K, class V>
std::string ToString(const std::vector<std::pair<K, V>>& dictionary, const std::string& joiner) {
    // Testing for empty text is enough here, since each entry has brackets: "[a:1],[b:2]".
    std::string text;
    for (auto& [key, value] : dictionary)
        text += (text.empty() ? "" : joiner) + "[" + ToText(key) + ":" + ToText(value) + "]";
    return text;
}

// ---- random picks ---------------------------------------------------------------------------------------------------

template<class T>
T GetRandom(const std::vector<T>& list) {
    // No index fits an empty list, so at() would throw instead of reading past the end.
    return list.at(std::size_t(engine::random.Range(0, int(list.size()))));
}

/// Never the one before, as long as there is another.
template<class T>
T GetRandom(const std::vector<T>& list, int& repeat) {
    // `repeat` holds the index of the last pick and is kept by the caller; -1 leaves every index
    // open at first. The count test prevents an endless loop on a single item. Equal items at
    // different places may still follow each other.
    int count = int(list.size()), index = engine::random.Range(0, count);
    while (count > 1 && index == repeat) index = engine::random.Range(0, count);
    repeat = index;
    return list.at(std::size_t(index));
}

template<class T>
T PopRandom(std::vector<T>& list) {
    // Removing the first equal item leaves the same contents but maybe another order: picking the
    // last a of {a, b, a} leaves {b, a}.
    T t = GetRandom(list);
    list.erase(std::ranges::find(list, t));  // the first equal one
    return t;
}

/// So many of them: in the list's order where it is more than half, else in random order.
template<class T>
std::vector<T> GetRandomList(std::vector<T> list, int count) {
    int all = int(list.size());
    if (all < count) return list;
    // Takes the way with fewer removals: for 7 of 10 it drops 3 and returns the rest, for 4 of 10
    // it draws 4. A count of 0 or less gives an empty list.
    if (count > all / 2) {
        while (int(list.size()) > count) PopRandom(list);
        return list;
    }
    std::vector<T> chosen;
    while (int(chosen.size()) < count) chosen.push_back(PopRandom(list));
    return chosen;
}
template<class T>
std::vector<T> GetRandomList(const std::vector<T>& list, int min, int max) {
    return GetRandomList(list, engine::random.Range(min, max));
}

// ---- order ----------------------------------------------------------------------------------------------------------

/// Takes `t` out, if it is there, and puts it in again at another place.
template<class T>
void MoveTo(std::vector<T>& list, const std::type_identity_t<T>& t, int place) {
    int from = IndexOf(list, t);
    if (from < 0) return;
    // `place` is the index the item has afterwards. In {a, b, c, d}, moving a to 2 rotates the
    // first three into {b, c, a, d}; moving d to 1 gives {a, d, b, c}. The others keep their
    // order.
    int to = std::clamp(place, 0, int(list.size()) - 1);
    if (from < to)
        std::rotate(list.begin() + from, list.begin() + from + 1, list.begin() + to + 1);
    else
        std::rotate(list.begin() + to, list.begin() + from, list.begin() + from + 1);
}
template<class T>
void MoveToFirst(std::vector<T>& list, const std::type_identity_t<T>& t) {
    MoveTo(list, t, 0);
}
template<class T>
void MoveToLast(std::vector<T>& list, const std::type_identity_t<T>& t) {
    // The size is one past the end; MoveTo clamps it to the last index.
    MoveTo(list, t, int(list.size()));
}
template<class T>
void MoveForward(std::vector<T>& list, const std::type_identity_t<T>& t) {
    // The first item asks for -1 and is clamped to 0, so it stays. For a missing item MoveTo
    // returns before using the place.
    MoveTo(list, t, IndexOf(list, t) - 1);
}
template<class T>
void MoveBack(std::vector<T>& list, const std::type_identity_t<T>& t) {
    MoveTo(list, t, IndexOf(list, t) + 1);
}

// ---- objects --------------------------------------------------------------------------------------------------------

/// The nearest live one. A dead first item counts as 1000 away, and is given back if nothing is nearer.
template<class T>
Ref<T> GetRecent(const std::vector<Ref<T>>& list, engine::Vec3 worldPos) {
    if (list.empty()) return {};
    auto distance = [&](const Ref<T>& one) { return one ? Distance(ObjectOf(*one).Position(), worldPos) : 1000; };
    auto best = list.front();
    // Only a strictly nearer item replaces the best, so of equally distant ones the earliest wins.
    // The result may be dead, so test it before use.
    float nearest = distance(best);
    for (auto& one : list)
        if (one && distance(one) < nearest) best = one, nearest = distance(one);
    return best;
}

template<class T>
void SetActive(const std::vector<Ref<T>>& list, bool active) {
    // Dead references are skipped because the single SetActive dereferences without a test.
    for (auto& one : list)
        if (one) SetActive(one, active);
}

}  // namespace QvTool::QvExtension
