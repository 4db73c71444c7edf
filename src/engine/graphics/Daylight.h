#pragma once
#include "engine/Engine.h"
#include "engine/graphics/models/Mesh.h"
#include "engine/interface/look/Color.h"

namespace engine {

class World;

/// The light that a face is seen in: its colour times (ambient + sun, as far as it faces the sun), then the fog.
struct Lighting {
    glm::vec3 toSun{0, 1, 0};
    glm::vec3 sun{.4f}, ambient{.6f};
    glm::vec4 shadow{0, 0, 0, .4f};
    glm::vec4 fog{0};             // its alpha is reached at the end of the range
    glm::vec2 fogRange{22, 190};  // in metres from the eye
    bool operator==(const Lighting&) const = default;
};

/// The sun, which shines along its object's z, with its sky and its fog. Of several, the last one switched on counts.
class Daylight final : public Component {
public:
    engine::Lighting Lighting() const;
    /// A ball with a radius of 1, to be seen from its middle.
    const MeshPointer& Sky() const { return _skyMesh; }
    /// The width in metres of the map for the shadows of moving things, and how far ahead of the camera its middle
    /// lies.
    float ShadowSpan() const { return std::max(_shadowSpan, 1.f); }
    float ShadowFocus() const { return _shadowFocus; }

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Inject<World> _world;
    ui::Color _sun, _ambient, _shadow{0, 0, 0, .4f}, _fog{1, 1, 1, 0};
    float _sunStrength = .8f, _ambientStrength = .6f;
    glm::vec2 _fogRange{22, 190};
    std::vector<ui::Color> _sky;  // from the top down to the horizon
    float _skyHeight = 20;        // degrees above the horizon at which the first of them is reached
    float _shadowSpan = 24, _shadowFocus = 10;
    MeshPointer _skyMesh;
};

}  // namespace engine
