#pragma once
#include "engine/data/assets.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"

namespace QvTool {

using engine::Colour, engine::Sprite, engine::Vec2, engine::Vec3;

/// What a frame changes; the rest stays as it is.
enum class FrameAnimDataEnum { Sprite = 1, Pos = 4, Rot = 8, Scale = 16, Color = 32 };
BOOST_DESCRIBE_ENUM(FrameAnimDataEnum, Sprite, Pos, Rot, Scale, Color)

struct FrameAnimData {
    std::vector<FrameAnimDataEnum> flags{FrameAnimDataEnum::Sprite};
    std::shared_ptr<Sprite> sprite;
    Vec3 positon;
    float rotation = 0;
    Vec2 scale{1, 1};
    Colour color{0, 0, 0, 0};
    int lenght = 0;  ///< How many samples of the clip it lasts; 0 is one frame of the game.

    bool Sets(FrameAnimDataEnum what) const { return std::ranges::count(flags, what) > 0; }
    float Aspect() const { return scale.y == 0 ? 1 : scale.x / scale.y; }
    DESCRIBE(FrameAnimData, (), (flags, sprite, positon, rotation, scale, color, lenght))
};

struct FrameAnimClip {
    std::string clipName;
    int sampleRate = 5;  ///< Samples in a second.
    std::vector<FrameAnimData> frameDatas;

    int FrameCount() const { return int(frameDatas.size()); }
    int FrameLenght() const;  ///< In samples.
    float TotalTime() const { return GetFrameTime(FrameLenght()); }
    float GetFrameTime(int samples) const { return float(samples) / float(sampleRate); }
    DESCRIBE(FrameAnimClip, (), (clipName, sampleRate, frameDatas))
};

/// Small films, picture by picture. content/theatre/candle.asset.json:
///     {"QvTool.FrameAnimCollection": {"clips": [{"clipName": "burn", "sampleRate": 10, "frameDatas": [
///         {"sprite": "theatre/flame-1", "lenght": 2}, {"sprite": "theatre/flame-2", "lenght": 1}]}]}}
class FrameAnimCollection : public engine::DataAsset {
public:
    std::vector<FrameAnimClip> clips;
    const FrameAnimClip* GetClip(const std::string& name) const;  ///< It lives for the whole run.
    DESCRIBE(FrameAnimCollection, (DataAsset), (clips))
};

struct FrameAnimClipRef {
    std::shared_ptr<FrameAnimCollection> collection;
    std::string clipName;
    const FrameAnimClip* GetClip() const { return GetClip(clipName); }
    const FrameAnimClip* GetClip(const std::string& name) const {
        return collection ? collection->GetClip(name) : nullptr;
    }
    DESCRIBE(FrameAnimClipRef, (), (collection, clipName))
};

/// Plays a clip, at most one picture a frame. Each picture stays for its full time, the last one too.
class FrameAnimatorBase : public Component {
public:
    bool playOnEnable = false;
    bool ignoreTimeScale = false;  ///< Runs on the game clock instead of the engine's scaled time.
    bool isLoop = false;
    const FrameAnimClip* curClip = nullptr;

    void Play(const FrameAnimClip* clip, bool loop);
    void Play(bool loop);
    void Play() { Play(true); }
    void PlayOnce() { Play(false); }
    void PlayReverse(bool loop);
    void Stop() { mPlaying = false; }

    int curIndex() const { return mIndex; }
    void SetCurIndex(int);
    const FrameAnimData& curFrame() const { return frame; }
    bool IsPlaying() const { return mPlaying; }
    void SetIsPlaying(bool);
    float Delta() const;

    void OnEnable() override {
        if (playOnEnable) Play(isLoop);
    }
    void OnUpdate() override;

protected:
    virtual void OnPlayStart(const FrameAnimClip&) {}
    virtual void OnEnterFrame(const FrameAnimData&) = 0;
    virtual void OnPlayDone(const FrameAnimClip*) {}

private:
    int mIndex = 0;
    const FrameAnimClip* entered = nullptr;  // whose frame shows now
    FrameAnimData frame;
    float timeParam = 0, nextParam = 0;  // how long it has been there, how long it stays
    bool mPlaying = false, isReverse = false;
    DESCRIBE(FrameAnimatorBase, (Component),
             (playOnEnable, ignoreTimeScale, isLoop, (void(bool))Play, (void())Play, PlayOnce, PlayReverse, Stop))
};

/// Shows the clip on a component of kind T, which has a sprite and a colour.
template<class T>
class FrameAnimator : public FrameAnimatorBase {
public:
    Ref<T> animTarget;
    void SetUpDefaults() override { animTarget = object().template GetBelow<T>(engine::Search::All); }

protected:
    /// Another clip finds the target where it stood before the first one.
    void OnPlayStart(const FrameAnimClip& clip) override {
        if (!animTarget) return;
        auto& moved = animTarget->object();
        if (!preClip) {
            position = moved.LocalPosition();
            rotation = moved.LocalAngles();
            scale = moved.LocalScale();
        } else if (preClip != &clip) {
            moved.SetLocalPosition(position);
            moved.SetLocalAngles(rotation);
            moved.SetLocalScale(scale);
        }
        preClip = &clip;
    }
    void OnEnterFrame(const FrameAnimData& frame) override {
        if (!animTarget) return;
        using enum FrameAnimDataEnum;
        auto& moved = animTarget->object();
        if (frame.Sets(Sprite)) animTarget->sprite = frame.sprite;
        if (frame.Sets(Pos)) moved.SetLocalPosition(frame.positon);
        if (frame.Sets(Rot)) moved.SetLocalAngle(frame.rotation);
        if (frame.Sets(Scale)) moved.SetLocalScale(frame.scale);  // flat: z becomes 0
        if (frame.Sets(Color)) animTarget->colour = frame.color;
    }

private:
    const FrameAnimClip* preClip = nullptr;
    Vec3 position, rotation, scale;
    DESCRIBE(FrameAnimator, (FrameAnimatorBase), (animTarget))
};

/// Takes its clips from a collection, by name.
///     {"QvTool.SpriteRendererFrameAnimator": {"playOnEnable": true, "isLoop": true,
///         "clipRef": {"collection": "theatre/candle", "clipName": "burn"}}}
template<class T>
class FrameCollectionAnimator : public FrameAnimator<T> {
public:
    FrameAnimClipRef clipRef;

    void SetClip(const std::string& clipName) { this->curClip = clipRef.GetClip(clipName); }
    using FrameAnimatorBase::Play;
    void Play(const std::string& clipName, bool loop) {
        SetClip(clipName);
        Play(loop);
    }
    void OnEnable() override {
        this->curClip = clipRef.GetClip();
        if (this->curClip) Base::OnEnable();
    }

private:
    using Base = FrameAnimator<T>;
    DESCRIBE(FrameCollectionAnimator, (Base), (clipRef, SetClip, (void(const std::string&, bool))Play))
};
using ImageFrameAnimator = FrameCollectionAnimator<engine::Image>;
using SpriteRendererFrameAnimator = FrameCollectionAnimator<engine::SpriteRenderer>;

}  // namespace QvTool
