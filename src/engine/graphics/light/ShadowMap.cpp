#include "engine/graphics/light/ShadowMap.h"

#include <bit>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Math.h"

namespace engine {

namespace {
constexpr int SMALLEST_SIDE = 256;
constexpr float FINEST_TEXEL = .012f;  // metres; a small scene gets a smaller map
constexpr float SCENERY_MARGIN = .5f;  // metres
constexpr float MOVING_DEPTH = 60;     // metres along the sun, before and behind the focus
constexpr float SMALLEST_ROW = 1.5f;   // texels

glm::mat3 ToSunsSpace(const glm::vec3& toSun) { return glm::mat3_cast(glm::inverse(LookRotation(-toSun))); }

glm::mat4 Lens(const Extent& box) {
    return glm::orthoLH_NO(box.min.x, box.max.x, box.min.y, box.max.y, box.min.z, box.max.z);
}

/// In the sun's space. Only what has a side away from the sun counts, so flat ground does not, however wide it is.
Extent AroundShadedSides(const Piece& piece, const glm::vec3& toSun) {
    const glm::mat3 turn = ToSunsSpace(toSun);
    Extent around;
    for (const Mesh::Vertex& vertex : piece.mesh->vertices)
        if (glm::dot(vertex.normal, toSun) < 0) around.Include(turn * vertex.position);
    return around;
}
}  // namespace

std::optional<ShadowMap> ShadowMap::OfScenery(std::span<const Piece> pieces, const glm::vec3& toSun, int mostTexels) {
    Extent box;
    std::vector<const Piece*> casters;
    for (const Piece& piece : pieces) {
        const Extent shaded = piece.castsShadow ? AroundShadedSides(piece, toSun) : Extent();
        if (!shaded.IsEmpty()) casters.push_back(&piece);
        box.Include(shaded);
    }
    if (casters.empty()) return std::nullopt;

    box = {box.min - SCENERY_MARGIN, box.max + SCENERY_MARGIN};
    const float span = std::max(box.Size().x, box.Size().y);
    const int side = int(std::bit_ceil(unsigned(Clamp(ToInt(span / FINEST_TEXEL), SMALLEST_SIDE, mostTexels))));
    ShadowMap map{Lens(box) * glm::mat4(ToSunsSpace(toSun)), side, span / float(side)};
    for (const Piece* caster : casters) map.Add(*caster);
    return map;
}

ShadowMap ShadowMap::Around(const glm::vec3& focus, float span, int side, const glm::vec3& toSun) {
    const glm::mat3 turn = ToSunsSpace(toSun);
    const float texel = span / float(side);
    const glm::vec3 middle = glm::round(turn * focus / texel) * texel, half(span / 2, span / 2, MOVING_DEPTH);
    return {Lens({middle - half, middle + half}) * glm::mat4(turn), side, texel};
}

void ShadowMap::Add(Piece caster) {
    if (!caster.isStill) caster.TakeFarMesh();  // a texel is as large as the edges that a soldier lacks then
    caster.LeaveOutRowsBelow(texel * SMALLEST_ROW);
    if (caster.IsEmpty()) return;
    covered.Include(caster.extent.Transformed(toClip));
    casters.push_back(std::move(caster));
}

bool ShadowMap::MayDarken(const Extent& box) const {
    const float blur = BLUR_TEXELS * 2 / float(side);
    return box.Transformed(toClip).Touches({covered.min - blur, {glm::vec2(covered.max) + blur, INFINITY}});
}

float ShadowMap::StrengthAt(const glm::vec3& point) const {
    const glm::vec2 off = glm::abs(glm::vec2(toClip * glm::vec4(point, 1)));
    return InverseLerp(FADE_END, FADE_BEGIN, std::max(off.x, off.y));
}

}  // namespace engine
