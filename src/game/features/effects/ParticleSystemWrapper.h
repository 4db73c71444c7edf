#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace engine {
class ParticleSystem;
}

/// Fades or recolours all particle systems on and below its object.
class ParticleSystemWrapper : public engine::Component {
public:
    /// Each keeps its colour, and gets this share of the alpha that it was created with.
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
