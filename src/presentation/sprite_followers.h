#pragma once
#include "engine/render/sprite_renderer.h"
#include "ui/life_events.h"

namespace QvTool {

/// A picture that is there whenever another one is, in the same colour.
class FollowSprRendColor : public FollowActiveBase<engine::SpriteRenderer> {
public:
    void OnFollow() override { follower->colour = target->colour; }

private:
    using Base = FollowActiveBase<engine::SpriteRenderer>;
    DESCRIBE(FollowSprRendColor, (Base), ())
};

/// Stretches a picture from one thing to another: a rope, a ray. Its borders keep their length.
class SpriteRendererConnecter : public Component {
public:
    enum class Axis { Width, Height };
    BOOST_DESCRIBE_NESTED_ENUM(Axis, Width, Height)

    Ref<engine::SpriteRenderer> source;  ///< By default its own.
    Ref<Object> startFollow;             ///< None: it begins where it is.
    Ref<Object> endFollow;
    Axis mode = Axis::Height;  ///< Which side of the picture grows.

    float totalLength() const;
    void SetTotalLength(float);

    void SetUpDefaults() override { source = object().Get<engine::SpriteRenderer>(); }
    void OnLateUpdate() override;  ///< After all that it follows.

private:
    engine::Vec3 preStartPos, preEndPos;
    DESCRIBE(SpriteRendererConnecter, (Component), (source, startFollow, endFollow, mode))
};

}  // namespace QvTool
