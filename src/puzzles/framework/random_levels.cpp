/*
 * Mirrors or turns a drawn board in place, by one row picked from a weighted table.
 * `PuzzleRandomGridConfig` hands in a copy, so the level asset keeps its layout.
 */
#include "puzzles/framework/random_levels.h"

#include "engine/names/register.h"
#include "tool_core/tools.h"

REGISTER(Puzzle::PuzzleRandomConfig)

namespace Puzzle {

void PuzzleRandomData::Apply(SObj_BaseGrid& level) const {
    switch (randomType) {
        case RandomLevelType::None:
            break;
        case RandomLevelType::HorRandomFlip:
            level.FlipMap(false, true);
            break;
        case RandomLevelType::VerRandomFlip:
            level.FlipMap(true, false);
            break;
        case RandomLevelType::FlipAll_RotateRevers:
            // Both flips together make a half turn: top left lands at bottom right.
            level.FlipMap(true, true);
            break;
        case RandomLevelType::ClockwiseRotate:
            level.RotateClockwise();
            break;
        case RandomLevelType::AnticlockwiseRotate:
            level.RotateAntiClockwise();
            break;
    }
}

void PuzzleRandomConfig::TableRandom::ApplyRandom(SObj_BaseGrid& level) {
    // Without rows the board stays as it is, and `ApplyIndex` keeps its earlier value.
    if (!*this || Count() == 0) return;
    std::vector<float> weights;
    for (auto& row : *Rows) weights.push_back(row.weight);
    ApplyIndex = QvTools::Odds(weights);
    (*this)[ApplyIndex].Apply(level);
}

}  // namespace Puzzle
