#pragma once

/// The texts of all shaders.
namespace window::shaders {

constexpr auto INTERFACE_VERTEX = R"(
uniform vec2 pixels;
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 texturePoint;
layout(location = 2) in vec4 color;
out vec2 point;
out vec4 tint;
void main() {
    gl_Position = vec4(at / pixels * 2.0 - 1.0, 0.0, 1.0);
    point = texturePoint;
    tint = color;
})";

constexpr auto INTERFACE_FRAGMENT = R"(
uniform sampler2D image;
in vec2 point;
in vec4 tint;
out vec4 color;
void main() { color = texture(image, point) * tint; })";

/// Stands before both shaders of the world. What a piece needs is defined above it: LIT, EFFECT, LAMPS, PATTERN,
/// SCENERY_SHADOWS, MOVING_SHADOWS, SMOOTH_SHADOWS. In software each value that is handed to the pixels costs time, so
/// none is handed on in vain.
constexpr auto WORLD_COMMON = R"(
#if defined(SCENERY_SHADOWS) || defined(MOVING_SHADOWS)
#define SHADOWS
#endif
#if defined(SHADOWS) || defined(LAMPS) || defined(PATTERN) || (defined(LIT) && !defined(QUALITY_LOW))
#define PIXEL_FOG
#endif
#if defined(SKY) || defined(EFFECT)
#define ACROSS_FACE smooth
#else
#define ACROSS_FACE flat  // what a face has in common comes from its last corner, since it shares the others
#endif
uniform vec4 fog;
uniform vec2 fogRange;  // where it begins, and 1 by its depth
float FogAt(float away) {
    float share = clamp((away - fogRange.x) * fogRange.y, 0.0, 1.0);
    return fog.a * mix(share, sqrt(share), 0.35);
}
)";

constexpr auto WORLD_VERTEX = R"(
uniform mat4 toClip, toWorld, turn, toSceneryMap, toMovingMap;
uniform vec3 eye, toSun, sun, ambient;
uniform vec4 tint, glow;
uniform float sceneryLift, movingLift;  // how far off its face a point is looked up, so that the face shows no stripes
uniform float isLit;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 paint;
flat out vec3 facing, base;
flat out float sunlit;
flat out vec3 sceneryShift, movingShift;  // by that lift, in the maps
out vec3 fromEye, inSceneryMap, inMovingMap;
out float haze;
ACROSS_FACE out vec4 shade;
#ifdef PATTERN
flat out vec4 patterned;  // the glow, which goes over the pattern, and whether the face is cloth
flat out vec3 across;     // the side from which the mask lies on the face
out vec3 inModel;
#endif
void main() {
    vec4 place = toWorld * vec4(position, 1.0);
    gl_Position = toClip * place;
#ifdef EFFECT
    shade = paint;
    fromEye = place.xyz - eye;
#else
    facing = normalize(mat3(turn) * normal);
    float isMatter = step(0.25, paint.a);
    float slant = 1.0 - glow.a * 0.85 * abs(dot(facing, normalize(place.xyz - eye)));
    vec3 own = paint.rgb, added = glow.rgb * pow(slant, 2.5);
#ifdef PATTERN
    patterned = vec4(added, isMatter * step(paint.a, 0.998));
    own = mix(own, vec3(paint.a * 2.0 - 1.0), patterned.a);
    across = abs(normal);
    inModel = position;
#endif
    fromEye = (place.xyz - eye) * isMatter;
    float takesLight = isMatter * isLit, towardsSun = max(dot(facing, toSun), 0.0);
    float openness = 1.0 + facing.y * (facing.y > 0.0 ? 0.10 : 0.25) - 0.035 * facing.x;
    shade = vec4(own * mix(vec3(1.0), ambient * openness + sun * towardsSun, takesLight), 1.0) * tint;
#ifndef PATTERN
    shade = min(shade + vec4(added, 0.0), 1.0);
#endif
    base = own * tint.rgb * takesLight;
    sunlit = takesLight * min(towardsSun / max(toSun.y, 0.01), 1.0);
    inSceneryMap = (toSceneryMap * place).xyz;
    inMovingMap = (toMovingMap * place).xyz;
    sceneryShift = mat3(toSceneryMap) * facing * sceneryLift;
    movingShift = mat3(toMovingMap) * facing * movingLift;
#endif
    haze = FogAt(length(fromEye));
})";

