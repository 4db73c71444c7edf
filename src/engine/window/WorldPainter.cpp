#include "engine/window/WorldPainter.h"

#include "engine/window/Shaders.h"

using namespace engine;

namespace window {

namespace {
constexpr int SAMPLES = 4;
constexpr float UNSEEN_SHIFT = .25f;  // of a shadow map's texel

bool IsNearlyInPlace(const Piece& caster, const Piece& drawn, float tolerance) {
    if (caster.mesh != drawn.mesh || caster.firstIndex != drawn.firstIndex) return false;
    const glm::mat4 shift = caster.toWorld - drawn.toWorld;
    return std::ranges::all_of(caster.mesh->extent.Corners(), [&](const glm::vec3& corner) {
        return glm::length(shift * glm::vec4(corner, 1)) < tolerance;
    });
}

/// Keeps the drawn shadows while no caster has moved far enough to show it. A soldier who only breathes then has his
/// long shadow, which covers more of the picture than he does, drawn anew in few frames.
void KeepSteadyShadows(View& view, const View& shown) {
    if (!view.movingShadows || !shown.movingShadows) return;
    const ShadowMap &map = *view.movingShadows, &drawn = *shown.movingShadows;
    const auto isInPlace = [&](const Piece& caster, const Piece& earlier) {
        return IsNearlyInPlace(caster, earlier, map.texel * UNSEEN_SHIFT);
    };
    if (map.toClip == drawn.toClip && map.side == drawn.side &&
        std::ranges::equal(map.casters, drawn.casters, isInPlace))
        view.movingShadows = drawn;
}
}  // namespace

WorldPainter::WorldPainter(const PictureFormat& format, ViewPainter& painter)
    : _format(format),
      _painter(painter),
      _edgeFilter(shaders::COVER_VERTEX, shaders::EDGE_FILTER_FRAGMENT),
      _drawn(glm::ceil(glm::vec2(format.pixels) * format.drawingScale), true,
             format.edges == EdgeSmoothing::Sampled ? SAMPLES : 0) {}

Extent WorldPainter::Update(std::vector<View> views) {
    if (_shown && _shown->size() == views.size())
        for (std::size_t i = 0; i < views.size(); ++i) KeepSteadyShadows(views[i], (*_shown)[i]);
    const Extent changed = ChangedPart(views);
    if (changed.IsEmpty()) return changed;
    _shown = std::move(views);
    DrawViews(changed);
    return changed;
}

void WorldPainter::DrawViews(const Extent& part) {
    auto draw = [&](const View& view) { _painter.Draw(view, _drawn, part, _format.isTransparent); };
    if (_shown->empty() || _shown->front().backdrop == Backdrop::Nothing) draw(View{.background = {0, 0, 0, 1}});
    for (const View& view : *_shown) {
        draw(view);
        _painter.WarmUpMaterials(view);
    }
}

Extent WorldPainter::ChangedPart(const std::vector<View>& views) const {
    if (!_shown || _shown->size() != views.size()) return View::WHOLE_PICTURE;
    Extent changed;
    for (std::size_t i = 0; i < views.size(); ++i) changed.Include(views[i].ChangedSince((*_shown)[i]));
    return changed;
}

void WorldPainter::Copy() {
    if (_format.edges != EdgeSmoothing::Filtered) return _drawn.CopyInto({0, 0}, _format.pixels);
    _drawn.Colors().Use();
    _edgeFilter.Use();
    _edgeFilter.Set("pixel", 1.f / glm::vec2(_drawn.Size()));
    glBindVertexArray(_noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace window
