// The GLSL shaders. Alpha is premultiplied in here.
#pragma once

namespace Shaders {

// Begins every fragment shader, after its version and CLIPS, the number of pushed clips. Each number has its
// own programs, so that what is not clipped pays nothing for it.
inline constexpr char COMMON[] = R"(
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

// All that is drawn goes through here.
vec4 Shown(vec4 color, vec3 at) {
    color *= InsideClips(at);
#ifdef DEPTH_ONLY
    if (color.a < 0.5) discard;
#endif
    return color;
}
)";

inline constexpr char FLAT_VERTEX[] = R"(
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

#ifdef BENT
uniform sampler2D heights;
uniform vec4 heightsPart; // lower left and upper right corner
uniform mat3 cloth;       // the view's right and up, as long as the picture is wide, and the picture's middle
uniform float intensity;

// Averaged over its surroundings, since cloth goes round a sharp edge in a curve.
float Height(vec3 point) {
    float sum = 0.0;
    for (float y = -1.5; y < 2.0; ++y)
        for (float x = -1.5; x < 2.0; ++x) {
            vec4 seen = toClip * vec4(point + cloth * vec3(x, y, 0.0) * 0.06, 1.0);
            sum += textureLod(heights, mix(heightsPart.xy, heightsPart.zw, seen.xy / seen.w * 0.5 + 0.5), 0.0).r;
        }
    return sum / 16.0;
}
#endif

void main() {
    at = position;
    vertexPlace = place;
    // Light that is added covers nothing.
    tint = vec4(color.rgb * color.a, shining != 0u ? 0.0 : color.a);
#ifdef BENT
    // What hangs down is foreshortened, and in the shade.
    float sunk = (1.0 - Height(position)) * intensity;
    at = mix(position, cloth[2], sunk * 0.35) - cloth[1] * sunk * 0.1;
    tint.rgb *= 1.0 - sunk * 0.6;
#endif
    gl_Position = toClip * vec4(at, 1.0);
    vertexAlong = along;
    vertexShape = shape;
}
)";

// Pictures and letters. Atlases hold more pixels than most screens show, which would look soft without the
// mipmap bias.
inline constexpr char PICTURE_FRAGMENT[] = R"(
uniform sampler2D sheet;
in vec3 at;
in vec2 vertexPlace;
in vec4 tint;
out vec4 color;

void main() { color = Shown(tint * texture(sheet, vertexPlace, -0.5), at); }
)";

// A rounded rectangle: half size, radius, border.
inline constexpr char BOX_FRAGMENT[] = R"(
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
    color = Shown(tint * (blur > 0.0 ? smoothstep(blur, -blur, distance) : Coverage(distance)), at);
}
)";

// What begins the other shapes' programs: the signed distance of a point to the shape.

// A part of a ring around the upper end of y: sine and cosine of half its turn, radius, half width.
inline constexpr char RING[] = R"(
float Outside(vec2 p, float along, vec4 shape) {
    p.x = abs(p.x);
    return (shape.y * p.x > shape.x * p.y ? length(p - shape.xy * shape.z) : abs(length(p) - shape.z)) - shape.w;
}
)";

// A slice of a circle, likewise.
inline constexpr char SLICE[] = R"(
float Outside(vec2 p, float along, vec4 shape) {
    p.x = abs(p.x);
    float fromSide = length(p - shape.xy * clamp(dot(p, shape.xy), 0.0, shape.z));
    return max(length(p) - shape.z, fromSide * sign(shape.y * p.x - shape.x * p.y));
}
)";

// A line, in half widths from its middle: dash, gap, half width, whether dashes are round.
inline constexpr char LINE[] = R"(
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
inline constexpr char STAR[] = R"(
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

inline constexpr char SHAPE_FRAGMENT[] = R"(
in vec3 at;
in vec2 vertexPlace;
in vec4 tint;
in float vertexAlong;
flat in vec4 vertexShape;
out vec4 color;

void main() { color = Shown(tint * Coverage(Outside(vertexPlace, vertexAlong, vertexShape)), at); }
)";

inline constexpr char MESH_VERTEX[] = R"(
uniform mat4 toClip;
uniform mat3 toView;
uniform vec4 onSheet; // upper left corner and size of the picture
uniform float weight, mirror, gloss;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 place;
layout(location = 3) in vec3 blend;
layout(location = 4) in float curved;
layout(location = 5) in mat4x3 model;
layout(location = 9) in vec4 instanceTint;
layout(location = 10) in vec4 instanceGround;
out highp vec3 at;
out highp vec4 surface; // the normal as the camera sees it, and the gloss
out highp vec2 vertexPlace;
flat out highp vec4 tint, ground;

void main() {
    at = model * vec4(position + blend * weight, 1.0);
    gl_Position = toClip * vec4(at, 1.0);
    // Normals keep standing on the surface when the axes have different scales.
    mat3 turn = mat3(cross(model[1], model[2]), cross(model[2], model[0]), cross(model[0], model[1]));
    surface = vec4(toView * (turn * normal) * mirror, gloss * min(curved * 3.0, 1.0));
    vertexPlace = onSheet.xy + place * onSheet.zw;
    tint = instanceTint;
    ground = instanceGround;
}
)";

// Toys under a soft lamp above the viewer's left shoulder. The shade is deeper in colour rather than grey,
// like the lip of a flat shape.
inline constexpr char MESH_FRAGMENT[] = R"(
uniform sampler2D sheet;
uniform float lit;
uniform bool twoSided;
uniform vec4 shown; // the corners of what may show of the atlas
in vec3 at;
in vec4 surface;
in vec2 vertexPlace;
flat in vec4 tint, ground;
out vec4 color;

void main() {
    const vec3 lamp = normalize(vec3(-0.35, 0.75, -0.85)), halfway = normalize(lamp + vec3(0.0, 0.0, -1.0));
    vec3 n = normalize(surface.xyz);
    if (twoSided && n.z > 0.0) n = -n;
    vec2 inside = step(shown.xy, vertexPlace) * step(vertexPlace, shown.zw);
    vec4 picture = texture(sheet, vertexPlace, -0.5) * (inside.x * inside.y);
    vec4 face = picture * tint + ground * (1.0 - picture.a);
    vec3 shade = face.rgb * (0.6 + 0.4 * face.rgb / max(face.a, 1e-3)) * vec3(0.72, 0.75, 0.86);
    vec3 rgb = mix(face.rgb, shade, lit * (1.0 - smoothstep(-0.4, 0.75, dot(n, lamp))));
    float spot = surface.w * smoothstep(0.93, 0.97, dot(n, halfway));
    color = Shown(vec4(mix(rgb, face.aaa, spot), face.a), at);
}
)";

} // namespace Shaders
