/*
 * Picks one of the targets for the follower and stores its index under the mark, so that a later
 * Begin reads the same place instead of drawing again. A new place is drawn from a seed shared by
 * all components of this type, which moves on after each draw. Once placed, the follower is sorted
 * by height.
 */
#include "scene_play/hiding_places.h"

#include "engine/data/random.h"
#include "engine/names/register.h"
#include "engine/physics/collider.h"
#include "engine/reset.h"
#include "engine/time/date.h"
#include "presentation/height_sorting.h"
#include "progress/collection_data.h"
#include "scene_play/flow_manager.h"

namespace GameFlow {

static int mSeed = -1;
static const bool UNNAMED = engine::AtReset([] { mSeed = -1; });

int RandomFollowTransform_Mark::randomSeed() {
    auto now = engine::Date::Now();
    // The value -1 stands for no seed yet; the first call makes one, and later calls return it.
    if (mSeed == -1) mSeed = engine::random.Range(1, 999999) + now.hour + now.minute + now.second;
    return mSeed;
}
void RandomFollowTransform_Mark::SetRandomSeed(int seed) { mSeed = seed; }

CollectionData& RandomFollowTransform_Mark::Data() { return CollectionData::instance(); }

int RandomFollowTransform_Mark::BeginMark() {
    int seed = randomSeed();
    // Seeding first makes both draws below follow from the seed alone. The order of the draws
    // matters: with seed 500, a first draw of 20 leaves 520 for the next hiding place.
    engine::random.Seed(std::uint64_t(seed));
    mSeed = seed + engine::random.Range(1, 1000);
    int index = engine::random.Range(0, int(targets.size()));
    Data().MarkItem(markId, index);
    FlowManager::SaveSceneData();
    return index;
}

void RandomFollowTransform_Mark::Begin() {
    if (markId.empty()) return RandomFollowTransform::Begin();
    // The mark's count serves as the index: a stored 2 means targets[2].
    int index = Data().IsMarkedItem(markId) ? Data().GetMarkCount(markId) : BeginMark();
    // A stored index may be out of range if the list of targets has since become shorter.
    if (index >= 0 && index < int(targets.size())) return SetTo(index);
    engine::LogInfo(fmt::format("有问题的Mark！请检测配置,index : {}", index), object());
}

void RandomFollowTransform_Mark::SetTo(int index) {
    RandomFollowTransform::SetTo(index);
    if (!follower) return;
    if (!follower->GetBelow<engine::Collider>(engine::Search::All))
        engine::LogInfo(follower->name + " Don't find collider", follower);
    Sort();
}

void RandomFollowTransform_Mark::Sort() {
    if (!OrderLayerManager::HasInstance()) return;
    // Searched only while neither is set; a sorting group takes precedence over a single sprite.
    if (!sortingGroup && !spriteRenderer) {
        RefreshSG();
        RefreshSR();
    }
    if (sortingGroup)
        OrderLayerManager::SetOrder(sortingGroup, layerOffset);
    else if (spriteRenderer)
        OrderLayerManager::SetOrder(spriteRenderer, layerOffset);
}

void RandomFollowTransform_Mark::RefreshSG() {
    sortingGroup = follower ? follower->GetBelow<engine::SortingGroup>(engine::Search::All) : nullptr;
}
void RandomFollowTransform_Mark::RefreshSR() {
    spriteRenderer = follower ? follower->GetBelow<engine::SpriteRenderer>(engine::Search::All) : nullptr;
}

REGISTER(GameFlow::RandomFollowTransform_Mark)

}  // namespace GameFlow
