/*
 * Loads each puzzle asset whose path has a levels folder and runs the proof registered for its
 * real type.
 */
#include "tests/puzzles/levels.h"

#include <map>
#include <typeindex>

#include "engine/data/files.h"
#include "tests/stage.h"

// Proofs are added while the statics of other files are being built, so the map is made on first
// use.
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
