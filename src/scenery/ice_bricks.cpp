/*
 * Takes bricks of ice from the water's edge to the board by their counters. A tap raises a brick's
 * counter, and the counter's event comes back through OnAddCount, which keeps the list of those on
 * the bank. The lists belong to the scene's IceBrickCtrller, so the static functions need one.
 */
#include "scenery/ice_bricks.h"

#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "tool_core/tables/log_switch.h"

namespace SeasonFlow {

static constexpr LogSwitch W51_IceBrickLog{"W51_IceBrickLog"};

std::vector<Ref<IceBrick>>& IceBrick::iceBricks() { return IceBrickCtrller::instance()->iceBricks; }
std::vector<Ref<IceBrick>>& IceBrick::curIceBricksOnBank() { return IceBrickCtrller::instance()->curIceBricksOnBank; }
Ref<IceBrick> IceBrick::GetIceOnBank() {
    auto& onBank = curIceBricksOnBank();
    if (onBank.empty()) return {};
    // Also remembered for a later step that lays it on the board; an empty bank leaves the old
    // lastIce in place.
    return lastIce = onBank.front();
}
Ref<IceBrick> IceBrick::GetIce(int index) {
    // Compares each brick's own number, not its position in the list.
    for (auto& brick : iceBricks())
        if (brick && brick->index == index) return brick;
    return {};
}

void IceBrick::SetUpDefaults() {
    countItem = object().Get<CountItem>();
    fsm = object().Get<engine::Machine>();
}

bool IceBrick::CanClickToTrack() const {
    auto& all = iceBricks();
    return !all.empty() && all.front().Get() == this && Count() == 1;
}
void IceBrick::OnClick() {
    if (CanClickToTrack()) return AddCount();
    W51_IceBrickLog.Of(object(), "Ice Brick - 未达到条件");
}

void IceBrick::OnAddCount(int count) {
    auto& onBank = curIceBricksOnBank();
    if (count == 3) {
        W51_IceBrickLog.Of(object(), "Ice Brick - 回收");
        std::erase(onBank, Ref(*this));
    } else if (count == 2) {
        CountItem::AddCount(ctrlCount, *this);
        // A brick that is listed already keeps its place in the order.
        if (!std::ranges::count(onBank, Ref(*this))) onBank.push_back(*this);
    }
}

void IceBrick::FSMCallSetPoistionOnBank() { spr->object().SetPosition(curBankTrans->Position()); }

// Bricks that start with a count of 2 are entered here, in the order of iceBricks.
void IceBrickCtrller::Init() {
    for (auto& brick : iceBricks)
        if (brick && brick->IceIsOnBank()) curIceBricksOnBank.push_back(brick);
}

REGISTER(SeasonFlow::IceBrick)
REGISTER(SeasonFlow::IceBrickCtrller)

}  // namespace SeasonFlow
