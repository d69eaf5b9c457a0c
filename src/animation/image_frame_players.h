#pragma once
#include "engine/ui/image.h"

namespace GameFlow {

using engine::Sprite;

/// Leafs through a list of pictures, each for the same time. It turns at most one page a frame, and catches up later.
class ImgFrameBase : public Component {
public:
    std::vector<std::shared_ptr<Sprite>> sprites;
    bool playOnEnable = false;
    bool isLoop = false;
    bool ignoreTimeScale = false;  ///< Runs on the game clock instead of the engine's scaled time.
    float frameTime = 0.2f;        ///< Seconds for each picture; may change while it plays.

    void SetSprite(std::vector<std::shared_ptr<Sprite>> list, bool setToFirst);  ///< Only then the first shows at once.
    void Play(bool loop);  ///< From the first. If it is there already, no picture is set.
    void PlayOnce() { Play(false); }
    void PlayReverse(bool loop);  ///< From the last.
    void Stop();
    void PlayDone();
    void ResetFrameTime() { frameTime = preFrameTime; }  ///< To that of the scene.

    int curIndex() const { return mIndex; }
    void SetCurIndex(int);
    bool isPlaying() const { return mPlaying; }
    virtual void SetPlaying(bool playing) { mPlaying = playing; }
    float Delta() const;

    void OnCreate() override { preFrameTime = frameTime; }
    void OnEnable() override {
        if (playOnEnable) Play(isLoop);
    }
    void OnUpdate() override;

protected:
    virtual void OnSetSprite(const std::shared_ptr<Sprite>&) = 0;
    virtual void OnPlayOnceDone() {}

private:
    int mIndex = 0;  // played once, it ends one beyond the last
    float frameParam = 0, preFrameTime = 0.2f;
    bool mPlaying = false, isReverse = false;
    DESCRIBE(ImgFrameBase, (Component),
             (sprites, playOnEnable, isLoop, ignoreTimeScale, frameTime, Play, PlayOnce, PlayReverse, Stop, PlayDone,
              ResetFrameTime))
};

/// Shows the pictures on an image: a spinning top, the icon of a lock.
///     {"GameFlow.ImgFramePlayer": {"sprites": ["theatre/top-1", "theatre/top-2"], "playOnEnable": true, "isLoop":
///     true}}
class ImgFramePlayer : public ImgFrameBase {
public:
    Ref<engine::Image> image;
    bool keepNativeSize = false;  ///< The image takes the size of each picture.
    bool hideOnPlayDone = false;

    void SetPlaying(bool) override;
    void ResetToStart();
    void DoPreSprite() { Turn(-1); }  ///< The one before what shows now, whatever plays; before the first the last.
    void DoNextSprite() { Turn(1); }

    void SetUpDefaults() override { image = object().GetBelow<engine::Image>(engine::Search::All); }

protected:
    void OnSetSprite(const std::shared_ptr<Sprite>&) override;
    virtual void OnPlay() {}
    virtual void OnPlayPause() {}

private:
    void Turn(int pages);
    DESCRIBE(ImgFramePlayer, (ImgFrameBase),
             (image, keepNativeSize, hideOnPlayDone, ResetToStart, DoPreSprite, DoNextSprite))
};

class ImgFramePlayer_Event : public ImgFramePlayer {
public:
    Event<> eventOnPlay, eventOnPause, eventOnPlayDone;

protected:
    void OnPlay() override { eventOnPlay.Raise(); }
    void OnPlayPause() override { eventOnPause.Raise(); }
    void OnPlayOnceDone() override { eventOnPlayDone.Raise(); }

private:
    DESCRIBE(ImgFramePlayer_Event, (ImgFramePlayer), (eventOnPlay, eventOnPause, eventOnPlayDone))
};

/// Draws a speed of its own each time it is switched on, so that neighbours don't move as one.
class ImgFramePlayer_RandomTime : public ImgFramePlayer {
public:
    float minTime = 0.15f, maxTime = 0.25f;
    void SetRandomTime();
    void OnEnable() override {
        ImgFramePlayer::OnEnable();
        SetRandomTime();
    }
    DESCRIBE(ImgFramePlayer_RandomTime, (ImgFramePlayer), (minTime, maxTime, SetRandomTime))
};

}  // namespace GameFlow
