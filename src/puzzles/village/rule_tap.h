#pragma once
#include "achievements/achievement_checks.h"
#include "scene_play/pointer_objects.h"

/// Things of the scene that want to be tapped in their order. Each tells whether it came too early, but a round is
/// judged only when all of them have been tapped; a failure leaves the game dead until somebody calls RestartGame.
///     {"Puzzle.RuleTapCtrl": {"sortItems": ["Lantern", "Drum", "Gong"],
///                             "onFailed": [{"on": "Gate", "call": "SetState", "with": ["Laughs"]}]}}
namespace Puzzle {

class RuleTapCtrl;

/// One of them. It has to show by its events that it was tapped.
class RuleTapItem : public InputBase {
public:
    Ref<RuleTapCtrl> ctrller;
    Event<> onClick;             ///< With every tap that is heard, also if it changes nothing.
    Event<> onAdded, onRemoved;  ///< It has been tapped; that counts no more.
    Event<> onOutOfTurn;         ///< After onAdded: one that belongs before it hasn't been tapped yet.

    bool CanInput() const;
    void Init(Ref<RuleTapCtrl> ctrl) { ctrller = ctrl; }
    void OnAddItem() { onAdded.Raise(); }
    void OnRemoveItem() { onRemoved.Raise(); }
    void OnOutOfTurn() { onOutOfTurn.Raise(); }
    void OnPointerClick() override;
    DESCRIBE(RuleTapItem, (InputBase), (ctrller, onClick, onAdded, onRemoved, onOutOfTurn))
};

class RuleTapCtrl : public Component {
public:
    using Items = std::vector<Ref<RuleTapItem>>;
    Items sortItems;             ///< In the order that is wanted.
    bool canRemoveItem = false;  ///< A second tap takes the first one back.
    Items curTapedList;          ///< In the order in which they were tapped.
    bool internalInput = true;   ///< For the scene, which may close the game for a while,
    bool selfInput = false;      ///< and for the game itself.
    Event<> onStart, onAddItem, onFailed, onFinished;
    Event<> onOutOfTurn;  ///< After onAddItem, for whichever of them it was.
    bool isInited = false;
    std::string failMarkId;  ///< Counts the failures in the player's progress. Without one they are forgotten.
    int mFailCount = 0;
    Ref<QvSystem::AchievementCheckCount> achievementChecker;  ///< Hears at the win how often it went wrong.

    void BeginGame();    ///< Again: the same as RestartGame.
    void RestartGame();  ///< Nothing has been tapped.
    bool CanInput() const { return selfInput && internalInput; }
    void SetCanInput(bool on) { selfInput = on; }
    void SetInternalInput(bool on) { internalInput = on; }
    int failCount() const;
    void OnClickItem(RuleTapItem&);

private:
    void Open();
    void AddItem(RuleTapItem&);
    void CheckFinish();
    void Failed();
    void Finish();
    DESCRIBE(RuleTapCtrl, (Component),
             (sortItems, canRemoveItem, curTapedList, internalInput, selfInput, onStart, onAddItem, onFailed,
              onFinished, onOutOfTurn, isInited, failMarkId, mFailCount, achievementChecker, BeginGame, RestartGame,
              SetCanInput, SetInternalInput))
};

}  // namespace Puzzle
