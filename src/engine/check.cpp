/*
 * Collects registered checks and runs them, after the world's own, into one list of faults.
 */
#include "engine/check.h"

#include "engine/object/world.h"

namespace engine {

// Kept inside a function, so that it exists when another file's static initialiser calls AtCheck.
static std::vector<std::function<void(const Expect&)>>& Checks() {
    static std::vector<std::function<void(const Expect&)>> all;
    return all;
}

bool AtCheck(std::function<void(const Expect&)> check) {
    Checks().push_back(std::move(check));
    return true;
}

std::vector<std::string> CheckAll() {
    auto faults = world.Check();
    for (auto& check : Checks())
        check([&](bool holds, const std::string& fault) {
            if (!holds) faults.push_back(fault);
        });
    return faults;
}

}  // namespace engine
