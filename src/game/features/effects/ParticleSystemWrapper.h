#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace engine {
class ParticleSystem;
}

/// Fades or recolours all particle systems on and below its object.
class ParticleSystemWrapper : public engine::Component {
public:
    /// Sets each system's alpha to `factor` times its initial alpha. Colours stay.
    void SetChildrenAlpha(float factor);
    void SetChildrenColor(const ui::Color& color);

protected:
    void OnWake() override;

private:
    struct ParticleSystemChild {
        engine::Ref<engine::ParticleSystem> ParticleSystem;
        ui::Color InitialColor;
    };
    std::vector<ParticleSystemChild> _children;
};