constexpr auto WORLD_FRAGMENT = R"(
uniform sampler2DShadow sceneryMap, movingMap;
uniform vec4 shadow;
uniform vec2 mapFade;    // where the moving map has faded out, counted from its middle, and how steeply
uniform float sceneryTexel;  // its share of that map
uniform float smoothing;  // how far apart the four look-ups of a moving thing's smooth shadow lie
uniform float shadowFade;  // 3 by the distance at which shadows end
uniform mat4 lampPlaces, lampColors;  // a lamp in each column: from the eye, with 1 by its range
flat in vec3 facing, base;
flat in float sunlit;
flat in vec3 sceneryShift, movingShift;
in vec3 fromEye, inSceneryMap, inMovingMap;
in float haze;
ACROSS_FACE in vec4 shade;
out vec4 color;
#ifdef PATTERN
uniform sampler2D mask;
uniform mat4 maskColors;
uniform vec2 maskScale, maskOffset;
flat in vec4 patterned;
flat in vec3 across;
in vec3 inModel;
#endif
void main() {
    color = shade;
    vec3 dye = vec3(1.0);
#ifdef PATTERN
    vec2 inMask = across.y > 0.8 ? inModel.xz : across.x > across.z + 0.1 ? inModel.zy : inModel.xy;
    dye = mix(dye, mat3(maskColors) * texture(mask, inMask * maskScale + maskOffset).rgb, patterned.a);
    color.rgb = min(color.rgb * dye + patterned.rgb, 1.0);
#endif
#ifdef PIXEL_FOG
    float away = length(fromEye);
#ifdef SHADOWS
    float dark = 0.0;
#ifdef SCENERY_SHADOWS
    vec3 sceneryPoint = inSceneryMap + sceneryShift;
#ifdef SMOOTH_SCENERY_SHADOWS
    float bright = 0.0;
    for (int i = 0; i < 4; ++i)
        bright += textureLod(sceneryMap, sceneryPoint + vec3(vec2(i & 1, i >> 1) * 2.0 - 1.0, 0.0) * sceneryTexel, 0.0);
    dark = 1.0 - bright * 0.25;
#else
    dark = 1.0 - textureLod(sceneryMap, sceneryPoint, 0.0);
#endif
#endif
#ifdef MOVING_SHADOWS
    vec3 movingPoint = inMovingMap + movingShift;
    vec2 off = abs(movingPoint.xy - 0.5);
    float strength = clamp((mapFade.x - max(off.x, off.y)) * mapFade.y, 0.0, 1.0);
#ifdef SMOOTH_MOVING_SHADOWS
    float open = 0.0;
    for (int i = 0; i < 4; ++i)
        open += textureLod(movingMap, movingPoint + vec3(vec2(i & 1, i >> 1) - 0.5, 0.0) * smoothing, 0.0);
    open = smoothstep(0.8, 3.2, open);
#else
    float open = textureLod(movingMap, movingPoint, 0.0);
#endif
    dark = max(dark, strength * (1.0 - open));
#endif
    color.rgb = mix(color.rgb, shadow.rgb, shadow.a * dark * sunlit * clamp(3.0 - away * shadowFade, 0.0, 1.0));
#endif
#ifdef LAMPS
    for (int i = 0; i < 4; ++i) {
        vec3 toLamp = lampPlaces[i].xyz - fromEye;
        float gap = length(toLamp) + 0.001, left = max(1.0 - gap * lampPlaces[i].w, 0.0);
        color.rgb += base * dye * lampColors[i].rgb * (left * clamp(0.3 + dot(facing, toLamp) / gap, 0.0, 1.0));
    }
#endif
    color.rgb = mix(color.rgb, fog.rgb, FogAt(away));
#else
    color.rgb = mix(color.rgb, fog.rgb, haze);
#endif
})";

constexpr auto DEPTH_VERTEX = R"(
uniform mat4 toClip;
layout(location = 0) in vec3 position;
void main() { gl_Position = toClip * vec4(position, 1.0); })";

constexpr auto DEPTH_FRAGMENT = "void main() {}";

/// One triangle over the whole target.
constexpr auto COVER_VERTEX = R"(
out vec2 point;
void main() {
    point = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(point * 2.0 - 1.0, 0.0, 1.0);
})";

/// Finds which way an edge runs from the four corners of a pixel, and blurs only along it.
constexpr auto EDGE_FILTER_FRAGMENT = R"(
uniform sampler2D image;
uniform vec2 pixel;
in vec2 point;
out vec4 color;
float Brightness(float x, float y) { return dot(texture(image, point + vec2(x, y) * pixel).rgb, vec3(0.3, 0.5, 0.2)); }
void main() {
    float rising = Brightness(0.5, 0.5) - Brightness(-0.5, -0.5), falling = Brightness(0.5, -0.5) - Brightness(-0.5, 0.5);
    vec2 along = vec2(falling - rising, rising + falling);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.02), -3.0, 3.0) * pixel * 0.25;
    color = (texture(image, point + along) + texture(image, point - along)) * 0.5;
})";

}  // namespace window::shaders
