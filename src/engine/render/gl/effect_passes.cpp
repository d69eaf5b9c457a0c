/*
 * Takes a drawn picture through blur, glow and colour grading into a target, as a chain of OpenGL
 * passes that each read one picture and fill another. Run leads: it blurs if there is depth of
 * field, fills the colour table if the curves need one, gathers the glow, and lets Finish combine
 * the results. The passes share GL state, so the program in use, the blending, the scissor and the
 * active texture unit must be right before each Pass.
 */
#include "engine/render/gl/effect_passes.h"

#include <utility>

namespace engine {

// ---- pictures in between --------------------------------------------------------------------------------------------

EffectPasses::Buffer::~Buffer() {
    glDeleteFramebuffers(1, &frame);
    glDeleteTextures(1, &texture);
}

// Storage made by glTexStorage2D can't be resized, so a new size means a new texture, while the
// framebuffer is kept. Sizes are rounded down but stay at least 1. Only the size is compared, so a
// buffer must be asked for the same pixel format each time.
void EffectPasses::Buffer::Fit(Vec2 wanted, GLenum pixels) {
    wanted = {std::max(1.0f, std::floor(wanted.x)), std::max(1.0f, std::floor(wanted.y))};
    if (size == wanted) return;
    size = wanted;
    glDeleteTextures(1, &texture);
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, pixels, int(size.x), int(size.y));
    for (auto [name, value] : {std::pair(GL_TEXTURE_MIN_FILTER, GL_LINEAR),
                               {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                               {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                               {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE}})
        glTexParameteri(GL_TEXTURE_2D, name, value);
    if (!frame) glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
}

/// The program's own values are set before.
void EffectPasses::Pass(const Program& program, const Picture& from, const Picture& into) {
    // Uniforms go to the program in use, so `program` must already be current.
    glUniform2f(program["pixel"], 1 / from.size.x, 1 / from.size.y);
    glUniform1i(program["lamps"], 3);
    glActiveTexture(GL_TEXTURE3);
    glBindTexture(GL_TEXTURE_2D, from.lamps);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, from.texture);
    glBindFramebuffer(GL_FRAMEBUFFER, into.frame);
    glViewport(0, 0, int(into.size.x), int(into.size.y));
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// ---- the passes -----------------------------------------------------------------------------------------------------

EffectPasses::EffectPasses() {
    // Bound to a texture unit, a sampler overrides the filters of the texture there. Finish uses
    // this one where pixels map one to one.
    glGenSamplers(1, &plain);
    for (auto filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glSamplerParameteri(plain, filter, GL_NEAREST);
}
EffectPasses::~EffectPasses() { glDeleteSamplers(1, &plain); }

/// The program that makes pictures smaller.
const Program& EffectPasses::Smaller(bool isLit, float threshold, float strength) {
    auto& program = smaller.With({{"LAMPS", isLit}});
    glUseProgram(program.id);
    glUniform1f(program["threshold"], threshold);
    glUniform1f(program["strength"], strength);
    return program;
}

/// A wide blur works on a smaller picture, where few samples reach far.
const EffectPasses::Picture& EffectPasses::Blur(const Picture& from, float radius) {
    auto* source = &from;
    // Halving the picture halves the radius: 20 becomes 10, then 5 on a quarter of the width. If
    // the buffers run out first, the radius stays above 8.
    for (auto& half : halves) {
        if (radius <= 8) break;
        half.Fit(source->size * 0.5f);
        Pass(Smaller(), *source, half);
        source = &half;
        radius /= 2;
    }
    glUseProgram(blur.id);
    glUniform1f(blur["radius"], radius);
    // Blurs across, then up and down, which takes far fewer samples than a whole square. The
    // result lies in a member and lasts until the next call.
    for (int axis = 0; axis < 2; axis++) {
        blurred[axis].Fit(source->size);
        glUniform2f(blur["along"], float(axis == 0), float(axis == 1));
        Pass(blur, axis == 0 ? *source : blurred[0], blurred[axis]);
    }
    return blurred[1];
}

/// Makes the target black. What is drawn next only reaches the pixels that the part touches.
static void ClearFor(Rect part, const EffectPasses::Picture& target) {
    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    glClearColor(0, 0, 0, 1);
    // glClear obeys the scissor, so the test goes on only afterwards; the caller switches it off
    // again.
    glClear(GL_COLOR_BUFFER_BIT);
    auto low = part.Low() * target.size, high = part.High() * target.size;
    int x = int(std::floor(std::max(low.x, 0.0f))), y = int(std::floor(std::max(low.y, 0.0f)));
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, std::max(0, int(std::ceil(high.x)) - x), std::max(0, int(std::ceil(high.y)) - y));
}

/// What is brighter than the threshold, in ever smaller pictures, which are then laid over each other again. Only the
/// bright part is looked at. Returns how far it reaches, in parts of the picture.
Vec2 EffectPasses::Glow(const Picture& from, const Bloom& bloom, Rect bright) {
    auto* source = &from;
    int count = 0;
    for (auto& quarter : glow) {
        // From a height of 1080 the sizes go 270, 67, 16, 4, as far as there are buffers. The
        // first is made in any case, because Finish reads it.
        if (count > 0 && source->size.y < 16) break;
        quarter.Fit(source->size * 0.25f);
        bool isFirst = count++ == 0;
        // Only the first pass is confined to a part, so only its target needs clearing; the later
        // ones overwrite theirs whole.
        if (isFirst) ClearFor(bright, quarter);
        float strength = bloom.intensity * 2;  // each size stands for two
        Pass(isFirst ? Smaller(from.lamps, bloom.threshold, strength) : Smaller(), *source, quarter);
        glDisable(GL_SCISSOR_TEST);
        source = &quarter;
    }
    glUseProgram(larger.id);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE);
    // From the smallest upwards, so that each picture already holds the sum of those below it when
    // it is added to the next. The total ends in glow[0].
    for (int i = count - 1; i > 0; i--) Pass(larger, glow[i], glow[i - 1]);
    glDisable(GL_BLEND);
    // `source` is the smallest picture by now: 2.5 of its pixels, at a height of 4, are 0.625 of
    // the whole.
    return Vec2{2.5f, 2.5f} / source->size;  // each size takes in its neighbours
}

/// How far the picture smears, and with how many samples.
static std::pair<Vec2, int> SmearOf(const MotionBlur& motion, Vec2 cameraMove) {
    static constexpr int samples[] = {6, 10, 16};
    auto smear = cameraMove * motion.intensity;
    float length = Length(smear);
    // One sample stands for no smear at all, which callers test for; this also keeps zero out of
    // the division below.
    if (length < 1e-4f) return {{}, 1};
    return {smear * std::min(1.0f, motion.clamp / length), samples[int(motion.quality.value)]};
}

// Equal keys with flat tangents make a constant curve. One without keys doesn't count.
static bool IsEven(const std::vector<CurveKey>& keys) {
    return !keys.empty() && std::ranges::all_of(keys, [&](auto& key) {
        return key.value == keys[0].value && key.inTangent == 0 && key.outTangent == 0;
    });
}

/// Clouds only take some strength from all colours alike, which needs no table: what is left of it, if that is all.
static std::optional<float> Paling(const ColourCurves& grading) {
    static const ColourCurves neutral;
    auto all = grading.All(), plain = neutral.All();
    // Three even curves at 0.5 give 8 * 0.125 = 1, no change; with one of them at 0.25 it is 0.5.
    // Above 1, or with any other curve altered, the result is empty and the table is needed.
    float strength = 8;  // three curves of one half
    for (std::size_t i = 0; i < all.size(); i++) {
        auto& curve = all[i]->value;
        if (i >= 5 && IsEven(curve.Keys()))
            strength *= curve.Keys()[0].value;
        else if (curve != plain[i]->value)
            return {};
    }
    return strength <= 1 ? std::optional(strength) : std::nullopt;
}

/// The eight curves as two rows of pixels, and from them the table of all colours.
void EffectPasses::Grade(const ColourCurves& grading) {
    constexpr int count = ColourCurves::samples;
    std::array<float, count * 8> pixels;
    auto all = grading.All();
    // Four curves share a row, one per colour channel: curve 6 goes to row 1, channel 2. Dividing
    // by count - 1 puts samples on both 0 and 1.
    for (int curve = 0; curve < 8; curve++)
        for (int i = 0; i < count; i++)
            pixels[(curve / 4 * count + i) * 4 + curve % 4] = all[curve]->value.Evaluate(float(i) / (count - 1));
    curves.Fit({count, 2});
    // Fit returns early when the size is unchanged, so the texture may not be bound yet.
    glBindTexture(GL_TEXTURE_2D, curves.texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, count, 2, GL_RGBA, GL_FLOAT, pixels.data());
    grades.Fit({1024, 32}, GL_RGBA8);
    glUseProgram(grade.id);
    Pass(grade, curves, grades);
}

/// All that looks at single pixels, in one part of the window.
void EffectPasses::Finish(const Picture& from, const PostProcessing& effects, Vec2 cameraMove, bool glows,
                          const Picture& into) {
    // Bound by position: the order here must follow that of the members of PostProcessing.
    auto& [bloom, mixer, grading, focus, lens, motion, vignette] = effects;
    auto [smear, samples] = SmearOf(motion, cameraMove);
    auto paling = Paling(grading);
    // A blurred picture can be smaller than the target, and then it needs smooth filtering as
    // well.
    bool isMoved = samples > 1 || lens.IsOn() || into.size != from.size;
    // Each flag picks a variant of the program, so effects that are off can be left out of it.
    // BENT is off at a smoothness of exactly 0.2.
    auto& finish = finishes.With({{"LAMPS", from.lamps},
                                  {"GLOWS", glows},
                                  {"MIXED", mixer.IsOn()},
                                  {"GRADED", !paling},
                                  {"PALED", paling && *paling < 1},
                                  {"FRAMED", vignette.IsOn()},
                                  {"BENT", vignette.smoothness * 5 != 1},
                                  {"MOVED", isMoved},
                                  {"GROWS", into.size.y > from.size.y * 1.5f}});
    glUseProgram(finish.id);
    glUniform1i(finish["glow"], 1);
    glUniform1i(finish["grades"], 2);
    // Units 1 and 2, because Pass takes 0 and 3 for the picture and its lamps.
    glActiveTexture(GL_TEXTURE2);
    glBindTexture(GL_TEXTURE_2D, grades.texture);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, glow[0].texture);
    glActiveTexture(GL_TEXTURE0);
    auto parts = mixer.Rows();
    // From percent to factors; the rows are then transposed on upload, as GL expects columns.
    for (auto& part : parts) part /= 100;
    glUniformMatrix3fv(finish["parts"], 1, GL_TRUE, parts.data());
    glUniform1f(finish["strength"], paling.value_or(1));
    glUniform2f(finish["lens"], lens.intensity, lens.scale);
    glUniform2f(finish["smear"], smear.x, smear.y);
    glUniform1i(finish["samples"], samples);
    auto& dark = vignette.colour.value;
    glUniform3f(finish["corners"], dark.r, dark.g, dark.b);
    glUniform4f(finish["vignette"], vignette.centre.value.x, vignette.centre.value.y, vignette.intensity,
                vignette.smoothness);
    glBindSampler(0, isMoved ? 0 : plain);
    Pass(finish, from, into);
    glBindSampler(0, 0);
}

