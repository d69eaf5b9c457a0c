#pragma once

/// Drivers in software read each number of a uniform anew at each pixel, which soon takes longer than the picture. So
/// whatever large areas need comes from the corners, as `flat` values.
namespace engine::shader {

inline constexpr const char* spriteVertex = R"(#version 300 es
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 colour;
uniform vec4 axes;
uniform vec2 offset, thrownOffset;
uniform vec4 thrownAxes;
uniform vec3 onCorners;  // the light from everywhere, where no look of its own comes before it
uniform vec3 everywhere, emission;
uniform float grey, lit;
out vec2 place;     // in the picture
out vec2 onLamps;   // in theirs, which covers the target
out vec2 onThrown;  // in the one that is thrown onto it
out vec4 tint;
flat out vec3 light, shine;
flat out float greyness, unlit;
void main() {
    gl_Position = vec4(axes.xy * at.x + axes.zw * at.y + offset, 0.0, 1.0);
    light = everywhere * lit;
    shine = emission;
    greyness = grey;
    unlit = 1.0 - lit;
    place = uv;
    onLamps = gl_Position.xy * 0.5 + 0.5;
    onThrown = thrownAxes.xy * at.x + thrownAxes.zw * at.y + thrownOffset;
    tint = vec4(colour.rgb * colour.a * onCorners, colour.a);
}
)";

/// LOOK: with a look of its own. DISSOLVED: only in part. LIT: lamps will brighten it, and should not. SMALL: in a
/// small target, where each pixel covers many of the picture's; it takes the mean of them, or they would flicker.
/// THROWN: in its place, another picture that falls onto it.
inline constexpr const char* spriteFragment = R"(
precision mediump float;
in highp vec2 place, onLamps, onThrown;
in vec4 tint;
flat in highp vec3 light, shine;
flat in float greyness, unlit;
uniform sampler2D picture, thrown;
uniform vec4 thrownTint;
uniform highp sampler2D lamps;
uniform highp vec2 whole;  // size of the whole picture
uniform float dissolved;
out highp vec4 result;

/// Where the card chooses among a picture's copies, none may look soft.
const float sharper = -0.5;

highp vec4 Seen(highp vec2 at) {
#ifdef SMALL
    highp vec2 right = dFdx(at) / 4.0, up = dFdy(at) / 4.0;
    highp vec4 sum = vec4(0.0);
    for (float x = -1.5; x < 2.0; x++)
        for (float y = -1.5; y < 2.0; y++) sum += texture(picture, at + right * x + up * y, sharper);
    return sum / 16.0;
#else
    return texture(picture, at, sharper);
#endif
}

float Chance(highp vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }

/// Crumbs with soft edges, about a dozen pixels wide, from 0 to 1.
float Grain(highp vec2 p) {
    highp vec2 at = p * whole / 12.0, cell = floor(at), part = smoothstep(0.0, 1.0, at - cell);
    highp vec2 side = vec2(1.0, 0.0);
    float foot = mix(Chance(cell), Chance(cell + side), part.x);
    float top = mix(Chance(cell + side.yx), Chance(cell + side.xx), part.x);
    return mix(foot, top, part.y);
}

void main() {
    highp vec4 c = Seen(place) * tint;
#ifdef LOOK
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), greyness);
#ifdef DISSOLVED
    c *= smoothstep(dissolved * 1.1 - 0.1, dissolved * 1.1, Grain(place));
#endif
    highp vec3 own = c.rgb * unlit + shine * c.a;
#ifdef LIT
    own /= texture(lamps, onLamps).rgb;
#endif
    c.rgb = c.rgb * light + own;
#endif
#ifdef THROWN
    bool isBeside = any(greaterThan(abs(onThrown - 0.5), vec2(0.5)));
    c = isBeside ? vec4(0.0) : texture(thrown, onThrown) * thrownTint * c.a;
#endif
    result = c;
}
)";

