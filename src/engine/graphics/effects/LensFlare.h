#pragma once
#include "engine/graphics/effects/EffectRenderer.h"
#include "engine/interface/look/Color.h"

namespace engine {

/// The glare of a bright lamp: a halo and a star whose size on the screen depends on the brightness, not on the
/// distance. Objects in front of it hide it.
class LensFlare final : public EffectRenderer {
public:
    /// From 0 to 1.
    float Brightness() const { return _brightness; }
    void SetBrightness(float brightness);

    Extent WorldExtent() const override;
    void Draw(Sketch& sketch) const override;

private:
    ui::Color _color;
    float _brightness = .2f;
    float _clearance = .5f;  // metres that it is drawn nearer to the viewer, so that its own lamp does not hide it
};

}  // namespace engine
