#pragma once
#include <optional>

#include "engine/graphics/views/Piece.h"

namespace engine {

/// What goes into a square depth map as the sun sees it, and where that map lies.
struct ShadowMap {
    /// Between these shares of the way from its middle to its edge, the shadows of moving things fade out.
    static constexpr float FADE_BEGIN = .8f, FADE_END = .95f;
    /// As far as filtering and the offset against stripes carry a shadow.
    static constexpr float BLUR_TEXELS = 6;

    /// Fitted around all casters among the pieces, with at most so many texels along a side; none if there are none.
    static std::optional<ShadowMap> OfScenery(std::span<const Piece> pieces, const glm::vec3& toSun, int mostTexels);
    /// An empty map, `span` metres wide. It moves in whole texels, so that its shadows do not flicker.
    static ShadowMap Around(const glm::vec3& focus, float span, int side, const glm::vec3& toSun);

    void Add(Piece caster);
    /// False if none of its casters lies between the box and the sun.
    bool MayDarken(const Extent& box) const;
    /// 1 in its middle, 0 at its edge and beyond.
    float StrengthAt(const glm::vec3& point) const;

    glm::mat4 toClip{1};
    int side = 0;     // texels
    float texel = 0;  // metres
    std::vector<Piece> casters{};
    Extent covered{};       // by the casters, from -1 to 1
    bool isSmooth = false;  // then four look-ups round off the steps of its texels
    bool operator==(const ShadowMap&) const = default;
};

}  // namespace engine
