#pragma once
#include "engine/object/world.h"
#include "puzzles/framework/grid.h"
#include "tool_core/lists.h"
#include "tool_core/tables/data_table.h"

/// Levels drawn by chance, so that a puzzle is another one in each new game:
///     {"Puzzle.SObj_RandomFlipLevel": {"randomLevels": ["puzzles/flip/levels/01", "puzzles/flip/levels/02"],
///                                      "tableRandom": [["None", 1], ["HorRandomFlip", 2]]}}
namespace Puzzle {

/// How a drawn board is laid down.
enum class RandomLevelType {
    None,
    HorRandomFlip,  // left becomes right
    VerRandomFlip,  // top becomes bottom
    FlipAll_RotateRevers,
    ClockwiseRotate,
    AnticlockwiseRotate
};
BOOST_DESCRIBE_ENUM(RandomLevelType, None, HorRandomFlip, VerRandomFlip, FlipAll_RotateRevers, ClockwiseRotate,
                    AnticlockwiseRotate)

struct PuzzleRandomData {
    RandomLevelType randomType = RandomLevelType::None;
    float weight = 0;  ///< Twice as much is drawn twice as often.

    void Apply(SObj_BaseGrid& level) const;
    DESCRIBE(PuzzleRandomData, (), (randomType, weight))
};

class PuzzleRandomConfig : public engine::DataAsset {
public:
    class TableRandom : public QvTool::DataTable<PuzzleRandomData> {
    public:
        int ApplyIndex = -1;  ///< The row that was drawn last.
        void ApplyRandom(SObj_BaseGrid& level);
    };

    virtual std::shared_ptr<engine::DataAsset> GetCurlevelInstance() const { return nullptr; }
    virtual TableRandom* GetTableRandom() { return nullptr; }
    DESCRIBE(PuzzleRandomConfig, (engine::DataAsset), ())
};

/// Draws one of several levels, never the same twice in a row, and gives a copy of it to play on.
template<class T>
class PuzzleRandomConfigOf : public PuzzleRandomConfig {
public:
    std::vector<engine::Asset<T>> randomLevels;
    int mLastIndex = -1;

    /// The level that was drawn before in this scene, or else a new one.
    engine::Asset<T> GetRandomLevel(bool forceRandom) {
        if (forceRandom || !drawnIn) {
            curLevelInstance = DrawLevel();
            drawnIn = engine::world.ActiveScene();
            OnCreateInscanceLevel(*curLevelInstance);
        }
        return curLevelInstance;
    }
    std::shared_ptr<engine::DataAsset> GetCurlevelInstance() const override {
        return drawnIn ? curLevelInstance : nullptr;
    }
    int LastIndex() const { return mLastIndex; }

protected:
    virtual engine::Asset<T> DrawLevel() { return CopyOf(QvTool::QvExtension::GetRandom(randomLevels, mLastIndex)); }
    virtual void OnCreateInscanceLevel(T& /*level*/) {}
    static engine::Asset<T> CopyOf(const engine::Asset<T>& level) { return std::make_shared<T>(*level); }

private:
    engine::Asset<T> curLevelInstance;
    Ref<engine::Scene> drawnIn;  ///< The asset outlives it, and a new game gets a new level.
    DESCRIBE(PuzzleRandomConfigOf, (PuzzleRandomConfig), (randomLevels))
};

/// The same for boards: the copy may be mirrored or turned. Here a level can come twice in a row.
template<class T>
class PuzzleRandomGridConfig : public PuzzleRandomConfigOf<T> {
public:
    PuzzleRandomConfig::TableRandom tableRandom;

    PuzzleRandomConfig::TableRandom* GetTableRandom() override { return &tableRandom; }

protected:
    engine::Asset<T> DrawLevel() override {
        auto level = this->CopyOf(QvTool::QvExtension::GetRandom(this->randomLevels));
        tableRandom.ApplyRandom(*level);
        return level;
    }
    DESCRIBE(PuzzleRandomGridConfig, (PuzzleRandomConfigOf<T>), (tableRandom))
};

}  // namespace Puzzle
