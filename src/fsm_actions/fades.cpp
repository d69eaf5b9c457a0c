// Fades that scene state machines use to blend pictures, panels and the sky in and out.
#include "fsm_actions/fades.h"

#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"

namespace QvTool::Actions {

using engine::CanvasGroup, engine::Colour, engine::Light, engine::Particles, engine::SpriteRenderer, engine::UIRect,
    engine::Vec2;

// `FadeOf` takes its reader and writer as functions. A size lies behind `SizeDelta()` and
// `SetSizeDelta()`, so `FadeField`, which needs a plain member, can't serve here. The single fades
// and those over a list share these pairs. In a list each area starts from its own size: widths of
// 100 and 300 with a goal of 200 meet there from both sides.
static Vec2 Size(const UIRect& area) { return area.SizeDelta(); }
static void SetSize(UIRect& area, const Vec2& size) { area.SetSizeDelta(size); }
static float Width(const UIRect& area) { return area.SizeDelta().x; }
// The height is read anew at each write, so a fade of the height can run at the same time without
// being undone. An area of 300 by 80 given a width of 100 becomes 100 by 80.
static void SetWidth(UIRect& area, const float& width) { area.SetSizeDelta({width, area.SizeDelta().y}); }
static float Height(const UIRect& area) { return area.SizeDelta().y; }
// The counterpart of `SetWidth`: it keeps the width of the moment. `SetSize` writes both, and so
// would overwrite either of them.
static void SetHeight(UIRect& area, const float& height) { area.SetSizeDelta({area.SizeDelta().x, height}); }

using SpriteRendererAlphaFadeTo = FadeOf<SpriteRenderer, float, ReadAlpha, WriteAlpha>;
using ImageFadeTo = FadeOf<engine::Image, float, ReadAlpha, WriteAlpha>;
using TextFadeTo = FadeOf<engine::Text, float, ReadAlpha, WriteAlpha>;
using CanvasGroupFadeTo = FadeField<CanvasGroup, float, &CanvasGroup::alpha>;
using Light2dColorFadeTo = FadeField<Light, Colour, &Light::colour>;
using Light2dIntensityFadeTo = FadeField<Light, float, &Light::intensity>;
using ParticleSystemSpeedFadeTo = FadeField<Particles, float, &Particles::simulationSpeed>;
using RectTransformFadeWidth = FadeOf<UIRect, float, Width, SetWidth>;
using RectTransformFadeHeight = FadeOf<UIRect, float, Height, SetHeight>;
using RectTransformFadeSize = FadeOf<UIRect, Vec2, Size, SetSize>;

/// The sky behind the scene. The main camera is looked up anew each time.
class MainCamBackgroundFadeTo : public FadeToColor<engine::Camera> {
protected:
    // Takes the place of the lookup by `target` in `FadeOf`. The start is the camera's present
    // colour, so the fade begins without a jump. With no main camera `script` is empty and the
    // start stays as it was.
    void OnScriptEnter() override {
        script = engine::Camera::Main();
        if (script) fromValue = script->clearColour;
    }
    // Needs the camera found in `OnScriptEnter`, as the writer in `FadeOf` needs its component.
    void SetValue(const Colour& colour) override { script->clearColour = colour; }
    using Base = FadeToColor<engine::Camera>;
    DESCRIBE(MainCamBackgroundFadeTo, (Base), ())
};

using CanvasGroupArrayFadeTo = ArrayFadeOf<CanvasGroup, float, ReadField<CanvasGroup, float, &CanvasGroup::alpha>,
                                           WriteField<CanvasGroup, float, &CanvasGroup::alpha>>;
using RectTransformArrayFadeWidth = ArrayFadeOf<UIRect, float, Width, SetWidth>;
using RectTransformArrayFadeHeight = ArrayFadeOf<UIRect, float, Height, SetHeight>;
using RectTransformArrayFadeSize = ArrayFadeOf<UIRect, Vec2, Size, SetSize>;

// Each alias needs a row of its own here before scenes can name it; renaming one means changing
// the scenes that use it.
REGISTER(QvTool::Actions::SpriteRendererAlphaFadeTo)
REGISTER(QvTool::Actions::ImageFadeTo)
REGISTER(QvTool::Actions::TextFadeTo)
REGISTER(QvTool::Actions::CanvasGroupFadeTo)
REGISTER(QvTool::Actions::Light2dColorFadeTo)
REGISTER(QvTool::Actions::Light2dIntensityFadeTo)
REGISTER(QvTool::Actions::ParticleSystemSpeedFadeTo)
REGISTER(QvTool::Actions::RectTransformFadeWidth)
REGISTER(QvTool::Actions::RectTransformFadeHeight)
REGISTER(QvTool::Actions::RectTransformFadeSize)
REGISTER(QvTool::Actions::MainCamBackgroundFadeTo)
REGISTER(QvTool::Actions::CanvasGroupArrayFadeTo)
REGISTER(QvTool::Actions::RectTransformArrayFadeWidth)
REGISTER(QvTool::Actions::RectTransformArrayFadeHeight)
REGISTER(QvTool::Actions::RectTransformArrayFadeSize)

}  // namespace QvTool::Actions
