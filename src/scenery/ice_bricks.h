#pragma once
#include "scene_play/count_item.h"
#include "tool_core/scene/singleton.h"

/// Bricks of ice that players pull onto the bank, one after another, and then lay on a board. Where a brick is tells
/// its own counter: 1 it can be pulled, 2 on the bank, 3 on the board.
namespace SeasonFlow {

/// Wire a tap to OnClick, and the counter's event to OnAddCount. The counter itself doesn't answer taps.
class IceBrick : public Component {
public:
    static inline const std::string ctrlCount = "W_51MoveIceBank";  ///< The scene's counter of bricks that came ashore.
    static inline Ref<IceBrick> lastIce;                            ///< What GetIceOnBank has found last.

    Ref<CountItem> countItem;
    Ref<engine::Machine> fsm;
    Ref<engine::SpriteRenderer> spr;  ///< The part that moves.
    Ref<Object> curBankTrans;         ///< Its place on the bank.
    int index = 0;

    static std::vector<Ref<IceBrick>>& iceBricks();
    static std::vector<Ref<IceBrick>>& curIceBricksOnBank();
    static Ref<IceBrick> GetIceOnBank();  ///< The one that came first.
    static Ref<IceBrick> GetIce(int index);

    bool CanClickToTrack() const;  ///< Only the first of all bricks ever does.
    bool IceIsOnBank() const { return Count() == 2; }
    bool IceIsOnBoard() const { return Count() > 2; }

    void OnClick();
    void AddCount() { countItem->OnCountAdd(); }
    void OnAddCount(int count);
    void FSMCallSetPoistionOnBank();

    void SetUpDefaults() override;

private:
    int Count() const { return countItem->CurCount(); }
    DESCRIBE(IceBrick, (Component),
             (countItem, fsm, spr, curBankTrans, index, OnClick, AddCount, OnAddCount, FSMCallSetPoistionOnBank))
};

/// Knows all bricks of the scene, and those on the bank in the order in which they came.
class IceBrickCtrller : public Singleton<IceBrickCtrller> {
public:
    std::vector<Ref<IceBrick>> iceBricks;  ///< The first one is the one that can be pulled.
    std::vector<Ref<IceBrick>> curIceBricksOnBank;
    void Init() override;
    DESCRIBE(IceBrickCtrller, (Singleton<IceBrickCtrller>), (iceBricks))
};

}  // namespace SeasonFlow
