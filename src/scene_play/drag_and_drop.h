#pragma once
#include "engine/render/sprite_renderer.h"
#include "scene_play/pointer_objects.h"

class DropTrigger;

/// A thing of the scene that can be carried to a target of its group: dragged, or clicked and then carried by the
/// cursor. An accepted one stays where it was let go; any other glides back. Groups are open or closed as a whole.
///     {"DragTrigger": {"mGroup": 7}}, and on the other side {"DropTrigger": {"group": 7}}
/// Whoever begins the game opens the group: {"on": "Stone", "call": "Begin", "with": [7]}
class DragTrigger : public InputBase,
                    public engine::BeginDragHandler,
                    public engine::DragHandler,
                    public engine::EndDragHandler,
                    public engine::PointerClickHandler {
public:
    int mGroup = 0;
    bool keepCenterOnPickUp = false;  ///< Its middle goes under the pointer, not the point where it was taken.
    bool resetPosOnEndDrag = true;
    bool disableColOnDrop = true;                ///< What was accepted can't be touched any more.
    Ref<DropTrigger> onlyPlace;                  ///< Nothing else takes it: there a tap is enough.
    Ref<engine::SortingGroup> sortingGroup;      ///< What is painted in front while it is carried;
    Ref<engine::SpriteRenderer> spriteRenderer;  ///< by default what its object has.
    engine::Vec3 startPos;
    Event<> onBeginDrag, onDrop;

    int Group() const { return mGroup; }
    bool IsDroped() const { return bool(dropTarget); }
    Ref<DropTrigger> DropTarget() const { return dropTarget; }  ///< What has accepted it.
    bool IsEnable() const;                                      ///< Whether it can be taken now.
    bool HasSortingGroup() const { return bool(sortingGroup); }

    // What the player's hand holds, if it is one of these.
    static Ref<DragTrigger> curPickUpItem();
    static void SetCurPickUpItem(Ref<DragTrigger>);  ///< The one before it stays where it is.

    // Groups.
    static void EnableDrag(int group) { SetDragState(group, true); }
    static void DisableDrag(int group) { SetDragState(group, false); }
    static void SetDragState(int group, bool on);
    static void Begin(int group);  ///< Everything back to its place, and the group opens.
    static void Stop(int group);   ///< The group closes. What is carried stays where it is.
    static void PutBack();         ///< What is carried, to where it was taken.
    static void RefreshEnable(int group);
    static void ResetToBegin(int group);
    void SetCurGroupState(bool on);

    void RefreshEnable();
    void ResetToBegin();
    void SetPosToBegin() { object().SetLocalPosition(startPos); }
    void TweenPosToBegin();
    void SetSortingLayer(const std::string& layer);  ///< "": its own.
    void OnDrop(Ref<DropTrigger>);                   ///< It has been accepted.

    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;

    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    void SetUpDefaults() override;

private:
    void Take(engine::PointerEvent* press);
    void PickUp(engine::PointerEvent&, bool isPressed);
    void MoveTo(engine::Vec2 pixels);
    void GoHome();
    void FlyTo(Ref<DropTrigger>);
    std::string preSortLayer;
    Ref<DropTrigger> dropTarget;
    DESCRIBE(DragTrigger, (InputBase),
             (mGroup, keepCenterOnPickUp, resetPosOnEndDrag, disableColOnDrop, onlyPlace, sortingGroup, spriteRenderer,
              onBeginDrag, onDrop, EnableDrag, DisableDrag, SetDragState, Begin, Stop, SetCurGroupState, SetPosToBegin,
              (void())ResetToBegin))
};

/// Where things of its group can be put.
class DropTrigger : public InputBase, public engine::DropHandler, public engine::PointerClickHandler {
public:
    int group = 0;
    bool enableDrop = true;
    Event<Ref<DropTrigger>> onClick;  ///< With every click, also while it accepts nothing.
    Event<Ref<DragTrigger>> onDrop;

    static inline Ref<DropTrigger> lastDrop;  ///< Where something was last let go, accepted or not.

    static void EnableDrop(int group) { SetDropState(group, true); }
    static void DisableDrop(int group) { SetDropState(group, false); }
    static void SetDropState(int group, bool on);
    void SetCurGroupState(bool on);
    void SetDropEnable(bool on) { enableDrop = on; }

    void Accept(Ref<DragTrigger>);
    void HandleDrop(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;

private:
    void TakeFrom(const engine::PointerEvent&);
    DESCRIBE(DropTrigger, (InputBase),
             (group, enableDrop, onClick, onDrop, EnableDrop, DisableDrop, SetDropState, SetCurGroupState,
              SetDropEnable))
};
