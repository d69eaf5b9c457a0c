#pragma once
#include "engine/render/sprite_renderer.h"
#include "presentation/followers.h"

class CollectionData;

namespace GameFlow {

/// Hides somewhere else in every new game, and stays there until the next one.
///     {"GameFlow.RandomFollowTransform_Mark": {"markId": "S_Place_Seed", "targets": ["Under the hen", "By the well"]}}
/// Its marks count like all others: give it one of its own.
class RandomFollowTransform_Mark : public QvTool::RandomFollowTransform {
public:
    std::string markId;  ///< Under which its place is kept. Without one it is chosen anew each time.
    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::SpriteRenderer> spriteRenderer;  ///< What is sorted by height; by default what the follower shows.
    int layerOffset = 0;                         ///< Greater: further in front than its height says.

    void Begin() override;
    void SetTo(int index) override;
    int BeginMark();   ///< Chooses a place and keeps it.
    void RefreshSG();  ///< Finds what the follower shows.
    void RefreshSR();

    /// All hiding places of a run follow from one seed, which holds the time of day.
    static int randomSeed();
    static void SetRandomSeed(int);
    static CollectionData& Data();

private:
    void Sort();
    DESCRIBE(RandomFollowTransform_Mark, (QvTool::RandomFollowTransform),
             (markId, sortingGroup, spriteRenderer, layerOffset))
};

}  // namespace GameFlow
