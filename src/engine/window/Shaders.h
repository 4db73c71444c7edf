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

/// Stands before both shaders of the world.
constexpr auto FOG = R"(
uniform vec4 fog;
uniform vec2 fogRange;
vec3 InFog(vec3 color, vec3 fromEye) {
    float share = clamp((length(fromEye) - fogRange.x) / (fogRange.y - fogRange.x), 0.0, 1.0);
    return mix(color, fog.rgb, fog.a * mix(share, sqrt(share), 0.35));
})";

constexpr auto WORLD_VERTEX = R"(
uniform mat4 toClip, toWorld, turn;
uniform vec3 eye, toSun, sun, ambient;
uniform vec4 tint;
uniform float isLit;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 paint;
out vec4 shade;
out vec3 fromEye;
void main() {
    vec4 place = toWorld * vec4(position, 1.0);
    gl_Position = toClip * place;
    vec3 facing = normalize(mat3(turn) * normal);
    float openness = 1.0 + facing.y * (facing.y > 0.0 ? 0.10 : 0.25) - 0.035 * facing.x;
    vec3 light = ambient * openness + sun * max(dot(facing, toSun), 0.0);
    shade = vec4(paint.rgb * mix(vec3(1.0), light, paint.a * isLit), 1.0) * tint;
    fromEye = (place.xyz - eye) * paint.a;
#ifdef QUALITY_LOW
    shade.rgb = InFog(shade.rgb, fromEye);
#endif
})";

constexpr auto WORLD_FRAGMENT = R"(
in vec4 shade;
in vec3 fromEye;
out vec4 color;
void main() {
#ifdef QUALITY_LOW
    color = shade;
#else
    color = vec4(InFog(shade.rgb, fromEye), shade.a);
#endif
})";

constexpr auto SHADOW_VERTEX = R"(
uniform mat4 toClip, toWorld;
uniform vec3 eye, toSun;
uniform float height;
layout(location = 0) in vec3 position;
out vec3 fromEye;
void main() {
    vec3 place = (toWorld * vec4(position, 1.0)).xyz;
    place -= toSun * (max(place.y - height, 0.0) / toSun.y);
    place.y = height;
    gl_Position = toClip * vec4(place, 1.0);
    fromEye = place - eye;
})";

constexpr auto SHADOW_FRAGMENT = R"(
uniform vec4 shadow;
uniform float reach;
in vec3 fromEye;
out vec4 color;
void main() { color = vec4(shadow.rgb, shadow.a * clamp(3.0 - 3.0 * length(fromEye) / reach, 0.0, 1.0)); })";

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
