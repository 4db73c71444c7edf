#include "engine/graphics/View.h"

namespace engine {

namespace {
constexpr float SMALLEST_MOVING_RECEIVER = 3;  // metres, from corner to corner

Extent InPicture(const Extent& extent, const glm::mat4& toClip) {
    Extent covered;
    for (const glm::vec3& corner : extent.Corners()) {
        const glm::vec4 seen = toClip * glm::vec4(corner, 1);
        if (seen.w <= 0) return View::WHOLE_PICTURE;
        covered.Include(glm::clamp(glm::vec3(seen) / seen.w, -1.f, 1.f));
    }
    return covered;
}

std::span<const Piece> MovingCasters(const View& view) {
    return view.movingShadows ? view.movingShadows->casters : std::span<const Piece>();
}

/// The part of the picture that is covered by what one view has and the other has not.
Extent OnlyIn(const View& view, const View& other) {
    Extent covered;
    auto cover = [&](const auto& things, const auto& others, auto extentOf) {
        for (const auto& thing : things)
            if (std::ranges::find(others, thing) == others.end())
                covered.Include(InPicture(std::invoke(extentOf, thing), view.toClip));
    };
    cover(view.solid, other.solid, &Piece::extent);
    cover(view.translucent, other.translucent, &Piece::extent);
    cover(view.lamps, other.lamps, &Lamp::Reach);
    cover(MovingCasters(view), MovingCasters(other), [&](const Piece& caster) { return view.ShadowOf(caster.extent); });
    return covered;
}
}  // namespace

Extent View::ShadowOf(const Extent& caster) const {
    Extent shadow = caster;
    for (const glm::vec3& corner : caster.Corners())
        shadow.Include(corner - lighting.toSun * (std::max(corner.y - floor, 0.f) / lighting.toSun.y));
    const float blur = movingShadows ? movingShadows->texel * ShadowMap::BLUR_TEXELS / lighting.toSun.y : 0;
    return {shadow.min - blur, shadow.max + blur};
}

bool View::TakesSceneryShadows(const Piece& piece) const {
    return sceneryShadows && piece.shading == Shading::Lit && piece.extent.DistanceTo(eye) < shadowDistance;
}

bool View::TakesMovingShadows(const Piece& piece) const {
    if (!movingShadows || piece.shading != Shading::Lit) return false;
    if (!piece.isStill && glm::length(piece.extent.Size()) < SMALLEST_MOVING_RECEIVER) return false;
    return movingShadows->MayDarken(piece.extent);
}

Extent View::ChangedSince(const View& earlier) const {
    auto frame = [](const View& view) {
        return std::tie(view.toClip, view.backdrop, view.background, view.sky, view.lighting, view.shadowDistance,
                        view.sceneryShadows);
    };
    if (frame(*this) != frame(earlier)) return WHOLE_PICTURE;
    if (movingShadows && earlier.movingShadows && movingShadows->toClip != earlier.movingShadows->toClip)
        return WHOLE_PICTURE;
    Extent changed = OnlyIn(*this, earlier);
    changed.Include(OnlyIn(earlier, *this));
    return changed;
}

}  // namespace engine
