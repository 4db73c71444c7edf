#pragma once
#include "engine/Engine.h"

/// A map's particle templates.
class MapParticles : public engine::Component {
public:
    /// Null on a map without them.
    static inline engine::Ref<MapParticles> Instance;

    /// The battle camera carries a copy of each, such as drifting dust.
    const std::vector<engine::Template>& CameraParticles() const { return _cameraParticles; }
    /// The dust behind a vehicle; it may be empty.
    const engine::Template& GroundDustTSL() const { return _groundDustTSL; }

protected:
    void OnInjected() override { Instance = this; }

private:
    std::vector<engine::Template> _cameraParticles;
    engine::Template _groundDustTSL;
};
