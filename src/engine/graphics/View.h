#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/Daylight.h"

namespace engine {

/// What is drawn with one call.
struct Piece {
    MeshPointer mesh;
    glm::mat4 toWorld{1};
    Extent extent;  // in the world
    glm::vec4 tint{1};
    int layer = 0;
    bool isLit = true, castsShadow = true, isGround = false, isStill = false;
    bool operator==(const Piece&) const = default;
};

/// The shadows on all grounds of one height: the casters, pressed flat along the sun.
struct ShadowLevel {
    static constexpr float SAME_HEIGHT = .005f;
    bool IsAt(float other) const { return std::abs(other - height) <= SAME_HEIGHT; }

    float height = 0;
    Extent grounds;
    std::vector<Piece> casters{};
};

/// All that one camera sees in one frame, in the order in which to draw it.
struct View {
    static constexpr Extent WHOLE_PICTURE{{-1, -1, -1}, {1, 1, 1}};

    glm::mat4 toClip{1};
    glm::vec3 eye{0};
    Backdrop backdrop = Backdrop::Color;
    glm::vec4 background{0};
    std::optional<Piece> sky{};
    Lighting lighting{};
    float shadowDistance = 0;
    std::vector<Piece> solid{};  // the nearest first
    std::vector<ShadowLevel> shadows{};
    std::vector<Piece> translucent{};  // the farthest first

    /// The box around the shadow that something throws on a level.
    Extent ShadowOf(const Extent& caster, float height) const;
    /// The part of the picture that differs from an earlier view's, from -1 to 1 in x and y; empty if none does.
    Extent ChangedSince(const View& earlier) const;
};

}  // namespace engine
