#include "engine/graphics/View.h"

namespace engine {

namespace {
Extent InPicture(const Extent& extent, const glm::mat4& toClip) {
    Extent covered;
    for (const glm::vec3& corner : extent.Corners()) {
        const glm::vec4 seen = toClip * glm::vec4(corner, 1);
        if (seen.w <= 0) return View::WHOLE_PICTURE;
        covered.Include(glm::clamp(glm::vec3(seen) / seen.w, -1.f, 1.f));
    }
    return covered;
}

/// The part of the picture that is covered by what one view has and the other has not.
Extent OnlyIn(const View& view, const View& other) {
    Extent covered;
    for (auto list : {&View::solid, &View::translucent})
        for (const Piece& piece : view.*list)
            if (std::ranges::find(other.*list, piece) == (other.*list).end())
                covered.Include(InPicture(piece.extent, view.toClip));
    for (const ShadowLevel& level : view.shadows) {
        const auto twin = std::ranges::find(other.shadows, level.height, &ShadowLevel::height);
        for (const Piece& caster : level.casters)
            if (twin == other.shadows.end() || std::ranges::find(twin->casters, caster) == twin->casters.end())
                covered.Include(InPicture(view.ShadowOf(caster.extent, level.height), view.toClip));
    }
    return covered;
}
}  // namespace

Extent View::ShadowOf(const Extent& caster, float height) const {
    Extent shadow;
    for (const glm::vec3& corner : caster.Corners()) {
        const glm::vec3 flat = corner - lighting.toSun * (std::max(corner.y - height, 0.f) / lighting.toSun.y);
        shadow.Include({flat.x, height, flat.z});
    }
    return shadow;
}

Extent View::ChangedSince(const View& earlier) const {
    auto frame = [](const View& view) {
        return std::tie(view.toClip, view.backdrop, view.background, view.sky, view.lighting, view.shadowDistance);
    };
    if (frame(*this) != frame(earlier)) return WHOLE_PICTURE;
    Extent changed = OnlyIn(*this, earlier);
    changed.Include(OnlyIn(earlier, *this));
    return changed;
}

}  // namespace engine
