#pragma once
#include "presentation/height_sorting.h"

/// Turns a figure to the side that it moves to: a hen that walks to and fro never walks backwards. The figure is
/// mirrored as a whole.
class Sprite2dTransF : public Component {
public:
    Ref<Object> target;          ///< What is mirrored; none: its own object.
    int frameUpdate = 10;        ///< Looks every so many frames; 0: never by itself.
    engine::Vec3 prePos;         ///< Where it was when it last turned.
    bool isDefaultLeft = false;  ///< The figure was drawn looking to the left.
    Ref<engine::SortingGroup> sortingGroup;
    Ref<GameFlow::OrderLayerTarget> orderTarget;  ///< Sorted anew whenever it has moved.

    void UpdateX(engine::Vec3 position);
    void UpdateCurrent() { UpdateX(object().Position()); }
    void SetTrans(bool isLeft);
    void DoLeft() { SetTrans(true); }
    void DoRight() { SetTrans(false); }
    void ToggleTrans() { SetTrans(!CurDirIsLeft()); }
    void RefreshEvent() { OnDirChange(); }
    bool CurDirIsLeft() const;

    void SetTarget(Ref<Object>);  ///< The old one looks again as it was drawn.
    void ReplaceTarget(Ref<Object> wanted) { target = wanted; }
    void EnableMono(float x);
    void DisableMono();
    void RefreshSortingGroup();

    void OnFirstFrame() override;
    void OnUpdate() override;

protected:
    virtual void OnDirChange() {}

private:
    Object& trans() const { return target ? *target : object(); }
    DESCRIBE(Sprite2dTransF, (Component),
             (target, frameUpdate, prePos, isDefaultLeft, sortingGroup, orderTarget, UpdateCurrent, SetTrans, DoLeft,
              DoRight, ToggleTrans, RefreshEvent, SetTarget, EnableMono, DisableMono, RefreshSortingGroup))
};

namespace QvTool {

/// Tells whenever it has turned.
class Sprite2dTransF_Event : public Sprite2dTransF {
public:
    Event<> onLeft, onRight;

protected:
    void OnDirChange() override { (CurDirIsLeft() ? onLeft : onRight).Raise(); }
    DESCRIBE(Sprite2dTransF_Event, (Sprite2dTransF), (onLeft, onRight))
};

}  // namespace QvTool
