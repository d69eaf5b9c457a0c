#pragma once
#include <algorithm>
#include <array>

#include "engine/maths/colour.h"
#include "engine/maths/curve.h"
#include "engine/maths/vector.h"
#include "engine/names/describe.h"

namespace engine {

class Archive;

/// One value of an effect. Only overridden ones change the picture; what scene data writes is overridden.
template<class T>
struct Setting {
    T value{};
    bool overridden = false;

    Setting(T neutral = {}) : value(neutral) {}
    operator const T&() const { return value; }
    void Override(T wanted) { value = wanted, overridden = true; }
    void Walk(Archive&);
};

struct Effect {
    bool active = true;
    DESCRIBE(Effect, (), (active))
};

/// A soft glow around all that is brighter than the threshold.
struct Bloom : Effect {
    Setting<float> threshold = 1, intensity;
    bool IsOn() const { return intensity > 0; }
    DESCRIBE(Bloom, (Effect), (threshold, intensity))
};

/// How much of each colour goes into each, in percent: `rg` is the share of green that red gets.
struct ChannelMixer : Effect {
    Setting<float> rr = 100, rg, rb, gr, gg = 100, gb, br, bg, bb = 100;
    std::array<float, 9> Rows() const { return {rr, rg, rb, gr, gg, gb, br, bg, bb}; }
    bool IsOn() const { return Rows() != ChannelMixer{}.Rows(); }
    DESCRIBE(ChannelMixer, (Effect), (rr, rg, rb, gr, gg, gb, br, bg, bb))
};

/// Shapes colours: the first four map brightness to brightness, the others turn or strengthen colours, from 0 to 1 by
/// hue, strength or brightness; 0.5 changes nothing.
struct ColourCurves : Effect {
    static constexpr int samples = 128;  ///< All that is seen of a curve, evenly from 0 to 1.
    static Curve Even() { return Curve::Linear(0, 0, 1, 1); }
    static Curve Half() { return Curve::Linear(0, 0.5f, 1, 0.5f); }
    Setting<Curve> master = Even(), red = Even(), green = Even(), blue = Even();
    Setting<Curve> hueVsHue = Half(), hueVsSat = Half(), satVsSat = Half(), lumVsSat = Half();
    std::array<const Setting<Curve>*, 8> All() const {
        return {&master, &red, &green, &blue, &hueVsHue, &hueVsSat, &satVsSat, &lumVsSat};
    }
    bool IsOn() const {
        return std::ranges::any_of(All(), [](auto* curve) { return curve->overridden; });
    }
    DESCRIBE(ColourCurves, (Effect), (master, red, green, blue, hueVsHue, hueVsSat, satVsSat, lumVsSat))
};

/// An even blur, as strong as the square of the focal length: 50 is just visible, 280 the most.
struct DepthOfField : Effect {
    Setting<float> focalLength;
    float Radius(float height) const;  ///< In pixels of a picture of that height.
    bool IsOn() const { return Radius(1) > 0; }
    DESCRIBE(DepthOfField, (Effect), (focalLength))
};

/// Bends the picture: above 0 outwards like a drop of water, below 0 inwards.
struct LensDistortion : Effect {
    Setting<float> intensity, scale = 1;
    bool IsOn() const { return intensity != 0 || scale != 1; }
    DESCRIBE(LensDistortion, (Effect), (intensity, scale))
};

BOOST_DEFINE_ENUM_CLASS(MotionBlurQuality, Low, Medium, High)

/// Smears the picture along the camera's move, by at most `clamp` of the picture's width.
struct MotionBlur : Effect {
    Setting<float> intensity, clamp = 0.05f;
    Setting<MotionBlurQuality> quality;
    bool IsOn() const { return intensity > 0; }
    DESCRIBE(MotionBlur, (Effect), (intensity, clamp, quality))
};

/// Darkens the corners, or tints them.
struct Vignette : Effect {
    Setting<Colour> colour = Colour{0, 0, 0, 1};
    Setting<Vec2> centre = Vec2{0.5f, 0.5f};
    Setting<float> intensity, smoothness = 0.2f;
    bool IsOn() const { return intensity > 0; }
    DESCRIBE(Vignette, (Effect), (colour, centre, intensity, smoothness))
};

/// What is done to the scene's picture before the window shows it: by one volume, or by all together. Neutral by
/// default.
struct PostProcessing {
    Bloom bloom;
    ChannelMixer channelMixer;
    ColourCurves colourCurves;
    DepthOfField depthOfField;
    LensDistortion lensDistortion;
    MotionBlur motionBlur;
    Vignette vignette;

    bool IsOn() const {  ///< False: the picture stays as it is.
        return bloom.IsOn() || channelMixer.IsOn() || colourCurves.IsOn() || depthOfField.IsOn() ||
               lensDistortion.IsOn() || motionBlur.IsOn() || vignette.IsOn();
    }
    void Walk(Archive&);
    DESCRIBE(PostProcessing, (),
             (bloom, channelMixer, colourCurves, depthOfField, lensDistortion, motionBlur, vignette))
};

}  // namespace engine
