#pragma once
#include "audio/sound_requests.h"
#include "engine/render/sprite_renderer.h"
#include "scene_play/pointer_objects.h"

/// A shelf on which everything stands in the wrong place. Two things change places when one is dragged or carried onto
/// the other. After too many useless swaps all go back to where they stood: wire onNeedReset to ResetSlot, or the game
/// stays locked.
///     {"Puzzle.ClassifySlot": {"kind": 2, "item": "Blue bowl"}}, and below it {"Puzzle.ClassifyItem": {"kind": 3}}
namespace Puzzle {

class ClassifyCtrl;

class ClassifyItem : public Component {
public:
    int kind = 1;
    Ref<engine::SortingGroup> sortingGroup;  ///< What is painted in front while it is moved; by default its own.

    void SetSort(int order);
    void SetUpDefaults() override { sortingGroup = object().GetAbove<engine::SortingGroup>(); }
    DESCRIBE(ClassifyItem, (Component), (kind, sortingGroup))
};

/// A place, with one thing on it.
class ClassifySlot : public InputBase,
                     public engine::DropHandler,
                     public engine::DragHandler,
                     public engine::BeginDragHandler,
                     public engine::PointerClickHandler {
public:
    int kind = 1;
    Ref<ClassifyItem> item, preItem;  ///< What stands there, and what stood there at first.
    Ref<ClassifyCtrl> Ctrl;           ///< None: nothing can be moved here.
    Event<> onRight, onWrong;         ///< How that lies here which a swap has just brought.

    void Init(Ref<ClassifyCtrl>);
    bool IsCorrect() const { return item && item->kind == kind; }
    void ChangeState(Ref<ClassifyItem>);                                        ///< That one stands here now.
    bool ChangeStateAndMove(Ref<ClassifyItem>, std::function<void()> arrived);  ///< False: it doesn't have to move.
    void SetToFinish();
    void Tell() { (IsCorrect() ? onRight : onWrong).Raise(); }

    void HandleDrop(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void SetUpDefaults() override { item = object().GetBelow<ClassifyItem>(engine::Search::All); }
    DESCRIBE(ClassifySlot, (InputBase), (kind, item, onRight, onWrong))
};

class ClassifyCtrl : public Component {
public:
    bool initOnStart = true;
    int limitToReset = 2;                  ///< Swaps until all go back; 0: any number, and none is counted.
    std::vector<Ref<ClassifySlot>> slots;  ///< By default all below.
    std::vector<Ref<Object>> freeSwaps;    ///< Show how many are left: one goes with each.
    float itemMoveTime = 0.3f;             ///< Real seconds of the way back.
    engine::Vec3 scaleTo{1.1f, 1.1f, 1.1f};
    QvTool::SoundReference pickUpAudio, pickDownAudio;
    std::string markCountStep;   ///< Counts all swaps.
    bool callCheckStep = false;  ///< Tells that number at the win:
    Event<int> onCheckStep;
    Event<> onFinished, onNeedReset, onResetFinished;

    void Init();
    void ResetSlot();         ///< Everything goes back to where it stood at first.
    void CannelPickupItem();  ///< What is in hand goes back to its place.
    void SetToFinish();       ///< Nothing can be moved any more.

    // What the player does.
    bool CanInput() const { return !isMoving && !waitReset; }
    bool CanDrag(const ClassifySlot&) const;
    void Lift(ClassifySlot&, engine::PointerEvent* press);
    void OnBeginDrag(Ref<ClassifySlot>);  ///< Lifts its thing in any case.
    void OnEndDrag() { CannelPickupItem(); }
    void Follow(engine::Vec2 pointer);
    void OnDrop(ClassifySlot&);
    void OnPointerClick(ClassifySlot&, engine::Vec2 pointer);

    void OnFirstFrame() override;
    void OnDisable() override;
    void SetUpDefaults() override { slots = object().GetAllBelow<ClassifySlot>(engine::Search::All); }

private:
    Ref<ClassifySlot> Lifted() const;  // whose thing is in the player's hand
    void EndTweens();
    void PutDown(ClassifySlot& from, ClassifySlot& onto, std::function<void()> arrived);
    void CountSwap();
    void ShowFreeSwaps();
    void Land(Ref<ClassifySlot> from, Ref<ClassifySlot> to);
    void Finish();
    void OnResetFinish();
    Ref<Component> tmpScale, tmpPos;  // on its way there
    bool isMoving = false;            // something flies to its place
    bool needReset = false, waitReset = false;
    int curStep = 0, resetCount = 0;
    DESCRIBE(ClassifyCtrl, (Component),
             (initOnStart, limitToReset, slots, freeSwaps, itemMoveTime, scaleTo, pickUpAudio, pickDownAudio,
              markCountStep, callCheckStep, onCheckStep, onFinished, onNeedReset, onResetFinished, Init, ResetSlot,
              CannelPickupItem, SetToFinish, OnBeginDrag, OnEndDrag))
};

}  // namespace Puzzle