/// One triangle that covers the whole target.
inline constexpr const char* wholeVertex = R"(#version 300 es
out vec2 place;
void main() {
    vec2 corner = vec2(float(gl_VertexID & 1), float(gl_VertexID >> 1)) * 2.0;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
    place = corner;
}
)";

/// Half or a quarter of the size, smoothly. Of each colour, only what exceeds the threshold is left, and so strong.
/// LAMPS: brightened by them before.
inline constexpr const char* smallerFragment = R"(
precision highp float;
in vec2 place;
uniform sampler2D picture, lamps;
uniform vec2 pixel;
uniform float threshold, strength;
out vec4 result;
void main() {
    vec3 sum = vec3(0.0);
    for (float x = -1.0; x < 2.0; x += 2.0)
        for (float y = -1.0; y < 2.0; y += 2.0) sum += texture(picture, place + pixel * vec2(x, y)).rgb;
#ifdef LAMPS
    sum *= texture(lamps, place).rgb;
#endif
    sum = min(sum / 4.0, 100.0);
    float strongest = max(sum.r, max(sum.g, sum.b));
    result = vec4(sum * strength * max(strongest - threshold, 0.0) / max(strongest, 1e-4), 1.0);
}
)";

/// Twice the size, softer than the card's own filter.
inline constexpr const char* largerFragment = R"(#version 300 es
precision highp float;
in vec2 place;
uniform sampler2D picture;
uniform vec2 pixel;
out vec4 result;
void main() {
    vec3 sum = vec3(0.0);
    for (float x = -0.5; x < 1.0; x++)
        for (float y = -0.5; y < 1.0; y++) sum += texture(picture, place + pixel * vec2(x, y)).rgb;
    result = vec4(sum / 4.0, 1.0);
}
)";

/// Along one axis. Each sample lies between two pixels and takes both.
inline constexpr const char* blurFragment = R"(#version 300 es
precision highp float;
in vec2 place;
uniform sampler2D picture;
uniform vec2 pixel, along;
uniform float radius;
out vec4 result;
void main() {
    vec3 sum = texture(picture, place).rgb;
    float all = 1.0;
    for (float i = 1.5; i < radius + 1.5; i += 2.0) {
        float weight = 2.0 * exp(-2.0 * i * i / (radius * radius));
        vec2 offset = along * pixel * i;
        sum += (texture(picture, place + offset).rgb + texture(picture, place - offset).rgb) * weight;
        all += 2.0 * weight;
    }
    result = vec4(sum / all, 1.0);
}
)";

/// What the colour curves make of every colour, on 32 squares side by side: red to the right, green up, blue from
/// square to square. So few pixels cost little, while the curves at each pixel of the window would cost more than the
/// scene.
inline constexpr const char* gradeFragment = R"(#version 300 es
precision highp float;
uniform sampler2D curves;
out vec4 result;

/// Two rows: master, red, green, blue; then turns by hue, strengths by hue, strength and brightness.
float Curve(int which, float value) {
    return texture(curves, vec2((value * 127.0 + 0.5) / 128.0, which < 4 ? 0.25 : 0.75))[which & 3];
}

