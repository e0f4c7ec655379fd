// The GLSL shaders. Alpha is premultiplied in here.
#pragma once

namespace Shaders {

// Begins every fragment shader, after its version and CLIPS, the number of pushed clips. Each number has its
// own programs, so that what is not clipped pays nothing for it.
inline constexpr char Common[] = R"(
precision highp float;
precision highp int;

float Coverage(float distance) {
    vec2 slope = vec2(dFdx(distance), dFdy(distance));
    return clamp(0.5 - distance / max(length(slope), 1e-6), 0.0, 1.0);
}

float RoundedBox(vec2 at, vec2 halfSize, float radius) {
    vec2 q = abs(at) - halfSize + radius;
    return min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - radius;
}

#if CLIPS > 0
uniform vec4 clipX[CLIPS], clipY[CLIPS], clipShape[CLIPS];
#endif

float InsideClips(vec3 at) {
    float inside = 1.0;
#if CLIPS > 0
    for (int i = 0; i < CLIPS; ++i) {
        vec2 p = vec2(dot(clipX[i].xyz, at) + clipX[i].w, dot(clipY[i].xyz, at) + clipY[i].w);
        inside *= Coverage(RoundedBox(p, clipShape[i].xy, clipShape[i].z));
    }
#endif
    return inside;
}
)";

inline constexpr char FlatVertex[] = R"(#version 300 es
uniform mat4 toClip;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 color;
layout(location = 3) in uint shining;
layout(location = 4) in float along;
layout(location = 5) in vec4 shape;
out highp vec3 at;
out highp vec2 vertexPlace;
out highp vec4 tint;
out highp float vertexAlong;
flat out highp vec4 vertexShape;

void main() {
    gl_Position = toClip * vec4(position, 1.0);
    at = position;
    vertexPlace = place;
    // Light that is added covers nothing.
    tint = vec4(color.rgb * color.a, shining != 0u ? 0.0 : color.a);
    vertexAlong = along;
    vertexShape = shape;
}
)";

// Pictures and letters. Atlases hold more pixels than most screens show, which would look soft without the
// mipmap bias.
inline constexpr char PictureFragment[] = R"(
uniform sampler2D sheet;
in vec3 at;
in vec2 vertexPlace;
in vec4 tint;
out vec4 color;

void main() { color = tint * texture(sheet, vertexPlace, -0.5) * InsideClips(at); }
)";

// A rounded rectangle: half size, radius, border.
inline constexpr char BoxFragment[] = R"(
in vec3 at;
in vec2 vertexPlace;
in vec4 tint;
in float vertexAlong;
flat in vec4 vertexShape;
out vec4 color;

void main() {
    vec4 shape = vertexShape;
    float distance = RoundedBox(vertexPlace, shape.xy, shape.z), blur = vertexAlong;
    if (shape.w > 0.0) distance = abs(distance + shape.w * 0.5) - shape.w * 0.5;
    color = tint * (blur > 0.0 ? smoothstep(blur, -blur, distance) : Coverage(distance)) * InsideClips(at);
}
)";

// What begins the other shapes' programs: the signed distance of a point to the shape.

// A part of a ring around the upper end of y: sine and cosine of half its turn, radius, half width.
inline constexpr char Ring[] = R"(
float Outside(vec2 p, float along, vec4 shape) {
    p.x = abs(p.x);
    return (shape.y * p.x > shape.x * p.y ? length(p - shape.xy * shape.z) : abs(length(p) - shape.z)) - shape.w;
}
)";

// A slice of a circle, likewise.
inline constexpr char Slice[] = R"(
float Outside(vec2 p, float along, vec4 shape) {
    p.x = abs(p.x);
    float fromSide = length(p - shape.xy * clamp(dot(p, shape.xy), 0.0, shape.z));
    return max(length(p) - shape.z, fromSide * sign(shape.y * p.x - shape.x * p.y));
}
)";

// A line, in half widths from its middle: dash, gap, half width, whether dashes are round.
inline constexpr char Line[] = R"(
float Outside(vec2 p, float along, vec4 shape) {
    float outside = -1e6;
    if (shape.x > 0.0) {
        float period = shape.x + shape.y;
        float beyond = abs(mod(along + shape.y * 0.5, period) - period * 0.5) - shape.x * 0.5;
        if (shape.w > 0.0) {
            p.x = length(vec2(p.x, max(beyond + shape.z, 0.0) / shape.z));
        } else {
            outside = beyond / shape.z;
        }
    }
    return max(outside, length(p) - 1.0);
}
)";

// A star: radius. It is folded into half of one point, whose side is a straight line between an outer and an
// inner corner.
inline constexpr char Star[] = R"(
float Outside(vec2 p, float along, vec4 shape) {
    float turn = 0.6283185, round = shape.x * 0.12;
    float angle = abs(mod(atan(p.x, p.y) + turn, 2.0 * turn) - turn);
    p = length(p) * vec2(sin(angle), cos(angle));
    vec2 outer = vec2(0.0, shape.x - round), inner = 0.55 * outer.y * vec2(sin(turn), cos(turn));
    vec2 side = inner - outer, from = p - outer;
    float nearest = clamp(dot(from, side) / dot(side, side), 0.0, 1.0);
    return length(from - side * nearest) * sign(from.y * side.x - from.x * side.y) - round;
}
)";

inline constexpr char ShapeFragment[] = R"(
in vec3 at;
in vec2 vertexPlace;
in vec4 tint;
in float vertexAlong;
flat in vec4 vertexShape;
out vec4 color;

void main() { color = tint * Coverage(Outside(vertexPlace, vertexAlong, vertexShape)) * InsideClips(at); }
)";

inline constexpr char MeshVertex[] = R"(#version 300 es
uniform mat4 toClip;
uniform mat4 model;
uniform mat3 turn;
uniform vec4 onSheet; // upper left corner and size of the picture
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 place;
out highp vec3 at;
out highp vec3 outward;
out highp vec2 vertexPlace;

void main() {
    at = (model * vec4(position, 1.0)).xyz;
    gl_Position = toClip * vec4(at, 1.0);
    outward = turn * normal;
    vertexPlace = onSheet.xy + place * onSheet.zw;
}
)";

// Toys under a soft lamp: bright sides, warm shade, one round spot of light.
inline constexpr char MeshFragment[] = R"(
uniform sampler2D sheet;
uniform vec4 tint;
uniform vec3 towardsViewer;
uniform float lit, gloss;
in vec3 at;
in vec3 outward;
in vec2 vertexPlace;
out vec4 color;

void main() {
    vec3 n = normalize(outward);
    if (dot(n, towardsViewer) < 0.0) n = -n;
    vec3 lamp = normalize(vec3(-0.35, 0.75, -0.85));
    float light = mix(1.0, 0.62 + 0.46 * smoothstep(-0.5, 1.0, dot(n, lamp)), lit);
    float spot = lit * gloss * smoothstep(0.93, 0.97, dot(n, normalize(lamp + towardsViewer)));
    vec4 face = texture(sheet, vertexPlace) * vec4(tint.rgb * tint.a, tint.a);
    color = vec4(min(face.rgb * light, face.aaa), face.a);
    color.rgb = mix(color.rgb, color.aaa, spot);
    color *= InsideClips(at);
}
)";

} // namespace Shaders
