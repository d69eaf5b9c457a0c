#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace QvTool {

/// Things of which there is one for each class, such as records and tables, by the full names of their classes:
/// "QvSystem::AchievementData". Each makes itself known as the program starts, and is made by the first use.
template<class T>
struct ByName {
    using Maker = T& (*)();
    static bool Add(std::string_view name, Maker maker) { return All().emplace(name, maker).second; }
    static T* Get(std::string_view name) {  ///< None where the game has no such thing.
        auto found = All().find(name);
        return found == All().end() ? nullptr : &found->second();
    }
    static std::map<std::string, Maker, std::less<>>& All() {  // a function: none of them may come before it
        static std::map<std::string, Maker, std::less<>> all;
        return all;
    }
};

}  // namespace QvTool
