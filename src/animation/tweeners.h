#pragma once
#include "animation/tweener.h"
#include "engine/render/camera.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "tool_core/range_float.h"
#include "tool_core/tables/data_table.h"

// Every kind of tweener that scenes and code use. Three layers tell where a way begins: `TweenScale` from a given
// value, `TweenScaleTo` from the one in its first frame, `TweenScaleAdd` goes on from the one it was made with.
namespace QvTool {

using engine::Vec3;

template<template<class, class> class Layer>
class TweenPositionOf : public Layer<Object, Vec3> {
public:
    bool worldSpace = false;  ///< False: it stays with its parent.

    // Between the parent's space and the scene.
    Vec3 TransformPoint(Vec3 localPos) {
        auto* parent = this->cachedScript()->Parent();
        return parent ? parent->ToScene(localPos) : localPos;
    }
    Vec3 InverseTransformPoint(Vec3 worldPos) {
        auto* parent = this->cachedScript()->Parent();
        return parent ? parent->ToLocal(worldPos) : worldPos;
    }

protected:
    Vec3 Read(Object& o) const override { return worldSpace ? o.Position() : o.LocalPosition(); }
    void Write(Object& o, const Vec3& to) override { worldSpace ? o.SetPosition(to) : o.SetLocalPosition(to); }

private:
    using Base = Layer<Object, Vec3>;
    DESCRIBE(TweenPositionOf, (Base), (worldSpace))
};
using TweenPosition = TweenPositionOf<QvTweener>;
using TweenPositionTo = TweenPositionOf<QvTweenerTo>;
using TweenPositionAdd = TweenPositionOf<QvTweenerAdd>;

/// Moves along an arc.
template<template<class, class> class Layer>
class TweenSlerpPositionOf : public TweenPositionOf<Layer> {
public:
    Vec3 offser;  ///< The middle of the arc.
    void SetCenterToCurrent() { offser = this->value(); }
    Vec3 CalcSlerp(float time) const { return Slerp(this->from - offser, this->to - offser, time) + offser; }

protected:
    Vec3 Between(float factor) const override { return CalcSlerp(factor); }

private:
    using Base = TweenPositionOf<Layer>;
    DESCRIBE(TweenSlerpPositionOf, (Base), (offser, SetCenterToCurrent))
};
using TweenSlerpPosition = TweenSlerpPositionOf<QvTweener>;
using TweenSlerpPositionTo = TweenSlerpPositionOf<QvTweenerTo>;

template<template<class, class> class Layer>
class TweenRotationOf : public Layer<Object, Vec3> {
public:
    bool quaternionLerp = false;  ///< The shorter way round. False: each angle for itself, from 350 to 10 backwards.
    engine::Quaternion quation() { return this->cachedScript()->LocalRotation(); }
    void SetQuation(const engine::Quaternion& turn) { this->cachedScript()->SetLocalRotation(turn); }

protected:
    Vec3 Read(Object& o) const override { return o.LocalAngles(); }
    void Write(Object& o, const Vec3& degrees) override { o.SetLocalAngles(degrees); }
    Vec3 Between(float factor) const override {
        if (!quaternionLerp) return Base::Between(factor);
        auto turn = [](Vec3 degrees) { return engine::Quaternion::FromAngles(degrees); };
        return Slerp(turn(this->from), turn(this->to), factor).Angles();
    }

private:
    using Base = Layer<Object, Vec3>;
    DESCRIBE(TweenRotationOf, (Base), (quaternionLerp))
};
using TweenRotation = TweenRotationOf<QvTweener>;
using TweenRotationTo = TweenRotationOf<QvTweenerTo>;
using TweenRotationAdd = TweenRotationOf<QvTweenerAdd>;

template<template<class, class> class Layer>
class TweenScaleOf : public Layer<Object, Vec3> {
protected:
    Vec3 Read(Object& o) const override { return o.LocalScale(); }
    void Write(Object& o, const Vec3& to) override { o.SetLocalScale(to); }

private:
    using Base = Layer<Object, Vec3>;
    DESCRIBE(TweenScaleOf, (Base), ())
};
using TweenScale = TweenScaleOf<QvTweener>;
using TweenScaleTo = TweenScaleOf<QvTweenerTo>;
using TweenScaleAdd = TweenScaleOf<QvTweenerAdd>;

/// Brings an object to the place, turn and scale of another one, which may move meanwhile.
class TweenTransform : public QvTweener<Object> {
public:
    Ref<Object> from;  ///< None: from where it stood when it first moved.
    Ref<Object> to;
    bool parentWhenFinished = false;  ///< At the end it becomes a child of `to`.

protected:
    void Apply(float factor) override;

private:
    std::optional<engine::Pose> first;
    DESCRIBE(TweenTransform, (QvTweener<Object>), (from, to, parentWhenFinished))
};
class TweenTransformTo : public TweenTransform {
    DESCRIBE(TweenTransformTo, (TweenTransform), ())
};

/// Brings a rectangle to the place, turn, scale and size between two others.
class TweenRectTransform : public QvTweener<engine::UIRect> {
public:
    Ref<engine::UIRect> from, to;

protected:
    void Apply(float factor) override;
    DESCRIBE(TweenRectTransform, (QvTweener<engine::UIRect>), (from, to))
};

/// One number of a component; of a colour its opacity.
template<auto field, template<class, class> class Layer = QvTweener>
class TweenNumber;
template<class C, class F, F C::* field, template<class, class> class Layer>
class TweenNumber<field, Layer> : public Layer<C, float> {
protected:
    float Read(C& c) const override { return float(Number(c.*field)); }
    void Write(C& c, const float& value) override {
        auto& number = Number(c.*field);
        number = std::remove_reference_t<decltype(number)>(value);
    }

private:
    static auto& Number(auto& number) { return number; }
    static float& Number(engine::Colour& colour) { return colour.a; }
    using Base = Layer<C, float>;
    DESCRIBE(TweenNumber, (Base), ())
};
using TweenCanvasGroup = TweenNumber<&engine::CanvasGroup::alpha>;
using TweenCanvasGroupTo = TweenNumber<&engine::CanvasGroup::alpha, QvTweenerTo>;
using TweenGraphicAlpha = TweenNumber<&engine::Graphic::colour>;
using TweenGraphicAlphaTo = TweenNumber<&engine::Graphic::colour, QvTweenerTo>;

class TweenFOV : public TweenNumber<&engine::Camera::fieldOfView> {
public:
    static Ref<TweenFOV> Begin(Object& camera, float duration, float to);  ///< From the present one.
    using Base = TweenNumber<&engine::Camera::fieldOfView>;
    DESCRIBE(TweenFOV, (Base), ())
};

class TweenShadowAlpha : public TweenNumber<&engine::Graphic::shadow> {
public:
    /// Lets the shadow come and go until the tweener is disabled; each takes the duration.
    static Ref<TweenShadowAlpha> AddEffect(Ref<engine::Graphic>, float duration);
    using Base = TweenNumber<&engine::Graphic::shadow>;
    DESCRIBE(TweenShadowAlpha, (Base), ())
};
using TweenUIShadowAlpha = TweenShadowAlpha;

/// Lets the characters of a text appear in groups, each in its own part of the way.
class TweenTextEffectAlpha : public QvTweener<engine::Text, float> {
public:
    struct EffectParam {
        int startIndex = 0, lenght = 0;  ///< In 16-bit characters.
        RangeFloat durationRange;        ///< Unseen at `min`, fully there at `max`.
        DESCRIBE(EffectParam, (), (startIndex, lenght, durationRange))
    };
    using TableEffect = DataTable<EffectParam>;
    TableEffect tableEffect;  ///< Where groups overlap, the later one counts.

protected:
    float Read(engine::Text&) const override { return current; }
    void Write(engine::Text&, const float& value) override;

private:
    float Opacity(int character) const;
    float current = 0;
    Ref<engine::Text> shown;  // the text that it has an effect on
    int effect = 0;           // the number of its listener there
    using Base = QvTweener<engine::Text, float>;
    DESCRIBE(TweenTextEffectAlpha, (Base), (tableEffect))
};

}  // namespace QvTool
