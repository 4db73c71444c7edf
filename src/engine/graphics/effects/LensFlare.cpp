#include "engine/graphics/effects/LensFlare.h"

#include "engine/graphics/effects/Sketch.h"

COMPONENT(engine::LensFlare, _color, _clearance);

namespace engine {

namespace {
constexpr float RADIUS_PER_METRE = .4f;  // of distance, at full brightness
constexpr float LARGEST_RADIUS = 6;      // metres
constexpr float NOTICEABLE_CHANGE = .001f;
constexpr int HALO_CORNERS = 12, STAR_POINTS = 4;
}  // namespace

void LensFlare::SetBrightness(float brightness) {
    if (std::abs(std::exchange(_brightness, brightness) - brightness) > NOTICEABLE_CHANGE) SceneObject::NoteChange();
}

Extent LensFlare::WorldExtent() const {
    if (!(_brightness > 0)) return {};
    const float reach = LARGEST_RADIUS + _clearance;
    return {Owner().WorldPosition() - reach, Owner().WorldPosition() + reach};
}

void LensFlare::Draw(Sketch& sketch) const {
    const glm::vec3 toEye = sketch.SeenFrom().eye - Owner().WorldPosition();
    if (sketch.SeenFrom().isOrthographic || glm::length(toEye) <= _clearance) return;
    const glm::vec3 middle = Owner().WorldPosition() + glm::normalize(toEye) * _clearance;
    const float radius = std::min(LARGEST_RADIUS, glm::length(toEye) * RADIUS_PER_METRE * _brightness);
    const auto shade = [this](float alpha) { return glm::vec4(_color.r, _color.g, _color.b, _color.a * alpha); };
    sketch.AddDisc(middle, radius * .55f, HALO_CORNERS, 0, shade(.18f));
    sketch.AddDisc(middle, radius * .3f, HALO_CORNERS, 15, shade(.35f));
    sketch.AddStar(middle, radius, radius * .1f, STAR_POINTS, 0, shade(.85f));
}

}  // namespace engine