vec3 Graded(vec3 c) {
    float high = max(c.r, max(c.g, c.b)), range = high - min(c.r, min(c.g, c.b)), hue = 0.0;
    if (range > 0.0) {
        if (high == c.r) hue = (c.g - c.b) / range;
        else if (high == c.g) hue = (c.b - c.r) / range + 2.0;
        else hue = (c.r - c.g) / range + 4.0;
        hue = fract(hue / 6.0);
    }
    float strength = range / max(high, 1e-4), light = dot(c, vec3(0.2126, 0.7152, 0.0722));
    float stronger = 8.0 * Curve(5, hue) * Curve(6, strength) * Curve(7, light);
    float turned = hue + Curve(4, hue) - 0.5;
    vec3 pure = clamp(abs(fract(turned + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    c = high * mix(vec3(1.0), pure, clamp(strength * stronger, 0.0, 1.0));
    c = vec3(Curve(0, c.r), Curve(0, c.g), Curve(0, c.b));
    return vec3(Curve(1, c.r), Curve(2, c.g), Curve(3, c.b));
}

void main() {
    vec2 at = floor(gl_FragCoord.xy);
    result = vec4(Graded(vec3(mod(at.x, 32.0), at.y, floor(at.x / 32.0)) / 31.0), 1.0);
}
)";

inline constexpr const char* finishVertex = R"(#version 300 es
uniform mat3 parts;
uniform float strength;
uniform vec3 corners;
uniform vec4 vignette;  // centre, intensity, smoothness
out vec2 place;
flat out mat3 mixer;
flat out float vividness;
flat out vec3 dark;
flat out vec4 frame;
void main() {
    place = vec2(float(gl_VertexID & 1), float(gl_VertexID >> 1)) * 2.0;
    gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
    mixer = parts;
    vividness = strength;
    dark = corners;
    frame = vignette;
}
)";

/// LAMPS, GLOWS, MIXED, GRADED, FRAMED: with lamps, bloom, channel mixer, colour curves, vignette. PALED: with curves
/// that only weaken all colours alike. BENT: the vignette's way inwards isn't even. MOVED: pixels don't stay where they
/// are. GROWS: a small picture gets soft steps in place of the card's slanted ones.
inline constexpr const char* finishFragment = R"(
precision highp float;
in vec2 place;
uniform sampler2D picture, lamps, glow, grades;
uniform vec2 pixel, smear, lens;  // lens: intensity, scale
uniform int samples;
flat in mat3 mixer;
flat in float vividness;
flat in vec3 dark;
flat in vec4 frame;
out vec4 result;

/// Where the lens lets one see, without leaving the picture.
vec2 Bent(vec2 at) {
    vec2 off = (at - 0.5) / lens.y;
    return 0.5 + off * (1.0 + lens.x * dot(off, off)) / (1.0 + max(lens.x, 0.0) * 0.5);
}

vec3 Graded(vec3 c) {
    c = clamp(c, 0.0, 1.0) * 31.0;
    float square = min(floor(c.b), 30.0);
    vec2 at = (vec2(square * 32.0 + c.r, c.g) + 0.5) / vec2(1024.0, 32.0), next = vec2(1.0 / 32.0, 0.0);
    return mix(texture(grades, at).rgb, texture(grades, at + next).rgb, c.b - square);
}

vec3 Seen(vec2 at) {
#ifdef GROWS
    vec2 up = pixel * 0.3, down = vec2(up.x, -up.y);
    return (texture(picture, at + up).rgb + texture(picture, at - up).rgb + texture(picture, at + down).rgb +
            texture(picture, at - down).rgb) / 4.0;
#else
    return texture(picture, at).rgb;
#endif
}

void main() {
#ifdef MOVED
    vec2 at = Bent(place);
    vec3 colour = vec3(0.0);
    for (int i = 0; i < samples; i++)
        colour += Seen(at + smear * ((float(i) + 0.5) / float(samples) - 0.5)) / float(samples);
#else
    vec2 at = place;
    vec3 colour = texture(picture, at).rgb;
#endif
#ifdef LAMPS
    colour *= texture(lamps, at).rgb;
#endif
#ifdef GLOWS
    colour += texture(glow, at).rgb;
#endif
#ifdef MIXED
    colour = mixer * colour;
#endif
#ifdef GRADED
    colour = Graded(colour);
#endif
#ifdef PALED
    colour = clamp(colour, 0.0, 1.0);
    float high = max(colour.r, max(colour.g, colour.b));
    colour = high + (colour - high) * vividness;
#endif
#ifdef FRAMED
    vec2 away = (place - frame.xy) * frame.z * 3.0;
    float inside = clamp(1.0 - dot(away, away), 0.0, 1.0);
#ifdef BENT
    inside = pow(inside, frame.w * 5.0);
#endif
    colour *= mix(dark, vec3(1.0), inside);
#endif
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));  // hides the steps of soft gradients
    result = vec4(colour + (grain - 0.5) / 255.0, 1.0);
}
)";

}  // namespace engine::shader
