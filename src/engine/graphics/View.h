#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/Daylight.h"
#include "engine/graphics/light/ShadowMap.h"

namespace engine {

/// A `Light` as one frame has it.
struct Lamp {
    glm::vec3 place;
    float range;
    glm::vec3 color;

    Extent Reach() const { return {place - range, place + range}; }
    bool operator==(const Lamp&) const = default;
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
    std::vector<Lamp> lamps{};         // the nearest first
    std::vector<Piece> solid{};        // by draw order, then the nearest first
    std::vector<Piece> translucent{};  // by draw order, then the farthest first

    float shadowDistance = 0;
    std::shared_ptr<const ShadowMap> sceneryShadows{};
    bool smoothsSceneryShadows = false;  // four look-ups in place of one
    std::optional<ShadowMap> movingShadows{};
    float floor = 0;  // the lowest height at which a shadow can be seen

    /// The box around all places that a moving caster can darken.
    Extent ShadowOf(const Extent& caster) const;
    bool TakesSceneryShadows(const Piece& piece) const;
    /// Small moving things take none: the map is too coarse for a soldier's shadow on himself.
    bool TakesMovingShadows(const Piece& piece) const;
    /// The part of the picture that differs from an earlier view's, from -1 to 1 in x and y; empty if none does.
    Extent ChangedSince(const View& earlier) const;
};

}  // namespace engine
