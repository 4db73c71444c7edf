#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace engine {

class World;

/// Shines from its object in all directions, fading to nothing at its range. It throws no shadows.
class Light final : public Component {
public:
    const ui::Color& Color() const { return _color; }
    float Intensity() const { return _intensity; }
    /// In metres.
    float Range() const { return _range; }
    void SetRange(float range);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Inject<World> _world;
    ui::Color _color;
    float _intensity = 1, _range = 10;
};

}  // namespace engine