void EffectPasses::Run(const Picture& from, const PostProcessing& effects, Vec2 cameraMove, Rect bright,
                       const Picture& into) {
    // The scissor test must be off on entry too, or the blur and the clearing for the glow would
    // be cut.
    glDisable(GL_BLEND);
    glActiveTexture(GL_TEXTURE0);
    float radius = effects.depthOfField.Radius(from.size.y);
    auto picture = radius > 0 ? Blur(from, radius) : from;
    // The blurred picture comes from another buffer, so the lamps of the original are handed on
    // for Glow and Finish.
    picture.lamps = from.lamps;
    if (!Paling(effects.colourCurves)) Grade(effects.colourCurves);
    if (!effects.bloom.IsOn()) return Finish(picture, effects, cameraMove, false, into);

    // Below a threshold of 1, ordinary colours can glow as well, and a blur carries light out of
    // the given part, so the whole picture is searched.
    if (effects.bloom.threshold < 1 || radius > 0) bright = {0, 0, 1, 1};
    auto reach = Glow(picture, effects.bloom, bright);
    bool isMoved = effects.lensDistortion.IsOn() || SmearOf(effects.motionBlur, cameraMove).second > 1;
    auto pixel = [&](Vec2 part) {
        return Vec2{std::round(std::clamp(part.x, 0.0f, 1.0f) * into.size.x),
                    std::round(std::clamp(part.y, 0.0f, 1.0f) * into.size.y)};
    };
    // Lens and smear shift the glow to other pixels. This has to follow Glow, which searches the
    // picture before anything is shifted.
    if (isMoved) bright = {0, 0, 1, 1};
    // Rounded to whole pixels, so that the five parts below meet without gap or overlap. With 0.4
    // to 0.6 bright and a reach of 0.1, a width of 1000 gives 300 to 700.
    auto low = pixel(bright.Low() - reach), high = pixel(bright.High() + reach), all = into.size;
    glEnable(GL_SCISSOR_TEST);
    // The middle with glow, then full strips below and above, then what is left on both sides. The
    // four outer parts use the program without glow; if the middle fills the target, they are
    // empty and skipped.
    for (auto& [part, glows] : {std::pair(Rect::Between(low, high), true),
                                {Rect::Between({0, 0}, {all.x, low.y}), false},
                                {Rect::Between({0, high.y}, all), false},
                                {Rect::Between({0, low.y}, {low.x, high.y}), false},
                                {Rect::Between({high.x, low.y}, {all.x, high.y}), false}}) {
        if (part.width <= 0 || part.height <= 0) continue;
        glScissor(int(part.x), int(part.y), int(part.width), int(part.height));
        Finish(picture, effects, cameraMove, glows, into);
    }
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
