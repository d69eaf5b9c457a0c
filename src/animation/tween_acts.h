#pragma once
#include "animation/tweener.h"
#include "engine/render/sprite_renderer.h"

namespace QvTool {

/// One act: how long it lasts, and how far it has come.
struct TweenActParamBase {
    float duration = 0.5f;
    double StartTime = 0;
    float Factor = 0;  ///< At 1 or more it is over.
    TweenDirection Direction = TweenDirection::Toggle;

    bool IsForward() const { return Direction == TweenDirection::Forward; }
    bool IsFinished() const { return Factor >= 1; }
    void OnStart(double curTime, TweenDirection);
    void OnUpdate(double curTime);
    void SetDir(TweenDirection);  ///< Turns round where it is.

private:
    bool needReverse = false;  // the elapsed time is still that of the other direction
    DESCRIBE(TweenActParamBase, (), (duration))
};
template<class T>
struct TweenActParam : TweenActParamBase {
    T target{};
    DESCRIBE(TweenActParam, (TweenActParamBase), (target))
};

/// Plays acts one after the other: sun and moon that take turns, a cloud that drifts from place to place. An act begins
/// in the frame in which the one before it has ended.
class TweenActsBase : public Component {
public:
    bool playOnEnable = true;  ///< Each time, from the start.
    QvTweenStyle style = QvTweenStyle::Once;
    bool isIgnoreTime = false;                 ///< Runs in real time instead of the engine's scaled time.
    Event<> onForwardFinish, onReverseFinish;  ///< The last act of that direction is over.

    void Play(bool forward);  ///< From where it is. One that runs only turns round.
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void PlayToggle() { Play(!IsForward()); }
    void RePlayForward();
    void RePlayReverse();
    void ResetToStart() { Reset(TweenDirection::Forward); }
    void ResetToEnd() { Reset(TweenDirection::Reverse); }
    void ResetCurrent() { IsForward() ? ResetToStart() : ResetToEnd(); }

    bool Started() const { return mStarted; }
    TweenDirection Direction() const { return direction; }
    bool IsForward() const { return direction == TweenDirection::Forward; }
    int CurActIndex() const { return current; }  ///< -1: none.
    void SetCurActIndex(int);                    ///< Begins that act. Past either end: none.
    virtual int Count() const = 0;
    float TotalDuration() { return Sum(Count()); }
    float GetStartTime(int index) { return index < Count() ? Sum(index) : -1; }  ///< If no frame were late.
    double CurTime() const;

    void OnEnable() override {
        if (playOnEnable) RePlayForward();
    }
    void OnUpdate() override;
    void OnDisable() override { mStarted = false; }

protected:
    virtual TweenActParamBase& Act(int index) = 0;
    virtual void OnTweenActEnter() = 0;  ///< The current act begins, or turns round.
    virtual void OnTweenActUpdate() {}

private:
    float Sum(int acts);
    void EnterFirst();
    void Reset(TweenDirection);
    void Finish();
    bool mStarted = false;
    TweenDirection direction = TweenDirection::Toggle;
    int current = -1;
    DESCRIBE(TweenActsBase, (Component),
             (playOnEnable, style, isIgnoreTime, onForwardFinish, onReverseFinish, Play, PlayForward, PlayReverse,
              PlayToggle, RePlayForward, RePlayReverse, ResetToStart, ResetToEnd, ResetCurrent, SetCurActIndex))
};

/// A new kind of sequence says only what happens when an act begins, and while it runs.
template<class T>
class TweenActs : public TweenActsBase {
public:
    std::vector<TweenActParam<T>> actParams;
    int Count() const override { return int(actParams.size()); }
    const TweenActParam<T>& CurAct() const { return actParams.at(std::size_t(CurActIndex())); }

protected:
    TweenActParamBase& Act(int index) override { return actParams.at(std::size_t(index)); }

private:
    DESCRIBE(TweenActs, (TweenActsBase), (actParams))
};

/// Shows one object an act, and hides the one before.
///     {"QvTool.TweenActsActiveGameObject": {"style": "Loop", "actParams": [[8, "Sun"], [6, "Moon"]]}}
class TweenActsActiveGameObject : public TweenActs<Ref<Object>> {
protected:
    void OnTweenActEnter() override;

private:
    Ref<Object> mShowGo;
    using Base = TweenActs<Ref<Object>>;
    DESCRIBE(TweenActsActiveGameObject, (Base), (mShowGo))
};

/// Moves an object from where it stands to a place in the scene, and on to the next.
class TweenActsMovePosition : public TweenActs<engine::Vec3> {
public:
    Ref<Object> moveParent;
    void SetUpDefaults() override { moveParent = object(); }
    void OnCreate() override {
        if (moveParent) startPos = moveParent->Position();
    }

protected:
    void OnTweenActEnter() override;
    void OnTweenActUpdate() override;

private:
    engine::Vec3 startPos, fromPos, toPos;
    using Base = TweenActs<engine::Vec3>;
    DESCRIBE(TweenActsMovePosition, (Base), (moveParent))
};

/// Shows one picture an act.
class TweenActsSpriteRendererSetSprite : public TweenActs<std::shared_ptr<engine::Sprite>> {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;
    void SetUpDefaults() override { spriteRenderer = object().Get<engine::SpriteRenderer>(); }

protected:
    void OnTweenActEnter() override {
        if (spriteRenderer) spriteRenderer->sprite = CurAct().target;
    }

private:
    using Base = TweenActs<std::shared_ptr<engine::Sprite>>;
    DESCRIBE(TweenActsSpriteRendererSetSprite, (Base), (spriteRenderer))
};

}  // namespace QvTool
