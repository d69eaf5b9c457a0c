#include "tests/puzzles/levels.h"

#include <map>
#include <regex>
#include <set>
#include <typeindex>

#include "engine/data/files.h"
#include "tests/stage.h"

static std::map<std::type_index, Proof>& Proofs() {
    static std::map<std::type_index, Proof> all;
    return all;
}
void AddProof(const std::type_info& kind, Proof proof) { Proofs()[kind] = std::move(proof); }

TEST(PuzzleLevels, CanBeWon) {
    Stage stage;
    for (auto& name : engine::ContentNames("puzzles", ".asset.json")) {
        if (name.find("/levels/") == name.npos) continue;
        auto level = engine::Load<engine::DataAsset>(name);
        ASSERT_TRUE(level) << name;
        auto& file = *level;
        auto proof = Proofs().find(typeid(file));
        ASSERT_NE(proof, Proofs().end()) << name << " is of a kind that proves nothing";
        EXPECT_EQ(proof->second(file), "") << name;
    }
}

/// A panel looks for its place in the series by the level: the second of two equal ones would lead back to the first.
TEST(PuzzleLevels, StandOnceInASeries) {
    const std::regex series(R"rx("levels": \[([^\]]*)\])rx"), name(R"rx("([^"]+)")rx");
    for (auto& file : engine::ContentNames("", ".json")) {
        auto text = *engine::ReadContent(file + ".json");
        for (std::sregex_iterator found(text.begin(), text.end(), series), end; found != end; ++found) {
            auto list = found->str(1);
            std::set<std::string> levels;
            for (std::sregex_iterator level(list.begin(), list.end(), name); level != end; ++level)
                EXPECT_TRUE(levels.insert(level->str(1)).second) << file << " has twice " << level->str(1);
        }
    }
}
