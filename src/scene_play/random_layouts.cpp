/*
 * Varies a scene in two ways. Controllers fetch an order of numbers from the collection data when
 * they are created and enter one shared list; picture items search that list by id on their first
 * frame and change their sprite to match. The pose components need no list: the first time they
 * are enabled they collect the positions of their own objects and deal them out again at random.
 */
#include "scene_play/random_layouts.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "tool_core/lists.h"
#include "tool_core/tables/log_switch.h"

namespace GameFlow {

static constexpr LogSwitch RandomListLog{"RandomListLog"};

// ---- an order that lasts for a game ---------------------------------------------------------------------------------

static std::vector<Ref<RandomListCtrl>> Ctrls;  // in the order in which they came

void RandomListCtrl::OnCreate() {
    // Items ask on their first frame, so a controller has to be in this list by then.
    Ctrls.push_back(*this);
    indexes = CollectionData::instance().GetPuzzleIndexs(listId, count);
    RandomListLog.Of(*this, "{} Get Indexes is {}", listId, fmt::join(indexes, "-"));
}
void RandomListCtrl::OnDestroy() { std::erase(Ctrls, Ref(*this)); }

// The first controller with this id whose order is long enough answers. The range check holds in
// both directions: with the order 2-0-1, index 0 gives 2, or 1 with isIndexOf, because 0 stands at
// place 1.
int RandomListCtrl::GetIndex(const std::string& id, int index, bool isIndexOf) {
    for (auto& ctrl : Ctrls) {
        if (ctrl->listId != id || index < 0 || index >= int(ctrl->indexes.size())) continue;
        return isIndexOf ? QvTool::QvExtension::IndexOf(ctrl->indexes, index) : ctrl->indexes[std::size_t(index)];
    }
    engine::LogInfo(fmt::format("RandomListCtrl - 没找到到对应Id {}的对应Index {}", id, index));
    return 0;
}

bool RandomListItem::Has(const Sprites& sprites, int number) {
    // An order may be longer than the sprite list: with three sprites, the numbers 3 and 4 fail
    // here.
    bool has = number >= 0 && number < int(sprites.size());
    if (!has) engine::LogError("RandomListItem - Don't get index", *this);
    return has;
}

static std::string NameOf(const std::shared_ptr<engine::Sprite>& sprite) { return sprite ? sprite->name : ""; }

void RandomListItemImage::OnIndexRefresh(int number) {
    if (!image || !Has(allSprite, number)) return;
    image->sprite = allSprite[std::size_t(number)];
    RandomListLog.Of(*this, "Random Sprite - {} -> {} -> {}", listId, number, NameOf(image->sprite));
}
void RandomListItemSprite::OnIndexRefresh(int number) {
    if (!sprRenderer || !Has(allSprite, number)) return;
    auto& next = allSprite[std::size_t(number)];
    // Logged before the assignment, because it names the old sprite as well.
    RandomListLog.Of(*this, "Random Sprite - {} -> {}({})  ->  {}({})", listId, index, NameOf(sprRenderer->sprite),
                     number, NameOf(next));
    sprRenderer->sprite = next;
}

// ---- other places at every visit ------------------------------------------------------------------------------------

void RandomPoses::GetChildren() {
    trans.clear();
    for (auto& child : object().Children()) trans.push_back(*child);
}
void RandomPoses::OnEnable() {
    if (std::exchange(isDone, true)) return;
    // Empty references go first, since the loops below use every entry unchecked and need one
    // place for each.
    std::erase(trans, Ref<Object>());
    // All places are read before anything moves; otherwise an object could pick up a place that
    // was already dealt out. One may also draw its own place again.
    std::vector<engine::Vec3> places;
    for (auto& one : trans) places.push_back(isWorld ? one->Position() : one->LocalPosition());
    for (auto& one : trans) {
        auto place = QvTool::QvExtension::PopRandom(places);
        isWorld ? one->SetPosition(place) : one->SetLocalPosition(place);
    }
}

void RandomRowPoses::OnEnable() {
    if (std::exchange(isDone, true)) return;
    // A row that lacks one side drops out whole, and its other half stays where it is.
    std::erase_if(rowTargets, [](auto& row) { return !row.rowLeft || !row.rowRight; });
    std::vector<std::pair<engine::Vec3, engine::Vec3>> places;
    for (auto& row : rowTargets) places.emplace_back(row.rowLeft->LocalPosition(), row.rowRight->LocalPosition());
    for (auto& row : rowTargets) {
        auto [left, right] = QvTool::QvExtension::PopRandom(places);
        row.rowLeft->SetLocalPosition(left);
        row.rowRight->SetLocalPosition(right);
    }
}

REGISTER(GameFlow::RandomListCtrl)
REGISTER(GameFlow::RandomListItem)
ALIAS(RandomListCtrl, "id", listId)
ALIAS(RandomListItem, "id", listId)
REGISTER(GameFlow::RandomListItemImage)
REGISTER(GameFlow::RandomListItemSprite)
REGISTER(GameFlow::RandomPoses)
REGISTER(GameFlow::RandomRowPoses)

}  // namespace GameFlow
