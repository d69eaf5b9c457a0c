// What scene state machines do with the colour and opacity of pictures and texts.
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "fsm_actions/effect_fades.h"
#include "fsm_actions/fades.h"

using namespace QvTool::Actions;
using engine::CanvasGroup, engine::Colour, engine::Image, engine::SpriteRenderer, engine::Text;

// ---- fades ----------------------------------------------------------------------------------------------------------

class SpriteFadeFX : public FadeFX<SpriteRenderer, WriteAlpha> {
    // The base comes first because it looks up `script`, which `EndWithout` then tests. Without a
    // renderer this logs an error and ends the fade at once, where a plain `FadeFX` would run its
    // full time and write nothing.
    void DoEnter() override {
        Base::DoEnter();
        EndWithout("Sprite renderer is null, check please! ", ", owner is ");
    }
    using Base = FadeFX<SpriteRenderer, WriteAlpha>;
    DESCRIBE(SpriteFadeFX, (Base), ())
};

/// With `Custom`, an unset start is where it is.
class UICanvasGroupFadeFX : public FadeFX<CanvasGroup, WriteField<CanvasGroup, float, &CanvasGroup::alpha>> {
    void DoEnter() override {
        Base::DoEnter();
        // Must follow the base, which finds the component. The constructor of `FadeFX` sets the
        // start to 0, so it is unset only where a scene clears it. A group at 0.4 with a goal of 1
        // then runs from 0.4 to 1, without a jump at the start.
        if (fadeType == FadeType::Custom && fromValue.IsNone() && script) from = script->alpha;
    }
    using Base = FadeFX<CanvasGroup, WriteField<CanvasGroup, float, &CanvasGroup::alpha>>;
    DESCRIBE(UICanvasGroupFadeFX, (Base), ())
};

/// Whatever its colour was, the image is white from then on.
static void Whiten(Image& image, const float& alpha) { image.colour = {1, 1, 1, alpha}; }
using UIImageFadeFX = FadeFX<Image, Whiten>;

enum class OffsetDir { LeftToRight, RightToLeft, Custom };
BOOST_DESCRIBE_ENUM(OffsetDir, LeftToRight, RightToLeft, Custom)

/// Lets the second colour of a text run through it.
class CanvasTextGradientOffsetTo : public EaseFX<Text, WriteField<Text, float, &Text::gradientOffset>> {
public:
    OffsetDir offsetDir = OffsetDir::LeftToRight;
    // These ends count with `Custom`; for the two named directions `DoEnter` replaces them.
    CanvasTextGradientOffsetTo() {
        fromValue = 0.0f;
        toValue = 1.0f;
    }

private:
    void DoEnter() override {
        Base::DoEnter();
        if (offsetDir == OffsetDir::Custom) return;
        // Set after the base, so that these ends win over those of the fields. `LeftToRight` runs
        // from -1 to 1 and `RightToLeft` from 1 to -1.
        from = offsetDir == OffsetDir::LeftToRight ? -1 : 1;
        to = -from;
    }
    using Base = EaseFX<Text, WriteField<Text, float, &Text::gradientOffset>>;
    DESCRIBE(CanvasTextGradientOffsetTo, (Base), (offsetDir))
};

REGISTER(SpriteFadeFX)
REGISTER(UICanvasGroupFadeFX)
REGISTER(UIImageFadeFX)
REGISTER(CanvasTextGradientOffsetTo)

// ---- values at once -------------------------------------------------------------------------------------------------

using SpriteSetColor = SetColour<SpriteRenderer>;
using UITextSetColor = SetOf<Text, Colour, ReadColour, WriteColour>;
using SpriteGetColor = GetOf<SpriteRenderer, Colour, ReadColour>;

class UIImageSetColor : public SetColour<Image> {
public:
    void Enter() override {
        // The base has to run first: `script` is tested as it leaves it. Without an image the
        // action warns and finishes, so that the state isn't held up by it.
        SetOf::Enter();
        if (script) return;
        engine::LogWarning("imageComponent is null ,check it!", Owner());
        Finish();
    }
    DESCRIBE(UIImageSetColor, (SetColour<Image>), ())
};

// The shared base calls its member `value`, while scenes write "color"; the alias joins the two. A
// getter's alias leads to `result` instead.
REGISTER(SpriteSetColor)
ALIAS(SpriteSetColor, "color", value)
REGISTER(UIImageSetColor)
ALIAS(UIImageSetColor, "color", value)
REGISTER(UITextSetColor)
ALIAS(UITextSetColor, "color", value)
REGISTER(SpriteGetColor)
ALIAS(SpriteGetColor, "storeResult", result)

// ---- lists ----------------------------------------------------------------------------------------------------------

namespace GameActions {

/// Without any image it has finished at once, and tells nobody.
class ImagesFadeTo : public ArrayFadeOf<Image, float, ReadAlpha, WriteAlpha> {
    void DoEnter() override {
        auto images = engine::EachOf<Image>(targets);
        // One image is enough for the fade to begin. The list may hold empty places, which count
        // as no image, so a list of nothing but empty places ends here just as an empty one does.
        std::ranges::any_of(images, [](auto& one) { return bool(one); }) ? Base::DoEnter() : Finish();
    }
    using Base = ArrayFadeOf<Image, float, ReadAlpha, WriteAlpha>;
    DESCRIBE(ImagesFadeTo, (Base), ())
};

using PM_SetArraySpriteAlpha = SetEach<SpriteRenderer, float, WriteAlpha>;

}  // namespace GameActions

REGISTER(GameActions::ImagesFadeTo)
ALIAS(GameActions::ImagesFadeTo, "array", targets)
REGISTER(GameActions::PM_SetArraySpriteAlpha)
