#include "engine/graphics/views/ViewBuilder.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/Screen.h"
#include "engine/graphics/effects/EffectRenderer.h"
#include "engine/graphics/light/Light.h"
#include "engine/graphics/light/OctagonShadow.h"
#include "engine/graphics/models/Material.h"

namespace engine {

namespace {
constexpr float LOWEST_SUN = .05f;
constexpr float SKY_DISTANCE = .95f;      // of the camera's range
constexpr float SMALLEST_ROW = 3;         // pixels
constexpr float FAR_PIXEL = .0185f;       // metres; from then on, a soldier's cut edges are too small to be seen
constexpr float FAR_SCENERY_PIXEL = .1f;  // metres; from then on, so are those of scenery
constexpr float OUTLINE_DEPTH = 4;        // how many of its widths an outline lies behind its model
constexpr float FINE_TEXEL = .015f;       // metres; a finer map shows no steps
constexpr float ENDLESS = 1e6f;
constexpr int OCTAGON_ORDER = Material::LAST_SOLID_ORDER + 1;  // under all else that is translucent

/// Sorts by draw order, then by a distance that is worked out once for each piece.
template <class Distance> void Sort(std::vector<Piece>& pieces, Distance distanceOf) {
    std::vector<std::tuple<int, float, std::size_t>> keys;
    keys.reserve(pieces.size());
    for (const Piece& piece : pieces) keys.emplace_back(piece.order, distanceOf(piece.extent), keys.size());
    std::ranges::sort(keys);
    std::vector<Piece> sorted;
    sorted.reserve(pieces.size());
    for (const auto& [order, distance, index] : keys) sorted.push_back(std::move(pieces[index]));
    pieces = std::move(sorted);
}
}  // namespace

ViewBuilder::ViewBuilder(const Camera& camera, const Daylight* daylight, float drawingScale)
    : _camera(camera),
      _daylight(daylight),
      _pixelsHigh(float(Screen::Current().Height()) * drawingScale),
      _viewer{camera.Owner().WorldPosition(), camera.Owner().Right(), camera.Owner().Up(),
              camera.OrthographicSize() > 0},
      _view{camera.ToClip(), _viewer.eye, camera.Backdrop(), camera.Background()} {
    if (!daylight) return;
    _view.lighting = daylight->Lighting();
    if (_viewer.isOrthographic) _view.lighting.fog.a = 0;
    if (!daylight->Sky() || _view.backdrop != Backdrop::Sky) return;
    const glm::mat4 around =
        glm::scale(glm::translate(glm::mat4(1), _view.eye), glm::vec3(camera.Far() * SKY_DISTANCE));
    _view.sky = Piece{.mesh = daylight->Sky(), .toWorld = around, .shading = Shading::Sky};
}

bool ViewBuilder::Sees(const Extent& extent, int layer) const {
    return IsFinite(extent.Size()) && _camera.Reaches(layer, extent.DistanceTo(_view.eye)) &&
           extent.IsSeenThrough(_view.toClip);
}

float ViewBuilder::MetresPerPixel(float distance) const { return 2 * _camera.HalfSizeAt(distance).y / _pixelsHigh; }

void ViewBuilder::Place(Piece piece) {
    if (piece.IsEmpty() || !IsFinite(piece.extent.Size())) return;
    const bool isLate = piece.IsBlended() || piece.order > Material::LAST_SOLID_ORDER;
    (isLate ? _view.translucent : _view.solid).push_back(std::move(piece));
}

void ViewBuilder::Add(const Piece& piece) {
    if (!Sees(piece.extent, piece.layer)) return;
    Piece seen = piece;
    const float metresPerPixel = MetresPerPixel(piece.extent.DistanceTo(_view.eye));
    if (metresPerPixel > (piece.isStill ? FAR_SCENERY_PIXEL : FAR_PIXEL)) seen.TakeFarMesh();
    seen.LeaveOutRowsBelow(SMALLEST_ROW * metresPerPixel);
    if (seen.outlineWidth > 0) AddOutline(seen);
    Place(std::move(seen));
}

/// Four copies in one colour look out from behind the model. Pushing out its flat faces would leave gaps between them.
void ViewBuilder::AddOutline(const Piece& piece) {
    const float width = piece.outlineWidth;
    const glm::vec3 away =
        _viewer.isOrthographic ? _camera.Owner().Forward() : Normalized(piece.extent.Center() - _view.eye);
    for (const glm::vec3& side : {_viewer.right, -_viewer.right, _viewer.up, -_viewer.up}) {
        const glm::vec3 shift = (side + away * OUTLINE_DEPTH) * width;
        Piece copy = piece;
        copy.toWorld[3] += glm::vec4(shift, 0);
        copy.extent = {piece.extent.min + shift, piece.extent.max + shift};
        copy.tint = {0, 0, 0, piece.tint.a * piece.outline.a};
        copy.glow = {glm::vec3(piece.outline), 0};
        copy.pattern = {};
        copy.shading = Shading::Unlit;
        Place(std::move(copy));
    }
}

void ViewBuilder::Add(const EffectRenderer& effect) {
    if (!Sees(effect.WorldExtent(), effect.Owner().Layer())) return;
    Sketch sketch(_viewer);
    effect.Draw(sketch);
    Place(Piece::OfEffect(sketch.Finish()));
}

void ViewBuilder::Add(const Light& light) {
    const Lamp lamp{light.Owner().WorldPosition(), light.Range(), glm::vec3(light.Color()) * light.Intensity()};
    if (lamp.range > 0 && Sees(lamp.Reach(), light.Owner().Layer())) _view.lamps.push_back(lamp);
}

bool ViewBuilder::BeginShadows(float distance) {
    if (!_daylight || distance <= 0 || _view.lighting.toSun.y < LOWEST_SUN) return false;
    _view.shadowDistance = _viewer.isOrthographic ? ENDLESS : distance;
    _view.floor = _view.eye.y;
    for (const auto* pieces : {&_view.solid, &_view.translucent})
        for (const Piece& piece : *pieces)
            if (piece.extent.DistanceTo(_view.eye) < _view.shadowDistance)
                _view.floor = std::min(_view.floor, piece.extent.min.y);
    return true;
}

/// Ahead of the camera. One without perspective stands at any distance, so for it the point lies on the floor.
glm::vec3 ViewBuilder::ShadowFocus() const {
    const glm::vec3 forward = _camera.Owner().Forward();
    const bool looksAtFloor = _viewer.isOrthographic && forward.y < -LOWEST_SUN;
    return _view.eye + forward * (looksAtFloor ? (_view.floor - _view.eye.y) / forward.y : _daylight->ShadowFocus());
}

void ViewBuilder::BeginMovingShadows(int side, bool maySmooth) {
    _view.movingShadows = ShadowMap::Around(ShadowFocus(), _daylight->ShadowSpan(), side, _view.lighting.toSun);
    _view.movingShadows->isSmooth = maySmooth && _view.movingShadows->texel > FINE_TEXEL;
}

bool ViewBuilder::SeesShadowOf(const Extent& extent, int layer) const {
    if (!extent.IsSeenThrough(_view.movingShadows->toClip)) return false;
    const Extent shadow = _view.ShadowOf(extent);
    return shadow.DistanceTo(_view.eye) < _view.shadowDistance && Sees(shadow, layer);
}

void ViewBuilder::AddCaster(const Piece& piece) {
    if (piece.castsShadow && SeesShadowOf(piece.extent, piece.layer)) _view.movingShadows->Add(piece);
}

/// An octagon fades in where the map of moving things fades out.
void ViewBuilder::AddOctagons(std::span<const Ref<OctagonShadow>> octagons) {
    for (const Ref<OctagonShadow>& octagon : octagons) {
        const glm::vec3 feet = octagon->Owner().WorldPosition();
        const float inMap = _view.movingShadows ? _view.movingShadows->StrengthAt(feet) : 0;
        const float strength = (1 - inMap) * Clamp01(3 - 3 * glm::distance(feet, _view.eye) / _view.shadowDistance);
        if (strength <= 0) continue;
        Piece piece = octagon->OnTheGround();
        piece.tint = _view.lighting.shadow * glm::vec4(1, 1, 1, strength);
        piece.order = OCTAGON_ORDER;
        if (Sees(piece.extent, piece.layer)) Place(std::move(piece));
    }
}

View ViewBuilder::Finish() {
    const glm::vec3 eye = _view.eye;
    // By the far end, so that the ground comes after what stands on it and its hidden pixels cost nothing.
    Sort(_view.solid,
         [&](const Extent& box) { return glm::distance(box.Center(), eye) + glm::length(box.Size()) / 2; });
    Sort(_view.translucent, [&](const Extent& box) { return -glm::distance(box.Center(), eye); });
    std::ranges::stable_sort(_view.lamps, {}, [&](const Lamp& lamp) { return glm::distance(lamp.place, eye); });
    if (_view.movingShadows && _view.movingShadows->casters.empty()) _view.movingShadows.reset();
    return std::move(_view);
}

}  // namespace engine
