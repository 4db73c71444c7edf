#include "engine/graphics/Daylight.h"

#include <glm/packing.hpp>

#include "engine/graphics/World.h"

COMPONENT(engine::Daylight, _sun, _sunStrength, _ambient, _ambientStrength, _shadow, _fog, _fogRange, _sky, _skyHeight,
          _shadowSpan, _shadowFocus);

namespace engine {

namespace {
constexpr std::uint32_t SKY_SIDES = 24;

/// Adds a circle of the sky, and the band between it and the circle above.
void AddCircle(Mesh& sky, float degreesUp, const ui::Color& color) {
    const float up = glm::radians(degreesUp);
    const auto first = std::uint32_t(sky.vertices.size());
    for (std::uint32_t i = 0; i < SKY_SIDES; ++i) {
        const float around = glm::radians(360.f * float(i) / SKY_SIDES);
        const glm::vec3 direction(std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around));
        sky.vertices.push_back({direction, -direction, glm::packUnorm4x8({glm::vec3(color), 0})});
        if (first == 0) continue;
        const std::uint32_t here = first + i, next = first + (i + 1) % SKY_SIDES;
        sky.indices.insert(sky.indices.end(), {here, next, next - SKY_SIDES, here, next - SKY_SIDES, here - SKY_SIDES});
    }
}
}  // namespace

void Daylight::OnWake() {
    if (_sky.empty()) return;
    auto sky = std::make_shared<Mesh>();
    const float step = _skyHeight / float(std::max<std::size_t>(_sky.size() - 1, 1));
    AddCircle(*sky, 90, _sky.front());
    for (std::size_t i = 0; i < _sky.size(); ++i) AddCircle(*sky, _skyHeight - step * float(i), _sky[i]);
    AddCircle(*sky, -90, _sky.back());
    _skyMesh = std::move(sky);
}

void Daylight::OnEnabled() { _world->Add(*this); }

void Daylight::OnDisabled() {
    if (_world) _world->Remove(*this);
}

Lighting Daylight::Lighting() const {
    return {.toSun = Owner().WorldRotation() * glm::vec3(0, 0, -1),
            .sun = glm::vec3(_sun) * _sunStrength,
            .ambient = glm::vec3(_ambient) * _ambientStrength,
            .shadow = _shadow,
            .fog = _fog,
            .fogRange = _fogRange};
}

}  // namespace engine
