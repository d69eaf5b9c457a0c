#pragma once

namespace engine::shader {

inline constexpr const char* spriteVertex = R"(#version 300 es
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 look;      // grey, dissolved
layout(location = 4) in vec4 emission;  // with a common exponent
uniform vec4 axes;
uniform vec2 offset;
out vec2 place;
out vec4 tint;
flat out vec4 effect;
flat out vec3 glow;
void main() {
    gl_Position = vec4(axes.xy * at.x + axes.zw * at.y + offset, 0.0, 1.0);
    place = uv;
    tint = vec4(colour.rgb * colour.a, colour.a);
    effect = look;
    glow = emission.rgb * exp2(emission.a * 255.0 - 128.0);
}
)";

inline constexpr const char* spriteFragment = R"(#version 300 es
precision mediump float;
in highp vec2 place;
in vec4 tint;
flat in vec4 effect;
flat in highp vec3 glow;
uniform sampler2D picture;
uniform sampler2D light;
uniform highp vec4 lightArea;  // size of the target, and whether there is light
out highp vec4 result;

float Grain(highp vec2 p) {
    highp vec2 cell = floor(p * 60.0);
    return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453);
}

void main() {
    highp vec4 c = texture(picture, place) * tint;
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), effect.x);
    if (effect.y > 0.0) c *= smoothstep(effect.y - 0.1, effect.y, Grain(place) * 0.9 + 0.05 + (1.0 - effect.y) * 0.1);
    if (lightArea.z > 0.0) c.rgb *= texture(light, gl_FragCoord.xy / lightArea.xy).rgb;
    result = vec4(c.rgb + glow * c.a, c.a);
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

inline constexpr const char* copyFragment = R"(#version 300 es
precision highp float;
in vec2 place;
uniform sampler2D picture;
out vec4 result;
void main() { result = vec4(texture(picture, place).rgb, 1.0); }
)";

}  // namespace engine::shader
